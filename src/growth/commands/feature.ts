import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

interface DeployCommandVo {
  tid: number;
  lv?: number;
  star?: number;
}

class DeployModel extends Unbuilt {
  cm: Map<string, DeployCommandVo> | undefined;
}

const deployViewModel = {
  jumpToDeployView: tellUnbuilt,
  getCommandIdByType: (_hero: number, _type: number): { patchid: number } | undefined => undefined,
  isHasComType: (_hero: number, _type: number) => false,
  getCommandVoState: (_uid: number | string) => 0,
  getCurStarHasCost: (_base: number, _star: number) => 0,
  getLevelCost: (_level: number, _quality: number, _levels: number) => 0,
  deleteDeploy(_uids: readonly (number | string)[]) {},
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
