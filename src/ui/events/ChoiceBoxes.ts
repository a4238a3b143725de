import { Group } from '../../engine/components/Group.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { WorkSelectItem } from '../widgets/WorkSelectItem.ts';

const COLUMNS = 2;
const GAP = 12;

/** A few boxes in two columns, one of which is ticked: kinds of rewards, for instance. */
export class ChoiceBoxes extends Group {
  #boxes = new Map<number, WorkSelectItem>();

  constructor() {
    super();
    this.layout = new TileLayout({ columns: COLUMNS, gapH: GAP, gapV: 0 });
  }

  /** Keys and names, which may carry markup. Unless `mayChoose` forbids it, a tap ticks a box, of which `chose` hears. */
  showChoices(choices: readonly KeyValue<string>[], chose: (key: number) => unknown = () => {}, mayChoose: (key: number) => boolean = () => true): void {
    this.removeChildren();
    this.#boxes = new Map(choices.map(({ k, v }) => {
      const box = this.addChild(Object.assign(new WorkSelectItem(), { width: (this.width - GAP) / COLUMNS }));
      box.updateName(v);
      box.addComponent(Click).trigger = () => {
        if (!mayChoose(k)) return undefined;
        this.chosen = k;
        return chose(k);
      };
      return [k, box];
    }));
  }

  get chosen(): number | undefined {
    return [...this.#boxes].find(([, { selected }]) => selected)?.[0];
  }

  set chosen(key: number | undefined) {
    for (const [k, box] of this.#boxes) box.updateSelect(k === key);
  }
}

registerSkinClass('ChoiceBoxes', ChoiceBoxes);
