import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { Point } from '../../engine/display/space.ts';
import { stage } from '../../engine/display/Stage.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE } from '../../engine/events.ts';
import { i18n } from '../../core/i18n.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ClaimingView } from './ClaimingView.ts';

const ABOUT = 2341;
const WIDTH = 508;
const STEP = WIDTH + 10;
const MOVE_MS = 300;
/** A shorter drag changes nothing. */
const DRAG = 30;
const SECOND = 1000;
const Dot = { on: 'tjxcx_img_l_png', off: 'tjxcx_img_a_png' } as const;

/** What a carousel shows, and its reward. */
export interface Shown {
  task: number;
  row: () => { id: number; reward: string } | undefined;
  pics: () => string[];
  /** Seconds that a picture stays. */
  time: () => number | undefined;
  titlePics: () => string[];
  /** Where the marker points in each picture. */
  marks: readonly Point[];
  claim: (id: number) => Promise<void>;
}

type Parts = Pick<
  Skins.AddViewSkin,
  'grpStrip' | 'rectStrip' | 'btnLeft' | 'btnRight' | 'imgGuide' | 'imgTitle' | 'imgAbout' | 'labAbout' | 'dot0' | 'dot1' | 'dot2' | 'dot3'
>;
export interface CarouselView extends Parts {}

/** Shows in pictures what to do for a reward; they turn by themselves, by buttons, and under the finger. */
export abstract class CarouselView extends ClaimingView {
  readonly #pictures = new Group();
  #index = 0;
  #drag: { from: number; at: number } | undefined;

  protected abstract get shown(): Shown;

  protected override get task() { return this.shown.task; }
  protected override get row() { return this.shown.row(); }
  protected override claim(id: number) { return this.shown.claim(id); }

  protected override init(): void {
    super.init();
    this.labAbout.text = i18n(ABOUT);
    this.grpStrip.addChild(this.#pictures);
    this.#pictures.mask = this.rectStrip;
    this.btnLeft.taps = this.btnRight.taps = 'shot';
    this.btnLeft.addComponent(Click).trigger = () => this.go(this.#index - 1);
    this.btnRight.addComponent(Click).trigger = () => this.go(this.#index + 1);
    this.#dots.forEach((dot, index) => (dot.addComponent(Click).trigger = () => this.go(index)));
  }

  override open(): void {
    super.open();
    const pics = this.shown.pics();
    [this.imgTitle.source, this.imgAbout.source] = this.shown.titlePics();
    pics.forEach((source, index) => this.#pictures.addChild(Object.assign(new UiImage(source), { x: index * STEP, width: WIDTH })));
    this.#dots.forEach((dot, index) => (dot.visible = dot.inLayout = index < pics.length));
    this.grpStrip.on(TOUCH_BEGIN, this.#take, this);
    this.go(0);
  }

  override close(): void {
    super.close();
    this.#rest();
    this.#letGo();
    this.grpStrip.remove(TOUCH_BEGIN, this.#take, this);
    this.#pictures.removeChildren();
  }

  /** Shows a picture, and after its time the next one. */
  go(wanted: number): void {
    const last = this.shown.pics().length - 1;
    const index = Math.max(0, Math.min(last, wanted));
    this.#index = index;
    this.btnLeft.visible = index > 0;
    this.btnRight.visible = index < last;
    this.#dots.forEach((dot, at) => (dot.source = at === index ? Dot.on : Dot.off));
    this.#rest();
    tween<Group>(this.#pictures).to({ x: -index * STEP }, MOVE_MS, ease.quadOut);
    const mark = this.shown.marks[index];
    if (mark) tween(this.imgGuide).to(mark, MOVE_MS);
    App.TimerMgr.doTimer(MOVE_MS + (this.shown.time() ?? 0) * SECOND, 1, this.#next, this);
  }

  get #dots() {
    return [this.dot0, this.dot1, this.dot2, this.dot3];
  }

  #next() {
    this.go(this.#index < this.shown.pics().length - 1 ? this.#index + 1 : 0);
  }

  #rest() {
    App.TimerMgr.remove(this.#next, this);
    stopTweens(this.#pictures);
    stopTweens(this.imgGuide);
  }

  #take({ stageX }: FingerEvent) {
    this.#rest();
    this.#letGo();
    this.#drag = { from: stageX, at: this.#pictures.x };
    stage.on(TOUCH_MOVE, this.#move, this);
    for (const end of [TOUCH_END, TOUCH_CANCEL]) stage.on(end, this.#settle, this);
  }

  #move({ stageX }: FingerEvent) {
    const { from, at } = this.#drag!;
    this.#pictures.x = at + stageX - from;
  }

  #settle({ stageX }: FingerEvent) {
    const way = stageX - this.#drag!.from;
    this.#letGo();
    this.go(this.#index + (Math.abs(way) < DRAG ? 0 : -Math.sign(way)));
  }

  #letGo() {
    this.#drag = undefined;
    stage.remove(TOUCH_MOVE, this.#move, this);
    for (const end of [TOUCH_END, TOUCH_CANCEL]) stage.remove(end, this.#settle, this);
  }
}
