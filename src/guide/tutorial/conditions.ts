import { CharacterSkill } from '../../battle/simulation/lead/CharacterSkill.ts';
import { GiftRewardState } from '../../core/kinds/featureKinds.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { App } from '../../framework/App.ts';

const FIRST_SKILL = 101;
const MINUTE = 60_000;
const heroes = () => user.hero.heros;
const isScene = (scene: number) => App.SceneMgr.getCurrScene() === scene;

/** Conditions that have names. */
const GuideCondition = {
  WEAR_EQUIP: 1, NO_SELECT_SETTLEMENT_TIP: 2, USE_RECRUITE_FREE: 5, NO_NORMAL_BOX: 8, CUR_HERO_EQUIP_WEAR: 9,
  GET_AUTO_CLICK_FREE: 18, USE_COIN_SUPPLY_FREE: 19, GET_CREATE_AVATAR: 20,
} as const;

/** What steps ask of the game, by id. An unknown one counts as met. */
export const CONDITIONS: Readonly<Record<number, (...values: number[]) => boolean>> = {
  [GuideCondition.WEAR_EQUIP]: () => user.equip.wears.length > 0,
  [GuideCondition.NO_SELECT_SETTLEMENT_TIP]: () => user.levels.showResult,
  // free recruits and changes that were used
  [GuideCondition.USE_RECRUITE_FREE]: () => user.recruit.dailyFree > 0,
  [GuideCondition.NO_NORMAL_BOX]: (box) => services.bag.judeHasCanOpenBox(box),
  [GuideCondition.CUR_HERO_EQUIP_WEAR]: () => user.equip.isMaxToFirstHeroEquip(),
  12: () => user.equip.unwears.length > 0,
  16: (gift) => user.task.onlineModel.taskOnlineIds.includes(gift),
  [GuideCondition.GET_AUTO_CLICK_FREE]: () => services.ad.hadUseFree === 1,
  [GuideCondition.USE_COIN_SUPPLY_FREE]: () => services.coinSupply.freeHasNum <= 0,
  [GuideCondition.GET_CREATE_AVATAR]: () => user.guide.got !== 0,
  21: () => services.task.judeNreBieCurCanReceAward,
  22: (level) => user.level.level >= level,
  23: (levels) => services.hero.judeCanUpNumLv(levels),
  24: (hero) => user.hero.fightIds.includes(hero),
  25: () => services.hero.isBattleRed,
  26: (level) => heroes().some(({ lv }) => lv >= level),
  27: (place, levels) => services.hero.judeHeroCanUpNLv(place, levels),
  28: (hero) => user.hero.getHero(hero) !== undefined,
  29: (item, amount) => BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(item), amount),
  30: (slot, level) => user.equip.wears.some(({ epos, vo }) => epos === slot && vo.s >= level),
  31: (place, slot, levels) => services.build.judeCanUpHeroEposNLv(place, slot, levels),
  32: (gift, entry) => services.limitGift.judeHasReceByIdAndIndex(gift, entry) === GiftRewardState.HASGET,
  33: () => services.fort.judeCurNorChallNumIsMax(),
  34: () => services.fort.judeEveryBuildLvHadUp(),
  35: () => Boolean(user.legion.lvo),
  36: (stage) => Boolean(user.expedition.bs[stage]),
  37: () => user.arena.challengeCount > 0,
  38: () => services.fort.judeHadTrain(),
  39: () => services.fort.judeCanTrainHero(),
  40: () => isScene(SceneId.HOME),
  41: () => isScene(SceneId.IDLE),
  42: (gift, entry) => services.limitGift.judeHasReceByIdAndIndex(gift, entry) === GiftRewardState.CANGET,
  43: () => viewOf('FortMainView') !== undefined,
  // asked at every frame: the player isn't told why not
  44: () => user.levels.getSkillIsOpen(FIRST_SKILL) && CharacterSkill.getInst().checkAllowCast(FIRST_SKILL)
    && user.levels.getSkillRemaUseNum(FIRST_SKILL) > 0,
  45: () => services.task.glroyRed,
  46: (hero, star) => (user.hero.getHero(hero)?.star ?? 0) >= star,
  47: (hero) => services.hero.curHeroId === hero,
  48: () => user.levels.getSkillUseNum(FIRST_SKILL) > 0,
  49: () => user.recruit.freeChange > 0,
  50: () => services.braveTrials.judeIsPassFirstChapter(),
  51: (limit) => services.braveTrials.judeFatigue(limit),
  52: (place, slot) => services.deploy.judeHeroWearSkill(place, slot),
  53: () => services.deploy.enoughFramentCompose(),
  54: () => services.deploy.judeCanWearSkill(),
  // since the login the player has changed the formation
  55: () => [3462, 3463, 3464].some((opcode) => user.guide.deeds.has(opcode)),
  // so much morale was lost with lost fights
  56: (morale) => services.idle.rem >= morale,
  // so many minutes of income wait in the chest
  57: (minutes) => services.idle.idleTime >= minutes * MINUTE,
  // no mail holds anything for the player
  58: () => user.email.isAllReceive === 0,
};
