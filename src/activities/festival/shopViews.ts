import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import { EventShopPage } from '../framework/EventShopPage.ts';
import { untilEnd } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { DragonBoatShopModel, FestivaltShopModel } from './shops.ts';

interface FestivalShopView extends Skins.FestivaltShopViewSkin {}

abstract class FestivalShopView extends EventShopPage {
  protected abstract readonly model: FestivaltShopModel | DragonBoatShopModel;

  protected override get shopPage() {
    return this.model.showPageId;
  }

  protected override goods() {
    return this.model.shopShowList;
  }

  protected override cellOf(good: ListedGood) {
    return untilEnd(this.model, super.cellOf(good));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.model);
  }
}

/** The shop of the holidays. */
@UIDef(['skins.FestivaltShopViewSkin', 'skins.GoodsCellSkin'])
export class FestivaltShopView extends FestivalShopView {
  protected override readonly model = user.activity.models[10045];

  @observer protected drawBanner(): void {
    this.page.showScene(this.model.data?.actTemp?.bn);
  }
}

/** The shop of the boat race. */
@UIDef(['skins.DragonBoatShopViewSkin', 'skins.GoodsCellSkin'])
export class DragonBoatShopView extends FestivalShopView {
  protected override readonly model = user.activity.models[10060];
}
