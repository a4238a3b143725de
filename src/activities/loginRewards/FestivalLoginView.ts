/*
 * Lays out the days of the festival login at fixed places and fills them from the view model. The
 * items are made once with the view and are then only shown, hidden or given new data, while the
 * time left is drawn by an observer of its own.
 */
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { FestivalLoginItem } from './FestivalLoginItem.ts';
import { FestivalLoginViewModel } from './FestivalLoginViewModel.ts';

/**
 * The order is that of the rows: the first four places form the upper line, the last three the
 * lower one.
 */
const PLACES = [
  { x: 30, y: 13 }, { x: 178, y: 29 }, { x: 328, y: 34 }, { x: 477, y: 28 }, { x: 119, y: 279 }, { x: 288, y: 280 }, { x: 457, y: 268 },
];

export interface FestivalLoginView extends Skins.FestivalLoginViewSkin {}

/** Seven days of a festival, hung up like flags. */
@UIDef(['skins.FestivalLoginViewSkin', 'skins.FestivalLoginItemSkin'])
export class FestivalLoginView extends Fragment {
  readonly #items = PLACES.map((place) => Object.assign(new FestivalLoginItem(), place));

  override onCreateView(): void {
    super.onCreateView();
    for (const item of this.#items) this.grp.addChild(item);
  }

  @observer protected changeTabActList(): void {
    const rows = FestivalLoginViewModel.getInst().Reward;
    // a short festival leaves places empty
    for (const [index, item] of this.#items.entries()) {
      // With five rows the items 0 to 4 are filled, and 5 and 6 are hidden without touching their
      // data.
      item.visible = index < rows.length;
      if (item.visible) item.data = rows[index];
    }
  }

  @observer protected updateView(): void {
    showTimeLeft(this.page, FestivalLoginViewModel.getInst().model);
  }
}
