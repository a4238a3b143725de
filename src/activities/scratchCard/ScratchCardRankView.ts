import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { PlaceRanking } from '../framework/PlaceRanking.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { ownScore: 3311, server: 7809, allServers: 7810 } as const;
const SERVER = 19;

export interface ScratchCardRankView extends Skins.ScratchCardRankViewSkin {}

/** Who has scored the most, on this server and on all, and what the places win. */
@UIDef(['skins.ScratchCardRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'])
export class ScratchCardRankView extends Fragment {
  readonly #model = ScratchCardViewModel.getInst();
  #ranking!: PlaceRanking;

  override onCreateView(): void {
    super.onCreateView();
    this.#ranking = new PlaceRanking(this, this.itemGrp, {
      types: () => this.#model.rankTypeList,
      nameOf: (type) => i18n(type === SERVER ? Text.server : Text.allServers),
      places: (type) => this.#model.getRankShowList(type),
      bands: (type) => this.#model.getRankShowListByType(type),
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
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateRank(): void {
    this.#ranking.draw();
  }

  @observer protected updateView(): void {
    this.valueTxt.text = i18n(Text.ownScore, this.#model.curValue);
  }
}
