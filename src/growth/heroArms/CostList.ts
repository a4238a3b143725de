/*
 * Shows the costs of a step as a row of items, each marked by whether the player has enough of it.
 * The list is built once, and `show` only gives it new data.
 */
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { HeroPropItemRenderer } from '../../ui/hero/HeroPropItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';

const ITEM = { width: 110, gap: 8 };

/** What a step costs, item by item, in the middle of the page. */
export class CostList {
  readonly #list: ListBind<HeroPropItemRenderer>;

  constructor(private readonly group: Group) {
    this.#list = group.addComponent(ListBind).initialize({
      render: HeroPropItemRenderer, renderSkin: 'skins.HeroPropItemRendererSkin', layout: new HorizontalLayout({ gap: ITEM.gap }),
    });
  }

  show(costs: readonly KeyValue[]): void {
    // The gap after the last item is taken off again: three items take 3 * 118 - 8 = 346.
    this.group.width = costs.length * (ITEM.width + ITEM.gap) - ITEM.gap;
    this.#list.setListData(costs.map((item) => ({ item, isEnough: ItemUtils.isEnough(item.k, item.v) })));
  }
}
