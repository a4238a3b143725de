import { action, computed, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { EventTask } from '../framework/rows.ts';
import type { AnnihilateDysmorModel, RankAwardRow, ShotBoxData, SupplyData } from './AnnihilateDysmorModel.ts';

/** An entry of the ranking, or an empty place: the rank alone. */
export type RankPlace = Pick<RankEntry, 'r'> & Partial<RankEntry>;

/** The rankings: this server's, and that of all servers. */
export const Ranking = { server: 14, cross: 15 } as const;
export const AnnihilateTab = { shoot: 0, tasks: 1, supply: 2, ranking: 3 } as const;

const ACTIVITY = 10021;
const BUY_ITEM = 20020;
const CRAZY = -1;
const Text = { tabs: [7801, 7806, 7807, 2386], rankings: [7809, 7810], buy: 7817, crazy: 7820 } as const;
const RANK_TAB = { normalImg: 'jtkj_btn_klwxz_png', selectImg: 'jtkj_btn_kjxz_png', width: 200, height: 61 };
const TAB = { normalImg: 'zr_btn_yqwxz_png', selectImg: 'zr_btn_yqxz_png', width: 167, height: 62, labSize: 24 };

const isLeft = ({ remaNum }: SupplyData) => remaNum > 0;

/** What the pages of the shooting event show, and what the player has chosen on them. */
export class AnnihilateDysmorViewModel extends ActViewModelBase<AnnihilateDysmorModel> {
  /** Each tap fires all that the player has. */
  @observable accessor isCrazyShoot = false;
  @observable accessor curSelBossIdx: number | undefined = 1;
  @observable accessor curSelRankIdx: number = Ranking.server;
  @observable accessor onceEnterReds = true;
  @observable accessor onceSupplyRed = true;

  static getInst(): AnnihilateDysmorViewModel {
    return singleton(AnnihilateDysmorViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  @action override init(): void {
    this.isCrazyShoot = false;
    this.curSelBossIdx = 1;
    this.curSelRankIdx = Ranking.server;
    this.onceEnterReds = this.onceSupplyRed = true;
  }

  // --- tabs and red dots ---

  get viewTabDatas() {
    return CommonUtils.newTabData(Object.values(AnnihilateTab), Text.tabs.map((text) => i18n(text)), TAB);
  }

  @computed get viewTabRedDatas() {
    return CommonUtils.newRedTabData(Object.values(AnnihilateTab), [this.annihilateReds, this.daysTaskReds, this.supplyEnterRed, false]);
  }

  /** The ranking of all servers shows once it is open. */
  get rankViewTabDatas() {
    const { showRankArr, isOpenCrossRank } = this.getModel();
    const ids = showRankArr.filter((id) => id !== Ranking.cross || isOpenCrossRank);
    return CommonUtils.newTabData(ids, ids.map((id) => i18n(Text.rankings[id - Ranking.server])), RANK_TAB);
  }

  @computed get annihilateReds(): boolean {
    const { dysmorBsDatas, shootAwardDatas } = this.getModel();
    return Object.values(dysmorBsDatas).some(({ skillBoxState }) => skillBoxState === RewardState.NOTGET)
      || Object.values(shootAwardDatas).some(({ state }) => state === RewardState.NOTGET)
      || (this.ammo > 0 && !this.isClose);
  }

  @computed get daysTaskReds(): boolean {
    return Object.values(this.getModel().dayTaskDatas).some(({ state }) => state === RewardState.NOTGET);
  }

  get enterRed(): boolean {
    return this.onceEnterReds && !this.isClose;
  }

  @computed get supplyEnterRed(): boolean {
    return this.onceSupplyRed && !this.isClose && Object.values(this.getModel().supplyDatas).some((pack) => !pack.isLimit || isLeft(pack));
  }

  @action setOnceRed(): void {
    this.onceEnterReds = false;
  }

  @action setOnceSupplyRed(): void {
    this.onceSupplyRed = false;
  }

  // --- what the pages show ---

  get anniBsDatas() {
    return this.getModel().dysmorBsDatas;
  }

  get anniTotalBoxDatas(): ShotBoxData[] {
    return Object.values(this.getModel().shootAwardDatas);
  }

  get dayTaskDatas(): EventTask[] {
    return inOrder(Object.values(this.getModel().dayTaskDatas));
  }

  get supplyDatas(): SupplyData[] {
    return Object.values(this.getModel().supplyDatas).toSorted((a, b) => Number(isLeft(b)) - Number(isLeft(a)));
  }

  /** How many shots the player has. */
  get ammo(): number {
    const { shootId } = this.getModel();
    return shootId ? Number(user.bag.getCount(shootId)) : 0;
  }

  // --- shooting ---

  @action setCurSelBsIdx(id: number | undefined): void {
    this.curSelBossIdx = id;
  }

  @action setCrazyShoot(): void {
    this.isCrazyShoot = !this.isCrazyShoot;
  }

  onCheck(): void {
    if (this.isCrazyShoot) this.setCrazyShoot();
    else CommonUtils.showCommonTipView({ tipStr: i18n(Text.crazy), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack: () => this.setCrazyShoot() });
  }

  reqShoot(boss: number): Promise<void> | undefined {
    if (this.ammo > 0) return this.getModel().reqShoot(boss, this.isCrazyShoot ? CRAZY : 1);
    this.hasNotEnthoughProp();
    return undefined;
  }

  hasNotEnthoughProp(): void {
    const { shootId: itemId, costInfo } = this.getModel();
    if (!costInfo) return;
    const { k: costId, v: price } = costInfo;
    route(BUY_ITEM, {
      itemId, costId, price, title: i18n(Text.buy),
      buyCallFunc: (count: number) => (CommonUtils.computedGoods(costId, price * count) ? this.getModel().reqBuyShootProp(count) : undefined),
    });
  }

  reqUpdateBsHp = (): Promise<void> => this.getModel().reqUpdateBsHp();
  reqTotalBoxAward = (shots: number): Promise<void> => this.getModel().reqTotalBoxAward(shots);
  reqDayTaskAward = (id: number): Promise<void> => this.getModel().reqDayTaskAward(id);
  reqSkillBoxAward = (): Promise<void> | undefined => (this.curSelBossIdx ? this.getModel().reqSkillBoxAward(this.curSelBossIdx) : undefined);

  jumpToAnniTab(): void {
    viewOf('AnnihilateDysmorMainView')?.selectTab(AnnihilateTab.shoot);
  }

  // --- rankings ---

  @action setCurSelRankIdx(id: number): void {
    this.curSelRankIdx = id;
  }

  getRankConfInfoByTypeAndRank(rank: number): RankAwardRow | undefined {
    return this.#rankRows.find(({ n }) => n.k <= rank && rank <= n.v);
  }

  /** The places of a ranking, empty ones too where a rank asks for points. */
  getRankData(entries: readonly RankPlace[]): RankPlace[] {
    const limit = Number(TableReader.row('rank_ranklist', this.curSelRankIdx)?.showlimit ?? 0);
    const last = entries.at(-1)?.r ?? 0;
    const places: RankPlace[] = [];
    for (let rank = 1; rank <= limit; rank++) {
      if (!this.getRankConfInfoByTypeAndRank(rank)?.s && rank > last) break;
      places.push({ ...entries.findLast(({ r }) => r === rank), r: rank });
    }
    return places;
  }

  getRankAwardData(): { rankDes: string; award: AwardEntry[] }[] {
    return this.#rankRows.map(({ n: { k, v }, r }) => ({ rankDes: k === v ? String(k) : `${k}-${v}`, award: r }));
  }

  get #rankRows() {
    return this.getModel().annihilateRankConf.filter(({ t }) => t + Ranking.server === this.curSelRankIdx);
  }
}
