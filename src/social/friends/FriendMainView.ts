import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { FriendAddView } from './FriendAddView.ts';
import { FriendApplyView } from './FriendApplyView.ts';
import { FriendArrayView } from './FriendArrayView.ts';
import { FriendBlackView } from './FriendBlackView.ts';
import { FriendListKind } from './FriendConfig.ts';
import { FriendViewModel } from './FriendViewModel.ts';

const { ARRAY, ADD, APPLY, BLACK } = FriendListKind;
const PAGES: Readonly<Record<number, new () => UIView>> = {
  [ARRAY]: FriendArrayView, [ADD]: FriendAddView, [APPLY]: FriendApplyView, [BLACK]: FriendBlackView,
};
const TAB = { gap: 6, height: 64, labSize: 24 };
const DOT = -4;

export interface FriendMainView extends Skins.FriendMainSkin {}

/** The friends' window. Each tab is a view of its own that lies over it. */
@UIDef('skins.FriendMainSkin', Layer.UI_Popup_Top)
export class FriendMainView extends UIView {
  readonly #friends = FriendViewModel.getInst();
  /** The place that the player returns to. */
  #backId: number | undefined;

  override hasShade(): boolean {
    return true;
  }

  /** Its tabs are views beside it: they would not grow with it. */
  override popsUp(): boolean {
    return false;
  }

  override pageOver(): BaseUiView | undefined {
    return this.tabView.page;
  }

  protected override init(): void {
  }

  override open(backId?: number): void {
    super.open();
    this.#backId = backId;
    // the lists that are there show until then
    void this.#friends.loadFriend();
    void this.#friends.loadApply();
    const tabs = this.#friends.friendTabDatas;
    const width = Math.floor((this.tabView.width - TAB.gap * (tabs.length - 1)) / tabs.length);
    this.tabView.setGap(TAB.gap);
    this.tabView.setBtnHashData(tabs.map(({ id, name }) => ({ id, name, view: PAGES[id], tabBtnData: { ...TAB, width } })));
    this.selectView(this.#friends.curIndex);
  }

  override close(): void {
    super.close();
    this.tabView.dispose();
    this.#friends.clearData();
  }

  /** Closed by the player, it leads back; whoever goes on to a talk isn't led back. */
  override closeWidget(): void {
    super.closeWidget();
    if (this.#backId) route(this.#backId);
  }

  selectView(kind: number): void {
    this.tabView.onButtonClick(kind);
  }

  @observer protected changeView(): void {
    this.#friends.changeView(this.tabView.currentIndex);
  }

  @observer protected udpateReds(): void {
    void this.tabView.dataList;
    for (const { id, isRed } of this.#friends.friendTabDatas) this.tabView.updateReddotTab(id, isRed, DOT, DOT);
  }

  @observer protected udpateLabApply(): void {
    const count = user.friend.a?.length ?? 0;
    this.grpApply.visible = count > 0;
    this.labApply.text = count;
  }
}
