import { observable } from 'mobx';
import { checkSystemOpen, checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing } from '../../core/lostReplies.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { isShown, openView } from '../../core/views.ts';
import { after, wallTime } from '../../engine/loop.ts';
import { beginErrand } from '../../framework/place.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { DefenseConfig } from './DefenseConfig.ts';
import { DefenseConst } from './DefenseConst.ts';
import { DefenseFloat, DefenseRank, DefenseRecordFilter, DefenseState } from './DefenseDefine.ts';
import type { DefenseFloatText, DefenseModel, DefenseRankEntry, DefenseRecord } from './DefenseModel.ts';

const SYSTEM = 48;
const WINDOW = 4801;
const RECHARGE = 105;
const Text = {
  notEnough: 22, opensIn: 2540, endsIn: 7083, skillRests: 7063, skillUsed: 7064, holderSkips: 7086, challengerSkips: 7091,
  ended: 2537,
} as const;
const FLOATS: Readonly<Record<number, number>> = {
  [DefenseFloat.POINTS]: 7087, [DefenseFloat.BEATEN]: 7088, [DefenseFloat.LOST]: 7089, [DefenseFloat.TAKEN]: 7090,
};
/** Lines float up one after another. */
const BETWEEN = 100;
const SECOND = 1000;
const DAYS = 7;
const QUESTION = { tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20 } as const;

/** A row of the rankings' best on the event's screen. */
export interface DefenseRankRow {
  vo: DefenseRankEntry;
  isMe: boolean;
  type: number;
}

/** What the player can do for the post, and how it stands. */
export class DefenseViewModel extends ViewModel {
  static getInst = (): DefenseViewModel => singleton(DefenseViewModel);
  /** Which of the records show. */
  @observable accessor curRecordType: number = DefenseRecordFilter.ALL;
  /** The ranking whose window opens next. */
  curRankType: number = DefenseRank.TIME;
  /** Whether the player held the post when the screen last looked. */
  recordDefense = false;
  #held: { fl: readonly DefenseFloatText[]; ob: AwardEntry[] } | undefined;

  get #store(): DefenseModel {
    return user.defense;
  }

  // --- how the event stands ---

  get isStateOpen(): boolean {
    return Boolean(this.#store.state);
  }

  get isStateShow(): boolean {
    return this.#store.state === DefenseState.SHOW;
  }

  get isDefense(): boolean {
    const { id, aid } = this.#store;
    return id !== undefined && id === aid;
  }

  get curStartCd(): number {
    return Math.max(0, this.#store.startCd ?? 0);
  }

  /** Seconds until a challenger, and until the holder, can fight without paying. */
  get curWaitCcd(): number {
    return this.#waitOf(this.#store.ccd, this.#store.recordCcd);
  }

  get curWaitBcd(): number {
    return this.#waitOf(this.#store.bcd, this.#store.recordBcd);
  }

  get touchEnabled(): boolean {
    return checkSystemOpenCondition(SYSTEM, false);
  }

  get isChallengeRed(): boolean {
    return this.#store.state === DefenseState.OPEN && (this.isDefense ? this.curWaitBcd : this.curWaitCcd) <= 0;
  }

  get isRed(): boolean {
    return this.touchEnabled && this.isChallengeRed;
  }

  /** Nothing once its time is up, until the server tells what has begun. */
  get entraceDesc(): string {
    if (!this.curStartCd) return '';
    const isOpen = this.#store.state === DefenseState.OPEN;
    return i18n(isOpen ? Text.endsIn : Text.opensIn, DateUtils.formatByType(this.curStartCd * SECOND, DAYS));
  }

  /** Whoever stands before the post hears that the fight is over, and where its rewards are. */
  tellEnd(): void {
    if (isShown('DefenseMainView')) ToastUtils.show(Text.ended);
  }

  @checkSystemOpen(SYSTEM, true)
  jumpToView(): boolean {
    user.open.visit(SYSTEM);
    void openView('DefenseMainView');
    return true;
  }

  joinLoadData = (): Promise<void> => this.#store.joinLoadData();
  lookRecord = (kind: number): Promise<void> => this.#store.lookRecord(kind);
  quitRoom = (): void => this.#store.quitRoom();

  // --- fights ---

  /** Who doesn't want to wait is asked whether to pay. */
  challengeBoss(): Promise<void> | void {
    if (this.curWaitCcd <= 0) return this.challengeBossCS();
    return this.#offerSkip(Text.challengerSkips, DefenseConfig.getPlayerBattleCost(), () => this.challengeBossCS());
  }

  challengeOthers(): Promise<void> | void {
    if (this.curWaitBcd <= 0) return this.#store.challengeOthers();
    return this.#offerSkip(Text.holderSkips, DefenseConfig.getChallengerBattleCost(), () => this.#store.challengeOthers());
  }

  /** After the fight the player stands before the post again, and goes on challenging if they did so before. */
  async challengeBossCS(): Promise<void> {
    const { fr } = await this.#store.challengeBoss();
    if (!fr) return;
    const { au = 0 } = this.#store;
    const { reportPlayer } = services;
    reportPlayer.show({ fr }, () => {
      reportPlayer.playComplete();
      if (!this.isStateOpen) return;
      route(WINDOW);
      this.setAutoChallenge(au);
    });
  }

  setAutoChallenge(flag: number): void {
    this.#store.setAutoChallenge(flag);
    const canFight = this.#store.state === DefenseState.OPEN && !this.isDefense && !this.#store.ccd;
    if (flag && canFight) this.challengeByItself();
  }

  /** One at a time, as if the button were tapped. */
  challengeByItself(): void {
    if (this.#store.isChallenging) return;
    beginErrand();
    void this.challengeBoss();
  }

  treat = (): Promise<void> => this.#useSkill(() => this.#store.treat());
  addHurt = (): Promise<void> => this.#useSkill(() => this.#store.addHurt());

  async #useSkill(use: () => Promise<void>): Promise<void> {
    if ((this.#store.scd ?? 0) > 0) {
      ToastUtils.show(Text.skillRests);
      return;
    }
    await closing('DefenseSkillPopView', use());
    ToastUtils.show(Text.skillUsed);
  }

  #offerSkip(text: number, { k, v }: KeyValue, fight: () => Promise<void>): void {
    CommonUtils.showCommonTipView({
      ...QUESTION, tipStr: i18n(text, v),
      okCallBack: () => {
        if (this.#store.state !== DefenseState.OPEN) return ToastUtils.show(Text.ended);
        if (ItemUtils.isEnough(k, v)) return fight();
        ToastUtils.show(Text.notEnough);
        return route(RECHARGE);
      },
    });
  }

  // --- lines that float up with a result ---

  /** On the event's screen at once; otherwise the last ones wait until it opens. */
  setShowTxt(fl: readonly DefenseFloatText[], ob: readonly AwardEntry[] | undefined): void {
    const awards = keyValues.sumListStrItem(ob ?? []);
    if (!isShown('DefenseMainView')) {
      this.#held = { fl: [...fl], ob: awards };
      return;
    }
    fl.forEach((entry, i) => after(i * BETWEEN, () => this.showTxt(entry)));
    after(fl.length * BETWEEN, () => ItemUtils.showItems(awards));
  }

  openViewShowTxt(): void {
    const held = this.#held;
    this.#held = undefined;
    if (held) this.setShowTxt(held.fl, held.ob);
  }

  showTxt({ ty, ags = [] }: DefenseFloatText): void {
    const [first, ...rest] = ags;
    if (FLOATS[ty]) ToastUtils.showTipsDownToUp(i18n(FLOATS[ty], ty === DefenseFloat.POINTS ? BigNumUtils.format(first) : first, ...rest));
  }

  // --- rankings and records ---

  get rankTimeMinItemDatas(): DefenseRankRow[] {
    return this.#bestOf(DefenseRank.TIME);
  }

  get rankScoreMinItemDatas(): DefenseRankRow[] {
    return this.#bestOf(DefenseRank.SCORE);
  }

  loadRank(type: number, isFirst = false): Promise<void> {
    return isFirst ? user.rank.openViewRankData(type) : user.rank.scrollBottomRankData(type);
  }

  selectRecordType(filter: number): void {
    this.curRecordType = filter;
  }

  get recordSelectDatas(): { type: number; isSelect: boolean }[] {
    return DefenseConst.recordSelectTypes.map((type) => ({ type, isSelect: type === this.curRecordType }));
  }

  get defenseRecord(): DefenseRecord[] {
    return (this.#store.rr ?? []).filter(({ ty }) => DefenseConst.recordSelectTypeMap[this.curRecordType].includes(ty));
  }

  pushChatData(message: ChatMessage): void {
    this.#store.addMessage(message);
  }

  #bestOf(type: number): DefenseRankRow[] {
    const best = (this.#store.mg?.[type]?.t ?? []).filter((entry) => entry !== null && entry !== undefined);
    return best.slice(0, 3).map((vo) => ({ vo, isMe: false, type }));
  }

  #waitOf(seconds: number | undefined, since: number): number {
    // it counts each second: red dots follow the wait with it
    void this.#store.startCd;
    if (!this.isStateOpen || !seconds) return 0;
    return Math.ceil(Math.max(0, seconds * SECOND - (wallTime() - since)) / SECOND);
  }
}
