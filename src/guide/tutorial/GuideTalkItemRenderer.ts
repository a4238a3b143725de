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
/** Outside of windows she stands below the task, or above the base, beside the entrances on the right. */
const TOP = { idle: 344, home: 132 };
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

  /** Taps go through her words: in windows she stands in their upper half, where none costs anything or leads away, or at their foot if the hand points there. */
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
    const top = footOfSky() - height;
    const isThere = target.toStage(0, 0).y < top + height && target.toStage(0, target.height).y > top;
    const [x, y] = isInWindow()
      ? [(wide - width) / 2, isThere ? high - height - FOOT : top]
      : [Math.min((wide - width) / 2, wide - ENTRANCES - width), App.StageUtils.above + (App.SceneMgr.getCurrScene() === SceneId.HOME ? TOP.home : TOP.idle)];
    Object.assign(this, this.parent!.fromStage(x, y));
  }
}
