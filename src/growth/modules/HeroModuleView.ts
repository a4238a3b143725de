import { i18n, tr2 } from '../../core/i18n.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { renew } from '../../engine/display/taps.ts';
import { RESIZED, THROW } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { CCScroller } from '../../ui/lists/CCScroller.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { HeroModuleConst, HeroModuleTab, ModuleChooseType } from './HeroModuleConst.ts';
import type { ModulePositionData } from './HeroModuleModel.ts';
import { HeroModuleViewModel, type ModulePlanButtonData } from './HeroModuleViewModel.ts';
import { lightBody } from './lightBody.ts';
import { listAttrs } from './ModuleAttrItem.ts';
import { ModuleSelItem, showModule } from './ModuleSelItem.ts';
import { showLock, showUpgrade } from './upgrade.ts';

const Text = {
  reset: 1463, upgrade: 201, replace: 303, takeOff: 7524, suits: 8011, none: 8054, noneFree: 8002, noOther: 8050, level: 1418, study: 8035,
} as const;
const ICON = 0.8;
/** Lines of attributes with the gap between them, in their panel. */
const LINES = { top: 50, bottom: 14, step: 36, gap: 6, arrow: -42 } as const;

export interface HeroModuleView extends Skins.HeroModuleViewSkin {}

/** What the plan in use fits where, and the module of the chosen place. */
@UIDef(['skins.HeroModuleViewSkin', 'skins.ModuleAttrItemSkin', 'skins.ModuleSelSuitItemSkin', 'skins.ModulePositionItemSkin', 'skins.ModuleSelItemSkin'])
export class HeroModuleView extends Fragment {
  readonly #model = HeroModuleViewModel.getInst();
  #cells: ModulePositionItem[] = [];
  #plans: ModuleSelSuitItem[] = [];

  override onCreateView(): void {
    showsChosen(this, () => this.#model.curSelPosiIdx);
    this.btnReborn.label = i18n(Text.reset);
    this.btnUp.label = i18n(Text.upgrade);
    this.btnReplace.label = i18n(Text.replace);
    this.btnUnUse.label = i18n(Text.takeOff);
    this.btnCheckSuit.label = i18n(Text.suits);
    this.btnReborn.onclick = () => this.#module && this.#model.reqReset(this.#module);
    this.grpLock.addComponent(Click).trigger = () => this.#module && user.heroModule.reqLockOrUnlock(this.#module.uid);
    this.btnUp.onclick = () => this.#module && this.#model.reqUpModule(this.#module);
    this.btnUp.taps = 'step';
    this.btnReplace.onclick = () => this.#replace();
    this.btnCheckSuit.onclick = () => openView('ModuleCampSuitMainView');
    this.btnUnUse.onclick = () => (this.#module ? this.#takeOff() : undefined);
    for (const lines of [this.scrFixed, this.scrAdd]) endWithLine(lines);
    super.onCreateView();
  }

  override open(): void {
    this.grpPosition.removeChildren();
    this.#cells = this.#model.curSelPlanModules.map(({ posiId }) => {
      const [x, y] = HeroModuleConst.modulePos[posiId];
      const cell = this.grpPosition.addChild(Object.assign(new ModulePositionItem(), { x, y, taps: 'tab' as const }));
      cell.addComponent(Click).trigger = () => this.#tapped(cell.entry!);
      return cell;
    });
    this.grpSelButton.removeChildren();
    this.#plans = this.#model.suitSelButtonDatas.map(() => {
      const button = this.grpSelButton.addChild(new ModuleSelSuitItem());
      button.addComponent(Click).trigger = () => this.#usePlan(button.entry!);
      return button;
    });
    this.updateSelBtn();
    this.updateModuleItems();
    this.showFixedAttrInfo();
    this.showAddAttrInfo();
    this.showCurSelModuleInfo();
  }

  override close(): void {
    this.grpIcon.removeChildren();
  }

  @observer protected updateSelBtn(): void {
    this.#model.suitSelButtonDatas.forEach((entry, place) => this.#plans[place]?.setData(entry));
  }

  /** Without a choice the first place with a module is chosen. */
  @observer protected updateModuleItems(): void {
    const positions = this.#model.curSelPlanModules;
    const chosen = this.#model.curSelPosiIdx || positions.find(({ moduleVo }) => moduleVo)?.posiId;
    if (chosen && chosen !== this.#model.curSelPosiIdx) this.#model.setCurSelModulePosiIdx(chosen);
    positions.forEach((entry, place) => this.#cells[place]?.setData(entry, entry.posiId === chosen));
    lightBody(this, positions);
  }

  @observer protected showFixedAttrInfo(): void {
    listAttrs(this.grpFixedArr, this.#model.curSuitFixedAttr);
    showMore(this.scrFixed);
  }

  @observer protected showAddAttrInfo(): void {
    listAttrs(this.grpAddAttr, this.#model.curSuitAddAttr);
    showMore(this.scrAdd);
  }

  @observer protected showCurSelModuleInfo(): void {
    const model = this.#model;
    const place = this.#place;
    this.grpCurPosition.visible = place?.moduleVo !== undefined;
    this.grpNone.visible = !this.grpCurPosition.visible;
    if (!place?.moduleVo) {
      this.#showHint();
      return;
    }
    const { moduleVo, confData } = place;
    const { name, color } = confData!;
    showModule(this.grpIcon, moduleVo, ICON);
    ColorUtils.setTextColorByQuality(this.labName, name, color);
    this.labLv.text = i18n(Text.level, moduleVo.lv);
    showLock(this, moduleVo);
    this.btnReborn.visible = model.judeIsMeetCanReset(moduleVo);
    this.labFixedAttr.textFlow = tr2(model.getFixedAttrStr(moduleVo));
    listAttrs(this.grpCurAddAttr, model.curSuitAddAttrT([place], true));
    showUpgrade(this, moduleVo);
  }

  get #place() {
    return this.#model.curSelPlanModules.find(({ posiId }) => posiId === this.#model.curSelPosiIdx);
  }

  get #module() {
    return this.#place?.moduleVo;
  }

  /** Who has modules fits them above; others get them by study. */
  #showHint() {
    if (user.heroModule.hasAllModules.length) this.hint.show(i18n(Text.none));
    else this.hint.show(i18n(Text.none), i18n(Text.study), () => this.#model.jumpToView(HeroModuleTab.RESEARCH));
  }

  #tapped({ posiId, moduleVo }: ModulePositionData) {
    if (moduleVo) this.#model.setCurSelModulePosiIdx(posiId);
    else if (this.#model.judeCanEquipByPoisIdx(posiId)) void openView('ModuleChoosePositionView', { type: ModuleChooseType.USE, posiId });
    else ToastUtils.show(Text.noneFree);
  }

  #usePlan({ idx, isSel, isUnLock }: ModulePlanButtonData) {
    if (isSel) return undefined;
    return isUnLock ? this.#model.reqUsePlan(idx) : this.#model.unLockPlan();
  }

  /** The next module takes its place here: it isn't taken off with it. */
  async #takeOff() {
    await this.#model.reqUnUse(this.#model.curSelPosiIdx!);
    renew(this.btnUnUse);
  }

  #replace() {
    const place = this.#place;
    if (!place?.moduleVo) return;
    if (this.#model.judeCanEquipByPoisIdx(place.posiId)) void openView('ModuleChangePositionView', place.moduleVo);
    else ToastUtils.show(Text.noOther);
  }
}

interface ModulePositionItem extends Skins.ModulePositionItemSkin {}

/** A place of the body, and what is fitted there. */
class ModulePositionItem extends Component {
  entry: ModulePositionData | undefined;

  constructor() {
    super();
    this.skinName = 'skins.ModulePositionItemSkin';
  }

  setData(entry: ModulePositionData, isSelected: boolean): void {
    this.entry = entry;
    const { moduleVo, canEquip, confData } = entry;
    this.grpIcon.removeChildren();
    if (moduleVo) this.grpIcon.addChild(Object.assign(new ModuleSelItem().setData(moduleVo, false, undefined, true, true), { scaleX: ICON, scaleY: ICON }));
    this.grpNone.visible = !moduleVo;
    this.imgRed.visible = !moduleVo && canEquip;
    this.imgSel.visible = moduleVo !== undefined && isSelected;
    this.imgCamp.source = confData && HeroConst.campSmallSource[confData.camp];
  }

  protected override leftStage(): void {
    super.leftStage();
    this.grpIcon.removeChildren();
  }
}

interface ModuleSelSuitItem extends Skins.ModuleSelSuitItemSkin {}

/** The button of a plan. */
class ModuleSelSuitItem extends Component {
  entry: ModulePlanButtonData | undefined;

  constructor() {
    super();
    this.skinName = 'skins.ModuleSelSuitItemSkin';
  }

  setData(entry: ModulePlanButtonData): void {
    this.entry = entry;
    const { idx, isSel, isUnLock, canEquip } = entry;
    this.imgLock.visible = !isUnLock;
    this.imgDi.source = isSel ? 'mz_btn_lmztx_png' : 'mz_btn_mztx_png';
    this.imgIdx.source = `mz_fonts_${isSel ? 'l' : ''}${idx}_png`;
    this.imgRed.visible = canEquip;
  }
}

/** However high the phone leaves the panel, the last line in it is a whole one. */
function endWithLine(lines: CCScroller) {
  const panel = lines.parent!;
  const { top, bottom, step, gap, arrow } = LINES;
  lines.setDownBtn(arrow);
  panel.on(RESIZED, () => {
    lines.bottom = bottom + ((panel.height - top - bottom + gap) % step);
    showMore(lines);
  });
  lines.on(THROW, ({ data }) => (data.to = Math.round(data.to / step) * step));
}

/** An arrow tells of lines below. */
function showMore(lines: CCScroller) {
  lines.layoutNow();
  lines.endScroller();
}
