import { i18n, tr1 } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PlaceRanking } from '../framework/PlaceRanking.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { ownScore: 7826, period: 4033 } as const;

export interface PromoteDrawRankView extends Skins.PromoteDrawRankViewSkin {}

/** Who has drawn the most, and what the places win. */
@UIDef(['skins.PromoteDrawRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'], 'UI_Popup_Top')
export class PromoteDrawRankView extends PopupView {
  readonly #model = PromoteViewModel.getInst();
  #ranking!: PlaceRanking;

  protected override init(): void {
    super.init();
    this.#ranking = new PlaceRanking(this, this.grpList, {
      types: () => [this.#model.rankType],
      places: () => this.#model.rankShowList,
      bands: () => this.#model.rankBaseShowList,
      prizeGap: 4,
    });
  }

  override open(): void {
    super.open();
    this.#ranking.open();
  }

  @observer protected drawRanking(): void {
    this.#ranking.draw();
  }

  @observer protected drawOwn(): void {
    const { initVo, dataVo } = this.#model;
    this.valueTxt.text = i18n(Text.ownScore, dataVo?.sc ?? 0);
    this.timeTxt.textFlow = tr1(Text.period, ...(initVo?.st.split(',') ?? []));
  }
}
