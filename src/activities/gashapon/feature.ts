import { HeroGashaponModel } from './HeroGashaponModel.ts';
import { HeroGashaponViewModel } from './HeroGashaponViewModel.ts';

export const stores = { heroGashapon: HeroGashaponModel };
export const offers = { heroGashapon: () => HeroGashaponViewModel.getInst() };
export const views = {
  HeroGashaponReView: () => import('./HeroGashaponReView.ts'),
  HeroGashaponView: () => import('./HeroGashaponView.ts'),
};
