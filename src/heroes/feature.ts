import { user } from '../core/user.ts';
import { HeroAverageAttack } from './HeroAverageAttack.ts';
import { HeroConfig } from './HeroConfig.ts';
import { HeroEmbattleViewModel } from './HeroEmbattleViewModel.ts';
import { HeroModel } from './HeroModel.ts';

export const stores = { hero: HeroModel };
export const offers = {
  heroAverageAttack: () => HeroAverageAttack,
  heroEmbattle: () => HeroEmbattleViewModel.getInst(),
};
export const owns = () => user.hero.heros.map(({ id }) => [id, 1] as const);
export const atLogin = () => [user.hero];
export const readTables = { heroes: () => HeroConfig.init() };
