import { i18n, tr1 } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { coinsFirst } from '../../ui/events/coinsFirst.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { IconRows } from '../income/IconRows.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';
import { showIncome } from './income.ts';

const Text = {
  gathered: 2580, period: 2583, preview: 2582, collect: 809, most: 2579, current: 2581, time: 2578, full: 2587, left: 2584,
  cost: 506, price: 745, quick: 2585, free: 2595, locked: 2661,
} as const;
const SIZE = 22;
const DURATION = 7;
const durationOf = (seconds: number) => DateUtils.formatByType(seconds * 1000, DURATION);

export interface BraveTrialsProfitPopView extends Skins.BraveTrialsProfitPopSkin {}

/** The income of the climb: what has gathered, and hours of it at once. */
@UIDef(['skins.BraveTrialsProfitPopSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class BraveTrialsProfitPopView extends PopupView {
  readonly #data = BraveTrialsModel.getInstance().data;
  readonly #viewModel = BraveTrialsViewModel.getInstance();
  #awards!: IconRows;
  /** Of the next quick income. */
  #cost: AwardEntry | undefined;

  protected override init(): void {
    super.init();
    this.labTips1.text = i18n(Text.gathered);
    this.labTips2.text = i18n(Text.period, BraveTrialsConfig.getInit().outputIncome);
    this.labPreview.textFlow = tr1(Text.preview);
    this.labPreview.addComponent(Click).trigger = () => openView('BraveProfitPreViewPopView');
    const ask = coinsFirst(() => this.#cost);
    this.btnGet.addComponent(Click).trigger = () => ask(() => this.#viewModel.quickGetProfit(this.#cost?.k));
    this.btnGet.addComponent(Reddot).listener = () => this.#data.isFreeCount;
    this.btnReceive.label = i18n(Text.collect);
    this.btnReceive.addComponent(Click).trigger = () => this.#viewModel.getProfit();
    this.#awards = new IconRows(this.grpList);
  }

  override open(): void {
    super.open();
    this.labToTime.textFlow = tr1(Text.most, durationOf(this.#data.mt));
    const barrier = BraveTrialsConfig.getBarrierLevelData(this.#data.o);
    this.costProfit.visible = barrier !== undefined;
    if (!barrier) return;
    this.costProfit.setDes(i18n(Text.current));
    showIncome(this.costProfit, barrier.baserewards, SIZE);
  }

  override close(): void {
    super.close();
    this.#awards.clear();
  }

  @observer protected updateTime(): void {
    const { t, mt } = this.#data;
    this.labTime.textFlow = tr1(Text.time, durationOf(t) + (t === mt ? i18n(Text.full) : ''));
  }

  @observer protected updateProfit(): void {
    const { bo } = this.#data;
    this.#awards.show(bo);
    this.labEmpty.visible = this.btnReceive.isOff = !bo.length;
    this.btnReceive.taps = bo.length ? 'claim' : 'once';
  }

  @observer protected updateSurCount(): void {
    const { o, qf, qb } = this.#data;
    const { quickOpen, quickItem, quickTime } = BraveTrialsConfig.getInit();
    const left = qf || qb;
    let cost: AwardEntry | undefined = keyValues.toPair(quickItem);
    const hasTicket = ItemUtils.isEnough(cost.k, cost.v);
    const isOpen = o >= Number(quickOpen);
    if (!isOpen) {
      this.btnGet.label = i18n(Text.locked);
    } else if (qf > 0) {
      this.btnGet.label = i18n(Text.free);
      cost = undefined;
    } else {
      this.btnGet.label = i18n(Text.quick, Number(quickTime) / 60);
      if (!hasTicket && qb > 0) cost = BraveTrialsConfig.getQuickCostData(qb);
    }
    this.skinState = isOpen && cost ? 'costs' : 'free';
    UIUtils.setGrayFilter(this.btnGet, !isOpen);
    this.labSurCount.text = i18n(Text.left, left);
    this.labSurCount.visible = isOpen && left > 0 && (qf > 0 || !hasTicket);
    this.#cost = cost;
    this.btnGet.taps = isOpen && !cost ? 'claim' : 'once';
    this.costConsume.visible = isOpen && cost !== undefined;
    if (cost) this.#showCost(cost);
  }

  #showCost({ k, v }: AwardEntry) {
    const colour = ItemUtils.isEnough(k, v) ? TextColor._GREEN : TextColor._RED;
    this.costConsume.setDes(i18n(Text.cost));
    this.costConsume.icon = ItemConfig.getData(k)?.icon ?? '';
    this.costConsume.setContent(i18n(Text.price, colour, BigNumUtils.format(user.bag.getCount(k)), v));
  }
}
