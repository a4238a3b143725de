import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stage } from '../../engine/display/Stage.ts';
import { hitTest } from '../../engine/display/touches.ts';
import { Click } from '../../framework/behaviors/Click.ts';

/** Between two points that are looked at. */
const STEP = 40;
/** What is higher is seen all the same, and takes taps beside and through the band: buildings, a battlefield. */
const GROUND = 150;
/** The same for rows and cards of lists. */
const TALL_ROW = 420;

/** The first of some heights at which a band over the screen covers nothing that can be tapped; else the first one. */
export function freeHeight(heights: readonly number[], { left, width, high }: { left: number; width: number; high: number }): number {
  const isFree = (top: number) => {
    for (let x = left; x <= left + width; x += STEP) {
      if ([top, top + high / 2, top + high].some((y) => isTappable(hitTest(stage, x, y)))) return false;
    }
    return true;
  };
  return heights.find(isFree) ?? heights[0];
}

function isTappable(hit: DisplayObject | undefined) {
  for (let part = hit; part; part = part.parent) {
    if (part.getComponent(Click) && part.height < GROUND) return true;
    if (part instanceof ListRow) return part.height < TALL_ROW;
  }
  return false;
}
