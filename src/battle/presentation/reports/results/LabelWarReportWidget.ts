import { ListRow } from '../../../../engine/components/ListRow.ts';
import { Label } from '../../../../engine/text/Label.ts';

const LOOK = { size: 22, textColor: 0xf3e3ab };

/** One line in the result of a battle: what it has brought that is no item. */
export class LabelWarReportWidget extends ListRow<string | undefined> {
  readonly isLine = true;
  readonly #label = Object.assign(new Label(), LOOK);

  constructor() {
    super();
    Object.assign(this, { horizontalCenter: 0, verticalCenter: -28 });
    this.addChild(this.#label);
  }

  protected override dataChanged(): void {
    this.#label.text = this.data ?? '';
  }
}
