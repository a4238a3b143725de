/*
 * Answers for recruiting, the handbook, mastery and cosmetics with zero levels, empty lists and
 * empty picture names. The models accept updates and drop them, so reading afterwards gives the
 * same answers as before.
 */
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class RecruitModel extends Unbuilt {
  updateTime(_ms: number) {}
}
export class IllustrateModel extends Unbuilt {
  updateHbByHashMap(_map: object) {}
}
export class CommanderModel extends Unbuilt {}
/**
 * The levels passed in are neither read nor kept. The same holds for the two update methods of
 * MercenaryTransformationModel.
 */
export class MasteryModel extends Unbuilt {
  updateSl(_levels: object) {}
}
export class MercenaryTransformationModel extends Unbuilt {
  updateHlt(_levels: object) {}
  updateTlv(_levels: object) {}
}

/** Pictures of cosmetic items. */
export const appearanceViewModel = {
  getTitleIconRed: false,
  getTitlePictureById: (_id: number) => '',
  getBubblePictureById: (_id: number) => '',
};
export const avatarConfig = {
  // An empty list means that a level adds no attributes; a caller that loops over it simply adds
  // nothing. The degree list below works alike.
  getLvPlusMap: (_level: number): KeyValue[] => [],
  getDegreePlusMap: (_degree: number): KeyValue[] => [],
  getWeaponPictureById: (_id: number) => '',
  // Echoes the id as the skill id and ignores the kind: a call with kind 2 and id 305 gives a
  // skillid of 305. Callers can thus pass a skill id through this lookup and get it back
  // unchanged.
  getAvatarAppVoByType: (_kind: number, id: number): { skillid?: number | string } | undefined => ({ skillid: id }),
};

type Formation = Record<string, number>;

/** The hero window. */
export const heroViewModel = {
  isRed: false,
  isHeroListRed: false,
  jumpToView: tellUnbuilt,
  openInfoFromItem: tellUnbuilt,
  setCurHeroId(_id: number | undefined) {},
  openActiveFetterView(_before: Map<number, number>, _after: Formation, _hero: number) {},
  openActiveFetterViewByoneKey(_before: Map<number, number>, _after: Formation) {},
};
export const masteryViewModel = { openMastryView: tellUnbuilt };
export const mercenaryTransformationViewModel = {
  // Zero for each hero, so code that compares or adds this level sees no transformation.
  getTransFormationLv: (_hero: number) => 0,
  jumpToDeployView: tellUnbuilt,
};
export const illustrateViewModel = { isRed: false, jumpToView: tellUnbuilt };
export const recruitViewModel = { isRed: false, jumpToView: tellUnbuilt, openRecruitShowView(_heroes: number[]) {} };
