import { i18n, tr1 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { FriendApplyDecision, FriendConfig } from './FriendConfig.ts';
import { FriendList, showPerson } from './FriendList.ts';
import type { FriendRecord } from './FriendModel.ts';
import { FriendUtils } from './FriendUtils.ts';
import { FriendViewModel } from './FriendViewModel.ts';

const Text = {
  name: 1109, online: 1110, offline: 1111, refuseAll: 1121, acceptAll: 1122, friends: 1123, requests: 1124, refuse: 1125,
  accept: 1126, empty: 1135,
} as const;
const ALL = -1;
const { ACCEPT, REFUSE } = FriendApplyDecision;

export interface FriendApplyView extends Skins.FriendApplySkin {}

/** Who would like to be the player's friend. */
@UIDef(['skins.FriendApplySkin', 'skins.FriendApplyItemRendererSkin'], Layer.UI_Popup_Top)
export class FriendApplyView extends UIView {
  readonly #friends = FriendViewModel.getInst();
  #list!: FriendList;
  /** Who has been answered stays until the page closes: nobody else moves under the finger. */
  #shown: readonly FriendRecord[] = [];

  protected override init(): void {
    this.#list = new FriendList(this, FriendApplyItemRenderer, 'skins.FriendApplyItemRendererSkin');
    this.labEmpty.text = i18n(Text.empty);
    Object.assign(this.btnRefuse, { label: i18n(Text.refuseAll), onclick: () => this.#friends.dealApply(ALL, REFUSE) });
    Object.assign(this.btnAccept, { label: i18n(Text.acceptAll), onclick: () => this.#friends.dealApply(ALL, ACCEPT) });
    takeTurns(this.btnRefuse, this.btnAccept);
  }

  override open(): void {
    this.#shown = [];
    super.open();
    void this.#friends.loadApply();
  }

  @observer protected updateList(): void {
    const requests = this.#friends.friendApplyItemDatas;
    this.#shown = [...this.#shown, ...requests.filter(({ id }) => !this.#shown.some((one) => one.id === id))];
    // copies: each row is drawn anew, and tells how it was answered
    this.#list.show(this.#shown.map((one) => ({ ...one })));
    for (const button of [this.btnRefuse, this.btnAccept]) UIUtils.setGrayFilter(button, !requests.length);
    this.labFriend.text = i18n(Text.friends, user.friend.f?.length ?? 0, FriendUtils.getFriendNum());
    this.labApply.text = i18n(Text.requests, requests.length, Number.parseInt(FriendConfig.getInitValue('apply'), 10));
  }
}

interface FriendApplyItemRenderer extends Skins.FriendApplyItemRendererSkin {}

class FriendApplyItemRenderer extends ListRow<FriendRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const friends = FriendViewModel.getInst();
    Object.assign(this.btnRefuse, { label: i18n(Text.refuse), onclick: () => friends.dealApply(this.data.id, REFUSE) });
    Object.assign(this.btnAccept, { label: i18n(Text.accept), onclick: () => friends.dealApply(this.data.id, ACCEPT) });
    takeTurns(this.btnRefuse, this.btnAccept);
  }

  protected override dataChanged(): void {
    const { id, n, lo = 0 } = this.data;
    const isIn = (list: readonly FriendRecord[] = []) => list.some((one) => one.id === id);
    showPerson(this, this.data);
    this.btnRefuse.visible = this.btnAccept.visible = isIn(user.friend.a);
    this.imgSuccess.visible = !this.btnAccept.visible && isIn(user.friend.f);
    UIUtils.setGrayFilter(this, !this.btnAccept.visible && !this.imgSuccess.visible);
    this.labName.textFlow = tr1(Text.name, escapeMarkup(n), i18n(lo <= 0 ? Text.online : Text.offline));
  }
}
