import { Clip } from '../../engine/animation/Clip.ts';
import { CLIP_END, ENTER_STAGE } from '../../engine/events.ts';
import { onReset } from '../../engine/reset.ts';
import { MovieClipDataFactory } from '../../framework/animation/MovieClipDataFactory.ts';
import { Pool } from '../../framework/data/Pool.ts';
import { MCDataCaches, type McFiles } from './MCDataCaches.ts';

const POOL_SIZE = 20;
/** Every clip shows its animation under this label. */
const ACTION = 'act';

/**
 * Plays one frame animation: take one with `obtain`, put its `movieClip` where it should show, give
 * it back with `release`. A counted play gives itself back at its end.
 */
export class MCComponent {
  static #pool = new Pool<MCComponent>(POOL_SIZE);

  static {
    onReset(() => {
      MCComponent.#pool = new Pool(POOL_SIZE);
    });
  }

  readonly display = new Clip();
  /** Below 0: until it is released. */
  playTimes: number;
  /** Speed, taken when the animation begins. */
  timeScale = 1;
  mcDataReady = false;
  #filename: string | undefined;
  /** The clip that was asked for, to be given back. */
  #taken: string | undefined;
  #isReleased = false;
  #isCompleted = false;

  constructor(filename?: string, playTimes = 1) {
    this.playTimes = playTimes;
    this.display.visible = false;
    this.source = filename;
  }

  static obtain(filename?: string, playTimes = 1): MCComponent {
    const player = MCComponent.#pool.get();
    if (!player) return new MCComponent(filename, playTimes);
    player.source = filename;
    player.playTimes = playTimes;
    return player;
  }

  static release(player: MCComponent | undefined): void {
    if (!player || player.#isReleased) return;
    player.release();
    MCComponent.#pool.put(player);
  }

  get movieClip(): Clip {
    return this.display;
  }

  get isCompleted(): boolean {
    return this.#isCompleted;
  }

  /** Name of the clip. It is loaded when the display has a place to show. */
  set source(filename: string | undefined) {
    if (!filename) return;
    this.#giveBack();
    this.#isCompleted = this.#isReleased = this.mcDataReady = false;
    this.#filename = filename;
    this.display.visible = false;
    this.display.remove(ENTER_STAGE, this.#load, this);
    if (this.display.parent) void this.#load();
    else this.display.once(ENTER_STAGE, this.#load, this);
  }

  release(): void {
    if (this.#isReleased) return;
    this.#isReleased = true;
    const { display } = this;
    display.stop();
    display.remove(CLIP_END, this.#end, this);
    display.remove(ENTER_STAGE, this.#load, this);
    display.removeSelf();
    Object.assign(display, {
      x: 0, y: 0, rotation: 0, width: undefined, height: undefined, scaleX: 1, scaleY: 1,
      anchorOffsetX: 0, anchorOffsetY: 0, alpha: 1, visible: false, blendMode: 'normal',
    });
    this.mcDataReady = false;
    this.timeScale = this.playTimes = 1;
    this.#giveBack();
    this.#filename = undefined;
  }

  async #load() {
    const filename = (this.#taken = this.#filename!);
    const files = await MCDataCaches.getMCData(filename);
    // late, for a clip that is not wanted any more
    if (this.#isReleased || filename !== this.#filename || this.mcDataReady) return;
    this.#play(files);
  }

  #giveBack() {
    if (this.#taken) MCDataCaches.release(this.#taken);
    this.#taken = undefined;
  }

  /** Without files an empty clip plays, so that who waits for its end doesn't wait for ever. */
  #play(files: McFiles | undefined) {
    const { display } = this;
    display.data = files
      && MovieClipDataFactory.getInstance().generateMovieClipData(files.filename, files.mcTexture, files.mcData);
    this.mcDataReady = true;
    display.frameRate *= this.timeScale;
    display.visible = true;
    display.remove(CLIP_END, this.#end, this);
    if (this.playTimes >= 0) display.once(CLIP_END, this.#end, this);
    display.playFrom(ACTION, this.playTimes);
  }

  #end() {
    this.release();
    this.#isCompleted = true;
  }
}
