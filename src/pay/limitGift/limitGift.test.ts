import { expect, test, vi } from 'vitest';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { GiftRewardState } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn } from '../../engine/testing.ts';
import { slotsOf } from './LimitGiftConfig.ts';

const { NOTGET, CANGET, CANBUY, HASGET } = GiftRewardState;

test('a passed level opens its gift for a while: one thing free, the others at a discount', async () => {
  const { role, until } = await login({ levels: { passed: 2 }, bag: { 1: '50' } });
  const { limitGift } = services;
  const states = (id: number) => [1, 2, 3].map((place) => limitGift.judeHasReceByIdAndIndex(id, place));
  const ids = () => limitGift.ShowGiftData.map(({ id }) => id);
  expect([ids(), states(1), limitGift.isRed, limitGift.limitWidgtData?.id]).toEqual([[1, 2, 3, 4, 5], [NOTGET, NOTGET, NOTGET], false, 1]);

  role.parts.levels.passed = 3;
  tell(role, 'levelPassed', { level: 3 });
  await until(user.levels.loadData());
  expect([ids(), states(1), limitGift.isRed]).toEqual([[1, 2, 3, 4, 5, 6], [CANGET, CANBUY, CANBUY], true]);
  const [free, cheap, dear] = slotsOf(limitGift.ShowGiftData[0]).map((slot) => ({ ...slot, id: 1 }));
  for (const slot of [free, cheap, dear]) {
    limitGift.getLimitGiftReq(slot);
    await advance(100);
  }
  expect([states(1), user.resource.diamond, limitGift.isRed]).toEqual([[HASGET, HASGET, CANBUY], '20', false]);
  vi.spyOn(console, 'warn').mockImplementation(() => {});

  // its time runs out
  limitGift.updateGiftTime(90_000);
  expect(ids()).toEqual([2, 3, 4, 5, 6]);
});

test('a gift of which all is taken keeps its place in the open window: the next one doesn\'t slide under the finger', async () => {
  const { role, until } = await login({ levels: { passed: 2 }, bag: { 1: '5000' } });
  for (const level of [3, 4, 5, 6]) {
    role.parts.levels.passed = level;
    tell(role, 'levelPassed', { level });
  }
  await until(user.levels.loadData());
  await loadView('LimitGiftView');
  await openView('LimitGiftView');
  await advance(500);
  const shown = () => rowsIn(viewOf('LimitGiftView')!.giftgrp).map(({ data }) => data.id);
  const before = shown();
  for (const slot of slotsOf(services.limitGift.ShowGiftData[0])) {
    services.limitGift.getLimitGiftReq({ ...slot, id: before[0] });
    await advance(200);
  }
  expect([shown(), services.limitGift.ShowGiftData[0].id === before[0]]).toEqual([before, false]);
});
