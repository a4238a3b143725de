import type { DungeonBoss } from '../../../src/legion/dungeon/LegionDungeonDefine.ts';
import { setting, table } from '../../tables.ts';
import { amountsOf } from '../bag.ts';
import { totalOf } from '../battle/sides.ts';
import { neighbour, sideOfNeighbour } from '../crowd.ts';
import { DAY, dayOf, dayStart, shared, weekEnd, type World } from '../game.ts';
import { chance, choose, personOf } from '../people.ts';
import { sendMail } from '../social/mail.ts';
import { allLegions, type Legion } from './legions.ts';
import { legionRanking, rolesOf } from './membership.ts';

// How far the legions come in the tower, week by week.

export interface Climb {
  /** All that members have done to bosses, and until when that of the invented ones is in it. */
  damage: number;
  countedTo: number;
  /** Who has beaten which floor. */
  beatenBy: Record<number, string>;
}

/** The first boss, how much more each further one stands, and his place in a fight. */
const BOSS = { hp: 45_000, growth: 1.22 } as const;
export const BOSS_PLACE = 2;
/** What a fight does to a boss, as a multiple of the side's attack. */
const DAMAGE = 8;
/** On Sundays the tower closes so long before midnight, and the ranking is rewarded. */
const CLOSED = DAY / 12;
const MAIL = '军团副本排名奖励';

interface Week {
  endsAt: number;
  isPaid: boolean;
  /** By a command. */
  isShut: boolean;
  /** By legion. */
  of: Record<number, Climb>;
}
const shelf = shared('tower', (): Week => ({ endsAt: 0, isPaid: false, isShut: false, of: {} }));

const floors = () => Object.values(table('legdungeons_fubennpc'));
export const hpOf = (floor: number) => Math.round(BOSS.hp * BOSS.growth ** (floor - 1));
export const freeFights = () => Number(setting('legdungeons_init', 'freeFights'));

/** This week's climbs. Those of a week that is over are rewarded first, whoever looks next. */
function current(world: World) {
  const state = shelf(world);
  const now = world.now();
  if (state.endsAt && !state.isPaid && now >= state.endsAt - CLOSED) {
    state.isPaid = true;
    rewardRanks(world, state);
  }
  if (now >= state.endsAt) Object.assign(state, { endsAt: weekEnd(now), isPaid: false, of: {} });
  return state;
}

export const isOpen = (world: World) => !current(world).isShut && world.now() < current(world).endsAt - CLOSED;
export const shut = (world: World, isShut: boolean) => void (shelf(world).isShut = isShut);

/** The first floor whose boss still stands, and what is left of him; above the last one nobody does. */
export function standing({ damage }: Climb): { floor: number; left: number } {
  let rest = damage;
  for (const { id } of floors()) {
    if (rest < hpOf(id)) return { floor: id, left: hpOf(id) - rest };
    rest -= hpOf(id);
  }
  return { floor: floors().length + 1, left: 0 };
}

/** The legion's way up, with all that invented members have done since somebody last looked. */
export const climbOf = (world: World, legion: Legion): Climb => climbIn(current(world), world, legion);

function climbIn({ endsAt, of }: Week, world: World, legion: Legion): Climb {
  const climb = (of[legion.id] ??= { damage: 0, countedTo: endsAt - 7 * DAY, beatenBy: {} });
  const until = Math.min(world.now(), endsAt - CLOSED);
  if (until <= climb.countedTo) return climb;
  for (const { id } of legion.members) {
    const strikes = neighbour(id) ? strikesBetween(id, climb.countedTo, until) : 0;
    if (strikes) hurt(world, legion, climb, strikes * totalOf(sideOfNeighbour(neighbour(id)!), 'attack') * DAMAGE);
  }
  climb.countedTo = until;
  return climb;
}

/** Invented members use their free fights, each at times of their own. */
function strikesBetween(id: number, from: number, until: number): number {
  let strikes = 0;
  for (let day = dayOf(from); day <= dayOf(until); day++) {
    for (let number = 0; number < freeFights(); number++) {
      const at = dayStart(day + chance(day, id, number, 17));
      if (at > from && at <= until) strikes++;
    }
  }
  return strikes;
}

/** Answers whether a boss has fallen. Without a name it was one of the invented members. */
export function hurt(world: World, { id, members }: Legion, climb: Climb, damage: number, by?: string): boolean {
  const before = standing(climb).floor;
  climb.damage += damage;
  const after = standing(climb).floor;
  const invented = members.filter((one) => neighbour(one.id));
  for (let floor = before; floor < after; floor++) climb.beatenBy[floor] = by ?? personOf(world, choose(invented, floor, id).id)!.name;
  return after > before;
}

/** All bosses that the legion has reached. */
export function bossesOf(climb: Climb): Record<number, DungeonBoss> {
  const { floor, left } = standing(climb);
  return Object.fromEntries(floors().filter(({ id }) => id <= floor).map(({ id }) => [id, {
    id, hpPct: { [BOSS_PLACE]: id < floor ? 0 : left / hpOf(id) }, ...(id < floor && { kn: climb.beatenBy[id] }),
  }]));
}

export const passedBy = (world: World, legion: Legion) => standing(climbOf(world, legion)).floor - 1;
legionRanking(6, (legion, world) => passedBy(world, legion));

/** By the rank of the legion that somebody belongs to when the tower closes, as the ranking shows it. */
function rewardRanks(world: World, week: Week) {
  const ranked = allLegions(world).map((legion) => ({ legion, climb: climbIn(week, world, legion) }))
    .sort((a, b) => standing(b.climb).floor - standing(a.climb).floor);
  for (const [place, { legion, climb }] of ranked.entries()) {
    const row = Object.values(table('legdungeons_fubenrank')).find(({ rank }) => Number(rank.split(',')[1]) > place);
    if (!row || standing(climb).floor === 1) continue;
    const c = `本周的高塔挑战已经结束，你的军团排在第 ${place + 1} 名。`;
    for (const role of rolesOf(world, legion)) sendMail(role, { t: MAIL, c, att: amountsOf(row.rankgift) });
  }
}
