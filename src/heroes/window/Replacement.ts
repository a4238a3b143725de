import { action, computed, observable } from 'mobx';
import { GameUtils } from '../../core/GameUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { DEGREE_STEPS } from '../growthCosts.ts';
import { HeroConfig } from '../HeroConfig.ts';
import type { HeroVo } from '../HeroVo.ts';
import { CommanderGrowth } from './CommanderGrowth.ts';

const DIAMOND = 1;
const Text = { replace: 3981, rules: 3982 } as const;

/** A hero in one of the lists to choose from: the one who gives his growth, or the one who gets it. */
export interface ReplaceChoice {
  type: 1 | 2;
  heroVo: HeroVo;
}

const setting = (key: keyof Tables['hero_init']) => Number(HeroConfig.getInitValue(key));
const idsOf = ({ hero }: { hero: string | number }) => String(hero).split(',').map(Number);

/** Two heroes of one group exchange their growth. */
export class Replacement extends CommanderGrowth {
  @observable accessor _curChooseId = 0;
  @observable accessor _curTargetId = 0;
  /** The group of the chosen hero. */
  @observable accessor curChooseType = 0;
  /** The hero tapped last in a list: a second tap tells more of him. */
  curClickId = 0;

  get curChooseId(): number {
    return this._curChooseId;
  }

  get curTargetId(): number {
    return this._curTargetId;
  }

  /** The target as it counts: a hero of another group, or the chosen one himself, is none. */
  @computed get validTargetId(): number {
    const isFit = this.curTargetId !== this.curChooseId && this.checkInReplace(this.curTargetId) === this.curChooseType;
    return isFit ? this.curTargetId : 0;
  }

  @action setCurChooseId(id: number): void {
    this._curChooseId = id;
  }

  @action setCurTargetId(id: number): void {
    this._curTargetId = id;
  }

  @action setCurChooseType(group: number): void {
    this.curChooseType = group;
  }

  openReplaceView(index = 0, heroId = 0): void {
    void openView('HeroReplaceMainView', { index, heroId });
  }

  @computed get replaceTabDatas(): { id: number; name: string }[] {
    return [{ id: 0, name: i18n(Text.replace) }, { id: 1, name: i18n(Text.rules) }];
  }

  canReplace(id: number, ignoresFormation = false, needsGroup = false): boolean {
    const hero = user.hero.getHero(id);
    if (!hero || hero.awk < setting('preCondition')) return false;
    return (ignoresFormation || !hero.pos) && (!needsGroup || this.checkInReplace(id) > 0);
  }

  /** The group that a hero belongs to. */
  checkInReplace(id: number): number {
    return HeroConfig.getDisPlaces().find((group) => idsOf(group).includes(id))?.id ?? 0;
  }

  getReplaceSelectList(group: number): ReplaceChoice[] {
    return this.#membersOf(group).filter(({ id }) => this.canReplace(id, true)).map((heroVo) => ({ type: 1, heroVo }));
  }

  @computed get replaceTargetList(): ReplaceChoice[] {
    return this.#membersOf(this.curChooseType).filter(({ id }) => id !== this.curChooseId)
      .map((heroVo) => ({ type: 2, heroVo }));
  }

  /** Diamonds by the growth of the one who has more of it, and an item for the chosen hero's quality. */
  computerReplaceCost(chosenId: number, targetId: number): KeyValue[] {
    const heroes = [chosenId, targetId].map((id) => user.hero.getHero(id));
    if (heroes.includes(undefined)) return [];
    const growth = (heroes as HeroVo[]).map(({ id, adv, an }) =>
      adv * (an || DEGREE_STEPS) * setting('ascendCost')
      + services.mercenaryTransformation.getTransFormationLv(id) * setting('transformCost'));
    const extra = this.getReplaceCost(HeroConfig.getHeroBaseConfig(chosenId).quality);
    const costs = [{ k: DIAMOND, v: Math.max(...growth, setting('minCost')) }, ...(extra ? [extra] : [])];
    return GameUtils.sumListItem(costs).toSorted((a, b) => a.k - b.k);
  }

  getReplaceCost(quality: number): KeyValue | null {
    const entry = HeroConfig.getInitValue('displaceItem').split('|').find((text) => Number(text[0]) === quality);
    return GameUtils.toPairList(entry?.slice(entry.indexOf(',') + 1))[0] ?? null;
  }

  #membersOf(group: number) {
    const row = HeroConfig.getDisPlaces().find(({ id }) => id === group);
    return (row ? idsOf(row) : []).flatMap((id) => user.hero.getHero(id) ?? []);
  }
}
