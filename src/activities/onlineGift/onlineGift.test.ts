/*
 * Checks the gifts for time online at three levels: the model's own count of seconds, the view
 * with claims one by one and all at once, and the server's record, which must not grow while the
 * player is away. The first test builds a model of its own, so that its data don't mix with those
 * of the login; the others use the one that belongs to the tasks.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { provideServices } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, spend, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { OnlineGiftModel } from './OnlineGiftModel.ts';
import { OnlineGiftViewModel } from './OnlineGiftViewModel.ts';

const MINUTE = 60;

test('time counts on until the last gift is claimed, and begins anew each day', async () => {
  await login();
  const model = new OnlineGiftModel();
  const gifts = { ot: { 1: { id: 1 }, 2: { id: 2 } } };
  model.loadData({ ...gifts, og: [], o: 100 });
  await advance(3100);
  expect(model.times).toBe(103);
  // Both gifts are claimed now, so the next tick removes the timer instead of adding to times.
  model.getOnlineGiftRes({ og: [1, 2] });
  await advance(3100);
  expect(model.times).toBe(103);
  // Reset starts the timer again that the claimed gifts had stopped; without that the new day
  // would stay at 0.
  model.Reset({ ...gifts, og: [], o: 0 });
  await advance(2100);
  expect([model.times, model.taskOnlineIds]).toEqual([2, []]);
  // the browser has hidden the game for an hour, and its line has lasted
  spend(3_600_000);
  // The count goes by the time passed, not by the number of ticks: 2 + 3600 seconds give at least
  // 3602.
  await advance(100);
  expect(model.times).toBeGreaterThanOrEqual(3602);
});

test('who stays gets gifts, one by one or all at once', async () => {
  const { world, role, until } = await login({ levels: { passed: 6 } });
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const gifts = OnlineGiftViewModel.getInst();
  provideServices({ limitGift: () => ({ ShowGiftData: [{}], updateGiftTime() {} }) });
  expect([gifts.isShow, gifts.red]).toEqual([true, false]);
  // Nothing is due yet, so this shows the tip and sends no request.
  await until(gifts.oneKeyAwardReq());
  expect(tips).toHaveBeenCalledWith(i18n(7499));

  pass(world, { seconds: 5 * MINUTE });
  // Server time alone doesn't change the client's gifts here; loading the tasks brings the new
  // seconds.
  await until(user.task.loadData());
  expect(gifts.red).toBe(true);
  // Loaded beforehand, so that a second tap which opened the details would show up in the check
  // below.
  await until(loadView('BagItemDetailView'));
  await openView('OnlineGiftView');
  await advance(500);
  const view = viewOf('OnlineGiftView')!;
  const rows = () => (view.listGrp.children[0] as any).itemList.children;
  expect([rows().length, rows()[2].heroVo.id, rows()[2].grpClick.visible]).toEqual([8, 24002, false]);
  // whoever taps the first one twice has it, and reads nothing about it
  const first = rows()[0].grpClick.toStage(50, 50);
  for (let taps = 0; taps < 2; taps++) {
    tap(first);
    await advance(550);
  }
  expect([rows()[0].hasGetImg.visible, role.parts.bag[1021], viewOf('BagItemDetailView')]).toEqual([true, '2', undefined]);
  // the second waits already when the third comes
  user.task.onlineModel.times = 10 * MINUTE;
  // Only the client's clock was set forward; the third row must show its tap area without new data
  // from the server.
  await advance(100);
  expect(rows()[2].grpClick.visible).toBe(true);
  tap(view.sureBtn);
  await advance(300);
  expect([role.parts.bag[1001], rows()[1].hasGetImg.visible]).toEqual(['20', true]);
  tap(view.btnBack);
  await advance(300);
  expect(viewOf('OnlineGiftView')).toBeUndefined();
  vi.restoreAllMocks();
});

test('hours away bring no gift', async () => {
  const { world, role } = await login();
  await advance(3000);
  world.goAway();
  pass(world, { hours: 3 });
  world.comeBack();
  await advance(15_000);
  expect(world.playing()).toContain(role);
  // About 3 seconds before leaving and 15 after the return make 18; the three hours between must
  // not count.
  expect(role.parts.online.seconds).toBeLessThan(20);
});

test('a claim stands bad lines', async () => {
  const { world, role } = await login();
  role.parts.online.seconds = 3600;
  const { onlineModel } = user.task;
  let id = 0;
  // Each call asks for the next id, so none repeats a gift that an earlier call has claimed.
  await drill(world, 3778, () => onlineModel.getOnlineGiftReq(++id));
});
