import { type Group, Mesh } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import { material, type Paint } from '../paints.ts';
import { UNITS } from '../figures/units.ts';

/** What stands about in the land. One unit is a metre, as for the units. */

/** The n-th number from 0 to 1 of a seed. */
export const random = (seed: number) => {
  const value = Math.sin(seed * 127.1 + 311.7) * 43758.5453;
  return value - Math.floor(value);
};
const PAIRS = (count: number) => Array.from({ length: count }, (_, i) => i);

export function rocks(seed: number, size = 1, paint: Paint = 'stone') {
  const made = new Part('rocks').rock(size, paint, [0, size * 0.35, 0], seed, [1.25, 0.85, 1]);
  for (const i of PAIRS(4)) {
    const angle = random(seed + i) * 6.28;
    const small = size * (0.2 + 0.38 * random(seed + i + 9));
    made.rock(small, paint, [Math.cos(angle) * size * 1.35, small * 0.3, Math.sin(angle) * size], seed + i * 3, [1.2, 0.8, 1]);
  }
  return made;
}

/** Glowing crystals that have broken through the ground. */
export function shards(seed: number, size = 1) {
  const made = new Part('shards').rock(size * 0.55, 'stone', [0, size * 0.1, 0], seed, [1.7, 0.5, 1.4]);
  for (const i of PAIRS(5)) {
    const angle = random(seed + i) * 6.28;
    const high = size * (0.9 + 1.3 * random(seed + i + 5));
    const [x, z] = [Math.cos(angle) * size * 0.45, Math.sin(angle) * size * 0.4];
    made.bar([x * 0.6, 0, z * 0.6], [x * 1.9, high, z * 1.9], size * 0.2, 'energy', false, size * 0.03);
  }
  return made;
}

export function deadTree(seed: number, high = 4) {
  const made = new Part('tree');
  const grow = (from: Vec, direction: Vec, length: number, thick: number, depth: number, id: number) => {
    const to = from.map((value, axis) => value + direction[axis] * length) as Vec;
    made.bar(from, to, thick, 'bark', false, thick * 0.62);
    if (!depth) return;
    for (const i of PAIRS(depth > 1 ? 3 : 2)) {
      const angle = random(id * 7 + i) * 6.28;
      const wide = 0.45 + random(id * 3 + i) * 0.5;
      const next: Vec = [direction[0] * 0.7 + Math.cos(angle) * wide, Math.max(0.25, direction[1]), direction[2] * 0.7 + Math.sin(angle) * wide];
      const norm = Math.hypot(...next);
      grow(to, next.map((value) => value / norm) as Vec, length * (0.55 + random(id + i) * 0.2), thick * 0.6, depth - 1, id * 3 + i + 1);
    }
  };
  grow([0, -0.2, 0], [random(seed) * 0.3 - 0.15, 0.97, 0], high * 0.42, high * 0.05, 3, seed);
  return made;
}

export function pine(seed: number, high = 5) {
  const made = new Part('pine').rod(high * 0.035, high * 0.4, 'y', 'bark', [0, high * 0.15, 0]);
  for (const i of PAIRS(5)) {
    const wide = high * (0.25 - i * 0.043);
    const foot = high * (0.16 + i * 0.165);
    const points: Points = [[0, foot + high * 0.05], [wide, foot], [wide * 0.5, foot + high * 0.13], [0, foot + high * 0.27]];
    made.lathe(points, 'y', 'needles', [random(seed + i) * 0.1, 0, 0], { turn: [random(seed + i) * 8 - 4, i * 40, random(seed - i) * 8 - 4] });
  }
  return made;
}

/** A concrete road barrier, and the anti-tank hedgehog. */
export const barrier = (length = 2.6) => new Part('barrier')
  .slab([[-0.42, 0], [-0.42, 0.14], [-0.2, 0.36], [-0.12, 1.0], [0.12, 1.0], [0.2, 0.36], [0.42, 0.14], [0.42, 0]], length, 'concrete', [0, 0, 0], { turn: [0, 90, 0] })
  .box([0.5, 0.16, 0.03], 'accent', [-length * 0.25, 0.72, 0.17], { turn: [-8, 0, 0] })
  .box([0.5, 0.16, 0.03], 'accent', [length * 0.2, 0.72, 0.17], { turn: [-8, 0, 0] });

export function hedgehog(size = 1.5) {
  const made = new Part('hedgehog');
  for (const turn of [[45, 0, 35], [-45, 30, 20], [10, 60, -52]] as Vec[]) {
    made.box([size * 1.7, size * 0.05, size * 0.2], 'rust', [0, size * 0.52, 0], { turn }).box([size * 1.7, size * 0.2, size * 0.05], 'rust', [0, size * 0.52, 0], { turn });
  }
  return made;
}

export function sandbags(count = 6, rows = 3) {
  const made = new Part('bags');
  for (const row of PAIRS(rows)) {
    for (const i of PAIRS(count - row)) {
      const angle = (i + row / 2 - count / 2) * 0.16;
      made.ball(0.5, 'canvas', [Math.sin(angle) * 5, 0.18 + row * 0.3, Math.cos(angle) * 5 - 5], [0.92, 0.36, 0.55], { turn: [0, (angle * 180) / Math.PI, 0] });
    }
  }
  return made;
}

export const crates = () => new Part('crates').box([1.5, 1.1, 1.1], 'wood', [0, 0.55, 0]).box([1.1, 0.8, 0.9], 'main', [0.1, 1.5, 0], { turn: [0, 14, 0] })
  .box([1.2, 0.9, 1], 'main', [1.6, 0.45, 0.2], { turn: [0, -12, 0] }).box([0.2, 1.14, 1.14], 'woodDark', [-0.45, 0.55, 0]).box([0.2, 1.14, 1.14], 'woodDark', [0.45, 0.55, 0]);

export function barrels(seed = 1) {
  const made = new Part('barrels');
  for (const [i, [x, z]] of [[0, 0], [0.85, 0.2], [0.35, 0.75]].entries()) {
    const paint = (['rust', 'dark', 'main'] as const)[(i + seed) % 3];
    made.rod(0.4, 1.15, 'y', paint, [x, 0.58, z]).ring(0.41, 0.03, 'y', paint, [x, 0.4, z]).ring(0.41, 0.03, 'y', paint, [x, 0.78, z]);
  }
  return made.rod(0.4, 1.15, 'x', 'rust', [-1.1, 0.4, 0.6], { turn: [0, 30, 0] });
}

/** A unit of the game that burnt out. */
export function wreck(unit: keyof typeof UNITS) {
  const made: Group = UNITS[unit]();
  made.traverse((mesh) => {
    if (mesh instanceof Mesh) mesh.material = material(mesh.material === material('rubber') || mesh.material === material('dark') ? 'soot' : 'burnt');
  });
  const turret = made.children.find(({ name }) => name === 'top');
  if (turret) turret.rotation.set(0.1, 0.5, 0.16);
  return made;
}

/** A lattice mast. Cables hang from its arms, at (±1.9, 0.8) and (±1.5, 0.93) of its height. */
export function pylon(high = 16) {
  const made = new Part('pylon');
  const [foot, top] = [high * 0.12, high * 0.025];
  const at = (share: number) => foot + (top - foot) * Math.min(1, share * 1.25);
  const levels = [0, 0.22, 0.4, 0.55, 0.68, 0.8, 0.9, 1];
  const corners = [[1, 1], [1, -1], [-1, -1], [-1, 1]];
  for (const [i, level] of levels.slice(1).entries()) {
    const low = levels[i];
    for (const [j, [x, z]] of corners.entries()) {
      const [nx, nz] = corners[(j + 1) % 4];
      made.bar([x * at(low), low * high, z * at(low)], [x * at(level), level * high, z * at(level)], high * 0.007, 'iron');
      made.bar([x * at(low), low * high, z * at(low)], [nx * at(level), level * high, nz * at(level)], high * 0.004, 'iron');
      made.bar([x * at(level), level * high, z * at(level)], [nx * at(level), level * high, nz * at(level)], high * 0.004, 'iron');
    }
  }
  for (const [level, wide] of [[0.78, 0.22], [0.92, 0.16]]) {
    for (const side of [1, -1]) {
      made.bar([0, level * high, 0], [0, level * high, side * wide * high], high * 0.006, 'iron')
        .bar([0, (level + 0.06) * high, 0], [0, level * high, side * wide * high], high * 0.005, 'iron');
    }
  }
  return made;
}

/** A house that shells have opened: walls with windows, floors, and a ragged top. */
export function ruin(seed: number, wide: number, deep: number, floors: number, paint: Paint = 'concrete', broken = 0.55) {
  const made = new Part('ruin');
  const [bay, high] = [2.2, 3];
  const [across, along] = [Math.max(2, Math.round(wide / bay)), Math.max(1, Math.round(deep / bay))];
  const [w, d] = [across * bay, along * bay];
  // how high it still stands, by the place
  const stands = (u: number, v: number) => {
    const ragged = random(seed + Math.floor(u * 3.9) * 3 + Math.floor(v * 2.9) * 7);
    return floors * (1 - broken * (0.25 + 0.75 * ragged) * (0.35 + 0.65 * Math.abs(Math.sin(seed + u * 2.6 + v * 1.3))));
  };
  const wall = (x: number, z: number, isFront: boolean, u: number, v: number) => {
    const top = stands(u, v);
    for (let floor = 0; floor < Math.ceil(top); floor++) {
      const y = floor * high;
      const left = Math.min(1, top - floor);
      const size = (a: number, h: number, thick: number): Vec => (isFront ? [a, h, thick] : [thick, h, a]);
      const side = (offset: number): Vec => (isFront ? [x + offset, 0, z] : [x, 0, z + offset]);
      for (const offset of [-0.84, 0.84]) {
        const [px, , pz] = side(offset);
        made.box(size(0.56, high * left, 0.34), paint, [px, y + (high * left) / 2, pz], { bevel: 0 });
      }
      made.box(size(1.2, 0.95, 0.3), paint, [x, y + 0.47, z], { bevel: 0 });
      if (left > 0.9) made.box(size(1.2, 0.5, 0.3), paint, [x, y + high - 0.25, z], { bevel: 0 });
      if (left > 0.6) made.box(size(1.3, 0.12, 0.5), 'stone', [x, y + 0.98, z], { bevel: 0 });
    }
  };
  for (const i of PAIRS(across)) {
    const x = (i + 0.5) * bay - w / 2;
    wall(x, d / 2, true, i / across, 0.9);
    wall(x, -d / 2, true, i / across, 0.1);
    for (const j of PAIRS(along)) {
      const [z, top] = [(j + 0.5) * bay - d / 2, stands(i / across, j / along)];
      for (let floor = 0; floor <= top; floor++) made.box([bay, 0.26, bay], floor ? 'stone' : 'soot', [x, floor * high, z], { bevel: 0 });
    }
  }
  for (const j of PAIRS(along)) {
    const z = (j + 0.5) * bay - d / 2;
    wall(-w / 2, z, false, 0, j / along);
    wall(w / 2, z, false, 0.95, j / along);
  }
  // what fell down
  for (const i of PAIRS(10)) {
    const size = 0.3 + random(seed + i * 5) * 0.8;
    made.box([size * 1.5, size * 0.5, size], paint, [(random(seed + i) - 0.5) * w * 1.3, size * 0.2, d / 2 + random(seed + i + 3) * 2.2], { bevel: 0, turn: [random(i) * 40, random(i + seed) * 180, 20] });
  }
  return made;
}

/** What is left of a town's hall, with lamps behind its windows, and its bell tower, which still stands. */
export function bellTower(high = 11) {
  const made = new Part('bellTower').box([5, high, 5], 'concrete', [0, high / 2, 0], { bevel: 0 }).box([5.6, 0.5, 5.6], 'plaster', [0, high * 0.62, 0], { bevel: 0 }).box([5.8, 0.6, 5.8], 'plaster', [0, high, 0], { bevel: 0 });
  for (const x of [-2, 2]) for (const z of [-2, 2]) made.box([0.9, 2.6, 0.9], 'concrete', [x, high + 1.5, z], { bevel: 0 });
  made.lathe([[1, 0], [0.8, 0.5], [0.5, 1.3], [0, 1.5]], 'y', 'gold', [0, high + 0.9, 0])
    .plan([[-2.9, -2.9], [2.9, -2.9], [2.9, 2.9], [-2.9, 2.9]], 2.6, 'burnt', [0, high + 2.8, 0], { taper: 0.12 });
  // a clock on the two sides that are seen, and windows below
  for (const turn of [0, 90]) {
    const side = new Part('side').rod(1.6, 0.2, 'z', 'soot', [0, high * 0.8, 2.55]).rod(1.35, 0.2, 'z', 'white', [0, high * 0.8, 2.62])
      .box([0.2, 1.1, 0.1], 'soot', [0, high * 0.8 + 0.45, 2.78], { bevel: 0 }).box([0.8, 0.2, 0.1], 'soot', [0.35, high * 0.8, 2.78], { bevel: 0 });
    for (const y of [1.6, 4.4]) for (const x of [-1.1, 1.1]) side.box([0.9, 1.5, 0.2], y > 2 ? 'lamp' : 'soot', [x, y, 2.45], { bevel: 0 });
    side.rotation.y = (turn * Math.PI) / 180;
    made.add(side);
  }
  for (const [x, z, wide, deep, seed] of [[-6.6, 0, 7, 5, 3], [0, -6.6, 5, 7, 6]]) {
    const wing = ruin(seed, wide, deep, 2, 'concrete', 0.5);
    wing.position.set(x, 0, z);
    made.add(wing);
  }
  return made;
}

/** Barracks under a tin roof. */
export function hut() {
  const made = new Part('hut').slab([[-2.2, 0], [-2.2, 2.3], [0, 3.5], [2.2, 2.3], [2.2, 0]], 7, 'plaster', [0, 0, 0]);
  for (const side of [-1, 1]) made.box([2.9, 0.14, 7.6], side > 0 ? 'rust' : 'rust', [side * 1.24, 3.02, 0], { turn: [0, 0, -side * 28.6] });
  for (const z of [-2.4, -0.8, 0.8, 2.4]) made.box([0.1, 0.8, 0.8], z > 0 ? 'lamp' : 'glass', [-2.22, 1.3, z], { bevel: 0 });
  return made.box([1.1, 1.8, 0.1], 'woodDark', [0, 0.9, 3.52], { bevel: 0 }).rod(0.16, 1.4, 'y', 'iron', [0.9, 3.7, -2]);
}

/** Fuel in two round tanks. Where the ground isn't even they stand without a floor. */
export function tanks(hasFloor = true) {
  const made = new Part('tanks');
  if (hasFloor) made.box([9, 0.2, 5], 'concrete', [0, 0.1, 0]);
  for (const x of [-2.2, 2.2]) made.rod(1.8, 3.4, 'y', 'second', [x, 1.9, 0]).lathe([[1.85, 0], [1.2, 0.4], [0, 0.55]], 'y', 'white', [x, 3.6, 0]).ring(1.82, 0.08, 'y', 'red', [x, 2.8, 0]).ring(1.82, 0.06, 'y', 'dark', [x, 1.2, 0]);
  return made.bar([-2.2, 0.6, 2], [2.2, 0.6, 2], 0.12, 'accent');
}

/** A broad tree: heaps of leaves on a bent trunk. */
export function leafy(seed: number, high = 6) {
  const lean = random(seed) - 0.5;
  const made = new Part('leafy').bar([0, -0.2, 0], [lean, high * 0.6, 0], high * 0.045, 'bark', false, high * 0.03);
  for (const i of PAIRS(7)) {
    const angle = i * 2.4;
    const far = i ? high * 0.2 : 0;
    made.rock(high * (0.17 + random(seed + i) * 0.08), 'leaves', [lean + Math.cos(angle) * far, high * (0.66 + random(seed + i * 3) * 0.2), Math.sin(angle) * far], seed + i, [1.25, 0.75, 1.1]);
  }
  return made;
}

export function palm(seed: number, high = 7) {
  const made = new Part('palm');
  const bend = (random(seed) - 0.5) * high * 0.35;
  const at = (share: number): Vec => [bend * share * share, high * share, 0];
  for (const i of PAIRS(6)) made.bar(at(i / 6), at((i + 1) / 6), high * (0.034 - i * 0.002), 'bark');
  for (const i of PAIRS(10)) {
    const angle = i * 0.628 + random(seed + i) * 0.4;
    const long = high * (0.34 + random(seed + i * 2) * 0.1);
    let from = at(1);
    for (const j of PAIRS(4)) {
      const reach = ((j + 1) / 4) * long;
      const to: Vec = [at(1)[0] + Math.cos(angle) * reach, high + high * 0.09 * Math.sin((j + 1) * 0.9) - reach * reach * 0.16, Math.sin(angle) * reach];
      const turn = (-angle * 180) / Math.PI;
      made.box([long / 3.4, high * 0.012, high * (0.085 - j * 0.017)], 'leaves', from.map((value, k) => (value + to[k]) / 2) as Vec, { turn: [0, turn, (Math.atan2(to[1] - from[1], long / 4) * 180) / Math.PI], bevel: 0 });
      from = to;
    }
  }
  return made;
}

/** Low growth with long leaves. */
export function fern(seed: number, size = 1) {
  const made = new Part('fern');
  for (const i of PAIRS(9)) made.spike(size * 0.14, size * (1 + random(seed + i) * 0.5), 'leaves', [Math.cos(i * 0.7) * size * 0.3, size * 0.4, Math.sin(i * 0.7) * size * 0.3], [Math.sin(i * 0.7) * 48, 0, -Math.cos(i * 0.7) * 48]);
  return made;
}

/** Lamps on a mast. */
export function floodlight(high = 7) {
  const made = new Part('floodlight').bar([0, 0, 0], [0, high, 0], 0.13, 'iron', false, 0.09).box([1.9, 0.16, 0.16], 'iron', [0, high, 0]);
  for (const x of [-0.7, 0, 0.7]) made.box([0.56, 0.5, 0.26], 'gun', [x, high + 0.32, 0.05]).box([0.46, 0.4, 0.06], 'lamp', [x, high + 0.32, 0.2]);
  return made;
}

/** Its flaps are tied back, and light falls out between a pole and what is stored inside. */
export function tent(size = 1) {
  const scaled = (outline: Points): Points => outline.map(([x, y]) => [x * size, y * size]);
  const front = 2.2 * size;
  const made = new Part('tent').slab(scaled([[-2.1, 0], [-1.75, 1.1], [0, 2.2], [1.75, 1.1], [2.1, 0]]), 4.4 * size, 'main', [0, 0, 0])
    .slab(scaled([[-0.8, 0], [0, 1.75], [0.8, 0]]), 0.04, 'lamp', [0, 0, front + 0.04], { bevel: 0 })
    .bar([0, 0, front + 0.1], [0, 1.8 * size, front + 0.1], 0.07 * size, 'woodDark').box([0.5 * size, 0.42 * size, 0.1], 'dark', [0.36 * size, 0.2 * size, front + 0.1], { bevel: 0 });
  for (const side of [-1, 1]) made.slab(scaled([[0, 1.85], [side * 0.72, 0.1], [side * 1.25, 0.1]]), 0.14, 'canvas', [0, 0, front + 0.12], { bevel: 0.02 });
  return made;
}

/** A board with rings, to shoot at. */
export const target = (high = 2.6) => new Part('target').rod(0.07, high, 'y', 'wood', [-high * 0.2, high / 2, -0.1]).rod(0.07, high, 'y', 'wood', [high * 0.2, high / 2, -0.1])
  .rod(high * 0.42, 0.1, 'z', 'plaster', [0, high * 0.95, 0]).rod(high * 0.32, 0.12, 'z', 'red', [0, high * 0.95, 0.01]).rod(high * 0.2, 0.14, 'z', 'plaster', [0, high * 0.95, 0.02]).rod(high * 0.09, 0.16, 'z', 'red', [0, high * 0.95, 0.03]);

export const container = (paint: Paint = 'rust') => new Part('container').box([6, 2.6, 2.4], paint, [0, 1.3, 0], { bevel: 0.05 })
  .ribs(14, [0.14, 2.2, 0.1], [0.4, 0, 0], paint, [0, 1.3, 1.2]).box([0.1, 2.2, 0.1], 'iron', [-3, 1.3, 0.5]);

/** A tall chimney with rings. */
export function chimney(high = 30, wide = 1.6) {
  const made = new Part('chimney').rod(wide, high, 'y', 'brick', [0, high / 2, 0], { thin: wide * 0.62, sides: 18 });
  for (const share of [0.7, 0.82, 0.94]) made.rod(wide * (1.06 - share * 0.37), high * 0.05, 'y', 'white', [0, high * share, 0], { sides: 18 });
  return made;
}

/** A hall with a saw-tooth roof and lit windows, which bars part into panes. */
export function hall(teeth: number, paint: Paint = 'brick', wide = 7) {
  const made = new Part('hall').box([teeth * wide, 9, 14], paint, [0, 4.5, 0], { bevel: 0 });
  for (const i of PAIRS(teeth)) {
    const x = (i - (teeth - 1) / 2) * wide;
    const roof = x - wide / 2;
    made.slab([[-wide / 2, 0], [-wide / 2, 4.2], [wide / 2, 0]], 14, 'rust', [x, 9, 0], { bevel: 0 }).box([0.1, 2.6, 11], 'glass', [roof - 0.08, 11, 0], { bevel: 0 }).box([0.3, 0.3, 11], 'soot', [roof - 0.1, 11, 0], { bevel: 0 });
    for (let z = -4.4; z < 5; z += 2.2) made.box([0.3, 2.6, 0.34], 'soot', [roof - 0.1, 11, z], { bevel: 0 });
    for (const y of [2.6, 6]) {
      made.box([wide * 0.66, 1.9, 0.2], 'soot', [x, y, 7.05], { bevel: 0 });
      // light burns behind some of the panes
      for (const pane of [-0.24, -0.08, 0.08, 0.24]) made.box([wide * 0.1, 1.4, 0.2], random(i * 3 + y + pane * 50) > 0.6 ? 'lamp' : 'glass', [x + pane * wide, y, 7.12], { bevel: 0 });
    }
  }
  // the ends: pillars, a row of windows, and a gate on rollers
  for (const side of [-1, 1]) {
    const end = side * (teeth * wide) / 2;
    for (let z = -7; z <= 7; z += 3.5) made.box([0.5, 9, 0.5], 'concrete', [end, 4.5, z], { bevel: 0 });
    made.box([0.3, 0.4, 14], 'concrete', [end + side * 0.1, 5.4, 0], { bevel: 0 }).box([0.2, 4.6, 5.6], 'iron', [end + side * 0.2, 2.3, 0], { bevel: 0 }).box([0.2, 0.5, 5.6], 'accent', [end + side * 0.26, 4.4, 0], { bevel: 0 });
    for (const z of [-5.2, -1.7, 1.7, 5.2]) made.box([0.2, 1.3, 2.2], 'soot', [end + side * 0.05, 7, z], { bevel: 0 });
  }
  return made;
}

/** Where steel is cast: furnaces glow at the back, and under the open girders before them a crane carries a ladle. */
export function steelworks() {
  const made = new Part('steelworks').box([19, 0.4, 17], 'tarmac', [0, 0.1, 0.5], { bevel: 0 }).box([18, 8, 6], 'burnt', [0, 4, -5], { bevel: 0 });
  for (const x of [-6, 0, 6]) {
    made.slab([[-3, 0], [-3, 2.6], [3, 0]], 6.2, 'rust', [x, 8, -5], { bevel: 0 }).box([0.1, 1.5, 4.6], 'lamp', [x - 3.06, 9.3, -5], { bevel: 0 });
    for (const z of [-6.6, -5, -3.4]) made.box([0.2, 1.6, 0.3], 'soot', [x - 3.1, 9.3, z], { bevel: 0 });
    // a furnace's mouth in its frame, and what runs out of it
    made.box([4, 5, 0.5], 'ironDark', [x, 2.5, -1.9]).slab([[-1.3, 0], [-1.3, 1.9], [-0.8, 2.9], [0.8, 2.9], [1.3, 1.9], [1.3, 0]], 0.3, 'lava', [x, 0.8, -1.7], { bevel: 0 })
      .slab([[-0.8, 0], [-0.8, 1.3], [0, 2], [0.8, 1.3], [0.8, 0]], 0.2, 'lamp', [x, 0.8, -1.5], { bevel: 0 }).box([3.4, 0.4, 0.7], 'accent', [x, 4.4, -1.6]);
    made.rod(0.8, 6, 'y', 'brick', [x + 1.4, 11, -7], { thin: 0.6 }).rod(0.74, 0.6, 'y', 'concrete', [x + 1.4, 13.4, -7]);
  }
  made.box([0.9, 0.14, 7], 'lava', [-6, 0.34, 2], { bevel: 0 }).box([0.4, 0.1, 7], 'lamp', [-6, 0.42, 2], { bevel: 0 });
  for (const x of [-9, -3, 3, 9]) for (const z of [-1.4, 7.6]) made.box([0.5, 7.4, 0.5], 'iron', [x, 3.7, z], { bevel: 0 });
  for (const z of [-1.4, 7.6]) {
    made.box([18.6, 0.35, 0.7], 'iron', [0, 7.5, z], { bevel: 0 }).box([18.6, 0.25, 0.4], 'ironDark', [0, 6.3, z], { bevel: 0 });
    for (let x = -9; x < 9; x += 1.5) made.bar([x, 6.3, z], [x + 0.75, 7.4, z], 0.1, 'iron').bar([x + 0.75, 7.4, z], [x + 1.5, 6.3, z], 0.1, 'iron');
  }
  for (const x of [1.4, 3]) made.box([0.5, 0.8, 9.8], 'accent', [x, 8.1, 3.1], { bevel: 0 });
  made.box([2.6, 0.9, 1.8], 'ironDark', [2.2, 8.8, 3.6]).bar([1.2, 8.4, 3.6], [1.2, 4.8, 3.6], 0.08, 'iron').bar([3.2, 8.4, 3.6], [3.2, 4.8, 3.6], 0.08, 'iron');
  return made.add(ladle(2.2, 2.6, 3.6));
}

function ladle(x: number, y: number, z: number) {
  return new Part('ladle', [x, y, z]).lathe([[0, 0], [1, 0], [1.35, 2.3], [1.15, 2.3], [1.1, 2]], 'y', 'burnt', [0, 0, 0]).ring(1.3, 0.14, 'y', 'iron', [0, 1.3, 0]).rod(1.12, 0.1, 'y', 'lamp', [0, 2.05, 0]).rod(0.2, 3, 'x', 'iron', [0, 1.5, 0]);
}

/** A car that carries glowing steel over the rails. */
export function ladleCar() {
  const made = new Part('car').box([5.4, 0.5, 2], 'ironDark', [0, 1, 0]).box([0.7, 1.8, 1.9], 'accent', [-2.1, 1.9, 0]).box([0.7, 1.8, 1.9], 'accent', [2.1, 1.9, 0]);
  for (const x of [-1.9, -1, 1, 1.9]) made.rod(0.45, 2, 'z', 'iron', [x, 0.55, 0]);
  return made.add(ladle(0, 1.2, 0));
}

/** Rails on their sleepers, along x. */
export function rails(long: number) {
  const made = new Part('rails').box([long, 0.1, 3], 'stone', [0, 0.05, 0], { bevel: 0 });
  for (let x = -long / 2 + 0.5; x < long / 2; x += 1) made.box([0.4, 0.14, 2.6], 'woodDark', [x, 0.14, 0], { bevel: 0 });
  for (const z of [-0.8, 0.8]) made.box([long, 0.3, 0.24], 'iron', [0, 0.3, z], { bevel: 0 });
  return made;
}

export function coolingTower(high = 26) {
  const points: Points = PAIRS(11).map((i) => [high * (0.27 + 0.17 * (i / 10 - 0.72) ** 2 / 0.52), (i / 10) * high]);
  return new Part('tower').lathe([...points, [high * 0.24, high]], 'y', 'concrete', [0, 0, 0]);
}

/** A blast furnace: a bellied shaft in its frame, with pipes. */
export function furnace(high = 24) {
  const h = high;
  const made = new Part('furnace').lathe([[h * 0.17, 0], [h * 0.2, h * 0.25], [h * 0.12, h * 0.7], [h * 0.09, h * 0.74], [0, h * 0.8]], 'y', 'rust', [0, 0, 0]).rod(h * 0.205, h * 0.03, 'y', 'lava', [0, h * 0.14, 0]);
  for (const [x, z] of [[-1, -1], [1, -1], [1, 1], [-1, 1]]) made.bar([x * h * 0.24, 0, z * h * 0.2], [x * h * 0.16, h * 0.86, z * h * 0.14], h * 0.014, 'iron');
  for (const y of [0.3, 0.5, 0.68, 0.84]) made.box([h * (0.52 - y * 0.18), h * 0.014, h * (0.44 - y * 0.15)], 'iron', [0, h * y, 0], { bevel: 0 });
  return made.bar([0, h * 0.78, 0], [h * 0.12, h, 0], h * 0.035, 'iron').bar([h * 0.12, h, 0], [h * 0.5, h * 0.4, 0], h * 0.035, 'iron').bar([h * 0.5, h * 0.4, 0], [h * 0.5, 0, 0], h * 0.06, 'rust');
}

/** Pipes on trestles. */
export function pipes(long = 14) {
  const made = new Part('pipes');
  for (const [i, [y, z, radius, paint]] of ([[2.2, -0.5, 0.34, 'rust'], [2.2, 0.4, 0.26, 'iron'], [2.85, 0, 0.22, 'accent']] as [number, number, number, Paint][]).entries()) {
    // each bends down into the ground
    const end = long / 2 - i * 0.6;
    made.rod(radius, end * 2, 'x', paint, [0, y, z]);
    for (const x of [-end, end]) {
      made.ball(radius * 1.12, paint, [x, y, z]).rod(radius, y + 1, 'y', paint, [x, y / 2 - 0.5, z]);
      for (const [flange, axis] of [[[x * 0.93, y, z], 'x'], [[x, y * 0.7, z], 'y']] as const) made.rod(radius * 1.3, 0.16, axis, 'gun', [...flange]);
    }
  }
  for (const x of [-0.42, -0.14, 0.14, 0.42]) made.box([0.24, 2.2, 1.8], 'concrete', [x * long, 1, 0], { bevel: 0 });
  return made;
}

export function crane(high = 22) {
  const made = pylon(high);
  return made.box([high * 1.05, high * 0.045, high * 0.05], 'accent', [high * 0.25, high * 0.96, 0], { bevel: 0 }).box([high * 0.12, high * 0.1, high * 0.1], 'concrete', [-high * 0.22, high * 0.92, 0]).bar([0, high * 1.14, 0], [high * 0.7, high * 0.98, 0], high * 0.006, 'iron').bar([high * 0.55, high * 0.95, 0], [high * 0.55, high * 0.5, 0], high * 0.005, 'iron');
}

/** A bowl of fire on a stone pillar. */
export const brazier = () => new Part('brazier').box([1.1, 0.4, 1.1], 'stone', [0, 0.2, 0]).box([0.7, 1.3, 0.7], 'stone', [0, 1, 0])
  .lathe([[0, 1.6], [0.5, 1.7], [0.85, 2.15], [0.72, 2.2], [0, 2]], 'y', 'iron', [0, 0, 0])
  .lathe([[0.5, 2.1], [0.36, 2.5], [0.1, 2.95], [0, 3.1]], 'y', 'lava', [0, 0, 0], { turn: [4, 0, -5] }).lathe([[0.3, 2.1], [0.22, 2.4], [0, 2.75]], 'y', 'accent', [0.32, 0, 0.2], { turn: [0, 0, -9] })
  .lathe([[0.28, 2.1], [0.2, 2.35], [0, 2.6]], 'y', 'red', [-0.34, 0, 0.16], { turn: [0, 0, 8] });

/** A standard that hangs from a cross-bar. */
export function banner(high = 4.6) {
  const made = new Part('banner').rod(0.07, high, 'y', 'woodDark', [0, high / 2, 0]).rod(0.05, 1.5, 'x', 'woodDark', [0, high * 0.93, 0]).ball(0.13, 'gold', [0, high + 0.05, 0]);
  const cloth: Points = [[-0.62, 0], [-0.62, -high * 0.5], [0, -high * 0.6], [0.62, -high * 0.5], [0.62, 0]];
  return made.slab(cloth, 0.05, 'red', [0, high * 0.92, 0.1], { turn: [4, 0, 0], bevel: 0.01 }).box([0.5, 0.5, 0.04], 'gold', [0, high * 0.68, 0.19], { turn: [4, 0, 45], bevel: 0 });
}

/** The gate of an old road: two towers and what joins them. */
export function gateway() {
  const made = new Part('gateway');
  for (const x of [-2.9, 2.9]) {
    made.box([1.9, 5.2, 1.9], 'stone', [x, 2.6, 0], { bevel: 0.12 }).box([2.3, 0.5, 2.3], 'concrete', [x, 0.25, 0]).box([2.3, 0.45, 2.3], 'concrete', [x, 5.3, 0]);
    for (const off of [-0.75, 0, 0.75]) made.box([0.45, 0.55, 2.2], 'stone', [x + off, 5.8, 0]);
    made.slab([[-0.5, 0], [-0.5, -2.3], [0, -2.8], [0.5, -2.3], [0.5, 0]], 0.06, 'red', [x, 4.7, 1.02], { bevel: 0.01 }).box([0.42, 0.42, 0.05], 'gold', [x, 3.6, 1.1], { turn: [0, 0, 45], bevel: 0 });
  }
  return made.box([4.2, 1.1, 1.5], 'stone', [0, 4.3, 0], { bevel: 0.1 }).box([4.2, 0.3, 1.8], 'concrete', [0, 4.95, 0]).box([1.5, 0.7, 0.1], 'gold', [0, 4.3, 0.78], { bevel: 0.05 });
}
