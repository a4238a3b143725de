import { i18n, tr2 } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { ModuleChooseType } from './HeroModuleConst.ts';
import { ModuleNeeds } from './ModuleNeeds.ts';
import './ModuleStand.ts';
import { ModuleWorkPage } from './ModuleWorkPage.ts';
import { Need, showNeed } from './needs.ts';

const Text = { break: 203, replace: 303, choose: 8006, condition: 8008, tooLow: 8009, lacks: 8010, about: 22915 } as const;
const ATTR_TOP = 135;

export interface ModuleBreakView extends Skins.ModuleBreakViewSkin {}

/** A module breaks through to the next colour. */
@UIDef(['skins.ModuleBreakViewSkin', 'skins.ModuleDetailItemSkin', 'skins.ModuleAttrItemSkin', 'skins.ModuleSelItemSkin', 'skins.ModuleNeedsSkin', 'skins.ModuleStandSkin'])
export class ModuleBreakView extends ModuleWorkPage {
  protected readonly needs = new ModuleNeeds(Text.about, HeroModuleConfig.getBreakNeeds());
  #isHighEnough = false;
  #isEnough = false;

  override onCreateView(): void {
    const choose = () => openView('ModuleChoosePositionView', { type: ModuleChooseType.BREAK });
    this.grpCurNone.addComponent(Click).trigger = choose;
    this.btnReplace.onclick = choose;
    this.btnBreak.onclick = () => this.#break();
    this.btnBreak.label = i18n(Text.break);
    this.btnReplace.label = i18n(Text.replace);
    this.grpCost.addChild(this.icon);
    super.onCreateView();
  }

  override open(): void {
    this.model.setBreakPModuleVo(undefined);
  }

  @observer protected showModule(): void {
    const module = this.model.pBreakModuleVo;
    this.grpCurNone.visible = !module;
    this.boxNow.visible = module !== undefined;
    this.skinState = module ? 'chosen' : 'empty';
    this.labTip1.text = module ? '' : i18n(Text.choose);
    this.imgRed.visible = !module && this.model.allModuleExcludingJinDatas.length > 0;
    this.standNow.show(module && HeroModuleConfig.getModuleConfById(module.tid));
    if (module) this.first.setDatas(module, 1, ATTR_TOP);
  }

  @observer protected showResult(): void {
    const module = this.model.pBreakModuleVo;
    const row = this.#row;
    this.imgNextNone.visible = !row;
    this.boxThen.visible = this.grpRes.visible = row !== undefined;
    this.grpNeeds.visible = !row;
    // modules come from studies
    this.btnStudy.visible = !row && !this.model.allModuleExcludingJinDatas.length;
    this.btnBreak.visible = !this.btnStudy.visible;
    UIUtils.setGrayFilter(this.btnBreak, !row);
    this.#isHighEnough = this.#isEnough = false;
    const next = row && HeroModuleConfig.getModuleConfById(row.target);
    this.standThen.show(next);
    if (!module || !row) return;
    this.second.setDatas(module, 1, ATTR_TOP, next, false);
    this.#isEnough = showNeed(this.icon, this.barBreak, this.labCost, this.labName, this.cost!);
    this.#isHighEnough = module.lv >= row.level;
    this.labCond.textFlow = tr2(`<font color='${this.#isHighEnough ? Need.met : Need.lacking}'>${i18n(Text.condition, row.level)}</font>`);
  }

  get #row() {
    const { pBreakModuleVo } = this.model;
    return pBreakModuleVo && HeroModuleConfig.getBreakAfterConfByModuleId(pBreakModuleVo.tid);
  }

  protected get cost() {
    return this.#row && keyValues.str2kv1(this.#row.item);
  }

  #break() {
    if (this.#isHighEnough && this.#isEnough) return this.model.reqBreak();
    ToastUtils.show(!this.#row ? Text.choose : this.#isHighEnough ? Text.lacks : Text.tooLow);
    return undefined;
  }
}
