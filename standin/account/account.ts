import type { World } from '../game/World.ts';

/** Answers a POST to the account server: the reply's text, or nothing for an unknown path. */
export function answerAccount(_world: World, _path: string, _body: string): string | undefined {
  return undefined;
}
