import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isCutOff } from '../../engine/display/touches.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Label } from '../../engine/text/Label.ts';

interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
  /** How bad it is to cover it. */
  weight: number;
}

interface Band {
  left: number;
  right: number;
  height: number;
  from: number;
  to: number;
}

/** A cut word can't be read, a picture still be known. */
const WEIGHT = { words: 4, other: 1 };
/** What covers no more than this is as good as free. */
const LITTLE = 600;
/** A button of more square pixels is a ground, and a picture is one, or a figure: what lies on it counts. */
const GROUND = { button: 60_000, picture: 30_000 };

/**
 * Where a band covers nothing that is read or tapped in some windows: as high up as it can lie between two heights, or where
 * it covers least. One that has a place keeps it unless another one is much better. All in the pixels of the layer that the
 * band lies in.
 */
export function freeBand(windows: readonly DisplayObject[], layer: DisplayObject, { left, right, height, from, to }: Band, now?: number): number {
  const boxes: Box[] = [];
  for (const window of windows) collect(window, layer, boxes);
  const inReach = boxes.filter((box) => box.right > left && box.left < right && box.bottom > from && box.top < to);
  const covered = (top: number) => inReach.reduce((sum, box) => {
    const across = Math.min(box.right, right) - Math.max(box.left, left);
    return sum + box.weight * across * Math.max(0, Math.min(box.bottom, top + height) - Math.max(box.top, top));
  }, 0);
  let best = { top: from, covers: covered(from) };
  for (const { bottom } of inReach.toSorted((a, b) => a.bottom - b.bottom)) {
    if (!best.covers || bottom + height > to) break;
    const covers = covered(bottom);
    if (covers < best.covers) best = { top: bottom, covers };
  }
  const isGood = now !== undefined && now >= from && covered(now) <= best.covers * 2 + LITTLE;
  return isGood ? now : best.top;
}

function collect(object: DisplayObject, layer: DisplayObject, boxes: Box[]) {
  if (!object.visible || !object.alpha) return;
  const { width, height } = object;
  const isButton = object.has(TOUCH_TAP);
  const isThing = object instanceof Label ? object.text !== '' : object instanceof UiImage || isButton;
  if (isThing && width && height && width * height < (isButton ? GROUND.button : GROUND.picture) && !isCutOff(object)) {
    const [from, to] = [object.toStage(0, 0), object.toStage(width, height)].map(({ x, y }) => layer.fromStage(x, y));
    boxes.push({ left: Math.min(from.x, to.x), top: Math.min(from.y, to.y), right: Math.max(from.x, to.x), bottom: Math.max(from.y, to.y), weight: object instanceof Label ? WEIGHT.words : WEIGHT.other });
  } else if (object instanceof Container) {
    for (const child of object.children) collect(child, layer, boxes);
  }
}
