import { MCComponent } from '../../../core/clips/MCComponent.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { stopTweens } from '../../../engine/animation/tweens.ts';
import { App } from '../../../framework/App.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { removeHeroAnimator } from '../../../ui/hero/heroAnimator.ts';
import { BattleViewModel } from './BattleViewModel.ts';

const FIREWORKS_AFTER_MS = 250;
/** By then the title of a result has come to rest. Whoever has skipped the fight reads how it went: it takes no tap before. */
export const STANDS_MS = 250;

/** The parts of a result that celebrate with it. */
interface ResultParts {
  grpContainer: DisplayObject;
  imgZdsl1: DisplayObject;
  imgZdsl2: DisplayObject;
  grpEff1: Container;
  grpEff2: Container;
}

/** Celebrates a victory on its result: the title slams down, then rays and fireworks. */
export class VictoryEffects {
  private clip?: MCComponent;
  private bsAnimator?: SpineAnimator;

  constructor(private readonly result: ResultParts) {}

  /** Until the celebration begins, in which all of it comes in. */
  hide() {
    const { grpContainer, imgZdsl1, imgZdsl2 } = this.result;
    grpContainer.alpha = 0;
    imgZdsl1.visible = imgZdsl2.visible = false;
  }

  startPlayEff() {
    // a change of scene may have taken the last celebration off the screen unclosed
    this.clearAllEff();
    const { grpContainer, imgZdsl1, imgZdsl2 } = this.result;
    const model = BattleViewModel.getInstance();
    model.doGrpEff(grpContainer);
    model.doImgEff(imgZdsl1, imgZdsl2);
    App.TimerMgr.doTimer(FIREWORKS_AFTER_MS, 1, this.celebrate, this);
  }

  clearAllEff() {
    App.TimerMgr.remove(this.celebrate, this);
    MCComponent.release(this.clip);
    removeHeroAnimator(this.bsAnimator);
    this.clip = this.bsAnimator = undefined;
    const { grpContainer, imgZdsl1, imgZdsl2 } = this.result;
    for (const part of [grpContainer, imgZdsl1, imgZdsl2]) stopTweens(part);
  }

  private celebrate() {
    const { grpEff1, grpEff2 } = this.result;
    this.clip = MCComponent.obtain();
    this.bsAnimator = BattleViewModel.getInstance().playAniEffect(this.clip, grpEff1, this.bsAnimator, grpEff2);
  }
}
