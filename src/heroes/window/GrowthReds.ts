/*
 * Works out the red dots of the hero screens. The check methods take a list of heroes, so one rule
 * serves a single hero, the current one and the whole formation; the computed getters pass in
 * #fighting or #current. Checks for level, star, break and degree first ask whether the page is
 * open, then compare the costs with the bag. The state held here is curHeroId and onceRed; the
 * rest is derived from user and the tables.
 */
import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { HeroViewTab } from '../../core/kinds/heroKinds.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CampHeroIconConst } from '../CampHeroIconConst.ts';
import { breakCosts, degreeCosts, starCost } from '../growthCosts.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import type { HeroVo } from '../HeroVo.ts';
import { HeroChangeViewModel } from './HeroChangeViewModel.ts';

type Heroes = readonly HeroVo[];

const GOLD = 2;
const HEROES = 28;
const { GRADE, STAR, BREAK, DEGREE } = HeroViewTab;

const setting = (key: keyof Tables['hero_init']) => Number(HeroConfig.getInitValue(key));
/**
 * An empty list of costs counts as paid, which is why callers test for the maximum before they
 * ask.
 */
const hasAll = (costs: readonly KeyValue[]) => costs.every(({ k, v }) => ItemUtils.isEnough(k, v));

/** Coins for a hero's next levels. */
export const levelCoins = ({ id, lv }: HeroVo, levels: number): string =>
  HeroUtils.calculateUpGradeCoin(HeroConfig.getHeroBaseConfig(id).quality, lv, lv + levels);

/** Which heroes can grow now: of one, of the formation, of all. */
export class GrowthReds extends ViewModel {
  /** The hero that the screens show; 0: none. */
  @observable accessor curHeroId = 0;
  /** Once after each login the heroes ask to be looked at. */
  @observable accessor onceRed = true;

  /**
   * Undefined while no hero is chosen or the player doesn't have him.
   */
  @computed get curHeroData(): HeroVo | undefined {
    return user.hero.getHero(this.curHeroId);
  }

  @action setOnceRed(isOn: boolean): void {
    this.onceRed = isOn;
  }

  /**
   * A single hero takes precedence over the map. With neither, the list is empty and the checks
   * that use some() come out false.
   */
  getCheckVos(hero?: HeroVo, heroes?: ReadonlyMap<number, HeroVo>): HeroVo[] {
    return hero ? [hero] : [...(heroes?.values() ?? [])];
  }

  /**
   * One hero who passes is enough. isTelling stays off for the dots, as they are computed without
   * the player having asked.
   */
  checkViewReds(page: number, heroes: Heroes, isTelling = false): boolean {
    return heroes.some((hero) => HeroUtils.checkOpenView(page, hero, isTelling));
  }

  checkInfoRed(_heroes: Heroes): boolean {
    return false;
  }

  /** Gold is for those who fight. */
  checkGradeRed(heroes: Heroes): boolean {
    // The filter matters for callers that pass in one hero, who may stand outside the formation.
    // From reddotClose on this dot stays off, and onceRedState takes over.
    return user.levels.passLevel < setting('reddotClose') && this.canGainLevel(heroes.filter(({ id }) => user.hero.fightIds.includes(id)));
  }

  canGainLevel(heroes: Heroes): boolean {
    // Asks for the price of just one level, from lv to lv + 1.
    return this.checkViewReds(GRADE, heroes) && heroes.some((hero) => !hero.isMaxLv && ItemUtils.isEnough(GOLD, levelCoins(hero, 1)));
  }

  /** Fragments still in boxes count; for heroes outside the formation only at first. */
  checkStarRed(heroes: Heroes, isOutside = false): boolean {
    if (!this.checkViewReds(STAR, heroes)) return false;
    const countsBoxes = !isOutside || user.levels.passLevel < setting('boxupgradeClose');
    return heroes.some((hero) => {
      // Comes before starCost(), so no price is asked for a star beyond the last.
      if (hero.isMaxStar) return false;
      const { k, v } = starCost(hero);
      // Boxes are looked into when the loose fragments don't suffice and boxes count for this
      // hero.
      return ItemUtils.isEnough(k, v) || (countsBoxes && ItemUtils.isEnoughPlusBox(k, v));
    });
  }

  checkBreakRed(heroes: Heroes): boolean {
    // Every cost of the break must be covered by the same hero's list; half a price lights
    // nothing.
    return this.checkViewReds(BREAK, heroes) && heroes.some((hero) => !hero.isMaxBreak && hasAll(breakCosts(hero)));
  }

  checkDegreeRed(heroes: Heroes): boolean {
    return this.checkViewReds(DEGREE, heroes) && heroes.some((hero) => !hero.isMaxDegree && hasAll(degreeCosts(hero)));
  }

  /** Somebody waits, and a place in the formation is free. */
  checkBattleRed(): boolean {
    if (!checkSystemOpenCondition(HEROES, false)) return false;
    // A place is free when it is absent from the map and also when it holds 0.
    const isFree = CampHeroIconConst.battelPosArr.some((position) => !user.hero.position_map.get(position));
    return isFree && HeroChangeViewModel.getInst().NotFight.length > 0;
  }

  checkIsCanTrain(hero: HeroVo): boolean {
    const heroes = [hero];
    // Stars are checked as for a hero outside, so boxes stop counting once boxupgradeClose is
    // reached.
    return this.checkGradeRed(heroes) || this.checkStarRed(heroes, true) || this.checkBreakRed(heroes) || this.checkDegreeRed(heroes);
  }

  isCurRed(hero: HeroVo, isOutside: boolean): boolean {
    const heroes = [hero];
    // The last term doesn't look at this hero: a free place in the formation lights the dot for
    // whoever is shown.
    return this.checkInfoRed(heroes) || this.checkGradeRed(heroes) || this.checkStarRed(heroes, isOutside)
      || this.checkBreakRed(heroes) || this.checkDegreeRed(heroes) || this.isBattleRed;
  }

  @computed get isInfoRed(): boolean {
    return this.checkInfoRed(this.#fighting);
  }

  @computed get isGradeRed(): boolean {
    return this.checkGradeRed(this.#fighting);
  }

  @computed get isStarRed(): boolean {
    return this.checkStarRed(this.#fighting);
  }

  @computed get isBreakRed(): boolean {
    return this.checkBreakRed(this.#fighting);
  }

  @computed get isDegreeRed(): boolean {
    return this.checkDegreeRed(this.#fighting);
  }

  /**
   * Wraps the method so that MobX can cache the answer while it is observed.
   */
  @computed get isBattleRed(): boolean {
    return this.checkBattleRed();
  }

  /**
   * From here on the getters look at the current hero; without one their list is empty and they
   * give false.
   */
  @computed get isCurInfoRed(): boolean {
    return this.checkInfoRed(this.#current);
  }

  @computed get isCurGradeRed(): boolean {
    return this.checkGradeRed(this.#current);
  }

  @computed get isCurStarRed(): boolean {
    return this.checkStarRed(this.#current);
  }

  @computed get isCurBreakRed(): boolean {
    return this.checkBreakRed(this.#current);
  }

  @computed get isCurDegreeRed(): boolean {
    return this.checkDegreeRed(this.#current);
  }

  /**
   * Begins at the very level where checkGradeRed() ends, and lasts until setOnceRed(false).
   */
  @computed get onceRedState(): boolean {
    return this.onceRed && user.levels.passLevel >= setting('reddotClose');
  }

  /** The formation can be made stronger now. Late in the game no dot tells of a level any more. */
  @computed get canGrow(): boolean {
    // Calls canGainLevel() directly, since isGradeRed would be false from reddotClose on.
    return this.canGainLevel(this.#fighting) || this.isStarRed || this.isBreakRed || this.isDegreeRed || this.isBattleRed;
  }

  @computed get isRed(): boolean {
    return this.isInfoRed || this.isGradeRed || this.isStarRed || this.isBreakRed || this.isDegreeRed
      || this.isBattleRed || this.onceRedState;
  }

  /**
   * Looks at all heroes of the player, not just at the formation.
   */
  judeHasHeroLvMeet(level: number): boolean {
    return user.hero.heros.some(({ lv }) => lv >= level);
  }

  /**
   * A plain getter, but read inside computed ones, so what it touches is tracked there.
   */
  get #fighting() {
    return this.getCheckVos(undefined, user.hero.fightHeroDatas);
  }

  get #current() {
    return this.curHeroData ? this.getCheckVos(this.curHeroData) : [];
  }
}
