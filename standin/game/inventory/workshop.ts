/*
 * Takes things apart and grants what they are worth. Some handlers hand back what was put into a
 * piece, whatever its state; the melting ones pay by a table row and refuse pieces that have been
 * improved. Melting parses the list, works out all gains, and then takes the things and grants the
 * result, since working out the gains can still refuse. The role's own state here is the list of
 * locks, which the melting of hero fragments respects.
 */
import { setting, table } from '../../tables.ts';
import { type Amount, amountsOf, grant, note, owned, pay } from '../bag.ts';
import { costOfCommand, spareCommands, takeCommands } from '../growth/deploy.ts';
import { equipment, takePieces } from './equipment.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { heroArms, takeArms, worthOf } from '../growth/heroArms.ts';
import { heroes, resetHero } from '../heroes/heroes.ts';
import { levels } from '../campaign/levels.ts';

/** Fragments that the player keeps from melting. */
const workshop = part('workshop', () => ({ locks: [] as number[] }));

const SYSTEM = { workshop: 26, heroFragments: 68, equipment: 69, commands: 89, heroArms: 90 } as const;
const NOT_POSSIBLE = 1001;
/**
 * In the count's place of a list entry, this marks the number before it as the uid of a single
 * piece.
 */
const PIECE = -1;

function mustBeOpen(role: Role, ...systems: number[]) {
  // The workshop's own level is needed for every system passed in, and reaching `paper` exactly is
  // enough.
  for (const id of [SYSTEM.workshop, ...systems]) if (levels(role).passed < table('open_system')[id].paper) refuse(NOT_POSSIBLE);
}

/** "12:-1;30011:40;": pieces by their uid, stacks by their item. */
function listOf(ids: unknown) {
  const list = amountsOf(ids);
  const [pieces, stacks] = [true, false].map((isPiece) => list.filter(({ v }) => (v === PIECE) === isPiece));
  // A uid that is sent twice counts once, or its piece could bring its gains twice.
  return { uids: [...new Set(pieces.map(({ k }) => k))], stacks: note([], stacks) };
}

/** What stacks of fragments bring. Nothing is taken yet: a list is melted whole or not at all. */
function meltedDown(role: Role, stacks: readonly Amount[], brings: (id: number) => string | undefined): Amount[] {
  return stacks.flatMap(({ k: id, v }) => {
    const gain = brings(id);
    const count = Number(v);
    // Refuses things without a melting row, and counts that are fractions, NaN, zero or more than
    // the role owns. Each entry is held against the whole stock by itself, so `stacks` should name
    // an item only once.
    if (!gain || !(Number.isInteger(count) && count > 0 && count <= Number(owned(role, id)))) return refuse(NOT_POSSIBLE);
    // A gain of "5:2" for a stack of 40 brings 80 of item 5.
    return amountsOf(gain).map((one) => ({ k: one.k, v: Number(one.v) * count }));
  });
}

on(3856, (role) => ({ l: workshop(role).locks }));

on(3855, (role, { id, type }) => {
  const data = workshop(role);
  if (!table('melt_hero')[id]) refuse(NOT_POSSIBLE);
  // Removing the id first keeps it in the list at most once, however often it is locked; without a
  // `type` it stays unlocked.
  data.locks = data.locks.filter((locked) => locked !== id);
  if (type) data.locks.push(id);
  return { l: data.locks };
});

on(3851, (role, { uids, selectAll }) => {
  mustBeOpen(role);
  const asked = [...new Set(String(uids).split(','))];
  if (!selectAll && asked.length > Number(setting('melt_init', 'maxEquip'))) refuse(NOT_POSSIBLE);
  const pieces = takePieces(role, asked);
  const back = pieces.flatMap(({ id, lc, sc, starC, potC }) => {
    // The piece itself comes back as `compose` of its patch item, next to the costs that it
    // carries in its own lists.
    const { equippatchid: k, compose: v } = table('equip_equip')[id];
    return [{ k, v }, ...lc, ...sc, ...starC, ...potC];
  });
  return { ob: grant(role, note([], back)), rme: pieces.map(({ uid }) => uid) };
});

on(3852, (role, { ids }) => {
  mustBeOpen(role, SYSTEM.equipment);
  const melts = (id: number) => table('melt_equip')[id]?.meltitem;
  const { uids, stacks } = listOf(ids);
  const pieces = equipment(role).pieces.filter(({ uid }) => uids.includes(uid));
  // Melting pays by the piece's id alone, so whatever had been put into an improved piece would be
  // lost.
  if (pieces.some(({ id, s, star, sl, se }) => !melts(id) || s || star || sl || se)) refuse(NOT_POSSIBLE);
  const gains = [...meltedDown(role, stacks, melts), ...pieces.flatMap(({ id }) => amountsOf(melts(id)))];
  takePieces(role, uids);
  pay(role, stacks);
  return { ob: grant(role, note([], gains)), rme: uids };
});

on(3859, (role, { ids }) => {
  mustBeOpen(role, SYSTEM.commands);
  const uids = [...new Set(ids.split(',').map(Number))];
  if (uids.length > Number(setting('melt_init', 'maxEquip'))) refuse(NOT_POSSIBLE);
  // The commands are gone from the role at this point; their worth is read from what
  // `takeCommands` returns.
  const back = takeCommands(role, uids).flatMap(costOfCommand);
  return { ob: grant(role, note([], back)), rc: uids };
});

on(3860, (role, { ids }) => {
  mustBeOpen(role, SYSTEM.commands);
  const melts = (id: number) => table('melt_command')[id]?.meltitem;
  const { uids, stacks } = listOf(ids);
  const pieces = spareCommands(role, uids);
  // One command that has a level or a star, or no melting row, stops the whole list before
  // anything is taken.
  if (pieces.some(({ tid, lv, star }) => !melts(tid) || lv || star)) refuse(NOT_POSSIBLE);
  const gains = [...meltedDown(role, stacks, melts), ...pieces.flatMap(({ tid }) => amountsOf(melts(tid)))];
  takeCommands(role, uids);
  pay(role, stacks);
  return { ob: grant(role, note([], gains)), rc: uids };
});

on(3853, (role, { hid }) => {
  mustBeOpen(role);
  const { lc, uh } = resetHero(role, hid);
  return { ob: grant(role, lc), uh };
});

on(3854, (role, { ids }) => {
  mustBeOpen(role, SYSTEM.heroFragments);
  const { locks } = workshop(role);
  const least = Number(setting('melt_init', 'minHstar'));
  // Fragments are spare once the role has their hero with enough stars: if `minHstar` is 5, a hero
  // with 5 stars frees its fragment and one with 4 doesn't.
  const spare = new Set(heroes(role).list.filter(({ star }) => star >= least).map(({ id }) => table('hero_base')[id].fragment));
  const { stacks } = listOf(ids);
  // For a locked or still needed fragment this gives undefined, which makes `meltedDown` refuse
  // the whole list.
  const gains = meltedDown(role, stacks, (id) =>
    (spare.has(id) && !locks.includes(id) ? table('melt_hero')[id]?.meltitem : undefined));
  pay(role, stacks);
  return { ob: grant(role, note([], gains)) };
});

on(3857, (role, { ids }) => {
  mustBeOpen(role, SYSTEM.heroArms);
  const ra = [...new Set(ids.split(','))];
  if (ra.length > Number(setting('melt_init', 'maxEquip'))) refuse(NOT_POSSIBLE);
  const back = takeArms(role, ra).flatMap(worthOf);
  return { ob: grant(role, note([], back)), ra };
});

on(3858, (role, { ids, fs }) => {
  mustBeOpen(role, SYSTEM.heroArms);
  const melts = (id: number) => table('melt_arms')[id]?.meltitem;
  // Splitting an empty text gives one empty uid, which would be refused below; dropping it lets a
  // request melt stacks alone.
  const ra = [...new Set(ids.split(',').filter(Boolean))];
  const arms = ra.map((uid) => heroArms(role).list[uid] ?? refuse(NOT_POSSIBLE));
  // An arm with a `hid` is refused just like one with a level or step.
  if (arms.some(({ lv, step, hid }) => lv || step || hid)) refuse(NOT_POSSIBLE);
  const stacks = note([], amountsOf(fs));
  // Must come before `pay` and `takeArms`, because a bad stack is refused here while the role
  // still has everything.
  const gains = [...meltedDown(role, stacks, melts), ...arms.flatMap(({ tid }) => amountsOf(melts(tid)))];
  pay(role, stacks);
  takeArms(role, ra);
  return { ob: grant(role, note([], gains)), ra };
});
