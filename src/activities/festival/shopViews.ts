import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { currencyLine, shopCell } from '../framework/shopCell.ts';
import type { DragonBoatShopModel, FestivaltShopModel } from './shops.ts';

const SECOND = 1000;

interface FestivalShopView extends Skins.FestivaltShopViewSkin {}

abstract class FestivalShopView extends Fragment {
  protected abstract readonly model: FestivaltShopModel | DragonBoatShopModel;
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  @observer protected drawGoods(): void {
    void user.shop.observer;
    void user.bag.observer;
    this.#list.setListData(this.model.shopShowList.map((good) => shopCell(good)));
    this.costTxt.text = currencyLine(this.model.currencies);
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.model.remainCountdown * SECOND);
  }
}

/** The shop of the holidays. */
@UIDef(['skins.FestivaltShopViewSkin', 'skins.GoodsCellSkin'])
export class FestivaltShopView extends FestivalShopView {
  protected override readonly model = user.activity.models[10045];
}

/** The shop of the boat race. */
@UIDef(['skins.DragonBoatShopViewSkin', 'skins.GoodsCellSkin'])
export class DragonBoatShopView extends FestivalShopView {
  protected override readonly model = user.activity.models[10060];
}
