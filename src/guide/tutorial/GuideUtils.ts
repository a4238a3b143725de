import { BattleData } from '../../battle/simulation/BattleData.ts';
import { isOutsideWindows, isOverScene } from '../../core/attention.ts';
import { user } from '../../core/user.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { hitTest, upFrom } from '../../engine/display/hits.ts';
import { stage } from '../../engine/display/Stage.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { CONDITIONS } from './conditions.ts';
import { GuideConfig, type GuideStep } from './GuideConfig.ts';
import { fingerTargetMap, lookFor } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';

/** Where the hand points, and for which step. */
export interface GuideHandData {
  stepConf: GuideStep;
  target: DisplayObject;
}

/** What is left to show of a guide team, and where. */
export const GuideUtils = {
  /** Whether all conditions of a list are met, each with its own parameter: "22,28" with "10,21001". */
  checkIsPass(ids: string, parameters: string): boolean {
    const values = parameters.split(',');
    return ids.split(',').every((id, index) => GuideUtils.checkCondition(Number(id), values[index] ?? ''));
  },

  checkCondition: (id: number, parameter: string): boolean => CONDITIONS[id]?.(...parameter.split('_').map(Number)) ?? true,

  /** A guide team that opens during play waits until the campaign is past "level-wave". */
  checkBattleLv(team: number): boolean {
    const { loadGs } = user.guide;
    const { lv } = GuideConfig.getGuideData(team) ?? {};
    if (!loadGs || loadGs.includes(team) || !lv) return true;
    const [level, wave] = lv.split('-').map(Number);
    const { curLevel, curProgress } = BattleData.getInstance();
    return curLevel > level || (curLevel === level && curProgress > wave);
  },

  /** Whether its words are read before the hand shows: always, or until they were closed so often. */
  isTip: ({ id, talk, tipnum }: GuideStep): boolean => talk !== '' && (tipnum < 0 || (user.guide.gt[id] ?? 0) < tipnum),

  /** Whether it is done by the tap itself, or by being read. */
  isDoneByTap: (step: GuideStep): boolean => isTask(step) && requestOf(step) === undefined,

  /** The steps behind the last task that is done. None when only the way back is left, and the player has gone it. */
  stepsLeft(team: number): GuideStep[] {
    const steps = GuideConfig.getGuideTeam(team);
    const left = steps.slice(steps.findLastIndex(isDone) + 1);
    return left.some((step) => isTask(step) || lookFor(step.finger)?.stage) ? left : [];
  },

  /** Whether one of its tasks is done, and others are left. */
  isUnderWay(team: number): boolean {
    const left = GuideUtils.stepsLeft(team);
    return left.some(isTask) && left.length < GuideConfig.getGuideTeam(team).length;
  },

  /** The farthest step up to the next task that the player can tap now: it follows them wherever they go. */
  findGuideHand(team: number, find: (step: GuideStep) => DisplayObject | undefined): GuideHandData | undefined {
    const left = GuideUtils.checkBattleLv(team) ? GuideUtils.stepsLeft(team) : [];
    const next = left.findIndex(isTask);
    for (const stepConf of left.slice(0, next < 0 ? undefined : next + 1).reverse()) {
      const { finger, premise, premiseparam, id, tipnum } = stepConf;
      const isWanted = (tipnum || !user.guide.gt[id]) && GuideUtils.checkIsPass(premise, premiseparam);
      const target = isWanted ? find(stepConf) : undefined;
      if (target && (finger === GuideFinger.Zore ? !isOverScene() : isInReach(target))) return { stepConf, target };
    }
    return undefined;
  },
};

const requestOf = ({ finger }: GuideStep) => fingerTargetMap[finger]?.proto;

/** What the player is to do. All other steps only lead there, or back. */
const isTask = (step: GuideStep) => step.finish !== '' || step.finger === GuideFinger.Zore || requestOf(step) !== undefined;

/** Here, in an earlier session, or without being shown. */
function isDone(step: GuideStep): boolean {
  const { lp, deeds, gt } = user.guide;
  const last = GuideConfig.getGuideConfig(lp);
  const request = requestOf(step);
  return isTask(step) && ((last?.team === step.team && step.step < last.step) || (request ? deeds.has(request) : gt[step.id] > 0)
    || (step.finish !== '' && GuideUtils.checkIsPass(step.finish, step.finishparam)));
}

/** Nothing covers it, and no window is open beside it. */
function isInReach(target: DisplayObject): boolean {
  if (!target.stage || isOutsideWindows(target)) return false;
  const { x, y } = target.toStage(target.width / 2, target.height / 2);
  const guide = LayerMgr.getLayer(Layer.UI_Guide)!;
  guide.touchChildren = false;
  const hit = hitTest(stage, x, y);
  guide.touchChildren = true;
  // who is aimed at takes no taps, but the field where he stands
  return upFrom(hit).includes(target) || (target.visible && hit === target.parent);
}
