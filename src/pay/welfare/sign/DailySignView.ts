import { i18n, tr1 } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { StringUtils } from '../../../core/values/StringUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { HorizontalLayout, TileLayout } from '../../../engine/layout/layouts.ts';
import { follow, observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { DailywelfareRewardItem } from '../DailywelfareRewardItem.ts';
import { DailySignConfig, type SignDay, SignRateKind, SignRewardState } from './DailySignConfig.ts';

const Text = { open: 9, claim: 12, notYet: 380, sum: 381, signAgain: 386, day: 1605 } as const;
/** What multiplies a reward, in words. */
const RATES: Readonly<Record<number, number>> = {
  [SignRateKind.VIPRATE]: 384, [SignRateKind.MONTHRATE]: 385, [SignRateKind.SUPERRATE]: 859,
};
const SECOND = 1000;
const COLUMNS = 3;
const SUM_SCALE = 0.8;

export interface DailySignView extends Skins.DailySignViewSkin {}

/** A reward for each day, and more for many days. */
@UIDef('skins.DailySignViewSkin')
export class DailySignView extends Fragment {
  #days!: ListBind<DailySignItem>;
  #sum!: ListBind<DailywelfareRewardItem>;
  #sumState: number = SignRewardState.NOFINISH;
  #sumDays = 0;

  override onCreateView(): void {
    super.onCreateView();
    this.#days = this.grp.addComponent(ListBind).initialize({
      render: DailySignItem, layout: new TileLayout({ columns: COLUMNS, gapH: 12, gapV: 10 }), tileDist: 1,
    });
    this.#sum = this.grpContainer.addComponent(ListBind).initialize({
      render: DailywelfareRewardItem, layout: new HorizontalLayout({ gap: -15 }), arrowShow: false,
    });
    this.btnGet.taps = 'claim';
    this.btnGet.addComponent(Click).trigger = () => (
      this.#sumState === SignRewardState.ISFINISH ? services.dailySign.getSumReward(this.#sumDays) : ToastUtils.show(Text.notYet)
    );
    this.btnGet.addComponent(Reddot);
  }

  /** Complete from the first frame on: observers follow one by one. */
  override open(): void {
    super.open();
    this.updateSumView();
    this.updateCd();
  }

  @observer protected updateView(): void {
    const { g, days } = user.dailysign;
    const rows = services.dailySign.getRewardList(g);
    this.#days.setListData(rows).startAt(days - 1, undefined, COLUMNS);
  }

  @observer protected updateCd(): void {
    this.page.showTime(user.dailysign.rst * SECOND);
  }

  /** The next reward for many days; once all are claimed, the last one. */
  @observer protected updateSumView(): void {
    const { g, rewardeds, rewardtotals } = user.dailysign;
    const tiers = DailySignConfig.getCurMonthConfig(g);
    const next = tiers[rewardtotals.length];
    const isClaimed = next !== undefined && services.dailySign.isSumGet(next.daycond);
    const shown = (isClaimed ? tiers[rewardtotals.length + 1] : next) ?? tiers.at(-1);
    const isOver = next === undefined;
    const isReady = !isOver && !isClaimed && rewardeds.length >= next.daycond;
    this.#sumState = isOver ? SignRewardState.ISRECEIVE : isReady ? SignRewardState.ISFINISH : SignRewardState.NOFINISH;
    this.imghasGet.visible = isOver && shown !== undefined;
    this.btnGet.visible = !isOver;
    this.btnGet.showLabel(i18n(isReady ? Text.claim : Text.open), isReady);
    UIUtils.setGrayFilter(this.btnGet, !isReady);
    this.btnGet.getComponent(Reddot)!.listener = () => isReady;
    if (!shown) return;
    const { daycond, reward } = shown;
    this.#sumDays = daycond;
    this.lbTip1.textFlow = tr1(Text.sum, daycond, rewardeds.length, daycond);
    this.#sum.setListData(reward.split(';').map((one) => ({ reward: one, scale: SUM_SCALE })));
  }
}

/** A reward without a button below it takes its room. */
const BESIDE_BUTTON = { top: 36, scaleX: 1, scaleY: 1 };
const ALONE = { top: 46, scaleX: 1.35, scaleY: 1.35 };

interface DailySignItem extends Skins.DailySignItemSkin {}

class DailySignItem extends ListRow<SignDay> {
  #state: number = SignRewardState.NOFINISH;
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DailySignItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGet.addComponent(Click).trigger = () => services.dailySign.getRewardReq(this.data.day, this.#state);
    this.btnGet.addComponent(Reddot);
  }

  protected override dataChanged(): void {
    const { day, reward, rate, ratetype, ratecond } = this.data;
    this.lbDay.text = StringUtils.withNumeral(Text.day, day);
    const [id, count] = reward.split(':');
    this.grpItem.show({ itemData: ItemConfig.getData(id), count });
    this.grpTime.visible = rate !== 0;
    const times = StringUtils.NumberToChinese(rate);
    const values = ratetype === SignRateKind.VIPRATE ? [ratecond, times] : [times];
    this.lbTimes.text = RATES[ratetype] ? i18n(RATES[ratetype], ...values) : '';
    this.#stop?.();
    this.#stop = follow(() => this.#draw(day));
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
  }

  #draw(day: number) {
    const { dailySign } = services;
    const state = dailySign.stateOf(day);
    const isMissed = state === SignRewardState.REGET;
    const isReady = state === SignRewardState.ISFINISH;
    this.#state = state;
    this.hasGetImg.visible = this.imgVeil.visible = state === SignRewardState.ISRECEIVE;
    this.imgEdge.visible = isReady;
    this.btnGet.visible = isReady || isMissed;
    Object.assign(this.grpItem, this.btnGet.visible ? BESIDE_BUTTON : ALONE);
    const { repairnum = 0 } = DailySignConfig.getRepairNum(user.userVip.vipLevel) ?? {};
    this.btnGet.showGift(isMissed ? i18n(Text.signAgain, dailySign.rn, repairnum) : i18n(Text.claim), isReady);
    this.btnGet.getComponent(Reddot)!.listener = () => isReady;
  }
}
