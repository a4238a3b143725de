import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Label } from '../../engine/text/Label.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { AwardRow } from './AwardRow.ts';
import './StatePanel.ts';

export interface Milestone {
  at: number;
  /** A `RewardState`. */
  state: number;
  /** What stands there: an award, or a picture such as a chest's. */
  award?: AwardEntry;
  icon?: string;
}

const THING = 70;
const CELL = { width: 100, height: 118, top: 6 };
const COLOUR = { ready: 0xffd45f, open: 0xfff3d6, done: 0xc3b9a5 };
const NUMBER = { size: 20, bold: true, horizontalCenter: 0, top: 92, touchEnabled: false };
const HALO = { width: 130, height: 130, horizontalCenter: 0, top: -30, touchEnabled: false, blendMode: 'add' as const };
const DOT = { right: 8, top: -4, width: 28, height: 28, touchEnabled: false };
const TICK = { width: 44, height: 44, horizontalCenter: 0, top: 14, touchEnabled: false };
const DONE_ALPHA = 0.5;
const MIDDLE = { x: CELL.width / 2, y: THING / 2 };
const RING = {
  ...MIDDLE, width: 150, height: 150, anchorOffsetX: 75, anchorOffsetY: 75, scaleX: 0.2, scaleY: 0.2, blendMode: 'add' as const, touchEnabled: false,
};
const STAR: ParticleLook = {
  picture: 'kit_img_glint_png', width: 44, height: 44, colours: [0xfff6d8, 0xffd45f], ms: [320, 620], speed: [120, 330], angle: [-170, -10],
  gravity: 700, growth: 0.3, glows: true,
};

export interface MilestoneBar extends Skins.MilestoneBarSkin {}

/** Rewards on a track, at even steps whatever their numbers. `icon` is the unit's. */
export class MilestoneBar extends Component {
  icon = '';
  #tap: (index: number) => unknown = () => {};

  constructor() {
    super();
    this.skinName = 'skins.MilestoneBarSkin';
  }

  /** A tap on any of them calls back, also on closed ones: those tell what they hold. */
  showSteps(value: number, steps: readonly Milestone[], onTap: (step: Milestone, index: number) => unknown): void {
    const { bar, grpSteps } = this;
    const part = bar.width / Math.max(1, steps.length);
    bar.setProgressValue(Math.round(reached(value, steps) * part), Math.round(bar.width));
    this.#tap = (index) => onTap(steps[index], index);
    while (grpSteps.numChildren > steps.length) grpSteps.children.at(-1)!.removeSelf();
    for (const [index, step] of steps.entries()) this.#showStep(step, index).x = bar.x + (index + 1) * part - CELL.width / 2;
  }

  /** What has changed is drawn anew: all others stand there, and take taps, as before. */
  #showStep(step: Milestone, index: number) {
    const was = this.grpSteps.children[index] as StepCell | undefined;
    if (was?.shows(step)) return was;
    was?.removeSelf();
    const cell = this.grpSteps.addChildAt(new StepCell(step), index);
    cell.addComponent(Click).trigger = () => this.#tap(index);
    if (was?.isReadyAt(step.at) && step.state === RewardState.HASGET) cell.openUp();
    return cell;
  }
}

/** How many steps are behind, with the share of the present one. */
function reached(value: number, steps: readonly Milestone[]) {
  const next = steps.findIndex(({ at }) => value < at);
  if (next < 0) return steps.length;
  const from = steps[next - 1]?.at ?? 0;
  return next + Math.max(0, value - from) / (steps[next].at - from);
}

/** A reward over its number. */
class StepCell extends Group {
  readonly #thing: AwardRow | UiImage;
  readonly #tick = Object.assign(new UiImage('com_img_tick_png'), TICK);
  readonly #shown: Milestone;

  constructor(step: Milestone) {
    super();
    const { at, state, award, icon } = (this.#shown = { ...step });
    Object.assign(this, CELL);
    const isReady = state === RewardState.NOTGET;
    const isDone = state === RewardState.HASGET;
    this.taps = isReady ? 'claim' : 'once';
    if (isReady) this.addChild(Object.assign(new UiImage('com_img_light_png'), HALO));
    const thing = award ? Object.assign(new AwardRow(), { size: THING }) : Object.assign(new UiImage(icon), { width: THING, height: THING });
    if (thing instanceof AwardRow) thing.showAwards([award!]);
    // the step as a whole takes the tap
    this.#thing = this.addChild(Object.assign(thing, { horizontalCenter: 0, top: 0, alpha: isDone ? DONE_ALPHA : 1, touchEnabled: false, touchChildren: false }));
    if (isDone) this.addChild(this.#tick);
    if (isReady) this.addChild(Object.assign(new UiImage('zr_img_hd_png'), DOT));
    const textColor = isReady ? COLOUR.ready : isDone ? COLOUR.done : COLOUR.open;
    this.addChild(Object.assign(new Label(String(at)), NUMBER, { textColor }));
  }

  shows({ at, state, icon, award }: Milestone): boolean {
    const was = this.#shown;
    return was.at === at && was.state === state && was.icon === icon && was.award?.k === award?.k && was.award?.v === award?.v;
  }

  isReadyAt = (at: number): boolean => this.#shown.at === at && this.#shown.state === RewardState.NOTGET;

  /** It was taken just now: the thing jumps out of its light, and the tick comes down on it. */
  openUp() {
    const ring = this.addChildAt(Object.assign(new UiImage('kit_img_ring_png'), RING), 0);
    tween(ring).to({ scaleX: 1, scaleY: 1, alpha: 0 }, 340, ease.quadOut).call(() => ring.removeSelf());
    tween(this.#thing).set({ alpha: 1, scaleX: 0.8, scaleY: 1.1 }).to({ top: -34, scaleX: 1.35, scaleY: 1.35 }, 130, ease.quadOut)
      .to({ top: 0, scaleX: 1, scaleY: 1, alpha: DONE_ALPHA }, 260, ease.bounceOut);
    this.#tick.visible = false;
    tween(this.#tick).wait(300).set({ visible: true, scaleX: 2.4, scaleY: 2.4 }).to({ scaleX: 1, scaleY: 1 }, 130, ease.cubicOut);
    this.addChild(Object.assign(new Emitter(), MIDDLE)).emit(STAR, 12, 0, 0);
  }
}

registerSkinClass('MilestoneBar', MilestoneBar);
