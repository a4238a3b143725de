import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { App } from '../../framework/App.ts';
import { EdgeColumns } from '../EdgeColumns.ts';

/** The second column stands at the left edge, and more begin at the foot of the first, beside the fort: so the buildings stay free. */
export class BothEdges extends EdgeColumns {
  protected override putElement(element: DisplayObject, x: number, y: number) {
    const across = element.width + this.gapH;
    const column = Math.floor(x / across);
    if (column === 0) return super.putElement(element, x, y);
    if (column === 1) return super.putElement(element, App.StageUtils.getWidth() - across, y);
    return super.putElement(element, x - across, this.target!.height - y - element.height);
  }
}
