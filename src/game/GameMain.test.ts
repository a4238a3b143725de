/*
 * Runs the whole game against a simulated server and checks how it logs in, gets over lost
 * connections and returns to the login screen. login starts the game and answers with handles such
 * as world, whose goAway, comeBack and faults disturb the server, and scene, which tells the
 * current scene. advance and tick move the game's time on, so the waits in the tests are game
 * milliseconds. Most checks look at what the player would notice: the scene, the tip, the data.
 * RELOGIN leads to the login screen without a failure, and tapLogin with untilScene leads back
 * into the game.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { LocalSocket } from '../../standin/LocalSocket.ts';
import { drill } from '../../standin/drill.ts';
import { login, tapLogin, untilScene } from '../../standin/login.ts';
import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { LoginUtil } from '../boot/LoginUtil.ts';
import { MainData } from '../boot/MainData.ts';
import { clock } from '../core/Clock.ts';
import { GameData } from '../core/GameData.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { user } from '../core/user.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { advance, tap, tick } from '../engine/testing.ts';
import { now } from '../engine/loop.ts';
import { theme } from '../engine/skins/theme.ts';
import { App } from '../framework/App.ts';
import { JsonMsg } from '../framework/network/JsonMsg.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';

const ACCOUNT = 'qv_anna';
/**
 * A tip counts only while it is on the stage; MainData may still hold one that has been taken off.
 */
const tipText = () => (MainData.loginTips?.stage ? MainData.loginTips.label.text : undefined);
/**
 * The text comes in several pieces, joined here so that it can be compared with the label's plain
 * text.
 */
const textOf = (id: number) => LoginUtil.tr2(id).map(({ text }) => text).join('');

// Failures are provoked on purpose, so their messages are kept out of the output. Vitest runs the
// returned function after each test, which also removes the spies that the test itself has set.
beforeEach(() => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  return () => void vi.restoreAllMocks();
});

/** The player confirms the tip, and has the login screen again. */
async function confirmTip() {
  // Needs a tip to be showing. It is kept in a variable because the loop has to watch this very
  // tip leave the stage, whatever MainData holds by then.
  const gone = MainData.loginTips!;
  tap(gone);
  while (!MainData.loginUI || gone.stage) await tick();
}

test('a player taps "log in" and stands in the idle battle, with all that the server knows', async () => {
  const { scene } = await login({ player: { level: 20, name: '安娜' }, bag: { 1: '70', 2: '123456789012345678901' } });
  expect(scene()).toBe(SceneId.IDLE);
  expect(MainData.loginUI).toBeUndefined();
  expect(user.userInfo.name).toBe('安娜');
  expect(user.level.level).toBe(20);
  // Amounts stay strings: this one is beyond 2 ** 53, and as a number it would lose its last
  // digits.
  expect(user.resource.gold).toBe('123456789012345678901');
  const { passSecond } = clock();
  await advance(3000);
  // 3000 ms of game time must count as exactly three seconds.
  expect(clock().passSecond - passSecond).toBe(3);
});

test('a lost connection is restored behind the scene', async () => {
  const { world, scene } = await login();
  const events: string[] = [];
  for (const name of ['LOGIN_EVENT_LOGIN_END', 'DATA_LOAD_COMPLETE']) EventMgr.inst.on(name, () => events.push(name));
  // Kept to show that reconnecting refreshes the same user object instead of making another, as a
  // login on another server does.
  const player = user;
  const told = vi.spyOn(ToastUtils, 'show');
  world.goAway();
  await advance(7000);
  // Two tries have been made after 7 seconds, but the player was told only once.
  expect([MainData.accountData.reconnectNum, told.mock.calls]).toEqual([2, [[9101]]]);
  world.comeBack();
  await advance(6000);
  // GameMain.loading raises DATA_LOAD_COMPLETE only when it is not a reconnect. That event enters
  // the first scene, so its absence means that the running scene was left alone.
  expect(events).toEqual(['LOGIN_EVENT_LOGIN_END']);
  expect(MainData.accountData.reconnectNum).toBe(0);
  expect([scene(), tipText(), GameData.readyNotify, user === player]).toEqual([SceneId.IDLE, undefined, true, true]);
});

test('a request outlasts a look at a message, a lost reply and a missing file', async () => {
  const { world } = await login({ bag: { 2: '100000000' } });
  await drill(world, 3452, () => user.hero.upGrade(21001, 1));
});

test('what was done while its reply came too late, or never, is known soon after', async () => {
  const { world, until } = await login({ levels: { passed: 100 }, bag: { 1: '5000' } });
  const { coinSupply } = user;
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  // The reply is held back for 5500 ms. At 5200 the player has already read the tip of row 100 and
  // the total is still 0; at 6200 the purchase is known.
  world.faults.late = 5500;
  tap({ x: 360, y: 1 });
  coinSupply.coinSupply(1).catch(() => {});
  await advance(5200);
  expect([coinSupply.totalNum, tip.mock.calls]).toEqual([0, [[TableReader.row('tips_base', 100)!.content]]]);
  world.faults.late = 0;
  await advance(1000);
  expect(coinSupply.totalNum).toBe(1);

  // This time the reply never comes and the request rejects with state 100. The server has carried
  // it out all the same, so the total is 2 once the missed data are fetched.
  world.faults.cut.add(4303);
  await expect(until(coinSupply.coinSupply(1))).rejects.toMatchObject({ state: 100 });
  await until(socket.caughtUp());
  expect(coinSupply.totalNum).toBe(2);
});

test('a system that fails while the missed data are fetched holds nobody up', async () => {
  const { until } = await login();
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the first call throws. The second round below runs the real method, and shows that a
  // failure doesn't block later rounds.
  vi.spyOn(user, 'loadOtherSystem').mockImplementationOnce(() => {
    throw new Error('broken');
  });
  // Marks something as missed just now, which gives caughtUp a reason to fetch.
  socket.lostAt = now();
  await until(socket.caughtUp());
  expect(told).toHaveBeenCalledOnce();
  socket.lostAt = now();
  await until(socket.caughtUp());
});

test('what got lost at once is fetched at once', async () => {
  const { until } = await login();
  const fetched = vi.spyOn(user, 'loadOtherSystem');
  // map runs both calls in one go, so the second loss comes before the first fetch can have
  // finished. Both callers must be served by that one fetch.
  await until(Promise.all([1, 2].map(() => {
    socket.lostAt = now();
    return socket.caughtUp();
  })));
  expect(fetched).toHaveBeenCalledOnce();
});

test('the way back to the login screen frees who waits for what was missed', async () => {
  const { world, until } = await login();
  world.faults.silent.add(2001);
  const freed = vi.fn();
  // The request has to fail first, as an unanswered one is what leaves something to catch up on.
  // Its rejection is expected and swallowed.
  await until(socket.request(2001).catch(() => {}));
  void socket.caughtUp().then(freed);
  await advance(1000);
  expect(freed).not.toHaveBeenCalled();
  // restartLogin calls giveUp, which has to free the one already waiting. The second caughtUp is
  // asked only afterwards and must not hang either, hence two calls in the end.
  EventMgr.inst.event('RELOGIN');
  void socket.caughtUp().then(freed);
  await advance(50);
  expect(freed).toHaveBeenCalledTimes(2);
});

test('a login that nobody answers is tried again behind the scene, and leaves no message', async () => {
  const { world } = await login();
  world.goAway();
  await advance(100);
  // Set while the server is still away, so that the first login after its return already meets the
  // silence.
  world.faults.silent.add(102);
  world.comeBack();
  await advance(7000);
  world.faults.silent.clear();
  await advance(15_000);
  // One session is left: the tries that got no answer must not leave others open beside it.
  expect([world.sessions.size, MainData.accountData.reconnectNum, tipText()]).toEqual([1, 0, undefined]);
});

test('the fourth failure in a row leads back to the login screen, and from there into the game', async () => {
  const { world, scene } = await login();
  const exit = vi.spyOn(App.SceneMgr.getScene(SceneId.IDLE)!, 'onExit');
  world.goAway();
  await advance(14_000);
  expect(tipText()).toBeUndefined();
  // The tip must come between 14 and 16 seconds after the loss; until then the tries go on unseen.
  await advance(2000);
  expect(tipText()).toBe(textOf(4));
  // The scene is left only when the player confirms the tip, not when it appears.
  expect(exit).not.toHaveBeenCalled();
  // The server is back before the tip is confirmed, so a leftover try to reconnect would succeed
  // and show up as a session in the check below.
  world.comeBack();
  await confirmTip();
  expect(exit).toHaveBeenCalledOnce();
  // what still runs of the last visit must not log in behind the login screen
  await advance(10_000);
  expect([world.sessions.size, tipText()]).toEqual([0, undefined]);
  expect(LoginUtil.getVerText()!.visible).toBe(true);
  await tapLogin();
  await untilScene();
  expect([scene(), LoginUtil.getVerText()!.visible]).toEqual([SceneId.IDLE, false]);
});

// Each row names a way to break the second login. They fail at different points: 102 is the login
// itself, while 3402 is refused when the player's data are loaded.
test.each([
  ['a refused login', (world: any) => world.faults.refuse.set(102, 203)],
  ['a login without reply', (world: any) => world.faults.silent.add(102)],
  ['a system that does not load', (world: any) => world.faults.refuse.set(3402, 500)],
  ['an unreachable server', (world: any) => world.goAway()],
])('%s is told, and the next try succeeds', async (_what, break_) => {
  const { world } = await login();
  // The first login has to succeed, so the fault is set only once the login screen is back.
  EventMgr.inst.event('RELOGIN');
  while (!MainData.loginUI) await tick();
  break_(world);
  await tapLogin();
  // Long enough for the slowest of the four cases; all must end in the same text.
  await advance(16_000);
  expect(tipText()).toBe(textOf(2));
  // Every case runs both repairs: clear takes back refusals and silence, comeBack the absence of
  // the server.
  world.faults.clear();
  world.comeBack();
  await confirmTip();
  await tapLogin();
  await untilScene();
  expect(App.SceneMgr.getCurrScene()).toBe(SceneId.IDLE);
});

test('what was asked before the restart takes no reply from the next login', async () => {
  const { world, scene } = await login();
  world.faults.silent.add(2001);
  // Left open on purpose: nobody awaits it, and it is still without a reply when the login screen
  // comes.
  void socket.request(2001);
  await tick();
  // The server answers again from here on, so the next login gets its replies while the old
  // request is still unanswered.
  world.faults.clear();
  EventMgr.inst.event('RELOGIN');
  while (!MainData.loginUI) await tick();
  await tapLogin();
  await untilScene();
  expect(scene()).toBe(SceneId.IDLE);
});

test('no fight goes on behind the login screen, and the next login begins one at once', async () => {
  await login();
  const ended = vi.fn();
  void services.reportPlayer.fightLookVideo(1, ended);
  await advance(3000);
  expect(services.reportPlayer.playingState).toBe(true);
  EventMgr.inst.event('RELOGIN');
  while (!MainData.loginUI) await tick();
  await advance(60_000);
  // restartLogin stops the report and clears the battle. A full minute later the callback has
  // still not been called, as it could have changed the scene behind the login screen.
  expect([ended.mock.calls.length, services.reportPlayer.playingState, services.battle.getState()]).toEqual([0, false, 'none']);
  await tapLogin();
  await untilScene();
  await advance(200);
  // The idle battle must have units on the field within 200 ms of the scene.
  expect(services.battle.getUnits(false).length).toBeGreaterThan(0);
});

test('skins that come after the connection was lost open no scene', async () => {
  const { load } = theme;
  let arrive: (() => void) | undefined;
  // The real load runs, but its success callback is only stored in arrive, so the test decides
  // when the skins are there. The spy lasts for one call; a later load would go through as usual.
  vi.spyOn(theme, 'load').mockImplementationOnce((url, loaded, failed) => {
    load.call(theme, url, () => (arrive = loaded), failed);
  });
  const { world, scene } = await login();
  // Loops over a copy because closing a session can take it out of the set.
  for (const session of [...world.sessions]) session.close();
  await advance(100);
  expect(tipText()).toBe(textOf(2));
  // themeLoadFinish now runs with isReady false, so preLoadFinish raises no event. The skins count
  // as loaded all the same, and the next login can use them.
  arrive?.();
  expect(scene()).toBeUndefined();
  await confirmTip();
  await tapLogin();
  await untilScene();
  expect(scene()).toBe(SceneId.IDLE);
});

test('a login on another device ends this one for good', async () => {
  const { world, role } = await login();
  for (const session of [...world.sessions]) session.push(101, {}, 204);
  await advance(100);
  expect(tipText()).toBe(textOf(3));
  for (const session of [...world.sessions]) session.close();
  await advance(6000);
  // Six seconds without a session show that there is no reconnecting here, unlike after a plain
  // loss of the line. The text of the tip also stays the one about the other device.
  expect([world.sessions.size, tipText(), role.uid]).toEqual([0, textOf(3), ACCOUNT]);
});

test('a phone that goes on by itself leaves the one alone on which the player plays now', async () => {
  const { world } = await login();
  const [stale] = world.sessions;
  // the server hasn't noticed that the line is dead
  world.sessions.delete(stale);
  // The second phone is a bare socket that logs in by hand, since the game's own socket belongs to
  // the first phone.
  const second = new LocalSocket(world);
  second.connect('');
  await tick();
  const { uid, token } = world.account(ACCOUNT);
  second.write(new JsonMsg().encode({ protoType: 102, body: { uid, token, sid: 16 } }));
  await tick();
  // Only now does the first phone notice the loss and try to come back on its own.
  stale.close();
  await advance(3000);
  // Exactly one session has a role, the second phone is still connected, and the first one shows
  // the tip about another device.
  expect([[...world.sessions].filter(({ role }) => role).length, second.connected, tipText()]).toEqual([1, true, textOf(3)]);
});

test('a role on another server finds nothing of the last one', async () => {
  const { world } = await login({ player: { level: 20 }, bag: { 21: '5' } });
  const first = user;
  // Speeds the battle up, so that the check for 1 below can tell whether the speed was reset.
  EventMgr.inst.event(GameEvent.BATTLE_ON_SET_SUPER_CLICK, { speed: 3, totalTime: 600_000 });
  // Counted before and after: a role that leaves listeners behind would make the number grow with
  // every change of server.
  const listeners = () => EventMgr.inst.listeners().length;
  const before = listeners();
  const lead = services.battle.getCharacter()!;
  EventMgr.inst.event('RELOGIN');
  while (!MainData.loginUI) await tick();
  world.role(ACCOUNT, 2);
  // A copy with another id, set before the tap, sends the next login to server 2.
  MainData.accountData.lastServer = { ...MainData.accountData.lastServer!, id: 2 };
  await tapLogin();
  await untilScene();
  expect(user).not.toBe(first);
  // The old role had level 20 and 5 of the item that giftcoin reads; the new one starts with 1 and
  // '0'.
  expect([user.server.serverId, user.level.level, user.resource.giftcoin]).toEqual([2, 1, '0']);
  expect([battleSpeed.timeScale, battleSpeed.curTimeScale]).toEqual([1, 1]);
  expect(listeners()).toBeLessThanOrEqual(before);
  // The old lead must have been emptied, not just replaced. The second argument is the message
  // shown if this fails.
  expect(lead.display.numChildren, 'its skeleton runs on').toBe(0);
});
