import { Matrix } from 'pixi.js';
import { EngineObject } from '../Dispatcher.ts';
import type { Texture } from '../display/Texture.ts';

export interface BonePose { x: number; y: number; rotation: number; scaleX: number; scaleY: number }

/** [ms, value] in order of time. */
export type Keys = [number, number][];

/** The resource "..._ske_bin". */
export interface SkeletonFile {
  armatures: Record<string, ArmatureFile>;
}
export type DisplayFile = [name: string, x: number, y: number, rotation: number, scale?: number];
export interface ArmatureFile {
  /**
   * Name, parent or "", then the resting pose in the parent's space: x, y, rotation, scaleX, scaleY.
   * Parents come before their children.
   */
  bones: [string, string, number, number, number, number, number][];
  /** Drawn in this order. A display is a picture of the atlas: name, then its middle, rotation and scale in the bone's space. */
  slots: { name: string; bone: string; displays: DisplayFile[]; shown: number }[];
  actions: Record<string, ActionFile>;
}
/**
 * Keys take the place of the resting pose's value, also for `rotation`. Bones and `alpha` are linear
 * between keys, `shown` (a display's number, -1: none) jumps.
 */
export interface ActionFile {
  ms: number;
  bones: Record<string, Partial<Record<keyof BonePose, Keys>>>;
  slots: Record<string, Partial<Record<'shown' | 'alpha', Keys>>>;
}
/** The resource "..._tex_json": where each picture lies in "..._tex_png". */
export interface AtlasFile { frames: Record<string, [number, number, number, number]> }

/** The pictures of a skeleton. */
export class Atlas {
  /** Armatures ask for each of their pictures in every frame. */
  private readonly pictures = new Map<string, Texture>();

  constructor(private readonly file: AtlasFile, readonly texture: Texture) {}

  picture(name: string): Texture | undefined {
    const known = this.pictures.get(name);
    if (known?.alive) return known;
    const place = this.file.frames[name];
    if (!place || !this.texture.alive) return undefined;
    const [x, y, width, height] = place;
    const picture = this.texture.area({ x, y, width, height });
    this.pictures.set(name, picture);
    return picture;
  }
}

/** A picture and how it hangs on its bone. */
export interface Hung {
  name: string;
  place: Matrix;
  skeleton: Skeleton;
}

export interface SlotData {
  name: string;
  bone: string;
  displays: Hung[];
  shown: number;
}

/** The data that all armatures of one skeleton share. */
export class Skeleton extends EngineObject {
  removed = false;
  atlas: Atlas | undefined;
  readonly #slots = new Map<string, SlotData[]>();

  constructor(readonly name: string, private readonly file: SkeletonFile) {
    super();
    for (const [name, { slots }] of Object.entries(file.armatures)) {
      this.#slots.set(name, slots.map((slot) => ({ ...slot, displays: slot.displays.map((d) => this.#hang(d)) })));
    }
  }

  armature(name: string): ArmatureFile | undefined {
    return this.file.armatures[name];
  }

  slots(armature: string): SlotData[] {
    return this.#slots.get(armature) ?? [];
  }

  #hang([name, x, y, rotation, scale = 1]: DisplayFile): Hung {
    return { name, skeleton: this, place: placeOf({ x, y, rotation, scaleX: scale, scaleY: scale }, new Matrix()) };
  }
}

/** Writes a pose into a matrix. */
export function placeOf({ x, y, rotation, scaleX, scaleY }: BonePose, matrix: Matrix) {
  const angle = (rotation * Math.PI) / 180;
  const sin = Math.sin(angle);
  const cos = Math.cos(angle);
  return matrix.set(cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, x, y);
}
