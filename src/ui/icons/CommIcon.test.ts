/*
 * Checks what a `CommIcon` shows and how it behaves when it is drawn again, lent to a row or taken
 * from the pool. `iconOf` puts an icon for `ITEM` on the real stage, since entering the stage is
 * what refits levels and brings parts back. The tests then read the icon's parts directly or tap
 * its frame. The pool is shared by the whole module, so icons released in one test can turn up in
 * a later one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { type ItemRow, ItemType } from '../../core/items/Item.ts';
import { commands } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, tap } from '../../engine/testing.ts';
import { CommIcon } from './CommIcon.ts';
import { CommIconContainer } from './CommIconContainer.ts';
import type { CommIconData } from './CommIconData.ts';
import { ItemIconView } from './ItemIconView.ts';

/**
 * Eight wide letters are more than the six that fit at full size, so the name shrinks to 120 / 8 =
 * 15.
 */
const ITEM: ItemRow = { id: 9, name: '一二三四五六七八', icon: '', quality: 3 };

function iconOf(data: CommIconData = {}, item: Partial<ItemRow> = {}) {
  // `data` is spread last, so an `itemData` in it would replace the mixed one.
  return stage.addChild(CommIcon.create({ itemData: { ...ITEM, ...item }, ...data }));
}

beforeEach(() => login());

test('counts read as their item wants it', () => {
  const count = (data: CommIconData, item?: Partial<ItemRow>) => {
    const { labCount } = iconOf(data, item);
    // A hidden label may still hold a text, so visibility decides.
    return labCount!.visible ? labCount!.text : undefined;
  };
  expect(count({ count: '0' })).toBe(undefined);
  expect(count({ count: 0, showCount: true })).toBe('0');
  expect(count({})).toBe(undefined);
  // Two items of 30 each make 60.
  expect(count({ count: 2 }, { effecttype: 6, param: '30' })).toBe('60分');
  expect(count({ count: 3 }, { effecttype: 7 })).toBe(String(3 * Number(user.levels.chapter.basecoin)));
  // `countStr` is written after the count is drawn and so replaces it.
  expect(count({ count: '12345', extra: { countStr: '自选' } })).toBe('自选');
  // gold is told from a count
  const hasCoin = (data: CommIconData, effecttype: number) => iconOf(data, { effecttype }).imgWorth?.visible ?? false;
  expect([hasCoin({ count: 3 }, 7), hasCoin({}, 7), hasCoin({ count: 3 }, 6)]).toEqual([true, false, false]);
  // a long amount would cover a coin beside it
  const height = (count: number) => iconOf({ count }, { effecttype: 7, param: '1' }).imgWorth!.y;
  // Both amounts are gold, but the long text sends the coin to its higher place, where y is
  // smaller.
  expect(height(123457)).toBeLessThan(height(1));
});

test('on small icons, where letters are larger, high levels leave room for stars; alone and in a row', () => {
  // 0.7 lies below the 0.9 from which an icon has room for the whole level beside stars.
  const small = stage.addChild(Object.assign(new CommIconContainer(), { scaleX: 0.7, scaleY: 0.7 }));
  const levels = (extra: CommIconData['extra']) => {
    const icon = iconOf({ extra });
    // The level is read three times: alone at full scale, as a child of the small container, and
    // after its parts were combined in the row.
    const seen = [icon.labLv!.text];
    small.addChild(icon);
    seen.push(icon.labLv!.text);
    icon.removeSelf();
    small.push(icon).combineDrawCall();
    return [...seen, icon.labLv!.text];
  };
  expect(levels({ lv: 176, star: 10 })).toEqual(['Lv.176', '176', '176']);
  // A break without stars doesn't shorten the level.
  expect(levels({ lv: 176, break: 3 })).toEqual(['Lv.176', 'Lv.176', 'Lv.176']);
});

test('parts lie over each other alike, alone and back from a row', () => {
  // Category 3 brings out the fragment mark, and the other data the remaining parts, so that each
  // part in `order` exists.
  const icon = iconOf({ isBottom: true, count: 5, extra: { lv: 12, star: 3 } }, { category: 3 });
  const order = () => {
    const { frame, icon: picture, fragmentIcon, imgLvFrame, labLv, labCount, labStar } = icon;
    return [frame, picture, fragmentIcon, imgLvFrame, labLv, labCount, labStar].map((part) => icon.getChildIndex(part!));
  };
  // The first place is compared with -1, so a negative index fails as well as a wrong order.
  const isRising = (places: number[]) => places.every((place, i) => place > (places[i - 1] ?? -1));
  expect(isRising(order())).toBe(true);
  const row = stage.addChild(new CommIconContainer()).push(icon);
  icon.removeSelf();
  row.combineDrawCall();
  expect(icon.numChildren).toBe(0);
  // Entering the stage again makes the icon lay each borrowed part back at its own depth.
  stage.addChild(icon);
  expect(isRising(order())).toBe(true);
});

test('an icon that stood in a row stands in its own place when it is used again', () => {
  const row = stage.addChild(new CommIconContainer());
  row.push([CommIcon.create({ itemData: ITEM }), CommIcon.create({ itemData: ITEM })]).combineDrawCall();
  row.clear();
  // Two icons are needed: the first of a row could stand at 0 anyway and hide an offset that was
  // left over.
  const places = [iconOf(), iconOf()].map(({ frame, icon, labCount }) => [frame!.x, icon!.x, labCount!.x]);
  expect(places).toEqual([[0, 5, 1], [0, 5, 1]]);
});

test("a potential's mark makes room for a dot, and takes its place again", () => {
  const extra = { potentialImg: 'zr_img_xxx_png' };
  const icon = iconOf({ red: true, extra });
  const gap = () => icon.imgPotential!.y - icon.reddot!.y;
  expect(gap()).toBeGreaterThan(20);
  // The same icon is drawn again without its dot, so the mark has to move back from the place
  // below it.
  icon.updatData({ itemData: ITEM, red: false, extra });
  expect([icon.imgPotential!.x, icon.imgPotential!.y]).toEqual([80, -5]);
});

test('a head is as large as drawn on the icon of a hero, and fits into that of anything else', () => {
  // A fitted head gets a width of 100; on a hero's icon the width stays unset.
  const isFitted = (type: number) => iconOf({}, { icon: 'head_mecha_png', type }).icon!.width === 100;
  expect([isFitted(ItemType.hero), isFitted(ItemType.item)]).toEqual([false, true]);
});

test('for an item that is unknown nothing of an earlier one shows', () => {
  const icon = iconOf({ isBottom: true, count: 5, red: true, extra: { lv: 12 } });
  const shown = () => icon.children.filter(({ visible }) => visible);
  // This makes sure that the empty list below means something.
  expect(shown().length).toBeGreaterThan(4);
  // The count of 7 must not show either: without an item the icon is blanked before any drawing.
  icon.updatData({ itemData: undefined, count: 7 });
  expect(shown()).toEqual([]);
});

test('a tap opens the details, calls back, or does nothing', async () => {
  const details = vi.fn();
  // Takes the place of the command that a tap on an icon routes to.
  commands.set(20000, details);
  const onClick = vi.fn();
  const tapOnce = async ({ frame }: CommIcon) => {
    await advance(400);
    tap(frame!);
  };
  await tapOnce(iconOf({ from: 'bag' }));
  await tapOnce(iconOf({ isClick: false }));
  // `onClick` works even where `isClick` is false, and replaces the details, so `details` is still
  // called just once.
  await tapOnce(Object.assign(iconOf({ isClick: false }), { onClick }));
  expect(details.mock.calls).toEqual([[expect.objectContaining({ data: ITEM, from: 'bag' })]]);
  expect(onClick).toHaveBeenCalledOnce();
});

test.each([ItemType.item, ItemType.hero])('a row that is used again is neither grey nor small any more (kind %i)', (type) => {
  const row = stage.addChild(new ItemIconView());
  const itemData = { ...ITEM, id: 21001, type };
  const look = (data: CommIconData) => {
    row.data = { itemData, ...data };
    return [row.scaleX, row.comp!.scaleX, row.comp!.filters?.length ?? 0];
  };
  // The row carries the scale and its icon the grey filter, so the icon's own scale stays 1 in
  // both uses.
  expect([look({ gray: true, scale: 0.5 }), look({})]).toEqual([[0.5, 1, 1], [1, 1, 0]]);
});

test('a released icon is used again, once, and as good as new', () => {
  const icon = iconOf({ isBottom: true });
  expect(icon.labName!.size).toBe(15);
  CommIcon.release(icon);
  // The second release has to be ignored; otherwise the pool would hold the icon twice and give it
  // to two owners.
  CommIcon.release(icon);
  expect(CommIcon.create()).toBe(icon);
  expect(CommIcon.create()).not.toBe(icon);
  // Data and parent were cleared by the release, not by `create`, which was called without data.
  expect([icon.data, icon.scaleX, icon.parent]).toEqual([undefined, 1, undefined]);
});
