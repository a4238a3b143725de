import { action, computed, observable } from 'mobx';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { FetterMemberKind, HeroCamp } from '../../core/kinds/heroKinds.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { DueRequest } from '../../core/loads.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { getAttrName, getAttrValue } from '../../core/values/getAttrStr.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { loadView, openView } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { tolerate } from '../../engine/faults.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import type { FetterRow } from '../../heroes/HeroConfig.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ForbidAreaConfig } from './ForbidAreaConfig.ts';
import { ForbidBattleTab, ForbidBossType, ForbidConst, ForbidMainTab, ForbidRankTab } from './forbidAreaKinds.ts';
import type { BossBoxRow, ForbidTaskRow, ServerGoal, StageRow, SupplyRow } from './forbidRows.ts';

interface Tab {
  id: number;
  name: string;
}
/** A line of text with its look. */
export interface LabelRecord {
  size: number;
  textColor: number;
  stroke: number;
  strokeColor: number;
}

const SYSTEM = 42;
const HALL = 3702;
const AREA = 4501;
const SHOP_PAGE = 7001;
const WAY_TO_BOSS = ['DungeonsHallMainView', 'ForbidAreaMainView', 'ForbidBossView'] as const;
/** What the server calls all camps together. */
const ALL_CAMPS = 10;
const Text = { closed: 2785, cost: 506 } as const;
const { NOTATTAIN, NOTGET } = RewardState;
const MAIN_TABS = [[ForbidMainTab.TARIN, 2786], [ForbidMainTab.TASK, 2787], [ForbidMainTab.EXCHANGE, 2789]] as const;
const SUPPLY_TAB = [ForbidMainTab.SUPPLY, 2788] as const;
const BATTLE_TABS = [
  [ForbidBattleTab.BATTLE, 2790], [ForbidBattleTab.AMPLIFICA, 2791], [ForbidBattleTab.EMBATTLE, 2792], [ForbidBattleTab.INHERIT, 2793],
] as const;
const RANK_TABS = [[ForbidRankTab.RANK, 2794], [ForbidRankTab.RANK_AWARD, 2795]] as const;
const GAIN: LabelRecord = { size: 20, textColor: TextColor.WHITE, stroke: 1, strokeColor: 0 };
const BUFF: LabelRecord = { size: 20, textColor: TextColor.GRAY, stroke: 2, strokeColor: 0 };

const tabsOf = (tabs: readonly (readonly [number, number])[]): Tab[] => tabs.map(([id, name]) => ({ id, name: i18n(name) }));
const area = () => user.forbidArea;
/** What something costs, if it costs anything. */
const costOf = (row: { cost: string } | undefined): KeyValue | undefined => keyValues.toPairList(row?.cost)[0];
const isPaid = (cost: KeyValue | undefined) => cost !== undefined && ItemUtils.isEnough(cost.k, cost.v);
const isWaiting = ({ state1, state2 }: ServerGoal) => state1 === NOTGET || state2 === NOTGET;

/** What the screens of the forbidden area show and do, and its countdowns. */
export class ForbidAreaViewModel extends ViewModel {
  /** The camp that the heroes are filtered by; 0 for all. */
  @observable accessor curSelCamp = 0;
  /** Whose growth the line-up window shows, by position, and which positions the player has looked at. */
  @observable accessor changeBattHeroPos: number | undefined;
  readonly clickBattlePosDatas = observable.map<number, boolean>();
  @observable accessor enterBattleAmpFlag = false;
  fullSerCd: number = ForbidConst.fullSerCd;
  /** The position that somebody is looked for. */
  resChangeHeroPos: number | undefined;
  curSelBattHeroData: HeroVo | undefined;
  curInherType: number | undefined;
  passHeroId = 0;
  drivHeroId = 0;
  /** What the countdowns ask for at their end. */
  readonly #times = new DueRequest(() => area().reqForbidRemaTOrNextRemaT());
  readonly #stages = new DueRequest(() => area().reqUpdateFullSerNum(false));
  readonly #boss = new DueRequest(() => area().reqServerBsCurInfo(true));

  static getInst(): ForbidAreaViewModel {
    return singleton(ForbidAreaViewModel);
  }

  @action override init(): void {
    this.fullSerCd = ForbidConst.fullSerCd;
    this.clickBattlePosDatas.clear();
  }

  // --- the way in ---

  jumpToView(): void {
    if (area().nextOpenRemaT! > 0) ToastUtils.showTipsDownToUp(i18n(Text.closed));
    else void openView('ForbidAreaMainView');
  }

  @computed get judeForbidIsOpen(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && !(area().nextOpenRemaT! > 0);
  }

  /** Back to the boss, who lies over the area and the hall, whichever code comes first. */
  async jumpToBossView(): Promise<void> {
    await Promise.all(WAY_TO_BOSS.map(loadView)).catch(tolerate);
    route(HALL);
    route(AREA);
    this.openForbidBsView();
  }

  openForbidBsView = (): void => void openView('ForbidBossView');
  openFullSeverChallView = (): void => void openView('ForbidFullSeverChallView');
  openFullSerBsHurtView = (): void => void openView('ForbidHurtRankMainView');

  updateEnterBtnState(button: DisplayObject): void {
    const { remaT, nextOpenRemaT } = area();
    if (remaT! > 0) UIUtils.setGrayFilter(button, false);
    else if (nextOpenRemaT! > 0) UIUtils.setGrayFilter(button, true);
  }

  // --- tabs ---

  get forbidAreaTabData(): Tab[] {
    const [first, ...others] = MAIN_TABS;
    return tabsOf(platform.checkFuncON(FunctionID.FORDIDAREA_SHOP) ? [first, SUPPLY_TAB, ...others] : MAIN_TABS);
  }

  get battleTabData(): Tab[] {
    return tabsOf(BATTLE_TABS);
  }

  get tabRankData(): Tab[] {
    return tabsOf(RANK_TABS);
  }

  get forbidAreaTabReds(): Record<number, boolean> {
    return {
      [ForbidMainTab.TARIN]: this.forbidFullChallRed || this.forbidBattHasNoneRed || this.forbidBosBoxRed,
      [ForbidMainTab.TASK]: this.forbidTaskAwardRed,
    };
  }

  get battleTabReds(): Record<number, boolean> {
    return {
      [ForbidBattleTab.BATTLE]: this.canUpAdvAndAwkRed, [ForbidBattleTab.AMPLIFICA]: this.forbidBattleAmplificaRed,
      [ForbidBattleTab.EMBATTLE]: this.forbidBattHasNoneRed,
    };
  }

  // --- stages, supplies, tasks ---

  /** From the last stage down to the one that was passed last. */
  @computed get customDatas(): StageRow[] {
    const { custom, hadPassMaxCust, customListDatas } = area();
    void custom;
    return Object.values(customListDatas).filter(({ confCust }) => confCust >= hadPassMaxCust).toSorted((a, b) => b.confCust - a.confCust)
      .map((row) => ({ ...row }));
  }

  /** Which row stands at the top, so that the next stage is seen. */
  getCusListMoveIndex(): number {
    return Number(ForbidAreaConfig.getMaxbarrier()) - area().hadPassMaxCust - 2;
  }

  getTomCanChallCus(): number {
    const days = keyValues.str2kvmap(ForbidAreaConfig.getBarrierUnlock());
    return days[area().openDays + 1] ?? Number(ForbidAreaConfig.getMaxbarrier());
  }

  @computed get supplyDatas(): SupplyRow[] {
    void area().supply;
    return Object.values(area().supplyListDatas).toSorted((a, b) => Number(b.remaNum > 0) - Number(a.remaNum > 0)).map((row) => ({ ...row }));
  }

  get exchangDatas() {
    const page = services.shopConfig.getPage(SHOP_PAGE);
    return page ? services.shop.getShopItems(page).toSorted((a, b) => this.setExchangSort(a) - this.setExchangSort(b)) : [];
  }

  /** Goods that are sold out come last. */
  setExchangSort(good: Parameters<typeof services.shop.getPurchaseRemain>[0]): number {
    return services.shop.getPurchaseRemain(good, SHOP_PAGE) > 0 ? 1 : 2;
  }

  @computed get taskDatas(): ForbidTaskRow[] {
    return area().taskListDatas.sort((a, b) => CommonUtils.setSort(a) - CommonUtils.setSort(b)).map((row) => ({ ...row }));
  }

  // --- heroes and their formation ---

  @computed get heroListData(): HeroVo[] {
    return this.getCountryType(this.curSelCamp || HeroCamp.GLOBAL);
  }

  getCountryType(camp: number): HeroVo[] {
    return services.heroEmbattle.strongest(area().hasAllHero, camp);
  }

  @computed get CheckData() {
    return services.heroEmbattle.filtersFor(this.curSelCamp);
  }

  @action setCurSelCamp(camp: number): void {
    this.curSelCamp = camp;
  }

  heroOneFight(): Promise<void> {
    return area().oneKeyBattle(this.curSelCamp || ALL_CAMPS);
  }

  reqChangHeroPos(hero: number, position: number): Promise<void> {
    return area().reqBattle(position, hero);
  }

  get canBattleHeros(): HeroVo[] {
    return area().hasAllHero.filter(({ pos }) => !pos);
  }

  getAllBattleHeros(): HeroVo[] {
    return ForbidConst.battlePos.flatMap((position) => area().getHeroDataByPos(position) ?? []);
  }

  judeBattleHasHero(): boolean {
    return Object.keys(area().heroBattlePosDatas ?? {}).length > 0;
  }

  getForbidBattHeroAttrs(): KeyValue[][] {
    return services.hero.getAttrs(this.curSelBattHeroData, true);
  }

  /** Whether a fetter between two heroes works in the area; others never do. */
  isActiveFriend({ type, heroid }: Pick<FetterRow, 'type' | 'heroid'>): boolean {
    const fighting = area().getBattleHeroIds();
    return type === FetterMemberKind.HERO && heroid.split(';').slice(0, 2).every((id) => fighting.includes(Number(id)));
  }

  @action setChangeBattHeroPos(position: number | undefined): void {
    this.changeBattHeroPos = position;
  }

  @action setClickBattlePosDatas(position: number): void {
    this.clickBattlePosDatas.set(position, true);
  }

  setResChangeHeroPos(position: number | undefined): void {
    this.resChangeHeroPos = position;
  }

  setCurSelBattHeroData(hero: HeroVo | undefined): void {
    this.curSelBattHeroData = hero;
  }

  @action setEnterBattleAmpFlag(): void {
    this.enterBattleAmpFlag = true;
  }

  setInherType(type: number | undefined): void {
    this.curInherType = type;
  }

  setPassHeroId(id: number): void {
    this.passHeroId = id;
  }

  setDrivHeroId(id: number): void {
    this.drivHeroId = id;
  }

  /** Who has something to pass on, and who could take it. */
  get passiveHeroList(): HeroVo[] {
    return area().hasAllHero.filter(({ adv, awk }) => adv || awk).sort(this.setHeroSort);
  }

  get drivHeroList(): HeroVo[] {
    return area().hasAllHero.filter(({ adv, awk }) => !adv && !awk).sort(this.setHeroSort);
  }

  setHeroSort = (a: HeroVo, b: HeroVo): number =>
    b.adv - a.adv || b.awk - a.awk || b.quality - a.quality || b.selfPower - a.selfPower || a.id - b.id;

  // --- how heroes grow here ---

  getCurAwkConfData = ForbidAreaConfig.getForbidAwkConfByLv;

  getNextAwkConfData(level: number) {
    const row = this.getCurAwkConfData(level);
    return row?.nextlevel ? this.getCurAwkConfData(Number(row.nextlevel)) : row;
  }

  JustIsMaxAwkLv(level: number): boolean {
    return !this.getCurAwkConfData(level)?.nextlevel;
  }

  getNextAdvConfData(level: number) {
    return ForbidAreaConfig.getForbidAdvConfByLv(level + 1) ?? ForbidAreaConfig.getForbidAdvConfByLv(level);
  }

  JustIsMaxAdvLv(level: number): boolean {
    return !ForbidAreaConfig.getForbidAdvConfByLv(level + 1);
  }

  /** Lines for what the present awakening gives. */
  getNextAwkAttUp(level: number) {
    return this.#gains(this.getCurAwkConfData(level)?.attr, getAttrValue);
  }

  getNextAdvAttUp(level: number) {
    return this.#gains(ForbidAreaConfig.getForbidAdvConfByLv(level)?.attr, (_, value) => `${BigNumUtils.format((value * 100).toFixed(2))}%`);
  }

  #gains(list: string | undefined, write: (attribute: number, value: number) => string) {
    return keyValues.toPairList(list).map(({ k, v }) => ({
      ...GAIN, textFlow: StringUtils.formatTextFlow(`${getAttrName(k)}<font color='${TextColor._YELLOW_LIGHT}'>+${write(k, v)}</font>`),
    }));
  }

  setCostInfo({ k, v }: KeyValue, line: CostLabItemRenderer): void {
    const colour = ItemUtils.isEnough(k, v) ? TextColor._GRAY : ColorUtils.hex2htm(ColorUtils._cc.lack);
    line.icon = ItemConfig.getData(k)?.icon ?? '';
    line.setDes(i18n(Text.cost));
    line.setContent(`<font color='${colour}'>${BigNumUtils.format(user.bag.getCount(k))}</font>/${v}`);
  }

  /** Whether the hero at a position can grow, unless the player has looked at him. */
  judeHeroCanUpAwkAndAdv(position: number): boolean {
    const hero = area().getHeroDataByPos(position);
    if (!hero || this.clickBattlePosDatas.get(position)) return false;
    const { awk, adv } = hero;
    return (!this.JustIsMaxAwkLv(awk) && isPaid(costOf(this.getNextAwkConfData(awk))))
      || (!this.JustIsMaxAdvLv(adv) && isPaid(costOf(this.getNextAdvConfData(adv))));
  }

  // --- the whole server, and its boss ---

  @computed get fullSevChaDatas(): ServerGoal[] {
    void [area().fullSerObs, area().allSeverSumCustNums];
    const order = (goal: ServerGoal) => (isWaiting(goal) ? 1 : goal.state1 === NOTATTAIN || goal.state2 === NOTATTAIN ? 2 : 3);
    return area().fullSevChaListDatas.sort((a, b) => order(a) - order(b)).map((row) => ({ ...row }));
  }

  @computed get bsBuffLabel(): (LabelRecord & { text: string })[] {
    return this.#reached(ForbidBossType.TENACIOUS_GUARD, ForbidBossType.HEAVY_SWING).map(({ fullSerAwaDes: text }) => ({ ...BUFF, text }));
  }

  @computed get meetOpenFullBs(): boolean {
    return this.#reached(ForbidBossType.FORBID_BOSS).length > 0;
  }

  #reached(...types: number[]) {
    const { allSeverSumCustNums, fullSevChaListDatas } = area();
    return fullSevChaListDatas.filter(({ type, fullSerCusCond }) => types.includes(type) && fullSerCusCond <= allSeverSumCustNums)
      .sort((a, b) => a.id - b.id);
  }

  get fullSevRankAwardListDatas() {
    return area().fullSevRankAwardListDatas;
  }

  @computed get fullBossBoxDatas(): BossBoxRow[] {
    void [area().mineHurtToServerBoss, area().bossBoxReceArr.length];
    return area().fullBossBosListDatas.map((row) => ({ ...row }));
  }

  get ampBuffDatas() {
    return area().ampListDatas;
  }

  get fullBsHurtRankDatas() {
    return [...area().serBsHurtRankDatas];
  }

  // --- red dots ---

  @computed get forbidFullChallRed(): boolean {
    void [area().custom, area().fullSerObs, area().allSeverSumCustNums];
    return area().fullSevChaListDatas.some(isWaiting);
  }

  @computed get forbidBattHasNoneRed(): boolean {
    const { heroBattlePosDatas: formation } = area();
    return formation !== undefined && ForbidConst.battlePos.some((position) => !formation[position]);
  }

  @computed get forbidBsRed(): boolean {
    const { serBossVo, serBsChallRemaNum } = area();
    return this.meetOpenFullBs && serBossVo!.hp > 0 && serBsChallRemaNum > 0;
  }

  @computed get forbidBosBoxRed(): boolean {
    return this.forbidBsRed || this.fullBossBoxDatas.some(({ receState }) => receState === NOTGET);
  }

  @computed get forbidTaskAwardRed(): boolean {
    return area().taskListDatas.some(({ state }) => state === NOTGET);
  }

  @computed get forbidBattleAmplificaRed(): boolean {
    return !this.enterBattleAmpFlag && area().ampListDatas.some(({ isMax, cost }) => !isMax && isPaid(cost));
  }

  @computed get canUpAdvAndAwkRed(): boolean {
    return Object.keys(ForbidConst.heroItemPos2).some((position) => this.judeHeroCanUpAwkAndAdv(Number(position)));
  }

  get lineupMatchRed(): boolean {
    return this.forbidBattHasNoneRed || this.forbidBattleAmplificaRed || this.canUpAdvAndAwkRed;
  }

  /** Whether a reward waits, and not only a fight. */
  @computed get isGift(): boolean {
    return this.forbidFullChallRed || this.forbidTaskAwardRed || this.fullBossBoxDatas.some(({ receState }) => receState === NOTGET);
  }

  @computed get forbidAllReds(): boolean {
    return this.judeForbidIsOpen && (this.forbidFullChallRed || this.forbidBattHasNoneRed || this.forbidBosBoxRed
      || this.forbidTaskAwardRed || this.forbidBsRed || this.forbidBattleAmplificaRed);
  }

  // --- the clock ---

  /** Each second. When a time has run out, the server is asked what comes next until it tells. */
  @action updateRemaTime(ms: number): void {
    const model = area();
    if (!model.isLoaded) return;
    if (!(model.remaT! > 0) && !(model.nextOpenRemaT! > 0)) this.#times.ask();
    if (model.nextOpenRemaT! > 0) model.nextOpenRemaT! -= ms;
    if (!(model.remaT! > 0)) return;
    model.remaT! -= ms;
    if (this.fullSerCd <= 0) {
      this.#stages.ask();
      this.fullSerCd = ForbidConst.fullSerCd;
    }
    this.fullSerCd -= ms / 1000;
    if (model.fullBsRemaT! > 0) model.fullBsRemaT! -= ms;
    else this.#boss.ask();
  }
}
