import type { Texture } from './Texture.ts';
import { DisplayObject } from './DisplayObject.ts';

export interface BonePose { x: number; y: number; rotation: number; scaleX: number; scaleY: number }
export interface SlotPicture { skeletonName: string; armatureName: string; slotName: string; displayName: string }

/** The resource "..._ske_bin", zlib-packed JSON. */
export interface SkeletonFile {
  armatures: Record<string, {
    /** Name, parent or "", then the resting pose in the parent's space: x, y, rotation, scaleX, scaleY. */
    bones: [string, string, number, number, number, number, number][];
    /** Drawn in this order. A display is a picture of the atlas: name, then its middle and rotation in the bone's space. */
    slots: { name: string; bone: string; displays: [string, number, number, number][]; shown: number }[];
    /**
     * Keys are [ms, value] and take the place of the resting pose's value, also for `rotation`.
     * Bones and `alpha` are linear between keys, `shown` (a display's number, -1: none) jumps.
     */
    actions: Record<string, {
      ms: number;
      bones: Record<string, Partial<Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', [number, number][]>>>;
      slots: Record<string, Partial<Record<'shown' | 'alpha', [number, number][]>>>;
    }>;
  }>;
}
/** The resource "..._tex_json": where each picture lies in "..._tex_png". */
export interface AtlasFile { frames: Record<string, [number, number, number, number]> }

export declare class Armature extends DisplayObject {
  timeScale: number;
  readonly action: string;
  readonly isPlaying: boolean;
  readonly isCompleted: boolean;
  play(action: string, loop?: boolean): void;
  stop(): void;
  bone(name: string): BonePose | undefined;
  dispose(): void;
}
export declare const skeletons: {
  readonly clock: { add(armature: Armature): void; remove(armature: Armature): void };
  addData(name: string, bytes: Uint8Array): void;
  addAtlas(name: string, json: object, texture: Texture): void;
  has(name: string): boolean;
  removeData(name: string): void;
  removeAtlas(name: string): void;
  build(name: string): Armature | undefined;
  replaceSlot(armature: Armature, slot: string, picture: SlotPicture): boolean;
};
