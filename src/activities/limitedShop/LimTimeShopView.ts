/*
 * Shows the shop's goods as cells in a list and leads a tap to the purchase dialog. The rows are
 * built from the view model's `shopDatas`; a purchase goes through the model, which replaces that
 * list, and the observer draws it again. Creating the view also marks the shop as looked at.
 */
import { htmlParser, i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { untilEnd } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { Goods } from './LimTimeShopModel.ts';
import { LimitKind, LimtimeShopViewModel } from './LimtimeShopViewModel.ts';

const Text = { soldOut: 570, event: 2095, day: 2096, discount: 2098 } as const;
const COLOUR = { some: '#E3D7BB', none: ColorUtils.hex2htm(ColorUtils._cc.lack) };
const BUY_ITEM = 20020;

export interface LimTimeShopView extends Skins.LimTimeShopSkin {}

/** Shelves with goods of which there are few. */
@UIDef(['skins.LimTimeShopSkin', 'skins.GoodsCellSkin'])
export class LimTimeShopView extends Fragment {
  readonly #model = LimtimeShopViewModel.getInst();
  #list!: ListBind<GoodsCell>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
    // Puts out the shop's red dot, which only says that the player hasn't been here yet.
    this.#model.setReddotNum();
  }

  @observer protected drawGoods(): void {
    this.#list.setListData(this.#model.shopDatas.map(({ confData, remaBuyN }) => {
      // `ln` is the limit and `remaBuyN` what is left of it: with a limit of 5 and 2 bought, the
      // line tells of 3 and 5 in the colour for `some`. At 0 the colour and the state change to
      // sold out. A missing `dc` becomes 0 and gives no tag.
      const { lt, ln, i, p, dc = 0 } = confData;
      return untilEnd(this.#model, {
        title: ItemConfig.getData(i.k)?.name ?? '', awards: [i], tag: dc > 0 ? i18n(Text.discount, dc) : undefined,
        flow: htmlParser(i18n(lt === LimitKind.day ? Text.day : Text.event, remaBuyN > 0 ? COLOUR.some : COLOUR.none, remaBuyN, ln)),
        state: remaBuyN > 0 ? RewardState.NOTATTAIN : RewardState.NOGOODS, price: p,
        // The handler keeps the number left at the time of drawing; a new list brings new handlers
        // with the new number.
        onTap: () => this.#buy(confData, remaBuyN),
      });
    }));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  #buy({ idx, i, p }: Goods, left: number): void {
    // Cells that are sold out can still be tapped, and answer with a message instead of the
    // dialog.
    if (left <= 0) {
      ToastUtils.show(Text.soldOut);
      return;
    }
    // `maxCount` is the true remainder, while the text in `limDes` may tell of a smaller number,
    // since getMamRemabuyNum() caps it at `bn`.
    route(BUY_ITEM, {
      itemId: i.k, onceBuyNum: i.v, costId: p.k, price: p.v, maxCount: left, limDes: this.#model.getMamRemabuyNum(idx)[1],
      // The whole price is checked before anything is sent: 3 pieces at 20 need 60. If the check
      // fails, the callback returns undefined and no request goes out.
      buyCallFunc: (count: number) => (
        CommonUtils.computedGoods(p.k, count * Number(p.v)) ? this.#model.getModel().reqBuyShop(idx, count) : undefined),
    });
  }
}
