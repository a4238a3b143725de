/*
 * Lists the attributes that the mecha books give in two columns of a popup, with a hint in their
 * place when there are none. The list is bound once in init, and drawAttributes fills it and
 * relies on that binding being there.
 */
import { i18n } from '../../core/i18n.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroAttrItemRenderer } from '../../ui/hero/HeroAttrItemRenderer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { MechaUtils } from './MechaUtils.ts';

const NONE = 22903;

export interface MechaBookAttrView extends Skins.MechaBookAttrViewSkin {}

/** What all active books give together. */
@UIDef(['skins.MechaBookAttrViewSkin', 'skins.HeroAttrItemRendererSkin'], 'UI_Popup_Top')
export class MechaBookAttrView extends PopupView {
  #list!: ListBind<HeroAttrItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: HeroAttrItemRenderer, renderSkin: 'skins.HeroAttrItemRendererSkin', tileDist: 1, arrowShow: true,
      layout: new TileLayout({ columns: 2, gapH: 0, gapV: 0 }),
    });
  }

  @observer protected drawAttributes(): void {
    const attributes = MechaUtils.getMechaBookAttrs();
    this.#list.setListData(attributes).startAt(0);
    // What counts is the length of each entry, not the number of entries: [[], []] still brings up
    // the hint, while one entry with something in it hides it.
    if (attributes.some(({ length }) => length)) this.hint.hide();
    else this.hint.show(i18n(NONE));
  }
}
