import { expect, test, vi } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { neighbours } from '../../../standin/game/crowd.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { playWith, user } from '../../core/user.ts';
import { wallTime } from '../../engine/loop.ts';
import { advance } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';

const SETTINGS = { outputIncome: '1', quickOpen: '2', quickNum: '3', quickCost: '1,1:10;|2,1:20;|3,1:30;', quickItem: '9:1' };

function climb(settings = {}) {
  TableReader.setData({ bravetrial_init: { ...SETTINGS, ...settings } });
  BraveTrialsConfig.load();
  return BraveTrialsModel.getInstance();
}

test('income periods are timed by the idle time that the server tells, and each ends once', () => {
  const { data } = climb();
  data.updateData({ o: 1, mt: 200, t: 125 });
  expect(wallTime() - data.latelyTime).toBe(5000);
  data.updateData({ f: 3 });
  expect([wallTime() - data.latelyTime, data.isUpdateProfit]).toEqual([5000, false]);
  data.latelyTime -= 60_000;
  expect([data.isUpdateProfit, data.isUpdateProfit]).toEqual([true, false]);
});

test('idle time ends at its cap, and never begins before the first barrier', () => {
  const { data } = climb();
  data.updateData({ o: 0, mt: 100, t: 0, qf: 1 });
  data.updateTime(5);
  expect([data.t, data.isUpdateProfit, data.isFreeCount]).toEqual([0, false, false]);
  data.updateData({ o: 2, t: 99.6 });
  expect([data.isStop, data.isFreeCount]).toEqual([false, true]);
  data.updateTime(1.02);
  expect([data.t, data.isStop]).toEqual([100, true]);
  data.updateData({ mt: 0 });
  expect(data.isStop).toBe(false);
});

test('the price of a quick income goes by how many were bought; the last one stays', () => {
  climb();
  playWith({ userVip: { currentVipConfig: { moptime: 2 } as Tables['vip_level'] } });
  expect([5, 4, 1].map((left) => BraveTrialsConfig.getQuickCostData(left).v)).toEqual([10, 20, 30]);
});

test('percentages, and texts of a period', () => {
  climb();
  const model = BraveTrialsViewModel.getInstance();
  expect([1.25, 1, 0.2].map((factor) => model.getValuePercentage(factor))).toEqual(['+25', '+0', '-20']);
  expect(BraveTrialsConfig.showOutputIncome).toBe('');
  climb({ outputIncome: '5' });
  expect(BraveTrialsConfig.showOutputIncome).toBe('5');
});

const PAST = { levels: { passed: 100 }, player: { level: 22 }, bag: { 1: '1000', 2: '0' } };

test('a won fight brings its rewards and income, which gathers at the old rate until the next one', async () => {
  const { role, world, until } = await login({ ...PAST, heroes: { list: [{ id: 21007, lv: 120, star: 10, awk: 1, adv: 1, an: 0 }], formation: { 1: 21007 } } });
  const model = BraveTrialsModel.getInstance();
  const { data } = model;
  expect([data.o, data.mt]).toEqual([0, 0]);
  await until(model.challengeNextLv());
  expect([data.o, data.f, role.parts.bag[1541]]).toEqual([1, 5, '22']);
  pass(world, { seconds: 1300 });
  await until(model.profitRefresh());
  expect(data.bo).toEqual([{ k: 1541, v: 8 }]);
  await until(model.challengeNextLv());
  pass(world, { seconds: 1200 });
  await until(model.profitRefresh());
  expect(data.bo).toEqual([{ k: 1541, v: '18' }]);
  await until(model.getProfit());
  expect([data.bo, data.t, role.parts.bag[1541]]).toEqual([[], 0, '64']);
});

test('a quick income is free once a day, then a ticket pays, then diamonds; refusals send nothing', async () => {
  const { role, world, until } = await login({ ...PAST, braveTrials: { passed: 2, since: wallTime() } });
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const model = services.braveTrialsView;
  await until(model.quickGetProfit());
  await until(model.getProfit());
  expect(tip).toHaveBeenCalledTimes(2);
  role.parts.braveTrials.passed = 3;
  role.parts.bag[1041] = '1';
  await until(user.bag.loadData());
  await until(services.braveTrials.loadData());
  const buy = async (cost?: number) => {
    await until(model.quickGetProfit(cost));
    return [services.braveTrials.data.qf, services.braveTrials.data.qb, role.parts.bag[1041], role.parts.bag[1]];
  };
  expect([await buy(), await buy(1041), await buy(1)]).toEqual([[0, 4, '1', '1000'], [0, 4, '0', '1000'], [0, 3, '0', '980']]);
  pass(world, { days: 1 });
  await advance(100);
  expect([services.braveTrials.data.qf, services.braveTrials.data.qb]).toEqual([1, 4]);
});

test('everybody claims once what somebody passed first; the dot counts what is left', async () => {
  const { role, until } = await login(PAST);
  const model = BraveTrialsModel.getInstance();
  const passed = Object.keys(model.btPassDatas).map(Number);
  expect([passed.length, model.passReddot]).toEqual([7, true]);
  for (const id of passed) await until(model.getPassReward(id));
  expect([role.parts.braveTrials.claimed, model.passReddot]).toEqual([passed, false]);
  await expect(until(model.getPassReward(5))).rejects.toMatchObject({ state: 1203 });
  await expect(until(model.getPassReward(60))).rejects.toMatchObject({ state: 1001 });
});

test('a friend stands at the one barrier that they have come to', async () => {
  const [{ id, name }] = neighbours();
  const { until } = await login({ ...PAST, friends: { friends: [id] } });
  const met: string[] = [];
  for (const barrier of TableReader.rows('bravetrial_barrier')) {
    const { fs = [] } = await until(BraveTrialsModel.getInstance().getFriendsOid(barrier.id));
    met.push(...fs.map(({ n }) => n));
  }
  expect(met).toEqual([name]);
});
