import { Group } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import type { Paint } from '../paints.ts';
import { UNITS } from '../figures/units.ts';
import { rocks } from '../places/scenery.ts';
import { gate } from './lands.ts';
import { arc, heapOf, lantern, lifted, moved, riceCake, spilled, standing, star } from './things.ts';

// What stands on the pages of offers: each says what its page is about.

/** Bars, money and a door as thick as a wall. */
export function safe() {
  const made = new Part('safe').box([4.2, 4.4, 2.8], 'metalDark', [0, 2.5, 0], { bevel: 0.2 }).box([3.6, 3.8, 0.2], 'gold', [0, 2.5, 1.36], { bevel: 0.06 }).box([3.3, 3.5, 0.24], 'soot', [0, 2.5, 1.4], { bevel: 0.03 })
    .box([3.3, 0.12, 0.9], 'gold', [0, 2.5, 1.2]);
  for (const x of [-1.6, 1.6]) made.box([0.8, 0.34, 2.4], 'ironDark', [x, 0.16, 0]);
  // two floors full of gold
  for (let i = 0; i < 20; i++) made.box([0.72, 0.26, 0.8], 'gold', [-1.2 + (i % 4) * 0.8, 1.0 + Math.floor(i / 4) * 0.29, 1.32], { bevel: 0.06 });
  for (let i = 0; i < 40; i++) made.rod(0.3, 0.1, 'y', 'gold', [-1.2 + (i % 4) * 0.8, 2.64 + Math.floor(i / 4) * 0.105, 1.4], { sides: 18 });
  const door = new Part('door', [2.0, 2.5, 1.5]).box([3.6, 3.9, 0.5], 'metal', [-1.8, 0, 0.2], { bevel: 0.14 }).box([3.0, 3.3, 0.2], 'metalDark', [-1.8, 0, -0.08]).rod(0.9, 0.2, 'z', 'gold', [-1.8, 0, -0.2], { sides: 36 }).rod(0.5, 0.3, 'z', 'metal', [-1.8, 0, -0.24]);
  for (const y of [-1.2, 0, 1.2]) door.rod(0.14, 3.9, 'x', 'gold', [-1.8, y, -0.16]);
  // it opens to the right
  door.rotation.y = Math.PI - 1.05;
  return standing(new Group().add(made, door, spilled(46, 2.7, 0.7)), 6);
}

/** Brings money, and nobody takes it away. */
export function moneyTruck() {
  const [low] = UNITS.truck().children;
  const body = new Part('body', [0.95, 1.0, 0]).box([3.5, 2.5, 2.3], 'main', [0.05, 1.2, 0], { bevel: 0.2 }).box([3.56, 0.3, 2.36], 'gold', [0.05, 0.66, 0], { bevel: 0.05 }).box([3.3, 0.2, 2.1], 'second', [0.05, 2.5, 0], { bevel: 0.08 })
    .rod(0.72, 0.12, 'z', 'gold', [0.05, 1.6, 1.18], { twin: true, sides: 36 }).ring(0.6, 0.07, 'z', 'brass', [0.05, 1.6, 1.24], { twin: true }).slab(star(0.46), 0.1, 'brass', [0.05, 1.6, 1.25], { twin: true, bevel: 0.03 })
    .rod(0.2, 0.26, 'y', 'q5', [-1.2, 2.74, 0.6], { twin: true });
  for (let i = 0; i < 8; i++) for (const y of [0.24, 2.2]) body.ball(0.07, 'silver', [-1.5 + i * 0.45, y, 1.17], [1, 1, 0.6], { twin: true });
  return standing(new Group().add(low, body, heapOf([['chest', '#b3301f', -2.6, 0.7, 2.2, 20, 0.6], ['cash', '#5fae6a', 0.2, 0.4, 2.4, -20, 0.6], ['coins', '#f0a828', 1.8, 0.5, 2.3, 0, 0.6]])), 36);
}

/** A steamer on its piece of the sea. */
export function liner() {
  const sea = new Part('sea').rod(4.4, 0.4, 'y', 'navy', [0, 0.1, 0], { sides: 60 }).ring(4.36, 0.12, 'y', 'pearl', [0, 0.3, 0]);
  for (let i = 0; i < 18; i++) sea.ball(0.36, 'pearl', [-3.5 + i * 0.42, 0.3, 1.0 + Math.sin((i / 17) * Math.PI) * 0.35], [1.3, 0.5, 0.7], { twin: true });
  const hull: Points = [[-4.1, 2.3], [-3.3, 0.2], [3.0, 0.2], [3.7, 2.0], [2.6, 1.7], [-2.4, 1.7]];
  const ship = new Part('ship').slab(hull, 1.9, 'coat', [0, 0, 0], { bevel: 0.2 }).box([6.0, 0.16, 2.36], 'gold', [0.1, 1.5, 0], { bevel: 0.05 })
    .box([4.4, 0.8, 1.7], 'fur', [0.4, 2.1, 0]).box([3.6, 0.7, 1.4], 'fur', [0.6, 2.9, 0]).box([1.2, 0.7, 1.5], 'fur', [-0.7, 3.5, 0]).box([0.1, 0.36, 1.3], 'glass', [-1.32, 3.6, 0]).box([1.0, 0.3, 0.06], 'glass', [-0.7, 3.6, 0.76])
    .rod(0.06, 1.8, 'y', 'gold', [-2.6, 2.6, 0]).bar([-2.6, 3.5, 0], [-0.7, 4.0, 0], 0.03, 'gold');
  for (const x of [0.5, 1.7]) ship.rod(0.42, 1.7, 'y', 'coat', [x, 4.0, 0], { turn: [0, 0, -8] }).rod(0.44, 0.36, 'y', 'soot', [x + 0.12, 4.72, 0], { turn: [0, 0, -8] }).rod(0.44, 0.2, 'y', 'gold', [x + 0.04, 4.2, 0], { turn: [0, 0, -8] });
  for (let i = 0; i < 7; i++) ship.rod(0.15, 0.08, 'z', 'lamp', [-1.5 + i * 0.62, 2.15, 0.86]).rod(0.14, 0.08, 'z', 'glass', [-2.2 + i * 0.7, 0.95, 1.14]);
  for (let i = 0; i < 5; i++) ship.box([0.3, 0.3, 0.06], 'lamp', [-0.4 + i * 0.56, 2.95, 0.72]);
  return standing(new Group().add(sea, ship, heapOf([['gift', '#2a72b8', -2.0, 2.2, 0.3, 14, 0.34], ['gift', '#7a46b8', 3.0, 2.2, 0.2, -10, 0.34]])), 30);
}

/** The festival begins behind it. */
export function lanternGate() {
  const made = gate();
  for (const x of [-3.2, 0, 3.2]) {
    made.bar([x, 4.2, 0.3], [x, 3.6, 0.3], 0.04, 'gold');
    lantern(made, [x, x ? 3.2 : 3.0, 0.3], x ? 0.52 : 0.72);
  }
  made.box([11, 0.3, 3.4], 'concrete', [0, 0, 0]).box([10, 0.3, 2.6], 'plaster', [0, 0.24, 0]);
  return standing(new Group().add(made, heapOf([['gift', '#2a72b8', -3.2, 1.1, 1.1, 18, 0.62], ['gift', '#2f8a4a', 3.1, 1.1, 1.1, -16, 0.62], ['chest', '#7a46b8', 0, 1.1, 0.9, 0, 0.7]])), -16);
}

/** Time runs, and what it brings lies about. */
export const hourglass = () => standing(new Group().add(
  new Part('stage').rod(2.9, 0.4, 'y', 'coatDark', [0, 0.2, 0], { sides: 52 }).ring(2.86, 0.1, 'y', 'gold', [0, 0.4, 0]),
  heapOf([['hourglass', '#d98a2c', 0, 3.2, 0, 0, 1.9], ['gift', '#2a72b8', -1.9, 1.0, 1.1, 20, 0.5], ['chest', '#b3301f', 1.8, 1.0, 1.0, -18, 0.56]]),
));

/** Cards with a silver field, one of them scratched open. */
export function scratchCards() {
  const made = new Group();
  for (const [i, paint] of (['q3', 'q4', 'q6'] as Paint[]).entries()) {
    const card = new Part(`card${i}`, [i * 1.5 - 1.6, 2.7, i * 0.5], [-8, 0, 18 - i * 17]).box([2.9, 4.3, 0.16], 'gold', [0, 0, 0], { bevel: 0.06 }).box([2.7, 4.1, 0.2], paint, [0, 0, 0], { bevel: 0.05 })
      .slab(star(0.62), 0.1, 'gold', [0, 1.2, 0.12], { bevel: 0.03 }).box([2.3, 1.9, 0.08], i === 2 ? 'pearl' : 'iron', [0, -0.7, 0.1], { bevel: 0.02 });
    if (i === 2) for (const [x, y, prize] of [[-0.7, -0.3, 'q5'], [0, -0.3, 'q3'], [0.7, -0.3, 'q5'], [-0.7, -1.1, 'q2'], [0, -1.1, 'q5']] as const) card.rod(0.28, 0.1, 'z', prize, [x, y, 0.16]);
    if (i === 2) for (let j = 0; j < 6; j++) card.box([0.5, 0.12, 0.08], 'iron', [0.62 + (j % 2) * 0.14, -0.84 - j * 0.14, 0.17], { turn: [0, 0, 24], bevel: 0.02 });
    made.add(card);
  }
  return standing(made.add(heapOf([['coin', '#f0a828', 2.6, 1.0, 1.9, 0, 0.9], ['coins', '#f0a828', -2.4, 0.5, 1.6, 0, 0.6]])), -8);
}

/** Comes once a week, with all wagons full. */
export function train() {
  const made = new Part('train').rod(1.0, 4.0, 'x', 'coat', [-0.9, 2.2, 0], { sides: 36 }).rod(1.06, 0.3, 'x', 'ironDark', [-3.0, 2.2, 0], { sides: 36 }).rod(0.8, 0.36, 'x', 'metalDark', [-3.1, 2.2, 0]).slab(star(0.5), 0.1, 'gold', [-3.32, 2.2, 0], { turn: [0, 90, 0], bevel: 0.03 })
    .lathe([[0.3, 0], [0.34, 0.9], [0.62, 1.5], [0.5, 1.6], [0, 1.5]], 'y', 'ironDark', [-2.3, 3.0, 0]).ring(0.6, 0.08, 'y', 'gold', [-2.3, 4.5, 0]).ball(0.46, 'gold', [-0.8, 3.25, 0])
    .box([1.9, 2.9, 2.3], 'coat', [1.9, 2.5, 0], { bevel: 0.1 }).box([2.4, 0.24, 2.8], 'ironDark', [1.9, 4.05, 0], { bevel: 0.1 }).box([0.9, 0.9, 0.1], 'lamp', [1.9, 3.1, 1.14], { bevel: 0.02 }).box([6.2, 0.4, 2.1], 'ironDark', [-0.2, 1.1, 0])
    .slab([[-3.2, 1.2], [-4.2, 0.25], [-3.2, 0.25]], 2.1, 'q6', [0, 0, 0], { bevel: 0.05 }).ball(0.3, 'lamp', [-3.2, 3.45, 0]).rod(0.34, 0.3, 'x', 'gold', [-3.05, 3.45, 0]);
  for (const x of [-1.9, -0.3, 1.3]) made.wheel(0.78, 0.3, [x, 0.8, 1.0], 'coat').wheel(0.78, 0.3, [x, 0.8, -1.0], 'coat');
  for (const x of [-2.2, -0.9, 0.4]) made.ring(1.02, 0.07, 'x', 'gold', [x, 2.2, 0]);
  made.bar([-2.0, 0.7, 1.3], [1.4, 0.7, 1.3], 0.1, 'gold');
  // the wagon behind
  made.box([3.4, 0.4, 2.2], 'ironDark', [5.0, 1.0, 0]).box([3.4, 0.9, 0.14], 'wood', [5.0, 1.6, 1.05], { twin: true });
  for (const x of [4.1, 5.9]) made.wheel(0.56, 0.3, [x, 0.58, 1.0], 'coat');
  for (const z of [-0.9, 0.9]) made.box([11, 0.2, 0.2], 'silver', [1.4, -0.08, z]);
  for (let i = 0; i < 12; i++) made.box([0.4, 0.14, 3.2], 'woodDark', [-3.8 + i * 0.95, -0.22, 0]);
  return standing(new Group().add(made, heapOf([['gift', '#2a72b8', 4.2, 2.2, 0.2, 14, 0.6], ['gift', '#2f8a4a', 5.6, 2.2, 0.2, -12, 0.6], ['gift', '#f0ead8', 4.9, 3.4, 0.1, 30, 0.5]])), 48);
}

/** Two servers have become one, and each drives the other. */
export function gears() {
  const made = new Part('gears').rod(3.2, 0.4, 'y', 'coatDark', [0, 0.2, 0], { sides: 52 }).ring(3.16, 0.1, 'y', 'gold', [0, 0.4, 0]);
  for (const [x, y, r, teeth, paint] of [[-1.15, 2.55, 1.65, 12, 'navy'], [1.6, 3.75, 1.1, 8, 'pumpkin']] as const) {
    made.rod(r, 0.7, 'z', paint, [x, y, 0], { sides: 44 }).ring(r * 0.78, 0.09, 'z', 'gold', [x, y, 0.36]).rod(r * 0.5, 0.86, 'z', 'gold', [x, y, 0], { sides: 30 }).slab(star(r * 0.36), 0.12, 'brass', [x, y, 0.46], { bevel: 0.03 });
    for (let i = 0; i < teeth; i++) {
      const angle = ((i + 0.5) * Math.PI * 2) / teeth;
      made.box([0.5, 0.44, 0.7], paint, [x + Math.cos(angle) * (r + 0.14), y + Math.sin(angle) * (r + 0.14), 0], { turn: [0, 0, (angle * 180) / Math.PI], bevel: 0.07 });
    }
  }
  made.bar([1.6, 0.4, -0.5], [1.6, 3.75, -0.5], 0.2, 'ironDark').bar([-1.15, 0.4, -0.5], [-1.15, 2.5, -0.5], 0.2, 'ironDark');
  return standing(new Group().add(made, heapOf([['gift', '#2f8a4a', -2.0, 1.0, 1.6, 18, 0.5], ['chest', '#7a46b8', 1.6, 1.1, 1.2, -16, 0.7]])), -14);
}

/** What somebody carries who has come home. */
export function kitbag() {
  const made = new Part('bag').lathe([[0, 0], [1.15, 0], [1.42, 0.3], [1.56, 1.0], [1.56, 1.9], [1.46, 2.7], [1.2, 3.3], [0.8, 3.7], [0.42, 3.9], [0.36, 4.05], [0.6, 4.4], [0.74, 4.6], [0, 4.4]], 'y', 'coat', [0, 0, 0]).ring(0.4, 0.12, 'y', 'gold', [0, 4.0, 0])
    .box([1.3, 1.1, 0.4], 'coatDark', [0, 1.9, 1.5], { bevel: 0.1 }).slab(star(0.42), 0.1, 'gold', [0, 1.9, 1.74], { bevel: 0.03 }).bar([-1.4, 0.4, 0.5], [-1.3, 3.6, 0.5], 0.12, 'woodDark');
  return standing(new Group().add(made, heapOf([['helmet', '#4f6a3a', 2.3, 0.9, 0.9, 10, 0.9], ['boots', '#6a4428', -2.3, 0.9, 1.0, 16, 0.86], ['medal', '#ffc838', 0.9, 0.9, 2.2, 0, 0.6], ['gift', '#b3301f', -0.7, 0.6, 2.3, 20, 0.4]])), -12);
}

/** A piece with a knob above and at its right, and a bay at the other two sides. */
const jigsaw: Points = [[-1, -1], [-0.3, -1], ...arc(0.34, 210, -30, 8).map(([x, y]): [number, number] => [x, y - 0.84]), [0.3, -1], [1, -1],
  [1, -0.3], ...arc(0.34, -120, 120, 8).map(([x, y]): [number, number] => [x + 1.16, y]), [1, 0.3], [1, 1],
  [0.3, 1], ...arc(0.34, -60, 240, 10).map(([x, y]): [number, number] => [x, y + 1.28]), [-0.3, 1], [-1, 1], [-1, 0.3], ...arc(0.34, 120, -120, 8).map(([x, y]): [number, number] => [x - 0.84, y]), [-1, -0.3]];
export function puzzle() {
  const made = new Part('puzzle').box([5.4, 0.5, 2.0], 'wood', [0, 0.25, 0]).box([5.6, 0.14, 2.2], 'gold', [0, 0.5, 0]);
  for (const [x, y, z, paint, turn] of [[-1, 1.6, 0, 'q5', 0], [1.03, 1.6, 0, 'q3', 0], [-1, 3.63, 0, 'q2', 0], [1.5, 4.3, 0.5, 'q6', -16]] as const) {
    made.slab(jigsaw, 0.5, paint, [x, y, z], { turn: [0, 0, turn], bevel: 0.07 }).slab(star(0.42), 0.1, 'gold', [x, y, z + 0.32], { turn: [0, 0, turn], bevel: 0.03 });
  }
  return standing(new Group().add(made, heapOf([['gift', '#7a46b8', -2.3, 0.7, 1.8, 18, 0.5], ['chest', '#2a72b8', 2.3, 0.8, 1.7, -16, 0.56]])), -20);
}

/** A leaf for each day; those with a tick have brought something. */
export function calendar() {
  const made = new Part('calendar').slab([[-1.2, 0], [0, 4.9], [1.2, 0]], 4.8, 'woodDark', [0, 0, 0], { turn: [0, 90, 0], bevel: 0.06 });
  const leaf = new Part('leaf', [0, 2.5, 0.86], [-13.8, 0, 0]).box([4.6, 4.7, 0.2], 'paper', [0, 0, 0], { bevel: 0.06 }).box([4.7, 1.1, 0.26], 'q6', [0, 1.85, 0], { bevel: 0.06 }).slab(star(0.4), 0.1, 'gold', [0, 1.8, 0.18], { bevel: 0.03 });
  for (let i = 0; i < 12; i++) {
    const [x, y] = [-1.62 + (i % 4) * 1.08, 0.72 - Math.floor(i / 4) * 1.08];
    leaf.box([0.92, 0.92, 0.1], i < 6 ? 'q5' : 'canvas', [x, y, 0.12], { bevel: 0.05 });
    if (i < 6) leaf.bar([x - 0.26, y, 0.24], [x - 0.06, y - 0.22, 0.24], 0.07, 'pearl').bar([x - 0.06, y - 0.22, 0.24], [x + 0.3, y + 0.26, 0.24], 0.07, 'pearl');
  }
  for (let i = 0; i < 6; i++) made.ring(0.3, 0.07, 'x', 'silver', [-1.9 + i * 0.76, 4.85, 0]);
  return standing(new Group().add(made, leaf, heapOf([['gift', '#2a72b8', -2.5, 0.7, 2.2, 18, 0.54], ['chest', '#f0a828', 2.4, 0.8, 2.1, -16, 0.6]])), -16);
}

/** Who has passed a level plants the flag there. */
export function summit() {
  const made = new Part('rock');
  for (const [r, x, y, z, seed] of [[2.3, 0, 0.9, 0, 3], [1.6, -1.9, 0.5, 0.7, 8], [1.7, 1.9, 0.5, 0.4, 13], [1.5, 0.2, 2.3, -0.3, 21]] as const) made.rock(r, 'stone', [x, y, z], seed, [1.1, 0.9, 1]);
  made.rod(0.1, 4.6, 'y', 'gold', [-0.7, 5.3, -0.2]).ball(0.2, 'gold', [-0.7, 7.7, -0.2]).slab([[0, 0], [0.9, 0.16], [1.9, -0.1], [2.9, 0.1], [2.5, -0.8], [2.9, -1.7], [1.9, -1.9], [0.9, -1.65], [0, -1.8]], 0.12, 'q3', [-0.62, 7.3, -0.2], { bevel: 0.03 }).slab(star(0.56), 0.2, 'gold', [0.5, 6.4, -0.14], { bevel: 0.03 });
  return standing(new Group().add(made, moved(rocks(5, 0.7), [-2.9, 0, 1.9]), heapOf([['chest', '#f0a828', 1.5, 2.25, 1.0, -18, 0.72], ['trophy', '#ffc838', -1.4, 2.3, 0.9, 10, 0.6], ['gift', '#2a72b8', 0.2, 0.7, 2.6, 14, 0.5]])), -12);
}

/** Rice in leaves, as boats bring it. */
export const riceCakes = () => {
  const tray = new Part('tray').rod(3.1, 0.5, 'y', 'straw', [0, 0.25, 0], { sides: 52 }).ring(3.1, 0.16, 'y', 'wood', [0, 0.5, 0]).rod(2.9, 0.1, 'y', 'leaves', [0, 0.5, 0], { sides: 52 });
  const cake = ([x, y, z]: Vec, turn: number, size: number) => moved(lifted(riceCake()), [x, y, z], turn, size);
  return standing(new Group().add(tray, cake([-1.5, 1.9, -0.9], 44, 0.8), cake([1.6, 1.7, -0.8], -40, 0.7), cake([0.1, 1.9, 0.9], 8, 0.98)), -6);
};

/** Rings up what was paid, and gives more than change. */
export function till() {
  const made = new Part('till').box([5.0, 1.3, 3.2], 'coat', [0, 0.75, 0], { bevel: 0.16 }).box([5.1, 0.16, 3.3], 'gold', [0, 1.42, 0], { bevel: 0.05 }).slab([[-1.5, 1.4], [-1.5, 4.0], [-0.4, 4.3], [1.2, 1.4]], 4.4, 'coat', [0, 0, 0], { turn: [0, -90, 0], bevel: 0.14 })
    .box([3.4, 1.3, 0.5], 'gold', [0, 4.6, -0.7], { bevel: 0.1 }).box([3.0, 0.9, 0.56], 'soot', [0, 4.6, -0.68], { bevel: 0.04 }).slab(star(0.36), 0.1, 'lamp', [0, 4.6, -0.36], { bevel: 0.02 }).slab(star(0.3), 0.1, 'lamp', [-0.9, 4.6, -0.36], { bevel: 0.02 }).slab(star(0.3), 0.1, 'lamp', [0.9, 4.6, -0.36], { bevel: 0.02 });
  for (let row = 0; row < 3; row++) for (let i = 0; i < 5; i++) made.rod(0.26, 0.3, 'y', i === 4 ? 'q6' : 'pearl', [-1.5 + i * 0.75, 3.7 - row * 0.72, 0.06 + row * 0.44], { turn: [48, 0, 0], sides: 20 });
  made.box([4.2, 0.8, 2.4], 'woodDark', [0, 0.7, 2.4], { bevel: 0.06 }).box([4.4, 1.0, 0.2], 'gold', [0, 0.72, 3.6], { bevel: 0.06 });
  for (let i = 0; i < 5; i++) for (let j = 0; j < 3; j++) made.rod(0.34, 0.16, 'y', 'gold', [-1.6 + i * 0.8, 1.14 + (i % 2) * 0.1, 1.8 + j * 0.66], { sides: 20 });
  return standing(new Group().add(made, heapOf([['gift', '#2a72b8', -3.2, 0.8, 2.0, 18, 0.6], ['chest', '#7a46b8', 3.3, 0.8, 1.8, -16, 0.62]])), -24);
}

/** What both servers had in store, in one box. */
export function container() {
  const made = new Part('container').box([6.6, 0.3, 3.4], 'ironDark', [0, 0.2, 0]).box([6.6, 3.4, 0.2], 'coat', [0, 2.0, -1.6]).box([6.6, 0.2, 3.4], 'coat', [0, 3.7, 0], { bevel: 0.05 }).box([0.2, 3.4, 3.4], 'coat', [3.2, 2.0, 0]).box([0.2, 3.4, 3.4], 'coat', [-3.2, 2.0, 0]);
  for (let i = 0; i < 13; i++) made.box([0.2, 0.1, 3.3], 'coatDark', [-3.0 + i * 0.5, 3.84, 0]);
  for (const x of [-3.2, 3.2]) {
    made.box([0.3, 3.6, 0.3], 'gold', [x, 2.0, 1.6], { bevel: 0.05 });
    const door = new Part('door', [x, 2.0, 1.7]).box([3.0, 3.3, 0.2], 'coat', [x < 0 ? 1.5 : -1.5, 0, 0], { bevel: 0.05 });
    for (let i = 0; i < 5; i++) door.box([0.16, 3.1, 0.3], 'coatDark', [(x < 0 ? 1 : -1) * (0.4 + i * 0.55), 0, 0]);
    door.rotation.y = x < 0 ? -2.2 : 2.2;
    made.add(door);
  }
  return standing(new Group().add(made, heapOf([
    ['chest', '#b3301f', -1.9, 1.2, 0.4, 10, 0.9], ['chest', '#2a72b8', 0.1, 1.2, 0.3, -6, 0.9], ['crate', '#a5672d', 2.0, 1.2, 0.3, 8, 0.9], ['gift', '#2f8a4a', -1.2, 2.6, 0.1, 20, 0.6], ['gift', '#7a46b8', 1.0, 2.6, 0.1, -14, 0.6],
    ['gift', '#f0ead8', -0.9, 0.7, 2.5, 16, 0.5], ['coins', '#f0a828', 0.9, 0.5, 2.6, 0, 0.6],
  ])), -16);
}

/** One present as large as a holiday; what didn't fit in stands around it. */
export const present = () => standing(new Group().add(
  new Part('stage').rod(3.2, 0.3, 'y', 'coatDark', [0, 0.15, 0], { sides: 52 }).ring(3.16, 0.1, 'y', 'gold', [0, 0.3, 0]),
  heapOf([['gift', '#c8322a', 0, 2.9, -0.2, 14, 1.75], ['gift', '#2a72b8', -2.2, 1.0, 1.5, 22, 0.5], ['gift', '#2f8a4a', 2.2, 1.0, 1.4, -18, 0.5], ['chest', '#f0a828', 0.5, 0.9, 2.4, -8, 0.5]]),
), -8);

/** Keeps what comes back, and wears a helmet so that nobody breaks it. */
export function moneyPig() {
  const made = new Part('pig').ball(2.1, 'coat', [0, 2.9, 0], [1.24, 1, 1.04]).ball(1.3, 'coat', [-2.1, 3.3, 0]).rod(0.62, 0.7, 'x', 'coat', [-3.4, 3.0, 0], { sides: 30 }).rod(0.66, 0.16, 'x', 'coatDark', [-3.74, 3.0, 0], { sides: 30 })
    .ball(0.15, 'soot', [-3.8, 3.0, 0.26], [0.5, 1.3, 1], { twin: true }).ball(0.3, 'pearl', [-3.02, 3.66, 0.76], [0.8, 1.1, 0.8], { twin: true }).ball(0.17, 'soot', [-3.2, 3.66, 0.86], [0.8, 1.1, 0.8], { twin: true })
    .lathe([[0, 1.55], [0.7, 1.42], [1.26, 0.9], [1.44, 0.2], [1.7, 0.02], [1.7, -0.12], [0, -0.12]], 'y', 'shell', [-1.8, 4.28, 0], { turn: [0, 0, -10] })
    .box([1.5, 0.1, 0.4], 'soot', [0.6, 4.96, 0], { turn: [0, 0, -8] }).rod(0.86, 0.2, 'z', 'gold', [0.6, 5.4, 0], { sides: 36 }).slab(star(0.5), 0.26, 'brass', [0.6, 5.46, 0], { bevel: 0.03 }).ring(0.36, 0.1, 'x', 'coat', [2.8, 3.3, 0]);
  for (const x of [-1.3, 1.3]) made.rod(0.56, 1.5, 'y', 'coat', [x, 0.9, 0.95], { twin: true }).rod(0.6, 0.3, 'y', 'coatDark', [x, 0.2, 0.95], { twin: true });
  return standing(new Group().add(made, spilled(54, 3.0, 0.6)), 32);
}

/** One stone so large that it is shown behind ropes. */
export function showpiece() {
  const made = new Part('plinth').rod(2.3, 1.5, 'y', 'coat', [0, 0.75, 0], { sides: 52 }).ring(2.3, 0.13, 'y', 'gold', [0, 1.5, 0]).ring(2.34, 0.16, 'y', 'gold', [0, 0.1, 0]).slab(star(0.56), 0.2, 'gold', [0, 0.8, 2.3], { bevel: 0.04 })
    .ball(1.9, 'fur', [0, 1.75, 0], [1, 0.3, 1]).rod(3.7, 0.2, 'y', 'coatDark', [0, -0.1, 0], { sides: 60 }).ring(3.7, 0.1, 'y', 'gold', [0, 0, 0]);
  const posts = Array.from({ length: 6 }, (_, i): Vec => [Math.cos(i * 1.0472 + 0.52) * 3.2, 0, Math.sin(i * 1.0472 + 0.52) * 3.2]);
  for (const [i, [x, , z]] of posts.entries()) {
    made.rod(0.3, 0.14, 'y', 'gold', [x, 0.06, z]).rod(0.1, 1.7, 'y', 'gold', [x, 0.9, z]).ball(0.2, 'gold', [x, 1.84, z]);
    // the way in is open
    if (i === 1) continue;
    const [toX, , toZ] = posts[(i + 1) % posts.length];
    const rope = (share: number): Vec => [x + (toX - x) * share, 1.6 - Math.sin(share * Math.PI) * 0.5, z + (toZ - z) * share];
    for (let piece = 0; piece < 8; piece++) made.bar(rope(piece / 8), rope((piece + 1) / 8), 0.09, 'ruby');
  }
  return standing(new Group().add(made, heapOf([['gem', '#4db2ff', 0, 4.1, 0, 0, 2.1]])), 0);
}

/** What a season is for: the medal on its stand. */
export const medalStand = () => standing(new Group().add(
  new Part('stand').rod(2.9, 0.3, 'y', 'coatDark', [0, 0.15, 0], { sides: 52 }).ring(2.86, 0.1, 'y', 'gold', [0, 0.3, 0]).rod(1.9, 1.3, 'y', 'coat', [0, 0.9, 0], { sides: 52 }).ring(1.9, 0.12, 'y', 'gold', [0, 1.55, 0]).slab(star(0.46), 0.16, 'gold', [0, 0.95, 1.9], { bevel: 0.04 }),
  heapOf([['medal', '#c8322a', 0, 4.2, 0, 0, 1.6], ['medal', '#c8d0d8', -2.2, 1.1, 1.3, 14, 0.6], ['medal', '#c8814a', 2.2, 1.1, 1.3, -14, 0.6]]),
), -10);

/** Two parcels a day, free of charge. */
export const rations = () => standing(new Group().add(
  new Part('pallet').box([6.4, 0.2, 4.2], 'wood', [0, 0.5, 0], { bevel: 0.05 }).box([6.4, 0.36, 0.5], 'woodDark', [0, 0.2, 1.7], { twin: true }).box([6.4, 0.36, 0.5], 'woodDark', [0, 0.2, 0]),
  heapOf([['supply', '#6d7440', -1.5, 2.1, -0.4, 16, 1.1], ['supply', '#2f6a96', 1.6, 2.1, -0.4, -14, 1.1], ['gift', '#f0ead8', 0, 4.0, -0.4, 16, 0.66], ['medkit', '#d8433b', -0.9, 1.2, 1.7, 12, 0.5], ['bottle', '#5fae57', 0.9, 1.3, 1.7, 0, 0.5]]),
), -14);
