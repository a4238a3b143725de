import type { Recipe } from './Recipe.ts';
import { cutBox, glow, gradient, hatch, icon, mix, text } from './svg.ts';

/** Panels, buttons, bars and the other parts that screens are framed with. */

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

/** A steel panel; its corners lie within 24 px of the edges, so "24,24,16,16" suits as scale9Grid at 64 × 64. */
export function panel(recipe: Recipe) {
  const { width, height } = recipe;
  const { colours, edge, inner } = lookOf(recipe, PANELS, 'panel');
  const cut = recipe.number('cut', 12);
  const opacity = recipe.number('alpha', 1);
  const outer = cutBox(1, 1, width - 2, height - 2, cut);
  const fill = gradient(colours);
  return (
    fill.defs +
    `<path d="${outer}" fill="${fill.fill}" fill-opacity="${opacity}"/>` +
    (recipe.flag('hatch', width > 120) ? hatch(outer, width, height) : '') +
    `<path d="${cutBox(5.5, 5.5, width - 11, height - 11, cut - 1.5)}" fill="none" stroke="${inner}" stroke-width="2"/>` +
    `<path d="${outer}" fill="none" stroke="${edge}" stroke-width="2"/>`
  );
}

/** The blue head of a pop-up, with an optional title. */
export function header(recipe: Recipe) {
  const { width, height } = recipe;
  const fill = gradient(['#4a7fa3', '#2b4d68']);
  const shape = `M13 1H${width - 1}V${height - 3}H1V13Z`;
  const title = recipe.text('text');
  return (
    fill.defs +
    `<path d="${shape}" fill="${fill.fill}"/>` +
    hatch(shape, width, height, '#0c141b', 0.12) +
    `<path d="M13 2.5H${width - 2}" stroke="#a8cbe0" stroke-opacity="0.7" stroke-width="2"/>` +
    `<path d="M1 ${height - 2}H${width - 1}" stroke="#14232f" stroke-width="3"/>` +
    (title ? text(title, width / 2, height / 2 - 1, { size: 32, fill: '#ffffff', outline: '#14232f' }) : '')
  );
}

/** A whole pop-up: panel and head in one, for screens that are built from single pictures. */
export function window(recipe: Recipe) {
  const { width, height } = recipe;
  const head = recipe.number('head', 72);
  const { colours, edge, inner } = PANELS.panel!;
  const title = recipe.text('text');
  const outer = cutBox(1, 1, width - 2, height - 2, 14);
  const body = gradient(colours);
  const top = gradient(['#4a7fa3', '#2b4d68']);
  const bar = `M15 1H${width - 1}V${head}H1V15Z`;
  return (
    body.defs +
    top.defs +
    `<path d="${outer}" fill="${body.fill}"/>${hatch(outer, width, height)}` +
    `<path d="${cutBox(6, 6, width - 12, height - 12, 12)}" fill="none" stroke="${inner}" stroke-width="2"/>` +
    (head ? `<path d="${bar}" fill="${top.fill}"/>${hatch(bar, width, head, '#0c141b', 0.12)}` : '') +
    (head ? `<path d="M1 ${head}H${width - 1}" stroke="#14232f" stroke-width="3"/>` : '') +
    (title ? text(title, width / 2, head / 2, { size: recipe.number('size', 32), fill: '#ffffff', outline: '#14232f' }) : '') +
    `<path d="${outer}" fill="none" stroke="${edge}" stroke-width="2"/>`
  );
}

/** A sunken field for values and rows. */
export function well(recipe: Recipe) {
  const { width, height } = recipe;
  const cut = recipe.number('cut', 0);
  const colour = recipe.colour('colour', '#0e1820');
  const box = cutBox(1, 1, width - 2, height - 2, cut);
  return (
    `<path d="${box}" fill="${colour}" fill-opacity="${recipe.number('alpha', 0.7)}"/>` +
    `<path d="${box}" fill="none" stroke="#000000" stroke-opacity="0.35" stroke-width="2"/>` +
    `<path d="M2 ${height - 1}H${width - cut - 1}" stroke="#6f8ea3" stroke-opacity="0.35" stroke-width="1.5"/>`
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
  if (margin) return glowing(recipe, margin, colours[0]!);
  const box = cutBox(2, 2, width - 4, height - 5, cut);
  const fill = gradient(colours);
  const words = recipe.text('text');
  const size = recipe.number('size', Math.min(26, Math.round(height * 0.42)));
  const symbol = Math.round(height * 0.56);
  const room = recipe.icon ? symbol + (words ? 8 : 0) : 0;
  const middle = height / 2 - 1;
  const left = words ? (width - room - [...words].length * size) / 2 : (width - symbol) / 2;
  return (
    fill.defs +
    `<path d="${cutBox(2, 4, width - 4, height - 5, cut)}" fill="#000000" fill-opacity="0.45"/>` +
    `<path d="${box}" fill="${fill.fill}"/>` +
    `<path d="M${cut + 3} 4H${width - 4}" stroke="${edge}" stroke-width="2" stroke-opacity="0.9"/>` +
    `<path d="M4 ${height - 5}H${width - cut - 3}" stroke="${inner}" stroke-width="2" stroke-opacity="0.35"/>` +
    `<path d="${box}" fill="none" stroke="${inner}" stroke-width="2"/>` +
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
    `${halo.defs}<ellipse cx="${width / 2}" cy="${height / 2}" rx="${width / 2}" ry="${height / 2}" fill="${halo.fill}"/>` +
    `<g transform="translate(${margin} ${margin})">${button(inner)}</g>`
  );
}

/** A tab: amber when chosen, steel when not. */
export function tab(recipe: Recipe) {
  const { width, height } = recipe;
  const isOn = recipe.flag('on');
  const fill = gradient(isOn ? ['#f7c65a', '#c9781f'] : ['#2b3f4e', '#182631']);
  const cut = recipe.number('cut', 10);
  const box = cutBox(1, 1, width - 2, height - 2, cut);
  const ink = isOn ? '#3a2106' : '#b9cbd6';
  const words = recipe.text('text');
  const symbol = words ? height * 0.46 : height * 0.6;
  return (
    fill.defs +
    `<path d="${box}" fill="${fill.fill}"/>` +
    `<path d="M${cut + 2} 3H${width - 3}" stroke="${isOn ? '#ffe9b3' : '#6f8ea3'}" stroke-opacity="0.8" stroke-width="1.5"/>` +
    `<path d="${box}" fill="none" stroke="${isOn ? '#ffdb8c' : '#56707f'}" stroke-width="2"/>` +
    (recipe.icon
      ? icon(recipe.icon, (width - symbol) / 2, words ? height * 0.13 : (height - symbol) / 2, symbol, { fill: ink })
      : '') +
    (words ? text(words, width / 2, recipe.icon ? height * 0.79 : height / 2, { size: recipe.number('size', 22), fill: ink }) : '')
  );
}

/** The dark groove of a bar; with `inset` it lies in a plate that reaches as far beyond its ends. */
export function track(recipe: Recipe) {
  const { width, height } = recipe;
  const inset = recipe.number('inset', 0);
  if (inset) {
    const plate = gradient(['#2f4455', '#16232e']);
    const shape = `M${height / 2} 2H${width - height / 2}L${width - 2} ${height / 2}L${width - height / 2} ${height - 2}H${height / 2}L2 ${height / 2}Z`;
    return (
      `${plate.defs}<path d="${shape}" fill="${plate.fill}" stroke="#6f8ea3" stroke-width="2"/>` +
      `<rect x="${inset - 2}" y="${height * 0.2 - 2}" width="${width - inset * 2 + 4}" height="${height * 0.6 + 4}" rx="3" fill="#0a1219" stroke="#0c141b" stroke-width="2"/>`
    );
  }
  return (
    `<rect x="1" y="1" width="${width - 2}" height="${height - 2}" rx="2.5" fill="#0a1219" fill-opacity="0.92"/>` +
    `<rect x="1" y="1" width="${width - 2}" height="${height - 2}" rx="2.5" fill="none" stroke="#5b7686" stroke-width="1.5"/>`
  );
}

/** The filled part of a bar. */
export function bar(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#3f8fd6');
  const fill = gradient([mix(colour, '#ffffff', 0.3), colour, mix(colour, '#000000', 0.25)]);
  return (
    fill.defs +
    `<rect width="${width}" height="${height}" rx="2" fill="${fill.fill}"/>` +
    `<rect x="1" y="1" width="${width - 2}" height="${Math.max(1, height * 0.18)}" rx="1" fill="#ffffff" fill-opacity="0.35"/>`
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
  const fill = gradient([mix(dark, '#000000', 0.12), mix(dark, colour, 0.22)]);
  const light = glow([`${colour}/0.35`, `${colour}/0`]);
  const field =
    fill.defs +
    light.defs +
    `<path d="${box}" fill="${fill.fill}"/>` +
    `<ellipse cx="${width / 2}" cy="${height * 0.52}" rx="${width * 0.42}" ry="${height * 0.42}" fill="${light.fill}"/>`;
  const inset = line * 1.9;
  const shine = gradient(['#ffffff/0.55', '#ffffff/0'], true);
  const edge =
    `<path d="${cutBox(inset, inset, width - inset * 2, height - inset * 2, cut - line * 0.4)}" fill="none" stroke="#0c141b" stroke-width="${line * 0.8}"/>` +
    `<path d="${box}" fill="none" stroke="${colour}" stroke-width="${line}"/>` +
    `${shine.defs}<rect x="${cut + line}" y="${line * 0.4}" width="${width * 0.7}" height="${line * 0.6}" fill="${shine.fill}"/>`;
  return (part === 'frame' ? '' : field) + (part === 'field' ? '' : edge);
}

/** The mark of a fragment: its corners in the quality's colour, with the piece of a puzzle. */
export function fragment(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.quality();
  const reach = width * 0.3;
  const corner = gradient([mix(colour, '#ffffff', 0.25), mix(colour, '#000000', 0.3)]);
  const size = reach * 0.72;
  return (
    corner.defs +
    `<path d="M${width} 0H${width - reach * 1.35}L${width} ${reach * 1.35}Z" fill="${corner.fill}" stroke="#0c141b" stroke-width="2"/>` +
    icon('jigsaw-piece', width - size - 1, 1, size, { fill: '#ffffff', outline: '#0c141b', outlineWidth: 1 }) +
    `<path d="M2 ${height - reach * 0.8}V${height - 2}H${reach * 0.8}" fill="none" stroke="${colour}" stroke-width="4" stroke-dasharray="7 5"/>`
  );
}

/** A small shield behind a number. */
export function badge(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'q5');
  const fill = gradient([mix(colour, '#ffffff', 0.25), mix(colour, '#000000', 0.3)]);
  return (
    `${fill.defs}<path d="M3 2H${width - 3}V${height * 0.62}L${width / 2} ${height - 2}L3 ${height * 0.62}Z" ` +
    `fill="${fill.fill}" stroke="#0c141b" stroke-width="2" stroke-linejoin="round"/>`
  );
}

/** A slanting stamp over something that is done with. */
export function stamp(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'gain');
  const words = recipe.text('text');
  const size = recipe.number('size', (width * 0.74) / Math.max(3, [...words].length));
  const [wide, high] = [width * 0.9, size * 1.5];
  const ink = mix(colour, '#ffffff', 0.2);
  return (
    `<g transform="translate(${width / 2} ${height / 2}) rotate(-16)">` +
    `<rect x="${-wide / 2}" y="${-high / 2}" width="${wide}" height="${high}" rx="4" fill="#0c141b" fill-opacity="0.78" stroke="${ink}" stroke-width="2.5"/>` +
    `${text(words, 0, 0, { size, fill: ink })}</g>`
  );
}

/** The frame that shows what is chosen. */
export function choice(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const corner = Math.min(width, height) * 0.24;
  const [right, bottom] = [width - 3, height - 3];
  const corners =
    `M3 ${3 + corner}V3H${3 + corner}M${right - corner} 3H${right}V${3 + corner}` +
    `M${right} ${bottom - corner}V${bottom}H${right - corner}M${3 + corner} ${bottom}H3V${bottom - corner}`;
  return (
    `<path d="M3 3H${right}V${bottom}H3Z" fill="${colour}" fill-opacity="0.1" stroke="${colour}" stroke-opacity="0.4" stroke-width="2"/>` +
    `<path d="${corners}" fill="none" stroke="#0c141b" stroke-opacity="0.5" stroke-width="7"/>` +
    `<path d="${corners}" fill="none" stroke="${colour}" stroke-width="4"/>`
  );
}

export function dot({ width, height }: Recipe) {
  const radius = Math.min(width, height) / 2 - 1;
  const fill = gradient(['#f2574b', '#c92a20']);
  return (
    fill.defs +
    `<circle cx="${width / 2}" cy="${height / 2}" r="${radius - 1}" fill="${fill.fill}" stroke="#ffffff" stroke-width="2.5"/>`
  );
}

/** The cross that closes a pop-up. */
export function close(recipe: Recipe) {
  const { width, height } = recipe;
  const reach = Math.min(width, height) * recipe.number('reach', 0.27);
  const [x, y] = [width / 2, height / 2];
  const cross = `M${x - reach} ${y - reach}L${x + reach} ${y + reach}M${x + reach} ${y - reach}L${x - reach} ${y + reach}`;
  const colour = recipe.colour('colour', '#ffdf94');
  return (
    `<path d="${cross}" stroke="#0c141b" stroke-opacity="0.65" stroke-width="${reach * 0.62}" stroke-linecap="round"/>` +
    `<path d="${cross}" stroke="${colour}" stroke-width="${reach * 0.32}" stroke-linecap="round"/>`
  );
}

/** A square button that adds one; look=less takes one away. */
export function step(recipe: Recipe) {
  const { width, height } = recipe;
  const isLess = recipe.text('look', 'more') === 'less';
  const side = Math.min(width, height) * 0.78;
  const [x, y, arm] = [width / 2, height / 2, side * 0.26];
  const fill = gradient(BUTTONS.second!.colours);
  const sign = `M${x - arm} ${y}H${x + arm}${isLess ? '' : `M${x} ${y - arm}V${y + arm}`}`;
  return (
    fill.defs +
    `<path d="${cutBox(x - side / 2, y - side / 2, side, side, 8)}" fill="${fill.fill}" stroke="#0f2536" stroke-width="2"/>` +
    `<path d="M${x - side / 2 + 10} ${y - side / 2 + 2}H${x + side / 2 - 2}" stroke="#a9d4ee" stroke-width="2"/>` +
    `<path d="${sign}" stroke="#0f2536" stroke-width="${side * 0.19}" stroke-linecap="round"/>` +
    `<path d="${sign}" stroke="#ffffff" stroke-width="${side * 0.11}" stroke-linecap="round"/>`
  );
}

const TURNS: Record<string, number> = { right: 0, down: 90, left: 180, up: 270 };
/** A pointed arrow; look=chevron is the one beside scrolling lists, look=thin a line with a head. */
export function arrow(recipe: Recipe) {
  const { width, height } = recipe;
  const to = recipe.text('to', 'right');
  const turn = TURNS[to];
  if (turn === undefined) recipe.fault(`to=${to} is not right, down, left or up`);
  const colour = recipe.colour('colour', 'amber');
  const size = Math.min(width, height);
  const shapes: Record<string, string> = {
    chevron: 'M-16 -34H8L36 0L8 34H-16L12 0Z',
    full: 'M-36 -14H2V-34L38 0L2 34V14H-36Z',
    head: 'M-24 -34L32 0L-24 34Z',
    double: 'M-38 -32H-20L4 0L-20 32H-38L-14 0ZM-4 -32H14L38 0L14 32H-4L20 0Z',
  };
  const shape = shapes[recipe.text('look', 'chevron')];
  if (!shape) recipe.fault(`look is one of ${Object.keys(shapes).join(', ')}`);
  const fill = gradient([mix(colour, '#ffffff', 0.35), mix(colour, '#000000', 0.15)]);
  return (
    fill.defs +
    `<path transform="translate(${width / 2} ${height / 2}) rotate(${turn ?? 0}) scale(${size / 88})" d="${shape ?? ''}" ` +
    `fill="${fill.fill}" stroke="#0c141b" stroke-width="5" stroke-linejoin="round" paint-order="stroke"/>`
  );
}

/** A star; look=empty for the place of one that is missing. */
export function star(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const isEmpty = recipe.text('look', 'full') === 'empty';
  const radius = Math.min(width, height) / 2 - 2;
  const points = Array.from({ length: 10 }, (_, index) => {
    const angle = (index * Math.PI) / 5 - Math.PI / 2;
    const reach = index % 2 ? radius * 0.45 : radius;
    return `${(width / 2 + reach * Math.cos(angle)).toFixed(2)} ${(height / 2 + radius * 0.05 + reach * Math.sin(angle)).toFixed(2)}`;
  });
  const fill = gradient([mix(colour, '#ffffff', 0.45), colour, mix(colour, '#7a3a00', 0.35)]);
  const shape = `M${points.join('L')}Z`;
  if (isEmpty) {
    return `<path d="${shape}" fill="#0e1820" fill-opacity="0.75" stroke="#6f8ea3" stroke-width="1.5" stroke-linejoin="round"/>`;
  }
  return `${fill.defs}<path d="${shape}" fill="${fill.fill}" stroke="#4a2807" stroke-width="2" stroke-linejoin="round" paint-order="stroke"/>`;
}

/** A tick, or with `box=yes` the box that it stands in. */
export function check(recipe: Recipe) {
  const { width, height } = recipe;
  const side = Math.min(width, height);
  const colour = recipe.colour('colour', 'gain');
  if (recipe.flag('box')) {
    return (
      `<rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="4" fill="#0a1219" fill-opacity="0.85" ` +
      `stroke="#86a6ba" stroke-width="2"/>`
    );
  }
  const tick = `M${width / 2 - side * 0.3} ${height / 2}l${side * 0.2} ${side * 0.22}l${side * 0.42} ${-side * 0.46}`;
  const line = (ink: string, share: number) =>
    `<path d="${tick}" fill="none" stroke="${ink}" stroke-width="${side * share}" stroke-linecap="round" stroke-linejoin="round"/>`;
  return line('#0c141b', 0.26) + line(colour, 0.14);
}

/** A speech bubble with its point at the lower left: scale9Grid "63,39,4,2" at 130 × 80. */
export function bubble({ width, height }: Recipe) {
  const [right, bottom, round] = [width - 12, height - 24, 12];
  const shape =
    `M${2 + round} 2H${right - round}Q${right} 2 ${right} ${2 + round}V${bottom - round}Q${right} ${bottom} ${right - round} ${bottom}` +
    `H50L26 ${height - 3}L32 ${bottom}H${2 + round}Q2 ${bottom} 2 ${bottom - round}V${2 + round}Q2 2 ${2 + round} 2Z`;
  const fill = gradient(['#f4f8fa', '#c9d8e1']);
  return `${fill.defs}<path d="${shape}" fill="${fill.fill}" stroke="#14232f" stroke-width="2.5" stroke-linejoin="round"/>`;
}

/** A thin parting line that fades at its ends. */
export function line(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const isUpright = height > width;
  const fill = gradient([`${colour}/0`, `${colour}/0.9`, `${colour}/0`], !isUpright);
  return `${fill.defs}<rect width="${width}" height="${height}" fill="${fill.fill}"/>`;
}

/** An ornament beside titles: chevrons that fade away to the left. */
export function ornament(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const middle = height / 2;
  const size = Math.min(height * 0.42, 12);
  const fill = gradient([`${colour}/0`, `${colour}/1`], true);
  const marks = [0, 1, 2].map((index) => {
    const x = width - size * 1.3 * (index + 1);
    return `<path d="M${x} ${middle - size}h${size * 0.5}l${size * 0.6} ${size}l${-size * 0.6} ${size}h${-size * 0.5}l${size * 0.6} ${-size}Z" fill="${colour}" fill-opacity="${1 - index * 0.3}"/>`;
  });
  const end = width - size * 4.4;
  return `${fill.defs}<rect y="${middle - 1.5}" width="${Math.max(0, end)}" height="3" fill="${fill.fill}"/>${marks.join('')}`;
}

/** A shade that fades from one side: to=down is dark below. */
export function shade(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#0c141b');
  const alpha = recipe.number('alpha', 0.85);
  const to = recipe.text('to', 'all');
  if (to === 'all') return `<rect width="${width}" height="${height}" fill="${colour}" fill-opacity="${alpha}"/>`;
  const stops: Record<string, string[]> = {
    down: [`${colour}/0`, `${colour}/${alpha}`],
    right: [`${colour}/0`, `${colour}/${alpha}`],
    up: [`${colour}/${alpha}`, `${colour}/0`],
    left: [`${colour}/${alpha}`, `${colour}/0`],
    middle: [`${colour}/0`, `${colour}/${alpha}`, `${colour}/${alpha}`, `${colour}/0`],
  };
  const chosen = stops[to];
  if (!chosen) recipe.fault(`to is one of ${['all', ...Object.keys(stops)].join(', ')}`);
  const fill = gradient(chosen ?? [colour, colour], to === 'right' || to === 'left' || to === 'middle');
  return `${fill.defs}<rect width="${width}" height="${height}" fill="${fill.fill}"/>`;
}

/** A soft round light, drawn additively by the client. */
export function light(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const fill = glow([`${mix(colour, '#ffffff', 0.6)}/${recipe.number('alpha', 0.95)}`, `${colour}/0.45`, `${colour}/0`]);
  return `${fill.defs}<ellipse cx="${width / 2}" cy="${height / 2}" rx="${width / 2}" ry="${height / 2}" fill="${fill.fill}"/>`;
}

function lookOf<T>(recipe: Recipe, looks: Record<string, T>, otherwise: string): T {
  const name = recipe.text('look', otherwise);
  const look = looks[name];
  if (!look) recipe.fault(`look=${name} is not one of ${Object.keys(looks).join(', ')}`);
  return look ?? looks[otherwise]!;
}
