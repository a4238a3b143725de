import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

const RANKINGS = 21;

export class RankViewModel extends ViewModel {
  /** The ranking that shows; none while the window is closed. */
  @observable accessor currRankType: number | undefined;

  static getInstance(): RankViewModel {
    return singleton(RankViewModel);
  }

  @computed get isBtnTabReddot(): boolean {
    return this.currRankType !== undefined && user.rank.rankReds.includes(this.currRankType);
  }

  @computed get allReddot(): boolean {
    return checkSystemOpenCondition(RANKINGS, false) && user.rank.rankReds.length > 0;
  }

  override init(): void {
    this.clearData();
  }

  @action clearData(): void {
    this.currRankType = undefined;
  }
}
