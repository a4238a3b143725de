import { singleton } from '../../framework/singleton.ts';
import { RankingViewModel } from './RankingViewModel.ts';

export class RechargeRankViewModel extends RankingViewModel {
  readonly rankType = 18;
  readonly texts = { own: 3222, tab: 3221, about: 3225, cost: 3223, extra: 3226 };

  static getInst(): RechargeRankViewModel {
    return singleton(RechargeRankViewModel);
  }

  constructor() {
    super(10034);
  }

  get myCharge(): number {
    return this.total;
  }
}
