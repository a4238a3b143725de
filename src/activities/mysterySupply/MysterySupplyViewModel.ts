/*
 * Gives the view the goods on offer, the amounts bought and the countdown from the model of
 * activity 10061, with empty defaults until its data has come.
 */
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { MysterySupplyModel, SupplyGoods } from './MysterySupplyModel.ts';

export class MysterySupplyViewModel extends ActViewModelBase<MysterySupplyModel> {
  static getInst(): MysterySupplyViewModel {
    return singleton(MysterySupplyViewModel);
  }

  constructor() {
    super(10061);
  }

  /** What is on offer, in the order of the whole stock. */
  get cnf(): SupplyGoods[] {
    const { cnf = [], gs = [] } = this.getModel().data ?? {};
    // With gs [3, 1], goods 1 and 3 come out in stock order; goods whose idx is not in gs drop
    // out.
    return Object.values(cnf).flatMap((goods) => gs.filter((idx) => idx === goods.idx).map(() => goods));
  }

  get hb(): Readonly<Record<number, number>> {
    return this.getModel().data?.hb ?? {};
  }

  get rt(): number {
    return this.getModel().remainCountdown;
  }

  buyGift(id: number, count: number): Promise<void> {
    return this.getModel().buyGift(id, count);
  }
}
