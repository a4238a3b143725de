import type { MechaVo } from '../../../src/growth/mecha/MechaModel.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { type Amount, amountOf, amountsOf, grant, note, owned, pay, spend } from '../bag.ts';
import { tell } from '../events.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged } from '../heroes/heroes.ts';
import { veteran } from '../veteran.ts';

const SYSTEM = 9;
const FIRST = 50001;
const UNKNOWN_MECHA = 1401;
const NOT_POSSIBLE = 1001;
const AS_MANY_AS_CAN_BE_PAID = 2;
const PRESENTED = 1;
const KEEP = 1;
/** What the mecha in battle has beyond the one that everybody finds strengthens each hero by this part of it. */
const SHARED = 0.1;
/** One below the quality of the worst talent of the cheapest lesson. */
const WORST_LEARNT = 2;

const newMecha = (id: number, tid: number): MechaVo => ({ id, tid, lv: 1, sr: 0, ts: [1], rts: [], ls: [], back: [] });

/** A new player finds one when the system opens, ready to fight. */
const mechas = part('mecha', () => ({
  list: { 1: newMecha(1, FIRST) } as Record<number, MechaVo>,
  inBattle: 1,
  /** Books by group, with their levels. */
  books: {} as Record<number, number>,
}));

const find = (role: Role, id: number) => mechas(role).list[id] ?? refuse(UNKNOWN_MECHA);
const templateOf = ({ tid }: MechaVo) => table('mecha_base')[tid];

function costOf(mecha: MechaVo, level: number): Amount | undefined {
  const row = table('mecha_level')[level];
  if (!row) return undefined;
  const { k, v } = amountOf(String(row.costnum));
  return { k, v: Number(v) * Number(templateOf(mecha).consume) };
}

function starCost(mecha: MechaVo, star: number): Amount {
  const { starcost, fragment } = templateOf(mecha);
  return { k: Number(fragment), v: String(starcost).split(',')[star] };
}

/** All that it has of its own, its levels, its stars and its talents. */
function attributesOf({ tid, lv = 0, sr = 0, ts = [] }: MechaVo): Attributes {
  const { baseattr, riseattr, starattr } = table('mecha_base')[tid];
  const sum: Attributes = {};
  const add = (text: string, factor = 1) => {
    for (const { k, v } of amountsOf(text)) sum[k] = (sum[k] ?? 0) + Number(v) * factor;
  };
  add(baseattr);
  for (let level = 1; level <= lv; level++) add(table('mecha_level')[level].addattr, Number(riseattr));
  add(String(starattr).split(',')[sr]);
  for (const { baseattr: talent, value } of ts.map((id) => table('mecha_talent')[id])) {
    add(talent);
    add(`${amountOf(talent).k}:${Number(value) * sr}`);
  }
  return sum;
}

/** The mecha in battle takes its heroes with it. */
function changed(role: Role, mecha: MechaVo) {
  if (mecha.id === mechas(role).inBattle) attributesChanged(role);
  return { um: { v: mecha } };
}

on(4471, (role) => {
  const { list, inBattle, books } = mechas(role);
  return { ms: list, bm: inBattle, bs: books };
});

on(4472, (role, { mid }) => {
  find(role, mid);
  mechas(role).inBattle = mid;
  tell(role, 'formationChanged', {});
  attributesChanged(role);
  return { bm: mid };
});

/** Begins again at the first level, and gives back what the levels have cost. The stars stay, and with them their parts. */
on(4473, (role, { mid }) => {
  const mecha = find(role, mid);
  const { fragment } = templateOf(mecha);
  const [parts, levels] = [true, false].map((isPart) => (mecha.back ?? []).filter(({ k }) => (k === Number(fragment)) === isPart));
  if (!levels.length || mid === mechas(role).inBattle) refuse(NOT_POSSIBLE);
  const ob = grant(role, levels).map(({ k, v }) => ({ k, v }));
  Object.assign(mecha, { lv: 1, back: parts });
  return { um: { v: mecha }, ob };
});

on(4474, (role, { mid, opt }) => {
  const mecha = find(role, mid);
  let level = mecha.lv ?? 0;
  let total = 0;
  let item = 0;
  for (let cost = costOf(mecha, level + 1); cost; cost = costOf(mecha, level + 1)) {
    const sum = total + Number(cost.v);
    if (level > (mecha.lv ?? 0) && (opt !== AS_MANY_AS_CAN_BE_PAID || sum > Number(owned(role, cost.k)))) break;
    [total, item] = [sum, cost.k];
    level++;
  }
  if (!total) refuse(NOT_POSSIBLE);
  spend(role, (mecha.back ??= []), [{ k: item, v: total }]);
  mecha.lv = level;
  return changed(role, mecha);
});

on(4475, (role, { mid }) => {
  const mecha = find(role, mid);
  const stars = mecha.sr ?? 0;
  if (stars >= Number(templateOf(mecha).starmax)) refuse(NOT_POSSIBLE);
  spend(role, (mecha.back ??= []), [starCost(mecha, stars)]);
  mecha.sr = stars + 1;
  return changed(role, mecha);
});

on(4479, (role, { mid, num }) => {
  const row = table('mecha_base')[mid] ?? refuse(UNKNOWN_MECHA);
  const count = Math.floor(num);
  if (!(count >= 1)) refuse(NOT_POSSIBLE);
  pay(role, [{ k: Number(row.fragment), v: Number(row.compose) * count }]);
  const { list } = mechas(role);
  const last = Math.max(0, ...Object.keys(list).map(Number));
  const uml = Array.from({ length: count }, (_, i) => (list[last + i + 1] = newMecha(last + i + 1, mid)));
  tell(role, 'gained', { id: mid, count });
  return { uml, f: PRESENTED };
});

/** Gives back fragments, and all that a mecha has cost. The one that fights stays. */
on(4480, (role, { mechas: ids }) => {
  const { list, inBattle } = mechas(role);
  const rm = ids.split(';').map(Number);
  if (rm.includes(inBattle)) refuse(NOT_POSSIBLE);
  const gains = rm.map((id) => find(role, id)).flatMap((mecha) => {
    const { fragment, compose } = templateOf(mecha);
    return [{ k: Number(fragment), v: compose }, ...(mecha.back ?? [])];
  });
  for (const id of rm) delete list[id];
  const sums = new Map<number, number>();
  for (const { k, v } of gains) sums.set(k, (sums.get(k) ?? 0) + Number(v));
  return { rm, ob: grant(role, [...sums].map(([k, v]) => ({ k, v }))) };
});

const setting = (name: string) => String(settingOf('mecha_init', name));
const pick = <T>(role: Role, list: readonly T[]): T => list[Math.floor(role.world.random() * list.length)];

/** The talents with a new one: in the next empty slot, or else in place of one that isn't locked. */
function withTalent(role: Role, mecha: MechaVo, talent: number): number[] {
  const { ts = [], ls = [], rts = [] } = mecha;
  if (rts.length || ts.includes(talent)) refuse(NOT_POSSIBLE);
  if (ts.length < Number(templateOf(mecha).number)) return [...ts, talent];
  const slot = ts.indexOf(pick(role, ts.filter((held) => !ls.includes(held))) ?? refuse(NOT_POSSIBLE));
  return ts.with(slot, talent);
}

/** Locks a talent, which costs more with each, or unlocks it again. */
on(4476, (role, { mid, tid }) => {
  const mecha = find(role, mid);
  const { ts = [], ls = [] } = mecha;
  if (!ts.includes(tid)) refuse(NOT_POSSIBLE);
  if (!ls.includes(tid)) {
    if (ls.length >= Number(templateOf(mecha).number) - Number(setting('prohibit'))) refuse(NOT_POSSIBLE);
    const cost = setting('lockCost').split(';')[ls.length];
    if (cost) pay(role, [amountOf(cost)]);
  }
  mecha.ls = ls.includes(tid) ? ls.filter((held) => held !== tid) : [...ls, tid];
  return { um: { v: mecha } };
});

/** The dearer the lesson, the better its worst talent. What was learnt waits for a decision. */
on(4478, (role, { mid, opt }) => {
  const mecha = find(role, mid);
  const cost = setting('spend').split('|')[opt - 1] ?? refuse(NOT_POSSIBLE);
  const talents = Object.values(table('mecha_talent'))
    .filter(({ id, quality }) => Number(quality) >= WORST_LEARNT + opt && !mecha.ts?.includes(Number(id)));
  const rts = withTalent(role, mecha, Number(pick(role, talents).id));
  const prices = amountsOf(cost);
  pay(role, [prices.find(({ k, v }) => Number(owned(role, k)) >= Number(v)) ?? prices[0]]);
  mecha.rts = rts;
  return { um: { v: mecha } };
});

on(4482, (role, { mid, bid }) => {
  const mecha = find(role, mid);
  const taught = Object.values(table('mecha_talent')).find(({ item }) => Number(item) === bid) ?? refuse(NOT_POSSIBLE);
  const ts = withTalent(role, mecha, Number(taught.id));
  pay(role, [{ k: bid, v: 1 }]);
  mecha.ts = ts;
  return changed(role, mecha);
});

/** One mecha takes over the talents of another, which is gone then; what its levels have cost comes back. */
on(4483, (role, { mid, tid }) => {
  const { list, inBattle } = mechas(role);
  const [giver, heir] = [find(role, mid), find(role, tid)];
  if (mid === tid || mid === inBattle || !giver.ts?.length) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(setting('inheritCost'))]);
  Object.assign(heir, { ts: giver.ts, ls: giver.ls, rts: [] });
  delete list[mid];
  const ob = giver.back?.length ? grant(role, giver.back) : undefined;
  return { ...changed(role, heir), rm: mid, ob };
});

/** Keeps what was learnt, or pays to forget it. */
on(4484, (role, { mid, opt }) => {
  const mecha = find(role, mid);
  if (!mecha.rts?.length) refuse(NOT_POSSIBLE);
  if (opt === KEEP) mecha.ts = mecha.rts;
  else pay(role, [amountOf(setting('cancelCost'))]);
  mecha.rts = [];
  return changed(role, mecha);
});

const bookOf = (group: number, level: number) =>
  Object.values(table('mecha_mechabook')).find(({ groupid, grouplevel }) => groupid === group && grouplevel === level);

/** The first level wants both mechas, each further one their stars. */
on(4481, (role, { gid }) => {
  const { list, books } = mechas(role);
  const next = (books[gid] ?? -1) + 1;
  const row = bookOf(gid, next) ?? refuse(NOT_POSSIBLE);
  const hasAll = row.mechaid.split(';').every((kind) =>
    Object.values(list).some(({ tid, sr = 0 }) => tid === Number(kind) && sr >= row.mechastar));
  if (!hasAll) refuse(NOT_POSSIBLE);
  books[gid] = next;
  attributesChanged(role);
  return { bs: books };
});

roleSource(SYSTEM, (role) => {
  const { list, inBattle } = mechas(role);
  const found = attributesOf(newMecha(FIRST, FIRST));
  const all: Attributes = Object.fromEntries(Object.entries(list[inBattle] ? attributesOf(list[inBattle]) : {})
    .map(([k, v]) => [k, Math.max(0, Math.floor((v - (found[Number(k)] ?? 0)) * SHARED))]));
  for (const [group, level] of Object.entries(mechas(role).books)) {
    const { k, v } = amountOf(bookOf(Number(group), level)!.addattr);
    all[k] = (all[k] ?? 0) + Number(v);
  }
  return { all };
});

/** One that has cost what its levels and stars cost. */
function grown(id: number, tid: number, { lv, sr, ...talents }: Pick<MechaVo, 'ts' | 'ls'> & { lv: number; sr: number }): MechaVo {
  const mecha = { ...newMecha(id, tid), lv, sr, ...talents };
  const levels = Array.from({ length: lv - 1 }, (_, i) => costOf(mecha, i + 2)!);
  return { ...mecha, back: note([], [...levels, ...Array.from({ length: sr }, (_, star) => starCost(mecha, star))]) };
}

veteran('mecha', () => ({
  list: {
    1: grown(1, 50003, { lv: 24, sr: 3, ts: [1, 2] }),
    2: grown(2, 50002, { lv: 12, sr: 1, ts: [2] }),
    3: newMecha(3, 50001),
    4: grown(4, 50005, { lv: 60, sr: 5, ts: [7, 8, 9, 10], ls: [10] }),
    5: grown(5, 50004, { lv: 8, sr: 2, ts: [4, 5, 6] }),
    6: newMecha(6, 50002),
  },
  inBattle: 1,
  books: { 101: 0, 103: 1 },
}));
