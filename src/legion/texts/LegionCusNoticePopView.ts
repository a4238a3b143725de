/*
 * Lets the player write a notice and passes the text to editNotice of LegionViewModel. Each
 * opening puts the suggested text back and marks it as untouched; the first focus after that
 * clears the field for the player's own words.
 */
import { i18n } from '../../core/i18n.ts';
import { FOCUS_IN } from '../../engine/events.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionViewModel } from '../LegionViewModel.ts';

const Text = { save: 1329, hint: 1332, suggested: 1333, prompt: 1546 } as const;

export interface LegionCusNoticePopView extends Skins.LegionCusNoticePopSkin {}

/** The notice, in the officers' own words. */
@UIDef('skins.LegionCusNoticePopSkin', Layer.UI_Popup_Top)
export class LegionCusNoticePopView extends PopupView {
  #isUntouched = true;

  protected override init(): void {
    this.labHint.text = i18n(Text.hint);
    Object.assign(this.input, { prompt: i18n(Text.prompt), maxLength: LegionConfig.getNoticeLimitLength() });
    this.input.on(FOCUS_IN, () => {
      // Only the first focus clears the field, so a player who leaves it and comes back finds the
      // draft still there. Saving without a focus sends the suggested text.
      if (this.#isUntouched) this.input.text = '';
      this.#isUntouched = false;
    });
    Object.assign(this.btnSave, { label: i18n(Text.save), onclick: () => LegionViewModel.getInst().editNotice(false, this.input.text) });
  }

  override open(): void {
    super.open();
    this.#isUntouched = true;
    this.input.text = i18n(Text.suggested);
  }
}
