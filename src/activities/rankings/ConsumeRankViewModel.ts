import { singleton } from '../../framework/singleton.ts';
import { RankingViewModel } from './RankingViewModel.ts';

export class ConsumeRankViewModel extends RankingViewModel {
  readonly rankType = 17;
  readonly texts = { own: 3203, tab: 3201, about: 3210, cost: 3205, extra: 3207 };

  static getInst(): ConsumeRankViewModel {
    return singleton(ConsumeRankViewModel);
  }

  constructor() {
    super(10033);
  }

  get myCost(): number {
    return this.total;
  }
}
