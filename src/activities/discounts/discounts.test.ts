import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { Group } from '../../engine/components/Group.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { DiscountHost } from './DiscountHost.ts';

const { NOTATTAIN, NOTGET, HASGET } = RewardState;

test('studies count towards boxes, which are taken once; the bar comes and goes with its event', async () => {
  const { world, role, until } = await login({ levels: { passed: 60 }, bag: { 1: '9000' }, modules: { camp: 1 }, discount10030: { n: 25, hg: [1] } });
  const order = async (state: string) => {
    runCommand(world, '/activity', JSON.stringify({ id: 10030, state }));
    await advance(1500);
  };
  await order('open');
  const model = user.activity.models[10030];
  expect(services.heroModule.moduleDisRed).toBe(false);
  await until(user.heroModule.reqStduy(10));
  await advance(200);
  expect(model.boxes.map(({ state }) => state)).toEqual([HASGET, NOTGET, NOTATTAIN, NOTATTAIN]);
  // ten studies at their lower price
  expect([role.parts.bag[1], services.heroModule.moduleDisRed]).toEqual(['7600', true]);

  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  await until(model.getReward(2));
  await expect(until(model.getReward(2))).rejects.toMatchObject({ state: 1203 });
  expect([model.boxes[1].state, shown.mock.calls.length, services.heroModule.moduleDisRed]).toEqual([HASGET, 1, false]);

  const changed = vi.fn();
  const [host, group] = [new DiscountHost(10030, '模组', changed), new Group()];
  host.open(group);
  expect([host.isOpen, group.numChildren]).toEqual([true, 1]);
  await order('gone');
  expect([host.isOpen, group.numChildren, changed.mock.calls.length]).toEqual([false, 0, 1]);
  await order('open');
  expect([host.isOpen, group.numChildren, changed.mock.calls.length]).toEqual([true, 1, 2]);
  await order('closed');
  expect([host.isOpen, group.numChildren, changed.mock.calls.length]).toEqual([false, 1, 3]);
  host.close();
  vi.restoreAllMocks();
});

test.each<[number, () => Promise<unknown>]>([
  [10017, () => user.monopoly.reqThrow(1)], [10018, () => user.luckyDraw.luckDraw(1)],
  [10020, () => user.heroGashapon.heroGashapon(1)], [10030, () => user.heroModule.reqStduy(1)],
])('who pays as event %i begins or ends is not charged the price of then', async (id, draw) => {
  const { world, role, until } = await login({ levels: { passed: 100 }, bag: { 1: '9000' }, modules: { camp: 1, free: Infinity } });
  vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  await advance(1500);
  for (const state of ['open', 'closed']) {
    const had = role.parts.bag[1];
    runCommand(world, '/activity', JSON.stringify({ id, state }));
    await expect(until(draw())).rejects.toMatchObject({ state: 1001 });
    expect(role.parts.bag[1]).toBe(had);
    await advance(2500);
    await until(draw());
    expect(role.parts.bag[1]).not.toBe(had);
  }
  vi.restoreAllMocks();
});
