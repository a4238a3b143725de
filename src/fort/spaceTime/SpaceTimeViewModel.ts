import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { SpaceTimeState } from '../../core/kinds/featureKinds.ts';
import { layerViews } from '../../core/layerViews.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { isStillHere } from '../../core/socket.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { isShown, openView, raise } from '../../core/views.ts';
import { random, wallTime } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { keepNewest } from '../../social/chat/ChatConfig.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { SpaceTimeConfig } from './SpaceTimeConfig.ts';
import type { SpaceTimeModel, WorldBossBody } from './SpaceTimeModel.ts';
import type { SpaceTimeShowChatItem } from './SpaceTimeShowChatItem.ts';

const SYSTEM = 55;
const WINDOW = 5701;
const Ranking = { challenges: 10, damage: 11 } as const;
/** Rows that the small rankings beside the boss ask for. */
export const SHORT_RANKING = 10;
const Text = {
  title: 2500, boss: 2502, chat: 1021, damage: 2506, challenges: 2507, awards: 2505, damageAwards: 2503, challengeAwards: 2504,
  sweepsLeft: 2531, noSweepLeft: 2532, sweepLacks: 2533, skipLacks: 2534, moreSweeps: 2535, ended: 2537,
  goesOn: 2538, isOver: 2539, opensIn: 2540, hours: 2544, daily: 2545,
} as const;
const DAYS = 7;
const SECOND = 1000;
const DAYS_A_WEEK = 7;
const HIGHEST_BAND = 99_999;
const COLOURS = [0xf56df3, 0x53dc74, 0x6de2f4];
/** As long as the boss lives, his last layer never shows less, in percent. */
const LEAST = 0.1;
/** Awards for the kill, for taking part, and for damage. */
const REWARDS = [
  { setting: 'killAwards', title: 'skjd_fonts_jsjl_png', desc: 2515 },
  { setting: 'joinAwards', title: 'skjd_fonts_cyjl_png', desc: 2516 },
  { setting: 'hurtAwards', title: 'skjd_fonts_zcjl_png', desc: 2517 },
] as const;

/** What the player can do against the world boss, and how he and the event stand. */
export class SpaceTimeViewModel extends ViewModel {
  static getInst = (): SpaceTimeViewModel => singleton(SpaceTimeViewModel);
  /** Idle bullets of all screens on which chat lines fly. */
  static showChatPool: SpaceTimeShowChatItem[] = [];

  /** A reply on who the boss is was lost: his page asks again. */
  hasLostBoss = false;

  /** The tab with which the window opens. */
  curIndex = 0;
  /** Chat lines that still have to fly. */
  showChatVoList: ChatMessage[] = [];

  override init(): void {
    SpaceTimeViewModel.showChatPool = [];
    this.clearData();
  }

  clearData(): void {
    this.curIndex = 0;
    this.showChatVoList = [];
  }

  get #store(): SpaceTimeModel {
    return user.spaceTime;
  }

  // --- the event ---

  get isStateOpen(): boolean {
    const { s } = this.#store;
    return s !== undefined && s !== SpaceTimeState.CLOSE && s !== SpaceTimeState.PREPARE;
  }

  get isStatePrepare(): boolean {
    return this.#store.s === SpaceTimeState.PREPARE;
  }

  get isBossHasKill(): boolean {
    return Boolean(this.#store.bk);
  }

  get isShowChat(): boolean {
    return this.#store.b === 1;
  }

  get isShowJump(): boolean {
    return this.#store.j === 1;
  }

  getRankState(kind: number): number | undefined {
    return this.#store.rs?.[kind];
  }

  get touchEnabled(): boolean {
    return checkSystemOpenCondition(SYSTEM, false);
  }

  isTimeSpaceOpen(showTip = false): boolean {
    return checkSystemOpenCondition(SYSTEM, showTip);
  }

  get isShowSpaceTimeRed(): boolean {
    const { ath } = this.#store;
    const isDead = this.isBossHasKill || (ath !== undefined && ath <= 0);
    return platform.checkFuncON(FunctionID.SPACE_TIME) && this.isStateOpen && this.touchEnabled && !isDead;
  }

  // --- times, in ms ---

  get curCd(): number {
    return this.#store.s ? this.stateCd : 0;
  }

  /** Also while the event is closed. */
  get stateCd(): number {
    return left(this.#store.cd, this.#store.frcd);
  }

  get curFcd(): number {
    return this.isStateOpen ? left(this.#store.fcd * SECOND, this.#store.ffcd) : 0;
  }

  get curScd(): number {
    return this.isStateOpen ? left(this.#store.scd * SECOND, this.#store.fscd) : 0;
  }

  get entraceDesc(): string {
    const { s } = this.#store;
    if (!s) return i18n(Text.isOver);
    if (s === SpaceTimeState.OPEN) return i18n(Text.goesOn);
    // its time is up, and the server is still to tell that it has begun
    return this.curCd > 0 ? i18n(Text.opensIn, DateUtils.formatByType(this.curCd, DAYS)) : '';
  }

  /** It counts down until the event opens. */
  get curEntranceStr(): string {
    void this.#store.preCdObserver;
    return this.entraceDesc;
  }

  get openTime(): string {
    const [days, hours = ''] = SpaceTimeConfig.getInitValue('openTime').split('|');
    const weekdays = days.split(',');
    if (weekdays.length === DAYS_A_WEEK) return i18n(Text.daily, hours);
    return i18n(Text.hours, weekdays.map((day) => DateUtils.dayOfWeek(Number(day))).join('、') + hours);
  }

  // --- fights and sweeps ---

  get challengeCost(): KeyValue {
    return keyValues.str2kv1(SpaceTimeConfig.getInitValue('challengeCost'));
  }

  get saoCost(): KeyValue {
    return keyValues.str2kv1(SpaceTimeConfig.getInitValue('mopCost'));
  }

  get saoCdCost(): KeyValue {
    return keyValues.str2kv1(SpaceTimeConfig.getInitValue('mopClearCost'));
  }

  get saoCountByVip(): number {
    return this.#sweepTiers.findLast(({ k }) => user.userVip.vipLevel >= k)?.v ?? 0;
  }

  get saoLessTimes(): number {
    return this.saoCountByVip - this.#store.sn;
  }

  /** Once they are used up: the VIP level that brings more. */
  get saoCountDesc(): string {
    const next = this.#sweepTiers.find(({ k }) => k > user.userVip.vipLevel);
    const hasTier = this.#sweepTiers.some(({ k }) => k <= user.userVip.vipLevel);
    if (this.saoLessTimes > 0 || !next || !hasTier) return i18n(Text.sweepsLeft, this.saoLessTimes);
    return i18n(Text.moreSweeps, next.k, next.v);
  }

  get #sweepTiers(): KeyValue[] {
    return keyValues.str2kv(SpaceTimeConfig.getInitValue('mopVip'));
  }

  /** Clears the wait instead, while the player has to wait. */
  async worldBossChallenge(): Promise<void> {
    if (this.curFcd <= 0) await this.#store.worldBossChallenge();
    else if (canPay(this.challengeCost, Text.skipLacks)) await this.#store.worldBossCleanCd();
  }

  async worldBossSweep(): Promise<void> {
    if (this.saoLessTimes <= 0) ToastUtils.show(Text.noSweepLeft);
    else if (this.curScd > 0) {
      if (canPay(this.saoCdCost, Text.skipLacks)) await this.#store.worldBossCleanSaoCd();
    } else if (canPay(this.saoCost, Text.sweepLacks)) await this.#store.worldBossSweep();
  }

  async worldBossLoad(): Promise<void> {
    this.hasLostBoss = false;
    try {
      await this.#store.worldBossLoad();
    } catch (error) {
      this.hasLostBoss = true;
      throw error;
    }
  }
  worldBossBullet = (ty: number): Promise<void> => this.#store.worldBossBullet(ty);
  worldBossJump = (ty: number): Promise<void> => this.#store.worldBossJump(ty);
  worldBossCleanCd = (): Promise<void> => this.#store.worldBossCleanCd();
  worldBossCleanSaoCd = (): Promise<void> => this.#store.worldBossCleanSaoCd();
  worldBossOpenRank = (rt: number, st: number): Promise<void> => this.#store.worldBossOpenRank(rt, st);

  // --- the boss ---

  /** What is left of the layer that shows, 0 to 1. */
  getSpaceTimeHp(hp: number, total: number): number {
    const { p = 0 } = this.#store;
    if (p > 1) return p - 1;
    return p > 0 ? p : hp / total;
  }

  /** The same for the bar of a battle, in percent. */
  getSpaceTimeBattleHp(hp: number, total: number): number {
    const { p } = this.#store;
    const percent = 100 * this.getSpaceTimeHp(hp, total);
    const isLast = p !== undefined && p <= 0;
    return isLast && !this.isBossHasKill && percent < LEAST ? LEAST : oneDecimal(percent);
  }

  // --- what he brings ---

  /** Rows of the tables are for a type of boss. */
  get #bossType(): number {
    return this.#store.bt || 1;
  }

  get damagerRanks(): RankRewardRow[] {
    return SpaceTimeConfig.bandsOf(SpaceTimeConfig.getDamagerRanks(), this.#bossType);
  }

  get challengeRanks(): RankRewardRow[] {
    return SpaceTimeConfig.bandsOf(SpaceTimeConfig.getChallengeRanks(), this.#bossType);
  }

  getSkillReward(index: number): string {
    const { setting } = REWARDS[index] ?? REWARDS[2];
    return SpaceTimeConfig.awardsOf(SpaceTimeConfig.getInitValue(setting), this.#bossType, this.#store.ao || HIGHEST_BAND);
  }

  getRewardTitle = (index: number): string => (REWARDS[index] ?? REWARDS[2]).title;
  getRewardTitleDesc = (index: number): string => i18n((REWARDS[index] ?? REWARDS[2]).desc);

  // --- the windows ---

  readonly btnTabDatas = [Text.boss, Text.chat, Text.damage, Text.challenges]
    .map((name, id) => ({ id, name: i18n(name), tabBtnData: { isRed: false } }));
  readonly btnRewardTabDatas = [Text.awards, Text.damageAwards, Text.challengeAwards].map((name, id) => ({ id, name: i18n(name) }));

  setTargetIndex(index: number): void {
    this.curIndex = index;
  }

  jumpToView(index = 0): void {
    if (!this.isTimeSpaceOpen(true)) return;
    const view = raise('SpaceTimeMainView');
    if (view) {
      view.selectView(index);
      return;
    }
    this.curIndex = index;
    // what is known shows already
    void this.worldBossLoad();
    this.#askRankings();
    void openView('SpaceTimeMainView');
  }

  /** After a fight the player's own damage stands there at once. */
  hasFought(): void {
    for (const type of Object.values(Ranking)) user.rank.rankDataMap.delete(type);
    this.#askRankings();
  }

  #askRankings() {
    for (const type of Object.values(Ranking)) void user.rank.openViewRankData(type, SHORT_RANKING);
  }

  /** The state changes: whoever still stands before the boss when the event ends is led back to the hall, out of all that lies over him. */
  spaceTimeEnd(from: number | undefined, to: number): void {
    if (from !== SpaceTimeState.OPEN || to !== SpaceTimeState.CLOSE || !isShown('SpaceTimeMainView')) return;
    layerViews.clearOtherLayers();
    void openView('CrossServerHallView');
    ToastUtils.show(Text.ended);
  }

  /** A fight plays, unless the player skips it; then its result shows, as that of a sweep does at once. */
  playReport({ fr, ob, fsv }: Pick<WorldBossBody, 'fr' | 'ob' | 'fsv'>): void {
    if (!fr && !fsv) return;
    const awards = fsv ? fsv.ob : ob;
    const showResult = () => CommonUtils.showWarReport({
      fr, ob: awards, titleName: i18n(Text.title), titleImg: 'ys_img_zdjs_png', failView: true,
      backCallBack: () => void route(WINDOW), extra: { rate: this.#store.a, fsv },
    });
    const { reportPlayer } = services;
    if (fr && !this.isShowJump) reportPlayer.show({ fr, ob: awards }, showResult);
    else if (isStillHere()) showResult();
    else reportPlayer.tellOutcome({ fr, ob: awards });
  }

  // --- chat lines that fly ---

  addWorldBossBullet(message: ChatMessage): void {
    this.showChatVoList = keepNewest(this.showChatVoList, message);
  }

  getChatColor = (): number => COLOURS[Math.floor(random() * COLOURS.length)];
}

const left = (span: number, since: number): number => (span && since ? Math.max(0, span - (wallTime() - since)) : 0);
export const oneDecimal = (value: number): number => Math.round(10 * value) / 10;

function canPay({ k, v }: KeyValue, tip: number): boolean {
  const isEnough = ItemUtils.isEnough(k, v, true);
  if (!isEnough) ToastUtils.showTipsDownToUp(i18n(tip, ItemConfig.getData(k)?.name));
  return isEnough;
}
