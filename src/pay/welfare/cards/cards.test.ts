import { expect, test, vi } from 'vitest';
import { drill } from '../../../../standin/drill.ts';
import { runCommand } from '../../../../standin/game/commands.ts';
import { login } from '../../../../standin/login.ts';
import { EventMgr } from '../../../boot/EventMgr.ts';
import { user } from '../../../core/user.ts';
import { viewOf } from '../../../core/views.ts';
import { advance, tap } from '../../../engine/testing.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { FlopGiftData } from './FlopGiftData.ts';
import { FlopGiftViewModel } from './FlopGiftViewModel.ts';

const HIDDEN = [4, 7, 2, 9, 10, 1, 3, 5, 8, 6];

test('cards turn for tickets; after the best one only a new deal goes on', async () => {
  const { role, until, world } = await login({ levels: { passed: 10 }, bag: { 1335: '20' }, cardFlip: { hidden: HIDDEN } });
  await advance(300);
  const model = FlopGiftViewModel.getInst();
  const turned = vi.fn();
  EventMgr.inst.on(FlopGiftData.FAST_ANIMATION, turned);
  await until(model.flopGiftReq(2));
  expect([[...user.flopgift.gc], user.flopgift.sp, role.parts.bag[1335], role.parts.bag[1204]]).toEqual([[[2, 2]], 0, '19', '1']);
  await expect(until(model.flopGiftReq(2))).rejects.toMatchObject({ state: 1001 });
  await until(model.flopGiftReq(5));
  await until(model.fastFlopGiftReq());
  expect([user.flopgift.gc.size, user.flopgift.sp, turned.mock.calls.length]).toEqual([2, 1, 0]);
  await until(model.refreshReq());
  role.parts.bag[1335] = '4';
  await until(model.fastFlopGiftReq());
  expect([user.flopgift.gc.size, turned.mock.calls.length, role.parts.bag[1335] ?? '0']).toEqual([4, 1, '0']);
  Object.assign(role.parts, { cardFlip: { ...role.parts.cardFlip as object, hidden: HIDDEN, open: {} } });
  role.parts.bag[1335] = '9';
  let place = 0;
  await drill(world, 4682, () => user.flopgift.flopGiftReq(place++));
});

test('tickets: the first of a day for half, all for less during the event; what the pop-up says is paid', async () => {
  const { role, until, world } = await login({ levels: { passed: 10 }, bag: { 1: '1000' } });
  await advance(300);
  const ask = vi.spyOn(CommonUtils, 'showBuyItem').mockImplementation(() => {});
  const buy = async (count: number) => {
    FlopGiftViewModel.getInst().openBuyItem();
    await until(Promise.resolve(ask.mock.lastCall![0].buyCallFunc!(count)));
    return [role.parts.bag[1], user.flopgift.tb];
  };
  expect(await buy(4)).toEqual(['850', 4]);
  expect(await buy(1)).toEqual(['790', 5]);
  runCommand(world, '/activity', JSON.stringify({ id: 10026, state: 'open' }));
  await advance(1500);
  expect(await buy(1)).toEqual(['742', 6]);
  expect(await buy(100)).toEqual(['742', 6]);
  vi.restoreAllMocks();
  // it ends while a purchase is on its way: nobody pays the new price for the old one
  const late = advance(300);
  runCommand(world, '/activity', JSON.stringify({ id: 10026, state: 'closed' }));
  await expect(user.flopgift.buyItemReq(1)).rejects.toBeDefined();
  await late;
  runCommand(world, '/activity', JSON.stringify({ id: 10026, state: 'open' }));
  await advance(1500);
  expect(role.parts.bag[1]).toBe('742');
  // the event ends before the player's eyes: they are asked anew, at the price of now
  FlopGiftViewModel.getInst().openBuyItem();
  await advance(500);
  runCommand(world, '/activity', JSON.stringify({ id: 10026, state: 'closed' }));
  await advance(1500);
  const popUp = () => viewOf('CommonBuyItemView')!;
  popUp().maxMin.changeNum(1);
  const { btnBuy } = popUp();
  const finger = btnBuy.toStage(btnBuy.width / 2, btnBuy.height / 2);
  for (const apart of [100, 180, 250, 500]) {
    tap(finger);
    await advance(apart);
  }
  expect([role.parts.bag[1], popUp() !== undefined]).toEqual(['742', true]);
  popUp().maxMin.changeNum(1);
  tap(popUp().btnBuy);
  await advance(500);
  expect([role.parts.bag[1], popUp()]).toEqual(['682', undefined]);
});
