import { action, computed, observable } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { LabelWarReportWidget } from '../../battle/presentation/reports/results/LabelWarReportWidget.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { held } from '../../core/attention.ts';
import { GameData } from '../../core/GameData.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { byTheWay } from '../../core/socket.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { closeView, isShown, openView, openViews, type ViewName, viewOf } from '../../core/views.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { BELOW_LINES, ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { LegionJob } from '../LegionDefine.ts';
import { Activity } from '../LegionUtils.ts';
import { LegionWarConfig } from './LegionWarConfig.ts';
import { LegionWarBuildType, LegionWarEventKind, LegionWarEventState, LegionWarScorePage, LegionWarState } from './LegionWarDefine.ts';
import type { Defenders, LegionWarEventRecord, LegionWarLegionRecord } from './LegionWarRecord.ts';

type Setting = keyof ReturnType<typeof TableReader.getInit<'legwar_init'>>;

const { NOTCONNECT, JOIN, JOIN_END, OPEN, CLOSE } = LegionWarState;
const { EVENT_STATE_0, EVENT_STATE_1, EVENT_STATE_2, EVENT_STATE_3 } = LegionWarEventState;
const Text = {
  noLegion: 1114, baseReward: 1205, rankReward: 2386, timeChanged: 2397, warOver: 2537, joinCd: 2894, entrance: 2895,
  attacks: 2905, defences: 2906, title: 2913, score: 2930, signedUp: 2917, notJoinPhase: 2918, officersOnly: 2920, joinEndCd: 2921,
  declareLater: 2922, fightOver: 2539, isDown: 2934, isAlive: 2940, revive: 2941, notReachable: 2957, leavesIn: 2965,
} as const;
const EVENT_TIPS: Readonly<Record<number, number>> = {
  [LegionWarEventKind.EVENT_1]: 2953, [LegionWarEventKind.EVENT_2]: 2954, [LegionWarEventKind.EVENT_3]: 2955,
};
export const GREEN = '#53DC74';
const WAR = 5801;
/** Hours, minutes and seconds. */
const CLOCK = 1;
/** By how many seconds ticks differ. */
const FRAMES = 0.1;

/** What a change of scene took off without closing it would be back before those below it, which then close it. */
function openStack(...names: ViewName[]) {
  for (const name of names) if (viewOf(name) && !isShown(name)) closeView(name);
  void openViews(...names);
}

interface NamedFigure {
  showName(isChosen: boolean): void;
}

const setting = (key: Setting): string => TableReader.getInit('legwar_init')[key];
const numberOf = (key: Setting) => Number.parseInt(setting(key), 10);
const tell = (text: number, ...values: unknown[]) => ToastUtils.showTipsDownToUp(i18n(text, ...values));
export const clock = (seconds: number) => DateUtils.formatByType(seconds * 1000, CLOCK);
/** What a victory or a blow brings. */
export const scoreText = (score: number) => `${i18n(Text.score)}+${score}`;
/** What a defender of a level brings; those of the treasure house count twice. */
export const scoreOf = ({ score }: Pick<Tables['legwar_enemy'], 'score'>, isTreasure: boolean): string => scoreText(isTreasure ? 2 * score : score);
/** A fraction as a percentage, exactly. */
export const percent = (share: number | string) => `${BigNumUtils.mult(share, 100)}%`;

/** What the war's screens and its land show, and what is checked before the server is asked. */
export class LegionWarViewModel extends ViewModel {
  /** The player hasn't looked at the running war yet. */
  @observable accessor firstRed = true;
  /** Which records are looked at, and whose. */
  @observable accessor curScorePage: number = LegionWarScorePage.PAGE_1;
  @observable accessor curScoreLid = 0;
  /** A `LegionWarBuildType`: what was tapped on the land. */
  @observable accessor curBuildType: number = LegionWarBuildType.BUILD_1;
  /** Buildings whose fall was told. */
  destoryBuildMap = new Map<number, true>();
  curBuildId: number | undefined;
  curEventId: number | undefined;
  /** Seconds that were counted down already. */
  endCds: number[] = [];
  #isEndTold = false;
  /** Where somebody has walked into who hides. */
  npcPos: KeyValue | undefined;
  #chosen: NamedFigure | undefined;
  /** Defenders at the last look at the land. */
  buildLessCount: number | undefined;

  static getInst(): LegionWarViewModel {
    return singleton(LegionWarViewModel);
  }

  override init(): void {
    this.firstRed = true;
    this.destoryBuildMap = new Map();
  }

  // --- ways in ---

  getIsOpenLegionWar(showTip: boolean): boolean {
    return checkSystemOpenCondition(Activity.war, showTip);
  }

  /** Where the war goes on: on its land while it is fought, else in its window. */
  jumpToView(): boolean {
    const { state } = user.legionWar;
    if (!user.legion.lvo) {
      tell(Text.noLegion);
      return false;
    }
    if (state === NOTCONNECT) {
      tell(Text.notReachable);
      return false;
    }
    if (!this.getIsOpenLegionWar(true)) return false;
    user.open.visit(Activity.war);
    if (state === OPEN) {
      if (!this.isInLeionWarScene) App.SceneMgr.runScene(SceneId.LEGIONWAR);
      return false;
    }
    if (state === CLOSE) openStack('LegionWarMainView', 'LegionWarPrePareView');
    else void openView('LegionWarMainView');
    return true;
  }

  get isInLeionWarScene(): boolean {
    return App.SceneMgr.getCurrScene() === SceneId.LEGIONWAR;
  }

  @computed get isRed(): boolean {
    const { state, red } = user.legionWar;
    if (!user.legion.lvo || !this.getIsOpenLegionWar(false) || red !== 1) return false;
    return this.firstRed || (state !== JOIN && state !== JOIN_END && state !== OPEN);
  }

  // --- phases ---

  @computed get stateCd(): number {
    const { state, stateCd = 0 } = user.legionWar;
    return state === undefined || state === OPEN || state === NOTCONNECT ? 0 : stateCd;
  }

  get mainViewTimeDesc(): string {
    const { state } = user.legionWar;
    const text = state === JOIN ? Text.joinCd : state === JOIN_END ? Text.joinEndCd : undefined;
    return text ? i18n(text, GREEN, clock(this.stateCd)) : '';
  }

  /** When the legion fights. */
  get entranceDesc(): TextFlow {
    const { wd, ah } = user.legionWar;
    if (!wd || !ah) return [];
    return tr1(Text.entrance, GREEN, `${DateUtils.dayOfWeek(wd)}${ah}:`);
  }

  /** The legion that war was declared on. */
  get enemyLegion(): LegionWarLegionRecord | undefined {
    const { pl, wl } = user.legionWar;
    return wl ? pl?.find(({ lid }) => lid === wl) : undefined;
  }

  get btnTabDatas(): { id: number; name: string }[] {
    return [{ id: 0, name: i18n(Text.attacks) }, { id: 1, name: i18n(Text.defences) }];
  }

  get rewardTabDatas(): { id: number; name: string }[] {
    return [{ id: 0, name: i18n(Text.rankReward) }, { id: 1, name: i18n(Text.baseReward) }];
  }

  // --- settings ---

  get atkHours(): string[] {
    return setting('atkHours').split(',');
  }

  get prepareEndTime(): string {
    return setting('prepareEndTime');
  }

  get rule(): number {
    return numberOf('rule');
  }

  get joinNum(): number {
    return numberOf('joinNum');
  }

  get reviveNum(): number {
    return numberOf('reviveNum');
  }

  get showEnemy(): number {
    return numberOf('showEnemy');
  }

  get bornX(): number {
    return numberOf('bornX');
  }

  get bornY(): number {
    return numberOf('bornY');
  }

  get exitTime(): number {
    return numberOf('exitTime');
  }

  get maskHeights(): number[] {
    return setting('maskHeight').split(',').map(Number);
  }

  get baseReward(): KeyValue {
    return keyValues.str2kv1(setting('baseReward'));
  }

  /** What the next revival costs that isn't free: the last price holds for all further ones. */
  get reviveCost(): KeyValue {
    const prices = keyValues.str2kv(setting('reviveCost'));
    return prices[user.legionWar.ar ?? 0] ?? prices.at(-1)!;
  }

  /** How much of the base reward the player gets. */
  get baseRewardValue(): number {
    const { lgr = 0, br = 0 } = user.legionWar;
    const whole = BigNumUtils.mult(BigNumUtils.mult(this.baseReward.v, lgr), BigNumUtils.plus(1, br));
    return Math.floor(Number(whole));
  }

  /** By how much who is so tired is weakened, from 0 to 1. */
  getFatigueValue(value: number): number {
    return keyValues.str2kv(setting('fatigue'), ',').find(({ k }) => k === value)?.v ?? 0;
  }

  // --- buildings and events ---

  get curBuildLessCount(): number {
    return this.computerLessCount(user.legionWar.se?.b?.dcn);
  }

  computerLessCount(defenders: Defenders | undefined): number {
    return Object.values(defenders ?? {}).reduce((sum, count) => sum + count, 0);
  }

  /** How far down the land is out of reach. */
  get mapMaskHeight(): number {
    return this.maskHeights[(user.legionWar.se?.b?.bid ?? 0) - 1] ?? 0;
  }

  get hasEventVo(): boolean {
    return Boolean(user.legionWar.eventVo?.eid);
  }

  get hasShowEventVo(): boolean {
    return this.eventState === EVENT_STATE_1;
  }

  @computed get eventState(): number {
    const { eventVo, eventCd = 0 } = user.legionWar;
    if (!eventVo?.eid) return EVENT_STATE_0;
    const isInTime = eventCd > -1;
    const { eid, hp = 0, dcn, ac } = eventVo;
    if (eid === LegionWarEventKind.EVENT_2) return this.computerLessCount(dcn) <= 0 ? EVENT_STATE_2 : EVENT_STATE_1;
    const isDone = eid === LegionWarEventKind.EVENT_1 ? hp <= 0 : ac === 1;
    if (isInTime && isDone) return EVENT_STATE_2;
    return !isInTime && !isDone ? EVENT_STATE_3 : EVENT_STATE_1;
  }

  getEventTips(eid: number): string | undefined {
    const text = EVENT_TIPS[eid];
    return text ? i18n(text) : undefined;
  }

  // --- requests ---

  legionWarLoad(): void {
    void user.legionWar.legionWarLoad();
  }

  legionWarJoin(): unknown {
    const { state, su } = user.legionWar;
    if (state !== JOIN) return tell(Text.notJoinPhase);
    return su === 1 ? tell(Text.signedUp) : user.legionWar.legionWarJoin();
  }

  /** Answers whether the server was asked. */
  legionWarDeclare(lid: number): boolean {
    const isPossible = user.legionWar.state === JOIN;
    if (!isPossible) tell(Text.declareLater);
    else if (!this.isOfficer) tell(Text.officersOnly);
    else {
      void user.legionWar.legionWarDeclare(lid);
      return true;
    }
    return false;
  }

  /** Leaders and their deputies decide whom the legion fights, and when. */
  get isOfficer(): boolean {
    return user.legion.mvo?.job !== LegionJob.MEMBER;
  }

  legionWarChangeTime(hour: number): unknown {
    return user.legionWar.legionWarChangeTime(hour);
  }

  legionWarMove(x: number, y: number): void {
    this.#whileUp(() => user.legionWar.legionWarMove(x, y));
  }

  legionWarChallenge(level: number): unknown {
    return this.#whileOpen(() => user.legionWar.legionWarChallenge(level));
  }

  legionWarTsChanllenge(level: number): unknown {
    return this.#whileOpen(() => user.legionWar.legionWarTsChanllenge(level));
  }

  legionWarDestroyBuild(): unknown {
    return this.#whileUp(() => user.legionWar.legionWarDestroyBuild());
  }

  /** Whom to fight: of a building, or of the treasures. */
  openDefenders(type: number): void {
    this.#whileUp(() => {
      this.curBuildType = type;
      return openView('LegionWarBuildView');
    });
  }

  /** Who lies on the land does nothing there, and reads why. */
  #whileUp(action: () => Promise<unknown>): unknown {
    const { state, d } = user.legionWar;
    return state === OPEN && d === 1 ? tell(Text.isDown) : this.#whileOpen(action);
  }

  /** Until the land is left nobody fights there any more: who taps then reads why. */
  #whileOpen(action: () => Promise<unknown>): unknown {
    return user.legionWar.state === OPEN ? action() : tell(Text.fightOver);
  }

  /** Until they come, those of another legion aren't taken for them. */
  @action legionWarCheckRecords(lid: number): void {
    if (lid !== this.curScoreLid) Object.assign(user.legionWar, { ars: undefined, drs: undefined });
    this.curScoreLid = lid;
    void user.legionWar.legionWarCheckRecords(lid);
  }

  legionWarCheckRank(): void {
    void user.legionWar.legionWarCheckRank();
  }

  legionWarSupply(): void {
    this.#whileOpen(() => user.legionWar.legionWarSupply());
  }

  legionWarSuppender(): unknown {
    return this.#whileOpen(() => user.legionWar.legionWarSuppender());
  }

  legionWarExit(): void {
    byTheWay(() => user.legionWar.legionWarExit());
  }

  legionWarRevive(): unknown {
    const { d, rn } = user.legionWar;
    const revive = () => this.#whileOpen(() => user.legionWar.legionWarRevive());
    if (d === 0) return tell(Text.isAlive);
    if (rn === undefined || rn > 0) return revive();
    const { k, v } = this.reviveCost;
    if (!CommonUtils.computedGoods(k, v)) return undefined;
    const tipStr = i18n(Text.revive, `${v}${ItemConfig.getData(k)?.name}`);
    return CommonUtils.showCommonTipView({ tipStr, tipAlign: 'center', tipStrVc: 0, okCallBack: revive });
  }

  // --- what the model tells ---

  /** Before the phase changes. */
  legionWarEnd(before: number | undefined, now: number): void {
    if (before !== now) this.#forget(now);
    // with the line lost the end may have passed unseen
    this.#leaveIfOver();
    if (before !== OPEN || now !== CLOSE) return;
    if (viewOf('LegionWarMainView') && !this.isInLeionWarScene) {
      void openView('LegionWarPrePareView');
      tell(Text.warOver);
    }
    if (!this.isInLeionWarScene) return;
    // whether to leave or whom to fight is no question any more, and the seconds are told in its place
    closeView('CommonTipView');
    closeView('LegionWarBuildView');
    this.#countDown();
  }

  /** The next war begins without a look back at this one. */
  #forget(phase: number) {
    this.curBuildId = this.curEventId = this.buildLessCount = undefined;
    this.destoryBuildMap.clear();
    const war = user.legionWar;
    if (phase === OPEN) war.se = war.eventVo = undefined;
    // whom the last war was declared on, and who has signed up for it
    if (phase === JOIN) war.pl = war.wl = war.su = war.jn = undefined;
  }

  clearDestoryBuild(): void {
    if (user.legionWar.state !== OPEN) this.destoryBuildMap.clear();
  }

  /** Tells of a building that has fallen: the next one has come, or it was the last. */
  checkBuild(): void {
    const { bid, hp = 0 } = user.legionWar.se?.b ?? {};
    const id = this.curBuildId;
    const isLast = bid === LegionWarConfig.getLegionWarBuilds().length;
    if (id && bid && (bid !== id || (isLast && hp <= 0)) && !this.destoryBuildMap.has(id)) {
      this.destoryBuildMap.set(id, true);
      EventMgr.inst.event(GameEvent.LEGIONWAR_DESTORY_BUILD, { id });
    }
    this.curBuildId = bid;
  }

  /** Before the model takes the event over. */
  showEventTips({ eid }: LegionWarEventRecord): void {
    if (!user.legionWar.se) this.curEventId = undefined;
    else if (!this.curEventId && eid && this.isInLeionWarScene) {
      this.curEventId = eid;
      const tip = this.getEventTips(eid);
      if (tip && this.hasShowEventVo) ToastUtils.showTipsDownToUp(tip);
    }
  }

  changeTimeSuccess(): void {
    tell(Text.timeChanged);
  }

  playReport(fr: FightReport | undefined, level: number, isTreasure = false): void {
    if (!fr) return;
    // the scene before the battle is back by then, and it may be the land already
    const backCallBack = () => void (this.isInLeionWarScene || route(WAR));
    const enemy = LegionWarConfig.getLegionWarEnemyVo(level);
    const extra = fr.w && enemy ? { widget: LabelWarReportWidget, data: scoreOf(enemy, isTreasure) } : undefined;
    services.reportPlayer.show({ fr }, () => (
      CommonUtils.showWarReport({ fr, titleName: i18n(Text.title), backCallBack, extra })
    ));
  }

  /** Whose figure was touched last shows their name, until another is touched. */
  choose(figure: NamedFigure | undefined): void {
    this.#chosen?.showName(false);
    this.#chosen = figure;
    figure?.showName(true);
  }

  // --- leaving the land ---

  /** The player stands on the land: maybe too late, or without a legion. */
  @action enterMap(): void {
    this.firstRed = false;
    this.#leaveIfOver();
    if (user.legionWar.state === CLOSE) this.#countDown();
  }

  /** Once the scene and the phase have changed: only members stand on the land, until shortly after the fight. */
  #leaveIfOver() {
    void App.TimerMgr.nextFrame().then(() => {
      const { state } = user.legionWar;
      if (!user.legion.lvo || (state !== OPEN && state !== CLOSE)) this.leaveMap();
    });
  }

  leaveMap(): void {
    if (this.isInLeionWarScene) App.SceneMgr.runScene(SceneId.HOME);
  }

  #countDown() {
    this.endCds = [];
    this.#isEndTold = false;
    user.legionWar.endCd = this.exitTime;
  }

  showExitTips(seconds: number): void {
    // a second may be a frame too short
    const left = Math.ceil(seconds - FRAMES);
    if (!this.isInLeionWarScene || left <= 0 || GameData.IN_BACK || this.endCds.includes(left)) return;
    this.endCds.push(left);
    // who comes from a last fight sees it when the clouds have gone; the report that follows tells who is rewarded
    if (!this.#isEndTold && !held().has('travel')) {
      this.#isEndTold = true;
      tell(Text.fightOver);
    }
    // the seconds count down in one place
    ToastUtils.showTipsDownToUp(i18n(Text.leavesIn, GREEN, left), true, BELOW_LINES);
  }

  exitScene(): void {
    if (user.legionWar.state !== CLOSE || !this.isInLeionWarScene) return;
    this.leaveMap();
    // the list of activities comes when the land closes, and would lie above them
    void App.TimerMgr.nextFrame(2).then(() => openStack('LegionActivityView', 'LegionWarMainView', 'LegionWarPrePareView'));
  }
}
