import { GameUtils } from '../core/GameUtils.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import { HeroConfig } from './HeroConfig.ts';
import type { HeroVo } from './HeroVo.ts';

/** Steps of each degree. */
export const DEGREE_STEPS = 7;

type Grown = Pick<HeroVo, 'id' | 'star' | 'awk' | 'adv' | 'an'>;

const part = (list: unknown, separator: string, at: number) => String(list ?? '').split(separator)[at] ?? '';
const fragments = ({ id }: Grown, count: string): KeyValue => ({ k: HeroConfig.getHeroBaseConfig(id).fragment, v: Number(count) });

/** What a hero's next star costs. */
export const starCost = (hero: Grown): KeyValue =>
  fragments(hero, part(HeroConfig.getHeroStarConfig(hero.id)?.fragment, ';', hero.star));

/** What his next break costs, his fragments first. */
export function breakCosts(hero: Grown): KeyValue[] {
  const { fragment, spend } = HeroConfig.getHeroBreakConfig(hero.id) ?? {};
  return [fragments(hero, part(fragment, ';', hero.awk)), ...GameUtils.toPairList(part(spend, '|', hero.awk))];
}

/** What his next step towards a degree costs, his fragments first. */
export function degreeCosts(hero: Grown): KeyValue[] {
  const { id, adv, an } = hero;
  const { fragment, spend } = HeroConfig.getHeroDegreeConfig(id) ?? {};
  const step = (list: unknown) => part(part(list, '|', adv), ';', an);
  return [
    fragments(hero, step(fragment)),
    ...GameUtils.toPairList(step(spend)),
    ...GameUtils.toPairList(HeroConfig.getDegreeExtraSpend(id, adv, an)),
  ];
}
