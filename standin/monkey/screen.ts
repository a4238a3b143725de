import sharp from 'sharp';
import { Group } from '../../src/engine/components/Group.ts';
import { Rect } from '../../src/engine/components/Rect.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { own } from '../../src/engine/display/own.ts';
import type { Point } from '../../src/engine/display/space.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { shownTexture, TextureView } from '../../src/engine/display/TextureView.ts';
import { pictureFiles } from '../../src/engine/testing.ts';
import { FontLabel } from '../../src/engine/text/FontLabel.ts';
import { Label } from '../../src/engine/text/Label.ts';

// What a player sees, worked out without drawing it: where each picture and each letter stands on the stage, and
// what lies over it. All boxes and points are the stage's.

export interface Box { left: number; top: number; right: number; bottom: number }

/** Something that is drawn itself. */
export interface Leaf {
  object: DisplayObject;
  box: Box;
  /** What masks and lists leave for it. */
  room: Box;
  /** Whether lists can bring the rest of it into sight. */
  scrolls: { across: boolean; down: boolean };
  alpha: number;
  /** Its place in the order of drawing. */
  order: number;
}

/** `letters` has two points of each: one in its upper and one in its lower half. */
export interface Line { ink: Box; letters: Point[] }
export interface Text extends Leaf {
  /** Of its letters, as they are drawn: the box is that of their ink. */
  size: number;
  lines: Line[];
}

export const common = (a: Box, b: Box): Box => ({
  left: Math.max(a.left, b.left), top: Math.max(a.top, b.top), right: Math.min(a.right, b.right), bottom: Math.min(a.bottom, b.bottom),
});
const around = (a: Box, b: Box): Box => ({
  left: Math.min(a.left, b.left), top: Math.min(a.top, b.top), right: Math.max(a.right, b.right), bottom: Math.max(a.bottom, b.bottom),
});
export const holds = ({ left, top, right, bottom }: Box, { x, y }: Point) => x >= left && x < right && y >= top && y < bottom;

export function boxOf(object: DisplayObject, left = 0, top = 0, right = object.width, bottom = object.height): Box {
  const [a, b] = [object.toStage(left, top), object.toStage(right, bottom)];
  return { left: Math.min(a.x, b.x), top: Math.min(a.y, b.y), right: Math.max(a.x, b.x), bottom: Math.max(a.y, b.y) };
}

/** All that is drawn on the stage, the lowest first. What stands askew is a stamp, or falls down: nothing to measure. */
export function drawn(): Leaf[] {
  const found: Leaf[] = [];
  const look = (object: DisplayObject, above: Pick<Leaf, 'room' | 'scrolls' | 'alpha'>) => {
    const { mask, cuts, clipped, arranger, children } = object[own];
    const alpha = above.alpha * object.alpha;
    if (!object.visible || !alpha || cuts.length || object.rotation % 180) return;
    let { room, scrolls } = above;
    if (mask) room = common(room, boxOf(mask));
    if (clipped) {
      room = common(room, boxOf(object));
      if (object instanceof Group) {
        scrolls = { across: scrolls.across || object.contentWidth > object.width + 1, down: scrolls.down || object.contentHeight > object.height + 1 };
      }
    }
    if (!arranger) found.push({ object, box: boxOf(object), room, scrolls, alpha, order: found.length });
    for (const child of children) look(child, { room, scrolls, alpha });
  };
  look(stage, { room: boxOf(stage), scrolls: { across: false, down: false }, alpha: 1 });
  return found;
}

const SHARES = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };
const CHINESE = /[\u3000-\uffff]/;
/** Where the letters of a line have their ink, in its height. */
const INK = { chinese: { from: 0.04, to: 0.95 }, latin: { from: 0.15, to: 0.9 } };
/** How wide most letters are that aren't Chinese, in their size. */
const NARROW = 0.6;
const HALVES = [0.2, 0.8];

/** The leaf's letters; nothing if it has none. */
export function textOf(leaf: Leaf): Text | undefined {
  const { object, box } = leaf;
  if (object instanceof FontLabel && object.text.trim() && object.width) {
    return { ...leaf, size: box.bottom - box.top, lines: [lineOf(object.text, box)] };
  }
  if (!(object instanceof Label) || !object.text.trim()) return undefined;
  const { lines, lineSpacing, textAlign, verticalAlign, width, height } = object;
  const textHeight = lines.reduce((sum, line) => sum + line.height + lineSpacing, -lineSpacing);
  let top = (height - textHeight) * SHARES[verticalAlign];
  const written: Line[] = [];
  for (const line of lines) {
    const text = line.elements.map((one) => one.text).join('');
    const left = (width - line.width) * SHARES[textAlign];
    const ink = INK[CHINESE.test(text) ? 'chinese' : 'latin'];
    const box = boxOf(object, left, top + ink.from * line.height, left + line.width, top + ink.to * line.height);
    if (text.trim()) written.push(lineOf(text, box));
    top += line.height + lineSpacing;
  }
  const scale = object.toStage(0, 1).y - object.toStage(0, 0).y;
  const sizes = lines.flatMap(({ elements }) => elements.map(({ style }) => style?.size ?? object.size));
  return { ...leaf, box: written.map(({ ink }) => ink).reduce(around), size: scale * Math.max(...sizes), lines: written };
}

/** Blanks at both ends leave no ink. */
function lineOf(text: string, { left, top, right, bottom }: Box): Line {
  const widths = [...text].map((letter) => (CHINESE.test(letter) ? 1 : NARROW));
  const unit = (right - left) / widths.reduce((sum, width) => sum + width, 0);
  let x = left;
  const places = [...text].map((letter, i) => ({ letter, from: x, to: (x += widths[i] * unit) })).filter(({ letter }) => letter.trim());
  return {
    ink: { left: places[0].from, top, right: places.at(-1)!.to, bottom },
    letters: HALVES.flatMap((half) => places.map(({ from, to }) => ({ x: (from + to) / 2, y: top + half * (bottom - top) }))),
  };
}

/** How much each pixel of a picture hides. */
const opacities = new WeakMap<object, Uint8Array>();

/** Has to come before `hides`. */
export async function readPicture({ object }: Leaf) {
  const source = object instanceof TextureView && object[shownTexture]?.pixi.source;
  const file = source && pictureFiles.get(source);
  if (!file || opacities.has(source)) return;
  const { width, height } = source;
  opacities.set(source, await sharp(file).resize({ width, height, fit: 'fill' }).ensureAlpha().extractChannel(3).raw().toBuffer());
}

/** How much of what lies below is hidden there, from 0 to 1. */
export function hides({ object, box, room, alpha }: Leaf, at: Point): number {
  if (!holds(box, at) || !holds(room, at)) return 0;
  if (object instanceof Rect) return object.fillAlpha * alpha;
  const texture = object instanceof TextureView && object.blendMode !== 'add' && object[shownTexture];
  const opacity = texture && opacities.get(texture.pixi.source);
  if (!opacity) return 0;
  const { source, frame } = texture.pixi;
  const { scale9Grid: grid, fill, width, height } = object;
  const { x, y } = object.fromStage(at.x, at.y);
  const along = (place: number, length: number, whole: number, start = 0, middle = whole) => {
    if (fill === 'clip') return place;
    const end = whole - start - middle;
    if (place < start) return place;
    return place > length - end ? place - length + whole : start + ((place - start) * middle) / (length - start - end);
  };
  const column = Math.floor(along(x, width, texture.width, grid?.x, grid?.width));
  const row = Math.floor(along(y, height, texture.height, grid?.y, grid?.height));
  return column < texture.width && row < texture.height ? (opacity[(frame.y + row) * source.width + frame.x + column] / 255) * alpha : 0;
}
