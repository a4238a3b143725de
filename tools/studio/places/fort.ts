import * as THREE from 'three';
import { merged } from './base.ts';
import { cloud, colour, step } from './battlefields.ts';
import { BUILDINGS } from './buildings.ts';
import { develop, film, type Frame, outlined, withLamps } from './landStudio.ts';
import { BRIGHT, disc, LIGHT, made, mapLand, type Point, road, type Thing, type Tints } from './mapLand.ts';
import { Part } from '../Part.ts';
import { dress, dust, type Side, snowfall, wearSkin } from '../paints.ts';
import { UNITS } from '../figures/units.ts';
import { barrels, crates, gateway, leafy, pine, random, rocks } from './scenery.ts';
import { type Area, plates, soil } from './soil.ts';
import { bastion, camp, cupola, keep, lair, leftCamp, mine, mint, pool, trade, yard } from './strongholds.ts';

// A player's fort in its land, from above without perspective: walls and water around it, enemies outside. What can
// change is a picture of its own, with its shadow.

const MAP = { width: 1296, height: 1920, scale: 14, pitch: 43 };
const SHADOW = 0.5;

/** Where the game puts things: the middles of their feet, in the map's pixels. */
export type FortPlaces = Record<'keep' | 'yard' | 'pool' | 'lair', Point> & Record<'coins' | 'camps' | 'neighbours', Point[]>;

const THINGS: Record<string, Thing> = {
  ...Object.fromEntries(([1, 2, 3] as const).flatMap((stage): [string, Thing][] => [
    [`mine${stage}`, { make: () => mine(([1, 3, 5] as const)[stage - 1]), turn: 12, width: 320, height: 280, foot: 96 }],
    [`mint${stage}`, { make: () => mint(stage), turn: -16, size: 1.08, width: 320, height: 280, foot: 96 }],
    [`trade${stage}`, { make: () => trade(stage), size: 1.05, width: 320, height: 280, foot: 96 }],
    [`pool${stage}`, { make: () => pool(stage), width: 240, height: 200, foot: 76 }],
  ])),
  ...Object.fromEntries((['lead1', 'light', 'mecha'] as const).map((unit, i): [string, Thing] => [`yard${i + 1}`, { make: () => yard(unit), size: 0.92, width: 260, height: 200, foot: 66 }])),
  // those of the mine wars
  ...Object.fromEntries((['copper', 'silver', 'sapphire', 'gemstone', 'gold'] as const).map((ore, i): [string, Thing] => [
    `lode${i + 1}`, { make: () => mine((i + 1) as 1, ore), turn: [14, 12, -12, -12, 0][i], size: [1.35, 1.3, 1.1, 1.12, 1.08][i], width: 300, height: 310, foot: 110 },
  ])),
  radio: { make: () => BUILDINGS.signals(), turn: -8, width: 180, height: 170, foot: 54 },
  camp: { make: () => camp(), turn: 12, size: 1.12, side: 'foe', width: 250, height: 220, foot: 80 },
  neighbour: { make: () => bastion(), size: 0.66, width: 230, height: 210, foot: 76 },
  lair: { make: () => lair(), turn: -8, size: 0.92, side: 'foe', width: 400, height: 290, foot: 96 },
};

function look(side: Side) {
  wearSkin({ main: '#5c6c84', camo: '#566680', second: '#c9b48a', accent: '#e3a02c', concrete: '#a89b88', plaster: '#c4b090', dust: '#a08c60', brick: '#8f5a44', needles: '#3f5a34', leaves: '#5c7a32', stone: '#8d7f6c' });
  dress(side);
  dust.value.set('#a08c60');
  snowfall.value = 0;
}

/** How wide the shadow's fading is. */
const RIM = 26;

/** A building or a camp by itself. */
export function stronghold(name: string, samples: number) {
  const { width, height, foot, side = 'own' } = THINGS[name];
  const land = new THREE.Group().add(made(THINGS[name]));
  look(side);
  const frame: Frame = { ...MAP, ...LIGHT, width, height, origin: [width / 2, height - foot], samples, reach: 20 };
  const thing = withLamps(outlined(develop(film(land, frame), width, height, { bright: BRIGHT }), 1.1, 0.6), land, frame);
  // from a higher sun, so that the shadow stays within the picture
  const shadow = develop(film(land, { ...frame, sun: [-0.5, 0.9, 0.22], shade: true }), width, height);
  const picture = Object.assign(document.createElement('canvas'), { width, height });
  const pen = picture.getContext('2d')!;
  pen.globalAlpha = SHADOW;
  pen.drawImage(shadow, 0, 0);
  pen.globalAlpha = 1;
  // a long one fades before the picture ends
  const rim = pen.createLinearGradient(width - RIM, 0, width, 0);
  rim.addColorStop(0, '#000f');
  rim.addColorStop(1, '#0000');
  pen.globalCompositeOperation = 'destination-in';
  pen.fillStyle = rim;
  pen.fillRect(0, 0, width, height);
  pen.globalCompositeOperation = 'source-over';
  pen.drawImage(thing, 0, 0);
  return picture;
}

// the ground

const STREET: Tints = ['#7d6a50', '#d8bf92', '#c2a678'];
const TRACK: Tints = ['#6d5a38', '#cbab72', '#b08f5c'];
const ASHES: Tints = ['#4a3a48', '#8a6c66', '#6d5252'];

/** Half of the walls' outline, the radius of its corners, and how far from it the water begins and ends. */
const WALLS = { half: 23.6, deep: 34.4, round: 14, moat: 2.4, brink: 7.4 };

/** Metres outside the walls; below 0 inside. */
function outside(x: number, z: number) {
  const { half, deep, round } = WALLS;
  const [a, b] = [Math.abs(x) - half + round, Math.abs(z) - deep + round];
  return Math.hypot(Math.max(a, 0), Math.max(b, 0)) + Math.min(Math.max(a, b), 0) - round;
}

function walls(): Part {
  const wall = new Part('wall');
  const posts: Point[] = [];
  for (let i = 0; i < 200; i++) {
    const angle = (i / 200) * 2 * Math.PI;
    let far = 20;
    while (outside(Math.cos(angle) * far, Math.sin(angle) * far) < 0) far += 0.1;
    const point: Point = [Math.cos(angle) * far, Math.sin(angle) * far];
    if (!posts.length || Math.hypot(point[0] - posts.at(-1)![0], point[1] - posts.at(-1)![1]) > 6.2) posts.push(point);
  }
  for (const [i, [x, z]] of posts.entries()) {
    const [a, b] = posts[(i + 1) % posts.length];
    const isGate = Math.abs((x + a) / 2) < 4.6;
    const long = Math.hypot(a - x, b - z);
    const turn = (-Math.atan2(b - z, a - x) * 180) / Math.PI;
    if (!isGate) {
      wall.box([long + 0.3, 3.6, 1.7], 'concrete', [(x + a) / 2, 1.6, (z + b) / 2], { turn: [0, turn, 0], bevel: 0.08 }).box([long + 0.3, 0.36, 2.1], 'plaster', [(x + a) / 2, 3.3, (z + b) / 2], { turn: [0, turn, 0] });
      for (const share of [0.14, 0.38, 0.62, 0.86]) wall.box([0.85, 0.8, 0.7], 'plaster', [x + (a - x) * share, 3.8, z + (b - z) * share], { turn: [0, turn, 0] });
    }
    if (i % 2 === 0 && Math.abs(x) > 5) cupola(wall.rod(2, 5.4, 'y', 'concrete', [x, 2.4, z], { thin: 1.8 }), [x, 5, z], (Math.atan2(x, z) * 180) / Math.PI);
  }
  return wall;
}

const bridge = () => new Part('bridge').box([6.4, 0.5, 8], 'wood', [0, 0.05, 0]).box([0.4, 0.9, 8], 'woodDark', [3.2, 0.5, 0]).box([0.4, 0.9, 8], 'woodDark', [-3.2, 0.5, 0])
  .ribs(7, [6.4, 0.1, 0.12], [0, 0, 1.1], 'woodDark', [0, 0.34, 0]);

/** Trodden earth where a camp stood: its fire's ashes, pale rounds under its tents, and the tracks of who left. */
function clearing(pen: CanvasRenderingContext2D, [x, z]: Point) {
  disc(pen, [x, z], 8.2, TRACK[0], 0.4);
  disc(pen, [x, z], 7.4, '#a98a5a');
  disc(pen, [x + 0.6, z + 0.4], 5.8, '#94754a', 0.6);
  for (const [a, b, size] of [[-2.8, -2.8, 2.3], [2.8, -3.2, 2], [-3.6, 2.6, 1.4]]) {
    disc(pen, [x + a, z + b], size + 0.3, '#6d5638', 0.45);
    disc(pen, [x + a, z + b], size, '#c0a06c', 0.9);
  }
  for (const [size, strength] of [[2.7, 0.3], [2.1, 0.45], [1.5, 0.8]]) disc(pen, [x, z + 1.6], size, '#352c28', strength);
  pen.strokeStyle = '#5c482e';
  pen.globalAlpha = 0.55;
  pen.lineWidth = 0.5;
  pen.lineCap = 'butt';
  pen.setLineDash([0.42, 0.22]);
  for (const side of [0, 1.7]) {
    pen.beginPath();
    pen.moveTo(x + 1.6 + side, z + 7.2);
    pen.quadraticCurveTo(x + 2.2 + side, z + 1.5, x + 6.6, z - 2.4 + side);
    pen.stroke();
  }
  pen.setLineDash([]);
  pen.globalAlpha = 1;
}

export function fort(places: FortPlaces, samples: number, draft: number) {
  const { deep, moat, brink } = WALLS;
  const { land, kept, isFree, spot, put, photo } = mapLand(MAP, draft);
  const [heart, training, basin, cave] = [places.keep, places.yard, places.pool, places.lair].map(spot);
  const [coins, camps, neighbours] = [places.coins, places.camps, places.neighbours].map((list) => list.map(spot));
  for (const place of [...camps, ...neighbours]) kept.push([place, 9]);
  kept.push([cave, 14]);
  const isBridge = (x: number, z: number) => Math.abs(x) < 3.6 && Math.abs(z) > deep - 2;

  const height = (x: number, z: number) => {
    const off = outside(x, z);
    const wet = isBridge(x, z) ? 0 : step(moat, moat + 0.7, off) * step(brink, brink - 0.7, off);
    const hills = step(brink + 1, brink + 14, off) * (cloud(x / 100 + 0.5, z / 100, 6, 5, 3) - 0.42) * 3.4 * (isFree(x, z, 1) ? 1 : 0.25);
    return Math.max(-0.3, hills) - 1.6 * wet;
  };
  const area: Area = [-50, 50, -106, 106];
  land.add(soil(area, MAP.scale * Math.max(0.5, draft), {
    height, cell: 0.6,
    paint(x, z, into) {
      const [u, v] = [x / 100 + 0.5, z / 100];
      const off = outside(x, z);
      if (off < moat) {
        const [edge, own] = plates(x + (cloud(u, v, 40, 3, 2) - 0.5) * 1.4, z, 2.5, 5);
        into.set('#958672').multiplyScalar(0.92 + own * 0.14).multiplyScalar(1 - 0.26 * step(0.16, 0.04, edge)).multiplyScalar(1 - 0.2 * step(-4, 0, off));
        return;
      }
      // meadows with clear borders on sand
      const grass = cloud(u, v, 7, 21, 3) + 0.05 * (cloud(u, v, 50, 33, 2) - 0.5);
      const lush = step(0.455, 0.475, grass) * step(0.52, 0.54, cloud(u, v, 9, 61, 3));
      into.set('#c0a56c').lerp(colour('#8f9a4a'), step(0.455, 0.475, grass)).lerp(colour('#75863e'), lush);
      into.multiplyScalar(1 - 0.16 * step(0.435, 0.455, grass) * step(0.475, 0.455, grass)).multiplyScalar(0.94 + 0.12 * cloud(u, v, 80, 31, 2));
      into.lerp(colour('#8a7450'), step(brink + 1.6, brink, off) * 0.8);
      if (off < brink && !isBridge(x, z)) into.set('#5d6a58');
    },
    draw(pen) {
      for (const place of [...camps, ...neighbours]) {
        // to the great road, or out of the picture where the walls lie between
        const [x, z] = place;
        const isBeside = Math.abs(z) < deep + brink;
        road(pen, isBeside ? [[Math.sign(x) * 52, z + 12], [x * 1.15, z + 10], [x, z + 2]] : [[0, z + 10], [x * 0.5, z + 11], [x, z + 3]], 2.6, TRACK);
      }
      for (const place of camps) clearing(pen, place);
      for (const place of neighbours) {
        disc(pen, place, 8, TRACK[0], 0.5);
        disc(pen, place, 7.2, TRACK[1]);
      }
      const [x, z] = cave;
      disc(pen, [x, z + 1], 13, ASHES[0], 0.55);
      disc(pen, [x, z + 2], 11.6, '#5a4654');
      road(pen, [[-1, z + 6], [x * 0.6, z + 12], [x, z + 5]], 3.2, ASHES);
      road(pen, [[0, deep], [0, 48], [6, 66], [-4, 82], [0, 106]], 4.6, TRACK);
      road(pen, [[0, -deep], [0, -44], [-6, -58], [4, -76], [-6, -106]], 4.2, TRACK);
      // streets and plots within the walls
      road(pen, [[0, deep + 1], heart], 5, STREET);
      road(pen, [[0, -deep - 1], heart], 4.4, STREET);
      for (const [a, b] of [...coins, basin, training]) if (Math.abs(a) > 1) road(pen, [[0, b + 3], [a, b + 2]], 3.4, STREET);
      const plots: [Point, number][] = [[heart, 12.5], [basin, 8.4], ...coins.map((place): [Point, number] => [place, Math.abs(place[0]) > 1 ? 7.4 : 9.4])];
      for (const [place, radius] of plots) {
        disc(pen, place, radius + 0.5, STREET[0], 0.6);
        disc(pen, place, radius, '#dcc59c');
        disc(pen, place, radius * 0.86, '#c9b088');
      }
    },
  }));
  const water = new THREE.Mesh(new THREE.PlaneGeometry(80, 100).rotateX(-Math.PI / 2), new THREE.MeshStandardMaterial({ color: '#2b8c9c', roughness: 0.12, metalness: 0.25, emissive: '#0a3c48' }));
  water.position.y = -0.75;
  water.receiveShadow = true;
  land.add(water);

  put(walls(), [0, 0]);
  for (const side of [-1, 1]) {
    put(gateway(), [0, side * deep], 0, 1.45);
    put(bridge(), [0, side * (deep + 5)]);
  }
  put(keep(), heart);
  for (const [i, place] of camps.entries()) put(leftCamp(i + 1), place, 12);
  const px = (x: number, y: number): Point => spot([x + MAP.width / 2, y + MAP.height / 2]);
  put(crates(), px(-92, 40), 20, 1.1);
  put(barrels(1), px(110, 36), 0, 1.2);
  put(UNITS.tank(), px(-100, 252), 60, 1.1);
  put(UNITS.truck(), px(108, 262), -130, 1.1);
  // groves and rocks
  const trees = Array.from({ length: 8 }, (_, i) => merged(i % 2 ? pine(i + 2, 6.4) : leafy(i + 2, 6)));
  for (let i = 0; i < 900; i++) {
    const [x, z] = [(random(i * 2.1 + 5) - 0.5) * 98, (random(i * 3.7 + 6) - 0.5) * 208];
    if (outside(x, z) < brink + 2.4 || !isFree(x, z, 2) || Math.abs(x) < 7 || cloud(x / 100 + 0.5, z / 100, 6, 91, 2) < 0.5) continue;
    put(trees[i % 8].clone(), [x, z], i * 67, 0.75 + random(i) * 0.5, height(x, z) - 0.1);
  }
  for (let i = 0; i < 60; i++) {
    const [x, z] = [(random(i * 5.1 + 2) - 0.5) * 98, (random(i * 1.7 + 9) - 0.5) * 206];
    if (outside(x, z) > brink + 2 && isFree(x, z) && Math.abs(x) > 5) put(rocks(i, 0.7 + random(i) * 1.2), [x, z], i * 40, 1, height(x, z) - 0.2);
  }
  look('own');
  return photo(samples);
}
