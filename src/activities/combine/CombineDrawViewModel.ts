import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { inOrder } from '../../core/kinds/RewardState.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { isPrecious } from '../../ui/widgets/CostButton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { claimState } from '../framework/rewards.ts';
import type { CombineDrawModel } from './CombineDrawModel.ts';

const LACKS = 95;

export class CombineDrawViewModel extends ActViewModelBase<CombineDrawModel> {
  readonly one = 1;
  readonly ten = 10;
  /** The player doesn't want to see the light run. */
  isSkipTween = false;
  readonly #won = heldAwards();

  static getInst(): CombineDrawViewModel {
    return singleton(CombineDrawViewModel);
  }

  constructor() {
    super(10051);
  }

  get combineDrawDataVo() {
    return this.getModel().data;
  }

  get cost(): AwardEntry | undefined {
    return this.combineDrawDataVo?.c;
  }

  costOf(draws: number): AwardEntry | undefined {
    return this.cost && { k: this.cost.k, v: BigNumUtils.mult(this.cost.v, draws) };
  }

  canPay(draws: number): boolean {
    const cost = this.costOf(draws);
    return cost !== undefined && ItemUtils.isEnough(cost.k, cost.v);
  }

  async draw(draws: number): Promise<void> {
    const cost = this.costOf(draws);
    if (!cost || this.isOver()) return;
    if (CommonUtils.computedGoods(cost.k, cost.v)) await this.getModel().draw(draws);
    else ToastUtils.show(LACKS);
  }

  getHasGet(steps: number): boolean {
    return this.combineDrawDataVo?.hg?.includes(steps) ?? false;
  }

  getReward(steps: number): unknown {
    return (this.combineDrawDataVo?.n ?? 0) >= steps && !this.getHasGet(steps) ? this.getModel().getReward(steps) : undefined;
  }

  getRewardShowList() {
    const { cnr = {}, n = 0 } = this.combineDrawDataVo ?? {};
    return inOrder(Object.keys(cnr).map(Number).sort((a, b) => a - b).map((targetValue) => (
      { targetValue, curValue: n, rewards: cnr[targetValue], state: claimState(n >= targetValue, this.getHasGet(targetValue)) }
    )));
  }

  get #drops() {
    return (this.combineDrawDataVo?.dws ?? '').split(';').filter(Boolean).map((entry) => {
      const [pair, weight] = entry.split(',');
      return { pair: keyValues.str2kv1(pair), weight: Number(weight) };
    });
  }

  get itemShowMax(): number {
    return this.#drops.reduce((sum, { weight }) => sum + weight, 0);
  }

  /** What can be won, in the order of the ring, or the best first; and how often it is. */
  getItemShowList(isSorted = false) {
    const all = this.itemShowMax;
    const list = this.#drops.map(({ pair, weight }) => ({ pair, value: `${((weight / all) * 100).toFixed(1)}%` }));
    const quality = ({ pair }: (typeof list)[number]) => ItemConfig.getData(pair.k)?.quality ?? 0;
    return isSorted ? list.sort((a, b) => quality(b) - quality(a)) : list;
  }

  /** Keeps what was won, and sets the light running. */
  setFinalReward(awards: AwardEntry[]): void {
    const index = this.getFinalIndex(awards);
    this.#won.add(awards);
    EventMgr.inst.event(GameEvent.COMBINEDRAW_PLAY, { index: this.isSkipTween ? 0 : index + 1 });
  }

  showFinalReward(): void {
    this.#won.release();
  }

  getFinalIndex([first]: readonly AwardEntry[]): number {
    return Math.max(0, this.#drops.findIndex(({ pair }) => pair.k === first?.k && Number(pair.v) === Number(first.v)));
  }

  get isShowRewardRed(): boolean {
    return this.getRewardShowList().some(({ targetValue, curValue }) => curValue >= targetValue && !this.getHasGet(targetValue));
  }

  get isShowRed(): boolean {
    return this.isWaiting(this.one);
  }

  /** Tickets wait for it; diamonds have other uses. */
  isWaiting(draws: number): boolean {
    return !this.isClose && this.canPay(draws) && !isPrecious(this.cost!.k);
  }

  get isRed(): number {
    return this.isExist() && (this.isShowRed || this.isShowRewardRed) ? 1 : 0;
  }
}
