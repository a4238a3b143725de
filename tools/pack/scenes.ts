import type { Recipe } from './Recipe.ts';
import { glow, gradient, icon, mix } from './svg.ts';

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
    form: 'peaks',
    sky: ['#1b2c44', '#33526b', '#6b7f80', '#c08a56'],
    ridges: ['#4b6270', '#1d2b33'],
    ground: ['#6b5636', '#2c2418'],
    light: '#ffcf87',
    marks: ['radar-dish', 'windpump', 'watchtower'],
    props: ['stone-pile', 'grass', 'oil-drum', 'grass', 'direction-sign'],
  },
  desert: {
    form: 'dunes',
    sky: ['#3a3a55', '#8a6a5c', '#d69a5b', '#f0c98a'],
    ridges: ['#a87a52', '#4e3626'],
    ground: ['#a5814e', '#4b3822'],
    light: '#ffe3a8',
    marks: ['oil-pump', 'cactus', 'oil-rig'],
    props: ['cactus', 'stone-pile', 'high-grass'],
  },
  snow: {
    form: 'peaks',
    sky: ['#22364d', '#47677f', '#8fabb9', '#cfdde2'],
    ridges: ['#8fa9b7', '#3c5363'],
    ground: ['#a9bcc5', '#4d616d'],
    light: '#eefaff',
    marks: ['pine-tree', 'radio-tower', 'pine-tree'],
    props: ['pine-tree', 'stone-pile', 'pine-tree'],
  },
  city: {
    form: 'towers',
    sky: ['#1a2030', '#39405a', '#7a5a5e', '#b9694a'],
    ridges: ['#4c4d5c', '#1c1f29'],
    ground: ['#4b4a4c', '#1f2023'],
    light: '#ff9d61',
    marks: ['modern-city', 'factory', 'crane'],
    props: ['broken-wall', 'street-light', 'stone-pile', 'hazard-sign'],
  },
  jungle: {
    form: 'woods',
    sky: ['#152c33', '#2e5a56', '#6d8f6c', '#c4bd7b'],
    ridges: ['#466a55', '#142620'],
    ground: ['#4d5a30', '#1e2716'],
    light: '#f4f0a6',
    marks: ['palm-tree', 'forest', 'watchtower'],
    props: ['high-grass', 'palm-tree', 'grass', 'stone-pile'],
  },
  night: {
    form: 'peaks',
    sky: ['#0a121c', '#142434', '#22394b', '#34566b'],
    ridges: ['#22394a', '#0b141c'],
    ground: ['#26323a', '#0e151a'],
    light: '#9fd0f0',
    marks: ['radar-dish', 'military-fort', 'radio-tower'],
    props: ['stone-pile', 'grass', 'barrel'],
  },
  steel: {
    form: 'peaks',
    sky: ['#101a23', '#1d2f3d', '#2d475a', '#35536a'],
    ridges: ['#2a4355', '#12202b'],
    ground: ['#22333f', '#0d161d'],
    light: '#8fc4e6',
    marks: ['radar-dish', 'military-fort', 'factory'],
    props: [],
  },
};

/** A whole background. `horizon` is the height of the ground's edge, from 0 to 1. */
export function scene(recipe: Recipe) {
  const { width, height } = recipe;
  const mood = moodOf(recipe);
  const horizon = recipe.number('horizon', 0.55) * height;
  const dice = diceOf(recipe.name);
  const marks = recipe.flag('marks', true) ? mood.marks : [];
  const dim = recipe.number('dim', 0);
  return (
    backdrop(recipe, mood, horizon, HIDDEN.near) +
    ridges(width, horizon, mood, marks, dice) +
    ground(width, height, horizon, mood, dice) +
    (dim ? `<rect width="${width}" height="${height}" fill="#0c141b" fill-opacity="${dim}"/>` : '')
  );
}

/**
 * Machines against the light, before a scene or on clear ground (mood=none):
 * figures=icon/x/y/size|..., where x is the middle and y the foot in shares of the picture, size in pixels.
 */
export function poster(recipe: Recipe) {
  const { width, height } = recipe;
  const isClear = recipe.text('mood', 'dusk') === 'none';
  const horizon = recipe.number('horizon', 0.62) * height;
  const dice = diceOf(recipe.name);
  const figures = recipe.text('figures').split('|').map((figure) => {
    const [name = '', x = '0.5', y = '0.7', size = '200', flip] = figure.split('/');
    const side = Number(size);
    const left = Number(x) * width - side / 2;
    const top = Number(y) * height - side;
    const fill = gradient(['#5d7484', '#2a3a46', '#131d25']);
    const style = { fill: fill.fill, mirrored: flip === 'flip' };
    const soft = glow(['#000000/0.6', '#000000/0.45', '#000000/0']);
    const shadow = `<ellipse cx="${Number(x) * width}" cy="${Number(y) * height - side * 0.03}" rx="${side * 0.6}" ry="${side * 0.08}" fill="${soft.fill}"/>`;
    return (
      fill.defs +
      soft.defs +
      (Number(y) * height > horizon ? shadow : '') +
      icon(name, left + side * 0.008, top - side * 0.006, side, { ...style, fill: '#ffd9a0', outline: '#0b1218', outlineWidth: side / 90 }) +
      icon(name, left, top, side, style)
    );
  });
  const mood = isClear ? undefined : moodOf(recipe);
  const back = mood ? backdrop(recipe, mood, horizon, HIDDEN.near) + ridges(width, horizon, mood, mood.marks, dice) + ground(width, height, horizon, mood, dice) : '';
  const dim = gradient(['#0c141b/0', '#0c141b/0.15', '#0c141b/0.75']);
  return back + figures.join('') + (mood ? `${dim.defs}<rect width="${width}" height="${height}" fill="${dim.fill}"/>` : '');
}

/** The far half of a battlefield: sky and ridges, which move slowly. Copies join side by side. */
export function far(recipe: Recipe) {
  const mood = moodOf(recipe);
  const { width, height } = recipe;
  return (
    backdrop(recipe, mood, height, HIDDEN.far) +
    ridges(width, height, mood, mood.marks, diceOf(recipe.name), FAR)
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
  return mood ?? MOODS.dusk!;
}

/** How far down the sky is seen: ridges hide the rest, and its warm light should not be lost. */
const HIDDEN = { near: 0.82, far: 0.56 };

function backdrop(recipe: Recipe, mood: Mood, horizon: number, seen: number) {
  const below = `<rect width="${recipe.width}" height="${horizon + 2}" fill="${mood.ridges[1]}"/>`;
  return below + sky(recipe, mood, horizon * seen);
}

function sky({ width }: Recipe, mood: Mood, horizon: number) {
  const fill = gradient(mood.sky);
  const sun = glow([`${mood.light}/0.75`, `${mood.light}/0.22`, `${mood.light}/0`]);
  const reach = Math.min(width, 720);
  const clouds = [0.16, 0.31, 0.42, 0.58].map((at, index) => {
    const y = horizon * at;
    const wide = reach * (0.34 + (index % 3) * 0.12);
    const x = width === reach ? width * ((index * 0.37 + 0.12) % 1) : wide + (width - wide * 2) * ((index * 0.37 + 0.12) % 1);
    const mist = glow([`${mood.light}/${0.1 + at * 0.22}`, `${mood.light}/0`]);
    return `${mist.defs}<ellipse cx="${x}" cy="${y}" rx="${wide}" ry="${horizon * 0.035}" fill="${mist.fill}"/>`;
  });
  return (
    fill.defs +
    sun.defs +
    `<rect width="${width}" height="${horizon + 2}" fill="${fill.fill}"/>` +
    `<ellipse cx="${width * 0.68}" cy="${horizon * 0.86}" rx="${reach * 0.62}" ry="${horizon * 0.34}" fill="${sun.fill}"/>` +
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

function ridges(width: number, horizon: number, mood: Mood, marks: string[], dice: () => number, range = NEAR) {
  const { count, from, to } = range;
  let drawn = '';
  for (let index = 0; index < count; index++) {
    const share = index / (count - 1);
    const colour = mix(mood.ridges[0], mood.ridges[1], share);
    const base = horizon * (from + share * (to - from));
    const reach = Math.min(horizon, 800) * (0.26 - share * 0.15);
    // the feet lie in haze
    const fill = gradient([colour, colour, mix(colour, mood.light, 0.22 * (1 - share))]);
    const land = LANDS[mood.form]({ width, base, reach, share, dice, light: mood.light, colour });
    const mark = marks[index - 1];
    const top = land.tops[Math.floor(dice() * land.tops.length)];
    if (mark && top) {
      const size = Math.min(horizon, 800) * (0.07 + share * 0.07);
      drawn += icon(mark, top[0] - size / 2, top[1] - size * 0.8, size, { fill: mix(colour, '#0c141b', 0.2) });
    }
    drawn += `${fill.defs}<path d="M0 ${horizon + 2}L${land.edge}V${horizon + 2}Z" fill="${fill.fill}"/>${land.details}`;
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
const LANDS: Record<Form, (land: Land) => Ridge> = {
  peaks({ width, base, reach, share, dice, light }) {
    const count = Math.max(3, Math.round((width / 250) * (1 + share)));
    const tops: Ridge['tops'] = [];
    let edge = `0 ${base}`;
    let lit = '';
    for (let index = 0; index < count; index++) {
      const [left, right] = [(index * width) / count, ((index + 1) * width) / count];
      const x = left + (right - left) * (0.35 + dice() * 0.3);
      const y = base - reach * (0.45 + dice() * 0.55);
      const foot = index === count - 1 ? base : base - reach * dice() * 0.3;
      tops.push([x, y]);
      const shoulder = (from: number, to: number, at: number) => from + (to - from) * at;
      const bend = () => (dice() - 0.5) * reach * 0.12;
      const slope = [0.35, 0.7].map((at) => `${shoulder(x, right, at).toFixed(1)} ${(shoulder(y, foot, at) + bend()).toFixed(1)}`);
      edge += `L${shoulder(left, x, 0.6).toFixed(1)} ${(shoulder(base, y, 0.55) + bend()).toFixed(1)}L${x.toFixed(1)} ${y.toFixed(1)}L${slope.join('L')}L${right.toFixed(1)} ${foot.toFixed(1)}`;
      const keel = `${(x + (right - x) * 0.1).toFixed(1)} ${(y + reach * 0.35).toFixed(1)}L${(x - (right - x) * 0.08).toFixed(1)} ${(y + reach * 0.62).toFixed(1)}L${(x + (right - x) * 0.2).toFixed(1)} ${(base + reach * 0.1).toFixed(1)}`;
      lit += `M${x.toFixed(1)} ${y.toFixed(1)}L${slope.join('L')}L${right.toFixed(1)} ${foot.toFixed(1)}L${keel}Z`;
    }
    return { edge, details: `<path d="${lit}" fill="${light}" fill-opacity="${(0.13 - share * 0.07).toFixed(3)}"/>`, tops };
  },

  dunes({ width, base, reach, share, dice, light }) {
    const count = Math.max(2, Math.round((width / 420) * (1 + share * 0.6)));
    const tops: Ridge['tops'] = [];
    let edge = `0 ${base}`;
    let lit = '';
    for (let index = 0; index < count; index++) {
      const [left, right] = [(index * width) / count, ((index + 1) * width) / count];
      const x = left + (right - left) * (0.5 + dice() * 0.2);
      const y = base - reach * (0.4 + dice() * 0.4);
      tops.push([x, y]);
      const back = `Q${((x + right) / 2).toFixed(1)} ${(y + reach * 0.1).toFixed(1)} ${right.toFixed(1)} ${base}`;
      edge += `C${((left + x) / 2).toFixed(1)} ${base} ${(x - reach * 0.4).toFixed(1)} ${y.toFixed(1)} ${x.toFixed(1)} ${y.toFixed(1)}${back}`;
      lit += `M${x.toFixed(1)} ${y.toFixed(1)}${back}Q${(x + reach * 0.5).toFixed(1)} ${(base - reach * 0.1).toFixed(1)} ${x.toFixed(1)} ${y.toFixed(1)}Z`;
    }
    return { edge, details: `<path d="${lit}" fill="${light}" fill-opacity="0.14"/>`, tops };
  },

  towers({ width, base, reach, share, dice, light }) {
    let edge = `0 ${base}`;
    let windows = '';
    for (let x = 8; x < width - 60; ) {
      const wide = (26 + dice() * 46) * (0.8 + share * 0.6);
      const top = base - reach * (0.25 + dice() ** 2 * 1.15);
      const isBroken = dice() < 0.3;
      edge += `H${x.toFixed(1)}V${top.toFixed(1)}${isBroken ? `l${(wide * 0.4).toFixed(1)} ${(reach * 0.12).toFixed(1)}l${(wide * 0.2).toFixed(1)} ${(-reach * 0.07).toFixed(1)}` : ''}H${(x + wide).toFixed(1)}V${base}`;
      for (let y = top + 12; y < base - 8; y += 13) {
        for (let at = x + 6; at < x + wide - 7; at += 10) if (dice() < 0.13) windows += `M${at.toFixed(1)} ${y.toFixed(1)}h4v6h-4Z`;
      }
      x += wide + dice() * 22;
    }
    const details = `<path d="${windows}" fill="${light}" fill-opacity="${(0.35 + share * 0.3).toFixed(2)}"/>`;
    return { edge: `${edge}H${width}`, details, tops: [] };
  },

  woods({ width, base, reach, share, dice, light, colour }) {
    if (share < 0.35) return LANDS.dunes({ width, base, reach: reach * 1.1, share, dice, light, colour });
    const size = reach * (0.5 + share * 0.5);
    let trees = '';
    for (let x = size * 0.5; x < width - size * 0.5; x += size * (0.28 + dice() * 0.3)) {
      const high = size * (0.8 + dice() * 0.7);
      const half = high * 0.24;
      const top = base - high * 0.8;
      const tiers = [0, 0.25, 0.5].map((at) => {
        const y = top + high * at;
        const wide = half * (0.5 + at);
        return `M${x.toFixed(1)} ${y.toFixed(1)}L${(x + wide).toFixed(1)} ${(y + high * 0.4).toFixed(1)}H${(x - wide).toFixed(1)}Z`;
      });
      trees += tiers.join('');
    }
    return { edge: `0 ${base}H${width}`, details: `<path d="${trees}" fill="${mix(colour, '#0c141b', 0.12)}"/>`, tops: [] };
  },
};

function ground(width: number, height: number, edge: number, mood: Mood, dice: () => number) {
  const fill = gradient([mood.ground[0], mix(mood.ground[0], mood.ground[1], 0.55), mood.ground[1]]);
  const depth = height - edge;
  let drawn =
    `${fill.defs}<rect y="${edge}" width="${width}" height="${depth}" fill="${fill.fill}"/>` +
    `<rect y="${edge}" width="${width}" height="3" fill="${mood.light}" fill-opacity="0.25"/>`;
  const count = Math.round(width / 150);
  for (let index = 0; index < (mood.props.length ? count : 0); index++) {
    const size = 26 + dice() * 34;
    const x = size + ((width - size * 2) * (index + dice() * 0.8)) / count;
    const foot = edge + 4 + dice() * 26;
    const fill = mix(mix(mood.ground[0], mood.ground[1], 0.5), '#0c141b', 0.25);
    drawn +=
      `<ellipse cx="${x.toFixed(1)}" cy="${foot.toFixed(1)}" rx="${(size * 0.5).toFixed(1)}" ry="${(size * 0.09).toFixed(1)}" fill="#000000" fill-opacity="0.28"/>` +
      icon(mood.props[index % mood.props.length]!, x - size / 2, foot - size * 0.97, size, { fill });
  }
  // patches, tracks and stones grow towards the viewer
  for (let index = 0; index < 46; index++) {
    const near = dice();
    const y = edge + 8 + near ** 1.4 * (depth - 10);
    const reach = (18 + dice() * 90) * (0.35 + near);
    const isLight = dice() < 0.45;
    const x = reach + dice() * Math.max(1, width - reach * 2);
    drawn += `<ellipse cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" rx="${reach.toFixed(1)}" ry="${(reach * 0.14).toFixed(1)}" fill="${isLight ? mood.light : '#000000'}" fill-opacity="${isLight ? 0.05 : 0.11}"/>`;
  }
  for (let index = 0; index < 26; index++) {
    const near = dice();
    const y = edge + 14 + near ** 1.3 * (depth - 24);
    const size = (3 + dice() * 8) * (0.4 + near);
    const x = size * 2 + dice() * (width - size * 4);
    const stone = mix(mood.ground[1], mood.light, 0.22);
    drawn +=
      `<ellipse cx="${x.toFixed(1)}" cy="${(y + size * 0.5).toFixed(1)}" rx="${(size * 1.5).toFixed(1)}" ry="${(size * 0.4).toFixed(1)}" fill="#000000" fill-opacity="0.3"/>` +
      `<path d="M${(x - size).toFixed(1)} ${(y + size * 0.5).toFixed(1)}l${(size * 0.5).toFixed(1)} ${(-size * 1.1).toFixed(1)}h${(size * 0.8).toFixed(1)}l${(size * 0.7).toFixed(1)} ${(size * 1.1).toFixed(1)}Z" fill="${stone}"/>`;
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
