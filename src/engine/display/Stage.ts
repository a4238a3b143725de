import { Container } from './Container.ts';
import { STAGE_RESIZE } from '../events.ts';
import { own } from './own.ts';
import { onReset } from '../reset.ts';
import { byEdges } from '../layout/sizes.ts';

export const windowResized = Symbol('windowResized');
const DESIGN = { width: 720, height: 1280 };

/** The root of everything that shows. It hears every touch, also beside all objects. */
export class Stage extends Container {
  frameRate = 60;
  /** How many fingers may touch at once. */
  maxTouches = 2;
  #content = { ...DESIGN };
  #window = { ...DESIGN };
  #scaleMode: 'fixedWidth' | 'showAll' = 'fixedWidth';

  constructor() {
    super();
    this[own].stage = this;
    this[own].arranger = byEdges;
    this.touchEnabled = true;
    this.#fit();
  }

  get stageWidth(): number {
    return this.width;
  }

  get stageHeight(): number {
    return this.height;
  }

  /** "fixedWidth": as wide as the content, as high as the window allows. "showAll": the content, whole and centred. */
  get scaleMode(): 'fixedWidth' | 'showAll' {
    return this.#scaleMode;
  }

  set scaleMode(value: 'fixedWidth' | 'showAll') {
    this.#scaleMode = value;
    this.#fit();
  }

  setContentSize(width: number, height: number): void {
    this.#content = { width, height };
    this.#fit();
  }

  /** For the host page: the window's new size in page pixels. */
  [windowResized](width: number, height: number) {
    if (!(width > 0 && height > 0) || (width === this.#window.width && height === this.#window.height)) return;
    this.#window = { width, height };
    this.#fit();
    this.dispatchEventWith(STAGE_RESIZE);
  }

  #fit() {
    const { width, height } = this.#content;
    this.width = width;
    this.height = this.#scaleMode === 'showAll' ? height : (width * this.#window.height) / this.#window.width;
  }
}

export const stage = new Stage();

onReset(() => {
  stage.removeChildren();
  for (const capture of [false, true]) {
    for (const { type, fn, owner } of stage.listeners(capture)) stage.remove(type, fn, owner, capture);
  }
  stage[windowResized](DESIGN.width, DESIGN.height);
  stage.scaleMode = 'fixedWidth';
  stage.setContentSize(DESIGN.width, DESIGN.height);
  Object.assign(stage, { frameRate: 60, maxTouches: 2, touchChildren: true });
});
