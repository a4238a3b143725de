import type { Texture } from './Texture.ts';
import { DisplayObject } from './DisplayObject.ts';

export interface BonePose { x: number; y: number; rotation: number; scaleX: number; scaleY: number }
export interface SlotPicture { skeletonName: string; armatureName: string; slotName: string; displayName: string }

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
