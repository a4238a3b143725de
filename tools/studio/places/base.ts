import * as THREE from 'three';
import { airdrop, type Building, BUILDINGS } from './buildings.ts';
export { type Building, BUILDINGS };
import { cloud, colour, type Ground, step, terrain } from './battlefields.ts';
import { develop, film, type Frame, outlined, withLamps } from './landStudio.ts';
import { Part } from '../Part.ts';
import { dress, dust, snowfall } from '../paints.ts';
import { barrels, barrier, crates, deadTree, hut, pine, random, rocks, sandbags, tanks } from './scenery.ts';
import { UNITS } from '../figures/units.ts';

// The base from above at an angle: x to the right, z towards the viewer, streets and houses run diagonally.

const MAP = { width: 2048, height: 1700, scale: 13, pitch: 30 };
const SUN: [number, number, number] = [-0.8, 0.52, 0.34];
/** Middles of the buildings' places in the game's skin, from the map's middle, and their sizes there. */
const PLACES: Record<Building, [number, number, number, number]> = {
  camp: [-158, -330, 268, 142], signals: [140, -366, 148, 106], hall: [154, -236, 264, 160], arena: [-50, -164, 260, 304],
  caves: [144, -54, 154, 138], airfield: [-155, 110, 248, 196], fort: [4, 292, 254, 192],
};
/** How far a building's foot lies above the lower edge of its picture. */
const footOf = (kind: Building) => ({ arena: 66, camp: 62, hall: 62, fort: 68, airfield: 66, signals: 36, caves: 40 })[kind];
const ROOM = { above: 90, beside: 30, below: 12 };
const TURN = 45;
const SCALES: Partial<Record<Building, number>> = { hall: 0.95 };

export const merged = (thing: THREE.Group) => {
  thing.traverse((part) => part instanceof Part && part.merge());
  return thing;
};
const look = () => {
  dress('own');
  dust.value.set('#94805a');
  snowfall.value = 0;
};
const LIGHT = { sun: SUN, sunColour: '#ffd096', skyColour: '#a9bee6', sunPower: 5.4, skyPower: 1.7 };

/** A building by itself, to lie on its place's lower edge. */
export function building(kind: Building, samples: number) {
  const [, , wide, high] = PLACES[kind];
  const [width, height] = [wide + ROOM.beside * 2, high + ROOM.above + ROOM.below];
  const made = merged(BUILDINGS[kind]());
  made.rotation.y = (-TURN * Math.PI) / 180;
  made.scale.setScalar(SCALES[kind] ?? 1);
  look();
  const frame: Frame = { width, height, scale: MAP.scale, pitch: MAP.pitch, origin: [width / 2, height - ROOM.below - footOf(kind)], samples, ...LIGHT, reach: 18 };
  const land = new THREE.Group().add(made);
  return withLamps(outlined(develop(film(land, frame), width, height, { bright: 1.12 })), land, frame);
}

export type Traffic = 'truck' | 'jeep' | 'apc' | 'patrol';

/** What drives about: truck up to the right, jeep down to the left, carrier down to the right; the patrol is a jeep that drives off. */
export function traffic(kind: Traffic, samples: number) {
  const made = merged(UNITS[kind === 'patrol' ? 'jeep' : kind]());
  made.rotation.y = ({ truck: 225, jeep: 45, apc: 135, patrol: 225 }[kind] * Math.PI) / 180;
  look();
  const [width, height] = [84, 84];
  const [x, y] = { truck: [42, 62], jeep: [36, 58], apc: [36, 52], patrol: [42, 58] }[kind];
  return outlined(develop(film(new THREE.Group().add(made), { width, height, scale: MAP.scale, pitch: MAP.pitch, origin: [x, y], samples, ...LIGHT, reach: 8 }), width, height, { bright: 1.12 }));
}

export function parcel(samples: number) {
  const made = merged(airdrop());
  made.rotation.y = 0.5;
  look();
  const [width, height] = [170, 236];
  return outlined(develop(film(new THREE.Group().add(made), { width, height, scale: 24.5, pitch: 12, origin: [85, 218], samples, ...LIGHT, reach: 12 }), width, height, { bright: 1.15 }));
}

export function base(draft: number, samples: number) {
  const { scale } = MAP;
  const toLand = (x: number, y: number) => [x / scale, y / (scale * 0.5)] as const;
  const feet = (Object.keys(PLACES) as Building[]).map((kind) => {
    const [x, y, , high] = PLACES[kind];
    const [a, b] = toLand(x, y + high / 2 - footOf(kind));
    return { kind, x: a, z: b, size: { signals: 5.2, caves: 5.4, arena: 10.4, camp: 8.4, hall: 7.6, fort: 9.4, airfield: 9 }[kind] };
  });
  const period = MAP.width / scale;
  // metres from the middles of the two streets
  const streets = (x: number, z: number) => [Math.abs(x + z + 24 / scale) / Math.SQRT2, Math.abs(x - z - 344 / scale) / Math.SQRT2];
  const along = (x: number, z: number) => [x - z, x + z].map((value) => value / Math.SQRT2);
  const HALF = 2.5;
  const pad = (x: number, z: number) => {
    let most = -9;
    for (const { kind, x: a, z: b, size } of feet) {
      const [dx, dz] = [x - a, z - b];
      const off = kind === 'arena' ? Math.hypot(dx, dz) : Math.max(Math.abs(dx + dz), Math.abs(dx - dz)) / Math.SQRT2;
      if (kind !== 'caves') most = Math.max(most, size - off);
    }
    return most;
  };
  // concrete where vehicles stand, and spots that trees keep away from
  const yards: [number, number, number, number][] = [[11, 66, 13, 9], [-24, 48, 8, 6]];
  const yard = (x: number, z: number) => Math.max(...yards.map(([a, b, long, wide]) => {
    const [dx, dz] = [x - a, z - b];
    return Math.min(long - Math.abs(dx + dz) / Math.SQRT2, wide - Math.abs(dx - dz) / Math.SQRT2);
  }));
  // tracks from the houses and the yards to the nearest street
  const tracks = [...feet.map(({ x, z }) => [x, z]), ...yards, [-32, -42], [29, -54], [-35, -3], [-11, 84], [42, 28], [55, 67], [23, -15]].map(([x, z]) => {
    const ways = [[-(x + z + 24 / scale) / 2, 1], [-(x - z - 344 / scale) / 2, -1]].sort(([a], [b]) => Math.abs(a) - Math.abs(b));
    return [x, z, x + ways[0][0], z + ways[0][0] * ways[0][1]];
  });
  const track = (x: number, z: number) => Math.min(...tracks.map(([ax, az, bx, bz]) => {
    const [dx, dz] = [bx - ax, bz - az];
    const share = Math.max(0, Math.min(1, ((x - ax) * dx + (z - az) * dz) / (dx * dx + dz * dz || 1)));
    return Math.hypot(x - ax - dx * share, z - az - dz * share);
  }));
  const kept: [number, number, number][] = [];
  const open = (x: number, z: number) => Math.min(...streets(x, z).map((off) => off - HALF), -pad(x, z), -yard(x, z), ...feet.map(({ x: a, z: b, size }) => Math.hypot(x - a, z - b) - size));
  const ground: Ground = {
    height(x, z) {
      const free = step(0, 5, open(x, z));
      const u = x / period + 0.5;
      const hills = step(-72, -112, z) * (3 + 11 * cloud(u, z / period, 7, 5, 4));
      return free * ((cloud(u, z / period, 9, 3, 4) - 0.5) * 2.2 + hills) + 0.12 * step(-0.1, 0.1, pad(x, z));
    },
    paint(x, z, slope, into) {
      const [u, v] = [x / period + 0.5, z / period];
      const grass = step(0.42, 0.6, cloud(u, v, 8, 21, 5)) * step(0.3, 2.6, open(x, z) + (cloud(u, v, 50, 22, 2) - 0.5) * 2);
      into.set('#8f7852').lerp(colour('#62693a'), grass * 0.92);
      into.multiplyScalar(0.88 + 0.24 * cloud(u, v, 70, 23, 3));
      into.lerp(colour('#8a7866'), step(0.5, 1, slope));
      const path = track(x, z) + (cloud(u, v, 60, 27, 2) - 0.5) * 1.2;
      into.lerp(colour('#a58a62'), 0.8 * step(2.1, 1.4, path));
      into.multiplyScalar(1 - 0.2 * step(0.35, 0.15, Math.abs(path - 0.8)));
      const worn = cloud(u, v, 30, 24, 4);
      const on = Math.max(pad(x, z), yard(x, z));
      if (on > 0) {
        const [a, b] = along(x, z);
        into.set('#85796a').multiplyScalar(0.88 + 0.2 * worn);
        const joint = Math.min(...[a, b].map((value) => Math.abs((((value / 2.6) % 1) + 1) % 1 - 0.5) * 2.6));
        if (joint < 0.09) into.multiplyScalar(0.78);
        if (on < 0.5) into.lerp(colour(on < 0.25 ? '#5e564d' : '#c09548'), 0.55);
      }
      for (const [i, off] of streets(x, z).entries()) {
        const other = streets(x, z)[1 - i];
        if (off > HALF + 0.5 || on > 0) continue;
        into.lerp(colour(off > HALF ? '#9a8c77' : '#57524d'), off > HALF ? 0.8 : 0.92 - 0.4 * step(0.5, 0.75, worn));
        const way = along(x, z)[i];
        if (other > HALF && (off < 0.11 && ((way / 3.2) % 1 + 1) % 1 < 0.55 || Math.abs(off - HALF + 0.35) < 0.09)) into.lerp(colour('#d8c9a4'), 0.65);
      }
    },
  };
  const land = new THREE.Group();
  const put = (thing: THREE.Group, x: number, z: number, turn = 0, size = 1) => {
    merged(thing);
    thing.position.set(x, ground.height(x, z) - 0.05, z);
    thing.rotation.y = (turn * Math.PI) / 180;
    thing.scale.setScalar(size);
    land.add(thing);
  };
  // buildings are pictures of their own: here they only cast their shadows
  const unseen = new THREE.MeshBasicMaterial({ colorWrite: false, depthWrite: false });
  for (const { kind, x, z } of feet) {
    const made = merged(BUILDINGS[kind]());
    made.traverse((mesh) => {
      if (mesh instanceof THREE.Mesh) mesh.material = unseen;
    });
    put(made, x, z, -TURN, SCALES[kind] ?? 1);
  }
  // what soldiers leave about: beside the streets and the houses
  const rows: [() => THREE.Group, number, number, number, number][] = [
    [UNITS.tank, 3, 67, -45, 1], [UNITS.tank, 8, 72, -45, 1], [UNITS.light, 13, 77, -45, 1], [UNITS.rocket, 13, 55, -45, 1], [UNITS.rocket, 18.5, 60.5, -45, 1], [UNITS.apc, 24, 66, -45, 1],
    [UNITS.truck, -26, 43, 45, 1], [UNITS.truck, -22, 47, 45, 1], [UNITS.jeep, -27, 53, 45, 1], [UNITS.jeep, 17, 2, -45, 1], [UNITS.howitzer, 20, 32, 45, 1], [UNITS.howitzer, 24, 36, 45, 1],
    [crates, -9, 38, 20, 1], [crates, 13, 28, -45, 1.1], [barrels, 12, 33, 0, 1.1], [crates, -22, -12, 45, 1.1], [barrels, 21.5, -26, 0, 1.1], [crates, -17, 51, 45, 1.1],
    [() => sandbags(9, 3), 20, 84, -20, 1], [() => deadTree(4, 6), -30, 66, 0, 1], [() => deadTree(8, 6), 27, 20, 0, 1],
    [hut, -30, -40, 45, 1], [hut, -35, -45, 45, 1], [hut, 27, -56, 45, 1], [hut, 32, -51, 45, 1], [hut, -30, 2, 45, 1], [hut, -35, -3, 45, 1], [hut, -40, -8, 45, 1], [tanks, 23, -15, 45, 1], [hut, -8, 87, -45, 1], [hut, -14, 81, -45, 1],
    [hut, 40, 30, 45, 1], [hut, 45, 25, 45, 1], [tanks, -45, 70, 45, 1], [hut, 52, 64, -45, 1], [hut, 58, 70, -45, 1], [hut, -55, -20, 45, 1], [tanks, 50, -70, 45, 1], 
    
  ];
  for (const [make, x, z, turn, size] of rows) {
    put(make(), x, z, turn, size);
    kept.push([x, z, make === hut || make === tanks ? 7 : 4.5]);
  }
  const spots: [number, number][] = [];
  const trees: THREE.Group[] = Array.from({ length: 6 }, (_, i) => merged(pine(i + 3, 4.6 + random(i) * 2)));
  for (let i = 0; i < 900 && spots.length < 330; i++) {
    const [x, z] = [(random(i * 2.1) - 0.5) * period, (random(i * 3.7 + 1) - 0.5) * 262];
    const u = x / period + 0.5;
    if (open(x, z) < 2.6 || open(x, z - 7) < 0 || track(x, z) < 3 || kept.some(([a, b, far]) => Math.hypot(x - a, z - b) < far) || cloud(u, z / period, 6, 61, 3) < (z < -70 ? 0.36 : 0.52)) continue;
    spots.push([x, z]);
    if (i % 9 === 0) put(rocks(i, 0.5 + random(i) * 0.9), x, z, i * 40);
    else put(trees[i % 6].clone(), x, z, i * 77, 0.75 + random(i + 1) * 0.5);
  }
  for (let i = 0; i < 9; i++) put(barrier(2.4), -10 + i * 2.2, 84 + i * 2.2 - 8, -45);
  const bush = merged(new THREE.Group().add(new Part('bush').rock(0.8, 'needles', [0, 0.35, 0], 3, [1.1, 0.8, 1]).rock(0.55, 'needles', [0.8, 0.25, 0.3], 5).rock(0.5, 'needles', [-0.7, 0.2, 0.4], 7)));
  for (let i = 0; i < 260; i++) {
    const [x, z] = [(random(i * 5.3 + 7) - 0.5) * period, (random(i * 1.9 + 4) - 0.5) * 240];
    if (open(x, z) > 1 && track(x, z) > 2.4 && !kept.some(([a, b, far]) => Math.hypot(x - a, z - b) < far)) put(bush.clone(), x, z, i * 50, 0.55 + random(i) * 0.6);
  }
  // lamps along the streets
  for (let i = -11; i <= 11; i++) {
    for (const [x, z] of [[i * 6.4 - 24 / scale / 2 + 2.4, -i * 6.4 - 24 / scale / 2 + 2.4], [i * 6.4 + 172 / scale - 2.4, i * 6.4 - 172 / scale + 2.4]]) {
      if (pad(x, z) > -0.4 || Math.min(...streets(x, z)) < HALF) continue;
      put(new Part('lamp').bar([0, 0, 0], [0, 4.2, 0], 0.1, 'iron').bar([0, 4.2, 0], [0.9, 4.4, -0.9], 0.07, 'iron').box([0.7, 0.16, 0.4], 'lamp', [0.9, 4.32, -0.9], { turn: [0, 45, 0] }), x, z);
    }
  }
  land.add(terrain(ground, period, -150, 142, Math.round(1000 * draft), Math.round(1300 * draft)));
  look();
  const frame: Frame = {
    width: Math.round(MAP.width * draft), height: Math.round(MAP.height * draft), scale: scale * draft, pitch: MAP.pitch,
    origin: [(MAP.width / 2) * draft, (MAP.height / 2) * draft], samples, ...LIGHT, reach: 160, fog: { colour: '#c7a58c', from: 40, to: 210 },
  };
  const picture = develop(film(land, frame), frame.width, frame.height, {
    bright: 1.12,
    // evening gathers in the corners
    grade: (rgb, _x, y) => {
      const off = Math.abs(y / frame.height - 0.47);
      const lit = step(50, 190, rgb[0] * 0.3 + rgb[1] * 0.59 + rgb[2] * 0.11);
      const tint = [0.96 + 0.14 * lit, 0.98 + 0.07 * lit, 1.1 - 0.14 * lit];
      for (let i = 0; i < 3; i++) rgb[i] *= tint[i] * (1 - 0.45 * step(0.2, 0.5, off));
    },
  });
  return withLamps(picture, land, frame, draft);
}
