import { action, computed } from 'mobx';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { closing } from '../../core/lostReplies.ts';
import { routeOver } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { LineUpInfo } from '../LineUpInfo.ts';
import { isProtected, isRobbable, LocalMineWarUtils, MineState, MineWarUtils } from './MineWarUtils.ts';
import type { MineWarModel } from './MineWarModel.ts';
import type { MineWarMineRecord } from './MineWarRecords.ts';
import { CROSS_SERVER, MineItem, type MineWar, OWN_SERVER } from './wars.ts';

const Text = {
  closed: 643, noneLeft: 657, isProtected: 658, leavesOnVictory: 640, leaves: 641, gives: 7908, store: 637, sharedLately: 699,
  buyTokens: 666, tokenHint: 649, buySigns: 648, signHint: 647,
} as const;
const FIRST_AREA = 1;
const QUESTION = { tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20 } as const;

/** What the pop-up of a mine opens with: the mine, its kind, and who holds it. */
export interface MineLook {
  id: number;
  mineId: number;
  arrData?: LineUpInfo;
}

/** What the player can do in a mine war. */
export class MineWarViewModel extends ViewModel {
  static getInst = (): MineWarViewModel => singleton(MineWarViewModel);
  readonly war: MineWar = CROSS_SERVER;
  readonly utils = MineWarUtils;
  /** Free occupations that the screens count with. */
  readonly freeCount = 2;

  get store(): MineWarModel {
    return user[this.war.store];
  }

  /** Whether the player holds a mine. */
  @computed get isExist(): boolean {
    return this.store.ucd > 0;
  }

  /** Mines of the own legion in the area that the player looks at. */
  @computed get strengthenByid(): number {
    const { mineArea, mineAreaMap } = this.store;
    const marks = mineArea === undefined ? undefined : mineAreaMap.get(mineArea);
    return [...(marks?.values() ?? [])].filter((mark) => mark === 0).length;
  }

  @computed get Red(): boolean {
    if (versionDisable() || !this.touchEnabled) return false;
    const { freeMineNum, package: stored } = this.store;
    return !this.isExist && (Number(user.bag.getCount(MineItem.token)) >= 1 || freeMineNum < this.freeCount || stored.length > 0);
  }

  @computed get touchEnabled(): boolean {
    return checkSystemOpenCondition(this.war.system, false) && this.store.state && this.store.isLoaded;
  }

  async openMineWarView(): Promise<void> {
    if (!checkSystemOpenCondition(this.war.system)) return;
    if (!this.store.state) {
      ToastUtils.showTipsDownToUp(i18n(Text.closed));
      return;
    }
    user.open.visit(this.war.system);
    void this.openMineInfoReq(FIRST_AREA);
    void this.store.openPackgeReq();
    await openView(this.war.views.map);
  }

  /** Back to the map and to the area that the player was in. */
  async comeBack(area = this.store.mineArea ?? FIRST_AREA): Promise<void> {
    await routeOver(this.war.hall, this.war.route);
    await this.openMineInfoReq(area);
  }

  @action update(seconds: number): void {
    const { store } = this;
    if (!store?.state || !store.isLoaded) return;
    for (const mine of store.mineInfo.values()) {
      if (mine.pcd > 0) {
        mine.pcd -= seconds;
        store.notify();
      }
    }
    for (const mine of store.mineInfo.values()) {
      if (mine.ucd <= 0) continue;
      mine.ucd -= seconds;
      if (mine.ucd > 0) store.notify();
      else this.#reload(store.mineArea!);
    }
    const wasHeld = this.isExist;
    for (const own of ['ucd', 'pcd', 'cd'] as const) if (store[own] > 0) store[own] -= seconds;
    if (wasHeld && !this.isExist) store.lookIntoStore();
  }

  #reload(area: number) {
    App.TimerMgr.doFrame(1, 1, () => void this.openMineInfoReq(area), this);
  }

  getMineVoById = (id: number): MineWarMineRecord | undefined => this.store.mineInfo.get(id);

  /** Takes a mine, or fights for it. */
  occupyMineReq(id: number, area: number): Promise<void> | void {
    return this.#hasAttempts() ? this.occupy(id, area) : undefined;
  }

  /** Tells the player when they can't take another mine. */
  #hasAttempts(): boolean {
    const free = Number(this.store.config.getInitValue('freeMiningNum')) - this.store.freeMineNum;
    if (Number(user.bag.getCount(MineItem.token)) + free > 0) return true;
    ToastUtils.showTipsDownToUp(i18n(Text.noneLeft));
    this.offerTokens();
    return false;
  }

  /** Overridable. */
  protected offerTokens(): void {
    this.onAddMineNum();
  }

  protected occupy(id: number, area: number): Promise<void> | void {
    const state = this.utils.getMineWarState(id);
    if (isProtected(state)) ToastUtils.showTipsDownToUp(i18n(Text.isProtected));
    else if (state === MineState.free) return this.#unlessHeld(Text.leaves, () => this.store.occupyMineReq(id, area));
    else if (isRobbable(state)) {
      const { aid } = this.getMineVoById(id)!;
      return this.#unlessHeld(Text.leavesOnVictory, () => this.store.changeMineReq(id, aid, area));
    }
    return undefined;
  }

  /** Who would lose a mine by it is asked first. */
  #unlessHeld(question: number, take: () => Promise<void>): Promise<void> | void {
    if (!this.isExist) return take();
    CommonUtils.showCommonTipView({ ...QUESTION, tipStr: i18n(question), okCallBack: take });
    return undefined;
  }

  /** Tells about a mine, and about who holds it. */
  async getHeroLineUpReq(id: number, area: number, mineId: number): Promise<void> {
    const holder = this.getMineVoById(id);
    const arrData = holder && (await this.store.openHeroLineUpRes(this.war.lineUp, String(holder.aid), area));
    await openView(this.war.views.occupy, { id, mineId, arrData });
  }

  onAddMineNum = (): void => this.#openShop({ titileStr: i18n(Text.buyTokens), lbTip: i18n(Text.tokenHint), type: 0, id: MineItem.token });
  onAddFree = (): void => this.#openShop({ titileStr: i18n(Text.buySigns), lbTip: i18n(Text.signHint), type: 1, id: MineItem.sign });

  #openShop(goods: { titileStr: string; lbTip: string; type: 0 | 1; id: number }) {
    if (!platform.checkFuncON(FunctionID.MINEWAR_SHOP)) return;
    void openView(this.war.views.shop, { ...goods, count: String(user.bag.getCount(goods.id)) });
  }

  async openPackge(): Promise<void> {
    await this.store.openPackgeReq();
    await this.openPackgeRes();
  }

  openPackgeRes(): unknown {
    const award = this.store.package;
    return CommonUtils.showCommonReceTipView({
      award, titile: i18n(Text.store), isShowBtn: true, receState: award.length ? RewardState.NOTGET : RewardState.NOGOODS,
      receCallBack: () => this.getPackgeReq(),
    });
  }

  /** The empty store says so itself: there is nothing to ask for. */
  getPackgeReq(): Promise<void> | undefined {
    return checkSystemOpenCondition(this.war.system) && this.store.package.length ? this.store.getPackgeReq() : undefined;
  }

  async openMineRecordReq(tab?: number): Promise<void> {
    await this.store.openMineRecordReq();
    await openView(this.war.views.records, tab);
  }

  /** Plays a fight of the records once more, and comes back to the tab where it stands. */
  async watchRecord(uid: string, tab: number): Promise<void> {
    const { fr } = await socket.fetch(3057, { uid });
    services.reportPlayer.watch(fr, async () => {
      await this.comeBack();
      await this.openMineRecordReq(tab);
    });
  }

  /** Calls others to a mine. */
  mineWarShareReq(id: number): Promise<void> | undefined {
    const holder = this.getMineVoById(id);
    return holder && this.share(holder.aid);
  }

  protected share(aid: number): Promise<void> | undefined {
    const wait = Math.round(this.store.cd);
    if (wait <= 0) return this.store.mineWarShareReq(aid);
    ToastUtils.showTipsDownToUp(i18n(Text.sharedLately, wait));
    return undefined;
  }

  openMineInfoReq = (area: number): Promise<void> => this.store.openMineInfoReq(area);
  addTimeReq = (seconds: number): Promise<void> => this.store.addTimeReq(seconds);
  finishMineReq = (): Promise<void> | void =>
    this.#unlessHeld(Text.gives, () => closing(this.war.views.occupy, this.store.finishMineReq()));
  shopMiningReq = (count: number): Promise<void> => this.store.shopMiningReq(count);
  shopWarFreeReq = (count: number): Promise<void> => this.store.shopWarFreeReq(count);
  backMySiteReq = (): Promise<void> => this.store.backMySiteReq();
  useFreeSignReq = (count: number): Promise<void> => this.store.useFreeSignReq(count);
}

/** The same on the player's own server. */
export class LocalMineWarViewModel extends MineWarViewModel {
  static override getInst = (): LocalMineWarViewModel => singleton(LocalMineWarViewModel);
  override readonly war = OWN_SERVER;
  override readonly utils = LocalMineWarUtils;

  protected override offerTokens(): void {}

  /** Asked with the account that holds the mine. */
  override mineWarShareReq(aid: number): Promise<void> | undefined {
    return this.share(aid);
  }
}
