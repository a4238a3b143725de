import type { FingerEvent } from '../../engine/events.ts';
import type { Hold } from '../../core/attention.ts';
import type { Group } from '../../engine/components/Group.ts';
import { comesUnasked, standsIn } from '../../engine/display/taps.ts';
import { BaseUiLayer } from './BaseUiLayer.ts';
import { BaseWidget } from './BaseWidget.ts';
import { LayerMgr } from './LayerMgr.ts';
import { ResourceMgr } from '../resources/ResourceMgr.ts';
import { ResourceUtils } from '../resources/ResourceUtils.ts';
import { singleton } from '../singleton.ts';
import { StageUtils } from './StageUtils.ts';
import type { ViewDesc } from './ViewDesc.ts';

/** The look of the shade under a view. */
export interface ShadowConfig {
  alpha?: number;
  color?: number;
  /** What lies below is also out of focus, as it was when the view came. */
  isBlurring?: boolean;
}

/** Base of everything that `ViewMgr` opens. */
export class BaseUiView extends BaseWidget {
  /** From the moment the opening is accepted until it is complete. */
  isOpening = false;
  isClosed = false;
  viewDesc: ViewDesc | undefined;
  _resGroup: string | undefined;
  #isLowered = false;

  constructor() {
    super();
    this.width = '100%';
    this.height = '100%';
  }

  protected override leftStage() {
    super.leftStage();
    comesUnasked(this, false);
  }

  /** It is all there now, or in so many milliseconds: then players see it, and it takes taps, as the shade around it does. */
  standsIn(ms: number): void {
    const { parent } = this;
    standsIn(this, ms);
    if (parent instanceof BaseUiLayer && parent.shadowBindView === this) standsIn(parent.shadowRect!, ms);
  }

  /** To the top of its layer. */
  topView() {
    this.parent?.setChildIndex(this, this.parent.numChildren - 1);
  }

  /** Overridable: the group that holds its tab pages. */
  getContainer(): Group | undefined {
    return undefined;
  }

  /** Overridable: the page that shows now, if that is a view of its own. It comes to the front with the window. */
  pageOver(): BaseUiView | undefined {
    return undefined;
  }

  setResGp(name: string) {
    this._resGroup = name;
  }

  addToParent() {
    const layer = LayerMgr.getLayer(this.viewDesc?.layer);
    if (!layer) console.error('container undefined!', this.viewDesc);
    else if (!layer.contains(this)) layer.addBaseView(this);
  }

  removeFromParent() {
    if (this.parent instanceof BaseUiLayer) this.parent.removeBaseView(this);
    else this.removeSelf();
  }

  /** Overridable, with `super` first. */
  open(_argument?: any): void {
    if (this._resGroup) singleton(ResourceUtils).recodeGroup(this._resGroup);
  }

  /** Overridable: it is open and on the screen, and is asked for with an argument: for another of its tabs, for instance. */
  reopen(_argument: any): void {}

  /**
   * Overridable: whether it tells something that only its argument holds, as all celebrations do but those that add it by `reopen`.
   * On a slow line the next one waits until the player has closed it.
   */
  tellsEach(): boolean {
    return this.holds() === 'moment' && this.startsAfresh();
  }

  /** Whether it begins anew when it comes out from under another window with an argument: all but those that turn to it by `reopen`. */
  startsAfresh(): boolean {
    return this.reopen === BaseUiView.prototype.reopen;
  }

  /** Overridable. */
  close(_argument?: any): void {}

  setVisible(flag: boolean) {
    this.visible = flag;
  }

  setDesc(desc: ViewDesc) {
    this.viewDesc = desc;
  }

  getDesc() {
    return this.viewDesc;
  }

  /** Overridable: whether what lies below it is darkened and out of reach. */
  hasShade(): boolean {
    return false;
  }

  /** Overridable: whether it is a whole page, with nothing of the one below it at its sides. */
  fillsScreen(): boolean {
    return false;
  }

  /** Overridable: whether it is a mere note, which goes when a window opens and holds none up. */
  makesRoom(): boolean {
    return false;
  }

  /** Overridable: what it keeps the player at, unless it is a plain window, or lies there all the time. */
  holds(): Hold | undefined {
    return undefined;
  }

  /** Overridable: whether lines of gains are read when it has closed, and not across it. */
  hidesLines(): boolean {
    return this.holds() === 'moment';
  }

  /** Overridable: whether the window of awards comes when it has closed, and not over it. It must end without the player. */
  delaysAwards(): boolean {
    return false;
  }

  /** Overridable: whether the fight below stands still, so that players miss none of it. */
  stopsFight(): boolean {
    return false;
  }

  /** Overridable: whether players are there for longer, and come back to it when they close the page that has taken its place. */
  isPlace(): boolean {
    return false;
  }

  /** Overridable: whether players come back to it when they close the window that has taken its place, which it has led to. */
  comesBack(): boolean {
    return this.holds() !== 'moment' && !this.makesRoom();
  }

  /** Overridable: what opens it again as it is now. Unless told, it opens as it did the last time, which `open` does. */
  wayBack(): (() => unknown) | undefined {
    return undefined;
  }

  /** Overridable: chooses again what is chosen now within it, after it has opened once more. */
  keepChoice(): (() => void) | undefined {
    return undefined;
  }

  /** Overridable: whether it grows into its place and shrinks away; not with an opening of its own. */
  popsUp(): boolean {
    return this.hasShade();
  }

  getShadowConfig(): ShadowConfig | undefined {
    return undefined;
  }

  /** Overridable: the player has tapped beside it. */
  onShadowTouchClose(_event: FingerEvent): void {}

  /** Overridable, with `super`: it will not be shown again. */
  destroy(): void {
    if (this._resGroup) singleton(ResourceUtils).destroyGroup(this._resGroup);
    const resources = singleton(ResourceMgr);
    const key = resources.isViewId ? this.viewDesc?.key : this.constructor.name;
    if (key !== undefined) resources.recordDelete(key);
  }

  /** On very tall screens it stays below the camera and the clock. */
  autoAdapter() {
    const stage = singleton(StageUtils);
    const height = stage.getHeight();
    const wasLowered = this.#isLowered;
    const { above } = stage;
    this.#isLowered = above > 0;
    if (!this.#isLowered) {
      // kept from before the window changed
      if (wasLowered) Object.assign(this, { y: 0, height: '100%' });
      return;
    }
    this.y = above;
    this.height = `${Math.floor(((height - above) / height) * 10_000) / 100}%`;
  }
}
