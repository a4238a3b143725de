import { Resvg } from '@resvg/resvg-js';
import { iconPath, isPhoto, pictureBody } from './icons.ts';
import { d, freshId, group, mix, path, wrap } from './svg.ts';

/**
 * Icons as solid things in the low sun: the closed plates of a flat mark, each of its own material, or a
 * coloured picture, under one light from the upper left.
 */

const INK = '#17100b';
const SIZE = 512;

export interface MarkStyle {
  /** Of the hull; the other materials go with it. */
  colour?: string;
  /** Everything of one material. */
  plain?: boolean;
  mirrored?: boolean;
  rotation?: number;
  outline?: number;
}

export function mark(name: string, x: number, y: number, size: number, style: MarkStyle = {}) {
  const { colour = '#f0e2c2', plain = false, mirrored = false, rotation = 0 } = style;
  const outline = style.outline ?? Math.max(1, size / 44);
  const picture = pictureBody(name);
  const drawing = picture === undefined ? drawPlates(name, colour, plain) : ownIds(picture);
  const scale = size / (picture === undefined ? SIZE : 128);
  const middle = size / 2 / scale;
  const turn = d`rotate(${rotation}) scale(${mirrored ? -1 : 1} 1) translate(${-middle} ${-middle})`;
  const place = d`translate(${x + size / 2} ${y + size / 2}) scale(${String(scale)}) ${turn}`;
  // photos have their light
  if (picture && isPhoto(name)) return group(place, picture);
  const { defs, ref } = sun(x, y, size, outline, picture !== undefined);
  return `${defs}<g filter="${ref}">${group(place, drawing)}</g>`;
}

/** The light. Its region must be whole numbers: the renderer gives up on some icons otherwise. */
function sun(x: number, y: number, size: number, outline: number, isSoft: boolean) {
  const id = freshId();
  const unit = size / SIZE;
  const reach = Math.ceil(size * 0.06 + outline * 2);
  const region = `x="${Math.floor(x) - reach}" y="${Math.floor(y) - reach}" width="${Math.ceil(size) + reach * 2 + 1}" height="${Math.ceil(size) + reach * 2 + 1}"`;
  const far = (elevation: number) => `<feDistantLight azimuth="240" elevation="${elevation}"/>`;
  const deep = d`surfaceScale="${17 * unit * (isSoft ? 0.6 : 1)}"`;
  const defs =
    `<filter id="${id}" filterUnits="userSpaceOnUse" ${region} color-interpolation-filters="sRGB">` +
    d`<feGaussianBlur in="SourceAlpha" stdDeviation="${9 * unit}" result="high"/>` +
    `<feDiffuseLighting in="high" ${deep} diffuseConstant="1.34" lighting-color="#fff1da" result="day">${far(48)}</feDiffuseLighting>` +
    `<feComposite in="SourceGraphic" in2="day" operator="arithmetic" k1="1" result="lit"/>` +
    `<feSpecularLighting in="high" ${deep} specularConstant="${isSoft ? 0.25 : 0.5}" specularExponent="18" lighting-color="#ffffff" result="shine">${far(42)}</feSpecularLighting>` +
    `<feComposite in="shine" in2="SourceAlpha" operator="in" result="shine"/>` +
    `<feComposite in="lit" in2="shine" operator="arithmetic" k2="1" k3="1" result="solid"/>` +
    d`<feMorphology in="SourceAlpha" operator="dilate" radius="${outline}" result="wide"/>` +
    `<feFlood flood-color="${INK}"/><feComposite in2="wide" operator="in" result="edge"/>` +
    d`<feGaussianBlur in="wide" stdDeviation="${9 * unit}"/><feOffset dy="${12 * unit}"/>` +
    `<feComponentTransfer result="shadow"><feFuncR type="linear" slope="0"/><feFuncG type="linear" slope="0"/><feFuncB type="linear" slope="0"/><feFuncA type="linear" slope="0.5"/></feComponentTransfer>` +
    `<feMerge><feMergeNode in="shadow"/><feMergeNode in="edge"/><feMergeNode in="solid"/></feMerge></filter>`;
  return { defs, ref: `url(#${id})` };
}

type Point = [x: number, y: number];
interface Plate {
  outline: string;
  points: Point[];
  holes: string;
  left: number;
  right: number;
  top: number;
  bottom: number;
  area: number;
}

function drawPlates(name: string, colour: string, plain: boolean) {
  const plates = platesOf(name);
  if (plain) return path(plates.map(({ outline, holes }) => outline + holes).join(''), { fill: colour });
  const largest = Math.max(...plates.map(({ area }) => Math.abs(area)));
  return plates.map((plate) => path(plate.outline + plate.holes, { fill: materialOf(plate, largest, colour) })).join('');
}

/** What a plate is made of follows its shape: tyres are round and low, barrels are long. */
function materialOf({ left, right, top, bottom, area }: Plate, largest: number, colour: string) {
  const [width, height] = [right - left, bottom - top];
  const share = Math.abs(area) / (width * height || 1);
  const slim = Math.max(width / height, height / width);
  if (slim < 1.25 && share > 0.7 && share < 0.86 && top > SIZE * 0.55) return '#4b4a4a';
  if (slim > 2.6 || share < 0.3) return '#c3cbd1';
  return Math.abs(area) < largest * 0.12 ? mix(colour, '#f0a02c', 0.6) : colour;
}

const known = new Map<string, Plate[]>();
/** The closed shapes of an icon; a ring that runs against the largest one is a hole in the plate around it. */
function platesOf(name: string): Plate[] {
  const before = known.get(name);
  if (before) return before;
  // the renderer writes outlines with absolute points
  const flat = new Resvg(wrap(path(iconPath(name), { fill: '#ffffff' }), SIZE, SIZE)).toString();
  const outlines = [...flat.matchAll(/ d="([^"]+)"/g)].flatMap(([, data]) => data.split(/(?=M)/)).filter((part) => part.trim());
  const rings = outlines.map(measure);
  const widest = rings.reduce((most, ring) => (Math.abs(ring.area) > Math.abs(most) ? ring.area : most), 0);
  const plates = rings.filter(({ area }) => area * widest > 0).sort((a, b) => Math.abs(b.area) - Math.abs(a.area));
  const free: Plate[] = [];
  for (const hole of rings.filter(({ area }) => area * widest < 0)) {
    const around = plates.findLast((plate) => holds(plate, hole.points[0]));
    if (around) around.holes += hole.outline;
    else free.push(hole);
  }
  plates.push(...free);
  known.set(name, plates);
  return plates;
}

/** Whether a point lies within a plate: a line from it to the right crosses the outline an odd number of times. */
function holds({ points }: Plate, [x, y]: Point) {
  return points.reduce((isIn, [fromX, fromY], index) => {
    const [toX, toY] = points[(index + 1) % points.length];
    const crosses = fromY > y !== toY > y && x < fromX + ((toX - fromX) * (y - fromY)) / (toY - fromY);
    return crosses ? !isIn : isIn;
  }, false);
}

function measure(outline: string): Plate {
  const points: Point[] = [];
  for (const [, numbers] of outline.matchAll(/[MLCQ]([^A-Z]*)/g)) {
    const values = numbers.trim().split(/[\s,]+/).map(Number);
    const [x, y] = values.slice(-2);
    const before = points.at(-1);
    // the middle of a curve, so that round things have more than four corners
    if (before && values.length === 6) {
      const middle = (at: number) => (before[at] + 3 * values[at] + 3 * values[at + 2] + values[at + 4]) / 8;
      points.push([middle(0), middle(1)]);
    }
    points.push([x, y]);
  }
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const area = points.reduce((sum, [x, y], index) => {
    const [nextX, nextY] = points[(index + 1) % points.length];
    return sum + (x * nextY - nextX * y) / 2;
  }, 0);
  return {
    outline, points, holes: '', area,
    left: Math.min(...xs), right: Math.max(...xs), top: Math.min(...ys), bottom: Math.max(...ys),
  };
}

/** Several pictures can lie in one drawing: each brings its definitions under names of its own. */
function ownIds(body: string) {
  const names = new Map<string, string>();
  for (const [, id] of body.matchAll(/ id="([^"]+)"/g)) names.set(id, freshId());
  return body.replace(/(?<=id="|url\(#|href="#)[^")]+/g, (id) => names.get(id) ?? id);
}
