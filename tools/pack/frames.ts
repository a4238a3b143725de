import type { Recipe } from './Recipe.ts';
import {
  circle, cutBox, d, ellipse, glow, gradient, group, hatch, icon, mix, path, rect, text, type Paint,
} from './svg.ts';

/** Panels, buttons, bars and the other parts that screens are framed with. */

const INK = '#0c141b';

interface Look {
  colours: string[];
  edge: string;
  inner: string;
}
const PANELS: Record<string, Look> = {
  panel: { colours: ['#2f4455', '#16232e'], edge: '#6f8ea3', inner: '#0c141b' },
  dark: { colours: ['#1d2d3a', '#111c25'], edge: '#4a6375', inner: '#0a1117' },
  light: { colours: ['#3b566a', '#24384a'], edge: '#86a6ba', inner: '#13202b' },
  title: { colours: ['#44779a', '#2b4a63'], edge: '#7fa6c0', inner: '#1b3447' },
  amber: { colours: ['#f7c65a', '#c9781f'], edge: '#ffe3a1', inner: '#8a4d12' },
  red: { colours: ['#6b2f2c', '#331a1c'], edge: '#d8433b', inner: '#1c0e10' },
  green: { colours: ['#31513a', '#18291f'], edge: '#5fae57', inner: '#0d1811' },
};
const HEAD = ['#4a7fa3', '#2b4d68'];
const HEAD_EDGE = '#14232f';

/** A steel panel; its corners lie within 24 px of the edges, so "24,24,16,16" suits as scale9Grid at 64 × 64. */
export function panel(recipe: Recipe) {
  const { width, height } = recipe;
  const { colours, edge, inner } = lookOf(recipe, PANELS, 'panel');
  const cut = recipe.number('cut', 12);
  const outer = cutBox(1, 1, width - 2, height - 2, cut);
  return (
    path(outer, { fill: gradient(colours), alpha: recipe.number('alpha', 1) }) +
    (recipe.flag('hatch', width > 120) ? hatch(outer, width, height) : '') +
    path(cutBox(5.5, 5.5, width - 11, height - 11, cut - 1.5), { line: inner }) +
    path(outer, { line: edge })
  );
}

/** The blue head of a pop-up, with an optional title. */
export function header(recipe: Recipe) {
  const { width, height } = recipe;
  const shape = d`M13 1H${width - 1}V${height - 3}H1V13Z`;
  const title = recipe.text('text');
  return (
    path(shape, { fill: gradient(HEAD) }) +
    hatch(shape, width, height, INK, 0.12) +
    path(d`M13 2.5H${width - 2}`, { line: '#a8cbe0', lineAlpha: 0.7 }) +
    path(d`M1 ${height - 2}H${width - 1}`, { line: HEAD_EDGE, thick: 3 }) +
    (title ? text(title, width / 2, height / 2 - 1, { size: 32, fill: '#ffffff', outline: HEAD_EDGE }) : '')
  );
}

/** A whole pop-up: panel and head in one, for screens that are built from single pictures. */
export function window(recipe: Recipe) {
  const { width, height } = recipe;
  const head = recipe.number('head', 72);
  const { colours, edge, inner } = PANELS.panel;
  const title = recipe.text('text');
  const style = { size: recipe.number('size', 32), fill: '#ffffff', outline: HEAD_EDGE };
  const outer = cutBox(1, 1, width - 2, height - 2, 14);
  const bar = d`M15 1H${width - 1}V${head}H1V15Z`;
  const top =
    path(bar, { fill: gradient(HEAD) }) +
    hatch(bar, width, head, INK, 0.12) +
    path(d`M1 ${head}H${width - 1}`, { line: HEAD_EDGE, thick: 3 });
  return (
    path(outer, { fill: gradient(colours) }) +
    (recipe.flag('hatch', true) ? hatch(outer, width, height) : '') +
    path(cutBox(6, 6, width - 12, height - 12, 12), { line: inner }) +
    (head ? top : '') +
    (title ? text(title, width / 2, head / 2, style) : '') +
    path(outer, { line: edge })
  );
}

/** A sunken field for values and rows. */
export function well(recipe: Recipe) {
  const { width, height } = recipe;
  const cut = recipe.number('cut', 0);
  const box = cutBox(1, 1, width - 2, height - 2, cut);
  return (
    path(box, { fill: recipe.colour('colour', '#0e1820'), alpha: recipe.number('alpha', 0.7) }) +
    path(box, { line: '#000000', lineAlpha: 0.35 }) +
    path(d`M2 ${height - 1}H${width - cut - 1}`, { line: '#6f8ea3', lineAlpha: 0.35, thick: 1.5 })
  );
}

const BUTTONS: Record<string, Look & { text: string }> = {
  main: { colours: ['#f7c65a', '#e39a35', '#c9781f'], edge: '#ffe9b3', inner: '#3a2106', text: '#3a2106' },
  second: { colours: ['#5a9cc6', '#3f7da6', '#2c5f86'], edge: '#a9d4ee', inner: '#0f2536', text: '#eef6fb' },
  off: { colours: ['#75828c', '#5a666f', '#465059'], edge: '#a7b3bb', inner: '#1c2329', text: '#c9d2d8' },
  red: { colours: ['#e8695c', '#c8443a', '#96291f'], edge: '#ffc1b8', inner: '#3a0d09', text: '#fff1ee' },
  green: { colours: ['#86c46a', '#5d9f4a', '#3d7632'], edge: '#cfeebb', inner: '#10280c', text: '#f3ffee' },
};

/** The button of all screens. Corners lie within 20 px: scale9Grid "20,20,…". With `text` and an icon it is whole. */
export function button(recipe: Recipe): string {
  const { width, height } = recipe;
  const { colours, edge, inner, text: ink } = lookOf(recipe, BUTTONS, 'main');
  const cut = recipe.number('cut', 12);
  const margin = recipe.number('glow', 0);
  if (margin) return glowing(recipe, margin, colours[0]);
  const box = cutBox(2, 2, width - 4, height - 5, cut);
  const words = recipe.text('text');
  const size = recipe.number('size', Math.min(26, Math.round(height * 0.42)));
  const symbol = Math.round(height * 0.56);
  const room = recipe.icon ? symbol + (words ? 8 : 0) : 0;
  const middle = height / 2 - 1;
  const left = words ? (width - room - [...words].length * size) / 2 : (width - symbol) / 2;
  return (
    path(cutBox(2, 4, width - 4, height - 5, cut), { fill: '#000000', alpha: 0.45 }) +
    path(box, { fill: gradient(colours) }) +
    path(d`M${cut + 3} 4H${width - 4}`, { line: edge, lineAlpha: 0.9 }) +
    path(d`M4 ${height - 5}H${width - cut - 3}`, { line: inner, lineAlpha: 0.35 }) +
    path(box, { line: inner }) +
    (recipe.icon ? icon(recipe.icon, left, middle - symbol / 2, symbol, { fill: ink }) : '') +
    (words ? text(words, (width + room) / 2, middle, { size, fill: ink }) : '')
  );
}

/** A smaller button in the middle of its light. */
function glowing(recipe: Recipe, margin: number, colour: string) {
  const { width, height } = recipe;
  const inner = recipe.resized(width - margin * 2, height - margin * 2, { glow: '' });
  const halo = glow([`${colour}/0.75`, `${colour}/0.35`, `${colour}/0`]);
  return (
    ellipse(width / 2, height / 2, width / 2, height / 2, { fill: halo }) +
    group(`translate(${margin} ${margin})`, button(inner))
  );
}

/** A tab: amber when chosen, steel when not. */
export function tab(recipe: Recipe) {
  const { width, height } = recipe;
  const isOn = recipe.flag('on');
  const look = isOn
    ? { colours: ['#f7c65a', '#c9781f'], shine: '#ffe9b3', edge: '#ffdb8c', ink: '#3a2106' }
    : { colours: ['#2b3f4e', '#182631'], shine: '#6f8ea3', edge: '#56707f', ink: '#b9cbd6' };
  const cut = recipe.number('cut', 10);
  const box = cutBox(1, 1, width - 2, height - 2, cut);
  const words = recipe.text('text');
  const symbol = words ? height * 0.46 : height * 0.6;
  const top = words ? height * 0.13 : (height - symbol) / 2;
  const style = { size: recipe.number('size', 22), fill: look.ink };
  return (
    path(box, { fill: gradient(look.colours) }) +
    path(d`M${cut + 2} 3H${width - 3}`, { line: look.shine, lineAlpha: 0.8, thick: 1.5 }) +
    path(box, { line: look.edge }) +
    (recipe.icon ? icon(recipe.icon, (width - symbol) / 2, top, symbol, { fill: look.ink }) : '') +
    (words ? text(words, width / 2, recipe.icon ? height * 0.79 : height / 2, style) : '')
  );
}

/** The dark groove of a bar; with `inset` it lies in a plate that reaches as far beyond its ends. */
export function track(recipe: Recipe) {
  const { width, height } = recipe;
  const inset = recipe.number('inset', 0);
  if (!inset) {
    return (
      rect(1, 1, width - 2, height - 2, { fill: '#0a1219', alpha: 0.92 }, 2.5) +
      rect(1, 1, width - 2, height - 2, { line: '#5b7686', thick: 1.5 }, 2.5)
    );
  }
  const [point, top, deep] = [height / 2, height * 0.2 - 2, height * 0.6 + 4];
  const left = d`M${point} 2H${width - point}L${width - 2} ${point}`;
  const right = d`L${width - point} ${height - 2}H${point}L2 ${point}Z`;
  return (
    path(left + right, { fill: gradient(PANELS.panel.colours), line: '#6f8ea3' }) +
    rect(inset - 2, top, width - inset * 2 + 4, deep, { fill: '#0a1219', line: INK }, 3)
  );
}

/** The filled part of a bar. */
export function bar(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#3f8fd6');
  const fill = gradient([mix(colour, '#ffffff', 0.3), colour, mix(colour, '#000000', 0.25)]);
  return (
    rect(0, 0, width, height, { fill }, 2) +
    rect(1, 1, width - 2, Math.max(1, height * 0.18), { fill: '#ffffff', alpha: 0.35 }, 1)
  );
}

/** Field and frame of an item in its quality's colour; part=frame or part=field draws one of them. */
export function frame(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.quality();
  const part = recipe.text('part', 'both');
  const cut = recipe.number('cut', Math.round(width * 0.125));
  const line = Math.max(2, Math.round(width / 32));
  const box = cutBox(line, line, width - line * 2, height - line * 2, cut);
  const dark = mix(colour, '#0e1820', 0.68);
  const light = glow([`${colour}/0.35`, `${colour}/0`]);
  const field =
    path(box, { fill: gradient([mix(dark, '#000000', 0.12), mix(dark, colour, 0.22)]) }) +
    ellipse(width / 2, height * 0.52, width * 0.42, height * 0.42, { fill: light });
  const inset = line * 1.9;
  const inner = cutBox(inset, inset, width - inset * 2, height - inset * 2, cut - line * 0.4);
  const shine = gradient(['#ffffff/0.55', '#ffffff/0'], true);
  const edge =
    path(inner, { line: INK, thick: line * 0.8 }) +
    path(box, { line: colour, thick: line }) +
    rect(cut + line, line * 0.4, width * 0.7, line * 0.6, { fill: shine });
  return (part === 'frame' ? '' : field) + (part === 'field' ? '' : edge);
}

/** The mark of a fragment: its corners in the quality's colour, with the piece of a puzzle. */
export function fragment(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.quality();
  const reach = width * 0.3;
  const size = reach * 0.72;
  const corner = d`M${width} 0H${width - reach * 1.35}L${width} ${reach * 1.35}Z`;
  const opposite = d`M2 ${height - reach * 0.8}V${height - 2}H${reach * 0.8}`;
  return (
    path(corner, { fill: lit(colour), line: INK }) +
    icon('jigsaw-piece', width - size - 1, 1, size, { fill: '#ffffff', outline: INK, outlineWidth: 1 }) +
    path(opposite, { line: colour, thick: 4, dash: [7, 5] })
  );
}

/** A small shield behind a number. */
export function badge(recipe: Recipe) {
  const { width, height } = recipe;
  const shape = d`M3 2H${width - 3}V${height * 0.62}L${width / 2} ${height - 2}L3 ${height * 0.62}Z`;
  return path(shape, { fill: lit(recipe.colour('colour', 'q5')), line: INK, round: true });
}

/** A slanting stamp over something that is done with. */
export function stamp(recipe: Recipe) {
  const { width, height } = recipe;
  const ink = mix(recipe.colour('colour', 'gain'), '#ffffff', 0.2);
  const words = recipe.text('text');
  const size = recipe.number('size', (width * 0.74) / Math.max(3, [...words].length));
  const [wide, high] = [width * 0.9, size * 1.5];
  return group(
    `translate(${width / 2} ${height / 2}) rotate(-16)`,
    rect(-wide / 2, -high / 2, wide, high, { fill: INK, alpha: 0.78, line: ink, thick: 2.5 }, 4),
    text(words, 0, 0, { size, fill: ink }),
  );
}

/** The frame that shows what is chosen. */
export function choice(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const corner = Math.min(width, height) * 0.24;
  const cut = width * 0.125;
  const [right, bottom] = [width - 3, height - 3];
  const corners =
    d`M3 ${3 + corner}V${3 + cut}L${3 + cut} 3H${3 + corner}M${right - corner} 3H${right}V${3 + corner}` +
    d`M${right} ${bottom - corner}V${bottom - cut}L${right - cut} ${bottom}H${right - corner}` +
    d`M${3 + corner} ${bottom}H3V${bottom - corner}`;
  return (
    path(cutBox(3, 3, width - 6, height - 6, cut), { fill: colour, alpha: 0.1, line: colour, lineAlpha: 0.4 }) +
    path(corners, { line: INK, lineAlpha: 0.5, thick: 7 }) +
    path(corners, { line: colour, thick: 4 })
  );
}

export function dot({ width, height }: Recipe) {
  const radius = Math.min(width, height) / 2 - 2;
  const fill = gradient(['#f2574b', '#c92a20']);
  return circle(width / 2, height / 2, radius, { fill, line: '#ffffff', thick: 2.5 });
}

/** The cross that closes a pop-up. */
export function close(recipe: Recipe) {
  const { width, height } = recipe;
  const reach = Math.min(width, height) * recipe.number('reach', 0.27);
  const [left, right, top, bottom] = [width / 2 - reach, width / 2 + reach, height / 2 - reach, height / 2 + reach];
  const cross = d`M${left} ${top}L${right} ${bottom}M${right} ${top}L${left} ${bottom}`;
  return (
    path(cross, { line: INK, lineAlpha: 0.65, thick: reach * 0.62, round: true }) +
    path(cross, { line: recipe.colour('colour', '#ffdf94'), thick: reach * 0.32, round: true })
  );
}

/** A square button that adds one; look=less takes one away. */
export function step(recipe: Recipe) {
  const { width, height } = recipe;
  const isLess = recipe.text('look', 'more') === 'less';
  const { colours, edge, inner } = BUTTONS.second;
  const side = Math.min(width, height) * 0.78;
  const [x, y, arm] = [width / 2, height / 2, side * 0.26];
  const [left, top] = [x - side / 2, y - side / 2];
  const sign = d`M${x - arm} ${y}H${x + arm}` + (isLess ? '' : d`M${x} ${y - arm}V${y + arm}`);
  return (
    path(cutBox(left, top, side, side, 8), { fill: gradient(colours), line: inner }) +
    path(d`M${left + 10} ${top + 2}H${left + side - 2}`, { line: edge }) +
    path(sign, { line: inner, thick: side * 0.19, round: true }) +
    path(sign, { line: '#ffffff', thick: side * 0.11, round: true })
  );
}

const TURNS: Record<string, number> = { right: 0, down: 90, left: 180, up: 270 };
const ARROWS: Record<string, string> = {
  chevron: 'M-16 -34H8L36 0L8 34H-16L12 0Z',
  full: 'M-36 -14H2V-34L38 0L2 34V14H-36Z',
  head: 'M-24 -34L32 0L-24 34Z',
  double: 'M-38 -32H-20L4 0L-20 32H-38L-14 0ZM-4 -32H14L38 0L14 32H-4L20 0Z',
};
/** A pointed arrow; look=chevron is the one beside scrolling lists. */
export function arrow(recipe: Recipe) {
  const { width, height } = recipe;
  const turn = lookOf(recipe, TURNS, 'right', 'to');
  const colour = recipe.colour('colour', 'amber');
  const fill = gradient([mix(colour, '#ffffff', 0.35), mix(colour, '#000000', 0.15)]);
  return group(
    d`translate(${width / 2} ${height / 2}) rotate(${turn}) scale(${String(Math.min(width, height) / 88)})`,
    path(lookOf(recipe, ARROWS, 'chevron'), { fill, line: INK, thick: 5, round: true, behind: true }),
  );
}

/** A star; look=empty for the place of one that is missing. */
export function star(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const radius = Math.min(width, height) / 2 - 2;
  const points = Array.from({ length: 10 }, (_, index) => {
    const angle = (index * Math.PI) / 5 - Math.PI / 2;
    const reach = index % 2 ? radius * 0.45 : radius;
    return d`${width / 2 + reach * Math.cos(angle)} ${height / 2 + radius * 0.05 + reach * Math.sin(angle)}`;
  });
  const shape = `M${points.join('L')}Z`;
  if (recipe.text('look', 'full') === 'empty') {
    return path(shape, { fill: '#0e1820', alpha: 0.75, line: '#6f8ea3', thick: 1.5, round: true });
  }
  const fill = gradient([mix(colour, '#ffffff', 0.45), colour, mix(colour, '#7a3a00', 0.35)]);
  return path(shape, { fill, line: '#4a2807', round: true, behind: true });
}

/** A tick, or with `box=yes` the box that it stands in. */
export function check(recipe: Recipe) {
  const { width, height } = recipe;
  const side = Math.min(width, height);
  const colour = recipe.colour('colour', 'gain');
  if (recipe.flag('box')) {
    return rect(2, 2, width - 4, height - 4, { fill: '#0a1219', alpha: 0.85, line: '#86a6ba' }, 4);
  }
  const start = d`M${width / 2 - side * 0.3} ${height / 2}`;
  const tick = start + d`l${side * 0.2} ${side * 0.22}l${side * 0.42} ${-side * 0.46}`;
  return (
    path(tick, { line: INK, thick: side * 0.26, round: true }) +
    path(tick, { line: colour, thick: side * 0.14, round: true })
  );
}

/** A speech bubble with its point at the lower left: scale9Grid "63,39,4,2" at 130 × 80. */
export function bubble({ width, height }: Recipe) {
  const [right, bottom] = [width - 12, height - 24];
  const top = d`M14 2H${right - 12}Q${right} 2 ${right} 14V${bottom - 12}Q${right} ${bottom} ${right - 12} ${bottom}`;
  const foot = d`H50L26 ${height - 3}L32 ${bottom}H14Q2 ${bottom} 2 ${bottom - 12}V14Q2 2 14 2Z`;
  return path(top + foot, { fill: gradient(['#f4f8fa', '#c9d8e1']), line: HEAD_EDGE, thick: 2.5, round: true });
}

/** A thin parting line that fades at its ends. */
export function line(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const fill = gradient([`${colour}/0`, `${colour}/0.9`, `${colour}/0`], width >= height);
  return rect(0, 0, width, height, { fill });
}

/** An ornament beside titles: chevrons that fade away to the left. */
export function ornament(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const size = Math.min(height * 0.42, 12);
  const [slim, point] = [size * 0.5, size * 0.6];
  const marks = [0, 1, 2].map((index) => {
    const start = d`M${width - size * 1.3 * (index + 1)} ${height / 2 - size}`;
    const chevron = d`h${slim}l${point} ${size}l${-point} ${size}h${-slim}l${point} ${-size}Z`;
    return path(start + chevron, { fill: colour, alpha: 1 - index * 0.3 });
  });
  const fill = gradient([`${colour}/0`, `${colour}/1`], true);
  return rect(0, height / 2 - 1.5, width - size * 4.4, 3, { fill }) + marks.join('');
}

/** Where a shade is dark: 0 is clear. */
const SHADES: Record<string, { stops: number[]; horizontal?: boolean }> = {
  all: { stops: [1, 1] },
  down: { stops: [0, 1] },
  up: { stops: [1, 0] },
  right: { stops: [0, 1], horizontal: true },
  left: { stops: [1, 0], horizontal: true },
  middle: { stops: [0, 1, 1, 0], horizontal: true },
};
/** A dark veil, whole or fading to one side: to=down is dark below; edge=yes: with a steel edge at its foot. */
export function shade(recipe: Recipe) {
  const colour = recipe.colour('colour', INK);
  const alpha = recipe.number('alpha', 0.85);
  const { stops, horizontal } = lookOf(recipe, SHADES, 'all', 'to');
  const fill = gradient(stops.map((stop) => `${colour}/${stop * alpha}`), horizontal);
  const { width, height } = recipe;
  const edge = recipe.flag('edge') ? rect(0, height - 4, width, 4, { fill: '#4a6375' }) : '';
  return rect(0, 0, width, height, { fill }) + edge;
}

/** A soft round light, drawn additively by the client. */
export function light(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const core = `${mix(colour, '#ffffff', 0.6)}/${recipe.number('alpha', 0.95)}`;
  const paint: Paint = { fill: glow([core, `${colour}/0.45`, `${colour}/0`]) };
  return ellipse(width / 2, height / 2, width / 2, height / 2, paint);
}

/** A colour with light from above. */
function lit(colour: string) {
  return gradient([mix(colour, '#ffffff', 0.25), mix(colour, '#000000', 0.3)]);
}

function lookOf<T>(recipe: Recipe, looks: Record<string, T>, otherwise: string, option = 'look'): T {
  const name = recipe.text(option, otherwise);
  const look = looks[name];
  if (look === undefined) recipe.fault(`${option}=${name} is not one of ${Object.keys(looks).join(', ')}`);
  return look ?? looks[otherwise];
}
