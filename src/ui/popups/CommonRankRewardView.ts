import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../lists/ListBind.ts';
import { CommonRankRewardItem, type RankRewardRow } from './CommonRankRewardItem.ts';
import { PopupView } from './PopupView.ts';

const ARROWS_OUT = 12;

export interface CommonRankRewardView extends Skins.CommonRankRewardViewSkin {}

/** What each rank wins. */
@UIDef('skins.CommonRankRewardViewSkin', 'UI_Popup_Top')
export class CommonRankRewardView extends PopupView {
  #list: ListBind<CommonRankRewardItem> | undefined;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: CommonRankRewardItem, renderSkin: 'skins.CommonRankRewardItemSkin',
      layout: new VerticalLayout({ gap: 4, paddingLeft: 7 }), arrowShow: true,
    });
    this.#list.itemList.setArrowOff(ARROWS_OUT);
  }

  override open({ showList, desc = '' }: { showList: readonly RankRewardRow[]; desc?: string }): void {
    super.open();
    this.labDes.text = desc;
    this.#list?.setListData(showList);
    this.#list?.itemList.scrollToTop();
  }
}
