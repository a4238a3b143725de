import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { ChallengeRank } from './OpenServerChallengeModel.ts';
import { OpenServerChallRankItem } from './OpenServerChallRankItem.ts';

const EMPTY = 8168;

export interface OpenServerChallRankView extends Skins.OpenServerChallRankSkin {}

/** Who was the first to beat a boss. */
@UIDef(['skins.OpenServerChallRankSkin', 'skins.OpenServerChallRankItemSkin', 'skins.HeadPortraitSkin'], 'UI_Popup_Top')
export class OpenServerChallRankView extends PopupView {
  #list!: ListBind<OpenServerChallRankItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: OpenServerChallRankItem, renderSkin: 'skins.OpenServerChallRankItemSkin', layout: new VerticalLayout({ gap: 8, alignH: 'justify' }), arrowShow: true,
    });
  }

  override open(ranks: readonly ChallengeRank[] = []): void {
    super.open();
    this.#list.setListData(ranks);
    this.#list.itemList.scrollToTop();
    if (ranks.length) this.hint.hide();
    else this.hint.show(i18n(EMPTY));
  }
}
