import { table } from '../../tables.ts';
import { part, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';

export const PERMANENT = -1;
export const Kind = { title: 1, head: 2, skin: 4, weapon: 5, fashion: 6, bubble: 7 } as const;

/** Everybody begins with them. */
const FIRST_HEAD = 103001;
const FIRST_FIGURE = 100001;

/** The tables of what can be owned. */
export const LOOKS = {
  [Kind.title]: 'avatar_title', [Kind.weapon]: 'avatar_weaponskin', [Kind.fashion]: 'avatar_fashion', [Kind.bubble]: 'avatar_bubble',
} as const;

/** What costs nothing is everybody's. */
const standard = (): Record<number, Record<number, number>> => Object.fromEntries(Object.entries(LOOKS).map(([kind, name]) => (
  [kind, Object.fromEntries(Object.values(table(name)).flatMap(({ id, open }) => (open ? [] : [[id, PERMANENT]])))]
)));

const heads = () => Object.keys(table('avatar_head')).map(Number);

/** How the role looks: what it wears and owns, by kind, and the ids that are no longer marked as new. */
export const appearance = part('appearance', () => ({
  so: {} as Record<number, number>,
  /** Whom the player has chosen to be: what shows without a fashion. */
  figure: FIRST_FIGURE,
  /** When each runs out; -1 never does. */
  owned: standard(),
  // heads that everybody has, or that come with a hero, are no news
  hr: heads(),
}));

veteran('appearance', () => {
  const owned = standard();
  for (const [kind, id] of [[Kind.title, 1002], [Kind.title, 1004], [Kind.weapon, 3003], [Kind.fashion, 6004]]) owned[kind][id] = PERMANENT;
  return {
    so: { [Kind.title]: 1004, [Kind.head]: 103004, [Kind.weapon]: 3003, [Kind.fashion]: 6004, [Kind.skin]: 100004 },
    owned, hr: heads(),
  };
});

/** The portrait that others see. */
export const portraitOf = (role: Role): number => appearance(role).so[Kind.head] ?? FIRST_HEAD;
export const figureOf = (role: Role): number => appearance(role).so[Kind.skin] ?? FIRST_FIGURE;

/** The remaining times in ms; what has run out is gone. */
export function ownedLooks(role: Role) {
  const { owned, so, figure } = appearance(role);
  const now = role.world.now();
  for (const [kind, ends] of Object.entries(owned)) {
    for (const [id, end] of Object.entries(ends)) {
      if (end === PERMANENT || end > now) continue;
      delete ends[Number(id)];
      if (so[Number(kind)] === Number(id)) takeOff(so, Number(kind), figure);
    }
  }
  const left = (end: number) => (end === PERMANENT ? PERMANENT : end - now);
  return Object.fromEntries(Object.entries(owned).map(([kind, ends]) =>
    [kind, Object.fromEntries(Object.entries(ends).map(([id, end]) => [id, left(end)]))]));
}

/** With a fashion the whole figure changes: below it is whom the player has chosen. */
export function takeOff(so: Record<number, number>, kind: number, figure: number) {
  delete so[kind];
  if (kind === Kind.fashion) so[Kind.skin] = figure;
}
