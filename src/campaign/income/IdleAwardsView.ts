import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { DropConfig } from '../../core/items/DropConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { OpenUtils } from '../../core/gates/OpenUtils.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { renew } from '../../engine/display/taps.ts';
import { markup } from '../../engine/text/markup.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { flyHome, isSeen } from '../../ui/effects/awardFlight.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { IconRows } from './IconRows.ts';
import { IdleAwardsAdditionView } from './IdleAwardsAdditionView.ts';
import { IdleAwardsPreview } from './IdleAwardsPreview.ts';
import { IdleViewModel } from '../levels/IdleViewModel.ts';
import { dropIds, setting } from '../levels/tables.ts';

const Text = {
  time: 801, most: 802, income: 803, preview: 804, bonus: 805, empty: 806, tip: 807, quick: 808, earn: 809,
  free: 505, cost: 506, price: 745, left: 818, perMinute: 825,
} as const;
const REFRESH = 3523;
const CLAIM = 3524;
const BAG = 2;
const FLYING = 4;
/** Until what was taken has left its place. */
const LEAVES_MS = 800;
const MINUTE = 60_000;
/** The part of each minute in which the list is asked for anew: it comes once, since the time moves by seconds. */
const REFRESH_FROM = 2500;
const REFRESH_TO = 3500;
const CLOCK = 1;
const HIGHLIGHT = '#f7c65a';
const FORESHOW = { width: 120, scale: 0.8 };
/** Where the awards end: from the panel's lower edge. */
const AWARDS = { aboveForeshow: 432, aboveIncome: 330, edge: 12 };

/** A caption with its value in a colour. */
const valued = (caption: number, colour: string, value: string) =>
  markup.parse(`${i18n(caption)}<font color='${colour}'>${value}</font>`);

export interface IdleAwardsView extends Skins.IdleAwardsSkin {}

/** The idle income: what waits, what a minute brings, and two hours of it at once. */
@UIDef(['skins.IdleAwardsSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class IdleAwardsView extends PopupView {
  readonly #model = IdleViewModel.getInst();
  readonly #cost = new CostLabItemRenderer();
  #awards!: IconRows;
  /** The income's time when it was last drawn. */
  #time = 0;

  protected override init(): void {
    super.init();
    this.labT3.text = i18n(Text.income);
    this.labPreview.text = i18n(Text.preview);
    StringUtils.underlineText(this.labPreview);
    this.labEmpty.text = i18n(Text.empty);
    this.labEmpty.visible = false;
    this.labTip.text = i18n(Text.tip);
    this.labFree.text = i18n(Text.free);
    this.btn2h.label = i18n(Text.quick);
    this.btnEarn.label = i18n(Text.earn);
    this.grpCost.addChild(this.#cost);
    this.#awards = new IconRows(this.grpList);

    this.labPreview.touchEnabled = true;
    this.labPreview.addComponent(Click).trigger = () => App.ViewMgr.open(IdleAwardsPreview);
    this.btnAddition.addComponent(Click).trigger = () => App.ViewMgr.open(IdleAwardsAdditionView);
    this.btn2h.addComponent(Click).trigger = () => this.#model.request2h();
    this.btn2h.addComponent(Reddot).listener = () => this.#model.freeReceRed;
    this.btnEarn.addComponent(Click).trigger = () => this.#claim();
    this.btnEarn.addComponent(Reddot).listener = () => this.#model.nineHourIdlRed;
  }

  override open(): void {
    super.open();
    // an empty list tells nothing of what has come in since
    if (!user.levels.idleAwards?.length) user.levels.updateIdleAwards(undefined);
    const list = this.#refresh();
    if (!user.levels.idleAwards) new Wait(this.wellAwards).for(list);
  }

  override close(): void {
    super.close();
    this.#awards.clear();
  }

  override destroy(): void {
    this.grpForeshow.clear();
    super.destroy();
  }

  @observer protected drawIncome(): void {
    const { basecoin, additional } = user.levels.lastChapter;
    const shown = setting('itemShow').split(';').map(Number);
    const drops = dropIds(additional).filter((drop) => shown.includes(drop));
    this.grpIncome.removeChildren();
    this.#addIncome(ItemId.gold, BigNumUtils.mult(basecoin, this.#model.idleAddition / 100 + 1));
    for (const drop of drops) {
      const [item] = DropConfig.getInstance().getDropItems(drop);
      if (item) this.#addIncome(item.id, Math.floor(Number(item.c)));
    }
  }

  @observer protected drawTime(): void {
    const { idleTime, idleTimeMax } = this.#model;
    this.labT1.textFlow = valued(Text.time, TextColor._GRAY, DateUtils.formatByType(idleTime, CLOCK));
    const second = idleTime % MINUTE;
    // it begins anew when the income was taken, also by a request whose reply got lost
    const wasTaken = idleTime < this.#time;
    this.#time = idleTime;
    if (wasTaken || (idleTime < idleTimeMax && second >= REFRESH_FROM && second <= REFRESH_TO)) void this.#refresh();
  }

  @observer protected drawQuickIncome(): void {
    const { idleTimeMax, idle2HPrice, idle2HRemainTimes, hasPriceItem, mopTimeSum } = this.#model;
    this.labT2.textFlow = valued(Text.most, HIGHLIGHT, DateUtils.formatByType(idleTimeMax, CLOCK));
    const [id, amount] = idle2HPrice ?? [0, 0];
    this.#cost.visible = Boolean((amount && idle2HRemainTimes) || (idle2HPrice && hasPriceItem));
    if (this.#cost.visible) {
      const held = user.bag.getCount(id);
      const colour = BigNumUtils.isGreaterThanOrEqualTo(held, amount) ? TextColor._GREEN : TextColor._RED;
      this.#cost.icon = ItemConfig.getData(id)?.icon ?? '';
      this.#cost.setDes(i18n(Text.cost));
      this.#cost.setContent(i18n(Text.price, colour, BigNumUtils.format(held), amount));
    }
    this.skinState = !amount ? 'free' : hasPriceItem ? 'costs' : 'buys';
    this.labFree.visible = !amount;
    const left = amount ? i18n(Text.left, Math.max(0, idle2HRemainTimes), mopTimeSum) : '';
    // the next one may cost twice as much
    if (left !== this.labSurCount.text) renew(this.btn2h);
    this.labSurCount.text = left;
  }

  @observer protected drawBonus(): void {
    this.labAddition.textFlow = valued(Text.bonus, TextColor._GREEN, `${this.#model.idleAddition}%`);
  }

  @observer protected drawAwards(): void {
    const { idleAwards } = this.#model;
    const isKnown = user.levels.idleAwards !== undefined;
    this.labEmpty.visible = isKnown && !idleAwards.length;
    // before the first list has come, the time tells: something comes in each minute. Later its seconds draw no icons anew
    this.btnEarn.isOff = isKnown ? !idleAwards.length : this.#model.idleTime < MINUTE;
    this.btnEarn.taps = this.btnEarn.isOff ? 'once' : 'claim';
    this.#awards.show(idleAwards);
  }

  @observer protected drawForeshow(): void {
    const { foreshow } = this.#model;
    this.foreshowGrp.visible = foreshow !== null;
    this.wellAwards.bottom = foreshow ? AWARDS.aboveForeshow : AWARDS.aboveIncome;
    this.scAwards.bottom = this.wellAwards.bottom + AWARDS.edge;
    this.grpForeshow.clear();
    this.showTxt.textFlow = foreshow ? tr1(foreshow.copy) : [];
    if (!foreshow) return;
    const gifts = String(foreshow.gift).split(';');
    for (const id of gifts) {
      this.grpForeshow.push(CommIcon.create({ itemData: ItemConfig.getData(id), count: 1 }));
    }
    const { width, scale } = FORESHOW;
    Object.assign(this.grpForeshow, { scaleX: scale, scaleY: scale, width: width * gifts.length });
    this.grpForeshow.combineDrawCall(width);
  }

  #addIncome(id: number, amount: number | string) {
    const row = new CostLabItemRenderer();
    row.icon = ItemConfig.getData(id)?.icon ?? '';
    row.setText(i18n(Text.perMinute, BigNumUtils.format(amount)));
    this.grpIncome.addChild(row);
  }

  /** A list that doesn't come leaves the last one standing. */
  #refresh() {
    return user.levels.execute(REFRESH);
  }

  /** What is taken flies into the bag; where another page hides that, to where it can be seen to arrive, beside the lines that name it. */
  async #claim() {
    const bag = viewOf('BottomNavigateView')?.btnDepot;
    const isBagSeen = bag !== undefined && isSeen(bag);
    const gains = this.#awards.gains.slice(0, FLYING);
    // the line that stands there next comes when they have gone
    stopTweens(this.labEmpty);
    this.labEmpty.alpha = 0;
    tween(this.labEmpty).wait(LEAVES_MS).to({ alpha: 1 }, 200);
    if (isBagSeen) CommonUtils.propPlayAnim(this.grpList, OpenUtils.getFallPos(BAG), FLYING, []);
    await user.levels.execute(CLAIM);
    if (!isBagSeen) flyHome(gains);
  }
}
