import { Rect } from '../../engine/components/Rect.ts';

/** A sunken field that texts and rows lie on. */
export class Field extends Rect {
  constructor(place: object) {
    super();
    Object.assign(this, { fillColor: 0x0e1820, fillAlpha: 0.7, corner: 10, ...place });
  }
}
