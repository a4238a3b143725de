import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click, holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

const CONFIRM = 4;

interface ScratchCardSelectItem extends Skins.ScratchCardSelectItemSkin {}

/** A type of rewards; a tap marks it. */
class ScratchCardSelectItem extends ListRow<ScratchCardViewModel['rewardSelectList'][number] | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.data && ScratchCardViewModel.getInst().setRewardType(this.data.type);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { titleDesc, iconId, isSelect } = this.data;
    this.titleTxt.text = titleDesc;
    this.icon.show({ itemData: ItemConfig.getData(iconId) });
    this.maskGrp.visible = isSelect;
  }
}

export interface ScratchCardSelectView extends Skins.ScratchCardSelectViewSkin {}

/** Which rewards shall the cards hold? */
@UIDef(['skins.ScratchCardSelectViewSkin', 'skins.ScratchCardSelectItemSkin'], 'UI_Popup_Top')
export class ScratchCardSelectView extends PopupView {
  readonly #model = ScratchCardViewModel.getInst();
  #list!: ListBind<ScratchCardSelectItem>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardSelectItem, renderSkin: 'skins.ScratchCardSelectItemSkin', layout: new HorizontalLayout({ gap: 19 }),
    });
    this.btn.showLabel(i18n(CONFIRM));
    this.btn.onclick = () => this.#confirm();
    holdsUp(this.btn, this.itemGrp);
  }

  override open(): void {
    super.open();
    this.#model.setRewardType(this.#model.rewardType);
  }

  @observer protected updateView(): void {
    this.#list.setListData(this.#model.rewardSelectList);
  }

  #confirm() {
    const { curRewardType, rewardType } = this.#model;
    if (curRewardType && curRewardType !== rewardType) return closing('ScratchCardSelectView', this.#model.selectRewardType(curRewardType));
    this.closeWidget();
    return undefined;
  }
}
