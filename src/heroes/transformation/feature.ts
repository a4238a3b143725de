import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class MercenaryTransformationModel extends Unbuilt {
  updateHlt(_levels: object) {}
  updateTlv(_levels: object) {}
}

const mercenaryTransformationViewModel = {
  getTransFormationLv: (_hero: number) => 0,
  jumpToDeployView: tellUnbuilt,
};

export const stores = {
  mercenaryTransformation: MercenaryTransformationModel,
};
export const offers = {
  mercenaryTransformation: () => mercenaryTransformationViewModel,
};
export const atOpening = {
  99: () => user.mercenaryTransformation,
};
export const routes: Routes = {
  206: () => services.mercenaryTransformation.jumpToDeployView(),
};
