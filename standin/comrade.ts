import { furnish, handlers } from './game/game.ts';
import type { GameSession } from './game/GameSession.ts';
import type { World } from './game/World.ts';

/** Another player who plays without a client: what they ask for, and the pushes to them of some opcodes. */
export function comrade(world: World, uid: string, parts: Record<string, object>, opcodes: readonly number[]) {
  const role = world.role(uid, 1);
  furnish(role, parts);
  const heard: any[] = [];
  const push = (code: number, body: object) => void (opcodes.includes(code) && heard.push(body));
  world.sessions.add({ role, push } as unknown as GameSession);
  return { role, heard, ask: (code: number, body: object = {}): any => handlers.get(code)!(role, body) };
}
