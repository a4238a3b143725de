/*
 * Keeps a role's pieces of equipment, lets them be worn, grown, composed and exchanged, and turns
 * what heroes wear into attributes. The pieces are in one list, while worn holds just their uids
 * by hero and position, so wearer and spare pieces are always worked out from the two together.
 * Handlers find the piece, check the tables and the campaign progress, take payment, change the
 * piece and call attributesChanged if a hero is affected. The hero source then reads the same
 * pieces again, including bonuses for whole suits.
 */
import { bestSpare, type Grade } from '../../../src/inventory/equipment/bestSpare.ts';
import type { EquipRecord } from '../../../src/inventory/equipment/EquipVo.ts';
import { Channel, MessageType } from '../../../src/social/chat/ChatMessage.ts';
import { setting, table } from '../../tables.ts';
import { type Attributes, heroSource } from '../attributes.ts';
import { amountOf, amountsOf, kind, pay, spend } from '../bag.ts';
import { actorOf, sayToAll } from '../social/chat.ts';
import { tell } from '../events.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged, fetterPartner, heroes } from '../heroes/heroes.ts';
import { levels } from '../campaign/levels.ts';
import { personOfRole } from '../people.ts';
import { veteran } from '../veteran.ts';

declare global {
  interface Happenings {
    /** Pieces gained levels, stars, smelting steps or cells of their potential. */
    equipmentRaised: { by: 'level' | 'star' | 'smelt' | 'potential'; count: number };
    equipmentComposed: { count: number };
  }
}

/**
 * In the calculations below s is the level, sl the smelt level and se the progress within that
 * smelt level.
 */
type Growth = 's' | 'star' | 'sl' | 'se';
/** A piece as it is kept: nothing about it is left open. */
type Piece = EquipRecord & Required<Pick<EquipRecord, Growth | 'pot' | 'lc' | 'sc' | 'starC' | 'potC'>> & { uid: number };
/**
 * From position to the uid of the piece there; an empty position has no entry.
 */
type Worn = Record<number, number>;

const SYSTEM = 10;
const GOLD = 2;
const POSITIONS = [1, 2, 3, 4];
/**
 * Asks for all positions at once in 3570; it lies outside the positions 1 to 4, so it can't be
 * mistaken for one.
 */
const ALL = 10;
/** Levels and smelting steps by how they are asked for. */
const STEPS: Record<number, number> = { 1: 1, 2: 10, 3: 100 };
/**
 * This is a key of STEPS and not a number of steps: it asks for 100.
 */
const ALL_AT_ONCE = 3;
const NOT_POSSIBLE = 1001;
const TOO_SOON = 279;
/** What the chat says of a piece that is shown. */
const SHOWN = 1;
const SUIT_COUNTS = [2, 3, 4] as const;

export const equipment = part('equipment', () => ({
  pieces: [] as Piece[],
  last: 0,
  worn: {} as Record<number, Worn>,
  /** Pages of the compose window without red dots. */
  muted: {} as Record<number, number>,
  /** When a piece was shown in the chat. */
  shown: 0,
}));

const rowOf = (id: number) => table('equip_equip')[id] ?? refuse(NOT_POSSIBLE);
const init = (name: string) => String(setting('equip_init', name));
/** "4:3;5:6" */
const pairsOf = (text: string) => Object.fromEntries(text.split(';').map((pair) => pair.split(':').map(Number))) as Attributes;
/**
 * The cap by quality: "4:3;5:6" stops quality 5 at 6, and a quality that isn't listed has no cap.
 */
const capOf = (name: string, { id }: EquipRecord) => pairsOf(init(name))[rowOf(id).quality] ?? Infinity;
const hasQuality = ({ id }: EquipRecord, name: string) => rowOf(id).quality >= Number(init(name));
const gradeOf = ({ id, s, star, sl }: Piece): Grade => ({ id, s, star, sl, quality: rowOf(id).quality });
const find = (role: Role, uid: unknown) => equipment(role).pieces.find((piece) => piece.uid === Number(uid)) ?? refuse(NOT_POSSIBLE);

/**
 * Looks through the positions of all heroes. The hero comes back as a number because object keys
 * are text, and undefined means that nobody wears the piece.
 */
function wearerOf(role: Role, uid: number) {
  const [hero] = Object.entries(equipment(role).worn).find(([, worn]) => Object.values(worn).includes(uid)) ?? [];
  return hero === undefined ? undefined : Number(hero);
}

/**
 * Refuses heroes that the role doesn't have and creates the record on first use. Callers get the
 * kept object itself, so what they write into it lasts.
 */
function wornBy(role: Role, hero: unknown): Worn {
  const hid = Number(hero);
  if (!heroes(role).list.some(({ id }) => id === hid)) refuse(NOT_POSSIBLE);
  return (equipment(role).worn[hid] ??= {});
}

export function wornPieces(role: Role, hero: number): Piece[] {
  const { pieces, worn } = equipment(role);
  const uids = Object.values(worn[hero] ?? {});
  return pieces.filter(({ uid }) => uids.includes(uid));
}

fetterPartner(2, (role, hero, id) => wornPieces(role, hero).some((piece) => piece.id === id));

/**
 * A piece worn by any hero isn't spare, so it has to be taken off before another hero can put it
 * on.
 */
const spare = (role: Role) => {
  const uids = new Set(Object.values(equipment(role).worn).flatMap((worn) => Object.values(worn)));
  return equipment(role).pieces.filter(({ uid }) => !uids.has(uid));
};

/**
 * Uids come from a counter that only goes up, so the uid of a removed piece isn't given out again.
 */
function make(role: Role, id: number, growth: Partial<Piece> = {}): Piece {
  // Called just for its refusal: an unknown id stops here, before a uid is used.
  rowOf(id);
  const data = equipment(role);
  // The id and uid come after growth, so they win when growth is a copy of a whole other piece, as
  // in 3576.
  const piece = { s: 0, star: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], starC: [], potC: [], ...growth, id, uid: ++data.last };
  data.pieces.push(piece);
  return piece;
}

const making = (role: Role, id: number, count: number) => Array.from({ length: count }, () => make(role, id));

/** Takes pieces away, for those who melt them. What is worn stays. */
export function takePieces(role: Role, uids: readonly unknown[]): Piece[] {
  const data = equipment(role);
  const free = spare(role);
  // All uids are looked up before the list changes, so a single unknown or worn piece refuses the
  // request with nothing taken.
  const taken = uids.map((uid) => free.find((piece) => piece.uid === Number(uid)) ?? refuse(NOT_POSSIBLE));
  data.pieces = data.pieces.filter((piece) => !taken.includes(piece));
  return taken;
}

kind({ from: 32001, to: 39999, give: (role, id, count) => ({ ue: making(role, id, count) }) });

// --- what pieces give to who wears them ---

interface Sum {
  /**
   * Adds the amounts of a list to a running total, each multiplied by factor, which is 1 when left
   * out.
   */
  (list: unknown, factor?: number): void;
}

/**
 * The basic attributes count once and upgradeattr once per level, so a piece with s at 10 adds it
 * ten times.
 */
function addPiece(add: Sum, { id, s, star, sl, se, pot }: Piece) {
  const { quality, pos, attribute, upgradeattr } = rowOf(id);
  const isOwn = (row: { quality: number; pos: number }) => row.quality === quality && row.pos === pos;
  add(attribute);
  add(upgradeattr, s);
  for (const row of Object.values(table('equip_star')).filter(isOwn)) {
    // Star rows add up: a piece with two stars gets rows 1 and 2, not just the row it has reached.
    if (row.starlevel > star) continue;
    add(row.starattr);
    add(row.staraddattr);
  }
  for (const { smeltlevel, exp, expmax, smeltattr, breakattr } of Object.values(table('equip_smelt')).filter(isOwn)) {
    if (smeltlevel > sl) continue;
    const isPast = smeltlevel < sl;
    // A finished smelt level counts in full, the present one by its progress. With exp 10 and
    // expmax 100, a piece at sl 1 and se 30 gets level 0 ten times and level 1 three times.
    add(smeltattr, Math.round((isPast ? expmax : se) / exp));
    // The extra for breaking through comes with levels left behind; where expmax is negative it
    // comes as soon as the level is reached.
    if (isPast || expmax < 0) add(breakattr);
  }
  for (const cell of Object.values(pot).flat()) add(table('equip_potential')[cell].attr);
}

function addSuits(add: Sum, pieces: readonly Piece[]) {
  for (const suit of Object.values(table('equip_equipsuit'))) {
    const members = suit.equipid.split(';').map(Number);
    const worn = pieces.filter(({ id }) => members.includes(id));
    // The bonuses for counts add up: three worn pieces bring suitattr2 and suitattr3.
    for (const count of SUIT_COUNTS) if (worn.length >= count) add(suit[`suitattr${count}`]);
    // The bonuses from here on need the whole suit.
    if (worn.length < members.length) continue;
    const isOf = ({ suitid }: { suitid: number }) => suitid === suit.id;
    for (const row of Object.values(table('equip_starsuit')).filter(isOf)) {
      // The weakest piece decides: stars of 3, 3, 2 and 4 reach the rows up to starlevel 2.
      if (worn.every(({ star }) => star >= row.starlevel)) add(row.starattr);
    }
    for (const row of Object.values(table('equip_smeltsuit')).filter(isOf)) {
      if (worn.every(({ sl }) => sl >= row.smeltlevel)) add(row.smeltattr);
    }
    for (const row of Object.values(table('equip_potentialsuit')).filter(isOf)) {
      if (worn.every((piece) => isComplete(piece, row.potential))) add(row.potentialsuitattr);
    }
  }
}

heroSource(SYSTEM, (role, { id }) => {
  const pieces = wornPieces(role, id);
  // A hero without equipment gives no sum at all, and the suits needn't be looked through.
  if (!pieces.length) return undefined;
  const sum: Attributes = {};
  const add: Sum = (list, factor = 1) => {
    for (const { k, v } of amountsOf(list || '')) sum[k] = (sum[k] ?? 0) + Number(v) * factor;
  };
  for (const piece of pieces) addPiece(add, piece);
  addSuits(add, pieces);
  return sum;
});

// --- wearing ---

/** The new piece goes on with what the old one had reached; stars stay. */
function handOver(from: Piece, to: Piece) {
  const isGrown = ({ s, sl, se, pot }: Piece) => s > 0 || sl > 0 || se > 0 || Object.keys(pot).length > 0;
  // Nothing moves if the old piece has no growth, the new one already has some, or the new one is
  // of lower quality. The empty list tells the caller that neither has changed.
  if (!isGrown(from) || isGrown(to) || rowOf(from.id).quality > rowOf(to.id).quality) return [];
  // Both pieces belong to the same position, so the cells in pot are of the same group and can
  // move as they are. The stars stay behind together with starC.
  const { s, sl, se, pot, lc, sc, potC } = from;
  Object.assign(to, { s, sl, se, pot, lc, sc, potC });
  // The old piece needs new objects, as the new one now holds the former ones; emptying those in
  // place would clear both.
  Object.assign(from, { s: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], potC: [] });
  return [from, to];
}

/** Answers the pieces whose growth has changed. */
function putOn(role: Role, worn: Worn, piece: Piece, isHandedOver: boolean) {
  const { pos } = rowOf(piece.id);
  // Has to be found before the next line overwrites its uid. The position comes from the piece's
  // own row, so a request can't choose a wrong one.
  const old = equipment(role).pieces.find(({ uid }) => uid === worn[pos]);
  worn[pos] = piece.uid;
  return old && isHandedOver ? handOver(old, piece) : [];
}

on(3573, (role, { hid, uid, ext }) => {
  const worn = wornBy(role, hid);
  const piece = spare(role).find((one) => one.uid === Number(uid)) ?? refuse(NOT_POSSIBLE);
  const udl = putOn(role, worn, piece, ext === 1);
  attributesChanged(role, [hid]);
  return { pu: worn, udl };
});

on(3574, (role, { uid }) => {
  const hid = wearerOf(role, Number(uid)) ?? refuse(NOT_POSSIBLE);
  const worn = wornBy(role, hid);
  delete worn[rowOf(find(role, uid).id).pos];
  attributesChanged(role, [hid]);
  return { hid, pu: worn };
});

on(3575, (role, { hid, opt, ext }) => {
  const worn = wornBy(role, hid);
  const udl: Piece[] = [];
  if (opt) {
    for (const position of POSITIONS) {
      const old = equipment(role).pieces.find(({ uid }) => uid === worn[position]);
      // At an empty position old is undefined. Without a better piece the position keeps what it
      // has.
      const better = bestSpare(old, spare(role).filter(({ id }) => rowOf(id).pos === position), gradeOf);
      if (better) udl.push(...putOn(role, worn, better, ext === 1));
    }
  } else {
    // This puts a new record in place of the one that worn refers to, which is why the answer
    // below reads the state again.
    equipment(role).worn[hid] = {};
  }
  attributesChanged(role, [hid]);
  return { hid, pu: equipment(role).worn[hid], udl };
});

// --- growing ---

function levelCost(level: number, quality: number) {
  // The base amount times the factor for the quality, rounded up. 100 times 1.1 is
  // 110.00000000000001 in floating point; toFixed(6) makes it 110 first, where rounding up
  // directly would charge 111.
  const { upgradeitem, parm } = table('equip_upgrade')[level];
  return Math.ceil(Number((Number(amountOf(upgradeitem).v) * (pairsOf(parm)[quality] ?? 0)).toFixed(6)));
}

/**
 * Reports a piece that has grown and builds the answer. The event goes out for any piece, while
 * attributesChanged is needed only if a hero wears it.
 */
function changed(role: Role, piece: Piece, by: Happenings['equipmentRaised']['by'], count = 1) {
  tell(role, 'equipmentRaised', { by, count });
  const wearer = wearerOf(role, piece.uid);
  if (wearer) attributesChanged(role, [wearer]);
  return { e: piece };
}

const isPassed = (role: Role, level: number) => levels(role).passed >= level;

on(3570, (role, { hid, pos, f }) => {
  const worn = wornPieces(role, hid).filter(({ id }) => pos === ALL || rowOf(id).pos === pos);
  // The number of rows serves as the highest level, so the table has to run from 1 without gaps.
  const top = Object.keys(table('equip_upgrade')).length;
  // Pieces at the top are left out and the others stop there: with 100 levels, a piece at 95 asked
  // to gain 10 goes to 100 and pays for five.
  const raised = worn.filter(({ s }) => s < top).map((piece) => ({ piece, to: Math.min(top, piece.s + STEPS[f]) }));
  if (!raised.length || (pos === ALL && !isPassed(role, Number(init('allUpgradeOpen'))))) refuse(NOT_POSSIBLE);
  if (f === ALL_AT_ONCE && !isPassed(role, Number(init('hundredUpOpen')))) refuse(NOT_POSSIBLE);
  const costs = raised.map(({ piece: { s, id }, to }) => {
    let cost = 0;
    // Each level gained is paid by its own row: going from 3 to 5 costs rows 4 and 5.
    for (let level = s + 1; level <= to; level++) cost += levelCost(level, rowOf(id).quality);
    return cost;
  });
  const total = costs.reduce((sum, cost) => sum + cost, 0);
  // One payment covers all pieces, so either all of them rise or none does.
  pay(role, [{ k: GOLD, v: total }]);
  // Has to come before the pieces are written, since the levels gained are the difference to the
  // old s.
  tell(role, 'raised', { by: 3570, levels: raised.reduce((sum, { piece, to }) => sum + to - piece.s, 0) });
  raised.forEach(({ piece, to }, place) => {
    // Keeps one running total of the gold put into the piece, to which its own share of this
    // payment is added.
    piece.lc = [{ k: GOLD, v: Number(piece.lc[0]?.v ?? 0) + costs[place] }];
    piece.s = to;
  });
  tell(role, 'equipmentRaised', { by: 'level', count: raised.length });
  attributesChanged(role, [hid]);
  return { el: raised.map(({ piece }) => piece) };
});

on(3572, (role, { uid }) => {
  const piece = find(role, uid);
  const { quality, pos, equippatchid } = rowOf(piece.id);
  // Stars are gained one by one, so the row has to be exactly one above; at the last star there is
  // none and the request is refused.
  const next = Object.values(table('equip_star')).find((row) => row.quality === quality && row.pos === pos && row.starlevel === piece.star + 1);
  if (!next || !hasQuality(piece, 'equipStarQuality') || piece.star >= capOf('starMax', piece)) return refuse(NOT_POSSIBLE);
  spend(role, piece.starC, [{ k: equippatchid, v: next.staritem }]);
  piece.star++;
  return changed(role, piece, 'star');
});

/** The row of the smelt level that a piece is at, if it can go on. */
function furnaceOf(role: Role, piece: Piece) {
  const { quality, pos } = rowOf(piece.id);
  const row = Object.values(table('equip_smelt')).find((one) => one.quality === quality && one.pos === pos && one.smeltlevel === piece.sl);
  if (!row || !hasQuality(piece, 'equipSmeltQuality') || piece.sl >= capOf('smeltMax', piece)) return refuse(NOT_POSSIBLE);
  return row;
}

on(3571, (role, { hid, pos, f }) => {
  const piece = wornPieces(role, hid).find(({ id }) => rowOf(id).pos === pos) ?? refuse(NOT_POSSIBLE);
  const { exp, expmax, smeltitem, smeltlevelopen } = furnaceOf(role, piece);
  // No more steps than the level still takes: with expmax 100, se 85 and exp 10, a request for ten
  // becomes two. A full level gives zero and an unknown f gives zero, and both are refused below.
  const steps = Math.min(Math.ceil((expmax - piece.se) / exp), STEPS[f] ?? 0);
  if (steps <= 0 || !isPassed(role, smeltlevelopen)) refuse(NOT_POSSIBLE);
  const { k, v } = amountOf(smeltitem);
  spend(role, piece.sc, [{ k, v: Number(v) * steps }]);
  // The last step may overshoot, so 85 plus two steps of 10 stays at 100.
  piece.se = Math.min(expmax, piece.se + steps * exp);
  return changed(role, piece, 'smelt', steps);
});

on(3577, (role, { uid }) => {
  const piece = find(role, uid);
  const { expmax, breakitem } = furnaceOf(role, piece);
  // Steps alone never raise sl: the level has to be full, and then this request pays for going on
  // to the next.
  if (piece.se < expmax) refuse(NOT_POSSIBLE);
  spend(role, piece.sc, [amountOf(breakitem)]);
  piece.sl++;
  // Progress counts within a level. Nothing is lost by the reset, as addPiece counts the levels
  // below sl in full.
  piece.se = 0;
  return changed(role, piece, 'smelt');
});

const groupOf = ({ id }: EquipRecord) => pairsOf(init('posPotential'))[rowOf(id).pos];

/**
 * The order matters as well as the content, because movedPotential matches the cells of two groups
 * by their place in this list.
 */
const cellsOf = (group: number, kindOf: number) =>
  Object.values(table('equip_potential')).filter((row) => row.group === group && row.potential === kindOf).map(({ id }) => id);

/**
 * A kind for which the group has no cells counts as complete, since every holds for an empty list.
 */
const isComplete = (piece: Piece, kindOf: number) =>
  cellsOf(groupOf(piece), kindOf).every((cell) => piece.pot[kindOf]?.includes(cell));

on(3580, (role, { uid, id }) => {
  const piece = find(role, uid);
  const cell = table('equip_potential')[id] ?? refuse(NOT_POSSIBLE);
  const { potential, group, cond, consume } = cell;
  const active = piece.pot[potential] ?? [];
  // All cells of the kind before must be active first. Where that kind has no cells, as nothing
  // comes before the first, the condition holds by itself.
  const isNext = cellsOf(group, potential - 1).every((before) => piece.pot[potential - 1]?.includes(before));
  if (group !== groupOf(piece) || active.includes(id) || !isNext || !isPassed(role, cond)) refuse(NOT_POSSIBLE);
  if (!hasQuality(piece, 'potentialEquipQuality')) refuse(NOT_POSSIBLE);
  spend(role, piece.potC, [amountOf(consume)]);
  piece.pot[potential] = [...active, id];
  return changed(role, piece, 'potential');
});

// --- making others of them ---

on(3567, (role, { tid, num }) => {
  const { equippatchid, compose } = rowOf(tid);
  const count = Math.floor(num);
  // Written this way round to refuse NaN too, which a missing num becomes; 2.7 has been cut to 2.
  if (!(count >= 1)) refuse(NOT_POSSIBLE);
  pay(role, [{ k: equippatchid, v: compose * count }]);
  const es = making(role, tid, count);
  tell(role, 'equipmentComposed', { count });
  return { es };
});

/** The same cells for a piece that has others. */
function movedPotential(from: Piece, to: number) {
  // A cell turns into the one at the same place of the new group and kind: if the old group has
  // 11, 12, 13 and the new one 21, 22, 23, then 12 becomes 22.
  const [old, own] = [groupOf(from), groupOf({ id: to })];
  return Object.fromEntries(Object.entries(from.pot).map(([kindOf, cells]) =>
    [kindOf, cells.map((cell) => cellsOf(own, Number(kindOf))[cellsOf(old, Number(kindOf)).indexOf(cell)])]));
}

on(3576, (role, { luid, rtid }) => {
  const old = find(role, luid);
  if (rtid === old.id || !hasQuality(old, 'equipSubstituteQuality') || !hasQuality({ id: rtid }, 'equipSubstituteQuality')) refuse(NOT_POSSIBLE);
  pay(role, [amountOf(init('equipSubstituteCost'))]);
  const hid = wearerOf(role, old.uid);
  // The position is left empty; the new piece goes among the spare ones.
  if (hid) delete equipment(role).worn[hid][rowOf(old.id).pos];
  const { pieces } = equipment(role);
  pieces.splice(pieces.indexOf(old), 1);
  // The growth and the record of its costs carry over, while make gives a new uid. The cells are
  // translated because the new piece may be of a position with another group.
  const ge = make(role, rtid, { ...old, pot: movedPotential(old, rtid) });
  const top = capOf('smeltMax', ge);
  // With a lower cap the piece falls back to it and loses its progress: sl 5 under a cap of 3
  // becomes sl 3 with se 0.
  if (ge.sl > top) Object.assign(ge, { sl: top, se: 0 });
  ge.star = Math.min(ge.star, capOf('starMax', ge));
  if (hid) attributesChanged(role, [hid]);
  return { ge, rme: old.uid, hid };
});

// --- the rest ---

const cooldown = (role: Role) =>
  Math.max(0, Math.ceil(Number(init('showCD')) - (role.world.now() - equipment(role).shown) / 1000));

on(3551, (role) => {
  const { pieces, worn, muted } = equipment(role);
  return { es: pieces, hpo: worn, sr: muted, cd: cooldown(role) };
});

on(3579, (role, { page }) => {
  const { muted } = equipment(role);
  if (muted[page]) delete muted[page];
  else muted[page] = 1;
  return { sr: muted };
});

on(3563, (role, { uid }) => {
  const piece = find(role, uid);
  if (!hasQuality(piece, 'equipShowQuality')) refuse(NOT_POSSIBLE);
  // The setting is in seconds and the clock in milliseconds. With 60 set and 12.5 seconds gone, 48
  // remain, rounded up so that zero means the time is really over.
  if (cooldown(role) > 0) refuse(TOO_SOON);
  equipment(role).shown = role.world.now();
  const { name, quality } = rowOf(piece.id);
  sayToAll(role.world, {
    c: Channel.world, t: MessageType.shared, s: role.id, sAct: actorOf(personOfRole(role)), temp: SHOWN, f: [name], q: [quality],
    share: { evo: { ...piece } },
  });
  return {};
});

/** The first in the formation wears the best; others have something left to do, and the bag is full. */
veteran('equipment', (role) => {
  const pieces: Piece[] = [];
  const worn: Record<number, Worn> = {};
  const add = (suit: number, position: number, growth: Partial<Piece> = {}) => {
    const uid = pieces.length + 1;
    // Suit and position make up the id: suit 9 at position 2 is 32092.
    pieces.push({ id: 32000 + suit * 10 + position, uid, s: 0, star: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], starC: [], potC: [], ...growth });
    return uid;
  };
  const suits = [9, 7, 5, 3];
  Object.values(heroes(role).formation).slice(0, suits.length).forEach((hero, place) => {
    const suit = suits[place];
    const grown = (position: number): Partial<Piece> => {
      const group = pairsOf(init('posPotential'))[position];
      // Growth falls with the place in the formation: at position 1 the first hero's piece has
      // level 61, seven stars and sl 3, the fourth's level 16, one star and sl 0. Only the first
      // has potential.
      return {
        s: 60 - place * 15 + position, star: Math.max(1, 7 - place * 2), sl: 3 - place, se: 50,
        pot: place ? {} : { 1: cellsOf(group, 1), 2: cellsOf(group, 2).slice(0, 3) },
        lc: [{ k: GOLD, v: 420000 }], sc: [{ k: 1521, v: 60 }],
      };
    };
    worn[hero] = Object.fromEntries(POSITIONS.map((position) => [position, add(suit, position, grown(position))]));
  });
  for (const suit of [1, 2, 3, 4, 5, 6, 7, 8, 10]) for (const position of POSITIONS) add(suit, position);
  // The uids above run from 1 without gaps, so their number is also the last uid, from which make
  // goes on.
  return { pieces, worn, last: pieces.length };
});
