/*
 * Draws the commander from flat plates and hangs the pictures on bones. The recipe gives height,
 * colours and weapon, and one scale fits all lengths to that height. Plates are written about
 * their own joint, while the joints of PARTS are measured from the ground, with up negative. Bones
 * and slots are gathered in two lists in an order that counts, and writeMoves gets both once they
 * are complete.
 */
import type { Atlas } from './Atlas.ts';
import { addLights, addShadow, writeMoves, type Bones, type Figure, type Slots } from './figures.ts';
import type { Recipe } from './Recipe.ts';
import * as rigs from './rigs.ts';
import type { Move } from './rigs.ts';
import { drawGun } from './shows.ts';
import { gradient, group, mix, path } from './svg.ts';

/** The commander on foot, facing left. Drawn 150 high, of flat plates like the machines around it. */
const HEIGHT = 150;
const INK = '#14170f';

/**
 * The outline is path data with the joint at (0, 0); the colour is a key into the table that
 * leader fills from the recipe.
 */
interface Plate {
  outline: string;
  colour: 'cloth' | 'plate' | 'dark' | 'skin' | 'glass';
}
/** Each part about the joint that it turns on. */
const PARTS: Record<string, { at: [number, number]; on: string; plates: Plate[] }> = {
  right: {
    at: [7, -64],
    on: 'body',
    plates: [
      { outline: 'M-8 -4H10L9 30H-7Z', colour: 'dark' },
      { outline: 'M-7 32H9L8 52H-6Z', colour: 'dark' },
      { outline: 'M-13 53H8V64H-16Q-16 56 -13 53Z', colour: 'dark' },
    ],
  },
  left: {
    at: [-6, -64],
    on: 'body',
    plates: [
      { outline: 'M-9 -4H10L9 28H-8Z', colour: 'cloth' },
      { outline: 'M-10 26H9L7 38H-9Z', colour: 'plate' },
      { outline: 'M-8 39H8L8 53H-7Z', colour: 'cloth' },
      { outline: 'M-14 53H9V64H-18Q-18 56 -14 53Z', colour: 'dark' },
    ],
  },
  top: {
    at: [0, -64],
    on: 'body',
    plates: [
      { outline: 'M12 -46H27V-12H14Z', colour: 'dark' },
      { outline: 'M-17 -50L14 -52L19 -14L15 2H-15L-19 -14Z', colour: 'cloth' },
      { outline: 'M-17 -44L6 -47L9 -20H-18Z', colour: 'plate' },
      { outline: 'M-17 -10H17V1H-16Z', colour: 'dark' },
      { outline: 'M-15 -14H-4V-2H-15ZM4 -14H14V-2H4Z', colour: 'plate' },
    ],
  },
  face: {
    at: [-1, -114],
    on: 'top',
    plates: [
      { outline: 'M-11 -22H10V1H-7L-12 -5Z', colour: 'skin' },
      { outline: 'M-18 -17Q-19 -37 0 -38Q18 -37 17 -12L16 -6H9V-17Z', colour: 'cloth' },
      { outline: 'M-15 -20H5V-12H-13Z', colour: 'glass' },
    ],
  },
};
/**
 * Kept apart from PARTS because its slot comes after the weapon's, so that the arm lies over the
 * gun.
 */
const ARM: Plate[] = [
  { outline: 'M-8 -6H9L7 17H-7Z', colour: 'cloth' },
  { outline: 'M-9 12L7 16L-14 33L-22 25Z', colour: 'plate' },
  { outline: 'M-24 21L-15 29L-20 36L-29 28Z', colour: 'dark' },
];

/** The arm rises, shoots as often as asked, and sinks. */
const SHOTS: Record<string, Move> = {
  atkstart: { ms: 140, bones: { arm: { rotation: [[0, 0], [140, 8]] } } },
  atksus: {
    ms: 200,
    bones: { arm: { rotation: [[0, 8], [60, 16], [200, 8]] }, top: { rotation: [[0, 0], [60, 3], [200, 0]] } },
    flash: [20, 120],
  },
  atkend: { ms: 140, bones: { arm: { rotation: [[0, 8], [140, 0]] } } },
};

/** The slot that shows the weapon: other weapons are put into it. */
const WEAPON_SLOT = 'WuQi';

export function leader(recipe: Recipe, atlas: Atlas): Figure {
  const scale = recipe.height / HEIGHT;
  const cloth = recipe.colour('colour', 'olive');
  const colours = {
    cloth,
    plate: mix(cloth, '#dfe8ee', 0.4),
    dark: mix(cloth, '#14170f', 0.62),
    skin: recipe.colour('skin', '#d9ab82'),
    glass: recipe.colour('glass', 'amber'),
  };
  // Each part's picture is a square of 148 units with the joint in its middle, so its display
  // needs no offset. Outlines must stay within 74 units of the joint, or they leave the square.
  const side = 148 * scale;
  const draw = (name: string, plates: Plate[]) => {
    const drawn = plates.map(({ outline, colour }) => {
      const fill = gradient([mix(colours[colour], '#ffffff', 0.2), mix(colours[colour], '#000000', 0.18)]);
      return path(outline, { fill, line: INK, thick: 2.6, round: true });
    });
    atlas.add(name, group(`translate(${side / 2} ${side / 2}) scale(${scale})`, ...drawn), side, side);
  };
  const bones: Bones = [
    ['root', '', 0, 0, 0, 1, 1],
    ['body', 'root', 0, 0, 0, 1, 1],
  ];
  const slots: Slots = [addShadow(atlas, 84 * scale)];
  for (const [name, { at, on, plates }] of Object.entries(PARTS)) {
    // A bone is placed from its parent. The joint of the top lies at (0, -64), so the face at (-1,
    // -114) becomes (-1, -50). Whoever moves that joint must change the 64 too.
    const [x, y] = on === 'top' ? [at[0], at[1] + 64] : at;
    bones.push([name, on, x * scale, y * scale, 0, 1, 1]);
    draw(name, plates);
    slots.push({ name, bone: name, displays: [[name, 0, 0, 0]], shown: 0 });
  }
  // Offsets add up along the chain: before scaling, the muzzle rests at (4 - 22 - 58, -64 - 40 +
  // 27 - 6), which is (-76, -83).
  bones.push(
    ['arm', 'top', 4 * scale, -40 * scale, 0, 1, 1],
    ['hand', 'arm', -22 * scale, 27 * scale, 0, 1, 1],
    ['muzzle', 'hand', -58 * scale, -6 * scale, 0, 1, 1],
    ['head', 'top', 0, -90 * scale, 0, 1, 1],
    ['chest', 'top', 0, -30 * scale, 0, 1, 1],
    ['foot', 'root', 0, 0, 0, 1, 1],
  );
  draw('arm', ARM);
  const gun = drawGun(recipe.icon || 'm3-grease-gun', 84 * scale, recipe.colour('metal', '#8b98a1'));
  atlas.add('gun', gun.svg, gun.width, gun.height);
  slots.push({ name: WEAPON_SLOT, bone: 'hand', displays: [['gun', 0, -4 * scale, 0]], shown: 0 });
  slots.push({ name: 'arm', bone: 'arm', displays: [['arm', 0, 0, 0]], shown: 0 });
  slots.push(...addLights(atlas, 70 * scale, recipe.colour('flash', '#ffb43a')));

  // SHOTS come last and replace walker moves of the same name entirely. The arm reaches 8 in
  // atkstart, atksus begins and ends there, and atkend leaves from 8, so shots repeat without a
  // jerk.
  const actions = writeMoves({ ...rigs.walker().moves, ...SHOTS }, bones, slots);
  return { armature: { bones, slots, actions } };
}
