import { beforeEach, expect, test, vi } from 'vitest';
import { login, tapLogin, untilScene } from '../../standin/login.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { MainData } from '../boot/MainData.ts';
import { advance, tap } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { SceneId } from './kinds/SceneId.ts';
import { services } from './services.ts';
import { inTurn, mayFight, mayTell, pauseBegins, type TurnKind } from './turns.ts';
import { closeView, isOpenOrComing, openView, viewOf } from './views.ts';

const shown: string[] = [];
const ask = (kind: TurnKind, name = kind as string, isDue = true) => inTurn(kind, () => (isDue ? shown.push(name) : false));
const shownAfter = async (ms: number) => {
  await advance(ms);
  return shown;
};
const inScene = (scene: number) => vi.spyOn(App.SceneMgr, 'getCurrScene').mockReturnValue(scene);

beforeEach(async () => {
  shown.length = 0;
  await login({ levels: { passed: 5 } }, { host: 'h5' });
  // no level is won, and nothing opens
  vi.spyOn(services.battle, 'updateFrame').mockReturnValue();
  await advance(3000);
  inScene(SceneId.HOME);
  return () => void vi.restoreAllMocks();
});

test('what comes by itself comes in turn, the most important first, with air between; what has lost its sense is dropped', async () => {
  ask('news', 'late', false);
  ask('news');
  ask('lesson');
  expect(await shownAfter(1100)).toEqual(['news']);
  expect(await shownAfter(2500)).toEqual(['news']);
  expect(await shownAfter(1500)).toEqual(['news', 'lesson']);
  // the next one isn't taught in the same breath
  ask('lesson', 'next');
  expect(await shownAfter(7000)).toEqual(['news', 'lesson']);
  expect(await shownAfter(2000)).toEqual(['news', 'lesson', 'next']);
});

test('the campaign goes on while the player, after a lesson, is in a window', async () => {
  ask('lesson');
  await shownAfter(3000);
  await openView('BagView');
  expect([shown, mayFight()]).toEqual([['lesson'], true]);
});

test.each([['GetArticleView', 15], ['BagView', 120]] as const)('a story waits for who has %s open, unless they have left it for %i s', async (name, seconds) => {
  // nobody has touched anything for long: it has come by itself
  await advance(130_000, 500);
  await openView(name, { ob: [{ k: 2, v: '1' }] } as never);
  await advance((seconds - 1) * 1000);
  const waits = !mayTell();
  await advance(2000);
  expect([waits, mayTell()]).toEqual([true, true]);
});

test.each([
  ['a window', () => openView('BagView'), () => closeView('BagView')],
  ['a menu', () => openView('BottomMoreView', { x: 0, y: 0 }), () => closeView('BottomMoreView')],
  ['a fight that is played back', () => openView('ReportPlayerView'), () => closeView('ReportPlayerView')],
  ['a story', () => inScene(SceneId.STORY), () => inScene(SceneId.HOME)],
  ['a war', () => inScene(SceneId.GUNFIGHT), () => inScene(SceneId.HOME)],
  ['the login screen', () => EventMgr.inst.event('RELOGIN'), async () => {
    while (!MainData.loginUI) await advance(100);
    await tapLogin();
    await untilScene();
    await advance(2000);
  }],
])('nothing comes over %s', async (_, begin, end) => {
  await begin();
  ask('lesson');
  expect(await shownAfter(10_000)).toEqual([]);
  await end();
  // whoever closes one thing is often on the way to the next
  expect(await shownAfter(2300)).toEqual(['lesson']);
});

test('nothing opens under a finger that taps', async () => {
  ask('lesson');
  for (let taps = 0; taps < 8; taps++) {
    tap({ x: 360, y: 1 });
    await advance(250);
  }
  expect(shown).toEqual([]);
  expect(await shownAfter(1200)).toEqual(['lesson']);
});

test('news waits for the end of a fight, and holds up no lesson meanwhile', async () => {
  inScene(SceneId.IDLE);
  ask('news');
  ask('lesson');
  expect(await shownAfter(5000)).toEqual(['lesson']);
  await advance(10_000);
  pauseBegins();
  // what was won has flown home first
  expect(await shownAfter(900)).toEqual(['lesson']);
  expect(await shownAfter(200)).toEqual(['lesson', 'news']);
});

test('after a level comes who has joined, what has opened, and the lesson, with air between', async () => {
  inScene(SceneId.IDLE);
  pauseBegins();
  for (const kind of ['lesson', 'news', 'arrival'] as const) ask(kind);
  expect(await shownAfter(1200)).toEqual(['arrival']);
  expect(await shownAfter(1000)).toEqual(['arrival']);
  expect(await shownAfter(700)).toEqual(['arrival', 'news']);
  expect(await shownAfter(4500)).toEqual(['arrival', 'news', 'lesson']);
});

test('who has joined is told after the level, although a hand still points somewhere', async () => {
  inScene(SceneId.IDLE);
  vi.spyOn(viewOf('BattleView')!, 'holds').mockReturnValue('guide' as never);
  pauseBegins();
  ask('arrival');
  expect(await shownAfter(1200)).toEqual(['arrival']);
});

test('news that has missed the pause comes before the next wave, which waits for it; but not between a boss and his introduction', async () => {
  inScene(SceneId.IDLE);
  pauseBegins();
  ask('arrival');
  // the next level begins
  await advance(3500);
  mayFight();
  ask('news');
  expect(await shownAfter(15_000)).toEqual(['arrival']);
  const boss = vi.spyOn(services.battle, 'isBossBattle');
  const stands = async (isBoss: boolean) => {
    boss.mockReturnValue(isBoss);
    const waits: boolean[] = [];
    for (let frame = 0; frame < 13; frame++) {
      waits.push(!mayFight());
      await advance(100);
    }
    return [...shown, waits[0], waits.at(-1)];
  };
  expect(await stands(true)).toEqual(['arrival', false, false]);
  expect(await stands(false)).toEqual(['arrival', 'news', true, false]);
});

test('who was in a window when something opened hears of it on the way out; who has taken up the fight meanwhile, before the next wave', async () => {
  inScene(SceneId.IDLE);
  await openView('BagView');
  ask('news', 'in the window');
  await advance(5000);
  closeView('BagView');
  expect(await shownAfter(1500)).toEqual(['in the window']);
  await advance(5000);
  ask('news', 'in the fight');
  expect([...await shownAfter(5000), mayFight()]).toEqual(['in the window', false]);
  // the wave that stands there asks again and again
  for (let asked = 0; asked < 13; asked++) {
    await advance(100);
    mayFight();
  }
  expect([...shown, mayFight()]).toEqual(['in the window', 'in the fight', true]);
});

test('an offer waits until a level is over, and the next one comes minutes later', async () => {
  inScene(SceneId.IDLE);
  ask('offer', 'first');
  ask('offer', 'second');
  expect(await shownAfter(60_000)).toEqual([]);
  pauseBegins();
  await openView('BattleResultWinView', {} as never);
  expect(await shownAfter(2000)).toEqual([]);
  closeView('BattleResultWinView');
  expect(await shownAfter(1200)).toEqual(['first']);
  await advance(60_000);
  pauseBegins();
  expect(await shownAfter(3000)).toEqual(['first']);
  await advance(300_000);
  pauseBegins();
  expect(await shownAfter(1500)).toEqual(['first', 'second']);
});

test('an offer that is due comes before the next wave, which waits until it is looked at; later ones wait for the next level', async () => {
  inScene(SceneId.IDLE);
  inTurn('offer', () => openView('BagView'));
  ask('note');
  pauseBegins();
  await openView('BattleResultWinView', {} as never);
  await advance(5000);
  expect([isOpenOrComing('BagView'), mayFight()]).toEqual([false, false]);
  // it is tapped away
  tap({ x: 360, y: 1 });
  closeView('BattleResultWinView');
  expect(mayFight()).toBe(false);
  await advance(1700);
  expect([isOpenOrComing('BagView'), mayFight()]).toEqual([true, false]);
  // whoever has put the phone down finds the campaign going on
  const waits = async (seconds: number) => {
    for (let ms = 0; ms < seconds * 1000; ms += 100) if (await advance(100), mayFight()) return false;
    return true;
  };
  expect([await waits(25), await waits(6)]).toEqual([true, false]);
  // that was all: the waves after it don't wait again
  await advance(8000);
  expect(mayFight()).toBe(true);
  closeView('BagView');
  await advance(300_000);
  pauseBegins();
  expect(mayFight()).toBe(true);
  ask('offer', 'second');
  await advance(60_000);
  expect([shown, mayFight()]).toEqual([[], true]);
  // a strip never lies on the battlefield
  inScene(SceneId.HOME);
  expect(await shownAfter(40_000)).toEqual(['second', 'note']);
});

test('news that is due holds up nobody who taps on the enemies that stand there', async () => {
  inScene(SceneId.IDLE);
  ask('news');
  const waits = !mayFight();
  tap({ x: 360, y: 500 });
  expect([waits, mayFight()]).toEqual([true, true]);
});

test('who has tapped a skill for the next wave fights it before anything is offered', async () => {
  inScene(SceneId.IDLE);
  ask('offer');
  pauseBegins();
  await openView('BattleResultWinView', {} as never);
  await advance(5000);
  closeView('BattleResultWinView');
  expect(mayFight()).toBe(false);
  vi.spyOn(viewOf('BattleView')!, 'holds').mockReturnValue('shot');
  expect(mayFight()).toBe(true);
  expect(await shownAfter(5000)).toEqual([]);
});

test('air begins when what has come is closed, and a fight that goes on elsewhere is none of the time for offers', async () => {
  inTurn('offer', () => openView('BagView'));
  await advance(9000);
  expect(isOpenOrComing('BagView')).toBe(true);
  ask('note');
  await advance(30_000);
  closeView('BagView');
  expect(await shownAfter(19_000)).toEqual([]);
  expect(await shownAfter(1500)).toEqual(['note']);
  services.reportPlayer.setPlayingState(true);
  ask('offer');
  expect(await shownAfter(400_000)).toEqual(['note']);
  services.reportPlayer.setPlayingState(false);
  expect(await shownAfter(9000)).toEqual(['note', 'offer']);
});

test('an offer that the player has looked at themselves needn\'t open by itself soon after', async () => {
  const told = (name: string) => inTurn('offer', () => shown.push(name), 'BagView');
  await openView('BagView');
  closeView('BagView');
  await advance(60_000);
  told('soon after');
  expect(await shownAfter(60_000)).toEqual([]);
  await advance(600_000, 500);
  told('later');
  expect(await shownAfter(60_000)).toEqual(['later']);
});

test('who has turned to something else after a level is offered nothing in the next one', async () => {
  inScene(SceneId.IDLE);
  ask('offer');
  pauseBegins();
  await openView('BagView');
  await advance(10_000);
  expect(mayFight()).toBe(true);
  closeView('BagView');
  expect(await shownAfter(10_000)).toEqual([]);
});

test('who comes back to a level that is just over has come for something else than an offer', async () => {
  inScene(SceneId.IDLE);
  ask('offer');
  await openView('BagView');
  pauseBegins();
  await advance(500);
  closeView('BagView');
  expect([...await shownAfter(2400), mayFight()]).toEqual([true]);
  pauseBegins();
  expect(await shownAfter(1500)).toEqual(['offer']);
});

test('a new land is seen, and fought in, before anything is offered', async () => {
  inScene(SceneId.IDLE);
  ask('offer');
  pauseBegins();
  await openView('CloudView');
  await advance(1000);
  closeView('CloudView');
  expect([await shownAfter(5000), mayFight()]).toEqual([[], true]);
  pauseBegins();
  expect(await shownAfter(1500)).toEqual(['offer']);
});

test('who taps on after a level is on the way to something, and is offered nothing yet', async () => {
  inScene(SceneId.IDLE);
  ask('offer');
  pauseBegins();
  await advance(400);
  tap({ x: 360, y: 500 });
  expect(await shownAfter(1300)).toEqual([]);
  expect(await shownAfter(700)).toEqual(['offer']);
});

test('in the base a level that is won hurries no offer: the lesson for what it has opened comes first', async () => {
  ask('offer');
  await advance(5000);
  pauseBegins();
  await advance(1500);
  ask('lesson');
  expect(await shownAfter(500)).toEqual(['lesson']);
});
