import { action, observable, observableRef } from 'mobx';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { allHere } from '../../core/arrival.ts';
import { isOverScene } from '../../core/attention.ts';
import { byTheWay } from '../../core/socket.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { isOpenOrComing, openView, type ViewName, viewOf } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { handOn, REACTION_MS, sinceTap } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { singleton } from '../../framework/singleton.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { GuideConfig, GuideForce, type GuideStep } from './GuideConfig.ts';
import { fingerTargetMap, lookFor } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';
import { GuideUtils } from './GuideUtils.ts';

/** The hand that shows a step. */
export interface GuideHandData {
  stepConf: GuideStep;
  viewClass: ViewName;
  target: DisplayObject;
  /** Until its tap has done its work, or it has left the screen with what it points at. */
  isActive: boolean;
  isDone: boolean;
  /** It points at something within a place, such as the fort. */
  isInPlace: boolean;
}

const REPLY_MS = 5000;
const TAP_MS = 200;
/** What these show happens in the fight. */
const IN_FIGHT: readonly number[] = [GuideFinger.Zore, GuideFinger.EnemyArea, GuideFinger.clickFirstSkill];
/** The finger that belongs to a building, by the building's key. */
const BUILDINGS: Readonly<Record<number, number>> = {
  80: GuideFinger.BaseBtn, 37: GuideFinger.ExpeditionBtn, 5: GuideFinger.ArenaBtn, 17: GuideFinger.LegionBtn, 15: GuideFinger.FortBtn,
};

/** Leads the tutorial from step to step, and answers what the game asks of it. */
export class GuideViewModel extends ViewModel {
  /** An interrupted guide team is still to be taken up. */
  isStopGuide = true;
  /** The hand has come to its target. */
  @observable accessor isMoveFinish = false;
  @observableRef accessor handData: GuideHandData | undefined;
  @observableRef accessor talkData: GuideStep | undefined;
  /** A tip that must be read first. */
  @observableRef accessor tipData: GuideStep | undefined;
  /** Names of the layers that hold the hand, and whoever talks. */
  @observable accessor guideLayer = '';
  guideTalkLayer = '';
  /** Steps that were tapped and wait for their reply. */
  clickGuides: number[] = [];
  readonly #finishing = new Set<number>();
  /** Steps that the player has read and not followed, by their ids: from then on a hand only points, without words, and holds nothing up. */
  readonly #pointers = observable.map<number, GuideStep>([], { deep: false });
  /** The step whose hand has pointed for long enough, and left. */
  @observable accessor #restsAt = 0;
  /** The guide team that has come to its turn. */
  #turnOf = 0;
  #begunAt = -Infinity;

  static getInst(): GuideViewModel {
    return singleton(GuideViewModel);
  }

  override init(): void {
    Object.assign(this, { isStopGuide: true, isMoveFinish: false, guideLayer: '', clickGuides: [] });
    this.#pointers.clear();
    this.#restsAt = 0;
  }

  // questions

  /** The role has neither a name of its own nor a level behind it: it begins with the opening story. */
  get isPlayStory(): boolean {
    return user.userInfo.isAlterName === 0 && user.levels.passLevel === 0;
  }

  get isInStory(): boolean {
    return App.SceneMgr.getCurrScene() === SceneId.STORY;
  }

  /** The step to show now. Guide teams that have nothing left to show end here. */
  get stepConf(): GuideStep | undefined {
    if (LayerMgr.getLayer(Layer.UI_Guide)?.visible === false) return undefined;
    // may record another step
    if (this.isStopGuide && this.stopGuide()) return undefined;
    const { gs, lp } = user.guide;
    if (!gs?.length) return undefined;
    const last = lp ? GuideConfig.getGuideConfig(lp) : undefined;
    const wanted = last && gs.includes(last.team) ? last : GuideConfig.getGuideData(gs[0]);
    // conditions ask for data that may still be on their way
    if (!wanted || (allHere() && (wanted.premise || wanted.finish))) return undefined;
    // nobody is pointed at what they have done, and the next guide team doesn't wait for what they have no mind to do
    const step = this.#stepFrom(wanted);
    const isPassed = (step && GuideUtils.isOvertaken(step)) || ([wanted, step].some((one) => one && this.isPointer(one)) && (GuideUtils.isKnown(wanted.team)
      || (!(step && GuideUtils.isInside(step)) && gs.some((team) => team !== wanted.team && this.#stepFrom(GuideConfig.getGuideData(team))))));
    if (step && !isPassed) return this.#pointers.get(step.id) ?? step;
    this.finish(wanted.team);
    return undefined;
  }

  #stepFrom(wanted: GuideStep | undefined) {
    const allowed = GuideUtils.checkPremise(wanted);
    return allowed === wanted ? GuideUtils.checkFinish(wanted) : allowed;
  }

  isPointer({ id }: GuideStep): boolean {
    return this.#pointers.has(id);
  }

  /** The step that holds other things up, if one does. One that waits for its turn doesn't: what it waits for may be held up by it. */
  get lesson(): GuideStep | undefined {
    const { stepConf: step } = this;
    return step && this.isUnderWay && !this.isPointer(step) ? step : undefined;
  }

  /** A guide team has begun, and be it that only its hand is still there. */
  get isUnderWay(): boolean {
    const { stepConf: step } = this;
    return step !== undefined && this.#isBegun(step) && !this.isResting(step);
  }

  /** The player knows what a step says. */
  @action onlyPoint(step: GuideStep): void {
    if (!this.isPointer(step)) this.#pointers.set(step.id, { ...step, force: GuideForce.SOFT, talk: '' });
  }

  isResting({ id }: GuideStep): boolean {
    return this.#restsAt === id;
  }

  get #restingTeam() {
    return GuideConfig.getGuideConfig(this.#restsAt)?.team;
  }

  /** A hand was seen for long enough: who gets to where it leads until the next login is shown what comes there. Who passes by that, too, has no mind to. */
  @action rest(step: GuideStep): void {
    if (this.#restingTeam === step.team || !GuideUtils.wayOf(step)) this.finish(step.team);
    else {
      this.#restsAt = step.id;
      user.guide.finishTip(step.id);
    }
  }

  isCurrent(step: GuideStep): boolean {
    return Boolean(user.guide.gs?.includes(step.team)) && (!user.guide.lp || user.guide.lp === step.id || this.handData?.stepConf.id === step.id);
  }

  /** Touches go through to the game. */
  get isThrough(): boolean {
    return this.stepConf?.force !== GuideForce.FORCE;
  }

  /** The player can do nothing but tap what it shows: the fight waits, so that they miss none of it. */
  takesControls({ force, finger }: GuideStep): boolean {
    return force === GuideForce.FORCE && !IN_FIGHT.includes(finger);
  }

  isAutomaticEnable(): boolean {
    const { stepConf: step } = this;
    return BattleData.getInstance().curLevel > GuideConfig.automaticLevel || (step !== undefined && step.team !== GuideConfig.automaticid);
  }

  /** The hand helps somebody who did nothing. */
  get judeGuideShow(): boolean {
    return !this.isAutomaticEnable();
  }

  get isShowHand(): boolean {
    return this.guideLayer !== '' && !(this.handData && this.isResting(this.handData.stepConf));
  }

  /** Other hands may point at things. */
  get specalJudeRes(): boolean {
    return !this.isShowHand || !this.isAutomaticEnable();
  }

  getIsPauseBattle(): boolean {
    return this.handData?.stepConf.finger === GuideFinger.clickFirstSkill;
  }

  /** The player shoots: the hand that shows whoever rests how to do that has done its work. */
  resetIdleTime(): void {
    user.guide.resetIdleTime();
    if (user.guide.gs?.includes(GuideConfig.automaticid)) user.guide.updateGs();
  }

  // the way from step to step

  checkOpenGuide(): void {
    const step = this.#due;
    if (step && !this.isWaiting(step)) void App.TimerMgr.nextFrame().then(() => openView('GuideView'));
  }

  /** The first step of a guide team waits until the player is free for it; the one that helps whoever rests has found them so. */
  isWaiting(step: GuideStep): boolean {
    if (this.#isBegun(step)) return false;
    inTurn('lesson', this.#begin);
    return true;
  }

  #isBegun({ team }: GuideStep) {
    const last = GuideConfig.getGuideConfig(user.guide.lp);
    return this.#turnOf === team || team === GuideConfig.automaticid || [last, this.handData?.stepConf].some((begun) => begun?.team === team);
  }

  /** The step to show now, where the player is. */
  get #due() {
    const { stepConf: step } = this;
    const scene = App.SceneMgr.getCurrScene();
    return step && (scene === SceneId.HOME || scene === SceneId.IDLE) && GuideUtils.checkBattleLv(step) ? step : undefined;
  }

  /** What the player has done without being shown is taught no more. */
  readonly #begin = () => {
    const { team = 0 } = this.#due ?? {};
    const isKnown = GuideUtils.isKnown(team);
    this.#turnOf = isKnown ? 0 : team;
    if (isKnown) this.finish(team);
    if (!this.#turnOf) return false;
    const first = GuideUtils.firstStep(team);
    if (first && first.step > 1) this.recordStep(first);
    this.#begunAt = now();
    return openView('GuideView');
  };

  /** It has only just come: taps are still meant for what the player saw before. */
  get isNew(): boolean {
    return now() - this.#begunAt < REACTION_MS;
  }

  /** If such a tap has led the player elsewhere, the guide team waits for its next turn. */
  givesWay(): boolean {
    if (!this.isNew || sinceTap() > now() - this.#begunAt || !isOverScene()) return false;
    this.#turnOf = 0;
    this.handData = undefined;
    user.guide.addObserver();
    return true;
  }

  /** Takes an interrupted guide team up where it can be; answers whether it is over. */
  stopGuide(): boolean {
    const { gs, lp } = user.guide;
    const last = lp ? GuideConfig.getGuideConfig(lp) : undefined;
    if (!last || !gs?.includes(last.team)) return false;
    if (last.stop < 0) {
      this.finish(last.team);
      return true;
    }
    // who was free to go and went has seen the way
    if (GuideConfig.canBeLeft(last.team)) {
      for (const step of GuideConfig.getGuideTeam(last.team)) if (step.step <= last.step) this.onlyPoint(step);
    }
    if (last.stop !== last.step) this.recordStep(GuideConfig.getGuideData(last.team, last.stop || 1));
    return false;
  }

  /** The hand's target has gone before it was tapped, and comes back by itself or where the guide team is taken up. */
  takeUp({ stepConf: step, viewClass, isInPlace }: GuideHandData): void {
    if (this.clickGuides.includes(step.id)) return;
    if (isInPlace && !isOpenOrComing(viewClass)) {
      // who has been there and left needs no way back
      this.finish(step.team);
      return;
    }
    if (this.stepConf?.id !== step.id) {
      // where the player is now, another step is the next
      this.handData = undefined;
      user.guide.addObserver();
      return;
    }
    const { lp } = user.guide;
    if (!isOpenOrComing(viewClass) && (this.stopGuide() || user.guide.lp !== lp)) GuideUtils.stopPromiss();
    else if (!GuideUtils.isSeeking) GuideUtils.findGuideHand(step);
  }

  /** What is said beside the hand. */
  setTalkData(step: GuideStep | undefined): void {
    this.talkData = step?.talk && !step.tipnum ? step : undefined;
  }

  /** What is said before the hand shows: always, or until it was read often enough. */
  setTipData(step: GuideStep | undefined): void {
    const isWanted = step?.talk && (step.tipnum === -1 || (user.guide.gt[step.id] ?? 0) < step.tipnum);
    this.tipData = isWanted ? step : undefined;
  }

  /** The tap on what the hand points at. */
  @UIUtils.limiter(TAP_MS)
  doGuideClick(event?: FingerEvent): void {
    if (!this.handData) return;
    const { stepConf: step, viewClass, target } = this.handData;
    // whoever taps twice at what doesn't answer wants to get on
    const isRunning = this.clickGuides.includes(step.id);
    // what was asked over a lost line holds the button until its time is up
    const isHeld = isRunning || target.getComponent(Click)?.isMissionCompleted === false;
    if (isHeld && now() - user.guide.cutAt < REPLY_MS) return;
    if (isRunning || !target.stage) {
      console.log(`doGuideClick ${isRunning ? 'clickGuides is running' : 'target not found'} [${viewClass}]`);
      this.finish(step.team);
      return;
    }
    GuideUtils.noteTap(step);
    if (step.finger !== GuideFinger.Zore) handOn(target);
    this.triggerHand(step);
    if (event && step.finger === GuideFinger.Zore) this.#tapAhead(step, event);
  }

  /** Who taps words away at the place that the next step will point at has done that, too. */
  #tapAhead({ team, next }: GuideStep, { stageX: x, stageY: y }: FingerEvent) {
    const target = lookFor(GuideConfig.getGuideData(team, next)?.finger ?? -1);
    const at = target?.fromStage(x, y);
    if (at && at.x >= 0 && at.x <= target!.width && at.y >= 0 && at.y <= target!.height) handOn(target!, { x, y });
  }

  /** A step whose tap asks the server is done when that answers. */
  triggerHand(step: GuideStep): void {
    this.clickGuides.push(step.id);
    if (!fingerTargetMap[step.finger]?.proto) {
      this.dealHandFinish(step);
      return;
    }
    App.TimerMgr.remove(this.#reset, this);
    App.TimerMgr.doTimer(REPLY_MS, 1, this.#reset, this);
  }

  dealHandFinish(step: GuideStep): void {
    // the reply may have closed the window that the hand points into: that is no interruption
    if (this.handData?.stepConf.id === step.id) Object.assign(this.handData, { isActive: false, isDone: true });
    App.TimerMgr.remove(this.#reset, this);
    this.clickGuides = [];
    if (step.next === -1) this.finish(step.team);
    else this.recordStep(GuideConfig.getGuideData(step.team, step.next));
  }

  /** Asks once, however often the step is worked out until the reply. */
  finish(team: number): void {
    if (this.#finishing.has(team)) return;
    this.#finishing.add(team);
    if (this.#turnOf === team) this.#turnOf = 0;
    void user.guide.finish(team).finally(action(() => {
      this.#finishing.delete(team);
      if (this.#restingTeam === team) this.#restsAt = 0;
      // new systems waited for it, also when it gave up
      if (!viewOf('GuideView')) services.open.updateShowByGuide(this.lesson);
    }));
  }

  recordStep(step: GuideStep | undefined): void {
    byTheWay(() => user.guide.recordStep(step?.id ?? 0));
  }

  finishTip(): void {
    const { tipData } = this;
    this.tipData = undefined;
    if (tipData) user.guide.finishTip(tipData.id);
  }

  /** The player tapped a building without being asked: if a soft step asks for it, it is done. */
  judeNotForceGuideClick(building: number): void {
    const { stepConf: step } = this;
    if (step && step.force !== GuideForce.FORCE && step.finger === BUILDINGS[building]) this.doGuideClick();
  }

  #reset() {
    GuideUtils.resetClick();
  }
}
