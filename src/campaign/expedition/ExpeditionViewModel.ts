import { action, computed, observable } from 'mobx';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { loadView, openView } from '../../core/views.ts';
import type { Container } from '../../engine/display/Container.ts';
import type { Point } from '../../engine/display/space.ts';
import { tolerate } from '../../engine/faults.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ExpediBuffComponent } from './ExpediBuffComponent.ts';
import { ExpeditionConfig, ExpeditionMode } from './ExpeditionConfig.ts';
import type { ExpeditionChapterEntry } from './ExpeditionModel.ts';

const SYSTEMS: Readonly<Record<number, number>> = { [ExpeditionMode.normal]: 50, [ExpeditionMode.difficult]: 51 };
const MODES = [ExpeditionMode.normal, ExpeditionMode.difficult];
const LIST = 20021;
const Text = {
  none: 26, left: 2047, tabs: [2048, 2049], usedUp: 2071, locked: 2078, has: 2079, buyable: 2080,
} as const;
const BUFF = { size: 18, height: 27, verticalAlign: 'middle', textColor: 0xe4e4e4 } as const;

const store = () => user.expedition;
const isOpen = ({ isOpen1, isOpen2 }: ExpeditionChapterEntry) => isOpen1 && isOpen2;
const amountColour = (count: number) => ColorUtils.hex2htm(count > 0 ? ColorUtils._cc.normal : ColorUtils._cc.lack);

/** What the screens of the expedition share: the mode and the stage on show, what is open, and the red dots. */
export class ExpeditionViewModel {
  @observable accessor curIdx: number = ExpeditionMode.normal;
  /** Shops that the player has looked into since the game started. */
  @observable accessor disCSOnceClikDatas: Record<string, boolean> = {};
  /** By chapter: the shop that a victory has just opened. */
  popShopIdDatas: Record<string, number> = {};
  lastChapterId = 0;
  lastCusId = 0;
  /** The stage that was challenged last. */
  curChangCusId = 0;

  static getInst = (): ExpeditionViewModel => singleton(ExpeditionViewModel);

  get isShopOn(): boolean {
    return platform.checkFuncON(FunctionID.EXPD_SHOP);
  }

  @action changeTabIdx(mode: number): void {
    this.curIdx = mode;
    user.open.visit(SYSTEMS[mode]);
  }

  @computed get tabDatas() {
    return this.getExpeIdArr.map((id, i) => ({ id, name: i18n(Text.tabs[i]), tabBtnData: { isLock: !this.isLevelUnLock(id) } }));
  }

  @computed get expeTabReds() {
    return this.getExpeIdArr.map((id) => ({ id, redFlag: this.getStarAwaRedByMode(id) || this.discClickModeRed(id) }));
  }

  isLevelUnLock(mode: number, showTip = false): boolean {
    return mode in SYSTEMS && checkSystemOpenCondition(SYSTEMS[mode], showTip);
  }

  get getExpeIdArr(): number[] {
    return MODES.filter((mode) => this.isLevelUnLock(mode));
  }

  /** All open chapters, and the first that is locked. */
  @computed get chapterDatas(): ExpeditionChapterEntry[] {
    const { passLevel } = user.levels;
    const chapters = this.#chapters(this.curIdx);
    for (const chapter of chapters) if (chapter.openCond <= passLevel) chapter.isOpen1 = true;
    const locked = chapters.findIndex((chapter) => !isOpen(chapter));
    return chapters.slice(0, locked < 0 ? undefined : locked + 1).map((chapter) => ({ ...chapter }));
  }

  onBtnAdd = (): void => {
    const model = store();
    const mode = this.curIdx;
    const [left, buyable] = [model.getRemaCNumByModeId(mode), model.getRemaBuyCNumByModeId(mode)];
    const prices = model.buyChaNumCostDatas[mode] ?? [];
    const bought = model.getChallNumByModel(mode);
    const priceOf = (nth: number) => prices[nth] ?? prices.at(-1);
    const next = priceOf(bought);
    if (!next) return;
    const sumOf = (count: number) => Array.from({ length: count }, (_, i) => priceOf(bought + i)!.v).reduce((a, b) => a + b, 0);
    CommonUtils.showBuyChallNum({
      maxCount: buyable, costId: next.k, price: next.v, sumPriceCallFunc: sumOf,
      hasNumDes: tr1(Text.has, amountColour(left), left), remaNumDes: tr1(Text.buyable, amountColour(buyable), buyable),
      buyCallFunc: (count) => {
        if (buyable <= 0) return ToastUtils.showTipsDownToUp(i18n(Text.usedUp));
        return CommonUtils.computedGoods(next.k, sumOf(count)) ? model.reqBuyChaNum(mode, count) : undefined;
      },
    });
  };

  judeChaptIdIsMaxCanChall(mode: number, chapterId: number): boolean {
    return this.#chapters(mode).findLast(isOpen)?.chapterId === chapterId;
  }

  /** Place of the last open chapter in its mode. */
  getModelCanMaxChangChapter(mode: number): number {
    return Math.max(0, this.#chapters(mode).findLastIndex(isOpen));
  }

  @computed get remaChaNumDes(): TextFlow {
    const left = store().getRemaCNumByModeId(this.curIdx);
    return tr1(Text.left, amountColour(left), left);
  }

  /** What earns each star, by the stage's task. */
  getThreeStarDes(group: number | undefined): Record<number, string> {
    const rows = [...ExpeditionConfig.getThreeStarConf().values()].filter(({ startaskid }) => startaskid === group);
    return Object.fromEntries(rows.map(({ star, desc }) => [star, desc]));
  }

  @action setDisCShopClickState(shop: number): void {
    this.disCSOnceClikDatas = { ...this.disCSOnceClikDatas, [shop]: true };
  }

  addDes(group: Container, buffs: readonly string[]): void {
    for (const id of buffs) {
      const row = ExpeditionConfig.getBuffConfById(Number(id));
      if (row) group.addChild(Object.assign(new Label(), BUFF, { textFlow: tr2(row.desc) }));
    }
  }

  /** The buffs of both sides at a stage; -1 mirrors their ground. */
  createBuffs(stage: number, direction = 1): ExpediBuffComponent {
    const buffs = new ExpediBuffComponent((group, ids) => this.addDes(group, ids));
    buffs.setData(stage, direction);
    return buffs;
  }

  judeDiscShopAllBuy(shop: number): boolean {
    return store().getSinShopDatas(shop).every(({ remaBuyN }) => remaBuyN <= 0);
  }

  /** From a report back to the map, which lies over the list. */
  async jumpToExpdi(): Promise<void> {
    const { lastChapterId } = this;
    route(LIST, this.curIdx);
    await loadView('ExpeditionMainView').catch(tolerate);
    App.TimerMgr.doFrame(1, 1, () => void openView('ExpeditionCustomsView', lastChapterId), this);
  }

  /** Why a stage waits for another one. */
  judeIsOpenByCusId(stage: number): string {
    const row = ExpeditionConfig.getBarrConfById(stage);
    return row ? i18n(Text.locked, store().modeName[row.mode], this.getCusNameByBarrId(stage), row.name) : '';
  }

  /** Name of the chapter with a stage. */
  getCusNameByBarrId = (stage: number): string => ExpeditionConfig.chapterOf(stage)?.name ?? '';

  getExpeCurChapter(mode: number): string {
    return this.#chapters(mode).findLast(isOpen)?.chapterName ?? i18n(Text.none);
  }

  getCurChallCusDes = (): string => ExpeditionConfig.getBarrConfById(this.curChangCusId)?.name ?? '';

  /** The battlefield of the land with that stage. */
  getCurChallScene = (): number | undefined => ExpeditionConfig.chapterOf(this.curChangCusId)?.scene;

  getSumStarInMode(mode: number): number {
    return this.#chapters(mode).reduce((sum, { getStarNum }) => sum + getStarNum, 0);
  }

  getStarAwaRedByMode(mode: number): boolean {
    return this.isLevelUnLock(mode) && (this.#hasBox(mode) || store().getRemaCNumByModeId(mode) > 0);
  }

  @computed get hasRemaCNumRed(): boolean {
    return this.getExpeIdArr.some((mode) => store().getRemaCNumByModeId(mode) > 0);
  }

  /** Whether a box for stars waits, and not only a fight or a merchant. */
  @computed get isGift(): boolean {
    return this.getExpeIdArr.some((mode) => this.isLevelUnLock(mode) && this.#hasBox(mode));
  }

  @computed get expedtAllReds(): boolean {
    if (!this.isLevelUnLock(ExpeditionMode.normal)) return false;
    return this.expeTabReds.some(({ redFlag }) => redFlag) || this.hasRemaCNumRed;
  }

  /** A merchant is there whom the player hasn't seen yet. */
  discClickRed(shop: number): boolean {
    return Boolean(shop) && this.isShopOn && !this.judeDiscShopAllBuy(shop) && store().getShopCountdown(shop) > 0
      && !this.disCSOnceClikDatas[shop];
  }

  discClickModeRed(mode: number): boolean {
    return this.isShopOn && [...ExpeditionConfig.getChapterConf().values()].some((row) => row.mode === mode && this.discClickRed(row.limitshop));
  }

  judeChapterIsPassById(id: number): boolean {
    const row = ExpeditionConfig.getChapterConfById(id);
    return row !== undefined && ExpeditionConfig.stagesOf(row).every((stage) => store().bs[stage]);
  }

  /** "1,188:978;2,508:902": places by their numbers. */
  getPos(text: string): Record<number, Point> {
    return Object.fromEntries(text.split(';').filter(Boolean).map((entry) => {
      const [index, place] = entry.split(',');
      const [x, y] = place.split(':').map(Number);
      return [Number(index), { x, y }];
    }));
  }

  #hasBox(mode: number) {
    return this.#chapters(mode).some(({ boxData }) => boxData.some(({ state }) => state === RewardState.NOTGET));
  }

  #chapters(mode: number) {
    return store().chapListDatas[mode] ?? [];
  }
}
