import type { AwardEntry } from '../../core/items/Item.ts';
import { inOrder } from '../../core/kinds/RewardState.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { CumulativeBenefitsModel } from './CumulativeBenefitsModel.ts';

export interface BenefitRow {
  idx: number;
  /** The total that it needs. */
  n: number;
  award: AwardEntry[];
  hasFin: boolean;
  hasGet: boolean;
  state: number;
  /** What its line says. */
  ds: string;
}

export class CumulativeBenefitsViewModel extends ActViewModelBase<CumulativeBenefitsModel> {
  static getInst(): CumulativeBenefitsViewModel {
    return singleton(CumulativeBenefitsViewModel);
  }

  constructor() {
    super(10063);
  }

  get dataVo() {
    return this.getModel().data;
  }

  get got(): readonly number[] {
    return this.dataVo?.got ?? [];
  }

  get CumulativeBenefitsDatas(): BenefitRow[] {
    const { vo = {}, n: total = 0 } = this.dataVo ?? {};
    return inOrder(Object.values(vo).sort((a, b) => a.idx - b.idx).map(({ idx, n, rw: award, ds }) => {
      const [hasFin, hasGet] = [total >= n, this.got.includes(idx)];
      return { idx, n, award, hasFin, hasGet, state: claimState(hasFin, hasGet), ds };
    }));
  }

  reqRece(idx: number): Promise<void> {
    return this.getModel().reqRece(idx);
  }
}
