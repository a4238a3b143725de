/*
 * Keeps each role's arms, keyed by template id, and turns them into attributes and income factors.
 * Requests activate, raise or reset an arm, paying through the bag, and then report
 * attributesChanged, because the source near the end works its totals out anew from the list. The
 * checks rely on refuse not returning, so they stand before any payment and before the first
 * change to the list.
 */
import BigNumber from 'bignumber.js';
import type { ArmsActivateKind } from '../../../src/growth/arms/armsKinds.ts';
import type { ArmsVo } from '../../../src/growth/arms/ArmsModel.ts';
import { setting, table } from '../../tables.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { amountOf, grant, pay } from '../bag.ts';
import { when } from '../events.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged } from '../heroes/heroes.ts';
import { veteran } from '../veteran.ts';

const SYSTEM = 7;
const NOT_POSSIBLE = 1001;
const Operation = { add: 1, mod: 4 } as const;
const FORT = [1, 2, 3] as const satisfies readonly ArmsActivateKind[];
/** Its parts lie there when the armoury opens, so that there is something to activate. */
const FIRST = 44001;
/** A reset leaves the first star. */
const LEFT = 1;

const arms = part('arms', () => ({ list: {} as Record<number, ArmsVo> }));
const rowOf = (id: number) => table('armament_armamentconf')[id] ?? refuse(NOT_POSSIBLE);
/**
 * Entry n is the price of reaching sr n, so entry 0 is the activation itself.
 */
const costsOf = (id: number) => String(rowOf(id).cost).split(',').map(Number);

when('levelPassed', (role, { level }) => {
  if (level === table('open_system')[SYSTEM].paper) grant(role, [{ k: Number(rowOf(FIRST).patchid), v: costsOf(FIRST)[0] }]);
});

/** What an arm gives with its stars. */
function valueOf({ id, sr }: ArmsVo) {
  // Only the first group of parm counts: with 100,20 and sr 3 the value is 100 + 3 × 20 = 160.
  const [base, step] = String(rowOf(id).parm).split(';')[0].split(',');
  return BigNumber(step).times(sr).plus(base);
}

/**
 * Decimals are summed as BigNumber and become a plain number only at the end, which avoids
 * rounding drift. No matching arm gives 0.
 */
const sumOf = (role: Role, column: 'attr' | 'afs', kind: number) => Object.values(arms(role).list)
  .filter(({ id }) => Number(rowOf(id)[column]) === kind)
  .reduce((sum, arm) => sum.plus(valueOf(arm)), BigNumber(0)).toNumber();

/** What arms add to the fort's income and rewards, by kind. */
export const factorsOf = (role: Role) =>
  Object.fromEntries(FORT.map((kind) => [kind, sumOf(role, 'afs', kind)])) as Record<ArmsActivateKind, number>;

on(4461, (role) => ({ as: arms(role).list, afs: factorsOf(role) }));

/** The first payment activates an arm, each further one brings a star. */
on(4462, (role, { tid }) => {
  const { list } = arms(role);
  const held = list[tid];
  const { patchid, starmax } = rowOf(tid);
  if (held && held.sr >= Number(starmax)) refuse(NOT_POSSIBLE);
  // An arm held at sr 2 pays entry 3 and ends at sr 3.
  pay(role, [{ k: Number(patchid), v: costsOf(tid)[held ? held.sr + 1 : 0] }]);
  list[tid] = { id: tid, sr: held ? held.sr + 1 : 0 };
  attributesChanged(role);
  return { ua: { o: held ? Operation.mod : Operation.add, v: list[tid] }, afs: factorsOf(role) };
});

/** Gives back what the stars after the first have cost, as boxes of the same quality. */
on(4463, (role, { tid }) => {
  const held = arms(role).list[tid] ?? refuse(NOT_POSSIBLE);
  const { quality } = rowOf(tid);
  // A rule reads quality, least sr, price, box. The first one that fits wins, so their order in
  // the setting matters.
  const rule = String(setting('armament_init', 'resetQuality')).split(';').map((text) => text.split(','))
    .find(([of, least]) => Number(of) === Number(quality) && held.sr >= Number(least));
  const isBarred = String(setting('armament_init', 'noReset')).split(';').includes(String(tid));
  if (!rule || isBarred) return refuse(NOT_POSSIBLE);
  pay(role, [amountOf(rule[2])]);
  // From sr 4 this adds up entries 2, 3 and 4. It has to run before sr is set back, since it reads
  // the old value.
  const ob = grant(role, [{ k: Number(rule[3]), v: costsOf(tid).slice(LEFT + 1, held.sr + 1).reduce((sum, count) => sum + count, 0) }]);
  held.sr = LEFT;
  attributesChanged(role);
  return { ua: { o: Operation.mod, v: held }, afs: factorsOf(role), ob };
});

roleSource(SYSTEM, (role) => {
  const all: Attributes = {};
  for (const { id } of Object.values(arms(role).list)) {
    const attribute = Number(rowOf(id).attr);
    // sumOf already covers all arms with this attribute, so it is worked out once; adding it for
    // each arm would count it repeatedly.
    if (attribute) all[attribute] ??= sumOf(role, 'attr', attribute);
  }
  return { all };
});

veteran('arms', () => {
  const stars = {
    44001: 5, 44002: 5, 44003: 4, 44004: 5, 44005: 3, 44006: 5, 44007: 2, 44008: 5, 45001: 5, 45002: 3, 45003: 1, 45004: 0, 45006: 4,
    45007: 2, 45008: 3, 46001: 10, 46002: 4, 46004: 0, 46006: 6, 46008: 2, 47001: 7, 47002: 0, 47006: 1,
  };
  return { list: Object.fromEntries(Object.entries(stars).map(([id, sr]) => [id, { id: Number(id), sr }])) };
});
