import type { AwardEntry } from '../core/items/Item.ts';
import { ListRow } from '../engine/components/ListRow.ts';
import { AwardRow } from '../ui/screen/AwardRow.ts';

const SIZE = 88;

/** One award of a grid. */
export class AwardCell extends ListRow<AwardEntry> {
  readonly #icon = this.addChild(Object.assign(new AwardRow(), { size: SIZE }));

  constructor() {
    super();
    Object.assign(this, { width: SIZE, height: SIZE });
  }

  protected override dataChanged(): void {
    this.#icon.showAwards([this.data]);
  }
}
