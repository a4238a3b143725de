import * as THREE from 'three';
import { Part, type Vec } from '../Part.ts';
import { dress, dust, type Paint, type Skin, snowfall, wearSkin } from '../paints.ts';
import { step } from '../places/battlefields.ts';
import { develop, film } from '../places/landStudio.ts';
import { riceCake } from './things.ts';

// A table at the river, where rice is wrapped in leaves: bowls with fillings, and the steamer.

const PITCH = 38;
/** Places on a heap that is highest in its middle. */
const heap = (count: number, wide: number, high: number): Vec[] => Array.from({ length: count }, (_, i) => {
  const [far, angle] = [Math.sqrt((i + 0.5) / count), i * 2.39996];
  return [Math.cos(angle) * far * wide, 0.1 + (1 - far * far) * high, Math.sin(angle) * far * wide];
});

const FILLINGS: Record<string, { skin: Skin; fill: (bowl: Part) => void }> = {
  scrou: {
    skin: { coat: '#a8431c', coatDark: '#5e2410', accent: '#f6cfa2' },
    fill: (bowl) => heap(12, 1.06, 0.8).forEach(([x, y, z], i) => {
      const turn: Vec = [z * 24, i * 47, -x * 24];
      bowl.box([0.62, 0.44, 0.62], 'coat', [x, y + 0.02, z], { turn, bevel: 0.1 }).box([0.65, 0.12, 0.65], 'accent', [x, y + 0.06, z], { turn, bevel: 0.04 });
    }),
  },
  scjd: { skin: { coat: '#ff9a1c' }, fill: (bowl) => heap(9, 1.0, 0.8).forEach(([x, y, z]) => bowl.ball(0.48, 'coat', [x, y + 0.1, z])) },
  scxia: {
    skin: { coat: '#f8743c', accent: '#ffab7c', coatDark: '#d8401c' },
    fill: (bowl) => heap(7, 0.86, 0.7).forEach(([x, y, z], shrimp) => {
      for (let i = 0; i < 8; i++) {
        const angle = shrimp * 1.9 + i * 0.52;
        bowl.ball(0.3 - i * 0.02, i % 2 ? 'accent' : 'coat', [x + Math.cos(angle) * 0.4, y + 0.16, z + Math.sin(angle) * 0.4], [1, 0.9, 1]);
      }
      const end = shrimp * 1.9 + 8.2 * 0.52;
      bowl.ball(0.2, 'coatDark', [x + Math.cos(end) * 0.38, y + 0.16, z + Math.sin(end) * 0.38], [1.1, 0.35, 1.1]);
    }),
  },
  scht: {
    skin: { coat: '#f07c74', accent: '#fbd3c4', coatDark: '#a8382c' },
    fill: (bowl) => heap(9, 0.86, 0.7).forEach(([x, y, z], i) => {
      const turn: Vec = [28 + z * 12, 0, -x * 22];
      bowl.rod(0.62, 0.16, 'y', 'coatDark', [x, y + 0.12, z], { turn }).rod(0.55, 0.19, 'y', 'coat', [x, y + 0.12, z], { turn }).rod(0.13, 0.2, 'y', 'accent', [x + (i % 2 ? 0.18 : -0.16), y + 0.13, z + 0.05], { turn });
    }),
  },
  scds: {
    skin: { coat: '#8c2430', coatDark: '#551018' },
    fill: (bowl) => {
      bowl.ball(1.2, 'coatDark', [0, 0, 0], [1, 0.72, 1]);
      heap(50, 1.24, 0.8).forEach(([x, y, z], i) => bowl.ball(0.17, 'coat', [x, y + 0.02, z], [1.35, 0.9, 0.95], { turn: [0, i * 70, 0] }));
    },
  },
  schz: { skin: { coat: '#c8281e', coatDark: '#7a1410' }, fill: (bowl) => heap(12, 1.0, 0.8).forEach(([x, y, z], i) => bowl.ball(0.36, i % 3 ? 'coat' : 'coatDark', [x, y + 0.06, z], [1.4, 0.95, 0.95], { turn: [0, i * 64, 12] })) },
  scld: {
    skin: { coat: '#7cbc34', coatDark: '#4c8420' },
    fill: (bowl) => {
      bowl.ball(1.2, 'coatDark', [0, 0, 0], [1, 0.72, 1]);
      heap(80, 1.26, 0.8).forEach(([x, y, z]) => bowl.ball(0.14, 'coat', [x, y + 0.02, z], [1.15, 0.95, 1]));
    },
  },
  scxg: {
    skin: { coat: '#94602f', accent: '#f2dcb4' },
    fill: (bowl) => heap(7, 0.92, 0.75).forEach(([x, y, z], i) => {
      const turn: Vec = [z * 26, i * 31, -x * 26];
      bowl.ball(0.56, 'coat', [x, y, z], [1, 0.62, 1], { turn });
      for (const across of [0, 90]) bowl.box([0.6, 0.07, 0.12], 'accent', [x, y + 0.33, z], { turn: [turn[0], i * 31 + across, turn[2]], bevel: 0.02 });
    }),
  },
};

function bowl(rim: Paint, fill: (bowl: Part) => void) {
  const part = new Part('top', [0, 8, 0]).lathe([[0, -1.0], [0.72, -1.0], [0.72, -0.84], [1.12, -0.6], [1.48, -0.12], [1.62, 0.3], [1.54, 0.34], [1.42, 0.1], [1.2, -0.08], [0, -0.12]], 'y', 'pearl', [0, 0, 0])
    .ring(1.58, 0.07, 'y', rim, [0, 0.32, 0]).ring(1.43, 0.05, 'y', rim, [0, -0.2, 0]);
  fill(part);
  return Object.assign(new Group().add(part), { userData: { yaw: 0, pitch: PITCH, room: 0.5 } });
}
const { Group } = THREE;

/** By the keys of their pictures. */
export const BOWLS = Object.entries(FILLINGS).map(([name, { skin, fill }], i) => (
  { key: `dwhd_${name}_zymm`, skin, make: () => bowl(i < 4 ? 'ruby' : 'emerald', fill) }
));

/** Two baskets of bamboo, one above the other, full of rice in leaves. */
export function steamer() {
  const part = new Part('top', [0, 8, 0]);
  for (const [y, r] of [[0, 2.9], [1.15, 2.9]]) {
    part.lathe([[r - 0.2, -0.5], [r, -0.5], [r, 0.5], [r - 0.2, 0.5], [r - 0.2, -0.5]], 'y', 'straw', [0, y, 0]);
    for (const edge of [-0.42, 0.42]) part.ring(r + 0.03, 0.1, 'y', 'wood', [0, y + edge, 0]);
    for (let i = 0; i < 14; i++) part.box([0.07, 0.66, 0.2], 'wood', [Math.cos(i * 0.449) * (r + 0.04), y, Math.sin(i * 0.449) * (r + 0.04)], { turn: [0, -i * 25.7, 0], bevel: 0.02 });
  }
  part.rod(2.7, 0.1, 'y', 'woodDark', [0, 1.1, 0]);
  const lid = new Part('lid', [2.5, 8.9, -2.3], [62, -18, 0]).lathe([[2.95, -0.3], [2.95, 0.1], [2.6, 0.34], [0, 0.6]], 'y', 'straw', [0, 0, 0]).ring(2.95, 0.12, 'y', 'wood', [0, -0.2, 0]).ring(1.9, 0.06, 'y', 'wood', [0, 0.46, 0]).ring(1, 0.06, 'y', 'wood', [0, 0.53, 0]).ring(0.4, 0.1, 'x', 'wood', [0, 0.75, 0]);
  const cakes = [[-1.6, 0, 0.9, 10], [0, 0, 1.5, -14], [1.6, 0, 0.8, 24], [-1.5, 0, -0.9, -20], [0.2, 0, -1.2, 8], [1.6, 0, -1, -8], [-0.8, 1.1, 0.2, 16], [0.85, 1.1, 0.1, -18], [0.05, 1.75, -0.7, 4]].map(([x, y, z, turn]) => {
    const [cake] = riceCake().children as Part[];
    cake.position.set(x, 9.85 + y, z);
    cake.rotation.set(-0.32, (turn * Math.PI) / 180, (turn * Math.PI) / 240);
    cake.scale.setScalar(0.66);
    return cake;
  });
  return Object.assign(new Group().add(lid, part, ...cakes), { userData: { yaw: 0, pitch: 27, room: 0.5 } });
}

/** Its far edge is that of the picture; two mats lie on it, and it grows dark towards the player. */
export function kitchen(samples: number, draft: number) {
  const [width, height, scale] = [720, 680, 80];
  wearSkin({ straw: '#7c5a34', wood: '#8a5426', bark: '#6e4220', leaves: '#5f9a3a', needles: '#3f7a2c' });
  dust.value.set('#8a6a44');
  snowfall.value = 0;
  const set = new Part('set');
  const deep = height / (scale * Math.sin((PITCH * Math.PI) / 180));
  const atRow = (y: number) => (y / height) * deep;
  for (let i = 0; i < 14; i++) set.box([12, 0.3, 1.08], i % 3 ? 'wood' : 'bark', [0, -0.15, i * 1.1 + 0.4], { bevel: 0.05 });
  for (const y of [212, 412]) {
    const z = atRow(y);
    set.box([8.3, 0.07, 3.5], 'woodDark', [0, 0.03, z], { bevel: 0.02 });
    for (let i = 0; i < 24; i++) set.rod(0.07, 8.2, 'x', 'straw', [0, 0.1, z - 1.62 + i * 0.141], { sides: 8 });
    for (const x of [-3.95, 3.95]) set.box([0.12, 0.04, 3.5], 'ruby', [x, 0.18, z], { bevel: 0.01 });
  }
  for (const [x, y, turn, paint] of [[-3.9, 74, 20, 'leaves'], [-3.3, 66, -28, 'needles'], [4, 70, 160, 'leaves'], [3.4, 80, 196, 'needles'], [4.1, 312, 170, 'leaves'], [3.4, 316, 4, 'needles']] as const) {
    set.plan([[-1.3, 0], [-0.5, 0.24], [0.4, 0.22], [1.4, 0], [0.4, -0.22], [-0.5, -0.24]], 0.04, paint, [x, 0.2, atRow(y)], { turn: [0, turn, 0], bevel: 0.01 });
  }
  for (let i = 0; i < 60; i++) set.ball(0.045, 'pearl', [Math.sin(i * 7.1) * 4.3, 0.05, atRow(96 + Math.sin(i * 3.3) * 20)], [1.7, 0.8, 0.8], { turn: [0, i * 50, 0] });
  set.merge();
  dress('own');
  const [w, h] = [Math.round(width * draft), Math.round(height * draft)];
  const taken = film(new Group().add(set), { width: w, height: h, scale: scale * draft, pitch: PITCH, origin: [w / 2, 0], samples, sun: [-0.7, 0.8, 0.2], sunColour: '#ffdca8', sunPower: 4, skyColour: '#a9c8e0', skyPower: 1.6, reach: 14 });
  wearSkin({});
  return develop(taken, w, h, {
    bright: 1,
    grade: (rgb, x, y) => {
      const edge = step(0.72, 0.88, y / h) * 0.75 + step(0.36, 0.56, Math.abs(x / w - 0.5)) * 0.25;
      for (let i = 0; i < 3; i++) rgb[i] *= 1 - Math.min(0.9, edge);
    },
  });
}
