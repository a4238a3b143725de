/*
 * Shows the packs of the build plan as a vertical list, with the time that is left. The view model
 * gives the packs, packRow turns each into a row together with the activity's model, and
 * BuildPlanGiftItem draws it.
 */
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BuildPlanGiftItem, packRow } from '../chosenPacks/BuildPlanGiftItem.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { BuildPlanViewModel } from './BuildPlanViewModel.ts';

export interface BuildPlanGiftView extends Skins.BuildPlanGiftViewSkin {}

/** Packs of which the player chooses a part. */
@UIDef(['skins.BuildPlanGiftViewSkin', 'skins.BuildPlanGiftItemSkin', 'skins.BuildPlanShowItemSkin'])
export class BuildPlanGiftView extends Fragment {
  readonly #model = BuildPlanViewModel.getInst();
  /**
   * Set in onCreateView, which therefore has to run before open or drawPacks touches it.
   */
  #packs!: ListBind<BuildPlanGiftItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#packs = this.itemGrp.addComponent(ListBind).initialize({ render: BuildPlanGiftItem, layout: new VerticalLayout({ gap: 4 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    // A page opened again starts at the first pack, not where it was left.
    this.#packs.itemList.scrollToTop();
  }

  @observer protected drawPacks(): void {
    this.#packs.setListData(this.#model.curPackVos.map((pack) => packRow(this.#model.getModel(), pack)));
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }
}
