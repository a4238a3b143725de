import { CarnivalExchangePage } from './CarnivalExchangePage.ts';
import { CarnivalGiftPage } from './CarnivalGiftPage.ts';
import { CarnivalMainView } from './CarnivalMainView.ts';
import { CarnivalRankPage } from './CarnivalRankPage.ts';
import { CarnivalTaskPage } from './CarnivalTaskPage.ts';
import { NewivalViewModel } from './CarnivalViewModel.ts';

const LOOK = { land: 'parade', scene: '', thing: 'figure_21006_png', title: 'ev_name_1600002_png', words: '' };

class NewCarnivalSubView extends CarnivalTaskPage {
  protected override readonly model = NewivalViewModel.getInst();
  protected override readonly hasPages = false;

  override onCreateView(): void {
    super.onCreateView();
    Object.assign(this.page, LOOK).arrange();
  }
}

class NewExchangeSubView extends CarnivalExchangePage {
  protected override readonly model = NewivalViewModel.getInst();
}

class NewCarnivalGiftSubView extends CarnivalGiftPage {
  protected override readonly model = NewivalViewModel.getInst();
}

class NewFightRankSubView extends CarnivalRankPage {
  protected override readonly model = NewivalViewModel.getInst();
}

export class NewivalMainView extends CarnivalMainView {
  protected override readonly model = NewivalViewModel.getInst();
  protected override readonly views = {
    tasks: NewCarnivalSubView, exchange: NewExchangeSubView, gifts: NewCarnivalGiftSubView, ranking: NewFightRankSubView,
  };
}
