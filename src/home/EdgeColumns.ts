import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { TileLayout } from '../engine/layout/layouts.ts';

/** Columns from the right edge on: the first one is the outermost. */
export class EdgeColumns extends TileLayout {
  protected override putElement(element: DisplayObject, x: number, y: number) {
    return super.putElement(element, this.target!.width - x - element.width * element.scaleX, y);
  }
}
