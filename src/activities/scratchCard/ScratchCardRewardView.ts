import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { Prize } from './ScratchCardModel.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { confirm: 4, none: 26, worth: 3315, times: 3316 } as const;
const COLOUR = '#E3D8BC';

interface ScratchCardRewardItem extends Skins.ScratchCardRewardItemSkin {}

/** A prize, and how often it was won. */
class ScratchCardRewardItem extends ListRow<Prize | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, rw: { k, v } } = this.data;
    this.itemGrp.show({ itemData: ItemConfig.getData(k), count: v, isBottom: true });
    this.valueTxt.text = i18n(Text.times, ScratchCardViewModel.getInst().getRewardCount(id));
  }
}

export interface ScratchCardRewardView extends Skins.ScratchCardRewardViewSkin {}

/** All that the player's cards have won. */
@UIDef(['skins.ScratchCardRewardViewSkin', 'skins.ScratchCardRewardItemSkin'], 'UI_Popup_Top')
export class ScratchCardRewardView extends PopupView {
  #list!: ListBind<ScratchCardRewardItem>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardRewardItem, renderSkin: 'skins.ScratchCardRewardItemSkin', layout: new TileLayout({ columns: 4, gapH: 20, gapV: 30, alignH: 'center' }),
      arrowShow: true,
    });
    this.btn.showLabel(i18n(Text.confirm));
    this.closesBy(this.btn);
  }

  override open(): void {
    super.open();
    const { rewardShowList: prizes, getRewardCount } = ScratchCardViewModel.getInst();
    this.#list.setListData(prizes);
    this.#list.itemList.scrollToTop();
    const worth = prizes.reduce((sum, { id, rwv }) => sum + rwv * getRewardCount(id), 0);
    this.valueTxt.textFlow = tr1(Text.worth, COLOUR, BigNumUtils.format(worth));
    this.itemGrp.visible = prizes.length > 0;
    if (prizes.length) this.noneGrp.hide();
    else this.noneGrp.show(i18n(Text.none));
  }
}
