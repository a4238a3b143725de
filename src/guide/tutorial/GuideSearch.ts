import { EventMgr } from '../../boot/EventMgr.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { closeView, isOpenOrComing, viewOf } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { App } from '../../framework/App.ts';
import { type FingerTarget, FINGERS } from './fingerTargets.ts';
import { GuideForce, type GuideStep } from './GuideConfig.ts';

const FRAMES = 5;
/** So often a step looks for its target before its guide team ends. */
const LOOKS = 5;

/** Finds what a step points at, and hears when the tap on it has done its work. One search runs at a time. */
class GuideSearch {
  #step: GuideStep | undefined;
  #looks = 0;
  #armed: { opcode: number; hear: () => void } | undefined;

  find(step: GuideStep): void {
    if (this.#step?.id === step.id) return;
    this.stop();
    const target = FINGERS[step.finger];
    if (!target) {
      this.#giveUp(step, '没有对应手指数据');
      return;
    }
    services.guide.isMoveFinish = false;
    if (step.force === GuideForce.FORCE && (step.finger !== 0 || step.fingerclose)) target.jump?.();
    if (target.waits) this.#arm(step, target);
    this.#step = step;
    this.#looks = 0;
    App.TimerMgr.doFrame(FRAMES, 0, this.#look, this);
  }

  /** Ends a search without a word. */
  stop(): void {
    this.#step = undefined;
    App.TimerMgr.remove(this.#look, this);
  }

  /** The reply to a tap is late: the step can be tapped again. */
  resetClick(): void {
    services.guide.clickGuides.pop();
    if (this.#armed) socket.pushBroad(this.#armed.opcode);
  }

  #look() {
    const step = this.#step!;
    const { view, find } = FINGERS[step.finger];
    const isThere = viewOf(view)?.stage !== undefined;
    const part = isThere ? find() : undefined;
    if (part && isSeen(part)) {
      this.stop();
      services.guide.showHand(step, view, part);
      return;
    }
    // a soft step waits for its view; a forced one covers the screen and must give way
    const counts = isThere || (step.force === GuideForce.FORCE && !isOpenOrComing(view));
    if (counts && ++this.#looks > LOOKS) {
      this.stop();
      this.#giveUp(step, '没有对应目标UI');
    }
  }

  #arm(step: GuideStep, { waits, after = 0 }: FingerTarget) {
    this.#disarm();
    const opcode = waits!;
    const hear = () => {
      this.#disarm();
      const done = () => {
        if (services.guide.isCurrent(step)) services.guide.dealHandFinish(step);
      };
      if (after) App.TimerMgr.doFrame(after, 1, done, {});
      else done();
    };
    this.#armed = { opcode, hear };
    socket.pushBroad(opcode);
    EventMgr.inst.on(`SC_BROAD_${opcode}`, hear, this);
  }

  #disarm() {
    if (!this.#armed) return;
    const { opcode, hear } = this.#armed;
    this.#armed = undefined;
    socket.removeBroad(opcode);
    EventMgr.inst.remove(`SC_BROAD_${opcode}`, hear, this);
  }

  #giveUp(step: GuideStep, why: string) {
    console.log(why, step.id);
    services.guide.finish(step.team);
    closeView('GuideView');
  }
}

export const guideSearch = new GuideSearch();

/** Whether all that holds it shows. */
function isSeen(part: DisplayObject): boolean {
  for (let at = part.parent; at; at = at.parent as typeof at) if (!at.visible) return false;
  return part.stage !== undefined;
}
