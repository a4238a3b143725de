import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { services } from '../../core/services.ts';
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
/** The highest point of its way, and its ends. */
const WAY = { top: 314, left: 100, right: 630 };
/** How much of its way it flies while a boss is there, and how fast that changes: by a step at a time. */
const BESIDE_BOSS = 0.35;
const TURNS = 0.02;
/** Distance below the drawn path: above what the first fighters say, and at most above the panel at the foot. */
const LOWER = { least: 20, most: 400 };

export interface AirdropView extends Skins.AirdropViewSkin {}

/** A balloon flies back and forth over the battle until it is tapped. */
@UIDef('skins.AirdropViewSkin', 'UI')
export class AirdropView extends UIView {
  readonly balloon = Object.assign(new UiImage('xykt_img_kttb_png'), { x: 0, y: 0, ...SIZE, visible: false });
  readonly #model = AirdropViewModel.getInstance();
  #reach = 1;

  /** Moved by the animation. It reads 0, so that each flight begins at the start. */
  get factor(): number {
    return 0;
  }

  set factor(t: number) {
    this.#keepBelowEntrances();
    const { battle } = services;
    // shots at a boss are meant for him: it keeps to the own army, and out of his entrance
    const reach = battle.isBossBattle() ? BESIDE_BOSS : 1;
    this.#reach += Math.max(-TURNS, Math.min(TURNS, reach - this.#reach));
    const { x, y } = this.#model.bezier(t);
    Object.assign(this.balloon, { x: WAY.left + (x - WAY.left) * this.#reach, y, visible: !battle.isBossComing });
  }

  protected override init(): void {
    super.init();
    this.balloon.touchEnabled = true;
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

  /** Taps on entrances are meant for these. */
  #keepBelowEntrances() {
    // on tall screens the fighters stand higher
    const raised = BattleRaid.getInstance().y;
    const column = viewOf('BattleView')?.actIconLayout?.getDisplay();
    const right = this.grp.toStage(WAY.right, 0).x;
    const ends = (column?.children ?? [])
      .filter((button) => button.visible && column!.toStage(button.x, 0).x < right)
      .map((button) => column!.toStage(0, button.y + button.height).y);
    const top = this.toStage(0, this.height - this.grp.height + raised + WAY.top).y;
    const lower = Math.max(LOWER.least, ...ends.map((end) => end - top));
    this.grp.bottom = -Math.min(LOWER.most, lower) - raised;
  }
}
