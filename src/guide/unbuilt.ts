import { startPlaying } from './startPlaying.ts';
import { missing, Unbuilt } from '../ui/Unbuilt.ts';

class GuideModel extends Unbuilt {
  /** The award of the first login was claimed. */
  got = true;
}

const guideViewModel = {
  isPlayStory: false,
  isInStory: false,
  stepConf: undefined as { team: number } | undefined,
  checkOpenGuide() {},
  judeNotForceGuideClick(_key: number) {},
  getIsPauseBattle: () => false,
  resetIdleTime() {},
};
const guideConfig = {
  getInitValue: (_name: string): string | undefined => undefined,
  getGuideData: (_team: number, _step = 1): { stopbattle?: number | string; timestop?: number | string } | undefined => undefined,
};
const createRoleModel = { openRoleViewType: 0 };
const roleSelectViewModel = { createSuccess: startPlaying };
const storyMgr = {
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
  getState: () => 'storynone',
  setState(_state: string) {},
};

export const stores = {
  guide: GuideModel,
};
export const offers = {
  createRole: () => createRoleModel,
  guide: () => guideViewModel,
  guideConfig: () => guideConfig,
  roleSelect: () => roleSelectViewModel,
  story: () => storyMgr,
};
export const views = {
  CreateRoleStoryView: missing,
  FirstLoginAwardView: missing,
  GuideView: missing,
  RoleSelectView: missing,
  StoryView: missing,
};
