import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { CommRow, type CommRowData } from '../screen/CommRow.ts';

/** What is free comes in a case, a thing alone in a crate, all else in a chest of the colour of its best thing. */
const FREE = 'good_supply_png';
const ALONE = 'good_crate_png';
const CHESTS = [
  'good_chest_bronze_png', 'good_chest_silver_png', 'good_chest_green_png', 'good_chest_blue_png', 'good_chest_purple_png', 'good_chest_gold_png', 'good_chest_red_png',
];
/** Lie in nearly all packs, and say nothing about them. */
const DIAMONDS = 1;
const FREE_STATES: readonly number[] = [RewardState.NOTGET, RewardState.HASGET];

function caseOf({ awards = [], state }: CommRowData): string {
  if (FREE_STATES.includes(state)) return FREE;
  if (awards.length === 1) return ALONE;
  const qualities = awards.filter(({ k }) => Number(k) !== DIAMONDS).map(({ k }) => ItemConfig.getData(k)?.quality ?? 0);
  return CHESTS[Math.min(Math.max(0, ...qualities), CHESTS.length - 1)];
}

/** A pack for sale as a row: what it comes in, with its tag, stands before its name. */
export class PackRow extends CommRow {
  static override readonly inOrder = undefined;
  declare imgThing: UiImage;

  constructor() {
    super();
    this.skinName = 'skins.PackRowSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (this.data) this.imgThing.source = caseOf(this.data);
  }
}

registerSkinClass('PackRow', PackRow);
