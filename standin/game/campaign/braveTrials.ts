import type { BraveTrialDataRes } from '../../../src/campaign/braveTrials/BraveTrialsData.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, note, owned, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { neighbour, neighbours } from '../crowd.ts';
import { tell, when } from '../events.ts';
import { type Side, strengthened } from '../battle/sides.ts';
import { friends } from '../social/friends.ts';
import { daily, dayOf, HOUR, on, part, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { sideOf } from '../heroes/heroes.ts';
import { drops } from './levels.ts';
import { sendMail } from '../social/mail.ts';
import { choose, personOf, personOfRole } from '../people.ts';
import { player } from '../player.ts';
import { lineUp, lineUpOf } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { veteran } from '../veteran.ts';
import { squadOf } from './waves.ts';

declare global {
  interface Happenings {
    trialPassed: { barrier: number };
  }
}

const Refusal = { notPossible: 1001, usedUp: 1101, claimed: 1203 };
const STYLE = 54;
/** Line-ups of battles that the tables name. */
const BATTLE = 1;
const MINUTE = 60;
/** Seconds of income that gather while nobody collects them. */
const CAP = 12 * 3600;
/** Quick incomes a day that cost nothing. */
const FREE = 1;
/** How strong the enemies of the first barrier are, and what each further one adds to it. */
const FIRST = 15_500;
const GROWTH = 1.062;
/** Barriers that the invented players have passed when a world begins, and the hours that each further one takes them. */
const VANGUARD = 35;
const HOURS_A_BARRIER = 5;

export const trials = part('braveTrials', () => ({
  day: 0,
  passed: 0,
  fatigue: 0,
  /** Since when income gathers, and what earlier barriers have brought in the periods until then. */
  since: 0,
  earned: [] as Amount[],
  periods: 0,
  /** Quick incomes of the day. */
  free: 0,
  bought: 0,
  /** Barriers whose reward for the whole server was claimed. */
  claimed: [] as number[],
}));
const today = daily(trials, () => ({ fatigue: 0, free: 0, bought: 0 }));

/** Who passed each milestone first. */
const pioneers = shared('trialPioneers', (world) => ({
  began: world.now(), first: {} as Record<number, { n: string; icon: number; at: number }>,
}));

const setting = (name: string) => String(settingOf('bravetrial_init', name));
const barrierOf = (id: number) => table('bravetrial_barrier')[id];
const milestones = () => Object.values(table('bravetrial_passrewards'));

// income

const idleSeconds = (role: Role) => {
  const { passed, since } = trials(role);
  return passed ? Math.min(CAP, Math.floor((role.world.now() - since) / SECOND)) : 0;
};
const periodsOf = (seconds: number) => Math.floor(seconds / (Number(setting('outputIncome')) * MINUTE));

/** What a barrier brings from one period to another: badges in each, now and then one of the things that its drops hold. */
function incomeOf(barrier: number, from: number, to: number): Amount[] {
  const { baserewards, randomrewards } = barrierOf(barrier);
  const { k, v } = amountOf(baserewards);
  const sum = to > from ? [{ k, v: Number(v) * (to - from) }] : [];
  for (const [drop, every] of randomrewards.split(';').map((entry) => entry.split(',').map(Number))) {
    const items = drops(drop);
    for (let time = Math.floor(from / every) + 1; time * every <= to; time++) note(sum, [items[time % items.length]]);
  }
  return sum;
}

function gathered(role: Role): Amount[] {
  const { passed, earned, periods } = trials(role);
  if (!passed) return [];
  return note(earned.map((amount) => ({ ...amount })), incomeOf(passed, periods, periodsOf(idleSeconds(role))));
}

// fights

const enemiesAt = (id: number) => squadOf(barrierOf(id).icon, id, Math.round(FIRST * GROWTH ** (id - 1)));

/** From 1 on a factor, below a share that is taken off. */
const factorOf = (value: number) => (value >= 1 ? value : 1 - value);

/** The own army as tired as it is; damage that it takes is more or less of the enemies' attack. */
function sidesOf(role: Role, id: number): [Side, Side] {
  const { fatigue } = today(role);
  const row = Object.values(table('bravetrial_fatigue')).find(({ region }) => {
    const [least, most] = region.split(',').map(Number);
    return least <= fatigue && fatigue <= most;
  });
  const { attack = 1, hp = 1, beardamage = 1 } = row ?? {};
  return [
    strengthened(sideOf(role), { attack: factorOf(attack), hp: factorOf(hp) }), strengthened(enemiesAt(id), { attack: factorOf(beardamage) }),
  ];
}

function passBarrier(role: Role, id: number): Amount[] {
  const data = trials(role);
  const now = role.world.now();
  // what was earned so far keeps its rate
  data.earned = gathered(role);
  data.periods = periodsOf(idleSeconds(role));
  if (!data.passed) data.since = now;
  data.passed = id;
  const { first } = pioneersOf(role.world);
  const milestone = milestones().find(({ barrierid }) => barrierid === id);
  if (milestone && !first[id]) {
    first[id] = { n: player(role).name, icon: personOfRole(role).head, at: now };
    sendMail(role, { t: '勇者试炼首通', c: `您是全服第一位通过第 ${id} 关的指挥官！`, att: amountsOf(milestone.ppassrewards) });
  }
  tell(role, 'trialPassed', { barrier: id });
  return grant(role, amountsOf(barrierOf(id).passrewards));
}

/** The invented players go on climbing, too. */
function pioneersOf(world: World) {
  const data = pioneers(world);
  for (const { barrierid: id } of milestones()) {
    const at = data.began + (id - VANGUARD) * HOURS_A_BARRIER * HOUR;
    if (data.first[id] || at > world.now()) continue;
    const { name, head } = choose(neighbours().slice(0, 40), id);
    data.first[id] = { n: name, icon: head, at };
  }
  return data;
}

const firstWhoPassed = (world: World) =>
  Object.fromEntries(Object.entries(pioneersOf(world).first).map(([id, { at, ...k }]) => [id, { k, v: at }]));

// requests

function stateOf(role: Role): BraveTrialDataRes {
  const { passed, fatigue, free, bought } = today(role);
  return {
    o: passed, f: fatigue, bo: gathered(role), mt: passed ? CAP : 0, t: idleSeconds(role), qf: FREE - free,
    qb: mostBought(role) - bought,
  };
}

const mostBought = (role: Role) => Number(setting('quickNum')) + Number(table('vip_level')[player(role).vip]?.moptime ?? 0);

/** The client may ask for more than there is because a reply got lost: it learns how things stand. */
function decline(role: Role, state: number): never {
  push(role, 4672, stateOf(role));
  return refuse(state);
}

lineUp(BATTLE, (_role, key) => {
  const barrier = Object.values(table('bravetrial_barrier')).find(({ battleid }) => battleid === Number(key));
  if (!barrier) return undefined;
  const { id } = barrier;
  return lineUpOf(enemiesAt(id), () => ({ lv: 20 + id, a: Math.floor(id / 20), s: Math.floor(id / 6) }));
});

on(4661, stateOf);

on(4664, (role) => {
  const data = today(role);
  const id = data.passed + 1;
  if (!barrierOf(id)) decline(role, Refusal.notPossible);
  const { fr } = battle(role, ...sidesOf(role, id), { style: STYLE });
  data.fatigue += Number(barrierOf(id).expend);
  const ob = fr.w ? passBarrier(role, id) : [];
  const { o, f, mt } = stateOf(role);
  return { o, f, mt, fr, ob };
});

on(4665, (role) => ({ bo: gathered(role) }));

on(4666, (role) => {
  const ob = gathered(role);
  if (!ob.length) decline(role, Refusal.notPossible);
  Object.assign(trials(role), { since: role.world.now(), earned: [], periods: 0 });
  return { bo: [], t: 0, ob: grant(role, ob) };
});

on(4667, (role) => {
  const data = today(role);
  if (data.passed < Number(setting('quickOpen'))) decline(role, Refusal.notPossible);
  const ticket = amountOf(setting('quickItem'));
  if (data.free < FREE) {
    data.free++;
  } else if (Number(owned(role, ticket.k)) >= Number(ticket.v)) {
    pay(role, [ticket]);
  } else {
    if (data.bought >= mostBought(role)) decline(role, Refusal.usedUp);
    const prices = setting('quickCost').replaceAll(';', '').split('|').map((entry) => entry.split(',')[1]);
    pay(role, [amountOf(prices[data.bought] ?? prices.at(-1)!)]);
    data.bought++;
  }
  const { qf, qb } = stateOf(role);
  return { qf, qb, ob: grant(role, incomeOf(data.passed, 0, periodsOf(Number(setting('quickTime')) * MINUTE))) };
});

on(4668, (role) => ({ pa: firstWhoPassed(role.world), hg: trials(role).claimed }));

on(4669, (role, { bid }) => {
  const { claimed } = trials(role);
  const row = milestones().find(({ barrierid }) => barrierid === bid);
  if (!row || !pioneersOf(role.world).first[bid]) return refuse(Refusal.notPossible);
  if (claimed.includes(bid)) refuse(Refusal.claimed);
  claimed.push(bid);
  return { ob: grant(role, [amountOf(row.allpassrewards)]) };
});

/** How far somebody has climbed: the invented ones as far as they are strong. */
function heightOf(world: World, id: number) {
  const one = neighbour(id);
  const role = world.find(id);
  return one ? Math.floor(one.level * 1.3 + one.zeal * 6) : (role && trials(role).passed) ?? 0;
}

on(4671, (role, { oid }) => ({
  fs: friends(role).friends.filter((id) => heightOf(role.world, id) === oid).flatMap((id) => {
    const person = personOf(role.world, id);
    return person ? [{ n: person.name, s: String(person.power), ln: person.legion, h: person.head }] : [];
  }),
}));

onNewDay((role) => push(role, 4672, stateOf(role)));
// it allows more quick incomes
when('vipRaised', (role) => push(role, 4672, stateOf(role)));

veteran('braveTrials', ({ world }) => ({
  day: dayOf(world.now()), passed: 33, fatigue: 25, since: world.now() - 5.2 * HOUR, claimed: [5, 10, 15, 20],
}));
