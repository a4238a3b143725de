import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { singleton } from '../../framework/singleton.ts';
import { type AirdropBuff, AirdropBuffSystem } from './airdrops/AirdropBuffSystem.ts';
import type { AIUnit } from './units/AIUnit.ts';
import { FightStyleTemple } from './armies/FightStyleTemple.ts';
import type { BattleStat, UnitArray } from './armies/UnitArray.ts';
import { Attrib } from './units/Attrib.ts';
import { BattleData } from './BattleData.ts';
import { type BattleDrawing, guarded, noDrawing, type SkillContext } from './BattleDrawing.ts';
import { type IdleBattlefield, setBattlefield } from './battlefield.ts';
import { host } from './BattleHost.ts';
import { battleSpeed } from './battleSpeed.ts';
import { CharacterSkill, type LeadCast, type LeadHit } from './lead/CharacterSkill.ts';
import { DamageResultData } from './DamageResultData.ts';
import { DungeonRaid } from './DungeonRaid.ts';
import { FightConst, MainCharacterSide } from './FightConst.ts';
import { FightMath } from './FightMath.ts';
import { BattleRoundState, type RoundStateKey } from './rounds/BattleRoundState.ts';
import type { StateMechine } from './rounds/StateMechine.ts';
import { SeedRandom } from './SeedRandom.ts';

export const BattleState = {
  /** Stopped; entering the idle scene starts it. */
  None: 'none',
  /** Is built anew at the next tick. */
  LoadRes: 'loadRes',
  /** Map, lead character and the player's army are being built. */
  Init: 'init',
  /** A wave runs. */
  Battle: 'battle',
  /** Waits for the report of a lost wave. */
  WaitForConnect: 'connect',
  /** Between two waves: a story that is due is told first, and the battle waits until the player has come to see it. */
  Story: 'story',
  /** The line is down. */
  reconnecNet: 'reconnecNet',
} as const;
export type BattleState = (typeof BattleState)[keyof typeof BattleState];

/** An enemy of the wave just ended, for the statistics. */
export interface LastEnemyEntry {
  quality: number;
  /** Its picture. */
  ic: string;
  id: number;
  idAddPos: string;
}

export function toEnemyEntry(hero: AIUnit): LastEnemyEntry {
  const { quality, ic, id, pos } = hero.getInfo();
  return { quality, ic: String(ic), id, idAddPos: `${id}_${pos}` };
}

/** There is one lead character, whichever side it is asked for. */
const LEAD_UIDS: readonly number[] = Object.values(MainCharacterSide);
/** What a wave is at until its boss has introduced himself. */
const ENTRANCE: readonly RoundStateKey[] = ['NextField', 'EnemyEnter', 'BossIntrduce'];
const RECONNECTING = 9101;
/** Opcode that reports a wave lost or given up. */
const WAVE_LOST = 3531;
/** Real milliseconds in which the clouds close. They stay closed until the new land has come. */
const CLOUD_TIME = 800;
/** The report has two digits: whoever lives on is told of with this at least. */
const LEAST_SHARE = 0.01;

/** Battle milliseconds until the first try to report a lost wave, and between further ones. */
const RETRIES: Partial<Record<BattleState, { first: number; next: number }>> = {
  [BattleState.WaitForConnect]: { first: 15000, next: 5000 },
  [BattleState.reconnecNet]: { first: 3000, next: 2000 },
};

/**
 * The endless idle battle of the campaign. It builds the player's army once and then meets wave after
 * wave of the enemies that the server names; each wave runs through the round machine and is reported.
 * After a loss, a change of the formation or a lost line it begins anew. It runs whether anybody
 * watches or not: `drawing` hears of it.
 */
export class BattleMgr implements StateMechine<BattleState>, IdleBattlefield, SkillContext {
  static readonly keep = true;

  readonly battleRoundMgr: BattleRoundState;
  readonly battleData = BattleData.getInstance();
  readonly dungeonMgr: DungeonRaid;
  isPaused = false;

  /** The player's army and the enemies. */
  actArray: UnitArray;
  pasArray: UnitArray;

  /** The lead character's damage in this wave, in all and by enemy (id and position). */
  idleBattRoleSumHurt = 0;
  roleHurtToNpc: Record<string, number> = {};
  /** The same as it was when the last result was taken. */
  lastRoleHurt = { sum: 0, toNpc: {} as Record<string, number> };
  lastEmenyDatas: LastEnemyEntry[] = [];

  private readonly seed = new SeedRandom();
  private state: BattleState = BattleState.None;
  private stateDuration = 0;
  private _isBackground = false;
  private _drawing: BattleDrawing = noDrawing;
  private maxHurt = { position: 0, damage: 0 };

  /** Counts builds, one for each level and each new try: a newer one makes the older give up. */
  builds = 0;
  /** Whether the battle begins anew once the server knows that a wave is lost: not after it was stopped for good. */
  private restarts = false;
  private isReporting = false;
  /** What the fight was like that has passed a level, until it has been told. */
  private victory: BattleStat | undefined;

  constructor() {
    setBattlefield(this);
    this.dungeonMgr = new DungeonRaid(this);
    this.actArray = this.dungeonMgr.avatarBuilder.array;
    this.pasArray = this.dungeonMgr.enemyBuilder.array;
    this.battleRoundMgr = new BattleRoundState(this);
    const events = EventMgr.inst;
    events.on(GameEvent.BATTLE_FORMATION_RESET, this.formationReset, this);
    events.on(GameEvent.BATTLE_AIRDROP_HEAL, this.airdropBuffHeal, this);
    events.on(GameEvent.BATTLE_AIRDROP_ATTR, this.airdropBuffAttr, this);
    events.on('DO_SOCKET_CLOSE', this.lostNetBattle, this);
  }

  static getInst() {
    return singleton(BattleMgr);
  }

  get drawing(): BattleDrawing {
    return this._drawing;
  }

  /** Whatever fails in it can't stop the battle. */
  set drawing(drawing: Partial<BattleDrawing>) {
    this._drawing = guarded(drawing);
  }

  // the machine

  init() {
    this.setState(BattleState.None);
    this.dungeonMgr.init();
  }

  getState() {
    return this.state;
  }

  setState(state: BattleState) {
    this.state = state;
    if (state === BattleState.Init) this.battleInit();
    if (state === BattleState.Battle) {
      this.battleRoundMgr.init();
      this.maxHurt = { position: 0, damage: 0 };
    }
    this.stateDuration = 0;
  }

  /** The battle tick, in battle milliseconds. */
  updateFrame(dt: number) {
    this.stateDuration += dt;
    if (this.state === BattleState.LoadRes) this.setState(BattleState.Init);
    else if (this.state === BattleState.Battle) this.updateBattle(dt);
    else if (this.state === BattleState.Story) this.goOn();
    else this.retry();
  }

  /** A battle that is held still lets the enemies walk in. */
  private updateBattle(dt: number) {
    if (host.isCovered()) return;
    const waitsForSkill = this.isPaused && host.waitsForFirstSkill();
    if (this.isPaused && !waitsForSkill && this.battleRoundMgr.getState() !== 'EnemyEnter') return;
    if (!waitsForSkill) {
      if (this.inBattle) this.battleData.update(dt);
      this.dungeonMgr.update(dt);
    }
    this.battleRoundMgr.update(dt);
  }

  private retry() {
    const times = RETRIES[this.state];
    if (!times || this.stateDuration < times.first) return;
    this.stateDuration = times.first - times.next;
    if (host.isConnected()) void this.reportLost();
  }

  /** Tells the server that the wave is lost. When it knows, everything is built anew. */
  private async reportLost() {
    this.restarts = true;
    if (this.isReporting) return;
    this.isReporting = true;
    try {
      await host.levels.execute(WAVE_LOST);
      if (this.restarts) this.setState(BattleState.LoadRes);
    } finally {
      // without a reply the timer tries again
      this.isReporting = false;
    }
  }

  /** Changes the battlefield, behind clouds if the player sees it, and builds the player's army. */
  private battleInit() {
    const build = ++this.builds;
    this.clearArmies();
    if (!this.dungeonMgr.isShowCloud()) {
      this.startWaves();
      return;
    }
    void Promise.all([host.sleep(CLOUD_TIME), this.dungeonMgr.landComes]).then(() => {
      if (build === this.builds && this.state === BattleState.Init) this.startWaves();
    });
  }

  private startWaves() {
    this.drawing.prepare(host.levels.chapter?.scene ?? 0);
    this.actArray = this.dungeonMgr.actArrayPrepare();
    // those of the last attempt, if it ended without a result
    this.actArray.takeFigures();
    this.drawing.addUnits(this.actArray.getAllUnits(), true);
    this.setState(BattleState.Battle);
  }

  private clearArmies() {
    this.actArray.clearArmy(false);
    this.pasArray.clearArmy(false);
  }

  /** Stops the battle; with `restart` it is built anew once the server knows that the wave is lost. Between two waves none is. */
  clearBattle(restart: boolean) {
    const isBetween = restart && this.state === BattleState.Story;
    if (restart && !isBetween) this.restartBattle();
    else this.restarts = false;
    this.clearArmies();
    if (!isBetween) this.setState(BattleState.None);
  }

  private restartBattle() {
    this.rememberEnemies();
    this.waitAs(BattleState.WaitForConnect);
    void this.reportLost();
  }

  /** Both armies stand there until the next ones are built: nobody looks at an empty field. */
  private waitAs(state: BattleState) {
    this.battleRoundMgr.stop();
    this.enterWaitBattleStart();
    this.setState(state);
  }

  private formationReset() {
    this.drawing.formationChanged([...host.formationIds()]);
    // whoever has waited for a story is built anew
    if (this.state !== BattleState.Story) this.restartBattle();
  }

  private lostNetBattle() {
    // before its first wave, or before and behind a story, there is nothing to begin anew
    if (this.state === BattleState.Story || (this.state === BattleState.None && !this.restarts)) return;
    this.waitAs(BattleState.reconnecNet);
    // until the next wave tells who is fought
    this.battleData.enemyName = i18n(RECONNECTING);
  }

  // being held, hidden and hurried

  stopBattle(stopped = true) {
    this.isPaused = stopped;
  }

  /** The tutorial shows a step, or none any more. */
  updateBattleStopByGuide(step?: unknown) {
    this.stopBattle(!!step && host.stopsBattle(step));
  }

  isBackground() {
    return this._isBackground;
  }

  setBackGround(hidden: boolean) {
    this._isBackground = hidden;
    if (hidden) this.drawing.pause();
    else {
      this.drawing.resume();
      for (const unit of this.bothSides()) unit.drawing.resume();
    }
    EventMgr.inst.event(GameEvent.BATTLE_BACKGROUND, hidden);
    if (!hidden) this.isPaused = false;
  }

  setBattleSpeed(speed: number) {
    battleSpeed.timeScale = speed;
    EventMgr.inst.event(GameEvent.BATTLE_CHANGE_SPEED_SUCCESS);
  }

  /** Every second, in real milliseconds. */
  updateTransMission(ms: number) {
    this.dungeonMgr.transMission.update(ms);
  }

  // where effects are shown

  getRoleEntity(uid: string | number) {
    return LEAD_UIDS.includes(Number(uid)) ? this.getCharacter() : this.getUnit(uid)?.drawing.getEntity();
  }

  getCharacter() {
    return this.drawing.getCharacter();
  }

  getSkillLayer(region?: number) {
    return this.drawing.getSkillLayer(region);
  }

  getScene() {
    return this.drawing.getScene();
  }

  getFlutterLayer() {
    return this.drawing.getFlutterLayer();
  }

  getRoleLayer() {
    return this.drawing.getRoleLayer();
  }

  // questions

  /** Whether a wave has come up. */
  isPreLoadSuccess() {
    return this.state === BattleState.Battle;
  }

  get inBattle() {
    return this.battleRoundMgr.checkInBattle();
  }

  get offensive() {
    return this.actArray;
  }

  get defensive() {
    return this.pasArray;
  }

  isBossBattle() {
    return this.dungeonMgr.isBossBattle();
  }

  /** The boss of this wave is announced, walks in and introduces himself. */
  get isBossComing() {
    const state = this.battleRoundMgr.getState();
    return this.isPreLoadSuccess() && this.isShowBossIntrduce() && state !== undefined && ENTRANCE.includes(state);
  }

  getUnits(enemy: boolean, aliveOnly = false) {
    const units = (enemy ? this.pasArray : this.actArray).getAllUnits();
    return units.filter((unit) => !aliveOnly || !unit.isDead());
  }

  bothSides(aliveOnly = false) {
    return [...this.getUnits(false, aliveOnly), ...this.getUnits(true, aliveOnly)];
  }

  getUnit(uid: string | number) {
    return this.bothSides().find((unit) => unit.getInfo().uid === String(uid));
  }

  getSeedRandom() {
    return this.seed;
  }

  getBattleStat() {
    this.lastRoleHurt = { sum: this.idleBattRoleSumHurt, toNpc: this.roleHurtToNpc };
    return this.actArray.getBattleStat(this.idleBattRoleSumHurt);
  }

  // a wave, as the round machine asks for it

  createNpcToBattle() {
    this.pasArray = this.dungeonMgr.pasArrayPrepare();
    this.pasArray.takeFigures();
    this.drawing.addUnits(this.pasArray.getAllUnits(), false);
    this.drawing.enemiesBorn(this.pasArray.getHeroUnits());
  }

  /** The server takes its time to confirm the victory. */
  goesOnMeanwhile(what: 'cheers' | 'drivesOn') {
    this.drawing[what]();
    for (const { drawing } of this.getUnits(false, true)) drawing.playAction(what === 'cheers' ? 'vict' : 'walk', true);
  }

  toNextBattle() {
    this.dungeonMgr.toNextBattle();
    this.dungeonMgr.startBattle();
    this.idleBattRoleSumHurt = 0;
    this.roleHurtToNpc = {};
  }

  enterWaitBattleStart() {
    this.drawing.entryDone();
    for (const unit of this.bothSides(true)) unit.drawing.playAction('idle', true);
  }

  isShowBossIntrduce() {
    return this.isBossBattle() && !!this.dungeonMgr.bossNotice[1];
  }

  showBossIntrduce() {
    if (!this.isShowBossIntrduce() || !host.resultsMayShow() || this.drawing.isBossIntroductionOpen()) return;
    this.drawing.openBossIntroduction(this.dungeonMgr.bossNotice[1]);
  }

  /** Whether a fight against a boss has lasted too long. */
  isDundeonBattleTimeOut(duration: number) {
    if (this.battleData.curLevel <= host.invincibleLevel()) return false;
    return 1000 * Number(FightStyleTemple.getMainLevels()?.time) < duration;
  }

  doBattleWin() {
    this.rememberEnemies();
    this.keepUserUnit();
    this.victory = this.battleData.isBossWave ? this.getBattleStat() : undefined;
    if (this.victory) this.drawing.chapterDone();
    this.setState(BattleState.Story);
    this.goOn();
  }

  /** On to the next wave, or the next level, unless a story comes first. */
  private goOn() {
    const { victory } = this;
    if (host.playStory(victory ? 'after' : 'before', victory)) return;
    if (!victory) {
      this.setState(this.stateDuration ? BattleState.LoadRes : BattleState.Battle);
      return;
    }
    this.clearArmies();
    host.openWin(victory);
    this.setState(BattleState.LoadRes);
  }

  doBattleLose() {
    host.openLose(this.getBattleStat());
    this.restartBattle();
  }

  /** Who has survived goes on as wounded as it is. */
  private keepUserUnit() {
    this.actArray.clearArmy();
    for (const hero of this.actArray.getAliveHeroUnits()) this.dungeonMgr.avatarBuilder.updateRealTimeAttr(hero);
    this.pasArray.clearArmy(false);
  }

  private rememberEnemies() {
    this.lastEmenyDatas = this.pasArray.getHeroUnits().map(toEnemyEntry);
  }

  // the report of a won wave

  /** What is left of both sides' heroes: position and share of hit points, which is 0 for the dead alone. */
  stat() {
    const side = (army: UnitArray) => army.getHeroUnits().map((hero) => {
      const share = hero.isDead() ? 0 : Math.max(hero.getHpPer(), LEAST_SHARE);
      return `${hero.upos}:${share.toFixed(2)}`;
    });
    return `${side(this.actArray).join(';')}|${side(this.pasArray).join(';')}`;
  }

  /** The largest hit of the player's side in this wave: who dealt it, and how much. */
  get maxHurtString() {
    return `${this.maxHurt.position}:${this.maxHurt.damage}`;
  }

  computerMaxHurt(position: number, damage: number) {
    if (damage >= this.maxHurt.damage) this.maxHurt = { position, damage };
  }

  enemyHurt(lost: number) {
    this.battleData.damage(lost);
  }

  enemyKilled() {
    void host.levels.killUnit(1);
  }

  /** Up to a level of the tutorial the player can't lose. */
  isInvincible(side: number) {
    return side === FightConst.SIDE_CHARACTER && this.battleData.curLevel <= host.invincibleLevel();
  }

  extraRage(side: number) {
    const rage = AirdropBuffSystem.getInst().getBuff(AirdropBuffSystem.BUFF_TYPE_RAGE);
    return rage?.side === side ? rage.value : 0;
  }

  // hits, and the lead character

  doAttack(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData) {
    return this.battleRoundMgr.doAttack(attacker, struck, result);
  }

  /** One tap at an enemy that chance picks. False when there is nobody to hit. */
  characterAtk() {
    if (!this.inBattle || this.actArray.isAllDead() || this.pasArray.isAllDead()) return false;
    const enemies = this.getUnits(true, true);
    const target = enemies[this.seed.nextInt(enemies.length)];
    const damage = FightMath.characterAttack();
    const template = host.shotTemplate();
    this.drawing.tap(target, template);
    this.computerMaxHurt(FightConst.MAIN_CHARACTER_POS, damage);
    void this.landTap(target, damage, template?.hittime ?? 0);
    return true;
  }

  private async landTap(target: AIUnit, damage: number, delay: number) {
    if (delay > 0) await host.sleep(delay);
    const result = DamageResultData.create(damage);
    result.incharge = true;
    this.leadHits(target, result);
  }

  /** A hit of the lead character's skill lands; one below 0 heals. */
  playCharacterSkillDamage({ target, result }: LeadHit) {
    if (result.damage < 0) this.battleRoundMgr.doHeal(target, -result.damage);
    else this.leadHits(target, result);
  }

  private leadHits(target: AIUnit, result: DamageResultData) {
    // the record is empty once the hit is taken
    const { damage } = result;
    if (!this.doAttack(undefined, target, result)) return;
    this.idleBattRoleSumHurt += damage;
    const key = `${target.getInfo().id}_${target.upos}`;
    this.roleHurtToNpc[key] = (this.roleHurtToNpc[key] ?? 0) + damage;
  }

  /** The server has allowed a skill of the lead character: it strikes, and each hit lands in its time. */
  characterSkill(skillId: number) {
    const skills = CharacterSkill.getInst();
    let hits: LeadHit[] | undefined;
    if (skillId === CharacterSkill.SKILL_1) hits = skills.skill_1(this.pasArray.getHeroUnits());
    else if (skillId === CharacterSkill.SKILL_2) hits = skills.skill_2(this.actArray.getHeroUnits());
    else if (skillId === CharacterSkill.SKILL_3) hits = skills.skill_3(this.pasArray.getAliveHeroUnits());
    for (const cast of hits ? skills.casts(skillId, hits) : []) void this.playCast(cast);
  }

  private async playCast({ delay, template, hits }: LeadCast) {
    if (delay > 0) await host.sleep(delay);
    this.drawing.leadSkill(template, hits.map(({ target }) => target));
    const flight = template?.hittime ?? 0;
    if (flight > 0) await host.sleep(flight);
    for (const hit of hits) this.playCharacterSkillDamage(hit);
  }

  // airdrops

  private airdropBuffHeal({ data }: { data?: AirdropBuff }) {
    if (!this.inBattle || !data) return;
    for (const hero of this.actArray.getAliveHeroUnits()) this.battleRoundMgr.doHeal(hero, hero.getTHP() * data.value);
  }

  private airdropBuffAttr({ data: buff }: { data?: AirdropBuff }) {
    if (!buff) {
      for (const unit of this.bothSides()) unit.setExtraBuff();
      return;
    }
    const army = buff.side === this.actArray.getSide() ? this.actArray : this.pasArray;
    const attrib = new Attrib(buff.attr!, buff.value);
    for (const hero of army.getHeroUnits()) {
      if (AirdropBuffSystem.getInst().isTarget(hero, buff.target!)) hero.setExtraBuff(attrib);
    }
  }
}
