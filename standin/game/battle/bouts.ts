import { on, refuse, type Role, type World } from '../game.ts';
import { fight, type FightOptions } from './fights.ts';
import { sideOfPlayer } from './lineUps.ts';
import { readRules } from './rules.ts';
import type { Side } from './sides.ts';

/** A fight between players as it is kept: its two sides and its dice, which fight it out again in the same way. */
export interface Bout extends Pick<FightOptions, 'dice' | 'style'> {
  sides: readonly [Side, Side];
}

const UNKNOWN = 1001;
const records: ((role: Role, uid: string) => Bout | undefined)[] = [];

export function refight({ sides: [own, enemy], ...options }: Bout) {
  readRules();
  return fight(own, enemy, options);
}

/** Two players fight. `dice` from 0 up to 1 says how lucky they are. */
export function playersFight(world: World, attacker: number, defender: number, dice: number, style: number) {
  const bout: Bout = { sides: [sideOfPlayer(world, attacker), sideOfPlayer(world, defender)], dice, style };
  return { bout, ...refight(bout) };
}

/** Says where a mode keeps its fights, so that players can see them again. */
export const keepsBouts = (find: (role: Role, uid: string) => Bout | undefined) => void records.push(find);

on(3057, (role, { uid }) => {
  const bout = records.map((find) => find(role, uid)).find(Boolean) ?? refuse(UNKNOWN);
  return { fr: refight(bout).fr };
});
