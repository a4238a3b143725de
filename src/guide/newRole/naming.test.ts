import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, isShown, openView, viewOf } from '../../core/views.ts';
import { after } from '../../engine/loop.ts';
import { advance, tap } from '../../engine/testing.ts';
import type { PlayerInfoSubView } from '../../home/settings/settingPages.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';

const FILTER = '/test/matchService.do';

/** A player on a host that filters words, which takes its time; or answers with `page`. */
async function login5(past: Record<string, object>, page?: string) {
  const game = await login(past, { host: 'h5' });
  const { fetch } = globalThis;
  globalThis.fetch = async (address, ...rest) => {
    if (!String(address).includes(FILTER)) return fetch(address, ...rest);
    await new Promise<void>((done) => void after(800, done));
    return page === undefined ? fetch(address, ...rest) : new Response(page);
  };
  return game;
}

async function openNaming() {
  void openView('SettingMainView');
  while (!viewOf('SettingMainView')) await advance(100);
  await advance(200);
  tap((viewOf('SettingMainView')!.contentGrp.children[0] as PlayerInfoSubView).btnRename);
  while (!viewOf('RoleSelectView')) await advance(100);
  await advance(200);
  return viewOf('RoleSelectView')!;
}

test('two taps name once and say once, however long the words are filtered', async () => {
  const { role } = await login5({ bag: { 1: '500' }, levels: { passed: 60 }, player: { level: 60 } });
  const naming = await openNaming();
  naming.inputName.text = '雷霆将军';
  for (const pause of [60, 400, 3000]) {
    tap(naming.btnConfirm);
    await advance(pause);
  }
  expect([role.parts.player.named, role.parts.bag[1], user.userInfo.name]).toEqual([2, '400', '雷霆将军']);

  services.chat.openChatView(Channel.world);
  while (!viewOf('ChatPanelView')) await advance(100);
  await advance(300);
  const panel = viewOf('ChatPanelView')!;
  panel.input.text = '大家好';
  for (const pause of [60, 400, 3000]) {
    tap(panel.btnSend);
    await advance(pause);
  }
  expect(user.chat.allMsgs.filter(({ msg }) => msg === '大家好')).toHaveLength(1);
});

test('who changes only the name keeps figure and head, and who changes nothing pays nothing', async () => {
  const { role, scene } = await login({
    player: { named: 1 }, bag: { 1: '500' }, levels: { passed: 60 }, appearance: { so: { [AppearanceKind.SKIN]: 100004, [AppearanceKind.HEAD_PORTRAIT]: 103005 } },
  });
  const own = () => [user.appearance.skin, user.appearance.headId, role.parts.bag[1]];
  let naming = await openNaming();
  expect([naming.curSelectIndex, naming.grpCost.visible]).toEqual([3, true]);
  tap(naming.btnConfirm);
  await advance(1000);
  expect([scene(), isShown('SettingMainView'), ...own()]).toEqual([SceneId.IDLE, true, 100004, 103005, '500']);
  naming = await openNaming();
  naming.inputName.text = '晨星';
  tap(naming.btnConfirm);
  await advance(2000);
  expect([user.userInfo.name, ...own()]).toEqual(['晨星', 100004, 103005, '400']);
});

test('who has confirmed a look chooses no other one before it is theirs', async () => {
  await login5({ bag: { 1: '500' }, levels: { passed: 60 }, player: { level: 60 } });
  const naming = await openNaming();
  naming.inputName.text = '雷霆将军';
  const { curSelectIndex: before } = naming;
  tap(naming.btnConfirm);
  await advance(400);
  tap([naming.btnMale1, naming.btnFeMale1][before ? 0 : 1]);
  await advance(100);
  expect(naming.curSelectIndex).toBe(before);
});

test('a filter that answers with an error page lets a name through', async () => {
  const { role } = await login5({ bag: { 1: '500' } }, '<html>502</html>');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const naming = await openNaming();
  naming.inputName.text = '晨星';
  tap(naming.btnConfirm);
  await advance(3000);
  expect(role.parts.player.name).toBe('晨星');
});

test('a name that is typed stays when a random one comes late, and for another look; who goes back before the reply stays there', async () => {
  const { world, role, scene } = await login({ bag: { 1: '500' } });
  const naming = await openNaming();
  world.faults.late = 1500;
  tap(naming.btnRandom);
  await advance(500);
  naming.inputName.text = '晨星';
  await advance(1500);
  tap(naming.btnFeMale2);
  await advance(2000);
  expect([naming.curSelectIndex, naming.inputName.text]).toEqual([3, '晨星']);
  tap(naming.btnConfirm);
  await advance(500);
  tap(naming.btnBack);
  await advance(400);
  closeView('SettingMainView');
  await advance(2000);
  expect([scene(), role.parts.player.name, user.userInfo.name, isShown('SettingMainView')]).toEqual([SceneId.IDLE, '晨星', '晨星', false]);
});

test('nobody pays for the name they have while a random one is on its way, or for another look', async () => {
  const { world, role } = await login({ player: { named: 1, name: '雷霆将军' }, bag: { 1: '500' } });
  const naming = await openNaming();
  const { name } = user.userInfo;
  tap(naming.btnFeMale2);
  await advance(500);
  expect(naming.inputName.text).toBe(name);
  world.faults.late = 3000;
  tap(naming.btnRandom);
  await advance(1200);
  tap(naming.btnConfirm);
  await advance(4000);
  expect([role.parts.bag[1], naming.inputName.text === name]).toEqual(['500', false]);
  world.faults.late = 60;
  tap(naming.btnConfirm);
  await advance(1500);
  expect([role.parts.bag[1], user.userInfo.name]).toEqual(['400', naming.inputName.text]);
});
