import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { FriendList, showPerson } from './FriendList.ts';
import type { FriendRecord } from './FriendModel.ts';
import { FriendViewModel } from './FriendViewModel.ts';

const Text = { prompt: 1116, search: 1117, refresh: 1118, addAll: 1119, add: 1120, empty: 1136 } as const;
const State = { free: 1, asked: 2, done: 3 } as const;

export interface FriendAddView extends Skins.FriendAddSkin {}

/** Players who might become friends: suggested, or found by their names. */
@UIDef(['skins.FriendAddSkin', 'skins.FriendAddItemRendererSkin'], Layer.UI_Popup_Top)
export class FriendAddView extends UIView {
  readonly #friends = FriendViewModel.getInst();
  #list!: FriendList;
  /** Whom the field named last by itself. */
  #named: string | undefined;

  protected override init(): void {
    this.#list = new FriendList(this, FriendAddItemRenderer, 'skins.FriendAddItemRendererSkin');
    this.editName.prompt = i18n(Text.prompt);
    this.labEmpty.text = i18n(Text.empty);
    Object.assign(this.btnSearch, { label: i18n(Text.search), onclick: () => this.#friends.search(this.editName.text) });
    Object.assign(this.btnRefresh, { label: i18n(Text.refresh), onclick: () => this.#friends.recommend() });
    Object.assign(this.btnAdd, { label: i18n(Text.addAll), onclick: () => this.#friends.addFriend('', true) });
  }

  override open(): void {
    super.open();
    void App.TimerMgr.nextFrame().then(() => this.#friends.recommend());
  }

  @observer protected updateList(): void {
    const { friendAddItemDatas, searchName } = this.#friends;
    this.#list.show(friendAddItemDatas);
    UIUtils.setGrayFilter(this.btnAdd, !friendAddItemDatas.some(({ k }) => k === State.free));
    // friends' news come while the player is writing a name
    if (this.#named !== searchName) this.editName.text = this.#named = searchName;
    this.imgTitle.source = searchName ? 'hy_fonts_ssjg_png' : 'hy_fonts_hytj_png';
  }
}

interface FriendAddItemRenderer extends Skins.FriendAddItemRendererSkin {}

class FriendAddItemRenderer extends ListRow<FriendRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    Object.assign(this.btnAdd, {
      label: i18n(Text.add), onclick: () => FriendViewModel.getInst().addFriend(String(this.data.id)),
    });
  }

  protected override dataChanged(): void {
    const { n, k } = this.data;
    showPerson(this, this.data);
    this.labName.text = n;
    this.btnAdd.visible = k === State.free;
    this.imgWait.visible = k === State.asked;
    this.imgSuccess.visible = k === State.done;
  }
}
