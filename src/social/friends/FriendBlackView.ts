import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { FriendList, showPerson } from './FriendList.ts';
import type { FriendRecord } from './FriendModel.ts';
import { FriendViewModel } from './FriendViewModel.ts';

const Text = { remove: 1127, empty: 1134 } as const;

export interface FriendBlackView extends Skins.FriendBlackSkin {}

/** Whom the player doesn't want to hear of. */
@UIDef(['skins.FriendBlackSkin', 'skins.FriendBlackItemRendererSkin'], Layer.UI_Popup_Top)
export class FriendBlackView extends UIView {
  #list!: FriendList;

  protected override init(): void {
    this.#list = new FriendList(this, FriendBlackItemRenderer, 'skins.FriendBlackItemRendererSkin');
    this.labEmpty.text = i18n(Text.empty);
  }

  @observer protected updateList(): void {
    this.#list.show(FriendViewModel.getInst().friendBlackItemDatas);
  }
}

interface FriendBlackItemRenderer extends Skins.FriendBlackItemRendererSkin {}

class FriendBlackItemRenderer extends ListRow<FriendRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    Object.assign(this.btnRemove, { label: i18n(Text.remove), onclick: () => FriendViewModel.getInst().removeBlack(this.data) });
  }

  protected override dataChanged(): void {
    showPerson(this, this.data);
    this.labName.text = this.data.n;
  }
}
