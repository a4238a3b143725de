import { iconPath } from './icons.ts';

/** Colours of the game, by the names that recipes use. */
export const COLOURS: Record<string, string> = {
  amber: '#f7c65a',
  blue: '#5a9cc6',
  steel: '#6f8ea3',
  sand: '#c9b48a',
  olive: '#7d9457',
  rust: '#a4603f',
  symbol: '#dfe8ee',
  quiet: '#9fb6c4',
  gain: '#7fd36a',
  lack: '#d8433b',
  dark: '#0c141b',
  white: '#ffffff',
};
export const QUALITIES = ['#8d99a6', '#5fae57', '#3f8fd6', '#9a5fd0', '#e08a2c', '#d8433b', '#e8c64a'];

/** A point of the colour between two others: 0 is the first, 1 the second. */
export function mix(from: string, to: string, share: number) {
  const part = (colour: string, at: number) => parseInt(colour.slice(at, at + 2), 16);
  const blend = (at: number) => Math.round(part(from, at) + (part(to, at) - part(from, at)) * share);
  return `#${[1, 3, 5].map((at) => blend(at).toString(16).padStart(2, '0')).join('')}`;
}

/** A rectangle whose upper left and lower right corners are cut at 45°. */
export function cutBox(x: number, y: number, width: number, height: number, cut: number) {
  const right = x + width;
  const bottom = y + height;
  return `M${x + cut} ${y}H${right}V${bottom - cut}L${right - cut} ${bottom}H${x}V${y + cut}Z`;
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

/** A gradient from top to bottom (or along an angle) and the fill that uses it. */
export function gradient(colours: string[], horizontal = false) {
  const id = freshId();
  const stops = colours.map((colour, index) => {
    const [value, opacity = '1'] = colour.split('/');
    return `<stop offset="${index / (colours.length - 1)}" stop-color="${value}" stop-opacity="${opacity}"/>`;
  });
  const ends = horizontal ? 'x2="1" y2="0"' : 'x2="0" y2="1"';
  return { defs: `<linearGradient id="${id}" ${ends}>${stops.join('')}</linearGradient>`, fill: `url(#${id})` };
}

/** A soft round light. Colours as "#rrggbb/opacity", from the middle out. */
export function glow(colours: string[]) {
  const id = freshId();
  const stops = colours.map((colour, index) => {
    const [value, opacity = '1'] = colour.split('/');
    return `<stop offset="${index / (colours.length - 1)}" stop-color="${value}" stop-opacity="${opacity}"/>`;
  });
  return { defs: `<radialGradient id="${id}">${stops.join('')}</radialGradient>`, fill: `url(#${id})` };
}

/** Faint diagonal lines, clipped to a shape. */
export function hatch(path: string, width: number, height: number, colour = '#000000', opacity = 0.16, step = 7) {
  const id = freshId();
  let lines = '';
  for (let at = -height; at < width; at += step) lines += `M${at} ${height}L${at + height} 0`;
  return (
    `<clipPath id="${id}"><path d="${path}"/></clipPath>` +
    `<path d="${lines}" stroke="${colour}" stroke-opacity="${opacity}" stroke-width="2.5" clip-path="url(#${id})"/>`
  );
}

export interface IconStyle {
  fill: string;
  outline?: string | undefined;
  outlineWidth?: number;
  mirrored?: boolean;
  rotation?: number;
}
export function icon(name: string, x: number, y: number, size: number, style: IconStyle) {
  const { fill, outline, outlineWidth = 2, mirrored = false, rotation = 0 } = style;
  const scale = size / 512;
  const stroke = outline
    ? ` stroke="${outline}" stroke-width="${(outlineWidth * 2) / scale}" stroke-linejoin="round" paint-order="stroke"`
    : '';
  const turn = `translate(256 256) rotate(${rotation}) scale(${mirrored ? -1 : 1} 1) translate(-256 -256)`;
  return `<path transform="translate(${x} ${y}) scale(${scale}) ${turn}" fill="${fill}"${stroke} d="${iconPath(name)}"/>`;
}

export interface TextStyle {
  size: number;
  fill: string;
  outline?: string | undefined;
  outlineWidth?: number;
  anchor?: 'start' | 'middle' | 'end';
  spacing?: number;
}
/** A line of text whose middle height is `y`. */
export function text(words: string, x: number, y: number, style: TextStyle) {
  const { size, fill, outline, outlineWidth = 2, anchor = 'middle', spacing = 0 } = style;
  const stroke = outline
    ? ` stroke="${outline}" stroke-width="${outlineWidth * 2}" stroke-linejoin="round" paint-order="stroke"`
    : '';
  const escaped = words.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return (
    `<text x="${x}" y="${y + size * 0.36}" font-family="Noto Sans SC" font-size="${size}" text-anchor="${anchor}"` +
    `${spacing ? ` letter-spacing="${spacing}"` : ''} fill="${fill}"${stroke}>${escaped}</text>`
  );
}

/** A whole SVG file. */
export function wrap(drawing: string, width: number, height: number) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`;
}
