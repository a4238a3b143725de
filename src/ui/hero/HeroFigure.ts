import { TableReader } from '../../core/tables/TableReader.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { breathe } from '../../framework/views/motion.ts';

/** The studio's pictures stand on their lower edge. */
const SIZE = { width: 640, height: 760 };
const CHEER = { up: 1.06, riseMs: 130, fallMs: 220 };

/** A hero as large as a screen wants him: he stands on the middle of his lower edge, and breathes. */
export class HeroFigure extends Component {
  readonly #picture = Object.assign(new UiImage(), {
    anchorOffsetX: SIZE.width / 2, anchorOffsetY: SIZE.height, x: SIZE.width / 2, y: SIZE.height, touchEnabled: false,
  });

  constructor() {
    super();
    Object.assign(this, SIZE, { touchEnabled: false });
    this.addChild(this.#picture);
  }

  /** Shows the figure of a row of "skin_base", none without one. */
  show(skin: number | undefined): void {
    this.#picture.source = TableReader.row('skin_base', Number(skin))?.bodypic || undefined;
    this.#rest();
  }

  /** He has become better. */
  cheer(): void {
    const { up, riseMs, fallMs } = CHEER;
    stopTweens(this.#picture);
    tween(this.#picture).to({ scaleX: up, scaleY: up }, riseMs).to({ scaleX: 1, scaleY: 1 }, fallMs).call(() => this.#rest());
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#rest();
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.#picture);
  }

  #rest() {
    stopTweens(this.#picture);
    Object.assign(this.#picture, { scaleX: 1, scaleY: 1 });
    if (this.stage) breathe(this.#picture);
  }
}

registerSkinClass('HeroFigure', HeroFigure);
