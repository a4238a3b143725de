import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

const COIN = 1332;

test('coins pay first, but never only a part of ten draws; cheaper is money alone', async () => {
  const { role, until } = await login({ levels: { passed: 20 }, bag: { [COIN]: '9', 1: '2000' } });
  const model = services.heroGashapon;
  expect([model.getCurCostByNum(1, true), model.getCurCostByNum(10), model.getCurCostByNum(10, true)])
    .toMatchObject([{ k: COIN, v: 1 }, { k: 1, v: 1200 }, { k: 1, v: 880 }]);
  vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  await until(model.heroGashapon(10, false));
  expect([role.parts.bag[COIN], role.parts.bag[1]]).toEqual(['9', '800']);
  // chests and keys fit the campaign
  const held = () => model.gashaponRewards.map(({ k }) => k).filter((k) => k > 1200 && k < 1220);
  expect(held()).toEqual([1211, 1201]);
  vi.spyOn(user.levels, 'passLevel', 'get').mockReturnValue(150);
  expect(held()).toEqual([1213, 1203]);
  vi.restoreAllMocks();
});

test('the prizes show when the capsule has come', async () => {
  const { role, until, world } = await login({ levels: { passed: 20 }, bag: { [COIN]: '30' } });
  const show = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  const shown = () => show.mock.calls.filter(([awards]) => awards?.length).length;
  await loadView('HeroGashaponView');
  expect(user.heroGashapon.getReddot()).toBe(true);
  route(4304);
  await advance(600);
  expect(user.heroGashapon.getReddot()).toBe(false);
  await until(services.heroGashapon.heroGashapon(1, false));
  await advance(500);
  expect([shown(), role.parts.bag[COIN]]).toEqual([0, '29']);
  await advance(4500);
  expect(shown()).toBe(1);
  await drill(world, 4931, () => user.heroGashapon.heroGashapon(1));
  vi.restoreAllMocks();
});
