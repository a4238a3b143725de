import { Bitmap } from '../engine/Bitmap.ts';
import type { DisplayObject } from '../engine/DisplayObject.ts';
import { resources } from '../engine/resources.ts';
import { UiImage } from '../engine/UiImage.ts';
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
    object?.removeSelf();
  }
}
