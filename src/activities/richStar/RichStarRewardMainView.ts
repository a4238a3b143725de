import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { RichStarRankRewView } from './RichStarRankRewView.ts';
import { RichStarRankView } from './RichStarRankView.ts';

const Tab = { ranking: 0, awards: 1 } as const;
const Text = { ranking: 3718, awards: 2386 } as const;

export interface RichStarRewardMainView extends Skins.RichStarRewardMainViewSkin {}

/** Who has come furthest, and what the places bring. */
@UIDef('skins.RichStarRewardMainViewSkin', 'UI_Popup_Top')
export class RichStarRewardMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    this.setPages(this.tabView, [
      { id: Tab.ranking, name: i18n(Text.ranking), page: RichStarRankView },
      { id: Tab.awards, name: i18n(Text.awards), page: RichStarRankRewView },
    ]);
  }

  override open({ index = Tab.ranking }: { index?: number } = {}): void {
    super.open();
    this.pages.open(index);
  }
}
