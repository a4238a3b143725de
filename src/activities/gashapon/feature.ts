import { Unbuilt } from '../../ui/Unbuilt.ts';

class HeroGashaponModel extends Unbuilt {}
const heroGashaponViewModel = { isShowGashaponRed: false };

export const stores = {
  heroGashapon: HeroGashaponModel,
};
export const offers = {
  heroGashapon: () => heroGashaponViewModel,
};
