import { resources } from '../../engine/resources/resources.ts';
import { skeletons } from '../../engine/animation/skeletons.ts';

/** Who shows a skeleton, and since when nobody does. */
export interface SkeletonUse {
  /** 0 loading, 1 loaded, -1 released. */
  state: number;
  refcount: number;
  /** When it was last taken off an animator. */
  time: number;
  suid: number[];
}

/** What animators report; the loader listens. It makes the animators, so they can't call it. */
export const skeletonUses = {
  added(_name: string, _suid: number) {},
  removed(_name: string, _suid: number) {},
};

/** The files of a skeleton: its bones, its atlas and its picture. */
export function bonesOf(name: string) {
  return [`${name}_ske_bin`, `${name}_tex_json`, `${name}_tex_png`];
}

/** Loads a skeleton's files and hands them to the runtime. Fails when one is missing. */
export async function loadBones(name: string, isWanted = () => true) {
  const keys = bonesOf(name);
  const [bones, atlas, texture] = await Promise.all(keys.map((key) => resources.load(key)));
  if (!isWanted()) throw new Error('destoryed');
  if (!bones || !atlas || !texture) throw new Error(`${keys.join(', ')}: not all there`);
  skeletons.addData(name, bones);
  skeletons.addAtlas(name, atlas, texture);
}
