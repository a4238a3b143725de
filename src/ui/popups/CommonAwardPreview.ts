import type { AwardEntry } from '../../core/items/Item.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';
import { showAwardRow } from './awardRow.ts';
import { PopupView } from './PopupView.ts';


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
    showAwardRow(this.#row, awards, { isBottom: true });
  }

  override close(): void {
    super.close();
    this.#row.clear();
  }
}
