import type { RecruitRecord } from '../../../src/heroes/recruit/RecruitModel.ts';
import { setting, table } from '../../tables.ts';
import { type Amount, amountOf, grant, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { tell } from '../events.ts';
import { daily, dayEnd, on, part, push, refuse, type Role } from '../game.ts';
import { heroes } from './heroes.ts';
import { veteran } from '../veteran.ts';

declare global {
  interface Happenings {
    /** Draws of recruits, whatever they brought. */
    drawn: { count: number; isCamp: boolean };
  }
}

const NOT_POSSIBLE = 1001;
const AT_LIMIT = 1204;
/** What a draw brings, in percent. The rest are supplies. */
const CHANCES = { normal: { best: 2, hero: 16, fragments: 44 }, camp: { best: 4, hero: 22, fragments: 54 } };
/** The best: red and golden ones. */
const BEST = 6;
/** Of the first comrades, as long as one of them is a stranger. */
const WELCOME = 5;
const FRAGMENTS = { least: 3, most: 8 };
const SUPPLIES: Amount[] = [
  { k: 1001, v: 10 }, { k: 1002, v: 4 }, { k: 1003, v: 1 }, { k: 1011, v: 12 }, { k: 1012, v: 6 }, { k: 1013, v: 2 }, { k: 1031, v: 3 },
  { k: 1090, v: 8 }, { k: 1091, v: 6 }, { k: 1092, v: 2 }, { k: 1093, v: 1 }, { k: 1094, v: 3 },
];
const listOf = (text: unknown) => String(text).split(',').map(Number);
const POOLS = [setting('recruit_init', 'normalShowHero'), ...Object.values(table('recruit_country')).map(({ showhero }) => showhero)].flatMap(listOf);
/** Whom a level or the first seven days bring can't be recruited. */
const joiners = Object.values(table('hero_base')).filter(({ id, fragment }) => fragment && !POOLS.includes(Number(id)));

const recruits = part('recruit', () => ({
  camp: 0, changes: 0, skip: 0, day: 0, free: 0, normal: 0, ofCamp: 0,
  /** Most that the player has recruited at once, from all and from a camp: the first single recruit and the first ten bring a new comrade for certain. */
  knows: 0, knowsCamp: 0,
}));
const period = (key: string) => Number(setting('recruit_init', key));
/** A new day forgets all counts but those towards the next precious hero. */
const today = daily(recruits, (before) => ({
  free: 0, normal: before.normal % period('normalPreciousTime'), ofCamp: before.ofCamp % period('countryPreciousTime'),
}));

veteran('recruit', () => ({ camp: 2, changes: 3, normal: 13, ofCamp: 8, knows: 10, knowsCamp: 10 }));

function recordOf(role: Role): RecruitRecord {
  const { free, normal, ofCamp, changes, camp, skip } = today(role);
  return {
    cd: dayEnd(role.world.now()) - role.world.now(), dailyFree: free, tc: normal, tt: ofCamp, normalMax: normal, campMax: ofCamp,
    freeChange: changes, pid: camp, skip,
  };
}

/** One of a list. */
const pick = <T>(role: Role, list: readonly T[]): T => list[Math.floor(role.world.random() * list.length)];

/**
 * What so many draws bring: whoever is there already, or came a moment ago, comes as fragments. Fragments are also those
 * of the same camp's heroes who join otherwise.
 */
function draw(
  role: Role, pool: readonly number[], count: number, isPrecious: (draw: number) => boolean, chances: typeof CHANCES.normal, isFirst = false,
) {
  const owned = new Set(heroes(role).list.map(({ id }) => id));
  const rows = pool.map((id) => table('hero_base')[id]);
  const known = [...rows, ...joiners.filter(({ country }) => rows.some((row) => row.country === country))];
  const comrades = rows.filter(({ quality }) => Number(quality) === WELCOME);
  const best = rows.filter(({ quality }) => Number(quality) >= BEST);
  const others = rows.filter(({ quality }) => Number(quality) < BEST);
  const sp: number[] = [];
  const ob: Amount[] = [];
  for (let i = 1; i <= count; i++) {
    const lot = role.world.random() * 100;
    const isBest = isPrecious(i) || lot < chances.best;
    const isWelcome = isFirst && i === 1;
    if (isBest || isWelcome || lot < chances.best + chances.hero) {
      const strangers = (isWelcome ? [isBest ? best : comrades, best] : []).map((list) => list.filter((row) => !owned.has(Number(row.id))));
      const { id, fragment, compose } = pick(role, strangers.find(({ length }) => length) ?? (isBest ? best : others));
      // who is there already needs no introduction
      if (!owned.has(Number(id))) sp.push(Number(id));
      ob.push(owned.has(Number(id)) ? { k: Number(fragment), v: Number(compose) } : { k: Number(id), v: 1 });
      owned.add(Number(id));
    } else if (lot < chances.best + chances.hero + chances.fragments) {
      const { least, most } = FRAGMENTS;
      ob.push({ k: Number(pick(role, known).fragment), v: least + Math.floor(role.world.random() * (most - least + 1)) });
    } else ob.push(pick(role, SUPPLIES));
  }
  return { sp, ob: grant(role, ob) };
}

function payTickets(role: Role, item: string, discount: string, count: number) {
  const { k, v } = amountOf(String(setting('recruit_init', item)));
  // a single one would cost a part of a ticket
  const tenths = count > 1 ? period(discount) : 0;
  pay(role, [{ k, v: Number(v) * count * (tenths > 0 ? tenths / 10 : 1) }]);
}

on(3601, recordOf);
on(3608, (role) => {
  const { cd, dailyFree } = recordOf(role);
  return { cd, dailyFree };
});

on(3602, (role, { num }) => {
  const state = today(role);
  if (num !== 1 && num !== 10) refuse(NOT_POSSIBLE);
  if (state.normal + num > period('recruitLimit')) refuse(AT_LIMIT);
  if (num === 1 && !state.free) state.free = 1;
  else payTickets(role, 'normalItem', 'normalDiscount', num);
  const before = state.normal;
  state.normal += num;
  const isPrecious = (i: number) => (before + i) % period('normalPreciousTime') === 0;
  const drawn = draw(role, listOf(setting('recruit_init', 'normalShowHero')), num, isPrecious, CHANCES.normal, num > state.knows);
  state.knows = Math.max(num, state.knows);
  tell(role, 'drawn', { count: num, isCamp: false });
  const { cd: fcd, dailyFree, tc: at, normalMax } = recordOf(role);
  return { ...drawn, fcd, dailyFree, at, normalMax };
});

on(3603, (role, { num, poolId }) => {
  const state = today(role);
  if ((num !== 1 && num !== 10) || !state.changes || poolId !== state.camp) refuse(NOT_POSSIBLE);
  if (state.ofCamp + num > period('campLimit')) refuse(AT_LIMIT);
  payTickets(role, 'countryItem', 'countryDiscount', num);
  const before = state.ofCamp;
  state.ofCamp += num;
  const isPrecious = (i: number) => (before + i) % period('countryPreciousTime') === 0;
  const drawn = draw(role, listOf(table('recruit_country')[poolId].showhero), num, isPrecious, CHANCES.camp, num > state.knowsCamp);
  state.knowsCamp = Math.max(num, state.knowsCamp);
  tell(role, 'drawn', { count: num, isCamp: true });
  return { ...drawn, tt: state.ofCamp, campMax: state.ofCamp };
});

on(3605, (role, { poolId }) => {
  const state = today(role);
  if (!table('recruit_country')[poolId] || poolId === state.camp) refuse(NOT_POSSIBLE);
  if (state.changes) pay(role, [amountOf(String(setting('recruit_init', 'countryChange')))]);
  state.camp = poolId;
  state.changes++;
  return { freeChange: state.changes, pid: state.camp };
});

on(3609, (role, { skip }) => {
  today(role).skip = skip ? 1 : 0;
  return { skip: today(role).skip };
});

onNewDay((role) => push(role, 3607, recordOf(role)));
