/*
 * Remembers one slot and its picture, loads the picture's skeleton if it isn't there, and puts the
 * picture on an armature. Await loadReplaceData first, then call replaceDisplay for each new
 * armature.
 */
import type { Armature } from '../../engine/animation/Armature.ts';
import { type SlotPicture, skeletons } from '../../engine/animation/skeletons.ts';
import { loadBones } from './skeletonUses.ts';

/** Lets a slot show a picture of another skeleton: another weapon in the same hand. */
export class ReplaceSlotSupport {
  isSlotDataLoaded = false;
  #slot: string | undefined;
  #source: SlotPicture | undefined;

  async loadReplaceData(slot: string, source: SlotPicture) {
    this.#slot = slot;
    this.#source = source;
    this.isSlotDataLoaded = false;
    const { skeletonName } = source;
    // After destory or a newer request #source is another, so loadBones throws and the flag isn't
    // set for the old one.
    if (!skeletons.has(skeletonName)) await loadBones(skeletonName, () => this.#source === source);
    this.isSlotDataLoaded = true;
  }

  replaceDisplay(display: Armature) {
    if (this.#slot && this.#source) skeletons.replaceSlot(display, this.#slot, this.#source);
  }

  destory() {
    this.#slot = this.#source = undefined;
    this.isSlotDataLoaded = false;
  }
}
