import { runInAction } from 'mobx';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { isOutsideWindows } from '../../core/attention.ts';
import { WINDOW_LAYERS } from '../../core/layerViews.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { closeView, isOpenOrComing, loadView, type ViewName, viewOf } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isCutOff, isWithin } from '../../engine/display/hits.ts';
import { type FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { tolerate } from '../../engine/faults.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { CONDITIONS } from './conditions.ts';
import { GuideConfig, GuideForce, type GuideStep } from './GuideConfig.ts';
import { fingerTargetMap, lookFor } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';
import type { GuideHandData } from './GuideViewModel.ts';

const FRAMES = 5;
/** Steps that a tap anywhere on the battlefield does. */
export const ANYWHERE: readonly number[] = [GuideFinger.Zore, GuideFinger.EnemyArea];
/** Number of times that a step looks for its target before its guide team ends. */
const LOOKS = 5;
/** Number of times that a soft step looks for its view before the player is led back to where it opens. */
const PATIENCE = 40;

/** Which step comes next, what it points at, and whether the tap on that has done its work. */
export class GuideUtils {
  /** The step whose target is looked for: one search runs at a time. */
  static #sought: GuideStep | undefined;
  static #looks = 0;
  static #armed: { opcode: number; hear: () => void } | undefined;
  /** The last tap: its step, and how many replies come before its own. */
  static #tapped = { step: 0, ahead: 0 };

  /** The code of the windows that guide teams lead to comes before their hands: none of them opens late. */
  static fetchWindows(teams: readonly number[] = []): void {
    const steps = TableReader.rows('guide_guide').filter(({ team }) => teams.includes(team));
    const views = new Set(steps.map(({ finger }) => fingerTargetMap[finger]?.viewClass));
    for (const view of views) if (view) void loadView(view).catch(tolerate);
  }

  // which step

  /** Whether all conditions of a list are met, each with its own parameter: "22,28" with "10,21001". */
  static checkIsPass(ids: string, parameters: string): boolean {
    const values = parameters.split(',');
    return ids.split(',').every((id, index) => GuideUtils.checkCondition(Number(id), values[index] ?? ''));
  }

  static checkCondition(id: number, parameter: string): boolean {
    return CONDITIONS[id]?.(...parameter.split('_').map(Number)) ?? true;
  }

  /** The step to show in place of this one, if any. */
  static checkPremise(step: GuideStep | undefined): GuideStep | undefined {
    if (!step?.premise || GuideUtils.checkIsPass(step.premise, step.premiseparam)) return step;
    return step.premisejump === -1 ? undefined : GuideUtils.checkPremise(GuideConfig.getGuideData(step.team, step.premisejump));
  }

  /** The first step from this one on that is still to be done. */
  static checkFinish(step: GuideStep | undefined): GuideStep | undefined {
    if (!step?.finish || !GuideUtils.checkIsPass(step.finish, step.finishparam)) return step;
    if (step.finishjump === -1) return undefined;
    return GuideUtils.checkFinish(GuideUtils.checkPremise(GuideConfig.getGuideData(step.team, step.finishjump)));
  }

  /** Whether players have found out by themselves what a guide team leads to: its last step that asks the server for something. */
  static isKnown(team: number): boolean {
    return deedsOf(GuideUtils.#goalOf(team)).some((opcode) => user.guide.deeds.has(opcode));
  }

  /** The same, while a hand still showed the way: they have gone another one. */
  static isOvertaken({ team, step }: GuideStep): boolean {
    return step < (GuideUtils.#goalOf(team)?.step ?? 0) && GuideUtils.isKnown(team);
  }

  static #goalOf(team: number) {
    return GuideConfig.getGuideTeam(team).findLast((step) => deedsOf(step).length);
  }

  /** Whether players are still in the window that a step points out of: nothing else can begin before they leave it. */
  static isInside({ finger }: GuideStep): boolean {
    const target = fingerTargetMap[finger];
    return target !== undefined && WINDOW_LAYERS.includes(viewOf(target.viewClass)?.parent?.name ?? '');
  }

  /** Where a step that only leads on points to. */
  static wayOf({ team, next, finger, force }: GuideStep): ViewName | undefined {
    const here = fingerTargetMap[finger];
    const there = fingerTargetMap[GuideUtils.checkPremise(GuideConfig.getGuideData(team, next))?.finger ?? -1]?.viewClass;
    return force === GuideForce.SOFT && !here?.proto && there !== here?.viewClass ? there : undefined;
  }

  /** Whether players have gone there, by the button itself or another way. */
  static isAhead(step: GuideStep): boolean {
    const there = GuideUtils.wayOf(step);
    return there !== undefined && viewOf(there)?.stage !== undefined;
  }

  /** The first step of a guide team for this player: who shoots already needs no welcome to the battlefield. */
  static firstStep(team: number): GuideStep | undefined {
    const steps = GuideConfig.getGuideTeam(team);
    return steps.find(({ finger }) => !(user.guide.hasShot && ANYWHERE.includes(finger))) ?? steps[0];
  }

  /** A guide team that opens during play waits until the campaign is past "level-wave". */
  static checkBattleLv({ team }: GuideStep): boolean {
    const { loadGs } = user.guide;
    const { lv } = GuideConfig.getGuideData(team) ?? {};
    if (!loadGs || loadGs.includes(team) || !lv) return true;
    const [level, wave] = lv.split('-').map(Number);
    const { curLevel, curProgress } = BattleData.getInstance();
    return curLevel > level || (curLevel === level && curProgress > wave);
  }

  // what it points at

  static findGuideHand(step: GuideStep): void {
    if (GuideUtils.#sought?.id === step.id) return;
    GuideUtils.stopPromiss();
    const target = fingerTargetMap[step.finger];
    if (!target) {
      GuideUtils.#giveUp(step, '没有对应手指数据');
      return;
    }
    services.guide.isMoveFinish = false;
    if (step.force === GuideForce.FORCE && (step.finger !== GuideFinger.Zore || step.fingerclose)) target.jumpFunc?.();
    if (target.proto) GuideUtils.#arm(step, target.proto, target.protoDelayFrame);
    GuideUtils.#sought = step;
    GuideUtils.#looks = 0;
    App.TimerMgr.doFrame(FRAMES, 0, GuideUtils.#look, GuideUtils);
  }

  static get isSeeking(): boolean {
    return GuideUtils.#sought !== undefined;
  }

  /** Ends a search without a word. */
  static stopPromiss(): void {
    GuideUtils.#sought = undefined;
    App.TimerMgr.remove(GuideUtils.#look, GuideUtils);
  }

  /** Lays the hand on a step's target, in the layer where whatever covers the one covers the other. */
  static dealGuideData(stepConf: GuideStep, viewClass: ViewName, target: DisplayObject): void {
    if (!viewOf('GuideView')) return;
    const { guide } = services;
    const view = viewOf(viewClass);
    const layer = view?.parent?.name ?? '';
    runInAction(() => {
      guide.guideLayer = stepConf.force === GuideForce.FORCE ? Layer.UI_Guide : layer === Layer.Fight ? Layer.UI : layer;
      guide.handData = { stepConf, viewClass, target, isActive: true, isDone: false, isInPlace: view?.isPlace() ?? false };
      guide.setTalkData(stepConf);
      guide.setTipData(stepConf);
    });
  }

  /** Keeps the hand at its target; answers whether a finger can reach that. Who is free to scroll, or to open windows, is left to do so. */
  static follow(hand: GuideHandData): boolean {
    const { finger, force } = hand.stepConf;
    if (force === GuideForce.FORCE) {
      if (!hand.target.stage) hand.target = fingerTargetMap[finger]?.find() ?? hand.target;
      return true;
    }
    const target = lookFor(finger);
    hand.target = target ?? hand.target;
    // between two waves there is nobody to shoot at
    if (!target || (finger === GuideFinger.EnemyArea && !target.visible)) return false;
    return !isCutOff(target) && !isOutsideWindows(target);
  }

  /** The player wants no tutorial, until the game starts anew. */
  static closeGuide(): void {
    const layer = LayerMgr.getLayer(Layer.UI_Guide);
    if (layer) layer.visible = false;
    closeView('GuideView');
  }

  // whether the tap has done its work

  /** What the hand points at is about to be tapped. Its window may have asked for something of the same kind by itself. */
  static noteTap({ id, finger }: GuideStep): void {
    const { proto } = fingerTargetMap[finger] ?? {};
    GuideUtils.#tapped = { step: id, ahead: proto ? App.MsgCenter.waitingFor(proto) : 0 };
  }

  /** The reply to a tap is late: the step can be tapped again. */
  static resetClick(): void {
    services.guide.clickGuides.pop();
    GuideUtils.#tapped.ahead = 0;
    if (GuideUtils.#armed) socket.pushBroad(GuideUtils.#armed.opcode);
  }

  static receiveServer(step: GuideStep, delayFrame = 0): void {
    GuideUtils.#disarm();
    const done = () => {
      if (services.guide.isCurrent(step)) services.guide.dealHandFinish(step);
    };
    if (delayFrame) App.TimerMgr.doFrame(delayFrame, 1, done, {});
    else done();
  }

  static #look() {
    const step = GuideUtils.#sought!;
    const { viewClass, find } = fingerTargetMap[step.finger]!;
    const isThere = viewOf(viewClass)?.stage !== undefined;
    const target = isThere ? find() : undefined;
    if (target && isSeen(target)) {
      GuideUtils.stopPromiss();
      GuideUtils.dealGuideData(step, viewClass, target);
      return;
    }
    // a soft step waits for its view; a forced one covers the screen and must give way
    if (!isThere && isOpenOrComing(viewClass)) return;
    const isPatient = !isThere && step.force !== GuideForce.FORCE;
    if (++GuideUtils.#looks <= (isPatient ? PATIENCE : LOOKS)) return;
    GuideUtils.#looks = 0;
    if (isPatient) {
      services.guide.stopGuide();
      return;
    }
    GuideUtils.stopPromiss();
    GuideUtils.#giveUp(step, '没有对应目标UI');
  }

  static #arm(step: GuideStep, opcode: number, delayFrame?: number) {
    GuideUtils.#disarm();
    const hear = () => {
      const tap = GuideUtils.#tapped;
      if (tap.step !== step.id) {
        // what the player does beside the hand counts where they are free to
        if (step.force === GuideForce.FORCE || fingerTargetMap[step.finger]?.isAskedAnyway) return;
      } else if (tap.ahead > 0) {
        tap.ahead--;
        return;
      }
      GuideUtils.receiveServer(step, delayFrame);
    };
    GuideUtils.#armed = { opcode, hear };
    socket.pushBroad(opcode);
    EventMgr.inst.on(`SC_BROAD_${opcode}`, hear, GuideUtils);
    App.StageUtils.getStage().on(TOUCH_TAP, GuideUtils.#hearTap, GuideUtils, true);
  }

  /** Where the player is free, they may tap the button itself, beside the hand. */
  static #hearTap({ target: tapped }: FingerEvent) {
    const { handData } = services.guide;
    if (!handData?.isActive || !fingerTargetMap[handData.stepConf.finger]?.isAskedAnyway) return;
    if (isWithin(tapped as DisplayObject, handData.target)) GuideUtils.noteTap(handData.stepConf);
  }

  static #disarm() {
    if (!GuideUtils.#armed) return;
    const { opcode, hear } = GuideUtils.#armed;
    GuideUtils.#armed = undefined;
    socket.removeBroad(opcode);
    EventMgr.inst.remove(`SC_BROAD_${opcode}`, hear, GuideUtils);
    App.StageUtils.getStage().remove(TOUCH_TAP, GuideUtils.#hearTap, GuideUtils, true);
  }

  static #giveUp(step: GuideStep, why: string) {
    console.log(why, step.id);
    services.guide.finish(step.team);
    closeView('GuideView');
  }
}

/** What a step asks the server for. */
function deedsOf(step: GuideStep | undefined): readonly number[] {
  const { proto, leadsTo = [] } = fingerTargetMap[step?.finger ?? -1] ?? {};
  return proto ? [proto] : leadsTo;
}

/** Whether all that holds it shows. */
function isSeen(part: DisplayObject): boolean {
  for (let at = part.parent; at; at = at.parent as typeof at) if (!at.visible) return false;
  return part.stage !== undefined;
}
