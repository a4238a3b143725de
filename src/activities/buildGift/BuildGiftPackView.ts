import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BuildPlanGiftItem, packRow } from '../chosenPacks/BuildPlanGiftItem.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';


export interface BuildGiftPackView extends Skins.BuildGiftPackViewSkin {}

/** Packs whose contents the player partly chooses. */
@UIDef(['skins.BuildGiftPackViewSkin', 'skins.BuildPlanGiftItemSkin', 'skins.BuildPlanShowItemSkin'])
export class BuildGiftPackView extends Fragment {
  readonly #model = user.activity.models[10032];
  #list!: ListBind<BuildPlanGiftItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: BuildPlanGiftItem, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawPacks(): void {
    this.#list.setListData(BuildGiftViewModel.getInst().packDatas.map((pack) => packRow(this.#model, pack)));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model);
  }
}
