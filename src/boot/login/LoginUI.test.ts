import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Label } from '../../engine/text/Label.ts';
import { stage } from '../../engine/display/Stage.ts';
import { storage } from '../../engine/storage.ts';
import { advance, resizeWindow, tap, tick } from '../../engine/testing.ts';
import { CHANNEL_TEXTS, LOGIN, PARTITION } from '../../../standin/account/settings.ts';
import { World } from '../../../standin/game/World.ts';
import { openLogin } from '../../../standin/openLogin.ts';
import { EventMgr } from '../EventMgr.ts';
import { page } from '../HostPage.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { type AccountRecord, MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import { LoginTips } from './LoginTips.ts';
import { ServerLabel } from './ServerLabel.ts';

const entered = vi.fn();
const stored = new Map<string, string>();

beforeEach(() => {
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  vi.spyOn(storage, 'get').mockImplementation((key) => stored.get(key));
  vi.spyOn(storage, 'set').mockImplementation((key, value) => void stored.set(key, String(value)));
  stored.clear();
  entered.mockClear();
  page.gameStar = (_progress, _owner, complete) => complete();
});

afterEach(() => void vi.restoreAllMocks());

type Options = NonNullable<Parameters<typeof openLogin>[0]>;

/** The login screen of a player with roles on the second and third server; the third is under maintenance. */
async function open(account: Partial<AccountRecord> = {}, options: Options = {}) {
  const world = new World();
  const roles = [{ sid: 2, name: '安娜', expand: '{lv:9,st:57}' }, { sid: 3, name: '小安', expand: '{}' }];
  Object.assign(world.account('qv_anna'), { preSid: 2, roles });
  await openLogin({
    world, host: 'wxgame', config: { status: '0' }, ...options,
    async change(path, reply) {
      if (path === LOGIN) Object.assign(reply.r, account);
      return options.change ? options.change(path, reply) : reply;
    },
  });
  EventMgr.inst.on(MainEvent.ENTER_GAME, entered);
  await tick();
}

const screen = () => MainData.loginUI!;
const tipText = () => MainData.loginTips?.label.text;

/** All that can be read below an object, and where. */
function labels(within: DisplayObject = stage): Label[] {
  if (!within.visible) return [];
  if (within instanceof Label) return within.text ? [within] : [];
  return within instanceof Container ? within.children.flatMap(labels) : [];
}
const texts = () => labels(screen()).map(({ text }) => text);
const labelled = (text: string) => labels(screen()).findLast((label) => label.text === text)!;

async function tapLabel(text: string) {
  tap(labelled(text));
  await tick();
}

test('a player picks another server and enters it', async () => {
  await open();
  expect(MainData.accountData.lastServer).toMatchObject({ id: 2 });
  await tapLabel('当前服');
  expect(texts()).toContain('安娜   关卡:57');
  expect(texts()).toContain('小安');
  await tapLabel('第一战区');
  await tapLabel('S5 雪岭防线');
  expect(labels().map(({ text }) => text)).toContain('该服务器人数已满，请选择最新服务器进入');
  expect(MainData.accountData.lastServer).toMatchObject({ id: 2 });
  await tapLabel('S4 钢铁长城');
  expect(MainData.accountData.lastServer).toMatchObject({ id: 4 });
  expect(texts()).not.toContain('服务器列表');
  tap(screen().getChildByName('loginGrp')!);
  expect(entered).toHaveBeenCalledOnce();
  expect(labelled('当前服')).toBeUndefined();
});

test('only the partition that was asked for last is shown, once', async () => {
  const waiting: (() => void)[] = [];
  await open({}, {
    change: (path, reply) => (path === PARTITION ? new Promise((done) => waiting.push(() => done(reply))) : reply),
  });
  await tapLabel('当前服');
  await tapLabel('第一战区');
  await tapLabel('第一战区');
  await tapLabel('第二战区');
  expect(waiting).toHaveLength(3);
  for (const answer of waiting.toReversed()) {
    answer();
    await tick();
  }
  const rows = texts().filter((text) => /^S\d/.test(text));
  expect(rows.slice(-8)).toEqual([16, 15, 14, 13, 12, 11, 10, 9].map((id) => expect.stringMatching(`^S${id} `)));
  expect(rows).toHaveLength(2 + 8);
});

test.each([
  [3, {}, '服务器正在维护，预计今日十八点恢复，请指挥官耐心等待'],
  [3, { isWhite: true }, undefined],
  [7, { gsl: [{ id: 2 } as any], newServer: undefined, serverNullTip: '没有服务器' }, '没有服务器'],
])('a login to server %s of an account with %j', async (preSid, account, tip) => {
  const server = { id: 3, ne: 'S3', label: '3', ad: '', tips: tip };
  await open({ preSid, gsl: [server], ...account });
  tap(screen().getChildByName('loginGrp')!);
  expect(tipText()).toBe(tip);
  expect(entered).toHaveBeenCalledTimes(tip ? 0 : 1);
});

test.each([['短', 20], ['服务器维护中。'.repeat(9), 7]])('the lines of the tip "%s" share its room', (text, spacing) => {
  const { lines, lineSpacing } = new LoginTips(720, 1280, text).label;
  expect(lineSpacing).toBeCloseTo(spacing, 0);
  expect(lines.length * (22 + lineSpacing) - lineSpacing).toBeLessThan(111);
});

test('nobody enters before the agreement is ticked, which is remembered', async () => {
  await open({ rl: [] }, { host: 'debug' });
  expect(tipText()).toBeUndefined();
  tap(screen().getChildByName('loginGrp')!);
  expect(tipText()).toBe('请先阅读并同意用户协议和隐私政策');
  tap(MainData.loginTips!);
  expect(tipText()).toBeUndefined();
  expect(entered).not.toHaveBeenCalled();
  const box = { x: labelled('我已阅读并同意').toStage(0, 0).x - 20, y: labelled('我已阅读并同意').toStage(0, 10).y };
  await advance(500);
  tap(box);
  expect(screen().checkBool).toBe(true);
  await advance(500);
  tap({ x: box.x - 30, y: box.y + 20 });
  expect(screen().checkBool).toBe(false);
  expect(stored.get('checkBool')).toBe('true');

  screen().removeSelf();
  MainData.loginMain!.createLoginUI();
  expect(entered).toHaveBeenCalledOnce();
});

test.each([
  [[{ sid: 1, expand: '{gns:1}' }, { sid: 2 }], true],
  [[{ sid: 1, expand: '{gns:1}' }, { sid: 16 }], false],
  [[{ sid: 1, expand: '{}' }], false],
])('players who have left for long are offered the newest server: %j', async (rl, isBack) => {
  await open({ rl: rl as AccountRecord['rl'], preSid: 1 });
  expect(MainData.accountData).toMatchObject({ isBackAct: isBack, lastServer: { id: 16 } });
});

test('without a newest server a returning player goes back to the last one, others choose', async () => {
  const last = { id: 1, ne: 'S1', label: '1', ad: '' };
  const back = { newServer: undefined, gsl: [last], rl: [{ sid: 1, name: '', expand: '{gns:1}' }] };
  await open({ ...back, preSid: 1 });
  expect(MainData.accountData.lastServer).toEqual(last);
  screen().removeSelf();
  MainData.accountData.preSid = 2;
  MainData.loginMain!.createLoginUI();
  expect(texts()).toEqual(expect.arrayContaining(['服务器列表', '当前服']));
  expect(texts()).not.toContain('最新服');
});

test('names of any length stay in their places', async () => {
  const name = 'S1208 北方钢铁长城要塞第一大区';
  await open({ newServer: { id: 2, ne: name, label: '4', ad: '' }, pl: [{ id: 1, name }] }, {
    change: (path, reply) => (path === PARTITION ? { s: 0, r: [{ id: 2, ne: name, label: '1' }] } : reply),
  });
  await tapLabel('当前服');
  const long = labels(screen()).filter(({ text }) => text === name);
  expect(long).toHaveLength(3);
  for (const label of long) {
    expect(label.x).toBeGreaterThan(0);
    expect(label.x + label.width).toBeLessThan(label.parent!.width);
  }
  const [inBar] = long;
  expect(inBar.x + inBar.width).toBeLessThan(labelled('最新服').x);
});

test('the notice opens by itself, line by line', async () => {
  await open({}, { config: { content: 'one\r\ntwo\nthree' } });
  const [one, two, three] = ['one', 'two', 'three'].map(labelled);
  expect(one.y).toBe(6);
  expect(two.y - one.y).toBe(one.height + 12);
  expect(three.y - two.y).toBe(two.height + 12);
  await advance(500);
  tap({ x: 5, y: 1270 });
  expect(texts()).not.toContain('one');
});

test('a late text never appears under another title', async () => {
  let answer = () => {};
  const asked: string[] = [];
  await open({}, {
    change(path, reply) {
      const [key] = Object.keys(reply.r);
      if (path !== CHANNEL_TEXTS || key !== 'user_agreement') return reply;
      asked.push(key);
      return new Promise((done) => (answer = () => done({ s: 0, r: { user_agreement: 'first#@#@second' } })));
    },
  });
  await tapLabel('用户协议');
  await advance(400);
  tap({ x: 5, y: 1270 });
  await tapLabel('隐私政策');
  answer();
  await tick();
  expect(texts()).toContain('\n我们如何使用');
  expect(texts()).not.toContain('first');
  await advance(400);
  tap({ x: 5, y: 1270 });
  await tapLabel('用户协议');
  answer();
  await tick();
  expect(texts()).toEqual(expect.arrayContaining(['first', 'second']));
  expect(asked).toHaveLength(2);
});

test('everything stays on the screen when the window changes', async () => {
  await open();
  for (const [width, height] of [[720, 1560], [1600, 900], [720, 1280]] as const) {
    resizeWindow(width, height);
    await advance(50);
    const places = labels(screen()).map((label) => label.toStage(0, label.height).y);
    expect(Math.max(...places)).toBeLessThan(stage.stageHeight);
    const agreement = labelled('我已阅读并同意').toStage(0, 0).y;
    const button = screen().getChildByName('loginGrp')!;
    expect(agreement).toBeGreaterThan(button.toStage(0, button.height).y);
    // below the camera of tall phones
    expect(LoginUtil.getVerText()!.y).toBe(height === 1560 ? 65 : 5);
  }
});

test('a role without a stage shows its name alone', () => {
  MainData.accountData = { rl: [{ sid: 1, name: '安娜', expand: '{}' }] } as AccountRecord;
  const row = new ServerLabel({ id: 1, ne: 'S1', label: '1', ad: '' });
  expect(labels(row).map(({ text }) => text)).toEqual(['S1', '安娜']);
});
