import type { KeyValue } from '../../core/tables/keyValues.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

export interface MatrixChoice {
  /** The kinds of rewards, and the one that the floor has now. */
  types: readonly KeyValue<string>[];
  chosen?: number;
  /** Leads to the next floor. Who answers closes the pop-up: it stays when that fails. */
  next(type: number): unknown;
}

export interface MatrixSelectView extends Skins.MatrixSelectViewSkin {}

/** Which rewards shall the next floor have? */
@UIDef('skins.MatrixSelectViewSkin', 'UI_Popup_Top')
export class MatrixSelectView extends PopupView {
  override open({ types, chosen = 1, next }: MatrixChoice): void {
    super.open();
    this.itemGrp.showChoices(types);
    this.itemGrp.chosen = types[chosen - 1]?.k ?? types[0]?.k;
    this.btn.onclick = () => next(this.itemGrp.chosen ?? 1);
    holdsUp(this.btn, this.itemGrp);
  }
}
