import { escapeMarkup } from '../../src/engine/text/markup.ts';
import { iconPath } from './icons.ts';

/** Colours of the game, by the names that recipes use. */
export const COLOURS: Record<string, string> = {
  amber: '#ffd45f',
  blue: '#74b4dc',
  steel: '#8d99a6',
  sand: '#d9c08a',
  olive: '#7d9457',
  rust: '#a4603f',
  symbol: '#f0e2c2',
  quiet: '#c3b9a5',
  hint: '#ffdc94',
  gain: '#9be27a',
  lack: '#f0806c',
  dark: '#17100b',
  white: '#ffffff',
};
export const QUALITIES = ['#8d99a6', '#5fae57', '#3f8fd6', '#9a5fd0', '#e08a2c', '#d8433b', '#e8c64a'];

/** A point of the colour between two others: 0 is the first, 1 the second. */
export function mix(from: string, to: string, share: number) {
  const part = (colour: string, at: number) => parseInt(colour.slice(at, at + 2), 16);
  const blend = (at: number) => Math.round(part(from, at) + (part(to, at) - part(from, at)) * share);
  return `#${[1, 3, 5].map((at) => blend(at).toString(16).padStart(2, '0')).join('')}`;
}

/** Outline data with its numbers rounded: d`M${x} ${y}H9`. */
export function d(texts: TemplateStringsArray, ...values: (string | number)[]) {
  return String.raw({ raw: texts }, ...values.map((value) => (typeof value === 'number' ? short(value) : value)));
}

export function short(value: number) {
  return Math.round(value * 100) / 100;
}

/** A frame of that thickness around what is inside of it. */
export function cutRing(x: number, y: number, width: number, height: number, cut: number, thick: number) {
  const [left, top, right, bottom] = [x + thick, y + thick, x + width - thick, y + height - thick];
  const inner = Math.max(0, cut - thick * 0.41);
  const hole = d`M${left + inner} ${top}L${left} ${top + inner}V${bottom}H${right - inner}L${right} ${bottom - inner}V${top}Z`;
  return cutBox(x, y, width, height, cut) + hole;
}

/** A rectangle whose upper left and lower right corners are cut at 45°. */
export function cutBox(x: number, y: number, width: number, height: number, cut: number) {
  const right = x + width;
  const bottom = y + height;
  return d`M${x + cut} ${y}H${right}V${bottom - cut}L${right - cut} ${bottom}H${x}V${y + cut}Z`;
}

let ids = 0;
/** A name for a gradient or mask: SVGs are drawn one by one, but clips hold several drawings. */
export function freshId() {
  return `g${ids++}`;
}
/** The same drawing gives the same text, so each recipe starts counting anew. */
export function resetIds() {
  ids = 0;
}

/** A gradient; whatever is filled with it brings its definition along. */
export interface Gradient {
  defs: string;
  ref: string;
}
export type Fill = string | Gradient;

/** From top to bottom, or from left to right. A colour may have an opacity: "#rrggbb/0.5". */
export function gradient(colours: string[], horizontal = false): Gradient {
  return define('linearGradient', horizontal ? ' x2="1" y2="0"' : ' x2="0" y2="1"', colours);
}

/** A soft round light, from the middle out. */
export function glow(colours: string[]): Gradient {
  return define('radialGradient', '', colours);
}

function define(tag: string, ends: string, colours: string[]): Gradient {
  const id = freshId();
  const stops = colours.map((colour, index) => {
    const [value, opacity = '1'] = colour.split('/');
    const offset = short(index / (colours.length - 1));
    return `<stop offset="${offset}" stop-color="${value}" stop-opacity="${short(Number(opacity))}"/>`;
  });
  return { defs: `<${tag} id="${id}"${ends}>${stops.join('')}</${tag}>`, ref: `url(#${id})` };
}

export interface Paint {
  fill?: Fill;
  /** Opacity of the filling. */
  alpha?: number | undefined;
  /** Colour of the outline. */
  line?: string | undefined;
  thick?: number;
  lineAlpha?: number;
  /** Rounds corners and ends of the outline. */
  round?: boolean;
  /** Draws the outline behind the filling: only its outer half shows. */
  behind?: boolean;
  /** Lengths of dashes and gaps, and where they begin. */
  dash?: [number, number];
  dashStart?: number;
}

type Attributes = Record<string, string | number | undefined>;
function element(tag: string, attributes: Attributes, paint: Paint, content = '') {
  const { fill = 'none', alpha, line, thick = 2, lineAlpha, round, behind, dash, dashStart } = paint;
  const { defs, ref } = typeof fill === 'string' ? { defs: '', ref: fill } : fill;
  const all: Attributes = { ...attributes, fill: ref, 'fill-opacity': alpha };
  if (line) {
    Object.assign(all, {
      stroke: line,
      'stroke-width': Math.max(0, thick),
      'stroke-opacity': lineAlpha,
      'stroke-linejoin': round ? 'round' : undefined,
      'stroke-linecap': round ? 'round' : undefined,
      'paint-order': behind ? 'stroke' : undefined,
      'stroke-dasharray': dash?.map(short).join(' '),
      'stroke-dashoffset': dashStart,
    });
  }
  const written = Object.entries(all)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => ` ${name}="${typeof value === 'number' ? short(value) : value}"`);
  return `${defs}<${tag}${written.join('')}${content ? `>${content}</${tag}>` : '/>'}`;
}

export function path(outline: string, paint: Paint) {
  return element('path', { d: outline }, paint);
}

export function ellipse(x: number, y: number, radiusX: number, radiusY: number, paint: Paint) {
  return radiusX > 0 && radiusY > 0 ? element('ellipse', { cx: x, cy: y, rx: radiusX, ry: radiusY }, paint) : '';
}

export function circle(x: number, y: number, radius: number, paint: Paint) {
  return ellipse(x, y, radius, radius, paint);
}

export function rect(x: number, y: number, width: number, height: number, paint: Paint, corner?: number) {
  return width > 0 && height > 0 ? element('rect', { x, y, width, height, rx: corner }, paint) : '';
}

export function group(transform: string, ...drawings: string[]) {
  return `<g transform="${transform}">${drawings.join('')}</g>`;
}

/** A drawing of which only what lies within a shape shows. */
export function clip(outline: string, drawing: string) {
  const id = freshId();
  return `<clipPath id="${id}"><path d="${outline}"/></clipPath><g clip-path="url(#${id})">${drawing}</g>`;
}

export interface IconStyle {
  fill: Fill;
  alpha?: number | undefined;
  outline?: string | undefined;
  outlineWidth?: number;
  mirrored?: boolean;
  rotation?: number;
}
export function icon(name: string, x: number, y: number, size: number, style: IconStyle) {
  const { fill, alpha, outline, outlineWidth = 2, mirrored = false, rotation = 0 } = style;
  const scale = size / 512;
  const turn = d`translate(256 256) rotate(${rotation}) scale(${mirrored ? -1 : 1} 1) translate(-256 -256)`;
  const transform = d`translate(${x} ${y}) scale(${String(scale)}) ${turn}`;
  const paint: Paint = { fill, alpha, line: outline, thick: (outlineWidth * 2) / scale, round: true, behind: true };
  return element('path', { transform, d: iconPath(name) }, paint);
}

export interface TextStyle {
  size: number;
  fill: Fill;
  outline?: string | undefined;
  outlineWidth?: number;
}
/** Names and celebrations are set in the heaviest letters. */
const HEAVY_FROM = 38;
/** How far a line's letters stand below its middle, against their size. */
export const FOOT = 0.36;
/** A line of text about its middle. */
export function text(words: string, x: number, y: number, style: TextStyle) {
  const { size, fill, outline, outlineWidth = 2 } = style;
  const weight = size >= HEAVY_FROM ? 900 : 700;
  const font = { 'font-family': 'Noto Sans SC', 'font-size': size, 'font-weight': weight, 'text-anchor': 'middle' };
  const paint: Paint = { fill, line: outline, thick: outlineWidth * 2, round: true, behind: true };
  return element('text', { x, y: y + size * FOOT, ...font }, paint, escapeMarkup(words));
}

/** A whole SVG file. */
export function wrap(drawing: string, width: number, height: number) {
  const size = `width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${drawing}</svg>`;
}
