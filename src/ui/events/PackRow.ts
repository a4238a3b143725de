import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { CommRow } from '../screen/CommRow.ts';

/** Packs stand in their lists by what they are worth. */
const THINGS = [
  'good_supply_png', 'good_crate_png', 'good_chest_green_png', 'good_chest_blue_png', 'good_chest_purple_png', 'good_chest_gold_png', 'good_chest_red_png',
];

/** A pack for sale as a row: what it comes in, with its tag, stands before its name. */
export class PackRow extends CommRow {
  /** A pack keeps its place, and with it its thing. */
  static override readonly inOrder = undefined;
  declare imgThing: UiImage;

  constructor() {
    super();
    this.skinName = 'skins.PackRowSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.imgThing.source = THINGS[Math.min(this.itemIndex, THINGS.length - 1)];
  }
}

registerSkinClass('PackRow', PackRow);
