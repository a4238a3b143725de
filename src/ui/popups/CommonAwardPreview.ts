import type { AwardEntry } from '../../core/items/Item.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';
import { showLargeRow } from './awardRow.ts';
import { PopupView } from './PopupView.ts';

/** At both sides of the awards, and above and below them. */
const MARGINS = 64;
const AROUND = 148;

export interface CommonAwardPreview extends Skins.CommonAwardPreviewSkin {}

/** What can be won. */
@UIDef('skins.CommonAwardPreviewSkin', 'UI_Popup_Top')
export class CommonAwardPreview extends PopupView {
  readonly #row = new CommIconContainer();

  protected override init(): void {
    super.init();
    this.grpList.addChild(this.#row);
  }

  override open(awards: AwardEntry[]): void {
    super.open();
    this.grpPanel.height = showLargeRow(this.#row, awards, this.grpPanel.width - MARGINS) + AROUND;
  }

  override close(): void {
    super.close();
    this.#row.clear();
  }
}
