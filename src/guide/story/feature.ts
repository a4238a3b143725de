import { missing } from '../../ui/Unbuilt.ts';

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

export const offers = {
  story: () => storyMgr,
};
export const views = {
  StoryView: missing,
};
