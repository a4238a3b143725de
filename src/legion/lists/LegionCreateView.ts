import { i18n } from '../../core/i18n.ts';
import { FOCUS_IN } from '../../engine/events.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { costOf, LegionViewModel } from '../LegionViewModel.ts';
import { showPrice } from '../texts/showPrice.ts';

const Text = { cancel: 3, hint: 1303, prompt: 1304, found: 1305 } as const;
const COST = 0x736353;

export interface LegionCreateView extends Skins.LegionCreateSkin {}

/** Founds a legion. */
@UIDef('skins.LegionCreateSkin', Layer.UI_Main_Top)
export class LegionCreateView extends PopupView {
  protected override init(): void {
    this.labHint.text = i18n(Text.hint);
    Object.assign(this.input, { prompt: i18n(Text.prompt), maxLength: LegionConfig.getNameLimitLength() });
    this.input.on(FOCUS_IN, () => (this.input.text = ''));
    Object.assign(this.btnCreate, { label: i18n(Text.found), onclick: () => LegionViewModel.getInst().create(this.input.text) });
    Object.assign(this.btnCancel, { label: i18n(Text.cancel), onclick: this.closeWidget });
    showPrice(this.cost, costOf('legionCost'), COST);
  }

  override open(): void {
    super.open();
    this.input.text = '';
  }
}
