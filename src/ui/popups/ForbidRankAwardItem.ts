import type { AwardEntry } from '../../core/items/Item.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';
import { showAwardRow } from './awardRow.ts';
import { showRanks } from './rankLooks.ts';

const GAP = 8;

export interface ForbidRankAwardItem extends Skins.ForbidRankAwardItemSkin {}

/** What some ranks of a ranking bring. */
export class ForbidRankAwardItem extends ListRow<{ rankDes: string; award: AwardEntry[] } | undefined> {
  #awards!: CommIconContainer;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#awards = Object.assign(CommIconContainer.addContainer(this.grpList, false), { right: 0 });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    showRanks(this, this.labRank, this.data.rankDes);
    showAwardRow(this.#awards, this.data.award, { gap: GAP });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#awards.clear();
  }
}
