import type { Defenders, LegionWarEnemyRecord, LegionWarEventRecord } from '../../../../src/legion/war/LegionWarRecord.ts';
import { type Role, shared, type World } from '../../game.ts';
import type { Legion } from '../legions.ts';
import { endOf, hours, Phase, weekdayOf } from './calendar.ts';

/** How a member stands in a war. */
export interface Fighter {
  score: number;
  x: number;
  y: number;
  /** Free revivals left, revivals bought. */
  free: number;
  bought: number;
  isDown: boolean;
  tired: number;
  /** When they were last a little less tired, when they can strike again, and what an invented one waits for. */
  restedAt: number;
  strikesAt: number;
  until: number;
  /** When a player was last connected. */
  seenAt?: number;
}

/** Something special on the land. It stays a moment after it is decided. */
export interface Happening extends Required<Pick<LegionWarEventRecord, 'eid' | 'x' | 'y' | 'hp' | 'dcn' | 'dtn' | 'ac'>> {
  ends: number;
  leaves: number;
}

/** The war of one legion, from signing up to the rewards. */
export interface War {
  legion: number;
  phase: number;
  since: number;
  ends: number;
  /** Day of the week and hour of the fight. */
  weekday: number;
  hour: number;
  /** Grows with each war. */
  number: number;
  signed: number[];
  /** Who has looked at the result. */
  informed?: number[];
  target: number;
  /** What beating the target adds to the rewards. */
  bonus: number;
  fighters: Record<number, Fighter>;
  /** Who is on the land; those who really play leave it when they do something else. */
  there: number[];
  building: number;
  hp: number;
  left: Defenders;
  total: Defenders;
  taken: number;
  standing: Record<number, LegionWarEnemyRecord>;
  happening?: Happening;
  happened: number;
  happensAt: number;
  /** How far the fight was played. */
  livedTo: number;
}

/** Legions by their ids. */
export interface PastWar {
  attacker: number;
  defender: number;
  isWon: boolean;
  at: number;
}

const wars = shared('legionWars', () => ({ list: {} as Record<number, War>, past: [] as PastWar[], victories: {} as Record<number, number> }));

export const pastWars = (world: World) => wars(world).past;
export const victories = (world: World) => wars(world).victories;

export function warOf(world: World, { id }: Legion): War {
  const { list } = wars(world);
  list[id] ??= { ...newWar(id, 1, hours()[1]), ...joining(world, hours()[1]) };
  return list[id];
}

/** Who signs up now fights at the next date. */
function joining(world: World, hour: number) {
  const now = world.now();
  const ends = endOf(Phase.join, now, hour);
  return { phase: Phase.join, since: now, ends, weekday: weekdayOf(ends) };
}

export function newWar(legion: number, number: number, hour: number): War {
  return {
    legion, phase: Phase.join, since: 0, ends: 0, weekday: 0, hour, number, signed: [], informed: [], target: 0, bonus: 0, fighters: {}, there: [],
    building: 0, hp: 0, left: {}, total: {}, taken: 0, standing: {}, happened: 0, happensAt: 0, livedTo: 0,
  };
}

const looking = new WeakSet<Role>();

/** Whoever has the war's window or its land before them hears of all that changes. */
export const looks = (role: Role, isLooking: boolean) => void (isLooking ? looking.add(role) : looking.delete(role));
export const isLooking = (role: Role) => looking.has(role) && role.world.playing().includes(role);

export const sumOf = (defenders: Defenders) => Object.values(defenders).reduce((sum, count) => sum + count, 0);
