import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';

export interface Slot {
  /** In percent. */
  bonus: number;
  /** The friend's picture; none while the slot is free. */
  head?: string | number;
}

export interface IdleEngageItemRenderer extends Skins.IdleEngageItemSkin {}

/** A place for an employed friend. */
export class IdleEngageItemRenderer extends ListRow<Slot> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { bonus, head } = this.data;
    this.imgHead.source = head === undefined ? undefined : String(head);
    this.imgAdd.visible = head === undefined;
    this.labAdd.text = `+${bonus}%`;
    this.labAdd.textColor = head === undefined ? TextColor.GRAY : TextColor.GREEN;
  }
}
