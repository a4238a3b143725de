import { TileLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../../framework/widgets/CostLabItemRenderer.ts';
import { ShopItemView } from '../../../inventory/shop/ShopItemView.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidAreaConfig } from '../ForbidAreaConfig.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { showHeld } from './ForbidTrainView.ts';

export interface ForbidExchangeView extends Skins.ForbidExchangeSkin {}

/** What the area's medals buy. */
@UIDef(['skins.ForbidExchangeSkin', 'skins.ShopItemSkin'])
export class ForbidExchangeView extends Fragment {
  #list!: ListBind<ShopItemView>;

  override onCreateView(): void {
    this.#list = this.grpExchange.addComponent(ListBind)
      .initialize({ render: ShopItemView, tileDist: 1, arrowShow: true, layout: new TileLayout({ columns: 4, gapH: 16, gapV: 12, paddingTop: 6 }) });
    super.onCreateView();
  }

  @observer protected drawBelongings(): void {
    this.grpCost.removeChildren();
    for (const id of ForbidAreaConfig.getExchangeShow().split(';')) showHeld(this.grpCost.addChild(new CostLabItemRenderer()), Number(id));
  }

  @observer protected drawGoods(): void {
    this.#list.setListData(ForbidAreaViewModel.getInst().exchangDatas);
  }
}
