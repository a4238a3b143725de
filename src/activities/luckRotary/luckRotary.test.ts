import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { closeView, loadView } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { LuckRotaryViewModel } from './LuckRotaryViewModel.ts';

const TICKET = 4841;
const PAGE = 4106;

async function atRing(bag: Record<number, string>) {
  const game = await login({ levels: { passed: 40 }, bag });
  runCommand(game.world, '/activity', '{"id":10007,"state":"open","seconds":600000}');
  await Promise.all([loadView('ActivityView'), loadView('LuckRotaryView')]);
  await advance(1100);
  const shown = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  route(PAGE);
  await advance(600);
  return { ...game, model: LuckRotaryViewModel.getInstance(), wins: () => shown.mock.calls.length };
}

test('what was won shows when the light rests; who closes the page in between finds it free again', async () => {
  const { model, until, wins, world } = await atRing({ [TICKET]: '20' });
  await until(model.isNeedBuy(1));
  // no other draw before the light rests
  await until(model.isNeedBuy(1));
  await advance(4000);
  expect([wins(), model.getModel().rotaryIntegral]).toEqual([0, 10]);
  // its way is as long as the dice say
  for (let half = 0; half < 30 && !wins(); half++) await advance(500);
  expect([wins(), model.resultId]).toEqual([1, 0]);

  await until(model.isNeedBuy(10));
  await advance(500);
  closeView('ActivityView');
  expect([wins(), model.resultId]).toEqual([1, 0]);
  await drill(world, 2115, () => model.isNeedBuy(1));
});

test('tickets pay first, then diamonds; boxes open by score', async () => {
  const { model, until, role } = await atRing({ 1: '700' });
  closeView('ActivityView');
  const tickets = Number(role.parts.bag[TICKET]);
  for (let i = 0; i < tickets; i++) await until(model.isNeedBuy(1));
  expect([role.parts.bag[TICKET] ?? '0', role.parts.bag[1]]).toEqual(['0', '700']);
  await until(model.isNeedBuy(10));
  expect([role.parts.bag[1], model.getModel().rotaryIntegral]).toEqual(['100', (tickets + 10) * 10]);
  await until(model.getModel().reqReceive(100));
  await expect(until(model.getModel().reqReceive(300))).rejects.toMatchObject({ state: 1001 });
});
