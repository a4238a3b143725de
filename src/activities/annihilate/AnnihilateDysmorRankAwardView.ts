import { ForbidRankAwardItem } from '../../ui/popups/ForbidRankAwardItem.ts';
import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';

const Text = { about: 2380 } as const;

export interface AnnihilateDysmorRankAwardView extends Skins.AnnihilateDysmorRankMainSkin {}

/** What the places of the chosen ranking win. */
@UIDef(['skins.AnnihilateDysmorRankMainSkin', 'skins.ForbidRankAwardItemSkin'], 'UI_Popup_Top')
export class AnnihilateDysmorRankAwardView extends PopupView {
  #list!: ListBind<ForbidRankAwardItem>;

  protected override init(): void {
    super.init();
    this.labTips.text = i18n(Text.about);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ForbidRankAwardItem, renderSkin: 'skins.ForbidRankAwardItemSkin', layout: new VerticalLayout({ gap: 8, alignH: 'justify' }), arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.#list.setListData(AnnihilateDysmorViewModel.getInst().getRankAwardData());
  }
}
