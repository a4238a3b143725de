import { Unbuilt } from './Unbuilt.ts';

export class GuideModel extends Unbuilt {
  /** The award of the first login was claimed. */
  got = true;
}

export const guideViewModel = { isPlayStory: false, checkOpenGuide() {} };
export const createRoleModel = { openRoleViewType: 0 };
export const storyMgr = {
  init() {},
  updateFrame(_ms: number) {},
  getState: () => 'none',
  setState(_state: string) {},
};
