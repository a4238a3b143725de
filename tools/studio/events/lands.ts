import * as THREE from 'three';
import { Part, type Vec } from '../Part.ts';
import { dress, dust, type Skin, snowfall, wearSkin } from '../paints.ts';
import { cloud, step } from '../places/battlefields.ts';
import { develop, film, outlined } from '../places/landStudio.ts';
import { thing } from '../places/rooms.ts';
import {
  banner as standard, barrels, brazier, container, crane, crates, deadTree, floodlight, gateway, leafy, palm, pine, random, rocks, sandbags,
} from '../places/scenery.ts';
import { wreck } from './boards.ts';
import { dragonBoat, gemCart, giftTruck, goldTruck, lantern, lionTank, stairs, supplies } from './things.ts';

// The upper half of an event's page: a festival's land, and one lit thing in it. x to the right, z towards the viewer;
// the thing stands in the middle, what lies before and behind it is out of focus.

type Put = (thing: THREE.Object3D, x: number, y: number, z: number, turn?: number, size?: number) => void;
interface Land {
  ground: [colour: string, second: string, rough: number, bumps: number];
  /** Of the sky, from above. */
  sky: string[];
  paintSky?: (context: CanvasRenderingContext2D, width: number, height: number) => void;
  fog: [string, number, number];
  sun: [string, number, Vec];
  light: [string, number];
  lamps: [string, number, Vec][];
  skin?: Skin;
  furnish: (set: Part, put: Put) => void;
}

const glow = (context: CanvasRenderingContext2D, x: number, y: number, r: number, colour: string, core = 0) => {
  const light = context.createRadialGradient(x, y, r * core, x, y, r);
  light.addColorStop(0, colour);
  light.addColorStop(1, `${colour.slice(0, 7)}00`);
  context.fillStyle = light;
  context.fillRect(x - r, y - r, r * 2, r * 2);
};
function firework(context: CanvasRenderingContext2D, x: number, y: number, r: number, colour: string) {
  glow(context, x, y, r * 1.3, `${colour}55`);
  for (let i = 0; i < 26; i++) {
    const angle = i * 0.2417;
    for (let j = 3; j < 11; j++) {
      const far = (j / 10) * r * (0.86 + 0.14 * Math.sin(i * 7));
      context.globalAlpha = 0.25 + 0.07 * j;
      context.fillStyle = j > 8 ? '#fff4d0' : colour;
      context.beginPath();
      context.arc(x + Math.cos(angle) * far, y + Math.sin(angle) * far + far * far * 0.0012, 0.7 + j * 0.16, 0, 7);
      context.fill();
    }
  }
  context.globalAlpha = 1;
}
function hills(context: CanvasRenderingContext2D, width: number, y: number, high: number, colour: string, seed: number, sharp = 1) {
  context.fillStyle = colour;
  context.beginPath();
  context.moveTo(0, y + 300);
  for (let x = 0; x <= width; x += 4) {
    const lump = cloud(x / width, 0.37, 5, seed, 3);
    context.lineTo(x, y - high * (sharp > 1 ? Math.abs(Math.sin((x / width) * 9 + seed)) ** 0.5 * 0.7 + lump * 0.5 : lump * 1.4 - 0.2));
  }
  context.lineTo(width, y + 300);
  context.fill();
}
const string = (set: Part, from: Vec, to: Vec, count: number, sag: number, size = 0.42) => {
  let before = from;
  for (let i = 1; i <= count + 1; i++) {
    const share = i / (count + 1);
    const at = from.map((value, axis) => value + (to[axis] - value) * share) as Vec;
    at[1] -= Math.sin(share * Math.PI) * sag;
    set.bar(before, at, 0.025, 'woodDark');
    if (i <= count) lantern(set, [at[0], at[1] - size * 0.95, at[2]], size);
    before = at;
  }
};
const blossomTree = (seed: number, high: number) => {
  const made = deadTree(seed, high);
  for (let i = 0; i < 26; i++) {
    const [angle, far] = [i * 2.4, high * 0.075 * Math.sqrt(i)];
    made.rock(high * (0.055 + random(seed + i) * 0.06), i % 4 ? 'blossom' : 'fur', [Math.cos(angle) * far, high * (0.62 + random(seed + i * 3) * 0.36), Math.sin(angle) * far], seed + i, [1.2, 0.8, 1.1]);
  }
  return made;
};
/** Three bays with a roof that curls up at its ends. */
export function gate() {
  const made = new Part('gate');
  for (const x of [-4.6, -1.9, 1.9, 4.6]) made.rod(0.34, 6, 'y', 'ruby', [x, 3, 0]).box([1, 0.7, 1], 'concrete', [x, 0.35, 0]);
  const roof = (x: number, y: number, wide: number) => {
    made.slab([[-wide / 2 - 0.8, 0.66], [-wide / 2, 0.08], [0, -0.08], [wide / 2, 0.08], [wide / 2 + 0.8, 0.66], [wide / 2 - 0.1, 0.62], [wide * 0.3, 0.9], [-wide * 0.3, 0.9], [-wide / 2 + 0.1, 0.62]], 1.7, 'roof', [x, y, 0], { bevel: 0.06 })
      .box([wide * 0.66, 0.2, 0.3], 'gold', [x, y + 0.98, 0]).box([wide, 0.34, 0.8], 'gold', [x, y - 0.24, 0]);
  };
  roof(0, 7.0, 4.6);
  roof(-4.1, 5.5, 2.9);
  roof(4.1, 5.5, 2.9);
  return made.box([9.6, 0.5, 0.4], 'ruby', [0, 4.6, 0]).box([9.6, 0.24, 0.44], 'gold', [0, 4.2, 0]).box([2.8, 1.1, 0.3], 'navy', [0, 5.9, 0.3]).box([3.1, 1.4, 0.2], 'gold', [0, 5.9, 0.2]);
}
const pumpkin = (size: number) => {
  const made = new Part('pumpkin').rod(size * 0.1, size * 0.4, 'y', 'needles', [0, size * 0.8, 0]);
  for (let i = 0; i < 9; i++) made.ball(size * 0.55, 'pumpkin', [Math.cos(i * 0.698) * size * 0.42, size * 0.42, Math.sin(i * 0.698) * size * 0.42], [0.8, 0.82, 0.8]);
  return made;
};
const bale = () => new Part('bale').rod(0.85, 1.5, 'x', 'straw', [0, 0.85, 0], { sides: 30 }).ring(0.5, 0.05, 'x', 'woodDark', [0.76, 0.85, 0]).ring(0.88, 0.04, 'x', 'woodDark', [0.3, 0.85, 0]).ring(0.88, 0.04, 'x', 'woodDark', [-0.3, 0.85, 0]);
function fir(seed: number, high: number) {
  const made = pine(seed, high);
  for (let i = 0; i < 5; i++) {
    const [wide, foot] = [high * (0.25 - i * 0.043), high * (0.2 + i * 0.165)];
    made.lathe([[0, foot + high * 0.25], [wide * 0.42, foot + high * 0.13], [wide * 0.86, foot + high * 0.02], [wide * 0.6, foot + high * 0.02], [0, foot + high * 0.1]], 'y', 'snow', [0, 0, 0], { turn: [random(seed + i) * 6, 0, random(seed - i) * 6] });
    for (let j = 0; j < 6; j++) made.ball(high * 0.017, (['lamp', 'q6', 'lamp', 'q3'] as const)[(i + j) % 4], [Math.cos(j * 1.05 + i) * wide * 0.95, foot + high * 0.01, Math.sin(j * 1.05 + i) * wide * 0.95]);
  }
  return made;
}
const cabin = () => {
  const made = new Part('cabin').box([4.4, 2.6, 3.4], 'wood', [0, 1.3, 0]).slab([[-2.2, 2.5], [0, 4.6], [2.2, 2.5]], 3.4, 'wood', [0, 0, 0]).box([0.7, 1.8, 0.7], 'brick', [1.3, 4, -0.6]);
  for (const side of [-1, 1]) made.box([3.3, 0.4, 4.3], 'snow', [side * 1.28, 3.68, 0], { turn: [0, 0, -side * 43], bevel: 0.16 });
  for (const x of [-1.35, 1.35]) made.box([0.9, 0.9, 0.1], 'lamp', [x, 1.5, 1.72], { bevel: 0 }).box([1.1, 0.12, 0.16], 'woodDark', [x, 1.5, 1.76]).box([0.1, 1.1, 0.16], 'woodDark', [x, 1.5, 1.76]);
  return made.box([0.9, 1.8, 0.12], 'ruby', [0, 0.9, 1.74]);
};
const snowman = () => new Part('snowman').ball(0.8, 'snow', [0, 0.65, 0]).ball(0.58, 'snow', [0, 1.7, 0]).ball(0.42, 'snow', [0, 2.45, 0]).spike(0.08, 0.5, 'pumpkin', [0, 2.45, 0.6], [90, 0, 0]).ball(0.06, 'soot', [0.15, 2.58, 0.38], [1, 1, 1]).ball(0.06, 'soot', [-0.15, 2.58, 0.38])
  .lathe([[0.6, -0.05], [0.5, 0.05], [0.44, 0.3], [0, 0.45]], 'y', 'needles', [0, 2.65, 0]).ring(0.46, 0.12, 'y', 'q6', [0, 2.1, 0]).bar([0.5, 1.8, 0], [1.2, 2.3, 0.1], 0.05, 'bark').bar([-0.5, 1.8, 0], [-1.2, 2.2, 0.1], 0.05, 'bark');

export const LANDS: Record<string, Land> = {
  spring: {
    ground: ['#5e5560', '#4a4450', 0.8, 0], sky: ['#16183c', '#3b2a5c', '#8a4462', '#e08a54'], fog: ['#4a3058', 18, 35], sun: ['#ffd09a', 3.0, [-0.62, 0.6, 0.72]], light: ['#8a90e0', 1.3],
    lamps: [['#ff8a3c', 40, [-5.5, 4.4, -3.4]], ['#ff8a3c', 40, [5.5, 4.4, -3.4]], ['#ffb060', 46, [4.6, 3.4, 1]]],
    paintSky(context, width, height) {
      firework(context, width * 0.79, height * 0.2, height * 0.15, '#ffc24a');
      firework(context, width * 0.6, height * 0.09, height * 0.09, '#ff6a5a');
      firework(context, width * 0.95, height * 0.34, height * 0.08, '#7fd8ff');
    },
    furnish(set, put) {
      for (let i = -9; i <= 9; i++) for (let j = -9; j <= 4; j++) set.box([1.56, 0.12, 1.56], (['stone', 'concrete', 'stone', 'plaster'] as const)[Math.floor(random(i * 7 + j * 13) * 4)], [i * 1.6, 0, j * 1.6], { bevel: 0.03 });
      put(gate(), 0.4, 0, -9, 0, 1);
      for (const [x, z, high] of [[-5.6, -4, 5], [5.9, -5, 5.4], [-9, -9, 7], [9.5, -10, 7.4]]) put(blossomTree(x + 20, high), x, 0, z);
      string(set, [-8, 6.4, -5], [1, 6.0, -6], 5, 1.1, 0.46);
      string(set, [0, 6.2, -6], [8, 6.6, -4], 5, 1.2, 0.46);
      for (const x of [-5.2, 5.2]) set.box([1, 0.6, 1], 'concrete', [x, 0.3, -1.4]).lathe([[0.5, 0], [0.7, 0.3], [0.6, 0.75], [0.7, 0.9], [0, 0.85]], 'y', 'ruby', [x, 0.6, -1.4]).ball(0.75, 'blossom', [x, 1.9, -1.4], [1, 0.8, 1]);
    },
  },
  boats: {
    ground: ['#2f9a94', '#1d7280', 0.16, 0.05], sky: ['#3f8fae', '#7cc4c8', '#c8ead8', '#f6e8b8'], fog: ['#a8dccf', 14, 70], sun: ['#fff0c8', 4.2, [-0.6, 0.7, 0.66]], light: ['#a8e0f0', 1.7],
    lamps: [['#ffd890', 30, [4.5, 3.5, 2]]],
    paintSky(context, width, height) {
      glow(context, width * 0.24, height * 0.3, height * 0.34, '#fff2c0cc');
      hills(context, width, height * 0.52, height * 0.34, '#8cc4bc', 3, 2);
      hills(context, width, height * 0.55, height * 0.26, '#62a498', 7, 2);
    },
    furnish(set, put) {
      for (const [x, z, high] of [[-10, -12, 6.4], [-6.5, -15, 8], [8, -13, 7.6], [12, -11, 6], [3.5, -20, 8]]) set.rock(high * 0.42, 'leaves', [x, high * 0.24, z], x + 30, [0.8, 1.9, 0.8]);
      for (const [x, z] of [[-7.2, -6], [7.6, -6.4]]) set.rock(2.2, 'stone', [x, -0.3, z], x + 12, [1.7, 0.5, 1.1]);
      for (const [x, z, high] of [[-7.6, -6, 5.4], [-6.4, -6.6, 4.4], [7.2, -6.2, 4.8], [8.4, -7, 5.6]]) put(leafy(x + 13, high), x, 0.2, z);
      for (const [x, z, paint] of [[-5.6, -4.4, 'q6'], [-4.6, -7, 'accent'], [5.6, -4.6, 'q6'], [4.4, -7.6, 'accent']] as const) {
        set.rod(0.06, 5.2, 'y', 'wood', [x, 2.6, z]).slab([[0, 0], [0, 1.5], [1.7, 0.6]], 0.05, paint, [x + 0.05, 3.6, z], { turn: [0, -14, 0], bevel: 0.01 });
      }
      for (let i = 0; i < 16; i++) set.rod(0.34 + random(i) * 0.34, 0.03, 'y', 'leaves', [(random(i + 3) > 0.5 ? 1 : -1) * (3.6 + random(i + 7) * 2), 0.05, 1.4 + random(i + 5) * 3.4], { sides: 18 });
      for (const [x, z] of [[-4.3, 2.6], [4.4, 2.0]]) for (let i = 0; i < 7; i++) set.slab([[-0.09, 0], [0, 0.46], [0.09, 0]], 0.03, 'blossom', [x + Math.cos(i * 0.9) * 0.12, 0.12, z + Math.sin(i * 0.9) * 0.12], { turn: [Math.sin(i * 0.9) * 46, 0, -Math.cos(i * 0.9) * 46], bevel: 0 });
    },
  },
  cove: {
    ground: ['#ecc98a', '#d0a262', 0.95, 0.16], sky: ['#2f86b8', '#6cb8d4', '#bfe6dc', '#ffe9b8'], fog: ['#bfe0d8', 20, 80], sun: ['#ffe2ac', 4.2, [-0.6, 0.7, 0.66]], light: ['#a8d4f0', 1.6],
    lamps: [['#ffd890', 30, [4.5, 3.5, 2]]],
    paintSky(context, width, height) {
      glow(context, width * 0.74, height * 0.34, height * 0.4, '#fff2c0cc');
      hills(context, width, height * 0.53, height * 0.12, '#6fb0b4', 8);
    },
    furnish(set, put) {
      // the sea, and the foam where it ends
      set.box([90, 0.1, 40], 'coat', [0, 0.12, -27], { bevel: 0 });
      for (let i = 0; i < 60; i++) set.rod(0.8, 0.06, 'y', 'plaster', [-15 + i * 0.5, 0.14, -7 + Math.sin(i * 0.5) * 0.5], { sides: 14 });
      for (let i = 0; i < 40; i++) set.box([1 + random(i) * 2.4, 0.04, 0.14], 'plaster', [(random(i + 3) - 0.5) * 40, 0.19, -9 - random(i + 9) * 14], { bevel: 0 });
      put(wreck(), -4, 0, -5.4, 16, 0.74);
      for (const [x, z, high] of [[4.5, -6.2, 5.4], [6.2, -7, 6.6], [-7.6, -7, 7], [9, -7, 7.6]]) put(palm(x + 14, high), x, 0, z, x * 40);
      put(crates(), 5.4, 0, -1.4, 20, 0.8); put(barrels(2), -6.2, 0, -0.6, 0, 0.8);
      for (const [x, z] of [[-4.9, 1], [4.6, 1.8], [7.4, -2]]) put(rocks(x + 9, 0.6), x, 0, z);
    },
    skin: { coat: '#2fa3b4', leaves: '#5c8a30' },
  },
  harvest: {
    ground: ['#a06a2c', '#6e4a24', 0.95, 0.12], sky: ['#0f1c40', '#24345e', '#5a4a6a', '#d88a48'], fog: ['#4e4058', 16, 60], sun: ['#ffce86', 3.1, [-0.6, 0.56, 0.72]], light: ['#7f96e0', 1.35],
    lamps: [['#ff9a40', 70, [-4.8, 2.8, -2]], ['#ffb860', 60, [5, 3.2, -3]]],
    paintSky(context, width, height) {
      for (let i = 0; i < 70; i++) {
        context.fillStyle = `rgba(255,244,214,${0.2 + random(i) * 0.6})`;
        context.fillRect(random(i + 9) * width, random(i + 31) * height * 0.45, 1.6, 1.6);
      }
      glow(context, width * 0.7, height * 0.27, height * 0.46, '#ffd88a88');
      glow(context, width * 0.7, height * 0.27, height * 0.165, '#fff0c2ff', 0.965);
      for (const [x, y, r] of [[0.66, 0.24, 0.035], [0.73, 0.3, 0.045], [0.7, 0.2, 0.022], [0.67, 0.33, 0.026]]) glow(context, width * x, height * y, height * r, '#d8b06e77', 0.5);
      hills(context, width, height * 0.56, height * 0.14, '#3a3558', 5);
    },
    furnish(set, put) {
      for (let i = 0; i < 900; i++) {
        const [x, z] = [(random(i) - 0.5) * 34, -3.4 - random(i + 50) * 15];
        if (Math.abs(x) > 1.3 - z * 0.06) set.spike(0.09, 1.1 + random(i + 5) * 0.5, 'straw', [x, 0.6, z], [random(i + 2) * 24 - 12, 0, random(i + 4) * 24 - 12]);
      }
      put(bale(), -5, 0, -1.6, 24, 1.1); put(bale(), -6.2, 0, -3, -14, 1.2); put(bale(), -5.5, 1.7, -2.4, 60, 1); put(bale(), 5.8, 0, -3, -30, 1.2);
      for (const [x, z, size] of [[-3.7, 0.6, 0.9], [-4.6, 1.6, 0.62], [4.6, 0.2, 1.05], [3.8, 1.3, 0.6], [5.6, 1.2, 0.74]]) put(pumpkin(size), x, 0, z, x * 40);
      for (const x of [-7, 7]) set.rod(0.09, 5.6, 'y', 'woodDark', [x, 2.8, -4]);
      string(set, [-7, 5.5, -4], [7, 5.5, -4], 8, 0.9, 0.4);
      put(cabin(), -7.5, 0, -13, 24, 1.1); put(crates(), 7, 0, -1, 20, 0.8);
      for (const x of [-11, 10.5, 13]) put(leafy(x + 15, 6.5), x, 0, -13);
    },
    skin: { leaves: '#a8642a', snow: '#7a4a30' },
  },
  winter: {
    ground: ['#b8c8e0', '#93a8cc', 0.9, 0.3], sky: ['#0c1838', '#1d3564', '#4a6a9c', '#9ab4d4'], fog: ['#4a68a0', 17, 50], sun: ['#ffdcb0', 3.2, [-0.62, 0.56, 0.72]], light: ['#8fb0f0', 1.5],
    lamps: [['#ffb050', 90, [-4.6, 2.4, -4.4]], ['#ffc070', 40, [4.6, 3.4, 0]]],
    paintSky(context, width, height) {
      for (let i = 0; i < 60; i++) {
        context.fillStyle = `rgba(230,240,255,${0.2 + random(i) * 0.6})`;
        context.fillRect(random(i + 9) * width, random(i + 31) * height * 0.4, 1.6, 1.6);
      }
      for (let i = 0; i < 42; i++) glow(context, width * (0.35 + i * 0.016), height * (0.2 - Math.sin(i * 0.2) * 0.07), height * 0.12, '#4adcb41a');
      hills(context, width, height * 0.5, height * 0.2, '#5d7cae', 9);
    },
    furnish(set, put) {
      for (const [x, z, high] of [[5.4, -4, 5.6], [7.6, -6, 7], [-8.6, -5, 6.6], [-10.6, -8, 8], [3.4, -10, 6.6], [10.6, -9, 8], [-3, -13, 7], [0.4, -15, 7.4]]) put(fir(x + 20, high), x, 0, z);
      put(cabin(), -5, 0, -7.4, 24, 1); put(snowman(), 5.1, 0, -0.4, -14, 0.86);
      for (const [x, z] of [[-5, 0.6], [4.2, 2.6], [-3.8, 2.4]]) put(rocks(x + 9, 0.6, 'snow'), x, 0, z);
    },
  },
  parade: {
    ground: ['#8f8068', '#6f6250', 0.9, 0], sky: ['#24508c', '#5f98c8', '#e8d4a6', '#f0b070'], fog: ['#c8a878', 18, 62], sun: ['#ffdca0', 4.0, [-0.62, 0.56, 0.72]], light: ['#a4c6f0', 1.5],
    lamps: [['#ffc070', 40, [4.6, 3.4, 1]]],
    paintSky(context, width, height) {
      glow(context, width * 0.2, height * 0.46, height * 0.5, '#fff0c0aa');
      // what jets have drawn
      for (const [i, colour] of ['#f0604a', '#fff6e0', '#5fa8f0'].entries()) {
        for (let j = 0; j < 90; j++) glow(context, width * (0.16 + j * 0.0075), height * (0.2 - j * 0.0026 + i * 0.03 + Math.sin(j * 0.05) * 0.012), height * (0.013 + (90 - j) * 0.0003), `${colour}66`);
      }
      hills(context, width, height * 0.55, height * 0.16, '#a08a78', 4);
    },
    furnish(set, put) {
      for (let i = -9; i <= 9; i++) for (let j = -9; j <= 4; j++) set.box([1.96, 0.1, 1.96], (['concrete', 'plaster', 'concrete'] as const)[Math.floor(random(i * 7 + j * 13) * 3)], [i * 2, 0, j * 2], { bevel: 0.02 });
      for (let j = -9; j <= 4; j++) set.box([0.3, 0.12, 1.2], 'accent', [-3.4, 0.02, j * 2], { bevel: 0 }).box([0.3, 0.12, 1.2], 'accent', [3.4, 0.02, j * 2], { bevel: 0 });
      put(gateway(), 0, 0, -11, 0, 1.25);
      for (const [x, z] of [[-4.5, -3.4], [4.7, -3.6], [-6, -7], [6.4, -7.4]]) put(standard(5.2), x, 0, z);
      put(floodlight(7.6), -9, 0, -9, 20); put(floodlight(7.6), 9.4, 0, -9, -20);
      put(sandbags(5, 3), 6, 0, 0.6, -20, 0.8); put(sandbags(5, 3), -5.8, 0, 0.4, 24, 0.8); put(crates(), -7.6, 0, -3.6, 20, 0.9);
      string(set, [-6.6, 5.6, -7], [7, 5.6, -7], 0, 0.9);
      for (let i = 1; i < 22; i++) set.slab([[-0.2, 0], [0, -0.5], [0.2, 0]], 0.03, (['q6', 'accent', 'q3'] as const)[i % 3], [-6.6 + i * 0.62, 5.6 - Math.sin((i / 22) * Math.PI) * 0.9, -7], { bevel: 0 });
    },
  },
  yard: {
    ground: ['#6a7078', '#545a64', 0.85, 0], sky: ['#122448', '#27508a', '#5f8cb8', '#f2b070'], fog: ['#5a7ca4', 18, 66], sun: ['#ffc890', 3.6, [-0.62, 0.5, 0.72]], light: ['#9cbcf0', 1.4],
    lamps: [['#ffb050', 70, [-5.4, 4.6, -3]], ['#ffb050', 60, [5.6, 4.4, -3.4]]],
    paintSky(context, width, height) {
      glow(context, width * 0.3, height * 0.5, height * 0.5, '#ffb87099');
      hills(context, width, height * 0.56, height * 0.12, '#4a6488', 6);
    },
    furnish(set, put) {
      for (let i = -9; i <= 9; i++) for (let j = -9; j <= 4; j++) set.box([1.96, 0.1, 1.96], (['concrete', 'tarmac', 'concrete'] as const)[Math.floor(random(i * 7 + j * 13) * 3)], [i * 2, 0, j * 2], { bevel: 0.02 });
      // a lane between painted edges
      for (let j = -8; j <= 8; j++) for (const x of [-3.8, 3.8]) set.box([0.34, 0.12, 0.7], j % 2 ? 'accent' : 'soot', [x, 0.02, j * 0.74], { bevel: 0 });
      // what is being built: beams of four floors
      for (const x of [-2.6, 0, 2.6]) for (const z of [-15, -12]) set.box([0.3, 10, 0.3], 'pumpkin', [x + 3, 5, z], { bevel: 0 });
      for (let y = 2.4; y < 11; y += 2.5) for (const z of [-15, -12]) set.box([5.8, 0.3, 0.34], 'pumpkin', [3, y, z], { bevel: 0 }).box([5.4, 0.24, 3], 'canvas', [3, y + 0.2, -13.5], { bevel: 0 });
      for (const [x, y] of [[1.7, 3.7], [4.3, 3.7], [1.7, 6.2]]) set.box([2.3, 2.2, 0.2], 'plaster', [x, y, -12.2], { bevel: 0 });
      put(crane(15), -5.6, 0, -15, 20, 1); put(crane(18), 10, 0, -18, 200, 1);
      for (const [x, y, z, turn, paint] of [[-7.2, 0, -5.4, 40, 'red'], [-7.4, 2.3, -5.8, 34, 'navy'], [7.7, 0, -6, -38, 'navy'], [7.9, 2.3, -6.2, -32, 'accent']] as const) put(container(paint), x, y, z, turn, 0.9);
      put(floodlight(7), -4.9, 0, -7, 24); put(floodlight(7), 5.6, 0, -7.4, -24);
      put(crates(), -5.4, 0, -0.6, 24, 0.9); put(thing('barrel', '#d98a2c'), 5.5, 0, -0.4, 0, 0.7); put(thing('gears'), 4.9, 0, -2.6, -20, 0.7);
    },
  },
  vault: {
    ground: ['#5a4d5e', '#42384a', 0.5, 0], sky: ['#120c1c', '#1c1228', '#241830', '#2c1c34'], fog: ['#2a1a38', 18, 44], sun: ['#ffd49a', 3.0, [-0.5, 0.72, 0.66]], light: ['#a48ce8', 1.2],
    lamps: [['#ffb040', 60, [-4.6, 2.6, -3.4]], ['#ffb040', 60, [5, 2.8, -3.6]], ['#ffd890', 26, [0, 6.4, -6]]],
    furnish(set, put) {
      for (let i = -9; i <= 9; i++) for (let j = -6; j <= 4; j++) set.box([1.96, 0.1, 1.96], (i + j) % 2 ? 'coatDark' : 'ironDark', [i * 2, 0, j * 2], { bevel: 0.04 });
      for (let i = -8; i <= 8; i++) for (let j = 0; j < 6; j++) set.box([2.3, 2.3, 0.4], (i + j) % 3 ? 'coatDark' : 'coat', [i * 2.4, 1.2 + j * 2.4, -10], { bevel: 0.1 });
      // its door stands open: a round of steel with a wheel
      set.rod(3.5, 0.9, 'z', 'metal', [0, 3.7, -9.4], { sides: 48 }).rod(3.1, 1.1, 'z', 'gold', [0, 3.7, -9.3], { sides: 48 }).rod(2.9, 1.3, 'z', 'metalDark', [0, 3.7, -9.2], { sides: 48 }).ring(1.1, 0.16, 'z', 'gold', [0, 3.7, -8.4]);
      for (let i = 0; i < 12; i++) set.rod(0.22, 0.5, 'z', 'gold', [Math.cos(i * 0.5236) * 2.4, 3.7 + Math.sin(i * 0.5236) * 2.4, -8.5]);
      for (let i = 0; i < 3; i++) set.rod(0.09, 2.9, 'x', 'gold', [0, 3.7, -8.3], { turn: [0, 0, i * 60] });
      for (const [x, z, size] of [[-4.9, -2.6, 0.8], [5.1, -2.4, 0.84], [-6.2, -4.6, 1.1], [6.6, -5, 1.1], [4.6, -5.8, 0.8], [-4.4, -6, 0.8]]) put(thing('coins', '#f0a828'), x, 0, z, x * 30, size);
      for (const [x, z, turn, colour] of [[-5.4, -0.2, 30, '#b8402f'], [5.8, 0, -34, '#3d78a8'], [-7.6, -2.4, 20, '#7a4a9a']] as const) put(thing('chest', colour), x, 0, z, turn, 0.8);
      for (const x of [-6, 6.2]) for (let i = 0; i < 9; i++) set.box([0.95, 0.3, 0.44], 'gold', [x + (i % 3 - 1) * 1.0, 0.2 + Math.floor(i / 3) * 0.32, -7.2], { bevel: 0.06 });
      put(brazier(), -3.9, 0, -8, 0, 0.9); put(brazier(), 4, 0, -8, 0, 0.9);
    },
    skin: { coat: '#43305c', coatDark: '#38284e' },
  },
};

/** Height of a scene that lies above the screen, but for tall phones. */
const TALL = 280;

/** An event: its land, its thing, the paint that this wears, and where it stands. */
interface Banner {
  land: string;
  thing?: () => THREE.Group;
  skin?: Skin;
  at?: Vec;
  turn?: number;
  scale?: number;
}
export const BANNERS: Record<string, Banner> = {
  carnival: { land: 'spring', thing: lionTank, turn: 50, at: [0.6, 0.06, -0.1], scale: 0.86, skin: { coat: '#d62a1c', main: '#b3261c', camo: '#8a1c16', second: '#f0c040', accent: '#ffc838', dark: '#9a6a22' } },
  offer: { land: 'winter', thing: giftTruck, turn: 40, at: [0.1, 0, -0.1], scale: 1.08, skin: { main: '#e07c1e', camo: '#c4681a', second: '#f2e6c8', dark: '#3a322c' } },
  market: { land: 'boats', thing: dragonBoat, turn: 38, at: [0.5, 0.3, -0.2], scale: 0.84, skin: { coat: '#d8402a', accent: '#ffc23a' } },
  stairs: { land: 'vault', thing: stairs, turn: 16, at: [1.4, 0, 0.3], scale: 0.82 },
  gems: { land: 'harvest', thing: gemCart, turn: 24, at: [1.5, 0, 0.3], scale: 0.88, skin: { coat: '#a8481e', coatDark: '#5a2a16' } },
  supplies: { land: 'yard', thing: supplies, turn: 14, at: [1.1, 0, 0.2], scale: 0.98, skin: { coatDark: '#34382a' } },
  gold: { land: 'parade', thing: goldTruck, turn: 40, at: [0.3, 0, -0.1], scale: 1.04, skin: { main: '#4f6a3a', camo: '#3f5730', second: '#e6dcc0', dark: '#2c2f26' } },
  ...Object.fromEntries(Object.keys(LANDS).map((land): [string, Banner] => [land, { land }])),
};

export function banner(name: string, width: number, height: number, samples: number, draft: number) {
  const { land, thing, skin, at = [0, 0, 0], turn = 0, scale = 1 } = BANNERS[name];
  const { ground, sky, paintSky, fog, sun, light: air, lamps, furnish, skin: own } = LANDS[land];
  wearSkin({ dust: ground[0], ...own, ...skin });
  dress('own');
  dust.value.set(ground[0]);
  snowfall.value = 0;
  const place = new THREE.Group();
  const figure = new THREE.Group();
  const stand = (room: THREE.Group): Put => (made, x, y, z, about = 0, size = 1) => {
    made.traverse((part) => part instanceof Part && part.merge());
    made.position.set(x, y, z);
    made.rotation.y = (about * Math.PI) / 180;
    made.scale.setScalar(size);
    room.add(made);
  };
  const set = new Part('set');
  furnish(set, stand(place));
  set.merge();
  place.add(set, floor(ground));
  if (thing) stand(figure)(thing(), ...at, turn, scale);
  dress('own');
  const light = new THREE.Group();
  for (const [colour, strength, spot] of lamps) {
    const lamp = new THREE.PointLight(colour, strength, 16, 1.8);
    lamp.position.set(...spot);
    light.add(lamp);
  }
  const [w, h] = [Math.round(width * draft), Math.round(height * draft)];
  // tall phones show more of the sky
  const [tall, page] = [TALL * draft, h - TALL * draft];
  const back = Object.assign(document.createElement('canvas'), { width: w, height: h });
  const context = back.getContext('2d', { willReadFrequently: true })!;
  context.translate(0, tall);
  const above = context.createLinearGradient(0, -tall * 0.9, 0, page * 0.6);
  for (const [i, colour] of sky.entries()) above.addColorStop(i / (sky.length - 1), colour);
  context.fillStyle = above;
  context.fillRect(0, -tall, w, h);
  paintSky?.(context, w, page);
  context.resetTransform();
  const { data } = context.getImageData(0, 0, w, h);
  const frame = {
    width: w, height: h, scale: 1, pitch: 0, origin: [0, 0] as [number, number], sun: sun[2], sunColour: sun[0], sunPower: sun[1], skyColour: air[0], skyPower: air[1], reach: 15, above: tall,
    fog: { colour: fog[0], from: fog[1], to: fog[2] },
  };
  const lens = { eye: [0, 3.95, 18] as Vec, at: [0, 2.6, 0] as Vec, angle: (360 / Math.PI) * Math.atan(((height + TALL) / (height - TALL)) * Math.tan((12.25 * Math.PI) / 180)) };
  // the land is out of focus and has the thing's shadow; the thing itself is photographed alone, and sharp
  const shown = new Map<THREE.Mesh, THREE.Material>();
  figure.traverse((mesh) => {
    if (!(mesh instanceof THREE.Mesh)) return;
    shown.set(mesh, mesh.material);
    mesh.material = unseen;
  });
  const picture = develop(film(new THREE.Group().add(place, figure, light), { ...frame, samples, lens: { ...lens, open: 0.36 } }), w, h, {
    behind: (x, y) => [0, 1, 2].map((i) => data[(y * w + x) * 4 + i]),
    bright: 1.04,
    // the edges stay back
    grade: (rgb, x, y) => {
      const edge = step(0.34, 0.56, Math.abs(x / w - 0.5)) * 0.36 + step(0.84, 1, (y - tall) / page) * 0.4;
      for (let i = 0; i < 3; i++) rgb[i] *= 1 - edge;
    },
  });
  if (thing) {
    for (const [mesh, paint] of shown) mesh.material = paint;
    const alone = develop(film(new THREE.Group().add(figure, light), { ...frame, samples: Math.round(samples * 0.7), lens, room: 0.4, skyPower: air[1] * 0.6, sunPower: sun[1] * 1.15 }), w, h, { bright: 1.14 });
    const paper = picture.getContext('2d')!;
    paper.setTransform(1, 0, 0, 0.2, w * 0.53, tall + page * 0.82);
    glow(paper, 0, 0, w * 0.42, '#0a0608e0');
    paper.resetTransform();
    if (ground[2] < 0.4) {
      // what swims is mirrored
      const line = tall + page * 0.845;
      paper.save();
      paper.beginPath();
      paper.rect(0, line - page * 0.05, w, h);
      paper.clip();
      paper.globalAlpha = 0.34;
      paper.filter = `blur(${3 * draft}px)`;
      paper.setTransform(1, 0, 0, -0.8, 0, line * 1.8);
      paper.drawImage(alone, 0, 0);
      paper.restore();
    }
    paper.drawImage(outlined(alone, 1.4 * draft, 0.8), 0, 0);
  }
  wearSkin({});
  return picture;
}
const unseen = new THREE.MeshBasicMaterial({ colorWrite: false, depthWrite: false });

function floor([colour, second, rough, bumps]: Land['ground']) {
  const geometry = new THREE.PlaneGeometry(64, 46, 180, 130).rotateX(-Math.PI / 2).translate(0, -0.06, -12);
  const { position } = geometry.attributes;
  const colours = new Float32Array(position.count * 3);
  const [a, b] = [new THREE.Color(colour), new THREE.Color(second)];
  const mixed = new THREE.Color();
  const water = rough < 0.4;
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const lump = cloud(x / 64 + 0.5, z / 46 + 0.8, water ? 26 : 12, 5, 4);
    position.setY(i, position.getY(i) + (lump - 0.5) * bumps * (water ? 3 : 1 + 3 * step(3, 7, Math.hypot(x, z * 1.4))));
    mixed.copy(a).lerp(b, step(0.4, 0.62, cloud(x / 64 + 0.5, z / 46 + 0.8, 9, 15, 4)));
    colours.set([mixed.r, mixed.g, mixed.b], i * 3);
  }
  geometry.setAttribute('color', new THREE.BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  const mesh = new THREE.Mesh(geometry, new THREE.MeshStandardMaterial({ vertexColors: true, roughness: rough, metalness: water ? 0.3 : 0 }));
  mesh.receiveShadow = true;
  return mesh;
}
