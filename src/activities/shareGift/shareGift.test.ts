import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { advance } from '../../engine/testing.ts';
import { WxShareGiftViewModel } from './WxShareGiftViewModel.ts';

test('a share a day opens boxes; the last one waits for all others', async () => {
  const { world, until } = await login();
  runCommand(world, '/activity', '{"id":10022,"state":"open","seconds":900000}');
  await advance(200);
  const shown = WxShareGiftViewModel.getInst();
  const model = shown.getModel();
  expect([shown.shareBtnRed, shown.isRed]).toEqual([true, 1]);
  await until(shown.reqShare());
  await expect(until(shown.reqShare())).rejects.toMatchObject({ state: 1001 });
  expect([shown.shareBtnRed, shown.shareBoxDatas[0].state, shown.isRed]).toEqual([false, 1, 1]);
  await until(shown.reqOpenBox(1));
  await expect(until(shown.reqOpenBox(6))).rejects.toMatchObject({ state: 1001 });
  expect(shown.isRed).toBe(0);
  model.customUpdate({ box: [1, 2, 3, 4, 5] });
  expect(shown.ultimaBoxDatas!.state).toBe(1);
});
