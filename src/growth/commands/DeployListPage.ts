/*
 * Keeps the set of qualities that a list page shows and changes it when the player picks a filter.
 * A subclass supplies the list and reads the set to fill it; the list must exist before opening,
 * since the first filter step already scrolls it.
 */
import { observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { WorkQuality, WorkQualityConst } from '../../inventory/workshop/WorkConst.ts';
import type { ListBind } from '../../ui/lists/ListBind.ts';
import type { QualityFilter } from '../../ui/screen/QualityFilter.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const ALL = 0;
const CHOICES = [[ALL, 1065], [4, 146], [5, 147], [6, 148], [7, 149]] as const;

/** A list of commands that can be narrowed to one quality. */
export abstract class DeployListPage extends Fragment {
  declare selectGrp: QualityFilter;
  @observable accessor qualityList: readonly number[] = [];
  protected readonly model = DeployViewModel.getInst();
  protected list!: ListBind<any>;

  override open(): void {
    this.#filterBy(ALL);
    this.selectGrp.showChoices(CHOICES.map(([quality, text]) => ({ quality, name: i18n(text) })), ALL, (quality) => this.#filterBy(quality));
  }

  #filterBy(quality: number) {
    // ALL is 0, so it falls through to WORK_ALL; a 5 is expanded as it is.
    this.qualityList = WorkQualityConst.expand(quality || WorkQuality.WORK_ALL);
    this.list.itemList.scrollToTop();
  }
}
