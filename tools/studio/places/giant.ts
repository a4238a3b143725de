import * as THREE from 'three';
import { colossus } from '../figures/colossus.ts';
import { Part } from '../Part.ts';
import { dress, dust, material, seamWidth, snowfall, wearSkin } from '../paints.ts';
import { cloud, colour, step } from './battlefields.ts';
import { bloomed, develop, film } from './landStudio.ts';
import { floodlight, random, rocks, sandbags } from './scenery.ts';
import { plates, soil } from './soil.ts';

const SIZE = [720, 1560] as const;
/** How much more of the picture lies above its middle: the sky of tall phones. */
const ABOVE = 140;
/** Where he stands in it. */
const FIGURE = { x: 26, y: 374, width: 669, height: 590 } as const;
const SKIN = {
  main: '#5a5860', camo: '#56545c', second: '#96744a', energy: '#ff9a58', energyGlow: '#ff4a10', accent: '#b8321e', coat: '#3a0c04', ironDark: '#39393f',
  gun: '#5a5a62', rust: '#5a4038', dust: '#6a5650', lava: '#ff9a30',
};
const SKY: [number, string][] = [[0, '#171a3a'], [0.14, '#2f2d5c'], [0.26, '#6a4272'], [0.36, '#c05e56'], [0.44, '#ff9e56'], [0.5, '#ffce86'], [1, '#ffce86']];
const HOLE = { x: 0, z: -22, radius: 16.5 } as const;
const LAMPS = [
  ['#ff6414', 520, 0, -1, -11], ['#ff6a1c', 560, -13, 0, -10], ['#ff6a1c', 560, 13, 0, -10], ['#ffb060', 120, -18, 6, 4], ['#ffb060', 120, 18, 6, 4],
  ['#6a90ff', 1500, -24, 26, -36], ['#6a90ff', 1500, 24, 26, -36],
] as const;

const far = (x: number, z: number) => Math.hypot(x - HOLE.x, (z - HOLE.z) * 1.05) + (cloud(x / 90 + 0.5, z / 90, 14, 5, 3) - 0.5) * 5;

function high(x: number, z: number) {
  const r = far(x, z);
  const [u, v] = [x / 160 + 0.5, z / 160];
  const rim = 2.6 * Math.exp(-(((r - HOLE.radius - 1.6) / 2.4) ** 2)) * (z < HOLE.z + 8 ? 1.8 : 0.8);
  const hills = step(-46, -110, z) * (cloud(u, v, 9, 13, 5) * 34 - 6) + step(16, 60, Math.abs(x)) * 4 * cloud(u, v, 20, 23, 3);
  return rim + hills - 9 * step(HOLE.radius, HOLE.radius - 5, r) + (cloud(u, v, 60, 3, 3) - 0.5) * 0.7 * step(14, -6, z);
}

/** Plates of dry ground; near the pit they are burnt, and the fire shows between them. */
function ground(x: number, z: number, into: THREE.Color) {
  const [u, v] = [x / 72 + 0.5, z / 72];
  const [warpX, warpZ] = [(cloud(u, v, 16, 41, 2) - 0.5) * 4, (cloud(u, v, 16, 43, 2) - 0.5) * 4];
  const [edge, own] = plates(x + warpX, z + warpZ, 4.6, 3);
  const [small, part] = plates(x + warpX, z + warpZ, 1.5, 8);
  const burnt = step(HOLE.radius + 14, HOLE.radius + 1, far(x, z));
  into.set('#7c6254').lerp(colour('#5f4b4a'), step(0.44, 0.52, cloud(u, v, 9, 21, 4)) * 0.8).lerp(colour('#3a2c30'), burnt * 0.85);
  into.multiplyScalar(0.9 + own * 0.16 + part * 0.05);
  const open = 0.05 + 0.3 * burnt;
  const crack = step(open + 0.05, open * 0.6, edge) * Math.max(burnt, 0.55);
  into.multiplyScalar(1 - 0.62 * crack - 0.16 * step(0.09, 0.02, small) * (0.4 + burnt));
  into.multiplyScalar(1 + 0.16 * step(open + 0.1, open + 0.2, edge) * step(open + 0.42, open + 0.24, edge));
  return step(open * 0.8, open * 0.2, edge) * step(0.2, 0.85, burnt) * (0.5 + 0.5 * cloud(u, v, 30, 77, 2));
}

/**
 * The world boss and the crater in which he stands, at dusk: one or the other. They lie exactly on each other, and he is
 * cut where rocks hide him: so he can move.
 */
export function giant(what: 'pit' | 'boss', samples: number, draft: number) {
  const [width, height] = SIZE.map((side) => Math.round(side * draft));
  wearSkin(SKIN);
  dress('own');
  dust.value.set(SKIN.dust);
  snowfall.value = 0;
  const land = new THREE.Group();
  land.add(soil([-90, 90, -140, -38], 5 * draft, {
    height: high, cell: 0.6,
    paint(x, z, into) {
      const [u, v] = [x / 90 + 0.5, z / 90];
      const slope = Math.hypot(high(x + 0.6, z) - high(x, z), high(x, z + 0.6) - high(x, z)) / 0.6;
      into.set('#6a5050').lerp(colour('#4a3c4c'), step(0.4, 0.62, cloud(u, v, 12, 21, 4))).lerp(colour('#3c3240'), step(0.5, 1, slope) * 0.8);
    },
  }));
  land.add(soil([-36, 36, -38.2, 42], 30 * draft, { height: high, cell: 0.4, paint: ground }));
  const fire = new THREE.Mesh(new THREE.CircleGeometry(15.5, 48).rotateX(-Math.PI / 2), new THREE.MeshBasicMaterial({ color: '#ff7a1c' }));
  fire.position.set(HOLE.x, -7, HOLE.z);
  land.add(fire);
  const put = (thing: THREE.Group, x: number, y: number, z: number, turn = 0) => {
    thing.traverse((part) => part instanceof Part && part.merge());
    thing.position.set(x, y, z);
    thing.rotation.y = (turn * Math.PI) / 180;
    land.add(thing);
    return thing;
  };
  const boss = put(colossus(), 0, 4.4, HOLE.z, 84);
  boss.scale.set(2.9, 3.3, 2.9);
  for (let i = 0; i < 22; i++) {
    const angle = (i / 22) * 6.283 + random(i) * 0.2;
    const r = HOLE.radius + 1.6 + random(i + 4) * 2;
    const [x, z] = [HOLE.x + Math.cos(angle) * r, HOLE.z + Math.sin(angle) * r * 0.95];
    if (z <= HOLE.z + 12 || Math.abs(x) >= 4) put(rocks(i + 3, 0.9 + random(i + 8) * 1.3), x, high(x, z) - 0.5, z, i * 50);
  }
  // he has broken through here: in a fight elsewhere the ground about him comes along
  const rubble = new THREE.Group();
  if (what === 'boss') {
    for (let i = 0; i < 15; i++) {
      const x = (i - 7) * 1.1 + random(i + 31) * 0.5;
      // lower towards both ends
      const size = (0.8 + random(i + 5) * 0.9) * (1.25 - Math.abs(i - 7) * 0.08);
      rubble.add(put(rocks(i + 40, size), x, high(0, -4.4) - 0.2, -4.4 + random(i + 9) * 0.8, i * 70));
    }
    land.add(rubble);
  }
  for (const [x, z] of [[-21, 2], [22, 0]]) put(floodlight(8), x, high(x, z) - 0.2, z, x > 0 ? -150 : 150);
  for (const [x, z, turn] of [[-9.2, 8, 10], [9.4, 7, -10]]) put(sandbags(8, 3), x, high(x, z) - 0.2, z, turn).scale.setScalar(0.9);
  for (const [tint, power, x, y, z] of LAMPS) {
    const lamp = new THREE.PointLight(tint, power, 70, 1.8);
    lamp.position.set(x, y, z);
    land.add(lamp);
  }
  dress('own');
  Object.assign(material('lava'), { emissiveIntensity: 0.8 }).color.set('#b03a08');
  material('lamp').emissiveIntensity = 0.5;
  // what is left out still hides and casts shadows
  const unseen = new THREE.MeshBasicMaterial({ colorWrite: false, depthWrite: what === 'boss' });
  for (const thing of land.children) {
    if ((thing === boss || thing === rubble) === (what === 'pit')) thing.traverse((mesh) => mesh instanceof THREE.Mesh && Object.assign(mesh, { material: unseen, renderOrder: -1 }));
  }
  seamWidth.value = 0.02;
  const taken = film(land, {
    width, height, scale: 1, pitch: 0, origin: [width / 2, height / 2], samples, sun: [-0.62, 0.62, 0.56], sunColour: '#ffc9a0', sunPower: 1.7,
    skyColour: '#8088e0', skyPower: 0.9, reach: 44, room: 0.3, above: Math.round(ABOVE * draft),
    lens: { eye: [0, 9.5, 46], at: [0, 3.4, -20], angle: 70.46, middle: [0, 4, -14], far: 500 }, fog: { colour: '#8a4a66', from: 84, to: 210 },
  });
  seamWidth.value = 1;
  wearSkin({});
  /** As a share of the ordinary screen's height. */
  const heightOf = (y: number) => (y / draft - 210) / 1280;
  const picture = develop(taken, width, height, {
    bright: 1.25,
    // deeper shadows; calm and dark towards the viewer
    grade(rgb, _, y) {
      const low = 1 - 0.5 * step(0.7, 1, heightOf(y));
      for (let i = 0; i < 3; i++) rgb[i] = (rgb[i] * 1.14 - 20) * low;
    },
    ...(what === 'pit' && { behind: (x: number, y: number) => dusk(x / width, heightOf(y)) }),
  });
  return what === 'pit' ? bloomed(picture, 7 * draft, 0.4) : cut(picture, draft);
}

function cut(picture: HTMLCanvasElement, draft: number) {
  const [x, y, width, height] = [FIGURE.x, FIGURE.y, FIGURE.width, FIGURE.height].map((value) => Math.round(value * draft));
  const made = Object.assign(document.createElement('canvas'), { width, height });
  made.getContext('2d')!.drawImage(picture, -x, -y);
  return made;
}

function dusk(u: number, v: number) {
  const i = Math.max(0, SKY.findLastIndex(([stop]) => v >= stop));
  const [[from, a], [to, b]] = [SKY[i], SKY[Math.min(SKY.length - 1, i + 1)]];
  const into = colour(a).lerp(colour(b), to > from ? Math.max(0, v - from) / (to - from) : 0);
  // long clouds, lit from below
  const here = cloud(u * 0.5 + 0.2, v * 3.4 + 1, 4, 12, 5);
  const below = cloud(u * 0.5 + 0.2, v * 3.4 + 1.05, 4, 12, 5);
  into.lerp(colour('#3d3058').lerp(colour('#ff9a68'), step(-0.02, 0.07, here - below)), step(0.5, 0.64, here) * step(0.5, 0.3, v) * (0.25 + 0.6 * step(0.05, 0.3, v)));
  // the light of the pit on the haze behind the giant
  into.lerp(colour('#ffa060'), 0.42 * Math.exp(-((((u - 0.5) / 0.36) ** 2 + ((v - 0.34) / 0.17) ** 2))));
  return into.convertLinearToSRGB().toArray().map((value) => value * 255);
}
