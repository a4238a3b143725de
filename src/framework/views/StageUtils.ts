import { LoginUtil } from '../../boot/LoginUtil.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { STAGE_RESIZE } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { host } from '../../engine/host.ts';
import { stage, type Stage } from '../../engine/display/Stage.ts';
import { BaseClass } from '../BaseClass.ts';

/** Windows wider than this, by width through height, show the whole design with borders. */
const WIDEST = 0.8;

/** The stage: its size, its settings, and the layer that holds the whole interface. */
export class StageUtils extends BaseClass {
  /** How far views stay below the top of very tall screens; 0 until the host was asked. */
  FIX_TOP = 0;
  designWidth = 0;
  designHeight = 0;
  #onResize: (() => void) | undefined;
  readonly #root = new Group();

  constructor() {
    super();
    Object.assign(this.#root, { name: 'allUILayer', width: '100%', height: '100%', touchEnabled: false });
    stage.addChild(this.#root);
  }

  /** How much of the screen lies above the views: very tall ones have a camera and a clock there. Scenes begin above it. */
  get above(): number {
    if (!LoginUtil.isTallScreen()) return 0;
    this.FIX_TOP ||= platform.getFixTop();
    return this.FIX_TOP;
  }

  getWidth() {
    return stage.stageWidth;
  }

  getHeight() {
    return stage.stageHeight;
  }

  getStage(): Stage {
    return stage;
  }

  getUIStage(): Group {
    return this.#root;
  }

  setTouchChildren(flag: boolean) {
    stage.touchChildren = flag;
  }

  setMaxTouches(count: number) {
    stage.maxTouches = count;
  }

  setFrameRate(rate: number) {
    stage.frameRate = rate;
  }

  setScaleMode(mode: Stage['scaleMode']) {
    stage.scaleMode = mode;
  }

  /** Fits the design into the window from now on. The login side then leaves the stage's size alone. */
  startFullscreenAdaptation(width: number, height: number, onResize?: () => void) {
    this.designWidth = width;
    this.designHeight = height;
    this.#onResize = onResize;
    this.stageOnResize();
    LoginUtil.leaveStageSize();
  }

  stageOnResize() {
    stage.remove(STAGE_RESIZE, this.stageOnResize, this);
    const { designWidth, designHeight } = this;
    const aspect = host.innerWidth / host.innerHeight;
    const wider = Math.max(1, aspect / (designWidth / designHeight));
    if (aspect > WIDEST) {
      stage.scaleMode = 'showAll';
      stage.setContentSize(designWidth, designHeight);
    } else {
      stage.scaleMode = 'fixedWidth';
      stage.setContentSize(Math.floor(designWidth * wider), Math.floor(designHeight * wider));
    }
    this.#onResize?.();
    stage.on(STAGE_RESIZE, this.stageOnResize, this);
  }
}
