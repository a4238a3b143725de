import type { Role, World } from './World.ts';

type Command = (world: World, body: any) => unknown;

export const commands = new Map<string, Command>();

/** `POST /name` of the running process does this, with the request's JSON. */
export function command(name: string, run: Command) {
  commands.set(name, run);
}

/** Who is meant by a command: `{ "player": "anna" }`, or everybody who is playing. */
export const meant = (world: World, { player }: { player?: string }): Role[] =>
  world.playing().filter(({ uid }) => !player || uid === `qv_${player}`);
