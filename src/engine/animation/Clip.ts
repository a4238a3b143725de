import { Container as View, Sprite, Texture as PixiTexture } from 'pixi.js';
import { EngineObject } from '../Dispatcher.ts';
import { DisplayObject } from '../display/DisplayObject.ts';
import { CLIP_END, CLIP_LOOP } from '../events.ts';
import { frameSteps } from './frameSteps.ts';
import { now } from '../loop.ts';
import { covers, naturalHeight, naturalWidth, own, paint, screen } from '../display/own.ts';
import { onReset } from '../reset.ts';
import { type Texture, textureGone, type TextureUser } from '../display/Texture.ts';

/** A frame animation, whose picture has the same name with "_png". The animation itself is called "ani". */
export interface ClipFile {
  /** Animations by their names. */
  mc: Record<string, {
    /** Frames a second. */
    rate: number;
    /** Of the pictures against what is shown, unless it is 1. */
    scale?: number;
    /** First and last frame, counted from 0 as they are played: a picture that holds for 3 counts as 3. */
    labels?: Record<string, [number, number]>;
    /** Name of the picture, place of its upper left corner, number of frames that it holds, degrees by which it is turned about its middle. */
    frames: [string, number, number, number, number?][];
  }>;
  /** Where each picture lies in the file: x, y, width, height. */
  res: Record<string, [number, number, number, number]>;
}

/** The picture that frames are cut from. */
export class SpriteSheet extends EngineObject {
  constructor(readonly texture: Texture) {
    super();
  }

  /** Frees the picture. */
  dispose() {
    this.texture.destroy();
  }
}

interface Frame {
  area: { x: number; y: number; width: number; height: number };
  x: number;
  y: number;
  turn: number;
}

/** One animation, shared by all clips that play it. Without a file it is empty. */
export class ClipData extends EngineObject {
  readonly rate: number;
  readonly scale: number;
  readonly frames: readonly Frame[];
  readonly #labels: Record<string, [number, number]>;

  /** Clips that play the data go on with a new sheet. */
  constructor(clip?: ClipFile['mc'][string], res: ClipFile['res'] = {}, public sheet?: SpriteSheet) {
    super();
    this.rate = clip?.rate ?? 24;
    this.scale = clip?.scale ?? 1;
    this.#labels = clip?.labels ?? {};
    this.frames = (clip?.frames ?? []).flatMap(([name, left, top, hold, turn = 0]) => {
      const [x, y, width, height] = res[name] ?? [0, 0, 0, 0];
      return Array<Frame>(Math.max(1, hold)).fill({ area: { x, y, width, height }, x: left, y: top, turn });
    });
  }

  /** First and last frame of a label, or of the whole. */
  range(label: string | undefined): [number, number] {
    const last = this.frames.length - 1;
    const [from, to] = (label !== undefined && this.#labels[label]) || [0, last];
    return [Math.max(0, Math.min(from, last)), Math.min(to, last)];
  }
}

/** Makes the animations of one clip file. */
export class ClipFactory extends EngineObject {
  /** Keeps what was made for the next who asks. */
  cacheOn = true;
  readonly #sheet: SpriteSheet | undefined;
  readonly #cache = new Map<string, ClipData>();

  constructor(private readonly json?: ClipFile, texture?: Texture) {
    super();
    this.#sheet = texture && new SpriteSheet(texture);
  }

  /** Whether both files are there; others may have freed the picture. */
  get isWhole() {
    return this.json !== undefined && this.#sheet?.texture.alive === true;
  }

  clipData(name: string): ClipData | undefined {
    const cached = this.#cache.get(name);
    if (cached) return cached;
    const clip = this.json?.mc[name];
    if (!clip) return undefined;
    const data = new ClipData(clip, this.json.res, this.#sheet);
    if (this.cacheOn) this.#cache.set(name, data);
    return data;
  }

  clearCache() {
    this.#cache.clear();
  }

  /** Frees the picture. */
  dispose() {
    this.clearCache();
    this.#sheet?.dispose();
  }
}

const playing = new Set<Clip>();
/** Frames that add up to a hair less than a whole one are a whole one. */
const ROUNDING = 1e-6;

/**
 * Plays a frame animation while it is on the stage. Each round ends with `CLIP_LOOP`, the last
 * counted one then with `CLIP_END`, which also comes when there is nothing to play: others wait for it.
 */
export class Clip extends DisplayObject implements TextureUser {
  /** Frames a second. */
  frameRate = 24;
  readonly #sprite = new Sprite(PixiTexture.EMPTY);
  #data: ClipData | undefined;
  /** What is shown now, and the picture that it is cut from. */
  #frame: Frame | undefined;
  #used: Texture | undefined;
  #label: string | undefined;
  #first = 0;
  #length = 0;
  /** Frames since the start of the round, with fraction. */
  #position = 0;
  #roundsLeft = 0;
  #last = 0;
  /** Changes with every start and stop, so that a step notices what its listeners did. */
  #run = 0;

  constructor(data?: ClipData) {
    const view = new View();
    super(view);
    view.addChild(this.#sprite);
    this.data = data;
  }

  get data() {
    return this.#data;
  }

  /** New data brings its own rate. A clip that is playing begins again with it. */
  set data(value: ClipData | undefined) {
    if (this.#data === value) return;
    this.#data = value;
    this.frameRate = value?.rate ?? 24;
    this[own].markSize();
    if (this.isPlaying) this.#start();
    else this.#rewind(undefined);
  }

  get isPlaying() {
    return this.#roundsLeft > 0;
  }

  /** Plays the whole clip from its start; below 0 times is without end. */
  play(times = 1) {
    this.#label = undefined;
    this.#roundsLeft = times < 0 ? Infinity : Math.max(1, times);
    this.#start();
  }

  /** Plays the frames of a label, or the whole clip if it has no such label. */
  playFrom(label: string, times = 1) {
    this.play(times);
    this.#rewind(label);
  }

  stop() {
    this.#roundsLeft = 0;
    this.#run++;
    playing.delete(this);
  }

  /** For the frame: moves on to `time`. */
  advance(time: number) {
    const passed = time - this.#last;
    if (passed <= 0) return;
    this.#last = time;
    const run = this.#run;
    this.#position += (passed * this.frameRate) / 1000;
    while (this.#position >= this.#length - ROUNDING) {
      // an endless clip that was held up does not catch up on its rounds
      const rounds = this.#roundsLeft === Infinity ? Math.floor((this.#position + ROUNDING) / (this.#length || Infinity)) : 1;
      this.#position -= rounds * this.#length;
      this.#endRound();
      if (run !== this.#run) return;
      if (this.#roundsLeft === Infinity) break;
    }
    this.#show();
  }

  [textureGone]() {
    this.#sprite.texture = PixiTexture.EMPTY;
    this.#used = undefined;
    screen.changed = true;
  }

  protected override enteredStage() {
    super.enteredStage();
    this.#last = now();
    if (this.isPlaying) playing.add(this);
    this.#show();
  }

  protected override leftStage() {
    super.leftStage();
    playing.delete(this);
    this.#show();
  }

  override [naturalWidth]() {
    const { left, right } = edges(this.#data);
    return right - left;
  }

  override [naturalHeight]() {
    const { top, bottom } = edges(this.#data);
    return bottom - top;
  }

  /** Most clips are drawn around their origin. */
  override [covers](x: number, y: number) {
    const { left, top, right, bottom } = edges(this.#data);
    return x >= left && x < right && y >= top && y < bottom;
  }

  override [paint](width: number, height: number) {
    this[own].stretch(width / (this[naturalWidth]() || width || 1), height / (this[naturalHeight]() || height || 1));
  }

  #start() {
    this.#last = now();
    this.#run++;
    this.#rewind(this.#label);
    if (this.stage) playing.add(this);
  }

  #rewind(label: string | undefined) {
    this.#label = label;
    const [first, last] = this.#data?.range(label) ?? [0, -1];
    this.#first = first;
    this.#length = last - first + 1;
    this.#position = 0;
    this.#show();
  }

  #endRound() {
    const run = this.#run;
    const isLast = this.#roundsLeft === 1;
    if (isLast) this.#position = this.#length - 1;
    if (this.#length) this.dispatchEventWith(CLIP_LOOP);
    if (run !== this.#run) return;
    this.#roundsLeft--;
    if (!isLast) return;
    this.stop();
    this.#show();
    this.dispatchEventWith(CLIP_END);
  }

  #show() {
    const texture = this.stage && this.#data?.sheet?.texture;
    const wasUsed = this.#used;
    this.#use(texture?.alive ? texture : undefined);
    const frame = this.#data?.frames[this.#first + Math.floor(this.#position + ROUNDING)];
    if (this.#frame === frame && this.#used === wasUsed) return;
    this.#frame = frame;
    this.#sprite.texture = frame && this.#used ? this.#used.area(frame.area).pixi : PixiTexture.EMPTY;
    if (frame) {
      const { area: { width, height }, x, y, turn } = frame;
      const size = 1 / this.#data!.scale;
      this.#sprite.scale.set(size);
      this.#sprite.pivot.set(width / 2, height / 2);
      this.#sprite.position.set(x + (width / 2) * size, y + (height / 2) * size);
      this.#sprite.angle = turn;
    }
    screen.changed = true;
  }

  #use(texture: Texture | undefined) {
    if (this.#used === texture) return;
    this.#used?.removeUser(this);
    texture?.addUser(this);
    this.#used = texture;
  }
}

/** The box that holds every frame. */
function edges(data: ClipData | undefined) {
  const { frames = [], scale = 1 } = data ?? {};
  if (!frames.length) return { left: 0, top: 0, right: 0, bottom: 0 };
  return {
    left: Math.min(...frames.map(({ x }) => x)),
    top: Math.min(...frames.map(({ y }) => y)),
    right: Math.max(...frames.map(({ x, area }) => x + area.width / scale)),
    bottom: Math.max(...frames.map(({ y, area }) => y + area.height / scale)),
  };
}

frameSteps.clips = (time) => {
  for (const clip of playing) clip.advance(time);
};

onReset(() => playing.clear());
