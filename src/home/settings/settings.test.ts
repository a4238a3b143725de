import { action } from 'mobx';
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { PlayerInfoSubView, VoiceSubView } from './settingPages.ts';

const pageOf = <Page>() => viewOf('SettingMainView')!.contentGrp.children[0] as Page;

test('a name is changed from the settings, paid, and shown there', async () => {
  const { role, until, scene } = await login({ player: { named: 1 }, bag: { 1: '500' } });
  await until(openView('SettingMainView'));
  await advance(200);
  tap(pageOf<PlayerInfoSubView>().btnRename);
  while (!viewOf('RoleSelectView')) await advance(100);
  await advance(100);
  const view = viewOf('RoleSelectView')!;
  expect([scene(), view.labCost.text, view.inputName.text]).toEqual([SceneId.CREATE, '*100', role.parts.player.name]);
  tap(view.btnFeMale2);
  await advance(100);
  view.inputName.text = '雷霆将军';
  tap(view.btnConfirm);
  while (!viewOf('SettingMainView')) await advance(100);
  await advance(100);
  expect([scene(), user.userInfo.name, user.userInfo.sex, role.parts.bag[1]]).toEqual([SceneId.IDLE, '雷霆将军', 0, '400']);
  expect(pageOf<PlayerInfoSubView>().labName.text).toBe('雷霆将军');
});

test('the button to choose a head wears a padlock as long as its tap only tells why it is closed', async () => {
  const { until } = await login({ levels: { passed: 8 } });
  await until(openView('SettingMainView'));
  await advance(600);
  const told = vi.spyOn(services.tips, 'showTipsDownToUp');
  const { btnHead, imgLock } = pageOf<PlayerInfoSubView>();
  tap(btnHead);
  await advance(100);
  expect([imgLock.visible, told.mock.calls.length]).toEqual([true, 1]);
  action(() => (user.levels.idleInfo!.oid = 9))();
  await advance(600);
  tap(btnHead);
  while (!viewOf('HeadPortraitSubView')) await advance(100);
  expect([imgLock.visible, told.mock.calls.length]).toEqual([false, 1]);
});

test('heads keep their places while players try them on, one after the other, also on a slow line', async () => {
  const { world, until } = await login({ levels: { passed: 12 } });
  await until(openView('HeadPortraitSubView'));
  await advance(1000);
  const { btn, itemGrp } = viewOf('HeadPortraitSubView')!;
  const order = () => rowsIn(itemGrp).map(({ data }) => data.titleId);
  const before = order();
  world.faults.late = 2000;
  for (const place of [2, 1]) {
    tap(rowsIn(itemGrp)[place]);
    await advance(600);
    tap(btn);
    await advance(600);
  }
  await advance(5000);
  expect([order(), services.appearance.getHeadSources[0].titleId]).toEqual([before, before[1]]);
});

test('volumes last, and count at once', async () => {
  const { until } = await login();
  vi.spyOn(platform, 'getLocalDataByKey').mockImplementation((key) => (key === 'musicValueKey' ? '35' : undefined));
  await until(openView('SettingMainView'));
  await advance(200);
  viewOf('SettingMainView')!.tabView.onButtonClick(1);
  await advance(100);
  const { labMusic, labSound, sliderMusic } = pageOf<VoiceSubView>();
  expect([labMusic.text, labSound.text, sliderMusic.value]).toEqual(['35', '70', 35]);
});

test('gift codes work once, and bad ones are refused', async () => {
  const { world, role, until } = await login();
  await until(user.userSetting.reqCdkey('welcome'));
  expect(role.parts.bag[1]).toBe('100');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await expect(until(user.userSetting.reqCdkey('WELCOME'))).rejects.toMatchObject({ state: 1203 });
  await expect(until(user.userSetting.reqCdkey('constructor'))).rejects.toMatchObject({ state: 1001 });
  await drill(world, 2017, () => user.userSetting.reqFeedbackProblem(1, '很好玩'));
  user.userSetting.pushUpdate({ nrp: 1 });
  user.userSetting.pushUpdate({});
  expect(services.setting.isShowNoticeRed).toBe(true);
});

test('a notice is marked read once, and its dot goes at the tap', async () => {
  const { world, until } = await login({ notices: { read: [1, 2, 3] } });
  await until(openView('SettingNoticeView'));
  await advance(300);
  const send = vi.spyOn(App.Socket, 'send');
  const rows = () => rowsIn(viewOf('SettingNoticeView')!.grpList);
  const dots = () => rows().map((row) => row.getComponent(Reddot)!.redPoint.visible);
  const readOn = async (index: number) => {
    tap(rows()[index].btnMore);
    while (!viewOf('SettingNoticeInfoView')) await advance(50);
    await advance(300);
    viewOf('SettingNoticeInfoView')!.closeWidget();
    return [dots()[index], services.setting.isShowNoticeRed, send.mock.calls.filter(([{ protoType }]) => protoType === 2014).length];
  };
  expect([dots(), services.setting.isShowNoticeRed]).toEqual([[true, false, false, false], true]);
  world.faults.late = 1000;
  expect(await readOn(0), 'before the reply').toEqual([false, true, 1]);
  await advance(2000);
  expect(await readOn(0), 'after it').toEqual([false, false, 1]);
});
