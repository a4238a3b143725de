import { expect, test } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { DailyGiftPackViewModel } from './DailyGiftPackViewModel.ts';
import { DailyPreferentialViewModel } from './DailyPreferentialViewModel.ts';

const begin = async (id: number, past = {}) => {
  const game = await login(past);
  runCommand(game.world, '/activity', JSON.stringify({ id, state: 'open' }));
  await advance(200);
  return game;
};

test('awards of packs grow with the campaign, and the free one is claimed once a day', async () => {
  const { until, role, world } = await begin(10001, { levels: { passed: 40 }, bag: { 21: '6' } });
  const model = user.activity.models[10001];
  const packs = () => DailyGiftPackViewModel.getInst().giftPackListData;
  expect([model.reddotNum, packs()[0].rwList[0]]).toEqual([1, { k: 1, v: 60 }]);
  await until(model.reqReceiveGiftPack(1));
  expect([model.reddotNum, packs()[0].isSoldOut, role.parts.bag[1]]).toEqual([0, true, '60']);
  await expect(until(model.reqReceiveGiftPack(1))).rejects.toMatchObject({ state: 1203 });
  await until(model.buy(5101));
  await advance(200);
  expect(packs().map(({ buyCount }) => buyCount)).toEqual([1, 1, 0, 0]);
  runCommand(world, '/clock', '{"days":1}');
  await advance(1100);
  expect([model.reddotNum, packs()[1].buyCount]).toEqual([1, 0]);
});

test('packs tell what they are worth in the shops, which is more than they cost', async () => {
  for (const passed of [0, 200]) {
    await begin(10001, { levels: { passed } });
    const paid = DailyGiftPackViewModel.getInst().giftPackListData.filter(({ isFree }) => !isFree);
    expect(paid.map(({ vd, pid }) => Number(vd) > TableReader.row('recharge_base', pid!)!.price)).toEqual([true, true, true]);
  }
});

test('all packs at once are for who has bought none alone; packs that are gone stand last', async () => {
  const { until, role } = await begin(10012, { bag: { 21: '60' } });
  const model = user.activity.models[10012];
  const shown = DailyPreferentialViewModel.getInst();
  await until(model.getDaily());
  expect([shown.isSingleBuy, shown.waresDatas.map(({ taskId }) => taskId)]).toEqual([false, [2, 3, 4, 1]]);
  await until(model.buy(model.bundle));
  await advance(200);
  expect([shown.isSingleBuy, shown.waresDatas.every(({ isSoldOut }) => isSoldOut)]).toEqual([true, true]);
  await expect(until(model.buy(5112))).rejects.toMatchObject({ state: 1001 });
  expect(role.parts.bag[21]).toBe('15');
});

test('whoever taps on steadily at a pack buys it once; a free one counts as soon as its page is there', async () => {
  const { role, world, until } = await begin(10001, { levels: { passed: 200 }, bag: { 21: '60' } });
  runCommand(world, '/activity', '{"id":10015,"state":"open"}');
  await until(loadView('WeekGiftView'));
  route(20018, 10001);
  while (!viewOf('ActivityView')?.grpContainer.numChildren) await tick();
  await advance(1000);
  const [free, paid] = rowsIn(viewOf('ActivityView')!.grpContainer).map(({ btn }) => btn.toStage(btn.width / 2, btn.height / 2));
  for (let taps = 0; taps < 6; taps++) {
    tap(paid);
    await advance(700);
  }
  expect([role.parts.bag[21], viewOf('GetArticleView')!.stage]).toEqual(['54', stage]);
  closeView('GetArticleView');
  await advance(1000);
  tap(rowsIn(viewOf('ActivityView')!.grpEventsTab).find(({ data }) => data === 10015)!);
  await advance(200);
  tap(free);
  await advance(300);
  expect(user.activity.models[10015].reddotNum).toBe(0);
});
