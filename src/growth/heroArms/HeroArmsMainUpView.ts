import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { LevelUpClip } from '../../ui/effects/LevelUpClip.ts';
import { firstFor } from '../../ui/lists/ListArrows.ts';
import type { ListBind } from '../../ui/lists/ListBind.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { getLevelLimit } from './costs.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { type HeroArmsHeroItem, heroStrip } from './HeroArmsHeroItem.ts';
import { HeroArmsMarkView } from './HeroArmsMarkView.ts';
import { HeroArmsStepView } from './HeroArmsStepView.ts';
import { HeroArmsUpView } from './HeroArmsUpView.ts';
import { GrowthTab, HeroArmsViewModel, Position, System } from './HeroArmsViewModel.ts';

const Text = { change: 303, takeOff: 7524, nothing: 7565, level: 1204, levelOf: 7525, empty: 24810 } as const;
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [GrowthTab.level]: HeroArmsUpView, [GrowthTab.step]: HeroArmsStepView, [GrowthTab.marks]: HeroArmsMarkView,
};
/** Where the button that chooses an arm stands: beside the other one, or alone. */
const BUTTON_AT = { beside: 165, alone: 288 };
const GLOWS: Readonly<Record<number, string>> = {
  4: 'wzjm_mc_fgzs_png', 5: 'wzjm_mc_fgcs_png', 6: 'wzjm_mc_fghs_png', 7: 'wzjm_mc_fgjs_png',
};
/** Arms of this quality glow twice. */
const ORANGE = 5;
const BREATH_MS = 400;
/** Heights of the page's panel, of the arm above it and of its light. */
const Room = { growing: { panel: 516, arm: 260, light: 400 }, grown: { panel: 372, arm: 370, light: 530 } } as const;
const [WIDTH, ARM_TOP, BUTTONS, BELOW_PANEL] = [720, 84, 86, 96];

export interface HeroArmsMainUpView extends Skins.HeroArmsMainUpViewSkin {}

/** The two arms of a hero, side by side, and the pages on which the chosen one grows. */
@UIDef(['skins.HeroArmsMainUpViewSkin', 'skins.HeroArmsHeroItemSkin'], 'UI_Popup_Top')
export class HeroArmsMainUpView extends TabbedView {
  readonly #model = HeroArmsViewModel.getInst();
  #heroes!: ListBind<HeroArmsHeroItem>;
  readonly #burst = new LevelUpClip();
  /** The arm in sight, and how far it has grown. */
  #seen: { uid?: number | string; growth: number } = { growth: 0 };

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = this.#model;
    showsChosen(this, () => `${model.hid} ${model.pos}`);
    this.onBtn.label = i18n(Text.change);
    this.offBtn.label = i18n(Text.takeOff);
    this.noneTxt.text = i18n(Text.nothing);
    this.onBtn.onclick = () => openView('HeroArmsPutView', { pos: model.pos });
    this.offBtn.onclick = () => model.heroArmsPutOff(model.curUid, model.hid);
    this.onBtn.addComponent(Reddot).listener = () => model.canOnePut(model.hid, model.pos);
    for (const { group, redGrp, position } of this.#positions) {
      group.addComponent(Click).trigger = () => {
        model.setUpPos(position);
        // the plus of an empty place fills it
        return model.curDataVo ? undefined : openView('HeroArmsPutView', { pos: position });
      };
      redGrp.addComponent(Reddot).listener = () => this.#isRed(position);
    }
    this.#heroes = heroStrip(this.heroGrp);
    this.iconBg.blendMode = 'add';
  }

  override open({ pos = Position.assault, index = 0 }: { pos?: number; index?: number } = {}): void {
    super.open();
    user.open.visit(System.arms);
    this.#model.setUpPos(pos);
    const model = this.#model;
    this.setPages(this.tabView, model.btnTabUpDatas.map(({ id, name }) => (
      { id, name, page: PAGES[id], isRed: () => model.btnTabUpReds.find((tab) => tab.id === id)?.redFlag }
    )));
    this.pages.open(index);
    this.tabView.checkSuccess = (tab) => tab !== GrowthTab.marks || checkSystemOpenCondition(System.marks);
    const heroes = services.hero.curHasHeroList;
    this.#heroes.setListData(heroes).startAt(firstFor(heroes.findIndex(({ id }) => id === model.hid)));
    this.#glow();
    this.updateView();
    this.updateEquip();
  }

  override close(): void {
    super.close();
    for (const light of [this.iconBg, this.iconBg1]) stopTweens(light);
    this.#burst.end();
    this.#seen = { growth: 0 };
  }

  @observer protected updateView(): void {
    const { curDataVo: arm, pos } = this.#model;
    const chosen = this.#positions.find(({ position }) => position === pos)!.group;
    Object.assign(this.selectImg, { x: chosen.x - 6, y: chosen.y - 7 });
    const hasButtons = this.tabView.currentIndex !== GrowthTab.marks;
    this.offBtn.visible = hasButtons && arm !== undefined;
    this.onBtn.visible = hasButtons;
    this.onBtn.x = arm ? BUTTON_AT.beside : BUTTON_AT.alone;
    this.noneGrp.visible = hasButtons && !arm;
    if (this.noneGrp.visible) this.hint.show(i18n(Text.empty));
    else this.hint.hide();
    const row = arm && HeroArmsConfig.heroArmsVo(arm.tid)!;
    this.showIcon.source = row?.showicon;
    this.iconBg.source = row && GLOWS[row.quality];
    this.iconBg1.source = row?.quality === ORANGE ? GLOWS[ORANGE] : undefined;
    this.stepTxt.text = arm ? `+${arm.step ?? 0}` : '';
    ColorUtils.setTextColorByQuality(this.nameTxt, row?.name ?? '', row?.quality ?? 0);
    this.lvTxt.textFlow = arm
      ? tr1(Text.levelOf, i18n(Text.level), TextColor._GRAY, arm.lv ?? 0, getLevelLimit(arm.step ?? 0)) : [];
  }

  /** What has grown as far as it can needs less of the page, and the arm gets more. */
  @observer protected shareRoom(): void {
    const { panel, arm, light } = this.#model.isFullyGrown(this.tabView.currentIndex) ? Room.grown : Room.growing;
    this.contentGrp.height = panel;
    this.stageGrp.bottom = BELOW_PANEL + panel;
    this.armGrp.height = ARM_TOP + arm + BUTTONS;
    Object.assign(this.showIcon, { x: (WIDTH - arm) / 2, width: arm, height: arm });
    this.grpUpEff.y = ARM_TOP + arm / 2;
    for (const glow of [this.iconBg, this.iconBg1]) Object.assign(glow, { x: (WIDTH - light) / 2, width: light, height: light });
  }

  /** An arm shines when it grows; what one has gained isn't celebrated at the next. */
  @observer protected celebrate(): void {
    const { curUid: uid, curDataVo } = this.#model;
    const { lv = 0, step = 0, mlv = 0 } = curDataVo ?? {};
    const growth = lv + step + mlv;
    if (uid !== this.#seen.uid) this.#burst.end();
    else if (growth > this.#seen.growth) this.#burst.play(this.grpUpEff);
    this.#seen = { uid, growth };
  }

  @observer protected updateEquip(): void {
    const model = this.#model;
    for (const { icon, emptyGrp, position } of this.#positions) {
      const arm = model.getDataVoByUid(model.getHeroArmsUidByKey(model.hid, position));
      icon.visible = arm !== undefined;
      emptyGrp.visible = !arm;
      if (!arm) continue;
      const { tid, lv, step } = arm;
      icon.updatData({ itemData: HeroArmsConfig.heroArmsVo(tid) as ItemRow, isClick: false, isBottom: true, extra: { lv, break: step } });
    }
  }

  /** A better arm for the position, or growth of the kind that the page shows. */
  #isRed(position: number): boolean {
    const model = this.#model;
    const { hid } = model;
    const tab = this.tabView.currentIndex;
    if (tab !== GrowthTab.marks && model.canOnePut(hid, position)) return true;
    if (!model.curDataVo) return false;
    if (tab === GrowthTab.level) return model.canOneUp(hid, position, 1);
    return tab === GrowthTab.step ? model.canOneStep(hid, position) : model.canOneMarkUp(hid, position, 1);
  }

  get #positions() {
    return [
      { position: Position.assault, group: this.leftGrp, redGrp: this.leftRedGrp, icon: this.leftIcon, emptyGrp: this.leftNoneGrp },
      { position: Position.defence, group: this.rightGrp, redGrp: this.rightRedGrp, icon: this.rightIcon, emptyGrp: this.rightNoneGrp },
    ];
  }

  #glow() {
    for (const [light, faint, bright] of [[this.iconBg1, 0.15, 0.3], [this.iconBg, 0.8, 1]] as const) {
      light.alpha = faint;
      tween(light, { loop: true }).to({ alpha: bright }, BREATH_MS).to({ alpha: faint }, BREATH_MS);
    }
  }
}
