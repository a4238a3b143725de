/*
 * Lists the attributes that HeroViewModel offers in two columns. init() builds the list once;
 * drawAttributes() observes the view model and fills the list anew when the attributes change.
 */
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroAttrItemRenderer } from '../../ui/hero/HeroAttrItemRenderer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroViewModel } from './HeroViewModel.ts';


export interface HeroAttrPopView extends Skins.HeroAttrPopSkin {}

/** All attributes of the current hero. */
@UIDef(['skins.HeroAttrPopSkin', 'skins.HeroAttrItemRendererSkin'], 'UI_Popup_Top')
export class HeroAttrPopView extends PopupView {
  /**
   * Set in init(), which has to run before drawAttributes() first uses it.
   */
  #list!: ListBind<HeroAttrItemRenderer>;

  protected override init(): void {
    this.#list = this.grpAttr.addComponent(ListBind).initialize({
      render: HeroAttrItemRenderer, renderSkin: 'skins.HeroAttrItemRendererSkin',
      layout: new TileLayout({ columns: 2 }), tileDist: 1, arrowShow: true,
    });
  }

  override open(): void {
    super.open();
  }

  @observer protected drawAttributes(): void {
    // Each redraw starts again from the first entry, even if the player had scrolled on.
    this.#list.setListData(HeroViewModel.getInst().heroAttrs).startAt(0);
  }
}
