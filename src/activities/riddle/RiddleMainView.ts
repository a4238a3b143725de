import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { SingletonActivityBehavior } from '../framework/SingletonActivityBehavior.ts';
import { RiddleRankAwardView } from './RiddleRankAwardView.ts';
import { RiddleRankView } from './RiddleRankView.ts';
import { RiddleView } from './RiddleView.ts';

const Text = { quiz: 8405, ranking: 8406, awards: 8407 } as const;
const Page = { quiz: 0, ranking: 1, awards: 2 } as const;

export interface RiddleMainView extends Skins.RiddleMainSkin {}

/** The quiz, its ranking, and what the ranks win. */
@UIDef('skins.RiddleMainSkin', 'UI_Popup_Top')
export class RiddleMainView extends TabbedView {
  constructor() {
    super();
    this.addComponent(SingletonActivityBehavior);
  }

  override getContainer() {
    return this.grpSub;
  }

  protected override init(): void {
    super.init();
    this.setPages(this.grpTab, [
      { id: Page.quiz, name: i18n(Text.quiz), page: RiddleView },
      { id: Page.ranking, name: i18n(Text.ranking), page: RiddleRankView },
      { id: Page.awards, name: i18n(Text.awards), page: RiddleRankAwardView },
    ], 0);
  }

  override open(): void {
    super.open();
    this.pages.open(Page.quiz);
  }
}
