import { setting as settingOf, table } from '../../tables.ts';
import { dayEnd, part, type Role, SECOND, type World } from '../game.ts';
import { levels } from '../campaign/levels.ts';

type Name = keyof Tables['fort_init'];

export const Refusal = { notPossible: 1001, notEnough: 1002, usedUp: 1101, claimed: 1203 } as const;
/** The pass level that opens the fort. */
export const OPEN_AT = table('open_system')[15].paper;

export const setting = (name: Name) => String(settingOf('fort_init', name));
/** The first number of a setting. */
export const numberOf = (name: Name) => Number.parseInt(setting(name), 10);
/** "1:15;2:18" as numbers. */
export const pairsOf = (text: string) => text.split(';').map((pair) => pair.split(':').map(Number) as [number, number]);
/** "360,300;120,620": places on the ground of the fort. */
export const placesOf = (name: Name) => setting(name).split(';').map((place) => {
  const [k, v] = place.split(',').map(Number);
  return { k, v };
});

export const isOpen = (role: Role) => levels(role).passed >= OPEN_AT;
export const secondsUntil = (world: World, time: number) => Math.max(0, (time - world.now()) / SECOND);
export const untilMidnight = (world: World) => secondsUntil(world, dayEnd(world.now()));

/** Whose fort the player looks at, whom they have pinned to the top of their list, and whether their panel is pulled open. */
export const sights = part('fortSights', () => ({ visited: 0, top: [] as number[], pulled: 0 }));
