import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonRankRewardItem } from '../../ui/popups/CommonRankRewardItem.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

export interface RichStarRankRewView extends Skins.RichStarRankRewViewSkin {}

/** What each rank wins. */
@UIDef(['skins.RichStarRankRewViewSkin', 'skins.CommonRankRewardItemSkin'])
export class RichStarRankRewView extends Fragment {
  #list!: ListBind<CommonRankRewardItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: CommonRankRewardItem, renderSkin: 'skins.CommonRankRewardItemSkin', layout: new VerticalLayout({ gap: 4, alignH: 'justify' }), arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawAwards(): void {
    this.#list.setListData(RichStarViewModel.getInst().rankRewardShowList);
  }
}
