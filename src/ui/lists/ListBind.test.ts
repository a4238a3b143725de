import { beforeEach, expect, test, vi } from 'vitest';
import type { Container } from '../../engine/display/Container.ts';
import { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { stage } from '../../engine/display/Stage.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { advance, drawnBelow, lift, move, press, rowsIn, tap, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { isAwaited } from '../../framework/behaviors/Wait.ts';
import { SocketClient } from '../../framework/network/SocketClient.ts';
import { singleton } from '../../framework/singleton.ts';
import { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { startKit } from '../testing.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { CommRow, type CommRowData } from '../screen/CommRow.ts';
import { ARROWS_BESIDE, ArrowHideCode } from './ListArrows.ts';
import type { ListProps } from './CommonListBase.ts';
import { ListBind } from './ListBind.ts';

class Row extends ListRow {
  declare labName: Label;

  protected override dataChanged() {
    this.labName.text = this.data;
  }
}
const ROW = '<Skin width="100" height="100"><Label id="labName"/></Skin>';
const items = (count: number) => Array.from({ length: count }, (_, i) => `item ${i}`);

/** A list of rows 100 high in a view 250 high, 1000 in all. */
async function makeList(props: ListProps = {}, data: unknown[] = items(10), parent: Container = stage) {
  const group = parent.addChild(Object.assign(new Group(), { x: 100, y: 100 }));
  const bind = group.addComponent(ListBind).initialize({
    width: 250, height: 250, layout: new VerticalLayout(), render: Row, renderSkin: ROW, ...props,
  });
  bind.setListData(data);
  await settle();
  return { group, bind, list: bind.itemList };
}

/** New data has been laid out, and arrows and callbacks have followed. */
async function settle() {
  for (let i = 0; i < 4; i++) await tick();
}

function arrows({ upArrow, downArrow, leftArrow, rightArrow }: ListBind<any>['itemList']) {
  const shown = { up: upArrow, down: downArrow, left: leftArrow, right: rightArrow };
  return Object.entries(shown).filter(([, arrow]) => arrow.visible).map(([name]) => name).join();
}

async function drag(from: number, to: number) {
  press({ x: 200, y: from });
  for (let i = 1; i <= 5; i++) {
    move({ x: 200, y: from + ((to - from) * i) / 5 });
    await tick();
  }
  // held still, so that nothing flies
  await advance(200);
  lift();
  await advance(1000);
}

beforeEach(startKit);

test('arrows show what lies above and below, and page exactly to the ends', async () => {
  const { list } = await makeList();
  expect(arrows(list)).toBe('down');
  const offsets = [];
  for (let i = 0; i < 4; i++) {
    tap(list.downArrow);
    offsets.push(list.getScrollV());
  }
  expect(offsets).toEqual([250, 500, 750, 750]);
  expect(arrows(list)).toBe('up');
  list.setScrollV(100);
  expect(arrows(list)).toBe('up,down');
  tap(list.upArrow);
  expect(list.getScrollV()).toBe(0);
});

test.each<[string, ListProps, number, string]>([
  ['all fits', {}, 2, ''],
  ['none wanted', { arrowShow: false }, 10, ''],
  ['one never', { arrowHide: ArrowHideCode.down }, 10, ''],
  ['across', { layout: new HorizontalLayout() }, 10, 'right'],
  ['tiles down', { layout: new TileLayout(), tileDist: 1 }, 10, 'down'],
])('arrows: %s', async (_name, props, count, shown) => {
  const { list } = await makeList(props, items(count));
  expect(arrows(list)).toBe(shown);
});

test('pages across glide if they are told to, and say where they are', async () => {
  const { list } = await makeList({ layout: new HorizontalLayout(), arrowRTween: true });
  const paged = vi.fn();
  list.setArrowCallback(paged);
  tap(list.rightArrow);
  await advance(100);
  expect(list.getScrollH()).toBeGreaterThan(0);
  expect(list.getScrollH()).toBeLessThan(250);
  await advance(150);
  expect(list.getScrollH()).toBe(250);
  expect(paged.mock.calls).toEqual([[1]]);
});

test('offsets are kept to the content, but for one above the top', async () => {
  const { list } = await makeList();
  list.setScrollV(-100);
  expect(list.getScrollV()).toBe(-100);
  list.setScrollV(9999);
  expect(list.getScrollV()).toBe(750);
  list.setScrollH(-100);
  expect(list.getScrollH()).toBe(0);
  list.scrollToTop();
  expect(list.getScrollV()).toBe(0);
});

test('start and end are told at every rest, the end of a change once and then for each drag', async () => {
  const { bind, list } = await makeList({}, []);
  const calls: string[] = [];
  list.setListStartCallback(() => calls.push('start'));
  list.setListEndCallback(() => calls.push('end'));
  list.setListChangeEndCallback(() => calls.push('change'));
  const told = () => calls.splice(0).join();
  list.setIsCanChangeCallback(true);
  bind.setListData(items(2));
  await settle();
  expect(told()).toBe('end,start,change');
  bind.setListData(items(10));
  await settle();
  expect(told()).toBe('start');
  list.setScrollV(750);
  expect(told()).toBe('end');
  await drag(150, 300);
  expect(told()).toBe('change');
  // new data leaves the list where it stands
  const offset = list.getScrollV();
  bind.setListData(items(9));
  await settle();
  expect([offset > 0, list.getScrollV()]).toEqual([true, offset]);
  told();
  list.setIsCanCallback(false);
  list.setScrollV(750);
  expect(told()).toBe('');
});

test('it goes to items: at once, gliding, to the nearest, and nowhere for one that it lacks', async () => {
  const { list } = await makeList({ layout: new VerticalLayout({ gap: 20 }) });
  list.scrollToItem('item 3');
  await settle();
  expect(list.getScrollV()).toBe(360);
  list.scrollToItem('unknown');
  await settle();
  expect(list.getScrollV()).toBe(360);
  const done = vi.fn();
  list.scrollToItem2(1, 200, done);
  await advance(300);
  expect([list.getScrollV(), done.mock.calls.length]).toEqual([120, 1]);
  list.scrollToItem3(2);
  await settle();
  expect(list.getScrollV()).toBe(240);
});

test('on its way to an item that goes, it ends with those that stay', async () => {
  const { bind, list } = await makeList();
  list.scrollToItem2(9, 300);
  await advance(150);
  bind.setListData(items(3));
  await advance(500);
  expect([list.getScrollV(), arrows(list)]).toEqual([50, 'up']);
});

test.each([[249, 2], [250, 3], [9999, 8]])('from %i a pager snaps to item %i', async (scrollH, index) => {
  const { list } = await makeList({ layout: new HorizontalLayout() });
  list.setScrollH(scrollH);
  expect(list.scrollToNearItem()).toBe(index);
  await advance(300);
  expect(list.getScrollH()).toBe(Math.min(index * 100, 750));
});

test('tiles are found by their row', async () => {
  const { list } = await makeList({ layout: new TileLayout({ gap: 10 }), tileDist: 1 }, items(40));
  list.scrollToItem2(9, 0, undefined, 2);
  await settle();
  expect(list.getScrollV()).toBe(440);
  list.scrollToItem3(12, 2);
  await settle();
  expect(list.getScrollV()).toBe(660);
});

test('a list that is never measured is never scrolled', async () => {
  const { list } = await makeList({}, []);
  const fn = vi.fn();
  list.deploy(fn);
  expect(list.scrollToNearItem()).toBe(undefined);
  await advance(1000);
  list.refreshList(items(10));
  await advance(1000);
  expect(fn).not.toHaveBeenCalled();
});

test("the caller's lists stay as they are", async () => {
  const [first, second] = [items(3), items(5)];
  const { bind, list } = await makeList({}, first);
  bind.setListData(second);
  await settle();
  list.addSingleItem('more');
  list.updateSingalItem('other', 0);
  bind.addListData('last');
  await settle();
  expect([first, second]).toEqual([items(3), items(5)]);
  expect(list.getListData()).toEqual([...items(5), 'last']);
});

test('a list no longer waits once its first row is there, also when they come one by one', async () => {
  const { asked } = singleton(SocketClient);
  const late = new Promise(() => {});
  asked.add(late);
  const { group, bind } = await makeList({ waits: true }, []);
  await advance(1000);
  expect(isAwaited(group)).toBe(true);
  bind.addListData('first');
  await settle();
  expect(isAwaited(group)).toBe(false);
  asked.delete(late);
});

test('rows that sell keep their places until the window closes, also when its pages are turned: nothing slides under the finger', async () => {
  const page = stage.addChild(new Group());
  class Pack extends Row {
    protected override dataChanged() {}
  }
  const packOf = (title: string) => ({ title, price: title === 'free' ? 'free' : { k: 1, v: 60 } });
  const { group, bind } = await makeList({ render: Pack, height: 500 }, ['free', 'cheap', 'dear'].map(packOf), page);
  const shown = async (...packs: string[]) => {
    bind.setListData(packs.map(packOf));
    await settle();
    return rowsIn(group).map(({ data }) => data.title);
  };
  expect(await shown('cheap', 'dear', 'new', 'free')).toEqual(['free', 'cheap', 'dear', 'new']);
  const window = stage.addChild(new BaseUiView());
  for (const [isOpening, first] of [[false, 'free'], [true, 'cheap']] as const) {
    page.removeSelf();
    window.isOpening = isOpening;
    window.addChild(page);
    expect((await shown('cheap', 'dear', 'new', 'free'))[0]).toBe(first);
  }
});

test('data waits for the owner to come on the stage; taps tell the item', async () => {
  const group = new Group();
  const picked = vi.fn();
  const props = { width: 250, height: 250, layout: new VerticalLayout(), render: Row, renderSkin: ROW };
  const bind = group.addComponent(ListBind).setListData(items(3)).initialize(props);
  // another time only the callback counts
  bind.initialize({ width: 1 }, picked);
  stage.addChild(group);
  await settle();
  expect(bind.itemList.width).toBe(250);
  await advance(400);
  tap({ x: 20, y: 110 });
  expect(picked.mock.calls).toEqual([['item 1', 1]]);
  const { itemList } = bind;
  group.removeSelf();
  expect(group.getComponent(ListBind)).toBe(undefined);
  expect(itemList.getDataSource().length).toBe(0);
});

test('rows come in with the first data, and again when the list is back on the stage', async () => {
  const outer = stage.addChild(new Group());
  const { bind, list } = await makeList({ isShowExtend: true }, [], outer);
  const isEntering = async () => {
    bind.setListData(items(10));
    await tick();
    await tick();
    const row = list.itemList.getChildAt(2)!;
    const { alpha } = row;
    await advance(1000);
    expect([list.scContent.visible, list.scContent.y, row.alpha]).toEqual([true, 0, 1]);
    return alpha === 0;
  };
  expect(await isEntering()).toBe(true);
  expect(await isEntering()).toBe(false);
  outer.removeSelf();
  stage.addChild(outer);
  expect(await isEntering()).toBe(true);
});

test('a list that can not be scrolled has no arrows, wherever it is sent', async () => {
  const { list } = await makeList();
  list.setNoScoller();
  list.scrollToTop();
  expect(arrows(list)).toBe('');
  await drag(300, 200);
  expect(list.getScrollV()).toBe(0);
  list.setScollerPolicyV();
  list.scrollToTop();
  expect(arrows(list)).toBe('down');
});

test('an arrow carries one red dot', async () => {
  const { list } = await makeList();
  for (const on of [true, true, false]) list.showArrowRed(1, on);
  expect(list.downArrow.getChildByName('arrowRedot')!.visible).toBe(false);
  list.showArrowRed(1, true);
  expect(list.downArrow.numChildren).toBe(2);
});

test.each([
  ['low rows that fit are all shown', 40, 0, 22], ['no sliver of a cut row is', 100, 0, 50], ['nor a tag that stands out above it', 100, 10, 40],
])('%s', async (_, height, gap, covered) => {
  const cover = vi.spyOn(Scroller.prototype, 'cover');
  await makeList({ renderSkin: ROW.replace('height="100"', `height="${height}"`), layout: new VerticalLayout({ gap }) });
  expect(cover.mock.lastCall).toEqual([0, covered]);
  cover.mockRestore();
});

test.each([
  ['the arrow up lies on no row that is cut', 30, 22], ['nor below a sliver of it', 60, 40], ['and hides nothing of the next one', 95, 5],
  ['a row that is whole is drawn whole', 100, 0],
])('%s', async (_, scrollV, covered) => {
  const cover = vi.spyOn(Scroller.prototype, 'cover');
  const { list } = await makeList();
  list.setScrollV(scrollV);
  expect(cover.mock.lastCall![0]).toBe(covered);
  cover.mockRestore();
});

test('a row that was taken makes room for the others, or wears its stamp where it stays; other news wait for its answer', async () => {
  const task = (id: number, state: number = RewardState.NOTGET) => ({ title: `${id}`, state, label: '领取' });
  const { bind, list } = await makeList({ render: CommRow, renderSkin: undefined, width: 688, height: 700 }, [1, 2, 3].map((id) => task(id)));
  const row = (index: number) => list.itemList.rowAt(index) as CommRow;
  const seen = () => [0, 1, 2].map((index) => row(index) && Math.round(row(index).y + drawnBelow(row(index))));
  const show = async (...tasks: CommRowData[]) => {
    bind.setListData(tasks);
    await tick();
    return seen();
  };
  const [first, second, third] = seen();
  tap(row(0).btn);
  expect(await show(task(1), task(2), task(3))).toEqual([first, second, third]);
  expect(await show(task(2), task(3))).toEqual([second, third, undefined]);
  await advance(500);
  expect(seen()).toEqual([first, second, undefined]);
  // nobody has tapped: it is another list
  expect(await show(task(3))).toEqual([first, undefined, undefined]);
  tap(row(0).btn);
  expect(await show(task(3, RewardState.HASGET))).toEqual([first, undefined, undefined]);
});

test('who takes gifts down a list finds each at its place, and what follows one in the same place; it is sorted when it opens', async () => {
  const { NOTGET, NOTATTAIN, HASGET } = RewardState;
  const page = stage.addChild(new Group());
  const { bind, list } = await makeList({ render: CommRow, renderSkin: undefined, width: 688, height: 700 }, [], page);
  const states: Record<string, number> = { far: NOTATTAIN, a: NOTGET, b: NOTGET, c: NOTGET };
  const show = async () => {
    bind.setListData(Object.entries(states).map(([title, state]) => ({ title, state, label: state === NOTGET ? '领取' : '前往' })));
    await advance(500);
    return (list.listData as CommRowData[]).map(({ title }) => title).join(' ');
  };
  const take = (index: number, change: () => void) => {
    tap((list.itemList.rowAt(index) as CommRow).btn);
    change();
    return show();
  };
  expect(await show()).toBe('a b c far');
  expect(await take(0, () => (states.a = HASGET))).toBe('a b c far');
  expect(await take(1, () => Object.assign(states, { next: NOTATTAIN }) && delete states.b)).toBe('a next c far');
  page.removeSelf();
  stage.addChild(page);
  expect(await show()).toBe('c far next a');
});

test('what can be taken stands first in every list of rows, what is done with last, and what leads nowhere says that it is not reached', async () => {
  const { NOTATTAIN, NOTGET, HASGET } = RewardState;
  const tasks = [HASGET, NOTATTAIN, NOTGET, NOTATTAIN].map((state, id) => ({ title: `${id}`, state, label: '领取', isEarly: state === NOTATTAIN }));
  const { list } = await makeList({ render: CommRow, renderSkin: undefined, width: 688, height: 700 }, tasks);
  const rows = [0, 1, 2, 3].map((index) => list.itemList.rowAt(index) as CommRow);
  expect(rows.map(({ labTitle, btn }) => [labTitle.text, btn.visible && btn.label])).toEqual([
    ['2', '领取'], ['1', i18n(1630)], ['3', i18n(1630)], ['0', false],
  ]);
});

test('a list that is drawn again stays where the player has scrolled it, and begins anew with another subject', async () => {
  const { group, bind, list } = await makeList();
  const show = async (subject: string) => {
    bind.setListData(items(10)).startAt(2, subject);
    await settle();
    await settle();
    return list.getScrollV();
  };
  bind.setListData(items(10)).startAt(2, 'tanks');
  await tick();
  expect(list.getScrollV(), 'in its first picture').toBe(200);
  await drag(300, 200);
  const chosen = list.getScrollV();
  expect(chosen).toBeGreaterThan(250);
  expect(await show('tanks')).toBe(chosen);
  expect(await show('jets')).toBe(200);
  list.scrollToTop();
  const parent = group.parent!;
  parent.visible = true;
  parent.removeChild(group);
  await settle();
  parent.addChild(group);
  expect(await show('jets')).toBe(0);
});

test.each([[720, 660], [1024, 716]])('on a window %i wide a strip of cards is %i wide: where its arrows have room beside the page, six are whole', async (window, width) => {
  vi.spyOn(App.StageUtils, 'getWidth').mockReturnValue(window);
  const page = stage.addChild(Object.assign(new Group(), { width: 720, height: 146 }));
  const strip = page.addChild(Object.assign(new Group(), { left: 30, right: 30, height: 146 }));
  const { itemList } = strip.addComponent(ListBind).initialize({ render: Row, renderSkin: ROW, layout: new HorizontalLayout(), ...ARROWS_BESIDE });
  await settle();
  expect([itemList.width, itemList.toStage(width / 2, 0).x]).toEqual([width, 360]);
});
