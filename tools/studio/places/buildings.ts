import { LatheGeometry, Vector2 } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import { barrels, barrier, crates, rocks, sandbags } from './scenery.ts';
import { UNITS } from '../figures/units.ts';
import { all, moved } from './strongholds.ts';

/** The base's buildings: about 20 across, their fronts towards -x and +z. */

const ring = (count: number, from = 0) => Array.from({ length: count }, (_, i) => {
  const angle = ((i + from) / count) * Math.PI * 2;
  return { i, x: Math.cos(angle), z: Math.sin(angle), turn: (-angle * 180) / Math.PI };
});

function flag(part: Part, [x, y, z]: Vec, high: number, paint: 'red' | 'accent' | 'sapphire' = 'accent') {
  part.rod(0.09, high, 'y', 'steel', [x, y + high / 2, z]).ball(0.16, 'gold', [x, y + high, z]);
  for (const i of [0, 1, 2, 3]) part.box([0.78, 1.25, 0.1], paint, [x + 0.35 + i * 0.58, y + high - 0.85 - i * 0.08, z + Math.sin(i * 1.5) * 0.14], { turn: [0, Math.cos(i * 1.5) * 26, 0], bevel: 0 });
  return part;
}

function floodlight(part: Part, [x, z]: [number, number], high: number, turn: number) {
  part.bar([x, 0, z], [x, high, z], 0.22, 'iron', false, 0.14);
  const lamps = new Part('lamps').box([0.3, 1.5, 2.4], 'dark', [0, 0, 0]);
  for (const y of [-0.4, 0.4]) for (const w of [-0.75, 0, 0.75]) lamps.rod(0.3, 0.16, 'x', 'lamp', [-0.2, y, w]);
  return moved(lamps, [x, high, z], turn);
}

function windows(part: Part, count: number, from: Vec, stride: Vec, size: Vec, paint: 'glass' | 'lamp' = 'glass') {
  for (let i = 0; i < count; i++) part.box(size, paint, from.map((value, axis) => value + stride[axis] * i) as Vec, { bevel: 0 });
  return part;
}

function arena() {
  const out = 8.6;
  const bowl = new Part('bowl').lathe([[0, 0.1], [4.6, 0.1], [4.6, 1.3], [7.9, 4.6], [8.7, 4.7], [8.7, 0]], 'y', 'concrete', [0, 0, 0])
    .lathe([[0, 0.2], [4.5, 0.22]], 'y', 'canvas', [0, 0, 0]).ring(8.55, 0.3, 'y', 'accent', [0, 4.8, 0]).ring(4.65, 0.2, 'y', 'dark', [0, 1.35, 0]);
  for (const step of [0, 1, 2, 3]) bowl.ring(5.3 + step * 0.75, 0.2, 'y', step % 2 ? 'second' : 'main', [0, 2.05 + step * 0.75, 0]);
  for (const { x, z, turn } of ring(20)) {
    bowl.box([0.9, 4.9, 0.7], 'plaster', [x * out, 2.45, z * out], { turn: [0, turn, 0] });
  }
  for (const { i, x, z, turn } of ring(20, 0.5)) {
    if (i % 2) bowl.box([0.16, 2.9, 1.35], i % 4 === 1 ? 'red' : 'accent', [x * 8.8, 2.75, z * 8.8], { turn: [0, turn, 0], bevel: 0 });
    else bowl.box([0.3, 2.2, 1.5], 'soot', [x * 8.62, 1.1, z * 8.62], { turn: [0, turn, 0], bevel: 0 }).box([0.3, 0.3, 1.7], 'accent', [x * 8.66, 2.35, z * 8.66], { turn: [0, turn, 0], bevel: 0 });
  }
  const lights = ring(4).map(({ x, z, turn }) => floodlight(bowl, [x * 9.1, z * 9.1], 11.5, turn));
  for (const { x, z } of ring(10)) if (z - x * 0.2 < 0.35 && x + z < 0.5) flag(bowl, [x * 8.5, 4.8, z * 8.5], 3, 'red');
  return all(bowl, ...lights, moved(UNITS.mecha(), [1.9, 0.2, 0.5], 20, 0.85), moved(UNITS.golem(), [-2, 0.2, 0], 200, 0.85));
}

function signals() {
  const house = new Part('house').box([7, 2.6, 5], 'concrete', [0, 1.3, 0]).box([7.4, 0.35, 5.4], 'main', [0, 2.75, 0]).box([1.2, 1.9, 0.2], 'dark', [1.8, 0.95, 2.55])
    .box([1.4, 0.9, 1.4], 'steel', [2.4, 3.3, -1]).rod(1.0, 1.6, 'y', 'dark', [-0.8, 3.6, 0]);
  windows(house, 3, [-2.6, 1.6, 2.52], [1.1, 0, 0], [0.7, 0.7, 0.1], 'lamp');
  windows(house, 3, [-3.52, 1.6, -1.4], [0, 0, 1.3], [0.1, 0.7, 0.8]);
  const dish = new Part('dish', [-0.8, 5.6, 0.2], [0, 38, 62]).lathe([[0, 0], [1.4, 0.22], [2.6, 0.8], [3.5, 1.65], [3.6, 1.6], [2.7, 0.62], [1.4, 0], [0, -0.25]], 'y', 'white', [0, 0, 0])
    .bar([2.4, 0.9, 0], [0, 2.9, 0], 0.07, 'gun').bar([-1.4, 0.5, 2], [0, 2.9, 0], 0.07, 'gun').bar([-1.4, 0.5, -2], [0, 2.9, 0], 0.07, 'gun').ball(0.34, 'red', [0, 2.9, 0]).rod(0.7, 0.9, 'y', 'gun', [0, -0.6, 0]);
  house.bar([3, 2.7, -2], [3, 9.5, -2], 0.16, 'iron', false, 0.06).ball(0.22, 'red', [3, 9.6, -2]);
  for (const y of [5, 6.4, 7.8]) house.bar([2.2, y, -2], [3.8, y, -2], 0.06, 'steel');
  return all(house, dish);
}

function caves() {
  const hill = new Part('hill').rock(4.4, 'stone', [0.6, 1.2, -1.4], 3, [1.25, 1.1, 1]).rock(3, 'stone', [-3.4, 0.8, -2], 5, [1, 1, 1]).rock(2.6, 'stone', [4, 0.5, 0.2], 8).rock(1.1, 'stone', [-3.6, 0.3, 1.5], 9).rock(0.8, 'stone', [4.2, 0.2, 2.8], 11);
  const gate = new Part('gate').slab([[-2.4, 0], [-2.4, 2.9], [-1.5, 4], [1.5, 4], [2.4, 2.9], [2.4, 0]], 2.2, 'concrete', [0, 0, 2.4], { bevel: 0.1 })
    .slab([[-1.6, 0], [-1.6, 2.4], [-1, 3.1], [1, 3.1], [1.6, 2.4], [1.6, 0]], 0.3, 'soot', [0, 0, 3.45], { bevel: 0.02 })
    .box([0.5, 0.2, 0.1], 'lamp', [-0.8, 3.55, 3.55]).box([0.5, 0.2, 0.1], 'lamp', [0.8, 3.55, 3.55]);
  for (const x of [-1.95, 1.95]) gate.box([0.4, 2.4, 0.16], 'accent', [x, 1.3, 3.52]);
  for (const x of [-0.55, 0.55]) gate.box([0.14, 0.12, 5], 'steel', [x, 0.14, 5.2], { bevel: 0 });
  for (let i = 0; i < 7; i++) gate.box([1.9, 0.1, 0.3], 'woodDark', [0, 0.06, 3.6 + i * 0.65], { bevel: 0 });
  gate.box([1.4, 0.8, 1.7], 'rust', [0, 0.75, 6]).rock(0.6, 'lava', [0, 1.2, 6], 4);
  return all(hill, gate);
}

function tent(at: Vec, turn = 0, long = 4.6) {
  const roof: Points = [[-1.7, 0], [-1.55, 1.05], [0, 2.35], [1.55, 1.05], [1.7, 0]];
  return moved(new Part('tent').slab(roof, long, 'main', [0, 0, 0], { bevel: 0.08 }).slab([[-0.55, 0], [-0.5, 1.2], [0, 1.7], [0.5, 1.2], [0.55, 0]], 0.08, 'soot', [0, 0, long / 2 + 0.03], { bevel: 0.01 })
    .bar([0, 2.3, long / 2], [0, 0, long / 2 + 1.5], 0.03, 'canvas').box([3.4, 0.12, 0.3], 'second', [0, 0.1, 0]), at, turn);
}

function camp() {
  const tower = new Part('tower').box([2.6, 0.25, 2.6], 'wood', [0, 4.8, 0]).box([2.7, 0.8, 0.12], 'second', [0, 5.3, 1.3], { twin: true }).box([0.12, 0.8, 2.7], 'second', [1.3, 5.3, 0]).box([0.12, 0.8, 2.7], 'second', [-1.3, 5.3, 0])
    .plan([[-1.8, -1.8], [1.8, -1.8], [1.8, 1.8], [-1.8, 1.8]], 1.1, 'main', [0, 6.9, 0], { taper: 0.2 });
  for (const x of [-1.1, 1.1]) for (const z of [-1.1, 1.1]) tower.bar([x * 1.25, 0, z * 1.25], [x, 7, z], 0.12, 'wood');
  for (const y of [1.2, 3]) tower.bar([-1.3, y, 1.3], [1.3, y + 1.5, 1.3], 0.07, 'wood').bar([-1.3, y, -1.3], [-1.3, y + 1.5, 1.3], 0.07, 'wood');
  const pole = flag(new Part('pole').rod(0.7, 0.4, 'y', 'concrete', [0, 0.2, 0]), [0, 0.3, 0], 8.5, 'red');
  return all(tent([-4.2, 0, 3.6]), tent([0, 0, 3.6]), tent([4.2, 0, 3.6]), tent([4.2, 0, -3.2]), tent([0, 0, -3.2]), moved(tower, [-4.4, -1.6, -3]), moved(pole, [2, 0, 0.4]), moved(crates(), [-2.6, 0, -0.4], 0, 0.8), moved(sandbags(7, 3), [-1, 0, 7.4], 0, 0.75));
}

function fort() {
  const high = 3.4;
  const wall = new Part('wall');
  for (const side of [-1, 1]) {
    wall.box([12.6, high, 1.3], 'concrete', [0, high / 2, side * 6.3]).box([1.3, high, 12.6], 'concrete', [side * 6.3, high / 2, 0]);
    for (let i = -5; i <= 5; i += 1) {
      wall.box([0.62, 0.7, 0.5], 'plaster', [i * 1.05, high + 0.3, side * 6.7]).box([0.5, 0.7, 0.62], 'plaster', [side * 6.7, high + 0.3, i * 1.05]);
    }
  }
  for (const x of [-6.4, 6.4]) {
    for (const z of [-6.4, 6.4]) {
      wall.plan(ring(8, 0.5).map(({ x: a, z: b }) => [a * 1.95, b * 1.95]), 5.2, 'concrete', [x, 0, z], { taper: 0.9 }).rod(2.05, 0.5, 'y', 'main', [x, 5.3, z], { sides: 8 })
        .ball(1.25, 'main', [x, 5.5, z], [1, 0.8, 1]).rod(0.16, 2.6, 'x', 'gun', [x - 1.7, 6, z], { turn: [0, 40, -8] });
    }
  }
  wall.box([3.4, 4.4, 1.7], 'plaster', [0, 2.2, 6.4]).box([2.2, 2.9, 0.2], 'rust', [0, 1.45, 7.3]).box([0.16, 2.9, 0.3], 'soot', [0, 1.45, 7.35]).box([3.4, 0.4, 0.2], 'accent', [0, 3.7, 7.3]);
  const keep = new Part('keep').box([6, 5, 6], 'concrete', [0, 2.5, 0], { bevel: 0.2 }).box([6.5, 0.5, 6.5], 'main', [0, 5.2, 0]).box([4, 1.8, 4], 'plaster', [0, 6.2, 0]);
  windows(keep, 4, [-1.4, 6.4, 2.02], [0.95, 0, 0], [0.6, 0.5, 0.08], 'lamp');
  windows(keep, 4, [-2.02, 6.4, -1.4], [0, 0, 0.95], [0.08, 0.5, 0.6], 'lamp');
  flag(keep, [1.4, 7.1, -1.4], 4.6, 'accent');
  return all(wall, keep, moved(UNITS.turret(), [-0.6, 7, 0.6], 10, 0.95));
}

function airfield() {
  const arch: Points = Array.from({ length: 13 }, (_, i) => [Math.cos((i * Math.PI) / 12) * 4.3, Math.sin((i * Math.PI) / 12) * 4.1 + 0.7] as [number, number]);
  const hangar = new Part('hangar').slab([[4.3, 0], ...arch, [-4.3, 0]], 8, 'steel', [0, 0, 0], { bevel: 0.1 }).slab([[3.5, 0], ...arch.map(([x, y]) => [x * 0.82, y * 0.84] as [number, number]), [-3.5, 0]], 0.2, 'soot', [0, 0, 4.02], { bevel: 0.02 });
  for (const z of [-3.6, -1.8, 0, 1.8, 3.6]) hangar.slab([...arch.map(([x, y]) => [x * 1.05, y * 1.04] as [number, number]), ...arch.map(([x, y]) => [x * 0.98, y * 0.98] as [number, number]).reverse()], 0.3, 'main', [0, 0, z], { bevel: 0.02 });
  hangar.box([2.2, 0.7, 0.2], 'accent', [0, 4.95, 4.1]);
  const tower = new Part('tower').box([2, 6, 2], 'concrete', [0, 3, 0]).plan([[-1.7, -1.7], [1.7, -1.7], [1.7, 1.7], [-1.7, 1.7]], 1.5, 'glass', [0, 6.1, 0], { taper: 1.18 }).box([4.2, 0.3, 4.2], 'red', [0, 7.75, 0]).bar([0.8, 7.8, 0], [0.8, 10.4, 0], 0.07, 'steel');
  windows(tower, 3, [0, 1.4, 1.02], [0, 1.6, 0], [0.8, 0.6, 0.08], 'lamp');
  const pad = new Part('pad').rod(3.4, 0.2, 'y', 'tarmac', [0, 0.1, 0]).ring(2.9, 0.09, 'y', 'accent', [0, 0.18, 0]).box([0.4, 0.08, 2.6], 'white', [-0.8, 0.2, 0]).box([0.4, 0.08, 2.6], 'white', [0.8, 0.2, 0]).box([1.4, 0.08, 0.4], 'white', [0, 0.2, 0]);
  const heli = UNITS.heli();
  return all(moved(hangar, [2.6, 0, -2.8]), moved(tower, [-4.6, 0, -4.6]), moved(pad, [-3.6, 0, 4.4]), moved(heli, [-3.6, -0.4, 4.4], 30, 0.95), moved(UNITS.jet(), [2.9, -0.3, 4.6], 82, 0.85), moved(barrels(1), [6.6, 0, 2.4]));
}

function hall() {
  const house = new Part('house').box([13, 0.6, 9], 'stone', [0, 0.3, 0]).box([11.4, 4, 7], 'plaster', [0, 2.5, -0.3]).box([12, 0.5, 7.8], 'second', [0, 4.7, 0]).box([8, 1.4, 5], 'plaster', [0, 5.5, -0.4]).box([8.4, 0.3, 5.4], 'second', [0, 6.3, -0.4])
    .lathe([[2.7, 0], [2.6, 0.8], [2.1, 1.8], [1.2, 2.5], [0, 2.8]], 'y', 'sapphire', [0, 6.4, -0.4]).ring(2.7, 0.2, 'y', 'gold', [0, 6.5, -0.4]).rod(0.1, 1.8, 'y', 'gold', [0, 9.9, -0.4]).ball(0.28, 'gold', [0, 10.8, -0.4]);
  for (let i = -3; i <= 3; i++) if (i) house.rod(0.36, 3.9, 'y', 'white', [i * 1.6, 2.5, 3.7]);
  for (const z of [-2.6, -0.9, 0.8, 2.4]) house.box([0.1, 2, 0.8], 'lamp', [-5.74, 2.6, z], { bevel: 0 });
  house.box([2, 3, 0.2], 'dark', [0, 2, 3.25]).box([1.4, 2.6, 0.2], 'lamp', [0, 1.9, 3.3]);
  for (let i = 0; i < 3; i++) house.box([4.4, 0.22, 0.6], 'concrete', [0, 0.5 - i * 0.2, 4.7 + i * 0.5]);
  flag(house, [-5.4, 5, 3.2], 4, 'sapphire');
  flag(house, [5, 5, 3.2], 4, 'sapphire');
  return all(house, moved(barrier(), [-5, 0, 6]), moved(rocks(3, 0.4), [6, 0, 5.6]));
}

export const BUILDINGS = { arena, signals, caves, camp, fort, airfield, hall };
export type Building = keyof typeof BUILDINGS;

/** What planes drop for the player. */
export function airdrop() {
  const made = new Part('airdrop');
  // strips of cloth from the top to the hem, each bulging a little
  const gores = 12;
  const wide = (2 * Math.PI) / gores;
  const curve = [0, 15, 30, 45, 60, 75, 88, 100].map((angle) => [Math.sin((angle * Math.PI) / 180) * 3.05, 6.1 + Math.cos((angle * Math.PI) / 180) * 2.7]);
  const profile = [...curve, ...curve.toReversed().map(([r, y]) => [r * 0.97, y - 0.06])].map(([r, y]) => new Vector2(r, y));
  for (const { i, x, z } of ring(gores)) {
    const gore = new LatheGeometry(profile, 6, Math.PI / 2 - (i + 0.5) * wide, wide).toNonIndexed();
    gore.computeVertexNormals();
    made.put(gore, i % 2 ? 'accent' : 'white', [0, 0, 0]);
    if (i % 2) made.bar([x * 2.95, 5.7, z * 2.95], [x * 0.5, 2.1, z * 0.5], 0.04, 'canvas');
  }
  made.box([2.1, 1.9, 2.1], 'main', [0, 1, 0], { bevel: 0.08 }).box([0.28, 2, 2.2], 'accent', [0, 1, 0]).box([2.2, 2, 0.28], 'accent', [0, 1, 0]).box([2.2, 0.2, 2.2], 'dark', [0, 0.2, 0]).box([2.2, 0.2, 2.2], 'dark', [0, 1.85, 0]);
  return all(made);
}
