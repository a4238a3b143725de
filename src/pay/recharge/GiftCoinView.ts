import { page } from '../../boot/HostPage.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RechargeConfig } from './RechargeConfig.ts';

const GIFT_COIN = 21;
const COINS = 863;
/** One channel doesn't sell the largest ones. */
const LEFT_OUT = 3;

export interface GiftCoinView extends Skins.GiftCoinSkin {}

/** Gift coins for money. */
@UIDef('skins.GiftCoinSkin', Layer.UI_Main_Top)
export class GiftCoinView extends UIView {
  #list!: ListBind<GiftCoinItem>;

  protected override init(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: GiftCoinItem, layout: new TileLayout({ columns: 2, gapH: 12, gapV: 12 }),
    });
  }

  @observer protected updateList(): void {
    const rows = TableReader.rows('giftcoin_recharge');
    this.#list.setListData(page._gameCfg_?.vandoria ? rows.slice(0, -LEFT_OUT) : rows);
  }
}

interface GiftCoinItem extends Skins.GiftCoinItemSkin {}

class GiftCoinItem extends ListRow<{ pid: number }> {
  constructor() {
    super();
    this.skinName = 'skins.GiftCoinItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addComponent(Click).trigger = () => services.recharge.rechargeReqId(this.data.pid);
  }

  protected override dataChanged(): void {
    const price = RechargeConfig.getRechargeByid(this.data.pid)?.price ?? 0;
    this.grpIcon.showAwards([{ k: GIFT_COIN, v: price }]);
    this.lbPrice.text = i18n(COINS, price);
    this.imgPile.source = `cz_img_lj${this.itemIndex + 1}_png`;
    this.buyBtn.showPrice({ money: price });
  }
}
