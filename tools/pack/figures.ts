import { Resvg } from '@resvg/resvg-js';
import type { SkeletonFile } from '../../src/engine/animation/skeletons.ts';
import type { Atlas } from './Atlas.ts';
import { iconPath } from './icons.ts';
import type { Move } from './rigs.ts';
import { circle, d, ellipse, glow, group, mix, path, wrap, type Gradient } from './svg.ts';

type ArmatureFile = SkeletonFile['armatures'][string];
type Actions = ArmatureFile['actions'];
export type Bones = ArmatureFile['bones'];
export type Slots = ArmatureFile['slots'];
export interface Figure {
  armature: ArmatureFile;
  /** Unless the armature is named like the skeleton. */
  armatureName?: string;
}

const INK = '#14170f';

export interface CutStyle {
  fill: Gradient;
  thick: number;
  /** Room about the outline. */
  margin?: number;
  turn?: number;
  mirrored?: boolean;
}
/** An icon without the empty space about it. `fit` tells its scale from its size. */
export function cutIcon(name: string, style: CutStyle, fit: (box: { width: number; height: number }) => number) {
  const { fill, thick, margin = 0, turn = 0, mirrored = false } = style;
  const turned = `rotate(${turn} 256 256)`;
  const outline = iconPath(name);
  const whole = { x: 0, y: 0, width: 512, height: 512 };
  const drawn = wrap(group(turned, path(outline, { fill: INK })), 512, 512);
  const box = new Resvg(drawn).getBBox() ?? whole;
  const scale = fit(box);
  const width = Math.round(box.width * scale) + margin * 2;
  const height = Math.round(box.height * scale) + margin * 2;
  const place = mirrored
    ? `translate(${width - margin} ${margin}) scale(${-scale} ${scale})`
    : `translate(${margin} ${margin}) scale(${scale})`;
  const paint = { fill, line: INK, thick: thick / scale, round: true, behind: true };
  return { svg: group(`${place} translate(${-box.x} ${-box.y}) ${turned}`, path(outline, paint)), width, height };
}

/** A soft shadow on the ground. */
export function addShadow(atlas: Atlas, width: number): Slots[number] {
  const [x, y] = [width / 2, width * 0.13];
  const fill = glow(['#000000/0.55', '#000000/0.45', '#000000/0']);
  atlas.add('shadow', ellipse(x, y, x, y, { fill }), x * 2, y * 2);
  return { name: 'shadow', bone: 'root', displays: [['shadow', 0, -2, 0]], shown: 0 };
}

/** The flash at the muzzle and the glow of a skill, hidden until a move shows them. */
export function addLights(atlas: Atlas, size: number, colour: string): Slots {
  const [wide, high] = [size * 0.6, size * 0.4];
  const side = d`Q${wide * 0.5} ${high * 0.3} 0 ${high / 2}Q${wide * 0.5} ${high * 0.7} ${wide} ${high * 0.64}Z`;
  const fire = glow(['#fffbe6', `${colour}/0.9`, `${colour}/0`]);
  const flash =
    ellipse(wide * 0.72, high / 2, wide * 0.28, high / 2, { fill: fire }) +
    path(d`M${wide} ${high * 0.36}` + side, { fill: '#fff0b8' });
  atlas.add('flash', flash, wide, high);
  const radius = size * 0.65;
  const halo = glow([`${mix(colour, '#ffffff', 0.5)}/0.7`, `${colour}/0.3`, `${colour}/0`]);
  atlas.add('glow', circle(radius, radius, radius, { fill: halo }), radius * 2, radius * 2);
  return [
    { name: 'glow', bone: 'chest', displays: [['glow', 0, 0, 0]], shown: -1 },
    { name: 'flash', bone: 'muzzle', displays: [['flash', -wide * 0.3, 0, 0]], shown: -1 },
  ];
}

/** Moves are changes against the resting pose; files hold whole values. */
export function writeMoves(moves: Record<string, Move>, bones: Bones, slots: Slots): Actions {
  const rest = new Map(bones.map(([name, , x, y, rotation]) => [name, { x, y, rotation, scaleX: 0, scaleY: 0 }]));
  return Object.fromEntries(Object.entries(moves).map(([name, move]) => [name, writeMove(move, rest, slots)]));
}

type Pose = Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', number>;
function writeMove({ ms, bones, flash, glow: lit, fades }: Move, rest: Map<string, Pose>, slots: Slots) {
  const moved: Actions[string]['bones'] = {};
  for (const [name, tracks] of Object.entries(bones)) {
    const pose = rest.get(name);
    if (!pose) continue;
    const written = Object.entries(tracks).map(([property, keys]) => {
      const start = pose[property as keyof Pose];
      return [property, keys.map(([time, value]) => [time, Math.round((start + value) * 100) / 100])];
    });
    moved[name] = Object.fromEntries(written);
  }
  const shown: Actions[string]['slots'] = {};
  if (flash) shown.flash = { shown: [[0, -1], [flash[0], 0], [flash[1], -1]] };
  if (lit) shown.glow = { shown: [[0, -1], [lit[0], 0], [lit[1], -1]] };
  if (fades !== undefined) {
    for (const { name } of slots) shown[name] = { ...shown[name], alpha: [[0, 1], [fades, 1], [ms, 0]] };
  }
  return { ms, bones: moved, slots: shown };
}
