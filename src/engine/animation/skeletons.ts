import { Armature } from './Armature.ts';
import { onReset } from '../reset.ts';
import { Atlas, type AtlasFile, Skeleton, type SkeletonFile } from './Skeleton.ts';
import type { Texture } from '../display/Texture.ts';

export type { AtlasFile, SkeletonFile } from './Skeleton.ts';

/** A picture of another skeleton. */
export interface SlotPicture { skeletonName: string; armatureName: string; slotName: string; displayName: string }

const known = new Map<string, Skeleton>();
const atlases = new Map<string, Atlas>();

/** Data of skeletons by name, and the armatures that are built from them. */
export const skeletons = {
  /** Armatures that were taken off the clock stand still until they are put back on. */
  clock: {
    add: (armature: Armature) => armature.hold(false),
    remove: (armature: Armature) => armature.hold(true),
  },

  addData(name: string, file: SkeletonFile) {
    const skeleton = new Skeleton(name, file);
    skeleton.atlas = atlases.get(name);
    known.set(name, skeleton);
  },

  addAtlas(name: string, json: object, texture: Texture) {
    // figures on maps stand much smaller than in a battle
    texture.pixi.source.autoGenerateMipmaps = true;
    const atlas = new Atlas(json as AtlasFile, texture);
    atlases.set(name, atlas);
    const skeleton = known.get(name);
    if (skeleton) skeleton.atlas = atlas;
  },

  has: (name: string) => known.has(name),

  removeData(name: string) {
    const skeleton = known.get(name);
    if (skeleton) skeleton.removed = true;
    known.delete(name);
  },

  removeAtlas(name: string) {
    atlases.delete(name);
  },

  /** The armature that has the skeleton's name, or nothing when the data are not there. */
  build(name: string): Armature | undefined {
    const skeleton = known.get(name);
    return skeleton?.armature(name) && new Armature(skeleton, name);
  },

  /** Shows another skeleton's picture in a slot. Answers whether both are there. */
  replaceSlot(armature: Armature, slot: string, picture: SlotPicture): boolean {
    const { skeletonName, armatureName, slotName, displayName } = picture;
    const source = known.get(skeletonName)?.slots(armatureName).find(({ name }) => name === slotName);
    const display = source?.displays.find(({ name }) => name === displayName);
    return display !== undefined && armature.replace(slot, display);
  },
};

onReset(() => {
  known.clear();
  atlases.clear();
});
