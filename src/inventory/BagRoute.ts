import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { i18n } from '../core/i18n.ts';
import { BagPage, type ItemRow, ItemType } from '../core/items/Item.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView } from '../core/views.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { isMoraleItem } from './isMoraleItem.ts';

/** An item that was tapped, or that is short. */
export interface ItemTap {
  data: ItemRow;
  /** Where from, as a name of `GameEvent`; none: the player only looks at it. */
  from?: string;
  totalData?: { extra?: { uid?: number | string } };
}

const EQUIPMENT_DETAIL = 20010;
const MORALE_FULL = 824;
/** What the button of an item's row does: this one uses the item. */
const USES = 1;

/** Decides what opens for an item, by its kind and by where it was tapped. */
export const BagRoute = {
  openItemDetail(tap: ItemTap): void {
    const { data, from, totalData } = tap;
    const isEquipment = data.category === BagPage.equipment || data.type === ItemType.equipment;
    if (data.id < 0) {
      // an empty slot: whoever put it there knows what it is for
      EventMgr.inst.event(from!, data);
    } else if (from === GameEvent.FROM_BOX_CHOOSE) {
      EventMgr.inst.event(from, tap);
    } else if (isEquipment && totalData) {
      const uid = totalData.extra?.uid;
      route(EQUIPMENT_DETAIL, { from, uid, equipVo: uid === undefined ? { id: data.id } : undefined });
    } else {
      if (from === GameEvent.FROM_BAG) user.bag.setIsClick(data.id);
      if (isUsed(tap)) useItem(data);
      else void openView('BagItemDetailView', tap);
    }
  },
};

function isUsed({ data, from }: ItemTap) {
  if (from === GameEvent.FROM_FORT) return true;
  return data.button === USES && (from === GameEvent.FROM_BAG || from === GameEvent.FROM_USE_BOX);
}

function useItem(data: ItemRow) {
  if (isMoraleItem(data) && !services.idle.getMoraleRoom(data)) ToastUtils.showTipsDownToUp(i18n(MORALE_FULL));
  else void openView('BagDropBoxView', { data });
}
