import type { LegionWarBuildRecord, LegionWarEventRecord, LegionWarPlayerRecord } from '../../../../src/legion/war/LegionWarRecord.ts';
import { setting, table } from '../../../tables.ts';
import { neighbour } from '../../crowd.ts';
import { SECOND, type World } from '../../game.ts';
import { chance, choose, personOf } from '../../people.ts';
import { legionById } from '../legions.ts';
import { warNumber } from './calendar.ts';
import { defendersOf } from './opponents.ts';
import { type Fighter, type Happening, sumOf, type War } from './wars.ts';

export type Point = { x: number; y: number };

const LAND = { width: 1296, height: 2880 } as const;
/** Of a figure, from its feet. */
const BOX = { beside: 55, above: 110 } as const;
/**
 * Around the place where members arrive they stand in rows, each in the gaps of the one before, so that every name has its room.
 * Players have the first row, nearest to who looks.
 */
const CAMP = { wide: 84, deep: 54, front: 20, rows: 10, first: 3 } as const;
/** Nobody stands closer to another than this. */
const ROOM = { beside: 48, behind: 46 } as const;
/** Comrades stand before a building in ranks, from the middle of its defenders, each in a gap of the rank before them. */
const FRONT = { wide: 76, places: 9, from: 92, deep: 66, ranks: 4, loose: 14 } as const;
const MOST_ATTEMPTS = 20;

const pointsOf = (list: string): Point[] => list.split(';').map((pair) => {
  const [x, y] = pair.split(',').map(Number);
  return { x, y };
});

export const buildings = () => Object.values(table('legwar_build'));
const maskOf = (building: number) => Number(String(setting('legwar_init', 'maskHeight')).split(',')[building - 1] ?? 0);

/** Where a member arrives: beside the others, as long as there is room. */
export function birthPlace(war: War, id: number): Point {
  const spots = campSpots();
  const open = neighbour(id) ? spots.slice(CAMP.first) : spots;
  return open.find((spot) => isFree(war, spot, id)) ?? choose(open, id)!;
}

/** The first row first, and each from its middle. */
function campSpots(): Point[] {
  const [bornX, bornY] = [warNumber('bornX'), warNumber('bornY')];
  return Array.from({ length: CAMP.rows }, (_, row) => (
    (row % 2 ? [0.5, -0.5, 1.5] : [0, -1, 1]).map((place) => ({ x: bornX + place * CAMP.wide, y: bornY + CAMP.front - row * CAMP.deep }))
  )).flat();
}

const isFree = ({ there, fighters }: War, { x, y }: Point, own: number) => there.every((id) => {
  const other = fighters[id];
  return id === own || other.isDown || Math.abs(other.x - x) >= ROOM.beside || Math.abs(other.y - y) >= ROOM.behind;
});

/** Where a figure stands that goes there while a building is fought for: whole on the land, and beside what is built there. */
export function standingAt(to: Point, building: number): Point | undefined {
  const top = maskOf(building);
  if (to.x < 0 || to.x > LAND.width || to.y < top || to.y > LAND.height) return undefined;
  const onLand = ({ x, y }: Point) => ({ x: Math.min(LAND.width - BOX.beside, Math.max(BOX.beside, x)), y: Math.max(top + BOX.above, y) });
  const place = onLand(to);
  const met = isBuilt(to) ? undefined : builtAt(place);
  if (!met) return place;
  const { left, right, lower } = met;
  const sides = [{ x: left - 1, y: place.y }, { x: right + 1, y: place.y }, { x: place.x, y: lower + 1 }].map(onLand).filter((side) => !isBuilt(side));
  const way = ({ x, y }: Point) => Math.hypot(x - to.x, y - to.y);
  return sides.sort((a, b) => way(a) - way(b))[0];
}

/** The building that stands there, or stood. */
const builtAt = ({ x, y }: Point) => buildings().map(({ pos, size }) => {
  const [[left, upper], [width, height]] = [pos, size].map((pair) => pair.split(',').map(Number));
  return { left, upper, right: left + width, lower: upper + height };
}).find(({ left, upper, right, lower }) => x >= left && x <= right && y >= upper && y <= lower);

const isBuilt = (place: Point) => builtAt(place) !== undefined;

/** A member's place before the building that is fought for. */
export function frontPlace(war: War, turn: number, id: number): Point {
  const { building } = war;
  const posts = pointsOf(table('legwar_build')[building].soldierpos);
  const middle = posts.reduce((sum, { x }) => sum + x, 0) / posts.length;
  const inside = (value: number, least: number, most: number) => Math.round(Math.min(most, Math.max(least, value)));
  for (let attempt = 0; ; attempt++) {
    const rank = Math.floor(chance(turn, id, attempt, 4) * FRONT.ranks);
    const file = Math.floor(chance(turn, id, attempt, 3) * FRONT.places) - (FRONT.places - 1 - (rank % 2)) / 2;
    const x = middle + file * FRONT.wide + (chance(id, rank, 5) - 0.5) * FRONT.loose;
    const y = Math.max(...posts.map((post) => post.y)) + FRONT.from + rank * FRONT.deep + (chance(id, rank, 6) - 0.5) * FRONT.loose;
    const place = { x: inside(x, 2 * BOX.beside, LAND.width - 2 * BOX.beside), y: inside(y, BOX.above, LAND.height - 20) };
    if ((!isBuilt(place) && isFree(war, place, id)) || attempt > MOST_ATTEMPTS) return place;
  }
}

/** A member's place somewhere below what is special. */
export function placeBeside(war: War, turn: number, id: number): Point {
  const { x, y } = war.happening!;
  for (let attempt = 0; ; attempt++) {
    const place = { x: Math.max(60, x - 70 + Math.round(chance(turn, id, attempt, 3) * 340)), y: y + 222 + Math.round(chance(turn, id, attempt, 4) * 150) };
    if (isFree(war, place, id) || attempt > MOST_ATTEMPTS) return place;
  }
}

// --- buildings ---

/** The next building with its defenders; after the last one nothing changes. */
export function raise(world: World, war: War, building: number) {
  const row = table('legwar_build')[building];
  const target = legionById(world, war.target);
  const total = target ? defendersOf(target, building) : { 1: 5, 2: 3, 3: 1 };
  Object.assign(war, { building, hp: row.hp, total, left: { ...total }, standing: {} });
  const posts = Math.min(warNumber('showEnemy'), sumOf(total));
  const people = target?.members ?? [];
  for (let post = 0; post < posts; post++) {
    const person = people.length ? personOf(world, people[(post + 3 * building) % people.length].id) : undefined;
    war.standing[building * 100 + post + 1] = { n: person?.name ?? '守军', ap: person?.looks };
  }
}

/** A defender is beaten. Answers the id of one who stood there, once there are fewer than can be seen. */
export function beat(war: War, level: number): number | undefined {
  war.left[level]--;
  const ids = Object.keys(war.standing).map(Number);
  if (sumOf(war.left) >= ids.length) return undefined;
  const [gone] = ids;
  delete war.standing[gone];
  return gone;
}

// --- something special ---

const EVERY = 240 * SECOND;
const LASTS = 150 * SECOND;
/** The player reads how it ended. */
const READING = 15 * SECOND;
/** Values of `LegionWarEventKind`. */
export const EventKind = { supplies: 1, treasure: 2, hidden: 3 } as const;
/** What stands in the treasure house. */
const GUARDS = { 1: 12, 2: 6, 3: 3 };
/** Open ground near each building. */
const CLEARINGS: Point[][] = [
  [{ x: 292, y: 2330 }, { x: 1000, y: 2300 }, { x: 980, y: 2560 }], [{ x: 130, y: 1850 }, { x: 960, y: 1560 }, { x: 990, y: 1820 }],
  [{ x: 1060, y: 1380 }, { x: 730, y: 1440 }, { x: 130, y: 1010 }], [{ x: 130, y: 820 }, { x: 340, y: 920 }, { x: 1070, y: 660 }],
];

function happen(war: War, now: number): Happening {
  const eid = (war.happened % 3) + 1;
  const spots = CLEARINGS[war.building - 1];
  const guards = eid === EventKind.treasure ? GUARDS : {};
  return {
    eid, ...spots[war.happened % spots.length],
    hp: eid === EventKind.supplies ? Number(table('legwar_randomevent')[eid].buildhp) : 0, dcn: { ...guards }, dtn: { ...guards }, ac: 0,
    ends: now + LASTS, leaves: 0,
  };
}

const isDecided = ({ eid, hp, dcn, ac }: Happening) =>
  eid === EventKind.supplies ? hp <= 0 : eid === EventKind.treasure ? sumOf(dcn) <= 0 : ac === 1;

/** Lets what is special come and go. Answers whether anything has changed. */
export function letHappen(war: War, now: number): boolean {
  const { happening } = war;
  if (!happening) {
    if (now < war.happensAt || war.ends - now < LASTS) return false;
    war.happening = happen(war, now);
    war.happened++;
    war.happensAt = now + EVERY;
    return true;
  }
  if (happening.leaves) {
    if (now < happening.leaves) return false;
    war.happening = undefined;
    return true;
  }
  if (!isDecided(happening) && now < happening.ends) return false;
  happening.leaves = now + READING;
  return !isDecided(happening);
}

export const isRunning = (happening: Happening | undefined): happening is Happening =>
  happening !== undefined && !happening.leaves && !isDecided(happening);

// --- what clients get ---

export const buildRecord = ({ building, hp, left, total }: War): LegionWarBuildRecord => ({ bid: building, hp, dcn: left, dtn: total });

export function eventRecord({ happening }: War, now: number): LegionWarEventRecord {
  if (!happening) return { eid: 0 };
  const { ends, leaves, ...shown } = happening;
  return { ...shown, cd: leaves && !isDecided(happening) ? -2 : Math.max(1, Math.ceil((ends - now) / SECOND)) };
}

export function playerRecord(world: World, id: number, { x, y }: Fighter): LegionWarPlayerRecord {
  const person = personOf(world, id);
  return { id, n: person?.name ?? '', ap: person?.looks, x, y };
}
