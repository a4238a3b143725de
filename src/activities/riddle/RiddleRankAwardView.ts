import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonRankRewardItem } from '../../ui/popups/CommonRankRewardItem.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';


export interface RiddleRankAwardView extends Skins.RiddleRankAwardSkin {}

/** What each rank wins. */
@UIDef(['skins.RiddleRankAwardSkin', 'skins.CommonRankRewardItemSkin'])
export class RiddleRankAwardView extends Fragment {
  #list!: ListBind<CommonRankRewardItem>;

  override onCreateView(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: CommonRankRewardItem, renderSkin: 'skins.CommonRankRewardItemSkin', layout: new VerticalLayout({ gap: 4, alignH: 'justify' }), arrowShow: true,
    });
    super.onCreateView();
  }

  @observer protected updateTime(): void {
    showTimeLeft(this.page, RiddleViewModel.getInst().getModel());
  }

  @observer protected drawAwards(): void {
    this.#list.setListData(RiddleViewModel.getInst().prizeRows);
  }
}
