import type {
  ActionVo, EffectVo, FightReport, PersonalRoundVo, ReportArmy, ReportStatVo, ReportUnitVo, TargetResultVo,
} from '../../../src/battle/presentation/reports/FightReport.ts';
import type { Row } from '../../tables.ts';

/** Who fights: position 1 to 6, row of "skin_base", usual skill and anger skill. */
export interface Fighter {
  p: number;
  name: string;
  skin: number;
  hp: number;
  /** What earlier fights have left of it. */
  now?: number;
  attack: number;
  skills: readonly [usual: number, anger: number];
  quality?: number;
  head?: string;
  size?: number;
}

/** A side, and the skin whose head stands for its player, or another head. */
export interface Side {
  name: string;
  power: number;
  lead?: number;
  head?: string;
  fighters: readonly Fighter[];
}

export interface FightOptions {
  /** Reads the game's tables. */
  table: (name: string) => Record<string, Row>;
  /** Row of "fight_style". */
  style?: number;
  random?: () => number;
  name?: string;
}

interface Unit extends Fighter {
  uid: string;
  side: number;
  now: number;
  anger: number;
  dealt: number;
  taken: number;
  /** Rounds that each buff stays. */
  buffs: Map<number, { rounds: number; damage: number }>;
}

const MOST_ROUNDS = 20;
const FULL = 100;
const GAIN = { acting: 50, hit: 15 };
const CRITICAL = { chance: 0.15, factor: 1.5 };
const BLOCKED = { chance: 0.1, factor: 0.5 };
const SPREAD = 0.1;
/** Buffs that skills put on those they hit, or on their own side; share of the attack that burns on. */
const HARM: Record<number, { buff: number; burns?: number }> = {
  1201: { buff: 1001, burns: 0.3 }, 1203: { buff: 1003 }, 1204: { buff: 1002, burns: 0.25 }, 1205: { buff: 1004 },
};
const HELP: Record<number, number> = { 1206: 1021, 1207: 1022 };
const HARM_CHANCE = 0.5;
const STUNS = [1003, 1004];
const BUFF_ROUNDS = 2;
/** The skill that heals the weakest of the own side, and its effect. */
const HEAL = { skill: 1208, effect: 10023, factor: 1.2 };
const BuffCode = { removed: -1, added: 1, acts: 3 };
const FRONT = 3;

/**
 * Fights two line-ups out and writes the report: usual attacks, skills at full anger, heals, and buffs that
 * burn, stun or help. `left` of the answer says who is left with how much, `hurt` which share of all its hit points
 * the enemy has lost by now.
 */
export function fight(own: Side, enemy: Side, options: FightOptions) {
  const battle = new Fight(own, enemy, options);
  return { fr: battle.write(), left: battle.left(), hurt: battle.hurtOf(2) };
}

class Fight {
  private readonly units: Unit[];
  private readonly random: () => number;

  constructor(private readonly own: Side, private readonly enemy: Side, private readonly options: FightOptions) {
    this.random = options.random ?? Math.random;
    this.units = [...own.fighters.map((one) => unitOf(one, 1)), ...enemy.fighters.map((one) => unitOf(one, 2))]
      .toSorted((a, b) => a.p - b.p || a.side - b.side);
  }

  left(): Record<number, number> {
    return Object.fromEntries(this.side(1).map(({ p, now }) => [p, now]));
  }

  hurtOf(number: number): number {
    const sum = (what: 'hp' | 'now') => this.side(number).reduce((all, unit) => all + unit[what], 0);
    return 1 - sum('now') / sum('hp');
  }

  write(): FightReport {
    const { own, enemy, options } = this;
    const before = new Map(this.units.map((unit) => [unit, recordOf(unit)]));
    const nrl = [];
    for (let r = 0; r < MOST_ROUNDS && this.isOpen(); r++) {
      const prl = [];
      for (const unit of this.units) if (unit.now > 0 && this.isOpen()) prl.push(this.turnOf(unit));
      nrl.push({ r, prl });
    }
    const army = (side: Side, number: number): ReportArmy => {
      const units = this.side(number);
      const d = total(units, 'dealt');
      const taken = total(units, 'taken');
      const sm = Object.fromEntries(units.map((unit): [string, ReportStatVo] => [unit.uid, {
        n: unit.name, d: unit.dealt, dp: d ? unit.dealt / d : 0, bp: taken ? unit.taken / taken : 0,
        qa: unit.quality, ic: unit.head,
      }]));
      return {
        us: units.map((unit) => before.get(unit)!), n: side.name, sc: side.power, h: side.lead, nh: side.head, qa: 3,
        f: number === 1 ? 1 : undefined, d, sm, mvp: units.toSorted((a, b) => b.dealt - a.dealt)[0]?.uid,
      };
    };
    const w = this.alive(2).length ? 0 : 1;
    return { s: options.style ?? 1, w, name: options.name, aa: army(own, 1), pa: army(enemy, 2), nrl };
  }

  private side(side: number) {
    return this.units.filter((unit) => unit.side === side);
  }

  private alive(side: number) {
    return this.side(side).filter(({ now }) => now > 0);
  }

  private isOpen() {
    return this.alive(1).length > 0 && this.alive(2).length > 0;
  }

  // a turn

  private turnOf(unit: Unit): PersonalRoundVo {
    const bes = this.burn(unit);
    const isStunned = STUNS.some((buff) => unit.buffs.has(buff));
    const as = unit.now > 0 && !isStunned ? [this.act(unit)] : undefined;
    return { uid: unit.uid, bes, as, ees: this.countDown(unit) };
  }

  private burn(unit: Unit): EffectVo[] {
    return [...unit.buffs].filter(([, { damage }]) => damage).map(([bid, { damage }]) => {
      const d = this.hurt(unit, damage);
      return { b: { uid: unit.uid, bid, c: BuffCode.acts, d } };
    });
  }

  private countDown({ uid, buffs }: Unit): EffectVo[] {
    for (const buff of buffs.values()) buff.rounds--;
    const over = [...buffs].filter(([, { rounds }]) => rounds <= 0).map(([id]) => id);
    for (const id of over) buffs.delete(id);
    return over.map((bid) => ({ b: { uid, bid, c: BuffCode.removed } }));
  }

  private act(unit: Unit): ActionVo {
    const isAngry = unit.anger >= FULL;
    const sk = unit.skills[isAngry ? 1 : 0];
    const row = this.options.table('skill_base')[sk];
    const ca = isAngry ? -unit.anger : Math.min(GAIN.acting, FULL - unit.anger);
    unit.anger += ca;
    const targets = this.aim(unit, this.options.table('skill_target')[Number(row.targetid)]);
    const ts = targets.map((target) => this.strike(unit, target, Number(row.value) || 1));
    return { sk, ca, ts, ees: [...this.harm(unit, sk, targets), ...this.help(unit, sk)] };
  }

  /** Whom a row of "skill_target" means. */
  private aim(unit: Unit, { type, position, number }: Row): Unit[] {
    const enemies = this.alive(3 - unit.side);
    const row = enemies.filter(({ p }) => (position === 1 ? p <= FRONT : position === 2 ? p > FRONT : true));
    const orders: Record<string, (a: Unit, b: Unit) => number> = {
      2: () => this.random() - 0.5, 4: (a, b) => a.anger - b.anger, 5: (a, b) => b.attack - a.attack,
      8: (a, b) => a.now - b.now,
    };
    return (row.length ? row : enemies).toSorted(orders[type] ?? ((a, b) => a.p - b.p)).slice(0, Number(number));
  }

  private strike(unit: Unit, target: Unit, ratio: number): TargetResultVo {
    const isCritical = this.random() < CRITICAL.chance;
    const isBlocked = !isCritical && this.random() < BLOCKED.chance;
    const factor = isCritical ? CRITICAL.factor : isBlocked ? BLOCKED.factor : 1;
    const d = Math.max(1, Math.round(unit.attack * ratio * factor * (1 + SPREAD * (2 * this.random() - 1))));
    unit.dealt += this.hurt(target, d);
    const ca = Math.min(GAIN.hit, FULL - target.anger);
    target.anger += ca;
    return { uid: target.uid, d, ch: isCritical ? 1 : undefined, b: isBlocked ? 1 : undefined, ca };
  }

  private hurt(unit: Unit, damage: number) {
    const lost = Math.min(unit.now, damage);
    unit.now -= lost;
    unit.taken += lost;
    return lost;
  }

  private harm(unit: Unit, skill: number, targets: readonly Unit[]): EffectVo[] {
    const harm = HARM[skill];
    if (!harm) return [];
    const struck = targets.filter(({ now }) => now > 0 && this.random() < HARM_CHANCE);
    return struck.map((target) => give(target, harm.buff, Math.round(unit.attack * (harm.burns ?? 0))));
  }

  private help(unit: Unit, skill: number): EffectVo[] {
    const side = this.alive(unit.side);
    const buff = HELP[skill];
    if (buff) return side.map((friend) => give(friend, buff));
    if (skill !== HEAL.skill) return [];
    const weakest = side.toSorted((a, b) => a.now / a.hp - b.now / b.hp)[0];
    const r = Math.min(weakest.hp - weakest.now, Math.round(unit.attack * HEAL.factor));
    weakest.now += r;
    return [{ pe: { uid: unit.uid, eid: HEAL.effect, ts: [{ uid: weakest.uid, r }] } }];
  }
}

function unitOf(fighter: Fighter, side: number): Unit {
  const { p, hp, now = hp } = fighter;
  return { ...fighter, uid: `${side}_0_${p}`, side, now, anger: 0, dealt: 0, taken: 0, buffs: new Map() };
}

const recordOf = ({ uid, p, hp, now, anger, skin, size }: Unit): ReportUnitVo =>
  ({ uid, p, thp: hp, hp: now, ag: anger, t: 1, md: skin, ms: size });

const total = (units: readonly Unit[], what: 'dealt' | 'taken') => units.reduce((sum, unit) => sum + unit[what], 0);

function give(unit: Unit, bid: number, damage = 0): EffectVo {
  unit.buffs.set(bid, { rounds: BUFF_ROUNDS, damage });
  return { b: { uid: unit.uid, bid, c: BuffCode.added } };
}
