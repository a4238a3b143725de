import { expect, test } from 'vitest';
import { pay } from '../../../standin/game/bag.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { ConsumeRequiteViewModel } from './ConsumeRequiteViewModel.ts';
import { CumulativeBenefitsViewModel } from './CumulativeBenefitsViewModel.ts';

test('diamonds spent during the event reach its steps, what can be claimed comes first', async () => {
  const { world, role, until } = await login({ bag: { 1: '1000' } });
  runCommand(world, '/activity', '{"id":10031,"state":"open"}');
  await advance(200);
  const model = user.activity.models[10031];
  const steps = () => ConsumeRequiteViewModel.getInst().consumeRequiteDatas.map(({ confData }) => confData.index).slice(0, 3);
  expect(model.reddotNum).toBe(0);
  pay(role, [{ k: 1, v: 350 }]);
  await advance(200);
  expect([model.hadConsume, model.reddotNum, steps()]).toEqual([350, 1, [1, 2, 3]]);
  await until(model.reqRece(1));
  await expect(until(model.reqRece(3))).rejects.toMatchObject({ state: 1001 });
  expect(steps()).toEqual([2, 3, 4]);
  // what was reached in time can be claimed after the close
  runCommand(world, '/activity', '{"id":10031,"state":"closed"}');
  await advance(1100);
  await until(model.reqRece(2));
  expect(steps()).toEqual([3, 4, 5]);
});

test('steps of recharging are claimed while the event runs', async () => {
  const { world, role, until } = await login();
  runCommand(world, '/activity', '{"id":10063,"state":"open"}');
  await advance(200);
  const model = user.activity.models[10063];
  tell(role, 'moneyPaid', { pid: 2, price: 30 });
  await advance(200);
  await until(model.reqRece(2));
  expect(CumulativeBenefitsViewModel.getInst().CumulativeBenefitsDatas.map(({ idx }) => idx)).toEqual([1, 3, 4, 5, 6, 2]);
  expect(model.reddotNum).toBe(1);
  runCommand(world, '/activity', '{"id":10063,"state":"closed"}');
  await advance(200);
  expect(model.reddotNum).toBe(0);
  runCommand(world, '/activity', '{"id":10063,"state":"gone"}');
  await advance(1100);
  await expect(until(model.reqRece(1))).rejects.toMatchObject({ state: expect.any(Number) });
});
