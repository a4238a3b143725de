import * as THREE from 'three';
import { Part, type Vec } from '../Part.ts';
import { dress, dust, type Paint, snowfall } from '../paints.ts';
import { develop, film, type Frame, withLamps } from './landStudio.ts';
import {
  banner, barrels, barrier, brazier, chimney, container, coolingTower, crane, crates, deadTree, fern, floodlight, furnace, gateway, hall, hedgehog, leafy, palm, pine, pipes, pylon, random, rocks, ruin, sandbags, shards, tanks, target, tent, wreck,
} from './scenery.ts';

/** Noise that repeats: `u` from 0 to 1 over the land's width, `cells` of them in it. */
function noise(u: number, v: number, cells: number, seed: number) {
  const [x, y] = [u * cells, v * cells];
  const [i, j] = [Math.floor(x), Math.floor(y)];
  const smooth = (f: number) => f * f * f * (f * (f * 6 - 15) + 10);
  const [a, b] = [smooth(x - i), smooth(y - j)];
  const at = (m: number, n: number) => {
    const value = Math.sin((((m % cells) + cells) % cells) * 127.1 + n * 311.7 + seed * 74.7) * 43758.5453;
    return value - Math.floor(value);
  };
  const [low, high] = [at(i, j) * (1 - a) + at(i + 1, j) * a, at(i, j + 1) * (1 - a) + at(i + 1, j + 1) * a];
  return low * (1 - b) + high * b;
}
export const cloud = (u: number, v: number, cells: number, seed: number, octaves = 4) => {
  let [sum, size, total] = [0, 1, 0];
  for (let i = 0; i < octaves; i++) {
    sum += noise(u, v, cells * 2 ** i, seed + i * 13) * size;
    total += size;
    size *= 0.5;
  }
  return sum / total;
};
const ridge = (u: number, v: number, cells: number, seed: number, octaves = 4) => {
  let [sum, size, total, last] = [0, 1, 0, 1];
  for (let i = 0; i < octaves; i++) {
    const value = (1 - Math.abs(noise(u, v, cells * 2 ** i, seed + i * 17) * 2 - 1)) ** 2;
    sum += value * size * last;
    total += size;
    last = Math.min(1, value * 1.4);
    size *= 0.5;
  }
  return sum / total;
};
export const step = (from: number, to: number, x: number) => {
  const t = Math.max(0, Math.min(1, (x - from) / (to - from)));
  return t * t * (3 - 2 * t);
};
export const colour = (hex: string) => new THREE.Color(hex);

export const WIDTH = 1795;
const SUN: Vec = [-0.78, 0.52, 0.5];

export interface Ground { height: (x: number, z: number) => number; paint: (x: number, z: number, slope: number, into: THREE.Color) => void }

/** Of a period: so far on both sides the land goes on. Shadows of what is high there, and lines between masts, reach into the picture. */
const BEYOND = 0.3;

/** A net of points with heights and colours, one period wide and a bit more on both sides. */
export function terrain({ height, paint }: Ground, period: number, from: number, to: number, columns: number, rows: number, flat = false) {
  const beyond = Math.round(columns * BEYOND);
  const [across, cell] = [columns + beyond * 2, period / columns];
  const position = new Float32Array((across + 1) * (rows + 1) * 3);
  const colours = new Float32Array(position.length);
  const mixed = new THREE.Color();
  const index: number[] = [];
  for (let j = 0; j <= rows; j++) {
    const z = from + ((to - from) * j) / rows;
    for (let i = 0; i <= across; i++) {
      const x = (i - beyond) * cell - period / 2;
      const at = (j * (across + 1) + i) * 3;
      const y = height(x, z);
      position.set([x, y, z], at);
      const slope = Math.hypot(height(x + cell, z) - y, height(x, z + cell) - y) / cell;
      paint(x, z, slope, mixed);
      colours.set([mixed.r, mixed.g, mixed.b], at);
      if (i < across && j < rows) {
        const a = j * (across + 1) + i;
        index.push(a, a + across + 1, a + 1, a + 1, a + across + 1, a + across + 2);
      }
    }
  }
  let geometry = new THREE.BufferGeometry();
  geometry.setAttribute('position', new THREE.BufferAttribute(position, 3));
  geometry.setAttribute('color', new THREE.BufferAttribute(colours, 3));
  geometry.setIndex(index);
  if (flat) geometry = geometry.toNonIndexed();
  geometry.computeVertexNormals();
  const mesh = new THREE.Mesh(geometry, new THREE.MeshStandardMaterial({ vertexColors: true, roughness: 0.95, metalness: 0 }));
  mesh.castShadow = mesh.receiveShadow = true;
  return mesh;
}

export type Kind = 'desert' | 'snow' | 'city' | 'jungle' | 'night' | 'steel' | 'waste' | 'pass' | 'range' | 'crater';
export interface Mood {
  ground: string; second: string; road: string; rock: Paint; dust: string; snow: number;
  fog: string; haze: string; sky: string[]; cloud: [string, string]; peak: string; foot: string; sun: string; skyLight: string; power: number;
  /** Where smoke rises, and how wide it grows. */
  smoke?: [number, number][];
  /** A moon and its stars. */
  moon?: [number, number];
}
export const MOODS: Record<Kind, Mood> = {
  desert: {
    ground: '#94795a', second: '#7a634a', road: '#5f4c3a', rock: 'stone', dust: '#a08463', snow: 0,
    fog: '#d8a67c', haze: '#b48d80', sky: ['#3f5f86', '#7f8fa0', '#d9ab7e', '#f6c98d'], cloud: ['#ffe3b8', '#a98c88'], peak: '#8a5f48', foot: '#94795a', sun: '#ffd6a0', skyLight: '#a9bbe0', power: 4.3,
  },
  snow: {
    ground: '#a9b8cc', second: '#8697b2', road: '#66708a', rock: 'stone', dust: '#c9d2de', snow: 1,
    fog: '#b9bccd', haze: '#98a3bd', sky: ['#41648f', '#7c9cbb', '#d3c4c4', '#f7d9b4'], cloud: ['#fff0dc', '#9aa6bd'], peak: '#dfe7f0', foot: '#8b93a0', sun: '#ffd2a0', skyLight: '#94b6f2', power: 3.9,
  },
  city: {
    ground: '#857660', second: '#655f58', road: '#46474a', rock: 'concrete', dust: '#8f7d68', snow: 0,
    fog: '#c79c80', haze: '#9a8f98', sky: ['#3d5878', '#7f90a2', '#deb08c', '#ffcf94'], cloud: ['#ffdfb8', '#8b8390'], peak: '#665b52', foot: '#6b6156', sun: '#ffcf92', skyLight: '#9fb6e4', power: 5,
    smoke: [[0.17, 0.035], [0.46, 0.05], [0.78, 0.03]],
  },
  jungle: {
    ground: '#8a7450', second: '#6a6638', road: '#5f4c30', rock: 'stone', dust: '#80784c', snow: 0,
    fog: '#c4b98a', haze: '#8ea394', sky: ['#2f6478', '#7ba59c', '#dcc690', '#f9dc98'], cloud: ['#fff0c8', '#90a597'], peak: '#4c6334', foot: '#5c7038', sun: '#ffdca0', skyLight: '#a8c8d4', power: 4.4,
  },
  night: {
    ground: '#7d7c80', second: '#626268', road: '#4c4a50', rock: 'stone', dust: '#7c7a7c', snow: 0,
    fog: '#4d5870', haze: '#3c4862', sky: ['#0b1228', '#1b2a48', '#3b4f72', '#8a8c9c'], cloud: ['#8c9cbc', '#2c3854'], peak: '#565c6c', foot: '#626674', sun: '#c4d2f2', skyLight: '#7688b8', power: 2.9, moon: [0.2, 0.16],
  },
  steel: {
    ground: '#7c6c60', second: '#5f5650', road: '#4a4442', rock: 'concrete', dust: '#7d6a5c', snow: 0,
    fog: '#c08468', haze: '#96706c', sky: ['#3b4560', '#86707c', '#e08c5a', '#ffc272'], cloud: ['#ffc898', '#7c6470'], peak: '#5c4c46', foot: '#66564c', sun: '#ffc080', skyLight: '#98a8dc', power: 4.6,
    smoke: [[0.11, 0.04], [0.37, 0.05], [0.64, 0.04], [0.87, 0.045]],
  },
  waste: {
    ground: '#736b66', second: '#5c5a5a', road: '#46413f', rock: 'stone', dust: '#77706a', snow: 0,
    fog: '#8fa088', haze: '#6d8480', sky: ['#10201f', '#2a4a46', '#6f9070', '#cfc98a'], cloud: ['#a9b89a', '#2f4642'], peak: '#4c4c4a', foot: '#605c58', sun: '#f2dfb4', skyLight: '#7fb8ac', power: 4,
    smoke: [[0.3, 0.05], [0.71, 0.04]],
  },
  pass: {
    ground: '#86695a', second: '#6a5048', road: '#57443c', rock: 'stone', dust: '#94735e', snow: 0,
    fog: '#c98a70', haze: '#8d6a84', sky: ['#2c3462', '#7d5c84', '#e0836a', '#ffc97e'], cloud: ['#ffd0a0', '#7c5a7c'], peak: '#7d6070', foot: '#6d5250', sun: '#ffc890', skyLight: '#a2a4e2', power: 4.7,
  },
  range: {
    ground: '#7f828e', second: '#676a78', road: '#4e505c', rock: 'concrete', dust: '#84848e', snow: 0,
    fog: '#a8909c', haze: '#7c7f9a', sky: ['#22345c', '#5a6794', '#c48e92', '#ffc890'], cloud: ['#ffd2ac', '#6c6a8c'], peak: '#5a5f72', foot: '#666a7a', sun: '#ffd09c', skyLight: '#8ca6ec', power: 4.2,
  },
  crater: {
    ground: '#6e5650', second: '#4e3f42', road: '#40302f', rock: 'stone', dust: '#6a5650', snow: 0,
    fog: '#b4604a', haze: '#7a4662', sky: ['#171a3a', '#4a3464', '#c05e56', '#ffb066'], cloud: ['#ff9a68', '#3d3058'], peak: '#5c3c52', foot: '#5a4248', sun: '#ffb080', skyLight: '#8088e0', power: 4,
    smoke: [[0.16, 0.05], [0.5, 0.06], [0.82, 0.045]],
  },
};

/** Lands at another hour or in other weather: what differs from their usual light. */
const HOURS: Readonly<Record<string, Partial<Mood> & { of: Kind }>> = {
  jungleNight: {
    of: 'jungle', ground: '#6c765a', second: '#535c44', road: '#484a40', dust: '#626a54', fog: '#35525c', haze: '#2c4652',
    sky: ['#08161f', '#16303c', '#315c66', '#74a096'], cloud: ['#88a8aa', '#1e343c'], peak: '#44603c', foot: '#4c6a44', sun: '#bcd8e4', skyLight: '#6c98b4', power: 2.8,
  },
  desertNight: {
    of: 'desert', ground: '#8c7c80', second: '#6e6470', road: '#544b58', dust: '#84767c', fog: '#4c4a6e', haze: '#3b3d62',
    sky: ['#090e26', '#1b224c', '#4a4478', '#b07c98'], cloud: ['#a89ccc', '#2b2b52'], peak: '#7a5c64', foot: '#7c6c76', sun: '#ccd0f6', skyLight: '#7c7cc4', power: 3, moon: [0.7, 0.15],
  },
  steelNight: {
    of: 'steel', ground: '#6e5e5c', second: '#504648', road: '#3e383c', dust: '#6a5856', fog: '#74382f', haze: '#4c2a3c',
    sky: ['#0b0b1a', '#291a30', '#702c34', '#f07c3c'], cloud: ['#cc6848', '#2a1e2e'], sun: '#ffa068', skyLight: '#6c74b8', power: 3.5,
  },
  snowStorm: {
    of: 'snow', ground: '#b4bcc8', second: '#98a2b2', road: '#7c8698', fog: '#bcc4ce', haze: '#aab4c0',
    sky: ['#76869a', '#94a2b2', '#b0bac6', '#ccd4dc'], cloud: ['#d8e0e8', '#8894a6'], foot: '#a0aab6', sun: '#e4ecf8', skyLight: '#bccce0', power: 2.5,
  },
  cityNight: {
    of: 'city', ground: '#797270', second: '#5c5860', road: '#44444c', dust: '#746c70', fog: '#54405a', haze: '#3c3250',
    sky: ['#0a0f22', '#1f2548', '#5e3c5c', '#e4784a'], cloud: ['#946c84', '#221d36'], sun: '#bcc8f0', skyLight: '#7c78b8', power: 2.9,
  },
  jungleDawn: {
    of: 'jungle', ground: '#748258', second: '#566c3c', road: '#5c5c40', dust: '#76845c', fog: '#e4bcaa', haze: '#cfb0b2',
    sky: ['#55659a', '#ac90b0', '#f0b49c', '#ffdca8'], cloud: ['#ffdccc', '#b08ca0'], sun: '#ffc49a', skyLight: '#bcaedc', power: 4,
  },
  snowDusk: {
    of: 'snow', ground: '#b28c96', second: '#906874', road: '#744c5c', dust: '#c8a6a8', fog: '#d88878', haze: '#a45c6c',
    sky: ['#262a5a', '#78487a', '#e87a6a', '#ffbe74'], cloud: ['#ffb096', '#684878'], foot: '#a87078', sun: '#ffaa80', skyLight: '#b884b4', power: 4.1,
  },
  desertStorm: {
    of: 'desert', ground: '#9c7a50', second: '#82643f', dust: '#b08a58', fog: '#d0a068', haze: '#c2925a',
    sky: ['#94683c', '#b4844c', '#d0a060', '#e6ba78'], cloud: ['#e4ba80', '#9c7040'], sun: '#ffd69c', skyLight: '#d4ac7c', power: 3,
  },
  passSnow: {
    of: 'pass', snow: 1, ground: '#a6aebe', second: '#868ea4', road: '#6c7086', dust: '#c6ced8', fog: '#b4bccc', haze: '#8c9ab8',
    sky: ['#264070', '#5a7ca4', '#b0bad0', '#f2dac0'], cloud: ['#fff0e0', '#8c9cb8'], peak: '#a4aec0', foot: '#8c94a6', sun: '#ffe0b8', skyLight: '#94b2f0', power: 4.1,
  },
  wasteRed: {
    of: 'waste', ground: '#78645e', second: '#5c4c4c', fog: '#a4583c', haze: '#7c3c38',
    sky: ['#1c0c18', '#541c28', '#b44430', '#f4a04c'], cloud: ['#e0805c', '#40182a'], sun: '#ffb07c', skyLight: '#9c7cb8', power: 3.9,
  },
  citySnow: {
    of: 'city', snow: 1, ground: '#a2a8b4', second: '#848a98', road: '#666c7a', dust: '#c4cad4', fog: '#a8b0bc', haze: '#8a94a6',
    sky: ['#34465f', '#74869a', '#b0b6bc', '#e0d4c0'], cloud: ['#e8e6e0', '#808c9c'], foot: '#8c929c', sun: '#ffe4c4', skyLight: '#9cb4e0', power: 3.8,
  },
  craterNight: {
    of: 'crater', ground: '#6c5258', second: '#4a3a44', fog: '#8e3034', haze: '#561c3a',
    sky: ['#07061a', '#2a0e32', '#921f30', '#ff8034'], cloud: ['#e45c44', '#22102c'], sun: '#ff8c5c', skyLight: '#7c74dc', power: 3.7,
  },
};

/** A land by its name, or by that of one of its hours. */
function landOf(name: string): { kind: Kind; mood: Mood } {
  const { of: kind = name as Kind, ...differs } = HOURS[name] ?? {};
  return { kind, mood: { ...MOODS[kind], ...differs } };
}

export interface Place { part: THREE.Object3D; x: number; z: number; turn?: number; scale?: number; sink?: number }

/** Puts things on the ground, and again a period further, so that shadows run over the seam. */
export function strew(places: Place[], ground: Ground, period: number) {
  const land = new THREE.Group();
  for (const { part, x, z, turn = 0, scale = 1, sink = 0 } of places) {
    if (part instanceof Part) part.merge();
    else for (const piece of part.children) if (piece instanceof Part) piece.merge();
    for (const way of [-period, 0, period]) {
      if (Math.abs(x + way) > period * (0.5 + BEYOND)) continue;
      const copy = part.clone();
      copy.position.set(x + way, ground.height(x, z) - sink, z);
      copy.rotation.y = (turn * Math.PI) / 180;
      copy.scale.setScalar(scale);
      land.add(copy);
    }
  }
  return land;
}

export function wear(mood: Mood) {
  dress('own');
  dust.value.set(mood.dust);
  snowfall.value = mood.snow;
}

export interface Size { draft?: number; samples: number }

const STONES = { across: 30, deep: 3.2 };
/** Which flat stone lies at a place, and how near its joint is. */
function flagstones(u: number, z: number) {
  const [x, y] = [u * STONES.across, z / STONES.deep];
  let [first, second, stone] = [9, 9, 0];
  for (const i of [-1, 0, 1].map((step) => Math.floor(x) + step)) {
    for (const j of [-1, 0, 1].map((step) => Math.floor(y) + step)) {
      const seed = (((i % STONES.across) + STONES.across) % STONES.across) * 57 + j * 131;
      const far = Math.hypot(i + 0.1 + 0.8 * random(seed) - x, j + 0.1 + 0.8 * random(seed + 7) - y);
      if (far < first) [second, first, stone] = [first, far, seed];
      else if (far < second) second = far;
    }
  }
  return { joint: second - first, stone };
}

const NEAR = { pitch: 20, scale: 24.93, height: 810, edge: 70, bend: 0.006 };

export function near(name: string, { draft = 1, samples }: Size) {
  const { kind, mood } = landOf(name);
  const period = WIDTH / NEAR.scale;
  const pitch = (NEAR.pitch * Math.PI) / 180;
  // the land falls away behind: so its horizon lies a little above where it begins to
  const brink = -Math.tan(pitch) / (2 * NEAR.bend);
  const rise = -(brink * Math.sin(pitch) + NEAR.bend * brink * brink * Math.cos(pitch)) * NEAR.scale;
  const at = (x: number) => x / period + 0.5;
  // tracks of those who passed before, sideways as the army goes
  const lanes = [9, 21.5, 35];
  const rut = (x: number, z: number) => {
    let deep = 0;
    for (const [i, lane] of lanes.entries()) {
      const middle = lane + (cloud(at(x), 3.3 + i, 3, 5 + i, 2) - 0.5) * 9;
      const worn = step(0.36, 0.58, cloud(at(x), 7.7 + i, 6, 15 + i, 2));
      for (const side of [-1.15, 1.15]) {
        const off = Math.abs(z - middle - side);
        if (off < 0.6) deep = Math.max(deep, worn * (1 - step(0.3, 0.6, off)) * (0.9 + 0.1 * Math.sign(Math.sin(x * ((Math.PI * 2 * Math.round(period / 0.62)) / period) + (off < 0 ? 1 : 0)))));
      }
    }
    return deep;
  };
  const isCity = kind === 'city' || kind === 'steel';
  const road = [3, 44];
  const ground: Ground = {
    height(x, z) {
      const u = at(x);
      const v = z / period;
      const calm = step(-3, 5, z);
      const dunes = (cloud(u, v, 5, 3, 3) - 0.5) * (2.6 - 2.0 * calm) * (isCity ? 0.45 : 1);
      const small = (cloud(u, v * 2.2, 34, 9, 3) - 0.5) * 0.2;
      const kerb = isCity ? 0.2 * (step(road[0], road[0] - 0.25, z) + step(road[1], road[1] + 0.25, z)) : 0;
      return dunes + small + kerb - rut(x, z) * 0.1 - (z < 0 ? NEAR.bend * z * z : 0);
    },
    paint(x, z, slope, into) {
      const u = at(x);
      const v = z / period;
      const patch = step(0.42, 0.62, cloud(u, v * 1.6, 7, 21, 4));
      into.set(mood.ground).lerp(colour(mood.second), patch * 0.75);
      into.multiplyScalar(0.93 + 0.14 * cloud(u, v * 2, 60, 31, 3));
      if (isCity) {
        // a street under dust: its lines show where that was blown away
        const dusty = step(0.4, 0.66, cloud(u, v * 1.4, 6, 51, 4));
        const inside = step(road[0], road[0] + 0.2, z) * step(road[1], road[1] - 0.2, z);
        into.lerp(colour('#4b4e55'), inside * (0.85 - 0.5 * dusty));
        const dash = Math.abs(z - 23.5) < 0.3 && ((u * 12) % 1 + 1) % 1 < 0.55;
        const edge = Math.abs(z - road[0] - 1.6) < 0.22 || Math.abs(z - road[1] + 1.6) < 0.22;
        if (dash || edge) into.lerp(colour('#b3a58c'), 0.55 * (1 - dusty) * step(0.35, 0.5, cloud(u, v * 3, 40, 52, 3)));
        // slabs of the pavement
        const joint = Math.min(Math.abs(((u * 30) % 1 + 1) % 1 - 0.5), Math.abs(((z / 2.4) % 1 + 1) % 1 - 0.5));
        if (joint < 0.03) into.multiplyScalar(1 - 0.2 * (1 - inside) * (1 - dusty) * step(0.42, 0.6, cloud(u, v * 2, 16, 53, 3)));
        const crack = Math.abs(cloud(u, v * 1.5, 9, 58, 4) - 0.5);
        if (crack < 0.006) into.multiplyScalar(1 - 0.35 * inside * (1 - dusty));
      }
      if (kind === 'pass') {
        // an old road of flat stones of all shapes, worn and mostly under sand
        const bare = step(0.54, 0.36, cloud(u, v * 1.4, 7, 51, 4)) * step(road[0], road[0] + 0.6, z) * step(road[1], road[1] - 0.6, z);
        const { joint, stone } = flagstones(u, z);
        into.lerp(colour('#a08c80'), bare * (0.25 + 0.3 * random(stone)));
        into.multiplyScalar(1 - 0.3 * bare * step(0.16, 0.04, joint));
      }
      into.lerp(colour(mood.road), rut(x, z) * (kind === 'pass' ? 0.2 : 0.5));
      if (kind === 'snow') into.lerp(colour('#7a7468'), step(0.64, 0.74, cloud(u, v * 2, 12, 44, 4)) * 0.45);
      // quiet and dark towards the viewer
      into.multiplyScalar(1 - 0.28 * step(18, 70, z) - 0.1 * step(0, 14, z));
    },
  };
  const places: Place[] = [];
  const put = (part: THREE.Object3D, x: number, z: number, turn = 0, scale = 1, sink = 0) => places.push({ part, x, z, turn, scale, sink });
  const rock = (seed: number, x: number, z: number, size: number) => put(rocks(seed, size, mood.rock), x, z, seed * 50, 1, size * 0.1);
  // along the horizon
  rock(1, -33, -13, 1.9); rock(2, -29.5, -10, 1.0); rock(3, 4, -15, 1.5); rock(4, 26, -12, 1.7); rock(5, 29, -8, 0.8); rock(6, -12, -17, 1.2);
  for (let i = 0; i < 26; i++) rock(10 + i, (random(i + 3) - 0.5) * period, -18 + random(i * 3) * 16, 0.18 + random(i * 7) * 0.35);
  for (let i = 0; i < 16; i++) rock(50 + i, (random(i + 33) - 0.5) * period, 4 + random(i * 3 + 1) * 66, 0.12 + random(i * 5) * 0.16);
  // near the lower edge
  rock(71, -30, 62, 1.5); rock(72, 8, 66, 1.8); rock(73, 31, 58, 1.1); rock(74, -9, 60, 0.8);
  if (kind === 'desert') {
    put(wreck('tank'), -20, -9, 160, 0.82, 0.25); put(deadTree(4, 4.2), -6, -11); put(wreck('truck'), 15, -11, -20, 0.8, 0.3);
    put(barrels(1), 21, -8, 20, 0.85); put(deadTree(9, 3.4), 34, -13); put(hedgehog(1.2), -26, -6); put(hedgehog(1.2), -3, -7.5, 40); put(sandbags(7, 3), 8.5, -7, 8, 0.8);
  } else if (kind === 'snow') {
    for (const [i, x] of [-35, -31, -18.5, -16, -1, 12.5, 15.4, 17.6, 32].entries()) put(pine(i + 2, 3.2 + random(i) * 1.5), x, -14 + random(i + 5) * 7);
    put(wreck('light'), -24, -9, 200, 0.85, 0.3); put(sandbags(7, 3), 6, -7, 0, 0.8); put(crates(), -8, -8, 20, 0.8); put(hedgehog(1.2), 22, -6.5); put(hedgehog(1.2), 25, -8, 50); put(deadTree(7, 3.6), 1.6, -12);
  } else if (kind === 'jungle') {
    for (let i = 0; i < 30; i++) put([leafy, palm, leafy][i % 3](i + 2, 2.5 + random(i) * 1.3), (((i * 0.618) % 1) - 0.5) * period, -17 + random(i + 5) * 8, i * 50);
    for (let i = 0; i < 34; i++) put(fern(i, 0.7 + random(i) * 0.5), (random(i * 2 + 1) - 0.5) * period, -13 + random(i + 9) * 9, i * 40);
    put(wreck('heavy'), -19, -8, 160, 0.82, 0.3); put(sandbags(7, 3), 7, -6.5, 8, 0.8); put(crates(), 22, -7, 20, 0.8); put(wreck('jeep'), 31, -7, 40, 0.8, 0.25); put(barrels(1), -4, -7, 20, 0.85);
    for (const [i, x] of [-24, -3, 16, 33].entries()) put(fern(i + 60, 1.2), x, 64 + random(i) * 6);
  } else if (kind === 'night') {
    for (const [i, x] of [-34, -31, -13, -10.5, 3, 17, 19.5, 34].entries()) put(pine(i + 2, 3.4 + random(i) * 1.6), x, -15 + random(i + 5) * 6);
    put(tent(0.85), -25, -9, 14); put(tent(0.85), -20, -10.5, 6); put(floodlight(4.2), -16.5, -8); put(floodlight(4.2), 12, -9); put(floodlight(4.2), 30, -8.5); put(wreck('apc'), 24.5, -8, 170, 0.82, 0.2);
    put(sandbags(8, 3), 7, -7, 8, 0.8); put(crates(), -6, -8, 20, 0.8); put(barrels(1), 0.5, -8, 0, 0.85); put(hedgehog(1.2), 16, -6);
  } else if (kind === 'waste') {
    for (const [i, x] of [-34, -30.5, -15, -1.5, 4, 19, 33].entries()) put(deadTree(i + 3, 3.4 + random(i) * 1.8), x, -14 + random(i + 5) * 5);
    for (const [i, x] of [-27, -21.5, 1, 12, 23.5, 29].entries()) put(shards(i + 31, 0.8 + random(i) * 0.5), x, -10 + random(i + 2) * 3, i * 60);
    put(wreck('heavy'), -10, -8.5, 160, 0.82, 0.3); put(wreck('mecha'), 15.5, -10, -30, 0.8, 0.6); put(barrels(2), -18, -7.5, 10, 0.85); put(barrels(1), 8, -8, 30, 0.85); put(pipes(12), 26, -14, 3, 0.9); put(hedgehog(1.2), -4.5, -6.5); put(barrier(), 20.5, -6, 12, 0.9);
  } else if (kind === 'range') {
    for (const [i, x] of [-33, -27.5, -14, -7, 1.5, 9, 21, 27].entries()) put(target(i % 2 ? 2.4 : 3), x, -9 - random(i) * 4, random(i + 3) * 24 - 12);
    for (const x of [-30, -10.5, 5, 24]) put(sandbags(7, 3), x, -6.4, x, 0.8);
    put(floodlight(5.4), -20.5, -10); put(floodlight(5.4), 15, -10); put(wreck('tank'), -17.5, -8, 165, 0.8, 0.25); put(wreck('truck'), 32, -9, -20, 0.8, 0.3);
    put(crates(), 12.5, -7, 20, 0.8); put(barrels(2), -2, -7.6, 0, 0.85); put(hedgehog(1.2), -23.5, -6); put(hedgehog(1.2), 18, -6, 40);
  } else if (kind === 'crater') {
    for (let i = 0; i < 16; i++) put(rocks(i + 5, 0.7 + random(i) * 1.2), (i / 16 - 0.5) * period + random(i + 3) * 3, -13 + random(i + 7) * 5, i * 50, 1, 0.3);
    for (const [i, x] of [-33, -12.5, 5, 26].entries()) put(deadTree(i + 5, 3.4 + random(i) * 1.6), x, -14);
    put(wreck('heavy'), -22, -8.5, 160, 0.82, 0.3); put(wreck('truck'), 13, -8.5, -20, 0.8, 0.3); put(wreck('mecha'), 31, -9, 30, 0.8, 0.6);
    put(sandbags(8, 3), -5, -6.6, 8, 0.8); put(sandbags(8, 3), 20, -6.4, -6, 0.8); put(hedgehog(1.2), -15, -6); put(hedgehog(1.2), 8, -6.2, 40); put(brazier(), -28, -8); put(brazier(), 1, -8.4);
  } else if (kind === 'steel') {
    put(pipes(15), -25, -13, 2, 0.95); put(pipes(15), 11, -14, -2, 0.95); put(container('rust'), -11, -11, 8, 0.8); put(container('dark'), -8.5, -8.6, -4, 0.7); put(container('red'), 25, -11, -8, 0.8); put(tanks(), 33, -13, 0, 0.7);
    put(wreck('truck'), 18.5, -8, -20, 0.8, 0.3); put(barrels(2), 1, -8, 0, 0.85); put(barrels(1), -17, -8, 30, 0.85); put(floodlight(4.2), 3.6, -9.5); put(floodlight(4.2), -32, -9); put(hedgehog(1.2), -22, -6);
    for (const x of [6.5, 9.3]) put(barrier(), x, -6, x, 0.9);
  } else if (kind === 'pass') {
    for (const x of [-24, 12]) put(gateway(), x, -12, 4, 0.77);
    for (const x of [-29.5, -18.5, 6.5, 17.5]) put(brazier(), x, -8.5);
    for (const [i, x] of [-34, -13, -8.5, 1.5, 22, 27, 33].entries()) put(banner(3.3 + random(i) * 0.4), x, -10 - random(i + 4) * 3);
    put(wreck('tank'), -4, -9, 160, 0.82, 0.25); put(deadTree(4, 4), 30, -14); put(deadTree(8, 3.4), -15.5, -14); put(hedgehog(1.2), 24.5, -6.5); put(sandbags(7, 3), -11, -6.8, 8, 0.8); put(crates(), 2, -7.6, 20, 0.75);
  } else {
    put(ruin(3, 9, 4, 1.3, 'concrete', 0.6), -27, -13, 6, 0.8); put(ruin(8, 7, 4, 1.1, 'brick', 0.7), 8, -14, -8, 0.8); put(ruin(5, 6, 3, 1, 'plaster', 0.7), 30, -13, 4, 0.8);
    put(wreck('apc'), -14, -8.5, 170, 0.82, 0.2); put(wreck('jeep'), 19, -8, 30, 0.85, 0.2); put(barrels(2), 1, -8, 0, 0.85);
    for (const x of [-8, -5.2, -2.3]) put(barrier(), x, -6, x * 3, 0.9);
    for (const x of [23, 26]) put(barrier(), x, -5.5, x, 0.9);
    put(hedgehog(1.2), 14, -6);
  }
  const land = strew(places, ground, period);
  land.add(terrain(ground, period, brink - 6, 76, Math.round(900 * draft), Math.round(620 * draft)));
  wear(mood);
  const frame: Frame = {
    width: Math.round(WIDTH * draft), height: Math.round(NEAR.height * draft), scale: NEAR.scale * draft, pitch: NEAR.pitch,
    origin: [(WIDTH / 2) * draft, (NEAR.edge + rise) * draft], samples, sun: SUN, sunColour: mood.sun, skyColour: mood.skyLight, sunPower: mood.power,
    reach: 62, fog: { colour: mood.fog, from: 0, to: 95 },
  };
  const light = film(land, frame);
  return withLamps(develop(light, frame.width, frame.height), land, frame, draft);
}

const FAR = { pitch: 9, scale: 7, height: 900 };

export function far(name: string, { draft = 1, samples }: Size) {
  const { kind, mood } = landOf(name);
  const period = WIDTH / FAR.scale;
  const at = (x: number) => x / period + 0.5;
  const isCity = kind === 'city';
  const isWorks = kind === 'steel';
  // rows of hills, the highest at the back
  const [back, front] = [-150, 330];
  const ground: Ground = {
    height(x, z) {
      const [u, v] = [at(x), z / period];
      const distance = step(60, -120, z);
      const rough = kind === 'desert' ? mesa(u, v) : ridge(u, v, 4, 7, 6);
      const high = (isCity || isWorks ? 6 : kind === 'pass' ? 40 : kind === 'snow' ? 28 : 22) * distance ** 1.3 + (isCity ? 1.5 : 3.5);
      const crowns = kind === 'jungle' ? 2.2 * Math.sqrt(noise(u, v, 90, 91)) : 0;
      return rough * high + (cloud(u, v, 9, 4, 4) - 0.5) * 4 + crowns;
    },
    paint(x, z, slope, into) {
      const [u, v] = [at(x), z / period];
      into.set(mood.foot).lerp(colour(mood.peak), step(0.35, 0.8, slope));
      if (kind === 'desert') {
        // layers of the rock, where it is steep
        const layer = noise(0.5, ground.height(x, z) * 0.62 + cloud(u, v, 12, 33, 2) * 0.8, 1, 77);
        into.lerp(colour(layer > 0.5 ? '#b98a62' : '#6d3f30'), step(0.3, 0.9, slope) * Math.abs(layer - 0.5) * 1.3);
      }
      if (kind === 'snow') into.set('#aab4c2').lerp(colour('#4c5360'), step(0.6, 1.05, slope + cloud(u, v, 40, 6, 2) * 0.35));
      if (kind === 'jungle') into.set('#46562c').lerp(colour('#6c7440'), noise(u, v, 90, 91) * 0.7).lerp(colour('#7c7058'), step(1.9, 2.8, slope));
      into.multiplyScalar(0.85 + 0.3 * cloud(u, v, 30, 8, 3));
    },
  };
  const mesa = (u: number, v: number) => {
    const value = cloud(u, v * 1.2, 5, 12, 6);
    const top = step(0.5, 0.56, value) * 0.62 + step(0.6, 0.64, value) * 0.38;
    return top * (0.9 + 0.2 * value) + value * 0.12;
  };
  const places: Place[] = [];
  if (isCity) {
    for (let i = 0; i < 72; i++) {
      const row = i % 5;
      const z = -100 + row * 48 + random(i) * 26;
      const x = ((i * 0.381966) % 1 - 0.5) * period;
      const floors = 4 + Math.floor(random(i * 3) ** 1.8 * 8) - row;
      places.push({ part: ruin(i + 2, 9 + random(i + 1) * 9, 9, Math.max(2, floors), (['concrete', 'stone', 'concrete', 'brick', 'concrete', 'plaster', 'stone'] as const)[i % 7], 0.55), x, z, turn: (random(i + 8) - 0.5) * 50, sink: 1 });
    }
  }
  if (isWorks) {
    const put = (part: THREE.Object3D, x: number, z: number, turn = 0, scale = 1) => places.push({ part, x, z: z - 42, turn, scale, sink: 1 });
    for (const [x, z, high] of [[-101, -20, 44], [-93, -26, 38], [-33, -40, 52], [-25, -30, 36], [36, -20, 46], [44, -30, 40], [95, -40, 50], [103, -24, 36]]) put(chimney(high, 2.3), x, z);
    for (const [i, [x, z, teeth]] of [[-112, 10, 4], [-70, 0, 5], [-6, 20, 5], [22, -10, 4], [66, 12, 5], [112, 0, 3], [-40, 55, 4], [40, 62, 4], [92, 58, 3]].entries()) put(hall(teeth, (['brick', 'concrete', 'plaster'] as const)[i % 3]), x, z, i * 7 - 20);
    for (const [x, z, high] of [[-52, -60, 30], [-14, -70, 34], [78, -60, 32]]) put(coolingTower(high), x, z);
    for (const [x, z, high] of [[-84, 30, 30], [8, 45, 26], [54, 30, 32]]) put(furnace(high), x, z, 10);
    for (const [x, z, high] of [[-22, 20, 30], [84, 20, 34], [-120, 40, 28]]) put(crane(high), x, z, x);
  }
  if (kind === 'waste') {
    for (const [x, z, high] of [[-74, -50, 40], [-58, -64, 36], [26, -58, 42], [98, -46, 34]]) places.push({ part: coolingTower(high), x, z, sink: 1 });
    for (let i = 0; i < 34; i++) places.push({ part: deadTree(i + 2, 7 + random(i) * 5), x: ((i * 0.618) % 1 - 0.5) * period, z: -20 + random(i + 4) * 80, turn: i * 50 });
    for (let i = 0; i < 14; i++) places.push({ part: shards(i + 2, 2.2 + random(i) * 2.4), x: ((i * 0.381966) % 1 - 0.5) * period, z: -10 + random(i + 7) * 70, turn: i * 70 });
  }
  if (kind === 'range') {
    for (let i = 0; i < 9; i++) places.push({ part: floodlight(13), x: (i / 9 - 0.46) * period, z: 8 + random(i + 2) * 34, sink: 0.5 });
    for (let i = 0; i < 12; i++) places.push({ part: target(7), x: ((i * 0.618) % 1 - 0.5) * period * 0.96, z: 16 + random(i) * 40, turn: random(i) * 40 - 20 });
  }
  if (kind === 'night') {
    for (let i = 0; i < 26; i++) places.push({ part: tent(1.6), x: ((i * 0.618) % 1 - 0.5) * period * 0.9, z: 6 + random(i) * 44, turn: random(i) * 60 - 30 });
    for (let i = 0; i < 6; i++) places.push({ part: floodlight(13), x: (i / 6 - 0.46) * period, z: 12 + random(i + 2) * 30, sink: 0.5 });
  }
  for (const x of [-96, -32, 32, 96]) places.push({ part: pylon(20), x, z: 24, turn: 28, sink: 0.5 });
  places.push(...cables(64.1, 20, 28).map((part, i) => ({ part, x: -96 + i * 64.1, z: 24 })));
  const land = strew(places, ground, period);
  land.add(terrain(ground, period, back, front, Math.round(700 * draft), Math.round(760 * draft), kind !== 'desert' && kind !== 'jungle'));
  wear(mood);
  const frame: Frame = {
    width: Math.round(WIDTH * draft), height: Math.round(FAR.height * draft), scale: FAR.scale * draft, pitch: FAR.pitch,
    origin: [(WIDTH / 2) * draft, 590 * draft], samples, sun: [-0.8, 0.5, 0.42], sunColour: mood.sun, skyColour: mood.skyLight, sunPower: mood.power * 1.05,
    reach: 240, fog: { colour: mood.haze, from: -130, to: 290 },
  };
  const light = film(land, frame);
  return withLamps(develop(light, frame.width, frame.height, { behind: (x, y) => heaven(mood, x / frame.width, y / frame.height) }), land, frame, draft);
}

/** The cables between masts that stand `apart`, turned as these are. */
function cables(apart: number, high: number, turn: number) {
  const [c, s] = [Math.cos((turn * Math.PI) / 180), Math.sin((turn * Math.PI) / 180)];
  return [0, 1, 2, 3].map(() => {
    const line = new Part('cables');
    for (const [level, wide] of [[0.78, 0.22], [0.92, 0.16]]) {
      for (const side of [1, -1]) {
        const [x, z] = [s * side * wide * high, c * side * wide * high];
        const at = (share: number): Vec => [x + share * apart, level * high - 3 * (1 - (share * 2 - 1) ** 2), z];
        for (let i = 0; i < 10; i++) line.bar(at(i / 10), at((i + 1) / 10), 0.045, 'gun');
      }
    }
    return line;
  });
}

/** Heaps of cloud: where their foot lies, and half their width, in pixels. */
const HEAPS = [[110, 262, 150], [380, 175, 105], [660, 330, 190], [905, 214, 130], [1130, 300, 95], [1390, 190, 175], [1610, 338, 130], [1700, 120, 90], [560, 90, 120], [1060, 70, 140]];
const PUFFS = HEAPS.flatMap(([x, y, wide], i) => Array.from({ length: 13 }, (_, j) => {
  const off = (j / 12) * 2 - 1;
  const size = wide * (0.15 + 0.28 * (1 - off * off)) * (0.7 + 0.6 * random(i * 17 + j));
  return { x: x + off * wide * 0.7, y: y - size * 0.25 - random(i * 5 + j * 3) * size * 0.7, size, foot: y };
}));

/** How thick the clouds are at a place of the sky. */
function heap(u: number, v: number) {
  let most = 0;
  const rough = (cloud(u, v * 0.5, 22, 60, 5) - 0.5) * 1.5;
  for (const { x, y, size, foot } of PUFFS) {
    const right = ((u * WIDTH - x + WIDTH * 1.5) % WIDTH) - WIDTH / 2;
    const down = v * 900 - y;
    if (Math.abs(right) > size * 1.5 || Math.abs(down) > size * 1.5) continue;
    const thick = 1 - Math.hypot(right, down) / size + rough * 0.55;
    most = Math.max(most, thick * step(foot + 16, foot - 14, v * 900 + rough * 10));
  }
  return most;
}

/** The sky: four colours down to the horizon, and clouds lit from the left. */
function heaven({ sky, cloud: [lit, dark], smoke, moon }: Mood, u: number, v: number) {
  const stops = [0, 0.2, 0.4, 0.56];
  const i = Math.max(0, Math.min(2, stops.findLastIndex((stop) => v >= stop)));
  const t = step(0, 1, (v - stops[i]) / (stops[i + 1] - stops[i]));
  const base = mix(rgb(sky[i]), rgb(sky[i + 1]), t);
  if (moon) {
    const [x, y] = [(u - moon[0]) * WIDTH, (v - moon[1]) * 900];
    const far = Math.hypot(x, y);
    const [i, j] = [Math.floor(u * 150), Math.floor(v * 75)];
    const star = random(i * 1.7 + j * 91.3) > 0.9 ? step(1.7, 0.4, Math.hypot(u * WIDTH - (i + 0.2 + 0.6 * random(i + j * 7)) * (WIDTH / 150), v * 900 - (j + 0.2 + 0.6 * random(i * 3 + j)) * 12)) * (0.3 + 0.7 * random(i * 5 + j)) * step(0.5, 0.2, v) : 0;
    const craters = 0.8 + 0.24 * step(0.4, 0.6, cloud(u, v * 0.5, 45, 97, 3));
    const disc = step(47, 45, far) * craters;
    const halo = Math.exp(-far / 85) * 0.42;
    base.forEach((value, k) => (base[k] = Math.min(255, value + [190, 208, 255][k] * halo + star * 200 + ([238, 240, 232][k] - value) * disc)));
  }
  const here = heap(u, v);
  const cover = step(0.16, 0.5, here) * step(0.58, 0.3, v);
  for (const [from, size] of smoke ?? []) {
    const up = (0.5 - v) / 0.5;
    if (up < 0) continue;
    const off = Math.abs(u - from - up * up * 0.09 - (cloud(u, v * 2, 9, 81, 2) - 0.5) * 0.03 * up);
    const wide = size * (0.12 + up) * (0.7 + 0.6 * cloud(u, v * 2, 26, 80, 4));
    const dense = step(wide, wide * 0.3, off) * step(1, 0.35, up) * 0.75;
    if (dense > 0) base.forEach((value, i) => (base[i] = value + ([58, 50, 50][i] + 60 * step(-wide, wide, from + up * up * 0.09 - u) - value) * dense));
  }
  if (!cover) return base;
  const light = Math.max(0, Math.min(1, 0.5 + (here - heap(u - 0.009, v - 0.017)) * 1.5));
  return mix(base, mix(rgb(dark), rgb(lit), light), cover * 0.8);
}
const rgb = (hex: string) => [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16));
const mix = (a: number[], b: number[], share: number) => a.map((value, i) => value + (b[i] - value) * share);
