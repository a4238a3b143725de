import { MainData } from '../../boot/MainData.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { byTheWay } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { PayKind } from '../framework/PayKind.ts';
import { awardsAt } from '../framework/rewards.ts';
import { BackConfig, type DayReward, type ReturnGift } from './BackConfig.ts';
import { BackState } from './BackState.ts';

export const BackTab = { main: 0, login: 1, shop: 2, gifts: 3 } as const;

const Text = { active: 140, notActive: 141, lacks: 2070, question: 3622, isNewest: 3623 } as const;
const CLAIMED_LAST = 1000;

const isForLevel = ({ passlimit }: { passlimit: string }) => {
  const [least, most] = passlimit.split(';').map(Number);
  return least <= user.levels.passLevel && user.levels.passLevel <= most;
};

/** When the offer to a returning player stands, and what they can take of it. */
export class BackViewModel extends ViewModel {
  /** The window has shown by itself, or is about to. */
  isPop = false;

  static getInst(): BackViewModel {
    return singleton(BackViewModel);
  }

  get isOpenBackAct(): boolean {
    const { state, ecd = 0 } = user.back;
    return state === BackState.offered || (state === BackState.stays && ecd > 0);
  }

  get isActiveOldAct(): boolean {
    return user.back.state === BackState.stays;
  }

  get loginDay(): number {
    return user.back.day ?? 0;
  }

  getLoginHasGet(day: number): boolean {
    return user.back.hg.includes(day);
  }

  getLoginShowList(isSorted = false): DayReward[] {
    const rows = BackConfig.getDayReward().filter(isForLevel);
    const place = ({ id, day }: DayReward) => id + (this.getLoginHasGet(day) ? CLAIMED_LAST : 0);
    return isSorted ? rows.sort((a, b) => place(a) - place(b)) : rows;
  }

  getGiftHasBuyCount(id: number): number {
    return user.back.hb[id] ?? 0;
  }

  /** "1,1:100|50,1:200": what the highest level brings that the player has passed. */
  getGiftReward(reward: string): AwardEntry[] {
    return awardsAt(Object.fromEntries(reward.split('|').map((tier) => {
      const [level, awards] = tier.split(',');
      return [level, keyValues.str2kv(awards)];
    })));
  }

  get giftShowList(): ReturnGift[] {
    return BackConfig.getReturnGift().filter(isForLevel);
  }

  get shopShowList(): ListedGood[] {
    const { shop } = services;
    const page = ShopConfig.getPage(BackConfig.showPageId);
    return page ? shop.getShopItems(page).sort((a, b) => shop.setExchangSort(a) - shop.setExchangSort(b)) : [];
  }

  get isShowLoginRed(): boolean {
    return this.isActiveOldAct && this.getLoginShowList().some(({ day }) => day <= this.loginDay && !this.getLoginHasGet(day));
  }

  get isShowGiftRed(): boolean {
    return this.giftShowList.some(({ taskid, paytype, time }) => paytype === PayKind.free && this.getGiftHasBuyCount(taskid) < time);
  }

  get isShowBackRed(): boolean {
    return this.isShowLoginRed || this.isShowGiftRed;
  }

  openBackView(index: number = BackTab.main): void {
    if (!this.isOpenBackAct) return;
    closeView('BackMainView');
    void openView('BackMainView', { index });
  }

  goToNewServer(): void {
    if (!this.isOpenBackAct) return;
    const { newServer, lastServer } = MainData.accountData;
    if (!newServer || String(newServer.id) === String(lastServer?.id)) {
      ToastUtils.show(Text.isNewest);
      return;
    }
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.question), tipAlign: 'center', tipStrVc: 0,
      okCallBack: () => {
        byTheWay(() => user.back.goToNewServer());
        platform.reload();
      },
    });
  }

  sendNewServerGift(): Promise<void> {
    return user.back.sendNewServerGift(MainData.accountData.uid);
  }

  async openOldAct(): Promise<void> {
    if (!this.isOpenBackAct) return;
    if (this.isActiveOldAct) ToastUtils.show(Text.active);
    else await user.back.openOldAct();
  }

  async buyGift(id: number): Promise<void> {
    if (!this.#checkActive()) return;
    const gift = BackConfig.getReturnGiftVo(id);
    if (!gift || this.getGiftHasBuyCount(id) >= gift.time) return;
    if (gift.paytype === PayKind.free) {
      await user.back.buyGift(id);
    } else if (gift.paytype === PayKind.item) {
      const { k, v } = keyValues.str2kv1(gift.pid);
      if (CommonUtils.computedGoods(k, v)) await user.back.buyGift(id);
      else ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name ?? ''));
    } else if (services.rechargeConfig.getRechargeByid(gift.pid)) {
      await services.recharge.buyOffer(gift.pid);
    }
  }

  async getDayReward(day: number): Promise<void> {
    if (this.#checkActive() && day <= this.loginDay && !this.getLoginHasGet(day)) await user.back.getDayReward(day);
  }

  /** Called again whenever state or time change: shows the window by itself, once. */
  showBakcViewPop(): void {
    if (!this.isOpenBackAct || this.isPop || !user.back.hf) return;
    this.isPop = true;
    inTurn('offer', () => this.openBackView());
  }

  #checkActive() {
    if (!this.isActiveOldAct) ToastUtils.show(Text.notActive);
    return this.isActiveOldAct;
  }
}
