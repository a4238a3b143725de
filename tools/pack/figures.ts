/*
 * Builds the light pictures and the timed moves of a figure's armature. The light slots go out
 * hidden, and a move's flash and glow times later switch them on by slot name, so the names must
 * agree between the two steps. Moves arrive as offsets from the resting pose and leave as absolute
 * keys, which is why the writer needs the bones as well as the moves.
 */
import type { SkeletonFile } from '../../src/engine/animation/skeletons.ts';
import type { Atlas } from './Atlas.ts';
import type { Move } from './moves.ts';
import { circle, d, ellipse, glow, group, mix, path } from './svg.ts';

type ArmatureFile = SkeletonFile['armatures'][string];
type Actions = ArmatureFile['actions'];
export type Bones = ArmatureFile['bones'];
export type Slots = ArmatureFile['slots'];
export interface Figure {
  armature: ArmatureFile;
  /** Unless the armature is named like the skeleton. */
  armatureName?: string;
}

/** How much smaller soft lights and shadows lie in the download: nobody sees it. */
export const SOFT = 4;
const FLASH = 2;
/** A drawing for an atlas, so many times smaller. */
export const smaller = (times: number, drawing: string) => group(`scale(${1 / times})`, drawing);

/** The flash at the muzzle and the glow of a skill, hidden until a move shows them. */
export function addLights(atlas: Atlas, size: number, colour: string): Slots {
  const [wide, high] = [size * 0.6, size * 0.4];
  const side = d`Q${wide * 0.5} ${high * 0.3} 0 ${high / 2}Q${wide * 0.5} ${high * 0.7} ${wide} ${high * 0.64}Z`;
  const fire = glow(['#fffbe6', `${colour}/0.9`, `${colour}/0`]);
  const flash =
    ellipse(wide * 0.72, high / 2, wide * 0.28, high / 2, { fill: fire }) +
    path(d`M${wide} ${high * 0.36}` + side, { fill: '#fff0b8' });
  // Stored at half size; the display below carries the same factor to undo it, so both must change
  // together. A size of 100 gives 60 by 40, stored as 30 by 20.
  atlas.add('flash', smaller(FLASH, flash), wide / FLASH, high / FLASH);
  const radius = size * 0.65;
  const halo = glow([`${mix(colour, '#ffffff', 0.5)}/0.7`, `${colour}/0.3`, `${colour}/0`]);
  atlas.add('glow', smaller(SOFT, circle(radius, radius, radius, { fill: halo })), (radius * 2) / SOFT, (radius * 2) / SOFT);
  return [
    { name: 'glow', bone: 'chest', displays: [['glow', 0, 0, 0, SOFT]], shown: -1 },
    { name: 'flash', bone: 'muzzle', displays: [['flash', -wide * 0.3, 0, 0, FLASH]], shown: -1 },
  ];
}

/** Moves are changes against the resting pose; files hold whole values. */
export function writeMoves(moves: Record<string, Move>, bones: Bones, slots: Slots): Actions {
  // Scale rests at 0, not 1, so scale keys pass through as whole values, merely rounded.
  const rest = new Map(bones.map(([name, , x, y, rotation]) => [name, { x, y, rotation, scaleX: 0, scaleY: 0 }]));
  return Object.fromEntries(Object.entries(moves).map(([name, move]) => [name, writeMove(move, rest, slots)]));
}

type Pose = Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', number>;
function writeMove({ ms, bones, flash, glow: lit, fades, shown: pictures = {} }: Move, rest: Map<string, Pose>, slots: Slots) {
  const moved: Actions[string]['bones'] = {};
  for (const [name, tracks] of Object.entries(bones)) {
    const pose = rest.get(name);
    // Tracks for a bone this skeleton lacks are dropped silently.
    if (!pose) continue;
    const written = Object.entries(tracks).map(([property, keys]) => {
      // A resting rotation of 10 and a key of 5.126 give 15.13.
      const start = pose[property as keyof Pose];
      return [property, keys.map(([time, value]) => [time, Math.round((start + value) * 100) / 100])];
    });
    moved[name] = Object.fromEntries(written);
  }
  const shown: Actions[string]['slots'] = Object.fromEntries(Object.entries(pictures).map(([slot, keys]) => [slot, { shown: keys }]));
  // Display 0 shows between the two times and -1 hides it; this replaces any keys the move gave
  // for that slot.
  if (flash) shown.flash = { shown: [[0, -1], [flash[0], 0], [flash[1], -1]] };
  if (lit) shown.glow = { shown: [[0, -1], [lit[0], 0], [lit[1], -1]] };
  if (fades !== undefined) {
    // Runs last, since the assignments above would discard the alpha; the spread keeps their shown
    // keys.
    for (const { name } of slots) shown[name] = { ...shown[name], alpha: [[0, 1], [fades, 1], [ms, 0]] };
  }
  return { ms, bones: moved, slots: shown };
}
