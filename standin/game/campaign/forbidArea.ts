import type { AreaRecord, EnemyTroop } from '../../../src/campaign/forbidArea/ForbidAreaModel.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { type Attributes, powerFrom, sourcesOf } from '../attributes.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { neighbours, type Neighbour } from '../crowd.ts';
import { DAY, dayOf, dayStart, on, part, push, refuse, type Role, shared, type World } from '../game.ts';
import { effectsOf } from '../heroes/fighters.ts';
import { ALL_CAMPS, heroes, linedUp, place, PLACES } from '../heroes/heroes.ts';
import { product } from '../pay/payments.ts';
import { veteran } from '../veteran.ts';

/** How far a hero has grown in the area, beside his own levels and stars. */
interface Growth {
  awk: number;
  adv: number;
}
type Counted = 'swept' | 'awakened' | 'advanced' | 'amplified' | 'struck';

/** The area is open for six days and rests on the seventh. Then everything begins anew. */
const OPEN_DAYS = 6;
const CYCLE = 7;
/** A new world finds it on its third day, with some stages unlocked. */
const DAYS_BEFORE = 2;
/** Where the growth of the area stands among a hero's sources. */
const SOURCE = 42;
const ALL = 5;
const MODIFIED = 4 as const;
const AMPLIFICATIONS = [1, 2, 3];
const Goal = { own: 1, server: 2 };
const NOT_POSSIBLE = 1001;
const CLAIMED = 1203;

export const setting = (name: string) => String(settingOf('forbiddenarea_init', name));
export const LAST_STAGE = Number(setting('Maxbarrier'));

// --- seasons ---

const world = shared('forbidArea', (of) => ({
  firstDay: dayOf(of.now()) - DAYS_BEFORE, round: 0, passed: 0,
  /** To the boss, by season: who comes back later is paid for an old one. */
  damages: {} as Record<number, number>,
}));

/** What all players have done together this season. */
export function together(of: World) {
  const data = world(of);
  const { round } = seasonOf(of);
  return data.round === round ? data : Object.assign(data, { round, passed: 0 });
}

export function seasonOf(of: World) {
  const { firstDay } = world(of);
  const now = of.now();
  const round = Math.floor((dayOf(now) - firstDay) / CYCLE);
  const start = dayStart(firstDay + round * CYCLE);
  const end = start + OPEN_DAYS * DAY;
  const isOpen = now < end;
  return {
    round, day: Math.floor((now - start) / DAY) + 1, open: isOpen ? end - now : 0, closed: isOpen ? 0 : start + CYCLE * DAY - now,
    /** 0 to 1: how much of the season has gone. */
    share: Math.min(1, (now - start) / (end - start)),
  };
}

const fresh = () => ({
  passed: 0, grown: {} as Record<number, Growth>, formation: {} as Record<number, number>,
  amplified: { 1: 1, 2: 1, 3: 1 } as Record<number, number>, counts: {} as Partial<Record<Counted, number>>, tasks: [] as number[],
  bought: {} as Record<number, number>, goals: { own: [] as number[], server: [] as number[] },
  damage: 0, boxes: [] as number[], fights: { day: 0, used: 0 },
});
const area = part('forbidArea', ({ world: of }) => ({ round: seasonOf(of).round, ...fresh() }));
type Season = ReturnType<typeof area>;

const settlements: ((role: Role, last: Season) => void)[] = [];
/** Runs once for each role that has played a season, when that is over. */
export const whenSettled = (settle: (role: Role, last: Season) => void) => void settlements.push(settle);

/** The role's own season. The last one is settled when the role comes back, or at midnight while it plays. */
export function current(role: Role): Season {
  const data = area(role);
  const { round } = seasonOf(role.world);
  if (data.round === round) return data;
  const last = { ...data };
  Object.assign(data, { round, ...fresh() });
  for (const settle of settlements) settle(role, last);
  return data;
}

export function mustBeOpen(role: Role): Season {
  if (!seasonOf(role.world).open) refuse(NOT_POSSIBLE);
  return current(role);
}

// --- stages of the whole server ---

/** The last stage that a day unlocks. */
export const unlockedOn = (day: number) =>
  Math.max(0, ...amountsOf(setting('barrierUnlock')).filter(({ k }) => k <= day).map(({ v }) => Number(v)));

/** The stronger and busier an invented player, the further they come; everybody is quicker at first. */
function passedBy({ level, zeal }: Neighbour, share: number, unlocked: number) {
  const goal = LAST_STAGE * (0.15 + 0.65 * (level / 30)) * (0.7 + 0.4 * zeal);
  return Math.min(unlocked, Math.floor(goal * share ** 0.6));
}

export function stagesOfServer(of: World) {
  const { share, day } = seasonOf(of);
  const unlocked = unlockedOn(day);
  return neighbours().reduce((sum, one) => sum + passedBy(one, share, unlocked), together(of).passed);
}

/** The goals of the whole server that work by now. */
export const goalsReached = (of: World) => {
  const stages = stagesOfServer(of);
  return Object.values(table('forbiddenarea_servicechallenge')).filter(({ layer }) => layer <= stages);
};

on(4732, (role) => ({ sc: stagesOfServer(role.world) }));

on(4731, (role, { id, ty }) => {
  const { goals, passed } = mustBeOpen(role);
  const goal = table('forbiddenarea_servicechallenge')[id] ?? refuse(NOT_POSSIBLE);
  const [all, own] = amountsOf(goal.prewardscond).map(({ v }) => Number(v));
  const isOwn = ty === Goal.own;
  const claimed = isOwn ? goals.own : goals.server;
  if (claimed.includes(id)) refuse(CLAIMED);
  if (stagesOfServer(role.world) < all || (isOwn ? passed < own : !goal.isitemawards)) refuse(NOT_POSSIBLE);
  claimed.push(id);
  return { hg: id, ob: grant(role, amountsOf(isOwn ? goal.prewards : goal.value)) };
});

// --- the heroes of the area ---

const growthOf = ({ grown }: Season, id: number): Growth => (grown[id] ??= { awk: 0, adv: 0 });
const ownHero = (role: Role, id: number) => heroes(role).list.find((hero) => hero.id === id) ?? refuse(NOT_POSSIBLE);

function sum(lists: string[]): Attributes {
  const total: Attributes = {};
  for (const { k, v } of lists.flatMap(amountsOf)) total[k] = (total[k] ?? 0) + Number(v);
  return total;
}
const listOf = (attributes: Attributes) => ({ ats: Object.entries(attributes).map(([k, v]) => ({ k: Number(k), v })) });

/** A hero as he stands in the area: his own levels, stars and equipment, but other breaks and degrees. */
function recordOf(role: Role, id: number) {
  const { awk, adv } = growthOf(current(role), id);
  const { lv, star } = ownHero(role, id);
  const awakening = table('forbiddenarea_awaken')[awk];
  const bare = { id, lv, star, awk: 0, adv: 0, an: 0 };
  const own = sum([awakening.attr, table('forbiddenarea_advance')[adv].attr]);
  return {
    id, lv, star, awk, adv, an: 0, efl: effectsOf(bare),
    tav: { ...sourcesOf(role, bare), [SOURCE]: listOf(own) },
    cav: { [table('hero_base')[id].country]: listOf(sum([awakening.camp])), [ALL]: listOf(sum([awakening.all])) },
  };
}

/** What the fighters have, with what they give to each other. */
export function fightersOf(role: Role): { p: number; id: number; attributes: Attributes; effects: number[] }[] {
  const fighters = Object.entries(current(role).formation).map(([p, id]) => ({ p: Number(p), record: recordOf(role, id) }));
  return fighters.map(({ p, record: { id, tav, efl: effects } }) => {
    const camp = Number(table('hero_base')[id].country);
    const lists = [...Object.values(tav), ...fighters.flatMap(({ record: { cav } }) => [cav[camp] ?? [], cav[ALL]])];
    const total: Attributes = {};
    for (const { k, v } of lists.flatMap((list) => ('ats' in list ? list.ats : []))) total[k] = (total[k] ?? 0) + v;
    return { p, id, attributes: total, effects };
  });
}

export const powerOf = (role: Role) => fightersOf(role).reduce((power, { attributes }) => power + powerFrom(attributes), 0);

on(4727, (role, { pos, hid }) => {
  const { formation } = mustBeOpen(role);
  ownHero(role, hid);
  if (!PLACES.includes(pos)) refuse(NOT_POSSIBLE);
  return { fa: place(formation, pos, hid), uhl: [{ v: recordOf(role, hid) }] };
});

on(4744, (role, { camp }) => {
  const data = mustBeOpen(role);
  const powerBy = ({ id }: { id: number }) => {
    const { tav } = recordOf(role, id);
    const total: Attributes = {};
    for (const { k, v } of Object.values(tav).flatMap(({ ats }) => ats)) total[k] = (total[k] ?? 0) + v;
    return powerFrom(total);
  };
  const chosen = heroes(role).list
    .filter(({ id }) => camp === ALL_CAMPS || Number(table('hero_base')[id].country) === camp)
    .toSorted((a, b) => powerBy(b) - powerBy(a)).slice(0, PLACES.length);
  if (chosen.length) data.formation = linedUp(data.formation, chosen.map(({ id }) => id));
  return { fa: data.formation, uhl: [] };
});

/** Takes a hero one level further, if there is one. */
function grow(role: Role, hid: number, what: keyof Growth, next: { cost: string } | undefined) {
  if (!next) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(next!.cost)]);
  growthOf(current(role), hid)[what]++;
  count(role, what === 'awk' ? 'awakened' : 'advanced');
  return { uh: { o: MODIFIED as 4, v: recordOf(role, hid) } };
}

on(4728, (role, { hid }) => {
  ownHero(role, hid);
  const { awk } = growthOf(mustBeOpen(role), hid);
  return grow(role, hid, 'awk', table('forbiddenarea_awaken')[awk + 1]);
});

on(4729, (role, { hid }) => {
  ownHero(role, hid);
  const { adv } = growthOf(mustBeOpen(role), hid);
  return grow(role, hid, 'adv', table('forbiddenarea_advance')[adv + 1]);
});

on(4730, (role, { source, target }) => {
  const data = mustBeOpen(role);
  const [giver, heir] = [source, target].map((id) => growthOf(data, ownHero(role, id).id));
  if (source === target || (!giver.awk && !giver.adv) || heir.awk || heir.adv) refuse(NOT_POSSIBLE);
  Object.assign(heir, giver);
  Object.assign(giver, { awk: 0, adv: 0 });
  return { sou: { v: recordOf(role, source) }, tar: { v: recordOf(role, target) } };
});

// --- amplifications ---

const amplification = (bar: number, level: number) =>
  Object.values(table('forbiddenarea_arraybuff')).find((row) => row.skillbar === bar && row.level === level);

function amplified({ amplified: levels }: Season, bar: number) {
  const level = levels[bar];
  return { k: level > 1 ? amplification(bar, level)!.id : 0, v: amplification(bar, level + 1)?.id };
}

/** What the team has more of: attack, hp, or damage to the boss. */
export const amplifiedBy = (role: Role, effect: string) =>
  1 + AMPLIFICATIONS.map((bar) => amplification(bar, current(role).amplified[bar])!).filter((row) => row.effect === effect)
    .reduce((share, { value }) => share + value, 0);

on(4737, (role, { pos }) => {
  const data = mustBeOpen(role);
  const { cost } = amplification(pos, data.amplified[pos]) ?? refuse(NOT_POSSIBLE);
  if (!cost) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(cost)]);
  data.amplified[pos]++;
  count(role, 'amplified');
  return { bf: { [pos]: amplified(data, pos) } };
});

// --- tasks and supplies ---

function tasksOf(role: Role): AreaRecord['mvs'] {
  const { counts, passed, tasks } = current(role);
  return Object.fromEntries(Object.values(table('forbiddenarea_task')).map(({ id, value, counts: what }) => {
    const reached = what === 'passed' ? passed : counts[what as Counted] ?? 0;
    return [id, { p: Math.min(reached, value), f: Number(reached >= value), r: Number(tasks.includes(id)) }];
  }));
}

export const tellTasks = (role: Role) => push(role, 4736, { mvs: tasksOf(role) });

export function count(role: Role, what: Counted, times = 1) {
  const { counts } = current(role);
  counts[what] = (counts[what] ?? 0) + times;
  tellTasks(role);
}

on(4735, (role, { id }) => {
  const { tasks } = mustBeOpen(role);
  const state = tasksOf(role)[id] ?? refuse(NOT_POSSIBLE);
  if (state.r) refuse(CLAIMED);
  if (!state.f) refuse(NOT_POSSIBLE);
  tasks.push(id);
  return { mv: { id }, ob: grant(role, amountsOf(table('forbiddenarea_task')[id].rewards)) };
});

for (const { id, pid, num, rewards } of Object.values(table('forbiddenarea_supplygift'))) {
  product(pid, {
    check: (role) => void ((mustBeOpen(role).bought[id] ?? 0) < num || refuse(NOT_POSSIBLE)),
    deliver(role) {
      const { bought } = current(role);
      bought[id] = (bought[id] ?? 0) + 1;
      push(role, 4726, { hb: { k: id, v: bought[id] }, ob: grant(role, amountsOf(rewards)) });
      // shown by that push already
      return [];
    },
  });
}

// --- the record ---

type Part = (role: Role) => Partial<AreaRecord>;
const parts: Part[] = [];
/** What other files know of the record. */
export const areaShare = (share: Part) => void parts.push(share);

export function areaOf(role: Role): AreaRecord {
  const data = current(role);
  const { day, open, closed } = seasonOf(role.world);
  return {
    d: day, mid: unlockedOn(day), oid: data.passed, ms: open, cd: closed, hb: data.bought,
    hs: heroes(role).list.map(({ id }) => recordOf(role, id)), fa: data.formation, mvs: tasksOf(role),
    bf: Object.fromEntries(AMPLIFICATIONS.map((bar) => [bar, amplified(data, bar)])),
    sc: stagesOfServer(role.world), shg: data.goals.own, tsg: data.goals.server,
    ...Object.assign({}, ...parts.map((share) => share(role))) as { fs: Record<number, EnemyTroop> } & Pick<AreaRecord, 'bhg' | 'bossVo' | 'uc' | 'num'>,
  };
}

/** What each client knows of the heroes and of the server's goals, if its player has been in the area since they came. */
const told = new WeakMap<Role, string>();
const newsOf = (role: Role) =>
  JSON.stringify([heroes(role).list.map(({ id, lv, star }) => [id, lv, star]), goalsReached(role.world).length]);

function tell(role: Role) {
  told.set(role, newsOf(role));
  return areaOf(role);
}

on(4721, tell);
on(4740, (role) => {
  const { open: f, closed: cd } = seasonOf(role.world);
  return { f, cd };
});

// a new day unlocks stages, a new season begins everything anew, who is recruited or trained fights here too, and goals that the server reaches open their boxes
onNewDay((role) => void (told.has(role) && push(role, 4742, tell(role))));
watchClock((role) => void (told.has(role) && told.get(role) !== newsOf(role) && push(role, 4742, tell(role))));

veteran('forbidArea', (role) => ({
  round: seasonOf(role.world).round, ...fresh(), passed: 17,
  grown: { 21007: { awk: 6, adv: 4 }, 24003: { awk: 5, adv: 3 }, 22005: { awk: 4, adv: 2 }, 23006: { awk: 2, adv: 1 }, 21002: { awk: 3, adv: 1 } },
  formation: { 1: 21007, 3: 24003, 4: 22005, 5: 23006, 6: 21006 }, amplified: { 1: 5, 2: 4, 3: 2 },
  counts: { swept: 34, awakened: 20, advanced: 11, amplified: 8, struck: 5 }, tasks: [1, 6, 9], bought: { 1: 5, 2: 1 },
  goals: { own: [1], server: [1] }, damage: 7_200_000, boxes: [50_000, 300_000], fights: { day: dayOf(role.world.now()), used: 1 },
}));
