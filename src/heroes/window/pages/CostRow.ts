import type { Group } from '../../../engine/components/Group.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { HeroPropItemRenderer } from '../../../ui/hero/HeroPropItemRenderer.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';

/** The effects of a step start from icons that stand so far apart. */
const APART = 105;
const ICON = 110;

/** Boxes that hold what is missing count too. */
export const canPay = (costs: readonly KeyValue[]): boolean => costs.every(({ k, v }) => ItemUtils.isEnoughPlusBox(k, v));

/** What the next step costs, as icons. */
export class CostRow {
  readonly #list: ListBind<HeroPropItemRenderer>;

  constructor(group: Group) {
    this.#list = group.addComponent(ListBind).initialize({
      render: HeroPropItemRenderer, renderSkin: 'skins.HeroPropItemRendererSkin',
      layout: new HorizontalLayout({ gap: APART - ICON }), arrowShow: false,
    });
    this.#list.itemList.setNoScoller();
  }

  get count(): number {
    return this.#list.itemList.listData.length;
  }

  show(costs: readonly KeyValue[]): void {
    this.#list.setListData(costs.map((item) => ({ item, isEnough: ItemUtils.isEnough(item.k, item.v) })));
  }
}
