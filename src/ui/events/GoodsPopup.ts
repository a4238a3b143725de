import { ListPopup } from '../popups/ListPopup.ts';
import { GoodsCell, shelves } from './GoodsCell.ts';

/** Nobody buys here, and three lie in a row of 664. */
const SIZE = { width: 216, height: 188 };

class ShownGoods extends GoodsCell {
  constructor() {
    super();
    Object.assign(this, SIZE);
  }
}

/** A pop-up with goods on shelves: what an event may bring. */
export abstract class GoodsPopup extends ListPopup {
  protected override get look() {
    return { render: ShownGoods, layout: shelves(), tileDist: 1, arrowShow: true };
  }
}
