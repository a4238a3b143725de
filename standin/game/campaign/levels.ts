import { setting, type Row, table } from '../../tables.ts';
import { strengthOf } from '../attributes.ts';
import { type Amount, amountOf, grant, owned, pay } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { tell, when } from '../events.ts';
import { DAY, daily, HOUR, on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { joining } from '../heroes/heroes.ts';
import { player, tellAccount } from '../player.ts';
import { endsChapter, leftAfter, LEVELS, patrolsFor, wavesOf } from './waves.ts';

const MINUTE = 60;
const GOLD = 2;
const DIAMOND = 1;
/** Seconds of income that fit into the chest, so that a night or a day at work fits in, and that a quick income brings. */
const CHEST = 8 * 3600;
const QUICK_INCOME = 2 * 3600;
/** Whoever was away for so long is shown what has come in. */
const AWAY = 300 * SECOND;
/** The second of a level's drops comes once in so many minutes. */
const RARE_MINUTES = 30;
/** What a passed level gives and a lost wave costs. So much stays that an army fights as well as ever, however often it has lost. */
const MORALE = { won: 10, lost: 5, least: 50 };
const Refusal = { notNow: 1001, usedUp: 1101, badReport: 1102 };
/** Heroes who join the player, by the level that brings them. */
export const joins = new Map(Object.values(table('dragon_chapter')).flatMap((row) => row.joins.split(';')).filter(Boolean).map((entry) => {
  const [level, hero] = entry.split(':').map(Number);
  return [level, hero];
}));
const LEAD_SKILLS = [101, 102, 103];
/** Number of kills that are reported one by one after each login. */
const COUNTED_KILLS = 10;

export const levels = part('levels', ({ world }) => ({
  /** The level passed last, and the wave being fought. */
  passed: 0,
  wave: 0,
  /** Since when the player stands there, and how many fights they have lost since. */
  reached: world.now(),
  defeats: 0,
  /** Enemies passed. */
  kills: 0,
  /** Since when income comes in. */
  since: world.now(),
  morale: 100,
  lost: 0,
  retrieved: [] as number[],
  /** Quick incomes of the day, and friends employed for it. */
  day: 0,
  free: 0,
  bought: 0,
  friends: [] as string[],
  /** The lead character's skills: when each is ready, and uses since the level or its last try began. */
  ready: {} as Record<number, number>,
  uses: {} as Record<number, number>,
  /** The wave that begins again next isn't lost: the army was sent for spoils, stands otherwise now, or fights elsewhere. */
  excused: false,
  reported: 0,
}));

const dragonInit = (name: string) => String(setting('dragon_init', name));
const numbers = (list: string) => list.split(',').map(Number);
const rowOf = (level: number) => table('dragon_base')[Math.min(LEVELS, Math.max(1, level))];

const today = daily(levels, ({ retrieved, lost }) => ({
  free: 0, bought: 0, friends: [], retrieved: [],
  // what was found again yesterday isn't lost any more
  lost: retrieved.length ? 0 : lost,
}));

/** How long ago something began. If the clock has been set back since, it begins now: nobody waits until it has caught up. */
function age(role: Role, what: 'since' | 'reached') {
  const data = levels(role);
  const now = role.world.now();
  data[what] = Math.min(data[what], now);
  return now - data[what];
}

const idleSeconds = (role: Role) => Math.min(CHEST, Math.floor(age(role, 'since') / SECOND));
const moraleCap = (role: Role) => Number(table('vip_level')[player(role).vip].morale);

function skillState(role: Role) {
  const { ready, uses } = levels(role);
  const left = (id: number) => Math.max(-1, ((ready[id] ?? 0) - role.world.now()) / SECOND);
  return {
    sd: Object.fromEntries(LEAD_SKILLS.map((id) => [id, left(id)])),
    su: Object.fromEntries(LEAD_SKILLS.map((id) => [id, uses[id] ?? 0])),
  };
}

/** The level that most have passed after a day, and after a month, when a day begins to bring as many as the next one. */
const FIRST_DAY = 38;
const MONTH = { days: 30, passed: 210, daily: 1.56 };
const usualAfter = (days: number) =>
  Math.min(LEVELS, Math.floor(days < MONTH.days ? FIRST_DAY * Math.sqrt(days) : MONTH.passed + (days - MONTH.days) * MONTH.daily));

/** How far the others on the server have come: whoever lags behind is helped. */
function buffOf(role: Role) {
  const average = usualAfter(Math.max(0, role.world.now() - role.created) / DAY);
  const { passed } = levels(role);
  const ave = Math.max(passed, average);
  const behind = ave - passed;
  const row = Object.values(table('dragon_levelbuff')).find(({ level }) => {
    const [least, most] = numbers(String(level));
    return least <= behind && behind <= most;
  });
  return { ave, blv: Number(row?.lv ?? 0) };
}

/** What the player has to go on with, and has used of it. */
function meansOf(role: Role) {
  const data = today(role);
  return {
    t: idleSeconds(role), l: CHEST, m: data.morale, rem: data.lost, ar: data.retrieved, fn: data.free, bn: data.bought,
    ivm: data.friends, ...skillState(role),
  };
}

function stateOf(role: Role) {
  const { passed, wave, kills } = levels(role);
  return { oid: passed, w: wave, blv: buffOf(role).blv, sp: kills, ...meansOf(role) };
}

/** The client may ask for more than there is because a reply got lost: it learns how things stand. */
function decline(role: Role, state: number): never {
  push(role, 3522, meansOf(role));
  return refuse(state);
}

/** What so many seconds bring at the level passed last. */
function incomeOf(role: Role, seconds: number): Amount[] {
  const { passed, friends } = today(role);
  const minutes = Math.floor(seconds / MINUTE);
  if (!minutes) return [];
  const { basecoin, additional } = rowOf(passed);
  const bonus = numbers(dragonInit('addition')).slice(0, friends.length).reduce((sum, share) => sum + share, 1);
  const [steady, rare] = String(additional).split(';').map((entry) => drops(Number.parseInt(entry, 10)));
  const times = (items: Amount[] | undefined, count: number) =>
    (items ?? []).map(({ k, v }) => ({ k, v: Number(v) * count }));
  return [
    { k: GOLD, v: Math.floor(Number(basecoin) * minutes * bonus) },
    ...times(steady, minutes),
    ...times(rare, Math.floor(minutes / RARE_MINUTES)),
  ].filter(({ v }) => v > 0);
}

/** Whether the system that a place belongs to has opened. */
export function isOpen(role: Role, place: number) {
  const system = table('open_system')[table('open_linksystem')[place]?.system_id];
  return !system || system.paper <= levels(role).passed;
}

/** The items of a drop. */
export function drops(id: number): Amount[] {
  const row: Row = table('drop_base')[id];
  const items = [1, 2, 3, 4].map((slot) => ({ k: Number(row[`id${slot}`]), v: row[`num${slot}`] }));
  return items.filter(({ k }) => k);
}

/** The gold that so many minutes bring. It goes by the level being fought, as the icons of things that bring it do. */
export const goldOf = (role: Role, minutes: number): Amount[] =>
  [{ k: GOLD, v: Math.floor(Number(rowOf(levels(role).passed + 1).basecoin) * minutes) }];

/** The suits whose pieces lie behind a level. */
const SUITS: Record<number, number> = { 6: 1, 8: 1, 11: 2, 14: 2, 17: 3, 19: 3, 23: 4, 54: 5, 108: 6, 190: 7, 280: 9 };
/** From this level on its chest can be opened. */
const CHEST_OPENS = 30;

/** Gives all that a passed level brings, and answers it. After the last one the patrols go on for ever. */
function passLevel(role: Role): Amount[] {
  const data = levels(role);
  Object.assign(data, { wave: 0, reached: role.world.now(), defeats: 0, uses: {}, morale: Math.min(moraleCap(role), data.morale + MORALE.won) });
  if (data.passed >= LEVELS) return [];
  const level = ++data.passed;
  const hero = joins.get(level);
  const joined = hero ? grant(role, [joining(role, hero)]) : [];
  tellAccount(role, level);
  tell(role, 'levelPassed', { level });
  const coins = Number(rowOf(level).basecoin);
  const awards: Amount[] = [{ k: GOLD, v: coins * 10 }, { k: DIAMOND, v: 10 }, { k: 1001, v: 2 }];
  if (level % 5 === 0) awards.push({ k: 1021, v: 1 }, { k: 1081, v: 1 });
  if (level % 3 === 0) awards.push({ k: 1071, v: 1 });
  if (endsChapter(level)) awards.push({ k: 1072, v: 2 }, { k: 1022, v: 1 });
  if (endsChapter(level) && level > 10) awards.push({ k: 1013, v: 1 }, { k: 1012, v: 2 });
  if (endsChapter(level) && level >= CHEST_OPENS) awards.push({ k: 1214, v: 1 });
  const pieces = table('equip_equipsuit')[SUITS[level]]?.equipid.split(';').map((id) => ({ k: Number(id), v: 1 })) ?? [];
  return [...joined, ...grant(role, [...pieces, ...awards])];
}

const wavesFor = (role: Role) => {
  const { passed, defeats } = levels(role);
  return passed < LEVELS ? wavesOf(passed + 1, leftAfter(age(role, 'reached') / HOUR, defeats)) : patrolsFor(strengthOf(role));
};

type Share = (role: Role) => object;
const shares: Share[] = [];
const waveShares: Share[] = [];

/** What other features add to the record of the campaign, and to the reply to a won wave. */
export const levelShare = (share: Share) => void shares.push(share);
export const waveShare = (share: Share) => void waveShares.push(share);
const allOf = (from: Share[], role: Role): object => Object.assign({}, ...from.map((share) => share(role)));

on(3521, (role) => ({
  ...stateOf(role), ms: wavesFor(role), ak: levels(role).reported < COUNTED_KILLS ? 1 : 0,
  pu: age(role, 'since') >= AWAY && role.world.now() - (role.left ?? 0) >= AWAY ? 1 : 0, ...allOf(shares, role),
}));

on(3523, (role) => ({ bo: incomeOf(role, idleSeconds(role)) }));

on(3524, (role) => {
  const ob = grant(role, incomeOf(role, idleSeconds(role)));
  if (ob.length) levels(role).since = role.world.now();
  return { ob, bo: [], t: idleSeconds(role) };
});

on(3525, (role) => {
  const data = today(role);
  const ticket = amountOf(dragonInit('priceItem'));
  if (data.free < Number(dragonInit('mopFree'))) {
    data.free++;
  } else if (Number(owned(role, ticket.k)) >= Number(ticket.v)) {
    pay(role, [ticket]);
  } else {
    if (data.bought >= Number(table('vip_level')[player(role).vip].moptime)) decline(role, Refusal.usedUp);
    const prices = dragonInit('price').split(';');
    pay(role, [amountOf(prices[data.bought] ?? prices.at(-1)!)]);
    data.bought++;
  }
  return { ob: grant(role, incomeOf(role, QUICK_INCOME)), fn: data.free, bn: data.bought };
});

on(3526, (role) => {
  const { friends } = today(role);
  if (friends.length >= numbers(dragonInit('addition')).length) decline(role, Refusal.usedUp);
  pay(role, [amountOf(dragonInit('spend'))]);
  friends.push(`head_lead${(friends.length % 6) + 1}_png`);
  return { ivm: friends };
});

// lost morale comes back as an item that holds it: once for nothing, once for money
on(3528, (role, { opt }) => {
  const data = today(role);
  if (![0, 1].includes(opt) || data.retrieved.includes(opt) || data.lost <= 0) decline(role, Refusal.notNow);
  if (opt === 1) {
    const { k, v } = amountOf(dragonInit('retrievePrice'));
    pay(role, [{ k, v: Number(v) * data.lost }]);
  }
  const [points, award] = dragonInit('reward').split(',');
  const { k, v } = amountOf(award);
  data.retrieved.push(opt);
  const count = Math.max(1, Math.floor((Number(v) * data.lost) / Number(points)));
  return { ar: data.retrieved, ob: grant(role, [{ k, v: count }]) };
});

on(3529, (role, { num }) => {
  const data = levels(role);
  const count = Math.floor(num);
  const { expend } = rowOf(data.passed);
  if (!(count >= 1) || data.morale < Number(expend) * count) decline(role, Refusal.notNow);
  data.morale -= Number(expend) * count;
  data.excused = true;
  const items = drops(Number(rowOf(data.passed + 1).fastdrop));
  return { m: data.morale, ob: grant(role, items.map(({ k, v }) => ({ k, v: Number(v) * count }))) };
});

const SIDE = String.raw`\d+:\d+\.\d\d(?:;\d+:\d+\.\d\d)*`;
const REPORT = new RegExp(String.raw`^(${SIDE})\|(${SIDE}),[0-8]:\d+(?:\.\d+)?$`);

/** Whether a wave's report can be true: somebody of the army lives, nobody of the enemies, by their shares of hp. */
function isWon(report: unknown) {
  const sides = REPORT.exec(String(report))?.slice(1);
  if (!sides) return false;
  const [own, enemies] = sides.map((side) => side.split(';').map((one) => Number(one.split(':')[1])));
  return own.every((share) => share <= 1) && own.some((share) => share > 0) && enemies.every((share) => share === 0);
}

on(3530, (role, { rst }) => {
  if (!isWon(rst)) refuse(Refusal.badReport);
  const data = levels(role);
  const waves = wavesFor(role);
  // a level may have had more waves when it was begun
  const kills = Object.keys(waves[Math.min(data.wave, waves.length - 1)].ms).length;
  data.kills += kills;
  tell(role, 'waveWon', { level: data.passed + 1, wave: data.wave, kills });
  if (++data.wave < waves.length) {
    const coins = Number(rowOf(data.passed + 1).basecoin);
    return { ob: grant(role, [{ k: GOLD, v: coins }]), w: data.wave, sp: data.kills, t: idleSeconds(role), ...allOf(waveShares, role) };
  }
  const ob = passLevel(role);
  return { ob, ...stateOf(role), ms: wavesFor(role), ...allOf(waveShares, role) };
});

/** Who has begun a wave since they came: one that the line has broken off isn't lost. */
const fighting = new WeakSet<Role>();
when('loggedIn', (role) => void fighting.delete(role));

on(3059, (role) => {
  fighting.add(role);
  return { sd: Math.floor(role.world.random() * 1e6) };
});

// the wave begins again; its enemies stay the same, unless the client never heard that it was won
on(3531, (role) => {
  const data = levels(role);
  // all of it or nothing: what finds it again comes in whole pieces
  const isLost = fighting.has(role) && !data.excused;
  const cost = isLost && data.morale - MORALE.lost >= MORALE.least ? MORALE.lost : 0;
  // whoever tries again has all skills again
  Object.assign(data, { excused: false, uses: {} });
  if (isLost) data.defeats++;
  data.morale -= cost;
  data.lost += cost;
  return { ...stateOf(role), ms: wavesFor(role) };
});

const excuse = (role: Role) => void (levels(role).excused = true);
when('formationChanged', excuse);
// a fight that they watch interrupts their own
when('answered', (role, { reply }) => void (reply?.fr && excuse(role)));

on(3532, (role, { skId }) => {
  const data = levels(role);
  const row = table('avatar_skill')[skId] ?? decline(role, Refusal.notNow);
  const now = role.world.now();
  if (player(role).level < Number(row.skilllv) || (data.ready[skId] ?? 0) > now) decline(role, Refusal.notNow);
  if ((data.uses[skId] ?? 0) >= Number(row.number)) decline(role, Refusal.usedUp);
  data.ready[skId] = now + Number(row.skillcd) * SECOND;
  data.uses[skId] = (data.uses[skId] ?? 0) + 1;
  return skillState(role);
});

on(3535, (role, { num }) => {
  const data = levels(role);
  data.reported += num;
  return { ak: data.reported < COUNTED_KILLS ? 1 : 0 };
});

// --- the clock ---

onNewDay((role) => push(role, 3522, meansOf(role)));

/** The help that each client knows of: who doesn't fight hears of more, too. */
const helped = new WeakMap<Role, number>();
watchClock((role) => {
  const { blv } = buffOf(role);
  if (blv !== (helped.get(role) ?? blv)) push(role, 3522, { blv });
  helped.set(role, blv);
});

on(3536, (role) => ({ ...buffOf(role), oid: levels(role).passed }));

/** Items that hold morale are used up. */
export function addMorale(role: Role, points: number) {
  const data = levels(role);
  data.morale = Math.min(moraleCap(role), data.morale + points);
  push(role, 3522, { m: data.morale });
}
