/*
 * Lists the heroes who are not in a formation, the best first. Both getters use the same method
 * with different ids and are computed, so the sorting is repeated when heroes or formations
 * change.
 */
import { computed } from 'mobx';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { HeroConfig } from '../HeroConfig.ts';
import type { HeroVo } from '../HeroVo.ts';

const baseQuality = ({ id }: HeroVo) => HeroConfig.getHeroBaseConfig(id).quality;

/** Who doesn't fight. */
export class HeroChangeViewModel extends ViewModel {
  static getInst(): HeroChangeViewModel {
    return singleton(HeroChangeViewModel);
  }

  @computed get NotFight(): HeroVo[] {
    return this.getNotBattleList(user.hero.fightIds);
  }

  /** The same for the formation of another mode. */
  @computed get otherNotFight(): HeroVo[] {
    return this.getNotBattleList(user.hero.otherFightIds);
  }

  getNotBattleList(ids: readonly number[]): HeroVo[] {
    const { heros } = user.hero;
    // With an empty formation everybody is returned in the stored order, unsorted.
    if (!ids.length) return [...heros];
    // Quality from the table decides, and selfPower breaks a tie: quality 5 with power 100 stands
    // before quality 4 with power 900.
    return heros.filter(({ id }) => !ids.includes(id))
      .toSorted((a, b) => baseQuality(b) - baseQuality(a) || b.selfPower - a.selfPower);
  }
}
