import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { DragonBoatGameViewModel } from './DragonBoatGameViewModel.ts';

const ARROWS_OUT = 12;
const AWARDS = { gap: 18, scale: 0.75 };

interface RewardLookItem extends Skins.RewardLookItem {}

/** What a range of scores wins. */
class RewardLookItem extends ListRow<DragonBoatGameViewModel['DuanWuGameRewardVo'][number] | undefined> {
  #awards: CommIconContainer | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#awards = CommIconContainer.addContainer(this.rewardGrp, false);
    this.#awards.scaleX = this.#awards.scaleY = AWARDS.scale;
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#awards?.clear();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data || !this.#awards) return;
    this.rankTxt.text = this.data.itg;
    showAwardRow(this.#awards, this.data.rw, AWARDS);
  }
}

export interface RewardLookView extends Skins.RewardLookViewSkin {}

/** What each score wins. */
@UIDef(['skins.RewardLookViewSkin', 'skins.RewardLookItem'], 'UI_Popup_Top')
export class RewardLookView extends PopupView {
  readonly #model = DragonBoatGameViewModel.getInst();
  #list!: ListBind<RewardLookItem>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: RewardLookItem, renderSkin: 'skins.RewardLookItem', layout: new VerticalLayout({ gap: 4 }), arrowShow: true,
    });
    this.#list.itemList.setArrowOff(ARROWS_OUT);
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    this.#list.setListData(this.#model.DuanWuGameRewardVo);
  }
}
