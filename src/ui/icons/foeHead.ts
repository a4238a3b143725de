import { ColorMatrixFilter } from '../../engine/display/filters.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';

/** The rust of those on the road. Grey and white stay. */
const RUST = [new ColorMatrixFilter([
  0.6, 1, -0.6, 0, 0,
  0.15, 0.15, 0.7, 0, 0,
  -0.15, -0.15, 1.3, 0, 0,
  0, 0, 0, 1, 0,
])];
const MACHINE = /^head_[a-z]/;

/** Machines have one picture for both sides, in olive: foes among them wear rust. Call it after each new picture. */
export function dressHead(head: DisplayObject & { source?: unknown }, isFoe = true): void {
  const worn = isFoe && MACHINE.test(String(head.source)) ? RUST : undefined;
  if (head.filters !== worn) head.filters = worn;
}
