/*
 * Frames the event as a window with four tabs: map, tasks, packs and shop. init() registers the
 * pages, open() turns to the wanted one, and turnTo() reacts when the map is shown. Red dots and
 * help text come from the shared view model.
 */
import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { MatrixGiftView } from './MatrixGiftView.ts';
import { MatrixPage } from './MatrixModel.ts';
import { MatrixShopView } from './MatrixShopView.ts';
import { MatrixTaskView } from './MatrixTaskView.ts';
import { MatrixView } from './MatrixView.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = { map: 3500, tasks: 3501, gifts: 3502, shop: 3503 } as const;

export interface MatrixMainView extends Skins.MatrixMainViewSkin {}

/** The map of floors, its tasks, packs and shop. */
@UIDef('skins.MatrixMainViewSkin', 'UI_Popup_Top')
export class MatrixMainView extends TabbedView {
  readonly #model = MatrixViewModel.getInst();

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    // Each isRed is a function, so the state of a dot is read from the model when it is asked for
    // and not fixed here.
    this.setPages(this.tabView, [
      { id: MatrixPage.MATRIX_PAGE1, name: i18n(Text.map), page: MatrixView },
      { id: MatrixPage.MATRIX_PAGE2, name: i18n(Text.tasks), page: MatrixTaskView, isRed: () => this.#model.isShowTaskRed },
      { id: MatrixPage.MATRIX_PAGE3, name: i18n(Text.gifts), page: MatrixGiftView, isRed: () => this.#model.isShowGiftRed },
      { id: MatrixPage.MATRIX_PAGE4, name: i18n(Text.shop), page: MatrixShopView },
    ]);
  }

  /**
   * Without arguments it lands on the map, as both the object and its index have defaults.
   */
  override open({ index = MatrixPage.MATRIX_PAGE1 }: { index?: number } = {}): void {
    super.open();
    this.setHelp(() => ({ desc: this.#model.rule }));
    this.pages.open(index);
  }

  protected override turnTo(page: number): void {
    // The answer is dropped here: the call counts only for what isOver() does itself.
    if (page === MatrixPage.MATRIX_PAGE1) this.#model.isOver();
  }
}
