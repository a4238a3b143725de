import { htmlParser, i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

const BOUGHT = 8254;

export interface PirateTreasureDivineMightyView extends Skins.PirateTreasureDivineMightySkin {}

/** The great pack, which can be bought once. */
@UIDef('skins.PirateTreasureDivineMightySkin')
export class PirateTreasureDivineMightyView extends Fragment {
  readonly #model = PirateTreasureViewModel.getInst();

  @observer protected updataBtn(): void {
    const { init, b = 0 } = this.#model.record ?? {};
    if (!init) return;
    this.labName.text = init.mn;
    this.labDes.textFlow = htmlParser(init.ms);
    this.grpList.showAwards(init.gift);
    const { price, onTap } = offerRow(this.#model.getModel(), { pid: init.pid, had: b, limit: 1 });
    this.btnBuy.showPrice(price);
    if (b) this.btnBuy.label = i18n(BOUGHT);
    this.btnBuy.onclick = onTap;
  }

  @observer protected updateRemaT(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }
}
