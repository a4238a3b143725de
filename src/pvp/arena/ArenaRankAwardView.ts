import { i18n } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { rangeOf } from '../../core/tables/ranges.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ranksOf, showRanks } from '../../ui/popups/rankLooks.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';

const Text = { beyond: 1705 } as const;
const LAST_COUNTED = 1000;

export interface ArenaRankAwardView extends Skins.ArenaRankAwardSkin {}

/** What each band of places is paid a day. */
@UIDef(['skins.ArenaRankAwardSkin', 'skins.ArenaRankAwardItemSkin'], Layer.UI_Popup_Top)
export class ArenaRankAwardView extends PopupView {
  #list!: ListBind<ArenaRankAwardItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpCont.addComponent(ListBind).initialize({
      render: ArenaRankAwardItem, renderSkin: 'skins.ArenaRankAwardItemSkin', layout: new VerticalLayout({ gap: 4 }),
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    this.#list.setListData(ArenaViewModel.getInst().awardList);
  }
}

interface ArenaRankAwardItem extends Skins.ArenaRankAwardItemSkin {}

class ArenaRankAwardItem extends ListRow<Tables['arena_rank']> {
  protected override dataChanged(): void {
    const [first, last] = rangeOf(this.data.ranks);
    showRanks(this, this.lbRank, first > LAST_COUNTED ? i18n(Text.beyond) : ranksOf(first, last));
    this.grpItem.showAwards(keyValues.str2kv(this.data.rankgift));
  }
}
