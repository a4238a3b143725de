import { wallTime } from '../../src/engine/loop.ts';
import { reset } from '../../src/engine/testing.ts';
import { furnish } from '../game/game.ts';
import { seasonedWith } from '../game/guide/guide.ts';
import { isVeteran, makeVeteran } from '../game/veteran.ts';
import { World } from '../game/World.ts';
import { type Dice, type Move, plan, tellMove } from './moves.ts';
import { orderAll } from './occasions.ts';
import { type Difference, NOTHING } from './stores.ts';
import { type Fault, OTHER_SERVER, Visit } from './Visit.ts';

export const SERVER = 16;
const VISITS_OF_A_LIFE = 8;
const MINE_WARS = ['own', 'cross'];
/** Time for trying a fault's moves again, with fewer of them each time. */
const SHORTENING_MS = 30_000;
/** Number of differences that show what a fault is about. */
const TOLD = 6;

/** Who plays, and with what past. Veterans bring their own; a recruit is led by the tutorial. */
const PLAYERS: Readonly<Record<string, Record<string, object> | undefined>> = {
  soldier: seasonedWith({ levels: { passed: 100 }, player: { level: 30 }, bag: { 1: '5000', 2: '1000000' } }),
  veteran: undefined,
  recruit: undefined,
};

export interface Options {
  seed: number;
  /** How many moves a visit has. */
  moves: number;
  /** Words of the occasions that the monkey keeps to, parted by commas: an activity's id, a command. */
  about?: string;
  isOver(visits: number): boolean;
  /** Gets the names of all screens that showed. */
  seen?: Set<string>;
  onFault?(report: string): void;
}

/** Always the same numbers for the same seed. */
function diceOf(seed: number): Dice {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** Plays at random until it is over, and answers what went wrong, each with the few moves that lead there. */
export async function playAtRandom({ seed, moves: count, about, isOver, onFault, seen }: Options): Promise<string[]> {
  const reports = new Map<string, string>();
  let saved: string | undefined;
  for (let visits = 0; !isOver(visits); visits++) {
    const life = Math.floor(visits / VISITS_OF_A_LIFE) + seed;
    const player = Object.keys(PLAYERS)[life % Object.keys(PLAYERS).length];
    if (visits % VISITS_OF_A_LIFE === 0) saved = await bornAs(player);
    const number = seed * 10_000 + visits;
    const begin = () => new Visit(saved, diceOf(-number));
    const moves: Move[] = [];
    const visit = begin();
    await visit.play(player, choose(visit, diceOf(number), count, moves, about));
    for (const name of visit.seen) seen?.add(name);
    // windows leave behind what they have asked for
    const faultsOf = ({ faults, differences }: Visit) =>
      [...faults, ...lateFaults(differences.filter(({ there }) => there !== NOTHING), count)];
    for (const fault of faultsOf(visit)) {
      if (reports.has(fault.name)) continue;
      const shows = async (some: readonly Move[]) => {
        const again = await begin().play(player, some, fault.after === count);
        return faultsOf(again).some(({ name }) => name === fault.name);
      };
      const few = await shorten(moves.slice(0, fault.after), shows);
      const report = `${fault.name}\n${fault.details}\nas ${player}, seed ${seed}, visit ${visits}, after\n  ${few.map(tellMove).join('\n  ')}`;
      reports.set(fault.name, report);
      onFault?.(report);
    }
    saved = visit.world.tell();
  }
  return [...reports.values()];
}

/** One for each field of a store. */
function lateFaults(differences: readonly Difference[], after: number): Fault[] {
  const lines = new Map<string, string[]>();
  for (const { way, here, there } of differences) {
    const field = way.split('.', 2).join('.');
    lines.set(field, [...(lines.get(field) ?? []), `${way} is ${here} here, ${there} there`]);
  }
  return [...lines].map(([field, all]) => ({ name: `the client is not up to date: ${field}`, details: all.slice(0, TOLD).join('\n'), after }));
}

/** A world in which the player has their roles. They have been there before: who first comes somewhere changes it for all others. */
export async function bornAs(player: string) {
  const past = PLAYERS[player];
  reset();
  const world = new World({ now: wallTime });
  for (const server of [SERVER, OTHER_SERVER]) {
    const role = world.role(`qv_${player}`, server);
    if (past) furnish(role, structuredClone(past));
    else if (isVeteran(role)) makeVeteran(role);
  }
  const visit = new Visit(world.tell(), diceOf(0));
  for (const war of MINE_WARS) orderAll(visit.world, '/mineWar', JSON.stringify({ war, state: 'open' }));
  await visit.play(player, []);
  for (const war of MINE_WARS) orderAll(visit.world, '/mineWar', JSON.stringify({ war, state: 'calendar' }));
  return visit.world.tell();
}

function* choose(visit: Visit, dice: Dice, count: number, made: Move[], about?: string) {
  while (made.length < count) {
    const move = plan(dice, visit.world, visit.asked, about);
    made.push(move);
    yield move;
  }
}

/** Leaves out as many of the moves as it can while the fault still shows. */
async function shorten(all: readonly Move[], shows: (moves: readonly Move[]) => Promise<boolean>): Promise<readonly Move[]> {
  const end = performance.now() + SHORTENING_MS;
  const isPatient = () => performance.now() < end;
  let moves = all;
  for (let last = 1; last < moves.length && isPatient(); last *= 4) {
    if (await shows(moves.slice(-last))) moves = moves.slice(-last);
  }
  for (let size = Math.ceil(moves.length / 2); size && isPatient(); size = size > 1 ? Math.ceil(size / 2) : 0) {
    for (let from = 0; from < moves.length && isPatient();) {
      const fewer = moves.toSpliced(from, size);
      if (await shows(fewer)) moves = fewer;
      else from += size;
    }
  }
  return moves;
}
