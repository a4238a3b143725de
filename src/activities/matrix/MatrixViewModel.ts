import { computed } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { PayKind } from '../framework/PayKind.ts';
import { type RankBand, rankPlaces } from '../framework/rankPlaces.ts';
import { awardsAt, type TaskState } from '../framework/rewards.ts';
import {
  type FloorReward, type MatrixEvent, type MatrixFloor, type MatrixGift, type MatrixModel, MatrixPage, type MatrixTask,
} from './MatrixModel.ts';

const ACTIVITY = 10039;
const Text = { server: 7809, allServers: 7810, reached: 7823, needed: 3507 } as const;
const Rank = { server: 21, allServers: 23 } as const;
/** In lists: what can be claimed comes before everything, what is done with after it. */
const Order = { ready: -100_000_000, done: 100_000 } as const;

export interface MatrixBand extends RankBand {
  /** The points that its title names. */
  sc?: number;
}

/** Rows by their ids, in the order of those. */
const rows = <Row>(table: Readonly<Record<string, Row>> | undefined): Row[] => Object.values(table ?? {});
const isReady = ({ f, r }: TaskState = {}) => f === 1 && r !== 1;

/** What the pages of the map of floors show, and what they may do. */
export class MatrixViewModel extends ActViewModelBase<MatrixModel> {
  static getInst(): MatrixViewModel {
    return singleton(MatrixViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  openView = (index: number = MatrixPage.MATRIX_PAGE1): void => {
    if (!this.isOpenToEnter()) return;
    if (viewOf('MatrixMainView')) closeView('MatrixMainView');
    void openView('MatrixMainView', { index });
  };

  get matrixDataVo() {
    return this.getModel().data;
  }

  get matrixTempVo() {
    return this.matrixDataVo?.vo;
  }

  get rule(): string {
    return this.matrixDataVo?.actTemp?.des ?? '';
  }

  get rankTypeList(): number[] {
    return this.matrixTempVo?.ivo.ra ?? [];
  }

  get curScore(): number {
    return this.matrixDataVo?.sc ?? 0;
  }

  get curRewardType(): number {
    return this.matrixDataVo?.rwT ?? 1;
  }

  // --- red dots ---

  @computed get isShowTaskRed(): boolean {
    return !this.isClose && this.getTaskShowList().some(({ id }) => isReady(this.getTaskDataVo(id)));
  }

  @computed get isShowGiftRed(): boolean {
    return !this.isClose && this.getGiftShowList().some(({ id, t, ti }) => t === PayKind.free && this.getHsGotCount(id) < ti);
  }

  @computed get isRed(): number {
    return this.isExist() && (this.isShowTaskRed || this.isShowGiftRed) ? 1 : 0;
  }

  // --- floors and cells ---

  get isOpenAll(): boolean {
    return this.matrixDataVo?.alv === 1;
  }

  get curFloor(): number {
    return this.matrixDataVo?.lv ?? 1;
  }

  get curPointVo(): number {
    return this.matrixDataVo?.cp ?? 1;
  }

  get curTimeCount(): number {
    return this.matrixDataVo?.time ?? 0;
  }

  get curFloorMapDealsList(): number[] {
    return this.matrixDataVo?.deals ?? [];
  }

  getMatrixMapVoByFloor = (floor: number): MatrixFloor | undefined => rows(this.matrixTempVo?.mvo).find(({ l }) => l === floor);

  /** All floors are as large as the first one. */
  get mapBaseRow(): number {
    return this.getMatrixMapVoByFloor(1)?.row ?? 0;
  }

  get mapBaseColumn(): number {
    return this.getMatrixMapVoByFloor(1)?.col ?? 0;
  }

  get mapBaseMaxCount(): number {
    return this.mapBaseRow * this.mapBaseColumn;
  }

  getMapEvent(floor: number, cell: number): MatrixEvent | undefined {
    return this.matrixTempVo?.evo?.[this.getMatrixMapVoByFloor(floor)?.mat[cell] ?? 0];
  }

  getMatrixEventVoByType = (type: number): MatrixEvent | undefined => rows(this.matrixTempVo?.evo).find(({ t }) => t === type);
  getIsDeals = (cell: number): boolean => this.curFloorMapDealsList.includes(cell);

  /** The neighbours by number alone, also across the ends of groups; some of them may not exist. */
  getLateGrids(cell: number): number[] {
    const { mapBaseColumn } = this;
    return [cell - 1, cell - mapBaseColumn, cell + 1, cell + mapBaseColumn];
  }

  /** The floor has brought so much that the next one may be entered, if there is one. */
  get isFloorDone(): boolean {
    return this.curTimeCount >= (this.getMatrixMapVoByFloor(this.curFloor)?.con ?? Infinity);
  }

  get rewardShowList(): FloorReward[] {
    return rows(this.matrixTempVo?.lrvo);
  }

  getRewardHasGet = (id: number): boolean => this.matrixDataVo?.lrw?.includes(id) ?? false;

  /** The next one to claim; at last the last one. */
  get curRewardBaseVo(): FloorReward | undefined {
    const all = this.rewardShowList;
    return all.find(({ id }) => !this.getRewardHasGet(id)) ?? all.at(-1);
  }

  move = (cell: number) => this.getModel().move(cell);
  next = (floor: number, type: number) => this.getModel().next(floor, type);
  getLevelReward = (id: number): unknown => (this.isOver() ? undefined : this.getModel().getLevelReward(id));

  // --- tasks and gifts ---

  getTaskDataVo = (id: number): TaskState | undefined => this.matrixDataVo?.ms?.[id];

  getTaskShowList(isSorted = false): MatrixTask[] {
    const tasks = rows(this.matrixTempVo?.tvo).filter(({ unl }) => unl <= user.levels.passLevel);
    return isSorted ? tasks.toSorted((a, b) => this.getTaskSort(a) - this.getTaskSort(b)) : tasks;
  }

  getTaskSort({ id }: MatrixTask): number {
    const state = this.getTaskDataVo(id);
    return id + (isReady(state) ? Order.ready : 0) + (state?.r === 1 ? Order.done : 0);
  }

  getTaskReward = (id: number) => this.getModel().getTaskReward(id);
  getHsGotCount = (id: number): number => this.matrixDataVo?.gb?.[id] ?? 0;

  getGiftShowList(isSorted = false): MatrixGift[] {
    const gifts = rows(this.matrixTempVo?.gvo);
    return isSorted ? gifts.toSorted((a, b) => this.getGiftSort(a) - this.getGiftSort(b)) : gifts;
  }

  getGiftSort = ({ id, ti }: MatrixGift): number => id + (this.getHsGotCount(id) >= ti ? Order.done : 0);
  getGiftRewardList = (id: number): AwardEntry[] => awardsAt(this.matrixTempVo?.gvo?.[id]?.rw ?? {});
  bugItemGift = (id: number) => this.getModel().bugItemGift(id);

  // --- shop and rankings ---

  get showPageId(): number {
    return Number(ShopConfig.getShopDatas(this.matrixTempVo?.ivo.shop ?? 0)?.belongpage ?? 0);
  }

  get shopShowList() {
    const page = ShopConfig.getPage(this.showPageId);
    const { shop } = services;
    return page ? shop.getShopItems(page).toSorted((a, b) => shop.setExchangSort(a) - shop.setExchangSort(b)) : [];
  }

  getTabNameByType = (type: number): string => i18n(type === Rank.server ? Text.server : Text.allServers);

  /** What the ranks of a ranking win. */
  getRankShowListByType(type: number): MatrixBand[] {
    const kind = type === Rank.allServers ? 1 : 0;
    return rows(this.matrixTempVo?.rvo).filter(({ ty }) => ty === kind).map(({ n, rw, sc }) => {
      const [k, v = k] = String(n).split(':').map(Number);
      return { n: { k, v }, rw, sc };
    });
  }

  /** A place for each rank, also while nobody holds it. */
  getRankShowList = (type: number) => rankPlaces(
    type, this.getRankShowListByType(type), (reached) => i18n(Text.reached, reached), ({ sc }) => (sc ? i18n(Text.needed, sc) : ''),
  );
}
