import { table } from '../tables.ts';
import { on, part, refuse, type Role } from './game.ts';

const PERMANENT = -1;
const NOT_POSSIBLE = 1001;

/** How the role looks: what it wears and owns, by kind, and the ids that are no longer marked as new. */
export const appearance = part('appearance', () => ({
  so: {} as Record<number, number>,
  /** When each runs out; -1 never does. */
  owned: {} as Record<number, Record<number, number>>,
  hr: [] as number[],
}));

/** The remaining times in ms; what has run out is gone. */
export function ownedLooks(role: Role) {
  const { owned, so } = appearance(role);
  const now = role.world.now();
  for (const [kind, ends] of Object.entries(owned)) {
    for (const [id, end] of Object.entries(ends)) {
      if (end === PERMANENT || end > now) continue;
      delete ends[Number(id)];
      if (so[Number(kind)] === Number(id)) delete so[Number(kind)];
    }
  }
  const left = (end: number) => (end === PERMANENT ? PERMANENT : end - now);
  return Object.fromEntries(Object.entries(owned).map(([kind, ends]) =>
    [kind, Object.fromEntries(Object.entries(ends).map(([id, end]) => [id, left(end)]))]));
}

on(2018, (role, { ty, id }) => {
  if (!table('skin_base')[id]) refuse(NOT_POSSIBLE);
  (appearance(role).owned[ty] ??= {})[id] = PERMANENT;
  return { ty, id, cd: PERMANENT };
});

on(2019, (role, { ty, id }) => {
  const { so, owned } = appearance(role);
  if (!owned[ty]?.[id]) refuse(NOT_POSSIBLE);
  so[ty] = id;
  return { so };
});

on(2020, (role) => ({ aps: ownedLooks(role) }));

on(2021, (role, { ty }) => {
  const { so } = appearance(role);
  delete so[ty];
  return { so };
});

on(2022, (role, { id }) => {
  const { hr } = appearance(role);
  if (!hr.includes(id)) hr.push(id);
  return { hr };
});
