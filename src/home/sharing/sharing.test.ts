import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { page } from '../../boot/HostPage.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, lift, move, press, rowsIn, tap } from '../../engine/testing.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const { FOLLOW, ADD, AUTHOR, INVITE, ADDTABLE } = WeChatTaskType;
const OPEN = { levels: { passed: 5 } };

test('the host\'s channel, its system and what was claimed decide which rewards show', async () => {
  const { until } = await login(OPEN, { host: 'wxgame' });
  await advance(500);
  const { sharing } = services;
  const shown = () => [FOLLOW, ADD, AUTHOR, INVITE, ADDTABLE].filter((task) => sharing.isShow(task));
  expect(shown()).toEqual([FOLLOW, ADD, AUTHOR, INVITE, ADDTABLE]);
  expect([sharing.getRed(ADD), sharing.getRed(ADDTABLE)]).toEqual([true, false]);

  await until(openView('AddView'));
  await advance(300);
  tap(viewOf('AddView')!.btnClaim);
  await advance(500);
  expect([user.wechat.addHg, shown().includes(ADD)]).toEqual([1, false]);
  vi.spyOn(platform, 'getOs').mockReturnValue(2);
  expect(shown()).toEqual([FOLLOW, AUTHOR, INVITE]);
  vi.restoreAllMocks();
});

test('a browser without such a host shows none of them', async () => {
  await login(OPEN);
  expect([FOLLOW, ADD, AUTHOR, INVITE, ADDTABLE].filter((task) => services.sharing.isShow(task))).toEqual([]);
});

test('the pictures turn by themselves and under the finger', async () => {
  page.scene = 1;
  const { until } = await login(OPEN, { host: 'wxgame' });
  page.scene = 1;
  await until(openView('AddView'));
  await advance(100);
  const view = viewOf('AddView')!;
  const at = () => [view.dot0, view.dot1, view.dot2, view.dot3].findIndex(({ source }) => source === 'tjxcx_img_l_png');
  expect([at(), view.btnClaim.label, view.btnClaim.touchEnabled]).toEqual([0, '未达成', false]);
  await advance(4500);
  expect(at()).toBe(1);
  const { x, y } = view.grpStrip.toStage(250, 150);
  const drag = (way: number) => {
    press({ x, y });
    move({ x: x + way, y });
    lift();
  };
  drag(-29);
  expect(at()).toBe(1);
  drag(-30);
  expect(at()).toBe(2);
  await advance(9000);
  expect(at()).toBe(0);
});

test('invites count when the player was away long enough, and each milestone pays once', async () => {
  const { until, role } = await login({ ...OPEN, sharing: { invited: 2, milestones: [] } }, { host: 'wxgame' });
  await loadView('InviteView');
  await until(openView('InviteView'));
  await advance(300);
  const view = viewOf('InviteView')!;
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id === FunctionID.SHIELD_SHARE);
  const share = async (ms: number) => {
    tap(view.btnInvite);
    await advance(ms);
    EventMgr.inst.event('share_callback');
    await advance(500);
    return user.wechat.cnt;
  };
  expect([await share(2000), await share(3000)]).toEqual([2, 3]);
  vi.restoreAllMocks();
  await advance(1000);
  expect([view.labProgress.text, view.btnInvite.touchEnabled]).toEqual(['3/3', false]);
  const [first] = rowsIn(view.grpList);
  tap(first.btnClaim);
  await advance(500);
  expect([user.wechat.inviteHg, role.parts.sharing.milestones]).toEqual([[1], [1]]);
});

test('two milestones show, and of the last two one stays', async () => {
  await login(OPEN, { host: 'wxgame' });
  vi.spyOn(WeChatConfig, 'getYaoqingBases').mockReturnValue([1, 3, 5, 10].map((count) => ({ id: count, count, gift: '', nameid: 1 })));
  const shown = (...claimed: number[]) => {
    user.wechat.inviteHg = claimed;
    return services.sharing.inviteViewShowList.map(({ id }) => id);
  };
  expect([shown(1, 3), shown(1, 3, 5), shown(1, 5, 10), shown(1, 3, 5, 10)]).toEqual([[5, 10], [5, 10], [3], [5]]);
  vi.restoreAllMocks();
});
