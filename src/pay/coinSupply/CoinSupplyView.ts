import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { CoinSupplyConfig } from './CoinSupplyConfig.ts';
import { CoinSupplyEvent } from './CoinSupplyViewModel.ts';

const Text = { free: 850, left: 851, none: 852, one: 854, many: 855, each: 856 } as const;
const RISE = { below: 5, ms: 1500, fadeMs: 100 };

export interface CoinSupplyView extends Skins.CoinSupplyViewSkin {}

/** Gold, free at first and then for diamonds. */
@UIDef(['skins.CoinSupplyViewSkin', 'skins.CoinSupplyItemSkin'])
export class CoinSupplyView extends Fragment {
  readonly #onePrice = new CostLabItemRenderer();
  readonly #manyPrice = new CostLabItemRenderer();

  override onCreateView(): void {
    super.onCreateView();
    const { coinSupply } = services;
    const take = (count: number) => () => coinSupply.coinSupply(count);
    this.freeBtn.taps = 'claim';
    // the last free one may be taken already, and not yet shown so
    this.freeBtn.addComponent(Click).trigger = () => (coinSupply.freeHasNum > 0 ? coinSupply.coinSupply(1) : undefined);
    this.freeBtn.addComponent(Reddot).listener = () => coinSupply.totalHasNum > 0;
    this.oneBtn.addComponent(Click).trigger = take(1);
    this.tenBtn.addComponent(Click).trigger = () => coinSupply.coinSupply(coinSupply.manyNum);
    takeTurns(this.oneBtn, this.tenBtn);
    this.page.showDiscs([{ look: 'rule', onTap: () => CommonUtils.showHelp({ desc: CoinSupplyConfig.getInitValue('rule') }) }]);
    const { k, v } = coinSupply.cost;
    for (const [group, price] of [[this.oneCostGrp, this.#onePrice], [this.tenCostGrp, this.#manyPrice]] as const) {
      group.addChild(Object.assign(price, { horizontalCenter: 0 })).icon = ItemConfig.getData(k)?.icon ?? '';
    }
    this.#onePrice.setText(v);
  }

  override open(): void {
    super.open();
    this.updateView();
    EventMgr.inst.on(CoinSupplyEvent.COINSUPPLY_PLAY_TWEEN, this.#float, this);
  }

  override close(): void {
    EventMgr.inst.remove(CoinSupplyEvent.COINSUPPLY_PLAY_TWEEN, this.#float, this);
    super.close();
  }

  override onDestroyView(): void {
    for (const label of this.tweenGrp.children) stopTweens(label);
    this.tweenGrp.removeChildren();
    super.onDestroyView();
  }

  @observer protected updateView(): void {
    const { freeHasNum, freeNumTotal, totalHasNum, numTotal, coinAwardsVo, manyNum, cost } = services.coinSupply;
    this.oneBtn.label = i18n(Text.one);
    this.tenBtn.label = i18n(Text.many, manyNum);
    this.#manyPrice.setText(manyNum * cost.v);
    this.oneBtn.isOff = this.tenBtn.isOff = totalHasNum === 0;
    this.skinState = freeHasNum > 0 ? 'free' : 'costs';
    this.freeBtn.label = i18n(Text.free, freeHasNum, freeNumTotal);
    this.lessTimesTxt.textFlow = tr1(totalHasNum > 0 ? Text.left : Text.none, totalHasNum, numTotal);
    const each = coinAwardsVo && keyValues.toPair(coinAwardsVo.goldawards).v;
    this.oneTimeTxt.textFlow = each === undefined ? [] : tr1(Text.each, BigNumUtils.format(each));
  }

  /** The coins of a supply rise. */
  #float({ data: { value, rate } }: { data: { value: Amount; rate: number } }) {
    if (Number(value) <= 0 || !services.coinSupply.coinAwardsVo) return;
    const label = this.tweenGrp.addChild(Object.assign(new CoinSupplyItem(value, rate), {
      horizontalCenter: 0, y: this.tweenGrp.height + RISE.below,
    }));
    tween(label).to({ y: 0 }, RISE.ms).to({ alpha: 0 }, RISE.fadeMs).call(() => label.removeSelf());
  }
}

interface CoinSupplyItem extends Skins.CoinSupplyItemSkin {}

class CoinSupplyItem extends Component {
  constructor(value: Amount, rate: number) {
    super();
    this.skinName = 'skins.CoinSupplyItemSkin';
    this.valueBit.text = BigNumUtils.format(value);
    this.baojiBit.text = rate === 1 ? '' : `-x${rate}!!!`;
  }
}
