/*
 * Lets a role buy looks, wear them and take them off, and makes what is owned strengthen all
 * heroes. Ownership is kept by kind and id in owned, what is worn by kind in so, both in the
 * appearance state. Buying ends in own, which writes the entry and calls attributesChanged, and
 * the source below sums over those entries.
 */
import { type Row, table } from '../../tables.ts';
import { appearance, Kind, LOOKS, ownedLooks, PERMANENT, takeOff } from './appearance.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { amountsOf, pay } from '../bag.ts';
import { tell } from '../events.ts';
import { on, refuse, type Role } from '../game.ts';
import { attributesChanged, heroes } from './heroes.ts';

const NOT_POSSIBLE = 1001;
const TABLES: Record<number, string | undefined> = LOOKS;
const HEROS_HEAD = 2;
/** What the commander is seen with in battle. */
const WORN: readonly number[] = [Kind.head, Kind.weapon, Kind.fashion];

/**
 * Refuses a kind without a table as well as an id without a row, so callers can read the columns
 * directly.
 */
const rowOf = (kind: number, id: number): Row => table(TABLES[kind] ?? refuse(NOT_POSSIBLE))[id] ?? refuse(NOT_POSSIBLE);

/** Heads are everybody's, a hero's, or owned like other things. */
function canWearHead(role: Role, id: number) {
  const { open, opentype } = table('avatar_head')[id] ?? refuse(NOT_POSSIBLE);
  // An empty open column means that everybody can wear the head.
  if (!open) return true;
  if (opentype === HEROS_HEAD) return heroes(role).list.some((hero) => hero.id === Number(amountsOf(open)[0].k));
  return Boolean(appearance(role).owned[Kind.head]?.[id]);
}

/** Something to wear that isn't paid for: an achievement's title. */
export function own(role: Role, kind: number, id: number) {
  (appearance(role).owned[kind] ??= {})[id] = PERMANENT;
  attributesChanged(role);
}

// what is owned makes every hero stronger
roleSource(66, (role) => {
  const all: Attributes = {};
  for (const [kind, ends] of Object.entries(appearance(role).owned)) {
    // A kind that has no table is skipped here, as rowOf would refuse and end the whole sum.
    for (const id of TABLES[Number(kind)] ? Object.keys(ends) : []) {
      for (const { k, v } of amountsOf(rowOf(Number(kind), Number(id)).additionalattributes)) all[k] = (all[k] ?? 0) + Number(v);
    }
  }
  return { all };
});

on(2018, (role, { ty, id }) => {
  const { owned } = appearance(role);
  if (owned[ty]?.[id]) refuse(NOT_POSSIBLE);
  // The row is looked up before paying, so an unknown id costs nothing.
  pay(role, amountsOf(rowOf(ty, id).open));
  own(role, ty, id);
  return { ty, id, cd: PERMANENT };
});

on(2019, (role, { ty, id }) => {
  const { so, owned } = appearance(role);
  // Heads go by their own rule, because free ones and those of heroes need no entry in owned.
  if (!(ty === Kind.head ? canWearHead(role, id) : owned[ty]?.[id])) refuse(NOT_POSSIBLE);
  so[ty] = id;
  // A fashion brings its own model, so the skin has to follow it.
  if (ty === Kind.fashion) so[Kind.skin] = Number(rowOf(ty, id).modelres);
  if (WORN.includes(ty)) tell(role, 'formationChanged', {});
  return { so };
});

on(2020, (role) => ({ aps: ownedLooks(role) }));

on(2021, (role, { ty }) => {
  const { so, figure } = appearance(role);
  takeOff(so, ty, figure);
  if (WORN.includes(ty)) tell(role, 'formationChanged', {});
  return { so };
});

on(2022, (role, { id }) => {
  const { hr } = appearance(role);
  if (!hr.includes(id)) hr.push(id);
  return { hr };
});
