import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import type { MedalView } from './MedalView.ts';
import type { MedalWeekView } from './medalTaskPages.ts';
import { MedalPage } from './MedalViewModel.ts';

const past = { levels: { passed: 10 }, bag: { 1: '1000' } };

/** As the server would: levels 1 to 10 of a version, all with both rewards. */
const atLevel = (l: number, more = {}) => user.medal.updateData({ pv: 1, l, ers: [101, 102, 103], srs: [], ...more });
const listed = () => services.medal.getCurPvList().slice(0, 6).map(({ level }) => level);

test('what is due comes first, then what waits for the pass', async () => {
  await login(past);
  atLevel(5);
  expect(listed()).toEqual([4, 5, 1, 2, 3, 6]);
  atLevel(5, { baceBuy: 1 });
  expect(listed()).toEqual([1, 2, 3, 4, 5, 6]);
  atLevel(5, { srs: [101, 102, 103] });
  expect(listed()).toEqual([4, 5, 6, 7, 8, 9]);
  user.medal.updateData({ end: 1 });
  expect(services.medal.isShowMedalRed).toBe(false);
});

test('replies change what they name', async () => {
  await login(past);
  const task = { id: 2001, p: 1, f: 0, r: 0 };
  user.medal.updateData({ wm: [task], mm: [{ ...task }], ers: [5], wcd: 500 });
  const { wrcd } = user.medal;
  user.medal.updateData({ um: [{ id: 2001, p: 7 }, { id: 9, p: 1 }], erids: [5, 5, 7], wcd: 0 });
  expect([user.medal.wm[0].p, user.medal.mm[0].p, user.medal.wm.length, [...user.medal.ers]]).toEqual([7, 7, 1, [5, 7]]);
  expect([user.medal.wcd, user.medal.wrcd]).toEqual([0, wrcd]);
});

test('tasks bring levels, levels rewards, and the pass the second row of them', async () => {
  const { world, role, until } = await login(past, { host: 'h5' });
  role.parts.seasonPass.level = 2;
  await until(user.medal.loadData());
  await until(openView('MedalMainView'));
  await advance(300);
  const [page] = viewOf('MedalMainView')!.contentGrp.children as [MedalView];
  tap(rowsIn(page.itemGrp)[0].btn);
  while (!user.medal.ers.length) await advance(50);
  // what only the pass would add stays where it is
  const flying = () => stage.children.flatMap((part) => ('source' in part ? [part.source] : []));
  expect([flying().includes('i1001_png'), flying().includes('i1002_png')]).toEqual([true, false]);
  expect(role.parts.seasonPass.free).toEqual([...user.medal.ers]);

  services.recharge.rechargeReqId(71);
  while (!user.medal.baceBuy) await advance(100);
  expect(services.medal.isActiveSuper).toBe(true);
  await until(user.medal.getAllReward());
  expect(role.parts.seasonPass.paid).toHaveLength(2);
  await expect(until(user.medal.getAllReward())).rejects.toMatchObject({ state: 1001 });
  await drill(world, 4409, () => user.medal.getBuyLevel(1));
  expect([user.medal.l, role.parts.seasonPass.level]).toEqual([4, 4]);
});

test('rows follow their progress, and their locks the pass, before any level is reached', async () => {
  const { until } = await login(past);
  await until(user.medal.loadData());
  services.medal.jumpToView();
  await until(openView('MedalMainView'));
  await advance(300);
  const view = viewOf('MedalMainView')!;
  const isLocked = () => rowsIn((view.contentGrp.children as [MedalView])[0].itemGrp)[0].lockGrp.children[0].lockImg.visible;
  expect([user.medal.l, isLocked()]).toEqual([0, true]);
  user.medal.updateData({ baceBuy: 1 });
  await advance(100);
  expect(isLocked()).toBe(false);

  view.selectView(MedalPage.MODEL_PAGE2);
  await advance(300);
  const [first] = rowsIn((view.contentGrp.children as [MedalWeekView])[0].itemGrp);
  user.medal.updateData({ um: [{ id: first.data.vo.id, p: 77 }] });
  await advance(100);
  expect(JSON.stringify(first.taskDeslab.textFlow)).toContain('77');
});

test('tasks of the day bring points, and those gifts', async () => {
  const { until } = await login(past);
  await until(user.medal.loadData());
  expect(user.medal.dm.map(({ id }) => id)).toEqual([1001, 1002, 1003]);
  await until(services.shop.purchase(2003, 3, 1));
  await advance(100);
  await until(user.medal.getDailyReward(1003));
  await until(user.medal.getDailyGift(1));
  expect([user.medal.p, user.medal.grs, user.medal.dm[2].r]).toEqual([10, { 1: 1 }, 1]);
  await expect(until(user.medal.getDailyGift(2))).rejects.toMatchObject({ state: 1001 });
});

test('levels can be bought as far as the money goes', async () => {
  const { role, until } = await login({ ...past, bag: { 1: '100' } });
  await until(openView('MedalBuyView'));
  await advance(100);
  const view = viewOf('MedalBuyView')!;
  expect([view.maxMin.max, view.isEnough]).toEqual([3, true]);
  view.maxMin.changeNum(3);
  await until(view.buyFunc()!);
  await advance(100);
  // it closes with what was bought: one tap too many buys no more
  expect([role.parts.bag[1], user.medal.l, viewOf('MedalBuyView')]).toEqual(['10', 3, undefined]);
});

test('who buys the supreme pass has the base one with it', async () => {
  await login(past, { host: 'h5' });
  services.recharge.rechargeReqId(72);
  while (!user.medal.sb) await advance(100);
  expect(user.medal.baceBuy).toBe(1);
});
