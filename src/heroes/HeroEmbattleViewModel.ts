import { action, computed, observable } from 'mobx';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { HeroCamp } from '../core/kinds/heroKinds.ts';
import { i18n } from '../core/i18n.ts';
import { user } from '../core/user.ts';
import { singleton } from '../framework/singleton.ts';
import { ViewModel } from '../framework/views/ViewModel.ts';
import { CampHeroIconConst } from './CampHeroIconConst.ts';
import type { HeroVo } from './HeroVo.ts';

/** Names of the camp filters: all, then each camp. */
const FILTER_NAMES = [305, 306, 307, 308, 309];

/** The formation as screens show it, and the heroes to fill it with. */
export class HeroEmbattleViewModel extends ViewModel {
  /** The camp that the list of heroes is filtered by; 0 for all. */
  @observable accessor curSelectIndex = 0;
  @observable accessor recommendSelectIndex = 0;

  static getInst(): HeroEmbattleViewModel {
    return singleton(HeroEmbattleViewModel);
  }

  @computed get heroListData(): HeroVo[] {
    return this.getCountryType(this.curSelectIndex || HeroCamp.GLOBAL);
  }

  /** The owned heroes of a camp, the strongest first. */
  getCountryType(camp: number): HeroVo[] {
    return this.strongest(user.hero.heros, camp);
  }

  strongest(heroes: readonly HeroVo[], camp: number): HeroVo[] {
    return heroes
      .filter((hero) => camp === HeroCamp.GLOBAL || hero.getCampType === camp)
      .toSorted((a, b) => b.selfPower - a.selfPower || b.quality - a.quality || a.id - b.id);
  }

  @action setSelectIndex(index: number): void {
    this.curSelectIndex = index;
  }

  @action setRecommendSelectIndex(camp: number): void {
    this.recommendSelectIndex = camp;
  }

  getHeroById(id: number): HeroVo | undefined {
    return user.hero.getHero(id);
  }

  getHeroByposition(position: number): HeroVo | null {
    return this.getFightHero()[position] ?? null;
  }

  /** The main formation by position; places without a hero are holes. */
  getFightHero(): (HeroVo | undefined)[] {
    return byPosition((position) => user.hero.position_map.get(position));
  }

  @computed get FightNum(): number {
    return user.hero.fightIds.length;
  }

  @computed get CheckData(): { ischecked: boolean; index: number; checkDes: string }[] {
    return this.filtersFor(this.curSelectIndex);
  }

  /** The boxes to tick, one of them chosen. */
  filtersFor(chosen: number): { ischecked: boolean; index: number; checkDes: string }[] {
    return FILTER_NAMES.map((_, index) => ({ ischecked: index === chosen, index, checkDes: this.swtichDes(index) }));
  }

  swtichDes(index: number): string {
    const name = FILTER_NAMES[index];
    return name ? i18n(name) : '';
  }

  setOtherPlayArray(system: number, position: number, hero: number): Promise<void> {
    return user.hero.setOtherPlayArray(system, position, hero);
  }

  otherPlayArray(system: number): Promise<void> {
    return user.hero.otherPlayArray(system);
  }

  getOtherFightHero(): (HeroVo | undefined)[] {
    const { pHid } = user.hero;
    return pHid ? byPosition((position) => pHid[position]) : [];
  }

  @computed get otherFightNum(): number {
    return user.hero.otherFightIds.length;
  }

  /** Another mode shows the main formation until it has one of its own. */
  getShowList(system?: number): (HeroVo | undefined)[] {
    const others = system ? this.getOtherFightHero() : [];
    return others.some(Boolean) ? others : this.getFightHero();
  }

  getInBattleNum(system?: number): number {
    return system ? this.otherFightNum : this.FightNum;
  }

  getPower(system?: number): string {
    const { hero } = user;
    const powers = system
      ? this.getShowList(system).flatMap((shown) => (shown ? [shown.selfPower] : []))
      : hero.fightIds.map((id) => hero.heroPowerDatas[id] ?? 0);
    return BigNumUtils.integerValue(powers.reduce((sum: string, power) => BigNumUtils.plus(sum, power), '0'));
  }

  judeHasBattleBiId(id: number): boolean {
    return this.getFightHero().some((hero) => hero?.id === id);
  }
}

function byPosition(idAt: (position: number) => number | undefined): (HeroVo | undefined)[] {
  const heroes: (HeroVo | undefined)[] = [];
  for (let position = 1; position <= CampHeroIconConst.CampHeroCount; position++) {
    const id = idAt(position);
    const hero = id === undefined ? undefined : user.hero.getHero(id);
    if (hero) heroes[position] = hero;
  }
  return heroes;
}
