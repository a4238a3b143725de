/*
 * Shows one gain as an icon with its count; the icon is made when the row enters the stage and
 * released when it leaves.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';

const LEFT = 5;

/** Something that melting or taking apart will bring. */
export class WorkGainItem extends ListRow<KeyValue> {
  #icon: CommIcon | undefined;

  protected override enteredStage(): void {
    super.enteredStage();
    this.#icon = this.addChild(CommIcon.create().pos(LEFT, 0));
    // Data may have come before the icon existed, when dataChanged had nothing to update, so it is
    // applied again here.
    if (this.data) this.dataChanged();
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }

  protected override dataChanged(): void {
    const { k, v } = this.data;
    this.#icon?.updatData({ itemData: ItemConfig.getData(k), count: v, isBottom: true, isClick: true });
  }
}
