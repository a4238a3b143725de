import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { TabPages } from '../../ui/tabs/TabPages.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { type FragmentClass, FragmentTransaction } from '../../ui/views/FragmentTransaction.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { RankingViewModel } from './RankingViewModel.ts';

const AWARDS = 2151;

/** A ranking of totals: who leads, and what the places win. */
export abstract class RankingMainView extends Fragment {
  declare page: EventPage;
  declare tabView: GameInnerTabPrefab;
  declare contentGrp: Group;
  protected abstract readonly model: RankingViewModel;
  /** The ranking, and its awards. */
  protected abstract readonly views: readonly [FragmentClass, FragmentClass];
  #pages!: TabPages;

  getContainer(): Group {
    return this.contentGrp;
  }

  override onCreateView(): void {
    super.onCreateView();
    this.#pages = new TabPages(this.tabView, new FragmentTransaction(this), [
      { id: 0, name: i18n(this.model.texts.tab), page: this.views[0] }, { id: 1, name: i18n(AWARDS), page: this.views[1] },
    ]);
  }

  override open(): void {
    super.open();
    this.#pages.open(0);
  }

  override close(): void {
    this.#pages.close();
    super.close();
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.model.getModel());
  }
}
