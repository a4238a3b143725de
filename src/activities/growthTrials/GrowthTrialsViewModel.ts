import { action, computed, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { GrowthTaskKind } from '../../core/kinds/featureKinds.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { GrowthOffer, GrowthTask, GrowthTaskState, GrowthTrialsModel } from './GrowthTrialsModel.ts';

const KINDS = [
  { id: GrowthTaskKind.dayTask, text: 8622 }, { id: GrowthTaskKind.transTask, text: 8623 }, { id: GrowthTaskKind.dayBuy, text: 8624 },
];
const CATEGORIES = [0, 1, 2, 3, 4];
/** Larger than any id: what can be had comes first, what is done with last. */
const FIRST = -100_000_000;
const LAST = 100_000_000;

const isReady = (state: GrowthTaskState | undefined) => state?.f === 1 && state.r !== 1;
const weaponOf = (skin: number) => TableReader.rows('avatar_weaponskin').find(({ modelres }) => modelres === Number(skin));

export class GrowthTrialsViewModel extends ActViewModelBase<GrowthTrialsModel> {
  @observable accessor _curTabView: number = GrowthTaskKind.dayTask;
  /** None until the window has opened. */
  @observable accessor _currTabTask: number | undefined = undefined;
  /** Categories that the player hasn't looked at yet. */
  @observable accessor openTabIndex = CATEGORIES.map(() => true);

  static getInst(): GrowthTrialsViewModel {
    return singleton(GrowthTrialsViewModel);
  }

  constructor() {
    super(10062);
  }

  get growthTrialsDataVo() {
    return this.getModel().data;
  }

  get initVo() {
    return this.growthTrialsDataVo?.cnf?.init;
  }

  get dms() {
    return this.growthTrialsDataVo?.dms ?? {};
  }

  get tms() {
    return this.growthTrialsDataVo?.tms ?? {};
  }

  get hb() {
    return this.growthTrialsDataVo?.hb ?? {};
  }

  get curTabView(): number {
    return this._curTabView;
  }

  get currTabTask(): number | undefined {
    return this._currTabTask;
  }

  getNameById = (skin: number): string | undefined => weaponOf(skin)?.name;
  getWeapIdById = (skin: number): number | undefined => weaponOf(skin)?.id;

  get getBoxData() {
    const { cum = 0, hg = [] } = this.growthTrialsDataVo ?? {};
    return Object.entries(this.initVo?.cr ?? {}).map(([at, award]) => ({ at: Number(at), award })).sort((a, b) => a.at - b.at)
      .map((box) => ({ ...box, state: claimState(box.at <= cum, hg.includes(box.at)) }));
  }

  /** Takes a box, or tells of what it holds. */
  getStepReward(threshold: number): unknown {
    const box = this.getBoxData.find(({ at }) => at === threshold);
    if (!box) return undefined;
    if (box.state === RewardState.NOTGET) return this.getModel().getStepReward(threshold);
    return ItemUtils.showDetail(box.award.k);
  }

  get btnViewTabDatas() {
    return KINDS.map(({ id, text }) => ({ id, name: i18n(text) }));
  }

  get actTabDatas() {
    return (this.initVo?.t ?? '').split(';').filter(Boolean).map((entry, id) => ({ id, name: entry.split(':')[1] }));
  }

  @action updateTaskDayOrPageId(kind?: number | null, category?: number | null): void {
    this._curTabView = kind ?? this._curTabView;
    this._currTabTask = category ?? this._currTabTask;
  }

  /** The player has looked at a category. */
  @action visit(category: number): void {
    this.openTabIndex[category] = false;
  }

  /** Of the chosen category. */
  get currentTaskList(): GrowthTask[] {
    const { dtv, ttv } = this.growthTrialsDataVo?.cnf ?? {};
    const rows = { [GrowthTaskKind.dayTask]: dtv, [GrowthTaskKind.transTask]: ttv }[this._curTabView];
    return this.#chosen(rows).sort((a, b) => this.getTaskSort(a) - this.getTaskSort(b));
  }

  /** Each keeps its place: players take the free one of each category in turn, and would pay for what had taken its place. */
  get currentOffers(): GrowthOffer[] {
    return this.#chosen(this.growthTrialsDataVo?.cnf?.gvo).sort((a, b) => a.idx - b.idx);
  }

  getTaskSort({ id }: GrowthTask): number {
    const state = this.dms[id] ?? this.tms[id];
    if (isReady(state)) return id + FIRST;
    return state?.r === 1 ? id + LAST : id;
  }

  @computed get btnBottomTabReds() {
    return KINDS.map(({ id }) => ({ id, redFlag: this.isShowTabReddots(id) }));
  }

  @computed get btnLeftTabReds() {
    return CATEGORIES.map((id) => ({ id, redFlag: this.isShowLeftTabReddots(id) }));
  }

  /** A task of the chosen category can be claimed. */
  isShowTabReddots(kind: number): boolean {
    const { dtv, ttv } = this.growthTrialsDataVo?.cnf ?? {};
    if (kind === GrowthTaskKind.dayTask) return this.#chosen(dtv).some(({ id }) => isReady(this.dms[id]));
    return kind === GrowthTaskKind.transTask && this.#chosen(ttv).some(({ id }) => isReady(this.tms[id]));
  }

  isShowLeftTabReddots(category: number): boolean {
    return category > 0 && this.openTabIndex[category];
  }

  get isRed(): number {
    const states = [...Object.values(this.dms), ...Object.values(this.tms)];
    return this.getBoxData.some(({ state }) => state === RewardState.NOTGET) || states.some(isReady) ? 1 : 0;
  }

  #chosen<Row extends { tt: number }>(rows: Record<string, Row> = {}): Row[] {
    return Object.values(rows).filter(({ tt }) => this._currTabTask !== undefined && tt === this._currTabTask + 1);
  }
}
