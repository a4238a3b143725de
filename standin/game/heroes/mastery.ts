/*
 * Lets heroes master skills in slots that are opened, promoted, changed towards a chosen skill and
 * rebuilt, each step at a price. The handlers share one state by hero and slot, and the attribute
 * source reads that state whenever a hero's attributes are summed. A handler that changes a slot
 * therefore writes it first and calls attributesChanged afterwards, so that the client is told the
 * new values.
 */
import { setting, table } from '../../tables.ts';
import { heroSource } from '../attributes.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged, heroes } from './heroes.ts';
import { veteran } from '../veteran.ts';

/**
 * The id of the skill is s, its present value v. All promotions are counted in p, those paid with
 * the better item in n, which decides what a rebuild gives back.
 */
interface Slot {
  s: number;
  p: number;
  v: number;
  n: number;
}
/** What a slot is changed towards, and how often it was. */
interface Target {
  skill: number;
  changes: number;
}

const NOT_POSSIBLE = 1001;
const SYSTEM = 57;
const DIAMONDS = 1;
/** A slot begins with this share of its skill's full value. */
const START = 0.1;
/** In percent: a promotion brings more, and how much more. */
const LUCK = { chance: 15, bonus: 50 };
/** The better item brings so much more. */
const BETTER = 3;

/**
 * Slots are kept by hero id and then by slot number, targets under one joined key such as
 * "21007:0". Code that moves a hero's mastery has to handle both shapes.
 */
export const mastery = part('mastery', () => ({
  slots: {} as Record<number, Record<number, Slot>>,
  targets: {} as Record<string, Target>,
}));

const skillRow = (id: number) => table('mastery_skill')[id] ?? refuse(NOT_POSSIBLE);
const heroRow = (id: number) => table('mastery_hero')[id] ?? refuse(NOT_POSSIBLE);
const slotOf = (role: Role, { hid, bar }: { hid: number; bar: number }) => mastery(role).slots[hid]?.[bar] ?? refuse(NOT_POSSIBLE);

/** A skill that another slot has got meanwhile is no target any more; the changes made for it count for the next one. */
function targetOf(role: Role, { hid, bar }: { hid: number; bar: number }): Target {
  // Even a mere question creates the entry. The hero must have slots already, since the next line
  // lists them without a fallback.
  const target = (mastery(role).targets[`${hid}:${bar}`] ??= { skill: 0, changes: 0 });
  const isTaken = Object.entries(mastery(role).slots[hid]).some(([slot, { s }]) => Number(slot) !== Number(bar) && s === target.skill);
  if (isTaken) target.skill = 0;
  return target;
}
/**
 * Two decimals, so that repeated gains don't pile up floating-point remainders and a full value
 * equals its limit exactly.
 */
const rounded = (value: number) => Math.round(value * 100) / 100;

/** Any skill that the hero has not mastered yet. */
function newSkill(role: Role, hid: number) {
  // The skill of the slot that is being changed counts as taken too, so a change can't bring the
  // same skill again.
  const taken = Object.values(mastery(role).slots[hid] ?? {}).map(({ s }) => s);
  const free = Object.values(table('mastery_skill')).map(({ id }) => Number(id)).filter((id) => !taken.includes(id));
  return free[Math.floor(role.world.random() * free.length)];
}

heroSource(SYSTEM, (role, { id }) => Object.fromEntries(Object.values(mastery(role).slots[id] ?? {}).map(({ s, v }) => {
  // Values of numtype 1 count as they are, the others are percentages: 7.2 becomes 0.072.
  const { attribute, numtype } = skillRow(s);
  return [Number(attribute), numtype === 1 ? v : v / 100];
})));

on(4831, (role) => ({ sl: mastery(role).slots }));

on(4832, (role, { hid, bar }) => {
  const hero = heroes(role).list.find(({ id }) => id === hid) ?? refuse(NOT_POSSIBLE);
  const { condition, openitem } = heroRow(hid);
  const degree = String(condition).split(';')[bar];
  // The hero's degree must reach the entry for this slot, and a slot that is filled already can't
  // be opened again.
  if (degree === undefined || hero.adv < Number(degree) || mastery(role).slots[hid]?.[bar]) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(String(openitem).split(';')[bar])]);
  const s = newSkill(role, hid);
  const slot = { s, p: 0, v: rounded(Number(skillRow(s).addattr) * START), n: 0 };
  (mastery(role).slots[hid] ??= {})[bar] = slot;
  attributesChanged(role, [hid]);
  return { s, v: slot.v };
});

on(4833, (role, { hid, bar, num, type }) => {
  const slot = slotOf(role, { hid, bar });
  const { addattr, addattrup } = skillRow(slot.s);
  const item = amountsOf(heroRow(hid).promoteitem)[type];
  // The type is an index into the hero's promotion items: 0 takes the first one, 1 the better one.
  if (!item || (num !== 1 && num !== 10) || slot.v >= Number(addattr)) refuse(NOT_POSSIBLE);
  let value = slot.v;
  const ul: { k: number; v: number }[] = [];
  // what is full takes no more
  while (ul.length < num && value < Number(addattr)) {
    const k = role.world.random() * 100 < LUCK.chance ? LUCK.bonus : 0;
    // With a step of 2, the better item and luck, the gain is 2 * 3 * 1.5 = 9, before the cap at
    // what is missing.
    const gain = Number(addattrup) * (type ? BETTER : 1) * (1 + k / 100);
    const v = rounded(Math.min(gain, Number(addattr) - value));
    value = rounded(value + v);
    ul.push({ k, v });
  }
  // Only promotions that took place are paid: if ten are asked for and the fourth fills the skill,
  // the price is for four. The slot itself is untouched until after this.
  pay(role, [{ k: item.k, v: Number(item.v) * ul.length }]);
  slot.v = value;
  slot.p += ul.length;
  if (type) slot.n += ul.length;
  attributesChanged(role, [hid]);
  return { p: slot.p, v: slot.v, n: slot.n, ul };
});

const answer = ({ bar }: { bar: number }, { skill, changes }: Target) => ({ c: changes, b: bar, s: skill });

on(4834, (role, { sid, ...asked }) => {
  // Called for its refusal alone: targetOf needs a hero with slots.
  slotOf(role, asked);
  skillRow(sid);
  if (Object.values(mastery(role).slots[asked.hid]).some(({ s }) => s === sid)) refuse(NOT_POSSIBLE);
  const target = targetOf(role, asked);
  target.skill = sid;
  return answer(asked, target);
});
on(4835, (role, asked) => {
  slotOf(role, asked);
  return answer(asked, targetOf(role, asked));
});

on(4836, (role, asked) => {
  const slot = slotOf(role, asked);
  const target = targetOf(role, asked);
  // targetOf has just cleared a target that another slot holds, so the certain change below can't
  // give the hero one skill twice.
  if (!target.skill || slot.s === target.skill) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(String(setting('mastery_init', 'changeItem')))]);
  const os = slot.s;
  // Progress is carried over as a share: 36 of 72 is a half, which becomes 20 in a skill whose
  // full value is 40.
  const share = slot.v / Number(skillRow(os).addattr);
  // With a mustNum of 10, nine changes that missed make the tenth certain. Reaching the target, by
  // luck or not, sets the count back to 0.
  const isCertain = target.changes + 1 >= Number(setting('mastery_init', 'mustNum'));
  slot.s = isCertain ? target.skill : newSkill(role, asked.hid);
  slot.n = 0;
  slot.v = rounded(Number(skillRow(slot.s).addattr) * share);
  target.changes = slot.s === target.skill ? 0 : target.changes + 1;
  attributesChanged(role, [asked.hid]);
  return { s: slot.s, p: slot.p, v: slot.v, os, c: target.changes };
});

on(4837, (role, { num }) => {
  // A negative number would otherwise turn the price negative.
  if (!(Number.isInteger(num) && num > 0)) refuse(NOT_POSSIBLE);
  const { v } = amountOf(String(setting('mastery_init', 'changeItemCost')));
  pay(role, [{ k: DIAMONDS, v: Number(v) * num }]);
  return { ob: grant(role, [{ k: amountOf(String(setting('mastery_init', 'changeItem'))).k, v: num }]) };
});

on(4838, (role, { hid, bar }) => {
  const slot = slotOf(role, { hid, bar });
  const full = Number(skillRow(slot.s).addattr);
  if (slot.v / full < Number(setting('mastery_init', 'rebuildPct'))) refuse(NOT_POSSIBLE);
  const { rebuildcost, promoteitem } = heroRow(hid);
  pay(role, [amountOf(String(rebuildcost))]);
  const { k, v } = amountsOf(promoteitem)[1];
  // Worked out before the reset below clears n. If one promotion takes 2 items and n is 12, 24
  // come back; promotions with the simple item return nothing.
  const back: Amount[] = slot.n ? [{ k, v: Number(v) * slot.n }] : [];
  Object.assign(slot, { p: 0, n: 0, v: rounded(full * START) });
  attributesChanged(role, [hid]);
  return { hid, bar, mvo: slot, ob: grant(role, back) };
});

veteran('mastery', () => ({
  slots: {
    21007: { 0: { s: 9033, p: 30, v: 7.2, n: 12 }, 1: { s: 9003, p: 12, v: 2600, n: 0 } }, 24003: { 0: { s: 9024, p: 9, v: 4.6, n: 2 } },
    21002: { 0: { s: 9032, p: 4, v: 3.2, n: 1 }, 1: { s: 9011, p: 2, v: 2.4, n: 0 }, 2: { s: 9001, p: 40, v: 540, n: 30 } },
  },
  targets: {},
}));
