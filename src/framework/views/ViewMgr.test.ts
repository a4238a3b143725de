import { TextureSource } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { Rect } from '../../engine/components/Rect.ts';
import { Bitmap } from '../../engine/display/Bitmap.ts';
import { screen } from '../../engine/display/own.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { runtime } from '../../engine/loop.ts';
import { advance, resizeWindow, tap, tick } from '../../engine/testing.ts';
import { theme } from '../../engine/skins/theme.ts';
import { App } from '../App.ts';
import { BaseScene } from './BaseScene.ts';
import { BaseUiView } from './BaseUiView.ts';
import { debounce } from '../timing/debounce.ts';
import { LayerMgr } from './LayerMgr.ts';
import { dropRoleInstances, singleton } from '../singleton.ts';
import { startFramework } from '../testing.ts';
import { type LayerName, UIDef } from './UIDef.ts';
import type { ViewStrategy } from './ViewMgr.ts';

// any name: the layers of these tests are their own
const LAYER = 'UI_Test' as LayerName;
let calls: string[] = [];

class Probe extends BaseUiView {
  override open(argument?: unknown) {
    super.open(argument);
    calls.push(`open ${this.constructor.name} ${argument ?? ''}`.trim());
  }
  override reopen(argument: unknown) {
    calls.push(`reopen ${this.constructor.name} ${argument}`);
  }
  override close() {
    calls.push(`close ${this.constructor.name}`);
  }
  override destroy() {
    super.destroy();
    calls.push(`destroy ${this.constructor.name}`);
  }
}
class Shaded extends Probe {
  override hasShade() {
    return true;
  }
  override onShadowTouchClose() {
    App.ViewMgr.closeView(this);
  }
}
@UIDef('skins.TestSkin', LAYER) class A extends Probe {}
@UIDef('skins.TestSkin', LAYER) class B extends Probe {}
@UIDef('skins.TestSkin', LAYER) class C extends Probe {}
@UIDef('skins.TestSkin', LAYER) class D extends Shaded {}
@UIDef('skins.TestSkin', LAYER) class E extends Shaded {}
@UIDef('skins.TestSkin', LAYER) class Page extends Shaded {
  override fillsScreen() {
    return true;
  }
}
@UIDef('skins.TestSkin', LAYER) class Result extends Probe {
  override tellsEach() {
    return true;
  }
}

beforeEach(() => {
  calls = [];
  startFramework(LAYER);
  theme.add('<Skin width="100" height="100"/>', 'TestSkin.xml');
});

test('an opening is complete before the next tick; a second one only shows the view', async () => {
  App.ViewMgr.open(A, 1);
  App.ViewMgr.open(A, 2);
  expect(App.ViewMgr.isOpen(A)).toBe(false);
  expect(App.ViewMgr.getOpenView(A)?.isOpening).toBe(true);
  await tick();
  expect(App.ViewMgr.isOpen(A)).toBe(true);
  expect(calls).toEqual(['open A 1']);
});

test('closed before it is complete, a view never opens', async () => {
  App.ViewMgr.open(A);
  const view = App.ViewMgr.getOpenView(A);
  App.ViewMgr.close(A);
  await tick();
  expect(calls).toEqual([]);
  App.ViewMgr.open(A, 1);
  expect(App.ViewMgr.getOpenView(A)).toBe(view);
  App.ViewMgr.close(A);
  App.ViewMgr.open(A, 2);
  await tick();
  expect(calls).toEqual(['open A 2']);
});

test('two classes that inherit their marks are two views', async () => {
  class First extends A {}
  class Second extends A {}
  App.ViewMgr.open(First);
  App.ViewMgr.open(Second);
  await tick();
  App.ViewMgr.close(First);
  expect([App.ViewMgr.isOpen(First), App.ViewMgr.isOpen(Second), App.ViewMgr.isOpen(A)]).toEqual([false, true, false]);
  App.ViewMgr.close(Second);
  App.ViewMgr.open(First);
  await tick();
  expect(App.ViewMgr.getOpenView(First)).toBeInstanceOf(First);
});

test('the three views closed last are kept for the next opening', async () => {
  const types = [A, B, C, D];
  for (const type of types) App.ViewMgr.open(type);
  await tick();
  const kept = App.ViewMgr.getOpenView(B);
  for (const type of types) App.ViewMgr.close(type);
  expect(calls.slice(-1)).toEqual(['destroy A']);
  App.ViewMgr.open(B);
  expect(App.ViewMgr.getOpenView(B)).toBe(kept);
  App.ViewMgr.clear();
  expect(calls.filter((call) => call.startsWith('destroy')).length).toBe(4);
});

test('a view that closes others with it is no trouble when all are closed', async () => {
  for (const type of [A, B]) App.ViewMgr.open(type);
  await tick();
  App.ViewMgr.getOpenView(A)!.close = () => App.ViewMgr.close(B);
  App.ViewMgr.closeAll();
  expect(calls.filter((call) => call === 'close B').length).toBe(1);
  expect(App.ViewMgr.hotTop.length).toBe(2);
});

test('a view that a scene change took away comes back, and starts afresh with an argument; one that is there only turns to it', async () => {
  App.ViewMgr.open(A, 1);
  await tick();
  LayerMgr.removeAllLayer();
  App.ViewMgr.open(A);
  LayerMgr.removeAllLayer();
  App.ViewMgr.open(A, 2);
  App.ViewMgr.open(A, 3);
  expect(App.ViewMgr.isOpen(A)).toBe(true);
  expect(calls).toEqual(['open A 1', 'open A 2', 'reopen A 3']);
});

test('a result that comes while the last one shows is told when the player has closed that', async () => {
  const leave = () => App.ViewMgr.leave(App.ViewMgr.getOpenView(Result)!);
  App.ViewMgr.open(Result, 1);
  await tick();
  for (const result of [2, 3]) App.ViewMgr.open(Result, result);
  for (let closed = 0; closed < 3; closed++) {
    leave();
    await tick();
  }
  expect([calls.filter((call) => call.startsWith('open')), App.ViewMgr.isOpen(Result)]).toEqual([['open Result 1', 'open Result 2', 'open Result 3'], false]);
});

test('what a window was to tell is told otherwise when something else closes it or a scene takes it off, and not when the player has read it', async () => {
  const told: number[] = [];
  const tell = (...results: number[]) => {
    for (const result of results) App.ViewMgr.open(Result, result, () => told.push(result));
  };
  tell(1, 2, 3);
  await tick();
  App.ViewMgr.leave(App.ViewMgr.getOpenView(Result)!);
  await tick();
  App.ViewMgr.close(Result);
  await tick();
  expect(told).toEqual([2, 3]);
  // also before it has opened
  tell(4);
  App.ViewMgr.close(Result);
  tell(5);
  await tick();
  App.ViewMgr.leave(App.ViewMgr.getOpenView(Result)!);
  await tick();
  expect(told).toEqual([2, 3, 4]);
  // also when it can't show it
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(Result.prototype, 'open').mockImplementationOnce(() => {
    throw new Error('broken');
  });
  tell(6);
  await tick();
  expect(told).toEqual([2, 3, 4, 6]);
  vi.restoreAllMocks();
});

test('the game may forbid opening and closing, and keep closed views itself', async () => {
  const strategy: ViewStrategy = {
    createView: (type) => new type(),
    beforeOpen: (view) => !(view instanceof B),
    afterOpen: vi.fn(),
    beforeClose: (view) => !(view instanceof C),
    afterClose: vi.fn(),
    beforeDestory: () => false,
  };
  App.ViewMgr.setViewStrategy(strategy);
  for (const type of [A, B, C]) App.ViewMgr.open(type);
  await tick();
  expect([A, B, C].map((type) => App.ViewMgr.isOpen(type))).toEqual([true, false, true]);
  App.ViewMgr.close(A);
  App.ViewMgr.close(C);
  expect(strategy.afterClose).toHaveBeenCalledOnce();
  expect(App.ViewMgr.hotTop).toEqual([]);
  App.ViewMgr.closeAll();
  expect(App.ViewMgr.isOpen(C)).toBe(false);
});

test('the shade lies under the topmost view that wants one, and a tap on it goes to that view', async () => {
  for (const type of [D, A, E]) App.ViewMgr.open(type);
  await tick();
  const layer = LayerMgr.getLayer(LAYER)!;
  const order = () => layer.children.map((child) => child.constructor.name);
  expect(order()).toEqual(['D', 'A', 'Rect', 'E']);
  // nobody has seen it yet
  tap({ x: 700, y: 1200 });
  expect(order()).toEqual(['D', 'A', 'Rect', 'E']);
  await advance(400);
  tap({ x: 700, y: 1200 });
  expect(order()).toEqual(['Rect', 'D', 'A']);
  App.ViewMgr.close(D);
  expect(order()).toEqual(['A']);
});

test('a view that closes itself while it opens is not taken for open', async () => {
  const afterOpen = vi.fn();
  const yes = () => true;
  App.ViewMgr.setViewStrategy({
    createView: (type) => new type(), beforeOpen: yes, afterOpen, beforeClose: yes, afterClose() {}, beforeDestory: yes,
  });
  const open = vi.spyOn(A.prototype, 'open').mockImplementationOnce(() => App.ViewMgr.close(A));
  App.ViewMgr.open(A);
  await tick();
  expect(afterOpen).not.toHaveBeenCalled();
  App.ViewMgr.open(A);
  await tick();
  expect(afterOpen).toHaveBeenCalledOnce();
  open.mockRestore();
});

test('on tall screens a view keeps below the top', async () => {
  resizeWindow(720, 1600);
  App.StageUtils.startFullscreenAdaptation(720, 1280);
  App.StageUtils.FIX_TOP = 60;
  App.ViewMgr.open(A);
  await tick();
  const view = App.ViewMgr.getOpenView(A)!;
  expect([view.y, view.height]).toEqual([60, 1540]);
  App.ViewMgr.close(A);
  resizeWindow(720, 1280);
  App.ViewMgr.open(A);
  await tick();
  expect([view.y, view.height]).toEqual([0, 1280]);
  resizeWindow(720, 1600);
  App.ViewMgr.adaptViews();
  expect([view.y, view.height]).toEqual([60, 1540]);
});

test('the stage fits the design into the window', () => {
  const sizes = [[1080, 1920], [1080, 2340], [1000, 1400], [1280, 1000]].map(([width, height]) => {
    resizeWindow(width, height);
    App.StageUtils.startFullscreenAdaptation(720, 1280);
    return [App.StageUtils.getWidth(), Math.round(App.StageUtils.getHeight())];
  });
  expect(sizes).toEqual([[720, 1280], [720, 1560], [914, 1280], [720, 1280]]);
});

test('running a scene leaves the last one, also when it is the same', () => {
  const scene = new BaseScene();
  const enter = vi.spyOn(scene, 'onEnter');
  const exit = vi.spyOn(scene, 'onExit');
  App.SceneMgr.register(1, scene);
  App.SceneMgr.runScene(1, 'x');
  App.SceneMgr.runScene(2);
  App.SceneMgr.runScene(1);
  expect(enter.mock.calls).toEqual([['x'], []]);
  expect(exit).toHaveBeenCalledOnce();
});

test('a change of role drops its instances and keeps what serves all', () => {
  class Store {}
  class Service {
    static keep = true;
  }
  const [store, service] = [singleton(Store), singleton(Service)];
  class DerivedStore extends Store {}
  expect(singleton(DerivedStore)).not.toBe(store);
  expect(dropRoleInstances()).toContain(store);
  expect(singleton(Store)).not.toBe(store);
  expect(singleton(Service)).toBe(service);
});

test('calls that come too soon are dropped', async () => {
  const ran: number[] = [];
  class Shop {
    @debounce(300) buy(time: number) {
      ran.push(time);
    }
  }
  const shop = new Shop();
  let time = 0;
  for (const at of [0, 200, 301, 500]) {
    await advance(at - time);
    time = at;
    shop.buy(at);
  }
  const clock = vi.spyOn(runtime, 'wallTime').mockReturnValue(0);
  shop.buy(-1);
  expect(ran).toEqual([0, 301, -1]);
  clock.mockRestore();
});

test('the lower one of two pop-ups is out of focus while it is there, a page below them never', async () => {
  screen.blur = () => new TextureSource({ width: 8, height: 8 });
  const isBlurred = () => LayerMgr.getLayer(LAYER)!.children.some((part) => part instanceof Bitmap);
  const states: boolean[] = [];
  for (const view of [Page, D, E]) {
    App.ViewMgr.open(view);
    await tick();
    states.push(isBlurred());
  }
  App.ViewMgr.close(D);
  states.push(isBlurred());
  screen.blur = undefined;
  expect(states).toEqual([false, false, true, false]);
});

test.each([
  ['dimmed takes a tap as soon as players have closed the window beside it', Page, D, 1],
  ['out of focus does, too', D, E, 1],
  ['dimmed takes none as soon as that has gone by itself', Page, D, 0],
])('what was only %s', async (_, below, above, count) => {
  const heard = vi.fn();
  for (const view of [below, above]) {
    App.ViewMgr.open(view);
    await advance(500);
    if (view === below) {
      const button = Object.assign(new Rect(), { x: 300, y: 600, width: 100, height: 60 });
      App.ViewMgr.getOpenView(below)!.addChild(button);
      button.on(TOUCH_TAP, heard);
    }
  }
  await advance(1000);
  if (count) tap({ x: 10, y: 1270 });
  App.ViewMgr.close(above);
  await advance(100);
  tap({ x: 350, y: 630 });
  expect(heard).toHaveBeenCalledTimes(count);
});
