import * as THREE from 'three';
import { cloud, colour, type Ground, type Kind, MOODS, type Place, type Size, step, strew, terrain, wear } from './battlefields.ts';
import { BUILDINGS } from './buildings.ts';
import { develop, film, type Frame, withLamps } from './landStudio.ts';
import {
  barrels, barrier, bellTower, container, crane, crates, deadTree, fern, floodlight, furnace, hall, hedgehog, ladleCar, leafy, palm, pine, pipes, rails, random, rocks, ruin, sandbags, steelworks, tanks, tent, wreck,
} from './scenery.ts';

// The land of a campaign from above: a road leads through it from camp to camp, up to the one that rules it.

/** As high as the tallest phone; on others the upper part is cut off. */
const MAP = { width: 720, height: 1560, scale: 14, pitch: 42 };
const SUN: [number, number, number] = [-0.78, 0.5, 0.3];
const ROAD = 1.9;
const CAMP = 5.2;
/** Rails of the steelworks cross the land between these camps, counted from the first; so far is it from rail to sleeper's end. */
const RAILS = { between: [[1, 2], [4, 5]], slope: 0.1, wide: 2, piece: 4 };

/** Metres from joint to joint of a floor's plates. */
const FLOOR = 5;

/** Lands that the expedition leads through. */
export type Land = Exclude<Kind, 'waste' | 'pass' | 'range' | 'crater'>;
type Point = readonly [x: number, z: number];

/** Points of a smooth way through all the given ones. */
function wayThrough(points: readonly Point[]): Point[] {
  const all = [points[0], ...points, points.at(-1)!];
  return all.slice(1, -2).flatMap((_, i) => {
    const [a, b, c, d] = all.slice(i, i + 4);
    const at = (t: number, k: 0 | 1) => 0.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3);
    return Array.from({ length: 14 }, (__, j): Point => [at(j / 14, 0), at(j / 14, 1)]);
  });
}

/** `camps` are their places in the picture, as the table of chapters has them. `late`: the same land under a burning sky. */
export function front(kind: Land, camps: readonly { x: number; y: number }[], late: boolean, { draft = 1, samples }: Size) {
  const mood = MOODS[kind];
  const flat = Math.sin((MAP.pitch * Math.PI) / 180);
  const toLand = ({ x, y }: { x: number; y: number }): Point => [(x - MAP.width / 2) / MAP.scale, (y - MAP.height / 2) / (MAP.scale * flat)];
  const period = (MAP.width / MAP.scale) * 1.5;
  const feet = camps.map(toLand);
  const [first, last] = [feet[0], feet.at(-1)!];
  const way = wayThrough([[first[0] * 0.2, first[1] + 46], [first[0] * 0.4, first[1] + 16], ...feet, [last[0] * 0.4, last[1] - 20], [-last[0] * 0.5, last[1] - 80]]);
  const seed = Object.keys(MOODS).indexOf(kind) * 31 + (late ? 17 : 0);
  const isTown = kind === 'city' || kind === 'steel';
  const fromRoad = (x: number, z: number) => {
    let least = 99;
    for (let i = 1; i < way.length; i++) {
      const [[ax, az], [bx, bz]] = [way[i - 1], way[i]];
      const [dx, dz] = [bx - ax, bz - az];
      const share = Math.max(0, Math.min(1, ((x - ax) * dx + (z - az) * dz) / (dx * dx + dz * dz || 1)));
      least = Math.min(least, Math.hypot(x - ax - dx * share, z - az - dz * share));
    }
    return least;
  };
  const fromCamp = (x: number, z: number) => Math.min(...feet.map(([a, b], i) => Math.hypot(x - a, z - b) - CAMP * (i === feet.length - 1 ? 1.35 : 1)));
  const free = (x: number, z: number) => Math.min(fromRoad(x, z) - ROAD, fromCamp(x, z));
  const tracks = kind === 'steel' ? RAILS.between.map(([a, b]) => (feet[a][1] + feet[b][1]) / 2) : [];
  const fromRails = (x: number, z: number) => Math.min(99, ...tracks.map((middle) => Math.abs(z - middle - x * RAILS.slope)));
  const ground: Ground = {
    height(x, z) {
      const [u, v] = [x / period + 0.5, z / period];
      const wild = step(0.4, 7, Math.min(free(x, z), fromRails(x, z) - RAILS.wide));
      const hills = (cloud(u, v, 5, 3 + seed, 4) - 0.42) * (isTown ? 1.2 : 7.5);
      return wild * hills + (cloud(u, v, 40, 9, 2) - 0.5) * 0.22 - 0.25 * step(0.6, -0.4, fromRoad(x, z) - ROAD);
    },
    paint(x, z, slope, into) {
      const [u, v] = [x / period + 0.5, z / period];
      const patch = step(0.42, 0.62, cloud(u, v, 9, 21 + seed, 5));
      into.set(mood.ground).lerp(colour(mood.second), patch * 0.85);
      if (kind === 'jungle') into.lerp(colour('#5a6a32'), 0.7 * step(0, 3, free(x, z) + (cloud(u, v, 30, 71, 2) - 0.5) * 3));
      into.multiplyScalar(0.84 + 0.32 * cloud(u, v, 60, 31, 3));
      into.lerp(colour(kind === 'snow' ? '#6d7280' : mood.peak), step(0.55, 1.1, slope) * 0.8);
      if (kind === 'steel') {
        // a floor of cast plates, broken away in places
        const floor = step(0.4, 0.43, cloud(u, v, 8, 83 + seed, 5));
        const joint = Math.min(...[x, z].map((at) => Math.abs(((at % FLOOR) + FLOOR) % FLOOR - FLOOR / 2)));
        const plate = random(Math.round(x / FLOOR) * 7 + Math.round(z / FLOOR) * 31);
        into.lerp(colour('#6b6a6c').multiplyScalar((0.82 + plate * 0.22) * (0.86 + 0.28 * cloud(u, v, 40, 13, 3)) * (1 - 0.4 * step(0.3, 0.12, joint))), floor * 0.9);
      }
      // trodden where camps stand, and a road with ruts between them
      const trodden = step(1.2, -1.8, fromCamp(x, z) + (cloud(u, v, 40, 61, 2) - 0.5) * 2.4);
      into.lerp(colour(kind === 'snow' ? '#83807c' : mood.dust), trodden * 0.65);
      const off = fromRoad(x, z) + (cloud(u, v, 50, 27, 2) - 0.5) * (isTown ? 0.25 : 1);
      const on = step(ROAD + 0.4, ROAD - 0.3, off);
      into.lerp(colour(isTown ? '#504e50' : mood.road), on * (isTown ? 0.85 : 0.78));
      into.multiplyScalar(1 - 0.3 * on * step(0.45, 0.15, Math.abs(off - 0.95)) + 0.16 * on * step(0.4, 0.1, off));
    },
  };
  const places: Place[] = [];
  const put = (part: THREE.Object3D, x: number, z: number, turn = 0, scale = 1, sink = 0.1) => places.push({ part, x, z, turn, scale, sink });
  // each camp is held: what guards it stands behind it, where its commander doesn't hide it
  for (const [i, [x, z]] of feet.entries()) {
    const side = i % 2 ? -1 : 1;
    put(sandbags(7, 3), x - side * 5.4, z - 0.5, side * 62, 0.85);
    put(crates(), x + side * 5.2, z - 1.4, 20 * side, 0.95);
    put(barrels(i), x + side * 6.2, z + 1.2, i * 40, 0.95);
    put(hedgehog(1.3), x - side * 4.6, z + 4.4, i * 30);
    put(tent(1), x - side * 5.6, z - 6.4, 18 * side, 1);
    // a furnace lights the last camp of the steelworks
    if (kind !== 'steel' || i < feet.length - 1) put(floodlight(6.5), x + side * 4.4, z - 5.6, 0);
  }
  const [lx, lz] = last;
  const fortress = { desert: BUILDINGS.fort, jungle: BUILDINGS.caves, city: bellTower, snow: BUILDINGS.signals, steel: () => furnace(15), night: BUILDINGS.airfield }[kind];
  put(fortress(), lx, lz - 15, -45, 1, 0);
  for (const x of [-7, -3.8, 3.8, 7]) put(barrier(2.6), lx + x, lz + 6.2, x * 2);
  const kept = [...feet.map(([x, z]) => [x, z - 3, 9.5]), [lx, lz - 15, 11]];
  if (kind === 'steel') {
    const [x, z] = [lx - Math.sign(lx) * 17.5, lz - 8];
    put(steelworks(), x, z, -32, 0.85, 0);
    kept.push([x, z, 15]);
    const piece = rails(RAILS.piece + 0.1);
    const turn = (-Math.atan(RAILS.slope) * 180) / Math.PI;
    for (const [i, middle] of tracks.entries()) {
      for (let at = -period / 2; at < period / 2; at += RAILS.piece) put(piece.clone(), at, middle + at * RAILS.slope, turn, 1, 0);
      for (const at of [0, 6.2]) {
        const car = (i ? 8 : -20) + at;
        put(ladleCar(), car, middle + car * RAILS.slope, turn, 1, -0.35);
      }
    }
  }
  const isKept = (x: number, z: number, room: number) => free(x, z) < room || fromRails(x, z) < RAILS.wide + room / 2 || free(x, z + 4) < 0 || kept.some(([a, b, far]) => Math.hypot(x - a, z - b) < far);
  const spread = (count: number, from: number, room: number, make: (i: number) => THREE.Object3D, scale = 1, patchy = 0, apart = 0) => {
    const kinds = Array.from({ length: Math.min(8, count) }, (_, i) => make(i));
    for (let i = 0; i < count; i++) {
      const [x, z] = [(random(i * 2.1 + from + seed) - 0.5) * period, (random(i * 3.7 + from + seed + 1) - 0.5) * 186];
      if (isKept(x, z, room) || (patchy && cloud(x / period + 0.5, z / period, 6, from, 2) < patchy)) continue;
      if (places.some((other) => Math.hypot(x - other.x, z - other.z) < apart)) continue;
      put(kinds[i % kinds.length].clone(), x, z, i * 67, scale * (0.75 + random(i + from) * 0.5), 0.15);
    }
  };
  if (isTown) {
    const paints = ['concrete', 'brick', 'plaster', 'stone'] as const;
    spread(kind === 'city' ? 90 : 24, 5, 5.5, (i) => ruin(i + 2, 7 + random(i) * 4, 5, 2 + (i % 3), paints[i % 4], 0.6), 0.8);
    if (kind === 'steel') {
      spread(26, 15, 5, (i) => [() => tanks(false), () => pipes(9), () => container('rust'), () => hall(3, 'brick', 5), () => container('red')][i % 5](), 0.9, 0, 8);
      spread(6, 25, 6, () => crane(13));
    }
    spread(40, 35, 1.6, (i) => (i % 2 ? wreck(i % 4 === 1 ? 'jeep' : 'truck') : barrels(i)));
    spread(40, 45, 1.2, (i) => rocks(i, 0.6, 'concrete'));
  } else {
    const tree = { desert: (i: number) => deadTree(i + 4, 5), jungle: (i: number) => [leafy, palm, leafy][i % 3](i + 2, 5.5), snow: (i: number) => pine(i + 2, 6), night: (i: number) => pine(i + 5, 6) }[kind as 'desert'];
    spread(kind === 'desert' ? 60 : 700, 5, 1.6, tree, 1, kind === 'desert' ? 0 : 0.36);
    spread(kind === 'desert' ? 150 : 60, 15, 2, (i) => rocks(i + 3, 1 + random(i) * 1.7, mood.rock), 1, kind === 'desert' ? 0.42 : 0);
    if (kind === 'jungle') spread(260, 25, 0.6, (i) => fern(i, 1.2));
    spread(16, 35, 1.8, (i) => wreck((['tank', 'truck', 'apc', 'light'] as const)[i % 4]));
    if (kind === 'night') spread(26, 45, 2, () => tent(1.2));
  }
  const land = strew(places, ground, period);
  land.add(terrain(ground, period, -105, 105, Math.round(560 * draft), Math.round(1100 * draft)));
  wear(mood);
  const frame: Frame = {
    width: Math.round(MAP.width * draft), height: Math.round(MAP.height * draft), scale: MAP.scale * draft, pitch: MAP.pitch,
    origin: [(MAP.width / 2) * draft, (MAP.height / 2) * draft], samples, sun: late ? [-0.86, 0.34, 0.2] : SUN,
    sunColour: late && kind !== 'night' ? '#ff9a5c' : mood.sun, skyColour: late ? '#8790d8' : mood.skyLight, sunPower: mood.power * 1.1, skyPower: late ? 1.2 : 1.7,
    reach: 110, fog: { colour: mood.fog, from: 20, to: 150 },
  };
  const picture = develop(film(land, frame), frame.width, frame.height, {
    bright: late ? 1.12 : 1.2,
    // darker where titles and the foot of the screen lie
    grade: (rgb, x, y) => {
      const [u, v] = [x / frame.width - 0.5, y / frame.height];
      const edge = Math.max(step(0.3, 0.12, v) * 0.4, step(0.86, 1, v) * 0.6, step(0.34, 0.56, Math.abs(u)) * 0.35);
      for (let i = 0; i < 3; i++) rgb[i] *= 1 - edge;
    },
  });
  return withLamps(picture, land, { ...frame, dazzle: 2 }, draft);
}
