import type { Role, World } from './World.ts';

type Command = (world: World, body: any) => unknown;

const commands = new Map<string, Command>();

/** `POST /name` of the running process does this, with the request's JSON. */
export function command(name: string, run: Command) {
  commands.set(name, run);
}

/** Runs the command of a path, if there is one, and answers with its text. */
export function runCommand(world: World, path: string, body: string) {
  const run = commands.get(path.slice(1));
  if (!run) return undefined;
  const answer = run(world, JSON.parse(body || '{}'));
  world.changed();
  return JSON.stringify(answer ?? {});
}

/** Who is meant by a command: `{ "player": "anna" }`, or everybody who is playing. */
export const meant = (world: World, { player }: { player?: string }): Role[] =>
  world.playing().filter(({ uid }) => !player || uid === `qv_${player}`);
