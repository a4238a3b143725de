import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { PowerRankViewModel } from './PowerRankViewModel.ts';

test('what is exchanged up stands last; gifts are sold on some days; the ranking ends before the event', async () => {
  const { world, role, until } = await login({ bag: { 1001: '700', 21: '12' } });
  runCommand(world, '/activity', '{"id":10016,"state":"open","seconds":900000}');
  await advance(200);
  const model = user.activity.models[10016];
  const shown = PowerRankViewModel.getInst();
  expect([shown.isShowRed, shown.powerRankExList.map(({ id }) => id)]).toEqual([true, [1, 2, 3]]);
  await until(model.reqExchange(2, 5));
  expect([shown.isShowRed, shown.powerRankExList.map(({ id }) => id)]).toEqual([false, [1, 3, 2]]);
  await expect(until(model.reqExchange(2, 1))).rejects.toMatchObject({ state: 1001 });
  role.parts.player.score = 1_000_000;
  const sold: boolean[] = [];
  for (let day = 0; day < 7; day++) {
    runCommand(world, '/clock', '{"days":1}');
    await advance(1100);
    sold.push(shown.isGiftOpen);
  }
  expect([sold.filter(Boolean).length, shown.isRankEnd, shown.getRankRewardByRank(3).length]).toEqual([2, true, 3]);
  // its prize is paid then, and not again when the event goes
  const letters = () => role.parts.mail.list.filter(({ t = '' }: { t?: string }) => t.startsWith('战力冲榜')).length;
  expect(letters()).toBe(1);
  runCommand(world, '/activity', '{"id":10016,"state":"gone"}');
  expect(letters()).toBe(1);
});
