import { checkSystemOpen } from '../../core/gates/gates.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { stepAside } from '../../core/wayBack.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import { FriendConfig, FriendListKind } from './FriendConfig.ts';
import { FriendList, showPerson } from './FriendList.ts';
import type { FriendRecord } from './FriendModel.ts';
import { FriendUtils } from './FriendUtils.ts';
import { FriendViewModel } from './FriendViewModel.ts';

const Text = { meet: 1102, empty: 1105, takeAll: 1106, giveAll: 1107, chat: 1108, name: 1109, limit: 1138 } as const;
const FRIENDS = 3801;
const CHAT_SYSTEM = 35;
const PRIVATE_CHAT = 20017;
const ALL = -1;
const WAITS = 0;

export interface FriendArrayView extends Skins.FriendArraySkin {}

/** The player's friends, and the gifts of the day. */
@UIDef(['skins.FriendArraySkin', 'skins.FriendItemRendererSkin'], Layer.UI_Popup_Top)
export class FriendArrayView extends UIView {
  readonly #friends = FriendViewModel.getInst();
  #list!: FriendList;

  protected override init(): void {
    this.#list = new FriendList(this, FriendItemRenderer, 'skins.FriendItemRendererSkin');
    this.labEmpty.textFlow = tr1(Text.empty);
    const meet = () => route(FRIENDS, { type: FriendListKind.ADD });
    this.labEmpty.addComponent(Click).trigger = meet;
    Object.assign(this.btnMeet, { label: i18n(Text.meet), onclick: meet });
    this.btnGet.label = i18n(Text.takeAll);
    this.btnGive.label = i18n(Text.giveAll);
    claimsAll(this.btnGet, { waits: () => Boolean(user.friend.hg), claim: () => this.#friends.getGift(ALL) });
    claimsAll(this.btnGive, { waits: () => Boolean(user.friend.hs), claim: () => this.#friends.giveGift(ALL) });
    this.btnGet.addComponent(Reddot).listener = () => Boolean(user.friend.hg);
    this.btnGive.addComponent(Reddot).listener = () => Boolean(user.friend.hs);
  }

  @observer protected updateList(): void {
    this.#list.show(this.#friends.friendArrayItemDatas);
  }

  @observer protected updateLimit(): void {
    const most = Number.parseInt(FriendConfig.getInitValue('dailyLimit'), 10);
    this.limitTxt.text = i18n(Text.limit, Math.max(0, most - this.#friends.todayHasGetGift), most);
  }
}

interface FriendItemRenderer extends Skins.FriendItemRendererSkin {}

/** A friend. */
class FriendItemRenderer extends ListRow<FriendRecord> {
  readonly #friends = FriendViewModel.getInst();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGet.taps = 'claim';
    this.btnGet.onclick = () => this.#friends.getGift(this.data.id);
    this.btnGive.onclick = () => this.#friends.giveGift(this.data.id);
    Object.assign(this.btnChat, { label: i18n(Text.chat), onclick: () => this.chat() });
  }

  protected override dataChanged(): void {
    const { id, n, lo } = this.data;
    showPerson(this, this.data);
    this.labName.textFlow = tr1(Text.name, escapeMarkup(n), FriendUtils.getTimeStr(lo));
    const { g, s } = user.friend;
    this.btnGet.visible = g?.[id] === WAITS;
    this.btnGive.visible = !s?.includes(id);
    this.labGiven.visible = !this.btnGive.visible;
  }

  @checkSystemOpen(CHAT_SYSTEM, true)
  chat(): void {
    const { id, n, h, lv } = this.data;
    user.chat.setTargetId({ aid: id, n, i: h, lv });
    if (route(PRIVATE_CHAT)) stepAside('FriendMainView');
  }
}
