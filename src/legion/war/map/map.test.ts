/*
 * Checks the war land in two ways: figures are set on a bare piece of land to try their ways, and
 * the whole view is opened on a simulated game world with commands, taps and scene changes. A
 * fresh login before each test fills the shared game variable, which goToWar and the later tests
 * use. Time passes through advance, so a result is read after enough of it has gone by for walks,
 * glides and answers.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { runCommand } from '../../../../standin/game/commands.ts';
import { login } from '../../../../standin/login.ts';
import { i18n } from '../../../core/i18n.ts';
import { route } from '../../../core/route.ts';
import { user } from '../../../core/user.ts';
import { loadView, viewOf } from '../../../core/views.ts';
import { Group } from '../../../engine/components/Group.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { advance, lift, move, press, tap } from '../../../engine/testing.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { LegionWarState } from '../LegionWarDefine.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarScenePlayerItem } from './LegionWarScenePlayerItem.ts';
import { LegionWarUtils } from './LegionWarUtils.ts';

let game: Awaited<ReturnType<typeof login>>;
beforeEach(async () => {
  game = await login({ levels: { passed: 100 } });
  // The views are loaded beforehand, so that loading takes no part in the times the tests count.
  await Promise.all((['LegionWarSceneView', 'LegionWarBuildView'] as const).map(loadView));
});

/** A member on land of their own, and things that stand in their way. */
function land(x: number, y: number, ...things: object[]) {
  // As large as the land in LegionWarUtils, so the bounds there fit. The things are plain groups
  // without isFigure, which makes them obstacles.
  const ground = stage.addChild(Object.assign(new Group(), { width: 1296, height: 2880 }));
  for (const thing of things) ground.addChild(Object.assign(new Group(), thing));
  const figure = LegionWarScenePlayerItem.create(ground, { id: 7, n: '老班长', ap: { 4: 100_001 }, x, y });
  return { ground, figure };
}

/** The player's legion fights, and they stand on its land. */
async function goToWar(...orders: object[]) {
  runCommand(game.world, '/legion', JSON.stringify({ do: 'join', legion: 3 }));
  // The phase is opened before any further orders, so an event or a remaining time applies to a
  // war that is under way.
  for (const order of [{ phase: 'open' }, ...orders]) runCommand(game.world, '/legionWar', JSON.stringify(order));
  await advance(400);
  route(5801);
  // until the clouds have opened
  await advance(2600);
  return viewOf('LegionWarSceneView')!;
}

test('a way ends before what stands in it, and takes as long as all of it would', () => {
  const { figure } = land(300, 1000, { x: 520, y: 900, width: 100, height: 200 });
  figure.setStep(300, 1100);
  // The way goes in steps of 10 and leaves out the last: 1010 to 1090 are 9 points. Its 100 units
  // at 4 ms make 400 ms, shared among those 9.
  expect([figure.curSteps.length, figure.curSteps.at(-1), figure.moveTime]).toEqual([9, { x: 300, y: 1090 }, 400 / 9]);
  // The obstacle begins at x 520 and its edge counts as inside, so 510 is the last free point. The
  // 21 steps share the 2000 ms of the full 500 units.
  expect(LegionWarUtils.walk(800, 1000, figure)).toEqual({ x: 510, y: 1000 });
  expect(figure.moveTime).toBe(2000 / 21);
  // 8 units are less than a step, so there is no way at all.
  expect(LegionWarUtils.walk(308, 1000, figure)).toBeUndefined();
  // A figure is 110 high from its feet, so y 110 is as far up as it fits on the land.
  expect(LegionWarUtils.walk(300, 50, figure)).toEqual({ x: 300, y: 110 });
  // what comes down on them doesn't hold them
  figure.parent!.addChild(Object.assign(new Group(), { x: 250, y: 950, width: 100, height: 100 }));
  expect(LegionWarUtils.walk(300, 1200, figure)).toEqual({ x: 300, y: 1190 });
});

test('members leave their camp through anything; who hides is met, but not seen', () => {
  const { bornX, bornY } = LegionWarViewModel.getInst();
  const { figure } = land(bornX, bornY, { x: bornX + 40, y: bornY - 60, width: 80, height: 200, isHidden: true });
  figure.setStep(bornX + 200, bornY);
  // The way starts in the camp, so the hidden thing 40 units on doesn't shorten it: 200 units give
  // the full 19 points.
  expect(figure.curSteps).toHaveLength(19);
  figure.pos(bornX + 20, bornY - 110, false);
  figure.pos(bornX - 110, bornY, false);
  // Now the start is 110 from the camp's middle, just outside its 100. The same thing stops the
  // way at 30, one step before its edge at 40, and that edge is remembered in npcPos.
  expect(LegionWarUtils.walk(bornX + 200, bornY, figure)).toEqual({ x: bornX + 30, y: bornY });
  expect(LegionWarViewModel.getInst().npcPos).toEqual({ k: bornX + 40, v: bornY });
});

test('a figure walks its way, turns when it gets another, and stops before what was put there meanwhile', async () => {
  const { ground, figure } = land(300, 1000);
  // Does what the view does with a member's new place: find the way first, then walk to its
  // reachable end.
  const go = (x: number, y: number) => {
    const end = LegionWarUtils.walk(x, y, figure)!;
    figure.pos(end.x, end.y, true);
  };
  go(600, 1000);
  await advance(400);
  // 300 units take 1200 ms, so after 400 ms the figure is near 400; the tolerance allows for whole
  // steps and frames. The negative scale is the figure mirrored.
  expect([Math.abs(figure.x - 400) < 8, figure.animator!.scaleX]).toEqual([true, -0.5]);
  // No pos follows here: new steps alone turn a figure that is already walking.
  figure.setStep(figure.x, 1300);
  await advance(2600);
  expect(Math.abs(figure.y - 1290) < 5).toBe(true);
  go(600, 1290);
  // Put there after the way was found, so the figure has to notice it while walking.
  ground.addChild(Object.assign(new Group(), { x: 500, y: 1200, width: 50, height: 200 }));
  await advance(3000);
  expect([figure.x < 500, figure.x > 480, figure.animator!.action]).toEqual([true, true, 'idle']);
  LegionWarScenePlayerItem.release(figure);
  const next = LegionWarScenePlayerItem.create(ground, { id: 8, n: '新兵', x: 5, y: 6 });
  // A released figure is used again, so name, place, steps and animator of the earlier member must
  // be gone.
  expect([next === figure, next.nameTxt.text, next.x, next.curSteps, next.animator]).toEqual([true, '新兵', 5, [], undefined]);
});

test('a building shows how it stands, and a tap does what can be done there', async () => {
  const view = await goToWar();
  const [fallen, current, later] = [1, 2, 3].map((id) => view.buildMap.get(LegionWarUtils.buildKey(1, id))!);
  const bring = async (left: number, hp = 9) => {
    // Makes building 2 the current one, with building 1 before it and building 3 after it; left is
    // how many defenders it still has.
    user.legionWar.updateSceneData({ b: { bid: 2, hp, dcn: { 1: left }, dtn: { 1: 5 } } });
    await advance(300);
  };
  const looks = () => [fallen, current, later].map(({ barHp, countGrp, effectGrp }) => [barHp, countGrp, effectGrp].map(({ visible }) => visible));
  await bring(4);
  expect(looks()).toEqual([[true, false, false], [false, true, false], [false, false, false]]);
  current.clickFunc();
  await advance(400);
  expect(viewOf('LegionWarBuildView')!.panel.labTitle.text).toBe('东部雷达站');
  viewOf('LegionWarBuildView')!.closeWidget();
  await bring(0);
  // With no defenders left the count gives way to the health bar, and the effect appears.
  expect(looks()[1]).toEqual([true, false, true]);
  expect([user.legionWar.state, Number(current.barHp.top) < current.height]).toEqual([LegionWarState.OPEN, true]);
});

test.each([
  ['the war is over', { state: LegionWarState.CLOSE }, 2539],
  ['they have fallen', { d: 1 }, 2934],
])('who taps on a building or a defender when %s is only told so', async (_, change, text) => {
  const view = await goToWar();
  Object.assign(user.legionWar, change);
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  // A building and a defender are asked in turn, since both have a clickFunc of their own.
  for (const thing of [view.buildMap.get(LegionWarUtils.buildKey(1, 1))!, [...view.enemyMap.values()].at(-1)!]) {
    thing.clickFunc();
    await advance(400);
    expect([told.mock.lastCall, viewOf('LegionWarBuildView')]).toEqual([[i18n(text)], undefined]);
    // Clearing makes the second thing give its own message; otherwise the first one's would still
    // pass.
    told.mockClear();
  }
});

test('the finger sends the player over the land; on a building or a defender it shows who stands there', async () => {
  const view = await goToWar();
  for (const thing of [view.buildMap.get(LegionWarUtils.buildKey(1, 1))!.buildImg, [...view.enemyMap.values()].at(-1)!.heroGrp]) {
    tap(thing);
    await advance(400);
    expect(viewOf('LegionWarBuildView')).toBeDefined();
    viewOf('LegionWarBuildView')!.closeWidget();
    await advance(400);
  }
  const own = view.playerMap.get(game.role.id)!;
  const { y } = own;
  tap({ x: 640, y: 560 });
  await advance(2600);
  // The land's y grows downwards, so a smaller y means that the player has walked up.
  expect(y - own.y).toBeGreaterThan(200);
});

test('who arrives is seen whole, with their name; comrades stand beside each other, and say theirs when they are touched', async () => {
  const view = await goToWar({ seconds: 1800 });
  const own = view.playerMap.get(game.role.id)!;
  const { contentGrp: { scrollV }, scContent } = view;
  expect([own.y - scrollV < scContent.height, own.nameTxt.visible]).toEqual([true, true]);
  const comrades = [...view.playerMap.values()];
  const camp = comrades.filter(({ x, y }) => Math.hypot(x - own.x, y - own.y) < 220);
  // Each pair is measured once: three comrades a, b and c give ab, ac and bc.
  const gaps = camp.flatMap((a, i) => camp.slice(i + 1).map((b) => Math.hypot(a.x - b.x, a.y - b.y)));
  // The greatest y in the camp is the player's own, so nobody there stands in front of them.
  expect([camp.length > 5, Math.min(...gaps) > 45, Math.max(...camp.map(({ y }) => y))]).toEqual([true, true, own.y]);
  expect(comrades.filter(({ nameTxt }) => nameTxt.visible).length).toBeLessThan(5);
  // The silent comrade furthest down is taken, because a touch on several picks the one in front.
  const [silent] = comrades.filter(({ nameTxt }) => !nameTxt.visible).sort((a, b) => b.y - a.y);
  // 20 above the feet lies within the 90 that count as a touch.
  view.mapClickFunc(silent.x, silent.y - 20);
  expect(silent.nameTxt.visible).toBe(true);
  // Nobody stands at this corner, so the choice is taken back and the name goes.
  view.mapClickFunc(10, 10);
  expect(silent.nameTxt.visible).toBe(false);
});

test('a comrade who is held up by a building goes on to where they are, as soon as anybody moves', async () => {
  const view = await goToWar();
  const see = async (y: number, other: number) => {
    user.legionWar.updateSceneData({ cms: [{ id: 7, n: '老班长', x: 700, y }, { id: 8, n: '新兵', x: other, y: 2700 }] });
    await advance(3000);
  };
  user.legionWar.updateSceneData({ b: { bid: 2, hp: 9, dcn: { 1: 4 }, dtn: { 1: 5 } } });
  await see(2200, 600);
  await see(1640, 600);
  // Building 2 stands between 2200 and 1640, and the comrade waits below it.
  expect(view.playerMap.get(7)!.y).toBeGreaterThan(2096);
  // Their own place is unchanged; the other one's move is what makes updatePlayer run again. It
  // finds them without steps and sends them straight on.
  await see(1640, 640);
  expect(view.playerMap.get(7)).toMatchObject({ x: 700, y: 1640 });
});

test('opened supplies go down at once, and what an event leaves goes with it', async () => {
  const view = await goToWar({ event: 1 });
  const { x = 0, y = 0 } = user.legionWar.eventVo!;
  const before = view.contentGrp.scrollV;
  // its strip only tells of it
  tap(view.eventGrp);
  await advance(400);
  expect(view.contentGrp.scrollV).toBe(before);
  // The land is moved by hand to bring the supplies into sight, so that the taps below can reach
  // them.
  view.contentGrp.scrollH = Math.max(0, x - 200);
  view.contentGrp.scrollV = y - 500;
  await advance(50);
  view.mapClickFunc(200, 2500);
  await advance(1000);
  expect(view.contentGrp.scrollH).toBeGreaterThanOrEqual(0);
  const left = user.legionWar.eventVo!.hp!;
  const { boxImg } = view.boxItem!;
  tap(boxImg);
  await advance(200);
  const after = user.legionWar.eventVo!.hp!;
  expect(after).toBeLessThan(left);
  // the legion taps it open together, as fast as everybody can
  for (let taps = 0; taps < 4; taps++) {
    // The point is worked out anew for each tap, as the land may have moved in between.
    tap(boxImg.toStage(boxImg.width / 2, boxImg.height / 2));
    await advance(150);
  }
  await advance(300);
  // At least 4 less, not exactly 4, because others of the legion may be tapping too.
  expect(user.legionWar.eventVo!.hp).toBeLessThanOrEqual(after - 4);
  runCommand(game.world, '/legionWar', JSON.stringify({ event: 2 }));
  await advance(300);
  expect([view.boxItem, view.buildMap.has('2_2'), view.eventTitleTxt.text]).toEqual([undefined, true, '敌军宝库']);
  runCommand(game.world, '/legionWar', JSON.stringify({ event: 3 }));
  await advance(300);
  expect([view.buildMap.has('2_2'), view.npcItem !== undefined]).toEqual([false, true]);
  // An event number of 0 ends the event without another in its place, and the strip has to go as
  // well.
  user.legionWar.updateSceneData({ ev: { eid: 0 } });
  await advance(300);
  expect([view.buildMap.has('2_2'), view.eventGrp.visible]).toEqual([false, false]);
});

test('the finger looks around while others walk; the land glides back to the player', async () => {
  const view = await goToWar();
  const home = view.contentGrp.scrollV;
  press({ x: 360, y: 500 });
  // Twenty moves of 20 units pull the land down by far more than the 300 asked for below.
  for (let y = 520; y <= 900; y += 20) {
    move({ x: 360, y });
    await advance(16);
  }
  const away = view.contentGrp.scrollV;
  lift();
  // Stands for others walking: a camera pass during the rest must keep the offset.
  view.follow();
  await advance(1800);
  // who taps there looks on
  press({ x: 360, y: 500 });
  lift();
  // 3600 ms after lifting, the land still rests, because the tap at 1800 ms began the 2000 ms
  // anew.
  await advance(1800);
  expect([home - away > 300, Math.abs(view.contentGrp.scrollV - away) < 5]).toEqual([true, true]);
  // 2200 ms after the tap the glide of 500 ms is under way, so the land is between the two places;
  // 600 ms later it has ended.
  await advance(400);
  expect(view.contentGrp.scrollV > away && view.contentGrp.scrollV < home).toBe(true);
  await advance(600);
  expect(view.contentGrp.scrollV).toBe(home);
});

test('who got no answer when they came onto the land sees it as soon as the server is heard again', async () => {
  const { faults } = game.world;
  // The server keeps silent on this message, so the scene never arrives and no figure is made.
  faults.silent.add(5002);
  const view = await goToWar();
  await advance(5000);
  expect(view.playerMap.size).toBe(0);
  faults.clear();
  await advance(11_000);
  // The view was not reopened: the player's figure comes into the one that was waiting.
  expect(view.playerMap.get(user.userInfo.userId)?.visible).toBe(true);
});
