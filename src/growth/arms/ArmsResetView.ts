import { observable } from 'mobx';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { heldOf } from '../../ui/items/showCost.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ArmsConfig } from './ArmsConfig.ts';
import { ArmsViewModel } from './ArmsViewModel.ts';

const Text = { cost: 506, about: 1464, done: 1465, lacks: 1466 } as const;
const COST_SIZE = 20;

export interface ArmsResetView extends Skins.ArmsResetViewSkin {}

/** Takes an arm's stars back, for a price, and returns their goods. */
@UIDef(['skins.ArmsResetViewSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class ArmsResetView extends PopupView {
  @observable accessor baseId = 0;
  readonly #model = ArmsViewModel.getInst();
  #cost: CostLabItemRenderer | undefined;

  protected override init(): void {
    super.init();
    this.btn.onclick = () => this.#reset();
  }

  override open({ baseId }: { baseId: number }): void {
    super.open();
    this.#cost = this.costGrp.addChild(new CostLabItemRenderer());
    this.baseId = baseId;
    this.updateView();
  }

  override close(): void {
    super.close();
    this.#cost?.removeSelf();
    this.#cost = undefined;
    this.baseId = 0;
  }

  @observer protected updateView(): void {
    const rule = this.#model.getCanReset(this.baseId);
    if (!rule) {
      this.descTxt.text = '';
      return;
    }
    const { cost, resetId } = rule;
    const { name, quality, icon } = ArmsConfig.armsVo(this.baseId)!;
    this.thing.show(icon);
    const { sr } = this.#model.getArmsDataVo(this.baseId)!;
    const amount = (id: number, count: number) => `${ItemConfig.getData(id)?.name} ×${BigNumUtils.format(count)}`;
    this.descTxt.textFlow = tr1(
      Text.about, amount(cost.k, cost.v), ColorUtils.getHtmlColorByQuality(quality), name, sr, amount(resetId, this.#model.getStarCostNeed(this.baseId, sr)),
    );
    if (!this.#cost) return;
    this.#cost.setDes(i18n(Text.cost), COST_SIZE);
    this.#cost.icon = ItemConfig.getData(cost.k)?.icon ?? '';
    this.#cost.setContent(heldOf(cost), COST_SIZE);
  }

  async #reset() {
    const { baseId } = this;
    const rule = this.#model.getCanReset(baseId);
    if (!rule) return;
    const { k, v } = rule.cost;
    if (!ItemUtils.isEnough(k, v)) {
      ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
      this.#model.openSupply(k, v, Math.max(Number(BigNumUtils.minus(v, user.bag.getCount(k))), 1));
      return;
    }
    await closing('ArmsResetView', this.#model.getArmsReset(baseId));
    ToastUtils.show(Text.done);
  }
}
