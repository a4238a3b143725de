import { Group, OctahedronGeometry, SphereGeometry, TorusGeometry } from 'three';
import { Clay } from '../Clay.ts';
import { Part, type Points, type Vec } from '../Part.ts';
import type { Paint } from '../paints.ts';
import { good } from '../goods/models.ts';
import { UNITS } from '../figures/units.ts';
import { keeper, thing } from '../places/rooms.ts';

// What events show: the one lit thing of a page, and the pieces of their games.

const RAD = Math.PI / 180;
export const moved = <T extends Group>(made: T, [x, y, z]: Vec, turn = 0, scale = 1) => {
  made.position.set(x, y, z);
  made.rotation.y = turn * RAD;
  made.scale.setScalar(scale);
  return made;
};
export const star = (size: number, inner = 0.42): Points => Array.from({ length: 10 }, (_, i) => {
  const [angle, r] = [(i * Math.PI) / 5 + Math.PI / 2, i % 2 ? size * inner : size];
  return [Math.cos(angle) * r, Math.sin(angle) * r];
});
/** Part of a circle's edge, in degrees. */
export const arc = (r: number, from: number, to: number, steps = 10): Points =>
  Array.from({ length: steps + 1 }, (_, i) => [Math.cos((from + ((to - from) * i) / steps) * RAD) * r, Math.sin((from + ((to - from) * i) / steps) * RAD) * r]);

export function lantern(part: Part, [x, y, z]: Vec, size = 0.4) {
  part.ball(size, 'lantern', [x, y, z], [1, 0.84, 1]).bar([x, y - size * 0.9, z], [x, y - size * 2.1, z], size * 0.1, 'accent');
  for (const side of [-1, 1]) part.rod(size * 0.46, size * 0.2, 'y', 'gold', [x, y + side * size * 0.8, z], { sides: 12 });
  return part;
}

/** A heavy tank behind a dancing lion's head: the guns look out of its mouth. */
export function lionTank() {
  const made = UNITS.heavy();
  const [low] = made.children;
  const head = new Part('top', [-0.35, 1.62, 0]).rod(1.25, 0.3, 'y', 'gold', [0.3, 0.06, 0])
    .slab([[-1.2, 1.02], [-1.3, 1.6], [-0.95, 2.4], [0.2, 2.72], [1.35, 2.3], [1.75, 1.3], [1.6, 0.3], [-0.7, 0.28], [-0.75, 0.95]], 2.4, 'coat', [0, 0, 0], { bevel: 0.3 })
    .box([1.0, 0.7, 1.8], 'soot', [-0.75, 0.72, 0])
    .slab([[-1.78, 0.1], [-1.9, 0.36], [-1.7, 0.46], [0.2, 0.5], [0.4, 0.08]], 2.1, 'gold', [0, 0, 0], { bevel: 0.12 })
    .slab([[-1.95, 1.02], [-2.05, 1.26], [-1.75, 1.56], [-1.1, 1.62], [-0.9, 1.02]], 2.2, 'gold', [0, 0, 0], { bevel: 0.14 })
    .ball(0.34, 'coat', [-1.92, 1.58, 0], [0.9, 0.8, 1.25]).ball(0.16, 'coat', [-1.98, 1.48, 0.42], [1, 1, 1], { twin: true })
    .ring(0.5, 0.11, 'x', 'gold', [-1.28, 2.02, 0.7], { twin: true, turn: [0, -14, -8] }).ball(0.47, 'pearl', [-1.22, 2.02, 0.7], [0.72, 1, 1], { twin: true }).ball(0.25, 'ironDark', [-1.5, 2.0, 0.72], [0.5, 1, 1], { twin: true }).ball(0.08, 'pearl', [-1.63, 2.1, 0.66], [0.5, 1, 1], { twin: true })
    .spike(0.24, 0.95, 'gold', [-0.75, 3.1, 0], [0, 0, 18]).rod(0.3, 0.12, 'x', 'silver', [-1.08, 2.52, 0], { turn: [0, 0, -32] }).ring(0.31, 0.07, 'x', 'gold', [-1.1, 2.53, 0], { turn: [0, 0, -32] });
  for (const side of [-1, 1]) {
    // brows, ears, and balls that swing on wires
    for (let i = 0; i < 5; i++) head.ball(0.2, 'fur', [-1.15 + i * 0.03, 2.52 + Math.sin(i * 0.8) * 0.12, side * (0.3 + i * 0.22)]);
    head.slab([[-0.25, 0], [0.1, 0.75], [0.45, 0]], 0.22, 'accent', [0.15, 2.35, side * 1.15], { turn: [side * 28, 0, 0], bevel: 0.08 })
      .bar([-0.6, 2.7, side * 0.45], [-1.15, 3.35, side * 0.75], 0.035, 'gold').ball(0.19, 'accent', [-1.15, 3.42, side * 0.75]);
    for (let i = 0; i < 4; i++) head.spike(0.09, 0.26, 'pearl', [-1.72 + i * 0.26, 0.92, side * 0.9], [180, 0, 0]);
    // a painted cloud on each cheek
    head.ring(0.36, 0.075, 'z', 'gold', [-0.42, 1.28, side * 1.21]).ring(0.17, 0.065, 'z', 'gold', [-0.42, 1.28, side * 1.23]).ring(0.22, 0.06, 'z', 'gold', [-0.3, 0.72, side * 1.21]);
    for (let i = 0; i < 3; i++) head.slab([[0, 0.12], [0.62, 0], [0, -0.12]], 0.1, 'accent', [0.95 + i * 0.05, 0.7 + i * 0.55, side * 1.2], { turn: [0, 0, -14 + i * 16], bevel: 0.03 });
  }
  for (let i = 0; i <= 16; i++) {
    const angle = (-24 + i * 14.25) * RAD;
    head.ball(0.3, 'fur', [0.0, 1.34 + Math.sin(angle) * 1.42, Math.cos(angle) * 1.46]).ball(0.32, 'accent', [0.5, 1.34 + Math.sin(angle) * 1.5, Math.cos(angle) * 1.56]);
  }
  for (let i = -3; i <= 3; i++) head.ball(0.2, 'fur', [-1.72 + Math.abs(i) * 0.05, 0.0, i * 0.32], [1, 1.3, 1]);
  head.barrel(1.7, 0.17, [-1.3, 0.74, 0.4], { paint: 'gun', sleeve: 0 }).barrel(1.7, 0.17, [-1.3, 0.74, -0.4], { paint: 'gun', sleeve: 0 });
  const bow = low as Part;
  for (const [y, wide] of [[1.02, 2.1], [1.2, 1.6]]) bow.box([0.08, 0.1, wide], 'accent', [-2.5 + (y - 1) * 0.9, y + 0.08, 0], { turn: [0, 0, -40], bevel: 0.02 });
  const load = new Part('load', [1.9, 1.7, 0]).lathe([[0, -0.6], [0.62, -0.6], [0.78, -0.2], [0.78, 0.2], [0.62, 0.6], [0, 0.6]], 'y', 'red', [0.35, 0.62, 0]).rod(0.64, 0.08, 'y', 'pearl', [0.35, 1.24, 0]).ring(0.66, 0.06, 'y', 'gold', [0.35, 1.2, 0]).ring(0.66, 0.06, 'y', 'gold', [0.35, 0.06, 0]);
  for (const z of [-1.9, 1.9]) for (let i = 0; i < 9; i++) (low as Part).slab([[-0.14, 0], [0, -0.34], [0.14, 0]], 0.06, i % 2 ? 'accent' : 'fur', [-2.1 + i * 0.54, 1.4, z], { bevel: 0.01 });
  return new Group().add(low, head, load);
}

/** The supply truck with presents for a load. */
export function giftTruck() {
  const [low] = UNITS.truck().children;
  const bed = new Part('bed', [0.95, 1.0, 0]).box([3.3, 0.34, 2.2], 'main', [0.05, 0.1, 0]).box([3.3, 0.7, 0.12], 'wood', [0.05, 0.55, 1.08], { twin: true }).box([0.12, 0.7, 2.2], 'wood', [1.68, 0.55, 0]);
  for (const x of [-1.5, -0.5, 0.5, 1.5]) bed.box([0.14, 0.95, 0.2], 'gold', [x, 0.5, 1.12], { twin: true });
  for (let i = 0; i < 13; i++) (bed as Part).ball(0.085, (['lamp', 'q6', 'q3', 'q2'] as const)[i % 4], [-1.55 + i * 0.27, 0.98 - Math.sin((i % 4) * 0.78) * 0.1, 1.24]);
  const load = new Group();
  const gifts: [string, string, number, number, number, number, number][] = [
    ['gift', '#c62f2a', -0.25, 1.95, 0.42, 18, 0.46], ['gift', '#2f8a4a', 0.85, 1.9, 0.5, -14, 0.42], ['gift', '#7a46b8', 1.95, 1.95, 0.42, 12, 0.46], ['gift', '#f0ead8', 0.2, 1.9, -0.6, 30, 0.44], ['gift', '#2a72b8', 1.4, 1.95, -0.6, 4, 0.46],
    ['gift', '#2a72b8', 0.25, 2.95, 0.1, -24, 0.38], ['gift', '#d8342c', 1.35, 3.0, 0.1, 22, 0.44], ['gem', '#4db2ff', 0.78, 3.75, 0.2, 10, 0.36], ['star', '#ffcf3f', 1.95, 3.3, 0.3, 20, 0.3],
  ];
  for (const [name, colour, x, y, z, turn, size] of gifts) load.add(moved(lifted(thing(name, colour)), [x, y, z], turn, size));
  const wreath = new Part('wreath', [-2.86, 1.12, 0]);
  for (let i = 0; i < 14; i++) wreath.ball(0.13, i % 4 ? 'needles' : 'q6', [0, Math.sin(i * 0.4488) * 0.42, Math.cos(i * 0.4488) * 0.42]);
  wreath.box([0.1, 0.2, 0.4], 'q6', [-0.1, -0.42, 0]);
  return new Group().add(low, bed, wreath, load);
}
type Goods = [name: string, colour: string, x: number, y: number, z: number, turn: number, size: number][];
export const heapOf = (goods: Goods) => new Group().add(...goods.map(([name, colour, x, y, z, turn, size]) => moved(lifted(thing(name, colour)), [x, y, z], turn, size)));
export const standing = (made: Group, yaw = -14) => Object.assign(made, { userData: { yaw, pitch: 10, room: 0.5 } });

/** What most events give: presents about a chest that can't hold it all. */
export function gifts() {
  const stage = new Part('stage').rod(3.5, 0.34, 'y', 'coatDark', [0, 0.17, 0], { sides: 56 }).ring(3.46, 0.1, 'y', 'gold', [0, 0.34, 0]).rod(3.1, 0.3, 'y', 'coat', [0, 0.44, 0], { sides: 56 }).ring(3.08, 0.07, 'y', 'gold', [0, 0.58, 0]);
  for (let i = 0; i < 26; i++) stage.ball(0.1, i % 2 ? 'lamp' : 'pearl', [Math.cos(i * 0.24166) * 3.5, 0.16, Math.sin(i * 0.24166) * 3.5]);
  return standing(new Group().add(stage, moved(new Group().add(lifted(treasure())), [0, 2.3, -0.3], 0, 1.5), heapOf([
    ['gift', '#2a72b8', -2.3, 1.3, 0.9, 22, 0.6], ['gift', '#2f8a4a', 2.3, 1.25, 0.9, -18, 0.56], ['gift', '#7a46b8', -1.2, 1.1, 2.1, -14, 0.46], ['gift', '#f0ead8', 1.0, 1.1, 2.2, 16, 0.44],
  ])));
}

/** What a ranking is about: a cup on three steps. */
export function podium() {
  const steps = new Part('steps');
  for (const [x, high, paint, turn] of [[0, 2.0, 'gold', 1], [-2.1, 1.45, 'silver', 2], [2.1, 1.05, 'bronze', 3]] as const) {
    steps.box([2.06, high, 2.0], 'coat', [x, high / 2, 0], { bevel: 0.08 }).box([2.14, 0.2, 2.08], paint, [x, high - 0.02, 0], { bevel: 0.06 }).box([2.1, 0.14, 2.04], paint, [x, 0.1, 0], { bevel: 0.04 });
    // as many stars as its place
    for (let i = 0; i < turn; i++) steps.slab(star(turn === 1 ? 0.42 : 0.25), 0.14, paint, [x + (i - (turn - 1) / 2) * 0.54, high * 0.5, 1.02], { bevel: 0.04 });
  }
  return standing(new Group().add(steps, heapOf([['trophy', '#ffc838', 0, 3.55, 0, 0, 1.1], ['medal', '#c8d0d8', -2.1, 2.3, 0, 10, 0.56], ['medal', '#c8814a', 2.1, 1.9, 0, -10, 0.56]])), -10);
}

/** Presents on wheels, for packs that are bought. */
export const truckAlone = () => standing(giftTruck(), 40);

/** Cloth or leather in two colours, sewn together from gores. */
function gores(part: Part, count: number, r: number, at: Vec, colours: [Paint, Paint], [high, down]: [number, number]) {
  const wide = (Math.PI * 2) / count;
  for (let i = 0; i < count; i++) part.put(new SphereGeometry(r, 5, 14, i * wide, wide, 0, Math.PI * down).scale(1, high, 1), colours[i % 2], at);
}

/** Off duty: a jeep without its gun, with all that a day at the sea needs. */
export function holidayJeep() {
  const [low] = UNITS.jeep().children;
  const load = new Part('load', [1.3, 1.2, 0]).rod(0.06, 2.7, 'y', 'gold', [-0.7, 1.3, 0]).ball(0.12, 'gold', [-0.7, 2.82, 0]);
  gores(load, 12, 2.15, [-0.7, 1.45, 0], ['coat', 'fur'], [0.6, 0.42]);
  // a board for the waves, upright behind the seats
  const board: Points = Array.from({ length: 28 }, (_, i) => [Math.cos(i * 0.2244) * 0.46, Math.sin(i * 0.2244) * 1.75]);
  load.slab(board, 0.14, 'accent', [1.2, 1.2, 0.5], { turn: [0, 34, -14], bevel: 0.05 }).slab(board.map(([x, y]) => [x * 0.22, y * 0.94]), 0.18, 'coat', [1.2, 1.2, 0.5], { turn: [0, 34, -14], bevel: 0.02 });
  const ball = new Part('ball');
  gores(ball, 8, 0.62, [-2.5, 0.62, 1.9], ['coat', 'fur'], [1, 1]);
  return standing(new Group().add(low, load, ball, heapOf([
    ['gift', '#2a72b8', 1.05, 1.7, 0.45, 14, 0.4], ['gift', '#7a46b8', 1.75, 1.66, -0.4, -10, 0.38], ['supply', '#3b8f8c', 2.3, 0.55, 1.95, -22, 0.56],
  ])), 36);
}

/** A case of supplies that has just come down, with its parachute still full of wind. */
export function airdrop() {
  const made = new Part('airdrop').box([2.7, 0.2, 2.1], 'wood', [0, 0.12, 0]);
  const [count, wide, high] = [14, 3.3, 4.5];
  gores(made, count, wide, [0, high, 0], ['fur', 'coat'], [0.72, 0.47]);
  for (let i = 1; i < count; i += 2) {
    const angle = (i / count) * Math.PI * 2;
    made.bar([-Math.cos(angle) * wide, high + 0.2, Math.sin(angle) * wide], [-Math.cos(angle) * 0.55, 2.42, Math.sin(angle) * 0.4], 0.035, 'pearl');
  }
  made.ring(0.34, 0.1, 'y', 'gold', [0, high + wide * 0.71, 0]);
  return standing(new Group().add(made, heapOf([
    ['supply', '#6d7440', 0, 1.22, 0, 0, 1.05], ['gift', '#2a72b8', -2.1, 0.72, 1.0, 18, 0.5], ['gift', '#7a46b8', 2.05, 0.7, 1.0, -16, 0.48], ['coins', '#f0a828', 0.7, 0.4, 1.9, 0, 0.46],
  ])), -16);
}

/** A keeper with his goods under an awning. */
export function stall() {
  const made = new Part('stall').box([5.2, 1.5, 1.3], 'wood', [0, 0.75, 0.4]).box([5.5, 0.16, 1.6], 'woodDark', [0, 1.56, 0.4])
    .slab(star(0.4), 0.1, 'gold', [0, 0.7, 1.12], { bevel: 0.03 });
  for (const x of [-2.1, -1.1, 1.1, 2.1]) made.box([0.8, 1.1, 0.1], 'coatDark', [x, 0.74, 1.04]);
  for (const x of [-2.5, 2.5]) made.rod(0.09, 4.9, 'y', 'gold', [x, 2.45, 1.05]).rod(0.09, 5.5, 'y', 'gold', [x, 2.75, -1.3]);
  // stripes that end in scallops
  for (let i = 0; i < 9; i++) {
    const [x, paint] = [-2.56 + i * 0.64, i % 2 ? 'fur' : 'ruby'] as const;
    made.box([0.64, 0.12, 3.2], paint, [x, 5.2, 0.1], { turn: [16, 0, 0], bevel: 0.02 }).box([0.64, 0.34, 0.1], paint, [x, 4.56, 1.66], { bevel: 0.02 }).rod(0.32, 0.1, 'z', paint, [x, 4.4, 1.66]);
  }
  lantern(made, [-2.1, 3.8, 1.3], 0.26);
  lantern(made, [2.1, 3.8, 1.3], 0.26);
  return standing(new Group().add(made, moved(new Group().add(keeper()), [0, 0.55, -0.75], 0, 0.62), heapOf([
    ['chest', '#2a72b8', -1.75, 2.12, 0.45, 14, 0.56], ['gift', '#7a46b8', 1.35, 2.1, 0.4, -14, 0.42], ['gem', '#4db2ff', 2.2, 2.05, 0.5, 0, 0.36], ['coins', '#f0a828', 0.55, 1.95, 0.85, 0, 0.34],
    ['crate', '#a5672d', -2.9, 0.62, 1.7, 18, 0.56], ['supply', '#6d7440', 2.9, 0.62, 1.7, -16, 0.6],
  ])), -18);
}

/** A fork-lift that brings presents by the pallet. */
export function forklift() {
  const made = new Part('forklift').slab([[-1.3, 0.5], [-1.3, 1.1], [-0.5, 1.3], [0.2, 1.3], [0.3, 2.0], [1.9, 2.0], [2.3, 1.6], [2.3, 0.5]], 1.9, 'main', [0, 0, 0], { bevel: 0.14 })
    .box([0.5, 0.9, 1.7], 'ironDark', [2.3, 1.0, 0], { bevel: 0.12 }).box([1.0, 0.2, 1.0], 'rubber', [0.75, 2.1, 0], { bevel: 0.08 }).box([0.2, 0.9, 1.0], 'rubber', [1.3, 2.5, 0], { bevel: 0.08 })
    .bar([-0.95, 1.2, 0], [-0.35, 2.3, 0], 0.07, 'iron').ring(0.36, 0.07, 'y', 'rubber', [-0.32, 2.32, 0], { turn: [0, 0, 24] })
    .box([2.4, 0.14, 1.9], 'main', [0.5, 4.1, 0]).rod(0.2, 0.26, 'y', 'q5', [1.3, 4.28, 0]).wheel(0.62, 0.46, [-0.85, 0.62, 1.0]).wheel(0.62, 0.46, [-0.85, 0.62, -1.0]).wheel(0.52, 0.42, [1.5, 0.52, 1.0]).wheel(0.52, 0.42, [1.5, 0.52, -1.0]);
  for (const z of [0.86, -0.86]) made.bar([-0.9, 1.2, z], [-0.55, 4.1, z], 0.08, 'ironDark').bar([1.7, 2.0, z], [1.6, 4.1, z], 0.08, 'ironDark');
  // the mast and what it lifts
  for (const z of [-0.6, 0.6]) made.box([0.24, 4.9, 0.2], 'iron', [-1.62, 2.7, z]).box([2.5, 0.12, 0.3], 'ironDark', [-2.95, 1.16, z]).box([0.14, 1.3, 0.26], 'ironDark', [-1.82, 1.76, z]);
  for (const y of [0.6, 2.4, 5.0]) made.box([0.2, 0.2, 1.5], 'iron', [-1.62, y, 0]);
  for (const z of [-0.95, 0, 0.95]) made.box([2.5, 0.2, 0.24], 'wood', [-3.15, 1.32, z]);
  for (let i = 0; i < 5; i++) made.box([0.4, 0.1, 2.3], 'wood', [-4.2 + i * 0.53, 1.47, 0]);
  return standing(new Group().add(made, heapOf([
    ['gift', '#2a72b8', -3.75, 2.25, 0.55, 12, 0.5], ['gift', '#2f8a4a', -2.6, 2.25, 0.55, -10, 0.5], ['gift', '#f0ead8', -3.7, 2.25, -0.6, 6, 0.5], ['gift', '#7a46b8', -2.6, 2.25, -0.6, -6, 0.5], ['gift', '#d8342c', -3.15, 3.45, 0, 24, 0.54],
  ])), 34);
}

/** A good about its own middle. */
export const lifted = (made: Group) => {
  made.children[0].position.set(0, 0, 0);
  return new Group().add(made);
};

/** Hull, head and tail. */
function longBoat() {
  const hull = new Part('hull').slab([[-3.5, 1.35], [-2.9, 0.45], [-1.8, -0.25], [2.2, -0.25], [3.1, 0.45], [3.6, 1.5], [2.9, 1.12], [1.8, 0.86], [-1.8, 0.86], [-2.9, 1.05]], 1.7, 'coat', [0, 0, 0], { bevel: 0.16 })
    .box([4.4, 0.14, 1.86], 'gold', [0, 0.84, 0]).box([4.0, 0.1, 1.5], 'wood', [0, 0.92, 0]);
  for (let row = 0; row < 2; row++) for (let i = 0; i < 11; i++) hull.rod(0.26, 0.07, 'z', (i + row) % 2 ? 'gold' : 'accent', [-2.05 + i * 0.4 + row * 0.2, 0.5 - row * 0.3, 0.87], { twin: true, sides: 12 });
  const head = new Part('head', [-3.2, 1.2, 0])
    .slab([[0.5, -0.4], [-0.35, 0.1], [-0.7, 1.1], [-0.5, 1.9], [0.3, 1.9], [0.1, 1.2], [0.5, 0.5], [1.0, 0.0]], 0.9, 'coat', [0, 0, 0], { bevel: 0.16 })
    .slab([[-1.95, 1.62], [-2.05, 1.95], [-1.5, 2.12], [-1.1, 2.5], [-0.2, 2.65], [0.35, 2.2], [0.3, 1.6], [-0.6, 1.5]], 1.12, 'coat', [0, 0, 0], { bevel: 0.16 })
    .slab([[-1.75, 1.12], [-1.85, 1.3], [-0.6, 1.42], [-0.2, 1.2], [-0.5, 0.95]], 0.95, 'gold', [0, 0, 0], { bevel: 0.1 }).box([1.0, 0.2, 0.7], 'soot', [-0.95, 1.42, 0])
    .ball(0.24, 'gold', [-1.85, 2.02, 0.28], [1, 0.85, 1], { twin: true }).ball(0.26, 'pearl', [-0.92, 2.34, 0.46], [0.9, 1, 0.8], { twin: true }).ball(0.14, 'ironDark', [-1.06, 2.34, 0.62], [0.8, 1, 0.6], { twin: true })
    .bar([-1.9, 1.8, 0.5], [-2.5, 1.35, 0.95], 0.05, 'gold', true, 0.02).bar([-0.2, 2.55, 0.34], [0.7, 3.15, 0.5], 0.11, 'gold', true, 0.06).bar([0.3, 2.9, 0.42], [0.45, 3.35, 0.62], 0.07, 'gold', true, 0.03);
  for (let i = 0; i < 4; i++) head.spike(0.09, 0.28, 'pearl', [-1.7 + i * 0.28, 1.46, 0.42], [180, 0, 0]).spike(0.09, 0.28, 'pearl', [-1.7 + i * 0.28, 1.46, -0.42], [180, 0, 0]);
  for (let i = 0; i < 6; i++) head.box([0.16, 0.2, 0.74], 'gold', [[-0.42, -0.6, -0.7, -0.66, -0.5, -0.16][i], 0.18 + i * 0.24, 0], { turn: [0, 0, [40, 24, 8, -8, -20, -30][i]], bevel: 0.05 });
  for (let i = 0; i < 6; i++) head.slab([[-0.1, -0.22], [0.75, 0.12], [-0.1, 0.22]], 0.22, i % 2 ? 'accent' : 'emerald', [0.3 - Math.abs(i - 3) * 0.05 + i * 0.04, 2.35 - i * 0.42, 0], { turn: [0, 0, 20 - i * 12], bevel: 0.05 });
  for (let row = 0; row < 6; row++) for (let i = 0; i < 2; i++) head.rod(0.15, 0.06, 'z', (row + i) % 2 ? 'gold' : 'accent', [-0.24 + i * 0.27 + [0.32, 0.12, 0, -0.04, 0, 0.06][row], 0.16 + row * 0.25 + i * 0.125, 0.45], { twin: true, sides: 12 });
  hull.slab([[-3.36, 1.0], [-2.86, 0.36], [-1.8, -0.16], [2.2, -0.16], [3.06, 0.36], [3.44, 1.0], [3.06, 0.5], [2.2, 0.0], [-1.8, 0.0], [-2.86, 0.5]], 1.76, 'pearl', [0, 0, 0], { bevel: 0.01 });
  const tail = new Part('tail', [3.3, 1.2, 0]).slab([[-0.5, 0], [0.2, 1.0], [0.15, 1.9], [0.5, 2.3], [0.75, 1.5], [0.7, 0.6], [0.2, -0.2]], 0.5, 'coat', [0, 0, 0], { bevel: 0.12 });
  for (const [x, y, turn] of [[0.55, 2.35, 70], [0.3, 2.2, 110], [0.75, 2.1, 35], [0.78, 1.3, 10]]) tail.slab([[-0.1, -0.16], [0.75, 0], [-0.1, 0.16]], 0.2, 'emerald', [x, y, 0], { turn: [0, 0, turn], bevel: 0.04 });
  return { hull, head, tail };
}

/** A dragon boat that carries a shop. */
export function dragonBoat() {
  const { hull, head, tail } = longBoat();
  for (const x of [-1.5, -0.5, 0.5, 1.5]) hull.bar([x, 1.15, 0.75], [x + 0.5, -0.15, 1.9], 0.05, 'wood').box([0.34, 0.62, 0.07], 'accent', [x + 0.56, -0.15, 1.98], { turn: [-40, 0, 20] });
  // the drum before the keeper, his awning and his goods
  const stall = new Part('stall', [0, 0.95, 0]).rod(0.52, 0.7, 'y', 'red', [-1.5, 0.4, 0]).rod(0.5, 0.06, 'y', 'pearl', [-1.5, 0.78, 0]).ring(0.52, 0.05, 'y', 'gold', [-1.5, 0.74, 0]);
  for (const x of [-0.75, 1.55]) stall.rod(0.06, 2.9, 'y', 'gold', [x, 1.45, 0.74], { twin: true });
  for (let i = 0; i < 8; i++) stall.slab([[-0.95, 0], [0, 0.55], [0.95, 0], [0.95, -0.2], [0, 0.38], [-0.95, -0.2]], 0.345, i % 2 ? 'pearl' : 'coat', [-0.8 + i * 0.345, 2.8, 0], { turn: [0, 90, 0], bevel: 0.02 });
  const load = new Group().add(moved(new Group().add(keeper()), [0.3, 0.75, -0.1], -62, 0.36), moved(lifted(thing('chest', '#2a72b8')), [1.15, 1.42, 0.3], 10, 0.3), moved(lifted(thing('gift', '#7a46b8')), [2.1, 1.4, 0.1], 20, 0.32), moved(lifted(thing('crate')), [-0.55, 1.3, 0.55], 14, 0.24));
  lantern(stall, [-0.75, 2.3, 0.95], 0.2);
  lantern(stall, [1.55, 2.3, 0.95], 0.2);
  return new Group().add(hull, head, tail, stall, load);
}

/** One that is open above, to catch what falls into it: a drummer and a net between gunwales. Its oars are `oar`. */
export function catcherBoat() {
  const { hull, head, tail } = longBoat();
  const hold = new Part('hold', [0, 0.95, 0]).rod(0.42, 0.6, 'y', 'red', [-1.62, 0.34, 0]).rod(0.4, 0.06, 'y', 'pearl', [-1.62, 0.66, 0]).ring(0.42, 0.05, 'y', 'gold', [-1.62, 0.62, 0]);
  for (const z of [-0.86, 0.86]) hold.rod(0.09, 3.9, 'x', 'gold', [0.62, 0.5, z]);
  for (let i = 0; i < 7; i++) {
    const x = -1.2 + i * 0.62;
    hold.rod(0.06, 0.56, 'y', 'gold', [x, 0.24, 0.86], { twin: true });
    if (i < 6) hold.bar([x, 0.04, 0.86], [x + 0.62, 0.48, 0.86], 0.035, 'pearl', true).bar([x, 0.48, 0.86], [x + 0.62, 0.04, 0.86], 0.035, 'pearl', true);
  }
  const crew = new Group().add(moved(new Group().add(keeper()), [-0.72, 0.7, -0.1], -62, 0.34));
  return Object.assign(new Group().add(hull, head, tail, hold, crew), { userData: { yaw: 12, pitch: 14, room: 0.45 } });
}

/** Held at its upper end. */
export function oar() {
  const part = new Part('top', [0, 8, 0]).rod(0.07, 2.6, 'y', 'wood', [0, 0.5, 0]).box([0.5, 1, 0.12], 'accent', [0, -1.2, 0], { bevel: 0.06 }).box([0.52, 0.16, 0.14], 'ruby', [0, -0.86, 0], { bevel: 0.04 });
  return Object.assign(new Group().add(part), { userData: { yaw: 10, pitch: 8, room: 0.5 } });
}

/** What nobody wants to catch: fins above, a burning band about it. */
export function airBomb() {
  const part = new Part('top', [0, 8, 0], [0, 0, 14]).lathe([[0, -1.5], [0.4, -1.38], [0.8, -0.9], [0.95, -0.2], [0.84, 0.5], [0.44, 1.15], [0.34, 1.3], [0, 1.3]], 'y', 'ironDark', [0, 0, 0])
    .ring(0.9, 0.12, 'y', 'q6', [0, 0.12, 0]).ring(0.8, 0.07, 'y', 'q5', [0, 0.52, 0]).rod(0.18, 0.2, 'y', 'q6', [0, -1.5, 0]).ring(0.78, 0.09, 'y', 'iron', [0, 1.7, 0]);
  for (const turn of [0, 90, 180, 270]) part.slab([[0.1, 0.75], [0.8, 1.35], [0.8, 1.95], [0.16, 1.75]], 0.1, 'iron', [0, 0, 0], { turn: [0, turn + 40, 0], bevel: 0.02 });
  // a skull for who can't read
  part.ball(0.44, 'pearl', [0, -0.42, 0.76], [1, 0.9, 0.5]).box([0.46, 0.3, 0.24], 'pearl', [0, -0.8, 0.72], { bevel: 0.05 });
  for (const side of [-1, 1]) part.ball(0.14, 'soot', [side * 0.18, -0.42, 0.95], [1, 1, 0.4]);
  return Object.assign(new Group().add(part), { userData: { yaw: 8, pitch: 10, room: 0.6 } });
}

/** A ball with a prize in it: coloured below, light above. */
export function capsule(part: Part, at: Vec, r: number, paint: Paint, turn: Vec = [0, 0, 0]) {
  const split = Math.PI * 0.34;
  const shell = (from: number, high: number) => new SphereGeometry(r, 28, 14, 0, Math.PI * 2, from, high);
  return part.put(shell(0, split), 'pearl', at, { turn }).put(shell(split, Math.PI - split), paint, at, { turn })
    .put(new TorusGeometry(r * Math.sin(split) * 0.99, r * 0.06, 8, 28).rotateX(Math.PI / 2).translate(0, r * Math.cos(split), 0), 'silver', at, { turn });
}
const QUALITIES = ['q5', 'q3', 'q4', 'q2', 'q6', 'q3', 'q7', 'q4', 'q2', 'q5', 'q1'] as const;

/** Balls that have fallen into a round glass. */
function pile(count: number, r: number, room: number): Vec[] {
  const balls: Vec[] = Array.from({ length: count }, (_, i) => [Math.cos(i * 2.4) * 1.1, -1.2 + i * 0.045, Math.sin(i * 2.4) * 1.1]);
  for (let turn = 0; turn < 400; turn++) {
    for (const ball of balls) ball[1] -= 0.012;
    for (const [i, a] of balls.entries()) {
      for (const b of balls.slice(i + 1)) {
        const off = a.map((value, axis) => value - b[axis]);
        const far = Math.hypot(...off) || 1;
        if (far < r * 2) for (const axis of [0, 1, 2]) {
          const push = (off[axis] / far) * (r * 2 - far) * 0.5;
          a[axis] += push;
          b[axis] -= push;
        }
      }
      const out = Math.hypot(...a) / (room - r);
      if (out > 1) for (const axis of [0, 1, 2]) a[axis] /= out;
    }
  }
  return balls;
}

export function capsuleMachine() {
  const feet = new Part('feet', [0, 0, 0], [0, 90, 0]).track(3.4, 0.95, 0.8, [0, 0, 1.62], 4, 'gold').track(3.4, 0.95, 0.8, [0, 0, -1.62], 4, 'gold');
  const body = new Part('body', [0, 0.7, 0]).box([3.0, 0.5, 2.6], 'ironDark', [0, 0.1, 0]).box([4.5, 3.5, 3.0], 'coat', [0, 2.1, 0], { bevel: 0.38 })
    .box([4.62, 0.3, 3.12], 'gold', [0, 0.72, 0], { bevel: 0.1 }).box([4.62, 0.24, 3.12], 'gold', [0, 3.5, 0], { bevel: 0.1 })
    .box([3.7, 2.45, 0.14], 'gold', [0, 2.12, 1.46], { bevel: 0.06 }).box([3.5, 2.25, 0.16], 'navy', [0, 2.12, 1.5], { bevel: 0.06 });
  for (const x of [-1.62, 1.62]) for (const y of [1.14, 3.1]) body.ball(0.08, 'silver', [x, y, 1.6]);
  // the knob that one wants to turn, the slot, the mouth with its tray
  body.rod(0.86, 0.16, 'z', 'silver', [-0.72, 2.22, 1.64], { sides: 40 }).ring(0.84, 0.08, 'z', 'gold', [-0.72, 2.22, 1.72]).rod(0.6, 0.2, 'z', 'q6', [-0.72, 2.22, 1.76], { sides: 32 })
    .box([1.5, 0.42, 0.46], 'gold', [-0.72, 2.22, 2.0], { turn: [0, 0, 32], bevel: 0.16 }).ball(0.17, 'silver', [-0.72, 2.22, 2.24], [1, 1, 0.5])
    .box([0.86, 0.6, 0.14], 'silver', [1.0, 2.86, 1.62], { bevel: 0.06 }).box([0.1, 0.4, 0.1], 'soot', [1.0, 2.86, 1.68], { bevel: 0.01 }).rod(0.09, 0.06, 'z', 'lantern', [1.28, 2.86, 1.7])
    .slab([[-0.66, -0.62], ...arc(0.66, 180, 0).map(([x, y]): [number, number] => [x, y]), [0.66, -0.62]], 0.12, 'gold', [1.0, 1.72, 1.58], { bevel: 0.05 })
    .slab([[-0.53, -0.6], ...arc(0.53, 180, 0).map(([x, y]): [number, number] => [x, y]), [0.53, -0.6]], 0.14, 'lamp', [1.0, 1.72, 1.6], { bevel: 0.02 })
    .slab([[-0.2, -0.1], [-0.9, -0.1], [-0.9, 0.2], [-0.78, 0.2], [-0.7, 0.02], [-0.2, 0.02]], 1.5, 'gold', [1.0, 1.08, 1.4], { turn: [0, 90, 0], bevel: 0.04 });
  capsule(body, [1.0, 1.58, 1.96], 0.47, 'q5', [24, 0, 28]);
  for (const side of [-1, 1]) body.slab(star(0.62), 0.12, 'gold', [side * 2.28, 2.2, 0], { turn: [0, 90, 0], bevel: 0.05 }).ribs(4, [0.1, 0.14, 1.0], [0, 0.26, 0], 'coatDark', [side * 2.26, 1.0, 0]);
  const collar = new Part('collar', [0, 4.3, 0]).lathe([[0, 0], [2.3, 0], [2.5, 0.1], [2.5, 0.5], [2.2, 0.66], [0, 0.66]], 'y', 'ironDark', [0, 0, 0]).ring(2.5, 0.09, 'y', 'gold', [0, 0.06, 0]).ring(2.42, 0.11, 'y', 'gold', [0, 0.58, 0]);
  for (let i = 0; i < 22; i++) collar.ball(0.12, i % 2 ? 'lamp' : 'lantern', [Math.cos(i * 0.2856) * 2.52, 0.32, Math.sin(i * 0.2856) * 2.52]);
  // a heap of balls in the dark
  const middle: Vec = [0, 6.75, 0];
  const heap = new Part('heap', middle).ball(2.5, 'inside', [0, 0, 0]);
  for (const [i, at] of pile(64, 0.52, 2.46).entries()) {
    if (at[2] > -1.3) capsule(heap, at, 0.52, QUALITIES[i % 11], [-30 - (i * 67) % 60, i * 40, (i * 97) % 160 - 80]);
  }
  const glass = new Part('glass', middle).ball(2.52, 'dome', [0, 0, 0]);
  const patch = (from: number, wide: number, top: number, high: number) => glass.put(new SphereGeometry(2.55, 24, 16, from * RAD, wide * RAD, top * RAD, high * RAD), 'shine', [0, 0, 0]);
  patch(28, 24, 34, 34); patch(28, 24, 71, 8); patch(56, 5, 36, 40); patch(140, 7, 62, 44);
  const cap = new Part('cap', [0, 9.0, 0]).lathe([[1.25, -0.28], [1.32, -0.18], [1.1, 0.12], [0.5, 0.36], [0, 0.4]], 'y', 'coat', [0, 0, 0]).ring(1.28, 0.1, 'y', 'gold', [0, -0.2, 0]).rod(0.36, 0.16, 'y', 'silver', [0, 0.42, 0]).lathe([[0.3, 0], [0.32, 0.36], [0.2, 0.56], [0, 0.6]], 'y', 'lantern', [0, 0.48, 0]);
  return Object.assign(new Group().add(feet, body, collar, heap, glass, cap), { userData: { yaw: -13, pitch: 9, room: 0.52 } });
}

/** The wheel: its fields, the rim with lamps, the boss in the middle. A field's middle is straight above. */
export function awardWheel(fields: number) {
  const part = new Part('top', [0, 10, 0]);
  const wide = 360 / fields;
  const [inner, outer] = [1.0, 2.98];
  for (let i = 0; i < fields; i++) {
    const from = 90 - wide / 2 + i * wide;
    part.slab([...arc(outer, from, from + wide, 8), ...arc(inner, from + wide, from, 4)], 0.2, i % 2 ? 'navy' : 'navyDark', [0, 0, 0], { bevel: 0.02 });
    const [x, y] = [Math.cos(from * RAD), Math.sin(from * RAD)];
    part.bar([x * inner, y * inner, 0.12], [x * outer, y * outer, 0.12], 0.045, 'gold').rod(0.13, 0.16, 'z', 'gold', [x * outer * 0.985, y * outer * 0.985, 0.2], { sides: 16 });
  }
  part.lathe([[2.96, -0.3], [3.5, -0.3], [3.62, -0.16], [3.62, 0.24], [3.52, 0.36], [3.42, 0.36], [3.38, 0.26], [3.1, 0.26], [3.06, 0.36], [2.98, 0.36], [2.92, 0.26], [2.92, -0.3]], 'z', 'gold', [0, 0, 0]).lathe([[3.41, 0.2], [3.41, 0.33], [3.07, 0.33], [3.07, 0.2]], 'z', 'coat', [0, 0, 0]);
  for (let i = 0; i < fields * 3; i++) {
    const angle = (90 + (i * 120) / fields) * RAD;
    const at = (far: number, z: number): Vec => [Math.cos(angle) * far, Math.sin(angle) * far, z];
    part.rod(0.13, 0.08, 'z', 'gold', at(3.24, 0.34), { sides: 14 }).ball(0.105, i % 3 ? 'pearl' : 'lamp', at(3.24, 0.41));
  }
  part.lathe([[0, -0.1], [1.08, -0.1], [1.12, 0.3], [1.02, 0.42], [0.92, 0.36], [0.86, 0.3], [0, 0.3]], 'z', 'gold', [0, 0, 0]).lathe([[0, 0.3], [0.86, 0.3], [0.8, 0.5], [0.5, 0.62], [0, 0.66]], 'z', 'coat', [0, 0, 0]);
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 0, room: 0.55 } });
}

/** A cell of a board, seen as the base is: its top twice as wide as high. */
export function boardCell(kind: 'plain' | 'prize' | 'event' | 'start' | 'passed') {
  const [rim, face] = ({ plain: ['bronze', 'pearl'], prize: ['gold', 'q6'], event: ['silver', 'q4'], start: ['gold', 'q2'], passed: ['ironDark', 'iron'] } as const)[kind];
  const high = kind === 'passed' ? 0.12 : 0.36;
  const part = new Part('top', [0, 8, 0], [0, 45, 0]).box([2, 0.3, 2], 'ironDark', [0, -0.2, 0], { bevel: 0.08 }).box([1.96, high, 1.96], rim, [0, high / 2 - 0.06, 0], { bevel: 0.09 }).box([1.7, 0.06, 1.7], face, [0, high - 0.05, 0], { bevel: 0.02 })
    .box([1.46, 0.07, 1.46], rim, [0, high - 0.05, 0], { bevel: 0.01 }).box([1.38, 0.08, 1.38], face, [0, high - 0.05, 0], { bevel: 0.01 });
  if (kind === 'prize') for (const x of [-0.7, 0.7]) for (const z of [-0.7, 0.7]) part.ball(0.1, 'lamp', [x, high + 0.02, z]);
  if (kind === 'start') for (const step of [-0.34, 0.12]) part.plan([[-0.62, 0.3], [0, -0.3], [0.62, 0.3], [0.62, 0.02], [0, -0.6], [-0.62, 0.02]].map(([x, z]): [number, number] => [x, z + step + 0.2]), 0.07, 'pearl', [0, high - 0.04, 0], { bevel: 0.02, turn: [0, -45, 0] });
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 30, room: 0.35 } });
}

const PIPS: Record<number, Points> = {
  1: [[0, 0]], 2: [[-1, 1], [1, -1]], 3: [[-1, 1], [0, 0], [1, -1]], 4: [[-1, 1], [1, 1], [-1, -1], [1, -1]],
  5: [[-1, 1], [1, 1], [0, 0], [-1, -1], [1, -1]], 6: [[-1, 1], [1, 1], [-1, 0], [1, 0], [-1, -1], [1, -1]],
};
/** A die with this number above. */
export function die(face: number) {
  const part = new Part('top', [0, 8, 0], [0, -32, 0]).box([2, 2, 2], 'pearl', [0, 0, 0], { bevel: 0.34 });
  // opposite faces make seven
  const [front, right] = [[2, 3], [1, 3], [1, 2], [1, 5], [4, 6], [5, 4]][face - 1];
  const pip = (number: number, axis: 'x' | 'y' | 'z') => {
    for (const [a, b] of PIPS[number]) {
      const [u, v] = [a * 0.5, b * 0.5];
      const at: Vec = axis === 'z' ? [u, v, 1] : axis === 'x' ? [1, v, u] : [u, 1, v];
      part.rod(number === 1 ? 0.36 : 0.19, 0.03, axis, number === 1 || number === 4 ? 'q6' : 'navyDark', at, { sides: 24 });
    }
  };
  pip(front, 'z');
  pip(right, 'x');
  pip(face, 'y');
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 38, room: 0.5 } });
}

export function ballAlone(quality: Paint) {
  const part = new Part('top', [0, 8, 0], [14, 0, -18]);
  capsule(part, [0, 0, 0], 1.5, quality);
  part.put(new SphereGeometry(1.52, 16, 10, 40 * RAD, 22 * RAD, 68 * RAD, 18 * RAD), 'shine', [0, 0, 0]);
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 12, room: 0.5 } });
}

const CARD: Points = [[-1.28, 2], [1.5, 2], [1.5, -1.78], [1.28, -2], [-1.5, -2], [-1.5, 1.78]];
const inset = (by: number): Points => CARD.map(([x, y]) => [x * (1 - by / 1.5), y * (1 - by / 2)]);
export function gameCard(side: 'back' | 'face') {
  const part = new Part('top', [0, 8, 0]).slab(CARD, 0.24, 'gold', [0, 0, 0], { bevel: 0.07 });
  if (side === 'back') {
    part.slab(inset(0.15), 0.08, 'coat', [0, 0, 0.11], { bevel: 0.02 }).slab(inset(0.3), 0.04, 'gold', [0, 0, 0.15], { bevel: 0.01 }).slab(inset(0.35), 0.06, 'coatDark', [0, 0, 0.15], { bevel: 0.01 })
      .plan(arc(0.86, 0, 300, 5), 0.1, 'gold', [0, 0, 0.16], { turn: [90, 0, 0], bevel: 0.04 }).plan(arc(0.74, 0, 300, 5), 0.08, 'coat', [0, 0, 0.22], { turn: [90, 0, 0], bevel: 0.02 }).slab(star(0.54), 0.16, 'gold', [0, -0.02, 0.32], { bevel: 0.06 });
    for (const y of [-1, 1]) for (const step of [0, 0.2]) part.slab([[-0.5, 0], [0, 0.24], [0.5, 0], [0.5, 0.1], [0, 0.36], [-0.5, 0.1]], 0.06, 'gold', [0, y * (1.15 + step), 0.2], { turn: [0, 0, y > 0 ? 0 : 180], bevel: 0.01 });
  } else {
    part.slab(inset(0.13), 0.08, 'coat', [0, 0, 0.11], { bevel: 0.03 }).slab(inset(0.24), 0.06, 'coatDark', [0, 0, 0.14], { bevel: 0.01 });
    for (const x of [-1, 1]) for (const y of [-1, 1]) part.box([0.24, 0.24, 0.1], 'gold', [x * 1.2, y * 1.7, 0.16], { turn: [0, 0, 45], bevel: 0.03 });
  }
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 0, room: 0.45 } });
}

/** An event's own money: rice in a leaf. */
export function riceCake() {
  const part = new Part('top', [0, 8, 0]).slab([[0, 1.75], [1.75, -1.25], [-1.75, -1.25]], 1.3, 'leaves', [0, 0, 0], { bevel: 0.36 })
    .slab([[0.1, 1.5], [0.75, 0.5], [-0.35, -1.2], [-1.3, -1.2]], 0.3, 'needles', [0, 0, 0.6], { bevel: 0.06 }).slab([[0.95, 0.1], [1.5, -0.95], [0.5, -1.15]], 0.24, 'grass', [0, 0, 0.62], { bevel: 0.06 });
  for (const y of [-0.42, -0.08]) part.box([2.5 - (y + 0.42) * 1.1, 0.13, 1.5], 'q6', [0, y, 0], { bevel: 0.05 });
  for (const side of [-1, 1]) part.ring(0.24, 0.075, 'z', 'q6', [side * 0.28, -0.22, 0.86], { turn: [0, 0, side * 30] });
  return Object.assign(new Group().add(part), { userData: { yaw: 14, pitch: 12, room: 0.7 } });
}

/** A chest full to the brim, for the moment of winning. */
export function treasure() {
  const made = good('chestopen');
  const [part] = made.children as Part[];
  part.ball(1, 'gold', [0, 0.12, 0], [1.28, 0.56, 0.76]).box([2.6, 0.14, 1.5], 'gold', [0, 0.16, 0], { bevel: 0 });
  for (let i = 0; i < 130; i++) {
    const [far, angle] = [Math.sqrt((i + 0.5) / 130) * 1.04, i * 2.39996];
    const [x, z] = [Math.cos(angle) * far * 1.28, Math.sin(angle) * far * 0.76];
    part.rod(0.27, 0.08, 'y', 'gold', [x, 0.16 + Math.sqrt(Math.max(0, 1 - far * far)) * 0.58, z], { turn: [z * 60 + Math.sin(i * 5) * 22, 0, -x * 34 + Math.sin(i * 3) * 24], sides: 18 });
  }
  for (const [x, y, z, r, paint] of [[-0.62, 0.82, 0.2, 0.3, 'sapphire'], [0.55, 0.86, 0.12, 0.34, 'q6'], [0.02, 0.92, 0.42, 0.24, 'q4'], [1.02, 0.5, 0.42, 0.2, 'q2']] as const) part.put(new OctahedronGeometry(r, 0), paint, [x, y, z], { turn: [20, x * 70, 14] });
  return made;
}

/** Coins and gems that lie about, in a ring around what they fell from. */
export function spilled(count: number, near: number, wide: number) {
  const made = new Part('spilled');
  for (let i = 0; i < count; i++) {
    const [angle, far] = [i * 2.39996, near + ((i * 0.618) % 1) * wide];
    const [x, z] = [Math.cos(angle) * far * 1.25, Math.sin(angle) * far * 0.8];
    if (i % 9) made.rod(0.3, 0.09, 'y', 'gold', [x, 0.06 + ((i * 0.381) % 1) * 0.2, z], { turn: [((i * 37) % 50) - 25, 0, ((i * 53) % 50) - 25], sides: 20 });
    else made.put(new OctahedronGeometry(0.34, 0), (['sapphire', 'q6', 'q4', 'q2'] as const)[(i / 9) % 4], [x, 0.26, z], { turn: [20, i * 70, 24] });
  }
  return made;
}

/** Three steps, on each a better chest. */
export function stairs() {
  const made = new Part('stairs');
  const load = new Group();
  for (const [i, colour] of ['#2f8a4a', '#2a72b8', '#c62f2a'].entries()) {
    const [x, high] = [i * 2.05 - 2.05, 0.5 + i * 0.85];
    made.box([2, high, 2.3], 'navy', [x, high / 2, 0], { bevel: 0.06 }).box([2.06, 0.14, 2.4], 'gold', [x, high, 0], { bevel: 0.05 }).slab(star(0.28), 0.08, 'gold', [x, high / 2, 1.18], { bevel: 0.02 });
    load.add(moved(lifted(i < 2 ? thing('chest', colour) : treasure()), [x, high + (i < 2 ? 0.86 : 1.02), 0], 0, 0.62 + i * 0.05));
  }
  return new Group().add(made, load, spilled(60, 2.9, 0.7));
}

/** What comes for free each day: cases of the army with what lies in them. */
export function supplies() {
  const load = new Group();
  const goods: [string, string, number, number, number, number, number][] = [
    ['supply', '#6d7440', -0.9, 0.95, 0, 16, 0.95], ['crate', '#a5672d', 1.9, 0.9, -0.4, -18, 0.8], ['supply', '#3d78a8', 0.6, 2.45, -0.3, -10, 0.74],
    ['book', '#b8402f', -1.8, 2.05, 0.3, 20, 0.5], ['helmet', '#6d7440', 2.1, 2.2, -0.1, -24, 0.52], ['coins', '#f0a828', -2.6, 0.5, 1.5, 0, 0.5], ['battery', '#5fae57', 1.0, 0.62, 1.6, 12, 0.46],
  ];
  for (const [name, colour, x, y, z, turn, size] of goods) load.add(moved(lifted(thing(name, colour)), [x, y, z], turn, size));
  return load;
}

/** A truck with as much gold as it can carry. */
export function goldTruck() {
  const [low] = UNITS.truck().children;
  const bed = new Part('bed', [0.95, 1.0, 0]).box([3.3, 0.34, 2.2], 'main', [0.05, 0.1, 0]).box([3.3, 0.7, 0.12], 'main', [0.05, 0.55, 1.08], { twin: true }).box([0.12, 0.7, 2.2], 'main', [1.68, 0.55, 0]);
  for (const x of [-1.5, -0.5, 0.5, 1.5]) bed.box([0.14, 0.95, 0.2], 'iron', [x, 0.5, 1.12], { twin: true });
  bed.ball(1, 'gold', [0.05, 0.8, 0], [1.5, 1.0, 0.95]);
  for (let i = 0; i < 190; i++) {
    const [far, angle] = [Math.sqrt((i + 0.5) / 190), i * 2.39996];
    const [x, z] = [Math.cos(angle) * far, Math.sin(angle) * far];
    bed.rod(0.27, 0.08, 'y', 'gold', [x * 1.52, 0.82 + Math.sqrt(1 - far * far) * 1.05, z * 0.98], { turn: [z * 60 + Math.sin(i * 5) * 22, 0, -x * 50 + Math.sin(i * 3) * 24], sides: 18 });
  }
  return new Group().add(low, bed, spilled(34, 2.6, 1.3));
}

/** A truck of the mines, full of gems. */
export function gemCart() {
  const tub = new Part('tub', [0, 0.75, 0]).slab([[-1.75, 0], [-2.2, 1.5], [2.2, 1.5], [1.75, 0]], 2.3, 'coat', [0, 0, 0], { bevel: 0.08 }).box([4.6, 0.2, 2.56], 'gold', [0, 1.5, 0], { bevel: 0.06 });
  for (const x of [-1.2, 0, 1.2]) tub.box([0.18, 1.5, 0.12], 'gold', [x, 0.75, 1.2], { twin: true, bevel: 0.03 });
  for (const x of [-1.1, 1.1]) tub.rod(0.52, 0.26, 'z', 'ironDark', [x, -0.22, 1.0], { twin: true, sides: 26 }).rod(0.3, 0.32, 'z', 'gold', [x, -0.22, 1.0], { twin: true, sides: 20 });
  for (let i = 0; i < 70; i++) {
    const [far, angle] = [Math.sqrt((i + 0.5) / 70), i * 2.39996];
    const [x, z] = [Math.cos(angle) * far * 1.85, Math.sin(angle) * far * 0.95];
    tub.put(new OctahedronGeometry(0.34 + ((i * 0.381) % 1) * 0.16, 0), i % 6 ? (i % 2 ? 'q3' : 'sapphire') : (['q4', 'q6', 'q2'] as const)[(i / 6) % 3], [x, 1.6 + Math.sqrt(1 - far * far) * 1.0, z], { turn: [i * 23, i * 70, 14] });
  }
  return new Group().add(tub, spilled(40, 2.3, 0.9));
}

/** A plot of a dig: untouched, dug up, or with the way down. */
export function plot(kind: 'closed' | 'open' | 'portal') {
  const part = new Part('top', [0, 8, 0]).box([2.3, 0.34, 2.3], 'coatDark', [0, -0.2, 0], { bevel: 0.12 });
  const heap = (r: number, x: number, y: number, z: number, seed: number, squash: Vec = [1.2, 0.5, 1.1]) => part.rock(r, 'coat', [x, y, z], seed, squash);
  if (kind === 'closed') {
    part.box([2.16, 0.24, 2.16], 'coat', [0, 0, 0], { bevel: 0.11 }).ball(0.86, 'coat', [0, 0.04, 0], [1, 0.42, 0.92]);
    for (let i = 0; i < 6; i++) heap(0.14 + (i % 3) * 0.05, Math.cos(i * 2.4) * 0.82, 0.14, Math.sin(i * 2.4) * 0.8, i + 2);
    for (const turn of [42, -42]) part.box([1.0, 0.1, 0.24], 'q6', [0, 0.4, 0], { turn: [0, turn, 0], bevel: 0.04 });
  } else {
    for (let i = 0; i < 18; i++) heap(0.24 + (i % 4) * 0.04, Math.cos(i * 0.349) * 0.9, 0.1, Math.sin(i * 0.349) * 0.88, i + 4, [1.2, 0.8, 1.1]);
    part.rod(0.84, 0.05, 'y', kind === 'open' ? 'woodDark' : 'energy', [0, 0.0, 0], { sides: 28 });
    if (kind === 'open') part.rod(0.66, 0.05, 'y', 'soot', [0, 0.02, 0.05], { sides: 28 });
    else {
      part.ring(0.62, 0.07, 'y', 'pearl', [0, 0.06, 0]).ring(0.34, 0.06, 'y', 'pearl', [0, 0.08, 0]);
      for (const x of [-0.24, 0.24]) part.bar([x, 0, -0.1], [x, 1.5, -0.75], 0.07, 'wood');
      for (let i = 0; i < 4; i++) part.bar([-0.26, 0.3 + i * 0.34, -0.24 - i * 0.146], [0.26, 0.3 + i * 0.34, -0.24 - i * 0.146], 0.055, 'wood');
    }
  }
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 52, room: 0.3 } });
}

export function shovel() {
  const part = new Part('top', [0, 8, 0], [0, 0, 24]).rod(0.1, 2.6, 'y', 'wood', [0, 0.5, 0]).rod(0.09, 0.7, 'x', 'wood', [0, 1.85, 0]).rod(0.13, 0.4, 'y', 'iron', [0, -0.85, 0])
    .slab([[-0.52, 0.1], [0.52, 0.1], [0.5, -0.7], [0, -1.25], [-0.5, -0.7]], 0.12, 'silver', [0, -1.05, 0], { bevel: 0.05 });
  return Object.assign(new Group().add(part), { userData: { yaw: 20, pitch: 20, room: 0.7 } });
}

/** A golden carp with red spots, as it leaps: head up, to the left. */
export function carp() {
  const body = new Clay().ball([0, 0, 0], [1.25, 0.56, 0.36]).ball([-0.78, -0.04, 0], [0.52, 0.42, 0.31], { soft: 0.2 }).ball([1.1, 0.02, 0], [0.5, 0.2, 0.14], { soft: 0.3 })
    .tint([0, -0.5, 0], [1.5, 0.42, 0.6], '#fff6e0').tint([-0.35, 0.42, 0.1], [0.5, 0.36, 0.6], '#e8482a').tint([0.55, 0.3, 0.1], [0.42, 0.34, 0.6], '#e8482a').tint([-1.1, 0.16, 0], [0.3, 0.24, 0.6], '#e8482a');
  const part = new Part('top', [0, 8, 0], [0, 0, -52]).clay(body, 0.03, 'shell')
    .slab([[1.25, 0.06], [1.6, 0.5], [2.0, 0.8], [2.36, 0.86], [2.2, 0.5], [2.02, 0.1], [2.16, -0.36], [2.3, -0.78], [1.9, -0.68], [1.55, -0.4], [1.25, -0.06]], 0.07, 'accent', [0, 0, 0], { bevel: 0.03 })
    .slab([[-0.56, 0.44], [-0.42, 0.8], [-0.14, 0.98], [0.2, 0.88], [0.6, 0.78], [0.86, 0.5], [0.84, 0.3]], 0.07, 'accent', [0, 0, 0], { bevel: 0.03 })
    .slab([[0, 0.04], [0.3, -0.36], [0.62, -0.56], [0.74, -0.4], [0.62, -0.14], [0.3, 0.06]], 0.05, 'accent', [-0.42, -0.16, 0.36], { turn: [-28, 0, 0], bevel: 0.02, twin: true })
    .slab([[0.46, -0.4], [0.74, -0.72], [0.96, -0.68], [1.0, -0.3]], 0.06, 'accent', [0, 0, 0], { bevel: 0.02 })
    .ball(0.13, 'pearl', [-0.93, 0.1, 0.27], [1, 1, 0.5], { twin: true }).ball(0.085, 'ironDark', [-0.95, 0.1, 0.33], [1, 1, 0.5], { twin: true }).ring(0.1, 0.04, 'x', 'accent', [-1.28, -0.08, 0]);
  // rays of the fins
  for (const [x, y] of [[2.2, 0.76], [2.06, 0.36], [2.06, -0.3], [2.14, -0.68]]) part.bar([1.36, y * 0.12, 0], [x, y, 0], 0.045, 'q5', false, 0.03);
  for (const [x, y] of [[-0.2, 0.9], [0.14, 0.84], [0.5, 0.74]]) part.bar([x + 0.06, 0.4, 0], [x, y, 0], 0.045, 'q5', false, 0.03);
  return Object.assign(new Group().add(part), { userData: { yaw: 10, pitch: 8, room: 0.5 } });
}

/** What floats on the water at the end of a line. */
export function bobber() {
  const part = new Part('top', [0, 8, 0], [0, 0, 8]).lathe([[0, -1], [0.3, -0.86], [0.56, -0.4], [0.6, 0]], 'y', 'pearl', [0, 0, 0]).lathe([[0.6, 0], [0.54, 0.4], [0.28, 0.8], [0, 0.9]], 'y', 'ruby', [0, 0, 0])
    .ring(0.6, 0.05, 'y', 'gold', [0, 0, 0]).rod(0.09, 1, 'y', 'q5', [0, 1.2, 0]).ball(0.13, 'q7', [0, 1.74, 0]);
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 14, room: 0.3 } });
}

/** Held from the lower right; the line leaves its tip in the upper left. */
export function fishingRod() {
  const part = new Part('top', [0, 8, 0]).bar([2.6, -2.9, 0], [1.5, -1.6, 0], 0.2, 'wood', false, 0.18).bar([1.5, -1.6, 0], [-0.4, 0.9, 0], 0.11, 'ruby', false, 0.08).bar([-0.4, 0.9, 0], [-2.5, 3.1, 0], 0.08, 'gold', false, 0.035)
    .rod(0.42, 0.3, 'z', 'iron', [1.5, -1.05, 0.28]).rod(0.3, 0.34, 'z', 'gold', [1.5, -1.05, 0.28]).bar([1.5, -1.05, 0.5], [1.9, -0.8, 0.5], 0.05, 'iron').ball(0.11, 'ruby', [1.92, -0.78, 0.54]);
  for (const [x, y] of [[1.4, -1.46], [0.5, -0.28], [-0.4, 0.9], [-1.5, 2.05], [-2.46, 3.06]]) part.ring(0.12, 0.035, 'x', 'gold', [x - 0.02, y + 0.12, 0]);
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: 6, room: 0.4 } });
}

/** The works: drawings go into the funnel, and what was built comes out of the lit gate. */
export function works() {
  const made = new Part('top', [0, 8, 0]).box([6.4, 0.5, 2.8], 'ironDark', [0, -2.6, 0]).box([5.2, 3.6, 2.3], 'coat', [0, -0.7, 0], { bevel: 0.24 })
    .box([5.4, 0.28, 2.5], 'gold', [0, 1.0, 0], { bevel: 0.08 }).box([5.4, 0.28, 2.5], 'gold', [0, -2.2, 0], { bevel: 0.08 })
    // the gate: a dark hall, its lit floor, the furnace at its end, and strips that hang in it
    .box([2.5, 2.3, 0.3], 'iron', [0, -1.2, 1.1], { bevel: 0.1 }).box([2.1, 1.95, 0.2], 'soot', [0, -1.3, 1.2], { bevel: 0.03 })
    .slab([[-1.02, 0], [1.02, 0], [0.6, 0.78], [-0.6, 0.78]], 0.04, 'lava', [0, -2.26, 1.31], { bevel: 0 }).box([1.2, 0.56, 0.04], 'lamp', [0, -1.2, 1.31], { bevel: 0 })
    .box([2.5, 0.42, 0.5], 'accent', [0, 0.06, 1.2], { bevel: 0.06 }).rod(0.2, 0.2, 'z', 'lamp', [0, 0.5, 1.16]);
  for (let i = 0; i < 6; i++) made.slab([[-0.14, 0], [0.14, 0], [0.3, -0.34], [0.02, -0.34]], 0.04, 'soot', [-1.05 + i * 0.4, 0.22, 1.46], { bevel: 0 });
  for (let i = 0; i < 5; i++) made.box([0.3, 0.7 + (i % 2) * 0.16, 0.05], 'rubber', [-0.84 + i * 0.42, -0.66, 1.34], { bevel: 0.02 });
  // gauges, pipes and levers
  for (const [x, y, r] of [[-1.95, 0.3, 0.44], [1.95, 0.36, 0.36]]) made.rod(r, 0.2, 'z', 'gold', [x, y, 1.18]).rod(r * 0.8, 0.24, 'z', 'pearl', [x, y, 1.18]).bar([x, y, 1.34], [x + r * 0.5, y + r * 0.4, 1.34], 0.04, 'red');
  for (const side of [-1, 1]) {
    for (const y of [-0.5, -1.0, -1.5]) made.box([0.74, 0.2, 0.14], 'coatDark', [side * 1.95, y, 1.16], { bevel: 0.03 });
  }
  // chimneys, and the funnel with a drawing in it
  for (const [x, high] of [[-1.9, 2.0], [-1.0, 1.5]]) made.rod(0.34, high, 'y', 'iron', [x, 1.1 + high / 2, -0.3], { thin: 0.28 }).ring(0.32, 0.09, 'y', 'red', [x, 1.0 + high, -0.3]).ring(0.34, 0.07, 'y', 'gold', [x, 1.4, -0.3]);
  return Object.assign(new Group().add(
    made.lathe([[0.4, 0], [0.5, 0.3], [1.15, 1.2], [1.24, 1.24], [1.2, 1.34], [1.0, 1.3], [0.3, 0.4]], 'y', 'gold', [1.3, 1.1, 0])
      .rod(0.24, 1.7, 'y', 'energy', [1.2, 2.7, 0], { turn: [0, 0, 14] }).rod(0.3, 0.12, 'y', 'pearl', [0.98, 3.52, 0], { turn: [0, 0, 14] }).ring(0.27, 0.06, 'y', 'red', [1.24, 2.62, 0], { turn: [0, 0, 14] })
      .slab(star(0.5), 0.12, 'gold', [0, 1.62, 0.9], { bevel: 0.05 }),
  ), { userData: { yaw: -14, pitch: 8, room: 0.4 } });
}

/** Turns at the side of the works. */
export function cog() {
  const made = new Part('top', [0, 8, 0]).rod(0.98, 0.4, 'z', 'brass', [0, 0, 0], { sides: 40 }).rod(0.62, 0.46, 'z', 'iron', [0, 0, 0], { sides: 32 }).rod(0.22, 0.56, 'z', 'gold', [0, 0, 0]);
  for (let i = 0; i < 12; i++) {
    const angle = i * 30 * RAD;
    made.box([0.3, 0.32, 0.4], 'brass', [Math.cos(angle) * 1.06, Math.sin(angle) * 1.06, 0], { turn: [0, 0, i * 30], bevel: 0.05 });
    if (i % 2) made.ball(0.1, 'ironDark', [Math.cos(angle) * 0.8, Math.sin(angle) * 0.8, 0.2], [1, 1, 0.4]);
  }
  return Object.assign(new Group().add(made), { userData: { yaw: 0, pitch: 0, room: 0.4 } });
}

/** What was built rides away on it. */
export function belt() {
  const made = new Part('top', [0, 8, 0]).box([16, 0.2, 2.2], 'rubber', [0, 0.4, 0], { bevel: 0.04 }).box([16, 0.5, 0.2], 'accent', [0, 0.24, 1.16], { bevel: 0.04 });
  for (let i = 0; i < 20; i++) {
    made.slab([[-0.16, 0.22], [0.16, 0.22], [0, -0.22], [-0.32, -0.22]], 0.04, 'soot', [-7.6 + i * 0.8, 0.24, 1.28], { bevel: 0 }).box([0.06, 0.03, 2.0], 'iron', [-7.6 + i * 0.8, 0.51, 0], { bevel: 0 });
  }
  return Object.assign(new Group().add(made), { userData: { yaw: 0, pitch: 34, room: 0.4 } });
}
