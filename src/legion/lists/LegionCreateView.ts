/*
 * Asks for a name and hands it to LegionViewModel, which does the founding. What stays the same is
 * set once in init; the VIP hint and the empty input are set on each opening, and the price is
 * drawn by an observer of its own.
 */
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { FOCUS_IN } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { costOf, LegionViewModel } from '../LegionViewModel.ts';
import { showPrice } from '../texts/showPrice.ts';

const Text = { cancel: 3, vipNeeded: 1299, hint: 1303, prompt: 1304, found: 1305 } as const;
const COLOUR = { hint: 0xc3b9a5, lacking: 0xf0806c };
/** Of the price, on a light tag. */
const PRICE = { plain: 0x736353, lacking: 0xa3120a };

/**
 * Merges with the class of the same name, so skin parts such as input and btnCreate are typed
 * without being declared there.
 */
export interface LegionCreateView extends Skins.LegionCreateSkin {}

/** Founds a legion. */
@UIDef('skins.LegionCreateSkin', Layer.UI_Main_Top)
export class LegionCreateView extends PopupView {
  protected override init(): void {
    Object.assign(this.input, { prompt: i18n(Text.prompt), maxLength: LegionConfig.getNameLimitLength() });
    // Entering the field clears it, so going back to a typed name starts over.
    this.input.on(FOCUS_IN, () => (this.input.text = ''));
    Object.assign(this.btnCreate, { label: i18n(Text.found), onclick: () => LegionViewModel.getInst().create(this.input.text) });
    Object.assign(this.btnCancel, { label: i18n(Text.cancel), onclick: this.closeWidget });
    takeTurns(this.btnCreate, this.btnCancel);
  }

  override open(): void {
    super.open();
    this.input.text = '';
    // Compared on each opening, since the level may have risen meanwhile. A level equal to the
    // needed one is enough.
    const { vipNeeded } = LegionViewModel.getInst();
    const isShort = vipNeeded > user.userVip.vipLevel;
    this.labHint.text = isShort ? i18n(Text.vipNeeded, vipNeeded) : i18n(Text.hint);
    this.labHint.textColor = isShort ? COLOUR.lacking : COLOUR.hint;
    UIUtils.setGrayFilter(this.btnCreate, isShort);
  }

  @observer protected updateCost(): void {
    showPrice(this.cost, costOf('legionCost'), PRICE.plain, PRICE.lacking);
  }
}
