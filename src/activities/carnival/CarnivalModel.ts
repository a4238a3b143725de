import { action } from 'mobx';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { CarnivalReddotModel } from './CarnivalReddotModel.ts';
import type { CarnivalProgress, SevenivalResVo } from './SevenivalResVo.ts';

type ClaimTask = (asked: { taskId: number }) => SevenivalResVo;
type ClaimGrade = (asked: { type: number }) => SevenivalResVo;
type ClaimDay = () => SevenivalResVo;
type ClaimPoints = (asked: { tag: number }) => SevenivalResVo;
type Exchange = (asked: { id: number; num: number }) => SevenivalResVo;
type ClaimGift = (asked: { type: number; point: number }) => SevenivalResVo;

declare global {
  interface Protocol {
    2109: ClaimTask;
    2110: ClaimGrade;
    2112: ClaimDay;
    2113: ClaimPoints;
    2114: Exchange;
    2147: ClaimGift;
    2226: ClaimTask;
    2227: ClaimGrade;
    2229: ClaimDay;
    2230: ClaimPoints;
    2231: Exchange;
    2232: ClaimGift;
  }
}

/** The same requests, under the numbers of each carnival. */
export interface CarnivalCodes {
  task: 2109 | 2226;
  grade: 2110 | 2227;
  day: 2112 | 2229;
  points: 2113 | 2230;
  exchange: 2114 | 2231;
  gift: 2147 | 2232;
}

const largest = (byNumber: object = {}) => Math.max(0, ...Object.keys(byNumber).map(Number));

/** Tasks of several days bring points; these bring rewards and open a ladder of gifts. An exchange and a ranking go with it. */
export abstract class CarnivalModel extends ActModelBase<SevenivalResVo> {
  protected abstract readonly codes: CarnivalCodes;
  readonly reds = new CarnivalReddotModel(this);

  override get reddotNum(): number {
    return this.reds.count;
  }

  get openDay(): number {
    return this.data?.d ?? 0;
  }

  get maxTaskDay(): number {
    return largest(this.data?.cf?.tms);
  }

  get getIntegralNum(): number {
    return this.data?.p ?? 0;
  }

  get isReDayWelfare(): boolean {
    return this.data?.g === 1;
  }

  @action override customUpdate({ uml }: SevenivalResVo): void {
    if (uml) this.updateTaskProgress(uml);
  }

  updateTaskProgress(changed: readonly CarnivalProgress[]): void {
    const { data } = this;
    data!.miss = data!.miss?.map((row) => changed.find(({ id }) => id === row.id) ?? row);
  }

  async reqTaskSuccess(taskId: number): Promise<void> {
    const { ob } = await this.request(this.codes.task, { taskId });
    ItemUtils.showItems(ob);
  }

  /** All gifts of a grade that the points have reached. */
  async reqReceiveGift(type: number): Promise<void> {
    const { ob } = await this.request(this.codes.grade, { type });
    ItemUtils.showItems(ob);
  }

  async reqReceiveOneGift(type: number, point: number): Promise<void> {
    const { ob } = await this.request(this.codes.gift, { type, point });
    ItemUtils.showItems(ob);
  }

  async reqReceiveDayWelfare(): Promise<void> {
    const { ob } = await this.request(this.codes.day);
    ItemUtils.showItems(ob);
  }

  async reqReceiveBox(tag: number): Promise<void> {
    const { ob } = await this.request(this.codes.points, { tag });
    ItemUtils.showAward(ob);
  }

  async reqExchange(id: number, num: number): Promise<void> {
    const { ob } = await this.request(this.codes.exchange, { id, num });
    ItemUtils.showItems(ob);
  }
}
