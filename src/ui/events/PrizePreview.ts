import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import './ChanceGrid.ts';

export interface PrizePreview extends Skins.PrizePreviewSkin {}

/** What a draw may bring: what is rare, and below it what is common. */
export class PrizePreview extends Component {
  constructor() {
    super();
    this.skinName = 'skins.PrizePreviewSkin';
  }

  /** By their weights: each shows its chance. */
  showChances(rare: readonly KeyValue<AwardEntry>[], common: readonly KeyValue<AwardEntry>[]): void {
    const sum = [...rare, ...common].reduce((all, { k }) => all + k, 0);
    this.rareGrp.showChances(rare, sum);
    this.commonGrp.showChances(common, sum);
  }

  /** Each with its name. */
  showAwards(rare: readonly AwardEntry[], common: readonly AwardEntry[]): void {
    this.rareGrp.showAwards(rare);
    this.commonGrp.showAwards(common);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.grpAll.scrollV = 0;
  }
}

registerSkinClass('PrizePreview', PrizePreview);
