import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

interface Hero {
  id: number;
  skin: number;
}

export class HeroModel extends Unbuilt {
  avatar: { lv: number } | undefined;
  getHero(_id: number): Hero | undefined {
    return undefined;
  }

  pushUpdate(_body: unknown) {}
}

export class RecruitModel extends Unbuilt {
  updateTime(_ms: number) {}
}
export class IllustrateModel extends Unbuilt {}
export class CommanderModel extends Unbuilt {}
export class MasteryModel extends Unbuilt {}
export class MercenaryTransformationModel extends Unbuilt {}

/** Pictures of cosmetic items. */
export const appearanceViewModel = {
  getTitlePictureById: (_id: number) => '',
  getBubblePictureById: (_id: number) => '',
};
export const avatarConfig = { getWeaponPictureById: (_id: number) => '' };

export const heroViewModel = { jumpToView: tellUnbuilt, openInfoFromItem: tellUnbuilt };
export const heroEmbattleViewModel = { setSelectIndex(_camp: number) {} };
export const masteryViewModel = { openMastryView: tellUnbuilt };
export const mercenaryTransformationViewModel = { jumpToDeployView: tellUnbuilt };
export const recruitViewModel = { jumpToView: tellUnbuilt };
