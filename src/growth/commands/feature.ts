import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class DeployModel extends Unbuilt {}

const deployViewModel = {
  jumpToDeployView: tellUnbuilt,
  getCommandIdByType: (_hero: number, _type: number): { patchid: number } | undefined => undefined,
  isHasComType: (_hero: number, _type: number) => false,
  isOtherHasComType: (_commands: readonly number[], _type: number) => false,
};

export const stores = {
  deploy: DeployModel,
};
export const offers = {
  deploy: () => deployViewModel,
};
export const atOpening = {
  18: () => user.deploy,
};
export const routes: Routes = {
  901: () => services.deploy.jumpToDeployView(),
};
