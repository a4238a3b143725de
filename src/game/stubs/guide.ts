/*
 * Answers for tutorial and story so that neither takes hold: the flags are false, lookups give
 * undefined and the battle isn't paused. Role creation is the exception, as its success leads on
 * into startPlaying.
 */
import { startPlaying } from '../firstScene.ts';
import { Unbuilt } from './Unbuilt.ts';

export class GuideModel extends Unbuilt {
  /** The award of the first login was claimed. */
  got = true;
}

export const guideViewModel = {
  isPlayStory: false,
  isInStory: false,
  stepConf: undefined as { team: number } | undefined,
  checkOpenGuide() {},
  judeNotForceGuideClick(_key: number) {},
  getIsPauseBattle: () => false,
  resetIdleTime() {},
};
export const guideConfig = {
  getInitValue: (_name: string): string | undefined => undefined,
  // The step defaults to 1, but no team or step has data, so a caller must allow for undefined
  // before it reads `stopbattle` or `timestop`.
  getGuideData: (_team: number, _step = 1): { stopbattle?: number | string; timestop?: number | string } | undefined => undefined,
};
export const createRoleModel = { openRoleViewType: 0 };
/**
 * Holds startPlaying itself, not a wrapper, so the caller's arguments and the return value pass
 * straight through.
 */
export const roleSelectViewModel = { createSuccess: startPlaying };
export const storyMgr = {
  battleStoryType: 0,
  isShowStoryBattle: (_kind: number): { state: number; dramaid: number } | undefined => undefined,
  getCharacter: () => undefined,
  getRoleEntity: (_uid: string | number) => undefined,
  getSkillLayer: (_region?: number) => undefined,
  getScene: () => undefined,
  getFlutterLayer: () => undefined,
  isBackground: () => false,
  init() {},
  updateFrame(_ms: number) {},
  // The state is fixed: after setState('x') this still returns 'storynone', because setState
  // stores nothing.
  getState: () => 'storynone',
  setState(_state: string) {},
};
