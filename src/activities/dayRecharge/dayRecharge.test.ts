import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, viewOf } from '../../core/views.ts';
import { advance, tick } from '../../engine/testing.ts';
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

test.each([
  { id: 10013, shown: () => DayRchargeViewModel.getInst().curIndexDay, choose: (day: number) => DayRchargeViewModel.getInst().setcurIndex(day) },
  { id: 10055, shown: () => user.activity.models[10055].day, choose: (day: number) => user.activity.models[10055].setDay(day) },
])('the page of $id goes on with the next day, unless the player has chosen another', async ({ id, shown, choose }) => {
  const { world } = await login({ levels: { passed: 100 } });
  runCommand(world, '/activity', JSON.stringify({ id, state: 'gone' }));
  runCommand(world, '/activity', JSON.stringify({ id, state: 'open', seconds: 700_000 }));
  await advance(200);
  route(20018, id);
  while (!viewOf('ActivityView')?.grpContainer.numChildren) await tick();
  await advance(500);
  const midnight = async () => {
    runCommand(world, '/clock', '{"days":1}');
    await advance(1500);
    return shown();
  };
  const days = [shown(), await midnight(), await midnight()];
  choose(1);
  expect([services.activityView.section, days, await midnight()]).toEqual([id, [1, 2, 3], 1]);
  closeView('ActivityView');
});
