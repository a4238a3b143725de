import { services } from '../../core/services.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { callLater } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ITEM_RENDERER_SKIN, ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

const TAB = { width: 142, height: 64 };

export interface RecruitPrePopView extends Skins.RecruitPrePopSkin {}

/** Who can be recruited, camp by camp. */
@UIDef('skins.RecruitPrePopSkin', 'UI_Popup_Top')
export class RecruitPrePopView extends PopupView {
  #list!: ListBind<ItemIconView>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ItemIconView, renderSkin: ITEM_RENDERER_SKIN, tileDist: 1,
      layout: new TileLayout({ columns: 4, gapH: 36, gapV: 20, paddingLeft: 6, paddingTop: 6 }),
    });
  }

  override open(): void {
    super.open();
    const { recruit } = services;
    recruit.selectCamp();
    this.tabCamp.setGap(8);
    this.tabCamp.setBtnHashData(recruit.preTabDatas.map(({ name }, id) => ({
      id, name, tabBtnData: TAB, onButtonClick: (index) => recruit.changePreIndex(index),
    })));
    callLater(() => this.isClosed || this.tabCamp.onButtonClick(recruit.getInitPreIndex), this);
  }

  override close(): void {
    this.tabCamp.dispose();
    super.close();
  }

  @observer protected drawHeroes(): void {
    this.#list.setListData(services.recruit.preHeros).startAt(0);
  }
}
