/*
 * Trains heroes in the fort's camps: a training is paid for, runs for as long as its mode says,
 * and then brings fragments and items. The camps are read through `today`, so that a new day has
 * set back their counts before anything relies on them. `begin` pays and starts the clock, and the
 * camp then holds its hero until the awards are taken; only at that point is the energy charged.
 * Handlers answer with the camp's record, which is read afresh and therefore has to come after the
 * change.
 */
import type { FortCamp } from '../../../src/fort/FortRecords.ts';
import { table } from '../../tables.ts';
import { type Amount, amountOf, grant, pay } from '../bag.ts';
import { daily, dayOf, HOUR, on, part, refuse, type Role, SECOND } from '../game.ts';
import { findHero } from '../heroes/heroes.ts';
import { drops, levels } from '../campaign/levels.ts';
import { veteran } from '../veteran.ts';
import { Refusal, secondsUntil, setting } from './common.ts';

interface Camp {
  /**
   * Set from the start of a training until its awards are taken, so a finished one still occupies
   * the camp. Without it the camp is idle, whatever `until` and `mode` still say.
   */
  hid?: number;
  /** When the training ends. */
  until: number;
  mode: number;
  /** Trainings of today, and energy that is spent. */
  used: number;
  spent: number;
}
interface Mode {
  costs: Amount[];
  ms: number;
  multiple: number;
  energy: number;
}

const Refill = { item: 0, question: 1 } as const;
const QUESTION_BRINGS = 1;
const fresh = (): Camp => ({ until: 0, mode: 0, used: 0, spent: 0 });

/**
 * `asked` is the row of the open question, 0 for none. A training that runs over midnight goes on,
 * since a new day sets back only `used`, `spent` and `asked`.
 */
const camps = part('fortCamps', () => ({ day: 0, of: {} as Record<number, Camp>, asked: 0 }));
/** Each day all camps have their trainings again, and some energy. */
const today = daily(camps, ({ of }) => ({
  of: Object.fromEntries(Object.entries(of).map(([id, camp]) => [id, { ...camp, used: 0, spent: 0 }])), asked: 0,
}));

const rowOf = (id: number) => table('fort_campitemrewards')[id] ?? refuse(Refusal.notPossible);

/** "2=2:50000,7200,1.5,1": costs, seconds, what multiplies the awards, energy. */
function modeOf(mode: number): Mode {
  // The equals sign belongs to the search: without it mode 1 would also match an entry that begins
  // with "11=".
  const entry = setting('campMode').split(';').find((text) => text.startsWith(`${mode}=`)) ?? refuse(Refusal.notPossible);
  const [costs, seconds, multiple, energy] = entry.split('=')[1].split(',');
  return {
    costs: costs === '0' ? [] : costs.split('|').map(amountOf), ms: Number(seconds) * SECOND, multiple: Number(multiple), energy: Number(energy),
  };
}

function campOf(role: Role, id: number): Camp {
  // Refuses a camp whose level the player has not passed yet; an open one is created when it is
  // first asked for.
  if (levels(role).passed < rowOf(id).open) refuse(Refusal.notPossible);
  return (today(role).of[id] ??= fresh());
}

/** The hero's fragments, then what the camp gives; the energy that is left makes it more. */
function awardsOf(id: number, { hid, mode, spent }: Camp): Amount[] {
  const { energymax, trainincome, itemrewards } = rowOf(id);
  const { multiple } = modeOf(mode);
  const energy = energymax - spent;
  const { quality, fragment } = table('hero_base')[hid!];
  const patches = Object.values(table('fort_camppatchrewards')).find((row) => row.quality === quality && row.campenergy === energy);
  // With 3 energy left, a `trainincome` of 10 and a multiple of 1.5 this is 1.3 * 1.5 = 1.95, so
  // 10 of an item become 20. Fragments take only the multiple and are rounded down, 5 becoming 7,
  // because the energy has already chosen their row.
  const factor = ((100 + energy * trainincome) / 100) * multiple;
  return [
    ...(patches ? [{ k: Number(fragment), v: Math.floor(patches.patchnum * multiple) }] : []),
    ...drops(itemrewards).map(({ k, v }) => ({ k, v: Math.ceil(Number(v) * factor) })),
  ];
}

function recordOf(role: Role, id: number): FortCamp {
  const camp = campOf(role, id);
  const { hid, until, mode, used, spent } = camp;
  const idle = { u: used, e: spent };
  if (!hid) return idle;
  const ecd = secondsUntil(role.world, until);
  // `bc` is the energy that the end will really take: with 1 left, a mode that asks for 2 takes 1.
  // Awards are listed only when no time is left.
  return { ...idle, hid, ecd, t: mode, bc: Math.min(modeOf(mode).energy, rowOf(id).energymax - spent), ...(!ecd && { bo: awardsOf(id, camp) }) };
}

/**
 * Closed camps are filtered out first, since `recordOf` would refuse the whole request at one of
 * them.
 */
export const campRecords = (role: Role): Record<string, FortCamp> => Object.fromEntries(
  Object.values(table('fort_campitemrewards')).filter(({ open }) => levels(role).passed >= open).map(({ id }) => [id, recordOf(role, id)]),
);
const changed = (role: Role, id: number) => ({ utcs: { [id]: recordOf(role, id) } });

function begin(role: Role, id: number, hid: number, mode: number) {
  const camp = campOf(role, id);
  if (camp.used >= rowOf(id).trainnum) refuse(Refusal.usedUp);
  const { costs, ms } = modeOf(mode);
  // Paid before the camp is touched: if this is refused, hero, clock and count stay as they were.
  pay(role, costs);
  Object.assign(camp, { hid, mode, until: role.world.now() + ms, used: camp.used + 1 });
}

const spentAfter = (id: number, mode: number, spent: number) => Math.min(rowOf(id).energymax, spent + modeOf(mode).energy);
/**
 * An idle camp has an `until` in the past too, so the hero has to be checked as well.
 */
const isOver = (role: Role, { hid, until }: Camp) => hid !== undefined && until <= role.world.now();

/** Who leaves the camp takes what they have won, and the energy that it took is spent. */
function end(role: Role, id: number): Amount[] {
  const camp = campOf(role, id);
  if (!isOver(role, camp)) refuse(Refusal.notPossible);
  // Reckoned before the next two lines, as the awards depend on the hero and on the energy left
  // before this training is charged.
  const awards = awardsOf(id, camp);
  camp.spent = spentAfter(id, camp.mode, camp.spent);
  delete camp.hid;
  return grant(role, awards);
}

/** Paid for, and not yet answered. */
export const openQuestion = (role: Role) => today(role).asked;

on(4512, (role, { id, hid, type }) => {
  findHero(role, hid);
  if (campOf(role, id).hid || !rowOf(id).trainhero.split(';').includes(String(hid))) refuse(Refusal.notPossible);
  begin(role, id, hid, type);
  return changed(role, id);
});

on(4513, (role, { id }) => {
  const camp = campOf(role, id);
  const left = secondsUntil(role.world, camp.until);
  if (!camp.hid || !left) refuse(Refusal.notPossible);
  const [span, each] = setting('campFinishCost').split(',');
  const { k, v } = amountOf(each);
  // Each span that has begun costs the full price: 4000 seconds left with a span of 1800 make 3
  // times the amount.
  pay(role, [{ k, v: Math.ceil(left / Number(span)) * Number(v) }]);
  camp.until = role.world.now();
  return changed(role, id);
});

on(4514, (role, { id, type, rw }) => {
  const camp = campOf(role, id);
  if (!camp.spent) refuse(Refusal.notPossible);
  if (type === Refill.item) {
    pay(role, [amountOf(setting('immediatelyEnergy').split(',')[0])]);
    camp.spent = 0;
  } else if (type === Refill.question && today(role).asked) {
    today(role).asked = 0;
    if (rw === 1) camp.spent -= QUESTION_BRINGS;
  } else {
    refuse(Refusal.notPossible);
  }
  return changed(role, id);
});

on(4515, (role, { id }) => {
  const camp = campOf(role, id);
  if (!isOver(role, camp)) refuse(Refusal.notPossible);
  // Collects and trains the same hero again in the same mode. The awards still count with the old
  // energy, which is charged only after `begin` has accepted the new training.
  const awards = awardsOf(id, camp);
  const { mode, spent } = camp;
  // refused or not, nothing has been given yet
  begin(role, id, camp.hid!, mode);
  camp.spent = spentAfter(id, mode, spent);
  return { ob: grant(role, awards), ...changed(role, id) };
});

on(4516, (role, { id }) => ({ ob: end(role, id), ...changed(role, id) }));

on(4517, (role, { id }) => {
  if (!campOf(role, id).spent) refuse(Refusal.notPossible);
  // A question that is still open is handed out again without a second payment.
  if (openQuestion(role)) return { a: openQuestion(role) };
  pay(role, [amountOf(setting('intelligenceEnergy').split(',')[0])]);
  const questions = Object.keys(table('fort_campquestion'));
  const a = Number(questions[Math.floor(role.world.random() * questions.length)]);
  today(role).asked = a;
  return { a };
});

on(4538, (role, { cid }) => {
  const { ecd = 0, bo } = recordOf(role, cid);
  return { cid: Number(cid), ecd, bo };
});

/** Lets all trainings end now. */
export function endTrainings(role: Role) {
  // The smaller time wins, so trainings that are over and idle camps keep their earlier `until`.
  for (const camp of Object.values(today(role).of)) camp.until = Math.min(camp.until, role.world.now());
}

veteran('fortCamps', ({ world }) => ({
  day: dayOf(world.now()), asked: 0,
  of: {
    1: { hid: 21002, until: world.now() - HOUR, mode: 2, used: 2, spent: 1 }, 2: { hid: 22002, until: world.now() + 1.4 * HOUR, mode: 3, used: 1, spent: 2 },
    3: fresh(),
  } as Record<number, Camp>,
}));
