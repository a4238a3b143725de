import { readFileSync } from 'node:fs';
import { createCanvas, loadImage, type Image } from '@napi-rs/canvas';
import { unzlibSync } from 'fflate';
import type { AtlasFile, SkeletonFile } from '../src/engine/skeletons.ts';

type ArmatureFile = SkeletonFile['armatures'][string];
type Action = ArmatureFile['actions'][string];
type Keys = [number, number][] | undefined;

const MOMENTS = [0.05, 0.3, 0.5, 0.75];

/** A skeleton at four moments of each action, or of the one wanted, as pictures for the sheet. */
export async function drawPoses(url: string, name: string, wanted?: string): Promise<{ name: string; image: Image }[]> {
  const read = (ending: string) => readFileSync(`.cache/pack/resource/${url}${ending}`);
  const file = JSON.parse(Buffer.from(unzlibSync(read('_ske.bin'))).toString()) as SkeletonFile;
  const { frames } = JSON.parse(read('_tex.json').toString()) as AtlasFile;
  const texture = await loadImage(read('_tex.png'));
  const armature = Object.values(file.armatures)[0]!;
  const pictures: { name: string; image: Image }[] = [];
  for (const [action, move] of Object.entries(armature.actions)) {
    if (wanted && action !== wanted) continue;
    const canvas = createCanvas(MOMENTS.length * 230, 260);
    const context = canvas.getContext('2d');
    MOMENTS.forEach((moment, index) => {
      context.setTransform(1, 0, 0, 1, 115 + index * 230, name.includes('_db_') ? 130 : 230);
      if (name.includes('_db_')) context.scale(0.3, 0.3);
      const base = context.getTransform();
      for (const { name: slot, bone, displays, shown } of armature.slots) {
        const time = moment * move.ms;
        const track = move.slots[slot];
        const display = displays[held(track?.shown) ?? shown];
        if (!display) continue;
        const [x, y, width, height] = frames[display[0]]!;
        context.setTransform(base);
        for (const { x, y, rotation, scaleX, scaleY } of chain(armature, move, bone, time)) {
          context.translate(x, y);
          context.rotate((rotation * Math.PI) / 180);
          context.scale(scaleX, scaleY);
        }
        context.translate(display[1], display[2]);
        context.rotate((display[3] * Math.PI) / 180);
        context.globalAlpha = valueAt(track?.alpha, time) ?? 1;
        context.drawImage(texture, x, y, width, height, -width / 2, -height / 2, width, height);
        function held(keys: Keys) {
          return keys?.findLast(([at]) => at <= time)?.[1];
        }
      }
    });
    pictures.push({ name: `${name} ${action}`, image: await loadImage(canvas.toBuffer('image/png')) });
  }
  return pictures;
}

/** Poses from the outermost bone to the given one. */
function chain(armature: ArmatureFile, { bones }: Action, name: string, time: number): Record<string, number>[] {
  const bone = armature.bones.find(([own]) => own === name);
  if (!bone) return [];
  const [, parent, ...rest] = bone;
  const pose = Object.fromEntries(
    (['x', 'y', 'rotation', 'scaleX', 'scaleY'] as const).map((property, index) => [
      property,
      valueAt(bones[name]?.[property], time) ?? rest[index]!,
    ]),
  );
  return [...chain(armature, { bones } as Action, parent, time), pose];
}

function valueAt(keys: Keys, time: number) {
  if (!keys?.length) return undefined;
  const next = keys.findIndex(([at]) => at > time);
  if (next < 0) return keys.at(-1)![1];
  if (!next) return keys[0]![1];
  const [[from, a], [to, b]] = [keys[next - 1]!, keys[next]!];
  return a + ((b - a) * (time - from)) / (to - from);
}
