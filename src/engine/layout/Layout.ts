import type { DisplayObject } from '../display/DisplayObject.ts';
import type { Group } from '../components/Group.ts';
import { EngineObject } from '../Dispatcher.ts';
import { type Arranger, own, rowAt, rowCount, virtual } from '../display/own.ts';
import { anchorLeft, anchorTop, heightOf, lengthOf, scaledHeight, scaledWidth, widthOf } from './sizes.ts';

type AlignH = 'left' | 'center' | 'right' | 'justify';
type AlignV = 'top' | 'middle' | 'bottom' | 'justify';

/** How much of the room that is left over lies before the things placed. */
export const BEFORE = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1, justify: 0 };

/** A value of a layout: the children are placed again when it changes. */
export function placing<T extends Layout, V>(
  { get, set }: ClassAccessorDecoratorTarget<T, V>,
  _context: ClassAccessorDecoratorContext<T, V>,
): ClassAccessorDecoratorResult<T, V> {
  return {
    set(value) {
      if (get.call(this) === value) return;
      set.call(this, value);
      this.target?.[own].markChildren();
    },
  };
}

/** How a layout is seen by the group that has it. */
interface LayoutRecord extends Arranger {
  join(group: Group): void;
  leave(group: Group): void;
}

/** Places the children of a group, or the rows of a list, one after the other. */
export abstract class Layout extends EngineObject {
  @placing accessor gap = 0;
  @placing accessor paddingLeft = 0;
  @placing accessor paddingRight = 0;
  @placing accessor paddingTop = 0;
  @placing accessor paddingBottom = 0;
  @placing accessor alignH: AlignH = 'left';
  @placing accessor alignV: AlignV = 'top';
  #target: Group | undefined;
  #typicalWidth = 0;
  #typicalHeight = 0;

  readonly [own]: LayoutRecord = {
    free: false,
    holdsEdges: false,
    followsScroll: () => this.isVirtual,
    join: (group) => {
      this.#target = group;
      this.clearSizes();
    },
    leave: (group) => {
      if (this.#target === group) this.#target = undefined;
    },
    reachWidth: () => this.contentWidth(),
    reachHeight: (_group, width) => this.contentHeight(width),
    givenWidth: (child, parentWidth) => {
      const { width, scaleX } = child[own];
      const justified = this.alignH === 'justify';
      if (!justified && typeof width !== 'string') return undefined;
      const room = this.roomWidth(parentWidth ?? widthOf(child.parent!));
      return typeof width === 'string' ? lengthOf(width, room) : room / Math.abs(scaleX || 1);
    },
    givenHeight: (child, parentHeight) => {
      const { height, scaleY } = child[own];
      const justified = this.alignV === 'justify';
      if (!justified && typeof height !== 'string') return undefined;
      const room = this.roomHeight(parentHeight ?? heightOf(child.parent!));
      return typeof height === 'string' ? lengthOf(height, room) : room / Math.abs(scaleY || 1);
    },
    arrange: (group, width, height) => {
      this.arrangeRows(width, height);
      for (const child of group[own].children) {
        if (!child[own].inLayout) child[own].settle(widthOf(child, width), heightOf(child, height));
      }
    },
  };

  get target(): Group | undefined {
    return this.#target;
  }

  /** Size of the first row measured, 0 until then. */
  get typicalWidth(): number {
    return this.#typicalWidth;
  }

  get typicalHeight(): number {
    return this.#typicalHeight;
  }

  /** The size that shows everything. */
  protected abstract contentWidth(): number;
  protected abstract contentHeight(width: number): number;
  protected abstract arrangeRows(width: number, height: number): void;

  protected get count(): number {
    return this.#target?.[rowCount]() ?? 0;
  }

  protected get isVirtual(): boolean {
    return this.#target?.[virtual] ?? false;
  }

  /** The object that shows an element; rows out of view have none. */
  protected elementAt(index: number): DisplayObject | undefined {
    return this.#target?.[rowAt](index);
  }

  protected roomWidth(width: number) {
    return Math.max(0, width - this.paddingLeft - this.paddingRight);
  }

  protected roomHeight(height: number) {
    return Math.max(0, height - this.paddingTop - this.paddingBottom);
  }

  /** Tells the group how large its content is. */
  protected setContentSize(width: number, height: number) {
    this.#target?.[own].setContentSize(width, height);
  }

  /** Puts the upper left corner of an element there, and answers the room that it takes. */
  protected putElement(element: DisplayObject, x: number, y: number) {
    const record = element[own];
    const width = widthOf(element);
    const height = heightOf(element);
    record.moveTo(x + anchorLeft(record, width), y + anchorTop(record, height));
    record.settle(width, height);
    return this.measured(scaledWidth(element, width), scaledHeight(element, height));
  }

  /** The first real size stands for all rows that were never seen. */
  protected measured(width: number, height: number) {
    if (!this.#typicalWidth) this.#typicalWidth = width;
    if (!this.#typicalHeight) this.#typicalHeight = height;
    return { width, height };
  }

  /** Forgets what is known of the elements: they are all new. */
  clearSizes() {
    this.#typicalWidth = this.#typicalHeight = 0;
  }

  elementAdded(_index: number): void {}

  elementRemoved(_index: number): void {}
}
export type LayoutOptions = Partial<
  Pick<Layout, 'gap' | 'paddingLeft' | 'paddingRight' | 'paddingTop' | 'paddingBottom' | 'alignH' | 'alignV'>
>;
