import { expect, test, vi } from 'vitest';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn } from '../../engine/testing.ts';
import type { DailyGiftPackCheckBox } from '../hub/DailyGiftPackCheckBox.ts';

test('a new pack shows itself once, counts down, and goes when it is bought or its time is up', async () => {
  const { role } = await login({ levels: { passed: 5 }, hookGifts: { until: { 2: Date.now() + 1e12 } } }, { host: 'h5' });
  await loadView('HookGfitView');
  const { hookGift } = services;
  // news would come first
  vi.spyOn(services.open, 'checkOpenPop').mockReturnValue();
  // nor does an offer follow a tap so soon
  await advance(2000);
  // what was there at the login keeps quiet
  expect([hookGift.hookGiftList, hookGift.isShowIcon, viewOf('HookGfitView')]).toEqual([[2], true, undefined]);
  tell(role, 'levelPassed', { level: 24 });
  const offers = { 2: 50_000, 3: 2 };
  user.levels.updateHookGift({ b: offers } as never);
  hookGift.showHookGiftTips(offers, new Map([[2, 1]]));
  pauseBegins();
  await advance(1200);
  await advance(300);
  const lit = viewOf('HookGfitView')!.grpCheckBox.children.map((dot) => (dot as DailyGiftPackCheckBox).imgOn.visible);
  expect([hookGift.hookGiftList, lit]).toEqual([[2, 3], [false, true]]);
  closeView('HookGfitView');
  hookGift.showHookGiftTips(offers, new Map([[2, 1]]));
  await advance(2500);
  expect([hookGift.hookGiftList, viewOf('HookGfitView')]).toEqual([[2], undefined]);
  await openView('HookGfitView', {});
  await advance(500);
  services.recharge.rechargeReqId(62);
  await advance(1500);
  expect([user.bag.getCount(1013), hookGift.curHookGiftId, hookGift.isShowIcon]).toEqual(['5', 3, true]);
  // no other price comes under the finger that has paid
  expect(rowsIn(viewOf('HookGfitView')!.itemGrp).map(({ data, btn }) => [data, btn.isDone])).toEqual([[2, true], [3, false]]);
});
