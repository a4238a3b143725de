/*
 * Lets a player get back rewards of systems for days on which they did not play, once free and
 * once for a price. Handlers reach the record through `today`, which closes the old account on the
 * first call of a new day. `stateOf` lists which systems qualify, `find` settles a single claim,
 * and 5164 settles all that are left in one go. Costs and rewards in the tables are for one day
 * and are multiplied by the days missed.
 */
import { table } from '../../tables.ts';
import { type Amount, amountsOf, grant, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { dayOf, on, part, push, refuse, type Role } from '../game.ts';
import { levels } from '../campaign/levels.ts';
import { veteran } from '../veteran.ts';

const MOST_DAYS = 3;
/** Whoever has passed this level finds more. */
const FIRST_STAGE = 10;
const FREE = 1;
const PAID = 2;
const FOUND = 1203;
const NOT_POSSIBLE = 1001;

const missed = part('missed', (role) => ({
  /** The day on which the role played last. */
  seen: dayOf(role.world.now()),
  /** The level passed by then: what has opened since wasn't missed. */
  passed: levels(role).passed,
  /** Days missed before that, and what was found back of them. */
  days: 0,
  found: { [FREE]: [], [PAID]: [] } as Record<number, number[]>,
}));

/** Each new day forgets what was missed before the last one. */
function today(role: Role) {
  const data = missed(role);
  const day = dayOf(role.world.now());
  if (data.seen !== day) {
    // The last day played and today don't count: last seen on day 10, a return on day 12 gives 1,
    // on day 11 gives 0, and on day 20 the limit of 3.
    const days = Math.min(MOST_DAYS, day - data.seen - 1);
    // `passed` is fixed here for the whole day, so levels passed later today neither add systems
    // nor change the stage.
    Object.assign(data, { seen: day, passed: levels(role).passed, days, found: { [FREE]: [], [PAID]: [] } });
  }
  return data;
}

const stageOf = (role: Role) => (today(role).passed > FIRST_STAGE ? 1 : 0);

function rowOf(role: Role, system: number) {
  const { id } = Object.values(table('recovered_getback')).find((row) => row.system === system) ?? refuse(NOT_POSSIBLE);
  const rows = Object.values(table('recovered_main')).filter(({ type }) => type === id);
  // A system without a row for this stage uses its first row.
  return rows.find(({ interval }) => interval === stageOf(role)) ?? rows[0];
}

function stateOf(role: Role) {
  const { days, passed, found } = today(role);
  const r = days > 0
    ? Object.values(table('recovered_getback')).map(({ system }) => system)
      .filter((system) => table('open_system')[system].paper <= passed)
    : [];
  const each = (value: number) => Object.fromEntries(r.map((system) => [system, value]));
  return { r, cha: each(stageOf(role)), cnt: each(days), hr: found };
}

function find(role: Role, system: number, way: number): Amount[] {
  const { days, found } = today(role);
  const { cost, getback, getback2 } = rowOf(role, system);
  // `rowOf` has already refused unknown systems; this refuses those not open by then, days without
  // a miss, unknown ways, and paying where no price is set.
  if (!stateOf(role).r.includes(system) || ![FREE, PAID].includes(way) || (way === PAID && !cost)) refuse(NOT_POSSIBLE);
  if (found[way].includes(system)) refuse(FOUND);
  const times = (list: string) => amountsOf(list).map(({ k, v }) => ({ k, v: Number(v) * days }));
  if (way === PAID) pay(role, times(cost));
  // Marked only after `pay`, so a refused payment leaves the claim open.
  found[way].push(system);
  return times(way === PAID ? getback2 : getback);
}

on(5161, stateOf);
on(5163, (role, { sid, type }) => ({ ob: grant(role, find(role, sid, type)), hr: { [type]: [sid] } }));

on(5164, (role) => {
  const { r, hr } = stateOf(role);
  // A system can appear twice, once for each way. The list is made before anything is marked,
  // because the marks below would empty it.
  const left = r.flatMap((system) => [FREE, PAID]
    .filter((way) => !hr[way].includes(system) && (way === FREE || rowOf(role, system).cost)).map((way) => ({ system, way })));
  // all of it or nothing
  const price = left.filter(({ way }) => way === PAID).flatMap(({ system }) => amountsOf(rowOf(role, system).cost));
  pay(role, price.map(({ k, v }) => ({ k, v: Number(v) * today(role).days })));
  const awards = left.flatMap(({ system, way }) => {
    const { getback, getback2 } = rowOf(role, system);
    // `hr` is the stored `found` itself, so this push is what records the claim.
    hr[way].push(system);
    return amountsOf(way === PAID ? getback2 : getback).map(({ k, v }) => ({ k, v: Number(v) * today(role).days }));
  });
  const ways = [FREE, PAID].map((way) => [way, left.filter((one) => one.way === way).map(({ system }) => system)]);
  return { ob: grant(role, awards), hr: Object.fromEntries(ways) };
});

onNewDay((role) => push(role, 5162, stateOf(role)));

veteran('missed', () => ({ passed: 255, days: 2, found: { [FREE]: [61], [PAID]: [] } }));
