import type { Atlas } from './Atlas.ts';
import { smaller, SOFT, writeMoves, type Bones, type Figure, type Slots } from './figures.ts';
import type { Recipe } from './Recipe.ts';
import type { Move } from './moves.ts';
import { circle, glow, gradient, icon, mix, rect, text } from './svg.ts';

type Tracks = Move['bones'][string];
type Add = (name: string, drawing: string, width: number, height: number, tracks: Tracks, times?: number) => void;

const SPARKS = 10;
const OUTLINE = '#1a0f08';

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
  const side = Math.min(width, height);

  if (recipe.flag('band')) addBand(add, recipe, colour, ms);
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
    const fill = gradient(['#ffffff', mix(colour, '#ffffff', 0.5), colour]);
    const style = { size, fill, outline: OUTLINE, outlineWidth: size / 12 };
    add('words', text(words, width / 2, size * 0.8, style), width, size * 1.6, pop);
  }
  return { armature: { bones, slots, actions: writeMoves({ idle: move, bf: move, start: move }, bones, slots) } };
}

/** A coloured band across the screen, that opens and closes. */
function addBand(add: Add, { width, height }: Recipe, colour: string, ms: number) {
  const high = height * 0.62;
  const dark = `${mix(colour, '#000000', 0.35)}/0.92`;
  const fill = () => gradient([`${colour}/0`, dark, dark, `${colour}/0`], true);
  const edges = [4, high - 8].map((y) => rect(0, y, width, 4, { fill: fill() }));
  const band = rect(0, 10, width, high - 20, { fill: fill() }) + edges.join('');
  add('band', band, width, high, { scaleY: [[0, 0], [ms * 0.12, 1], [ms * 0.82, 1], [ms, 0]] });
}

/** Sparks that fly out and sink. */
function addSparks(add: Add, { width, height }: Recipe, colour: string, ms: number) {
  const radius = Math.min(width, height) * 0.07;
  const size: [number, number][] = [[0, 0.3], [ms * 0.2, 1.2], [ms, 0]];
  for (let index = 0; index < SPARKS; index++) {
    const ink = index % 3 ? colour : '#ffffff';
    const angle = (index * 2 * Math.PI) / SPARKS + 0.3;
    const away = index % 2 ? 0.48 : 0.36;
    const [x, y] = [Math.cos(angle) * width * away, Math.sin(angle) * height * away];
    const light = circle(radius, radius, radius, { fill: glow(['#ffffff', `${ink}/0.8`, `${ink}/0`]) });
    add(`spark${index}`, light, radius * 2, radius * 2, {
      x: [[0, 0], [ms * 0.35, x], [ms, x * 1.1]],
      y: [[0, 0], [ms * 0.35, y], [ms, y * 1.1 + height * 0.12]],
      scaleX: size,
      scaleY: size,
    });
  }
}
