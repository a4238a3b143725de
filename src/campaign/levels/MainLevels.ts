import { action, computed, observable } from 'mobx';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import type { Campaign } from '../../battle/simulation/BattleHost.ts';
import { FightMath } from '../../battle/simulation/FightMath.ts';
import { FightStyleId, FightStyleTemple } from '../../battle/simulation/armies/FightStyleTemple.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { GameData } from '../../core/GameData.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { GameSystemOpen } from '../../core/gates/GameSystemOpen.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { mapUpdate } from '../../core/merge.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { layerViews } from '../../core/layerViews.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { readBeforeFight } from '../../core/turns.ts';
import { now } from '../../engine/loop.ts';
import { whenHere } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { DragonVo, type WaveRecord } from './DragonVo.ts';
import { type LevelRow, type MoraleRow, parseRange } from './tables.ts';

/** A reply or push of the campaign: fields of the record, and awards. */
type Reply = Partial<DragonVo> & { ob?: AwardEntry[]; bo?: AwardEntry[]; ave?: number };

declare global {
  interface Protocol {
    3521: () => Reply;
    /** Changes that nobody has asked for. */
    3522: () => Reply;
    /** The income that waits, and its taking. */
    3523: () => Reply;
    3524: () => Reply;
    /** A quick income, and a friend who makes it greater. */
    3525: () => Reply;
    3526: () => Reply;
    3528: (asked: { opt: number }) => Reply;
    3529: (asked: { num: number }) => Reply;
    /** A wave is won, and lost. */
    3530: (asked: { rst: string }) => Reply;
    3531: () => Reply;
    3532: (asked: { skId: number }) => Reply;
    3535: (asked: { num: number }) => Reply;
    3536: () => Reply;
    /** The seed of a battle's dice. */
    3059: (asked: { style: number }) => { sd: number };
  }
}

/** A row of "avatar_skill". */
interface LeadSkillRow {
  skillcd: number;
  number: number;
  skilllv: number;
  icon: string;
}

const BOSS = 2;
const SECOND = 1000;
const Text = { moraleRestored: 798, friendEmployed: 820 } as const;
/** The income that waited shows itself within so many seconds after the login, or not at all. */
const INCOME_TRIES = 2;

const levelRow = (id: number): LevelRow | undefined => TableReader.getConfig().dragon_base?.get(id);
const skillRow = (id: number): LeadSkillRow => TableReader.row('avatar_skill', id)!;

/**
 * The main campaign, fought as the endless idle battle. The server names the enemies of each wave, takes
 * its result and keeps the record; between replies idle time and cooldowns run on here.
 */
export class MainLevels implements Campaign {
  @observable accessor idleInfo: DragonVo | undefined;
  /** The income that waits. */
  @observable accessor idleAwards: AwardEntry[] | undefined;
  /** Gifts on offer: the seconds that the server named, and when that was. */
  readonly hookGifts = observable.map<number, number>();
  readonly hookGiftCds = new Map<number, number>();
  hookGiftsHmap: Record<string, number> = {};
  /** Levels that the level buff is worked out from. */
  @observable accessor ave: number | undefined;
  @observable accessor oid: number | undefined;
  /** The pop-ups of won and lost waves may open. */
  @observable accessor showResult = true;
  totalRound = 0;
  readonly limitGiftModel = services.limitGiftModel;
  currentChallengeAward: AwardEntry[] | undefined;
  /** The levels that have brought heroes who haven't shown themselves yet. */
  readonly heroPrizes = new Map<number, number>();
  /** The level by which the income went until the last wave was won. */
  chapterBeforeWin: LevelRow | undefined;
  /** Each enemy's death is to be reported. */
  ak: number | boolean | undefined;

  /** What each request does; the others of the campaign carry more than one argument. */
  readonly #requests: Readonly<Record<number, (argument?: any) => Promise<void>>> = {
    3521: () => this.#load(),
    3523: async () => this.updateIdleAwards((await socket.fetch(3523)).bo),
    3524: async () => this.updateIdleAwards((await this.#gain(3524)).bo),
    3525: async () => void (await this.#gain(3525)),
    3526: async () => {
      this.updateObject(await socket.fetch(3526));
      ToastUtils.showTipsDownToUp(i18n(Text.friendEmployed));
    },
    3530: (rst: string) => this.#winWave(rst),
    3531: async () => this.updateObject(await socket.fetch(3531)),
    3535: async (num: number) => {
      this.ak = (await socket.fetch(3535, { num })).ak;
      this.idleInfo?.updateObject({ ak: this.ak });
    },
  };

  // the record

  /** The level passed last; 0 before the first. */
  @computed get passLevel(): number {
    return this.idleInfo?.oid ?? 0;
  }

  get morale(): number | undefined {
    return this.idleInfo?.m;
  }

  get rem(): number | undefined {
    return this.idleInfo?.rem;
  }

  get round(): number | undefined {
    return this.idleInfo?.w;
  }

  get moraleMax(): number {
    return Number(user.userVip.currentVipConfig?.morale ?? 0);
  }

  /** The level being fought: after the last one, that one again. */
  get chapter(): LevelRow {
    const passed = this.lastChapter;
    if (!this.passLevel || passed.nextid === -1) return passed;
    return levelRow(passed.nextid) ?? passed;
  }

  /** The level passed last; before the first, the first. The server may be ahead of these tables. */
  get lastChapter(): LevelRow {
    return levelRow(this.passLevel || 1) ?? TableReader.rows('dragon_base').at(-1)!;
  }

  // requests

  loadData(): Promise<void> {
    return this.execute(3521);
  }

  /** Sends a request of the campaign and merges its reply. */
  async execute(opcode: number, argument?: unknown): Promise<void> {
    await this.#requests[opcode]?.(argument);
  }

  /** Reports a won wave. */
  toNextBattle(rst: string): Promise<void> {
    return this.execute(3530, rst);
  }

  async killUnit(count: number): Promise<void> {
    if (this.ak) await this.execute(3535, count);
  }

  /** Spends morale for drops of the level being fought. */
  async requestRestore(num: number, complete?: () => void): Promise<void> {
    const { ob, m } = await socket.fetch(3529, { num });
    ItemUtils.showDrawn(ob);
    this.#merge(() => {
      this.idleInfo!.updateObject({ m });
      EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
      ToastUtils.showTipsDownToUp(i18n(Text.moraleRestored));
      complete?.();
    });
  }

  /** Finds lost morale again. */
  async reqRetrieve(opt: number): Promise<void> {
    const { ar, ob } = await socket.fetch(3528, { opt });
    this.idleInfo!.updateObject({ ar });
    user.bag.showAwards(ob);
  }

  async loadLevelBuff(): Promise<void> {
    const { blv, ave, oid } = await socket.fetch(3536);
    this.#merge(() => {
      this.idleInfo!.updateObject({ blv });
      this.ave = ave;
      this.oid = oid;
    });
  }

  async castSkill(skId: number): Promise<void> {
    const early = (this.idleInfo?.readyAt.get(skId) ?? 0) - now();
    if (early > 0 && early <= SECOND) await App.TimerMgr.sleep(early);
    this.updateObject(await socket.fetch(3532, { skId }));
  }

  // waves

  /** The wave being fought. One past the end is the last one again. */
  getNpcGroup(): WaveRecord {
    const { ms = [] } = this.idleInfo ?? {};
    return ms[Math.min(this.round ?? 0, this.totalRound - 1)] ?? { ms: {} };
  }

  startBattle(): void {
    const { chapter, totalRound } = this;
    const enemyData = this.getNpcGroup().ms;
    const enemies = Object.values(enemyData);
    const hp = enemies.reduce((sum, enemy) => sum + FightMath.getNpcFinalHp(enemy), 0);
    const isBossWave = enemies.some(({ mt }) => mt === BOSS);
    BattleData.getInstance().updateFromServer({
      curLevel: chapter.id,
      curProgress: (this.round ?? 0) + 1,
      totalProgress: totalRound,
      enemyName: isBossWave ? chapter.bossname : '',
      curEnemyHp: hp,
      totalEnemyHp: hp,
      enemyData,
      isBossWave,
      duration: isBossWave ? SECOND * Number(FightStyleTemple.getMainLevels()?.time ?? 0) : -1,
    });
    void this.#seed();
    services.guide.checkOpenGuide();
  }

  getMoraleConfig(morale = 0): MoraleRow | undefined {
    const rows: Iterable<MoraleRow> = TableReader.getConfig().dragon_morale?.values() ?? [];
    return [...rows].find(({ region }) => {
      const [least, most = Infinity] = parseRange(region);
      return least <= morale && morale <= most;
    });
  }

  // the lead character's skills

  getSkillCd(id: number): number | undefined {
    return this.idleInfo?.sd[id];
  }

  getSkillUseNum(id: number): number {
    return this.idleInfo?.su[id] ?? 0;
  }

  getSkillConfCd = (id: number): number => skillRow(id).skillcd;
  getSkillSumUseNum = (id: number): number => skillRow(id).number;
  getSkillOpenLv = (id: number): number => skillRow(id).skilllv;
  getSkillIcon = (id: number): string => skillRow(id).icon;

  getSkillRemaUseNum(id: number): number {
    return this.getSkillSumUseNum(id) - this.getSkillUseNum(id);
  }

  getSkillIsOpen(id: number): boolean {
    return user.level.level >= this.getSkillOpenLv(id);
  }

  // what changes the record

  /** Each second: idle time grows up to its cap, cooldowns run out. */
  @action update(seconds: number): void {
    const info = this.idleInfo;
    if (!info) return;
    if (info.t < info.l) info.t = Math.min(info.l, info.t + seconds);
    for (const [id, left] of Object.entries(info.sd)) if (left >= 0) info.sd[id] = left - seconds;
  }

  @action updateObject(body: Reply): void {
    const passed = this.idleInfo?.oid;
    this.idleInfo?.updateObject(body);
    if (body.ms) this.totalRound = body.ms.length;
    if (body.oid === undefined || body.oid === passed) return;
    GameSystemOpen.openSystemByLevel();
    void whenHere(() => user.luxuryFund.updateLuxuDatas());
  }

  @action updateIdleAwards(awards: AwardEntry[] | undefined): void {
    this.idleAwards = awards;
  }

  @action updateHookGift({ b }: Reply): void {
    if (!b) return;
    mapUpdate(this.hookGifts, b);
    const received = DateUtils.getLoad();
    this.hookGiftCds.clear();
    for (const id of this.hookGifts.keys()) this.hookGiftCds.set(id, received);
    this.hookGiftsHmap = b;
  }

  /** The server changes the record by itself, with awards for a gift that has ended. */
  readonly reset = ({ body }: Pick<Message, 'body'>): void => {
    this.#merge(() => {
      this.idleInfo?.updateObject(body);
      this.updateHookGift(body);
    });
    if (body.b && body.ob) ItemUtils.showAward(body.ob);
  };

  @action #merge(change: () => void) {
    change();
  }

  async #gain(opcode: 3524 | 3525) {
    const reply = await socket.fetch(opcode);
    ItemUtils.showItems(reply.ob);
    this.updateObject(reply);
    return reply;
  }

  async #load() {
    const body = await socket.fetch(3521);
    socket.removeListener(3522);
    socket.addListener(3522, this.reset);
    void this.limitGiftModel.loadData(body);
    this.#merge(() => {
      this.idleInfo = new DragonVo(body);
      this.ak = body.ak;
      GameSystemOpen.openSystemByLevel();
      this.totalRound = body.ms?.length ?? 0;
      this.updateHookGift(body);
    });
    const { hookGift } = services;
    hookGift.updateMax();
    hookGift.updateHookGiftShows(body.b);
    hookGift.checkHookGiftTimer();
    // what is fetched anew in the middle of the game welcomes nobody back
    if (body.pu && !GameData.readyNotify) this.#showIncomeSoon();
  }

  #showIncomeSoon() {
    App.TimerMgr.remove(this.#showIncome, this);
    App.TimerMgr.doTimer(SECOND, INCOME_TRIES, this.#showIncome, this);
  }

  /** Who has a window open by then, or is being led, isn't interrupted. */
  #showIncome() {
    const isBusy = services.guide.handData !== undefined || layerViews.isHaveUiOpen();
    if (App.SceneMgr.getCurrScene() !== SceneId.IDLE || isBusy) return;
    services.idle.showView();
    readBeforeFight();
    App.TimerMgr.remove(this.#showIncome, this);
  }

  async #winWave(rst: string) {
    const body = await socket.fetch(3530, { rst });
    const { hookGift } = services;
    this.currentChallengeAward = body.ob;
    this.chapterBeforeWin = this.lastChapter;
    mapUpdate(hookGift.oldHookGifts, this.hookGiftsHmap);
    this.updateObject(body);
    for (const { k } of body.ob ?? []) if (TableReader.row('hero_base', Number(k))) this.heroPrizes.set(Number(k), this.passLevel);
    this.updateHookGift(body);
    hookGift.showHookGiftTips(body.b, hookGift.oldHookGifts);
    hookGift.checkHookGiftTimer();
    void whenHere(() => services.combineSign.isUnLock());
    if (body.hpr) EventMgr.inst.event(GameEvent.BATTLE_RESET_HP, body.hpr);
  }

  /** The wave doesn't wait for its seed: a late one counts from its arrival on. Without one the battle goes on with what it has. */
  async #seed() {
    const { sd } = await socket.fetch(3059, { style: FightStyleId.MainLevels });
    services.battle.getSeedRandom().setSeed(sd);
  }
}
