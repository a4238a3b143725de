/*
 * Feeds the general shop page with this event's goods. The base class asks for shopPage and
 * goods(), and both are answered from the shared view model, which also provides the time left.
 */
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { EventShopPage } from '../framework/EventShopPage.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';


export interface MatrixShopView extends Skins.MatrixShopViewSkin {}

/** What the badges from the map buy. */
@UIDef(['skins.MatrixShopViewSkin', 'skins.GoodsCellSkin'])
export class MatrixShopView extends EventShopPage {
  readonly #model = MatrixViewModel.getInst();

  protected override get shopPage() {
    return this.#model.showPageId;
  }

  protected override goods() {
    return this.#model.shopShowList;
  }

  /**
   * Kept apart from the goods, so that the countdown can be redrawn without listing them again.
   */
  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }
}
