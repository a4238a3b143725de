/*
 * Keeps the commands a role owns, each under its own uid, and apart from them a record of which
 * hero carries which uid in which slot. Who wears a command is stored only in that record, so
 * wearerOf searches it and wornBy resolves it back to commands. Requests check first, then pay,
 * then change the command or the slots, and finally report the hero concerned so that the hero
 * source is reckoned again. Other code can price commands and take away those that nobody wears.
 */
import type { DeployCommandVo, DeployHeroSlots } from '../../../src/growth/commands/DeployModel.ts';
import { setting, table } from '../../tables.ts';
import { type Attributes, heroSource } from '../attributes.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { tell, when } from '../events.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged, fetterPartner, heroes } from '../heroes/heroes.ts';
import { veteran } from '../veteran.ts';

type Command = Required<DeployCommandVo>;

const SYSTEM = 18;
const SLOTS = [1, 2];
const NOT_POSSIBLE = 1001;
/** What the campaign brings to begin with, by level: enough for a first command, and for its first levels. */
const FINDS: Record<number, string> = { 20: '64001:20;2601:100', 22: '64003:20;2601:100' };

/**
 * The uid counter last only grows, even when commands are taken away, so a uid is not given out
 * twice.
 */
export const deploy = part('deploy', () => ({
  commands: {} as Record<number, Command>,
  last: 0,
  /** By hero. */
  worn: {} as Record<number, DeployHeroSlots>,
}));

const rowOf = (tid: number) => table('command_base')[tid] ?? refuse(NOT_POSSIBLE);
const find = (role: Role, uid: number) => deploy(role).commands[uid] ?? refuse(NOT_POSSIBLE);
const listOf = (cell: string) => cell.split(',').map(Number);

/**
 * Gives undefined for a spare command. The keys of worn come back as text, hence the conversion to
 * a number.
 */
function wearerOf(role: Role, uid: number) {
  const [hero] = Object.entries(deploy(role).worn).find(([, slots]) => SLOTS.some((slot) => slots[slot] === uid)) ?? [];
  return hero === undefined ? undefined : Number(hero);
}

/**
 * Empty slots drop out, so the result holds no more than two commands, in slot order.
 */
const wornBy = (role: Role, hero: number) => SLOTS.flatMap((slot) => {
  const uid = deploy(role).worn[hero]?.[slot];
  return uid ? find(role, uid) : [];
});

/** What a hero carries out, as others see it. */
export const commandsOf = (role: Role, hero: number): number[] => wornBy(role, hero).map(({ tid }) => tid);

function make(role: Role, tid: number): number {
  const data = deploy(role);
  data.commands[++data.last] = { tid, lv: 0, star: 0 };
  return data.last;
}

/** What the levels after one cost, for a command of a quality. */
function levelCost(quality: number, from: number, to: number): Amount {
  // The item is read from the first level's row and used for the whole sum; the later rows supply
  // only amounts.
  const item = amountOf(table('command_level')[1].upgradeitem).k;
  let total = 0;
  // The level already reached is not paid again: from 3 to 5 takes rows 4 and 5.
  for (let level = from + 1; level <= to; level++) {
    const { upgradeitem, parm } = table('command_level')[level];
    // A quality that parm doesn't list pays the plain price.
    const factor = amountsOf(parm).find(({ k }) => k === quality)?.v ?? 1;
    // Rounding up happens per level, so that buying levels singly or together costs the same. Two
    // levels at 15 with factor 1.5 cost 23 + 23 = 46, not 45.
    total += Math.ceil(Number(amountOf(upgradeitem).v) * Number(factor));
  }
  return { k: item, v: total };
}

/** All that a command has cost: its fragments, and what its stars and levels took. */
export function costOfCommand({ tid, lv, star }: DeployCommandVo): Amount[] {
  const { patchid: k, fragment, promote, quality } = rowOf(tid);
  // Entry n of promote pays for going from star n to n + 1. With 10,20,30 and star 2 the stars
  // have cost 10 + 20 = 30.
  const stars = listOf(promote).slice(0, star).reduce((sum, count) => sum + count, 0);
  return [{ k, v: fragment + stars }, ...(lv ? [levelCost(quality, 0, lv)] : [])];
}

/** Commands that no hero carries out. */
export const spareCommands = (role: Role, uids: readonly number[]): Command[] =>
  uids.map((uid) => (wearerOf(role, uid) ? refuse(NOT_POSSIBLE) : find(role, uid)));

/** Takes them away, for those who melt them. */
export function takeCommands(role: Role, uids: readonly number[]): Command[] {
  // All uids are checked before the first is deleted, so one worn or unknown command leaves the
  // whole lot in place.
  const taken = spareCommands(role, uids);
  for (const uid of uids) delete deploy(role).commands[uid];
  return taken;
}

when('levelPassed', (role, { level }) => {
  if (FINDS[level]) grant(role, amountsOf(FINDS[level]));
});

// --- what commands give to who carries them out ---

fetterPartner(3, (role, hero, type) => wornBy(role, hero).some(({ tid }) => rowOf(tid).comtype === type));

heroSource(SYSTEM, (role, { id }) => {
  const sum: Attributes = {};
  const add = (list: string, factor = 1) => {
    for (const { k, v } of amountsOf(list)) sum[k] = (sum[k] ?? 0) + Number(v) * factor;
  };
  const worn = wornBy(role, id);
  for (const { tid, lv, star } of worn) {
    const { basics, senior, lvattr, starattr, talent } = rowOf(tid);
    add(basics);
    add(senior);
    add(lvattr, lv);
    add(starattr, star);
    // The talent list is indexed by star, and star 0 takes its first entry. Only that one row
    // counts, not those of lower stars.
    add(table('command_talent')[listOf(talent)[star]].attr);
  }
  // The bonus for a full pair follows the weaker side twice over: the lowest quality picks the
  // row, the lowest star its growth.
  if (worn.length === SLOTS.length) {
    const { baseattr, starcoefficient } = table('command_quality')[Math.min(...worn.map(({ tid }) => rowOf(tid).quality))];
    const star = Math.min(...worn.map((command) => command.star));
    const gains = starcoefficient.split(';').map(Number);
    // Gains belong to the lines of baseattr by position. A line of 100 with gain 5 and lowest star
    // 9 adds 100 + 9 × 5 = 145.
    amountsOf(baseattr).forEach(({ k, v }, line) => add(`${k}:${Number(v) + star * gains[line]}`));
  }
  return sum;
});

/** A command has changed: who carries it out feels it. */
function changed(role: Role, uid: number) {
  const hid = wearerOf(role, uid);
  if (hid) attributesChanged(role, [hid]);
  return { id: uid, cv: find(role, uid) };
}

// --- requests ---

on(4561, (role) => {
  const { commands: cm, worn: hpc } = deploy(role);
  return { cm, hpc };
});

on(4562, (role, { tid }) => {
  const { patchid: k, fragment: v } = rowOf(tid);
  pay(role, [{ k, v }]);
  const id = make(role, tid);
  tell(role, 'gained', { id: tid, count: 1 });
  return { id, cv: find(role, id) };
});

/** Levels and stars stay. A command that the hero's other slot rules out is taken off. */
on(4563, (role, { id, tid }) => {
  const command = find(role, id);
  const qualities = listOf(String(setting('command_init', 'commandSubstituteQuality')));
  const [old, wanted] = [rowOf(command.tid), rowOf(tid)];
  // Both the old and the wanted template must have a quality that the setting allows.
  if (old.id === wanted.id || ![old, wanted].every(({ quality }) => qualities.includes(quality))) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(String(setting('command_init', 'commandSubstituteCost')))]);
  command.tid = tid;
  // The wearer is looked up before the slot may be emptied; afterwards wearerOf would no longer
  // find the hero.
  const hid = wearerOf(role, id);
  const reply = changed(role, id);
  if (!hid) return reply;
  const po = deploy(role).worn[hid];
  const types = wornBy(role, hid).map((worn) => rowOf(worn.tid).comtype);
  // Fewer distinct types than commands means that both slots now hold the same type.
  if (new Set(types).size < types.length) {
    delete po[SLOTS.find((slot) => po[slot] === id)!];
    // A second report is needed, because changed made its own while the command was still in the
    // slot.
    attributesChanged(role, [hid]);
  }
  return { ...reply, hid, po };
});

on(4567, (role, { id, ty }) => {
  const command = find(role, id);
  // The number of rows is the highest level: from 98, asking for 5 with 100 rows gives 100.
  const to = Math.min(command.lv + ty, Object.keys(table('command_level')).length);
  // Written as a negation so that NaN is refused too, along with zero and negative requests.
  if (!(to > command.lv)) refuse(NOT_POSSIBLE);
  pay(role, [levelCost(rowOf(command.tid).quality, command.lv, to)]);
  command.lv = to;
  return changed(role, id);
});

on(4568, (role, { id }) => {
  const command = find(role, id);
  const { starmax, promote, patchid: k } = rowOf(command.tid);
  if (command.star >= starmax) refuse(NOT_POSSIBLE);
  pay(role, [{ k, v: listOf(promote)[command.star] }]);
  command.star++;
  return changed(role, id);
});

on(4569, (role, { id, hid, pos }) => {
  const { comtype } = rowOf(find(role, id).tid);
  // A command can be with one hero only, so it has to be taken off before another hero gets it.
  if (!SLOTS.includes(pos) || wearerOf(role, id) || !heroes(role).list.some((hero) => hero.id === hid)) refuse(NOT_POSSIBLE);
  const po = (deploy(role).worn[hid] ??= {});
  const other = po[SLOTS.find((slot) => slot !== pos)!];
  if (other && rowOf(find(role, other).tid).comtype === comtype) refuse(NOT_POSSIBLE);
  // Whatever this slot held before becomes spare just by being overwritten, as the command itself
  // doesn't know its wearer.
  po[pos] = id;
  attributesChanged(role, [hid]);
  return { hid, po };
});

on(4570, (role, { id, hid, pos }) => {
  const po = deploy(role).worn[hid];
  // The caller must name the command that really lies in the slot, so an outdated request doesn't
  // take off another one.
  if (po?.[pos] !== id) return refuse(NOT_POSSIBLE);
  delete po[pos];
  attributesChanged(role, [hid]);
  return { hid, po };
});

/** The first in the formation has two of the best; others have one, or none; some wait. */
veteran('deploy', (role) => {
  const commands: Record<number, Command> = {};
  let last = 0;
  // Returns the new uid, which lets the slots below be filled while the commands are being made.
  const add = (tid: number, lv = 0, star = 0) => {
    commands[++last] = { tid, lv, star };
    return last;
  };
  const [first, second, third, fourth] = Object.values(heroes(role).formation);
  const worn: Record<number, DeployHeroSlots> = {
    [first]: { 1: add(77001, 99, 9), 2: add(77010, 100, 10) },
    [second]: { 1: add(76006, 48, 4), 2: add(75004, 40, 3) },
    [third]: { 1: add(75002, 22, 1), 2: add(74008, 10) },
    [fourth]: { 2: add(74003, 5) },
  };
  add(76007, 12, 1);
  for (const tid of [76001, 75005, 75009, 74003, 74010]) add(tid);
  return { commands, last, worn };
});
