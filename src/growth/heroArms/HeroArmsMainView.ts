import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { HeroArmsIllustratedView } from './HeroArmsIllustratedView.ts';
import { HeroArmsView } from './HeroArmsView.ts';
import { HeroArmsViewModel, MainTab, System } from './HeroArmsViewModel.ts';

const PAGES: Readonly<Record<number, FragmentClass>> = {
  [MainTab.arms]: HeroArmsView, [MainTab.handbook]: HeroArmsIllustratedView,
};

export interface HeroArmsMainView extends Skins.HeroArmsMainViewSkin {}

/** The heroes' arms, and the handbook of all that exist. */
@UIDef('skins.HeroArmsMainViewSkin', 'UI_Popup_Top')
export class HeroArmsMainView extends TabbedView {
  readonly #model = HeroArmsViewModel.getInst();

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = this.#model;
    this.setPages(this.tabView, model.btnTabDatas.map(({ id, name }) => (
      { id, name, page: PAGES[id], isRed: () => model.btnTabReds.find((tab) => tab.id === id)?.redFlag }
    )));
  }

  override open(): void {
    super.open();
    user.open.visit(System.arms);
    this.pages.open(this.#model.btnTabDatas[this.#model.curIndex]?.id);
  }

  override close(): void {
    super.close();
    this.#model.clearData();
  }

  override selectView(index: number): void {
    if (this.isInit()) this.tabView.onButtonClick(index);
  }

  protected override turnTo(): void {
    this.#model.setTargetIndex(this.tabView.currentIndex);
  }
}
