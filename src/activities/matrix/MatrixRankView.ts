import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PlaceRanking } from '../framework/PlaceRanking.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const OWN_SCORE = 7826;

export interface MatrixRankView extends Skins.MatrixRankViewSkin {}

/** Who has scored the most, on this server and on all, and what the places win. */
@UIDef(['skins.MatrixRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'], 'UI_Popup_Top')
export class MatrixRankView extends PopupView {
  readonly #model = MatrixViewModel.getInst();
  #ranking!: PlaceRanking;

  protected override init(): void {
    super.init();
    this.#ranking = new PlaceRanking(this, this.grpList, {
      types: () => this.#model.rankTypeList,
      nameOf: this.#model.getTabNameByType,
      places: this.#model.getRankShowList,
      bands: (type) => this.#model.getRankShowListByType(type),
      prizeGap: 4,
    });
  }

  override open(): void {
    super.open();
    this.#ranking.open();
  }

  override close(): void {
    super.close();
    this.#ranking.close();
  }

  @observer protected updateCountDown(): void {
    const { remainCountdown } = this.#model.getModel();
    this.timeTxt.visible = remainCountdown > 0;
    this.timeTxt.start(remainCountdown * 1000);
  }

  @observer protected updateView(): void {
    this.valueTxt.text = i18n(OWN_SCORE, this.#model.curScore);
  }

  @observer protected updateRank(): void {
    this.#ranking.draw();
  }
}
