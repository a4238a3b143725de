import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { SpeakPop } from '../../battle/presentation/units/SpeakPop.ts';
import { viewOf } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { AirdropModel } from './AirdropModel.ts';
import { AirdropViewModel } from './AirdropViewModel.ts';

const FLIGHT_MS = 4500;
const TURN_MS = 50;
/** It ends above the numbers of the fighters below. */
const SIZE = { width: 88, height: 122 };
/** The drawn path: the highest point of the balloon's upper edge, and its left edge at both ends. */
const PATH = { top: 314, left: 100, right: 526 };
/** It is flown in the sky between the player's mecha and the entrances at the edge: there it starts. */
const START = 290;
/** Between it and the entrances. */
const GAP = 8;
/** What somebody says can be read through it: how much is left of it there, and how much of that comes and goes at a time. */
const THIN = 0.2;
const FADE = 0.1;
/** Distance below the drawn path: above what the first fighters say. */
const LOWER = 20;

export interface AirdropView extends Skins.AirdropViewSkin {}

/** A balloon flies back and forth over the battle until it is tapped. While entrances fill the sky it is away. */
@UIDef('skins.AirdropViewSkin', 'UI')
export class AirdropView extends UIView {
  readonly balloon = Object.assign(new UiImage('xykt_img_kttb_png'), { x: 0, y: 0, ...SIZE, visible: false });
  readonly #model = AirdropViewModel.getInstance();

  /** Moved by the animation. It reads 0, so that each flight begins at the start. */
  get factor(): number {
    return 0;
  }

  set factor(t: number) {
    const end = this.#end();
    const { x, y } = this.#model.bezier(t);
    const share = (x - PATH.left) / (PATH.right - PATH.left);
    Object.assign(this.balloon, { x: START + (end - START) * share, y });
    this.#keepBelowWords();
    this.balloon.visible = end >= START;
    const { alpha } = this.balloon;
    this.balloon.alpha = this.#isOverWords() ? Math.max(THIN, alpha - FADE) : Math.min(1, alpha + FADE);
  }

  protected override init(): void {
    super.init();
    this.balloon.addComponent(Click).trigger = () => AirdropModel.getInstance().reqOpenAirdrop();
    this.grp.addChild(this.balloon);
  }

  override open(): void {
    super.open();
    this.balloon.visible = true;
    this.#model.init();
    this.#fly();
  }

  override close(): void {
    super.close();
    stopTweens(this);
  }

  #fly() {
    stopTweens(this);
    this.factor = 0;
    tween(this as AirdropView)
      .to({ factor: 1 }, FLIGHT_MS)
      .call(() => this.#model.updateOrder())
      .wait(TURN_MS)
      .call(this.#fly, this);
  }

  /** Where it turns round: taps on entrances are meant for these. */
  #end(): number {
    const ends = entrances().map((left) => this.grp.fromStage(left, 0).x - GAP - SIZE.width);
    return Math.min(PATH.right, ...ends);
  }

  /** The officer who explains something stands in the sky, too. */
  #keepBelowWords() {
    // on tall screens the fighters stand higher
    const raised = BattleRaid.getInstance().y;
    const top = this.toStage(0, this.height - this.grp.height + raised + PATH.top).y;
    const talk = viewOf('GuideView')?.talk;
    const lower = talk?.visible ? talk.toStage(0, talk.height).y - top : 0;
    this.grp.bottom = -Math.max(LOWER, lower) - raised;
  }

  #isOverWords() {
    const corner = this.balloon.toStage(0, 0);
    const { x, y } = BattleRaid.getInstance().grpSpeak.fromStage(corner.x, corner.y);
    return SpeakPop.covers(x, x + SIZE.width, y, y + SIZE.height);
  }
}

/** Left edges of the events' entrances that are seen there. Where these hang at the other edge, none of them is in the way while they are folded. */
function entrances(): number[] {
  const column = viewOf('BattleView')?.actIconLayout?.getDisplay();
  return (column?.children ?? []).filter(({ visible }) => visible)
    .map(({ x, width }) => ({ left: column!.toStage(x, 0).x, width }))
    .filter(({ left, width }) => left + width > START).map(({ left }) => left);
}
