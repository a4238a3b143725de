import { BattleData } from '../../battle/simulation/BattleData.ts';
import { CharacterSkill } from '../../battle/simulation/lead/CharacterSkill.ts';
import { GiftRewardState } from '../../core/kinds/featureKinds.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { App } from '../../framework/App.ts';
import { GuideConfig, type GuideStep } from './GuideConfig.ts';

const FIRST_SKILL = 101;
const heroes = () => user.hero.heros;
const isScene = (scene: number) => App.SceneMgr.getCurrScene() === scene;

/** What steps ask of the game, by id. An unknown one counts as met: its system isn't there yet. */
const CONDITIONS: Readonly<Record<number, (...values: number[]) => boolean>> = {
  1: () => user.equip.wears.length > 0,
  2: () => user.levels.showResult,
  // free recruits and changes that were used
  5: () => user.recruit.dailyFree > 0,
  8: (box) => services.bag.judeHasCanOpenBox(box),
  9: () => user.equip.isMaxToFirstHeroEquip(),
  12: () => user.equip.unwears.length > 0,
  16: (gift) => user.task.onlineModel.taskOnlineIds.includes(gift),
  18: () => services.ad.hadUseFree === 1,
  19: () => services.coinSupply.freeHasNum <= 0,
  20: () => user.guide.got !== 0,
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
  35: () => Boolean(user.legion.lvo),
  36: (stage) => Boolean(user.expedition.bs[stage]),
  40: () => isScene(SceneId.HOME),
  41: () => isScene(SceneId.IDLE),
  42: (gift, entry) => services.limitGift.judeHasReceByIdAndIndex(gift, entry) === GiftRewardState.CANGET,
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
};

/** Whether all conditions of a list are met, each with its own parameter: "22,28" with "10,21001". */
export function checkIsPass(ids: string, parameters: string): boolean {
  const values = parameters.split(',');
  return ids.split(',').every((id, index) => checkCondition(Number(id), values[index] ?? ''));
}

export const checkCondition = (id: number, parameter: string): boolean =>
  CONDITIONS[id]?.(...parameter.split('_').map(Number)) ?? true;

/** The step to show in place of this one, if any. */
export function checkPremise(step: GuideStep | undefined): GuideStep | undefined {
  if (!step?.premise || checkIsPass(step.premise, step.premiseparam)) return step;
  return step.premisejump === -1 ? undefined : checkPremise(GuideConfig.getGuideData(step.team, step.premisejump));
}

/** The first step from this one on that is still to be done. */
export function checkFinish(step: GuideStep | undefined): GuideStep | undefined {
  if (!step?.finish || !checkIsPass(step.finish, step.finishparam)) return step;
  return step.finishjump === -1 ? undefined : checkFinish(checkPremise(GuideConfig.getGuideData(step.team, step.finishjump)));
}

/** A guide team that opens during play waits until the campaign is past "level-wave". */
export function checkBattleLv({ team }: GuideStep): boolean {
  const { loadGs } = user.guide;
  const { lv } = GuideConfig.getGuideData(team) ?? {};
  if (!loadGs || loadGs.includes(team) || !lv) return true;
  const [level, wave] = lv.split('-').map(Number);
  const { curLevel, curProgress } = BattleData.getInstance();
  return curLevel > level || (curLevel === level && curProgress > wave);
}
