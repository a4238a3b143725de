import { Bar } from '../../engine/components/Bar.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';

type Callback = (this: any) => void;

interface Request {
  newValue: number;
  newMaxValue: number;
  isNeedLight: boolean;
  /** Up to the old maximum first, then on from 0. */
  isDouble: boolean;
  callback?: Callback;
  obj?: unknown;
}

/** Insets of a stretchable picture. */
interface Grid { posX?: number; posY?: number; width?: number; height?: number }

/** Share of the maximum that a step fills, and the time between steps. */
const STEP = 0.02;
const STEP_MS = 10;
/** Every so much waiting animation makes a step larger by one. */
const BACKLOG_MS = 1000;

const numbers = (value: number, maximum: number) => `${value}/${maximum}`;
/** Before the first value: a window's bars are drawn a moment after it has opened. */
const nothing = () => '';

/**
 * Shows how far something has come. `setProgressValue` sets it at once; `playAnimation` fills it step
 * by step, also over a level's end, and the faster the more is waiting.
 */
export class ProgressBar extends Bar {
  /** The picture behind the bar. */
  declare bg?: UiImage;
  declare imgLight?: UiImage;

  // followed by the skin
  bgStr = '';
  fullImg = '';
  imgLightSource = '';
  labelSize = 18;
  labelColor = '0xC8E5FD';
  labelVis = true;
  labelY = 1;
  labelSk = 0;
  labelSkColor = '0x000000';
  thumbT = 1;
  thumbB = 1;
  thumbL = 1;
  thumbR = 1;
  thumbHeight = '100%';
  thumbWidth = '100%';
  thumbY = 0;
  bgScaleX = 1;
  tbScaleX = 1;
  bgAx = 0;
  bgAy = 0;
  tbAx = 0;
  tbAy = 0;

  /** Where the animation goes, or what was set last. */
  newValue = 0;
  newMaxValue = 0;
  beforeValue = 0;
  /** The next animation jumps. */
  isFirstSet = true;
  isAni = false;
  /** Times the usual step. */
  curSpeedRate = 1;
  /** Estimated milliseconds of the animations that wait. */
  remainTime = 0;
  #waiting: Request[] = [];
  #running: Request | undefined;
  /** On the way to the old maximum. */
  #isPlayFirst = false;

  constructor() {
    super();
    this.skinName = 'skins.ProgressBarSkin';
    this.labelFunction = nothing;
  }

  set bgScale9({ posX = 10, posY = 3, width = 4, height = 12 }: Grid) {
    if (this.bg) this.bg.scale9Grid = { x: posX, y: posY, width, height };
  }

  set thumbScale9({ posX = 6, posY = 5, width = 1, height = 1 }: Grid) {
    (this.thumb as UiImage).scale9Grid = { x: posX, y: posY, width, height };
  }

  setBgStr(key: string): void {
    this.bgStr = key;
  }

  setFullImg(key: string): void {
    this.fullImg = key;
  }

  setImgLightSource(key: string): void {
    this.imgLightSource = key;
  }

  setSlideDuration(ms: number): void {
    this.slideDuration = ms;
  }

  setPbrValue(value: number, maximum: number): void {
    this.setProgressValue(value, maximum);
  }

  /** At once; the label shows both numbers, or a percentage. */
  setProgressValue(value: number, maximum: number, asPercent = false, decimals = 2, isFirstSet = false): void {
    this.#endAnimation();
    this.labelFunction = asPercent
      ? (now, all) => `${(all > 0 ? (now / all) * 100 : 0).toFixed(decimals)}%`
      : numbers;
    this.#set(value, maximum, isFirstSet);
  }

  /** At once, with a label of one's own. Animations that wait still come. */
  setProgressNewValue(label: string, value: number, maximum: number): void {
    this.#stopSteps();
    this.isAni = false;
    this.labelFunction = () => label;
    this.#set(value, maximum);
  }

  /** A full bar with that label. */
  setMax(label: string): void {
    this.setProgressNewValue(label, 100, 100);
  }

  resetProgress(): void {
    this.#endAnimation();
    this.#set(0, 0, true);
  }

  /**
   * Fills the bar up to a value; the callback runs at every step. The first request after the bar has
   * come on the stage shows at once.
   */
  playAnimation(value: number, maximum: number, light = false, levelUp = false, callback?: Callback, owner?: unknown): void {
    const request: Request = {
      newValue: value, newMaxValue: maximum, isNeedLight: light, isDouble: levelUp, callback, obj: owner,
    };
    if (this.isAni) {
      this.remainTime += this.#durationOf(request);
      this.#waiting.push(request);
    } else if (this.isFirstSet || maximum <= 0 || (!levelUp && value === this.beforeValue)) {
      this.#set(value, maximum);
    } else {
      this.isAni = true;
      this.#start(request);
    }
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    if (!this.labelDisplay || !this.labelSk) return;
    Object.assign(this.labelDisplay, { stroke: Number(this.labelSk), strokeColor: Number(this.labelSkColor) });
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.isFirstSet = true;
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#endAnimation();
  }

  #set(value: number, maximum: number, isFirstSet = false) {
    if (this.labelFunction === nothing) this.labelFunction = numbers;
    Object.assign(this, {
      maximum, value, newMaxValue: maximum, newValue: value, beforeValue: value, isFirstSet,
    });
  }

  #endAnimation() {
    this.#stopSteps();
    this.#waiting = [];
    this.isAni = false;
    this.remainTime = 0;
    this.curSpeedRate = 1;
    if (this.imgLight) this.imgLight.visible = false;
  }

  #stopSteps() {
    App.TimerMgr.remove(this.#step, this);
  }

  #start(request: Request) {
    this.#running = request;
    this.beforeValue = this.value = this.newValue;
    this.#isPlayFirst = request.isDouble;
    this.maximum = request.isDouble ? this.newMaxValue : request.newMaxValue;
    this.newValue = request.newValue;
    this.newMaxValue = request.newMaxValue;
    if (this.imgLight) Object.assign(this.imgLight, { visible: request.isNeedLight, alpha: 1 });
    this.#moveLight();
    App.TimerMgr.doTimer(STEP_MS, 0, this.#step, this);
  }

  #step() {
    // without a maximum there is no way to go
    this.value += this.maximum > 0 ? Math.ceil(this.maximum * STEP * this.curSpeedRate) : Infinity;
    this.remainTime = Math.max(0, this.remainTime - STEP_MS * this.curSpeedRate);
    this.curSpeedRate = 1 + Math.floor(this.remainTime / BACKLOG_MS);
    if (this.#isPlayFirst) {
      if (this.value >= this.maximum) this.#levelUp();
    } else if (this.value >= this.newValue) this.#arrive();
    this.#running?.callback?.call(this.#running.obj);
    this.#moveLight();
  }

  /** The old level is full: the new one begins. */
  #levelUp() {
    this.#isPlayFirst = false;
    this.maximum = this.newMaxValue;
    this.value = this.beforeValue = 0;
  }

  #arrive() {
    this.value = this.beforeValue = this.newValue;
    this.#stopSteps();
    const next = this.#waiting.shift();
    if (next) this.#start(next);
    else {
      this.isAni = false;
      if (this.imgLight) this.imgLight.visible = false;
    }
  }

  /** The light shines at the filling's front edge. */
  #moveLight() {
    const { imgLight, bg, value, maximum } = this;
    if (!imgLight) return;
    imgLight.anchorOffsetX = imgLight.width / 2;
    imgLight.x = maximum > 0 ? (value / maximum) * (bg ?? this).width : 0;
  }

  #durationOf({ newValue, newMaxValue, isDouble }: Request) {
    const last = this.#waiting.at(-1);
    const from = last?.newValue ?? this.value;
    const full = last?.newMaxValue ?? this.maximum;
    const steps = (way: number, maximum: number) => (maximum > 0 ? Math.ceil(way / Math.ceil(maximum * STEP)) : 0);
    const count = isDouble ? steps(full - from, full) + steps(newValue, newMaxValue) : steps(newValue - from, newMaxValue);
    return Math.max(0, count) * STEP_MS;
  }
}

registerSkinClass('ProgressBar', ProgressBar);
