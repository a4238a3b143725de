import { UIDef } from '../../framework/views/UIDef.ts';
import { EventShopPage } from '../framework/EventShopPage.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

export interface BuildGiftShopView extends Skins.BuildGiftShopViewSkin {}

/** What the machine's spare parts buy. */
@UIDef(['skins.BuildGiftShopViewSkin', 'skins.GoodsCellSkin'])
export class BuildGiftShopView extends EventShopPage {
  readonly #model = BuildGiftViewModel.getInst();

  protected override get shopPage() {
    return this.#model.getInitConfData?.s ?? 0;
  }

  protected override goods() {
    return this.#model.limShopDatas;
  }

  override open(): void {
    super.open();
    void this.#model.reqEnterShop();
  }
}
