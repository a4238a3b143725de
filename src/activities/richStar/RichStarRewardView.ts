import type { AwardEntry } from '../../core/items/Item.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

export interface StepRewardData {
  id?: number;
  /** What it asks for, and how far the player is. */
  desc: string;
  countDesc: string;
  hasGet: boolean;
  rewards: readonly AwardEntry[];
}

const GAP = 20;

export interface RichStarRewardView extends Skins.RichStarRewardViewSkin {}

/** What the box of a step holds. */
@UIDef('skins.RichStarRewardViewSkin', 'UI_Popup_Top')
export class RichStarRewardView extends PopupView {
  readonly #row = new CommIconContainer();

  protected override init(): void {
    super.init();
    this.grpList.addChild(this.#row);
  }

  override open({ dataVo: { desc, countDesc, hasGet, rewards } }: { dataVo: StepRewardData }): void {
    super.open();
    this.descTxt.text = desc;
    this.countTxt.text = hasGet ? '' : countDesc;
    this.hasGetImg.visible = hasGet;
    showAwardRow(this.#row, rewards, { isBottom: true, gap: GAP });
  }

  override close(): void {
    super.close();
    this.#row.clear();
  }
}
