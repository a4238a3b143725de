import { isLookedAt } from '../../core/attention.ts';
import { user } from '../../core/user.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { isOpenOrComing } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { List } from '../../engine/components/List.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import { Bitmap } from '../../engine/display/Bitmap.ts';
import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { photograph } from '../../engine/display/photograph.ts';
import type { Point } from '../../engine/display/space.ts';
import { now } from '../../engine/loop.ts';
import { type Gain, flyHome } from '../effects/awardFlight.ts';
import { AwardRow } from '../screen/AwardRow.ts';
import { StatePanel } from '../screen/StatePanel.ts';

const OUT = { waitMs: 90, ms: 210, reach: 240 };
/** Without a gain, a row has changed because of the tap only if it does so at once. */
const ANSWER_MS = 2000;
const CLOSE_UP = { waitMs: 170, ms: 230 };

/** Back to where a row belongs. */
interface Way extends Point {
  share: number;
}

interface Tapped {
  row: ListRow;
  item: unknown;
  /** How much the player had of what the row gives. */
  owned: readonly Amount[];
  at: number;
}

/**
 * Taking a reward is a moment: the row that was tapped gives what it held, which flies home, and slides out,
 * or wears its stamp where it stays; the others close up.
 */
export class TakenRow {
  /** By row: how far it is still seen from its place. */
  readonly #ways = new Map<ListRow, Way>();
  #tapped: Tapped | undefined;
  /** A row that had something to give was tapped since the list opened. */
  isTaking = false;

  constructor(private readonly list: List, private readonly holder: Container) {}

  /** A row that has something to give may do so with the next data. */
  tapped(row: ListRow, item: unknown): void {
    this.#tapped = isReady(row) ? { row, item, owned: ownedOf(gainsOf(row)), at: now() } : undefined;
    this.isTaking ||= this.#tapped !== undefined;
  }

  /** Puts new data into the list by `change`, and plays what became of the row that was tapped. */
  follow(before: readonly unknown[], after: readonly unknown[], change: () => void): void {
    const tapped = this.#tapped;
    const { list } = this;
    if (!tapped?.row.stage || list.rowAt(tapped.row.itemIndex) !== tapped.row || before[tapped.row.itemIndex] !== tapped.item) {
      this.#tapped = undefined;
      change();
      return;
    }
    const { itemIndex } = tapped.row;
    const [was, is] = [keysOf(before), keysOf(after)];
    const gains = gainsOf(tapped.row);
    const stood = this.#standing(was);
    const hasLeft = is[itemIndex] !== was[itemIndex];
    const picture = hasLeft ? this.#pictureOf(tapped.row) : undefined;
    const place = is.indexOf(was[itemIndex]);
    const isWaiting = place >= 0 && wouldBeReady(tapped.row, after[place], place);
    change();
    list.layoutNow();
    const row = list.rowAt(place);
    if (isWaiting) {
      // other news, such as that it was read: the answer to the tap is still on its way
      this.#tapped = row && { ...tapped, row, item: after[place] };
      picture?.drop();
      return;
    }
    this.#tapped = undefined;
    // a row may also hold what the player has taken before, or can't take yet
    const gained = gains.filter(({ id }, i) => BigNumUtils.isGreaterThan(user.bag.getCount(id), tapped.owned[i]));
    // what it gave may arrive after the news that it was taken: then the row is still known
    const isAnswer = now() - tapped.at <= ANSWER_MS && (place >= 0 || !gains.length);
    if (!gained.length && !isAnswer) {
      // a tap that told what an award is, and then another page
      picture?.drop();
      return;
    }
    // out of a row under a pop-up it would fly across the lines that are read there
    if (!isOpenOrComing('GetArticleView') && isLookedAt(list)) flyHome(gained.length ? gained : gains);
    if (hasLeft) {
      picture?.leave();
      this.#closeUp(stood, is, tapped.row);
    } else if (row) partsIn(row, StatePanel)[0].stamp();
  }

  reset(): void {
    this.#tapped = undefined;
    this.isTaking = false;
    for (const row of this.#ways.keys()) this.#settle(row);
  }

  /** Where the rows in view are seen, by their keys. */
  #standing(keys: readonly unknown[]) {
    return new Map((this.list.children as ListRow[]).map((row) => [keys[row.itemIndex], this.#seenAt(row)]));
  }

  #seenAt(row: ListRow): Point {
    const { x, y, share } = this.#ways.get(row) ?? { x: 0, y: 0, share: 0 };
    return { x: row.x + x * share - this.list.scrollH, y: row.y + y * share - this.list.scrollV };
  }

  /** The row itself already shows what comes next. */
  #pictureOf(row: ListRow) {
    const place = this.#seenAt(row);
    this.#settle(row);
    const texture = photograph(row);
    if (!texture) return undefined;
    const picture = Object.assign(new Bitmap(texture), { ...place, touchEnabled: false });
    const drop = () => {
      picture.removeSelf();
      texture.destroy();
    };
    const leave = () => {
      this.holder.addChild(picture);
      tween(picture).wait(OUT.waitMs).to({ x: picture.x + OUT.reach, alpha: 0 }, OUT.ms, ease.sineIn).call(drop);
    };
    return { drop, leave };
  }

  /** Each row moves from where it was seen; those that come into view follow the one before them. */
  #closeUp(stood: ReadonlyMap<unknown, Point>, keys: readonly unknown[], taken: ListRow) {
    let way = { x: 0, y: taken.height };
    for (const row of (this.list.children as ListRow[]).toSorted((a, b) => a.itemIndex - b.itemIndex)) {
      this.#settle(row);
      const from = stood.get(keys[row.itemIndex]);
      const to = this.#seenAt(row);
      if (from) way = { x: from.x - to.x, y: from.y - to.y };
      if (!from || way.x || way.y) this.#move(row, { ...way, share: 1 }, !from);
    }
  }

  #move(row: ListRow, way: Way, isNew: boolean) {
    const show = ({ x, y, share }: Way) => {
      row.shift(x * share, y * share);
      if (isNew) row.alpha = 1 - share;
    };
    show(way);
    this.#ways.set(row, way);
    tween(way, { onStep: show }).wait(CLOSE_UP.waitMs).to({ share: 0 }, CLOSE_UP.ms, ease.cubicOut).call(() => this.#settle(row));
  }

  #settle(row: ListRow) {
    const way = this.#ways.get(row);
    if (!way) return;
    stopTweens(way);
    this.#ways.delete(row);
    row.shift(0, 0);
    row.alpha = 1;
  }
}

/** Data are often made anew: what has neither an id nor a title is the same only if it is the same object. */
export function keysOf(items: readonly unknown[]): unknown[] {
  const seen = new Map<unknown, number>();
  return items.map((item) => {
    const { id, title } = (item ?? {}) as { id?: unknown; title?: unknown };
    const key = id ?? title ?? item;
    const count = seen.get(key) ?? 0;
    seen.set(key, count + 1);
    return count ? `${String(key)} ${count}` : key;
  });
}

const isReady = (row: ListRow) => partsIn(row, StatePanel)[0]?.isReady ?? false;

/** It may have gone out of view: the row that was tapped tells by its look, before the list gives it its next item. */
function wouldBeReady(row: ListRow, item: unknown, itemIndex: number): boolean {
  Object.assign(row, { itemIndex, data: item });
  return isReady(row);
}

const ownedOf = (gains: readonly Gain[]) => gains.map(({ id }) => user.bag.getCount(id));

const gainsOf = (row: ListRow): Gain[] => partsIn(row, AwardRow).flatMap((awards) => awards.gains);

function partsIn<T extends DisplayObject>(within: DisplayObject, type: new () => T): T[] {
  if (within instanceof type) return [within, ...below(within, type)];
  return below(within, type);
}

function below<T extends DisplayObject>(within: DisplayObject, type: new () => T): T[] {
  return within instanceof Container ? within.children.flatMap((part) => partsIn(part, type)) : [];
}
