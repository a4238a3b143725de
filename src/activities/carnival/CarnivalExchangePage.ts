import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { offerRow } from '../framework/rows.ts';
import { CarnivalFragment } from './CarnivalFragment.ts';
import type { CarnivalViewModel } from './CarnivalViewModel.ts';

export interface CarnivalExchangePage extends Skins.SevenExchangeSubViewSkin {}

/** What the carnival's own currency buys. */
@UIDef(['skins.SevenExchangeSubViewSkin', 'skins.GoodsCellSkin'])
export abstract class CarnivalExchangePage extends CarnivalFragment {
  #list!: ListBind<GoodsCell>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawCurrency(): void {
    const { exchangeShow = 0 } = this.model.config ?? {};
    const { icon, name } = ItemConfig.getData(exchangeShow) ?? {};
    Object.assign(this.page.foot, { icon, words: name, value: BigNumUtils.format(user.bag.getCount(exchangeShow)) });
  }

  @observer protected drawGoods(): void {
    this.#list.setListData(this.model.exchangeDatas.map((row) => this.#cellOf(row)));
  }

  #cellOf({ id, ei, cost, en, exCount }: CarnivalViewModel['exchangeDatas'][number]): CommRowData {
    const model = this.model.getModel();
    const exchange = () => CommonUtils.showCommonExchangView({ ei, cost, remaC: en - exCount, okCallBack: (count) => model.reqExchange(id, count) });
    return { title: ItemConfig.getData(ei.k)?.name ?? '', awards: [ei], ...offerRow(model, { cost, had: exCount, limit: en, claim: exchange }) };
  }
}
