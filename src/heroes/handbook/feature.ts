import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class IllustrateModel extends Unbuilt {
  updateHbByHashMap(_map: object) {}
}

const illustrateViewModel = { isRed: false, jumpToView: tellUnbuilt };

export const stores = {
  illustrate: IllustrateModel,
};
export const offers = {
  illustrate: () => illustrateViewModel,
};
