/*
 * Makes bitmaps and UI images from the resource kept under a key, and takes display objects off
 * their parent.
 */
import { Bitmap } from '../engine/display/Bitmap.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { resources } from '../engine/resources/resources.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { BaseClass } from './BaseClass.ts';

export class DisplayUtils extends BaseClass {
  /** Shows nothing when the picture isn't loaded. */
  createBitmap(key: string) {
    return new Bitmap(resources.get(key));
  }

  createUiImage(key: string) {
    return new UiImage(resources.get(key));
  }

  removeFromParent(object: DisplayObject | undefined) {
    // An absent object is accepted, so callers needn't check first.
    object?.removeSelf();
  }
}
