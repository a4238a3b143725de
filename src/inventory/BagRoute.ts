import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { BagPage, ItemButton, ItemEffect, type ItemRow, ItemType } from '../core/items/Item.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { openView, viewOf } from '../core/views.ts';
import { actionOf, use } from './itemButtons.ts';

/** An item that was tapped, or that is short. */
export interface ItemTap {
  data: ItemRow;
  /** Where from, as a name of `GameEvent`; none: the player only looks at it. */
  from?: string;
  totalData?: { extra?: { uid?: number | string; tid?: number }; itemData?: ItemRow };
  /** The item that the player is after, of a box. */
  targerId?: number;
  isShowBuy?: boolean;
}

const Route = { equipment: 20010, heroArms: 20025 } as const;

/** Decides what opens for an item, by its kind and by where it was tapped. */
export const BagRoute = {
  openItemDetail(tap: ItemTap): void {
    const { data, from, totalData } = tap;
    const extra = totalData?.extra;
    const isEquipment = data.category === BagPage.equipment || data.type === ItemType.equipment;
    if (data.id < 0) {
      // an empty slot: whoever put it there knows what it is for
      EventMgr.inst.event(from!, data);
    } else if (from === GameEvent.FROM_BOX_CHOOSE) {
      EventMgr.inst.event(from, tap);
    } else if (isEquipment && totalData) {
      const uid = extra?.uid;
      if (from === GameEvent.FROM_BAG && uid !== undefined) user.equip.setIsClick(uid);
      route(Route.equipment, { from, uid, equipVo: uid === undefined ? { id: data.id } : undefined });
    } else if (extra && services.heroArmsConfig.heroArmsVo(data.id)) {
      route(Route.heroArms, { from, uid: extra.uid, tid: extra.tid });
    } else OPENERS[from ?? '']?.(tap);
  },
};

const detail = (tap: ItemTap) => void openView('BagItemDetailView', tap);

const OPENERS: Readonly<Record<string, (tap: ItemTap) => void>> = {
  '': look,
  [GameEvent.FROM_BAG]: fromBag,
  [GameEvent.FROM_FORT]: ({ data }) => void openView('BagDropBoxView', { data }),
  [GameEvent.FROM_GET]: detail,
  [GameEvent.FROM_USE_BOX]: (tap) => (tap.data.button === ItemButton.use ? use(tap) : detail(tap)),
};

/** The player only wants to know what it is. */
function look(tap: ItemTap) {
  const { id, effecttype } = tap.data;
  if (id && TableReader.row('hero_base', id)) void openView('HeroInfoPopView', [id, user.hero.getHero(id)]);
  else if (effecttype !== ItemEffect.choice) detail(tap);
  else if (viewOf('BagBoxUseDetailView')) EventMgr.inst.event(GameEvent.UPDATE_BOX_CHOOSE, tap);
  else void openView('BagBoxUseDetailView', tap);
}

function fromBag(tap: ItemTap) {
  user.bag.setIsClick(tap.data.id);
  (actionOf(tap.data).opens ?? detail)(tap);
}
