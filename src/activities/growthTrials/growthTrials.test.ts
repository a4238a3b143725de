import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { GrowthTaskKind } from '../../core/kinds/featureKinds.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { GrowthTrialsViewModel } from './GrowthTrialsViewModel.ts';

const { dayTask, transTask, dayBuy } = GrowthTaskKind;

async function begin(parts: Record<string, object> = {}) {
  const game = await login(parts);
  const turn = async (state: string) => {
    runCommand(game.world, '/activity', JSON.stringify({ id: 10062, state, seconds: 600_000 }));
    await advance(300);
  };
  await turn('gone');
  await turn('open');
  const trials = GrowthTrialsViewModel.getInst();
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  vi.spyOn(ItemUtils, 'showPaid').mockImplementation(ItemUtils.showAward);
  const gains = () => shown.mock.calls.filter(([awards]) => awards?.length).length;
  return { ...game, turn, shown: trials, model: trials.getModel(), gains };
}

test('tasks are claimed once and fill the bar; a box that was reached is paid out after the end too', async () => {
  const { until, turn, role, shown, model, gains } = await begin();
  expect([shown.currentTaskList, shown.isShowTabReddots(dayTask), shown.isRed]).toEqual([[], false, 1]);
  shown.updateTaskDayOrPageId(dayTask, 2);
  expect([shown.isShowTabReddots(dayTask), shown.isShowTabReddots(transTask)]).toEqual([true, false]);
  const [{ id }] = shown.currentTaskList;
  await until(model.getItemGift(id, dayTask + 1));
  expect([shown.currentTaskList.at(-1)!.id, shown.growthTrialsDataVo!.cum, shown.isRed, gains()]).toEqual([id, 5, 0, 1]);
  await expect(until(model.getItemGift(id, dayTask + 1))).rejects.toMatchObject({ state: 1203 });

  (role.parts.growthTrials as { cum: number }).cum = 60;
  await turn('closed');
  expect(shown.getBoxData.map(({ state }) => state).slice(0, 3)).toEqual([RewardState.NOTGET, RewardState.NOTGET, RewardState.NOTATTAIN]);
  await until(shown.getStepReward(20) as Promise<void>);
  expect([shown.getBoxData[0].state, gains()]).toEqual([RewardState.HASGET, 2]);
  await expect(until(model.reqReceOrCost(11))).rejects.toBeDefined();
});

test('offers are free, cost an item or money; each brings its goods once, and stays where it is', async () => {
  const { until, role, shown, model, gains } = await begin({ bag: { 1: '100', 21: '40' } });
  shown.updateTaskDayOrPageId(dayBuy, 0);
  await until(model.reqReceOrCost(11));
  await until(model.reqReceOrCost(12));
  expect([role.parts.bag[1], shown.currentOffers.map(({ idx }) => idx), gains()]).toEqual(['40', [11, 12, 13], 2]);
  await expect(until(model.reqReceOrCost(12))).rejects.toBeDefined();
  await until(model.buy(5651));
  await advance(200);
  expect([shown.hb, role.parts.bag[21], gains()]).toEqual([{ 11: 1, 12: 1, 13: 1 }, '34', 3]);
});

test('changes of unknown tasks are ignored; a record without counts stands for none', async () => {
  const { shown, model } = await begin();
  const before = Object.keys({ ...shown.dms, ...shown.tms }).length;
  model.updateByServer({ uml: { 999: { f: 1, r: 0 }, 201: { f: 1, r: 0, p: 30 } }, hg: undefined, hb: undefined, cum: undefined });
  expect([Object.keys({ ...shown.dms, ...shown.tms }).length, shown.tms[201].f, shown.getBoxData[0].state]).toEqual([before, 1, RewardState.NOTATTAIN]);
  shown.visit(1);
  expect(shown.btnLeftTabReds.map(({ redFlag }) => redFlag)).toEqual([false, false, true, true, true]);
});

test('an offer tells what its buyer lacks, and how often it can still be had', async () => {
  const { until, shown, model } = await begin({ bag: { 1: '59' } });
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  await openView('GrowthTrialsView');
  shown.updateTaskDayOrPageId(dayBuy, 0);
  await advance(300);
  await until(model.reqReceOrCost(11));
  await advance(100);
  const rows = viewOf('GrowthTrialsView')!.grpList.getComponent(ListBind)!.itemList.getListData() as CommRowData[];
  expect(rows.map(({ flow }) => flow?.map(({ text }) => text).join(''))).toEqual([
    '今日可购 0/1', expect.stringContaining('今日可购 2/2'), expect.stringContaining('活动可购 3/3'),
  ]);
  rows[1].onTap!();
  expect(told).toHaveBeenCalledWith(i18n(8061, ItemConfig.getData(1)!.name));
});
