import { TableReader } from '../../../core/tables/TableReader.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { host } from '../BattleHost.ts';
import { battlefield } from '../battlefield.ts';
import { FightConst } from '../FightConst.ts';
import { NodeData } from '../NodeData.ts';

/** What a result tells about the player's side. */
export interface BattleStat {
  /** All damage, the lead character's included. */
  total: number;
  mvpDmg: number;
  percent: number;
  /** Enemies passed so far in the campaign. */
  passNpc?: number;
  mvpName: string;
  mvpIcon: number | string;
  /** 0 for the lead character. */
  quality: number;
}

/** Ids from here on belong to mechas: none of them is the best hero. */
const FIRST_MECHA_ID = 30000;

/** One side of a battle. */
export class UnitArray {
  readonly allUnits: AIUnit[] = [];
  /** Units of each type in the order in which they came. Dead heroes stay until the army is built anew. */
  private readonly typeUnits = new Map<number, AIUnit[]>();
  private side: number = FightConst.SIDE_CHARACTER;
  private enemyArray?: UnitArray;
  private heroAvgAtk = 0;
  readonly armyName = '';

  // damage dealt by each unit, and taken by each enemy, until somebody takes the figures; the keys are id and position
  atk_damage: Record<string, number> = {};
  def_damage: Record<string, number> = {};

  addUnit(unit: AIUnit) {
    this.allUnits.push(unit);
    const list = this.typeUnits.get(unit.type);
    if (list) list.push(unit);
    else this.typeUnits.set(unit.type, [unit]);
  }

  getSide() {
    return this.side;
  }

  setSide(side: number) {
    this.side = side;
  }

  getAllUnits(): readonly AIUnit[] {
    return this.allUnits;
  }

  getEnemyArray() {
    return this.enemyArray;
  }

  setEnemyArray(army: UnitArray) {
    this.enemyArray = army;
    for (const unit of this.allUnits) unit.logPersonInfo();
  }

  vs(army: UnitArray) {
    this.setEnemyArray(army);
    army.setEnemyArray(this);
  }

  /**
   * A fight against another army begins. First what is set off for good, then the start of the wave: own
   * units before enemies, both times.
   */
  meet(enemies: UnitArray) {
    this.vs(enemies);
    const armies = [this, enemies];
    const node = NodeData.ofPrepare();
    for (const { allUnits } of armies) for (const unit of allUnits) unit.triggerForever(node);
    for (const army of armies) for (const unit of army.allUnits) unit.setMyArray(army);
    for (const { allUnits } of armies) for (const unit of allUnits) unit.prepare(node);
  }

  initUnits() {
    this.allUnits.sort((a, b) => a.upos - b.upos);
    for (const unit of this.allUnits) unit.initBarData();
  }

  /** Works out the average attack, which the mecha's damage goes by. The sum starts at 1. */
  sortUnits() {
    const heroes = this.getHeroUnits();
    let sum = 1;
    for (const hero of heroes) sum += hero.getFinalAtk();
    this.heroAvgAtk = heroes.length ? sum / heroes.length : 0;
  }

  getHeroAvgAtk() {
    return this.heroAvgAtk;
  }

  setHeroAvgAtk(average: number) {
    this.heroAvgAtk = average;
  }

  // its units

  getHeroUnits(): readonly AIUnit[] {
    return this.typeUnits.get(FightConst.HERO) ?? [];
  }

  getHeroUnit(index: number): AIUnit | undefined {
    return this.getHeroUnits()[index];
  }

  getMechaUnit(): AIUnit | undefined {
    return this.typeUnits.get(FightConst.MECHA)?.[0];
  }

  getAliveHeroUnits() {
    return this.getHeroUnits().filter((hero) => hero.getHP() > 0);
  }

  getAliveNum() {
    return this.getAliveHeroUnits().length;
  }

  /** Who can be a target, by position: living heroes only. */
  getTargetFilterUnitMap(): ReadonlyMap<number, AIUnit> {
    return new Map(this.getAliveHeroUnits().map((hero) => [hero.upos, hero]));
  }

  /** Mechas don't count. */
  isAllDead() {
    return !battlefield.isInvincible(this.side) && !this.getHeroUnits().some((hero) => hero.getHP() > 0);
  }

  allUnitsNotify(node: NodeData) {
    for (const unit of this.allUnits) if (!unit.isDead()) unit.notifyEffectUpdate(node);
  }

  /** The dead count as well: what they have released runs out. */
  notifyBuffObservers(code: number) {
    for (const unit of this.allUnits) unit.notifyBuffObservers(code);
  }

  /** After a wave the living stay and dead heroes remain listed; otherwise everybody goes. */
  clearArmy(keepLiving = true) {
    for (const unit of this.allUnits) unit.clear();
    const leaving = this.allUnits.filter((unit) => !keepLiving || !unit.isTarget());
    for (const unit of leaving) unit.destroy();
    const staying = this.allUnits.filter((unit) => !leaving.includes(unit));
    this.allUnits.splice(0, this.allUnits.length, ...staying);
    if (!keepLiving) this.typeUnits.clear();
  }

  // statistics

  addDmg(attackerId: number, struckId: number, amount: number, attackerPosition: number, struckPosition: number) {
    const dealt = `${attackerId}_${attackerPosition}`;
    const taken = `${struckId}_${struckPosition}`;
    this.atk_damage[dealt] = (this.atk_damage[dealt] ?? 0) + amount;
    this.def_damage[taken] = (this.def_damage[taken] ?? 0) + amount;
  }

  /** The damage counted so far: from here on it counts anew. */
  takeFigures() {
    const { atk_damage, def_damage } = this;
    this.atk_damage = {};
    this.def_damage = {};
    return { atk_damage, def_damage };
  }

  /** Who did best, the lead character with its damage of the wave included. */
  getBattleStat(leadDamage: number): BattleStat {
    let total = leadDamage;
    let best = { id: 0, damage: 0 };
    for (const [key, damage] of Object.entries(this.atk_damage)) {
      total += damage;
      const id = parseInt(key);
      if (id < FIRST_MECHA_ID && damage > best.damage) best = { id, damage };
    }
    const row = TableReader.row('hero_base', best.id);
    const { name, headPicture } = host.player();
    const mvp = best.damage <= leadDamage
      ? { mvpDmg: leadDamage, mvpName: name, mvpIcon: headPicture, quality: 0 }
      : { mvpDmg: best.damage, mvpName: row?.name ?? '', mvpIcon: row?.icon ?? '', quality: row?.quality ?? 0 };
    const percent = total > 0 ? Math.floor((mvp.mvpDmg / total) * 100) : 0;
    return { total, percent, passNpc: host.levels.idleInfo?.sp, ...mvp };
  }
}
