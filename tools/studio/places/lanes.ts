import * as THREE from 'three';
import { merged } from './base.ts';
import { cloud, colour, step } from './battlefields.ts';
import { disc, distanceFrom, mapLand, type Point, roads, type Tints } from './mapLand.ts';
import { Part } from '../Part.ts';
import { dress, dust, snowfall, wearSkin } from '../paints.ts';
import { crates, deadTree, hedgehog, leafy, pine, random, rocks, sandbags, wreck } from './scenery.ts';
import { soil } from './soil.ts';
import { unseen } from './warLand.ts';

// Two camps, three lanes, a river between them. Buildings and fighters are pictures of their own.

const MAP = { width: 1080, height: 1440, scale: 11, pitch: 43 };
const WAY: Tints = ['#5c4c34', '#d4b47e', '#b99664'];
/** What stands at the end of each lane, and how large beside what grows here. */
const HOUSES = ['jz2', 'jz1', 'jz3'];
const HOUSE = 0.93;
const BANK = { own: '#8fa4c4', foe: '#b06a50' } as const;

/** One road comes to a camp from afar (`down`: 1 from below, -1 from above) and forks to its three buildings. */
const behind = ([left, middle, right]: readonly Point[], down: number): Point[][] => {
  const at = (x: number, away: number): Point => [x, middle[1] + away * down];
  return [
    [middle, at(552, 90), at(540, 190), at(470, 300), at(540, 430), at(610, 600)],
    [left, at(296, 80), at(330, 170), at(430, 200), at(492, 236), at(489, 300)],
    [right, at(790, 80), at(760, 150), at(650, 160), at(500, 206), at(489, 300)],
  ];
};

/** `ways`: the cells of each lane from the own end on; `feet`: of the own buildings, then of the enemy's. */
export function lanes(ways: readonly Point[][], feet: readonly Point[], samples: number, draft: number) {
  const { land, kept, isFree, spot, put, photo } = mapLand(MAP, draft);
  const sites = feet.map(spot);
  for (const site of sites) kept.push([site, 13]);
  const paths = [...ways.map((way, lane) => [feet[lane], ...way, feet[lane + ways.length]]), ...behind(feet.slice(0, 3), 1), ...behind(feet.slice(3), -1)].map((way) => way.map(spot));
  const fromWay = distanceFrom(paths);
  const [, river] = spot([0, (ways[0][0][1] + ways[0].at(-1)![1]) / 2]);
  const bank = (x: number, z: number) => Math.abs(z - river - Math.sin(x * 0.11) * 1.6) - 4.2;
  const height = (x: number, z: number) => {
    const [u, v] = [x / 110 + 0.5, z / 110];
    return -2 * step(0.6, -0.9, bank(x, z)) + Math.max(-0.2, (cloud(u, v, 6, 5, 3) - 0.42) * 3.4 * step(5, 10, fromWay(x, z)) * step(1, 6, bank(x, z)));
  };
  land.add(soil([-54, 54, -106, 106], MAP.scale * Math.max(0.5, draft), {
    height, cell: 0.6,
    paint(x, z, into) {
      const [u, v] = [x / 110 + 0.5, z / 110];
      const foe = step(6, -6, z - river + (cloud(u, v, 6, 71, 2) - 0.5) * 14);
      const patch = cloud(u, v, 9, 21, 3) + 0.05 * (cloud(u, v, 60, 33, 2) - 0.5);
      into.set('#9aa04e').lerp(colour('#b08a5c'), foe).lerp(colour('#7c8a3e').lerp(colour('#96704a'), foe), step(0.47, 0.49, patch)).multiplyScalar(0.94 + 0.12 * cloud(u, v, 80, 31, 2));
      into.lerp(colour('#c8ae78'), step(2.2, 1.4, bank(x, z)) * 0.8);
      if (bank(x, z) < -0.5) into.set('#5d6a58');
    },
    draw(pen) {
      roads(pen, paths, 7.4, WAY);
      for (const [i, site] of sites.entries()) {
        disc(pen, site, 10.5, '#4a3c30', 0.45);
        disc(pen, site, 9.9, i < ways.length ? BANK.own : BANK.foe);
        disc(pen, site, 8.8, '#c2ae8c', 0.75);
      }
    },
  }));
  const water = new THREE.Mesh(new THREE.PlaneGeometry(120, 16).rotateX(-Math.PI / 2), new THREE.MeshStandardMaterial({ color: '#2b8ca0', roughness: 0.12, metalness: 0.25, emissive: '#0a3c48' }));
  water.position.set(0, -0.9, river);
  water.receiveShadow = true;
  land.add(water);

  for (const way of ways) {
    const bridge = new Part('bridge').box([7.6, 0.5, 12.4], 'concrete', [0, 0.05, 0]).ribs(9, [7.6, 0.1, 0.16], [0, 0, 1.36], 'stone', [0, 0.33, 0]);
    for (const side of [-1, 1]) {
      bridge.box([0.5, 1.2, 12.4], 'plaster', [side * 3.8, 0.7, 0]);
      for (const z of [-5.9, 5.9]) bridge.box([1.1, 2.2, 1.1], 'concrete', [side * 3.8, 1.1, z]).box([0.7, 0.5, 0.7], 'lamp', [side * 3.8, 2.4, z]);
    }
    const middle = way.length / 2;
    const [from, to] = [spot(way[middle - 1]), spot(way[middle])];
    put(new THREE.Group().add(bridge), [(from[0] + to[0]) / 2, river], (Math.atan2(to[0] - from[0], to[1] - from[1]) * 180) / Math.PI);
  }
  for (const [i, site] of sites.entries()) put(unseen(HOUSES[i % ways.length]), site, 0, HOUSE);
  const rows: [() => THREE.Group, number, number, number][] = [
    [() => sandbags(8, 3), 432, 925, 0], [() => sandbags(8, 3), 648, 925, 0], [() => sandbags(8, 3), 236, 668, 0], [() => sandbags(8, 3), 640, 628, 0],
    [() => hedgehog(2), 424, 866, 0], [() => hedgehog(2), 648, 872, 40], [() => hedgehog(2), 430, 690, 30], [() => hedgehog(2), 644, 700, 70],
    [crates, 430, 1040, 20], [crates, 655, 1050, -14], [() => wreck('tank'), 905, 660, 30], [() => wreck('truck'), 172, 590, 120],
  ];
  for (const [make, x, y, turn] of rows) {
    const place = spot([x, y]);
    put(make(), place, turn, 1.3, -0.1);
    kept.push([place, 4]);
  }
  const trees = Array.from({ length: 8 }, (_, i) => [merged(i % 2 ? pine(i + 2, 7) : leafy(i + 2, 6.4)), merged(deadTree(i + 2, 7.4))]);
  for (let i = 0; i < 820; i++) {
    const [x, z] = [(random(i * 2.1 + 5) - 0.5) * 104, (random(i * 3.7 + 6) - 0.5) * 206];
    const isFoe = z < river;
    if (fromWay(x, z) < 7.4 || bank(x, z) < 2.6 || !isFree(x, z, 1.6) || cloud(x / 110 + 0.5, z / 110, 7, 91, 2) < (isFoe ? 0.56 : 0.47)) continue;
    put(trees[i % 8][isFoe ? 1 : 0].clone(), [x, z], i * 67, 0.75 + random(i) * 0.45, height(x, z) - 0.1);
    kept.push([[x, z], isFoe ? 3 : 0.8]);
  }
  for (let i = 0; i < 110; i++) {
    const [x, z] = [(random(i * 5.1 + 2) - 0.5) * 104, (random(i * 1.7 + 9) - 0.5) * 206];
    if (fromWay(x, z) > 6 && bank(x, z) > 1 && isFree(x, z)) put(rocks(i, 0.7 + random(i) * 1.4), [x, z], i * 40, 1, height(x, z) - 0.2);
  }
  wearSkin({ main: '#4f6a90', camo: '#476088', second: '#c9b48a', accent: '#e3a02c', concrete: '#a89a86', plaster: '#c0ac8c', dust: '#8f8456', leaves: '#5f7c34', needles: '#3f5c38' });
  dress('own');
  dust.value.set('#8f8456');
  snowfall.value = 0;
  return photo(samples);
}
