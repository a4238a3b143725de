import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const MEDAL = 4821;

async function join(bag: Record<number, string> = {}, promotion: object = {}) {
  const game = await login({ levels: { passed: 20 }, bag, promotion });
  runCommand(game.world, '/activity', JSON.stringify({ id: 10064, state: 'open' }));
  await advance(1500);
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(shown);
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const model = PromoteViewModel.getInst();
  const awards = () => shown.mock.calls.filter(([ob]) => ob?.length).length;
  return { ...game, model, told, awards, claim: (act: unknown) => game.until(act as Promise<unknown>) };
}

test('the awards of a draw wait for the light', async () => {
  const { model, told, awards, claim, world, role } = await join({ [MEDAL]: '20' });
  vi.spyOn(world, 'random').mockReturnValue(0.5);
  model.draw(1);
  expect(told).toHaveBeenLastCalledWith(i18n(4030));
  await claim(model.setDrawIndex(1));
  await openView('PromoteDrawView');
  await advance(300);
  await claim(model.draw(1));
  await advance(1500);
  expect(awards()).toBe(0);
  await advance(1000);
  expect(awards()).toBe(1);

  await claim(model.draw(10));
  await advance(3500);
  expect([awards(), role.parts.bag[MEDAL]]).toEqual([2, '9']);

  model.isSkipTween = true;
  await claim(model.draw(1));
  expect(awards()).toBe(3);
  await drill(world, 2254, () => model.draw(1));

  // each round asks anew for the final award
  for (const state of ['gone', 'open']) {
    runCommand(world, '/activity', JSON.stringify({ id: 10064, state }));
    await advance(1500);
  }
  expect(model.curRewardIdx).toBe(-1);
});

test('what draws cost can be exchanged, and draws bring awards of their own', async () => {
  const { model, role, claim, awards } = await join({ 1: '600' }, { did: 0, draws: 30, ahg: [10] });
  await loadView('PromoteDrawBuyView');
  await claim(model.draw(10));
  await advance(100);
  expect(viewOf('PromoteDrawBuyView')).toBeDefined();
  await claim(model.exchange(10));
  expect([role.parts.bag[MEDAL], role.parts.bag[1], model.exchangeLessTimes]).toEqual(['10', '0', 190]);
  const places = () => model.getRewardShowList(true).map(({ targetValue }) => targetValue);
  expect(places()).toEqual([30, 60, 100, 200, 10]);
  await claim(model.getAccumReward(30));
  expect([places(), awards()]).toEqual([[60, 100, 200, 10, 30], 2]);
});

test('recharges count by their day and one by one', async () => {
  const { model, role, claim, told } = await join();
  const [row] = model.rechargeShowList.get(6)!;
  tell(role, 'moneyPaid', { pid: 1, price: 30 });
  await advance(100);
  expect([[6, 30, 98].map(model.getRechargeDay), [6, 30, 98].map(model.getRechargeRed)]).toEqual([[1, 1, 0], [true, true, false]]);
  await claim(model.getContinuationReward(row));
  model.getContinuationReward(row);
  expect(told).toHaveBeenLastCalledWith(i18n(10));
  model.getContinuationReward(model.rechargeShowList.get(6)![1]);
  expect(told).toHaveBeenLastCalledWith(i18n(3900));
  await claim(model.getDailyRecharge());
  const singles = () => model.getSingleShowList().map(model.getSingleLessTimes.bind(model));
  expect(singles()).toEqual([1, 1, 0, 0, 0]);
  await claim(model.getSingleReward(model.getSingleShowList()[1]));
  expect([singles(), model.hasGetDailyReward]).toEqual([[1, 0, 0, 0, 0], true]);
  // an amount that comes again: its last rows count
  const rowOf = (id: number, g: number) => ({ id, g, d: 1, n: '', r: [] });
  model.dataVo!.conf!.con = { 1: rowOf(1, 6), 2: rowOf(2, 6), 3: rowOf(3, 30), 4: rowOf(4, 6) };
  expect([...model.rechargeShowList].map(([g, rows]) => [g, rows.map(({ id }) => id)])).toEqual([[6, [4]], [30, [3]]]);
});

test('after a claim the days of another amount stand in their own order', async () => {
  const { until } = await join({}, { days: { 6: 3, 30: 1 }, chg: [1] });
  await until(openView('PromoteRechargeView'));
  await advance(1000);
  const { grpList, tabView } = viewOf('PromoteRechargeView')!;
  tap(rowsIn(grpList)[0].btn);
  await advance(1500);
  tabView.onButtonClick(1);
  await advance(500);
  expect(rowsIn(grpList).map(({ data }) => data.title)).toEqual([1, 3, 5].map((days) => `充值满 ${days} 天`));
});

test('a page that the player closes leads back to the menu, one that the scene closes does not', async () => {
  const { model, claim, told } = await join();
  await loadView('PromoteMainView');
  await openView('PromoteSignView');
  await advance(100);
  expect(model.curSignDay).toBe(1);
  await claim(model.getLoginReward(1));
  model.getLoginReward(2);
  expect([told.mock.lastCall, model.isShowSignRed, model.setCurSignDay]).toEqual([[i18n(9)], false, 2]);
  viewOf('PromoteSignView')!.closeWidget();
  await advance(100);
  expect(viewOf('PromoteMainView')).toBeDefined();
  closeView('PromoteMainView');
  await openView('PromoteRechargeView');
  await advance(100);
  App.ViewMgr.closeAll();
  await advance(100);
  expect(viewOf('PromoteMainView')).toBeUndefined();
});
