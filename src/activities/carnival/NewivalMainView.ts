/*
 * Puts together the main screen of activity 10054 from the carnival pages: each subclass supplies
 * the view model, and the main view names the page class for each section. All of them take the
 * same singleton, so a day chosen on one page holds for the others.
 */
import { UIDef } from '../../framework/views/UIDef.ts';
import { CarnivalExchangePage } from './CarnivalExchangePage.ts';
import { CarnivalGiftPage } from './CarnivalGiftPage.ts';
import { CarnivalMainView } from './CarnivalMainView.ts';
import { CarnivalRankPage } from './CarnivalRankPage.ts';
import { CarnivalTaskPage } from './CarnivalTaskPage.ts';
import { NewivalViewModel } from './CarnivalViewModel.ts';

@UIDef(['skins.NewCarnivalSubViewSkin', 'skins.CommRowSkin'])
class NewCarnivalSubView extends CarnivalTaskPage {
  /**
   * Being a field, this is set only once the base constructors have run, so those can't read it
   * yet.
   */
  protected override readonly model = NewivalViewModel.getInst();
  protected override readonly hasPages = false;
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
