import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { observer } from '../../engine/state.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { AttrKind } from './HeroArmsAttrItem.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';
import { GrowthTab, HeroArmsViewModel, openSupply } from './HeroArmsViewModel.ts';
import { placePanels } from './panels.ts';

const Text = { one: 28, many: 214 } as const;
const MANY = 10;
const COST_SIZE = 18;

export interface HeroArmsUpView extends Skins.HeroArmsUpViewSkin {}

/** Levels of the chosen arm: what the next one brings, and what it costs. */
@UIDef(['skins.HeroArmsUpViewSkin', 'skins.HeroArmsAttrItemSkin'])
export class HeroArmsUpView extends Fragment {
  readonly #model = HeroArmsViewModel.getInst();

  override onCreateView(): void {
    const model = this.#model;
    this.oneBtn.label = i18n(Text.one);
    for (const [button, count] of [[this.oneBtn, 1], [this.tenBtn, MANY]] as const) {
      button.onclick = () => model.heroArmsLv(model.curDataVo, model.curUid, count);
      if (count === 1) button.taps = 'step';
      button.addComponent(Reddot).listener = () => model.canOneUp(model.hid, model.pos, count);
    }
    takeTurns(this.oneBtn, this.tenBtn);
    this.addBtn.onclick = () => {
      const arm = model.curDataVo;
      if (arm) openSupply(model.getLevelCost(arm.tid, arm.lv ?? 0));
    };
    super.onCreateView();
  }

  override open(): void {
    this.updateView();
  }

  @observer protected updateView(): void {
    const arm = this.#model.curDataVo;
    const isMax = this.#model.isFullyGrown(GrowthTab.level);
    placePanels(this, arm !== undefined, isMax);
    this.maxGrp.visible = isMax;
    this.upGrp.visible = arm !== undefined && !isMax;
    if (!arm) return;
    this.attrItem1.updateData(arm, AttrKind.level, false);
    this.attrItem2.updateData(arm, AttrKind.level, true);
    if (isMax) return;
    const cost = this.#model.getRaiseCost(arm, 1);
    const item = ItemConfig.getData(cost.k)!;
    this.upIcon.updatData({ itemData: item });
    ColorUtils.setTextColorByQuality(this.costNameTxt, item.name, item.quality);
    this.hasTxt.text = BigNumUtils.format(user.bag.getCount(cost.k));
    this.tenBtn.label = i18n(Text.many, this.#model.getRaise(arm, MANY));
    this.#showCost(this.costItem1, this.oneBtn, arm, 1);
    this.#showCost(this.costItem2, this.tenBtn, arm, MANY);
  }

  #showCost(line: CostLabItemRenderer, button: Button, arm: HeroArmsRecord, count: number) {
    const { k, v } = this.#model.getRaiseCost(arm, count);
    button.isOff = !this.#model.canRaise(arm, count);
    line.icon = ItemConfig.getData(k)!.icon;
    line.setContent(BigNumUtils.format(v), COST_SIZE, ItemUtils.isEnough(k, v) ? TextColor.GRAY : TextColor.RED);
  }
}
