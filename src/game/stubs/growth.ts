/*
 * Answers for arms, deployment, hero modules and mechas with no progress and no red dots. Jumps to
 * a window call tellUnbuilt, while the setters and resets accept their arguments and keep nothing.
 */
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ArmsModel extends Unbuilt {}
export class DeployModel extends Unbuilt {}
export class HeroArmsModel extends Unbuilt {}
export class HeroModuleModel extends Unbuilt {}

export const armsViewModel = { jumpToView: tellUnbuilt };
export const deployViewModel = {
  jumpToDeployView: tellUnbuilt,
  // This check and the next answer false whatever they are given, so no command type counts as
  // present, even for a filled list of commands.
  isHasComType: (_hero: number, _type: number) => false,
  isOtherHasComType: (_commands: readonly number[], _type: number) => false,
};
export const heroArmsViewModel = { jumpToView: tellUnbuilt };
export const heroModuleViewModel = { updateRemaTime(_seconds: number) {}, jumpToView: tellUnbuilt };
/** The mecha window. */
export const mechaViewModel = {
  isShowMechaRedDots: false,
  jumpToView: tellUnbuilt,
  learnState: 0,
  resetViewState(_isRemoved: boolean) {},
  openComposeShowView(_shown: object) {},
  setFirstMechaId() {},
  closeSkillView() {},
  clearInheritData() {},
  setSelectMechaSkillId(_mecha: number) {},
};
/**
 * The function itself under a second name, so the caller invokes it directly.
 */
export const watchHeroArms = tellUnbuilt;
