import { services } from '../../core/services.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

/** Names the shop that it shows; all else is the general shop's. */
class FestivalShopBase extends ActModelBase<{ vo: { s: number } }> {
  get showPageId(): number {
    return Number(ShopConfig.getShopDatas(this.data?.vo.s ?? 0)?.belongpage ?? 0);
  }

  get shopShowList() {
    const page = ShopConfig.getPage(this.showPageId);
    const { shop } = services;
    return page ? shop.getShopItems(page).sort((a, b) => shop.setExchangSort(a) - shop.setExchangSort(b)) : [];
  }
}

export class FestivaltShopModel extends FestivalShopBase {}
export class DragonBoatShopModel extends FestivalShopBase {}

export const FestivaltShopConf = activityConf(10045, FestivaltShopModel, 'FestivaltShopView');
export const DragonBoatShopConf = activityConf(10060, DragonBoatShopModel, 'DragonBoatShopView');
