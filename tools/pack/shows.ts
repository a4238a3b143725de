import type { Atlas } from './Atlas.ts';
import { smaller, SOFT, writeMoves, type Bones, type Figure, type Slots } from './figures.ts';
import type { Recipe } from './Recipe.ts';
import type { Move } from './moves.ts';
import { circle, d, glow, gradient, group, icon, mix, path, rect, text } from './svg.ts';

type Tracks = Move['bones'][string];
type Add = (name: string, drawing: string, width: number, height: number, tracks: Tracks, times?: number) => void;

const SPARKS = 20;
const OUTLINE = '#1a0f08';
/** Words over a band. */
const HOT = ['#fff6d8', '#ffc25a', '#f0402a'];

/** A picture or words that come in with a bang: boss warnings, victories, prizes. All its actions look alike. */
export function show(recipe: Recipe, atlas: Atlas): Figure {
  const { width, height } = recipe;
  const ms = recipe.number('ms', 1500);
  const words = recipe.text('text');
  const colour = recipe.colour('colour', 'amber');
  const bones: Bones = [['root', '', 0, 0, 0, 1, 1]];
  const slots: Slots = [];
  const move: Move = { ms, bones: {} };
  const add: Add = (name, drawing, wide, high, tracks, times = 1) => {
    atlas.add(name, smaller(times, drawing), wide / times, high / times);
    bones.push([name, 'root', 0, 0, 0, 1, 1]);
    slots.push({ name, bone: name, displays: [[name, 0, 0, 0, times]], shown: 0 });
    move.bones[name] = tracks;
  };
  const grown: [number, number][] = [[0, 0], [ms * 0.12, 1.25], [ms * 0.22, 1], [ms * 0.82, 1], [ms, 0]];
  const pop: Tracks = { scaleX: grown, scaleY: grown };
  // over a band words fall in from near the eye, strike and shake
  const slam: [number, number][] = [[0, 3.4], [ms * 0.1, 0.9], [ms * 0.14, 1.07], [ms * 0.18, 1], [ms * 0.82, 1.05], [ms * 0.9, 1.25], [ms, 0]];
  const hasBand = recipe.flag('band');
  const strike: Tracks = hasBand ? { scaleX: slam, scaleY: slam } : pop;
  const side = Math.min(width, height);

  if (hasBand) addBand(add, recipe, colour, ms);
  else {
    const halo = glow([`${mix(colour, '#ffffff', 0.6)}/0.9`, `${colour}/0.4`, `${colour}/0`]);
    add('halo', circle(side / 2, side / 2, side / 2, { fill: halo }), side, side, pop, SOFT);
  }
  if (recipe.flag('sparks', true)) addSparks(add, recipe, colour, ms);
  if (recipe.icon) {
    const size = side * (words ? 0.5 : 0.7);
    const fill = gradient([mix(colour, '#ffffff', 0.7), colour]);
    const style = { fill, outline: OUTLINE, outlineWidth: 3 };
    add('icon', icon(recipe.icon, 4, 4, size - 8, style), size, size, pop);
  }
  if (words) {
    const size = Math.min(height * 0.42, (width * 0.86) / [...words].length);
    const fill = gradient(hasBand ? HOT : ['#ffffff', mix(colour, '#ffffff', 0.5), colour]);
    const style = { size, fill, outline: OUTLINE, outlineWidth: size / 12 };
    add('words', text(words, width / 2, size * 0.8, style), width, size * 1.6, strike);
  }
  return { armature: { bones, slots, actions: writeMoves({ idle: move, bf: move, start: move }, bones, slots) } };
}

/** A dark band across the screen, that opens and closes between running warning stripes. */
function addBand(add: Add, { width, height }: Recipe, colour: string, ms: number) {
  const high = height * 0.62;
  const [deep, warm] = [mix(colour, '#120405', 0.88), mix(colour, '#5a0a08', 0.8)];
  const band = rect(0, 0, width, high, { fill: gradient([deep, warm, deep]) });
  const opens: [number, number][] = [[0, 0], [ms * 0.07, 1], [ms * 0.84, 1], [ms * 0.96, 0]];
  add('band', band, width, high, { scaleY: opens });
  const [long, thick, step, run] = [width + 160, 22, 40, 70];
  const slants = Array.from({ length: Math.ceil(long / step) + 1 }, (_, i) => `M${i * step - 20} ${thick}l20 -${thick}h20l-20 ${thick}z`).join('');
  const stripes = rect(0, 0, long, thick, { fill: '#17100b' }) + path(slants, { fill: '#ffc23a' });
  for (const [name, way] of [['above', -1], ['below', 1]] as const) {
    const far = way * (high / 2 + thick * 0.2);
    const y = opens.map(([at, open]): [number, number] => [at, open * far]);
    add(name, stripes, long, thick, { x: [[0, way * run], [ms, -way * run]], y, scaleY: opens });
  }
}

/** Sparks that shoot out with a tail, and sink as they burn out. */
function addSparks(add: Add, { width, height }: Recipe, colour: string, ms: number) {
  const long = Math.min(width, height) * 0.16;
  const thick = long * 0.07;
  const size: [number, number][] = [[0, 0.4], [ms * 0.12, 1.2], [ms * 0.4, 0.8], [ms, 0]];
  for (let index = 0; index < SPARKS; index++) {
    const ink = index % 3 ? colour : '#fff6d8';
    const turn = (index * 360) / SPARKS + 9;
    const angle = (turn * Math.PI) / 180;
    const away = 0.3 + ((index * 5) % 7) * 0.032;
    const [x, y] = [Math.cos(angle) * width * away, Math.sin(angle) * height * away];
    const middle = long / 2;
    const tail = path(d`M0 ${middle}L${long - thick} ${middle - thick}A${thick} ${thick} 0 0 1 ${long - thick} ${middle + thick}Z`, { fill: ink });
    const head = circle(long - thick * 1.4, middle, thick * 0.8, { fill: '#ffffff' });
    add(`spark${index}`, group(d`rotate(${turn} ${middle} ${middle})`, tail + head), long, long, {
      x: [[0, 0], [ms * 0.3, x], [ms, x * 1.12]],
      y: [[0, 0], [ms * 0.3, y], [ms, y * 1.12 + height * 0.1]],
      scaleX: size,
      scaleY: size,
    });
  }
}
