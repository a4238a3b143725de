import { autorun } from 'mobx';
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { RankViewModel } from './RankViewModel.ts';
import { RankModel } from './RankModel.ts';

const POWER = 1;
const STAGES = 2;
const ARENA = 4;
const RANKINGS = 2101;
const PASSED = { levels: { passed: 10 } };

const entry = (i: number, like?: number) => ({ i, r: i, n: `p${i}`, v: 100 - i, like });

test('a page follows the one that is held; the first one replaces all', () => {
  const rank = new RankModel();
  const type = 14;
  const page = (currPage: number, ...as: ReturnType<typeof entry>[]) => rank.updateRankData({ tp: type, currPage, allPage: 2, as });
  const held = () => rank.rankDataMap.get(type)!;
  expect(rank.getRankNextPage(type)).toBe(1);
  page(1, entry(1, 7), entry(2));
  rank.updateFirstLikeNum(type, 8);
  page(2, entry(3));
  page(2, entry(3));
  expect([held().as.map(({ i }) => i), held().firstLikeNum, rank.getRankNextPage(type)]).toEqual([[1, 2, 3], 8, 0]);
  page(1);
  expect([held().as, held().firstLikeNum]).toEqual([[], 0]);
});

test('who reads a ranking follows it', () => {
  const rank = new RankModel();
  const seen: unknown[] = [];
  const stop = autorun(() => seen.push(rank.ranking(26)?.as.length));
  rank.updateRankData({ tp: 26, currPage: 1, allPage: 2, as: [entry(1)] });
  rank.updateRankData({ tp: 26, currPage: 2, allPage: 2, as: [entry(2)] });
  stop();
  expect(seen).toEqual([undefined, 1, 2]);
});

test('a ranking is asked for anew only when the server says that it may have changed', async () => {
  const { until, world } = await login();
  const send = vi.spyOn(App.Socket, 'send');
  const asked = () => send.mock.calls.splice(0).filter(([{ protoType }]) => protoType === 3351).map(([{ body }]) => (body as any).currPage);
  const { rank } = user;
  await until(rank.openViewRankData(POWER));
  await until(rank.openViewRankData(POWER));
  await until(rank.scrollBottomRankData(POWER));
  expect([asked(), rank.rankDataMap.get(POWER)!.as.length]).toEqual([[1, 2], 40]);
  await drill(world, 3351, () => rank.openViewRankData(STAGES).then(() => rank.rankDataMap.clear()));
});

test('who likes the first of a ranking is led on to the next one', async () => {
  const { role } = await login(PASSED);
  expect(RankViewModel.getInstance().allReddot).toBe(true);
  route(RANKINGS);
  while (!viewOf('RankListView')?.isInit()) await tick();
  await advance(500);
  const view = viewOf('RankListView')!;
  const seen = () => [view.tabs.currentId, view.labLikes.text];
  expect(view.btnLike.isDone).toBe(false);
  const [type, likes] = seen();
  const manuals = Number(role.parts.bag[1001] ?? 0);
  tap(view.btnLike);
  await advance(500);
  expect([type, view.tabs.currentId, Number(role.parts.bag[1001]) - manuals]).toEqual([POWER, STAGES, 1]);
  expect(user.rank.rankDataMap.get(POWER)!.firstLikeNum).toBe(Number(String(likes).match(/\d+/)![0]) + 1);
  for (let i = 0; i < 3; i++) {
    tap(view.btnLike);
    await advance(500);
  }
  expect([view.tabs.currentId, RankViewModel.getInstance().allReddot, view.btnLike.isDone]).toEqual([ARENA, false, true]);
  // asked for from elsewhere while it is open
  const shown = [STAGES, undefined].map((wanted) => {
    route(RANKINGS, wanted);
    return view.tabs.currentId;
  });
  expect(shown).toEqual([STAGES, STAGES]);
  view.closeWidget();
  expect(RankViewModel.getInstance().currRankType).toBeUndefined();
});

test('a ranking that cannot be fetched is empty, and not that of the last tab, nor is a late one', async () => {
  const { world } = await login(PASSED);
  route(RANKINGS);
  while (!viewOf('RankListView')?.isInit()) await tick();
  await advance(500);
  const view = viewOf('RankListView')!;
  const count = () => rowsIn(view.grpRank).length;
  expect(count()).toBeGreaterThan(0);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  world.faults.refuse.set(3351, 500);
  world.faults.late = 1000;
  view.tabs.onButtonClick(1);
  await advance(300);
  expect([view.tabs.currentId, count(), view.imgTip.visible]).toEqual([STAGES, 0, false]);
  await advance(1000);
  expect([count(), view.imgTip.visible]).toEqual([0, true]);
});

test('a further page is as long as those that another screen has asked for', async () => {
  const { until } = await login({ levels: { passed: 100 } });
  await until(user.rank.openViewRankData(1, 10));
  await until(user.rank.openViewRankData(1, 20));
  await until(user.rank.scrollBottomRankData(1, 20));
  expect(user.rank.rankDataMap.get(1)!.as.map(({ r }) => r)).toEqual(Array.from({ length: 20 }, (_, i) => i + 1));
});
