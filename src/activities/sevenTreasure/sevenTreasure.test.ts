import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { advance } from '../../engine/testing.ts';
import { SevenTreasureViewModel } from './SevenTreasureViewModel.ts';

test('gifts are bought one a day, each after the one before it; the shop takes what they bring', async () => {
  const { world, until, role } = await login({ bag: { 21: '40' } });
  runCommand(world, '/activity', '{"id":10014,"state":"open","seconds":600000}');
  await advance(200);
  const shown = SevenTreasureViewModel.getInst();
  shown.setCanBuyGiftId();
  expect([shown.giftId, shown.canBuyGift(1), shown.canBuyGift(2)]).toEqual([1, true, false]);
  await until(services.recharge.buyOffer(5161));
  await advance(200);
  expect([shown.getGiftVoHasBuy(1), shown.canBuyGift(2), role.parts.bag[4831]]).toEqual([true, false, '30']);
  await until(shown.buyItem(1, 1));
  await expect(until(shown.buyItem(2, 1))).rejects.toMatchObject({ state: expect.any(Number) });
  runCommand(world, '/clock', '{"days":1}');
  await advance(1100);
  shown.setCanBuyGiftId();
  expect([shown.giftId, shown.canBuyGift(2)]).toEqual([2, true]);
});
