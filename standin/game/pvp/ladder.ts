import { isWithin } from '../../../src/core/tables/ranges.ts';
import { table } from '../../tables.ts';
import { amountsOf } from '../bag.ts';
import { neighbour, neighbours } from '../crowd.ts';
import { DAY, dayOf, type Role, shared, type World } from '../game.ts';
import { chance } from '../people.ts';
import { sendMail } from '../social/mail.ts';

/** Something happens on the ladder each ten minutes; who comes back after a long time finds the last week. */
const STEP = 600_000;
const LONGEST = 7 * DAY;
/** Invented players who try to climb in a step, and how often one of them tries it against each who really plays. */
const CLIMBERS = 3;
const CHALLENGED = 1 / 20;
/** How much a day's form adds to an invented player's power, or takes from it. */
const FORM = 0.12;
const REWARD_MAIL = 31;

/** The arena's places, the first one first: ids of invented players and of those who really play. */
const ladder = shared('arena', (world) => ({ places: neighbours().map(({ id }) => id), at: world.now() }));

export const placeOf = (world: World, id: number): number => ladder(world).places.indexOf(id) + 1;
export const holderOf = (world: World, place: number): number | undefined => ladder(world).places[place - 1];
export const lastPlace = (world: World): number => ladder(world).places.length;

/** Whoever beats somebody above them takes that place. */
export function swap(world: World, a: number, b: number) {
  const { places } = ladder(world);
  const [at, to] = [places.indexOf(a), places.indexOf(b)];
  [places[at], places[to]] = [b, a];
}

/** Puts a role on a place; all below it move down. */
export function enter(world: World, id: number, place = lastPlace(world) + 1) {
  const data = ladder(world);
  data.places = data.places.filter((one) => one !== id);
  data.places.splice(place - 1, 0, id);
}

/** How far up others can be challenged from a place: each step is so many places. */
export const reachOf = (place: number) => Math.max(1, Math.floor(place / 12));

/**
 * Lets the time pass on the ladder that has gone by since anybody looked: invented players climb, some of them
 * challenge those who really play, and each midnight pays all places. Answers whether there was any.
 */
export function letClimb(world: World, challenge: (attacker: number, role: Role, time: number) => void): boolean {
  const data = ladder(world);
  const now = world.now();
  data.at = Math.max(data.at, now - LONGEST);
  const begun = data.at;
  while (data.at + STEP <= now) {
    const isNewDay = dayOf(data.at) !== dayOf(data.at + STEP);
    data.at += STEP;
    if (isNewDay) payPlaces(world);
    climb(world, data.at, challenge);
  }
  return data.at !== begun;
}

function climb(world: World, time: number, challenge: (attacker: number, role: Role, time: number) => void) {
  const { places } = ladder(world);
  const form = (id: number) => neighbour(id)!.power * (1 + FORM * (2 * chance(id, dayOf(time)) - 1));
  for (let i = 0; i < CLIMBERS; i++) {
    const place = 2 + Math.floor(chance(time / STEP, i, 1) * (places.length - 1));
    const above = Math.max(1, place - 1 - Math.floor(chance(time / STEP, i, 2) * 3 * reachOf(place)));
    const [attacker, target] = [places[place - 1], places[above - 1]];
    if (neighbour(attacker) && neighbour(target) && form(attacker) > form(target)) swap(world, attacker, target);
  }
  for (const id of places.filter((one) => !neighbour(one))) {
    const role = world.find(id);
    if (!role || chance(time / STEP, id, 3) >= CHALLENGED) continue;
    const place = placeOf(world, id);
    const below = place + 1 + Math.floor(chance(time / STEP, id, 4) * 3 * reachOf(place));
    const attacker = holderOf(world, below);
    if (attacker && neighbour(attacker)) challenge(attacker, role, time);
  }
}

/** The row of "arena_rank" whose band of places holds one. */
const bandOf = (place: number) => Object.values(table('arena_rank')).find(({ ranks }) => isWithin(place, ranks))!;

/** Sends everybody who really plays what their place is worth. */
export function payPlaces(world: World) {
  for (const [index, id] of ladder(world).places.entries()) {
    const role = neighbour(id) ? undefined : world.find(id);
    if (role) sendMail(role, { tid: REWARD_MAIL, fi: [String(index + 1)], att: amountsOf(bandOf(index + 1).rankgift) });
  }
}
