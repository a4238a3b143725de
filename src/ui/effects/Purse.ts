import { ease, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { App } from '../../framework/App.ts';
import { Money } from '../screen/Money.ts';
import { besideMiddle } from '../screen/standInMiddle.ts';

const MONEY: ReadonlySet<number> = new Set([ItemId.gold, ItemId.diamond]);
const BAG = { source: 'good_crate_png', width: 64, height: 64 };
/** Where pages show money, beside their cross. Very tall phones have it further down. */
const HEAD = { top: 16, right: 96 };
/** To the money of a page: tabs are below it. */
const GAP = 4;
const PLACE = { height: 64, touchEnabled: false, touchChildren: false };
const MOVE = { hiddenAt: -70, inMs: 140, stayMs: 420, outMs: 160 };

/** Takes what the player gains while no counter can be seen: it comes down from the upper edge, and goes when it has all. */
export class Purse extends Group {
  readonly #places = new Map<number, DisplayObject>();

  constructor() {
    super();
    const money = [...Money.shown].at(-1)?.parent;
    const right = money ? App.StageUtils.getWidth() - money.toStage(0, 0).x + GAP : HEAD.right + besideMiddle();
    Object.assign(this, PLACE, { right, layout: new HorizontalLayout({ gap: 12, alignV: 'middle' }) });
  }

  /** Its counter of a kind of money, or the bag. */
  placeOf(id: number): DisplayObject {
    const key = MONEY.has(id) ? id : 0;
    const place = this.#places.get(key) ?? this.addChild(key ? new Money(key) : Object.assign(new UiImage(), BAG));
    if (!this.#places.size) tween<Purse>(this).set({ top: MOVE.hiddenAt }).to({ top: HEAD.top + App.StageUtils.above }, MOVE.inMs, ease.quadOut);
    this.#places.set(key, place);
    return place;
  }

  leave(): void {
    tween<Purse>(this).wait(MOVE.stayMs).to({ top: MOVE.hiddenAt }, MOVE.outMs, ease.sineIn).call(() => this.removeSelf());
  }
}
