/*
 * Serves the welfare window: buying gold, taking the day's gifts and signing in over periods of 28
 * days. Gold and gifts keep daily records that start again with a new day, whereas signing in
 * counts from the role's own first day and is cleared when a new period is first looked at.
 * Handlers reach these records through supplies, gifts and signing, which bring them up to date;
 * reading the raw parts instead could show old counts. On a new day the three states are pushed to
 * the client.
 */
import { setting, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { daily, dayOf, dayStart, on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { levels } from '../campaign/levels.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';

const CLAIMED = 1203;
const NOT_YET = 1001;

const vipOf = (role: Role) => player(role).vip;

// --- gold ---

const supplyPart = part('coinSupply', () => ({ day: 0, free: 0, total: 0 }));
const supplies = daily(supplyPart, () => ({ free: 0, total: 0 }));
/** How likely a supply is multiplied, by how much. */
const CRITICAL = [[0.03, 5], [0.1, 3], [0.25, 2]];
const supplyState = (role: Role) => {
  const { free, total } = supplies(role);
  return { freeNum: free, totalNum: total, fcd: 0 };
};

on(4302, supplyState);
on(4303, (role, { num }) => {
  const data = supplies(role);
  // The day's limit grows with the VIP level and counts free supplies too.
  const most = Number(setting('goldsupply_init', 'num')) + table('vip_level')[vipOf(role)].goldsupply;
  // Fractions and numbers below 1 have to be stopped here, because num later multiplies the price
  // and sets the length of the list.
  if (!Number.isInteger(num) || num < 1 || data.total + num > most) refuse(NOT_YET);
  const isFree = data.free < Number(setting('goldsupply_init', 'freeNum'));
  // While a free supply is left it must be taken alone, so one request never mixes free and paid
  // ones.
  if (isFree && num > 1) refuse(NOT_YET);
  const { k, v } = amountOf(String(setting('goldsupply_init', 'cost')));
  if (!isFree) pay(role, [{ k, v: Number(v) * num }]);
  data.total += num;
  if (isFree) data.free++;
  const row = table('goldsupply_goldawards')[levels(role).passed];
  const one = row ? amountOf(row.goldawards) : { k: 2, v: 0 };
  const r = Array.from({ length: num }, () => {
    const dice = role.world.random();
    // The chances are upper bounds in ascending order: a dice of 0.02 gives 5, 0.07 gives 3, 0.2
    // gives 2 and 0.5 gives 1. So the multiples come up in 3, 7 and 15 percent of the supplies.
    return CRITICAL.find(([chance]) => dice < chance)?.[1] ?? 1;
  });
  const ob = r.map((rate) => ({ k: one.k, v: Number(one.v) * rate }));
  // Granted as one sum, while the answer lists the supplies one by one with their rates in r.
  grant(role, [{ k: one.k, v: ob.reduce((sum, { v }) => sum + v, 0) }]);
  return { dailyFree: data.free, total: data.total, cd: 0, ob, r };
});
onNewDay((role) => push(role, 4301, supplyState(role)));

// --- today's gifts ---

const giftPart = part('dailyWelfare', () => ({ day: 0, dg: 0, vdg: 0 }));
const gifts = daily(giftPart, () => ({ dg: 0, vdg: 0 }));
const giftState = (role: Role) => {
  const { dg, vdg } = gifts(role);
  return { dg, vdg };
};

/** The gift for everybody is that of level 0. */
function take(role: Role, flag: 'dg' | 'vdg'): Amount[] {
  gifts(role)[flag] = 1;
  const level = flag === 'dg' ? 0 : vipOf(role);
  return amountsOf(Object.values(table('welfare_daily')).filter(({ lv }) => lv === level).map(({ reward }) => reward).join(';'));
}

/**
 * Gives those of the named gifts that are still open and refuses only if none is. Whoever has
 * taken dg and then asks for both gets just vdg.
 */
function claim(role: Role, flags: readonly ('dg' | 'vdg')[]) {
  const open = flags.filter((flag) => !gifts(role)[flag]);
  if (!open.length) refuse(CLAIMED);
  const ob = grant(role, open.flatMap((flag) => take(role, flag)));
  return { ...giftState(role), ob };
}

on(4451, giftState);
on(4452, (role) => claim(role, ['dg']));
on(4453, (role) => claim(role, ['vdg']));
on(4454, (role) => claim(role, ['dg', 'vdg']));
onNewDay((role) => push(role, 4459, giftState(role)));

// --- signing in ---

const PERIOD = 28;
const GROUPS = 2;
const signs = part('dailySign', ({ created }) => ({
  /** Each role begins with its own first day: nobody has missed days before it. */
  firstDay: dayOf(created),
  /** Which period the days belong to. */
  period: -1,
  signed: [] as number[],
  claimed: [] as number[],
  /** Missed days signed later. */
  late: 0,
}));

/** The period of now and the day in it, from 1. */
function dateOf(role: Role) {
  const day = dayOf(role.world.now()) - signs(role).firstDay;
  // On the 30th day after the first one, 30 / 28 gives period 1 and the remainder 2 gives day 3.
  return { period: Math.floor(day / PERIOD), day: (day % PERIOD) + 1 };
}

/**
 * Clears the days when the period has changed. The stored period starts at -1, so a new role's
 * first call fills it in as well. The record itself stays the same object, and callers may change
 * what they get.
 */
function signing(role: Role) {
  const data = signs(role);
  const { period } = dateOf(role);
  return data.period === period ? data : Object.assign(data, { period, signed: [], claimed: [], late: 0 });
}

function signState(role: Role) {
  const { signed, claimed, late, period } = signing(role);
  const { day } = dateOf(role);
  // The first moment of the next period, from which the seconds left are counted.
  const end = dayStart(signs(role).firstDay + (period + 1) * PERIOD);
  return {
    g: (period % GROUPS) + 1, ds: day, rn: late, ilg: signed.includes(day) ? 1 : 0, rs: signed, ras: claimed,
    rst: Math.ceil((end - role.world.now()) / SECOND),
  };
}

/** A day's reward, as often as the player's level makes it. */
function sign(role: Role, day: number) {
  const { g } = signState(role);
  // Looked up before the day is recorded, so a day without a row is refused and stays unsigned.
  const row = Object.values(table('welfare_month')).find((one) => one.group === g && one.day === day) ?? refuse(NOT_YET);
  signing(role).signed.push(day);
  const { k, v } = amountOf(row.reward);
  // With ratetype 1 the multiple is only for those whose VIP level reaches ratecond; with another
  // type it is for everybody.
  const isMultiplied = row.rate > 0 && (row.ratetype !== 1 || vipOf(role) >= row.ratecond);
  return grant(role, [{ k, v: Number(v) * (isMultiplied ? row.rate : 1) }]);
}

on(4455, signState);
on(4456, (role) => {
  const { day } = dateOf(role);
  if (signing(role).signed.includes(day)) refuse(CLAIMED);
  const ob = sign(role, day);
  const { ds, ilg, rs } = signState(role);
  return { ob, ds, ilg, rs };
});
on(4457, (role, { day }) => {
  const data = signing(role);
  // Only days before today can be made up for; today has its own handler. The negated form also
  // refuses a missing day.
  if (!(day >= 1 && day < dateOf(role).day)) refuse(NOT_YET);
  if (data.signed.includes(day)) refuse(CLAIMED);
  // Prices depend on how many days were made up for in this period, not on which day it is. With
  // freerepairnum 1, the first is free and the second costs what the setting lists under 2.
  const ordinal = data.late + 1;
  const { freerepairnum, repairnum } = table('welfare_repairsign')[vipOf(role)];
  if (ordinal > repairnum) refuse(NOT_YET);
  const costs = new Map(String(setting('welfare_init', 'repairSignCost')).split('|').map((one) => one.split(',') as [string, string]));
  if (ordinal > freerepairnum) pay(role, [amountOf(costs.get(String(ordinal))!)]);
  data.late = ordinal;
  return { ob: sign(role, day), rn: data.late, rs: data.signed };
});
on(4458, (role, { day }) => {
  const { signed, claimed } = signing(role);
  const { g } = signState(role);
  const tier = Object.values(table('welfare_monthacc')).find((one) => one.group === g && one.daycond === day) ?? refuse(NOT_YET);
  // Counts signed days, in a row or not, and those signed late count as well.
  if (signed.length < day) refuse(NOT_YET);
  if (claimed.includes(day)) refuse(CLAIMED);
  claimed.push(day);
  return { ob: grant(role, amountsOf(tier.reward)), ras: claimed };
});
onNewDay((role) => push(role, 4460, signState(role)));

// Began 13 days ago, so today is day 14 and still unsigned; days 4 and 9 were missed and can be
// signed late.
veteran('dailySign', ({ world }) => ({
  firstDay: dayOf(world.now()) - 13, period: 0, signed: [1, 2, 3, 5, 6, 7, 8, 10, 11, 12, 13], claimed: [3], late: 1,
}));
veteran('coinSupply', ({ world }) => ({ day: dayOf(world.now()), free: 1, total: 4 }));
