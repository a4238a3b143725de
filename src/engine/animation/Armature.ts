import { Container as View, Matrix, Sprite, Texture as PixiTexture } from 'pixi.js';
import { DisplayObject, type Length } from '../display/DisplayObject.ts';
import { ARMATURE_END } from '../events.ts';
import { frameSteps } from './frameSteps.ts';
import { now } from '../loop.ts';
import { covers, naturalHeight, naturalWidth, own, paint, screen } from '../display/own.ts';
import { onReset } from '../reset.ts';
import {
  type ActionFile, type ArmatureFile, type Atlas, type BonePose, type Hung, type Keys, placeOf, type Skeleton,
  type SlotData,
} from './Skeleton.ts';
import { type Box, type Texture, textureGone, type TextureUser } from '../display/Texture.ts';

/** Written anew for each bone and each picture: every frame would leave thousands of them behind. */
const pose: BonePose = { x: 0, y: 0, rotation: 0, scaleX: 1, scaleY: 1 };
const place = new Matrix();
/** Pictures over each other that a flash adds: one alone would leave dark paint dark. */
const GLARES = 2;
const STILL: ActionFile = { ms: 0, bones: {}, slots: {} };

interface Slot {
  data: SlotData;
  sprite: Sprite;
  /** The same picture again, adding its light while the figure flashes. */
  glares?: Sprite[];
  /** From another skeleton: shown wherever the slot shows anything. */
  replacement?: Hung;
  isHidden?: boolean;
}

const playing = new Set<Armature>();

/**
 * A figure of pictures that hang on moving bones. It runs on the stage and off it. `ARMATURE_END`
 * comes at the end of an action that is played once.
 */
export class Armature extends DisplayObject implements TextureUser {
  /** 2 is twice as fast. */
  timeScale = 1;
  readonly #skeleton: Skeleton;
  readonly #file: ArmatureFile;
  readonly #slots: Slot[];
  readonly #bones: Map<string, Matrix>;
  readonly #used = new Set<Texture>();
  #action = '';
  #hasAction = false;
  #keys = STILL;
  #time = 0;
  #last = 0;
  #isLoop = false;
  #isPlaying = false;
  #isCompleted = false;
  /** Off the clock: it keeps its pose and its time. */
  #isHeld = false;
  #isPosed = false;
  #flash = 0;
  #glare: View | undefined;
  /** The box of the resting pose, and the pictures that it was measured with. */
  #resting: { box: Box; atlas: Atlas | undefined } | undefined;

  constructor(skeleton: Skeleton, name: string) {
    const view = new View();
    super(view);
    this.#skeleton = skeleton;
    this.#file = skeleton.armature(name)!;
    this.#bones = new Map(this.#file.bones.map(([bone]) => [bone, new Matrix()]));
    this.#slots = skeleton.slots(name).map((data) => ({ data, sprite: new Sprite({ texture: PixiTexture.EMPTY, anchor: 0.5 }) }));
    for (const { sprite } of this.#slots) view.addChild(sprite);
  }

  /** The resting pose, with the scale. */
  override get width(): number {
    return super.width * Math.abs(this.scaleX);
  }

  override set width(value: Length) {
    super.width = value;
  }

  override get height(): number {
    return super.height * Math.abs(this.scaleY);
  }

  override set height(value: Length) {
    super.height = value;
  }

  /** How brightly it shines, from 0 to 1, whatever its colours are. */
  get flash() {
    return this.#flash;
  }

  set flash(value: number) {
    if (value === this.#flash) return;
    this.#flash = value;
    this[own].markLook();
  }

  get action() {
    return this.#action;
  }

  get isPlaying() {
    return this.#isPlaying;
  }

  /** Whether an action played once has come to its end. */
  get isCompleted() {
    return this.#isCompleted;
  }

  /** Plays an action from its start. An unknown one holds the pose and ends on the next frame. */
  play(action: string, loop = false) {
    if (this.#skeleton.removed) throw new Error(`The data of skeleton "${this.#skeleton.name}" were removed`);
    const keys = this.#file.actions[action];
    this.#action = action;
    this.#hasAction = Boolean(keys);
    if (keys) {
      this.#keys = keys;
      this.#time = 0;
      this.#change();
    }
    this.#isLoop = loop;
    this.#isPlaying = true;
    this.#isCompleted = false;
    this.#last = now();
    if (!this.#isHeld) playing.add(this);
  }

  stop() {
    this.#isPlaying = false;
    playing.delete(this);
  }

  /** Where a bone is now, in the armature's space. */
  bone(name: string): BonePose | undefined {
    const matrix = this.#bones.get(name);
    if (!matrix) return undefined;
    this.#pose();
    const { a, b, c, d, tx, ty } = matrix;
    const scaleX = Math.hypot(a, b);
    return { x: tx, y: ty, rotation: (Math.atan2(b, a) * 180) / Math.PI, scaleX, scaleY: (a * d - b * c) / (scaleX || 1) };
  }

  /** Ends its life: it shows nothing from here on. */
  dispose() {
    this.stop();
    this.removeSelf();
    this.#empty();
  }

  /** For `skeletons.clock`. */
  hold(isHeld: boolean) {
    if (this.#isHeld === isHeld) return;
    this.#isHeld = isHeld;
    this.#last = now();
    if (isHeld) playing.delete(this);
    else if (this.#isPlaying) playing.add(this);
  }

  /** For `skeletons.replaceSlot`. */
  replace(slot: string, picture: Hung) {
    const found = this.#slots.find(({ data }) => data.name === slot);
    if (!found) return false;
    found.replacement = picture;
    this.#change();
    return true;
  }

  /** Shows nothing in a slot, such as an empty hand, or its picture again. */
  hideSlot(slot: string, isHidden: boolean) {
    const found = this.#slots.find(({ data }) => data.name === slot);
    if (!found) return;
    found.isHidden = isHidden;
    this.#change();
  }

  /** For the frame: moves on to `time`. */
  advance(time: number) {
    const passed = time - this.#last;
    if (passed <= 0) return;
    this.#last = time;
    if (this.#hasAction && this.#move(passed * this.timeScale)) return;
    this.stop();
    this.#isCompleted = true;
    if (!this.#isLoop) this.dispatchEventWith(ARMATURE_END);
  }

  [textureGone]() {
    this.#used.clear();
    this.#empty();
    this.#change();
  }

  #empty() {
    for (const { sprite, glares = [] } of this.#slots) for (const each of [sprite, ...glares]) each.texture = PixiTexture.EMPTY;
  }

  protected override enteredStage() {
    super.enteredStage();
    this.#change();
  }

  protected override leftStage() {
    super.leftStage();
    for (const texture of this.#used) texture.removeUser(this);
    this.#used.clear();
  }

  override [naturalWidth]() {
    return this.#restingBox().width;
  }

  override [naturalHeight]() {
    return this.#restingBox().height;
  }

  override [covers](x: number, y: number) {
    const box = this.#restingBox();
    return x >= box.x && x < box.x + box.width && y >= box.y && y < box.y + box.height;
  }

  /** Brings the pictures to where their bones are. */
  override [paint](width: number, height: number) {
    this[own].stretch(width / (this[naturalWidth]() || width || 1), height / (this[naturalHeight]() || height || 1));
    this.#pose();
    if (this.#flash && !this.#glare) this.#makeGlare();
    if (this.#glare) this.#glare.visible = this.#flash > 0;
    for (const slot of this.#slots) {
      const picture = this.#pictureOf(slot);
      const texture = picture && this.#textureOf(picture);
      slot.sprite.texture = texture?.pixi ?? PixiTexture.EMPTY;
      if (picture && texture) {
        slot.sprite.alpha = valueAt(this.#keys.slots[slot.data.name]?.alpha, this.#time) ?? 1;
        slot.sprite.setFromMatrix(place.appendFrom(picture.place, this.#bones.get(slot.data.bone) ?? Matrix.IDENTITY));
      }
      if (this.#flash) this.#shine(slot);
    }
    screen.changed = true;
  }

  #makeGlare() {
    this.#glare = new View();
    this.#glare.blendMode = 'add';
    for (const slot of this.#slots) {
      slot.glares = Array.from({ length: GLARES }, () => new Sprite({ texture: PixiTexture.EMPTY, anchor: 0.5 }));
      this.#glare.addChild(...slot.glares);
    }
    this[own].view.addChild(this.#glare);
  }

  #shine({ sprite, glares }: Slot) {
    for (const glare of glares!) {
      glare.texture = sprite.texture;
      glare.position.copyFrom(sprite.position);
      glare.scale.copyFrom(sprite.scale);
      glare.skew.copyFrom(sprite.skew);
      glare.rotation = sprite.rotation;
      glare.alpha = sprite.alpha * this.#flash;
    }
  }

  /** Answers whether the action goes on. */
  #move(ms: number) {
    const length = this.#keys.ms;
    this.#time += ms;
    this.#change();
    if (this.#time < length - 1e-6) return true;
    this.#time = this.#isLoop && length ? this.#time % length : length;
    return this.#isLoop;
  }

  #change() {
    this.#isPosed = false;
    this[own].markLook();
  }

  #pose() {
    if (this.#isPosed) return;
    this.#isPosed = true;
    poseBones(this.#file, this.#keys, this.#time, this.#bones);
  }

  #pictureOf({ data, replacement, isHidden }: Slot) {
    if (isHidden) return undefined;
    const shown = lastKey(this.#keys.slots[data.name]?.shown, this.#time) ?? data.shown;
    const picture = data.displays[shown];
    return picture && (replacement ?? picture);
  }

  #textureOf({ name, skeleton: { atlas } }: Hung) {
    const picture = atlas?.picture(name);
    if (picture && !this.#used.has(atlas!.texture)) {
      this.#used.add(atlas!.texture);
      atlas!.texture.addUser(this);
    }
    return picture;
  }

  #restingBox(): Box {
    const { atlas } = this.#skeleton;
    if (!this.#resting || this.#resting.atlas !== atlas) this.#resting = { atlas, box: this.boxWithout() };
    return this.#resting.box;
  }

  /** Where the resting pose lies about its point, without the scale and, if wanted, without a slot such as the shadow. */
  boxWithout(slot?: string): Box {
    const bones = new Map(this.#file.bones.map(([name]) => [name, new Matrix()]));
    poseBones(this.#file, STILL, 0, bones);
    const xs: number[] = [];
    const ys: number[] = [];
    for (const { data } of this.#slots) {
      const picture = data.displays[data.shown];
      const texture = picture?.skeleton.atlas?.picture(picture.name);
      if (!picture || !texture || data.name === slot) continue;
      const place = new Matrix().appendFrom(picture.place, bones.get(data.bone) ?? Matrix.IDENTITY);
      for (const [x, y] of [[-1, -1], [1, -1], [-1, 1], [1, 1]] as const) {
        const corner = place.apply({ x: (x * texture.width) / 2, y: (y * texture.height) / 2 });
        xs.push(corner.x);
        ys.push(corner.y);
      }
    }
    if (!xs.length) return { x: 0, y: 0, width: 0, height: 0 };
    const [x, y] = [Math.min(...xs), Math.min(...ys)];
    return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
  }
}

/** Brings every bone's matrix to where the action has it at `time`. */
function poseBones(file: ArmatureFile, keys: ActionFile, time: number, bones: Map<string, Matrix>) {
  for (const bone of file.bones) {
    const moved = keys.bones[bone[0]];
    pose.x = valueAt(moved?.x, time) ?? bone[2];
    pose.y = valueAt(moved?.y, time) ?? bone[3];
    pose.rotation = valueAt(moved?.rotation, time) ?? bone[4];
    pose.scaleX = valueAt(moved?.scaleX, time) ?? bone[5];
    pose.scaleY = valueAt(moved?.scaleY, time) ?? bone[6];
    const matrix = placeOf(pose, bones.get(bone[0])!);
    const above = bones.get(bone[1]);
    if (above) matrix.prepend(above);
  }
}

/** The value between the keys around `time`. */
function valueAt(keys: Keys | undefined, time: number) {
  if (!keys?.length) return undefined;
  let next = 0;
  while (next < keys.length && keys[next][0] <= time) next++;
  if (next === 0) return keys[0][1];
  const from = keys[next - 1];
  if (next === keys.length) return from[1];
  const to = keys[next];
  return from[1] + ((to[1] - from[1]) * (time - from[0])) / (to[0] - from[0]);
}

/** The value of the last key that has come. */
function lastKey(keys: Keys | undefined, time: number) {
  if (!keys) return undefined;
  let last = keys.length - 1;
  while (last >= 0 && keys[last][0] > time + 1e-6) last--;
  return keys[last]?.[1];
}

frameSteps.skeletons = (time) => {
  for (const armature of playing) armature.advance(time);
};

onReset(() => playing.clear());
