import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { MainData } from '../../boot/MainData.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { isOpenOrComing, viewOf } from '../../core/views.ts';
import { wallTime } from '../../engine/loop.ts';
import { advance } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { dayOf } from '../../../standin/game/game.ts';
import { BackConfig } from './BackConfig.ts';

const away = (days: number) => ({ comeback: { last: dayOf(wallTime()) - days } });

test('who was away for days is asked once, stays, and takes what each day and gift brings', async () => {
  const { role, until, world } = await login({ ...away(6), bag: { 21: '6' } });
  const { back } = services;
  expect([back.isOpenBackAct, back.isShowLoginRed, back.isShowGiftRed]).toEqual([true, false, true]);
  // it shows by itself when the player rests
  await advance(1000);
  App.SceneMgr.runScene(SceneId.HOME);
  for (let seconds = 0; seconds < 30 && !viewOf('BackMainView'); seconds++) await advance(1000);
  expect(viewOf('BackMainView')).toBeDefined();
  await until(back.getDayReward(1));
  await until(back.buyGift(1));
  await expect(until(user.shop.purchase(BackConfig.showPageId, 4, 1))).rejects.toMatchObject({ state: 1001 });
  expect([user.back.hg, user.back.hb]).toEqual([[], {}]);

  // the campaign may have won some diamonds meanwhile
  const had = Number(role.parts.bag[1] ?? 0);
  await until(back.openOldAct());
  expect([back.isActiveOldAct, back.loginDay, Number(role.parts.bag[1]) - had]).toEqual([true, 1, 300]);
  await until(back.getDayReward(1));
  await until(back.getDayReward(2));
  for (const gift of [1, 1, 2, 3]) await until(back.buyGift(gift));
  await advance(200);
  expect([user.back.hg, user.back.hb, role.parts.bag[21]]).toEqual([[1], { 1: 1, 2: 1, 3: 1 }, '0']);
  await expect(until(user.back.getDayReward(2))).rejects.toMatchObject({ state: 1001 });
  runCommand(world, '/clock', '{"days":1}');
  await advance(200);
  expect([back.loginDay, back.isShowLoginRed]).toEqual([2, true]);

  user.back.updateData({ ecd: 1500 });
  await advance(1000);
  expect(viewOf('BackMainView')).toBeDefined();
  await advance(2000);
  expect([back.isOpenBackAct, viewOf('BackMainView')]).toEqual([false, undefined]);
});

test('it covers no lesson', async () => {
  await login({ ...away(6), levels: { passed: 2 }, guide: { open: [3] } });
  await advance(1000);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(15_000);
  expect([services.guide.handData !== undefined, isOpenOrComing('BackMainView')]).toEqual([true, false]);
});

test('a short absence is no return', async () => {
  await login(away(2));
  expect([services.back.isOpenBackAct, user.back.ecd]).toEqual([false, undefined]);
});

test('a move to the newest server starts the client anew, and its gift comes by mail, once', async () => {
  const { role, until, world } = await login(away(6));
  const reload = vi.spyOn(platform, 'reload').mockImplementation(() => {});
  const asked = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(() => {});
  services.back.goToNewServer();
  expect(asked).not.toHaveBeenCalled();
  MainData.accountData.newServer = { ...MainData.accountData.newServer!, id: 17 };
  // there is no newer one
  world.faults.refuse.set(5134, 1001);
  services.back.goToNewServer();
  void asked.mock.calls[0][0].okCallBack!();
  expect(reload).toHaveBeenCalledOnce();

  // the account has left an older server
  world.account(role.uid).roles.push({ sid: 3, name: '安娜', expand: '{lv:9,st:57,gns:1}' });
  const letters = () => role.parts.mail?.list.length ?? 0;
  const before = letters();
  await until(services.back.sendNewServerGift());
  await until(services.back.sendNewServerGift());
  expect([letters() - before, world.account(role.uid).roles.some(({ expand }) => expand.includes('gns'))]).toEqual([1, false]);
});
