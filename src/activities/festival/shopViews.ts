import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { DragonBoatShopModel, FestivaltShopModel } from './shops.ts';

const Text = { soldOut: 570, discount: 2098 } as const;
const CART = 20007;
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
    this.#list.setListData(this.model.shopShowList.map((good) => this.#cellOf(good)));
    this.costTxt.text = this.model.currencies
      .map((id) => `${ItemConfig.getData(id)?.name}：${BigNumUtils.format(user.bag.getCount(id))}`).join('    ');
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.model.remainCountdown * SECOND);
  }

  #cellOf(good: ListedGood): CommRowData {
    const { shop } = services;
    const page = this.model.showPageId;
    const { gid, c } = shop.parseGoods(good);
    const [[k, v]] = shop.getPrice(good);
    const isLocked = !shop.isConditionUnlock(good);
    const isSoldOut = shop.isGoodsSoldOut(good, page);
    return {
      title: ItemConfig.getData(gid)?.name ?? '', awards: [{ k: gid, v: c }], price: { k, v },
      text: i18n(shop.getLimitText(good.limittype) ?? 0, shop.getPurchaseRemain(good, page), good.limitnum),
      tag: good.discount ? i18n(Text.discount, good.discount) : undefined, condition: isLocked ? shop.parseCondition(good) : undefined,
      state: isSoldOut ? RewardState.NOGOODS : RewardState.NOTATTAIN,
      onTap: () => {
        shop.setExcludPropRed(page, good);
        if (isLocked) ToastUtils.showTipsDownToUp(shop.parseCondition(good));
        else if (isSoldOut) ToastUtils.show(Text.soldOut);
        else void route(CART, { item: good, pageId: page });
      },
    };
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
