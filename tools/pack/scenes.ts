import type { Recipe } from './Recipe.ts';
import { clip, cutBox, d, ellipse, glow, gradient, icon, mix, path, rect, text } from './svg.ts';
import { mark } from './marks.ts';

/** Backgrounds with depth: sky, ridges one behind the other, ground. */

type Form = 'peaks' | 'dunes' | 'towers' | 'woods';
interface Mood {
  form: Form;
  sky: string[];
  /** Far ridge to near one. */
  ridges: [string, string];
  ground: [string, string];
  light: string;
  /** Silhouettes on the ridges. */
  marks: string[];
  /** What stands about where the ground begins. */
  props: string[];
}
const MOODS: Record<string, Mood> = {
  dusk: {
    form: 'peaks', light: '#ffcf87', ridges: ['#4b6270', '#1d2b33'], ground: ['#6b5636', '#2c2418'],
    sky: ['#1b2c44', '#33526b', '#6b7f80', '#c08a56'],
    marks: ['radar-dish', 'windpump', 'watchtower'], props: ['stone-pile', 'grass', 'oil-drum', 'grass', 'direction-sign'],
  },
  desert: {
    form: 'dunes', light: '#ffe3a8', ridges: ['#a87a52', '#4e3626'], ground: ['#a5814e', '#4b3822'],
    sky: ['#3a3a55', '#8a6a5c', '#d69a5b', '#f0c98a'],
    marks: ['oil-pump', 'cactus', 'oil-rig'], props: ['cactus', 'stone-pile', 'high-grass'],
  },
  snow: {
    form: 'peaks', light: '#eefaff', ridges: ['#8fa9b7', '#3c5363'], ground: ['#a9bcc5', '#4d616d'],
    sky: ['#22364d', '#47677f', '#8fabb9', '#cfdde2'],
    marks: ['pine-tree', 'radio-tower', 'pine-tree'], props: ['pine-tree', 'stone-pile', 'pine-tree'],
  },
  city: {
    form: 'towers', light: '#ff9d61', ridges: ['#4c4d5c', '#1c1f29'], ground: ['#4b4a4c', '#1f2023'],
    sky: ['#1a2030', '#39405a', '#7a5a5e', '#b9694a'],
    marks: ['modern-city', 'factory', 'crane'], props: ['broken-wall', 'street-light', 'stone-pile', 'hazard-sign'],
  },
  jungle: {
    form: 'woods', light: '#f4f0a6', ridges: ['#466a55', '#142620'], ground: ['#4d5a30', '#1e2716'],
    sky: ['#152c33', '#2e5a56', '#6d8f6c', '#c4bd7b'],
    marks: ['palm-tree', 'forest', 'watchtower'], props: ['high-grass', 'palm-tree', 'grass', 'stone-pile'],
  },
  night: {
    form: 'peaks', light: '#9fd0f0', ridges: ['#22394a', '#0b141c'], ground: ['#26323a', '#0e151a'],
    sky: ['#0a121c', '#142434', '#22394b', '#34566b'],
    marks: ['radar-dish', 'military-fort', 'radio-tower'], props: ['stone-pile', 'grass', 'barrel'],
  },
  steel: {
    form: 'peaks', light: '#8fc4e6', ridges: ['#2a4355', '#12202b'], ground: ['#22333f', '#0d161d'],
    sky: ['#101a23', '#1d2f3d', '#2d475a', '#35536a'],
    marks: ['radar-dish', 'military-fort', 'factory'], props: [],
  },
};

/**
 * A whole background. `horizon` is the height of the ground's edge, from 0 to 1; `cut` makes a framed
 * picture of it, with two corners cut by so much.
 */
export function scene(recipe: Recipe) {
  const { width, height } = recipe;
  const mood = moodOf(recipe);
  const marks = recipe.flag('marks', true) ? mood.marks : [];
  const picture =
    landscape(recipe, recipe.number('horizon', 0.55) * height, { ...mood, marks }) +
    rect(0, 0, width, height, { fill: '#0c141b', alpha: recipe.number('dim', 0) });
  const cut = recipe.number('cut', 0);
  if (!cut) return picture;
  const frame = cutBox(2, 2, width - 4, height - 4, cut);
  return clip(frame, picture) + path(frame, { line: '#0c141b', thick: 4 }) + path(frame, { line: '#9fb6c4' });
}

function landscape({ name, width, height }: Recipe, horizon: number, mood: Mood) {
  const dice = diceOf(name);
  return (
    backdrop(width, horizon, mood, HIDDEN.near) +
    ridges(width, horizon, mood, dice) +
    ground(width, height, horizon, mood, dice)
  );
}

/**
 * Machines against the light, before a scene or on clear ground (mood=none):
 * figures=icon/x/y/size|..., where x is the middle and y the foot in shares of the picture, size in pixels.
 */
export function poster(recipe: Recipe) {
  const { width, height } = recipe;
  const horizon = recipe.number('horizon', 0.62) * height;
  const figures = recipe.text('figures').split('|').map((figure) => {
    const [name = '', x = '0.5', y = '0.7', size = '200', flip] = figure.split('/');
    const place = { x: Number(x) * width, foot: Number(y) * height, size: Number(size) };
    return machine(name, place, flip === 'flip', horizon);
  });
  if (recipe.text('mood', 'dusk') === 'none') return figures.join('') + headline(recipe);
  return (
    landscape(recipe, horizon, moodOf(recipe)) +
    figures.join('') +
    rect(0, 0, width, height, { fill: gradient(['#17100b/0', '#17100b/0.1', '#17100b/0.75']) }) +
    headline(recipe)
  );
}

/** A poster's words on its left: text=title|a line below. */
function headline(recipe: Recipe) {
  const { width, height } = recipe;
  const [title, line = ''] = recipe.text('text', '').split('|');
  const x = width * 0.27;
  const ink = { outline: '#3a1d06', outlineWidth: 3 };
  return (
    (title && text(title, x, height * 0.38, { ...ink, size: 44, fill: gradient(['#fffbe0', '#ffd45f', '#ee8f1d']) })) +
    (line && text(line, x, height * 0.7, { ...ink, size: 22, fill: '#fff3d6' }))
  );
}

/** A figure in the low sun; what stands on the ground has a shadow. */
function machine(name: string, place: { x: number; foot: number; size: number }, mirrored: boolean, horizon: number) {
  const { x, foot, size } = place;
  const shadow = glow(['#000000/0.6', '#000000/0.45', '#000000/0']);
  return (
    (foot > horizon ? ellipse(x, foot - size * 0.03, size * 0.6, size * 0.08, { fill: shadow }) : '') +
    mark(name, x - size / 2, foot - size, size, { colour: '#8c9a5e', plain: true, mirrored, outline: size / 42 })
  );
}

/** The far half of a battlefield: sky and ridges, which move slowly. Copies join side by side. */
export function far(recipe: Recipe) {
  const mood = moodOf(recipe);
  const { width, height } = recipe;
  return (
    backdrop(width, height, mood, HIDDEN.far) +
    ridges(width, height, mood, diceOf(recipe.name), FAR)
  );
}

/** The near half of a battlefield: the ground that units stand on. Above its edge it is clear. */
export function near(recipe: Recipe) {
  const mood = moodOf(recipe);
  const { width, height } = recipe;
  return ground(width, height, recipe.number('edge', 70), mood, diceOf(recipe.name));
}

function moodOf(recipe: Recipe): Mood {
  const name = recipe.text('mood', 'dusk');
  const mood = MOODS[name];
  if (!mood) recipe.fault(`mood=${name} is not one of ${Object.keys(MOODS).join(', ')}`);
  return mood ?? MOODS.dusk;
}

/** How far down the sky is seen: ridges hide the rest, and its warm light should not be lost. */
const HIDDEN = { near: 0.82, far: 0.56 };
/** Suns and clouds are as large as on a phone, however wide the picture is. */
const PHONE_WIDTH = 720;

function backdrop(width: number, horizon: number, mood: Mood, seen: number) {
  return rect(0, 0, width, horizon + 2, { fill: mood.ridges[1] }) + sky(width, horizon * seen, mood);
}

function sky(width: number, height: number, { sky: colours, light }: Mood) {
  const reach = Math.min(width, PHONE_WIDTH);
  const clouds = [0.16, 0.31, 0.42, 0.58].map((at, index) => {
    const half = reach * (0.34 + (index % 3) * 0.12);
    const share = (index * 0.37 + 0.12) % 1;
    // in wide pictures clouds keep off the edges, which meet in a scrolling map
    const x = width > reach ? half + (width - half * 2) * share : width * share;
    return ellipse(x, height * at, half, height * 0.035, { fill: glow([`${light}/${0.1 + at * 0.22}`, `${light}/0`]) });
  });
  const sun = glow([`${light}/0.75`, `${light}/0.22`, `${light}/0`]);
  return (
    rect(0, 0, width, height + 2, { fill: gradient(colours) }) +
    ellipse(width * 0.68, height * 0.86, reach * 0.62, height * 0.34, { fill: sun }) +
    clouds.join('')
  );
}

interface Range {
  count: number;
  /** Feet of the first ridge and of the last, in shares of the height. */
  from: number;
  to: number;
}
const NEAR: Range = { count: 4, from: 0.7, to: 0.95 };
const FAR: Range = { count: 5, from: 0.5, to: 0.95 };

/** How much of the light hangs between the ridges, so that each stands out against the one behind it. */
const MIST = 0.42;

function ridges(width: number, horizon: number, mood: Mood, dice: () => number, range = NEAR) {
  const { count, from, to } = range;
  const scale = Math.min(horizon, 800);
  let drawn = '';
  for (let index = 0; index < count; index++) {
    const share = index / (count - 1);
    const colour = mix(mood.ridges[0], mood.ridges[1], share);
    const base = horizon * (from + share * (to - from));
    const reach = scale * (0.26 - share * 0.15);
    const land = LANDS[mood.form]({ width, base, reach, share, dice, light: mood.light, colour });
    const mark = mood.marks[index - 1];
    const top = land.tops[Math.floor(dice() * land.tops.length)];
    if (mark && top) {
      const size = scale * (0.07 + share * 0.07);
      drawn += icon(mark, top[0] - size / 2, top[1] - size * 0.8, size, { fill: mix(colour, '#0c141b', 0.2) });
    }
    // mist lies at its foot, where the next one begins
    const foot = index < count - 1 ? base + (horizon * (to - from)) / (count - 1) : horizon;
    const mist = gradient([colour, colour, mix(colour, mood.light, MIST * (1 - share))]);
    drawn += path(d`M0 ${foot + 2}L` + land.edge + d`V${foot + 2}Z`, { fill: mist }) + land.details;
  }
  return drawn;
}

interface Land {
  width: number;
  base: number;
  reach: number;
  /** 0 for the farthest ridge, 1 for the nearest. */
  share: number;
  dice: () => number;
  light: string;
  colour: string;
}
interface Ridge {
  /** The upper edge from left to right, both ends at `base` so that copies join. */
  edge: string;
  /** What is drawn on it. */
  details: string;
  /** Where something can stand. */
  tops: [number, number][];
}
interface Hill {
  top: [number, number];
  /** Its part of the upper edge. */
  edge: string;
  /** Its side towards the light. */
  lit: string;
}

/** Hills side by side, each `step` wide. */
function hills({ width, base, light }: Land, count: number, alpha: number, hill: (left: number, step: number) => Hill) {
  const step = width / count;
  const drawn = Array.from({ length: count }, (_, index) => hill(index * step, step));
  const lit = drawn.map((one) => one.lit).join('');
  return {
    edge: d`0 ${base}` + drawn.map(({ edge }) => edge).join(''),
    details: path(lit, { fill: light, alpha }),
    tops: drawn.map(({ top }) => top),
  };
}

const LANDS: Record<Form, (land: Land) => Ridge> = {
  peaks(land) {
    const { width, base, reach, share, dice } = land;
    const count = Math.max(3, Math.round((width / 250) * (1 + share)));
    return hills(land, count, 0.13 - share * 0.07, (left, step) => {
      const right = left + step;
      const x = left + step * (0.35 + dice() * 0.3);
      const y = base - reach * (0.45 + dice() * 0.55);
      const isLast = right > width - step / 2;
      const foot = isLast ? base : base - reach * dice() * 0.3;
      const bend = () => (dice() - 0.5) * reach * 0.12;
      const along = (at: number) => d`L${x + (right - x) * at} ${y + (foot - y) * at + bend()}`;
      const slope = along(0.35) + along(0.7) + d`L${right} ${foot}`;
      const keel = (out: number, down: number) => d`L${x + (right - x) * out} ${y + down}`;
      return {
        top: [x, y],
        edge: d`L${left + (x - left) * 0.6} ${base + (y - base) * 0.55 + bend()}L${x} ${y}` + slope,
        lit: d`M${x} ${y}` + slope + keel(0.1, reach * 0.35) + keel(-0.08, reach * 0.62)
          + keel(0.2, base + reach * 0.1 - y) + 'Z',
      };
    });
  },

  dunes(land) {
    const { width, base, reach, share, dice } = land;
    const count = Math.max(2, Math.round((width / 420) * (1 + share * 0.6)));
    return hills(land, count, 0.14, (left, step) => {
      const right = left + step;
      const x = left + step * (0.5 + dice() * 0.2);
      const y = base - reach * (0.4 + dice() * 0.4);
      const back = d`Q${(x + right) / 2} ${y + reach * 0.1} ${right} ${base}`;
      return {
        top: [x, y],
        edge: d`C${(left + x) / 2} ${base} ${x - reach * 0.4} ${y} ${x} ${y}` + back,
        lit: d`M${x} ${y}` + back + d`Q${x + reach * 0.5} ${base - reach * 0.1} ${x} ${y}Z`,
      };
    });
  },

  towers({ width, base, reach, share, dice, light }) {
    let edge = d`0 ${base}`;
    let windows = '';
    for (let x = 8; x < width - 60; ) {
      const wide = (26 + dice() * 46) * (0.8 + share * 0.6);
      const top = base - reach * (0.25 + dice() ** 2 * 1.15);
      const ruin = d`l${wide * 0.4} ${reach * 0.12}l${wide * 0.2} ${-reach * 0.07}`;
      edge += d`H${x}V${top}` + (dice() < 0.3 ? ruin : '') + d`H${x + wide}V${base}`;
      for (let y = top + 12; y < base - 8; y += 13) {
        for (let at = x + 6; at < x + wide - 7; at += 10) if (dice() < 0.13) windows += d`M${at} ${y}h4v6h-4Z`;
      }
      x += wide + dice() * 22;
    }
    return { edge: edge + d`H${width}`, details: path(windows, { fill: light, alpha: 0.35 + share * 0.3 }), tops: [] };
  },

  woods(land) {
    const { width, base, reach, share, dice, colour } = land;
    if (share < 0.35) return LANDS.dunes({ ...land, reach: reach * 1.1 });
    const size = reach * (0.5 + share * 0.5);
    let trees = '';
    for (let x = size * 0.5; x < width - size * 0.5; x += size * (0.28 + dice() * 0.3)) {
      const high = size * (0.8 + dice() * 0.7);
      for (const tier of [0, 0.25, 0.5]) {
        const y = base - high * (0.8 - tier);
        const half = high * 0.24 * (0.5 + tier);
        trees += d`M${x} ${y}L${x + half} ${y + high * 0.4}H${x - half}Z`;
      }
    }
    const details = path(trees, { fill: mix(colour, '#0c141b', 0.12) });
    return { edge: d`0 ${base}H${width}`, details, tops: [] };
  },
};

function ground(width: number, height: number, edge: number, mood: Mood, dice: () => number) {
  const { ground: [front, back], light } = mood;
  const depth = height - edge;
  let drawn =
    rect(0, edge, width, depth, { fill: gradient([front, mix(front, back, 0.55), back]) }) +
    // dust in the light, where the ground meets the sky
    rect(0, edge, width, depth * 0.22, { fill: gradient([`${light}/0.2`, `${light}/0`]) }) +
    rect(0, edge, width, 3, { fill: light, alpha: 0.25 }) +
    props(width, edge, mood, dice);
  // patches and stones grow towards the viewer
  for (let index = 0; index < 46; index++) {
    const near = dice();
    const y = edge + 8 + near ** 1.4 * (depth - 10);
    const reach = (18 + dice() * 90) * (0.35 + near);
    const paint = dice() < 0.45 ? { fill: light, alpha: 0.05 } : { fill: '#000000', alpha: 0.11 };
    const x = reach + dice() * Math.max(1, width - reach * 2);
    drawn += ellipse(x, y, reach, reach * 0.14, paint);
  }
  for (let index = 0; index < 26; index++) {
    const near = dice();
    const y = edge + 14 + near ** 1.3 * (depth - 24);
    const size = (3 + dice() * 8) * (0.4 + near);
    const x = size * 2 + dice() * (width - size * 4);
    const sides = d`l${size * 0.5} ${-size * 1.1}h${size * 0.8}l${size * 0.7} ${size * 1.1}Z`;
    drawn += ellipse(x, y + size * 0.5, size * 1.5, size * 0.4, { fill: '#000000', alpha: 0.3 });
    drawn += path(d`M${x - size} ${y + size * 0.5}` + sides, { fill: mix(back, light, 0.22) });
  }
  return drawn;
}

/** Stones, plants and wreckage along the edge of the ground. */
function props(width: number, edge: number, mood: Mood, dice: () => number) {
  const fill = mix(mix(mood.ground[0], mood.ground[1], 0.5), '#0c141b', 0.25);
  const count = mood.props.length ? Math.round(width / 150) : 0;
  let drawn = '';
  for (let index = 0; index < count; index++) {
    const size = 26 + dice() * 34;
    const x = size + ((width - size * 2) * (index + dice() * 0.8)) / count;
    const foot = edge + 4 + dice() * 26;
    drawn += ellipse(x, foot, size * 0.5, size * 0.09, { fill: '#000000', alpha: 0.28 });
    drawn += icon(mood.props[index % mood.props.length], x - size / 2, foot - size * 0.97, size, { fill });
  }
  return drawn;
}

/** Numbers from 0 to 1 that are the same in every run. */
function diceOf(name: string) {
  let state = [...name].reduce((sum, letter) => (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0, 1234567) || 1;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return (state >>> 0) / 2 ** 32;
  };
}
