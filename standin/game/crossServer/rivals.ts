import { table } from '../../tables.ts';
import { type Neighbour, neighbours } from '../crowd.ts';
import { levels } from '../campaign/levels.ts';
import type { Role } from '../game.ts';

const openAt = (system: number) => table('open_system')[system].paper;
export const isOpenTo = (role: Role, system: number) => levels(role).passed >= openAt(system);

const known = new Map<number, readonly Neighbour[]>();

/** The invented players for whom a system is open: the busier, the more often they are among them. */
export function rivals(system: number): readonly Neighbour[] {
  const all = known.get(system) ?? neighbours().filter(({ passed }) => passed >= openAt(system))
    .flatMap((one) => Array.from({ length: 1 + Math.floor(one.zeal * 5) }, () => one));
  known.set(system, all);
  return all;
}
