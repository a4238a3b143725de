/*
 * Keeps a role's hero arms by uid, with levels, steps, marks and the wearer all stored on the arm
 * itself. Requests find the arm, check limits, pay, change it in place and then report its wearer,
 * if there is one. The same cost functions serve both the payments and what a reset or the
 * workshop gives back, so the two follow the same tables. Marks come from the world's random
 * numbers, and the hero source at the end adds up whatever a hero wears.
 */
import { Channel, MessageType } from '../../../src/social/chat/ChatMessage.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { type Attributes, heroSource } from '../attributes.ts';
import { type Amount, amountOf, amountsOf, grant, note, pay } from '../bag.ts';
import { actorOf, sayToAll } from '../social/chat.ts';
import { tell } from '../events.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged, heroes } from '../heroes/heroes.ts';
import { levels } from '../campaign/levels.ts';
import { personOfRole } from '../people.ts';
import { veteran } from '../veteran.ts';

const SYSTEM = { arms: 65, marks: 98, reset: 106 } as const;
const UNKNOWN = 1401;
const NOT_POSSIBLE = 1001;
const SHOWN = 1;
/** How often marks of each quality come. */
const CHANCES: readonly (readonly [quality: number, chance: number])[] = [[4, 0.5], [5, 0.3], [6, 0.15], [7, 0.05]];

interface Arm {
  tid: number;
  lv: number;
  step: number;
  /**
   * Level of the marks, raised apart from lv; it decides which slots are open.
   */
  mlv: number;
  /**
   * Mark ids by slot, counted from 1.
   */
  ams: Record<number, number>;
  /**
   * Slots whose marks are locked and survive a new draw.
   */
  aml: number[];
  /**
   * The hero who wears it, or 0 for nobody; the checks for a free arm rely on 0 being falsy.
   */
  hid: number;
}

/**
 * The defaults are built on each call, so no two arms share the same ams or aml object.
 */
const newArm = (tid: number, growth: Partial<Arm> = {}): Arm => ({ tid, lv: 0, step: 0, mlv: 0, ams: {}, aml: [], hid: 0, ...growth });

/** A new player finds one for each position when the system opens. */
export const heroArms = part('heroArms', () => ({ last: 2, list: { 1: newArm(94001), 2: newArm(94003) } as Record<string, Arm> }));

const setting = (name: string) => String(settingOf('arms_init', name));
/**
 * A quality missing from the setting counts as 0, which means no slots, no locks or no mark
 * levels.
 */
const byQuality = (name: string, quality: number) => Number(amountsOf(setting(name)).find(({ k }) => k === quality)?.v ?? 0);
const find = (role: Role, uid: number | string) => heroArms(role).list[uid] ?? refuse(UNKNOWN);
const rowOf = ({ tid }: Arm) => table('arms_arms')[tid];

function mustBeOpen(role: Role, system: number) {
  if (levels(role).passed < table('open_system')[system].paper) refuse(NOT_POSSIBLE);
}

/** Whoever wears the arm is stronger now, or weaker. */
function changed(role: Role, { hid }: Arm) {
  if (hid) attributesChanged(role, [hid]);
}

/**
 * Row n holds the price of reaching level n, so going from 18 to 20 takes rows 19 and 20.
 */
const costOfLevels = (from: number, to: number): Amount[] =>
  note([], Array.from({ length: to - from }, (_, index) => amountOf(table('arms_upgrade')[from + index + 1].upgradeitem)));

function costOfStep({ armspatchid, quality }: Tables['arms_arms'], step: number): Amount[] {
  const { upgradeitem, expend } = table('arms_advance')[step];
  const fragments = amountsOf(expend).find(({ k }) => k === quality)?.v;
  return [...amountsOf(upgradeitem), ...(fragments ? [{ k: armspatchid, v: fragments }] : [])];
}

function costOfMarks({ armspatchid }: Tables['arms_arms'], level: number): Amount[] {
  const { upgradeitem, patchnum } = table('arms_marklevel')[level];
  return [...amountsOf(upgradeitem), ...(patchnum ? [{ k: armspatchid, v: patchnum }] : [])];
}

/** What levels and steps of an arm have cost. */
function spentOn(arm: Arm): Amount[] {
  // Works the cost out from lv and step, as no record of payments is kept. Mark levels are left
  // out because a reset doesn't touch them.
  const row = rowOf(arm);
  const steps = Array.from({ length: arm.step }, (_, index) => costOfStep(row, index + 1));
  return note([], [...costOfLevels(0, arm.lv), ...steps.flat()]);
}

/** A mark that the arm doesn't have yet. */
function draw(role: Role, taken: readonly number[]): number {
  let dice = role.world.random();
  // Takes each chance off the dice until it falls below zero: 0.85 goes to 0.35, 0.05 and then
  // -0.10, which is quality 6. The fallback covers a remainder left by rounding.
  const [quality] = CHANCES.find(([, chance]) => (dice -= chance) < 0) ?? CHANCES[0];
  // Compares types and not ids, so an arm doesn't get a second mark of a type it already has.
  const kinds = new Set(taken.map((id) => table('arms_mark')[id].type));
  const marks = Object.values(table('arms_mark')).filter(({ color, type }) => color === quality && !kinds.has(type));
  return marks[Math.floor(role.world.random() * marks.length)].id;
}

/**
 * Quality limits how many thresholds count, and mlv decides which of them are reached. With
 * thresholds 1;5;10, all within the limit, mlv 6 opens slots 1 and 2.
 */
const openSlots = (arm: Arm): number[] => setting('openLevel').split(';')
  .slice(0, byQuality('markNum', rowOf(arm).quality))
  .flatMap((level, place) => (arm.mlv >= Number(level) ? [place + 1] : []));

on(4881, (role) => {
  const { list } = heroArms(role);
  const hpa: Record<string, Record<string, string>> = {};
  // Builds hero, then position, then uid from the hid of each arm; nothing of this is stored, so
  // it can't drift from the list.
  for (const [uid, arm] of Object.entries(list)) if (arm.hid) (hpa[arm.hid] ??= {})[rowOf(arm).pos] = uid;
  return { am: list, hpa };
});

on(4882, (role, { tid, num }) => {
  mustBeOpen(role, SYSTEM.arms);
  const { armspatchid, compose } = table('arms_arms')[tid] ?? refuse(UNKNOWN);
  const count = Math.floor(num);
  // Refuses NaN as well as counts below 1; a count of 2.7 has already become 2.
  if (!(count >= 1)) refuse(NOT_POSSIBLE);
  pay(role, [{ k: armspatchid, v: compose * count }]);
  const data = heroArms(role);
  const ca = Object.fromEntries(Array.from({ length: count }, () => [++data.last, newArm(tid)]));
  Object.assign(data.list, ca);
  tell(role, 'gained', { id: tid, count });
  return { ca };
});

/** As many levels as were asked for, but none past the cap of the step. */
on(4883, (role, { id, ty }) => {
  const arm = find(role, id);
  // At least one level is asked for. At level 18 with a limit of 20, a request for 10 buys two.
  const to = Math.min(arm.lv + Math.max(1, Math.floor(ty)), table('arms_advance')[arm.step].levellimit);
  if (to <= arm.lv) refuse(NOT_POSSIBLE);
  pay(role, costOfLevels(arm.lv, to));
  arm.lv = to;
  changed(role, arm);
  return { id, ua: arm };
});

on(4884, (role, { id }) => {
  const arm = find(role, id);
  const row = rowOf(arm);
  // The step limit is tested first, so the row of the next step is read only when there is one to
  // reach.
  if (arm.step >= row.limit || arm.lv < table('arms_advance')[arm.step + 1].unlock) refuse(NOT_POSSIBLE);
  pay(role, costOfStep(row, arm.step + 1));
  arm.step++;
  changed(role, arm);
  return { id, ua: arm };
});

/** Whoever wore the arm loses it, and the hero's former arm is free. */
on(4885, (role, { id, hid, pos }) => {
  const arm = find(role, id);
  // An arm that somebody wears is refused here, so it has to be taken off first; only the hero's
  // own former arm is freed below.
  if (rowOf(arm).pos !== pos || arm.hid || !heroes(role).list.some((hero) => hero.id === hid)) refuse(NOT_POSSIBLE);
  const ua: Record<string, Arm> = { [id]: arm };
  for (const [uid, other] of Object.entries(heroArms(role).list)) {
    if (other.hid !== hid || rowOf(other).pos !== pos) continue;
    other.hid = 0;
    ua[uid] = other;
  }
  // Set after the loop, which would otherwise meet this very arm in the hero's position and free
  // it again.
  arm.hid = hid;
  attributesChanged(role, [hid]);
  return { hid, pos, id, ua };
});

on(4886, (role, { id, hid }) => {
  const arm = find(role, id);
  // Without the first test, a request with hero 0 would match an arm that nobody wears.
  if (!hid || arm.hid !== hid) refuse(NOT_POSSIBLE);
  arm.hid = 0;
  attributesChanged(role, [hid]);
  return { hid, pos: rowOf(arm).pos, ua: { [id]: arm } };
});

on(4887, (role, { id }) => {
  const arm = find(role, id);
  const { name, quality } = rowOf(arm);
  sayToAll(role.world, {
    c: Channel.world, t: MessageType.shared, s: role.id, sAct: actorOf(personOfRole(role)), temp: SHOWN, f: [name], q: [quality],
    share: { avo: { ...arm } },
  });
  return {};
});

/** Some levels open a slot, and a mark with it. */
on(4888, (role, { id, num }) => {
  mustBeOpen(role, SYSTEM.marks);
  const arm = find(role, id);
  const row = rowOf(arm);
  const to = Math.min(arm.mlv + Math.max(1, Math.floor(num)), byQuality('maxLevel', row.quality));
  if (to <= arm.mlv) refuse(NOT_POSSIBLE);
  pay(role, Array.from({ length: to - arm.mlv }, (_, index) => costOfMarks(row, arm.mlv + index + 1)).flat());
  arm.mlv = to;
  // Needs the new mlv, since openSlots reads it. Slots that are filled keep their marks, and each
  // draw sees the ones made just before, so their types differ too.
  for (const slot of openSlots(arm)) arm.ams[slot] ??= draw(role, Object.values(arm.ams));
  changed(role, arm);
  return { id, lv: arm.mlv, mku: arm.ams };
});

on(4889, (role, { id, pos }) => {
  const arm = find(role, id);
  if (!arm.ams[pos]) refuse(NOT_POSSIBLE);
  const isLocked = arm.aml.includes(pos);
  if (!isLocked) {
    if (arm.aml.length >= byQuality('lockNum', rowOf(arm).quality)) refuse(NOT_POSSIBLE);
    // Entries start with the number of the lock: with one slot locked, the entry beginning with 2;
    // is looked for. Without an entry the lock is free.
    const price = setting('lockCost').split('|').find((entry) => entry.startsWith(`${arm.aml.length + 1};`));
    if (price) pay(role, [amountOf(price.split(';')[1])]);
  }
  // Unlocking costs nothing and gives nothing back.
  arm.aml = isLocked ? arm.aml.filter((slot) => slot !== pos) : [...arm.aml, pos];
  return { id, pos, ls: isLocked ? 0 : 1 };
});

on(4890, (role, { id }) => {
  const arm = find(role, id);
  const slots = Object.keys(arm.ams).map(Number);
  const free = slots.filter((slot) => !arm.aml.includes(slot));
  if (!free.length) refuse(NOT_POSSIBLE);
  // One price covers the whole draw, however many slots are free.
  pay(role, [amountOf(setting('markCost'))]);
  // Locked marks go in first, so that the draws below avoid their types. The old marks of free
  // slots are left out and may come up again.
  const ams = Object.fromEntries(arm.aml.map((slot) => [slot, arm.ams[slot]]));
  for (const slot of free) ams[slot] = draw(role, Object.values(ams));
  arm.ams = ams;
  changed(role, arm);
  return { id, ams };
});

/** Levels and steps begin anew; marks stay. */
on(4891, (role, { id }) => {
  mustBeOpen(role, SYSTEM.reset);
  const arm = find(role, id);
  if (arm.lv < Number(setting('resetLevel'))) refuse(NOT_POSSIBLE);
  // Must come before lv and step are cleared, or there would be nothing to give back.
  const ob = grant(role, spentOn(arm));
  Object.assign(arm, { lv: 0, step: 0 });
  changed(role, arm);
  return { id, ua: arm, ob };
});

/** The workshop takes arms that nobody wears. */
export function takeArms(role: Role, uids: readonly string[]): Arm[] {
  const { list } = heroArms(role);
  const arms = uids.map((uid) => find(role, uid));
  // Every arm is found and checked before the first is deleted, so a refusal leaves the list
  // whole.
  if (arms.some(({ hid }) => hid)) refuse(NOT_POSSIBLE);
  for (const uid of uids) delete list[uid];
  return arms;
}

/** Taken apart, an arm gives back its fragments and all that it has cost. */
export function worthOf(arm: Arm): Amount[] {
  const row = rowOf(arm);
  // Counts the rows for mark levels 1 to mlv. What locks and new draws cost isn't kept on the arm
  // and doesn't enter here.
  const marks = Array.from({ length: arm.mlv }, (_, index) => costOfMarks(row, index + 1));
  return [{ k: row.armspatchid, v: row.compose }, ...spentOn(arm), ...marks.flat()];
}

function attributesOf(arm: Arm): Attributes {
  const sum: Attributes = {};
  const add = (list: unknown, factor = 1) => {
    for (const { k, v } of amountsOf(list)) sum[k] = (sum[k] ?? 0) + Number(v) * factor;
  };
  const { attribute, upgradeattr, advanceattr, talent } = rowOf(arm);
  add(attribute);
  add(upgradeattr, arm.lv);
  add(advanceattr, arm.step);
  // Here k is the step a talent needs and v its id, so at step 4 the talents for steps 1 to 4 all
  // count.
  for (const { k, v } of amountsOf(talent)) if (k <= arm.step) add(table('arms_talent')[Number(v)].attribute);
  // Only the row of the current mark level is added, not those below it. Level 0 is skipped.
  if (arm.mlv) add(table('arms_marklevel')[arm.mlv].attribute);
  for (const id of Object.values(arm.ams)) {
    const { atttype, attribute: value, skill } = table('arms_mark')[id];
    // A mark with a skill gives that talent's attributes in place of its own type and value.
    add(skill ? table('arms_talent')[skill].attribute : `${atttype}:${value}`);
  }
  return sum;
}

heroSource(SYSTEM.arms, (role, { id }) => {
  const sum: Attributes = {};
  for (const arm of Object.values(heroArms(role).list)) {
    if (arm.hid !== id) continue;
    for (const [k, v] of Object.entries(attributesOf(arm))) sum[Number(k)] = (sum[Number(k)] ?? 0) + v;
  }
  return sum;
});

/** The best heroes wear arms of every quality, one of them at its top; spare ones wait in the bag. */
veteran('heroArms', () => {
  const list = [
    newArm(97001, { hid: 21007, lv: 100, step: 9, mlv: 20, ams: { 1: 57, 2: 117, 3: 16, 4: 135, 5: 26 }, aml: [1, 2] }),
    newArm(96003, { hid: 21007, lv: 46, step: 4, mlv: 6, ams: { 1: 26, 2: 126, 3: 34 }, aml: [1] }),
    newArm(95001, { hid: 24003, lv: 30, step: 2, mlv: 2, ams: { 1: 45 } }),
    newArm(94003, { hid: 24003, lv: 18, step: 1 }),
    newArm(95004, { hid: 22005, lv: 12, step: 1, mlv: 1, ams: { 1: 54 } }),
    newArm(96002, { lv: 5 }), newArm(95002), newArm(95003), newArm(94002), newArm(94004, { lv: 20, step: 1 }), newArm(94001), newArm(94001), newArm(97004),
  ];
  // Uids follow the order of the list from 1, and last equals its length, so the next arm made
  // gets 14.
  return { last: list.length, list: Object.fromEntries(list.map((arm, place) => [place + 1, arm])) };
});
