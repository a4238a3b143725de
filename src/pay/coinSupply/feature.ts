import { user } from '../../core/user.ts';
import { CoinSupplyModel } from './CoinSupplyModel.ts';
import { CoinSupplyViewModel } from './CoinSupplyViewModel.ts';

export const stores = { coinSupply: CoinSupplyModel };
export const offers = { coinSupply: () => CoinSupplyViewModel.getInst() };
export const views = { CoinSupplyView: () => import('./CoinSupplyView.ts') };
export const atOpening = { 22: () => user.coinSupply };
