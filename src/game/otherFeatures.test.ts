import { expect, test, vi } from 'vitest';
import { furnish } from '../../standin/game/game.ts';
import { seasonedWith } from '../../standin/game/guide/guide.ts';
import { connect, tapLogin, untilScene } from '../../standin/login.ts';
import { openLogin } from '../../standin/openLogin.ts';
import { World } from '../../standin/game/World.ts';
import { allHere } from '../core/arrival.ts';
import { GameData } from '../core/GameData.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { loadView, openView, viewOf } from '../core/views.ts';
import { wallTime } from '../engine/loop.ts';
import { theme } from '../engine/skins/theme.ts';
import { follow, NotHereYet, whenHere } from '../engine/state.ts';
import { advance, tap, tick, until } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { session as visit } from './login/session.ts';

const SERVER = 16;
const EXPEDITION = 20021;
/** What tells of all activities. */
const CALENDAR = 2101;
/** What can be bought for money. */
const PRODUCTS = 2092;
const ARENA = 3651;
const RECRUIT = 3602;
/** Everybody has some from the beginning. */
const HERO_ARMS = 94001;

async function enterFirstScene(past = {}) {
  const world = new World({ now: wallTime });
  furnish(world.role('qv_anna', SERVER), seasonedWith(past));
  connect(world);
  await openLogin({ world, config: { status: '0' } });
  await tapLogin();
  await untilScene();
  return world;
}

/** What happens to the other features' skins, one answer for each time that they are asked for. */
function answerSkins(...answers: ((load: () => void, fail: () => void) => void)[]) {
  const { load } = theme;
  return vi.spyOn(theme, 'load').mockImplementation((file, done, failed) => {
    const answer = file.includes('others') ? answers.shift() : undefined;
    if (answer) answer(() => load.call(theme, file, done, failed), failed!);
    else load.call(theme, file, done, failed);
  });
}

test('the first scene stands before they are here; who asks for what is still on its way has it as soon as it is here', async () => {
  let arrive = () => {};
  answerSkins((load) => (arrive = load));
  await enterFirstScene();
  expect(() => user.arena).toThrow(NotHereYet);
  const seen: unknown[] = [];
  follow(() => void seen.push(services.vip.hasVipRed));
  const asked = whenHere(() => user.arena.challengeCount);
  const opened = vi.spyOn(App.ViewMgr, 'open');
  const opening = openView('EmailListView');
  expect([seen, route(EXPEDITION)]).toEqual([[], true]);
  await advance(500);
  const scene = ['BattleView', 'NewbieTaskbarView', 'BottomNavigateView', 'HomeTopView', 'ChatMiniComponent'] as const;
  expect(scene.filter((name) => !viewOf(name))).toEqual([]);
  expect([seen, viewOf('EmailListView')]).toEqual([[], undefined]);
  arrive();
  await until(allHere()!);
  await until(opening);
  expect([seen, await asked]).toEqual([[false], 0]);
  // the expedition closes it when it comes, sooner or later
  expect(opened.mock.calls.map(([{ name }]) => name)).toContain('EmailListView');
  await until(loadView('ExpeditionMainView'));
  await advance(100);
  expect(viewOf('ExpeditionMainView')).toBeDefined();
});

test('on a bad line the other features are asked for again', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const asked = answerSkins((_load, fail) => fail());
  await enterFirstScene();
  while (!told.mock.calls.length) await tick();
  const before = asked.mock.calls.length;
  await advance(900);
  expect([asked.mock.calls.length, allHere() !== undefined]).toEqual([before, true]);
  await until(allHere()!);
  expect([asked.mock.calls.length, user.arena !== undefined]).toEqual([before + 1, true]);
});

test('a line that is lost while their data load costs none of them', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let arrive = () => {};
  answerSkins((load) => (arrive = load));
  const world = await enterFirstScene();
  world.faults.silent.add(CALENDAR);
  arrive();
  while (!('activity' in user)) await tick();
  await advance(500);
  for (const session of [...world.sessions]) session.close();
  world.faults.silent.clear();
  await until(allHere()!);
  await advance(8000);
  expect([user.activity.availableActs.length > 0, user.rank !== undefined]).toEqual([true, true]);
});

test('what the player had before they came is no gain when a line was lost meanwhile', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  let arrive = () => {};
  answerSkins((load) => (arrive = load));
  const world = await enterFirstScene({ levels: { passed: 100 }, bag: { 1021: '60' } });
  world.faults.cut.add(RECRUIT);
  tap({ x: 360, y: 1 });
  user.recruit.normalRecruit(10).catch(() => {});
  arrive();
  await until(allHere()!);
  await advance(8000);
  const gains = shown.mock.calls.flatMap(([awards]) => awards ?? []).map(({ k }) => k);
  expect([gains.length > 0, gains.filter((k) => k >= HERO_ARMS)]).toEqual([true, []]);
});

test('a reply that is lost while their data load is asked for again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let arrive = () => {};
  answerSkins((load) => (arrive = load));
  const world = await enterFirstScene();
  world.faults.silent.add(PRODUCTS);
  arrive();
  while (!('rechargeModel' in user)) await tick();
  await advance(500);
  world.faults.silent.clear();
  await until(allHere()!);
  await advance(1000);
  expect(user.rechargeModel.reChageList.length).toBeGreaterThan(0);
});

test('what the server refuses while their data load comes some seconds later, also after another login', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const refused = [CALENDAR, PRODUCTS, ARENA];
  const told = () => [user.activity.availableActs.length > 0, user.rechargeModel.reChageList.length > 0, user.arena.arenaInfo !== undefined];
  let arrive = () => {};
  answerSkins((load) => (arrive = load));
  const world = await enterFirstScene({ levels: { passed: 100 } });
  for (const opcode of refused) world.faults.refuse.set(opcode, 500);
  arrive();
  await until(allHere()!);
  await advance(1000);
  expect(told()).toEqual([false, false, false]);
  world.faults.clear();
  await advance(10_000);
  expect(told()).toEqual([true, true, true]);

  user.activity.initLoad([]);
  for (const opcode of refused) world.faults.refuse.set(opcode, 500);
  for (const session of [...world.sessions]) session.close();
  await advance(8000);
  expect([visit.isOpen, GameData.readyNotify, told()[0]]).toEqual([true, true, false]);
  world.faults.clear();
  await advance(10_000);
  expect(told()).toEqual([true, true, true]);
});
