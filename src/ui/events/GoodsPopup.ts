import { ListPopup } from '../popups/ListPopup.ts';
import { GoodsCell, shelves } from './GoodsCell.ts';

/** A pop-up with goods on shelves: what an event may bring. */
export abstract class GoodsPopup extends ListPopup {
  protected override get look() {
    return { render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true };
  }
}
