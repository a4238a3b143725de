import type { HeroRecord } from '../../battle/simulation/armies/MonsterTest.ts';
import type { UnitInfo } from '../../battle/simulation/armies/UnitInfo.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

interface Hero extends HeroRecord {
  skin: number;
}

export class HeroModel extends Unbuilt {
  avatar: { lv: number } | undefined;
  fightIds: number[] = [];
  totalEffectList: number[] = [];

  getHeroInBattle() {
    return new Map<number, UnitInfo>();
  }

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
export const avatarConfig = {
  getWeaponPictureById: (_id: number) => '',
  getAvatarAppVoByType: (_kind: number, _id: number): { skillid?: number | string } | undefined => undefined,
};
export const heroAverageAttack = { getValue: () => 0 };

export const heroViewModel = { jumpToView: tellUnbuilt, openInfoFromItem: tellUnbuilt };
export const heroEmbattleViewModel = { setSelectIndex(_camp: number) {}, getFightHero: (): (Hero | undefined)[] => [] };
export const masteryViewModel = { openMastryView: tellUnbuilt };
export const mercenaryTransformationViewModel = { jumpToDeployView: tellUnbuilt };
export const recruitViewModel = { jumpToView: tellUnbuilt };
