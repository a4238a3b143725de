import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { i18n } from '../../core/i18n.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { EventTask } from '../framework/rows.ts';
import type { CarnivalModel } from './CarnivalModel.ts';
import { CarnivalGiftGrade } from './SevenivalResVo.ts';

const Text = { points: 1608, reachable: 1609, own: 1610, today: 1617 } as const;
const FIRST_PAGE = 1;

/** A reward on the track of points. */
export interface PointReward {
  grade: number;
  reward: AwardEntry[];
  /** Its box, if it lies in one. */
  boxIcon?: string;
  state: number;
}

/** What a carnival shows, and which of its days and pages the player has chosen. */
export abstract class CarnivalViewModel extends ActViewModelBase<CarnivalModel> {
  /** The ranking for power that goes with it. */
  abstract readonly rankType: number;
  @observable accessor currTaskDay = 0;
  @observable accessor currTaskPageId = FIRST_PAGE;

  get record() {
    return this.getModel().data;
  }

  get config() {
    return this.record?.cf;
  }

  /** After the last day with tasks that one stays. */
  get today(): number {
    const { maxTaskDay, openDay } = this.getModel();
    return Math.min(maxTaskDay, openDay);
  }

  updateCurrTaskDay(): void {
    this.updateTaskDayOrPageId(this.today);
  }

  /** Another day shows the same page, if it has that. */
  @action updateTaskDayOrPageId(day = this.currTaskDay, page = this.currTaskPageId): void {
    const pages = this.#pagesOf(day);
    this.currTaskDay = day;
    this.currTaskPageId = (pages.find(({ id }) => id === page) ?? pages[0])?.id ?? FIRST_PAGE;
  }

  get dayTabDatas(): { day: number; isLock: boolean }[] {
    const { maxTaskDay, openDay } = this.getModel();
    return Array.from({ length: maxTaskDay }, (_, i) => ({ day: i + 1, isLock: i + 1 > openDay }));
  }

  /** Pages of the chosen day. */
  get actTabDatas(): { id: number; name: string }[] {
    return this.#pagesOf(this.currTaskDay);
  }

  get integralDatas(): PointReward[] {
    const { cf, p = 0, pg = [] } = this.record ?? {};
    const points = Object.keys(cf?.prs ?? {}).map(Number).sort((a, b) => a - b);
    return points.map((grade, i) => ({
      grade, reward: cf!.prs[grade], boxIcon: cf!.box?.[i] || undefined, state: claimState(grade <= p, pg.includes(grade)),
    }));
  }

  /** Tasks of the chosen day and page. One that the server doesn't count isn't listed. */
  get currentTaskList(): (EventTask & { points: number })[] {
    const { cf, miss = [] } = this.record ?? {};
    const rows = (cf?.tms[this.currTaskDay] ?? []).filter(({ d, tt }) => d === this.currTaskDay && tt === this.currTaskPageId);
    return inOrder(rows.flatMap(({ id, desc, rw, value, lk, p: points }) => {
      const progress = miss.find((row) => row.id === id);
      if (!progress) return [];
      const { p, f, r } = progress;
      const sumPro = Number(value);
      return { id, des: desc, award: rw, state: claimState(f === 1, r === 1), curPro: f ? sumPro : Number(p), sumPro, linkId: lk, points };
    }));
  }

  get exchangeDatas() {
    const { cf, e = {} } = this.record ?? {};
    return (cf?.es ?? []).map((row) => ({ ...row, exCount: e[row.id] ?? 0 }));
  }

  /** The ladder: of each grade its gift, and whether it is bought, reached, claimed. */
  get currGiftDatas() {
    const { cf, p = 0 } = this.record ?? {};
    const { LG, MG, HG } = CarnivalGiftGrade;
    return (cf?.cgs ?? []).map(({ p: points, lg, mg, hg }) => {
      const isReached = points <= p;
      const gifts = [{ grade: LG, award: lg }, { grade: MG, award: mg }, { grade: HG, award: hg }].map(({ grade, award }) => {
        const isBought = this.isBought(grade);
        return { grade, award, isBought, state: claimState(isReached && isBought, this.isReceiveGift(grade, points)) };
      });
      return { points, isReached, gifts };
    });
  }

  isBought(grade: number): boolean {
    return Boolean(this.record?.buy?.[grade]);
  }

  isReceiveGift(grade: number, points: number): boolean {
    return this.record?.gg?.[grade]?.includes(points) ?? false;
  }

  /** Whether something of a bought grade can be claimed. */
  hasGift(grade: number): boolean {
    return this.currGiftDatas.some(({ gifts }) => gifts.some((gift) => gift.grade === grade && gift.state === RewardState.NOTGET));
  }

  /** Takes a reward of the track, or tells what it holds. */
  openReward({ grade, reward, state }: PointReward): unknown {
    if (state === RewardState.NOTGET) return this.getModel().reqReceiveBox(grade);
    const des = `${i18n(Text.reachable, grade)}\n${i18n(Text.own, this.getModel().getIntegralNum)}`;
    return CommonUtils.showCommonReceTipView({ titile: i18n(Text.points), des, award: reward });
  }

  /** Takes today's gift, or tells what it held. */
  openDayWelfare(): unknown {
    const model = this.getModel();
    if (!model.isReDayWelfare && !this.isClose) return model.reqReceiveDayWelfare();
    return CommonUtils.showCommonReceTipView({ titile: i18n(Text.today), award: this.config?.wf ?? [] });
  }

  #pagesOf(day: number): { id: number; name: string }[] {
    const pages = this.config?.tn[day] ?? [];
    return pages.map(({ k, v }) => ({ id: Number(k), name: v })).sort((a, b) => a.id - b.id);
  }
}

export class NewivalViewModel extends CarnivalViewModel {
  override readonly rankType = 25;

  constructor() {
    super(10054);
  }

  static getInst(): NewivalViewModel {
    return singleton(NewivalViewModel);
  }
}

export class SevenivalViewModel extends CarnivalViewModel {
  override readonly rankType = 13;

  constructor() {
    super(10006);
  }

  static getInst(): SevenivalViewModel {
    return singleton(SevenivalViewModel);
  }
}
