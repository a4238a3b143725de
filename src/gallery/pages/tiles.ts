/*
 * Shows the same quality tiles under three settings of TileLayout, each in its own scroller on one
 * gallery page. show calls tiles once per section. That call builds the items, puts them in a List
 * that draws each through Tile and the TILE skin, and wraps the list in a Scroller. The ids in
 * TILE must match the declared fields of Tile, since dataChanged writes to them by name.
 */
import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { List } from '../../engine/components/List.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { column, section } from '../parts.ts';

interface Item { quality: number; count: number }

class Tile extends ListRow {
  declare imgFrame: UiImage;
  declare imgItem: UiImage;
  declare labCount: Label;

  /**
   * Rewrites both images and the count, so a row that is handed another item keeps nothing of the
   * former one.
   */
  protected override dataChanged() {
    const { quality, count } = this.data as Item;
    this.imgFrame.source = `zjm_img_pzk${quality}_png`;
    this.imgItem.source = `com_item_${quality}_png`;
    this.labCount.text = count;
  }
}
const TILE = `<Skin width="96" height="96">
  <UiImage id="imgFrame" width="96" height="96"/>
  <UiImage id="imgItem" horizontalCenter="0" verticalCenter="0" width="84" height="84"/>
  <Label id="labCount" right="8" bottom="6" size="20" stroke="3" bold="true"/>
</Skin>`;

function tiles(layout: TileLayout, count: number, width: number, height: number) {
  // Qualities run from 1 to 7 and start again; counts stay below 1000. Item 8 gets quality 2 and
  // count 296, item 28 gets quality 1 and 1036 % 1000 = 36.
  const items = Array.from({ length: count }, (_, i): Item => ({ quality: (i % 7) + 1, count: (i * 37) % 1000 }));
  const list = Object.assign(new List(), {
    rendererClass: Tile, rendererSkin: TILE, layout, source: new ArrayCollection(items),
  });
  return Object.assign(new Scroller(), { viewport: list, width, height });
}

export function show(page: Group) {
  const rows = column(page);
  // Six tiles take 6 * 96 + 5 * 16 = 656 of the 672 pixels; a seventh would need 768.
  section(rows, 'As many columns as fit, filled row by row', 560,
    tiles(new TileLayout({ gapH: 16, gapV: 16 }), 1000, 672, 560));
  // The height is exactly two tiles and one gap: 2 * 96 + 16 = 208. The 60 items make 30 columns,
  // far wider than the view.
  section(rows, 'Two rows, filled column by column', 208,
    tiles(new TileLayout({ gapH: 16, gapV: 16, rows: 2, order: 'columns' }), 60, 672, 208));
  // Five columns take 5 * 96 + 4 * 24 = 576, which leaves 48 free on either side.
  section(rows, 'Five columns, in the middle', 208,
    tiles(new TileLayout({ gapH: 24, gapV: 16, columns: 5, alignH: 'center' }), 10, 672, 208));
}
