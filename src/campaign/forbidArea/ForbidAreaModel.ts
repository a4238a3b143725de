import { action, observable, observableRef } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { WarReportData } from '../../battle/presentation/reports/results/WarReportData.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { HeroCamp } from '../../core/kinds/heroKinds.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { noted } from '../../engine/state.ts';
import { Operation } from '../../framework/ModelBase.ts';
import { CODE_TIMEOUT, type Refusal } from '../../framework/network/SocketClient.ts';
import { AttributeSums } from '../../heroes/AttributeSums.ts';
import { type HeroRecord, HeroVo } from '../../heroes/HeroVo.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ForbidAwardType, ForbidConst } from './forbidAreaKinds.ts';
import {
  type Amplified, type AmplificationRow, amplificationRow, type BossBoxRow, bossBoxes, damageOnBar, type ForbidTaskRow, lastThreshold,
  rankAwards, refreshGoals, type ServerGoal, serverGoals, type StageRow, stageRows, type SupplyRow, supplyRows, type TaskProgress, taskRows,
} from './forbidRows.ts';

/** Heroes by position. */
type Formation = Record<number, number>;

/** The boss that the whole server fights. */
export interface AreaBoss {
  /** Remaining ms. */
  t: number;
  hp: number;
  /** All that he had. */
  thp: number;
  /** Name. */
  n: string;
  /** Row of "skin_base". */
  mr: number;
  /** What it brings. */
  r: AwardEntry[];
}

export interface EnemyTroop {
  /** The enemies by position: name, head, quality. */
  ws: Record<number, { n: string; ic: string; q: number }>;
}

export interface DamageRank {
  /** The rank. */
  r: number;
  /** Name. */
  n: string;
  /** Row of "skin_base". */
  icon: number;
  /** The damage. */
  h: number;
  /** Legion. */
  ln?: string;
}

export interface AreaRecord {
  /** The day of the area's period, from 1. */
  d: number;
  /** The highest stage that is unlocked, and that was passed. */
  mid: number;
  oid: number;
  /** Who holds each stage. */
  fs: Record<number, EnemyTroop>;
  bhg: number[];
  bossVo: AreaBoss;
  /** Remaining ms until the area closes, or opens. */
  ms: number;
  /** Milliseconds until the next opening; 0 while the area is open. */
  cd: number;
  /** How often each supply was had. */
  hb: Record<number, number>;
  /** The heroes that the player has there. */
  hs: HeroRecord[];
  /** Who of them fights, by position. */
  fa: Formation;
  mvs: Record<number, TaskProgress>;
  /** Amplifications by their id. */
  bf: Record<number, Amplified>;
  /** Stages that the whole server has passed. */
  sc: number;
  shg: number[];
  tsg: number[];
  /** Own damage to the boss, and fights left today. */
  uc: number;
  num: number;
}

interface FormationReply {
  /** Who fights, by position. */
  fa: Formation;
  uhl?: { v?: HeroRecord }[];
}
interface GrowthReply {
  /** The hero that has changed. */
  uh: { o: Operation; v?: HeroRecord };
}

declare global {
  interface Protocol {
    4721: () => AreaRecord;
    4723: (asked: { bid: number }) => { fr: FightReport; ob: AwardEntry[]; oid: number };
    4724: (asked: { bid: number; num: number }) => { ob: AwardEntry[] };
    4726: () => { hb: { k: number; v: number }; ob: AwardEntry[] };
    4727: (asked: { pos: number; hid: number }) => FormationReply;
    4728: (asked: { hid: number }) => GrowthReply;
    4729: (asked: { hid: number }) => GrowthReply;
    4730: (asked: { source: number; target: number }) => { sou: { v: HeroRecord }; tar: { v: HeroRecord } };
    4731: (asked: { id: number; ty: number }) => { ob: AwardEntry[]; hg: number };
    4732: () => { sc: number };
    4733: () => { fr: FightReport; ob: AwardEntry[]; uc: number; num: number };
    4734: (asked: { hurt: number }) => { ob: AwardEntry[]; hg: number };
    4735: (asked: { id: number }) => { mv: { id: number }; ob: AwardEntry[] };
    4736: () => Pick<AreaRecord, 'mvs'>;
    4737: (asked: { pos: number }) => Pick<AreaRecord, 'bf'>;
    4738: () => { rvs: DamageRank[]; irv: { r: number; h: number } };
    4739: () => Pick<AreaRecord, 'mid' | 'num' | 'bossVo' | 'hb' | 'mvs'>;
    4740: () => { f: number; cd: number };
    4741: () => { bossVo: AreaBoss };
    4742: () => AreaRecord;
    4743: () => { sc: number };
    4744: (asked: { camp: number }) => FormationReply;
  }
}

const { NOTATTAIN, NOTGET, HASGET } = RewardState;
const AREA = 4501;
const INHERITED = 2818;
const ALREADY_BEST = 21626;
const BOSS_TITLE = 'ys_img_zdjs_png';

/**
 * The forbidden area: its stages, the heroes as they grow there alone, and the boss that the whole server
 * fights. A new record replaces the lists; their rows are plain: whoever changes one raises the counter of its list.
 */
export class ForbidAreaModel {
  openDays = 0;
  hadOpenCust = 0;
  hadPassMaxCust = 0;
  emBattleInfo: Record<number, EnemyTroop> = {};
  hadReceSerChallIdArr: number[] = [];
  hadReceAllServe: number[] = [];
  @observableRef accessor hasAllHero: HeroVo[] = [];
  @observableRef accessor customListDatas: Record<number, StageRow> = {};
  @observableRef accessor supplyListDatas: Record<number, SupplyRow> = {};
  @noted('taskObs') @observableRef accessor taskListDatas: ForbidTaskRow[] = [];
  @observableRef accessor ampListDatas: AmplificationRow[] = [];
  @observableRef accessor fullSevChaListDatas: ServerGoal[] = [];
  fullSevRankAwardListDatas: { rankDes: string; award: AwardEntry[] }[] = [];
  @observableRef accessor fullBossBosListDatas: BossBoxRow[] = [];
  /** What fighters give to each other, by camp. */
  readonly fightCountryAddAttr = new AttributeSums();

  @observable accessor heroBattlePosDatas: Formation | undefined;
  @observable accessor allSeverSumCustNums = 0;
  @observable accessor serBossVo: AreaBoss | undefined;
  @observable accessor mineHurtToServerBoss = 0;
  @observable accessor serBsChallRemaNum = 0;
  @observable accessor bossBoxReceArr: number[] = [];
  @observable accessor serBsHurtRankDatas: DamageRank[] = [];
  @observable accessor mineRankData: { r: number; h: number } | undefined;
  /** Countdowns in ms, unknown before the first load: of the boss, of the area, until it opens again. */
  @observable accessor fullBsRemaT: number | undefined;
  @observable accessor remaT: number | undefined;
  @observable accessor nextOpenRemaT: number | undefined;

  @observable accessor custom = 0;
  @observable accessor supply = 0;
  @observable accessor taskObs = 0;
  @observable accessor battlePos = 0;
  @observable accessor wakObs = 0;
  @observable accessor advObs = 0;
  @observable accessor inherObs = 0;
  @observable accessor fullSerObs = 0;

  get isLoaded(): boolean {
    return this.remaT !== undefined;
  }

  getReddot(): boolean {
    return services.forbidArea.forbidAllReds;
  }

  // --- loading ---

  async loadData(): Promise<void> {
    this.initAgreeInfo(await socket.fetch(4721));
    this.registerPushMsg();
  }

  registerPushMsg(): void {
    for (const opcode of [4726, 4736, 4739, 4742, 4743]) socket.removeListener(opcode);
    socket.addListener(4726, ({ body }) => this.updateSuppDatas(body));
    socket.addListener(4736, ({ body }) => this.initTaskDatas(body));
    socket.addListener(4739, ({ body }) => this.updateFullBossDatas(body));
    socket.addListener(4742, ({ body }) => this.initAgreeInfo(body));
    socket.addListener(4743, ({ body }) => this.updateAllSevSumCustNums(body));
  }

  @action initAgreeInfo(record: AreaRecord): void {
    Object.assign(this, {
      openDays: record.d, hadOpenCust: record.mid, hadPassMaxCust: record.oid, emBattleInfo: record.fs, bossBoxReceArr: record.bhg,
      remaT: record.ms, nextOpenRemaT: record.cd,
    });
    this.#updateBoss(record.bossVo);
    this.customListDatas = stageRows(record.oid, record.mid);
    this.#initSupplies(record.hb);
    this.hasAllHero = record.hs.map((hero) => this.getHero(hero.id)?.renew(hero) ?? new HeroVo(hero));
    this.#updateFormation(record.fa);
    this.initTaskDatas(record);
    this.ampListDatas = ForbidConst.ampIdArr.map((id) => amplificationRow(id, record.bf[id]));
    this.allSeverSumCustNums = record.sc;
    this.hadReceSerChallIdArr = record.shg;
    this.hadReceAllServe = record.tsg;
    this.fullSevChaListDatas = serverGoals(record.sc, record.oid, record.shg, record.tsg);
    this.fullSevRankAwardListDatas = rankAwards();
    this.mineHurtToServerBoss = record.uc;
    this.serBsChallRemaNum = record.num;
    this.fullBossBosListDatas = bossBoxes(record.uc, record.bhg);
    this.updateFightCountryAddAttr();
  }

  // --- stages ---

  async reqChallCustom(bid: number): Promise<void> {
    const { fr, ob, oid } = await services.reportPlayer.ask(socket.fetch(4723, { bid })).catch(async (failure: Refusal) => {
      // it may have been won all the same: then only the next stage can be fought
      if (failure.state === CODE_TIMEOUT) await this.loadData();
      throw failure;
    });
    this.#play({
      fr, ob, failView: false,
      backCallBack: () => void services.dungeons.backTo(AREA),
    });
    this.#passed(oid);
  }

  async reqRaidCust(bid: number, num: number): Promise<void> {
    const { ob } = await socket.fetch(4724, { bid, num });
    ItemUtils.showDrawn(ob);
  }

  @action #passed(stage: number) {
    this.hadPassMaxCust = stage;
    for (const row of Object.values(this.customListDatas)) row.curCanChallCus = stage + 1;
    refreshGoals(this.fullSevChaListDatas, this.allSeverSumCustNums, stage);
    this.addCustom();
  }

  /** The report plays; its result opens at the end of it, and leads back here. */
  #play(result: WarReportData & { fr: FightReport }) {
    const extra = result.fr.w === 1 ? {} : undefined;
    services.reportPlayer.show(result, () => CommonUtils.showWarReport({ ...result, extra }));
  }

  // --- the heroes of the area ---

  getHero(id: number): HeroVo | undefined {
    return this.hasAllHero.find((hero) => hero.id === Number(id));
  }

  getHeroDataByPos(position: number): HeroVo | undefined {
    const id = this.heroBattlePosDatas?.[position];
    return id ? this.getHero(id) : undefined;
  }

  getBattleHeroIds(): number[] {
    return Object.values(this.heroBattlePosDatas ?? {}).filter(Boolean);
  }

  getBattleHeroDatas(): HeroVo[] {
    return this.getBattleHeroIds().flatMap((id) => this.getHero(id) ?? []);
  }

  getFightCountryAddAttr(camp: number, attribute: number): number {
    return this.fightCountryAddAttr.get(camp, attribute) + this.fightCountryAddAttr.get(HeroCamp.GLOBAL, attribute);
  }

  updateFightCountryAddAttr(): void {
    this.fightCountryAddAttr.clear();
    for (const hero of this.getBattleHeroDatas()) this.fightCountryAddAttr.addAll(hero.cav_map);
  }

  async reqBattle(pos: number, hid: number): Promise<void> {
    this.#formed(await socket.fetch(4727, { pos, hid }));
  }

  async oneKeyBattle(camp: number): Promise<void> {
    const fighters = () => this.getBattleHeroIds().toSorted((a, b) => a - b).join();
    const before = fighters();
    this.#formed(await socket.fetch(4744, { camp }));
    if (fighters() === before) ToastUtils.showTipsDownToUp(i18n(ALREADY_BEST));
  }

  async reqAwkHero(hid: number): Promise<void> {
    if (this.#grown(await socket.fetch(4728, { hid }))) this.addWakObs();
  }

  async reqAdvHero(hid: number): Promise<void> {
    if (this.#grown(await socket.fetch(4729, { hid }))) this.addAdvObs();
  }

  async reqInher(source: number, target: number): Promise<void> {
    const { sou, tar } = await socket.fetch(4730, { source, target });
    this.getHero(source)?.updateData(sou.v);
    this.getHero(target)?.updateData(tar.v);
    this.addInherObs();
    ToastUtils.showTipsDownToUp(i18n(INHERITED));
  }

  async reqUpAmpLv(pos: number): Promise<void> {
    const { bf } = await socket.fetch(4737, { pos });
    this.ampListDatas = this.ampListDatas.map((row) => (bf[row.id] ? amplificationRow(row.id, bf[row.id]) : row));
  }

  @action #formed({ fa, uhl = [] }: FormationReply) {
    this.#updateFormation(fa);
    for (const { v } of uhl) if (v) this.getHero(v.id)?.updateData(v);
    this.updateFightCountryAddAttr();
    this.addBattPos();
  }

  #updateFormation(formation: Formation) {
    const places = new Map(Object.entries(formation).map(([position, id]) => [id, Number(position)]));
    for (const hero of this.hasAllHero) hero.updatePos(places.get(hero.id) ?? 0);
    this.heroBattlePosDatas = formation;
  }

  #grown({ uh: { o, v } }: GrowthReply): boolean {
    if (o !== Operation.mod || !v) return false;
    this.getHero(v.id)?.updateData(v);
    this.updateFightCountryAddAttr();
    return true;
  }

  // --- what the whole server reaches together ---

  async reqReceFullAward(id: number, ty: number): Promise<void> {
    const { ob, hg } = await socket.fetch(4731, { id, ty });
    ItemUtils.showItems(ob);
    const isServers = ty === ForbidAwardType.FULL_SEVER;
    (isServers ? this.hadReceAllServe : this.hadReceSerChallIdArr).push(hg);
    const goal = this.fullSevChaListDatas.find((row) => row.id === hg);
    if (goal) goal[isServers ? 'state2' : 'state1'] = HASGET;
    this.addFullSerObs();
  }

  async reqUpdateFullSerNum(isOpening = true): Promise<void> {
    if (!(this.remaT! > 0)) return;
    const { sc } = await socket.fetch(4732);
    refreshGoals(this.fullSevChaListDatas, sc, this.hadPassMaxCust);
    this.updateAllSevSumCustNums({ sc });
    if (isOpening) services.forbidArea.openFullSeverChallView();
  }

  @action updateAllSevSumCustNums({ sc }: { sc: number }): void {
    this.allSeverSumCustNums = sc;
  }

  // --- the boss ---

  async reqChallFullSevBs(): Promise<void> {
    const { fr, ob, uc, num } = await services.reportPlayer.ask(socket.fetch(4733));
    const backCallBack = () => {
      if (this.remaT! > 0) void services.forbidArea.jumpToBossView();
      void this.reqServerBsCurInfo(true);
    };
    this.#play({ fr, ob, failView: true, titleImg: BOSS_TITLE, backCallBack });
    this.#struck(uc, num);
  }

  async reqReceBosAward(hurt: number): Promise<void> {
    const { ob, hg } = await socket.fetch(4734, { hurt });
    ItemUtils.showAward(ob);
    const box = this.fullBossBosListDatas.find(({ value }) => value === hg);
    if (box) box.receState = HASGET;
    this.bossBoxReceArr.push(hg);
  }

  async reqFullBossHurtRank(): Promise<void> {
    const { rvs, irv } = await socket.fetch(4738);
    this.#ranked(rvs, irv);
    services.forbidArea.openFullSerBsHurtView();
  }

  /** Looks after the boss, and opens his window unless the area has closed. */
  async reqServerBsCurInfo(isSilent = false): Promise<void> {
    const { bossVo } = await socket.fetch(4741);
    this.#updateBoss(bossVo);
    if (!isSilent && this.remaT! > 0 && isStillHere()) services.forbidArea.openForbidBsView();
  }

  getMaxBossProValue = lastThreshold;
  getShowProByValue = damageOnBar;

  @action #struck(damage: number, remaining: number) {
    if (damage > this.mineHurtToServerBoss) {
      for (const box of this.fullBossBosListDatas) {
        if (box.receState === NOTATTAIN && box.value <= damage) box.receState = NOTGET;
      }
      this.mineHurtToServerBoss = damage;
    }
    this.serBsChallRemaNum = remaining;
  }

  @action #ranked(list: DamageRank[], own: { r: number; h: number }) {
    this.serBsHurtRankDatas = list;
    this.mineRankData = own;
  }

  @action #updateBoss(boss: AreaBoss) {
    this.serBossVo = boss;
    this.fullBsRemaT = boss.t;
  }

  // --- tasks, supplies, and what the server tells by itself ---

  async reqReceTaskAward(id: number): Promise<void> {
    const { mv, ob } = await socket.fetch(4735, { id });
    const task = this.taskListDatas.find((row) => row.id === mv.id);
    if (task) task.state = HASGET;
    ItemUtils.showItems(ob);
    this.addTaskObs();
  }

  @action initTaskDatas({ mvs }: Pick<AreaRecord, 'mvs'>): void {
    this.taskListDatas = taskRows(mvs);
    this.addTaskObs();
  }

  updateSuppDatas({ hb: { k, v }, ob }: { hb: { k: number; v: number }; ob: AwardEntry[] }): void {
    const row = this.supplyListDatas[k];
    if (row) row.remaNum = row.confData.num - v;
    this.addSupply();
    ItemUtils.showPaid(ob);
  }

  @action updateFullBossDatas({ mid, num, bossVo, hb, mvs }: Pick<AreaRecord, 'mid' | 'num' | 'bossVo' | 'hb' | 'mvs'>): void {
    this.hadOpenCust = mid;
    this.serBsChallRemaNum = num;
    this.#updateBoss(bossVo);
    this.#initSupplies(hb);
    this.taskListDatas = taskRows(mvs);
  }

  /** How long the area stays open, or closed. An entrance that asks is drawn anew. */
  async reqForbidRemaTOrNextRemaT(button?: DisplayObject): Promise<void> {
    const { f, cd } = await socket.fetch(4740);
    this.#timed(f, cd);
    if (button) services.forbidArea.updateEnterBtnState(button);
  }

  @action #timed(open: number, closed: number) {
    if (open) this.remaT = open;
    if (closed) this.nextOpenRemaT = closed;
  }

  #initSupplies(bought: Record<number, number>) {
    this.supplyListDatas = supplyRows(bought);
    this.addSupply();
  }

  // --- counters ---

  @action addCustom(): void { this.custom++; }
  @action addSupply(): void { this.supply++; }
  @action addTaskObs(): void { this.taskObs++; }
  @action addBattPos(): void { this.battlePos++; }
  @action addWakObs(): void { this.wakObs++; }
  @action addAdvObs(): void { this.advObs++; }
  @action addInherObs(): void { this.inherObs++; }
  @action addFullSerObs(): void { this.fullSerObs++; }
}
