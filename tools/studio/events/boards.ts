import * as THREE from 'three';
import { Part } from '../Part.ts';
import { dress, dust, snowfall, wearSkin } from '../paints.ts';
import { cloud, colour, step, terrain } from '../places/battlefields.ts';
import { develop, film } from '../places/landStudio.ts';
import { thing } from '../places/rooms.ts';
import { barrels, crates, fern, palm, random, rocks } from '../places/scenery.ts';

// What games lie on: the island under a ring of cells, and a table seen from above.

const [WIDTH, HEIGHT, SCALE] = [720, 1000, 9.2];
/** Tablets show so much of the sea. */
const WIDE = 1040;
const BEACH = 1000;
/** Half a cell, across and down. */
const CELL = [67, 33];

/** Middles of the yards that the ring encloses. */
export const YARDS = [[360, 454], [360, 585], [360, 716]];

const ship = (long: number) => new Part('ship').slab([[-long / 2 - 1, 1.7], [-long / 2 + 0.3, -0.4], [long / 2, -0.4], [long / 2 + 0.2, 1.4]], long * 0.28, 'ruby', [0, 0, 0], { bevel: 0.2 }).box([long * 0.96, 0.16, long * 0.26], 'white', [0, 1.45, 0])
  .box([long * 0.2, 1.8, long * 0.2], 'white', [long * 0.3, 2.3, 0]).box([long * 0.22, 0.3, long * 0.22], 'navy', [long * 0.3, 3.3, 0]).rod(0.3, 1.2, 'y', 'accent', [long * 0.34, 4, 0])
  .box([1.9, 1.1, 1.5], 'q3', [-long * 0.22, 2, 0]).box([1.9, 1.1, 1.5], 'q5', [0, 2, 0]).box([1.9, 1.1, 1.5], 'q2', [-long * 0.11, 3.1, 0]);
const lighthouse = () => {
  const made = new Part('lighthouse').rod(1.7, 1, 'y', 'stone', [0, 0.4, 0]).rod(0.9, 1.2, 'y', 'lamp', [0, 10, 0]).lathe([[1.3, 0], [0.6, 0.8], [0, 1.5]], 'y', 'ruby', [0, 10.5, 0]).rod(1.3, 0.2, 'y', 'ironDark', [0, 9.3, 0]);
  for (let i = 0; i < 5; i++) made.rod(1.35 - i * 0.1, 1.8, 'y', i % 2 ? 'ruby' : 'white', [0, 1.4 + i * 1.75, 0]);
  return made;
};

/** `cells` are the upper left corners of the ring's cells on a phone. */
export function island(cells: readonly [number, number][], samples: number, draft: number) {
  const middle = [WIDTH / 2, HEIGHT / 2];
  const toLand = (x: number, y: number): [number, number] => [(x - middle[0]) / SCALE, (y - middle[1]) / (SCALE * 0.5)];
  const feet = cells.map(([x, y]) => toLand(x + CELL[0], y + CELL[1]));
  const yards = YARDS.map(([x, y]) => toLand(x, y));
  // in cells, from the nearest one's middle
  const off = (x: number, z: number) => Math.min(...feet.map(([a, b]) => Math.abs(x - a) / (CELL[0] / SCALE) + Math.abs(z - b) / (CELL[1] / SCALE / 0.5)));
  const period = 130;
  const inner = (x: number, z: number) => Math.min(...yards.map(([a, b]) => Math.abs(x - a) / (CELL[0] / SCALE) + Math.abs(z - b) / (CELL[1] / SCALE / 0.5)));
  const shore = (x: number, z: number) => Math.min(off(x, z), inner(x, z) - 1) - 1.35 - cloud(x / period + 0.5, z / 200 + 0.5, 14, 4, 3) * 1.5;
  const height = (x: number, z: number) => {
    const far = shore(x, z);
    return far > 0 ? -0.5 - step(0, 0.5, far) * 0.8 + cloud(x / period + 0.5, z / 200 + 0.5, 60, 9, 2) * 0.5 : 0.2 + step(0, -0.4, far) * 0.5 + cloud(x / period + 0.5, z / 200 + 0.5, 40, 2, 3) * 0.6 * step(1, 1.5, off(x, z));
  };
  const ground = terrain({
    height,
    paint(x, z, slope, into) {
      const far = shore(x, z);
      const [u, v] = [x / period + 0.5, z / 200 + 0.5];
      if (far > 0) {
        into.set('#45cdbb').lerp(colour('#1d93ae'), step(0.1, 1.1, far)).lerp(colour('#12608e'), step(0.9, 3.2, far));
        into.lerp(colour('#e8fbf4'), 0.75 * step(0.13, 0.03, Math.abs(far - 0.08 - 0.1 * cloud(u, v, 50, 3, 2))) + 0.2 * step(0.62, 0.74, cloud(u * 0.6, v * 3, 40, 8, 3)));
      } else {
        into.set('#f0d69a').lerp(colour('#7fa03e'), step(-0.16, -0.5, far + (cloud(u, v, 40, 31, 3) - 0.5) * 0.5)).lerp(colour('#56782c'), 0.7 * step(0.5, 0.68, cloud(u, v, 30, 12, 3)) * step(-0.3, -0.6, far));
        into.multiplyScalar(0.9 + 0.2 * cloud(u, v, 70, 41, 2));
        into.lerp(colour('#b99a68'), 0.8 * step(1.22, 1.02, off(x, z)));
      }
      into.multiplyScalar(1 - 0.1 * step(0.5, 1, slope));
    },
  }, period, -115, 115, Math.round(460 * draft), Math.round(760 * draft));
  wearSkin({ dust: '#d8c08a', leaves: '#5c8a30' });
  dress('own');
  dust.value.set('#d8c08a');
  snowfall.value = 0;
  const land = new THREE.Group().add(ground);
  const put = (made: THREE.Object3D, x: number, y: number, turn = 0, scale = 1, sea = false) => {
    const [a, b] = toLand(x, y);
    made.traverse((part) => part instanceof Part && part.merge());
    made.position.set(a, sea ? -0.6 : height(a, b), b);
    made.rotation.y = (turn * Math.PI) / 180;
    made.scale.setScalar(scale);
    land.add(made);
  };
  let planted = 0;
  for (let i = 0; i < 900 && planted < 70; i++) {
    const [px, py] = [random(i) * WIDTH, 120 + random(i + 77) * 860];
    const [a, b] = toLand(px, py);
    if (off(a, b) < 1.2 || inner(a, b) < 2 || shore(a, b) > -0.2) continue;
    planted++;
    if (i % 3) put(palm(i + 2, 5.4 + random(i) * 2), px, py, i * 50); else if (i % 2) put(rocks(i, 0.8), px, py, i * 33); else put(fern(i, 1.3), px, py, i * 20);
  }
  put(ship(11), 112, 846, 38, 1.1, true); put(ship(9), 60, 540, 215, 1, true); put(ship(8), 672, 640, 40, 0.9, true);
  put(lighthouse(), 84, 372, 0, 1, true); put(rocks(4, 2.2), 78, 376, 0, 1, true);
  put(ship(12), 806, 800, 214, 1.1, true); put(ship(9), -96, 690, 30, 1, true); put(rocks(5, 2.4), 800, 330, 0, 1, true); put(rocks(8, 1.8), -84, 440, 0, 1, true);
  put(rocks(7, 1.6), 668, 470, 0, 1, true); put(rocks(9, 1.3), 40, 742, 0, 1, true);
  dress('own');
  const [w, h] = [Math.round(WIDE * draft), Math.round(HEIGHT * draft)];
  const taken = film(land, { width: w, height: h, scale: SCALE * draft, pitch: 30, origin: [w / 2, h / 2], samples, sun: [-0.8, 0.62, 0.34], sunColour: '#ffdca4', sunPower: 4.8, skyColour: '#b4d2f0', skyPower: 1.8, reach: 100 });
  wearSkin({});
  return develop(taken, w, h, {
    bright: 1.05,
    grade: (rgb, x, y) => {
      const edge = step(0.2, 0, y / h) * 0.5 + step(0.8, 1, y / h) * 0.7;
      for (let i = 0; i < 3; i++) rgb[i] *= 1 - edge;
    },
  });
}

/** Wood with a cloth on it, a lamp above, and what soldiers leave at the edges. */
export function table(samples: number, draft: number) {
  const [width, height] = [720, 1280];
  wearSkin({ coat: '#2c5a48', coatDark: '#1f4436' });
  dress('own');
  dust.value.set('#5a4a3c');
  snowfall.value = 0;
  const land = new THREE.Group();
  const set = new Part('set');
  for (let i = -6; i <= 6; i++) set.box([0.98, 0.3, 18], i % 3 ? 'wood' : 'bark', [i, -0.2, 0], { bevel: 0.03 });
  set.box([7.3, 0.1, 8.6], 'gold', [0, 0.02, -0.1], { bevel: 0.04 }).box([7.16, 0.12, 8.46], 'coatDark', [0, 0.04, -0.1], { bevel: 0.04 }).box([6.86, 0.13, 8.16], 'gold', [0, 0.04, -0.1], { bevel: 0.02 }).box([6.8, 0.15, 8.1], 'coat', [0, 0.04, -0.1], { bevel: 0.02 });
  set.merge();
  land.add(set);
  const put = (made: THREE.Group, x: number, z: number, turn: number, size: number, y = 0.1) => {
    made.traverse((part) => part instanceof Part && part.merge());
    made.position.set(x, y, z);
    made.rotation.y = (turn * Math.PI) / 180;
    made.scale.setScalar(size);
    land.add(made);
  };
  const lying = (name: string, paint: string, x: number, z: number, turn: number, size: number) => put(thing(name, paint), x, z, turn, size);
  lying('coins', '#eda024', -3.15, -2.6, 20, 0.38); lying('helmet', '#6d7440', 3.2, -2.75, -20, 0.46); lying('coins', '#eda024', 3.2, 2.7, 70, 0.36);
  lying('medal', '#c9402f', -3.25, 2.55, 30, 0.3); lying('grenade', '#6d7440', 3.3, -5.2, 40, 0.4); lying('radio', '#6d7440', -3.3, -5.4, 14, 0.44); lying('ammo', '#6d7440', -3.2, 5.2, 20, 0.44); lying('chest', '#a5672d', 3.0, 5.4, -16, 0.44);
  const chips = new Part('chips');
  for (const [x, z, high, paint] of [[-3.3, -1.75, 4, 'q6'], [-2.85, -1.9, 2, 'q3'], [3.3, 1.85, 3, 'q4'], [2.9, 1.95, 5, 'q6'], [-3.35, 1.75, 2, 'q5']] as const) {
    for (let i = 0; i < high; i++) chips.rod(0.2, 0.07, 'y', paint, [x + Math.sin(i * 3) * 0.02, 0.16 + i * 0.075, z], { sides: 24 }).ring(0.12, 0.012, 'y', 'pearl', [x + Math.sin(i * 3) * 0.02, 0.2 + i * 0.075, z]);
  }
  chips.merge();
  land.add(chips);
  const lamp = new THREE.PointLight('#ffca80', 110, 30, 1.6);
  lamp.position.set(-0.8, 8.5, -1.2);
  land.add(lamp);
  dress('own');
  const [w, h] = [Math.round(width * draft), Math.round(height * draft)];
  const taken = film(land, { width: w, height: h, scale: 1, pitch: 0, origin: [0, 0], samples, sun: [-0.62, 0.9, 0.1], sunColour: '#ffd8a0', sunPower: 2.3, skyColour: '#8fa4c8', skyPower: 1.1, reach: 11, lens: { eye: [0, 26, 3.4], at: [0, 0, 0.1], angle: 30.5 } });
  wearSkin({});
  return develop(taken, w, h, {
    bright: 1.1,
    grade: (rgb, x, y) => {
      const edge = step(0.3, 0.86, Math.hypot((x / w - 0.5) * 0.9, y / h - 0.48) * 1.5) * 0.6;
      for (let i = 0; i < 3; i++) rgb[i] *= 1 - edge;
    },
  });
}

/** A ship that the sea left behind. */
export const wreck = () => {
  const made = new Part('wreck');
  for (let i = 0; i < 9; i++) {
    const x = -4 + i;
    const wide = 1.5 * Math.sqrt(Math.max(0.1, 1 - ((x - 0.3) / 5.2) ** 2));
    for (const side of [-1, 1]) made.bar([x, -0.4, 0], [x, 1.1, side * wide], 0.13, 'woodDark').bar([x, 1.1, side * wide], [x, 2.3 + (i % 3) * 0.3, side * wide * 1.06], 0.12, 'woodDark');
  }
  for (let row = 0; row < 5; row++) for (const side of [-1, 1]) made.box([row > 2 ? 5 : 8.4, 0.44, 0.2], row % 2 ? 'wood' : 'bark', [row > 2 ? -1.6 : 0.2, 0.5 + row * 0.42, side * (1.2 + row * 0.1)], { turn: [side * -12, 0, 0], bevel: 0.03 });
  made.box([7.2, 0.12, 2.1], 'bark', [0.2, 0.2, 0], { bevel: 0.02 });
  for (let i = 0; i < 7; i++) made.box([0.5, 0.1, 2.3], 'wood', [-3 + i * 1.02, 0.32, 0], { turn: [0, i * 5 - 14, 0], bevel: 0.02 });
  return made.rod(0.2, 8, 'y', 'wood', [0.4, 3.6, 0], { turn: [0, 0, -10] }).rod(0.11, 4, 'z', 'wood', [1.1, 6, 0]).slab([[0, 0], [0, 2.1], [3, 1.9], [2.6, 1], [3, 0.1]], 0.08, 'soot', [1.1, 4.4, 0], { turn: [0, -30, 0], bevel: 0.01 })
    .rod(0.5, 0.1, 'z', 'pearl', [2.3, 5.5, 0.75], { turn: [0, -30, 0], sides: 16 });
};

/** Sand with a framed dig, the wreck and the sea above it. */
export function beach(samples: number, draft: number) {
  const [width, height, scale, pitch] = [720, 1040, 40, 52];
  const down = Math.sin((pitch * Math.PI) / 180);
  const toLand = (x: number, y: number): [number, number] => [(x - width / 2) / scale, (y - height / 2) / (scale * down)];
  const [, sea] = toLand(0, 218);
  const [left, top] = toLand(22, 398);
  const [right, bottom] = toLand(698, 956);
  const period = 26;
  const u = (x: number) => x / period + 0.5;
  const shore = (x: number, z: number) => sea - z + (cloud(u(x), 0.3, 4, 3, 3) - 0.5) * 4.5;
  const pit = (x: number, z: number) => Math.min(x - left, right - x, z - top, bottom - z);
  const ground = terrain({
    height: (x, z) => (shore(x, z) > 0 ? -0.25 : 0) - step(-0.1, 0.25, pit(x, z)) * 0.5 + cloud(u(x), z / 40 + 0.5, 16, 5, 3) * 0.5 * step(0.3, -0.4, pit(x, z)),
    paint(x, z, _slope, into) {
      const far = shore(x, z);
      const grain = cloud(u(x), z / 40 + 0.5, 30, 11, 3);
      if (far > 0) into.set('#58d0c0').lerp(colour('#1d88a8'), step(0.3, 3.5, far)).lerp(colour('#f2fff8'), 0.8 * step(0.3, 0.08, Math.abs(far - 0.3 - grain * 0.3)) + 0.22 * step(0.6, 0.7, cloud(u(x) * 0.7, z / 14 + 0.5, 20, 8, 3)));
      else into.set('#ecc98a').lerp(colour('#c89a58'), 0.8 * step(1.6, 0, -far)).lerp(colour('#b98a4e'), step(-0.05, 0.3, pit(x, z)) * 0.9).multiplyScalar(0.86 + 0.28 * grain);
    },
  }, period, -22, 22, Math.round(300 * draft), Math.round(420 * draft));
  wearSkin({ dust: '#e0be82', leaves: '#5c8a30' });
  snowfall.value = 0;
  dust.value.set('#e0be82');
  const land = new THREE.Group().add(ground);
  const put = (made: THREE.Object3D, x: number, y: number, turn = 0, size = 1, up = 0) => {
    const [a, b] = toLand(x, y);
    made.traverse((part) => part instanceof Part && part.merge());
    made.position.set(a, up, b);
    made.rotation.y = (turn * Math.PI) / 180;
    made.scale.setScalar(size);
    land.add(made);
  };
  const frame = new Part('frame');
  for (const z of [top, bottom]) frame.box([right - left + 0.7, 0.42, 0.42], 'wood', [0, 0.14, z], { bevel: 0.06 });
  for (const x of [left, right]) frame.box([0.42, 0.42, bottom - top], 'wood', [x, 0.14, (top + bottom) / 2], { bevel: 0.06 });
  for (const x of [left, right]) for (const z of [top, (top + bottom) / 2, bottom]) frame.rod(0.3, 0.95, 'y', 'woodDark', [x, 0.4, z]).ring(0.3, 0.05, 'y', 'canvas', [x, 0.6, z]);
  frame.merge();
  land.add(frame);
  put(wreck(), 236, 296, 14, 0.92, -0.3); put(palm(4, 6), 34, 318, 0, 0.8); put(palm(9, 7), 664, 350, 40, 0.8); put(palm(6, 5), 30, 390, 90, 0.7);
  put(palm(3, 7), -70, 420, 10, 0.9); put(palm(8, 7), 800, 520, 70, 0.9); put(palm(5, 6), -90, 860, 200, 0.8); put(palm(7, 6), 806, 940, 120, 0.8);
  put(crates(), 664, 376, 20, 0.5); put(crates(), -60, 640, 30, 0.6); put(barrels(3), 786, 720, 0, 0.6); put(barrels(2), 72, 384, 0, 0.5);
  for (const [x, y, size] of [[110, 372, 0.4], [200, 366, 0.24], [690, 300, 0.5], [20, 980, 0.5], [700, 990, 0.4], [-80, 300, 0.9], [790, 340, 0.8]]) put(rocks(x, size), x, y, x);
  for (const [x, y] of [[130, 392], [610, 300], [28, 1000], [690, 1010]]) put(fern(x, 0.6), x, y, x);
  dress('own');
  const [w, h] = [Math.round(BEACH * draft), Math.round(height * draft)];
  const taken = film(land, { width: w, height: h, scale: scale * draft, pitch, origin: [w / 2, h / 2], samples, sun: [-0.8, 0.66, 0.3], sunColour: '#ffd49a', sunPower: 4.6, skyColour: '#a9c8f0', skyPower: 1.7, reach: 20 });
  wearSkin({});
  return develop(taken, w, h, {
    bright: 1.02,
    grade: (rgb, x, y) => {
      const edge = step(0.2, 0, y / h) * 0.45 + step(0.9, 1, y / h) * 0.6 + step(0.4, 0.56, Math.abs(x / w - 0.5)) * 0.25;
      for (let i = 0; i < 3; i++) rgb[i] *= 1 - edge;
    },
  });
}
