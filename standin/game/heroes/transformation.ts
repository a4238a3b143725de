/*
 * Keeps, for each role, the transformation level of its heroes and the option picked at each tier,
 * and turns both into hero attributes. The request handlers check the hero and the tables, take
 * payment where there is a cost, write the state and then call attributesChanged. The source
 * registered with heroSource reads the same state back and sums it, so a new way of changing
 * levels or choices has to make that call too.
 */
import { setting, table } from '../../tables.ts';
import { type Attributes, heroSource } from '../attributes.ts';
import { amountOf, amountsOf, pay } from '../bag.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged, heroes } from './heroes.ts';
import { veteran } from '../veteran.ts';

const NOT_POSSIBLE = 1001;
const SYSTEM = 99;

export const transformation = part('transformation', () => ({
  levels: {} as Record<number, number>,
  /** By hero, by tier: the option. */
  choices: {} as Record<number, Record<number, number>>,
}));

const rowOf = (id: number) => table('hero_transform')[id] ?? refuse(NOT_POSSIBLE);
const heroOf = (role: Role, id: number) => heroes(role).list.find((hero) => hero.id === id) ?? refuse(NOT_POSSIBLE);
/** "1:9101;2:9102,9103": the options of a tier. */
const optionsOf = (id: number, tier: number) => String(rowOf(id).transformtalent).split(';')[tier - 1]?.split(':')[1].split(',') ?? [];
const levelOf = (role: Role, id: number) => transformation(role).levels[id] ?? 0;

heroSource(SYSTEM, (role, { id }) => {
  const sum: Attributes = {};
  const add = (list: unknown) => {
    for (const { k, v } of amountsOf(list)) sum[k] = (sum[k] ?? 0) + Number(v);
  };
  // Counts down from the level reached to 1, so the levels add up: level 3 adds rows 3, 2 and 1.
  for (let level = levelOf(role, id); level > 0; level--) add(table('hero_trasformlevel')[level].levelattr);
  for (const [tier, index] of Object.entries(transformation(role).choices[id] ?? {})) {
    // A choice is stored as a place in the tier's options, not as a talent: with
    // "1:9101;2:9102,9103", tier 2 and index 1 give 9103.
    add(table('hero_talent')[Number(optionsOf(id, Number(tier))[index])].attribute);
  }
  return sum;
});

on(3465, (role) => {
  const { levels, choices } = transformation(role);
  return { hlt: choices, tlv: levels };
});

on(3466, (role, { hid, layer, idx }) => {
  heroOf(role, hid);
  const needed = amountsOf(setting('hero_init', 'transformLv'))[layer - 1];
  const chosen = (transformation(role).choices[hid] ??= {});
  // Asking for the same option again passes; a different one is refused until 3468 has emptied the
  // choices.
  const isOther = chosen[layer] !== undefined && chosen[layer] !== idx;
  if (!needed || levelOf(role, hid) < Number(needed.v) || !optionsOf(hid, layer)[idx] || isOther) refuse(NOT_POSSIBLE);
  if (layer > 1 && chosen[layer - 1] === undefined) refuse(NOT_POSSIBLE);
  chosen[layer] = idx;
  attributesChanged(role, [hid]);
  return { hid, tra: chosen };
});

on(3467, (role, { hid }) => {
  const level = levelOf(role, hid);
  if (heroOf(role, hid).star !== Number(setting('hero_init', 'transformStar')) || level >= Number(rowOf(hid).trasformlevel)) refuse(NOT_POSSIBLE);
  // The row of the present level holds the price of the next: going from 0 to 1 pays by row 0.
  const { cost, patchnum } = table('hero_trasformlevel')[level];
  const { quality, fragment } = table('hero_base')[hid];
  // Keeps the entry for the hero's quality and swaps its key for the hero's fragment: quality 4
  // with "3:10;4:20" costs 20 fragments.
  const own = amountsOf(patchnum).filter(({ k }) => k === Number(quality)).map(({ v }) => ({ k: Number(fragment), v }));
  pay(role, [amountsOf(cost)[0], ...own]);
  transformation(role).levels[hid] = level + 1;
  attributesChanged(role, [hid]);
  return { hid, lv: level + 1 };
});

on(3468, (role, { hid }) => {
  heroOf(role, hid);
  // Tier 1 has to be chosen before the others, so without it there is nothing to reset.
  if (transformation(role).choices[hid]?.[1] === undefined) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(String(setting('hero_init', 'transformReset')))]);
  transformation(role).choices[hid] = {};
  attributesChanged(role, [hid]);
  return { hid, tra: {} };
});

veteran('transformation', () => ({
  levels: { 21007: 17, 24003: 6, 22005: 2 },
  choices: { 21007: { 1: 0, 2: 1, 3: 0 }, 24003: { 1: 0 } },
}));
