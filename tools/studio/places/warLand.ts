import * as THREE from 'three';
import { merged } from './base.ts';
import { cloud, colour, step } from './battlefields.ts';
import { airdrop } from './buildings.ts';
import { develop, film, type Frame, outlined, withLamps } from './landStudio.ts';
import { BRIGHT, distanceFrom, made, mapLand, type Point, type Thing } from './mapLand.ts';
import { Part } from '../Part.ts';
import { dress, dust, material, type Side, snowfall, wearSkin } from '../paints.ts';
import { UNITS } from '../figures/units.ts';
import { barrels, crates, deadTree, hedgehog, pine, random, rocks, ruin, sandbags, tent, wreck } from './scenery.ts';
import { plates, soil } from './soil.ts';
import { all, bastion, cupola, flag, keep, lit, trade } from './strongholds.ts';

// The land that legions fight for, from above without perspective: burnt below, where it was taken, and green above.
// What can fall is a picture of its own; on the ground there is only its shadow.

const MAP = { width: 1296, height: 2880, scale: 16.5, pitch: 43 };
const LIGHT = { sun: [-0.8, 0.46, 0.42] as [number, number, number], sunColour: '#ffb878', sunPower: 4.9, skyColour: '#8f9ee4', skyPower: 1.5 };

/** Of the road, in the map's pixels. */
const WAY: Point[] = [
  [668, 2980], [648, 2670], [780, 2440], [715, 2200], [708, 1990], [676, 1800], [740, 1640], [735, 1420], [650, 1210], [590, 1060], [575, 880], [640, 690], [648, 470],
];
const CAMP: Point = [648, 2660];

/** In the order in which they are taken, and what events bring. */
const THINGS: Record<string, Thing> = {
  jz1: { make: gatehouse, size: 1.12, side: 'foe', width: 350, height: 330, foot: 96 },
  jz2: { make: watch, turn: 14, size: 1.08, side: 'foe', width: 280, height: 400, foot: 96 },
  jz3: { make: bastion, turn: -8, size: 1.06, side: 'foe', width: 360, height: 340, foot: 120 },
  jz4: { make: keep, size: 1.4, side: 'foe', width: 560, height: 460, foot: 158 },
  // those of a camp that stands against them on three lanes
  own1: { make: gatehouse, size: 1.12, side: 'own', width: 350, height: 330, foot: 96 },
  own2: { make: watch, turn: 14, size: 1.08, side: 'own', width: 280, height: 400, foot: 96 },
  own3: { make: bastion, turn: -8, size: 1.06, side: 'own', width: 360, height: 340, foot: 120 },
  box: { make: airdrop, turn: 20, size: 1.5, width: 170, height: 236, foot: 40 },
  treasure: { make: () => trade(2), size: 0.9, side: 'foe', width: 230, height: 210, foot: 66 },
};

function look(side: Side, isBlue = false) {
  wearSkin({ ...(isBlue ? { main: '#4a6a9c', camo: '#37527c' } : { main: '#6d7440', camo: '#4c5430' }), concrete: '#a0917e', plaster: '#b49c80', dust: '#8f7656', stone: '#857464', needles: '#46583a', burnt: '#4a3830', soot: '#2c2624' });
  dress(side);
  // their flags are red, whoever built the house
  if (side === 'foe') {
    const cloth = material('sapphireDark');
    cloth.color.set('#a8281c');
    cloth.emissive.set('#000');
  }
  if (isBlue) for (const paint of ['red', 'sapphireDark'] as const) material(paint).color.set('#2458b0');
  dust.value.set('#8f7656');
  snowfall.value = 0;
}

/** One of the buildings, which only casts its shadow. */
export function unseen(name: string): THREE.Group {
  const thing = made(THINGS[name]);
  const nothing = new THREE.MeshBasicMaterial({ colorWrite: false, depthWrite: false });
  thing.traverse((mesh) => {
    if (mesh instanceof THREE.Mesh) mesh.material = nothing;
  });
  return thing;
}

/** A building of the enemy, supplies or the treasure house by itself. */
export function warThing(name: string, samples: number) {
  const { width, height, foot, side = 'own' } = THINGS[name];
  const thing = made(THINGS[name]);
  look(side, name.startsWith('own'));
  const frame: Frame = { ...MAP, ...LIGHT, width, height, origin: [width / 2, height - foot], samples, reach: 24 };
  const land = new THREE.Group().add(thing);
  return withLamps(outlined(develop(film(land, frame), width, height, { bright: BRIGHT }), 1.1, 0.6), land, frame);
}

/** Round towers with a gate between them. */
function gatehouse() {
  const gate = new Part('gatehouse');
  for (const x of [-5, 5]) {
    gate.rod(3.1, 8.4, 'y', 'concrete', [x, 4.2, 0], { thin: 2.8, sides: 24 }).rod(3.4, 0.8, 'y', 'main', [x, 8.4, 0], { sides: 24 });
    for (let i = 0; i < 12; i++) gate.box([0.8, 1, 0.7], 'plaster', [x + Math.cos(i * 0.5236) * 3, 9.2, Math.sin(i * 0.5236) * 3], { turn: [0, -i * 30, 0] });
    cupola(gate.ring(3.15, 0.2, 'y', 'red', [x, 8.1, 0]), [x, 9, 0], x * 4, 1.3);
    gate.slab([[-0.9, 0], [0.9, 0], [0.9, -2.9], [0, -3.6], [-0.9, -2.9]], 0.14, 'red', [x, 7.6, 3.1], { bevel: 0.01 });
    lit(gate, 1, [x, 2.6, 2.95], [0, 2.7, 0], [0.8, 1.4, 0.4]);
  }
  gate.box([6, 6.4, 3], 'concrete', [0, 3.2, 0]).box([7, 0.7, 3.6], 'main', [0, 6.5, 0])
    .slab([[-2.2, 0], [-2.2, 3.4], [-1.2, 4.8], [1.2, 4.8], [2.2, 3.4], [2.2, 0]], 0.5, 'woodDark', [0, 0, 1.5], { bevel: 0.05 });
  for (const y of [1.2, 2.7]) gate.box([4.3, 0.3, 0.2], 'accent', [0, y, 1.82]);
  return all(flag(gate, [0, 6.6, 0], 7, 'red', 1.6));
}

/** A tall post with a dish. */
function watch() {
  const post = new Part('watch').box([10.4, 0.6, 8.4], 'stone', [0, 0.3, 0]).box([9, 3.6, 7], 'concrete', [0, 2.2, 0], { bevel: 0.12 })
    .box([9.5, 0.6, 7.5], 'main', [0, 4.2, 0]).box([4.4, 9, 4.4], 'plaster', [-1.4, 8.6, -0.8], { bevel: 0.12 }).box([5.4, 0.6, 5.4], 'main', [-1.4, 13, -0.8])
    .plan([[-2.5, -2.5], [2.5, -2.5], [2.5, 2.5], [-2.5, 2.5]], 1.9, 'glass', [-1.4, 13.2, -0.8], { taper: 1.1 }).box([6.2, 0.5, 6.2], 'red', [-1.4, 15.3, -0.8]);
  lit(post, 3, [-2.6, 2.6, 3.55], [2.2, 0, 0], [1.2, 1.2, 0.16]);
  lit(post, 3, [-1.4, 6, 1.46], [0, 2.2, 0], [1.6, 0.9, 0.16]);
  post.bar([0.2, 15.4, -2.6], [0.2, 20, -2.6], 0.14, 'iron').ball(0.32, 'red', [0.2, 20.1, -2.6]);
  const dish = new Part('dish', [3, 7.2, 0.6], [34, 0, -24]).lathe([[0, 0], [1.3, 0.2], [2.4, 0.7], [3.2, 1.5], [3.3, 1.4], [2.5, 0.5], [1.3, -0.06], [0, -0.25]], 'y', 'white', [0, 0, 0])
    .bar([0, 0, 0], [0, 2.6, 0], 0.1, 'gun').ball(0.35, 'red', [0, 2.7, 0]);
  return all(flag(post, [3.6, 4.4, -2.4], 7.6, 'red', 1.5).rod(0.5, 2.6, 'y', 'gun', [3, 5.6, 0.6]), dish);
}

/** `corners`: the upper left ones of the buildings' pictures, as the game puts them. */
export function warLand(corners: Point[], samples: number, draft: number) {
  const { land, kept, isFree, spot, put, photo } = mapLand(MAP, draft);
  const names = corners.map((_, place) => `jz${place + 1}`);
  const feet = corners.map(([x, y], place) => spot([x + THINGS[names[place]].width / 2, y + THINGS[names[place]].height - THINGS[names[place]].foot]));
  const camp = spot(CAMP);
  kept.push(...feet.map((place): [Point, number] => [place, 12.5]), [camp, 14]);

  const way = WAY.map(spot);
  const fromWay = distanceFrom([way]);
  // shells have torn the lower part
  const holes = Array.from({ length: 74 }, (_, i): [number, number, number] => [(random(i * 3.1 + 2) - 0.5) * 76, (random(i * 1.7 + 4) - 0.42) * 230, 1.2 + random(i) * 1.9])
    .filter(([x, z, r]) => z > -44 && fromWay(x, z) > 4 + r && isFree(x, z, -1));
  const near = new Map<number, typeof holes>();
  for (const hole of holes) for (let row = Math.floor((hole[1] - 6) / 4); row <= Math.floor((hole[1] + 6) / 4); row++) near.set(row, [...(near.get(row) ?? []), hole]);
  const holesAt = (z: number) => near.get(Math.floor(z / 4)) ?? [];
  const period = 80;
  const burntAt = (x: number, z: number) => step(-40, 10, z + (cloud(x / period + 0.5, z / period, 5, 71, 2) - 0.5) * 50);

  const height = (x: number, z: number) => {
    let y = (cloud(x / period + 0.5, z / period, 5, 5, 3) - 0.45) * 4 * step(6, 14, fromWay(x, z)) * (isFree(x, z, 2) ? 1 : 0.2);
    for (const [a, b, r] of holesAt(z)) {
      const far = Math.hypot(x - a, z - b) / r;
      if (far < 1.6) y += -0.48 * r * step(1, 0.2, far) + 0.3 * Math.exp(-(((far - 1.15) / 0.22) ** 2));
    }
    return y;
  };
  land.add(soil([-42, 42, -134, 134], MAP.scale * Math.max(0.45, draft), {
    height, cell: 0.55,
    paint(x, z, into) {
      const [u, v] = [x / period + 0.5, z / period];
      const burnt = burntAt(x, z);
      const patch = cloud(u, v, 7, 21, 3) + 0.05 * (cloud(u, v, 50, 33, 2) - 0.5);
      into.set('#a98a62').lerp(colour('#8a8a4c'), step(0.46, 0.48, patch) * (1 - burnt)).lerp(colour('#8c7058'), burnt * 0.8);
      // ash, and dry grass that the fire left
      const ash = cloud(u, v, 5, 51, 4);
      into.lerp(colour('#745c4c'), burnt * step(0.53, 0.55, ash) * 0.8).lerp(colour('#a39058'), burnt * step(0.42, 0.4, ash) * 0.75);
      const [edge] = plates(x + (cloud(u, v, 30, 3, 2) - 0.5) * 2, z, 3.4, 5);
      into.multiplyScalar(1 - 0.15 * burnt * step(0.14, 0.03, edge)).multiplyScalar(0.94 + 0.12 * cloud(u, v, 70, 31, 2));
      for (const [a, b, r] of holesAt(z)) {
        const far = Math.hypot(x - a, z - b) / r + (cloud(u, v, 60, 81, 2) - 0.5) * 0.3;
        if (far < 1.7) into.lerp(colour('#3c302a'), 0.85 * step(1.02, 0.9, far) + 0.35 * step(1.7, 1.1, far) * step(0.95, 1.05, far));
      }
    },
    draw: (pen) => drawRoad(pen, way, [...feet, camp]),
  }));

  // buildings are pictures of their own: here they only cast their shadows
  for (const [place, name] of names.entries()) put(unseen(name), feet[place]);
  // the camp of those who attack, and what lies beside the road
  for (const [x, y, turn] of [[440, 2640, 20], [860, 2660, -20], [500, 2790, 20], [800, 2800, -20]]) put(tent(1.5), spot([x, y]), turn);
  put(UNITS.truck(), spot([770, 2590]), 40, 1.3);
  put(all(flag(new Part('flag'), [0, 0, 0], 10, 'sapphire', 1.8)), spot([570, 2580]));
  const rows: [() => THREE.Group, number, number, number, number][] = [
    [crates, 528, 2610, 20, 1.4], [() => wreck('tank'), 330, 2120, 30, 1.2], [() => wreck('truck'), 1010, 2180, 130, 1.2], [() => wreck('heavy'), 240, 2470, 70, 1.2],
    [() => sandbags(8, 3), 560, 2120, 4, 1.2], [() => sandbags(8, 3), 880, 2122, -8, 1.2], [() => hedgehog(1.9), 470, 2200, 0, 1], [() => hedgehog(1.9), 960, 2060, 40, 1],
    [() => hedgehog(1.9), 300, 1960, 40, 1], [() => sandbags(8, 3), 330, 1620, 10, 1.2], [() => hedgehog(1.9), 860, 1600, 20, 1], [barrels, 640, 1440, 0, 1.4], [crates, 300, 1500, 20, 1.4],
    [() => ruin(4, 6, 5, 2), 1130, 1930, -14, 1], [() => ruin(9, 5, 5, 2), 120, 1590, 18, 1], [() => ruin(14, 6, 4, 1), 1150, 2440, 10, 1],
    [() => sandbags(8, 3), 700, 1110, 0, 1.2], [() => sandbags(8, 3), 980, 1106, 0, 1.2], [crates, 1030, 1010, 20, 1.4], [() => hedgehog(1.9), 420, 640, 0, 1], [() => hedgehog(1.9), 880, 640, 40, 1],
  ];
  for (const [make, x, y, turn, size] of rows) {
    const place = spot([x, y]);
    put(make(), place, turn, size, -0.1);
    kept.push([place, 4]);
  }
  const trees = Array.from({ length: 8 }, (_, i) => [merged(deadTree(i + 2, 8)), merged(pine(i + 2, 8))]);
  for (let i = 0; i < 520; i++) {
    const [x, z] = [(random(i * 2.1 + 5) - 0.5) * 78, (random(i * 3.7 + 6) - 0.5) * 262];
    const isBurnt = burntAt(x, z) > 0.5;
    if (fromWay(x, z) < 7 || !isFree(x, z, 3) || cloud(x / period + 0.5, z / period, 6, 91, 2) < (isBurnt ? 0.56 : 0.46) || holes.some(([a, b, r]) => Math.hypot(x - a, z - b) < r + 1)) continue;
    put(trees[i % 8][isBurnt ? 0 : 1].clone(), [x, z], i * 67, 0.75 + random(i) * 0.5, height(x, z) - 0.15);
    kept.push([[x, z], isBurnt ? 3 : 0.6]);
  }
  for (let i = 0; i < 90; i++) {
    const [x, z] = [(random(i * 5.1 + 2) - 0.5) * 78, (random(i * 1.7 + 9) - 0.5) * 262];
    if (fromWay(x, z) > 6 && isFree(x, z)) put(rocks(i, 0.7 + random(i) * 1.5), [x, z], i * 40, 1, height(x, z) - 0.2);
  }
  look('own');
  return photo(samples, LIGHT);
}

/** A paved road with its kerbs, a plot under each building, and what tanks leave behind. */
function drawRoad(pen: CanvasRenderingContext2D, way: readonly Point[], plots: readonly Point[]) {
  const path = new Path2D();
  path.moveTo(...way[0]);
  for (const [i, [x, z]] of way.entries()) {
    const next = way[i + 1];
    if (i && next) path.quadraticCurveTo(x, z, (x + next[0]) / 2, (z + next[1]) / 2);
  }
  path.lineTo(...way.at(-1)!);
  const stroke = (width: number, tint: string, alpha = 1) => {
    Object.assign(pen, { lineWidth: width, strokeStyle: tint, globalAlpha: alpha });
    pen.stroke(path);
  };
  pen.lineCap = pen.lineJoin = 'round';
  for (const [i, [x, z]] of plots.entries()) {
    const isOurs = i === plots.length - 1;
    for (const [radius, tint, alpha] of [[12, '#4a3c30', 0.4], [11, isOurs ? '#a8926e' : '#a8967c', 0.95], [9.6, isOurs ? '#9c8660' : '#98866c', 0.9]] as const) {
      Object.assign(pen, { fillStyle: tint, globalAlpha: alpha });
      pen.beginPath();
      pen.arc(x, z, isOurs ? radius * 1.15 : radius, 0, 7);
      pen.fill();
    }
  }
  stroke(6.2, '#3a302a', 0.55);
  for (const [width, tint] of [[5.2, '#c9b48c'], [4.7, '#4e4b50'], [3.1, '#57545a'], [1.9, '#4e4b50']] as const) stroke(width, tint);
  pen.setLineDash([2.2, 2]);
  pen.lineCap = 'butt';
  stroke(0.3, '#f0dca8', 0.9);
  pen.setLineDash([]);
  pen.globalAlpha = 1;
}
