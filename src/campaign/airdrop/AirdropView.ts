import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { SpeakPop } from '../../battle/presentation/units/SpeakPop.ts';
import { services } from '../../core/services.ts';
import { MathUtils } from '../../core/values/MathUtils.ts';
import { viewOf } from '../../core/views.ts';
import type { Box } from '../../engine/display/Texture.ts';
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
/** Where it flies: the highest and the lowest point of its upper edge, and its left edge at both ends. */
const WAY = { top: 314, bottom: 366, left: 100, right: 526 };
/** How far to the right it flies while a boss is there. */
const BESIDE_BOSS = 250;
/** Between it and the entrances. */
const GAP = 8;
/** How fast the end of its way moves: pixels at a time. */
const SHIFT = 8;
/** What somebody says can be read through it: how much is left of it there, and how much of that comes and goes at a time. */
const THIN = 0.2;
const FADE = 0.1;
/** Distance below the drawn path: above what the first fighters say, and at most above the panel at the foot. */
const LOWER = { least: 20, most: 400 };

export interface AirdropView extends Skins.AirdropViewSkin {}

/** A balloon flies back and forth over the battle until it is tapped. */
@UIDef('skins.AirdropViewSkin', 'UI')
export class AirdropView extends UIView {
  readonly balloon = Object.assign(new UiImage('xykt_img_kttb_png'), { x: 0, y: 0, ...SIZE, visible: false });
  readonly #model = AirdropViewModel.getInstance();
  #right: number = WAY.right;

  /** Moved by the animation. It reads 0, so that each flight begins at the start. */
  get factor(): number {
    return 0;
  }

  set factor(t: number) {
    const { battle } = services;
    const room = this.#keepOffEntrances();
    // shots at a boss are meant for him: it keeps to the own army, and out of his entrance
    this.#right = nearer(this.#right, battle.isBossBattle() ? Math.min(room, BESIDE_BOSS) : room);
    const { x, y } = this.#model.bezier(t);
    const share = (x - WAY.left) / (WAY.right - WAY.left);
    Object.assign(this.balloon, { x: WAY.left + (this.#right - WAY.left) * share, y });
    this.balloon.visible = !battle.isBossComing && !this.#isOverEntrance();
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

  /**
   * Taps on entrances are meant for these, and what is read of the fighters stands right below its way: it turns
   * round before the entrances. Answers where; if they fill the rows it flies below them.
   */
  #keepOffEntrances(): number {
    // on tall screens the fighters stand higher
    const raised = BattleRaid.getInstance().y;
    const top = this.toStage(0, this.height - this.grp.height + raised + WAY.top).y;
    const bottom = top + LOWER.least + WAY.bottom - WAY.top + SIZE.height;
    const taken = entrances()
      .map(({ x, y, height }) => ({ left: this.grp.fromStage(x, y).x, top: y, bottom: y + height }))
      .filter(({ left }) => left < WAY.right + SIZE.width);
    const ends = taken.filter((button) => button.top < bottom && button.bottom > top + LOWER.least).map(({ left }) => left - GAP - SIZE.width);
    const right = Math.min(WAY.right, ...ends);
    const isBeside = right >= WAY.left;
    // also below what is said of the shots that go on by themselves
    const below = isBeside ? captions() : taken.map((button) => button.bottom);
    const lower = Math.max(LOWER.least, ...below.map((place) => place - top));
    this.grp.bottom = -Math.min(LOWER.most, lower) - raised;
    return isBeside ? right : WAY.right;
  }

  /** They have just unfolded, and it is still on its way aside: it hides no name, and takes no tap. */
  #isOverEntrance() {
    return entrances().some((button) => this.#isOver(button));
  }

  #isOverWords() {
    const { spoken } = SpeakPop;
    if (!spoken) return false;
    const { left, top, right, bottom } = spoken;
    return this.#isOver({ ...BattleRaid.getInstance().grpSpeak.toStage(left, top), width: right - left, height: bottom - top });
  }

  #isOver(box: Box) {
    return MathUtils.rectIntersectsRect({ ...this.balloon.toStage(0, 0), ...SIZE }, box);
  }
}

/** Where words in the sky end, on the stage. */
function captions() {
  const caption = viewOf('BattleView')?.grpEff;
  return caption?.visible ? [caption.toStage(0, caption.height).y] : [];
}

/** Where the buttons of the campaign's events are seen, on the stage. */
function entrances() {
  const column = viewOf('BattleView')?.actIconLayout?.getDisplay();
  return (column?.children ?? []).filter(({ visible }) => visible)
    .map(({ x, y, width, height }) => ({ ...column!.toStage(x, y), width, height }));
}

const nearer = (from: number, to: number) => from + Math.max(-SHIFT, Math.min(SHIFT, to - from));
