import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { LocalSocket } from '../../../standin/LocalSocket.ts';
import { type Encoding, readFrame, writeFrame } from '../../../standin/game/frames.ts';
import { on, refuse } from '../../../standin/game/game.ts';
import { World } from '../../../standin/game/World.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { greyFilter } from '../../boot/colourFilters.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { own } from '../../engine/display/own.ts';
import { stage } from '../../engine/display/Stage.ts';
import { tolerate } from '../../engine/faults.ts';
import { after } from '../../engine/loop.ts';
import { advance, tap, tick, until } from '../../engine/testing.ts';
import { App } from '../App.ts';
import { Click } from '../behaviors/Click.ts';
import { JsonMsg } from './JsonMsg.ts';
import { CODE_TIMEOUT, PARAM_TIMEOUT, SocketClient } from './SocketClient.ts';
import { singleton } from '../singleton.ts';
import { Socket } from './Socket.ts';
import { SocketConst } from './SocketConst.ts';
import { startFramework } from '../testing.ts';

declare global {
  interface Protocol {
    9001: (asked: object) => object;
    9002: (asked: object) => object;
  }
}

const ECHO = 9001;
const REFUSED = 9002;

let world: World;
let client: SocketClient;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  onTestFinished(on(ECHO, (_role, body) => body));
  onTestFinished(on(REFUSED, () => refuse(401)));
  startFramework();
  world = new World();
  Socket.newLine = () => new LocalSocket(world);
  client = singleton(SocketClient);
  App.Socket.connect('localhost/game');
  await advance(50);
  const { uid, token } = world.account('anna');
  await until(client.request(102, { uid, token, sid: 1 }).then(({ body }) => App.setXxteaKey(body.key + uid)));
});

test('replies in every encoding reach the request', async () => {
  const long = '长'.repeat(1000);
  const texts = ['短', long, '3', '4', '5', '6', '7'];
  for (const text of texts) expect(await until(client.fetch(ECHO, { text }))).toEqual({ text });
});

test('a refusal tells the player and fails; without the check it is a reply', async () => {
  const tips = vi.fn();
  EventMgr.inst.on('SHOW_TIPS', tips);
  await expect(until(client.fetch(REFUSED))).rejects.toMatchObject({ state: 401, head: { state: 401 } });
  expect(tips).toHaveBeenCalledOnce();
  expect((await until(client.request(REFUSED, {}, false))).head.state).toBe(401);
  expect(tips).toHaveBeenCalledOnce();
});

test('a late reply reaches who waits for it, and a later request its own; the player is told once', async () => {
  const tips = vi.fn();
  EventMgr.inst.on('SHOW_TIPS', tips);
  world.faults.late = 8000;
  tap({ x: 1, y: 1 });
  const first = client.fetch(ECHO, { n: 1 });
  void client.fetch(REFUSED, {}, false);
  await advance(5500);
  expect(tips.mock.calls).toMatchObject([[{ data: { state: CODE_TIMEOUT } }]]);
  const second = client.fetch(ECHO, { n: 2 });
  expect(await until(Promise.all([first, second]))).toEqual([{ n: 1 }, { n: 2 }]);
});

test('who has tapped for something over a lost line is promised no result', async () => {
  const tips = vi.fn();
  EventMgr.inst.on('SHOW_TIPS', tips);
  vi.spyOn(client, 'caughtUp').mockImplementation(() => new Promise((done) => void after(7000, done)));
  world.faults.silent.add(ECHO);
  tap({ x: 1, y: 1 });
  const asked = client.fetch(ECHO);
  client.socketClose();
  await expect(asked).rejects.toBe(PARAM_TIMEOUT);
  await advance(8000);
  expect(tips).not.toHaveBeenCalled();
});

test.each([
  ['the action waits for it', () => client.fetch(ECHO).catch(tolerate)],
  ['the action is done at once', () => void client.fetch(ECHO)],
])('a button darkens while a reply takes long, and only then: %s', async (_, trigger) => {
  const button = stage.addChild(Object.assign(new Rect(), { width: 100, height: 50 }));
  button.addComponent(Click).trigger = trigger;
  const looks = async (...times: number[]) => {
    await advance(1000);
    tap(button);
    const dark: boolean[] = [];
    for (const ms of times) {
      await advance(ms);
      const isDark = button[own].view.tint !== 0xffffff;
      // a ring turns on it, and is gone with the shade
      expect(stage[own].content.children).toHaveLength(stage.numChildren + Number(isDark));
      dark.push(isDark);
    }
    return dark;
  };
  expect(await looks(10, 600, 600)).toEqual([false, false, false]);
  world.faults.late = 2000;
  expect(await looks(200, 700, 1000, 900)).toEqual([false, true, true, false]);
  // what is grey stays as it is
  button.filters = [greyFilter];
  expect(await looks(900, 1300)).toEqual([false, false]);
  button.filters = undefined;
  // also when it turns grey meanwhile, or hides
  for (const change of [{ filters: [greyFilter] }, { visible: false }]) {
    expect(await looks(900)).toEqual([true]);
    Object.assign(button, change);
    await advance(50);
    expect([button[own].view.tint, stage[own].content.children.length]).toEqual([0xffffff, stage.numChildren]);
    Object.assign(button, { filters: undefined, visible: true });
    await advance(1500);
  }
  world.faults.silent.add(ECHO);
  expect(await looks(900, 13_000, 2200)).toEqual([true, true, false]);
});

test('what a tap asks for after a late reply is still for that tap', async () => {
  const button = stage.addChild(Object.assign(new Rect(), { width: 100, height: 50 }));
  button.addComponent(Click).trigger = async () => {
    await client.fetch(ECHO);
    await client.fetch(ECHO);
  };
  const done = vi.fn();
  EventMgr.inst.on('TAP_DONE', done);
  world.faults.late = 800;
  tap(button);
  await advance(2000);
  expect(done).toHaveBeenCalledTimes(2);
});

test.each([60, 400])('with replies after %i ms each tap of a steady row counts', async (late) => {
  const button = stage.addChild(Object.assign(new Rect(), { width: 100, height: 50 }));
  const pay = vi.fn(() => client.fetch(ECHO));
  button.addComponent(Click).trigger = pay;
  world.faults.late = late;
  await advance(1000);
  for (let taps = 0; taps < 4; taps++) {
    tap({ x: 50, y: 25 });
    await advance(500);
  }
  expect(pay).toHaveBeenCalledTimes(4);
});

test('where a bare field takes the taps, what it lies on darkens', async () => {
  const size = { width: 100, height: 50 };
  const bar = stage.addChild(Object.assign(new Group(), size));
  const field = bar.addChild(Object.assign(new Group(), size));
  field.addChild(Object.assign(new Rect(), { ...size, fillAlpha: 0 }));
  field.addComponent(Click).trigger = () => client.fetch(ECHO);
  world.faults.late = 2000;
  await advance(1000);
  tap(field);
  await advance(900);
  expect(bar[own].view.tint).not.toBe(0xffffff);
  await advance(1900);
  expect(bar[own].view.tint).toBe(0xffffff);
});

test('what the game asks by itself, and what is no request, darkens no button', async () => {
  const button = stage.addChild(Object.assign(new Rect(), { width: 100, height: 50 }));
  button.addComponent(Click).trigger = () => Promise.all([client.byItself(() => client.fetch(ECHO)), App.TimerMgr.sleep(3000)]);
  world.faults.late = 2000;
  tap(button);
  await advance(1500);
  expect(button[own].view.tint).toBe(0xffffff);
});

test('a button whose reply got lost takes no tap before the data are back, even if its action tolerates that', async () => {
  const button = stage.addChild(Object.assign(new Rect(), { width: 100, height: 50 }));
  const buy = vi.fn(() => client.fetch(ECHO).catch(tolerate));
  button.addComponent(Click).trigger = buy;
  let areBack = () => {};
  vi.spyOn(client, 'caughtUp').mockImplementation(() => new Promise((done) => (areBack = done)));
  world.faults.silent.add(ECHO);
  const tapLater = async (ms: number) => {
    await advance(ms);
    tap(button);
    await advance(100);
    return buy.mock.calls.length;
  };
  expect([await tapLater(0), await tapLater(16_000)]).toEqual([1, 1]);
  areBack();
  expect(await tapLater(1500)).toBe(2);
});

test('what the server never answers fails soon after it has answered something later, and leaves the next reply alone', async () => {
  const missed = vi.fn();
  EventMgr.inst.on('REPLY_MISSED', missed);
  client.loggedIn(REFUSED);
  world.faults.silent.add(ECHO);
  const lost = client.fetch(ECHO, { n: 1 });
  App.TimerMgr.setDoTimerPause(true);
  await advance(5100);
  await expect(lost).rejects.toMatchObject({ state: CODE_TIMEOUT, head: { state: CODE_TIMEOUT } });
  expect(missed).toHaveBeenCalledOnce();
  world.faults.clear();
  expect(await until(client.fetch(ECHO, { n: 2 }))).toEqual({ n: 2 });
});

test('where nothing is answered a request ends after 15 s; the line does too when a tap has asked', async () => {
  const lost = vi.fn();
  EventMgr.inst.on('DO_SOCKET_CLOSE', lost);
  world.faults.late = 20_000;
  const asked = client.fetch(ECHO, { n: 1 });
  await expect(until(asked)).rejects.toMatchObject({ state: CODE_TIMEOUT });
  expect(lost).not.toHaveBeenCalled();
  world.faults.late = 0;
  // its reply comes with the next one
  expect(await until(client.fetch(ECHO, { n: 2 }))).toEqual({ n: 2 });

  world.faults.silent.add(ECHO);
  tap({ x: 1, y: 1 });
  await expect(until(client.fetch(ECHO))).rejects.toMatchObject({ state: CODE_TIMEOUT });
  expect(lost).toHaveBeenCalledOnce();
});

test('replies to one opcode go to the requests in their order, also to one that is still waiting', async () => {
  world.faults.silent.add(ECHO);
  const first = client.fetch(ECHO, { n: 1 });
  await advance(2000);
  world.faults.clear();
  const second = client.fetch(ECHO, { n: 2 });
  expect(await until(first)).toEqual({ n: 2 });
  await expect(until(second)).rejects.toMatchObject({ head: { state: CODE_TIMEOUT } });
});

test('what was asked without a line takes no reply from the next one', async () => {
  App.Socket.close();
  const lost = client.fetch(ECHO, { n: 1 });
  App.Socket.connect('localhost/game');
  await advance(50);
  const { uid, token } = world.account('anna');
  await until(client.request(102, { uid, token, sid: 1 }).then(({ body }) => App.setXxteaKey(body.key + uid)));
  expect(await until(client.fetch(ECHO, { n: 2 }))).toEqual({ n: 2 });
  await expect(until(lost)).rejects.toMatchObject({ state: CODE_TIMEOUT });
});

test('pushes reach their one handler, also after a lost line; unreadable frames are dropped', async () => {
  const old = vi.fn();
  const handler = vi.fn();
  client.addListener(3001, old);
  client.addListener(3001, handler);
  EventMgr.inst.event('DO_SOCKET_CLOSE');
  const [session] = world.sessions;
  session.push(-3001, { n: 1 });
  world.faults.garble.add(3001);
  session.push(3001, { n: 2 });
  await advance(100);
  expect(old).not.toHaveBeenCalled();
  expect(handler).toHaveBeenCalledOnce();
  expect(handler.mock.calls[0][0]).toMatchObject({ head: { protoType: -3001 }, body: { n: 1 } });
  expect(client.removeListener(3001)).toBe(true);
  expect(client.removeListener(3001)).toBe(false);
});

test('a watched opcode is told, until the line is lost; then nothing is asked before the next login', async () => {
  const told = vi.fn();
  EventMgr.inst.on(`SC_BROAD_${ECHO}`, told);
  expect([client.pushBroad(ECHO), client.pushBroad(ECHO)]).toEqual([true, false]);
  await until(client.fetch(ECHO));
  EventMgr.inst.event('DO_SOCKET_CLOSE');
  await expect(until(client.fetch(ECHO))).rejects.toMatchObject({ state: CODE_TIMEOUT });
  client.loggedIn(ECHO);
  await until(client.fetch(ECHO));
  expect(told).toHaveBeenCalledOnce();
});

test('only a close from outside is an event, and so is sending on a closed line', async () => {
  const closed = vi.fn();
  client.receiveServerMsg(SocketConst.SOCKET_CLOSE, closed, undefined);
  App.Socket.close();
  await advance(100);
  expect(closed).not.toHaveBeenCalled();
  client.sendSocketMsg({ protoType: ECHO });
  await advance(100);
  expect(closed).toHaveBeenCalledTimes(1);
  App.Socket.connect('wss://localhost/game');
  await advance(50);
  world.goAway();
  await advance(100);
  expect(closed).toHaveBeenCalledTimes(2);
});

test.each([
  ['10.0.0.7:8000', 'ws://10.0.0.7:8000'],
  ['ws3.game.test/s1', 'ws://ws3.game.test/s1'],
  ['wss://game.test/s1', 'wss://game.test/s1'],
])('the server at %s is called %s', (address, url) => {
  const line = new LocalSocket(world);
  const connect = vi.spyOn(line, 'connect');
  Socket.newLine = () => line;
  App.Socket.connect(address);
  expect(connect).toHaveBeenCalledWith(url);
});

test('a burst leaves four messages to the next ticks', async () => {
  const delivered = vi.fn();
  client.receiveServerMsg(77, delivered, undefined);
  for (let i = 0; i < 9; i++) App.MsgCenter.cacheMsg(77, i);
  const counts: number[] = [];
  for (let i = 0; i < 5; i++) {
    await tick();
    counts.push(delivered.mock.calls.length);
  }
  expect(counts).toEqual([5, 6, 7, 8, 9]);
});

test.each([
  ['heard by who listens from that reply on', false], ['newer than that reply also for who listened before', true],
])('a push right behind a reply is %s', async (_what, hasListened) => {
  const told: string[] = [];
  const listen = () => client.addListener(REFUSED, () => told.push('push'));
  if (hasListened) listen();
  const loaded = client.fetch(ECHO).then(() => {
    told.push('reply');
    if (!hasListened) listen();
  });
  await tick(0.5);
  for (const type of [ECHO, REFUSED, ...Array.from({ length: 8 }, () => 'other')]) {
    App.MsgCenter.cacheMsg(type, { head: { state: 200 }, body: {} });
  }
  await tick();
  await loaded;
  await tick();
  expect(told).toEqual(['reply', 'push']);
});

test('frames: the head is big-endian, and the token never reaches the trace', () => {
  const trace = vi.spyOn(console, 'debug').mockImplementation(() => {});
  const codec = new JsonMsg();
  const bytes = codec.encode({ protoType: 3774, body: { id: 5 } });
  expect([...bytes.subarray(0, 15)]).toEqual([0x0e, 0xbe, 0, 0, 0, 8, 0, 0, 0, 0, 1, 0, 0, 0, 0]);
  codec.encode({ protoType: 102, body: { token: 'secret', device: { token: 'secret' } } });
  expect(JSON.stringify(trace.mock.calls)).not.toContain('secret');
  for (const ver of [1, 5, 6] as Encoding[]) {
    const frame = codec.encode({ protoType: 7, ver, body: { n: '一' } });
    expect(readFrame(frame, JsonMsg.XXTEA_KEY).body).toEqual({ n: '一' });
    const reply = writeFrame({ opcode: 7, state: 200, body: { n: '二' } }, ver, JsonMsg.XXTEA_KEY);
    expect(codec.decode(reply)).toMatchObject({ head: { ver, state: 200 }, body: { n: '二' } });
  }
  trace.mockRestore();
});

test('a request never overtakes an earlier one that is late', async () => {
  world.faults.late = 2000;
  const first = client.fetch(ECHO, { n: 1 });
  await advance(100);
  world.faults.clear();
  expect(await until(Promise.all([first, client.fetch(ECHO, { n: 2 })]))).toEqual([{ n: 1 }, { n: 2 }]);
});
