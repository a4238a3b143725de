import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { getAttrStr, getAttrValue } from '../../core/values/getAttrStr.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { HeroArmsAttrStepData } from './attributes.ts';
import { CostList } from './CostList.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { GrowthTab, HeroArmsViewModel } from './HeroArmsViewModel.ts';

const Text = { step: 7527, needs: 7537, top: 7566, coloured: 243, full: 8288 } as const;
const Colour = { reached: '#53DC74', tooLow: '#F33737' } as const;

export interface HeroArmsStepView extends Skins.HeroArmsStepViewSkin {}

/** Steps of the chosen arm, which raise its level cap and unlock talents. */
@UIDef(['skins.HeroArmsStepViewSkin', 'skins.HeroArmsAttrStepItemSkin', 'skins.HeroPropItemRendererSkin'])
export class HeroArmsStepView extends Fragment {
  readonly #model = HeroArmsViewModel.getInst();
  #attributes!: ListBind<HeroArmsAttrStepItem>;
  #costs!: CostList;

  override onCreateView(): void {
    const model = this.#model;
    this.stepBtn.label = i18n(Text.step);
    this.stepBtn.onclick = () => model.heroArmsStepUp(model.curDataVo, model.curUid);
    this.stepBtn.addComponent(Reddot).listener = () => model.canOneStep(model.hid, model.pos);
    this.effectGrp.addComponent(Click).trigger = () => {
      const arm = model.curDataVo;
      return arm && openView('HeroArmsStepInfoView', { tid: arm.tid, curStep: arm.step ?? 0 });
    };
    this.#costs = new CostList(this.costGrp);
    this.#attributes = this.attrItemGrp.addComponent(ListBind).initialize({
      render: HeroArmsAttrStepItem, renderSkin: 'skins.HeroArmsAttrStepItemSkin', layout: new VerticalLayout({ gap: 8 }),
    });
    super.onCreateView();
  }

  override open(): void {
    this.updateView();
  }

  @observer protected updateView(): void {
    const model = this.#model;
    const arm = model.curDataVo;
    const isMax = model.isFullyGrown(GrowthTab.step);
    this.attrGrp.visible = this.effectGrp.visible = arm !== undefined;
    this.maxGrp.visible = isMax;
    this.stepGrp.visible = arm !== undefined && !isMax;
    if (!arm) return;
    const { tid, lv = 0, step = 0 } = arm;
    this.#attributes.setListData(model.getAttrStepShowList(tid, step));
    if (isMax) {
      this.talentTxt.text = i18n(Text.top);
      return;
    }
    this.#costs.show(model.getStepCost(tid, step));
    this.stepBtn.isOff = !model.canOneStep(model.hid, model.pos);
    const { unlock } = HeroArmsConfig.heroArmsStepUpVo(step + 1)!;
    this.tipsTxt.textFlow = tr1(Text.needs, lv < unlock ? Colour.tooLow : Colour.reached, unlock);
    // every step has its talent, the first of them from the start
    const talent = HeroArmsConfig.heroArmsTalentVo(model.getHeroArmsTalentId(tid, step + 1));
    this.talentTxt.textFlow = tr2(talent?.desc ?? '');
  }
}

interface HeroArmsAttrStepItem extends Skins.HeroArmsAttrStepItemSkin {}

/** An attribute now and after the next step. */
class HeroArmsAttrStepItem extends ListRow<HeroArmsAttrStepData | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { attrId, curValue, nextValue, isMax } = this.data;
    const top = isMax ? i18n(Text.coloured, TextColor._GRAY, `(${i18n(Text.full)})`) : '';
    this.curTxt.textFlow = tr2(getAttrStr(attrId, curValue, TextColor._GRAY) + top);
    this.nextTxt.text = isMax ? '' : getAttrValue(attrId, nextValue);
    this.arrowImg.visible = !isMax;
  }
}
