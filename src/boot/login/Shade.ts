import { Rect } from '../../engine/components/Rect.ts';

const DARKNESS = 0.5;

/** Darkens what lies below, over the whole parent. */
export class Shade extends Rect {
  constructor() {
    super();
    Object.assign(this, { fillColor: 0, fillAlpha: DARKNESS, left: 0, right: 0, top: 0, bottom: 0 });
  }
}
