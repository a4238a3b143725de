/*
 * Takes a new name for the legion and hands it to rename of LegionViewModel. The field is emptied
 * on opening and again at each focus, so a name is always typed from the start. Two observers keep
 * the present name and the price current, each on its own, so that a change to one need not redraw
 * the other.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { FOCUS_IN } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionViewModel } from '../LegionViewModel.ts';
import { showPrice } from './showPrice.ts';

const Text = { hint: 1320, prompt: 1321, rename: 1322, now: 1323, cost: 1324 } as const;

export interface LegionRenamePopView extends Skins.LegionRenamePopSkin {}

/** Gives the legion another name. */
@UIDef('skins.LegionRenamePopSkin', Layer.UI_Popup_Top)
export class LegionRenamePopView extends PopupView {
  readonly #legion = LegionViewModel.getInst();

  protected override init(): void {
    this.labHint.text = i18n(Text.hint);
    Object.assign(this.input, { prompt: i18n(Text.prompt), maxLength: LegionConfig.getNameLimitLength() });
    this.input.on(FOCUS_IN, () => (this.input.text = ''));
    Object.assign(this.btnRename, { label: i18n(Text.rename), onclick: () => this.#legion.rename(this.input.text) });
  }

  override open(): void {
    super.open();
    this.input.text = '';
  }

  @observer protected updateName(): void {
    // The name ends up in markup, so it is escaped first; otherwise a name with a tag in it would
    // be read as formatting. While there is no legion, an empty name is shown.
    this.labName.textFlow = tr2(i18n(Text.now, escapeMarkup(user.legion.lvo?.n ?? '')));
  }

  @observer protected updateCost(): void {
    this.cost.setDes(i18n(Text.cost));
    showPrice(this.cost, this.#legion.renameCost, TextColor.WHITE, ColorUtils._cc.lack);
  }
}
