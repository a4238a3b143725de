import { Container as View } from 'pixi.js';
import type { Container } from './Container.ts';
import type { Filter } from './filters.ts';
import type { Stage } from './Stage.ts';
import { callListeners, type DisplayEvent, Dispatcher, setOut, stopped } from '../Dispatcher.ts';
import { DisplayRecord } from './DisplayRecord.ts';
import { FINGER_EVENTS, FingerEvent, risesBelow } from '../events.ts';
import { layoutNow } from '../layout/layoutStep.ts';
import { now } from '../loop.ts';
import { cutBy } from './masks.ts';
import { covers, everyEntry, firstEntry, naturalHeight, naturalWidth, own, paint, screen, unsorted } from './own.ts';
import { heightOf, heldX, heldY, widthOf } from '../layout/sizes.ts';
import { fromStage, toStage } from './space.ts';
import type { Taps } from './taps.ts';

/** Pixels, a share of the parent such as "50%", or unset. */
export type Length = number | string | undefined;

/** Whatever can be seen, or hold what can be seen. */
export abstract class DisplayObject extends Dispatcher {
  readonly [own]: DisplayRecord;
  name = '';
  touchEnabled = false;
  #rotation = 0;
  #zIndex = 0;
  #filters: Filter[] | undefined;

  constructor(view = new View()) {
    super();
    this[own] = new DisplayRecord(this, view);
  }

  /** Where the anchor stands in the parent. An axis under a constraint takes no value. */
  get x(): number {
    const { parent, heldAcross, x } = this[own];
    return heldAcross ? heldX(this, widthOf(parent!), widthOf(this))! : x;
  }

  set x(value: number) {
    const record = this[own];
    if (record.x === value || record.heldAcross) return;
    record.x = value;
    record.moved();
  }

  get y(): number {
    const { parent, heldDown, y } = this[own];
    return heldDown ? heldY(this, heightOf(parent!), heightOf(this))! : y;
  }

  set y(value: number) {
    const record = this[own];
    if (record.y === value || record.heldDown) return;
    record.y = value;
    record.moved();
  }

  /** Set a number, "50%" of the parent, or unset for automatic. Read: always a number. */
  get width(): number {
    return widthOf(this);
  }

  set width(value: Length) {
    this[own].place('width', lengthFrom(value));
  }

  get height(): number {
    return heightOf(this);
  }

  set height(value: Length) {
    this[own].place('height', lengthFrom(value));
  }

  get left(): Length {
    return this[own].left;
  }

  set left(value: Length) {
    this[own].place('left', lengthFrom(value));
  }

  get right(): Length {
    return this[own].right;
  }

  set right(value: Length) {
    this[own].place('right', lengthFrom(value));
  }

  get top(): Length {
    return this[own].top;
  }

  set top(value: Length) {
    this[own].place('top', lengthFrom(value));
  }

  get bottom(): Length {
    return this[own].bottom;
  }

  set bottom(value: Length) {
    this[own].place('bottom', lengthFrom(value));
  }

  get horizontalCenter(): number | undefined {
    return this[own].horizontalCenter;
  }

  set horizontalCenter(value: number | undefined) {
    this[own].place('horizontalCenter', numberFrom(value));
  }

  get verticalCenter(): number | undefined {
    return this[own].verticalCenter;
  }

  set verticalCenter(value: number | undefined) {
    this[own].place('verticalCenter', numberFrom(value));
  }

  /** False closes the gap that the object leaves in a layout. */
  get inLayout(): boolean {
    return this[own].inLayout;
  }

  set inLayout(value: boolean) {
    this[own].place('inLayout', value);
  }

  get scaleX(): number {
    return this[own].scaleX;
  }

  set scaleX(value: number) {
    this[own].scaleTo('scaleX', value);
  }

  get scaleY(): number {
    return this[own].scaleY;
  }

  set scaleY(value: number) {
    this[own].scaleTo('scaleY', value);
  }

  /** The inner point that `x` and `y` place, and that scale and rotation turn about. */
  get anchorOffsetX(): number {
    return this[own].anchorX;
  }

  set anchorOffsetX(value: number) {
    this[own].scaleTo('anchorX', value);
  }

  get anchorOffsetY(): number {
    return this[own].anchorY;
  }

  set anchorOffsetY(value: number) {
    this[own].scaleTo('anchorY', value);
  }

  /** Degrees clockwise, kept between -180 and 180. */
  get rotation(): number {
    return this.#rotation;
  }

  set rotation(value: number) {
    const turned = value % 360;
    this.#rotation = turned > 180 ? turned - 360 : turned < -180 ? turned + 360 : turned;
    this[own].view.angle = this.#rotation;
    screen.changed = true;
  }

  get alpha(): number {
    return this[own].view.alpha;
  }

  set alpha(value: number) {
    this[own].view.alpha = value;
    screen.changed = true;
  }

  /** Hidden objects are neither drawn nor touched, but keep their room in a layout. */
  get visible(): boolean {
    return this[own].view.visible;
  }

  set visible(value: boolean) {
    if (this.visible === Boolean(value)) return;
    this[own].view.visible = Boolean(value);
    this[own].since = now();
    screen.changed = true;
  }

  /** Which taps of a fast row count on it, if any but the first one do. */
  get taps(): Taps {
    return this[own].taps;
  }

  set taps(value: Taps) {
    const before = this.taps;
    if (value === before) return;
    this[own].taps = value;
    this[own].since = now();
    // a gift has given way to something for sale
    if (before === 'claim') this[own].renewed = now();
  }

  get blendMode(): 'normal' | 'add' {
    return this[own].view.blendMode === 'add' ? 'add' : 'normal';
  }

  set blendMode(value: 'normal' | 'add') {
    this[own].view.blendMode = value;
    screen.changed = true;
  }

  /** The order among the children of a container that sorts them. */
  get zIndex(): number {
    return this.#zIndex;
  }

  set zIndex(value: number) {
    if (this.#zIndex === value) return;
    this.#zIndex = value;
    if (this.parent?.autoSort) unsorted.add(this.parent);
  }

  get filters(): Filter[] | undefined {
    return this.#filters;
  }

  set filters(value: Filter[] | undefined) {
    this.#filters = value;
    // there are no shaders without a browser
    if (typeof document !== 'undefined') this[own].view.filters = value?.map((filter) => filter[own]) ?? [];
    screen.changed = true;
  }

  /** Cuts the object by the form of another one, which is not drawn itself. */
  get mask(): DisplayObject | undefined {
    return this[own].mask;
  }

  set mask(value: DisplayObject | undefined) {
    const record = this[own];
    const before = record.mask?.[own];
    if (before) {
      before.cuts = before.cuts.filter((cut) => cut !== this);
      before.markLook();
    }
    record.mask = value;
    if (value) value[own].cuts = [...value[own].cuts, this];
    cutBy(record.view, value?.[own].view);
    screen.changed = true;
  }

  get parent(): Container | undefined {
    return this[own].parent;
  }

  /** Present while the object is on the stage. */
  get stage(): Stage | undefined {
    return this[own].stage;
  }

  /** From the object's own space to the stage. */
  toStage(x: number, y: number): { x: number; y: number } {
    return toStage(this, x, y);
  }

  fromStage(x: number, y: number): { x: number; y: number } {
    return fromStage(this, x, y);
  }

  /** Brings this object and all inside it up to date, without waiting for the next drawing. */
  layoutNow(): void {
    layoutNow(this);
  }

  removeSelf(): void {
    this.parent?.removeChild(this);
  }

  /** Capture listeners from the stage down, then the object's own, then those above it if the event rises. */
  override dispatch(event: DisplayEvent) {
    event[setOut](this);
    const above: DisplayObject[] = [];
    const ceiling = event instanceof FingerEvent ? event[risesBelow] : undefined;
    for (let parent = this.parent; parent && parent !== ceiling; parent = parent.parent) above.push(parent);
    for (let i = above.length - 1; i >= 0 && !event[stopped]; i--) above[i][callListeners](event, true);
    if (!event[stopped]) this[callListeners](event, true);
    if (!event[stopped]) this[callListeners](event, false);
    if (!event.bubbles) return;
    for (const parent of above) {
      if (event[stopped]) return;
      parent[callListeners](event, false);
    }
  }

  /** A touch type makes a touch in the middle of the object. */
  override dispatchEventWith(type: string, bubbles = false, data?: any) {
    if (!FINGER_EVENTS.has(type)) return super.dispatchEventWith(type, bubbles, data);
    const event = new FingerEvent(type, bubbles, false, data);
    const middle = this.toStage(this.width / 2, this.height / 2);
    event.stageX = middle.x;
    event.stageY = middle.y;
    this.dispatch(event);
  }

  /** Overridable, with `super` first: the object and all inside it are on the stage. */
  protected enteredStage(): void {}

  /** Overridable, with `super` first: the object has just left the stage. */
  protected leftStage(): void {}

  [naturalWidth](): number {
    return 0;
  }

  [naturalHeight](_width: number): number {
    return 0;
  }

  [paint](_width: number, _height: number): void {}

  [firstEntry](): void {}

  [everyEntry](): void {}

  [covers](x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.width && y < this.height;
  }
}

/** Texts of skins: "20" is a number, "50%" a share, "" unset. */
function lengthFrom(value: Length): Length {
  if (typeof value === 'string' && value.endsWith('%')) return value;
  return numberFrom(value);
}

function numberFrom(value: Length | null): number | undefined {
  if (value === undefined || value === null || value === '') return undefined;
  const number = Number(value);
  return Number.isNaN(number) ? undefined : number;
}
