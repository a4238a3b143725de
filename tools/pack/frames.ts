import type { Recipe } from './Recipe.ts';
import { mark } from './marks.ts';
import {
  circle, clip, cutBox, cutRing, d, ellipse, freshId, glow, gradient, group, icon, mix, path, rect, text, type Paint,
} from './svg.ts';
import { words } from './words.ts';

/** Panels, buttons, bars and the other parts that screens are framed with. */

const INK = '#17100b';
const CREAM = '#fff3d6';
const QUIET = '#c3b9a5';
const GAIN = '#9be27a';
const GOLD = '#ffd45f';
const BRONZE = ['#8a6534', '#452e16'];
/** Frames are stretched in their middle: all of the colour's change lies there. */
const stretched = ([above, below]: string[]) => gradient([above, above, below, below]);

interface Look {
  colours: string[];
  /** The light on the upper edge. */
  edge: string;
  /** A bright line all around, for what waits for the player. */
  rim?: string;
}
const PANELS: Record<string, Look> = {
  panel: { colours: ['#3d4753', '#222a33'], edge: '#8f9ca9' },
  dark: { colours: ['#262d35', '#171c22'], edge: '#4b5560' },
  light: { colours: ['#556170', '#353f4a'], edge: '#a9b5c1' },
  ready: { colours: ['#556170', '#353f4a'], edge: GOLD, rim: GOLD },
  title: { colours: BRONZE, edge: '#ffdc94' },
  own: { colours: ['#8a6534', '#5a3d1c'], edge: GOLD, rim: GOLD },
  amber: { colours: ['#ffd45f', '#df7f14'], edge: '#fff0bd' },
  red: { colours: ['#7a3a32', '#3c1c1a'], edge: '#e08a7c' },
  green: { colours: ['#46603c', '#233320'], edge: '#a3cf8c' },
};

/** Steel in the light of a festival: half of it takes the tone. */
function toned(recipe: Recipe, colours: string[]) {
  if (!recipe.text('tone')) return colours;
  const tone = recipe.colour('tone', '');
  return colours.map((colour) => mix(colour, tone, 0.5));
}

/** A steel panel; its corners lie within 24 px of the edges, so "24,24,16,16" suits as scale9Grid at 64 × 64. */
export function panel(recipe: Recipe) {
  const { width, height } = recipe;
  const { colours: plain, edge, rim } = lookOf(recipe, PANELS, 'panel');
  const colours = toned(recipe, plain);
  const cut = recipe.number('cut', 12);
  const alpha = recipe.number('alpha', 1);
  const top = d`M3.5 ${height - 6}V${cut + 2.5}L${cut + 2.5} 3.5H${width - 3}`;
  return (
    path(cutBox(0, 0, width, height, cut), { fill: INK, alpha }) +
    path(cutBox(2.5, 2.5, width - 5, height - 5, cut - 1), { fill: stretched(colours), alpha }) +
    (rim
      ? path(cutRing(1.5, 1.5, width - 3, height - 3, cut - 0.6, 3), { fill: rim })
      : path(top, { line: edge, thick: 1.8, lineAlpha: 0.9 })) +
    path(d`M4 ${height - 3.5}H${width - cut - 2}L${width - 3.5} ${height - cut - 2}`, {
      line: INK, thick: 1.5, lineAlpha: rim ? 0 : 0.55,
    })
  );
}

/** A bronze plate with a line of light above and one of gold below. */
function bronze(shape: string, width: number, height: number, cut: number) {
  return (
    path(shape, { fill: gradient(BRONZE), line: INK, thick: 2 }) +
    path(d`M${cut + 1} 2.5H${width - 2}`, { line: '#ffdc94', thick: 1.8, lineAlpha: 0.9 }) +
    path(d`M1 ${height - 3}H${width - 1}`, { line: '#d9a14e', thick: 2 }) +
    path(d`M1 ${height - 1}H${width - 1}`, { line: INK, thick: 2 })
  );
}

/** The bronze head of a pop-up, with an optional title. */
export function header(recipe: Recipe) {
  const { width, height } = recipe;
  const title = recipe.text('text');
  return (
    bronze(d`M12 1H${width - 1}V${height}H1V12Z`, width, height, 12) +
    (title ? text(title, width / 2, height / 2 - 1, { size: 32, fill: CREAM, outline: INK }) : '')
  );
}

/** The plate behind a screen's title; its right end slants: scale9Grid "8,8,90,48" at 160 × 64. */
export function plate(recipe: Recipe) {
  const { width, height } = recipe;
  const slant = height * 0.4;
  const shape = d`M0 1H${width - 1}L${width - slant} ${height - 1}H0Z`;
  return (
    path(shape, { fill: gradient(BRONZE), line: INK, thick: 2 }) +
    path(d`M0 2.8H${width - 4}`, { line: '#ffdc94', thick: 2 }) +
    path(d`M0 ${height - 3}H${width - slant - 1}`, { line: '#d9a14e', thick: 2.2 }) +
    path(d`M${width - 2.5} 3L${width - slant - 1} ${height - 3}`, { line: '#d9a14e', thick: 1.5, lineAlpha: 0.8 })
  );
}

const RIBBONS: Record<string, string[]> = {
  bronze: BRONZE, steel: ['#556170', '#2b343e'], violet: ['#8a62b8', '#4a2d70'], red: ['#b5574a', '#6a221b'],
};
/** A six-cornered band: over celebrations, with golden words, and small behind titles that players wear. */
export function ribbon(recipe: Recipe) {
  const { width, height } = recipe;
  const colours = lookOf(recipe, RIBBONS, 'bronze');
  const point = height * 0.28;
  const thick = Math.max(1.5, height / 32);
  const shape = (inset: number) => {
    const [left, right] = [inset * 1.15, width - inset * 1.15];
    const [top, bottom] = [inset, height - inset];
    return d`M${left + point} ${top}H${right - point}L${right} ${height / 2}L${right - point} ${bottom}H${left + point}L${left} ${height / 2}Z`;
  };
  return (
    path(shape(0), { fill: INK }) +
    path(shape(thick), { fill: gradient(['#ffdc94', '#d9a14e', '#a96f2a']) }) +
    path(shape(thick * 2), { fill: gradient(colours) }) +
    (recipe.text('text') ? words(recipe) : '')
  );
}

/** A whole pop-up: panel and head in one, for screens that are built from single pictures. */
export function window(recipe: Recipe) {
  const { width, height } = recipe;
  const head = recipe.number('head', 72);
  const { colours, edge } = PANELS.panel;
  const title = recipe.text('text');
  const style = { size: recipe.number('size', 32), fill: CREAM, outline: INK };
  return (
    path(cutBox(0, 0, width, height, 14), { fill: INK }) +
    path(cutBox(2.5, 2.5, width - 5, height - 5, 13), { fill: gradient(colours) }) +
    path(d`M3.5 ${height - 6}V16.5L16.5 3.5H${width - 3}`, { line: edge, thick: 1.8, lineAlpha: 0.9 }) +
    (head ? bronze(d`M14 1H${width - 1}V${head}H1V14Z`, width, head, 14) : '') +
    (title ? text(title, width / 2, head / 2, style) : '')
  );
}

/** A sunken field for values and rows. */
export function well(recipe: Recipe) {
  const { width, height } = recipe;
  const cut = recipe.number('cut', 5);
  const box = cutBox(0, 0, width, height, cut);
  return (
    path(box, { fill: recipe.colour('colour', '#15120f'), alpha: recipe.number('alpha', 0.72) }) +
    path(d`M1 ${height - 1}V${cut + 1}L${cut + 1} 1H${width - 1}`, { line: '#000000', lineAlpha: 0.45, thick: 2 }) +
    path(d`M1 ${height - 0.8}H${width - cut}L${width - 0.8} ${height - cut}V2`, {
      line: '#a9b5c1', lineAlpha: 0.22, thick: 1.5,
    })
  );
}

const BUTTONS: Record<string, { colours: string[]; lip: string }> = {
  main: { colours: ['#ffd45f', '#df7f14'], lip: '#8d4708' },
  second: { colours: ['#74b4dc', '#2a628f'], lip: '#17395a' },
  off: { colours: ['#8d979f', '#4d565e'], lip: '#2c3238' },
  red: { colours: ['#f58069', '#a32c20'], lip: '#5c140d' },
  green: { colours: ['#9bd46f', '#3f7e2c'], lip: '#214a16' },
};

/**
 * The button of all screens. Corners lie within 20 px: scale9Grid "20,20,…". With `text` and an icon it is whole.
 * look=done: there is nothing left to press.
 */
export function button(recipe: Recipe): string {
  const { width, height } = recipe;
  if (recipe.text('look') === 'done') return well(recipe) + text(recipe.text('text'), width / 2, height / 2, { size: recipe.number('size', 24), fill: GAIN, outline: INK });
  const { colours } = lookOf(recipe, BUTTONS, 'main');
  const margin = recipe.number('glow', 0);
  if (margin) return glowing(recipe, margin, colours[0]);
  const cut = recipe.number('cut', 12);
  const words = recipe.text('text');
  const size = recipe.number('size', Math.min(28, Math.round(height * 0.42)));
  const symbol = Math.round(height * 0.6);
  const room = recipe.icon ? symbol + (words ? 8 : 0) : 0;
  const middle = height / 2 - 2;
  const left = words ? (width - room - [...words].length * size) / 2 : (width - symbol) / 2;
  return (
    key(recipe, 0, 0, width, height, cut) +
    (recipe.icon ? mark(recipe.icon, left, middle - symbol / 2, symbol) : '') +
    (words ? text(words, (width + room) / 2, middle, { size, fill: recipe.text('look') === 'off' ? QUIET : CREAM, outline: INK }) : '')
  );
}

/** What is pressed: a lit face above a dark lip. */
function key(recipe: Recipe, x: number, y: number, width: number, height: number, cut: number, look = 'main') {
  const { colours, lip } = lookOf(recipe, BUTTONS, look);
  const [left, top, wide, high] = [x + 2.5, y + 2.5, width - 5, height - 5];
  const face = high - Math.min(6, height * 0.1);
  const shade = top + face * 0.42;
  return (
    path(cutBox(x, y, width, height, cut), { fill: INK }) +
    path(cutBox(left, top, wide, high, cut - 1), { fill: lip }) +
    path(cutBox(left, top, wide, face, cut - 1), { fill: gradient(colours) }) +
    path(d`M${left + cut - 1} ${top}H${left + wide}V${shade}H${left}V${top + cut - 1}Z`, { fill: '#ffffff', alpha: 0.17 }) +
    path(d`M${left + 1} ${shade}V${top + cut - 0.6}L${left + cut - 0.6} ${top + 1}H${left + wide}`, {
      line: '#ffffff', lineAlpha: 0.6, thick: 1.8,
    })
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

/** A tab: gold when chosen, steel when not. */
export function tab(recipe: Recipe) {
  const { width, height } = recipe;
  const isOn = recipe.flag('on');
  const cut = recipe.number('cut', 10);
  const words = recipe.text('text');
  const symbol = words ? height * 0.46 : height * 0.6;
  const top = words ? height * 0.13 : (height - symbol) / 2;
  const style = { size: recipe.number('size', 24), fill: isOn ? CREAM : QUIET, outline: INK };
  const { colours: plain, edge } = PANELS[isOn ? 'amber' : 'panel'];
  const colours = toned(recipe, plain);
  return (
    path(cutBox(0, 0, width, height, cut), { fill: INK }) +
    path(cutBox(2.5, 2.5, width - 5, height - 5, cut - 1), { fill: gradient(colours) }) +
    path(d`M3.5 ${height - 6}V${cut + 2.5}L${cut + 2.5} 3.5H${width - 3}`, { line: edge, thick: 1.8, lineAlpha: 0.85 }) +
    (recipe.icon ? mark(recipe.icon, (width - symbol) / 2, top, symbol) : '') +
    (words ? text(words, width / 2, recipe.icon ? height * 0.79 : height / 2, style) : '')
  );
}

/** The dark groove of a bar; with `inset` it lies in a plate that reaches as far beyond its ends. */
export function track(recipe: Recipe) {
  const { width, height } = recipe;
  const inset = recipe.number('inset', 0);
  if (!inset) {
    return (
      rect(0, 0, width, height, { fill: INK }, 2) +
      rect(1, 1, width - 2, height - 2, { fill: '#0d1116', line: '#586573', thick: 1.3 }, 1.5)
    );
  }
  const [point, top, deep] = [height / 2, height * 0.2 - 2, height * 0.6 + 4];
  const left = d`M${point} 2H${width - point}L${width - 2} ${point}`;
  const right = d`L${width - point} ${height - 2}H${point}L2 ${point}Z`;
  return (
    path(left + right, { fill: gradient(PANELS.panel.colours), line: '#8f9ca9' }) +
    rect(inset - 2, top, width - inset * 2 + 4, deep, { fill: '#0d1116', line: INK }, 3)
  );
}

/** The filled part of a bar. */
export function bar(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#f0a02c');
  const fill = gradient([mix(colour, '#ffffff', 0.22), mix(colour, '#000000', 0.22)]);
  return (
    rect(0, 0, width, height, { fill }, 1.5) +
    rect(0, 0, width, height * 0.42, { fill: '#ffffff', alpha: 0.2 }, 1.5)
  );
}

/** Field and frame of an item in its quality's colour; part=frame or part=field draws one of them. */
export function frame(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.quality();
  const part = recipe.text('part', 'both');
  const cut = recipe.number('cut', Math.round(width * 0.125));
  const thick = width / 22;
  const dark = mix(colour, INK, 0.62);
  const light = glow([`${mix(colour, '#ffe0a0', 0.25)}/0.6`, `${colour}/0`]);
  const metal = gradient([mix(colour, '#ffffff', 0.65), colour, mix(colour, '#000000', 0.45), mix(colour, '#ffffff', 0.15)]);
  const [inset, inner] = [1.5 + thick, cut - thick * 0.41];
  const box = cutBox(inset, inset, width - inset * 2, height - inset * 2, inner);
  const field =
    path(box, { fill: gradient([mix(dark, '#000000', 0.25), dark]) }) +
    clip(box, ellipse(width / 2, height * 0.62, width * 0.48, height * 0.46, { fill: light }));
  const edge =
    path(cutRing(0, 0, width, height, cut, 1.5), { fill: INK }) +
    path(cutRing(1.5, 1.5, width - 3, height - 3, cut - 0.6, thick), { fill: metal }) +
    path(cutRing(inset, inset, width - inset * 2, height - inset * 2, inner, 1.5), { fill: INK, alpha: 0.9 });
  return (part === 'frame' ? '' : field) + (part === 'field' ? '' : edge);
}

/** The mark of a fragment: its corners in the quality's colour, with the piece of a puzzle where neither dot nor count lies. */
export function fragment(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.quality();
  const reach = width * 0.3;
  const size = reach * 0.72;
  const corner = d`M0 ${height}H${reach * 1.35}L0 ${height - reach * 1.35}Z`;
  const opposite = d`M${width - reach * 0.8} 2H${width - 2}V${reach * 0.8}`;
  return (
    path(corner, { fill: lit(colour), line: INK }) +
    icon('jigsaw-piece', 1, height - size - 1, size, { fill: '#ffffff', outline: INK, outlineWidth: 1 }) +
    path(opposite, { line: colour, thick: 4, dash: [7, 5] })
  );
}

/** A small shield behind a number. */
export function badge(recipe: Recipe) {
  const { width, height } = recipe;
  const shape = d`M3 2H${width - 3}V${height * 0.62}L${width / 2} ${height - 2}L3 ${height * 0.62}Z`;
  const size = width * 0.62;
  return (
    path(shape, { fill: lit(recipe.colour('colour', 'q5')), line: INK, round: true }) +
    (recipe.icon ? mark(recipe.icon, (width - size) / 2, height * 0.44 - size / 2, size) : '')
  );
}

/** A slanting stamp over something that is done with: green for taken, red for sold out. */
export function stamp(recipe: Recipe) {
  const { width, height } = recipe;
  const ink = recipe.colour('colour', 'gain');
  const words = recipe.text('text');
  const size = recipe.number('size', Math.min(28, (width * 0.72) / Math.max(3, [...words].length)));
  const [wide, high] = [Math.min(width * 0.96, ([...words].length + 1.6) * size), size * 1.62];
  return group(
    `translate(${width / 2} ${height / 2}) rotate(-16)`,
    rect(-wide / 2, -high / 2, wide, high, { fill: INK, alpha: 0.82, line: ink, thick: 2.5 }, 3),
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
  const radius = Math.min(width, height) / 2 - 2.2;
  const [x, y] = [width / 2, height / 2];
  return (
    circle(x, y, radius + 1.6, { fill: INK, alpha: 0.6 }) +
    circle(x, y, radius, { fill: gradient(['#f0564a', '#b8251b']), line: CREAM, thick: 2.2 })
  );
}

/** The red cross that closes a window; look=bare is the cross alone. */
export function close(recipe: Recipe) {
  const { width, height } = recipe;
  const reach = Math.min(width, height) * recipe.number('reach', 0.19);
  const isBare = recipe.text('look', 'button') === 'bare';
  const [x, y] = [width / 2, height / 2 - (isBare ? 0 : 2)];
  const cross = d`M${x - reach} ${y - reach}L${x + reach} ${y + reach}M${x + reach} ${y - reach}L${x - reach} ${y + reach}`;
  const inset = Math.min(width, height) * 0.08;
  return (
    (isBare ? '' : key(recipe.resized(width, height, { look: 'red' }), inset, inset, width - inset * 2, height - inset * 2, 9)) +
    path(cross, { line: INK, thick: reach * 0.9, round: true }) +
    path(cross, { line: recipe.colour('colour', '#fffaf0'), thick: reach * 0.48, round: true })
  );
}

/** A square button that adds one; look=less takes one away. */
export function step(recipe: Recipe) {
  const { width, height } = recipe;
  const isLess = recipe.text('look', 'more') === 'less';
  const [x, y, arm] = [width / 2, height / 2 - 2, Math.min(width, height) * 0.25];
  const sign = d`M${x - arm} ${y}H${x + arm}` + (isLess ? '' : d`M${x} ${y - arm}V${y + arm}`);
  return (
    key(recipe.resized(width, height, { look: 'second' }), 0, 0, width, height, 8) +
    path(sign, { line: INK, thick: arm * 0.62, round: true }) +
    path(sign, { line: '#fffaf0', thick: arm * 0.34, round: true })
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
    const reach = index % 2 ? radius * 0.56 : radius;
    return d`${width / 2 + reach * Math.cos(angle)} ${height / 2 + radius * 0.05 + reach * Math.sin(angle)}`;
  });
  const shape = `M${points.join('L')}Z`;
  if (recipe.text('look', 'full') === 'empty') {
    return path(shape, { fill: '#1d1a18', alpha: 0.8, line: '#8d99a6', thick: 1.5, round: true });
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
    return rect(2, 2, width - 4, height - 4, { fill: '#0d1116', alpha: 0.9, line: '#a9b5c1' }, 4);
  }
  const start = d`M${width / 2 - side * 0.3} ${height / 2}`;
  const tick = start + d`l${side * 0.2} ${side * 0.22}l${side * 0.42} ${-side * 0.46}`;
  return (
    path(tick, { line: INK, thick: side * 0.26, round: true }) +
    path(tick, { line: colour, thick: side * 0.14, round: true })
  );
}

/** A speech bubble with its point at the lower left, its body around the words: scale9Grid "63,39,4,2" at 130 × 80. */
export function bubble({ width, height }: Recipe) {
  const [upper, right, bottom] = [8, width - 19, height - 14];
  const top = d`M14 ${upper}H${right - 12}Q${right} ${upper} ${right} ${upper + 12}V${bottom - 12}Q${right} ${bottom} ${right - 12} ${bottom}`;
  const foot = d`H50L26 ${height - 2}L32 ${bottom}H14Q2 ${bottom} 2 ${bottom - 12}V${upper + 12}Q2 ${upper} 14 ${upper}Z`;
  return path(top + foot, { fill: gradient(['#fdfaf2', '#dcd9d0']), line: INK, thick: 2.5, round: true });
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
const SHADES: Record<string, { stops: number[]; horizontal?: boolean; isRound?: boolean }> = {
  all: { stops: [1, 1] },
  down: { stops: [0, 1] },
  up: { stops: [1, 0] },
  begun: { stops: [0, ...Array.from({ length: 15 }, () => 1)] },
  right: { stops: [0, 1], horizontal: true },
  left: { stops: [1, 0], horizontal: true },
  middle: { stops: [0, 1, 1, 0], horizontal: true },
  inside: { stops: [0, ...Array.from({ length: 24 }, () => 1), 0], horizontal: true },
  round: { stops: [1, 0.7, 0], isRound: true },
};
/** A dark veil, whole or fading to one side: to=down is dark below, to=round the shadow of a thing; edge=yes: with a steel edge at its foot. */
export function shade(recipe: Recipe) {
  const colour = recipe.colour('colour', INK);
  const alpha = recipe.number('alpha', 0.85);
  const { stops, horizontal, isRound } = lookOf(recipe, SHADES, 'all', 'to');
  const colours = stops.map((stop) => `${colour}/${stop * alpha}`);
  const { width, height } = recipe;
  if (isRound) return ellipse(width / 2, height / 2, width / 2, height / 2, { fill: glow(colours) });
  const fill = gradient(colours, horizontal);
  const edge = recipe.flag('edge') ? rect(0, height - 3, width, 3, { fill: '#586573' }) : '';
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

/** Rays behind a celebration; the client turns them slowly. */
export function rays(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'hint');
  const [x, y, far] = [width / 2, height / 2, Math.max(width, height) / 2];
  // an odd number, one of them level: edges on both sides would meet in a line through the middle
  const count = recipe.number('count', 15);
  const beams = Array.from({ length: count }, (_, index) => {
    const [from, to] = [(index - 0.23) / count, (index + 0.23) / count].map((turn) => turn * Math.PI * 2);
    const end = (angle: number) => d`L${x + far * Math.cos(angle)} ${y + far * Math.sin(angle)}`;
    return d`M${x} ${y}` + end(from) + end(to) + 'Z';
  });
  const id = freshId();
  const fading = ellipse(x, y, far, far, { fill: glow(['#ffffff/0.8', '#ffffff/0.45', '#ffffff/0']) });
  const core = ellipse(x, y, far * 0.5, far * 0.5, { fill: glow([`${colour}/0.7`, `${colour}/0`]) });
  return `<mask id="${id}">${fading}</mask><g mask="url(#${id})">${path(beams.join(''), { fill: colour })}</g>${core}`;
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
