import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import type { Group } from '../../engine/components/Group.ts';
import { observer } from '../../engine/state.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { shopCell } from './shopCell.ts';

const COLOUR = 0xe3d8bc;
const SIZE = 22;

/** The usual shop of an event: goods of the general one on shelves in its `itemGrp`, and in `costGrp` what the player can pay with. */
export abstract class EventShopPage extends Fragment {
  declare itemGrp: Group;
  declare costGrp: Group;
  #list!: ListBind<GoodsCell>;

  /** A row of "shop_page", and what it sells in its order: whatever they read is followed. */
  protected abstract readonly shopPage: number;
  protected abstract goods(): readonly ListedGood[];

  /** Overridable: a good on its shelf. */
  protected cellOf(good: ListedGood): CommRowData {
    return shopCell(good, () => this.refusal());
  }

  /** Overridable: the id of a text that says why nothing can be bought now. */
  protected refusal(): number | undefined {
    return undefined;
  }

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawGoods(): void {
    this.#list.setListData(this.goods().map((good) => this.cellOf(good)));
  }

  @observer protected drawCurrencies(): void {
    this.costGrp.removeChildren();
    const { resource = '' } = ShopConfig.getPage(this.shopPage) ?? {};
    for (const id of resource.split(',').filter(Boolean)) {
      const line = this.costGrp.addChild(new CostLabItemRenderer());
      const { name = '', icon = '' } = ItemConfig.getData(Number(id)) ?? {};
      line.setDes(name, SIZE, COLOUR);
      line.icon = icon;
      line.setContent(BigNumUtils.format(user.bag.getCount(id)), SIZE, COLOUR);
    }
  }
}
