import { action, observable, observableRef } from 'mobx';
import { allHere } from '../../core/arrival.ts';
import { held, isInWindow } from '../../core/attention.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { byTheWay } from '../../core/socket.ts';
import { hasToTell, inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { lastTapped, sinceTap } from '../../engine/display/taps.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { GuideConfig, GuideForce, type GuideStep } from './GuideConfig.ts';
import { fingerTargetMap, lookFor } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';
import { type GuideHandData, GuideUtils } from './GuideUtils.ts';

/** So long the hand of a step stands there with its words, and words alone. Who has seen that knows, and is left alone. */
const POINTS_MS = 24_000;
const READ_MS = 6000;
/** A celebration that opens in the same moment comes first. */
const SETTLES_MS = 250;

/** Shows the steps of the tutorial where the player is, and answers what the game asks of it. */
export class GuideViewModel extends ViewModel {
  /** What the player is shown now. */
  @observableRef accessor handData: GuideHandData | undefined;
  /** The step whose words stand beside the hand, or are read before it shows. */
  @observableRef accessor talkData: GuideStep | undefined;
  @observableRef accessor tipData: GuideStep | undefined;
  /** The hand has come to its target. */
  @observable accessor isMoveFinish = false;
  /** The guide team that has had its turn. */
  #team = 0;
  /** What is in reach, and since when. */
  #due: GuideHandData | undefined;
  #dueAt = 0;
  /** The step of that team which the hand has shown last. */
  #last = 0;
  /** For how long the player has seen the hand of each step. */
  readonly #seen = new Map<number, number>();

  static getInst(): GuideViewModel {
    return singleton(GuideViewModel);
  }

  override init(): void {
    this.#team = this.#last = 0;
    this.#seen.clear();
  }

  /** The role has neither a name of its own nor a level behind it: it begins with the opening story. */
  get isPlayStory(): boolean {
    return user.userInfo.isAlterName === 0 && user.levels.passLevel === 0;
  }

  get isInStory(): boolean {
    return App.SceneMgr.getCurrScene() === SceneId.STORY;
  }

  get stepConf(): GuideStep | undefined {
    return this.handData?.stepConf;
  }

  /** The hand helps somebody who did nothing. */
  get judeGuideShow(): boolean {
    return this.stepConf?.team === GuideConfig.automaticid;
  }

  /** Other hands may point at things. */
  get specalJudeRes(): boolean {
    return !this.handData || this.judeGuideShow;
  }

  getIsPauseBattle(): boolean {
    return this.stepConf?.finger === GuideFinger.clickFirstSkill;
  }

  resetIdleTime(): void {
    user.guide.resetIdleTime();
  }

  checkOpenGuide(): void {
    if (user.guide.gs?.length && isInPlace()) void App.TimerMgr.nextFrame().then(() => openView('GuideView'));
  }

  /** Looks where the player is; they have seen the last hand for so long. */
  @action look(ms: number): void {
    const { handData: before } = this;
    if (before && this.isMoveFinish && !this.judeGuideShow) this.#see(before.stepConf, ms);
    if (before && GuideUtils.isDoneByTap(before.stepConf) && this.#isTapped(before)) user.guide.finishTip(before.stepConf.id);
    const hand = this.#next();
    if (hand?.stepConf !== this.#due?.stepConf) this.#dueAt = now();
    this.#due = hand;
    if (before && before.stepConf === hand?.stepConf) before.target = hand.target;
    else this.#turnTo(now() - this.#dueAt >= SETTLES_MS ? hand : undefined);
    this.#talk();
  }

  /** Words alone are tapped away anywhere. */
  #isTapped({ stepConf: step, target }: GuideHandData) {
    return step.finger === GuideFinger.Zore ? sinceTap() < this.#seenFor(step) : lastTapped().includes(target);
  }

  #turnTo(hand: GuideHandData | undefined) {
    const before = this.stepConf;
    if (!hand && !before) return;
    const { stepConf: step } = hand ?? {};
    if (step?.team === this.#team) this.#last = step.id;
    this.handData = hand;
    this.isMoveFinish = false;
    this.tipData = step && GuideUtils.isTip(step) ? step : undefined;
    // a fight that something else holds, such as one that is played back, isn't the tutorial's to let go
    if (!stopsFight(before) && !stopsFight(step)) return;
    services.battle.updateBattleStopByGuide(step);
    void services.ad.checkAutoClickState(services.battle.isPaused);
  }

  #talk() {
    const { stepConf: step, isMoveFinish, talkData } = this;
    const isSaid = step?.talk && !step.tipnum && isMoveFinish;
    this.talkData = isSaid ? step : undefined;
    if (this.talkData !== talkData) services.open.updateShowByGuide(this.talkData);
  }

  /** The lesson that has begun last goes on wherever it can, in a window also one that is under way. Any other waits for its turn, but for the one that helps. */
  #next(): GuideHandData | undefined {
    if (allHere()) return undefined;
    const { gs = [], lp } = user.guide;
    for (const team of gs) {
      const [first] = GuideUtils.stepsLeft(team);
      if (!first) this.finish(team);
      else if (team === this.#team && first.id !== lp) this.#goOn(first);
    }
    if (!isInPlace() || (!isInWindow() && (held().has('boss') || hasToTell()))) return undefined;
    const hands = gs.flatMap((team) => GuideUtils.findGuideHand(team, this.#find) ?? []);
    const goesOn = (team: number) => team === this.#team || team === GuideConfig.automaticid || (isInWindow() && GuideUtils.isUnderWay(team));
    const own = hands.find(({ stepConf: { team } }) => goesOn(team));
    if (!own && hands.length) inTurn('lesson', this.#begin);
    return own;
  }

  /** Who is free now is shown what is due now. */
  readonly #begin = () => {
    const due = user.guide.gs?.find((team) => isInPlace() && GuideUtils.findGuideHand(team, this.#find));
    this.#team = due ?? this.#team;
    return due !== undefined;
  };

  /** What it points at is brought into sight as the hand comes there: after that the player scrolls, until it has led elsewhere. */
  readonly #find = ({ id, team, finger }: GuideStep) =>
    (team === this.#team && id !== this.#last ? fingerTargetMap[finger]?.find() : lookFor(finger));

  #goOn(step: GuideStep) {
    byTheWay(() => user.guide.recordStep(step.id));
    if (step.force === GuideForce.FORCE) fingerTargetMap[step.finger]?.jumpFunc?.();
  }

  readonly #seenFor = ({ id }: GuideStep) => this.#seen.get(id) ?? 0;

  #see(step: GuideStep, ms: number) {
    const seen = this.#seenFor(step) + ms;
    this.#seen.set(step.id, seen);
    if (!step.tipnum && seen >= (step.finger === GuideFinger.Zore ? READ_MS : POINTS_MS)) user.guide.finishTip(step.id);
  }

  finish(team: number): void {
    if (this.#team === team) this.#team = 0;
    byTheWay(() => user.guide.finish(team));
  }

  /** The tip is closed: the hand shows. */
  finishTip(): void {
    const { tipData } = this;
    this.tipData = undefined;
    if (tipData) user.guide.finishTip(tipData.id);
  }
}

const isInPlace = () => [SceneId.HOME, SceneId.IDLE].includes(App.SceneMgr.getCurrScene() as never);
const stopsFight = (step: GuideStep | undefined) => Boolean(step && Number(GuideConfig.getGuideData(step.team)?.stopbattle));
