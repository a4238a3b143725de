import { viewOf } from '../../core/views.ts';
import { Armature } from '../../engine/animation/Armature.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { Point } from '../../engine/display/space.ts';
import { type Way, wayToStage } from '../../engine/display/wayToStage.ts';
import { isCutOff } from '../../engine/display/hits.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { FontLabel } from '../../engine/text/FontLabel.ts';
import { Label } from '../../engine/text/Label.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { boxOf, showsWords } from '../../ui/items/freeBand.ts';
import { Money } from '../../ui/screen/Money.ts';
import { Scene } from '../../ui/screen/Scene.ts';
import { Layer } from '../../ui/views/Layer.ts';

// Where words can lie on a screen that the player is to look at: over as little as possible of what is read, tapped
// or admired there. All boxes are the stage's.

export interface Box { left: number; top: number; right: number; bottom: number }

/** `touched`: how bad it is to cover a little of it; `hidden`: what is added for the whole; `beside`: how much worse it is beside the target. */
export interface Part { box: Box; touched: number; hidden: number; beside?: number; isPicture?: boolean }

/** Half a text can't be read; a figure may lose its feet, but not its head. Words go again: a picture can wait for that. */
const WORTH = {
  text: { touched: 2, hidden: 2, beside: 2 }, button: { touched: 1, hidden: 2 }, picture: { touched: 0, hidden: 3, isPicture: true },
  main: { touched: 0.5, hidden: 4, isPicture: true }, head: { touched: 1.5, hidden: 5, isPicture: true },
};
/** Texts, also those that are pictures. */
export const isRead = ({ touched }: Part): boolean => touched === WORTH.text.touched;
/** What is larger is a background, what is smaller an ornament; from `main` on it is what the page is about: shares of the stage. */
const PICTURE = { least: 0.004, main: 0.06, most: 0.25 };
/** Of a figure's height. */
const HEAD = 0.5;
/** Where what it shows stands in a scene, and a hero in his picture: shares of width and height. */
const SCENE = { left: 0.2, top: 0.11, right: 0.8, bottom: 0.6 };
const FIGURE = { left: 0.2, top: 0.1, right: 0.8, bottom: 1 };
/** What hangs from the upper edge is no larger on a tall phone: more of its floor shows. */
const SCENE_HEIGHT = 1280;
/** What covers less of the stage is no page. */
const PAGE = 0.8;
/** From here on a shade hides what lies below it. */
const DARK = 0.5;
const SHARES = { left: 0, center: 0.5, right: 1 };
const STEP = 12;
/** So far away words may go for each text that they would cover. */
const WAY = 250;
const BESIDE = 100;

const areaOf = ({ left, top, right, bottom }: Box) => Math.max(0, right - left) * Math.max(0, bottom - top);
const common = (a: Box, b: Box): Box => ({
  left: Math.max(a.left, b.left), top: Math.max(a.top, b.top), right: Math.min(a.right, b.right), bottom: Math.min(a.bottom, b.bottom),
});

/** What of an object is looked at, if anything. */
function partsOf(object: DisplayObject, way: Way, screen: Box): Part[] {
  const part = partOf(object, way, screen);
  if (!part) return [];
  const { box } = part;
  const isFigure = object instanceof Armature || object instanceof HeroFigure;
  return isFigure ? [part, { box: { ...box, bottom: box.top + (box.bottom - box.top) * HEAD }, ...WORTH.head }] : [part];
}

function partOf(object: DisplayObject, way: Way, screen: Box): Part | undefined {
  if (object instanceof Label) {
    if (!object.text.trim()) return undefined;
    const width = Math.max(...object.lines.map((line) => line.width));
    return { box: boxOf(object, way, (object.width - width) * SHARES[object.textAlign], 0, width), ...WORTH.text };
  }
  if (object instanceof Money) return { box: boxOf(object, way), ...WORTH.text };
  if (object instanceof FontLabel) return object.text.trim() ? { box: boxOf(object, way), ...WORTH.text } : undefined;
  if (object instanceof Armature) {
    const { x, y, width, height } = object.boxWithout();
    return { box: boxOf(object, way, x, y, width, height), ...WORTH.picture };
  }
  // most of what makes up a screen only holds or frames the rest
  const isButton = object.has(TOUCH_TAP);
  const isThing = isButton || object instanceof UiImage || object instanceof Scene || object instanceof HeroFigure;
  if (!isThing) return undefined;
  const { width } = object;
  const isHung = object instanceof Scene && object.sky !== undefined;
  const height = isHung ? Math.min(object.height, SCENE_HEIGHT) : object.height;
  const within = ({ left, top, right, bottom }: Box) => boxOf(object, way, width * left, height * top, width * (right - left), height * (bottom - top));
  if (object instanceof Scene) return object.source ? { box: within(SCENE), ...WORTH.main } : undefined;
  if (object instanceof HeroFigure) return { box: within({ ...FIGURE, top: Math.max(FIGURE.top, object.emptyAbove) }), ...WORTH.picture };
  const box = boxOf(object, way);
  if (showsWords(object)) return { box, ...WORTH.text };
  const share = areaOf(box) / areaOf(screen);
  if (share > PICTURE.most) return undefined;
  if (isButton) return { box, ...WORTH.button };
  // what reaches from edge to edge is a veil or a floor
  const isStrip = box.left <= screen.left && box.right >= screen.right;
  const isPicture = object instanceof UiImage && !isStrip && !object.scale9Grid && object.blendMode === 'normal' && share > PICTURE.least;
  return isPicture ? { box, ...(share < PICTURE.main ? WORTH.picture : WORTH.main) } : undefined;
}

const isGround = (object: DisplayObject) => object instanceof Rect ? object.fillAlpha >= DARK : object instanceof UiImage && object.blendMode === 'normal';

/** All that is looked at on the stage, but for what only passes by, and what is left out. */
export function partsSeen(stage: Container, without: readonly (DisplayObject | undefined)[]): Part[] {
  const leftOut = new Set([...without, viewOf('AvatarScoreView'), viewOf('AirdropView'), LayerMgr.getLayer(Layer.UI_Tips)]);
  let parts: Part[] = [];
  const screen = boxOf(stage, wayToStage(stage));
  const whole = areaOf(screen);
  const look = (object: DisplayObject, above?: Way) => {
    if (!object.visible || object.alpha < DARK || leftOut.has(object)) return;
    const way = wayToStage(object, above);
    // a page, or its shade, hides what lies below; some end above the bar
    const ground = isGround(object) && common(boxOf(object, way), screen);
    if (ground && areaOf(ground) >= whole * PAGE) parts = parts.filter(({ box }) => areaOf(common(box, ground)) < areaOf(common(box, screen)) * 0.98);
    if ('children' in object) for (const child of (object as Container).children) look(child, way);
    // who stands in a scene is what it shows
    if (object instanceof HeroFigure) parts = parts.filter(({ hidden }) => hidden !== WORTH.main.hidden);
    const seen = partsOf(object, way, screen).filter(({ box }) => areaOf(common(box, screen)) > 0);
    if (seen.length && !isCutOff(object)) parts.push(...seen);
  };
  look(stage);
  return parts;
}

/** Between two boxes. */
const distance = (a: Box, b: Box) => Math.hypot(
  Math.max(0, a.left - b.right, b.left - a.right), Math.max(0, a.top - b.bottom, b.top - a.bottom),
);

/** How much is lost when a box covers it. What is read beside the target belongs to it: who the opponent is, what a level costs. */
export function lossOf(parts: readonly Part[], place: Box, about?: Box): number {
  let loss = 0;
  // a land is made of many pictures that lie over each other
  let ofPictures = 0;
  for (const { box, touched, hidden, beside = 1, isPicture } of parts) {
    const share = areaOf(common(box, place)) / areaOf(box);
    if (share <= 0) continue;
    const one = (touched + hidden * share) * (about && distance(box, about) < BESIDE ? beside : 1);
    if (isPicture) ofPictures = Math.max(ofPictures, one);
    else loss += one;
  }
  return loss + ofPictures;
}

interface Wish {
  size: { width: number; height: number };
  /** Within which it has to lie. */
  room: Box;
  /** What the words are about: they stay near to it, and never cover it. */
  about: Box;
  /** Taken as long as hardly another place is better, the first one most of all. */
  wished: readonly (Point | undefined)[];
}

/** The upper left corner of the best place. */
export function freePlace(parts: readonly Part[], { size: { width, height }, room, about, wished }: Wish): Point {
  const most = { x: Math.max(room.left, room.right - width), y: Math.max(room.top, room.bottom - height) };
  const middle = (about.left + about.right - width) / 2;
  const across = [Math.max(room.left, Math.min(middle, most.x)), most.x];
  for (let x = room.left; x < most.x; x += 2 * STEP) across.push(x);
  across.sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle));
  const places: Point[] = [];
  for (let y = room.top; y <= most.y; y += STEP) for (const x of across) places.push({ x, y });
  let best = { place: places[0], cost: Infinity };
  const weigh = (place: Point, bonus: number) => {
    const box = { left: place.x, top: place.y, right: place.x + width, bottom: place.y + height };
    if (areaOf(common(box, about)) > 0) return;
    const away = distance(box, about) / WAY - bonus;
    // most places are too far away to be better, whatever they hide
    if (away >= best.cost) return;
    const cost = away + lossOf(parts, box, about);
    if (cost < best.cost) best = { place, cost };
  };
  const isWithin = ({ x, y }: Point) => x >= room.left && x <= most.x && y >= room.top && y <= most.y;
  wished.forEach((place, index) => place && isWithin(place) && weigh(place, 0.6 / (index + 1)));
  for (const place of places) weigh(place, 0);
  return best.place;
}
