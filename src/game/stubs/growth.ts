import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ArmsModel extends Unbuilt {}
export class DeployModel extends Unbuilt {}
export class MechaModel extends Unbuilt {}
export class HeroArmsModel extends Unbuilt {}
export class HeroModuleModel extends Unbuilt {}

export const deployViewModel = { jumpToDeployView: tellUnbuilt };
export const heroArmsViewModel = { jumpToView: tellUnbuilt };
export const heroModuleViewModel = { updateRemaTime(_seconds: number) {}, jumpToView: tellUnbuilt };
