import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CombineShopViewModel } from './CombineShopViewModel.ts';

const DISCOUNT = 2098;

export interface CombineShopRewardView extends Skins.CombineShopRewardViewSkin {}

/** All that the shop may offer. */
@UIDef(['skins.CombineShopRewardViewSkin', 'skins.GoodsCellSkin'], 'UI_Popup_Top')
export class CombineShopRewardView extends PopupView {
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    this.#list.setListData(CombineShopViewModel.getInst().rewardShowList.map((good) => {
      const { gid, c } = services.shop.parseGoods(good);
      return {
        title: ItemConfig.getData(gid)?.name ?? '', awards: [{ k: gid, v: c }], state: RewardState.NOTATTAIN,
        tag: good.discount ? i18n(DISCOUNT, good.discount) : undefined,
      };
    }));
  }
}
