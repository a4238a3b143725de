import { isInWindow } from '../../core/attention.ts';
import { htmlParser } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { Component } from '../../engine/components/Component.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { App } from '../../framework/App.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { footOfSky } from '../../ui/items/boxesRead.ts';
import type { GuideStep } from './GuideConfig.ts';
import { OFFICER } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';

/** Beside the text, and below the card. */
const END = 16;
const FOOT = 4;
/** Over a battlefield so much is for the entrances on the right. */
const ENTRANCES = 296;

export interface GuideTalkItemRenderer extends Skins.GuideTalkItemRendererSkin {}

/** An officer who says what a step is about. */
export class GuideTalkItemRenderer extends Component {
  #officer: SpineAnimator | undefined;

  constructor() {
    super();
    this.skinName = 'skins.GuideTalkItemRendererSkin';
    this.grpEff.mask = this.rectFace;
  }

  protected override leftStage(): void {
    super.leftStage();
    HeroUtils.removeHeroAnimator(this.#officer);
    this.#officer = undefined;
  }

  /** She stands at the foot of the screen; where the hand points there, or machines fight, in the sky. */
  show({ talk, finger, tipnum }: GuideStep, target: DisplayObject): void {
    if (!this.#officer) {
      this.#officer = this.grpEff.addChild(Rorizedova.createArmature(OFFICER));
      this.#officer.play('idle', true);
    }
    this.imgTip.visible = tipnum !== 0 || finger === GuideFinger.Zore;
    this.labDesc.textFlow = htmlParser(talk);
    this.width = this.labDesc.x + this.labDesc.width + END;
    const { width, height } = this;
    const { width: wide, height: high } = this.stage!;
    const foot = high - height - FOOT;
    const isFighting = App.SceneMgr.getCurrScene() === SceneId.IDLE && !isInWindow();
    const isInSky = isFighting || target.toStage(0, target.height).y > foot;
    const x = Math.min((wide - width) / 2, isFighting ? wide - ENTRANCES - width : Infinity);
    Object.assign(this, this.parent!.fromStage(x, isInSky ? footOfSky() - height : foot));
  }
}
