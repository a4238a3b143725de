import { action, computed, observable } from 'mobx';
import { FunctionID } from '../boot/FunctionID.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { isCloseShare } from '../core/gates/edition.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { i18n } from '../core/i18n.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { keyValues, type KeyValue } from '../core/tables/keyValues.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { closeView, openView } from '../core/views.ts';
import { App } from '../framework/App.ts';
import { singleton } from '../framework/singleton.ts';
import { ViewModel } from '../framework/views/ViewModel.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { FortConfig } from './FortConfig.ts';
import { FortBossOwnerKind, FortCoinState, FortFriendTab, FortPlayerListKind, FortPrayKind } from './FortDefine.ts';
import { type FortFriendRow, sortFriends, sortMembers } from './fortLists.ts';
import { FortTraining, type TrainCampRow, trainCampRows, type TrainHeroRow, trainHeroRows } from './FortTraining.ts';
import { FortUtils } from './FortUtils.ts';

/** A building of the map as it is shown; the tutorial opens the first one. */
export interface FortCoinBuildData {
  isMe: boolean;
  name: string;
  id: number;
  curLv: number;
  /** The pass level that unlocks it. */
  lockCondition: number;
  isLock: boolean;
  /** Its next level needs a higher pass level. */
  isLockLv: boolean;
  isGrade: boolean;
  isGet: boolean;
  isFull: boolean;
}

/** Where what the fort uses up is sold. */
const SHOP_PAGE = 1001;
const SYSTEM = 15;
const FORT = 1501;
const RECHARGE = 105;
const ITEM_DETAIL = 20000;
const ENEMY_FORT = 4;
const FORT_BOSS = 7;
const CONFIGURED = 1;
const NO_REWARD = '-1';
const FRAMES_UNTIL_BACK = 2;
const Text = {
  notEnough: 74, allFightsLeft: 1917, goldLacks: 1951, levelLocked: 1956, searchesUsed: 1957, prayersUsed: 2159, doubleLacks: 2160,
  poolLevel: 2161, poolFull: 2162, helpedAlready: 2163, helpsUsed: 2164, poolHelped: 2165, noHelpLeft: 2166, nobodyNeedsHelp: 2167,
  spend: 2310, search: 2394, visitsOpenAt: 2395, noFightLeft: 2398, friends: 1925, legion: 1926, friendForts: 1929, legionForts: 1930,
} as const;
const SIDE_TAB = {
  width: 50, height: 94, normalImg: 'yszd_img_yq_png', selectImg: 'yszd_img_yqxz_png', labWidth: 20, labSize: 20, labColor: 0xb1b4b6,
  labSelectColor: 0xefede9,
};

const setting = FortConfig.getInitValue;
const numberOf = FortConfig.getInitNumber;

/** What the fort's screens show and do: lists, red dots, and checks before requests. */
export class FortViewModel extends ViewModel {
  @observable accessor curFriendIndex: number = FortFriendTab.ARRAY;
  @observable accessor curPlayerIndex: number = FortPlayerListKind.FRIEND;
  /** The enemy in the middle of the map, by its place among them; -1: none. */
  @observable accessor moveEnemyIndex = -1;
  @observable accessor selectCoinId = 0;
  @observable accessor _selectTrainId: number | undefined;
  @observable accessor selectHeroId = 0;
  /** The next land that opens shows the place that the player has left. */
  comesFromFight = false;
  /** Whose fort was visited last. */
  curFortFriendId = 0;
  /** Enemies that were there when the player was last asked whether to search for new ones. */
  curEnemyFoeCount: number | undefined;
  fortCoinBuildDatas: FortCoinBuildData[] = [];
  readonly #training = new FortTraining(() => this.showBuyTrainNum());

  static getInst(): FortViewModel {
    return singleton(FortViewModel);
  }

  @action override init(): void {
    this.curFriendIndex = FortFriendTab.ARRAY;
    this.curPlayerIndex = FortPlayerListKind.FRIEND;
    this.moveEnemyIndex = -1;
  }

  // red dots

  @computed get isRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && (this.isChallengeBoxRed || this.isCoinRed || this.isPrayRed || this.isTrainRed
      || this.isCountRed || this.helpFriendRed || this.prayLvRed);
  }

  /** Whether something free waits: full mints, boxes, rewards. */
  @computed get isGift(): boolean {
    return this.isChallengeBoxRed || this.isCoinRed || this.prayLvRed;
  }

  @computed get isChallengeBoxRed(): boolean {
    return this.challengeBoxDatas.some(({ isFinish, isGet }) => isFinish && !isGet);
  }

  @computed get isCoinRed(): boolean {
    return Object.values(user.fort.ch?.st ?? {}).includes(FortCoinState.FULL);
  }

  /** Nobody has been fought yet. */
  @computed get isCountRed(): boolean {
    return user.fort.ff !== undefined && !this.judeCurNorChallNumIsMax();
  }

  @computed get isPrayRed(): boolean {
    const { lv = 0, pn = 0 } = user.fort.pp ?? {};
    return this.#isPoolOpen && FortConfig.getPrayExp(lv) > 0 && pn < numberOf('prayNum');
  }

  @computed get isTrainRed(): boolean {
    return this.isCampOpen && this.trainCampItemDatas.some(({ isRed }) => isRed);
  }

  @computed get prayLvRed(): boolean {
    const { lv = 0, lr = [] } = user.fort.pp ?? {};
    const { level } = this.curPrayLvAwardConfig;
    return this.#isPoolOpen && !lr.includes(level) && lv >= level;
  }

  @computed get helpFriendRed(): boolean {
    return this.getHelpRedByType(FortFriendTab.ARRAY) || this.getHelpRedByType(FortFriendTab.LEGION);
  }

  getHelpRedByType(tab: number): boolean {
    const { fs, lfs } = user.fort;
    return this.lessHelpCount > 0 && Boolean((tab === FortFriendTab.ARRAY ? fs : lfs)?.some(({ ps }) => ps === 1));
  }

  get #isPoolOpen() {
    return user.levels.passLevel >= numberOf('prayPoolOpen');
  }

  // gold

  get selectCoinLv(): number {
    return user.fort.ch?.hl?.[this.selectCoinId] ?? 0;
  }
  get selectCoinState(): number {
    return user.fort.ch?.st?.[this.selectCoinId] ?? FortCoinState.NULL;
  }

  @action setSelectCoinId(id: number): void {
    this.selectCoinId = id;
  }

  lookCoinBuild = (): Promise<void> => user.fort.lookCoinBuild();
  getCoinProfit = (): Promise<void> => user.fort.getCoinProfit();

  async upGradeCoin(): Promise<void> {
    const next = FortConfig.getCoinLvConfig(this.selectCoinLv + 1);
    if (!next) return undefined;
    if (next.unlock > user.levels.passLevel) return ToastUtils.showTipsDownToUp(i18n(Text.levelLocked, next.unlock));
    const { k, v } = keyValues.toPair(next.cost);
    if (ItemUtils.isEnough(k, v)) return user.fort.upGradeCoin(this.selectCoinId);
    ItemUtils.useItemBox(k);
    return ToastUtils.show(Text.goldLacks);
  }

  // the pool

  /** The next level whose reward can be had. */
  @computed get curPrayLvAwardConfig(): Tables['fort_praypool'] {
    const { lv = 0, lr = [] } = user.fort.pp ?? {};
    const rows = TableReader.rows('fort_praypool');
    return rows.find(({ levelrewards, level }) => levelrewards !== NO_REWARD && (level > lv || !lr.includes(level))) ?? rows.at(-1)!;
  }

  @computed get prayLvAwardItemDatas() {
    const { lv: reached = 0, lr = [] } = user.fort.pp ?? {};
    return [...FortConfig.prayLvAwardDataMap].map(([lv, awards]) => ({ lv, awards, isFinish: lv <= reached, isGet: lr.includes(lv) }))
      .toSorted((a, b) => Number(a.isGet) - Number(b.isGet) || Number(b.isFinish) - Number(a.isFinish) || a.lv - b.lv);
  }

  @computed get prayRecordItemDatas() {
    return (user.fort.pp?.rs ?? []).map((vo) => ({ vo, time: vo.m }));
  }

  get totalHelpCount(): number {
    return numberOf('assistPray');
  }
  @computed get lessHelpCount(): number {
    return Math.max(this.totalHelpCount - (user.fort.pp?.hn ?? 0), 0);
  }

  loadPrayRecord = (): Promise<void> => user.fort.loadPrayRecord();

  async praySelf(kind: number): Promise<void> {
    if ((user.fort.pp?.pn ?? 0) >= numberOf('prayNum')) return ToastUtils.show(Text.prayersUsed);
    const { k, v } = keyValues.toPair(setting('payAssitPray')!.split(',')[1]);
    if (kind !== FortPrayKind.FREE && !ItemUtils.isEnough(k, v)) return ToastUtils.show(Text.doubleLacks);
    return user.fort.praySelf(kind);
  }

  /** `isGuarded`: the pool of the fort that is visited tells beforehand why it can't be helped. */
  async helpPlayerPray(player: number, isGuarded = false): Promise<void> {
    const refusal = isGuarded ? this.#whyNotHelp() : undefined;
    return refusal === undefined ? user.fort.helpPlayerPray(player) : ToastUtils.show(refusal);
  }

  #whyNotHelp() {
    const { lv = 0, ih, pt = 0 } = user.fort.mg ?? {};
    if (!FortConfig.getPrayExp(lv)) return Text.poolFull;
    if (ih) return Text.helpedAlready;
    if ((user.fort.pp?.hn ?? 0) >= this.totalHelpCount) return Text.helpsUsed;
    return pt >= numberOf('assistedPray') ? Text.poolHelped : undefined;
  }

  /** Whom one tap helps: as many as the player may today. */
  get friendsToHelp(): number[] {
    return this.friendItemDatas.filter(({ vo }) => vo.ps).slice(0, Math.max(0, this.lessHelpCount)).map(({ vo }) => vo.aid);
  }

  async onceHelpPray(): Promise<void> {
    if (this.lessHelpCount <= 0) return ToastUtils.show(Text.noHelpLeft);
    const ids = this.friendsToHelp;
    return ids.length ? user.fort.onceHelpPray(ids.join(',')) : ToastUtils.show(Text.nobodyNeedsHelp);
  }

  async getPrayLvAward(level: number): Promise<void> {
    return (user.fort.pp?.lv ?? 0) < level ? ToastUtils.show(Text.poolLevel) : user.fort.getPrayLvAward(level);
  }

  // training

  get isCampOpenNeed(): number {
    return numberOf('campOpen');
  }
  get isCampOpen(): boolean {
    return user.levels.passLevel >= this.isCampOpenNeed;
  }
  @computed get idleTrainNum(): number {
    return Object.values(user.fort.tcs ?? {}).filter(({ hid }) => !hid).length;
  }
  get selectTrainId(): number | undefined {
    const [first] = Object.keys(user.fort.tcs ?? {});
    return this._selectTrainId || (first === undefined ? undefined : Number(first));
  }
  get selectTrainCampVo() {
    return user.fort.tcs?.[this.selectTrainId ?? 0];
  }
  /** `FortTrainState`. Whoever reads it doesn't follow the countdown. */
  @computed get selectTrainState(): number {
    return FortUtils.getTrainState(this.selectTrainCampVo);
  }
  /** The states of all camps in one text, so that a countdown alone makes no new list. */
  @computed get campStates(): string {
    return Object.entries(user.fort.tcs ?? {}).map(([id, camp]) => `${id}:${FortUtils.getTrainState(camp)}`).join(';');
  }
  @computed get trainCampItemDatas(): TrainCampRow[] {
    return trainCampRows(this.selectTrainId, keyValues.toPairList(this.campStates));
  }
  @computed get trainHeroItemDatas(): TrainHeroRow[] {
    return trainHeroRows(this.selectTrainId);
  }

  @action setSelectTrainId(id: number): void {
    this._selectTrainId = id;
  }
  @action setSelectHeroId(id: number): void {
    this.selectHeroId = id;
  }

  train = (mode: number, costs: readonly KeyValue[] = []): Promise<void> =>
    this.#training.train(this.selectTrainId!, this.selectHeroId, mode, costs);
  trainQuicken = (): void => this.#training.quicken(this.selectTrainId!);
  trainContinue = (): Promise<void> => this.#training.continue(this.selectTrainId!);
  trainReward = (): Promise<void> => user.fort.trainReward(this.selectTrainId!);
  trainReplenish = (kind: number, byItem: boolean, answer?: number): Promise<void> =>
    this.#training.replenish(this.selectTrainId!, kind, byItem, answer);
  trainQuestion = (): Promise<void> => this.#training.ask(this.selectTrainId!);

  // others' forts

  @computed get friendItemDatas(): FortFriendRow[] {
    const { fs = [], top = [] } = user.fort;
    return sortFriends(fs.map((vo) => ({ id: vo.aid, vo, isShowTop: true, topIndex: top.indexOf(vo.aid), type: FortBossOwnerKind.FRIEND })));
  }

  @computed get memberItemDatas(): FortFriendRow[] {
    return sortMembers((user.fort.lfs ?? []).map((vo) => ({ id: vo.aid, vo, type: FortBossOwnerKind.GUILD })));
  }

  @computed get playerItemDatas(): FortFriendRow[] {
    const rows = this.curPlayerIndex === FortPlayerListKind.FRIEND ? this.friendItemDatas : this.memberItemDatas;
    return rows.map((row, index) => (index === rows.length - 1 ? { ...row, isRear: true } : row));
  }

  get friendTabDatas() {
    const { ARRAY, LEGION } = FortFriendTab;
    return [
      { id: ARRAY, name: i18n(Text.friends), view: 'FortFriendArrayPopView', tabBtnData: { isRed: this.getHelpRedByType(ARRAY) } },
      { id: LEGION, name: i18n(Text.legion), view: 'FortFriendLegionPopView', tabBtnData: { isRed: this.getHelpRedByType(LEGION) } },
    ] as const;
  }

  get friendFortTabDatas() {
    return [
      { id: FortPlayerListKind.FRIEND, name: i18n(Text.friendForts), tabBtnData: SIDE_TAB },
      { id: FortPlayerListKind.LEGION, name: i18n(Text.legionForts), tabBtnData: SIDE_TAB },
    ];
  }

  @action changeFriendView(index: number): void {
    this.curFriendIndex = index;
  }
  @action changePlayerList(index: number): void {
    this.curPlayerIndex = index;
  }

  loadFriendDatas = (): Promise<void> => user.fort.loadFriendDatas();
  topFriend = (player: number, type: number): Promise<void> => user.fort.topFriend(player, type);
  async joinPlayerFort(player: number): Promise<void> {
    this.curFortFriendId = player;
    try {
      await user.fort.joinPlayerFort(player);
    } catch (error) {
      // the last fort still shows: whoever is touched again is asked for again
      if (this.curFortFriendId === player) this.curFortFriendId = 0;
      throw error;
    }
  }

  /** Also from one fort on to the next. */
  visit(player: number): void {
    const { mg } = user.fort;
    closeView('FortFriendView');
    // it shows until the next one is there
    user.fort.updateMg(mg);
    void openView('FortFriendView', player);
  }

  /** A boss that was shared in the chat leads to its owner's fort; without one it is the own fort. */
  jumpFriendFort({ aid }: { aid: number } = { aid: user.userInfo.userId }): void {
    if (!checkSystemOpenCondition(SYSTEM, false)) return;
    const level = numberOf('BOSSOpen');
    if (user.levels.passLevel < level) ToastUtils.showTipsDownToUp(i18n(Text.visitsOpenAt, level));
    else if (Number(aid) === user.userInfo.userId) void route(FORT);
    else this.visit(aid);
  }

  // enemies and bosses

  @computed get challengeBoxDatas() {
    const { ac = 0, cn = [] } = user.fort.ff ?? {};
    return TableReader.rows('fort_challengenumrewards')
      .map((boxData) => ({ boxData, isGet: cn.includes(boxData.challengenum), isFinish: ac > 0 && ac >= boxData.challengenum }));
  }

  @computed get curMoveEnemyId(): number {
    return this.moveEnemyIndex < 0 ? 0 : Number(Object.keys(user.fort.ff?.ne ?? {})[this.moveEnemyIndex] ?? 0);
  }

  @action moveToNextEnemy(): void {
    const count = Object.keys(user.fort.ff?.ne ?? {}).length;
    if (count) this.moveEnemyIndex = (this.moveEnemyIndex + 1) % count;
  }

  getChallengeNumAward = (count: number): Promise<void> => user.fort.getChallengeNumAward(count);
  lookHelpBoss = (): Promise<void> => user.fort.lookHelpBoss();
  windowPull = (): Promise<void> => user.fort.windowPull();
  lookBoss = (player: number): Promise<void> => user.fort.lookBoss(String(player), FORT_BOSS);
  lookOwnBoss = (): Promise<void> => this.lookBoss(user.userInfo.userId);
  /** Not every host lets players call their friends. */
  closeShare = (): boolean => isCloseShare() || !platform.checkFuncON(FunctionID.SHIELD_SHARE);

  lookEnemyArray(tid: number, kind: number, id: number, ty: number = CONFIGURED): Promise<void> {
    return user.fort.reqFightLookArray(ty, String(FortConfig.getEnemyData(tid)?.battleid ?? ''), kind, id);
  }
  lookPlayerArray(key: number | string, kind: number, id: number, ty: number = ENEMY_FORT): Promise<void> {
    return user.fort.reqFightLookArray(ty, String(key), kind, id);
  }

  /** More fights: by an item that the player has, or else by buying one. */
  buyChallengeCount(): void {
    if (!this.judeCurNorChallNumIsMax()) {
      ToastUtils.show(Text.allFightsLeft);
      return;
    }
    const item = numberOf('shopItem2');
    if (ItemUtils.isEnough(item, 1)) void route(ITEM_DETAIL, { data: ItemConfig.getData(item), from: GameEvent.FROM_FORT });
    else this.showBuyFightNum();
  }

  challengeCheck(): boolean {
    if (FortUtils.getChallengeNum() > (user.fort.ff?.uc ?? 0)) return true;
    this.buyChallengeCount();
    ToastUtils.show(Text.noFightLeft);
    return false;
  }

  async reqChallengeEnemyFoe(id: number, integral: number | string): Promise<void> {
    if (this.challengeCheck()) await user.fort.reqChallengeEnemyFoe(id, integral);
  }
  async reqChallengePlayer(id: number, integral: number | string): Promise<void> {
    if (this.challengeCheck()) await user.fort.reqFortChallengeOther(id, integral);
  }
  async reqSweepEnemyFoe(id: number): Promise<void> {
    if (this.challengeCheck()) await user.fort.reqSweepEnemyFoe(id);
  }

  /** After a fight: home, and if that was the last enemy, a search for new ones is offered. */
  async backToChallenge(): Promise<void> {
    void route(FORT);
    for (let frame = 0; frame < FRAMES_UNTIL_BACK; frame++) await App.TimerMgr.nextFrame();
    this.isShowFindEnemyFoeTips();
  }

  isShowFindEnemyFoeTips(): void {
    const count = Object.keys(user.fort.ff?.ne ?? {}).length;
    if (this.curEnemyFoeCount === 1 && count === 0) this.showFindEnemyFoeTips(false);
    this.curEnemyFoeCount = count;
  }

  showFindEnemyFoeTips(checkLimit: boolean): void {
    const isUsedUp = () => (user.fort.ff?.ft ?? 0) >= numberOf('enemyNum');
    if (checkLimit && isUsedUp()) {
      ToastUtils.show(Text.searchesUsed);
      return;
    }
    const costs = keyValues.toPairList(setting('enemyCost'));
    const { k, v } = costs[user.fort.ff?.ft ?? 0] ?? costs.at(-1)!;
    CommonUtils.showCommonTipView({
      itemLabData: { leftLab: i18n(Text.spend), itemSource: ItemConfig.getData(k)?.icon ?? '', rightLab: i18n(Text.search, v) },
      okCallBack: () => {
        if (!ItemUtils.isEnough(k, v)) return this.#offerRecharge();
        return isUsedUp() ? ToastUtils.show(Text.searchesUsed) : user.fort.reqFindEnemyFoe();
      },
    });
  }

  #offerRecharge() {
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.notEnough), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack: () => void route(RECHARGE),
    });
  }

  // what is sold

  /** Sells an item, if the shop has it; `canUse` uses it at once. */
  showBuyView(id: number, canUse: boolean, isClose = false, showOb = false): void {
    const item = services.shopConfig.getShopItemById(SHOP_PAGE, id);
    if (item) void openView('FortBuyView', { item, pageId: SHOP_PAGE, canUse, isClose, showOb });
  }

  /** More fights. */
  showBuyFightNum(): void {
    this.showBuyView(numberOf('shopItem2'), true);
  }

  /** More energy for training. */
  showBuyTrainNum(): void {
    this.showBuyView(numberOf('shopItem1'), false, true, true);
  }

  // what the tutorial asks

  judeCurNorChallNumIsMax = (): boolean => (user.fort.ff?.uc ?? 0) > 0;
  judeEveryBuildLvHadUp = (): boolean => Object.values(user.fort.ch?.hl ?? {}).some((level) => level > 0);
  judeHadTrain = (): boolean => Object.values(user.fort.tcs ?? {}).some(({ u = 0 }) => u > 0);
  judeCanTrainHero = (): boolean => this.trainCampItemDatas.some(({ isRed }) => isRed);
}
