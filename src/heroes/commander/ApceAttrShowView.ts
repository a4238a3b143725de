/*
 * Shows in a popup what all owned things of one kind add up to. The kind isn't handed over: it is
 * tabCurrentId of the shared AppearanceViewModel, so the popup follows the tab chosen in the
 * window behind it. Opening it draws the sums, and drawSums sets the list, the notice for an empty
 * one and the title from the same kind.
 */
import { i18n } from '../../core/i18n.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroAttrItemRenderer } from '../../ui/hero/HeroAttrItemRenderer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { AppearanceViewModel } from './AppearanceViewModel.ts';

const Text = { about: 1026, none: 277 } as const;
const TOP = { belowTitle: 160, alone: 88 };

export interface ApceAttrShowView extends Skins.ApceAttrShowSkin {}

/** What all that the player owns of a kind adds. */
@UIDef(['skins.ApceAttrShowSkin', 'skins.HeroAttrItemRendererSkin'], 'UI_Popup_Top')
export class ApceAttrShowView extends PopupView {
  #list!: ListBind<HeroAttrItemRenderer>;

  protected override init(): void {
    this.labDesc.text = i18n(Text.about);
    this.labNone.text = i18n(Text.none);
    this.#list = this.grpAttr.addComponent(ListBind).initialize({
      render: HeroAttrItemRenderer, renderSkin: 'skins.HeroAttrItemRendererSkin',
      layout: new TileLayout({ columns: 2 }), tileDist: 1, arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.drawSums();
  }

  @observer protected drawSums(): void {
    const model = AppearanceViewModel.getInstance();
    const sums = model.getTotalAttrByType(model.tabCurrentId);
    // Sums are dealt out by even and odd index, an array for each column: five of them become 0,
    // 2, 4 and 1, 3. Without sums both arrays are empty and labNone is shown.
    this.#list.setListData([0, 1].map((column) => sums.filter((_, index) => index % 2 === column))).startAt(0, model.tabCurrentId);
    this.labNone.visible = !sums.length;
    const title = model.getAttrTitleSource(model.tabCurrentId);
    this.titleImg.source = title || undefined;
    // Without a title picture the sums move up from 160 to 88.
    this.grpSums.top = title ? TOP.belowTitle : TOP.alone;
  }
}
