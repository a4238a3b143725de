/*
 * Puts together the main screen of activity 10006, binding the four carnival pages and the view
 * around them to one shared view model. The chosen day and page live there, not in the pages.
 */
import { CarnivalExchangePage } from './CarnivalExchangePage.ts';
import { CarnivalGiftPage } from './CarnivalGiftPage.ts';
import { CarnivalMainView } from './CarnivalMainView.ts';
import { CarnivalRankPage } from './CarnivalRankPage.ts';
import { CarnivalTaskPage } from './CarnivalTaskPage.ts';
import { SevenivalViewModel } from './CarnivalViewModel.ts';

class CarnivalSubView extends CarnivalTaskPage {
  /**
   * `hasPages` is left as the base class has it, unlike in the page for 10054.
   */
  protected override readonly model = SevenivalViewModel.getInst();
}

class SevenExchangeSubView extends CarnivalExchangePage {
  protected override readonly model = SevenivalViewModel.getInst();
}

class CarnivalGiftSubView extends CarnivalGiftPage {
  protected override readonly model = SevenivalViewModel.getInst();
}

class SevenFightRankSubView extends CarnivalRankPage {
  protected override readonly model = SevenivalViewModel.getInst();
}

export class SevenivalMainView extends CarnivalMainView {
  protected override readonly model = SevenivalViewModel.getInst();
  protected override readonly views = {
    tasks: CarnivalSubView, exchange: SevenExchangeSubView, gifts: CarnivalGiftSubView, ranking: SevenFightRankSubView,
  };
}
