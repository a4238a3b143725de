/*
 * Raises the player's level for coins and the commander's degree for what its row asks, and turns
 * both into attributes. The two take turns: a degree caps the level, and the next degree opens
 * only at that cap. Only the degree is kept here; the level is read from and written to the
 * player.
 */
import { table } from '../../tables.ts';
import { roleSource } from '../attributes.ts';
import { amountsOf, pay } from '../bag.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged } from './heroes.ts';
import { player, setLevel } from '../player.ts';
import { veteran } from '../veteran.ts';

const MODIFIED = 4 as const;
const GOLD = 2;
const AT_TOP = 1302;

/** The commander's degree; his level is the player's. */
const commander = part('commander', () => ({ adv: 0 }));
veteran('commander', () => ({ adv: 3 }));

export const commanderOf = (role: Role) => ({ lv: player(role).level, adv: commander(role).adv });

/**
 * The lower of the degree's own limit and the number of rows in "hero_level".
 */
const capOf = (role: Role) => Math.min(Number(table('avatar_advance')[commander(role).adv].level), Object.keys(table('hero_level')).length);

// he leads by example
roleSource(67, (role) => {
  const { lv, adv } = commanderOf(role);
  const all: Record<number, number> = {};
  const rows = [
    ...Object.entries(table('avatar_level')).filter(([level]) => Number(level) <= lv),
    ...Object.entries(table('avatar_advance')).filter(([degree]) => Number(degree) <= adv),
  ];
  // Rows add up: at level 3 those of levels 1, 2 and 3 all count.
  for (const [, { attribute }] of rows) for (const { k, v } of amountsOf(attribute)) all[k] = (all[k] ?? 0) + Number(v);
  return { all };
});

function raise(role: Role, levels: number) {
  const { level } = player(role);
  // At least one whole level, at most up to the cap: from 10, asking for 5 under a cap of 12 gives
  // 12, and rows 11 and 12 are paid.
  const to = Math.min(level + Math.max(1, Math.floor(levels)), capOf(role));
  if (to <= level) refuse(AT_TOP);
  let coins = 0;
  for (let next = level + 1; next <= to; next++) coins += Number(table('avatar_level')[next].coin);
  pay(role, [{ k: GOLD, v: coins }]);
  setLevel(role, to);
  attributesChanged(role);
  return { ah: { o: MODIFIED, v: commanderOf(role) } };
}

on(3457, (role) => raise(role, 1));
on(3461, (role, { lv }) => raise(role, lv));

on(3458, (role) => {
  const data = commander(role);
  const next = table('avatar_advance')[data.adv + 1] ?? refuse(AT_TOP);
  if (player(role).level < capOf(role)) refuse(AT_TOP);
  pay(role, amountsOf(next.spend));
  data.adv++;
  attributesChanged(role);
  return { ah: { o: MODIFIED, v: commanderOf(role) } };
});
