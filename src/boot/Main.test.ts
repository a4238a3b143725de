import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stage } from '../engine/display/Stage.ts';
import { advance, tap, tick } from '../engine/testing.ts';
import { LOGIN } from '../../standin/account/settings.ts';
import { World } from '../../standin/game/World.ts';
import { openLogin } from '../../standin/openLogin.ts';
import { DebugPlatform } from './hosts/DebugPlatform.ts';
import { EventMgr } from './EventMgr.ts';
import { page } from './HostPage.ts';
import { Main } from './Main.ts';
import { MainData } from './MainData.ts';
import { MainEvent } from './MainEvent.ts';
import { platform, PlatformAdapter } from './PlatformAdapter.ts';
import { ZebPlatform } from './hosts/ZebPlatform.ts';

const logged: unknown[] = [];

beforeEach(() => {
  logged.length = 0;
  for (const level of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation((...line) => void logged.push(...line));
  }
  vi.stubGlobal('fetch', async () => new Response('{}'));
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** A player who has a role, has ticked the agreement and sees no notice. */
function regular() {
  const world = new World();
  Object.assign(world.account('qv_anna'), { roles: [{ sid: 2, name: '安娜', expand: '{lv:9,st:57}' }], preSid: 2 });
  return { world, config: { status: '0' }, host: 'wxgame' };
}

const loginButton = () => MainData.loginUI!.getChildByName('loginGrp')!;

test.each([
  [120, '118', '120'], [undefined, 118, '118'], [undefined, undefined, '0'], ['9', '10', '10'],
])('of the versions %s and %s the larger one counts', (built, configured, chosen) => {
  page.version = built;
  page._gameCfg_ = { version: configured };
  new Main();
  expect(MainData.gameCfg).toMatchObject({ version: chosen, resURL: '', repRes: '' });
});

test('the platform id chooses the adapter', () => {
  page._gameCfg_ = { platform: 'zeb' };
  new Main();
  expect(platform).toBeInstanceOf(ZebPlatform);

  const own = (page.platform = new PlatformAdapter());
  new Main();
  expect(platform).toBe(own);
  expect(own.disableArray).toEqual([]);

  delete page.platform;
  page._gameCfg_ = { platform: 'ios' };
  expect(() => new Main()).toThrow('not exist platform:ios');
  expect(page.platform).toBeUndefined();

  page._gameCfg_ = { platform: 'constructor' };
  new Main();
  expect(platform).toBeInstanceOf(DebugPlatform);
});

test('a player logs in and enters the game, and no secret is ever logged', async () => {
  const world = await openLogin(regular());
  const entered = vi.fn();
  EventMgr.inst.on(MainEvent.ENTER_GAME, entered);
  const gameStar = vi.fn((progress, _owner, complete) => {
    progress(1, 2);
    complete();
  });
  page.gameStar = gameStar;
  expect(MainData.accountData).toMatchObject({ uid: 'qv_anna', reconnectMax: 3, reconnectNum: 0 });
  tap(loginButton());
  expect(entered).toHaveBeenCalledOnce();
  expect(MainData.loginUI!.loadingBar!.loadLabel.text).toBe('22%');

  // the game sends the player back: the next login does without the host
  MainData.accountData.reconnectNum = 3;
  MainData.loginUI!.removeSelf();
  void MainData.loginMain!.restart();
  await advance(700);
  expect(MainData.accountData.reconnectNum).toBe(0);
  tap(loginButton());
  expect(entered).toHaveBeenCalledTimes(2);
  expect(gameStar).toHaveBeenCalledOnce();
  expect(MainData.loginUI!.loadingBar!.loadLabel.text).toBe('45%');

  const lines = JSON.stringify(logged);
  const { tokenid } = page.loginData!;
  for (const secret of [tokenid!, world.account('qv_anna').token, MainData.gameCfg.xxkey!]) {
    expect(secret).toBeTruthy();
    expect(lines).not.toContain(secret);
  }
});

test('an account without any server can ask again', async () => {
  let isOpen = false;
  const change = (path: string, reply: any) => {
    if (path === LOGIN && !isOpen) delete reply.r.newServer;
    return reply;
  };
  await openLogin({ host: 'wxgame', config: { status: '0' }, change });
  const { loginData } = page;
  expect(MainData.loginTips!.label.text).toBe('服务器尚未开启，敬请期待');
  isOpen = true;
  tap(MainData.loginTips!);
  await tick();
  expect(MainData.loginUI).toBeDefined();
  expect(MainData.loginTips).toBeUndefined();
  expect(page.loginData).toBe(loginData);
});

test.each([
  [{ s: 1, r: '账号已被封停' }, '账号已被封停'], ['', '登录账号服务器失败！\n点击任意位置重试...'], ['<html>', '登录账号服务器失败！\n点击任意位置重试...'],
])('after the reply %j the host logs in anew', async (reply, text) => {
  let isBroken = true;
  const change = (path: string, good: unknown) => (path === LOGIN && isBroken ? reply : good);
  await openLogin({ ...regular(), change });
  expect(MainData.loginTips!.label.text).toBe(text);
  isBroken = false;
  const { loginData } = page;
  const sdkLogin = vi.spyOn(page as Required<typeof page>, 'sdkLogin').mockImplementation(() => delete page.loginData);
  tap(MainData.loginTips!);
  await advance(100);
  expect(sdkLogin).toHaveBeenCalledOnce();
  expect(MainData.loginUI).toBeUndefined();
  page.loginData = loginData;
  await advance(50);
  expect(MainData.loginUI).toBeDefined();
});

test('the first tip of the game stays, and closing it leads back to the login', async () => {
  await openLogin(regular());
  const relogin = vi.fn();
  EventMgr.inst.on(MainEvent.RELOGIN, relogin);
  EventMgr.inst.event(MainEvent.LOGIN_TIPS, '<font>first</font>');
  EventMgr.inst.event(MainEvent.LOGIN_TIPS, 'second');
  expect(MainData.loginTips!.label.text).toBe('first');
  await advance(500);
  tap({ x: stage.stageWidth / 2, y: 483 + 230 });
  expect(relogin).toHaveBeenCalledOnce();
  expect(MainData.loginTips).toBeUndefined();
});
