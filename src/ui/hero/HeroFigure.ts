import { TableReader } from '../../core/tables/TableReader.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { resources } from '../../engine/resources/resources.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { RisingLight } from '../effects/RisingLight.ts';
import { breathe } from '../../framework/views/motion.ts';

/** The studio's pictures stand on their lower edge. */
const SIZE = { width: 640, height: 760 };
const PLACE = { anchorOffsetX: SIZE.width / 2, anchorOffsetY: SIZE.height, x: SIZE.width / 2, y: SIZE.height, touchEnabled: false };
/** He is pressed down, springs up and settles: widths and heights with their times. */
const LEAP = [[1.07, 0.92, 70], [0.955, 1.085, 130], [1.015, 0.985, 110], [1, 1, 90]] as const;
const SHINE_MS = 320;
/** At his feet. Screens show him smaller than his picture, but not his light. */
const LIGHT = { x: SIZE.width / 2, y: 700, scaleX: 1.5, scaleY: 1.5 };

/** What keeps him on the ground. */
const SHADE = { width: 460, height: 84, x: SIZE.width / 2 - 230, y: SIZE.height - 78, touchEnabled: false };

const pictureOf = (skin: number | undefined) => TableReader.row('skin_base', Number(skin))?.bodypic || undefined;

/** A hero as large as a screen wants him: he stands on the middle of his lower edge, and breathes. */
export class HeroFigure extends Component {
  readonly #shade = Object.assign(new UiImage('kit_img_shade_png'), SHADE);
  readonly #picture = Object.assign(new UiImage(), PLACE);
  /** The same picture, adding its light to him. */
  readonly #shine = Object.assign(new UiImage(), PLACE, { blendMode: 'add' as const, visible: false });
  readonly #light = new RisingLight();
  /** They only bring their pictures. */
  readonly #expected = [new UiImage(), new UiImage()];

  constructor() {
    super();
    Object.assign(this, SIZE, { touchEnabled: false });
    for (const part of [this.#shade, this.#light.behind, this.#picture, this.#shine, this.#light]) this.addChild(part);
    for (const picture of this.#expected) this.addChild(Object.assign(picture, { visible: false }));
    for (const part of [this.#light.behind, this.#light]) Object.assign(part, LIGHT);
  }

  /** Shows the figure of a row of "skin_base", none without one. Who stands there already isn't disturbed, and keeps his light to himself. */
  show(skin: number | undefined): void {
    const source = pictureOf(skin);
    this.#shade.visible = source !== undefined;
    if (source === this.#picture.source) return;
    this.#picture.source = source;
    this.#fade();
    this.#light.end();
    this.#rest();
  }

  /** Whose face this is; nobody without one. */
  showFace(head: number | string | undefined): void {
    this.show(TableReader.rows('skin_base').find(({ headicon, bodypic }) => bodypic && headicon && headicon === head)?.id);
  }

  /** Who are probably seen next, such as those beside him in a strip: their pictures come as soon as his own is there. */
  async expect(...skins: (number | undefined)[]): Promise<void> {
    const { source } = this.#picture;
    if (typeof source === 'string') await resources.load(source);
    if (source === this.#picture.source) this.#expected.forEach((picture, i) => (picture.source = pictureOf(skins[i])));
  }

  /** As large as a room lets him be, on the middle of its floor. */
  fit({ width, height }: { width: number; height: number }, share = 1): void {
    const scale = Math.min(width / SIZE.width, height / SIZE.height) * share;
    Object.assign(this, { anchorOffsetX: SIZE.width / 2, anchorOffsetY: SIZE.height, x: width / 2, y: height, scaleX: scale, scaleY: scale });
  }

  /** He is in good spirits. */
  leap(): void {
    const [picture, shine] = [this.#picture, this.#shine];
    stopTweens(picture);
    const leap = tween(picture, { onStep: ({ scaleX, scaleY }) => Object.assign(shine, { scaleX, scaleY }) });
    for (const [scaleX, scaleY, ms] of LEAP) leap.to({ scaleX, scaleY }, ms, ease.quadOut);
    leap.call(() => this.#rest());
  }

  /** He has become better. */
  cheer(): void {
    this.leap();
    const shine = this.#shine;
    stopTweens(shine);
    Object.assign(shine, { source: this.#picture.source, visible: true, alpha: 1 });
    tween(shine).to({ alpha: 0 }, SHINE_MS, ease.quadOut).set({ visible: false });
    this.#light.play();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#rest();
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.#picture);
    this.#fade();
  }

  #fade() {
    stopTweens(this.#shine);
    this.#shine.visible = false;
  }

  #rest() {
    stopTweens(this.#picture);
    Object.assign(this.#picture, { scaleX: 1, scaleY: 1 });
    if (this.stage) breathe(this.#picture);
  }
}

registerSkinClass('HeroFigure', HeroFigure);
