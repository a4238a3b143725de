import type { AwardEntry } from '../../core/items/Item.ts';
import { route } from '../../core/route.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { stepAside } from '../../core/wayBack.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { boxesOf, type ChosenPack, isChosen, type PackBox } from '../chosenPacks/ChosenPack.ts';
import { BuildPlanConfig } from './BuildPlanConfig.ts';
import type { BuildPlan, BuildPlanModel, Mission, PlanPack } from './BuildPlanModel.ts';

export type PointReward = Tables['buildplan_reward'];

/** What a chain of missions asks for now. */
export interface MissionEntry {
  desc: string;
  reward: AwardEntry[];
  nowValue: number;
  targetValue: number;
  finish: boolean;
  hasGet: boolean;
  /** Claims it; leads to where it is done. */
  okCallBack(): Promise<void>;
  linkCallBack(): void;
}

interface Step extends Mission {
  row: Tables['buildplan_task'];
}

export class BuildPlanViewModel extends ActViewModelBase<BuildPlanModel> {
  static getInst(): BuildPlanViewModel {
    return singleton(BuildPlanViewModel);
  }

  constructor() {
    super(10027);
  }

  get curScore(): number {
    return this.getModel().data?.p ?? 0;
  }

  get buildPlanVo(): BuildPlan['vo'] | undefined {
    return this.getModel().data?.vo;
  }

  // --- missions ---

  /** One of each chain; a chain stands where its first mission does. */
  get curMissions(): MissionEntry[] {
    return [...new Set(this.#steps().map(({ row }) => row.chain))].map((chain) => this.getMissionsByChain(chain)!);
  }

  /** The first that isn't done with; in the end the last. */
  getMissionsByChain(chain: number): MissionEntry | undefined {
    const steps = this.#steps().filter(({ row }) => row.chain === chain).sort((a, b) => a.row.num - b.row.num);
    const step = steps.find(({ f, r }) => !f || !r) ?? steps.at(-1);
    return step && this.#entryOf(step);
  }

  #steps(): Step[] {
    const missions = this.getModel().data?.miss ?? [];
    return missions.toSorted((a, b) => a.id - b.id).flatMap((mission) => {
      const row = BuildPlanConfig.getTaskBaseVo(mission.id);
      return row ? [{ ...mission, row }] : [];
    });
  }

  #entryOf({ id, p, f, r, row: { desc, value, reward, linked } }: Step): MissionEntry {
    return {
      desc, reward: keyValues.str2kv(reward), nowValue: Number(p), targetValue: value, finish: Boolean(f), hasGet: Boolean(r),
      okCallBack: () => this.getTaskReward(id),
      linkCallBack: () => {
        if (linked && route(linked)) stepAside('BuildPlanMainView');
      },
    };
  }

  getTaskReward(id: number): Promise<void> {
    return this.getModel().getTaskReward(id);
  }

  // --- the ladder of points ---

  /** The highest first. */
  get curRewards(): PointReward[] {
    const { parVer = 0 } = this.getModel().data ?? {};
    return BuildPlanConfig.getRewards().filter(({ ver }) => ver === parVer).sort((a, b) => b.id - a.id);
  }

  hasGetReward(id: number): boolean {
    return this.getModel().data?.pg.includes(id) ?? false;
  }

  canGetReward({ id, integral }: PointReward): boolean {
    return integral <= this.curScore && !this.hasGetReward(id);
  }

  getPointReward(id: number): Promise<void> {
    return this.getModel().getPointReward(id);
  }

  // --- packs that players fill themselves ---

  get curPackVos(): ChosenPack[] {
    return (this.buildPlanVo?.packVos ?? []).map((pack) => {
      const { id, bt, name, fixItem, cost, time } = pack;
      const showDataVos = this.setBuildPlanShowData(pack);
      return {
        id, bt, name, fixItem, cost, maxCount: time, hasCount: this.getHsGotCount(id), showDataVos,
        hasChoosen: showDataVos.every(isChosen), costCallBack: () => this.buyItemGift(id),
      };
    });
  }

  /** Its boxes, with what was chosen for each. */
  setBuildPlanShowData({ id, selfItemNum, selfItem }: PlanPack): PackBox[] {
    return boxesOf(selfItemNum, selfItem, (box) => this.getShowItemIndex(id, box) - 1, (box, position) => this.chooseItem(id, box, position));
  }

  /** The place of what was chosen, from 1; 0: nothing. */
  getShowItemIndex(pack: number, box: number): number {
    return this.getModel().data?.si[pack]?.[box] ?? 0;
  }

  getHsGotCount(pack: number): number {
    return this.getModel().data?.gb[pack] ?? 0;
  }

  chooseItem(pack: number, box: number, position: number): Promise<void> {
    return this.getModel().chooseItem(pack, box, position);
  }

  buyItemGift(pack: number): Promise<void> {
    return this.getModel().buyItemGift(pack);
  }

  // --- red dots: what is free among the packs has none of its own ---

  get isShowTaskRed(): boolean {
    return this.curMissions.some(({ finish, hasGet }) => finish && !hasGet);
  }

  get isShowRewardRed(): boolean {
    return this.curRewards.some((reward) => this.canGetReward(reward));
  }

  get isShowFirstPageRed(): boolean {
    return this.isShowTaskRed || this.isShowRewardRed;
  }

  get isRed(): number {
    return this.isExist() && this.isShowFirstPageRed ? 1 : 0;
  }
}
