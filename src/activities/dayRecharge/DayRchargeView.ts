import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { dayFollower } from '../framework/dayFollower.ts';
import { claimState } from '../framework/rewards.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { DayRchargeDefine } from './DayRechargeTempVo.ts';
import { DayRchargeViewModel, DayState } from './DayRchargeViewModel.ts';

const Text = {
  claim: 12, go: 413, reach: 377, today: 378, help: 861, enough: 862, ahead: 865, aheadTip: 866, missedTip: 867, missed: 1881,
  fewDays: 869,
} as const;
const TAB = { width: 92, height: 56, gap: 7, size: 20 };
const DAYS = Array.from({ length: DayRchargeDefine.CurdayTime }, (_, i) => i + 1);

export interface DayRchargeView extends Skins.DayRechargeViewSkin {}

/** A day after the other, and what waits behind them all. */
@UIDef(['skins.DayRechargeViewSkin', 'skins.CommRowSkin'])
export class DayRchargeView extends Fragment {
  readonly #model = DayRchargeViewModel.getInst();
  readonly #followDay = dayFollower(() => this.#showToday());

  override onCreateView(): void {
    super.onCreateView();
    this.page.showDiscs([{ look: 'rule', onTap: () => CommonUtils.showHelp({ desc: i18n(Text.help) }) }]);
    this.tabs.setGap(TAB.gap);
    this.tabs.setBtnHashData(DAYS.map((id) => ({
      id, name: this.#model.getdayDes(id), tabBtnData: { width: TAB.width, height: TAB.height, labSize: TAB.size },
      onButtonClick: (index) => {
        this.#model.setcurIndex(id);
        return index;
      },
    })));
  }

  override open(): void {
    super.open();
    this.#showToday();
  }

  @observer protected followDay(): void {
    this.#followDay(this.#model.today, () => this.#model.curIndexDay);
  }

  @observer protected drawHero(): void {
    this.page.thing = `figure_${this.#model.heroIcon}_png`;
    this.page.words = i18n(Text.reach, this.#model.money);
    this.page.arrange();
  }

  @observer protected drawReds(): void {
    for (const id of DAYS) this.tabs.updateReddotTab(id, this.#model.stateOf(id) === DayState.claim);
  }

  @observer protected drawDay(): void {
    const { curIndexDay: day, money } = this.#model;
    const state = this.#model.stateOf(day);
    const isAway = state === DayState.ahead || state === DayState.missed;
    this.rowDay.data = {
      title: i18n(Text.today, this.#model.getdayDes(day)), awards: this.#model.getDayReward(day),
      progress: isAway ? undefined : [Math.min(money, this.#model.moneyByday.get(day) ?? 0), money],
      state: claimState(state === DayState.claim, state === DayState.claimed), label: i18n(state === DayState.recharge ? Text.go : Text.claim),
      isEarly: isAway && i18n(state === DayState.ahead ? Text.ahead : Text.missed),
      onTap: () => this.#tapDay(state),
    };
  }

  @observer protected drawFinal(): void {
    const { day: needed, ifg } = this.#model;
    const { day: reached } = this.#model.getModel();
    const state = claimState(reached >= needed, ifg === 1 && reached >= needed);
    this.rowFinal.data = {
      title: i18n(Text.enough, needed), awards: this.#model.getFinalreward(), progress: [Math.min(reached, needed), needed],
      state, label: i18n(Text.claim), isEarly: state === RewardState.NOTATTAIN,
      onTap: () => (state === RewardState.NOTGET ? this.#model.dayFinalRechargeReq() : ToastUtils.show(Text.fewDays)),
    };
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  #showToday() {
    this.#model.setIndexDay();
    this.tabs.onButtonClick(Math.max(0, this.#model.curIndexDay - 1));
  }

  #tapDay(state: number): unknown {
    if (state === DayState.recharge) return services.recharge.jumpToView();
    if (state === DayState.claim) return this.#model.dayRechargeReq();
    return ToastUtils.show(state === DayState.ahead ? Text.aheadTip : Text.missedTip);
  }
}
