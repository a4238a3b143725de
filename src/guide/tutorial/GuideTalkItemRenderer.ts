import { htmlParser } from '../../core/i18n.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Point } from '../../engine/display/space.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import type { GuideStep } from './GuideConfig.ts';
import { GuideFinger } from './GuideFinger.ts';
import type { GuideHandItemRenderer } from './GuideHandItemRenderer.ts';

/** Where the speaker stands beside the hand: -1 before, 0 in the middle, 1 behind it, across and down. */
const SIDES: Readonly<Record<number, readonly [across: number, down: number]>> = {
  0: [0, 0], 1: [-1, 0], 2: [1, 0], 3: [0, -1], 4: [0, 1], 5: [-1, -1], 6: [1, -1], 7: [-1, 1], 8: [1, 1],
};
const AT_FOOT = 9;
/** On the battlefield, above the commander's skills: they are used meanwhile. */
const ABOVE_SKILLS = 10;
/** From the foot of the screen to the upper edge of the panel with the skills. */
const PANEL = 362;
/** Across the large picture in the upper half of a window, below its row of heroes. */
const ON_PICTURE = 11;
const PICTURE_AT = 0.3;
/** Where else he may stand when the edge of the screen would push him over the hand. */
const OTHERS = [3, 4, 6, 5, 8, 7];
/** Between the hand and who talks. */
const GAP = 12;
/** Reach of the hand from its target: back and up, where its rings end; on and down, where its fingers do. */
const REACH = { before: 60, behind: 92 };
/** Room about the text, and for the line that asks for a tap. */
const ROOM = { text: 36, tip: 24, least: 108 };

export interface GuideTalkItemRenderer extends Skins.GuideTalkItemRendererSkin {}

/** An officer who says what a step is about. */
export class GuideTalkItemRenderer extends Component {
  #location = 0;
  #officer: SpineAnimator | undefined;

  constructor(skin: 'skins.GuideTalkItemRendererSkin' | 'skins.GuideTipItemRendererSkin') {
    super();
    Object.assign(this, { touchEnabled: false, touchChildren: false });
    this.skinName = skin;
    this.grpEff.mask = this.rectFace;
  }

  protected override leftStage(): void {
    super.leftStage();
    HeroUtils.removeHeroAnimator(this.#officer);
    this.#officer = undefined;
  }

  /** Without a hand in the middle of the screen. */
  show({ talk, location, finger }: GuideStep, hand?: GuideHandItemRenderer): void {
    this.labDesc.textFlow = htmlParser(talk);
    if (!this.#officer) {
      this.#officer = this.grpEff.addChild(Rorizedova.createArmature('kbn'));
      this.#officer.play('idle', true);
    }
    this.imgTip.visible = !hand || finger === GuideFinger.Zore;
    this.labDesc.verticalCenter = this.imgTip.visible ? -ROOM.tip / 2 : 0;
    this.height = Math.max(ROOM.least, this.labDesc.height + ROOM.text + (this.imgTip.visible ? ROOM.tip : 0));
    this.#location = hand ? location : 0;
    this.place(hand);
  }

  place(hand?: GuideHandItemRenderer): void {
    const { stage, parent, width, height } = this;
    if (!stage || !parent) return;
    // on very tall phones what holds it begins below the camera
    const foot = stage.height - parent.toStage(0, 0).y;
    const { x, y } = hand ?? { x: stage.width / 2, y: stage.height / 2 };
    const { before, behind } = hand ? REACH : { before: 0, behind: 0 };
    const at = (middle: number, size: number, side: number) =>
      middle - size / 2 + side * (size / 2 + GAP + (side < 0 ? before : behind));
    const within = (place: number, most: number) => Math.max(0, Math.min(place, most));
    const heights: Readonly<Record<number, number>> = {
      [AT_FOOT]: foot - 2 * height, [ABOVE_SKILLS]: foot - PANEL - GAP - height,
      [ON_PICTURE]: foot * PICTURE_AT - height / 2,
    };
    const places = [this.#location, ...OTHERS].map((location) => {
      const [across, down] = SIDES[location] ?? [0, 0];
      return {
        x: location === ON_PICTURE ? (stage.width - width) / 2 : within(at(x, width, across), stage.width - width),
        y: heights[location] ?? within(at(y, height, down), foot - height),
      };
    });
    const isClear = (place: Point) => place.x + width <= x - before || place.x >= x + behind
      || place.y + height <= y - before || place.y >= y + behind;
    Object.assign(this, (hand && places.find(isClear)) || places[0]);
  }
}
