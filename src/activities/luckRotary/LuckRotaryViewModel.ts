import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { claimState } from '../framework/rewards.ts';
import type { LuckRotaryModel } from './LuckRotaryModel.ts';

const LACKS = 514;
const TEN = 10;

export class LuckRotaryViewModel extends ActViewModelBase<LuckRotaryModel> {
  /** Where the light shall rest; 0: no light runs. */
  @observable accessor resultId = 0;
  /** The page is open: somebody waits for the light. */
  isWatched = false;
  readonly #won = heldAwards();

  static getInstance(): LuckRotaryViewModel {
    return singleton(LuckRotaryViewModel);
  }

  constructor() {
    super(10007);
  }

  times(cost: AwardEntry, draws: number): AwardEntry {
    return { k: cost.k, v: BigNumUtils.mult(cost.v, draws) };
  }

  /** For so many draws. */
  hasTickets(draws: number): boolean {
    const ticket = this.getModel().config?.ri;
    return ticket !== undefined && ItemUtils.isEnough(ticket.k, this.times(ticket, draws).v);
  }

  /** What the button asks for: tickets, or their price. */
  costOf(draws: number): AwardEntry | undefined {
    const { config } = this.getModel();
    return config && this.times(this.hasTickets(draws) ? config.ri : config.ic, draws);
  }

  async isNeedBuy(draws: number): Promise<void> {
    const model = this.getModel();
    if (!model.config || this.resultId || this.isOver()) return;
    const { ri, ic } = model.config;
    const price = this.times(ic, draws);
    if (Number(user.bag.getCount(ri.k)) >= draws || CommonUtils.computedGoods(price.k, price.v)) await model.reqLuckDraw(draws);
    else ToastUtils.show(LACKS);
  }

  @action start(slot: number | undefined, awards: AwardEntry[]): void {
    this.#won.add(awards);
    if (this.isWatched) this.resultId = slot ?? -1;
    else this.#won.release();
  }

  /** The light rests, or the player doesn't wait for it: what was won shows at once. */
  @action endTime(): void {
    this.resultId = 0;
    this.#won.release();
  }

  get steps() {
    const { config, data, rotaryIntegral } = this.getModel();
    return Object.keys(config?.lr ?? {}).map(Number).sort((a, b) => a - b).map((at) => (
      { at, award: config!.lr[at][0], state: claimState(rotaryIntegral >= at, data!.lGot.includes(at)) }
    ));
  }

  get updateReddotNum(): number {
    const { config, data, rotaryIntegral } = this.getModel();
    const boxes = this.steps.filter(({ at }) => rotaryIntegral >= at && !data!.lGot.includes(at)).length;
    return boxes + (config && this.isRed(1) ? 1 : 0);
  }

  isRed(draws: number): boolean {
    const ticket = this.getModel().config?.ri;
    return ticket !== undefined && !this.isClose && ItemUtils.isEnough(ticket.k, draws === TEN ? TEN : 1);
  }
}
