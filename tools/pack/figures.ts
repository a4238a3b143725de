import type { SkeletonFile } from '../../src/engine/skeletons.ts';
import type { Atlas } from './Atlas.ts';
import type { Move } from './rigs.ts';
import { glow, mix } from './svg.ts';

type ArmatureFile = SkeletonFile['armatures'][string];
type Actions = ArmatureFile['actions'];
export interface Figure {
  armature: ArmatureFile;
  /** Unless the armature is named like the skeleton. */
  armatureName?: string;
}

/** A soft shadow on the ground. */
export function addShadow(atlas: Atlas, width: number): ArmatureFile['slots'][number] {
  const height = width * 0.26;
  const soft = glow(['#000000/0.55', '#000000/0.45', '#000000/0']);
  atlas.add('shadow', `${soft.defs}<ellipse cx="${width / 2}" cy="${height / 2}" rx="${width / 2}" ry="${height / 2}" fill="${soft.fill}"/>`, width, height);
  return { name: 'shadow', bone: 'root', displays: [['shadow', 0, -2, 0]], shown: 0 };
}

/** The flash at the muzzle and the glow of a skill, hidden until a move shows them. */
export function addLights(atlas: Atlas, size: number, colour: string): ArmatureFile['slots'] {
  const [wide, high] = [size * 0.6, size * 0.4];
  const fire = glow(['#fffbe6', `${colour}/0.9`, `${colour}/0`]);
  const tongue = `M${wide} ${high * 0.36}Q${wide * 0.5} ${high * 0.3} 0 ${high / 2}Q${wide * 0.5} ${high * 0.7} ${wide} ${high * 0.64}Z`;
  atlas.add('flash', `${fire.defs}<ellipse cx="${wide * 0.72}" cy="${high / 2}" rx="${wide * 0.28}" ry="${high / 2}" fill="${fire.fill}"/><path d="${tongue}" fill="#fff0b8"/>`, wide, high);
  const halo = glow([`${mix(colour, '#ffffff', 0.5)}/0.7`, `${colour}/0.3`, `${colour}/0`]);
  const round = size * 1.3;
  atlas.add('glow', `${halo.defs}<circle cx="${round / 2}" cy="${round / 2}" r="${round / 2}" fill="${halo.fill}"/>`, round, round);
  return [
    { name: 'glow', bone: 'chest', displays: [['glow', 0, 0, 0]], shown: -1 },
    { name: 'flash', bone: 'muzzle', displays: [['flash', -wide * 0.3, 0, 0]], shown: -1 },
  ];
}

/** Moves are changes against the resting pose; files hold whole values. */
export function writeMoves(moves: Record<string, Move>, bones: ArmatureFile['bones'], slots: ArmatureFile['slots']): Actions {
  const rest = new Map(bones.map(([name, , x, y, rotation]) => [name, { x, y, rotation, scaleX: 0, scaleY: 0 }]));
  const write = ({ ms, bones: moved, flash, glow: lit, fades }: Move): Actions[string] => {
    const written: Actions[string]['bones'] = {};
    for (const [name, tracks] of Object.entries(moved)) {
      const pose = rest.get(name);
      if (!pose) continue;
      written[name] = Object.fromEntries(
        Object.entries(tracks).map(([property, keys]) => [
          property,
          keys.map(([time, value]) => [time, round(pose[property as keyof typeof pose] + value)]),
        ]),
      );
    }
    const shown: Actions[string]['slots'] = {};
    if (flash) shown.flash = { shown: [[0, -1], [flash[0], 0], [flash[1], -1]] };
    if (lit) shown.glow = { shown: [[0, -1], [lit[0], 0], [lit[1], -1]] };
    if (fades !== undefined) for (const { name } of slots) shown[name] = { ...shown[name], alpha: [[0, 1], [fades, 1], [ms, 0]] };
    return { ms, bones: written, slots: shown };
  };
  return Object.fromEntries(Object.entries(moves).map(([name, move]) => [name, write(move)]));
}

function round(value: number) {
  return Math.round(value * 100) / 100;
}
