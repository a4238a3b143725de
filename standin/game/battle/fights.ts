/*
 * Turns two sides into armies of the simulation, lets them act until one is dead or the rounds run
 * out, and returns a report with the figures that callers go on with. `Fight` stands in as the
 * battlefield: the simulation calls back into it for each blow and each event, and it passes these
 * on to a `FightWriter`, which gathers the rounds. Starting values are recorded before the first
 * action, sums and shares are read after the last. Chance comes from one generator seeded with the
 * dice, so a fight can be repeated.
 */
import type { FightReport, ReportArmy, ReportStatVo, ReportUnitVo } from '../../../src/battle/presentation/reports/FightReport.ts';
import type { AbstractAction } from '../../../src/battle/simulation/actions/AbstractAction.ts';
import { UnitArray } from '../../../src/battle/simulation/armies/UnitArray.ts';
import { type BattleDrawing, guarded } from '../../../src/battle/simulation/BattleDrawing.ts';
import { type Battlefield, fightMeanwhile } from '../../../src/battle/simulation/battlefield.ts';
import type { DamageResultData } from '../../../src/battle/simulation/DamageResultData.ts';
import type { EffectTargetVo } from '../../../src/battle/simulation/displayRecords.ts';
import { FightConst } from '../../../src/battle/simulation/FightConst.ts';
import { NaturalRound } from '../../../src/battle/simulation/rounds/NaturalRound.ts';
import { piecesOf } from '../../../src/battle/simulation/rounds/SplitHits.ts';
import { SeedRandom } from '../../../src/battle/simulation/SeedRandom.ts';
import { AIUnit } from '../../../src/battle/simulation/units/AIUnit.ts';
import { TableReader } from '../../../src/core/tables/TableReader.ts';
import { FightWriter } from './FightWriter.ts';
import { type Fighter, listOf, type Side } from './sides.ts';

export interface FightOptions {
  /** From 0 up to 1: the same dice give the same fight. */
  dice: number;
  /** Row of "fight_style". */
  style?: number;
  name?: string;
}

const TEST = 1;
/**
 * Holds where the style has no row, or its `turnlimit` is missing or 0.
 */
const MOST_ROUNDS = 20;
const BOSS = 2;
/**
 * Dice become a whole seed: 0.5 gives 500,000,000. Dice closer together than a billionth can give
 * the same fight.
 */
const SEEDS = 1e9;

/**
 * Fights two line-ups out by the game's own simulation, and writes the report from what happens. `left` of the answer
 * says who is left with how much, `hurt` which share of all its hit points the enemy has lost by now.
 */
export function fight(own: Side, enemy: Side, { dice, style: s = TEST, name }: FightOptions) {
  const battle = new Fight(dice);
  // Units are made, fought with and read out inside the callback, while this battle is the current
  // one. The idle battle that may be running has to go on undisturbed afterwards.
  return fightMeanwhile(battle, () => {
    const [ours, theirs] = [armyOf(own, FightConst.SIDE_LEFT), armyOf(enemy, FightConst.SIDE_RIGHT)];
    // Has to come before `fightOut`: these records hold the hit points and anger that the report
    // starts from, wounds of earlier fights included.
    const us = [own, enemy].map((side, i) => [ours, theirs][i].getHeroUnits().map((unit) => recordOf(unit, side)));
    const nrl = battle.fightOut(ours, theirs, Number(TableReader.row('fight_style', s)?.turnlimit) || MOST_ROUNDS);
    // If both sides are dead, or the rounds ran out, the attacker has not won.
    const w = theirs.isAllDead() && !ours.isAllDead() ? 1 : 0;
    const [aa, pa] = reportsOf([own, enemy], [ours, theirs], us);
    const fr: FightReport = { s, w, name, aa: { ...aa, f: 1 }, pa, nrl };
    const left: Record<number, number> = Object.fromEntries(ours.getHeroUnits().map((unit) => [unit.upos, unit.getHP()]));
    // Old wounds count too: an enemy with 150 left of 1000 gives 0.85, whoever took the rest.
    return { fr, left, hurt: 1 - sumOf(theirs, (unit) => unit.getHP()) / sumOf(theirs, (unit) => unit.getTHP()) };
  });
}

/** A battle without time or screen. */
class Fight implements Battlefield {
  /**
   * These callbacks look `writer` up when they are called, as it doesn't exist before `fightOut`.
   */
  readonly drawing = guarded<BattleDrawing>({
    roundBegins: () => this.writer.beginRound(),
    roundEnds: () => {
      this.rounds++;
      this.writer.endRound();
    },
    turnBegins: (unit) => this.writer.beginTurn(unit),
    processPe: (record) => this.writer.tellEffect(record),
    processBuff: (record) => this.writer.tellBuff(record),
  });

  private readonly random = new SeedRandom();
  /**
   * Empty while the armies are being made, and then `isDecided` is false.
   */
  private armies: readonly UnitArray[] = [];
  private writer!: FightWriter;
  /** Natural rounds that are over. */
  private rounds = 0;

  constructor(dice: number) {
    this.random.setSeed(Math.floor(dice * SEEDS));
  }

  /** Until a side is dead, or so many rounds are over. */
  fightOut(ours: UnitArray, theirs: UnitArray, most: number) {
    this.armies = [ours, theirs];
    this.writer = new FightWriter([...ours.getAllUnits(), ...theirs.getAllUnits()]);
    ours.meet(theirs);
    const turns = new NaturalRound(ours, theirs);
    // `rounds` doesn't grow here but in `roundEnds`, which the simulation calls. Both conditions
    // are checked before every action, so a fight can end in the middle of a round.
    while (this.rounds < most && !this.isDecided()) this.act(turns.turnNextAction()!);
    this.writer.settle();
    return this.writer.rounds;
  }

  private isDecided() {
    return this.armies.some((army) => army.isAllDead());
  }

  private act(action: AbstractAction) {
    const unit = action.getActUnit();
    const targets = action.getTargets().map((target) => target.getPasUnit());
    // Without anybody to act or to strike there is nothing to tell, but the action is still
    // entered and left; only `execute` is skipped.
    if (!unit || !targets.length) {
      action.enter();
      action.exit();
      return;
    }
    // Anger is compared around `enter` alone, so that what the action costs or brings its unit is
    // told apart from the blows: a great skill at full anger gives 100 to 0, told as -100.
    const anger = unit.getAnger();
    this.writer.beginAction(unit, targets);
    action.enter();
    this.writer.angered(unit.getAnger() - anger);
    action.execute();
    // The writer learns that the blows are over before `exit` runs, which may bring effects of its
    // own.
    this.writer.endHits();
    action.exit();
  }

  // what fighters ask of it

  getSeedRandom() {
    return this.random;
  }

  doAttack(attacker: AIUnit | undefined, struck: AIUnit, result: DamageResultData) {
    // One action can have several blows. Those that come after the target or a whole side has
    // fallen are turned down and leave no trace in the report.
    if (struck.isDead() || this.isDecided()) return false;
    const hit = this.writer.hit(struck, { ch: result.isCritical ? 1 : undefined, b: result.isBlocked ? 1 : undefined });
    // A split hit is dealt piece by piece but told as one: `d` and `ca` add up over the pieces,
    // and those left after the death are dropped.
    for (const piece of result.splitNum ? piecesOf(result) : [result]) {
      if (struck.isDead()) break;
      const { damage } = piece;
      const taken: EffectTargetVo = { uid: hit.uid };
      struck.damaged(piece, attacker, taken);
      // the last hit shows how hard it was
      hit.d += struck.isDead() ? damage : taken.d!;
      hit.ca += taken.ca ?? 0;
    }
    return true;
  }

  isInvincible() {
    return false;
  }

  extraRage() {
    return 0;
  }

  computerMaxHurt() {}

  enemyHurt() {}

  enemyKilled() {}
}

// the sides

function armyOf({ fighters }: Side, side: number) {
  const army = new UnitArray();
  army.setSide(side);
  // Sorted as a copy, for the index below: `getHeroUnit(i)` must be the unit of `byPlace[i]`.
  const byPlace = fighters.toSorted((a, b) => a.p - b.p);
  for (const one of byPlace) {
    const unit = AIUnit.create(infoOf(one, side));
    unit.addEffects(one.effects);
    army.addUnit(unit);
  }
  army.initUnits();
  army.sortUnits();
  // Wounds are set last, on units that are complete. Without `now` a unit keeps the hit points it
  // was made with.
  byPlace.forEach(({ now }, i) => now !== undefined && army.getHeroUnit(i)!.setHp(now));
  return army;
}

/** Its place is enough to tell a unit from others of its side. */
const infoOf = (one: Fighter, side: number) => ({
  uid: `${side}_0_${one.p}`, id: one.p, name: one.name, quality: one.quality ?? 1, type: FightConst.HERO, sk1: one.skills[0], sk2: one.skills[1],
  scale: one.size ?? 1, vocation: one.vocation, sex: one.sex, region: one.country, attr: { ats: listOf(one.attributes) }, side, range: 0,
  ic: one.head, mt: one.isBoss ? BOSS : undefined, pos: one.p, coord: { x: 0, y: 0 },
});

const sumOf = (army: UnitArray, value: (unit: AIUnit) => number) => army.getHeroUnits().reduce((sum, unit) => sum + value(unit), 0);

function recordOf(unit: AIUnit, { fighters }: Side): ReportUnitVo {
  // Place identifies the fighter, so two of one side must not share a `p`. `stands` changes where
  // the unit is shown, not its `uid`.
  const { skin, size, stands = unit.upos } = fighters.find(({ p }) => p === unit.upos)!;
  return { uid: unit.getInfo().uid, p: stands, thp: unit.getTHP(), hp: unit.getHP(), ag: unit.getAnger(), t: FightConst.HERO, md: skin, ms: size };
}

/** Both armies as the report shows them, with what each unit has dealt and taken. */
function reportsOf(sides: readonly Side[], armies: readonly UnitArray[], us: readonly ReportUnitVo[][]): ReportArmy[] {
  // Taken from both armies first, because each side's entry also needs the figures of the other.
  const figures = armies.map((army) => army.takeFigures());
  return sides.map(({ name, power, lead, head }, i) => {
    const dealt = figures[i].atk_damage;
    const taken = figures[1 - i].def_damage;
    const all = (of: Record<string, number>) => Object.values(of).reduce((sum, damage) => sum + damage, 0);
    // Dealing 30 of 120 gives 0.25. Where nothing was dealt at all the divisor becomes 1, and the
    // share is 0 instead of NaN.
    const share = (of: Record<string, number>, key: string) => (of[key] ?? 0) / (all(of) || 1);
    const units = armies[i].getHeroUnits().map((unit) => ({ unit, key: `${unit.upos}_${unit.upos}`, ...unit.getInfo() }));
    const sm = Object.fromEntries(units.map(({ uid, key, name: n, quality: qa, ic }): [string, ReportStatVo] =>
      [uid, { n, d: dealt[key] ?? 0, dp: share(dealt, key), bp: share(taken, key), qa, ic }]));
    // Among equals the one who comes first in the army is named, as the sort is stable.
    const mvp = units.toSorted((a, b) => (dealt[b.key] ?? 0) - (dealt[a.key] ?? 0))[0]?.uid;
    return { us: us[i], n: name, sc: power, h: lead, nh: head, qa: 3, d: all(dealt), sm, mvp };
  });
}
