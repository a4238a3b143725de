import * as THREE from 'three';
import { Part } from '../Part.ts';
import { dress, dust, snowfall, wearSkin } from '../paints.ts';
import { cloud, colour, step } from './battlefields.ts';
import { bloomed, develop, film } from './landStudio.ts';
import { banner, barrels, crates, deadTree, floodlight, hedgehog, random, rocks, ruin, sandbags, wreck } from './scenery.ts';
import { plates, soil } from './soil.ts';

const SIZE = [720, 1560] as const;
/** The paved round in which the holder stands. */
const ROUND = 4.6;
const SKY: [number, string][] = [[0, '#1c2444'], [0.16, '#39406e'], [0.27, '#84607e'], [0.36, '#d98a62'], [0.43, '#ffc27c'], [1, '#ffc27c']];

/** The post that one player holds against all others: a round of sandbags among ruins, in the last light. Its middle stays free for them. */
export function post(samples: number, draft: number) {
  const [width, height] = SIZE.map((side) => Math.round(side * draft));
  wearSkin({ dust: '#8a6f52' });
  dress('own');
  dust.value.set('#8a6f52');
  snowfall.value = 0;
  const land = new THREE.Group();
  const far = (x: number, z: number) => Math.hypot(x, z * 1.1);
  const high = (x: number, z: number) => 0.9 * step(ROUND + 2.6, ROUND + 0.4, far(x, z)) + (cloud(x / 60 + 0.5, z / 60 + 0.5, 22, 3, 3) - 0.5) * 0.5 * step(ROUND + 1, ROUND + 5, far(x, z))
    + step(-24, -52, z) * cloud(x / 90 + 0.5, z / 90 + 1, 9, 13, 5) * 15;
  land.add(soil([-34, 34, -56, 22], 24 * draft, {
    height: high, cell: 0.4,
    paint(x, z, into) {
      const [u, v] = [x / 60 + 0.5, z / 60 + 0.5];
      const [edge, own] = plates(x + (cloud(u, v, 30, 41, 2) - 0.5), z, far(x, z) < ROUND ? 1.5 : 4.2, 3);
      into.set('#a98a63').lerp(colour('#7d6448'), step(0.46, 0.54, cloud(u, v, 12, 21, 4)) * 0.7);
      if (far(x, z) < ROUND) into.set('#8c8478');
      into.multiplyScalar(0.92 + own * 0.14 - 0.24 * step(0.09, 0.03, edge));
      // scorched by all who came
      into.multiplyScalar(1 - 0.35 * step(0.6, 0.68, cloud(u, v, 26, 57, 3)) * step(ROUND, ROUND + 2, far(x, z)));
    },
  }));
  const put = (thing: THREE.Group, x: number, z: number, turn = 0, scale = 1, sink = 0.1) => {
    thing.traverse((part) => part instanceof Part && part.merge());
    thing.position.set(x, high(x, z) - sink, z);
    thing.rotation.y = (turn * Math.PI) / 180;
    thing.scale.setScalar(scale);
    land.add(thing);
  };
  // the way in lies towards the viewer
  for (let i = 0; i < 9; i++) {
    const angle = 0.8 * Math.PI + (i / 8) * 1.4 * Math.PI;
    put(sandbags(6, 3), Math.cos(angle) * (ROUND + 0.3), Math.sin(angle) * (ROUND + 0.3) * 0.9, 90 - (angle * 180) / Math.PI, 0.95);
  }
  put(ruin(4, 9, 5, 3, 'brick'), -8.4, -9, 12); put(ruin(9, 8, 5, 2, 'brick'), 8.8, -8.4, -14); put(ruin(13, 12, 5, 4, 'stone'), 1.5, -18, 4);
  for (const [x, turn] of [[-4.4, 20], [4.4, -20]]) put(banner(6.4), x, -4.6, turn);
  put(floodlight(8), -7.2, -3.6, 140); put(floodlight(8), 7.2, -3.6, -140);
  put(crates(), -3.3, -2.6, 20, 0.9); put(barrels(3), 3.4, -2.6, 0, 0.9); put(wreck('light'), -2.4, -9.6, 70, 1, 0.3); put(barrels(8), -7.6, 1.4, 40);
  for (const [x, z, turn] of [[-6.8, 6.4, 10], [6.9, 5.8, 60], [-9.4, 3.2, 40], [9.6, 2.2, 80]]) put(hedgehog(1.5), x, z, turn);
  put(wreck('tank'), -9.6, 9.2, 150, 1, 0.3); put(wreck('truck'), 10.4, 8.6, 40, 1, 0.3); put(deadTree(5, 7), 13, -4);
  for (let i = 0; i < 14; i++) put(rocks(i + 2, 0.3 + random(i) * 0.7), (i % 2 ? 1 : -1) * (7 + random(i + 7) * 9), -12 + random(i + 3) * 26, i * 40);
  for (const [tint, power, x, y, z] of [['#ffb060', 90, -5, 5.4, -2], ['#ffb060', 90, 5, 5.4, -2], ['#ff7a2c', 46, 0, 1.6, -12]] as const) {
    const lamp = new THREE.PointLight(tint, power, 30, 1.8);
    lamp.position.set(x, y, z);
    land.add(lamp);
  }
  dress('own');
  const taken = film(land, {
    width, height, scale: 1, pitch: 0, origin: [width / 2, height / 2], samples, sun: [-0.66, 0.5, 0.4], sunColour: '#ffc08a', sunPower: 3.9, skyColour: '#98a2e0', skyPower: 1.2,
    reach: 24, lens: { eye: [0, 8.2, 22], at: [0, 1.9, 0], angle: 50 }, fog: { colour: '#c08a70', from: 46, to: 150 },
  });
  wearSkin({});
  const picture = develop(taken, width, height, {
    bright: 1.12,
    grade(rgb, _, y) {
      const low = 1 - 0.5 * step(0.66, 1, y / height);
      for (let i = 0; i < 3; i++) rgb[i] *= low;
    },
    behind: (x, y) => evening(x / width, y / height),
  });
  return bloomed(picture, 7 * draft, 0.32);
}

function evening(u: number, v: number) {
  const i = Math.max(0, SKY.findLastIndex(([stop]) => v >= stop));
  const [[from, a], [to, b]] = [SKY[i], SKY[Math.min(SKY.length - 1, i + 1)]];
  const into = colour(a).lerp(colour(b), to > from ? (v - from) / (to - from) : 0);
  const cover = step(0.5, 0.66, cloud(u * 0.5 + 0.2, v * 3.4, 4, 31, 5)) * step(0.44, 0.2, v);
  into.lerp(colour('#ffa878'), cover * 0.45);
  return into.convertLinearToSRGB().toArray().map((value) => value * 255);
}
