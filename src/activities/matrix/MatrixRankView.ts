/*
 * Shows the rankings with their prizes, the player's own score and the time left. PlaceRanking
 * does the work on tabs and places: it gets functions that read the shared view model, is opened
 * and closed along with the pop-up, and is drawn from updateRank().
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PlaceRanking } from '../framework/PlaceRanking.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = { timeLeft: 89, ownScore: 7826 } as const;
const GREEN = '#53DC74';
/** Days, hours, minutes and seconds with their words. */
const LONG = 7;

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
      // The bands are asked for by type, so one PlaceRanking serves each of the rankings in
      // rankTypeList.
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

  /**
   * The model counts in seconds and the formatter takes milliseconds: 90 becomes 90000. At zero or
   * below the line is emptied, so no negative time is shown.
   */
  @observer protected updateCountDown(): void {
    const { remainCountdown } = this.#model.getModel();
    this.timeTxt.textFlow = remainCountdown > 0 ? tr1(Text.timeLeft, GREEN, DateUtils.formatByType(remainCountdown * 1000, LONG)) : [];
  }

  @observer protected updateView(): void {
    this.valueTxt.text = i18n(Text.ownScore, this.#model.curScore);
  }

  @observer protected updateRank(): void {
    this.#ranking.draw();
  }
}
