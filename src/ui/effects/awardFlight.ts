import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { viewOf } from '../../core/views.ts';
import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { Point } from '../../engine/display/space.ts';
import { hitTest } from '../../engine/display/hits.ts';
import { random } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { BaseUiLayer } from '../../framework/views/BaseUiLayer.ts';
import { Money } from '../screen/Money.ts';
import { Purse } from './Purse.ts';

/** A gain, and where it is seen. */
export interface Gain {
  id: number;
  picture: string;
  from: Point;
}

/** Of an item's picture. */
const MIDDLE = 50;
/** Money comes in several pieces, a thing in one. */
const PIECES: Readonly<Record<number, number>> = { [ItemId.gold]: 8, [ItemId.diamond]: 5 };
const SCATTER = { reach: 74, ms: 170, from: 0.3, money: 0.62, thing: 0.9 };
const FLIGHT = { ms: 430, apartMs: 34, scale: 0.34 };
/** How dark a shade may be. */
const SEEN_THROUGH = 0.7;
/** How long a purse waits for the first piece, and stays after the last one. */
const PURSE_MS = { before: 2000, after: 420 };
const BUMP = { scale: 1.16, upMs: 60, backMs: 150 };
const TWINKLE: ParticleLook = {
  picture: 'kit_img_glint_png', width: 46, height: 46, colours: [0xfff6d8, 0xffd45f], ms: [180, 340], speed: [60, 260], angle: [0, 360], growth: 0.3, glows: true,
};

/** What was gained flies to where the player sees what they have of it, which takes it with a bump. Taps go through. */
export function flyHome(gains: readonly Gain[]): void {
  if (!gains.length) return;
  const stage = App.StageUtils.getStage();
  const homes = gains.map(({ id }) => homeOf(id) ?? Purse.of(id));
  const sparks = stage.addChild(new Emitter());
  let flying = 0;
  const arrive = (piece: DisplayObject, id: number, home: DisplayObject, { x, y }: Point) => {
    ComponentPool.release(piece);
    sparks.emit(TWINKLE, 3, x, y);
    stopTweens(home);
    // who has closed the window meanwhile sees the counter itself
    if (home instanceof Purse) home.stay(homeOf(id) ? 0 : PURSE_MS.after);
    tween(home).to({ scaleX: BUMP.scale, scaleY: BUMP.scale }, BUMP.upMs, ease.quadOut).to({ scaleX: 1, scaleY: 1 }, BUMP.backMs, ease.backOut);
    if (--flying) return;
    tween(sparks).wait(TWINKLE.ms[1]).call(() => sparks.removeSelf());
  };
  gains.forEach(({ id, picture, from }, place) => {
    const home = homes[place];
    const to = home.toStage(home.width / 2, home.height / 2);
    const pieces = PIECES[id] ?? 1;
    if (home instanceof Purse) home.stay(PURSE_MS.before);
    flying += pieces;
    for (let i = 0; i < pieces; i++) {
      const wait = (place * 2 + i) * FLIGHT.apartMs;
      const piece = stage.addChild(ComponentPool.getImage(picture));
      fly(piece, from, to, pieces > 1 ? i / pieces : undefined, wait).call(() => arrive(piece, id, home, to));
    }
  });
}

/** One piece leaps out, by a part of the circle if it is one of many, waits for its turn and goes. */
function fly(piece: DisplayObject, from: Point, to: Point, part: number | undefined, wait: number) {
  const angle = ((part ?? 0) + random() / 6) * Math.PI * 2;
  const reach = part === undefined ? 0 : SCATTER.reach * (0.6 + random() * 0.6);
  const scale = part === undefined ? SCATTER.thing : SCATTER.money;
  Object.assign(piece, { ...from, anchorOffsetX: MIDDLE, anchorOffsetY: MIDDLE, scaleX: SCATTER.from, scaleY: SCATTER.from, touchEnabled: false });
  // across evenly, along in a rush: that bends the way
  tween(piece).to({ x: from.x + Math.cos(angle) * reach }, SCATTER.ms, ease.backOut).wait(wait).to({ x: to.x }, FLIGHT.ms, ease.sineOut);
  return tween(piece).to({ y: from.y + Math.sin(angle) * reach, scaleX: scale, scaleY: scale }, SCATTER.ms, ease.backOut).wait(wait)
    .to({ y: to.y, scaleX: FLIGHT.scale, scaleY: FLIGHT.scale }, FLIGHT.ms, ease.sineIn);
}

/** The counter on the page in front, or in the bars; things go into the bag. Nothing when none of them can be seen. */
function homeOf(id: number): DisplayObject | undefined {
  const [top, status] = [viewOf('HomeTopView'), viewOf('StatusBar')];
  const known: Readonly<Record<number, readonly (DisplayObject | undefined)[]>> = {
    [ItemId.gold]: [status?.imgGold, top?.grpGold], [ItemId.diamond]: [status?.imgDiamond, top?.grpDiamond],
  };
  const counters = [...Money.shown].reverse().filter((money) => money.id === id && !(money.parent instanceof Purse));
  return [...counters, ...(known[id] ?? [viewOf('BottomNavigateView')?.btnDepot.norBtn])].find((home) => home && isSeen(home));
}

/** No higher view lies over it. Through a shade it can still be read. */
export function isSeen(part: DisplayObject): boolean {
  const { stage } = part;
  if (!stage) return false;
  const { x, y } = part.toStage(part.width / 2, part.height / 2);
  const hit = hitTest(stage, x, y);
  if (depthOf(hit) <= depthOf(part)) return true;
  const layer = hit?.parent;
  const shade = layer instanceof BaseUiLayer ? layer.shadowRect : undefined;
  if (!shade || shade !== hit || shade.fillAlpha > SEEN_THROUGH) return false;
  shade.touchEnabled = false;
  const isSeenBelow = isSeen(part);
  shade.touchEnabled = true;
  return isSeenBelow;
}

/** The higher the later: of the layer, then of the view in it. */
function depthOf(part: DisplayObject | undefined): number {
  const layer = part?.parent;
  if (!layer) return 0;
  return layer instanceof BaseUiLayer ? layer.parent!.getChildIndex(layer) + layer.getChildIndex(part) / layer.numChildren : depthOf(layer);
}
