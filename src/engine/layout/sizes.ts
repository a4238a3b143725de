import type { Container } from '../display/Container.ts';
import type { DisplayObject, Length } from '../display/DisplayObject.ts';
import { type Arranger, naturalHeight, naturalWidth, own } from '../display/own.ts';

// How large things are. Widths never depend on heights; heights may depend on widths (text wraps).
// Sizes are worked out when read, from the object up to the first parent with a size of its own,
// and down over whatever has changed since it was last measured.

/** A number, or a share of `total` such as "50%". */
export function lengthOf(value: Length, total: number): number {
  if (typeof value === 'string') return (parseFloat(value) / 100) * total;
  return value ?? 0;
}

export function widthOf(object: DisplayObject, parentWidth?: number): number {
  const { parent } = object[own];
  return parent?.[own].arranger!.givenWidth(object, parentWidth) ?? wishedWidth(object);
}

export function heightOf(object: DisplayObject, parentHeight?: number): number {
  const { parent } = object[own];
  return parent?.[own].arranger!.givenHeight(object, parentHeight) ?? wishedHeight(object, undefined);
}

/** The width that is set, or that the content needs. */
export function wishedWidth(object: DisplayObject): number {
  const record = object[own];
  if (typeof record.width === 'number') return record.width;
  return (record.naturalWidth ??= object[naturalWidth]());
}

/** The height that is set, or that the content needs at that width. */
export function wishedHeight(object: DisplayObject, width = widthOf(object)): number {
  const record = object[own];
  if (typeof record.height === 'number') return record.height;
  if (record.naturalHeight === undefined || record.naturalHeightAt !== width) {
    record.naturalHeight = object[naturalHeight](width);
    record.naturalHeightAt = width;
  }
  return record.naturalHeight;
}

/** From the left edge of the scaled box to the point that `x` places. */
export function anchorLeft({ scaleX, anchorX }: { scaleX: number; anchorX: number }, width: number) {
  return scaleX < 0 ? (anchorX - width) * scaleX : anchorX * scaleX;
}

export function anchorTop({ scaleY, anchorY }: { scaleY: number; anchorY: number }, height: number) {
  return scaleY < 0 ? (anchorY - height) * scaleY : anchorY * scaleY;
}

export function scaledWidth(object: DisplayObject, width: number) {
  return width * Math.abs(object[own].scaleX);
}

export function scaledHeight(object: DisplayObject, height: number) {
  return height * Math.abs(object[own].scaleY);
}

/** Where the object stands in a parent that holds its edges; nothing on an axis that is free. */
export function heldX(object: DisplayObject, parentWidth: number, width: number): number | undefined {
  const record = object[own];
  const { left, right, horizontalCenter } = record;
  const space = parentWidth - scaledWidth(object, width);
  let edge: number;
  if (horizontalCenter !== undefined) edge = space / 2 + horizontalCenter;
  else if (left !== undefined) edge = lengthOf(left, parentWidth);
  else if (right !== undefined) edge = space - lengthOf(right, parentWidth);
  else return undefined;
  return edge + anchorLeft(record, width);
}

export function heldY(object: DisplayObject, parentHeight: number, height: number): number | undefined {
  const record = object[own];
  const { top, bottom, verticalCenter } = record;
  const space = parentHeight - scaledHeight(object, height);
  let edge: number;
  if (verticalCenter !== undefined) edge = space / 2 + verticalCenter;
  else if (top !== undefined) edge = lengthOf(top, parentHeight);
  else if (bottom !== undefined) edge = space - lengthOf(bottom, parentHeight);
  else return undefined;
  return edge + anchorTop(record, height);
}

/** For parents whose children stand where their `x` and `y` say. */
export const freely: Arranger = {
  free: true,
  holdsEdges: false,
  reachWidth: (parent) => reach(parent, (child) => rightEnd(child, wishedWidth(child))),
  reachHeight: (parent, width) =>
    reach(parent, (child) => bottomEnd(child, wishedHeight(child, widthOf(child, width)))),
  givenWidth: (child, parentWidth) => shareOf(child[own].width, child, parentWidth, widthOf),
  givenHeight: (child, parentHeight) => shareOf(child[own].height, child, parentHeight, heightOf),
  arrange(parent) {
    // everyone looks after itself, but for those who are a share of the parent
    for (const child of parent[own].children) {
      const record = child[own];
      if (typeof record.width === 'string' || typeof record.height === 'string') {
        record.settle(widthOf(child), heightOf(child));
      }
    }
  },
};

/** For parents that keep their children at distances from their edges or middle. */
export const byEdges: Arranger = {
  free: false,
  holdsEdges: true,
  reachWidth: (parent) =>
    reach(parent, (child) => {
      const { left, right, horizontalCenter } = child[own];
      const width = wishedWidth(child);
      const scaled = scaledWidth(child, width);
      if (horizontalCenter !== undefined) return scaled + 2 * Math.abs(horizontalCenter);
      if (left === undefined && right === undefined) return rightEnd(child, width);
      return scaled + lengthOf(left, 0) + lengthOf(right, 0);
    }),
  reachHeight: (parent, parentWidth) =>
    reach(parent, (child) => {
      const { top, bottom, verticalCenter } = child[own];
      const height = wishedHeight(child, widthOf(child, parentWidth));
      const scaled = scaledHeight(child, height);
      if (verticalCenter !== undefined) return scaled + 2 * Math.abs(verticalCenter);
      if (top === undefined && bottom === undefined) return bottomEnd(child, height);
      return scaled + lengthOf(top, 0) + lengthOf(bottom, 0);
    }),
  givenWidth(child, parentWidth) {
    const { left, right, width, scaleX } = child[own];
    if (left === undefined || right === undefined) return shareOf(width, child, parentWidth, widthOf);
    const total = parentWidth ?? widthOf(child[own].parent!);
    return Math.max(0, (total - lengthOf(left, total) - lengthOf(right, total)) / Math.abs(scaleX || 1));
  },
  givenHeight(child, parentHeight) {
    const { top, bottom, height, scaleY } = child[own];
    if (top === undefined || bottom === undefined) return shareOf(height, child, parentHeight, heightOf);
    const total = parentHeight ?? heightOf(child[own].parent!);
    return Math.max(0, (total - lengthOf(top, total) - lengthOf(bottom, total)) / Math.abs(scaleY || 1));
  },
  arrange(parent, parentWidth, parentHeight) {
    for (const child of parent[own].children) {
      const record = child[own];
      if (record.sizeless) {
        record.settle(0, 0);
        continue;
      }
      const width = widthOf(child, parentWidth);
      const height = heightOf(child, parentHeight);
      if (record.inLayout) {
        record.moveTo(
          heldX(child, parentWidth, width) ?? record.x,
          heldY(child, parentHeight, height) ?? record.y,
        );
      }
      record.settle(width, height);
    }
  },
};

/** The farthest that any child reaches from the parent's origin. */
export function reach(parent: Container, endOf: (child: DisplayObject) => number) {
  let end = 0;
  for (const child of parent[own].children) {
    if (child[own].inLayout) end = Math.max(end, endOf(child));
  }
  return end;
}

export function rightEnd(child: DisplayObject, width: number) {
  const record = child[own];
  return record.x - anchorLeft(record, width) + scaledWidth(child, width);
}

export function bottomEnd(child: DisplayObject, height: number) {
  const record = child[own];
  return record.y - anchorTop(record, height) + scaledHeight(child, height);
}

function shareOf(
  length: Length,
  child: DisplayObject,
  parentLength: number | undefined,
  sizeOf: (parent: DisplayObject) => number,
) {
  return typeof length === 'string' ? lengthOf(length, parentLength ?? sizeOf(child[own].parent!)) : undefined;
}
