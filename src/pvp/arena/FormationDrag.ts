import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Point } from '../../engine/display/space.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_OUT } from '../../engine/events.ts';
import { App } from '../../framework/App.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import type { ArenaChallengeHeroItem } from './ArenaChallengeHeroItem.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';

const ENDS = [TOUCH_END, TOUCH_CANCEL, TOUCH_OUT];
const LIFTED = 1.1;
const Ms = { shrink: 100, fly: 250 };

interface Held {
  slot: ArenaChallengeHeroItem;
  home: Point;
  /** From the finger to the slot, on the stage. */
  grip: Point;
  hasMoved: boolean;
}

/** The player's formation before a fight: a hero that is dragged onto another place changes with who stands there. */
export class FormationDrag {
  #held: Held | undefined;
  #target: ArenaChallengeHeroItem | undefined;
  readonly #homes: ReadonlyMap<ArenaChallengeHeroItem, Point>;

  constructor(private readonly slots: readonly ArenaChallengeHeroItem[], private readonly drop: (position: number, hero: number) => Promise<unknown>) {
    this.#homes = new Map(slots.map((slot) => [slot, { x: slot.x, y: slot.y }]));
    for (const slot of slots) {
      slot.on(TOUCH_BEGIN, this.#begin, this);
      for (const type of ENDS) slot.on(type, this.#end, this);
    }
  }

  /** Also when the pop-up closes under the player's finger. */
  dispose(): void {
    App.StageUtils.getStage().remove(TOUCH_MOVE, this.#move, this);
    this.#held = this.#target = undefined;
    for (const slot of this.slots) {
      stopTweens(slot);
      slot.remove(TOUCH_BEGIN, this.#begin, this);
      for (const type of ENDS) slot.remove(type, this.#end, this);
    }
  }

  #begin({ currentTarget, stageX: x, stageY: y }: FingerEvent) {
    const slot = currentTarget as ArenaChallengeHeroItem;
    if (this.#held || !slot.getHeroId()) return;
    stopTweens(slot);
    const home = this.#homes.get(slot)!;
    Object.assign(slot, home, { scaleX: 1, scaleY: 1 });
    this.#held = { slot, home, grip: { x: x - slot.x, y: y - slot.y }, hasMoved: false };
    App.StageUtils.getStage().on(TOUCH_MOVE, this.#move, this);
  }

  #move({ stageX, stageY }: FingerEvent) {
    const held = this.#held;
    if (!held) return;
    const { slot, grip } = held;
    if (!held.hasMoved) slot.parent!.addChild(slot);
    held.hasMoved = true;
    Object.assign(slot, ArenaViewModel.getInst().setRange(slot, stageX - grip.x, stageY - grip.y, slot.parent!));
    const [x, y] = [slot.x + slot.width / 2, slot.y + slot.height / 2];
    const target = this.slots.findLast((other) => other !== slot && other.getIsHitItem(x, y));
    if (target === this.#target) return;
    if (this.#target) this.#target.alpha = 1;
    if (target) target.alpha = 0.6;
    this.#target = target;
  }

  #end() {
    App.StageUtils.getStage().remove(TOUCH_MOVE, this.#move, this);
    const [held, target] = [this.#held, this.#target];
    this.#held = this.#target = undefined;
    if (!held?.hasMoved) return;
    const { slot, home } = held;
    this.#shrink(slot);
    tween(slot).to(home, Ms.fly);
    if (!target) return;
    this.#shrink(target);
    new Wait(target).for(this.drop(target.getPosTag(), slot.getHeroId()!));
  }

  #shrink(slot: ArenaChallengeHeroItem) {
    Object.assign(slot, { alpha: 1, scaleX: LIFTED, scaleY: LIFTED });
    tween(slot).to({ scaleX: 1, scaleY: 1 }, Ms.shrink);
  }
}
