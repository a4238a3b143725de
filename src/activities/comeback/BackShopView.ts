import { UIDef } from '../../framework/views/UIDef.ts';
import { EventShopPage } from '../framework/EventShopPage.ts';
import { BackConfig } from './BackConfig.ts';
import { BackViewModel } from './BackViewModel.ts';

const NOT_ACTIVE = 141;

export interface BackShopView extends Skins.BackShopViewSkin {}

/** Sells to returning players who stay. */
@UIDef(['skins.BackShopViewSkin', 'skins.GoodsCellSkin'])
export class BackShopView extends EventShopPage {
  readonly #model = BackViewModel.getInst();

  protected override get shopPage() {
    return BackConfig.showPageId;
  }

  protected override goods() {
    return this.#model.shopShowList;
  }

  protected override refusal(): number | undefined {
    return this.#model.isActiveOldAct ? undefined : NOT_ACTIVE;
  }
}
