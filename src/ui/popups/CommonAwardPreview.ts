import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { UIDef } from '../../framework/UIDef.ts';
import type { CommIconContainer } from '../icons/CommIconContainer.ts';
import { newAwardRow, showAwardRow } from './awardRow.ts';
import { PopupView } from './PopupView.ts';

const TITLE = 2151;

export interface CommonAwardPreview extends Skins.CommonAwardPreviewSkin {}

/** What can be won. */
@UIDef('skins.CommonAwardPreviewSkin', 'UI_Popup_Top')
export class CommonAwardPreview extends PopupView {
  #row: CommIconContainer | undefined;

  override open(awards: AwardEntry[]): void {
    super.open();
    this.comTop.open(i18n(TITLE));
    this.comTop.setCloseHandler(this.closeWidget);
    this.#row = newAwardRow(this.grpList);
    showAwardRow(this.#row, awards, { isBottom: true });
  }

  override close(): void {
    super.close();
    this.#row?.clear();
  }
}
