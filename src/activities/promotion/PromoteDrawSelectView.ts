import { action } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const SURE = 4;

export interface PromoteDrawSelectView extends Skins.PromoteDrawSelectViewSkin {}

/** Which award shall be the final one? */
@UIDef(['skins.PromoteDrawSelectViewSkin', 'skins.PromoteDrawSelectItemSkin'], 'UI_Popup_Top')
export class PromoteDrawSelectView extends PopupView {
  readonly #model = PromoteViewModel.getInst();
  #list!: ListBind<PromoteDrawSelectItem>;
  #rewards: readonly AwardEntry[] = [];

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: PromoteDrawSelectItem, renderSkin: 'skins.PromoteDrawSelectItemSkin', layout: new HorizontalLayout({ gap: 22 }), arrowShow: true,
    }, (_, index) => this.#choose(index));
    this.btn.showLabel(i18n(SURE));
    this.btn.onclick = () => this.#model.setDrawIndex(this.#model.curRewardIndex);
    holdsUp(this.btn, this.grpList);
  }

  override open({ rewards }: { rewards: readonly AwardEntry[] }): void {
    super.open();
    this.#rewards = rewards;
    this.#choose(Math.max(0, this.#model.curRewardIdx));
    this.#list.itemList.scrollToTop();
    this.drawRewards();
  }

  @observer protected drawRewards(): void {
    const { curRewardIndex } = this.#model;
    this.#list.setListData(this.#rewards.map((award, index) => ({ award, isChosen: index === curRewardIndex })));
  }

  @action #choose(index: number) {
    this.#model.curRewardIndex = index;
  }
}

interface PromoteDrawSelectItem extends Skins.PromoteDrawSelectItemSkin {}

class PromoteDrawSelectItem extends ListRow<{ award: AwardEntry; isChosen: boolean }> {
  protected override dataChanged(): void {
    super.dataChanged();
    const { award: { k, v }, isChosen } = this.data;
    this.icon.show({ itemData: ItemConfig.getData(k), count: v, isBottom: true, isClick: false });
    this.selectImg.visible = isChosen;
  }
}
