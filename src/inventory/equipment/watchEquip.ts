import { GameEvent } from '../../core/GameEvent.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { type EquipRecord, EquipVo, type Uid } from './EquipVo.ts';

interface Watched {
  /** Where from, as a name of `GameEvent`. */
  from?: string;
  uid?: Uid;
  equipVo?: EquipVo | EquipRecord;
  /** A kind of equipment, when it is no certain piece. */
  id?: number;
}

const FROM_STORE: readonly unknown[] = [GameEvent.FROM_BAG, GameEvent.FROM_EQUIP_BUILD];

/** Shows a piece: the player's own, another player's, or what one would be like. */
export function watchEquip({ from, uid, equipVo, id }: Watched): void {
  const held = uid !== undefined && FROM_STORE.includes(from) ? user.equip.of(uid) : undefined;
  const shown = equipVo ?? held ?? (uid === undefined && id !== undefined ? { id } : undefined);
  if (!shown) {
    console.warn('Open equipment detail error:no such data from', from, uid);
    return;
  }
  void openView('EquipmentDetailView', { from, equipVo: shown instanceof EquipVo ? shown : new EquipVo(shown) });
}
