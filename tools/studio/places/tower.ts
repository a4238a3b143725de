import * as THREE from 'three';
import { merged } from './base.ts';
import { bloomed, develop, film } from './landStudio.ts';
import { Part, type Points } from '../Part.ts';
import { dress, dust, seamWidth, snowfall, wearSkin } from '../paints.ts';

// The tower whose floors a legion fights for one after the other, seen from the front. Its pictures lie side by side
// and on top of each other: cells whose boss is beaten, fights or waits behind doors; the battlements; the foot.

const PITCH = 9;
const SCALE = 240 / 7;
/** In metres: a cell, and how far the next one lies above it, which is 270 pixels. */
const CELL = { wide: 7, storey: 270 / (SCALE * Math.cos((PITCH * Math.PI) / 180)) };
/** Pictures: their height, and how many pixels above the floor of the middle cell they end. */
const PIECES = { beaten: [270, -54], open: [270, -54], closed: [270, -54], crown: [80, 216], foot: [90, -144] } as const;
export type Piece = keyof typeof PIECES;
type State = 'beaten' | 'open' | 'closed';
const ARCH = { wide: 2.7, high: 5.7 };

const arch = (w: number, h: number): Points => [[-w, 0], [-w, h * 0.7], [-w * 0.62, h], [w * 0.62, h], [w, h * 0.7], [w, 0]];
const outline = (points: Points) => new THREE.Shape(points.map(([a, b]) => new THREE.Vector2(a, b)));

function framed(outer: Points, inner: Points, depth: number, bevel = 0) {
  const shape = outline(outer);
  shape.holes.push(new THREE.Path(inner.map(([a, b]) => new THREE.Vector2(a, b))));
  return new THREE.ExtrudeGeometry(shape, { depth, bevelEnabled: bevel > 0, bevelSize: bevel, bevelThickness: bevel, bevelSegments: 1 });
}

/** A niche with a frame, a floor, and a plate for its name. */
function cell(wall: Part, x: number, y: number, state: State) {
  const { wide, high } = ARCH;
  const [isOpen, isClosed] = [state === 'open', state === 'closed'];
  for (const side of [-1, 1]) wall.box([0.5, high + 0.5, 4], 'stone', [x + side * 3, y + high / 2, -2.2]);
  wall.box([6.4, high + 0.5, 0.4], 'stone', [x, y + high / 2, -4.2])
    .put(framed([[-3.5, -0.3], [-3.5, CELL.storey], [3.5, CELL.storey], [3.5, -0.3]], arch(wide, high), 1), 'concrete', [x, y, -0.9])
    .put(framed(arch(wide + 0.36, high + 0.4), arch(wide - 0.04, high - 0.05), 0.5, 0.05), isOpen ? 'accent' : 'main', [x, y, 0.1])
    .box([6.9, 0.5, 5.6], 'ironDark', [x, y - 0.2, -0.6])
    .box([6.3, 1.15, 0.4], 'ironDark', [x, y - 0.95, 2], { bevel: 0.08 })
    .box([6.4, 0.2, 0.6], isOpen ? 'accent' : 'iron', [x, y - 0.3, 2.05]);
  for (const side of [-1, 1]) wall.rod(0.24, 0.5, 'y', isOpen ? 'lamp' : isClosed ? 'red' : 'soot', [x + side * 2.9, y + high + 0.35, 0.9]);
  if (!isClosed) return;
  const leaf: Points = [[0.05, 0], [0.35, 0.7], [0.05, 1.4], [0.35, 2.1], [0.05, 2.8], [0.35, 3.5], [0.05, 4.2], [0.35, 4.9], [0.2, high - 0.1], [1.6, high - 0.1], [2.62, 4], [2.62, 0]];
  for (const side of [-1, 1]) {
    const points = side > 0 ? leaf : leaf.map(([a, b]): [number, number] => [a < 0.5 ? a - 0.04 : -a, b]).reverse();
    wall.slab(points, 0.5, 'gun', [x, y, -0.7], { bevel: 0.05 })
      .ribs(2, [1.5, 0.3, 0.2], [0, 2, 0], 'accent', [x + side * 1.5, y + 2.6, -0.42], { turn: [0, 0, side * 28] });
  }
}

/** From a cell to its neighbour: a pillar with pipes. */
function pillar(wall: Part, x: number, from: number, to: number) {
  const [middle, high] = [(from + to) / 2, to - from];
  wall.box([0.9, high, 1.3], 'main', [x, middle, 0.3], { bevel: 0.08 })
    .rod(0.16, high, 'y', 'rust', [x - 0.3, middle, 1.1]).rod(0.11, high, 'y', 'copper', [x + 0.25, middle, 1.1]);
  for (let y = from + 1.5; y < to; y += CELL.storey / 2) wall.box([1.1, 0.3, 1.6], 'accent', [x, y, 0.4]);
}

export function tower(piece: Piece, samples: number) {
  wearSkin({ main: '#4a5868', camo: '#445262', second: '#a8946c', accent: '#d8922a', concrete: '#6c6a6c', plaster: '#86807c', stone: '#565458', ironDark: '#343a42', dust: '#5a5450', burnt: '#4a3a34' });
  dust.value.set('#5a5450');
  snowfall.value = 0;
  const wall = new Part('wall');
  const rows = piece === 'crown' ? [-1, 0] : piece === 'foot' ? [0, 1] : [-1, 0, 1];
  const [from, to] = [rows[0] * CELL.storey - 1.6, (rows.at(-1)! + 1) * CELL.storey - 1.1];
  for (const column of [-1, 0, 1]) {
    const x = column * CELL.wide;
    for (const row of rows) cell(wall, x, row * CELL.storey, column || row || piece === 'crown' || piece === 'foot' ? 'beaten' : piece);
    if (piece === 'crown') {
      wall.box([7, 0.9, 3], 'main', [x, to + 0.3, 0], { bevel: 0.08 }).box([7, 0.24, 3.2], 'accent', [x, to - 0.25, 0]);
      for (const off of [-2.6, -0.9, 0.9, 2.6]) wall.box([1.1, 1.2, 0.8], 'concrete', [x + off, to + 1.3, 1.1], { bevel: 0.06 });
    }
    if (piece === 'foot') wall.box([7, 6, 2], 'stone', [x, from - 2.9, -0.2], { bevel: 0.1 }).box([7, 0.4, 2.6], 'main', [x, from - 0.4, 0]);
  }
  for (const x of [-1.5, -0.5, 0.5, 1.5]) pillar(wall, x * CELL.wide, from, to);
  const land = new THREE.Group();
  merged(land.add(wall));
  const lamp = (tint: string, power: number, x: number, y: number, z: number) => {
    const light = new THREE.PointLight(tint, power, 16, 1.8);
    light.position.set(x, y, z);
    land.add(light);
  };
  if (piece === 'open') {
    lamp('#ffc070', 34, -1, 4.8, 3.6);
    lamp('#ff5a20', 32, 0, 2.2, -3.2);
  } else if (piece === 'beaten') lamp('#7a98d8', 22, 0, 3.6, 2);
  dress('own');
  seamWidth.value = 0.02;
  const [height, below] = PIECES[piece];
  const picture = develop(film(land, {
    width: 240, height, scale: SCALE, pitch: PITCH, origin: [120, height + below], samples, reach: 20, sun: [-0.6, 0.52, 0.7], sunColour: '#ffc08a',
    sunPower: 3.3, skyColour: '#8a94e4', skyPower: 1.6,
  }), 240, height, { bright: 1.15 });
  seamWidth.value = 1;
  wearSkin({});
  return piece === 'open' ? bloomed(picture, 6, 0.45, 0.72) : picture;
}
