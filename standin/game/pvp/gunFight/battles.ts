import type {
  GunFightBattleRecord, GunFightEventRecord, GunFightMvp, GunFightRankRecord,
} from '../../../../src/pvp/gunFight/GunFightRecord.ts';
import { setting } from '../../../tables.ts';
import { isRetired, neighbours } from '../../crowd.ts';
import { DAY, dayOf, dayStart, HOUR, MINUTE, type Role, shared, type World } from '../../game.ts';
import { chance } from '../../people.ts';

/** Values of `GunFightState`. */
export const Phase = { notStart: 0, prepare: 1, open: 2, close: 3 } as const;

/** How somebody stands in a battle. */
export interface Soldier {
  camp: number;
  /** 0: rests. */
  lane: number;
  /** 0: waits to step on the lane. */
  cell: number;
  /** From 0 to 1. */
  hp: number;
  kills: number;
  /** Since the last fall. */
  streak: number;
  score: number;
  /** When they may join a lane. */
  freeAt: number;
  /** Has come through, and leaves the lane then. */
  leavesAt: number;
  /** Row of "qhjd_randonevent". */
  effect: number;
  claimed: number[];
}

export interface Outcome {
  winner: number;
  scores: GunFightRankRecord[];
  kills: GunFightRankRecord[];
  mvp?: GunFightMvp;
}

export interface Battle {
  number: number;
  phase: number;
  since: number;
  ends: number;
  /** How far it was played. */
  livedTo: number;
  morale: Record<number, number>;
  soldiers: Record<number, Soldier>;
  /** Who waits for each lane of each camp, as "camp:lane". */
  waiting: Record<string, number[]>;
  /** The last fights, the newest first, each with its two players. */
  fights: (GunFightBattleRecord & { ids: readonly [number, number] })[];
  supplies: GunFightEventRecord[];
  suppliedAt: number;
  saidAt: number;
  last?: Outcome;
}

const BEGINS = 19 * HOUR;
const LASTS = { prepare: 5 * MINUTE, open: 20 * MINUTE } as const;
/** Of the invented players. */
const TAKE_PART = 0.4;

/** Each evening has a battle: when a phase ends that begins now. */
export function endOf(phase: number, now: number): number {
  const day = dayStart(dayOf(now));
  if (phase === Phase.prepare) return now + LASTS.prepare;
  if (phase === Phase.open) return now + LASTS.open;
  if (phase === Phase.close) return day + DAY;
  return now < day + BEGINS ? day + BEGINS : day + DAY + BEGINS;
}

export const battleOf = shared('gunFight', (world): Battle => ({ ...newBattle(1), since: world.now(), ends: endOf(Phase.notStart, world.now()) }));

/** Camps that a command has chosen for players. */
export const chosenCamps = shared('gunFightCamps', () => ({}) as Record<number, number>);
export const campOf = (world: World, id: number) => chosenCamps(world)[id] ?? 1 + (id % 2);

export function newBattle(number: number): Battle {
  const whole = Number(setting('qhjd_init', 'initMorale'));
  return {
    number, phase: Phase.notStart, since: 0, ends: 0, livedTo: 0, morale: { 1: whole, 2: whole }, soldiers: {}, waiting: {}, fights: [], supplies: [],
    suppliedAt: 0, saidAt: 0,
  };
}

/** Invented players who come to a battle. */
export const troopsOf = (number: number) => neighbours().filter((one) => !isRetired(one) && chance(one.id, number, 31) < TAKE_PART);

const looking = new WeakSet<Role>();

/** Whoever has the map before them hears of all that happens there. */
export const looks = (role: Role, isLooking: boolean) => void (isLooking ? looking.add(role) : looking.delete(role));
export const lookers = (world: World) => world.playing().filter((role) => looking.has(role));
