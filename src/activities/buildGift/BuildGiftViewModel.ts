/*
 * Turns the server's data for activity 10032 into what the build gift screens show: tasks, draws,
 * packs and a shop, each with a flag for its red dot. The getters compute their result on each
 * read, so nothing needs to be kept in step here. Requests are handed on to the model; those for
 * tasks and draws end quietly first if isOver() says so. Draws also settle how they are paid for,
 * and a pack carries its own callbacks for choosing and buying.
 */
import type { AwardEntry } from '../../core/items/Item.ts';
import { BuildGiftTab } from '../../core/kinds/featureKinds.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { boxesOf, type ChosenPack, isChosen, type PackBox } from '../chosenPacks/ChosenPack.ts';
import { PackKind } from '../chosenPacks/PackKind.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { EventTask } from '../framework/rows.ts';
import type { BuildConfig, BuildGiftModel, BuildPack } from './BuildGiftModel.ts';

const Text = { lacking: 22 } as const;
/**
 * Stands for a box with nothing chosen; 0 can't, since it is the server's number for the first
 * thing in a box.
 */
const NONE = -1;

export class BuildGiftViewModel extends ActViewModelBase<BuildGiftModel> {
  static getInst(): BuildGiftViewModel {
    return singleton(BuildGiftViewModel);
  }

  constructor() {
    super(10032);
  }

  get getProtoData() {
    return this.getModel().data;
  }

  get getInitConfData(): BuildConfig['iiVo'] | undefined {
    return this.getProtoData?.cVo.iiVo;
  }

  /** Opens the window, or turns the open one to a page. */
  openView(index: number = BuildGiftTab.TASK): void {
    if (!this.isOpenToEnter()) return;
    // An open window is closed first, so that the index goes to one that is opened afresh.
    closeView('BuildGiftMainView');
    void openView('BuildGiftMainView', { index });
  }

  // --- tasks ---

  get taskDatas(): EventTask[] {
    return inOrder(this.getModel().taskDatas);
  }

  get taskReds(): boolean {
    // One unclaimed task is enough for the dot, but a closed activity shows none, whatever is
    // left.
    return !this.isClose && this.getModel().taskDatas.some(({ state }) => state === RewardState.NOTGET);
  }

  async reqTaskAward(id: number): Promise<void> {
    if (!this.isOver()) await this.getModel().reqTaskAward(id);
  }

  async reqOneKeyTaskAward(): Promise<void> {
    if (!this.isOver()) await this.getModel().reqOneKeyTaskAward();
  }

  // --- draws ---

  get prayAwardDatas() {
    return Object.values(this.getProtoData?.cVo.ldVo ?? {});
  }

  get showPrayAwardDatas(): AwardEntry[] {
    return this.prayAwardDatas.map(({ i }) => i);
  }

  /** Ten draws in drawings cost ten times one. */
  getItemCost(num: number): AwardEntry | undefined {
    // The price of a single draw, undefined as long as there is no config.
    const cost = this.getInitConfData?.oic;
    return cost && { k: cost.k, v: BigNumUtils.mult(cost.v, num) };
  }

  /** In drawings as long as there are enough for all draws, else in money. */
  getCurCostByNum(num: number, isItemOnly = false): AwardEntry | undefined {
    const cost = this.getItemCost(num);
    if (cost && ItemUtils.isEnough(cost.k, cost.v)) return cost;
    // The money price isn't multiplied: 1 takes oc and any other count takes tc, so it fits only
    // the counts that these two were set for.
    return isItemOnly ? undefined : this.getInitConfData?.[num === 1 ? 'oc' : 'tc'];
  }

  get prayReds(): boolean {
    // The dot goes by tic, not by the price of one draw: somebody who can pay for a single draw
    // may still see none.
    const { tic } = this.getInitConfData ?? {};
    return !this.isClose && tic !== undefined && ItemUtils.isEnough(tic.k, tic.v);
  }

  canPray(num: number, isItemOnly = false): boolean {
    // For drawings this repeats a check already passed; for money it is the only one.
    const cost = this.getCurCostByNum(num, isItemOnly);
    return !this.isClose && cost !== undefined && ItemUtils.isEnough(cost.k, cost.v);
  }

  /** Who can't pay is shown where it comes from. */
  async reqPray(num: number, isItemOnly = false): Promise<void> {
    if (this.isOver()) return;
    if (this.canPray(num, isItemOnly)) {
      await this.getModel().reqPray(num);
      return;
    }
    // With isItemOnly and too few drawings there is no cost to name, so it ends without a message.
    const cost = this.getCurCostByNum(num, isItemOnly);
    if (!cost) return;
    ToastUtils.show(Text.lacking);
    CommonUtils.computedGoods(cost.k, cost.v);
  }

  // --- packs ---

  get packDatas(): ChosenPack[] {
    return Object.values(this.getProtoData?.cVo.pVo ?? {}).map((pack) => {
      const { id, bt, n, fi, stn, c, t } = pack;
      // Made once per pack, because both the boxes shown and the test for hasChoosen need it.
      const showDataVos = this.setBuildPlanShowData(pack);
      return {
        id, bt, name: n, fixItem: fi, cost: c, maxCount: t, hasCount: this.getHsGotCount(id),
        showDataVos, hasChoosen: this.checkChooseCondition(stn, showDataVos), costCallBack: () => this.buyItemGift(id),
      };
    });
  }

  setBuildPlanShowData({ id, stn, si }: BuildPack): PackBox[] {
    return boxesOf(stn, si, (box) => this.getShowItemIndex(id, box), (box, position) => this.chooseItem(id, box, position));
  }

  getShowItemIndex(pack: number, box: number): number {
    // Only a missing choice becomes NONE; with || a stored 0, the first thing, would be lost as
    // well.
    return this.getProtoData?.si?.[pack]?.[box] ?? NONE;
  }

  getHsGotCount(pack: number): number {
    return this.getProtoData?.hb?.[pack] ?? 0;
  }

  checkChooseCondition(count: number, boxes: readonly PackBox[]): boolean {
    // Exactly as many boxes as the pack asks for: with 2 asked for, 1 chosen is not enough.
    return boxes.filter(isChosen).length === count;
  }

  get hasFreeGiftReceReds(): boolean {
    const packs = Object.values(this.getProtoData?.cVo.pVo ?? {});
    // Boxes that are still empty don't hold the dot back; it goes out when the pack was had t
    // times.
    return !this.isClose && packs.some(({ id, bt, t }) => bt === PackKind.free && this.getHsGotCount(id) < t);
  }

  /** The chooser counts from 1, the server from 0. */
  chooseItem(pack: number, box: number, position: number): Promise<void> {
    return this.getModel().chooseItem(pack, box, position - 1);
  }

  buyItemGift(pack: number): Promise<void> {
    return this.getModel().buyItemGift(pack);
  }

  // --- shop ---

  get #shopPage() {
    return ShopConfig.getPage(this.getInitConfData?.s ?? 0);
  }

  /** The items that its prices are in. */
  get currencies(): number[] {
    // Blank pieces are dropped before Number turns them into an item 0: '7,,9' gives [7, 9].
    return (this.#shopPage?.resource ?? '').split(',').filter(Boolean).map(Number);
  }

  /** What can still be bought so many times comes first. */
  get limShopDatas() {
    const { shop } = services;
    const page = this.#shopPage;
    // 0 for goods with purchases left, 1 for the others. Within each group the shop's order stays,
    // as the sort is stable, and toSorted leaves the shop's own list alone. It runs only if there
    // is a page, which is why page! holds.
    const order = (good: Parameters<typeof shop.getPurchaseRemain>[0]) => Number(shop.getPurchaseRemain(good, page!.pageid) <= 0);
    return page ? shop.getShopItems(page).toSorted((a, b) => order(a) - order(b)) : [];
  }

  get shopReds(): boolean {
    // Held currency lights the dot only until hs is set, even if the currency is never spent.
    return !this.isClose && !this.getProtoData?.hs && this.currencies.some((id) => Number(user.bag.getCount(id)) > 0);
  }

  reqEnterShop(): Promise<void> {
    return this.getModel().reqEnterShop();
  }
}
