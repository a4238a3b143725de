import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const Text = { soldOut: 570, discount: 2098 } as const;
const CART = 20007;

/** A good of the general shop on an event's shelf. `refusal` is a text's id: why nothing can be bought now. */
export function shopCell(good: ListedGood, refusal?: () => number | undefined): CommRowData {
  const { shop } = services;
  const { id, pageId } = good;
  const { gid, c } = shop.parseGoods(good);
  const [[k, v]] = shop.getPrice(good);
  const isLocked = !shop.isConditionUnlock(good);
  const isSoldOut = shop.isGoodsSoldOut(good, pageId);
  const { name = '' } = ItemConfig.getData(gid) ?? {};
  return {
    id, title: name, awards: [{ k: gid, v: c }], price: { k, v },
    text: i18n(shop.getLimitText(good.limittype) ?? 0, shop.getPurchaseRemain(good, pageId), good.limitnum),
    tag: good.discount ? i18n(Text.discount, good.discount) : undefined, condition: isLocked ? shop.parseCondition(good) : undefined,
    state: isSoldOut ? RewardState.NOGOODS : RewardState.NOTATTAIN,
    onTap: () => {
      shop.setExcludPropRed(pageId, good);
      const reason = refusal?.();
      if (isLocked) ToastUtils.showTipsDownToUp(shop.parseCondition(good));
      else if (isSoldOut) ToastUtils.show(Text.soldOut);
      else if (reason) ToastUtils.show(reason);
      else void route(CART, { item: good, pageId });
    },
  };
}
