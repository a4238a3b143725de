import * as THREE from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import { dress, dust, material, type Paint, snowfall, wearSkin } from '../paints.ts';
import { UNITS } from '../figures/units.ts';
import { good } from '../goods/models.ts';
import { develop, film } from './landStudio.ts';
import { barrels, crates } from './scenery.ts';

// What lies behind screens: a back wall, a floor, and things at both sides; the middle stays free for a figure.
// x to the right, z towards the viewer, the wall stands at z = -6. The front and the ceiling are open: light comes in there.

interface Room {
  /** Of the walls and the floor. */
  wall: string;
  floor: string;
  sun: string;
  sky: string;
  power?: number;
  /** Small lamps: colour, strength, place. */
  lamps?: [string, number, Vec][];
  furnish: (set: Part, put: (thing: THREE.Group, x: number, y: number, z: number, turn?: number, size?: number) => void) => void;
  size?: [number, number];
  /** How far it is out of focus, in pixels, and how much light is left. */
  blur?: number;
  light?: number;
  eye?: Vec;
  at?: Vec;
  angle?: number;
}

/** A good as furniture, in a colour of its own. */
export const thing = (name: string, colour = '#6d7440') => {
  const made = good(name);
  made.children[0].position.set(0, 1.5, 0);
  const coat = material('coat');
  const own = Object.assign(coat.clone(), { onBeforeCompile: coat.onBeforeCompile, customProgramCacheKey: coat.customProgramCacheKey });
  own.color.set(colour);
  made.traverse((mesh) => mesh instanceof THREE.Mesh && mesh.material === coat && (mesh.material = own));
  return made;
};
const COLOURS = ['#6d7440', '#b8402f', '#3d78a8', '#c98a2c', '#7a6a9a'];
const lampRow = (set: Part, y: number, paint: Paint = 'lamp') => {
  for (const x of [-3.2, 0, 3.2]) set.box([2, 0.16, 0.5], paint, [x, y, -4.6], { bevel: 0 }).box([2.2, 0.14, 0.7], 'iron', [x, y + 0.14, -4.6], { bevel: 0 });
};
const shelf = (set: Part, x: number, wide: number, levels: number[], paint: Paint = 'wood', z = -5.2) => {
  for (const y of levels) set.box([wide, 0.12, 1.1], paint, [x, y, z], { bevel: 0.02 });
  for (const side of [-1, 1]) set.box([0.12, levels.at(-1)! + 0.3, 1.1], 'iron', [x + (side * wide) / 2, (levels.at(-1)! + 0.3) / 2, z], { bevel: 0 });
};
const screen = (set: Part, at: Vec, wide: number, high: number, paint: Paint = 'energy', turn: Vec = [0, 0, 0]) =>
  set.box([wide + 0.2, high + 0.2, 0.2], 'ironDark', at, { turn }).box([wide, high, 0.06], paint, [at[0], at[1], at[2] + 0.12], { turn, bevel: 0 });
const banner = (set: Part, x: number, paint: Paint) => {
  const cloth: Points = [[-0.7, 2.2], [0.7, 2.2], [0.7, -1.7], [0, -2.3], [-0.7, -1.7]];
  set.slab(cloth, 0.08, paint, [x, 4.3, -5.7], { bevel: 0.01 }).rod(0.08, 1.8, 'x', 'gold', [x, 6.5, -5.6]).slab([[0, 0.5], [0.4, -0.35], [-0.4, -0.35]], 0.08, 'gold', [x, 4.6, -5.6], { bevel: 0.01 });
};

/** A round shopkeeper with a red cap, from the waist up. */
export function keeper() {
  const made = new Part('keeper').slab([[-1.05, 0], [-1.35, 2.1], [-1.1, 2.35], [1.1, 2.35], [1.35, 2.1], [1.05, 0]], 1.5, 'coat', [0, 0.5, 0], { bevel: 0.25 })
    .box([1.15, 0.8, 0.16], 'ironDark', [0, 1.85, 0.74], { bevel: 0.08 }).box([0.2, 0.46, 0.1], 'energy', [-0.22, 1.85, 0.84]).box([0.24, 0.2, 0.1], 'copper', [0.25, 1.85, 0.84])
    .rod(0.32, 0.5, 'y', 'ironDark', [0, 3.05, 0]).box([2, 1.35, 1.4], 'coat', [0, 3.9, 0], { bevel: 0.3 }).box([1.6, 0.8, 0.2], 'ironDark', [0, 3.88, 0.64], { bevel: 0.1 });
  for (const side of [-1, 1]) {
    made.ball(0.17, 'energy', [side * 0.4, 3.9, 0.76], [1, 1, 0.4]).rod(0.3, 0.24, 'x', 'white', [side * 1.08, 3.9, 0]).ball(0.5, 'coat', [side * 1.6, 2.35, 0])
      .bar([side * 1.75, 2.2, 0.05], [side * 1.72, 1.25, 0.5], 0.27, 'white').bar([side * 1.72, 1.25, 0.5], [side * 1.35, 0.72, 1.2], 0.3, 'coat').ball(0.36, 'ironDark', [side * 1.25, 0.68, 1.4], [1.1, 0.7, 1]);
  }
  return made.lathe([[1.02, 0], [1.08, 0.3], [1.3, 0.62], [1.22, 0.74], [0, 0.9]], 'y', 'red', [0, 4.5, 0]).lathe([[0, 0], [1.04, 0], [1.06, 0.22], [0, 0.24]], 'y', 'ironDark', [0, 4.5, 0])
    .box([1.5, 0.1, 0.7], 'ironDark', [0, 4.55, 0.95], { turn: [14, 0, 0] }).rod(0.2, 0.1, 'z', 'gold', [0, 4.95, 1.16]);
}

const ROOMS: Record<string, Room> = {
  hangar: {
    wall: '#7d7466', floor: '#6c6862', sun: '#ffd9a4', sky: '#9fb4d8', lamps: [['#ffb860', 40, [-3.5, 5, -3]], ['#ffb860', 30, [3.5, 5, -3]]],
    furnish(set, put) {
      lampRow(set, 6.5);
      for (let i = -5; i <= 5; i++) set.box([0.16, 6.4, 0.2], 'iron', [i * 0.95, 3.2, -5.85], { bevel: 0 });
      set.box([11, 0.34, 0.5], 'accent', [0, 5.9, -5.7]).box([11, 0.5, 0.4], 'accent', [0, 0.7, -5.5]);
      put(UNITS.heli(), -3.6, 0, -3.4, 150, 0.95); put(UNITS.tank(), 4, 0, -3.4, 20, 0.8); put(crates(), 3.4, 0, 0.2, 20); put(barrels(1), -3.6, 0, 0.4, 0);
    },
  },
  office: {
    wall: '#8c6a48', floor: '#6a4c34', sun: '#ffd9a4', sky: '#a4b0c8', lamps: [['#ffc070', 46, [-2.5, 4.4, -2.5]], ['#ffc070', 26, [3, 4, -3]]],
    furnish(set, put) {
      lampRow(set, 6.6);
      set.box([4.6, 2.9, 0.16], 'wood', [-1.8, 4.2, -5.8]).box([4.2, 2.5, 0.1], 'paper', [-1.8, 4.2, -5.7], { bevel: 0 });
      for (const [x, y, w, h, paint] of [[-2.9, 4.6, 1.3, 0.9, 'needles'], [-1.2, 4, 1.6, 1.1, 'canvas'], [-2.6, 3.6, 1, 0.5, 'energy']] as [number, number, number, number, Paint][]) set.box([w, h, 0.1], paint, [x, y, -5.66], { bevel: 0.04 });
      for (const [x, y] of [[-3, 4.9], [-1.5, 4.3], [-0.7, 3.7]]) set.ball(0.13, 'red', [x, y, -5.55]);
      shelf(set, 3.3, 2.6, [1.2, 2.5, 3.8, 5.1]);
      for (let i = 0; i < 24; i++) set.box([0.24, 0.75 + (i % 3) * 0.12, 0.7], (['red', 'energy', 'paper', 'main', 'accent'] as const)[i % 5], [2.25 + (i % 8) * 0.3, 1.68 + Math.floor(i / 8) * 1.3, -5.2]);
      set.box([4.4, 0.2, 1.8], 'wood', [-2.6, 1.5, -2.6]).box([1.1, 1.4, 1.6], 'woodDark', [-4.2, 0.7, -2.6]).box([1.1, 1.4, 1.6], 'woodDark', [-1, 0.7, -2.6]);
      put(thing('orders'), -2.2, 1.6, -2.6, -20, 0.28); put(thing('flag', '#b8402f'), 1.2, 0, -4.6, 0, 1.4); put(thing('helmet'), -3.4, 1.5, -2.5, 0, 0.4);
    },
  },
  armoury: {
    wall: '#62665a', floor: '#57544c', sun: '#ffdcae', sky: '#9fb0cc', lamps: [['#ffc070', 44, [0, 5, -3]], ['#7fb8ff', 16, [4, 3, -3]]],
    furnish(set, put) {
      lampRow(set, 6.6);
      shelf(set, -3, 3.6, [0.9, 2.4, 3.9, 5.4], 'iron'); shelf(set, 3, 3.6, [0.9, 2.4, 3.9, 5.4], 'iron');
      for (const [i, name] of ['supply', 'ammo', 'helmet', 'shell', 'supply', 'grenade', 'radio', 'medkit', 'ammo', 'helmet', 'fuel', 'supply'].entries()) put(thing(name), (i % 2 ? -2.2 : -3.8) + (i >= 6 ? 6 : 0), 0.95 + (Math.floor(i / 2) % 3) * 1.5, -5, i * 9 - 20, 0.4);
      for (const x of [-0.7, 0, 0.7]) set.box([0.14, 3.4, 0.2], 'gun', [x, 3.1, -5.7]).box([0.26, 1.1, 0.24], 'wood', [x, 1.7, -5.6]).box([0.2, 0.5, 0.2], 'gun', [x + 0.16, 2.5, -5.5]);
      put(crates(), -3.7, 0, -1.2, 10); put(UNITS.howitzer(), 3.8, 0, -1.6, 30, 0.8);
    },
  },
  recruit: {
    wall: '#3e4a63', floor: '#39404f', sun: '#ffd49a', sky: '#7f9ce0', power: 2.6, lamps: [['#5fc0ff', 90, [0, 3.6, -4]], ['#ffb050', 50, [-4, 5, -1]], ['#ffb050', 50, [4, 5, -1]]],
    furnish(set) {
      set.ring(3.1, 0.28, 'z', 'iron', [0, 3.5, -5.2]).ring(2.75, 0.11, 'z', 'energy', [0, 3.5, -5]).ring(2.2, 0.06, 'z', 'energy', [0, 3.5, -5.4]);
      for (let i = 0; i < 12; i++) set.box([0.5, 0.7, 0.5], i % 3 ? 'ironDark' : 'accent', [Math.cos(i * 0.5236) * 3.15, 3.5 + Math.sin(i * 0.5236) * 3.15, -5.1], { turn: [0, 0, i * 30] });
      for (const side of [-1, 1]) {
        set.box([1, 8, 1], 'ironDark', [side * 4.2, 4, -4.2]).box([0.14, 6, 0.1], 'lamp', [side * 4.2, 3.8, -3.65], { bevel: 0 });
        set.box([0.9, 0.5, 0.5], 'gun', [side * 3, 7, -2.6], { turn: [30, 0, side * 20] }).box([0.7, 0.36, 0.1], 'lamp', [side * 2.95, 6.8, -2.35], { turn: [30, 0, side * 20] });
      }
      for (const [i, y] of [0.12, 0.3].entries()) set.rod(4 - i, 0.24, 'y', i ? 'iron' : 'ironDark', [0, y, -3], { sides: 40 });
    },
  },
  radio: {
    wall: '#46525c', floor: '#42474c', sun: '#ffcf98', sky: '#8fb4e0', power: 2.6, lamps: [['#58c8ff', 60, [-2, 3.5, -3.5]], ['#ffac50', 40, [3.6, 4.6, -2.5]]],
    furnish(set, put) {
      lampRow(set, 6.7);
      screen(set, [0, 4.6, -5.7], 4.4, 2.3, 'energy'); screen(set, [-3.8, 4.4, -5.6], 1.9, 1.4, 'energy', [0, 12, 0]); screen(set, [3.8, 4.4, -5.6], 1.9, 1.4, 'lamp', [0, -12, 0]);
      for (const [x, y, w] of [[-1.1, 4.9, 1.1], [0.5, 4.4, 1.6], [1.3, 5.1, 0.6]]) set.box([w, 0.6, 0.06], 'needles', [x, y, -5.5], { bevel: 0.02 });
      set.slab([[-1, 0], [-1, 1.7], [0.1, 2.2], [0.5, 1.4], [0.5, 0]], 9.6, 'iron', [0, 0, -4.4], { turn: [0, 90, 0] });
      for (let i = 0; i < 40; i++) set.box([0.2, 0.1, 0.2], (['lamp', 'red', 'energy', 'accent', 'white'] as const)[(i * 7) % 5], [-4.3 + (i % 20) * 0.45, 1.75 + Math.floor(i / 20) * 0.22, -3.75 - Math.floor(i / 20) * 0.2], { turn: [40, 0, 0] });
      put(thing('radio'), -3.4, 2, -4.4, 10, 0.45); put(thing('radio'), 3.4, 2, -4.4, -20, 0.45); put(crates(), 3.8, 0, -1, 10, 0.9);
    },
  },
  ranking: {
    wall: '#6e4a36', floor: '#5c3d2e', sun: '#ffd08c', sky: '#9aa4cc', lamps: [['#ffb850', 80, [0, 5.4, -3.4]], ['#ffa040', 30, [-4, 3, -2]], ['#ffa040', 30, [4, 3, -2]]],
    furnish(set, put) {
      for (const side of [-1, 1]) {
        for (const [x, z] of [[4.2, -4.8], [4.9, -1.6]]) set.rod(0.55, 8, 'y', 'plaster', [side * x, 4, z]).rod(0.75, 0.4, 'y', 'gold', [side * x, 0.3, z]).rod(0.72, 0.3, 'y', 'gold', [side * x, 6.6, z]);
        banner(set, side * 2.6, 'ruby');
        put(thing('trophy'), side * 2.6, 0.9, -4.6, side * 20, 0.5); set.box([1.2, 0.9, 1.2], 'woodDark', [side * 2.6, 0.45, -4.6]);
      }
      set.box([3.4, 0.04, 14], 'ruby', [0, 0.02, 1], { bevel: 0 }).slab(Array.from({ length: 10 }, (_, i): [number, number] => [Math.cos(i * 0.6283 + 1.5708) * (i % 2 ? 0.62 : 1.4), Math.sin(i * 0.6283 + 1.5708) * (i % 2 ? 0.62 : 1.4)]), 0.3, 'gold', [0, 5, -5.6], { bevel: 0.1 });
      set.ring(1.75, 0.13, 'z', 'gold', [0, 5, -5.7]);
    },
  },
  workshop: {
    wall: '#75604c', floor: '#5a5048', sun: '#ffcf94', sky: '#94a8cc', lamps: [['#ff9838', 80, [3.4, 2.2, -3]], ['#ffc070', 40, [-3, 5, -3]]],
    furnish(set, put) {
      lampRow(set, 6.7);
      set.box([5.4, 2.6, 0.12], 'woodDark', [-2, 4.2, -5.8]);
      for (let i = 0; i < 7; i++) put(thing('tools'), -4.1 + i * 0.72, 3.4 + (i % 2) * 0.9, -5.5, 0, 0.24);
      set.box([5.2, 0.22, 1.8], 'wood', [-2.2, 1.6, -4.2]).box([0.3, 1.6, 1.6], 'iron', [-4.5, 0.8, -4.2]).box([0.3, 1.6, 1.6], 'iron', [0.1, 0.8, -4.2]);
      put(thing('engine'), -2.9, 1.7, -4, 10, 0.62); put(thing('gears'), -0.9, 1.6, -4, 0, 0.4);
      set.box([2.6, 3.2, 2.2], 'brick', [3.6, 1.6, -4.6]).box([1.4, 1.1, 0.2], 'lava', [3.6, 1.4, -3.5]).rod(0.6, 5, 'y', 'rust', [3.6, 5.4, -5]);
      set.box([11, 0.4, 0.5], 'accent', [0, 6.1, -3.4]).bar([0.9, 6, -3.4], [0.9, 4.6, -3.4], 0.05, 'iron').ring(0.26, 0.08, 'z', 'iron', [0.9, 4.3, -3.4]);
      put(thing('barrel'), -3.9, 0, -0.8, 0, 0.6); put(crates(), 3.6, 0, -0.6, 10);
    },
  },
  // the machine of headquarters that all research runs through, from so near that the tree of research stands before it
  laboratory: {
    wall: '#4a4844', floor: '#4c4844', sun: '#ffcf98', sky: '#8a9cc0', power: 2.2, blur: 0, eye: [0, 4.6, 16], at: [0, 4.2, 0],
    lamps: [['#58c8ff', 50, [0, 6.5, 0.6]], ['#58c8ff', 40, [0, 2, 0.8]], ['#ffac50', 60, [-4.2, 7, -3.6]], ['#ffac50', 60, [4.2, 7, -3.6]]],
    furnish(set) {
      for (let y = 0; y < 14; y += 2.2) set.box([11, 0.08, 0.1], 'ironDark', [0, y, -5.95], { bevel: 0 });
      for (const side of [-1, 1]) {
        set.box([1, 16, 0.8], 'ironDark', [side * 4.3, 6, -5.4]).box([0.34, 2, 0.2], 'lamp', [side * 4.3, 7.6, -4.9], { bevel: 0.04 }).box([0.6, 0.16, 0.4], 'gold', [side * 4.3, 8.7, -4.9]).box([0.6, 0.16, 0.4], 'gold', [side * 4.3, 6.5, -4.9]);
        for (const [i, y] of [1.2, 4.2, 9.4].entries()) set.bar([side * 1.2, y, -4], [side * 5, y, -4.6], 0.2, 'iron').ring(0.3, 0.08, 'x', 'gold', [side * (2.4 + i * 0.2), y, -4.2]);
        set.box([1.5, 1.6, 1.2], 'main', [side * 2.9, 0.8, -1.6], { turn: [0, -side * 24, 0] }).box([1.2, 0.8, 0.1], 'dark', [side * 2.8, 1.95, -1.4], { turn: [-24, -side * 24, 0], bevel: 0.02 });
        for (const [i, wide] of [0.9, 0.5, 0.7].entries()) set.box([wide, 0.06, 0.14], 'energy', [side * 2.8, 2.15 - i * 0.2, -1.49 + i * 0.09], { turn: [-24, -side * 24, 0], bevel: 0 });
      }
      set.rod(3.2, 0.3, 'y', 'ironDark', [0, 0.15, -3], { sides: 10 }).rod(2.7, 0.3, 'y', 'iron', [0, 0.4, -3], { sides: 10 });
      set.lathe([[0, 0], [2, 0], [2, 0.5], [1.6, 0.9], [0, 0.9]], 'y', 'ironDark', [0, 0.5, -3]).lathe([[0, 0], [1.7, 0], [1.75, 0.7], [0.9, 1.7], [0.5, 1.8], [0.5, 4], [0, 4]], 'y', 'ironDark', [0, 9.6, -3]);
      set.rod(0.8, 8.4, 'y', 'energy', [0, 5.5, -3], { sides: 32 }).rod(1.2, 8.4, 'y', 'coatDark', [0, 5.5, -3.9], { sides: 32 });
      for (let y = 1.8; y < 9.6; y += 0.86) set.ring(1.1, 0.1, 'y', 'energy', [0, y, -3]);
      for (const y of [1.5, 9.5]) set.ring(1.55, 0.16, 'y', 'gold', [0, y, -3]);
      for (let i = 0; i < 8; i++) set.rod(0.12, 8.2, 'y', 'ironDark', [Math.cos((i + 0.5) * 0.7854) * 1.52, 5.5, -3 + Math.sin((i + 0.5) * 0.7854) * 1.52]);
    },
  },
  shop: {
    wall: '#33363c', floor: '#2c2a2a', sun: '#ffe0b4', sky: '#a9bee0', power: 3.6, size: [720, 480], blur: 0, light: 1, eye: [0, 3.6, 17], at: [0, 3.15, 0], angle: 23, lamps: [['#ffc070', 36, [0, 5.6, 0]]],
    furnish(set, put) {
      for (const y of [1.6, 3.6, 5.6]) set.box([13, 0.16, 1.2], 'wood', [0, y, -5.2]);
      for (const x of [-5.1, -2.4, 2.4, 5.1]) set.box([0.16, 8, 0.2], 'iron', [x, 4, -4.6], { bevel: 0 });
      const stock = ['supply', 'book', 'crate', 'medkit', 'ammo', 'battery', 'gift', 'helmet', 'fuel', 'book', 'radio', 'supply', 'crate', 'barrel', 'chest', 'ration', 'shell', 'trophy'];
      for (const [i, name] of stock.entries()) put(thing(name, COLOURS[(i * 3 + 1) % 5]), [-4.5, -3.2, -1.7, 1.7, 3.2, 4.5][i % 6], 1.7 + Math.floor(i / 6) * 2, -5.1, (i * 37) % 40 - 20, 0.44);
      put(new THREE.Group().add(keeper()), 0.5, 0.69, -1.2, 0, 0.86);
      set.box([9.4, 0.3, 2], 'wood', [0, 1.1, 1], { bevel: 0.08 }).box([9, 0.12, 1.8], 'red', [0, 0.86, 1]).box([8.8, 2.4, 1.5], 'ironDark', [0, -0.3, 1]);
      for (let i = -2; i <= 2; i++) set.box([1.5, 1.3, 0.12], 'coat', [i * 1.74, -0.1, 1.8]);
      put(thing('coins'), -3.3, 1.25, 1.1, 0, 0.42); put(thing('crate'), 3.6, 1.25, 0.8, 24, 0.44);
    },
  },
};

export function room(kind: string, samples: number) {
  const { wall, floor, sun, sky, power = 3.3, lamps = [], furnish, size = [720, 1560], blur = 5, light = 0.84, eye = [0, 4, 16], at = [0, -0.6, 0], angle = 47.6 } = ROOMS[kind];
  // what is out of focus needs no more than half the pixels
  const share = blur ? 0.5 : 1;
  const land = new THREE.Group();
  const set = new Part('set');
  const plain = (colour: string) => new THREE.MeshStandardMaterial({ color: colour, roughness: 0.85 });
  const panel = (width: number, height: number, depth: number, colour: string, [x, y, z]: Vec) => {
    const mesh = new THREE.Mesh(new THREE.BoxGeometry(width, height, depth), plain(colour));
    mesh.position.set(x, y, z);
    mesh.receiveShadow = true;
    land.add(mesh);
  };
  panel(30, 24, 0.4, wall, [0, 8, -6.2]);
  panel(30, 0.4, 40, floor, [0, -0.2, 8]);
  wearSkin({ coat: '#2a7f84', coatDark: '#1c5a60', dust: floor });
  dress('own');
  dust.value.set(floor);
  snowfall.value = 0;
  furnish(set, (made, x, y, z, turn = 0, scale = 1) => {
    made.traverse((part) => part instanceof Part && part.merge());
    made.position.set(x, y, z);
    made.rotation.y = (turn * Math.PI) / 180;
    made.scale.setScalar(scale);
    land.add(made);
  });
  set.merge();
  land.add(set);
  dress('own');
  for (const [colour, strength, place] of lamps) {
    const lamp = new THREE.PointLight(colour, strength, 14, 1.8);
    lamp.position.set(...place);
    land.add(lamp);
  }
  const [width, height] = size.map((side) => side * share);
  const taken = film(land, {
    width, height, scale: 1, pitch: 0, origin: [width / 2, height / 2], samples, sun: [-0.5, 0.62, 0.72], sunColour: sun, sunPower: power * 0.62, skyColour: sky, skyPower: 0.95, reach: 11, lens: { eye, at, angle },
  });
  const picture = develop(taken, width, height);
  wearSkin({});
  const canvas = Object.assign(document.createElement('canvas'), { width: size[0], height: size[1] });
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  if (blur) context.filter = `blur(${blur}px)`;
  // a little over the edge, which the blur would make clear
  const over = blur * 3;
  context.drawImage(picture, -over, -over, size[0] + over * 2, size[1] + over * 2);
  context.filter = 'none';
  const veil = context.createLinearGradient(0, 0, 0, size[1]);
  const dark = (alpha: number) => `rgba(18,12,8,${alpha})`;
  if (blur) for (const [stop, alpha] of [[0, 1.25 - light], [0.12, 1 - light], [0.42, 1 - light], [0.62, 0.62], [1, 0.82]]) veil.addColorStop(stop, dark(alpha));
  else for (const [stop, alpha] of [[0, 0.5], [0.22, 0], [0.9, 0], [1, 0.35]]) veil.addColorStop(stop, dark(alpha));
  context.fillStyle = veil;
  context.fillRect(0, 0, ...(size as [number, number]));
  return canvas;
}
