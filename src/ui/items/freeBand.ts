import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isCutOff } from '../../engine/display/hits.ts';
import { type Way, wayToStage } from '../../engine/display/wayToStage.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Label } from '../../engine/text/Label.ts';
import { FallingThings } from '../events/FallingThings.ts';

/** What is read or tapped. */
export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
  /** How bad it is to cover it. */
  weight: number;
}

interface Band {
  /** Its middle, and how far to the side it may lie. */
  x: number;
  reach?: number;
  width: number;
  height: number;
  /** Between these heights. */
  from: number;
  to: number;
}

export interface Place {
  x: number;
  top: number;
  /** So much there is read or tapped, in square pixels. */
  covers: number;
}

/** A cut word can't be read, a picture still be known. A figure isn't read at all, but its face is better seen. */
export const WEIGHT = { words: 4, other: 1, figure: 0.1 };
/** Pictures of words, such as the name of an event or how a fight has ended. */
const WORDS = /^ev_name_|^jjc_img_own_|_fonts_|_img_(zds[lb]|zdjs|[lh]dsl)_/;
const showsWords = (object: DisplayObject): boolean => object instanceof UiImage && WORDS.test(String(object.source));

/** What covers no more than this is as good as free. */
const LITTLE = 600;
/** A button of more square pixels is a ground, and a picture is one, or a figure: what lies on it counts. */
const GROUND = { button: 60_000, picture: 30_000 };
/** A wider picture is a scene. */
const WIDEST_FIGURE = 500;
const SIDEWAYS = 20;

/** All that is read or tapped in some windows, in the pixels of a layer. It looks at each of their parts: once is enough for several bands. */
export function boxesIn(windows: readonly DisplayObject[], layer: DisplayObject): Box[] {
  const boxes: Box[] = [];
  const toLayer = wayToStage(layer).invert();
  for (const window of windows) collect(window, wayToStage(window).prepend(toLayer), boxes);
  return boxes;
}

/** An object, or a part of it, where its way leads. */
export function boxOf(object: DisplayObject, way: Way, x = 0, y = 0, width = object.width, height = object.height) {
  const [a, b] = [way.apply({ x, y }), way.apply({ x: x + width, y: y + height })];
  return { left: Math.min(a.x, b.x), top: Math.min(a.y, b.y), right: Math.max(a.x, b.x), bottom: Math.max(a.y, b.y) };
}

/**
 * Where a band covers nothing that is read or tapped: as high up as it can lie between two heights, or where it covers least.
 * One that has a place keeps it unless another one is much better. All in the pixels of the layer that the band lies in.
 */
export function freeBand(boxes: readonly Box[], band: Band, now?: Omit<Place, 'covers'>): Place {
  const { x: middle, reach = 0, width, height, from, to } = band;
  const side = width / 2 + reach;
  const inReach = boxes.filter((box) => box.right > middle - side && box.left < middle + side && box.bottom > from && box.top < to);
  const placeAt = (x: number, top: number): Place => ({
    x, top, covers: inReach.reduce((sum, box) => {
      const across = Math.min(box.right, x + width / 2) - Math.max(box.left, x - width / 2);
      const down = Math.min(box.bottom, top + height) - Math.max(box.top, top);
      return sum + Math.max(0, across) * Math.max(0, down) * box.weight;
    }, 0),
  });
  let best = placeAt(middle, from);
  const tops = [from, ...inReach.map(({ bottom }) => bottom).filter((top) => top + height <= to).toSorted((a, b) => a - b)];
  for (const top of tops) {
    for (let aside = 0; aside <= reach && best.covers; aside += SIDEWAYS) {
      for (const x of [middle - aside, middle + aside]) {
        const place = placeAt(x, top);
        if (place.covers < best.covers) best = place;
      }
    }
  }
  const kept = now && now.top >= from ? placeAt(now.x, now.top) : undefined;
  return kept && kept.covers <= best.covers * 2 + LITTLE ? kept : best;
}

function collect(object: DisplayObject, way: Way, boxes: Box[]) {
  // petals that drift by would push words about
  if (!object.visible || !object.alpha || object instanceof FallingThings) return;
  const { width, height } = object;
  const isButton = object.has(TOUCH_TAP);
  const isPicture = object instanceof UiImage;
  const isWords = object instanceof Label || showsWords(object);
  const isThing = object instanceof Label ? object.text !== '' : isPicture || isButton;
  const size = width * height;
  const isGround = !isWords && size >= (isButton ? GROUND.button : GROUND.picture);
  const isFigure = isGround && isPicture && !isButton && !object.scale9Grid && width < WIDEST_FIGURE;
  if (isThing && size && (!isGround || isFigure) && !isCutOff(object)) {
    const weight = isWords ? WEIGHT.words : isFigure ? WEIGHT.figure : WEIGHT.other;
    boxes.push({ ...boxOf(object, way), weight });
  } else if (object instanceof Container) {
    for (const child of object.children) collect(child, wayToStage(child, way), boxes);
  }
}
