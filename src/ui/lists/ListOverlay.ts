import type { Container } from '../../engine/display/Container.ts';
import { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import type { List } from '../../engine/components/List.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';

/** What a row gives to the three layers. Its data says in `idx` where it stands. */
const LAYERS = ['grpBg', 'grpIcon', 'grpLb'] as const;
type LayeredRow = ListRow<{ idx: number }> & Partial<Record<(typeof LAYERS)[number], Container>>;

/**
 * Draws the backgrounds, icons and labels of all rows in a layer each, under the list that takes the
 * touches: three batches, however many rows there are.
 */
export class ListOverlay {
  readonly #scroller = new Scroller();
  readonly #layers = LAYERS.map((name) => Object.assign(new Group(), { name, cached: name !== 'grpIcon' }));

  constructor(parent: Container, { width, height }: Scroller, private readonly list: List) {
    const content = new Group();
    for (const layer of this.#layers) content.addChild(layer);
    Object.assign(this.#scroller, {
      viewport: content, width, height, horizontalCenter: 0, verticalCenter: 0, touchEnabled: false, touchChildren: false,
    });
    parent.addChildAt(this.#scroller, 0);
  }

  /** Follows the list, and takes over the parts of rows that have come into view. */
  updateView(): void {
    const { list } = this;
    list.layoutNow();
    const { scrollV, scrollH, layout } = list;
    Object.assign(this.#scroller.viewport!, { scrollV, scrollH });
    for (const row of list.children as LayeredRow[]) {
      const isAcross = layout instanceof HorizontalLayout;
      const size = (isAcross ? row.width : row.height) + (layout?.gap ?? 0);
      const place = isAcross ? { x: row.data.idx * size, y: 0 } : { x: 0, y: row.data.idx * size };
      LAYERS.forEach((name, layer) => {
        const part = row[name];
        if (part) this.#layers[layer].addChild(Object.assign(part, place));
      });
    }
  }
}
