import { user } from '../../core/user.ts';
import { Unbuilt } from '../../ui/Unbuilt.ts';

class CoinSupplyModel extends Unbuilt {}
const coinSupplyViewModel = { isRed: false };

export const stores = {
  coinSupply: CoinSupplyModel,
};
export const offers = {
  coinSupply: () => coinSupplyViewModel,
};
export const atOpening = {
  22: () => user.coinSupply,
};
