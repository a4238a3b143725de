/*
 * Draws a packed skeleton at four moments of an action, side by side in one strip. `drawPoses`
 * reads the files and lays out the strip, `drawPose` paints the slots of one moment, and `chain`
 * with `valueAt` works out where the bones are at that time. Just the first armature of a file is
 * drawn.
 */
import { readFileSync } from 'node:fs';
import { createCanvas, loadImage, type Image, type SKRSContext2D } from '@napi-rs/canvas';
import { unzlibSync } from 'fflate';
import type { AtlasFile, SkeletonFile } from '../src/engine/animation/skeletons.ts';

type ArmatureFile = SkeletonFile['armatures'][string];
type Action = ArmatureFile['actions'][string];
/**
 * Pairs of time and value; `valueAt` relies on their rising times.
 */
type Keys = [number, number][] | undefined;

/**
 * Shares of an action's length: 0.5 of 800 ms is the pose at 400 ms.
 */
const MOMENTS = [0.05, 0.3, 0.5, 0.75];
const WIDTH = 230;
const HEIGHT = 260;

interface Skeleton {
  armature: ArmatureFile;
  texture: Image;
  frames: AtlasFile['frames'];
}

/** A skeleton at four moments of each action, or of the one wanted, as pictures for the sheet. */
export async function drawPoses(url: string, name: string, wanted?: string): Promise<{ name: string; image: Image }[]> {
  const read = (ending: string) => readFileSync(`.cache/pack/resource/${url}${ending}`);
  const file = JSON.parse(Buffer.from(unzlibSync(read('_ske.bin'))).toString()) as SkeletonFile;
  const { frames } = JSON.parse(read('_tex.json').toString()) as AtlasFile;
  const skeleton = { armature: Object.values(file.armatures)[0], texture: await loadImage(read('_tex.png')), frames };
  const isShow = name.includes('_db_');
  const actions = Object.entries(skeleton.armature.actions).filter(([action]) => !wanted || action === wanted);
  return Promise.all(actions.map(async ([action, move]) => {
    const canvas = createCanvas(MOMENTS.length * WIDTH, HEIGHT);
    const context = canvas.getContext('2d');
    MOMENTS.forEach((moment, index) => {
      // figures stand on their point, shows lie about it and are as large as the screen
      context.setTransform(1, 0, 0, 1, (index + 0.5) * WIDTH, isShow ? HEIGHT / 2 : HEIGHT - 30);
      if (isShow) context.scale(0.3, 0.3);
      drawPose(context, skeleton, move, moment * move.ms);
    });
    return { name: `${name} ${action}`, image: await loadImage(canvas.toBuffer('image/png')) };
  }));
}

function drawPose(context: SKRSContext2D, { armature, texture, frames }: Skeleton, move: Action, time: number) {
  // The place of this moment in the strip. Each slot starts from it again, or the bones of one
  // slot would move the next.
  const base = context.getTransform();
  for (const { name, bone, displays, shown } of armature.slots) {
    const track = move.slots[name];
    // The last key at or before the time decides, and before the first key the slot's own `shown`.
    // An index without a display leaves the slot out.
    const display = displays[track?.shown?.findLast(([at]) => at <= time)?.[1] ?? shown];
    if (!display) continue;
    const [picture, right, down, turn, scale = 1] = display;
    context.setTransform(base);
    // Outermost bone first, since each step works within the space that the earlier ones have set.
    for (const { x, y, rotation, scaleX, scaleY } of chain(armature, move, bone, time)) {
      context.translate(x, y);
      context.rotate((rotation * Math.PI) / 180);
      context.scale(scaleX, scaleY);
    }
    context.translate(right, down);
    context.rotate((turn * Math.PI) / 180);
    context.scale(scale, scale);
    context.globalAlpha = valueAt(track?.alpha, time) ?? 1;
    const [x, y, width, height] = frames[picture];
    context.drawImage(texture, x, y, width, height, -width / 2, -height / 2, width, height);
  }
}

/** Poses from the outermost bone to the given one. */
function chain(armature: ArmatureFile, { bones }: Action, name: string, time: number): Record<string, number>[] {
  const bone = armature.bones.find(([own]) => own === name);
  // Ends the recursion: the outermost bone's parent is no bone of the armature.
  if (!bone) return [];
  const [, parent, ...rest] = bone;
  const pose = Object.fromEntries(
    (['x', 'y', 'rotation', 'scaleX', 'scaleY'] as const).map((property, index) => [
      property,
      valueAt(bones[name]?.[property], time) ?? rest[index],
    ]),
  );
  return [...chain(armature, { bones } as Action, parent, time), pose];
}

function valueAt(keys: Keys, time: number) {
  if (!keys?.length) return undefined;
  const next = keys.findIndex(([at]) => at > time);
  if (next < 0) return keys.at(-1)![1];
  if (!next) return keys[0][1];
  // Here `from` <= time < `to`, so the division is never by zero. Keys [0, 10] and [100, 30] give
  // 15 at time 25; outside the keys the nearest value holds.
  const [[from, a], [to, b]] = [keys[next - 1], keys[next]];
  return a + ((b - a) * (time - from)) / (to - from);
}
