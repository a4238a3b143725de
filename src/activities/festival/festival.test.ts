import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { advance } from '../../engine/testing.ts';
import { BoatDay } from './DragonBoatLoginModel.ts';

const begin = async (id: number, past: Record<string, object> = {}) => {
  const game = await login(past);
  runCommand(game.world, '/activity', JSON.stringify({ id, state: 'open', seconds: 600_000 }));
  await advance(1100);
  return game;
};

test('free gifts come each day, limits and prices hold; the closed festival gives nothing', async () => {
  const { world, until, role } = await begin(10042, { bag: { 1: '450' } });
  const model = user.activity.models[10042];
  expect(model.reddotNum).toBe(1);
  await until(model.reqRece(1));
  expect([model.reddotNum, model.gifts.at(-1)!.confData.idx]).toEqual([0, 1]);
  await until(model.reqRece(2));
  await until(model.reqRece(2));
  await expect(until(model.reqRece(2))).rejects.toMatchObject({ state: expect.any(Number) });
  expect(role.parts.bag[1]).toBe('100');
  runCommand(world, '/activity', '{"id":10042,"state":"closed"}');
  await advance(1100);
  expect([model.isClose, model.isRed]).toEqual([true, false]);
});

test('tasks are listed by page, what can be claimed first', async () => {
  const { until } = await begin(10043);
  const model = user.activity.models[10043];
  expect([model.pages, model.tasksOf(1).map(({ id }) => id), model.isPageRed(1), model.isPageRed(2)]).toEqual([[1, 2, 3], [1, 2, 3, 4], true, false]);
  await until(model.updatedatasByRece(1));
  await expect(until(model.updatedatasByRece(2))).rejects.toMatchObject({ state: 1001 });
  expect([model.tasksOf(1).map(({ id }) => id), model.reddotNum]).toEqual([[2, 3, 4, 1], 0]);
});

test('a missed day of the race is made up for at a price, and asks for it once', async () => {
  const { world, until, role } = await begin(10055, { bag: { 1: '60' } });
  const model = user.activity.models[10055];
  await until(model.getRece(1));
  runCommand(world, '/clock', '{"days":2}');
  await advance(2000);
  const { claimed, missed, ready, ahead } = BoatDay;
  expect([1, 2, 3, 4].map((day) => model.stateOf(day))).toEqual([claimed, missed, ready, ahead]);
  expect(model.isNews(2)).toBe(true);
  model.setDay(2);
  expect(model.isNews(2)).toBe(false);
  await expect(until(model.getRece(2))).rejects.toMatchObject({ state: 1001 });
  await until(model.getAdd(2));
  expect([model.stateOf(2), role.parts.bag[1] ?? '0']).toEqual([claimed, '0']);
});

test('holidays: all that waits is claimed at once', async () => {
  const { until } = await begin(10044);
  const model = user.activity.models[10044];
  await until(model.updatedatasByRece());
  expect([model.isShowRed, model.getGiftDataVo.filter(({ isGet }) => isGet).length]).toEqual([false, model.data!.d]);
  await expect(until(model.updatedatasByRece())).rejects.toMatchObject({ state: 1001 });
});
