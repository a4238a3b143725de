import { computed, observable } from 'mobx';
import { checkSystemOpen } from '../../core/gates/gates.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { openView, raise } from '../../core/views.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { FriendApplyDecision, FriendListKind } from './FriendConfig.ts';
import type { FriendRecord } from './FriendModel.ts';
import { FriendUtils } from './FriendUtils.ts';

export const FRIENDS_SYSTEM = 24;
const HOUR = 3_600_000;
const TO_ASK = 1;
const TAKEN = 1;
const { ARRAY, ADD, APPLY, BLACK } = FriendListKind;
/** The window's tabs in their order, and their names. */
const TABS = [[ARRAY, 1101], [ADD, 1102], [APPLY, 1103], [BLACK, 1104]] as const;
const Text = {
  noName: 1128, full: 1129, removeBlack: 1130, nowFriends: 1133, othersFull: 1137, addBlack: 7141, removeFriend: 7145,
} as const;

const ask = (tipStr: string, okCallBack: () => unknown) =>
  CommonUtils.showCommonTipView({ tipStr, tipAlign: 'center', tipStrVc: 0, okCallBack });
const isOnline = ({ lo = 0 }: FriendRecord) => lo <= 0;
const hoursAway = ({ lo = 0 }: FriendRecord) => Math.max(0, Math.floor(lo / HOUR));

/** Online friends come first, then those who left last; among equals the strongest. */
function compare(a: FriendRecord, b: FriendRecord): number {
  return Number(isOnline(b)) - Number(isOnline(a)) || hoursAway(a) - hoursAway(b) || Number(b.s) - Number(a.s);
}

/** What the friends' window shows and does. */
export class FriendViewModel extends ViewModel {
  /** The tab to show next. */
  curIndex: number = FriendListKind.ARRAY;
  /** What was searched for last; empty while suggestions show. */
  @observable accessor searchName = '';

  static getInst(): FriendViewModel {
    return singleton(FriendViewModel);
  }

  override init(): void {
    this.searchName = '';
    this.clearData();
  }

  clearData(): void {
    this.curIndex = FriendListKind.ARRAY;
  }

  changeView(kind: number): void {
    this.curIndex = kind;
  }

  setTargetIndex(kind: number): void {
    this.curIndex = kind;
  }

  @checkSystemOpen(FRIENDS_SYSTEM, true)
  jumpToView(kind: number = FriendListKind.ARRAY, backId?: number): void {
    const open = raise('FriendMainView');
    if (open) {
      open.selectView(kind);
      return;
    }
    this.setTargetIndex(kind);
    void openView('FriendMainView', backId);
  }

  // --- what is there ---

  @computed get friendTabDatas(): { id: number; name: string; isRed: boolean }[] {
    const { hg, hs } = user.friend;
    return TABS.map(([id, name]) => ({ id, name: i18n(name), isRed: id === ARRAY && Boolean(hg || hs) }));
  }

  @computed get isRed(): boolean {
    const { ha, hg, hs } = user.friend;
    return Boolean(ha || hg || hs);
  }

  @computed get friendArrayItemDatas(): FriendRecord[] {
    return GameUtils.copyTab(user.friend.f ?? []).sort(compare);
  }

  @computed get friendAddItemDatas(): FriendRecord[] {
    return GameUtils.copyTab(user.friend.se ?? []);
  }

  @computed get friendApplyItemDatas(): FriendRecord[] {
    return GameUtils.copyTab(user.friend.a ?? []);
  }

  @computed get friendBlackItemDatas(): FriendRecord[] {
    return GameUtils.copyTab(user.friend.b ?? []);
  }

  @computed get todayHasGetGift(): number {
    return Object.values(user.friend.g ?? {}).filter((state) => state === TAKEN).length;
  }

  // --- what the player does ---

  loadFriend = (): Promise<void> => user.friend.loadFriend();
  loadApply = (): Promise<void> => user.friend.loadApply();
  getGift = (tid: number): Promise<void> => user.friend.getGift(tid);
  giveGift = (tid: number): Promise<void> => user.friend.giveGift(tid);

  async recommend(): Promise<void> {
    await user.friend.recommend();
    this.searchName = '';
  }

  async search(name: string): Promise<void> {
    if (!name) {
      ToastUtils.showTipsDownToUp(i18n(Text.noName));
      return;
    }
    await user.friend.search(name);
    this.searchName = name;
  }

  /** Asks one player, or everybody found who can still be asked. */
  async addFriend(tids = '', all = false): Promise<void> {
    if (!all) return user.friend.addFriend(tids);
    const { se } = user.friend;
    if (se) await user.friend.addFriend(se.filter(({ k }) => k === TO_ASK).map(({ id }) => id).join());
  }

  removeFriend(tid: number): void {
    ask(i18n(Text.removeFriend), () => user.friend.removeFriend(tid));
  }

  addBlack(tid: number): void {
    ask(i18n(Text.addBlack), () => user.friend.addBlack(tid));
  }

  removeBlack({ id, n }: Pick<FriendRecord, 'id' | 'n'>): void {
    ask(i18n(Text.removeBlack, escapeMarkup(n)), () => user.friend.removeBlack(id));
  }

  /** Answers a request, or with -1 all of them. */
  async dealApply(tid: number, decision: number): Promise<void> {
    const isFull = (user.friend.f?.length ?? 0) >= FriendUtils.getFriendNum();
    if (decision === FriendApplyDecision.ACCEPT && isFull) {
      ToastUtils.showTipsDownToUp(i18n(Text.full));
      return;
    }
    const asked = this.friendApplyItemDatas;
    const { mg, nf = [] } = await user.friend.dealApply(tid, decision);
    const areOthersFull = mg !== undefined && mg !== null;
    for (const { n } of areOthersFull ? asked : nf) {
      ToastUtils.showTipsDownToUp(i18n(areOthersFull ? Text.othersFull : Text.nowFriends, escapeMarkup(n)), true);
    }
  }
}
