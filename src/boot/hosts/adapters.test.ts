import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stage } from '../../engine/display/Stage.ts';
import { setPaused } from '../../engine/loop.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { answerRequests } from '../../../standin/openLogin.ts';
import { World } from '../../../standin/game/World.ts';
import { enterHost } from '../../../standin/hosts/hosts.ts';
import type { MiniGame } from '../../../standin/hosts/MiniGame.ts';
import type { PhoneApp } from '../../../standin/hosts/PhoneApp.ts';
import type { PublisherSdk } from '../../../standin/hosts/PublisherSdk.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID, SHOP_FUNCTIONS } from '../FunctionID.ts';
import type { GameCfg } from '../GameCfg.ts';
import { page } from '../HostPage.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { Main } from '../Main.ts';
import { type AccountRecord, MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import type { PayOrder, RoleReport } from '../Platform.ts';
import { untilAnswered } from './untilAnswered.ts';
import { platform as current, PlatformAdapter } from '../PlatformAdapter.ts';

const order: PayOrder = {
  orderId: 'o1', money: 6, orderName: '60 钻石', roleName: '安娜', roleLevel: 9, roleId: 5, serverName: 'S1', serid: 1,
  gold: '0', vipLv: 0, uid: 'qv_100',
};
const report = (updateType: string, server_id = 1) => ({ role_id: 5, updateType, server_id }) as RoleReport;

let app: PhoneApp;
let sdk: PublisherSdk;
let game: MiniGame;
let platform: any;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

afterEach(() => void vi.restoreAllMocks());

/** A page of some host on which the client has just been made. */
async function on(host: string, config: GameCfg = {}) {
  answerRequests(new World());
  enterHost(page, host, 'anna');
  const { adapter, ...rest } = config;
  Object.assign(page._gameCfg_!, rest, { adapter: { ...page._gameCfg_!.adapter, ...adapter } });
  new Main();
  LoginUtil.startFullscreenAdaptation(stage, 720, 1280);
  platform = current;
  app = (page as any).appBridge;
  sdk = page.QvSdk as PublisherSdk;
  game = (page.wx ?? page.qq) as MiniGame;
  await tick();
}

const isOn = (id: number) => platform.checkFuncON(id);
const requests = (calls: unknown[][], name: string) => calls.filter(([is]) => is === name).map(([, data]) => data);
const bus = (type: string, data?: unknown) => EventMgr.inst.event(type, data);

test('18 of 40 features start off, and switching twice counts once', () => {
  const adapter = new PlatformAdapter();
  adapter.init();
  expect(Object.values(FunctionID).filter((id) => !adapter.checkFuncON(id))).toHaveLength(18);
  adapter.disableFunc(FunctionID.MAIN_SHOP);
  adapter.disableFunc(FunctionID.MAIN_SHOP);
  adapter.enableFunc(FunctionID.MAIN_SHOP);
  expect(adapter.checkFuncON(FunctionID.MAIN_SHOP)).toBe(true);
});

test('the phone app logs in, pays, hears of the role and shows videos', async () => {
  await on('android', { gameId: '1' });
  bus(MainEvent.ANDROID_LOGIN);
  await tick();
  expect(page.loginData).toMatchObject({ uid: 'qv_anna' });
  platform.pay(order);
  platform.pay({ ...order, uid: 100 });
  platform.updateRole(report(MainEvent.LEVELUP));
  platform.updateRole(report('renamed'));
  expect(app.calls.map(([name]) => name)).toEqual(['loginSDK', 'hideLoadPage', 'pay', 'pay', 'uploadRole']);
  expect(requests(app.calls, 'pay').map((text) => JSON.parse(String(text)).uid)).toEqual(['100', undefined]);

  const reward = vi.fn();
  expect(isOn(FunctionID.SDK_VIDEO)).toBe(true);
  bus(MainEvent.CREATEVIDEO, { callback: reward, type: 1 });
  app.receive!('videoSuccess', 'skipped');
  expect(reward).not.toHaveBeenCalled();
  await tick();
  expect(reward).toHaveBeenCalledOnce();

  delete page.loginData;
  app.receive!('loginSdkSuccess', 'no json');
  expect(page.loginData).toBeUndefined();
});

test('a payment or a video is over when the host has answered, the player is back from its window, or nothing has come', async () => {
  const over = vi.fn();
  let answer = () => {};
  const ask = () => void untilAnswered((answered) => (answer = answered)).then(over);
  const shown = async (ms: number) => {
    await advance(ms);
    return over.mock.calls.length;
  };
  ask();
  expect(await shown(1000)).toBe(0);
  answer();
  expect(await shown(20)).toBe(1);
  ask();
  setPaused(true);
  expect(await shown(60_000)).toBe(1);
  setPaused(false);
  expect(await shown(20)).toBe(2);
  ask();
  expect(await shown(4900)).toBe(2);
  expect(await shown(200)).toBe(3);
});

test("the app's debug build can log in again", async () => {
  await on('androidDebug');
  page.loginData = {};
  page.sdkLogin!();
  expect(page.loginData).toBeUndefined();
  await tick();
  expect(page.loginData).toBeDefined();
});

test('the web page pays through the SDK and follows its answers', async () => {
  await on('h5');
  platform.pay(order);
  expect(requests(sdk.calls, 'pay')[0]).toMatchObject({ game_no: 'o1', ext: 'o1', order_money: 600, vip_level: 0 });
  platform.pay({ ...order, money: 19.99 });
  expect(requests(sdk.calls, 'pay')[1]).toMatchObject({ order_money: 1999 });
  const shared = vi.fn();
  EventMgr.inst.on(MainEvent.SHARE_CALLBACK, shared);
  bus(MainEvent.SHARE, {});
  sdk.replies.enabled = 0;
  sdk.replies.subscribe.cpStatus = 0;
  platform.updateRole(report(MainEvent.ENTER_GAME));
  await tick();
  expect(shared).toHaveBeenCalledOnce();
  expect(isOn(FunctionID.FOLLOW)).toBe(false);
  expect(platform.wxActivityData.isSubscribe).toBe(false);
});

test('the web page hears of the super VIP only from the frame around it', async () => {
  const parent = { postMessage: vi.fn() };
  const listeners: ((event: object) => void)[] = [];
  vi.stubGlobal('parent', parent);
  vi.stubGlobal('addEventListener', (_type: string, fn: (event: object) => void) => listeners.push(fn));
  await on('h5', { gameId: '9', adapter: { frameOrigin: 'https://site', frameReportGame: '9' } });
  MainData.accountData = { uid: 'qv_100_a' } as AccountRecord;
  for (const kind of [MainEvent.CREATE_ROLE, MainEvent.ENTER_GAME]) platform.updateRole(report(kind));
  expect(listeners).toHaveLength(1);
  const say = (status: number, source: unknown = parent, origin = 'https://site') =>
    listeners[0]({ source, origin, data: { type: 'svip', status } });
  say(1, globalThis);
  say(1, parent, 'https://elsewhere');
  expect(isOn(FunctionID.SVIP)).toBe(false);
  say(1);
  expect(isOn(FunctionID.SVIP)).toBe(true);
  say(0);
  expect(isOn(FunctionID.SVIP)).toBe(false);

  bus(MainEvent.CHATMONITOR, { type: 1, to_role_uid: 'qv_200', msg: 'hi' });
  const [message, origin] = parent.postMessage.mock.calls[0];
  const param = { uid: '100', touid: '200', msg: 'hi' };
  expect(JSON.parse(message)).toMatchObject({ func: 'OQE_CHATMONITOR', param });
  expect(origin).toBe('https://site');
  vi.unstubAllGlobals();
});

test.each([['21', {}], ['1', { wordCheckGame: '1' }]])(
  'words are filtered on channel %s with the settings %j', async (channel, adapter) => {
    await on('h5', { channel, gameId: '1', adapter: { wordFilterURL: 'http://words', ...adapter } });
    const callback = vi.fn();
    expect(isOn(FunctionID.SHIELDLIBRARY)).toBe(true);
    bus(MainEvent.SHIELDLIBRARY, { content: '你这个笨蛋', callback });
    await tick();
    expect(callback).toHaveBeenCalledWith('你这个**');
  },
);

test('what the host answers to role reports opens and closes the shops', async () => {
  const recharge = vi.fn();
  const cases = [
    // host, kind of report, server, may pay; then: recharge, shops, told the game
    ['videosite', MainEvent.ENTER_GAME, 1, false, false, false, 1],
    ['videosite', MainEvent.LEVELUP, 1, true, true, true, 1],
    ['videosite', MainEvent.ENTER_GAME, 7, true, false, false, 1],
    ['videosite', MainEvent.LEVELUP, 7, true, true, true, 1],
    ['zeb', MainEvent.ENTER_GAME, 1, false, false, true, 1],
    ['zeb', MainEvent.ENTER_GAME, 1, true, true, true, 0],
    ['wxgame', MainEvent.LEVELUP, 7, true, false, false, 1],
    ['qqgame', MainEvent.CREATE_ROLE, 1, true, true, true, 0],
  ] as const;
  for (const [host, kind, server, sp, canRecharge, hasShops, told] of cases) {
    await on(host, { sid: '7' });
    recharge.mockClear();
    EventMgr.inst.on(MainEvent.RECHARGE, recharge);
    sdk.replies.role = { data: { msg: { sp } } };
    void platform.updateRole(report(kind, server));
    await tick();
    const result = [isOn(FunctionID.RECHARGE), SHOP_FUNCTIONS.every(isOn), recharge.mock.calls.length];
    expect([host, kind, server, sp, ...result]).toEqual([host, kind, server, sp, canRecharge, hasShops, told]);
    delete page.platform;
  }
});

test('a channel whose login failed logs in again at a tap', async () => {
  await on('zeb');
  expect(platform.getFixTop()).toBe(60);
  bus(MainEvent.ANDROID_BG);
  bus(MainEvent.ANDROID_BG);
  page.loginDataFail = { ret: -2 };
  sdk.replies.login = { tokenid: 't' };
  delete page.loginData;
  tap(stage);
  await tick();
  expect(requests(sdk.calls, 'login')).toHaveLength(1);
  expect(page.loginData).toEqual({ tokenid: 't' });
});

test('WeChat shows what became of a payment, and which video position it is', async () => {
  await on('wxgame');
  MainData.LoginCfg = { 28: { tip_index: '28', content: '温馨提示' } };
  sdk.replies.pay = { ret: 'YD_TIPS', msg: '每日限额' };
  platform.pay(order);
  bus(MainEvent.CREATEVIDEO, { callback: vi.fn(), type: 4 });
  bus(MainEvent.CREATEVIDEO, { callback: vi.fn(), type: 9 });
  await tick();
  expect(requests(sdk.calls, 'pay')[0]).not.toHaveProperty('vip_level');
  expect(requests(game.calls, 'showModal')).toEqual([{ title: '温馨提示', content: '每日限额' }]);
  expect(requests(sdk.calls, 'createVideo')).toEqual([{ pos: '4' }, { pos: undefined }]);
  game.menuTop = 88;
  expect(platform.getFixTop()).toBe(88);
});

test('the consent button of WeChat lies where the game says, until the player has agreed', async () => {
  await on('wxgame');
  expect(isOn(FunctionID.AUTHORIZATION)).toBe(true);
  const done = vi.fn();
  EventMgr.inst.on(MainEvent.CREATEAUTHBUTTON_CALLBACK, done);
  bus(MainEvent.CREATEAUTHBUTTON, { measuredX: 360, measuredY: 640, imgW: 145, imgH: 66, imgName: 'sq_btn_wxd.png' });
  expect(requests(game.calls, 'createUserInfoButton')[0]).toMatchObject({ style: { left: 360, top: 640, width: 145 } });
  game.buttons[0].tap({});
  expect(done).not.toHaveBeenCalled();
  game.buttons[0].tap({ userInfo: {} });
  expect(done).toHaveBeenCalledOnce();
  expect(game.buttons).toEqual([]);
  expect(isOn(FunctionID.AUTHORIZATION)).toBe(false);
});

test('clearing the cache never leaves the screen blocked', async () => {
  await on('qqgame');
  game.canRemoveFiles = false;
  platform.clearCache();
  expect(game.calls.map(([name]) => name)).toEqual(['showLoading', 'rmdir', 'hideLoading']);
});
