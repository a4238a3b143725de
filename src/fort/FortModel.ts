import { action, observable } from 'mobx';
import { LabelWarReportWidget } from '../battle/presentation/reports/results/LabelWarReportWidget.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { i18n } from '../core/i18n.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import { closing, sureOf } from '../core/lostReplies.ts';
import { updateObservableObject } from '../core/merge.ts';
import { DueRequest, loadMeanwhile } from '../core/loads.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { isStillHere, socket } from '../core/socket.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import { openView } from '../core/views.ts';
import { noted } from '../engine/state.ts';
import type { Opcode } from '../framework/network/Protocol.ts';
import type { Message } from '../framework/network/Message.ts';
import type { LineUpInfo } from '../pvp/LineUpInfo.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { UIUtils } from '../ui/UIUtils.ts';
import { FortConfig } from './FortConfig.ts';
import { FortBossOwnerKind, FortEnergyRefillKind, FortEvent } from './FortDefine.ts';
import type {
  Awarded, Camps, CoinRecord, Enemies, FightRecord, FortBody, FortCamp, FortEnemy, FortFriend, FortMirror, Fought, Helped, PrayRecord,
  VisitedFort,
} from './FortRecords.ts';
import { FortUtils } from './FortUtils.ts';

const PUSHES = [4526, 4527, 4528, 4533] as const satisfies readonly Opcode[];
const FORT = 1501;
const CONFIGURED = 1;
const SECOND = 1000;
const WON = 1;
/** The next fight comes one second after its countdown has ended. */
const FIGHT_IS_DUE = -1;
/** Title of a fight that wasn't won. */
const OVER = 'ys_img_zdjs_png';
const Text = {
  energyRestored: 1965, prayed: 2168, exp: 2169, helped: 2170, helpExp: 2171, helpsExp: 2172, friendsCome: 2318, legionComes: 2319,
  integral: 2393,
} as const;

/** Counts a time down, if it runs; answers whether it has just run out. */
function runsOut<Key extends string>(record: { [Name in Key]?: number } | undefined, key: Key, seconds: number): boolean {
  const time = record?.[key] ?? 0;
  if (!(time > 0)) return false;
  record![key] = (time - seconds) as never;
  return time - seconds <= 0;
}

/** The player's fort: what it earns, who camps around it, who trains there, and which friends' forts can be visited. */
export class FortModel {
  /** What brings gold. */
  @observable accessor ch: CoinRecord | undefined;
  /** The pool, and who has helped it. */
  @observable accessor pp: PrayRecord | undefined;
  /** Fights around the fort: with enemies, other players and the own boss. */
  @observable accessor ff: FightRecord | undefined;
  @observable accessor tcs: Record<string, FortCamp> | undefined;
  /** Friends' forts. */
  @noted('fsPsObserver') @observable accessor fs: FortFriend[] | undefined;
  @noted('fsPsObserver') @observable accessor lfs: FortFriend[] | undefined;
  /** Friends who are pinned to the top of the list, in the order of pinning. */
  @observable accessor top: number[] | undefined;
  /** 1: the panel of the fort's screen is pulled open. */
  @observable accessor pl: number | undefined;
  /** The fort that the player visits. */
  @observable accessor mg: VisitedFort | undefined;
  /** Somebody's boss that the player may help to beat, and until when. */
  @observable accessor ab: KeyValue | undefined;
  @observable accessor assistBcd: number | undefined;
  /** The question that a camp asks; 0 when none is open. */
  @observable accessor a: number | undefined;
  /** The line-up that was looked up last, by whichever screen shows a boss: the own fort, another one, or the world boss. */
  @observable accessor bossData: LineUpInfo | undefined;
  /** Whose boss that is. */
  #boss = '';
  /** Until the legion can be called to the own boss again. */
  @observable accessor shareCd: number | undefined;
  /** Until the ranking of integrals ends, in ms. */
  @observable accessor pcd = 0;
  @observable accessor ffBossTime = 0;
  @observable accessor mgBossTime = 0;
  /** Bosses of others: by "1_" and a friend's id, "2_" and a legion member's. */
  readonly fsBossTimeMap = observable.map<string, number>();
  @observable accessor observer = 0;
  @observable accessor fsBossTimeObserver = 0;
  @observable accessor fsPsObserver = 0;
  readonly #ending = new Set<number>();
  // what the countdowns bring
  readonly #prayer = new DueRequest(() => this.autoUpdatePrayTime());
  readonly #enemies = new DueRequest(() => this.autoUpdateEnemy());
  readonly #others = new DueRequest(() => this.autoUpdateOtherEnemy());
  readonly #fights = { loadData: () => this.reqFortAutoFightNum() };

  async loadData(): Promise<void> {
    const { body } = await socket.request(4501);
    this.#takeAll(body);
    await this.loadFriendDatas();
  }

  async loadFriendDatas(): Promise<void> {
    const { body } = await socket.request(4502);
    this.updateData(body);
  }

  getReddot(): boolean {
    return services.fort.isRed;
  }

  // others' forts

  async joinPlayerFort(fid: number): Promise<void> {
    const { mg } = await socket.fetch(4503, { fid });
    this.updateMg(mg);
    if (mg?.fb?.bid) void services.fort.lookBoss(mg.aid ?? fid);
  }

  @action leavePlayerFort(): void {
    this.mg = undefined;
    this.mgBossTime = 0;
  }

  async topFriend(tid: number, type: number): Promise<void> {
    const { top, fs, lfs } = await socket.fetch(4504, { tid, type });
    this.updateTop(top);
    this.updateFs(fs);
    this.updateLfs(lfs);
  }

  // what brings gold

  async upGradeCoin(id: number): Promise<void> {
    this.#take(await socket.fetch(4505, { id }));
    if (isStillHere()) EventMgr.inst.event(FortEvent.COIN_UP);
  }

  /** Empties all buildings, whichever was tapped. */
  @UIUtils.oneAtATime async getCoinProfit(): Promise<void> {
    this.#takeAwards(await socket.fetch(4506));
  }

  async lookCoinBuild(): Promise<void> {
    this.#take(await socket.fetch(4531));
  }

  // the pool

  async praySelf(type: number): Promise<void> {
    const { levelexp = 0, exprewards = 0 } = FortConfig.getPrayConfig(this.pp?.lv ?? 0) ?? {};
    const reply = await socket.fetch(4507, { type });
    this.#take(reply);
    const expStr = levelexp > 0 ? i18n(Text.exp, exprewards * (type + 1)) : '';
    if (reply.ob) FortUtils.openPrayResultPop({ descStr: i18n(Text.prayed), expStr, awards: reply.ob, isFree: !type });
  }

  async helpPlayerPray(fid: number): Promise<void> {
    const { body } = await socket.request(4508, { fid });
    this.#takeHelp(body, i18n(Text.helpExp, FortConfig.getInitValue('assistedPrayExp')!));
  }

  async onceHelpPray(fids: string): Promise<void> {
    const reply = await socket.fetch(4536, { fids });
    this.#takeHelp(reply, i18n(Text.helpsExp, fids.split(',').length, FortConfig.getInitValue('assistedPrayExp')!));
  }

  async autoUpdatePrayTime(): Promise<void> {
    this.#take(await socket.fetch(4509));
  }

  async getPrayLvAward(lv: number): Promise<void> {
    this.#takeAwards(await socket.fetch(4511, { lv }));
  }

  async loadPrayRecord(): Promise<void> {
    this.#take(await socket.fetch(4535));
  }

  // training

  async train(id: number, hid: number, type: number): Promise<void> {
    this.#take(await socket.fetch(4512, { id, hid, type }));
  }

  async trainQuicken(id: number): Promise<void> {
    this.#takeAwards(await socket.fetch(4513, { id }));
  }

  async trainReplenish(id: number, type: number, rw?: number): Promise<void> {
    const isQuestion = type === FortEnergyRefillKind.WIT;
    if (isQuestion) this.updateA(0);
    const request = socket.fetch(4514, { id, type, ...(rw !== undefined && { rw }) });
    const { utcs } = await (isQuestion ? closing('FortTrainQuestionPopView', request) : request);
    this.updateTcsByNUtc(utcs);
    if (isQuestion && rw === 1) ToastUtils.showTipsDownToUp(i18n(Text.energyRestored, 1));
  }

  async trainContinue(id: number): Promise<void> {
    this.#takeAwards(await socket.fetch(4515, { id }));
  }

  async trainReward(id: number): Promise<void> {
    this.#takeAwards(await socket.fetch(4516, { id }));
  }

  /** One that was paid for, and has no answer yet, comes again. */
  async trainQuestion(id: number): Promise<void> {
    if (!this.a) this.updateA((await sureOf(socket.fetch(4517, { id }), () => Boolean(this.a)))?.a);
    void openView('FortTrainQuestionPopView');
  }

  /** What a training has brought is told once it has ended. */
  async trainEnd(cid: number): Promise<void> {
    if (this.#ending.has(cid)) return;
    this.#ending.add(cid);
    try {
      this.updateTcByEnd(await socket.fetch(4538, { cid }));
      this.notify();
    } finally {
      this.#ending.delete(cid);
    }
  }

  /** Asks once more for the end of trainings whose reply was lost. */
  endTrainings(): void {
    for (const [id, { hid, ecd = 0, bo }] of Object.entries(this.tcs ?? {})) {
      if (hid && ecd <= 0 && !bo) void this.trainEnd(Number(id));
    }
  }

  // fights

  async reqFindEnemyFoe(): Promise<void> {
    this.#take(await socket.fetch(4518));
  }

  async autoUpdateEnemy(): Promise<void> {
    const { ff, an } = await socket.fetch(4532);
    this.#takeEnemies({ ff, an });
  }

  async autoUpdateOtherEnemy(): Promise<void> {
    const { ff, ae } = await socket.fetch(4534);
    this.updateFf(ff);
    this.updatePlayerFf(ae);
    this.notify();
  }

  async reqFortAutoFightNum(): Promise<void> {
    this.#take(await socket.fetch(4524));
  }

  async reqChallengeEnemyFoe(id: number, integral: number | string): Promise<void> {
    const reply = await services.reportPlayer.ask(socket.fetch(4520, { id }));
    this.#takeEnemies(reply);
    this.#showFight(reply, () => services.fort.backToChallenge(), integral);
  }

  async reqFortChallengeOther(id: number, integral: number | string): Promise<void> {
    const reply = await services.reportPlayer.ask(socket.fetch(4522, { id }));
    this.updateFf(reply.ff);
    this.deletePlayerFf(reply.rid);
    this.updatePlayerFf(reply.ae);
    this.#showFight(reply, () => void route(FORT), integral);
    this.notify();
  }

  async reqSweepEnemyFoe(id: number): Promise<void> {
    const reply = await closing('FortFightEnemyView', socket.fetch(4521, { id }));
    const tid = this.ff?.ne?.[reply.rid ?? id]?.tid;
    void openView('FortFightSweepWinView', { ob: reply.ob, tid }, () => ItemUtils.showItems(reply.ob));
    this.#takeEnemies(reply);
  }

  async getChallengeNumAward(count: number): Promise<void> {
    const { ff, ob } = await closing('FortBoxPopView', socket.fetch(4525, { targrt: count }));
    this.#take({ ff });
    ItemUtils.showItems(ob);
  }

  // bosses

  async reqFortChallengeBoss(): Promise<void> {
    await this.#fightBoss(socket.fetch(4519));
  }

  async reqFortHelpChallengeBoss(target: number): Promise<void> {
    // who has helped a friend is still there
    await this.#fightBoss(socket.fetch(4530, { target }), () => void openView('FortFriendView', target));
  }

  async lookHelpBoss(): Promise<void> {
    const { ab, bcd } = await socket.fetch(4529);
    this.updateAb(ab);
    this.updateAssistBcd(bcd);
    this.notify();
  }

  async lookFriendBoss(fid: number): Promise<void> {
    const { ff } = await socket.fetch(4510, { fid });
    if (this.mg?.fb && ff?.fb) this.updateMg({ fb: ff.fb });
  }

  async fortBossIsAtk(set: string): Promise<{ ff?: FightRecord; scd?: number }> {
    const reply = await socket.fetch(4537, { set });
    this.updateFf(reply.ff);
    this.updateScd(reply.scd);
    const [toFriends, toLegion] = set.split(':').map(Number);
    if (toFriends === 1) ToastUtils.show(Text.friendsCome);
    if (toLegion === 1) ToastUtils.show(Text.legionComes);
    EventMgr.inst.event(GameEvent.FORT_BOSS_CLOSESHARE);
    this.notify();
    return reply;
  }

  async lookBoss(key: string, ty: number = CONFIGURED): Promise<void> {
    // until the reply nobody reads about another one
    if (this.#boss !== `${ty} ${key}`) this.bossData = undefined;
    this.#boss = `${ty} ${key}`;
    this.updateBossData(await socket.fetch(3056, { ty, key }));
  }

  async reqFightLookArray(ty: number, key: string, kind: number, id: number): Promise<void> {
    services.fortFight.showFortFightView(kind, await socket.fetch(3056, { ty, key }), id);
    this.notify();
  }

  async windowPull(): Promise<void> {
    const { pl } = await socket.fetch(4539);
    this.updatePl(pl);
    if (pl === 1) void services.fort.lookHelpBoss();
  }

  // pushes

  registerPushMsg(): void {
    socket.addListener(4526, ({ body }: Message<FortBody>) => this.updateData(body));
    socket.addListener(4527, this.pushFortPrayData);
    socket.addListener(4528, this.pushFortBossData);
    socket.addListener(4533, this.pushOtherEnemyData);
  }

  unRegisterPushMsg(): void {
    for (const opcode of PUSHES) socket.removeListener(opcode);
  }

  readonly pushFortPrayData = ({ body }: Message<{ pp?: PrayRecord }>): void => this.updatePp(body.pp);
  readonly pushOtherEnemyData = ({ body }: Message<{ ff?: FightRecord }>): void => this.updateFf(body.ff);
  readonly pushFortBossData = ({ body }: Message<{ ff?: FightRecord }>): void => {
    this.updateFf(body.ff);
    if (body.ff?.fb?.bid && !this.bossData) void services.fort.lookOwnBoss();
  };

  // what replies and pushes change: parts that they leave out stay as they are

  @action notify(): void {
    this.observer++;
  }
  @action notifyFsBossTime(): void {
    this.fsBossTimeObserver++;
  }
  @action notifyFsPs(): void {
    this.fsPsObserver++;
  }

  @action updateData({ ch, pp, ff, mg, tcs, tu, ntc, fs, lfs, top, pl, ab, a, scd, pcd }: FortBody): void {
    if (pcd !== undefined) this.pcd = pcd ?? 0;
    if (ab) this.updateAb(ab);
    this.updateTcs(tcs);
    this.updateTop(top);
    this.updatePl(pl);
    this.updateA(a);
    this.updateCh(ch);
    this.updatePp(pp);
    this.updateFf(ff);
    this.#updateVisit(mg);
    this.updateTcsByTu(tu);
    this.updateTcsByNUtc(ntc);
    this.updateFs(fs);
    this.updateLfs(lfs);
    this.updateScd(scd);
    this.notify();
  }

  @action updateCh(ch: CoinRecord | undefined): void {
    if (!ch) return;
    this.ch = merged(this.ch, ch);
    if (ch.shl) this.ch!.hl = merged(this.ch!.hl, { [ch.shl.k]: ch.shl.v });
  }

  @action updatePp(pp: PrayRecord | undefined): void {
    if (!pp) return;
    this.pp = merged(this.pp, pp);
    const { rs = [] } = this.pp!;
    const place = pp.ur ? rs.findIndex(({ id }) => id === pp.ur!.id) : -1;
    if (place >= 0) rs[place] = pp.ur!;
  }

  @action updateFf(ff: FightRecord | undefined): void {
    if (!ff) return;
    this.ff = merged(this.ff, ff);
    this.ffBossTime = this.ff!.fb?.bcd ?? 0;
  }

  /** Another player's fort takes the place of the last one; news of the same one change it. */
  @action updateMg(mg: VisitedFort | undefined): void {
    if (!mg) return;
    const isAnother = mg.aid !== undefined && mg.aid !== this.mg?.aid;
    this.mg = isAnother ? mg : merged(this.mg, mg);
    this.mgBossTime = this.mg!.fb?.bcd ?? 0;
  }

  @action deleteEnemyFf(id: number | undefined): void {
    if (id !== undefined && this.ff?.ne) delete this.ff.ne[id];
  }

  @action updateEnemyFf(enemy: KeyValue<FortEnemy> | undefined): void {
    if (enemy && this.ff?.ne) this.ff.ne[enemy.k] = merged(this.ff.ne[enemy.k], enemy.v);
  }

  @action deletePlayerFf(id: number | undefined): void {
    if (id !== undefined && this.ff?.oe) delete this.ff.oe[id];
  }

  @action updatePlayerFf(mirrors: Record<string, FortMirror> | undefined): void {
    const { oe } = this.ff ?? {};
    if (oe) for (const [id, mirror] of Object.entries(mirrors ?? {})) oe[id] = merged(oe[id], mirror);
  }

  @action updateFs(fs: FortFriend[] | undefined): void {
    if (!fs) return;
    this.fs = fs;
    for (const friend of fs) this.clearBossTimeMap(FortBossOwnerKind.FRIEND, friend);
  }

  @action updateLfs(lfs: FortFriend[] | undefined): void {
    if (!lfs) return;
    this.lfs = lfs;
    for (const member of lfs) this.clearBossTimeMap(FortBossOwnerKind.GUILD, member);
  }

  @action clearBossTimeMap(owner: number, { aid, bcd }: FortFriend): void {
    if (bcd) this.fsBossTimeMap.set(`${owner}_${aid}`, bcd);
    else this.fsBossTimeMap.delete(`${owner}_${aid}`);
  }

  updateFsByLf(helped: readonly number[] | undefined): void {
    this.#markHelped(this.fs, helped);
  }
  updateLfsByLf(helped: readonly number[] | undefined): void {
    this.#markHelped(this.lfs, helped);
  }

  @action updateTcsByTu(counts: Record<string, number> | undefined): void {
    for (const [id, u] of Object.entries(counts ?? {})) if (this.tcs?.[id]) this.tcs[id].u = u;
  }

  @action updateTcsByNUtc(camps: Record<string, FortCamp> | undefined): void {
    if (camps) this.tcs = merged(this.tcs, camps);
  }

  @action updateTcByEnd({ cid, ecd, bo }: { cid: number; ecd?: number; bo?: AwardEntry[] }): void {
    const camp = this.tcs?.[cid];
    if (camp) Object.assign(camp, { ecd, bo });
  }

  @action updateTcs(tcs: Record<string, FortCamp> | undefined): void {
    this.tcs = tcs ?? this.tcs;
  }
  /** Nobody's boss needs help any more when the reply names none. */
  @action updateAb(ab: KeyValue | undefined): void {
    this.ab = ab;
  }
  @action updateBossData(lineUp: LineUpInfo | undefined): void {
    this.bossData = lineUp ?? this.bossData;
  }
  @action updateTop(top: number[] | undefined): void {
    this.top = top ?? this.top;
  }
  @action updatePl(pl: number | undefined): void {
    this.pl = pl ?? this.pl;
  }
  @action updateA(a: number | undefined): void {
    this.a = a ?? this.a;
  }
  @action updateAssistBcd(bcd: number | undefined): void {
    this.assistBcd = bcd ?? this.assistBcd;
  }
  @action updateScd(scd: number | undefined): void {
    this.shareCd = scd ?? this.shareCd;
  }

  // countdowns: whatever has run out is asked for once, and comes with its next countdown

  @action updateTime(seconds: number): void {
    this.updatePrayTime(seconds);
    this.updateTrainTime(seconds);
    this.updateBossTime(seconds);
    this.updateEnemyTime(seconds);
    this.updateAssistBossTime(seconds);
    this.updateFriendBossTime(seconds);
    this.updateFightNumTime(seconds);
    this.updateIntegralTime(seconds);
    this.updateOtherEnemyTime(seconds);
    this.updateShareTime(seconds);
  }

  updatePrayTime(seconds: number): void {
    if (runsOut(this.pp, 'hcd', seconds)) this.#prayer.ask();
  }

  updateTrainTime(seconds: number): void {
    for (const [id, camp] of Object.entries(this.tcs ?? {})) if (runsOut(camp, 'ecd', seconds)) void this.trainEnd(Number(id));
  }

  updateBossTime(seconds: number): void {
    const [own, visited] = [this.ff?.fb, this.mg?.fb];
    for (const boss of [own, visited]) {
      runsOut(boss, 'bcd', seconds);
      runsOut(boss, 'acd', seconds);
    }
    this.ffBossTime = own?.bcd ?? 0;
    this.mgBossTime = visited?.bcd ?? 0;
  }

  updateEnemyTime(seconds: number): void {
    if (runsOut(this.ff, 'rn', seconds)) this.#enemies.ask();
  }

  updateAssistBossTime(seconds: number): void {
    if (runsOut(this, 'assistBcd', seconds)) this.updateAb(undefined);
  }

  updateFriendBossTime(seconds: number): void {
    let isCounted = false;
    for (const [key, time] of [...this.fsBossTimeMap]) {
      if (time <= 0) {
        this.fsBossTimeMap.delete(key);
      } else {
        this.fsBossTimeMap.set(key, time - seconds);
        isCounted = true;
      }
    }
    if (isCounted) this.notifyFsBossTime();
  }

  updateFightNumTime(seconds: number): void {
    const { ff } = this;
    const isFull = ff?.uc !== undefined && ff.uc <= 0;
    if (!ff || isFull || ff.cr === undefined || ff.cr < FIGHT_IS_DUE) return;
    ff.cr -= seconds;
    if (ff.cr <= FIGHT_IS_DUE) void loadMeanwhile([this.#fights]);
  }

  updateIntegralTime(seconds: number): void {
    runsOut(this, 'pcd', SECOND * seconds);
  }

  updateOtherEnemyTime(seconds: number): void {
    if (runsOut(this.ff, 'on', seconds)) this.#others.ask();
  }

  updateShareTime(seconds: number): void {
    runsOut(this, 'shareCd', seconds);
  }

  @action #takeAll(body: FortBody) {
    FortConfig.init();
    this.unRegisterPushMsg();
    this.registerPushMsg();
    this.updateData(body);
  }

  @action #take({ ch, pp, ff, utcs }: Camps & Pick<FortBody, 'ch' | 'pp' | 'ff'>) {
    this.updateCh(ch);
    this.updatePp(pp);
    this.updateFf(ff);
    this.updateTcsByNUtc(utcs);
    this.notify();
  }

  #takeAwards(reply: Awarded<Camps & Pick<FortBody, 'ch' | 'pp'>>) {
    this.#take(reply);
    ItemUtils.showAward(reply.ob);
  }

  /** News of a fort that the player has left make no visit. */
  #updateVisit(mg: VisitedFort | undefined) {
    if (this.mg) this.updateMg(mg);
  }

  @action #takeHelp({ pp, mg, lf, ob }: Awarded<Helped>, expStr: string) {
    this.#updateVisit(mg);
    this.updateFsByLf(lf);
    this.updateLfsByLf(lf);
    this.#take({ pp });
    if (ob) FortUtils.openPrayResultPop({ descStr: i18n(Text.helped), expStr, awards: ob, isFree: true });
  }

  @action #takeEnemies({ ff, rid, an, un }: Enemies & { ff?: FightRecord; rid?: number }) {
    this.updateFf(ff);
    this.deleteEnemyFf(rid);
    this.updateEnemyFf(an);
    this.updateEnemyFf(un);
    this.notify();
  }

  async #fightBoss(fight: Promise<Fought>, goBack: () => void = () => void route(FORT)) {
    const reply = await services.reportPlayer.ask(fight);
    this.updateFf(reply.ff);
    this.#showFight(reply, goBack);
    this.notify();
  }

  /** The report plays first, then its result leads back; a victory tells the integral that it has brought. */
  #showFight({ fr, ob }: Fought, goBack: () => void, integral?: number | string) {
    const backCallBack = () => {
      services.fort.comesFromFight = true;
      goBack();
    };
    const isWon = fr.w === WON;
    const extra = integral !== undefined && isWon
      ? { widget: LabelWarReportWidget, data: i18n(Text.integral, integral) } : undefined;
    services.reportPlayer.show({ fr, ob }, () => (
      CommonUtils.showWarReport({ fr, ob, titleImg: isWon ? undefined : OVER, failView: true, backCallBack, extra })
    ));
  }

  @action #markHelped(list: FortFriend[] | undefined, helped: readonly number[] | undefined) {
    const changed = list?.filter(({ aid }) => helped?.includes(aid)) ?? [];
    for (const friend of changed) friend.ps = 0;
    if (changed.length) this.notifyFsPs();
  }
}

/** A part that is there takes over the fields that have come. */
function merged<T extends object>(held: T | undefined, part: T): T {
  if (!held) return part;
  updateObservableObject(held, part);
  return held;
}
