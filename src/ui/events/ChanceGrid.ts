import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Group } from '../../engine/components/Group.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Label } from '../../engine/text/Label.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import type { CommIconData } from '../icons/CommIconData.ts';

const CELL = { width: 112, height: 132 };
const ICON = { x: 12, scaleX: 0.8, scaleY: 0.8 };
const CHANCE = { y: 94, width: CELL.width, size: 18, textAlign: 'center', textColor: 0xc3b9a5 } as const;

/** What a draw may bring, each with its chance or its name below it. As high as its rows. */
export class ChanceGrid extends Group {
  columns = 2;
  gap = 0;
  #icons: CommIcon[] = [];

  /** Prizes by their weight; `sum` is that of all, when others stand elsewhere. */
  showChances(prizes: readonly KeyValue<AwardEntry>[], sum = prizes.reduce((all, { k }) => all + k, 0)): void {
    this.#show(prizes.map(({ k: weight, v: { k, v } }) => (
      { icon: { itemData: ItemConfig.getData(k), count: v }, words: `${BigNumUtils.format(((weight / sum) * 100).toFixed(2))}%` }
    )));
  }

  showAwards(awards: readonly AwardEntry[]): void {
    this.#show(awards.map(({ k, v: count }) => {
      const itemData = ItemConfig.getData(k);
      return { icon: { itemData, count }, words: itemData?.name ?? '' };
    }));
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#clear();
  }

  #show(prizes: readonly { icon: CommIconData; words: string }[]) {
    this.#clear();
    for (const [place, { icon, words }] of prizes.entries()) {
      const cell = this.addChild(Object.assign(new Group(), CELL, {
        x: (place % this.columns) * (CELL.width + this.gap), y: Math.floor(place / this.columns) * CELL.height,
      }));
      this.#icons.push(cell.addChild(Object.assign(CommIcon.create(icon), ICON)));
      cell.addChild(Object.assign(new Label(words), CHANCE));
    }
    this.height = Math.ceil(prizes.length / this.columns) * CELL.height;
  }

  #clear() {
    for (const icon of this.#icons) CommIcon.release(icon);
    this.#icons = [];
    this.removeChildren();
  }
}

registerSkinClass('ChanceGrid', ChanceGrid);
