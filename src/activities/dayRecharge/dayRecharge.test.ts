import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { DayRchargeViewModel, DayState } from './DayRchargeViewModel.ts';

test('a day that was paid for is claimed once; enough such days bring the last award', async () => {
  const { world, role, until } = await login();
  // the calendar's round may be under way: this one begins today
  runCommand(world, '/activity', '{"id":10013,"state":"gone"}');
  runCommand(world, '/activity', JSON.stringify({ id: 10013, state: 'open', seconds: 700_000 }));
  await advance(200);
  const model = user.activity.models[10013];
  const shown = DayRchargeViewModel.getInst();
  const states = () => [1, 2, 3, 4, 5, 6].map((day) => shown.stateOf(day));
  for (let day = 1; day <= 5; day++) {
    tell(role, 'moneyPaid', { pid: 2, price: day === 2 ? 6 : 30 });
    runCommand(world, '/clock', '{"days":1}');
    await advance(1100);
  }
  const { claim, missed, recharge, claimed } = DayState;
  expect([states(), model.day, model.reddotNum]).toEqual([[claim, missed, claim, claim, claim, recharge], 4, 1]);
  await until(model.dayRechargeReq(1));
  await expect(until(model.dayRechargeReq(1))).rejects.toMatchObject({ state: 1203 });
  await expect(until(model.dayFinalRechargeReq())).rejects.toMatchObject({ state: 1001 });
  tell(role, 'moneyPaid', { pid: 2, price: 98 });
  await advance(200);
  await until(model.dayFinalRechargeReq());
  expect([states()[0], model.day, model.ifg]).toEqual([claimed, 5, 1]);
});
