import { tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { Card } from './ScratchCardModel.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { prize: 3317, score: 3318 } as const;
const PALE = '#E3D7BB';

/** What a card scores, and wins by the chosen type of rewards. */
export function showCard({ valueTxt, rewardTxt }: { valueTxt: Label; rewardTxt: Label }, card: Card | undefined, colour: string): void {
  const prize = ScratchCardViewModel.getInst().getPrize(card)?.rw;
  valueTxt.textFlow = tr1(Text.score, colour, card?.ls ?? 0);
  rewardTxt.textFlow = prize ? tr1(Text.prize, ItemConfig.getData(prize.k)?.name, colour, BigNumUtils.format(prize.v)) : [];
}

export interface ScratchCardItem extends Skins.ScratchCardItemSkin {}

/** A kind of number that can be scratched. */
export class ScratchCardItem extends ListRow<Card | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    this.numTxt.text = this.data.n;
    showCard(this, this.data, PALE);
    const prize = ScratchCardViewModel.getInst().getPrize(this.data);
    this.icon.visible = prize !== undefined;
    if (prize) this.icon.show({ itemData: ItemConfig.getData(prize.rw.k) });
  }
}
