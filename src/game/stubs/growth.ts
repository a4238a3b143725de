import type { AttribRecord } from '../../battle/simulation/Attributes.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ArmsModel extends Unbuilt {}
export class DeployModel extends Unbuilt {}
export class MechaModel extends Unbuilt {
  getMechaInBattle(): { id: number; tid: number } | false | undefined {
    return undefined;
  }
}
export class HeroArmsModel extends Unbuilt {}
export class HeroModuleModel extends Unbuilt {}

export const deployViewModel = {
  jumpToDeployView: tellUnbuilt,
  isHasComType: (_hero: number, _type: number) => false,
  isOtherHasComType: (_hero: number, _type: number, _player: unknown) => false,
};
export const heroArmsViewModel = { jumpToView: tellUnbuilt };
export const heroModuleViewModel = { updateRemaTime(_seconds: number) {}, jumpToView: tellUnbuilt };
export const mechaUtils = { getMechaTotalAttrs: (_id: number): AttribRecord[] => [] };
export const watchHeroArms = tellUnbuilt;
