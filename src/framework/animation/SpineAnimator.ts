import { EventMgr } from '../../boot/EventMgr.ts';
import { Container } from '../../engine/display/Container.ts';
import { ARMATURE_END } from '../../engine/events.ts';
import { onReset } from '../../engine/reset.ts';
import type { Armature } from '../../engine/animation/Armature.ts';
import { type SlotPicture, skeletons } from '../../engine/animation/skeletons.ts';
import { ReplaceSlotSupport } from './ReplaceSlotSupport.ts';
import { skeletonUses } from './skeletonUses.ts';

const NOTHING = -1;
const LOADING = 0;
const LOADED = 1;
const BACKGROUND = 'battle.background';
let lastId = 1;

/** Shows a skeleton, also a changing one. Until it is loaded, what it is told is remembered. */
export class SpineAnimator extends Container {
  static readonly ADDED_ARMATURE = 'added_armature';
  static readonly REMOVE_ARMATURE = 'remove_armature';

  display: Armature | undefined;
  action = 'idle';
  loop = true;
  events: (() => void)[] = [];
  suid = 0;
  _load = NOTHING;
  _isBackground = false;
  slotSupport: ReplaceSlotSupport | undefined;
  #scale = 1;
  #hiddenSlot = '';
  #timeScale = 1;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  get isPlaying() {
    return this.display?.isPlaying === true;
  }

  get isCompleted() {
    return this.display?.isCompleted === true;
  }

  get isloaded() {
    return this._load === LOADED;
  }

  /** Counts from the next `play` on. */
  get timeScale() {
    return this.#timeScale;
  }

  set timeScale(value: number) {
    this.#timeScale = value;
  }

  setLoading() {
    this._load = LOADING;
  }

  play(action: string, loop = false) {
    this.action = action;
    this.loop = loop;
    if (!this.isloaded || !this.display) return;
    try {
      this.display.timeScale = this.#timeScale;
      this.display.play(action, loop);
    } catch (error) {
      console.warn(`${this.name}骨骼数据已经被销毁`, error);
    }
  }

  stop() {
    this.display?.stop();
  }

  /** Plays the action again from its start. */
  resume() {
    this.play(this.action, this.loop);
  }

  reset() {
    this.resume();
  }

  /** Runs at every end of an animation, until `clear`. */
  after(callback: () => void) {
    this.events.push(callback);
  }

  clear() {
    this.events = [];
  }

  setScale(scale: number) {
    this.#scale = scale;
    if (this.display) this.display.scaleX = this.display.scaleY = scale;
  }

  getScale() {
    return this.#scale;
  }

  init(display: Armature) {
    this.clearSpine();
    this.display = display;
    this._load = LOADED;
    this._isBackground = false;
    display.touchEnabled = false;
    display.on(ARMATURE_END, this.#onEnd, this);
    this.setScale(this.#scale);
    this.addChild(display);
    this.play(this.action, this.loop);
    EventMgr.inst.on(BACKGROUND, this.onBackground, this);
    this.suid = ++lastId;
    if (this.#hiddenSlot) display.hideSlot(this.#hiddenSlot, true);
    skeletonUses.added(display.name, this.suid);
    this.dispatchEventWith(SpineAnimator.ADDED_ARMATURE);
    this.#replaceSlot();
  }

  clearSpine() {
    const { display } = this;
    if (!display) return;
    display.scaleX = display.scaleY = 1;
    display.stop();
    display.remove(ARMATURE_END, this.#onEnd, this);
    display.dispose();
    // the animator may bear the name of its next skeleton already
    skeletonUses.removed(display.name, this.suid);
    this.removeChild(display);
    this.display = undefined;
    this.dispatchEventWith(SpineAnimator.REMOVE_ARMATURE);
  }

  /** The picture stays in the slot when the skeleton changes. */
  async replaceSlot(slot: string, source: SlotPicture) {
    this.slotSupport?.destory();
    const support = (this.slotSupport = new ReplaceSlotSupport());
    try {
      await support.loadReplaceData(slot, source);
      if (support === this.slotSupport) this.#replaceSlot();
    } catch (error) {
      if ((error as Error).message !== 'destoryed') console.error(error);
    }
  }

  /** One slot that shows nothing, also when the skeleton is still on its way; none with "". */
  hideSlot(slot: string) {
    if (this.#hiddenSlot) this.display?.hideSlot(this.#hiddenSlot, false);
    this.#hiddenSlot = slot;
    if (slot) this.display?.hideSlot(slot, true);
  }

  /** Empties it, for another use or for good. */
  destroy() {
    this.clear();
    this.#hiddenSlot = '';
    EventMgr.inst.remove(BACKGROUND, this.onBackground, this);
    this.clearSpine();
    this.slotSupport?.destory();
    this.slotSupport = undefined;
    this.suid = 0;
    this._load = NOTHING;
    this.name = '';
    this.#timeScale = 1;
  }

  /** Out of sight it stands still. */
  onBackground({ data }: { data?: unknown }) {
    if (!data) this.onForeground();
    else if (this.display) {
      skeletons.clock.remove(this.display);
      this._isBackground = true;
    }
  }

  /** Who shows anew is seen, also while the idle battle isn't. */
  protected override enteredStage() {
    super.enteredStage();
    this.onForeground();
  }

  onForeground() {
    if (this._isBackground && this.display) skeletons.clock.add(this.display);
    this._isBackground = false;
  }

  #replaceSlot() {
    if (this.display && this.slotSupport?.isSlotDataLoaded) this.slotSupport.replaceDisplay(this.display);
  }

  #onEnd() {
    for (const callback of [...this.events]) callback();
  }
}

onReset(() => {
  lastId = 1;
});
