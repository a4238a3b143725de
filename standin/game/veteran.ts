import { furnish } from './game.ts';
import type { Role } from './World.ts';

type Past = (role: Role) => object;

const pasts = new Map<string, Past>();

/**
 * What a part of a role holds after months of play, told beside the part itself. Whoever plays as "veteran"
 * begins with it, so every screen can be looked at with its lists full.
 */
export function veteran(part: string, past: Past) {
  pasts.set(part, past);
}

export const isVeteran = ({ uid }: Role) => /_veteran\d*$/.test(uid);

/** In the order of the parts' files: later ones may read earlier ones. */
export function makeVeteran(role: Role) {
  for (const [part, past] of pasts) furnish(role, { [part]: past(role) });
}
