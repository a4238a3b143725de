import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { renew } from '../engine/display/taps.ts';
import { TileLayout } from '../engine/layout/layouts.ts';

/** Rows of entrances. A new one pushes the others along: who was about to tap its neighbour hasn't chosen it. */
export class EntranceTiles extends TileLayout {
  protected override putElement(element: DisplayObject, x: number, y: number) {
    const before = { x: element.x, y: element.y };
    const room = super.putElement(element, x, y);
    if (element.x !== before.x || element.y !== before.y) renew(element);
    return room;
  }
}

/** Columns from the right edge on: the first one is the outermost. */
export class EdgeColumns extends EntranceTiles {
  protected override putElement(element: DisplayObject, x: number, y: number) {
    return super.putElement(element, this.target!.width - x - element.width * element.scaleX, y);
  }
}
