/*
 * Turns one recipe into a figure with a single action, `idle`, whose length is `ms`. Pictures go
 * into the atlas once and are shared: the halo serves as the column of light, the shine behind the
 * parts and the last flash. The local `add` gives each moving thing a bone and a slot of the same
 * name and files its keys under that name, and the return value joins these lists. Positions count
 * from the middle of the picture, with y growing downwards.
 */
import type { Atlas } from './Atlas.ts';
import { smaller, SOFT, type Bones, type Figure, type Slots } from './figures.ts';
import { hasIcon } from './icons.ts';
import { mark } from './marks.ts';
import type { Recipe } from './Recipe.ts';
import { circle, d, ellipse, glow, mix, path } from './svg.ts';

/**
 * Pairs of time in milliseconds and value, with times that must rise. Fixed steps such as 60 or
 * 120 ms stand between times that shrink with `ms`, so a much shorter action would put keys out of
 * order.
 */
type Keys = [number, number][];
interface Moves {
  x?: Keys;
  y?: Keys;
  rotation?: Keys;
  scaleX?: Keys;
  scaleY?: Keys;
}

const PART = 96;
/** How far from the middle parts wait, and how far from each other. */
const WAIT = { x: 268, y: 165 };

/**
 * Light rises around a machine, parts come in from both sides and fit themselves in, each where it belongs:
 * `parts=icon/x/y|...`, from the middle of the picture.
 */
export function assembly(recipe: Recipe, atlas: Atlas): Figure {
  const { width, height } = recipe;
  const ms = recipe.number('ms', 1600);
  const colour = recipe.colour('colour', 'blue');
  // Half the height is the lower edge, as 0 is the middle.
  const floor = recipe.number('floor', height / 2);
  const pale = mix(colour, '#ffffff', 0.75);
  const bones: Bones = [['root', '', 0, 0, 0, 1, 1]];
  const slots: Slots = [];
  const moved: Record<string, Moves> = {};
  const alphas: Record<string, { alpha: Keys }> = {};
  const add = (name: string, picture: string, times: number, moves: Moves, alpha: Keys) => {
    bones.push([name, 'root', 0, 0, 0, 1, 1]);
    slots.push({ name, bone: name, displays: [[picture, 0, 0, 0, times]], shown: 0 });
    moved[name] = moves;
    alphas[name] = { alpha };
  };
  const still = (value: number): Keys => [[0, value]];
  const at = (share: number) => Math.round(ms * share);

  const halo = glow([`${pale}/0.85`, `${colour}/0.4`, `${colour}/0`]);
  // Drawn SOFT times smaller to save room in the atlas; whoever shows it passes SOFT as `times` to
  // get the full size back.
  atlas.add('halo', smaller(SOFT, circle(PART, PART, PART, { fill: halo })), (PART * 2) / SOFT, (PART * 2) / SOFT);
  const [wide, high] = [width * 0.72, height * 0.94];
  // Scales for a halo with a radius of PART: a width of 640 makes `wide` 460.8 and `broad` about
  // 2.98.
  const [broad, tall] = [(wide * 0.62) / PART, (high * 0.6) / PART];
  add('column', 'halo', SOFT, {
    y: [[0, floor], [at(0.16), floor - high * 0.42]], scaleX: [[0, broad], [at(0.86), broad], [ms, broad * 0.4]], scaleY: [[0, 0.2], [at(0.16), tall]],
  }, [[0, 0], [at(0.16), 0.6], [at(0.86), 0.8], [ms, 0]]);

  // the nearer half of a ring: the machine hides the other
  const [reach, deep, thick] = [wide / 2, wide * 0.16, 9];
  // The sweep flag 0 leads the arc from left to right through the bottom. It starts `thick` away
  // from the edges, which leaves room for half of the widest line and its round ends.
  const half = (grown: number) => d`M${thick - grown} ${thick}A${reach + grown} ${deep + grown} 0 0 0 ${reach * 2 + thick + grown} ${thick}`;
  const ring = path(half(0), { line: colour, thick: thick * 2, lineAlpha: 0.35, round: true }) + path(half(0), { line: pale, thick: 4, round: true });
  atlas.add('ring', ring, (reach + thick) * 2, deep + thick * 2);
  const top = floor - high * 0.92;
  for (const [index, from] of [0.06, 0.2, 0.34].entries()) {
    // With 1600 ms the first ring climbs from 96 to 768 and the last from 544 to 1216, so they
    // overlap.
    const [start, end] = [at(from), at(from + 0.42)];
    add(`ring${index}`, 'ring', 1, { y: [[start, floor], [end, top]], scaleX: [[start, 1.1], [end, 0.8]] }, [[0, 0], [start, 0], [start + 60, 1], [end - 120, 0.9], [end, 0]]);
  }

  const tip = PART * 0.9;
  const needle = (reachX: number, reachY: number) => ellipse(tip, tip, reachX, reachY, { fill: '#ffffff' });
  atlas.add('star', circle(tip, tip, tip * 0.5, { fill: halo }) + needle(tip, 3) + needle(3, tip), tip * 2, tip * 2);

  const parts = recipe.text('parts').split('|').map((part) => part.split('/'));
  for (const [index, [picture, toX, toY]] of parts.entries()) {
    const [x, y] = [Number(toX), Number(toY)];
    const side = index % 2 ? 1 : -1;
    // Parts take turns left and right, two to a row, and rows are centred on 0: four parts give
    // -0.5 and 0.5. Outer rows wait a little nearer to the middle.
    const row = Math.floor(index / 2) - (parts.length / 2 - 1) / 2;
    const waits = [side * (WAIT.x - Math.abs(row) * 22), row * WAIT.y - 30];
    // With 1600 ms the first part comes at 64, rests at 320, goes at 704 and fits at 880; the next
    // fits 96 ms later. The sixth one's star is over at 1580, a seventh's would last until 1676,
    // beyond the end.
    const [comes, rests, goes] = [at(0.04 + index * 0.03), at(0.2 + index * 0.03), at(0.44 + index * 0.06)];
    const fits = goes + at(0.11);
    if (!hasIcon(picture)) recipe.fault(`there is no icon "${picture}"`);
    atlas.add(`part${index}`, mark(picture, 0, 0, PART), PART, PART);
    // Hides the imported `path` inside this loop. The part overshoots its waiting place by 14,
    // settles, and swings out by 16 before it flies in; its halo shares these keys and so stays
    // behind it.
    const path: Moves = {
      x: [[comes, side * width * 0.8], [rests, waits[0] - side * 14], [rests + 70, waits[0]], [goes - 60, waits[0] + side * 16], [fits, x]],
      y: [[comes, waits[1] + 60], [rests, waits[1]], [goes, waits[1] - 8], [fits, y]],
    };
    const shrinks: Keys = [[comes, 0.5], [rests, 1.25], [rests + 70, 1.1], [goes, 1.2], [fits, 0.6]];
    // Gone within 1 ms of fitting in: the star, fully visible at that moment, covers the cut.
    const seen: Keys = [[0, 0], [comes, 0], [comes + 60, 1], [fits, 1], [fits + 1, 0]];
    add(`halo${index}`, 'halo', SOFT, { ...path, scaleX: shrinks, scaleY: shrinks }, seen);
    add(`part${index}`, `part${index}`, 1, { ...path, scaleX: shrinks, scaleY: shrinks, rotation: [[comes, side * 50], [rests, 0], [goes, side * -8], [fits, side * -30]] }, seen);
    const flares: Keys = [[fits - 20, 0.2], [fits + 50, 1.5], [fits + 220, 0.3]];
    add(`star${index}`, 'star', 1, { x: still(x), y: still(y), scaleX: flares, scaleY: flares, rotation: [[fits - 20, 0], [fits + 220, 50]] }, [[0, 0], [fits - 20, 0], [fits, 1], [fits + 120, 1], [fits + 220, 0]]);
  }

  // at last the whole machine is lit
  const lit: Keys = [[at(0.86), 1.5], [at(0.95), 5], [ms, 5.6]];
  add('light', 'halo', SOFT, { y: still(-40), scaleX: lit, scaleY: lit }, [[0, 0], [at(0.86), 0], [at(0.94), 1], [ms, 0.5]]);
  return { armature: { bones, slots, actions: { idle: { ms, bones: moved, slots: alphas } } } };
}
