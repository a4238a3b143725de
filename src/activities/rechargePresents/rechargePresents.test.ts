import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { RechargePresentViewModel } from './RechargePresentViewModel.ts';

test('a gift is bought after recharging enough, and brings one award a day', async () => {
  const { world, role, until } = await login({ bag: { 1: '400' } });
  runCommand(world, '/activity', '{"id":10036,"state":"open","seconds":700000}');
  tell(role, 'moneyPaid', { pid: 2, price: 30 });
  await advance(200);
  const shown = RechargePresentViewModel.getInst();
  const reds = () => shown.btnTabReds.map(({ redFlag }) => redFlag);
  expect([reds(), shown.curTabIndex]).toEqual([[true, false, false], 0]);
  shown.lookAt(0);
  expect(reds()).toEqual([false, false, false]);
  await until(shown.buyItemGift(1));
  await expect(until(shown.buyItemGift(2))).rejects.toMatchObject({ state: 1001 });
  await until(shown.getItemGift(101));
  await expect(until(shown.getItemGift(102))).rejects.toMatchObject({ state: 1001 });
  expect([reds()[0], role.parts.bag[1]]).toEqual([false, '100']);
  runCommand(world, '/clock', '{"days":1}');
  await advance(1100);
  expect(reds()[0]).toBe(true);
  // the last day still hands out what its turn has come for, and the rest comes by mail
  runCommand(world, '/activity', '{"id":10036,"state":"closed"}');
  await advance(200);
  await until(shown.getItemGift(102));
  runCommand(world, '/activity', '{"id":10036,"state":"gone"}');
  const mails = () => role.parts.mail.list.filter(({ t }: { t: string }) => t === '充值赠礼奖励');
  expect(mails()).toMatchObject([{ att: [{ k: 1022, v: '8' }, { k: 1012, v: 10 }, { k: 1013, v: 3 }, { k: 1002, v: 20 }, { k: 1214, v: 1 }] }]);
  runCommand(world, '/activity', '{"id":10036,"state":"open"}');
  expect(mails()).toHaveLength(1);
});

test('an offer whose time is up is replaced by the next one', async () => {
  const { world } = await login();
  runCommand(world, '/activity', '{"id":10003,"state":"open","seconds":700000}');
  await advance(200);
  const model = user.activity.models[10003];
  const first = model.data!.cf.pid;
  runCommand(world, '/clock', '{"hours":6}');
  model.cd = 500;
  await advance(1500);
  expect([model.data!.cf.pid === first, model.cd > 0]).toEqual([false, true]);
});
