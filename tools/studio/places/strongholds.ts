import { Group, type Mesh } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import type { Paint } from '../paints.ts';
import { UNITS } from '../figures/units.ts';
import { random } from './scenery.ts';

// What stands in and around a fort. One unit is a metre, fronts look at the viewer (+z).

const range = (count: number) => Array.from({ length: count }, (_, i) => i);
const octagon = (r: number, sides = 8): Points => range(sides).map((i) => [Math.cos(((i + 0.5) / sides) * Math.PI * 2) * r, Math.sin(((i + 0.5) / sides) * Math.PI * 2) * r]);
export const all = (...parts: (Part | Group)[]) => new Group().add(...parts);
export const moved = <T extends Group>(thing: T, at: Vec, turn = 0, scale = 1) => {
  thing.position.set(...at);
  thing.rotation.y = (turn * Math.PI) / 180;
  thing.scale.setScalar(scale);
  return thing;
};
export const flag = (part: Part, [x, y, z]: Vec, high: number, paint: Paint = 'accent', size = 1) => {
  part.rod(0.1 * size, high, 'y', 'steel', [x, y + high / 2, z]).ball(0.2 * size, 'gold', [x, y + high, z]);
  for (const i of range(4)) part.box([0.82 * size, 1.35 * size, 0.1], paint, [x + (0.4 + i * 0.6) * size, y + high - (0.9 + i * 0.07) * size, z + Math.sin(i * 1.5) * 0.15], { turn: [0, Math.cos(i * 1.5) * 24, 0], bevel: 0 });
  return part;
};
const coin = (part: Part, at: Vec, r: number, lean = -14) => part.rod(r, r * 0.24, 'z', 'gold', at, { turn: [lean, 0, 0], sides: 40 }).ring(r * 0.82, r * 0.09, 'z', 'brass', [at[0], at[1] + r * 0.03, at[2] + r * 0.12], { turn: [lean, 0, 0] })
  .slab(range(10).map((i) => [Math.cos(i * 0.6283 + 1.5708) * r * (i % 2 ? 0.26 : 0.58), Math.sin(i * 0.6283 + 1.5708) * r * (i % 2 ? 0.26 : 0.58)]), r * 0.12, 'brass', [at[0], at[1] + r * 0.04, at[2] + r * 0.15], { turn: [lean, 0, 0], bevel: 0.02 });
const heap = (part: Part, [x, z]: [number, number], size: number) => {
  part.ball(size, 'gold', [x, 0, z], [1, 0.55, 0.9]);
  for (const i of range(9)) part.rod(size * 0.26, size * 0.09, 'y', i % 2 ? 'gold' : 'brass', [x + Math.cos(i * 2.4) * size * (0.4 + i * 0.08), size * (0.5 - i * 0.05), z + Math.sin(i * 2.4) * size * (0.4 + i * 0.08)], { turn: [random(i) * 50 - 25, 0, random(i + 3) * 50 - 25], sides: 14 });
  return part;
};
export const lit = (part: Part, count: number, from: Vec, stride: Vec, size: Vec, paint: Paint = 'lamp') => {
  for (const i of range(count)) part.box(size, paint, from.map((value, axis) => value + stride[axis] * i) as Vec, { bevel: 0 });
  return part;
};
const parapet = (part: Part, r: number, y: number, paint: Paint = 'plaster', count = 20) => {
  for (const i of range(count)) part.box([0.62, 0.85, 0.95], paint, [Math.cos((i / count) * 6.283) * r, y, Math.sin((i / count) * 6.283) * r], { turn: [0, (-i / count) * 360, 0], bevel: 0.04 });
  return part;
};

/** An armoured dome with two guns, as towers wear it. */
export function cupola(part: Part, [x, y, z]: Vec, turn: number, size = 1) {
  const [s, c] = [Math.sin((turn * Math.PI) / 180), Math.cos((turn * Math.PI) / 180)];
  part.rod(2.15 * size, 0.5 * size, 'y', 'plaster', [x, y, z]).lathe([[1.85, 0], [1.8, 0.7], [1.3, 1.35], [0.6, 1.6], [0, 1.65]].map(([r, high]) => [r * size, high * size]) as Points, 'y', 'main', [x, y + 0.2 * size, z]).ring(1.84 * size, 0.1 * size, 'y', 'accent', [x, y + 0.4 * size, z]);
  for (const off of [-0.42, 0.42]) part.rod(0.2 * size, 2.6 * size, 'z', 'gun', [x + (s * 2.2 + c * off) * size, y + 1.05 * size, z + (c * 2.2 - s * off) * size], { turn: [-7, turn, 0] });
  return part;
}

/** The heart of a fort: three storeys, a gun for a crown. */
export function keep() {
  const made = new Part('keep').plan(octagon(9.2), 0.9, 'stone', [0, 0, 0], { taper: 0.96 }).plan(octagon(8.2), 4.2, 'concrete', [0, 0.6, 0], { taper: 0.92, bevel: 0.14 }).plan(octagon(8.1), 0.6, 'main', [0, 4.7, 0], { bevel: 0.08 });
  parapet(made, 7.5, 5.6);
  made.plan(octagon(5.5), 4.4, 'plaster', [0, 4.8, 0], { taper: 0.94, bevel: 0.12 }).plan(octagon(5.7), 0.6, 'main', [0, 9.0, 0], { bevel: 0.08 }).ring(5.3, 0.16, 'y', 'accent', [0, 8.8, 0]);
  parapet(made, 5.1, 9.9, 'plaster', 14);
  made.plan(octagon(3.4), 2.6, 'concrete', [0, 9.2, 0], { taper: 0.9, bevel: 0.1 }).rod(3.3, 0.5, 'y', 'main', [0, 12, 0], { sides: 8 });
  // the gate, with steps
  made.slab([[-2.3, 0], [-2.3, 3.4], [-1.4, 4.5], [1.4, 4.5], [2.3, 3.4], [2.3, 0]], 1.4, 'plaster', [0, 0.5, 7.7], { bevel: 0.12 }).slab([[-1.5, 0], [-1.5, 2.7], [-0.9, 3.4], [0.9, 3.4], [1.5, 2.7], [1.5, 0]], 0.3, 'woodDark', [0, 0.5, 8.5], { bevel: 0.04 })
    .box([0.12, 3.2, 0.34], 'accent', [0, 2.1, 8.55], { bevel: 0 }).slab([[-0.8, 0], [0, 1], [0.8, 0], [0, -1]], 0.24, 'gold', [0, 4.6, 8.5], { bevel: 0.05 });
  for (const i of range(3)) made.box([5 + i * 0.7, 0.32, 1], 'concrete', [0, 0.65 - i * 0.24, 9 + i * 0.8]);
  for (const angle of [50, 90, 130]) {
    const [c, s] = [Math.cos((angle * Math.PI) / 180), Math.sin((angle * Math.PI) / 180)];
    for (const off of [-0.9, 0.9]) made.box([0.7, 1.4, 0.2], 'lamp', [c * 5.15 - s * off, 6.9, s * 5.15 + c * off], { turn: [0, 90 - angle, 0], bevel: 0 });
  }
  for (const [x, z] of [[6.3, 5.4], [-6.3, 5.4], [6.3, -5.4], [-6.3, -5.4]]) {
    made.rod(2, 6.2, 'y', 'concrete', [x, 3.3, z], { thin: 1.8 });
    cupola(made, [x, 6.4, z], x > 0 ? 32 : -32);
    if (z > 0) made.slab([[-0.75, 0], [-0.75, -2.6], [0, -3.3], [0.75, -2.6], [0.75, 0]], 0.08, 'accent', [x, 6.2, z + 1.95], { bevel: 0.01 });
  }
  flag(made, [-4.2, 9.5, -2.4], 6.4, 'accent', 1.3);
  made.bar([4.4, 9.5, -2.6], [4.4, 17.5, -2.6], 0.16, 'iron', false, 0.07).ball(0.24, 'red', [4.4, 17.6, -2.6]);
  for (const y of [12.6, 14.2, 15.8]) made.bar([3.5, y, -2.6], [5.3, y, -2.6], 0.08, 'steel');
  return all(made, moved(UNITS.turret(), [0, 12.2, 0], 52, 1.75));
}

/** Where coins are struck: a shed, a works, a works with a press as high as a house. */
export function mint(level: 1 | 2 | 3) {
  const made = new Part('mint');
  if (level === 1) {
    made.box([6.6, 0.3, 5.6], 'woodDark', [0, 0.15, 0]).box([5.4, 2.7, 4.2], 'wood', [0, 1.6, -0.2]);
    for (const side of [-1, 1]) made.box([3.5, 0.22, 5.4], 'canvas', [side * 1.5, 3.65, -0.2], { turn: [0, 0, -side * 28] });
    for (const x of [-2.4, -0.8, 0.8, 2.4]) made.box([0.16, 2.6, 0.1], 'woodDark', [x, 1.6, 1.95], { bevel: 0 });
    made.box([1.5, 2, 0.2], 'soot', [0.9, 1.25, 1.95], { bevel: 0 });
    coin(made, [-1.3, 5.0, 1.6], 1.25);
    return all(heap(made, [-2.2, 3.4], 0.8));
  }
  made.box([9.4, 0.4, 7.4], 'concrete', [0, 0.2, 0]).box([8, 3.9, 5.8], 'brick', [0, 2.2, -0.2]).box([8.4, 0.4, 6.2], 'plaster', [0, 4.2, -0.2]);
  for (const x of [-2.6, 0.2, 3]) made.slab([[-1.4, 0], [-1.4, 1.7], [1.4, 0]], 5.8, 'second', [x - 0.2, 4.4, -0.2], { bevel: 0.04 }).box([0.12, 1.1, 4.6], 'lamp', [x - 1.66, 5.15, -0.2], { bevel: 0 });
  made.rod(0.85, 7.4, 'y', 'brick', [3.1, 5.8, -2.2], { thin: 0.66 }).ring(0.72, 0.13, 'y', 'accent', [3.1, 9.2, -2.2]);
  lit(made, 3, [-2.9, 2.4, 2.75], [1.5, 0, 0], [0.9, 1.2, 0.12]);
  made.box([2.1, 2.8, 0.3], 'soot', [2.5, 1.7, 2.72], { bevel: 0 }).box([2.5, 0.3, 0.5], 'accent', [2.5, 3.25, 2.8]);
  if (level === 2) {
    coin(made, [-1.2, 6.3, 3], 1.65);
    return all(heap(heap(made, [-3.6, 4.4], 1), [4.2, 4.2], 0.8));
  }
  // the press between its pillars, and a second chimney
  made.rod(0.95, 9.6, 'y', 'brick', [0.9, 6.9, -2.6], { thin: 0.72 }).ring(0.8, 0.15, 'y', 'accent', [0.9, 11.4, -2.6]).box([5.6, 0.6, 5], 'concrete', [-5.2, 0.3, 1.4]);
  for (const side of [-1, 1]) made.box([0.9, 8, 1.3], 'main', [-5.2 + side * 1.9, 4.4, 1], { bevel: 0.08 });
  made.box([5.4, 1.5, 1.9], 'main', [-5.2, 8.7, 1], { bevel: 0.12 }).box([5.6, 0.3, 2.1], 'accent', [-5.2, 7.9, 1]).rod(0.8, 3.6, 'y', 'steel', [-5.2, 6.2, 1]).rod(1.3, 0.9, 'y', 'ironDark', [-5.2, 4.2, 1]).rod(1.5, 0.5, 'y', 'gold', [-5.2, 1.5, 1]).rod(1.7, 0.8, 'y', 'ironDark', [-5.2, 0.9, 1]);
  coin(made, [-5.2, 10.9, 1.4], 2.1);
  return all(heap(heap(heap(made, [-2, 4.8], 1.3), [4.4, 4.4], 1.1), [-7.6, 4.2], 1));
}

/** Where goods change hands: stalls, a store with its crane, an exchange under a golden dome. */
export function trade(level: 1 | 2 | 3) {
  const made = new Part('trade');
  if (level === 1) {
    made.plan(octagon(4.6, 10), 0.2, 'stone', [0, 0, 0], { bevel: 0.05 });
    for (const [x, z, tint] of [[-1.9, -0.9, 'sapphireDark'], [2.0, -0.3, 'accent']] as const) {
      for (const [a, b] of [[-1.5, -1], [1.5, -1], [1.5, 1], [-1.5, 1]]) made.rod(0.1, 2.8, 'y', 'wood', [x + a, 1.5, z + b]);
      for (const i of range(6)) made.box([0.6, 0.14, 2.9], i % 2 ? tint : 'white', [x - 1.5 + i * 0.6, 3.1, z], { turn: [18, 0, 0], bevel: 0.01 });
      made.box([2.7, 1.1, 0.9], 'wood', [x, 0.75, z + 0.9]).box([0.7, 0.5, 0.6], 'main', [x - 0.7, 1.5, z + 0.9]).box([0.6, 0.4, 0.6], 'red', [x + 0.5, 1.45, z + 0.9]);
    }
    coin(made, [0, 4.6, -1], 1.1);
    return all(heap(made, [0, 2.6], 0.7));
  }
  if (level === 2) {
    const vault: Points = range(11).map((i) => [Math.cos((i * Math.PI) / 10) * 3.4, Math.sin((i * Math.PI) / 10) * 2.2 + 2.6]);
    made.box([10.4, 0.4, 8], 'concrete', [0, 0.2, 0]).slab([[3.4, 0], ...vault, [-3.4, 0]], 6.2, 'plaster', [-1, 0.3, -0.4], { bevel: 0.1 }).slab([[2.7, 0], ...vault.map(([x, y]): [number, number] => [x * 0.78, y * 0.78]), [-2.7, 0]], 0.2, 'soot', [-1, 0.3, 2.75], { bevel: 0.02 });
    for (const z of [-3.2, -1.3, 0.6, 2.5]) made.slab([...vault.map(([x, y]): [number, number] => [x * 1.06, y * 1.04]), ...vault.map(([x, y]): [number, number] => [x * 0.97, y * 0.98]).reverse()], 0.5, 'main', [-1, 0.3, z], { bevel: 0.02 });
    made.box([0.7, 8.6, 0.7], 'accent', [4.2, 4.5, -1]).box([5.6, 0.6, 0.6], 'accent', [2.6, 8.6, -1]).bar([0.4, 8.4, -1], [0.4, 6.4, -1], 0.05, 'iron');
    for (const [x, y, z, tint] of [[3.6, 1.1, 2.4, 'red'], [3.7, 2.4, 2.3, 'sapphireDark'], [-1, 1, 3.4, 'wood']] as const) made.box([2.9, 1.3, 1.4], tint, [x, y, z], { bevel: 0.05 }).ribs(6, [0.1, 1.1, 0.08], [0.42, 0, 0], tint, [x, y, z + 0.72]);
    coin(made, [-1, 6.5, 2.6], 1.6);
    return all(heap(made, [-4.4, 3.4], 0.9));
  }
  made.box([13, 0.6, 10], 'stone', [0, 0.3, 0]).box([11.6, 0.5, 8.8], 'concrete', [0, 0.8, 0]).box([9.6, 4.6, 6.4], 'plaster', [0, 3.2, -0.6], { bevel: 0.1 }).box([10.8, 0.7, 7.8], 'second', [0, 5.7, -0.2]).box([10.2, 0.24, 7.4], 'accent', [0, 6.15, -0.2]);
  for (const x of [-4.4, -2.7, 2.7, 4.4]) made.rod(0.5, 4.5, 'y', 'white', [x, 3.2, 3.3]).box([1.2, 0.3, 1.2], 'gold', [x, 5.3, 3.3]);
  made.rod(3.6, 1.4, 'y', 'plaster', [0, 6.8, -0.6], { sides: 32 }).ring(3.6, 0.2, 'y', 'gold', [0, 7.5, -0.6]).lathe([[3.5, 0], [3.3, 1.3], [2.5, 2.6], [1.2, 3.4], [0, 3.7]], 'y', 'gold', [0, 7.4, -0.6]).ball(0.45, 'brass', [0, 11.4, -0.6]);
  made.rod(1.7, 0.5, 'z', 'steel', [0, 3, 2.75], { sides: 32 }).ring(1.7, 0.2, 'z', 'gold', [0, 3, 3]).ring(0.7, 0.12, 'z', 'iron', [0, 3, 3.1]);
  for (const i of range(3)) made.bar([-Math.cos(i * 1.047) * 0.9, 3 - Math.sin(i * 1.047) * 0.9, 3.15], [Math.cos(i * 1.047) * 0.9, 3 + Math.sin(i * 1.047) * 0.9, 3.15], 0.1, 'iron');
  coin(made, [0, 8.6, 3.3], 2.2);
  for (const x of [-5.4, 5.4]) made.rod(1.5, 6.8, 'y', 'plaster', [x, 3.9, -2]).lathe([[1.75, 0], [1.2, 1.3], [0, 2]], 'y', 'gold', [x, 7.3, -2]);
  return all(heap(heap(made, [-5, 5.4], 1.2), [5, 5.4], 1.2));
}

/** The pool of energy: a basin between four lights, and a star over it; it fills, and its lights wake. */
export function pool(filled: 1 | 2 | 3 = 3) {
  const made = new Part('pool').lathe([[0, 0.05], [6.4, 0.05], [6.4, 0.4], [5.8, 0.5], [5.8, 0.95], [5.2, 1.0], [5.2, 1.35], [4.5, 1.4], [4.4, 0.7], [0, 0.7]], 'y', 'concrete', [0, 0, 0]).ring(4.85, 0.14, 'y', 'gold', [0, 1.42, 0]);
  if (filled === 1) made.rod(4.42, 0.1, 'y', 'stone', [0, 0.76, 0], { sides: 48 }).rod(2.4, 0.1, 'y', 'sapphireDark', [0.8, 0.8, 1], { sides: 40 });
  else made.rod(4.42, 0.2, 'y', filled === 3 ? 'energy' : 'sapphire', [0, filled === 3 ? 1.05 : 0.82, 0], { sides: 48 });
  made.rod(1.4, 1.8, 'y', 'plaster', [0, 1.4, 0], { thin: 0.9 }).rod(0.65, 3.4, 'y', 'white', [0, 3.4, 0], { thin: 0.5 }).rod(1, 0.3, 'y', 'gold', [0, 5.1, 0]);
  made.slab(range(8).map((i) => [Math.cos(i * 0.7854 + 1.5708) * (i % 2 ? 0.62 : 1.9), Math.sin(i * 0.7854 + 1.5708) * (i % 2 ? 0.62 : 1.9)]), 0.5, 'gold', [0, 7.1, 0], { bevel: 0.14 });
  if (filled === 3) made.ring(1.6, 0.16, 'z', 'energy', [0, 7.1, 0]);
  for (const i of range(4)) {
    const [x, z] = [Math.cos(i * 1.571 + 0.785) * 5.9, Math.sin(i * 1.571 + 0.785) * 5.9];
    made.box([1.2, 2.2, 1.2], 'plaster', [x, 1.2, z], { bevel: 0.1 }).box([1.5, 0.3, 1.5], 'gold', [x, 2.4, z]).put(crystal(), (i + 2) % 4 < [1, 2, 4][filled - 1] ? 'energy' : 'ironDark', [x, 3.4, z]);
  }
  return all(made);
}
const crystal = () => {
  const made = new Part('crystal').rock(0.8, 'energy', [0, 0, 0], 3, [0.7, 1.3, 0.7]).children[0] as Mesh;
  return made.geometry;
};

/** A fenced yard where soldiers practise, or machines. */
export function yard(unit: 'lead1' | 'light' | 'mecha') {
  const made = new Part('yard').box([15, 0.16, 11], 'canvas', [0, 0.06, 0], { bevel: 0 });
  for (const x of [-7.4, -3.7, 0, 3.7, 7.4]) for (const z of [-5.4, 5.4]) if (z < 0 || Math.abs(x) > 2) made.rod(0.2, 1.7, 'y', 'wood', [x, 0.85, z]);
  for (const z of [-5.4, 5.4]) for (const y of [0.7, 1.3]) for (const side of [-1, 1]) made.box([z < 0 ? 7.5 : 3.8, 0.18, 0.14], 'wood', [side * (z < 0 ? 3.7 : 5.6), y, z]);
  for (const x of [-7.4, 7.4]) for (const y of [0.7, 1.3]) made.box([0.14, 0.18, 10.8], 'wood', [x, y, 0]);
  // targets, a wall to climb, rings to jump
  for (const [i, x] of [-5.4, -2.9, -0.4].entries()) made.rod(0.1, 2.2, 'y', 'woodDark', [x, 1.1, -4.2]).rod(1.0, 0.16, 'z', 'white', [x, 2.3, -4.1]).rod(0.7, 0.2, 'z', 'red', [x, 2.3, -4.1]).rod(0.34, 0.24, 'z', i ? 'white' : 'gold', [x, 2.3, -4.1]);
  made.slab([[-1.8, 0], [0, 3.6], [1.8, 0], [1.4, 0], [0, 2.9], [-1.4, 0]], 3, 'wood', [4.2, 0, -2.6], { turn: [0, 90, 0], bevel: 0.04 });
  for (const i of range(4)) made.box([3, 0.12, 0.16], 'woodDark', [4.2, 0.6 + i * 0.75, -1.1 - i * 0.36]);
  flag(made, [-7.4, 0, -5.4], 6.4, 'sapphire', 1.1);
  const troop = unit === 'lead1' ? range(6).map((i) => moved(UNITS.lead1(), [-4.6 + (i % 3) * 2.3, 0.1, -0.4 + Math.floor(i / 3) * 2.6], 60, 0.92))
    : range(2).map((i) => moved(UNITS[unit](), [-4.4 + i * 3.4, 0.1, 0.4 + i * 1.6], 50, 0.9));
  const tent = new Part('tent').slab([[-1.9, 0], [-1.7, 1.2], [0, 2.6], [1.7, 1.2], [1.9, 0]], 3.8, 'main', [0, 0, 0], { bevel: 0.08 }).slab([[-0.6, 0], [0, 1.8], [0.6, 0]], 0.1, 'soot', [0, 0, 1.92], { bevel: 0 });
  return all(made, ...troop, moved(tent, [4.9, 0, 3.6], -90, 0.8));
}

/** A camp behind stakes, around a fire. Who holds it stands in its middle as a figure of their own. */
export function camp(seed = 2) {
  const made = new Part('camp').rod(6.2, 0.14, 'y', 'soot', [0, 0.02, 0], { sides: 40 });
  for (const i of range(30)) {
    const angle = (i / 30) * 6.283 + 2.2;
    if (i < 3 || i > 27) continue;
    const [c, z, high] = [Math.cos(angle - 0.63) * 6, Math.sin(angle - 0.63) * 6, 1.8 + random(seed + i) * 0.9];
    made.box([1.34, high, 0.16], (['burnt', 'main', 'rust'] as const)[i % 3], [c, high / 2, z], { turn: [0, 90 - ((angle - 0.63) * 180) / Math.PI, random(seed + i * 3) * 10 - 5], bevel: 0.03 });
    if (i % 3 === 0) made.rod(0.16, 3.2, 'y', 'iron', [c, 1.6, z]).spike(0.2, 0.7, 'steel', [c, 3.5, z], [0, 0, 0]);
  }
  const tent = (x: number, z: number, size: number) => {
    made.lathe([[2.3 * size, 0], [1.7 * size, 0.9 * size], [0.2, 3.4 * size], [0, 3.5 * size]], 'y', 'main', [x, 0, z]).lathe([[2.36 * size, 0], [2.16 * size, 0.34 * size]], 'y', 'accent', [x, 0, z]).slab([[-0.6, 0], [0, 1.9 * size], [0.6, 0]], 0.1, 'soot', [x, 0, z + 2.0 * size], { turn: [-26, 0, 0], bevel: 0 }).bar([x, 3.3 * size, z], [x + 0.2, 4.2 * size, z], 0.06, 'bark');
  };
  tent(-2.6, -2.6, 1.05); tent(2.5, -3, 0.9);
  for (const i of range(5)) made.bar([Math.cos(i * 1.257) * 0.8, 0.1, 1.6 + Math.sin(i * 1.257) * 0.8], [0, 0.9, 1.6], 0.14, 'woodDark');
  made.lathe([[0.62, 0.2], [0.46, 0.9], [0.12, 1.8], [0, 2]], 'y', 'lava', [0, 0, 1.6]);
  flag(made, [0, 0, -4.8], 7, 'red', 1.25);
  return all(made);
}

/** What a camp leaves behind: cold ashes, stumps of its fence, a broken pole. A new camp hides all of it. */
export function leftCamp(seed = 1) {
  const made = new Part('leftCamp');
  for (const i of range(9)) made.rock(0.42, 'stone', [Math.cos(i * 0.7) * 1.5, 0.12, 1.6 + Math.sin(i * 0.7) * 1.5], seed + i);
  for (const i of range(4)) made.bar([Math.cos(i * 1.6 + seed) * 1.3, 0.16, 1.6 + Math.sin(i * 1.6 + seed) * 1.3], [0, 0.5, 1.6], 0.17, 'soot');
  for (const i of range(18)) {
    const angle = (i / 18) * 6.283 + 2.2;
    if (random(seed + i * 2.3) < 0.5) continue;
    const high = 0.5 + random(seed + i) * 0.8;
    made.box([0.8, high, 0.24], i % 2 ? 'burnt' : 'woodDark', [Math.cos(angle) * 5.6, high / 2, Math.sin(angle) * 5.6], { turn: [0, 90 - (angle * 180) / Math.PI, random(seed + i * 3) * 24 - 12], bevel: 0.03 });
  }
  made.rod(0.16, 1.3, 'y', 'steel', [0, 0.65, -3]).bar([0.4, 0.18, -2.8], [3.9, 0.18, -1.5], 0.14, 'steel');
  made.box([1.9, 0.12, 1.3], 'red', [2.9, 0.26, -2.5], { turn: [4, 20, 3], bevel: 0 });
  made.box([1.1, 0.8, 0.9], 'wood', [-3.4, 0.36, 1.4], { turn: [8, 34, 12] }).box([1.2, 0.1, 0.9], 'wood', [-2.7, 0.08, 2.9], { turn: [0, 70, 0] });
  return all(made);
}

/** A mountain with tusks, and what looks out of it. */
export function lair() {
  const made = new Part('lair').rock(8, 'rock', [0, 1.5, -5], 3, [1.3, 1.15, 0.9]).rock(5, 'burnt', [-8, 0.6, -2.6], 5, [1, 1.2, 1]).rock(4.8, 'burnt', [8, 0.6, -2.4], 8, [1, 1.3, 1]).rock(3, 'rock', [-5, 8.2, -5.5], 12, [0.9, 1.5, 0.9]).rock(2.6, 'rock', [4.4, 8.6, -5.2], 15, [0.8, 1.6, 0.8]);
  const mouth: Points = [[-3.6, 0], [-4, 2.6], [-2.7, 5.2], [0, 6.2], [2.7, 5.2], [4, 2.6], [3.6, 0]];
  made.slab(mouth.map(([x, y]) => [x * 1.24, y * 1.16]), 2.4, 'ironDark', [0, 0, 1.6], { bevel: 0.3 }).slab(mouth, 0.4, 'energy', [0, 0, 2.7], { bevel: 0.05 }).slab(mouth.map(([x, y]) => [x * 0.78, y * 0.8]), 0.4, 'soot', [0, 0, 2.86], { bevel: 0.05 });
  for (const side of [-1, 1]) {
    const tusk: Vec[] = [[side * 5.2, 0.2, 3.4], [side * 6.6, 3.6, 4.4], [side * 5.8, 7, 4.6], [side * 3, 9, 4.2]];
    for (const i of range(3)) made.bar(tusk[i], tusk[i + 1], 0.95 - i * 0.28, 'iron', false, [0.7, 0.42, 0.04][i]);
    for (const i of [1, 2]) made.ball(0.98 - i * 0.27, 'accent', tusk[i]);
    made.ball(0.55, 'energy', [side * 1.05, 3.3, 3.1], [1.3, 0.75, 0.4], { turn: [0, 0, side * 18] });
  }
  for (const i of range(9)) made.spike(0.42, 1.5, 'steel', [-2.9 + i * 0.73, 5.1 - Math.abs(i - 4) * 0.4, 3.2], [180, 0, 0]);
  for (const i of range(6)) {
    const [x, z] = [(i % 2 ? 1 : -1) * (8.6 + random(i) * 2.6), 2.5 + random(i + 5) * 3];
    made.bar([x, 0, z], [x * 1.06, 1.8 + random(i + 2) * 2, z + 0.4], 0.55, 'energy', false, 0.06);
  }
  return all(made);
}

/** Another player's fort from afar: a broad bunker under a dome, with three guns. */
export function bastion() {
  const made = new Part('bastion').plan(octagon(9), 3.4, 'concrete', [0, 0, 0], { taper: 0.86, bevel: 0.16 }).plan(octagon(7.6), 0.7, 'main', [0, 3.3, 0], { bevel: 0.1 });
  parapet(made, 7.1, 4.4, 'plaster', 18);
  made.rod(4.6, 1.8, 'y', 'plaster', [0, 4.6, 0], { sides: 24 }).lathe([[4.7, 0], [4.4, 1.5], [3.2, 3], [1.4, 3.8], [0, 4]], 'y', 'main', [0, 5.4, 0]).ring(4.6, 0.22, 'y', 'accent', [0, 5.5, 0]);
  for (const turn of [-40, 0, 40]) {
    const [s, c] = [Math.sin((turn * Math.PI) / 180), Math.cos((turn * Math.PI) / 180)];
    made.box([2, 1.5, 1.6], 'dark', [s * 4, 7, c * 4], { turn: [0, turn, 0] }).lathe([[0, 0], [0.5, 0], [0.5, 1.2], [0.36, 1.4], [0.36, 4], [0.56, 4.1], [0.56, 4.8], [0.3, 4.8]], 'z', 'gun', [s * 4.4, 7.1, c * 4.4], { turn: [-6, turn, 0] });
  }
  made.box([2.8, 2.5, 0.6], 'soot', [0, 1.25, 8.1]).box([3.4, 0.5, 0.9], 'accent', [0, 2.7, 8]);
  lit(made, 2, [-5.1, 1.9, 6.0], [10.2, 0, 0], [1.4, 0.5, 0.5]);
  return all(flag(made, [-4.6, 4.2, -3.2], 8.4, 'sapphireDark', 1.5));
}

/** A mine of five levels, from a bucket over a hole to a works; each brings up something else. */
export function mine(level: 1 | 2 | 3 | 4 | 5, ore: Paint = 'gold') {
  const size = 3.2 + level * 0.95;
  const made = new Part('mine').plan(octagon(size + 1.1, 10), 0.5, 'stone', [0, 0, 0], { taper: 0.94, bevel: 0.1 }).plan(octagon(size + 0.5, 10), 0.16, 'canvas', [0, 0.46, 0], { bevel: 0.03 });
  const lode = (x: number, z: number, big: number) => {
    for (const i of range(7)) made.rock(big * (0.42 + random(i + level) * 0.34), i % 4 === 3 ? 'stone' : ore, [x + Math.cos(i * 0.95) * big * (i ? 0.72 : 0), 0.5 + big * (i ? 0.22 : 0.6), z + Math.sin(i * 0.95) * big * (i ? 0.6 : 0)], i + level * 3);
  };
  const cart = (x: number, z: number) => {
    for (const side of [-0.5, 0.5]) made.box([0.16, 0.14, 4.2], 'steel', [x + side, 0.7, z - 0.4], { bevel: 0 }).rod(0.3, 1.7, 'x', 'ironDark', [x, 0.9, z + side]);
    made.slab([[-0.75, 0], [-1, 1.1], [1, 1.1], [0.75, 0]], 1.8, 'rust', [x, 0.95, z], { bevel: 0.06 }).rock(0.75, ore, [x, 2.05, z], 4, [1, 0.6, 1]);
  };
  const shaft = (wide: number) => made.lathe([[wide, 0], [wide + 0.5, 0], [wide + 0.5, 0.7], [wide, 0.8], [wide * 0.9, 0.1], [0, 0.1]], 'y', 'concrete', [0, 0.55, 0]).rod(wide * 0.95, 0.1, 'y', 'soot', [0, 0.72, 0]);
  if (level === 1) {
    shaft(1.4);
    for (const i of range(3)) made.bar([Math.cos(i * 2.094 + 0.5) * 2.1, 0.5, Math.sin(i * 2.094 + 0.5) * 2.1], [0, 5.2, 0], 0.18, 'wood');
    made.bar([0, 5.1, 0], [0, 2.4, 0], 0.05, 'canvas').rod(0.5, 0.8, 'y', 'woodDark', [0, 2, 0], { thin: 0.62 });
    lode(-2.7, 1.6, 0.9);
    return all(made);
  }
  if (level === 2) {
    const arch = (wide: number, high: number): Points => [[-wide, 0], [-wide, high * 0.72], [-wide * 0.54, high], [wide * 0.54, high], [wide, high * 0.72], [wide, 0]];
    made.rock(3.1, 'stone', [0, 1.4, -1.4], 5, [1.25, 1, 0.9]).rock(1.8, 'stone', [-2.8, 0.8, -0.6], 7)
      .slab(arch(1.5, 2.9), 1.6, 'wood', [0, 0.5, 1], { bevel: 0.08 }).slab(arch(1.05, 2.35), 0.2, 'soot', [0, 0.5, 1.78], { bevel: 0.01 }).box([0.5, 0.3, 0.1], 'lamp', [0, 3.1, 1.84]);
    cart(0, 3.4);
    lode(3.1, 2.2, 1);
    return all(made);
  }
  const high = { 3: 8, 4: 10, 5: 13 }[level];
  const foot = high * 0.2;
  shaft(1.5 + level * 0.12);
  for (const [x, z] of [[1, 1], [1, -1], [-1, -1], [-1, 1]]) made.bar([x * foot, 0.5, z * foot], [x * foot * 0.42, high, z * foot * 0.42], 0.2 + level * 0.03, level === 5 ? 'accent' : 'iron');
  for (const share of [0.3, 0.55, 0.78]) {
    const at = foot * (1 - 0.58 * share) * 2;
    for (const side of [-1, 1]) made.box([at, 0.22, 0.22], 'iron', [0, high * share, (side * at) / 2]).box([0.22, 0.22, at], 'iron', [(side * at) / 2, high * share, 0]);
  }
  made.box([foot * 1.5, 0.5, foot * 1.5], 'main', [0, high, 0]);
  for (const x of level === 5 ? [-1.9, 1.9] : [0]) {
    made.ring(high * 0.15, 0.2, 'z', 'red', [x, high + high * 0.14, foot * 0.5]);
    for (const i of range(4)) made.bar([x - Math.cos(i * 0.785) * high * 0.15, high * 1.14 - Math.sin(i * 0.785) * high * 0.15, foot * 0.5], [x + Math.cos(i * 0.785) * high * 0.15, high * 1.14 + Math.sin(i * 0.785) * high * 0.15, foot * 0.5], 0.08, 'iron');
  }
  if (level > 3) {
    // silos with the band that feeds them
    for (const i of range(level - 3)) made.rod(1.5, 4.6, 'y', 'second', [4.4 + i * 0.2, 2.9, -2.2 + i * 3.2]).lathe([[1.6, 0], [0.9, 0.9], [0, 1.1]], 'y', 'main', [4.4 + i * 0.2, 5.2, -2.2 + i * 3.2]).ring(1.52, 0.1, 'y', 'accent', [4.4 + i * 0.2, 4.2, -2.2 + i * 3.2]);
    made.box([5.4, 0.3, 1], 'ironDark', [2.4, 6.1, -2.2], { turn: [0, 0, -6] }).ribs(6, [0.5, 0.4, 0.7], [0.8, -0.09, 0], ore, [2.4, 6.4, -2.2]);
  }
  if (level === 5) {
    // a furnace
    made.box([4.4, 3.4, 3.6], 'brick', [-4.8, 2.1, -2.4]).slab([[-2.4, 0], [0, 1.7], [2.4, 0]], 4, 'main', [-4.8, 3.8, -2.4], { bevel: 0.06 }).box([1.3, 1, 0.2], 'lava', [-5.4, 1.8, -0.55]).rod(0.7, 6.4, 'y', 'brick', [-6, 6, -3.2], { thin: 0.55 }).ring(0.6, 0.12, 'y', 'white', [-6, 8.9, -3.2]);
  }
  cart(level === 5 ? 2.6 : 1.6, size - 0.4);
  lode(-size * 0.62, size * 0.52, 0.8 + level * 0.22);
  return all(made);
}
