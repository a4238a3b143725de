/*
 * The tests send the player to numbered places through `route`, after a fresh login, and look at
 * what comes of it: a view that opens, a call to a service, or a line of text. Views are bare
 * classes that write their name and argument into `opened`, and toasts are caught by a spy whose
 * texts `tips` reads back. The last two tests send events in place of routes and check the texts
 * for refusals and slow replies.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { login } from '../../standin/login.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { i18n } from '../core/i18n.ts';
import { OpenConfig } from '../core/gates/OpenConfig.ts';
import { regRoute, route } from '../core/route.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { provideServices, services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { openView, provideViews, type ViewName } from '../core/views.ts';
import { advance, tick } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { PARAM_TIMEOUT } from '../framework/network/SocketClient.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';

const opened = vi.fn();
const selectView = vi.fn();
const tips = () => vi.mocked(ToastUtils.showTipsDownToUp).mock.calls.map(([text]) => text);

/**
 * Gives a loader in the form `provideViews` takes: a promise of a module whose export bears the
 * view's name. `open` doesn't call `super.open`, so such a view only records the call.
 */
function view(name: ViewName) {
  @UIDef(undefined, Layer.UI_Popup_Top)
  class View extends UIView {
    selectView = selectView;
    override open(argument?: unknown) {
      opened(name, argument);
    }
  }
  return async () => ({ [name]: View });
}

async function go(id: number, argument?: unknown) {
  opened.mockClear();
  const isRun = route(id, argument);
  await tick();
  await tick();
  return [isRun, ...opened.mock.calls];
}

beforeEach(async () => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  await login();
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const names = ['IdleAwardsView', 'BagView', 'ShopMainView', 'ShopCartView', 'ActivityView'] as const;
  provideViews(Object.fromEntries(names.map((name) => [name, view(name)])));
  // Vitest runs a function that `beforeEach` returns after the test, so no spy reaches the next
  // one.
  return () => void vi.restoreAllMocks();
});

test('a view opens with what the route was given', async () => {
  Object.defineProperty(user.levels, 'passLevel', { value: 1 });
  expect(await go(101, { from: 'test' })).toEqual([true, ['IdleAwardsView', { from: 'test' }]]);
});

test('an unknown place, and one of a locked system, stay closed and say so', async () => {
  const checkOpenRed = vi.spyOn(services.open, 'checkOpenRed');
  regRoute(701, (argument) => opened('here', argument));
  expect(await go(12345)).toEqual([false]);
  expect(checkOpenRed).not.toHaveBeenCalled();
  expect(await go(701)).toEqual([false]);
  // One text for each refusal, in order: first the unknown 12345, then 701, whose text comes from
  // the open config of system 7.
  expect(tips()).toEqual([i18n(45), i18n(30, OpenConfig.getOpenConfig(7)!.paper)]);
  Object.defineProperty(user.levels, 'passLevel', { value: 999 });
  expect(await go(701)).toEqual([true, ['here', undefined]]);
  expect(checkOpenRed).toHaveBeenCalledWith(701);
});

test('the bag opens on a page, or turns to it', async () => {
  expect(await go(106)).toEqual([true, ['BagView', { pageId: 1 }]]);
  // The bag is still open from the line above, so no second opening is recorded; the page goes to
  // `selectView` instead.
  expect(await go(106, 3)).toEqual([true]);
  expect(selectView).toHaveBeenCalledWith(3, undefined);
});

test('the idle battle is reached from the base alone', async () => {
  const switchBaseIdle = vi.spyOn(services.home, 'switchBaseIdle').mockImplementation(() => {});
  route(103);
  expect(tips()).toEqual([i18n(92)]);
  App.SceneMgr.runScene(SceneId.BATTLE);
  expect(route(103)).toBe(true);
  expect(switchBaseIdle).not.toHaveBeenCalled();
  App.SceneMgr.runScene(SceneId.HOME);
  route(103);
  expect(switchBaseIdle).toHaveBeenCalledOnce();
});

test('an item leads to the shop that sells it, or to its description', async () => {
  const openItemDetail = vi.fn();
  // Hands back its arguments, so the expected view argument shows how '3:12' was split: page 3,
  // key 12.
  const getShopItem = vi.fn((page: number, key: number) => ({ page, key }));
  provideServices({ bagRoute: () => ({ openItemDetail }), shopConfig: () => ({ getShopItem }) });
  const items = [...TableReader.getConfig().item_base!.values()];
  const [sold, other] = items;
  sold.buy = '3:12';
  expect(await go(20005, String(sold.id))).toEqual([true, ['ShopCartView', { item: { page: 3, key: 12 }, pageId: 3 }]]);
  other.buy = '';
  expect(await go(20005, other.id)).toEqual([true]);
  // An id that no item has is accepted too, but opens nothing: the description is asked for once,
  // for `other`.
  expect(await go(20005, 999_999)).toEqual([true]);
  expect(openItemDetail.mock.calls).toEqual([[{ data: other }]]);

  Object.defineProperty(user.levels, 'passLevel', { value: 999 });
  expect(await go(3911)).toEqual([true, ['ShopMainView', { shop: expect.objectContaining({ shopid: 3001 }), childShopId: 3002 }]]);
  // no shop belongs to that system
  expect(await go(3908)).toEqual([true]);
});

test('an activity takes the place of the one that is open', async () => {
  // The check runs inside the call, so the old view must be gone by the time the new activity
  // opens, not just afterwards. `before` is set below, but read only then.
  const openActivity = vi.fn(() => expect(App.ViewMgr._opens.size).toBe(before));
  provideServices({ activity: () => ({ openActivity }) });
  const before = App.ViewMgr._opens.size;
  await openView('ActivityView');
  route(20018, '10007');
  expect(openActivity).toHaveBeenCalledWith(10007);
});

test('the player reads why the server refuses something', () => {
  // Five messages give three texts: state 0 and a missing head say nothing. State 1203 has a text
  // in the table, 7777 has none and shows its number.
  const tell = (head?: object) => EventMgr.inst.event('SHOW_TIPS', { head });
  tell({ protoType: 3774, state: 1203 });
  tell({ protoType: 3774, state: 7777 });
  tell({ protoType: 3774, state: 0 });
  tell({ state: 7777 });
  tell();
  expect(tips()).toEqual(['奖励已经领取过了', 'protocol 3774 ERROR: 7777', 'ERROR: 7777']);
});

test('that the line is slow is no longer told when the reply has come', async () => {
  // This test needs real toasts, since it watches one of them leave the screen.
  vi.mocked(ToastUtils.showTipsDownToUp).mockRestore();
  EventMgr.inst.event('SHOW_TIPS', PARAM_TIMEOUT);
  await advance(900);
  const slow = ToastUtils.contentList.at(-1)!;
  expect(slow.parent).toBeDefined();
  EventMgr.inst.event('TAP_DONE', { opcode: 1 });
  await advance(300);
  expect(slow.parent).toBeUndefined();
});
