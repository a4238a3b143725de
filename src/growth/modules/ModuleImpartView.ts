import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { ImpartSide, ModuleChooseType } from './HeroModuleConst.ts';
import { ModuleNeeds } from './ModuleNeeds.ts';
import './ModuleStand.ts';
import { ModuleWorkPage } from './ModuleWorkPage.ts';
import { showNeed } from './needs.ts';

const Text = {
  impart: 2005, replace: 7471, chooseSource: 8020, chooseTarget: 8021, noAttributes: 8022, sourceFirst: 8023, noOther: 8024, lacks: 8025,
  about: 22916,
} as const;
const ATTR_TOP = 135;

interface Chosen {
  data?: unknown;
}
const indexOf = ({ data }: Chosen) => (data as { idx: number }).idx;

export interface ModuleImpartView extends Skins.ModuleImpartSkin {}

/** Two modules exchange an added attribute. */
@UIDef(['skins.ModuleImpartSkin', 'skins.ModuleDetailItemSkin', 'skins.ModuleAddSelAttrItemTSkin', 'skins.ModuleSelItemSkin', 'skins.ModuleNeedsSkin',
  'skins.ModuleStandSkin'])
export class ModuleImpartView extends ModuleWorkPage {
  protected readonly needs = new ModuleNeeds(Text.about, HeroModuleConfig.getImpartNeeds());
  #isEnough = true;

  override onCreateView(): void {
    const { SOURCE, TARGET } = ImpartSide;
    this.grpCurNone.addComponent(Click).trigger = this.btnReplaceP.onclick = () => this.#pick(SOURCE);
    this.grpNextNone.addComponent(Click).trigger = this.btnReplaceB.onclick = () => this.#pick(TARGET);
    this.btnImpart.label = i18n(Text.impart);
    this.btnReplaceP.label = this.btnReplaceB.label = i18n(Text.replace);
    this.btnImpart.onclick = () => {
      if (this.#isEnough) return this.model.reqImpart();
      ToastUtils.show(Text.lacks);
      return undefined;
    };
    this.grpIcon.addChild(this.icon);
    super.onCreateView();
  }

  override open(): void {
    this.model.selNumImpartNull();
    EventMgr.inst.on(GameEvent.MODULE_PADDATTRIDX, this.#chooseGiven, this);
    EventMgr.inst.on(GameEvent.MODULE_BADDATTRIDX, this.#chooseTaken, this);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.MODULE_PADDATTRIDX, this.#chooseGiven, this);
    EventMgr.inst.remove(GameEvent.MODULE_BADDATTRIDX, this.#chooseTaken, this);
  }

  @observer protected showSource(): void {
    const { pImpartModuleVo: module, pSuitPAddSetAttr } = this.model;
    this.grpCurNone.visible = !module;
    this.boxSource.visible = module !== undefined;
    this.labTip1.text = i18n(Text.chooseSource);
    this.imgRed1.visible = !module && this.model.getHasAddAttrModules().length > 0;
    this.standSource.show(module && HeroModuleConfig.getModuleConfById(module.tid));
    if (module) this.first.setDatas(module, 1, ATTR_TOP, undefined, true, pSuitPAddSetAttr);
  }

  @observer protected showTarget(): void {
    const { pImpartModuleVo: source, bImpartModuleVo: module, bSuitPAddSetAttr } = this.model;
    this.skinState = module ? 'chosen' : source ? 'half' : 'empty';
    this.grpNextNone.visible = !module;
    this.boxTarget.visible = this.grpRes.visible = module !== undefined;
    this.labTip2.text = i18n(Text.chooseTarget);
    this.imgRed2.visible = !module && this.model.impartTargets().length > 0;
    this.grpNeeds.visible = !module;
    // modules come from studies
    this.btnStudy.visible = !module && !this.model.getHasAddAttrModules().length;
    this.btnImpart.visible = !this.btnStudy.visible;
    UIUtils.setGrayFilter(this.btnImpart, !module);
    this.#isEnough = true;
    this.standTarget.show(module && HeroModuleConfig.getModuleConfById(module.tid));
    if (!module) return;
    this.second.setDatas(module, 1, ATTR_TOP, undefined, true, bSuitPAddSetAttr);
    const cost = this.cost;
    if (cost) this.#isEnough = showNeed(this.icon, this.barImpart, this.labCost, this.labName, cost);
  }

  protected get cost() {
    const row = this.model.getPImpartModuleConf();
    return row && HeroModuleConfig.getImpartCostInfoByQuaty(row.color);
  }

  #pick(side: number) {
    const model = this.model;
    const { pImpartModuleVo: source, bImpartModuleVo: target } = model;
    const isSource = side === ImpartSide.SOURCE;
    if (!model.getHasAddAttrModules().length) ToastUtils.show(Text.noAttributes);
    else if (!isSource && !source) ToastUtils.show(Text.sourceFirst);
    else if (!(isSource ? model.getHasAddAttrModules(source?.uid) : model.impartTargets(target?.uid)).length) ToastUtils.show(Text.noOther);
    else void openView('ModuleChoosePositionView', { type: ModuleChooseType.IMPART, preOrAfter: side });
  }

  #chooseGiven(event: Chosen) {
    this.model.setPImpartAttAttrIdx(indexOf(event));
  }

  #chooseTaken(event: Chosen) {
    this.model.setBImpartAttAttrIdx(indexOf(event));
  }
}
