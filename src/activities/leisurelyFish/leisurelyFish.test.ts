import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { loadView } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { LeisurelyFishViewModel } from './LeisurelyFishViewModel.ts';

const BAIT = 4842;

async function atPond(bait: string, past: object = {}) {
  const game = await login({ levels: { passed: 20 }, bag: { [BAIT]: bait }, ...past });
  // The event is opened by a command after login, and the time that is let pass afterwards gives
  // the client the chance to learn of it.
  runCommand(game.world, '/activity', '{"id":10046,"state":"open","seconds":600000}');
  await Promise.all([loadView('ActivityView'), loadView('LeisurelyFishView')]);
  await advance(1100);
  const shown = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  // Counts only the calls that carried awards, so an empty one is no win. Ten casts in one request
  // add one win, not ten.
  return { ...game, model: LeisurelyFishViewModel.getInst(), wins: () => shown.mock.calls.filter(([awards]) => awards?.length).length };
}

test('a cast is shown when the fish is out of the water', async () => {
  const { model, role, until, wins, world } = await atPond('20');
  const bait = Number(role.parts.bag[BAIT]);
  route(6903);
  await advance(600);
  await until(model.getFishSource(1));
  // The awards are still held back 1.5 seconds after the answer; by 4 seconds they must have been
  // shown.
  await advance(1500);
  expect(wins()).toBe(0);
  await advance(2500);
  expect(wins()).toBe(1);
  await until(model.getFishSource(10));
  await advance(4500);
  // One cast and then ten make 11 bait, so each cast costs one.
  expect([wins(), Number(role.parts.bag[BAIT])]).toEqual([2, bait - 11]);
  // without the animation at once
  await until(model.skip());
  await until(model.getFishSource(1));
  await advance(50);
  // Just 50 ms are enough now, as no animation is awaited. The casts add up to 1 + 10 + 1 = 12.
  expect([wins(), model.getModel().data!.cn]).toEqual([3, 12]);
  await drill(world, 2202, () => model.getFishSource(1));
});

test('boxes open by casts, each once; nothing works any more when the event is over', async () => {
  const { model, role, until, world } = await atPond('0', { leisurelyFish: { cn: 30 } });
  const states = () => model.finshBoxDatas.map(({ state }) => state);
  const { NOTGET, NOTATTAIN, HASGET } = RewardState;
  // 30 casts reach the boxes for 10 and for 30; a box is reached when the casts equal its number.
  expect(states()).toEqual([NOTGET, NOTGET, NOTATTAIN, NOTATTAIN]);
  await until(model.getFishBoxAward(30));
  expect(states()).toEqual([NOTGET, HASGET, NOTATTAIN, NOTATTAIN]);
  // The view model sends a second claim all the same; it's the server's answer that rejects it.
  await expect(until(model.getFishBoxAward(30))).rejects.toMatchObject({ state: 1203 });
  const { [BAIT]: held } = role.parts.bag;
  runCommand(world, '/activity', '{"id":10046,"state":"closed"}');
  await advance(1100);
  // Both calls resolve without an error after the end, but neither takes bait nor claims the box,
  // which now reads as not reached.
  await until(Promise.all([model.getFishSource(1), model.getFishBoxAward(10)]));
  expect([role.parts.bag[BAIT], states()[0], model.getModel().reddotNum]).toEqual([held, NOTATTAIN, 0]);
  // what was reached comes by mail
  runCommand(world, '/activity', '{"id":10046,"state":"gone"}');
  expect(role.parts.mail.list).toContainEqual(expect.objectContaining({ t: '悠闲垂钓奖励', att: [{ k: 1022, v: 2 }, { k: 1002, v: 10 }] }));
});
