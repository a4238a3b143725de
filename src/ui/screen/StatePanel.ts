import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { toneOf } from './tone.ts';

const STAMPS: Record<number, string> = {
  [RewardState.HASGET]: 'kit_img_taken_png', [RewardState.NOGOODS]: 'kit_img_sold_png',
};
const VEIL = { done: 0.55, locked: 0.5 };
/** A row wears its mark where its button was, a cell in its middle. */
const ROW_MARK = { right: 18, horizontalCenter: undefined, verticalCenter: 0, bottom: undefined };
const CELL_MARK = { right: undefined, horizontalCenter: 0 };
const standing = (bottom: number) => (bottom ? { verticalCenter: undefined, bottom } : { verticalCenter: 0, bottom: undefined });
const ROW_LOCK_WIDTH = 158;
const STAMP = { from: 2.2, ms: 150 };

export interface StatePanel extends Skins.StatePanelSkin {}

/**
 * The ground of a row or cell, which says by its look what can be done with it. A skin puts whatever
 * the row shows inside: `<StatePanel id="panel" width="688" height="112"> ... </StatePanel>`.
 */
export class StatePanel extends Component {
  /** A cell of a grid, not a row. */
  isCell = false;
  /** Distance from the lower edge of a cell to its mark; without, it is in the middle. */
  markBottom = 0;
  /** As light as one that waits: for cards. */
  isLight = false;
  #cover: StateCover | undefined;
  #isReached = false;

  constructor() {
    super();
    this.skinName = 'skins.StatePanelSkin';
  }

  /** It waits to be taken. */
  get isReady(): boolean {
    return this.imgEdge.visible;
  }

  /** A `RewardState`; a condition locks it, whatever its state. */
  showState(state: number, condition?: string): void {
    this.imgEdge.visible = state === RewardState.NOTGET && !condition;
    this.#isReached = this.imgEdge.visible || state === RewardState.NOTOURS;
    this.#drawGround();
    const stamp = STAMPS[state];
    this.#cover?.removeSelf();
    if (!stamp && !condition) return;
    this.#cover ??= new StateCover();
    this.#cover.show(this.isCell ? { ...CELL_MARK, ...standing(this.markBottom) } : ROW_MARK, stamp, condition);
    this.addChild(this.#cover);
  }

  /** It was taken just now: the stamp comes down on it. */
  stamp(): void {
    this.#cover?.stamp();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#drawGround();
  }

  #drawGround() {
    const { panel, light } = toneOf(this);
    this.imgGround.source = this.isLight || this.#isReached ? light : panel;
  }
}

interface StateCover extends Skins.StateCoverSkin {}

class StateCover extends Component {
  veil = VEIL.done;

  constructor() {
    super();
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0, touchEnabled: false, touchChildren: false });
    this.skinName = 'skins.StateCoverSkin';
  }

  show(place: object, stamp: string, condition?: string): void {
    this.veil = condition ? VEIL.locked : VEIL.done;
    stopTweens(this.imgStamp);
    Object.assign(this.imgStamp, { ...place, source: stamp, visible: !condition, alpha: 1, scaleX: 1, scaleY: 1 });
    Object.assign(this.grpLock, { ...place, visible: Boolean(condition), width: ROW_LOCK_WIDTH, height: 76 });
    Object.assign(this.imgLock, { horizontalCenter: 0, top: 0 });
    Object.assign(this.labCondition, { text: condition, horizontalCenter: 0, bottom: 4, maxWidth: ROW_LOCK_WIDTH });
  }

  stamp(): void {
    const { from, ms } = STAMP;
    Object.assign(this.imgStamp, { alpha: 0, scaleX: from, scaleY: from });
    tween(this.imgStamp).to({ alpha: 1, scaleX: 1, scaleY: 1 }, ms, ease.cubicOut);
  }
}

registerSkinClass('StatePanel', StatePanel);
