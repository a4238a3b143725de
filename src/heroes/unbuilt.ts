/*
 * Gives features that aren't built yet just enough shape for the rest of the program to call them.
 * Stores take updates and drop them, services answer with neutral values such as 0, false or an
 * empty list, and jumps end in tellUnbuilt. The routes look up their service when they are
 * followed, so they work with whatever is registered under that name. The keys
 * mercenaryTransformation, 206 and 99 also occur in transformation/feature.ts.
 */
import type { Routes } from '../core/Feature.ts';
import { HeroViewTab } from '../core/kinds/heroKinds.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

/**
 * The empty methods of these models let an update pass without any effect.
 */
class RecruitModel extends Unbuilt {
  updateTime(_ms: number) {}
}
class IllustrateModel extends Unbuilt {
  updateHbByHashMap(_map: object) {}
}
class CommanderModel extends Unbuilt {}
class MasteryModel extends Unbuilt {
  updateSl(_levels: object) {}
}
class MercenaryTransformationModel extends Unbuilt {
  updateHlt(_levels: object) {}
  updateTlv(_levels: object) {}
}

/** Pictures of cosmetic items. */
const appearanceViewModel = {
  getTitleIconRed: false,
  getTitlePictureById: (_id: number) => '',
  getBubblePictureById: (_id: number) => '',
};
const avatarConfig = {
  // An empty list adds nothing when a caller sums up the bonuses.
  getLvPlusMap: (_level: number): KeyValue[] => [],
  getDegreePlusMap: (_degree: number): KeyValue[] => [],
  getWeaponPictureById: (_id: number) => '',
  // Hands the id back as the skillid, so a lookup of the skill ends at the number that was passed
  // in.
  getAvatarAppVoByType: (_kind: number, id: number): { skillid?: number | string } | undefined => ({ skillid: id }),
};

/**
 * Place in the formation to hero id, as in { 1: 21007 }.
 */
type Formation = Record<string, number>;

/** The hero window. */
const heroViewModel = {
  isRed: false,
  isHeroListRed: false,
  jumpToView: tellUnbuilt,
  openInfoFromItem: tellUnbuilt,
  // Unlike the jumps above, these three do nothing and say nothing, so the actions that call them
  // go on undisturbed.
  setCurHeroId(_id: number | undefined) {},
  openActiveFetterView(_before: Map<number, number>, _after: Formation, _hero: number) {},
  openActiveFetterViewByoneKey(_before: Map<number, number>, _after: Formation) {},
};
const masteryViewModel = { openMastryView: tellUnbuilt };
const mercenaryTransformationViewModel = {
  // Level 0 for whichever hero is asked about: not transformed.
  getTransFormationLv: (_hero: number) => 0,
  jumpToDeployView: tellUnbuilt,
};
const illustrateViewModel = { isRed: false, jumpToView: tellUnbuilt };
const recruitViewModel = { isRed: false, jumpToView: tellUnbuilt, openRecruitShowView(_heroes: number[]) {} };

export const stores = {
  recruit: RecruitModel,
  illustrate: IllustrateModel,
  commander: CommanderModel,
  mastery: MasteryModel,
  mercenaryTransformation: MercenaryTransformationModel,
};
/**
 * Every call returns the same object, so callers share one instance per service.
 */
export const offers = {
  appearance: () => appearanceViewModel,
  avatarConfig: () => avatarConfig,
  hero: () => heroViewModel,
  mastery: () => masteryViewModel,
  mercenaryTransformation: () => mercenaryTransformationViewModel,
  recruit: () => recruitViewModel,
  illustrate: () => illustrateViewModel,
};
export const views = {
  HeroReplaceMainView: missing,
  HeroReplaceResultView: missing,
  RecruitResultPopView: missing,
  AppearanceView: notBuilt,
  HeroAvatarUpView: notBuilt,
  HeroEmbattleView: notBuilt,
  HeroMainView: notBuilt,
  RecruitMainView: notBuilt,
};
/**
 * Functions, because the stores under user are to be read when a system opens and not while this
 * module loads.
 */
export const atOpening = {
  57: () => user.mastery,
  99: () => user.mercenaryTransformation,
};
/**
 * A route is a function, the name of a view, or a name paired with a number. The functions for
 * heroes take 0 when no hero is given.
 */
export const routes: Routes = {
  // 201 and 202 lead to the same tab.
  201: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  202: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.GRADE),
  203: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.STAR),
  204: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.BREAK),
  205: (hero = 0) => services.hero.jumpToView(hero, HeroViewTab.INFO),
  206: () => services.mercenaryTransformation.jumpToDeployView(),
  209: 'HeroEmbattleView',
  251: 'HeroAvatarUpView',
  1401: () => services.recruit.jumpToView(),
  5501: () => services.mastery.openMastryView(),
  20023: ['AppearanceView', 66],
};
