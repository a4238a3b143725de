import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { advance, lift, press, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { DragonBoatGameMainView } from './DragonBoatGameMainView.ts';
import { DragonBoatGameViewModel } from './DragonBoatGameViewModel.ts';

const ACTIVITY = 10059;
const BOMB = 4;
/** A game lasts a minute: the frames of a slow phone are enough. */
const FRAME_MS = 50;

async function atRiver(past: object = {}) {
  const game = await login({ levels: { passed: 20 }, ...past });
  const { world } = game;
  runCommand(world, '/activity', JSON.stringify({ id: ACTIVITY, state: 'open', seconds: 600_000 }));
  await Promise.all((['ActivityView', 'DragonBoatGameMainView', 'DragonBoatEndGameView'] as const).map(loadView));
  await advance(1100);
  const model = DragonBoatGameViewModel.getInst();
  const open = async () => {
    route(7005);
    await advance(600);
    return viewOf('ActivityView')!.getTransaction().getFragment(ACTIVITY) as DragonBoatGameMainView;
  };
  return { ...game, model, open, data: () => model.getModel().data! };
}

const areas = ({ tabMain, tabGame }: DragonBoatGameMainView) => [tabMain.visible, tabGame.visible];
const [MAIN, GAME] = [[true, false], [false, true]];

/** Steers below what falls next. */
async function play(page: DragonBoatGameMainView, ms: number) {
  for (let left = ms; left > 0; left -= 150) {
    await advance(150, FRAME_MS);
    const next = page.downItemList.toSorted((a, b) => b.y - a.y)[0];
    const way = next ? next.x + next.width / 2 - page.boatGra.x - page.boatGra.boatImg.width / 2 : 0;
    if (Math.abs(way) > 60) tap(way < 0 ? page.leftBtn : page.rightBtn);
  }
}

test('one game after the other, each to its end: the server counts what was caught and pays for it', async () => {
  const { model, data, open } = await atRiver();
  // whoever steers by chance under bombs may lose early
  const { cvo } = data().vo;
  for (const { drop } of Object.values(cvo)) delete drop[BOMB];
  model.setGameData(cvo);
  const page = await open();
  expect(areas(page)).toEqual(MAIN);
  for (const games of [1, 2]) {
    tap(page.btn);
    await advance(300);
    expect([areas(page), data().gcd > 55, data().sc]).toEqual([GAME, true, 0]);
    await play(page, 30_000);
    expect(page.downItemList.length).toBeGreaterThan(0);
    expect(data().sc).toBeGreaterThan(60);
    const { sc } = data();
    await advance(32_000, FRAME_MS);
    expect([areas(page), data().gcd, data().num, page.downItemList.length]).toEqual([MAIN, -1, games, 0]);
    expect(data().sc).toBeGreaterThanOrEqual(sc);
    expect([viewOf('DragonBoatEndGameView')!.labPoint.text, data().ob!.length > 0, page.bgImg.visible]).toEqual([`本局得分 ${data().sc}`, true, false]);
    closeView('DragonBoatEndGameView');
    expect(page.bgImg.visible).toBe(true);
  }
  expect(model.left).toBe(3);
});

test('who closes the result before the server has told what the game has won reads it in lines', async () => {
  const { world, open, data } = await atRiver();
  const page = await open();
  tap(page.btn);
  await advance(300);
  await play(page, 20_000);
  const told = vi.spyOn(ItemUtils, 'showItems');
  world.faults.late = 3000;
  while (!viewOf('DragonBoatEndGameView')) await advance(500, FRAME_MS);
  closeView('DragonBoatEndGameView');
  expect([told.mock.calls, data().ob]).toEqual([[], []]);
  await advance(4000);
  expect(told.mock.calls).toEqual([[data().ob]]);
  expect(data().ob!.length).toBeGreaterThan(0);
});

test('three bombs end a game early, and only the server knows what counts', async () => {
  const { data, open, until, model } = await atRiver();
  const page = await open();
  tap(page.btn);
  await advance(300);
  await expect(until(Promise.all(Array.from({ length: 8 }, () => model.getItem(3))))).rejects.toMatchObject({ state: 1001 });
  const { sc } = data();
  for (let hits = 0; hits < 3; hits++) await until(model.getItem(BOMB));
  expect([data().life, page.grayLove1.visible]).toEqual([0, false]);
  await advance(1100);
  expect([areas(page), data().gcd, data().sc]).toEqual([MAIN, -1, sc]);
  // whoever still steers doesn't tap the result away
  const river = page.leftGroup.toStage(180, 300);
  for (let taps = 0; taps < 3; taps++) {
    tap(river);
    await advance(700);
  }
  expect(viewOf('DragonBoatEndGameView')).toBeDefined();
  tap(viewOf('DragonBoatEndGameView')!.btnClose);
  await advance(300);
  expect(viewOf('DragonBoatEndGameView')).toBeUndefined();
});

test('a refused or unheard start leaves the page as it was; who leaves a game finds it again', async () => {
  const { world, model, data, open, role } = await atRiver();
  // no bomb ends the game early
  vi.spyOn(model, 'reandomArr').mockReturnValue([]);
  let page = await open();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  world.faults.refuse.set(2242, 1001);
  tap(page.btn);
  await advance(300);
  expect(areas(page)).toEqual(MAIN);
  world.faults.refuse.delete(2242);
  await drill(world, 2242, () => page.startGame());
  // the server didn't begin another one each time
  expect([data().num, areas(page)]).toEqual([1, GAME]);
  const coins = () => Number(role.parts.bag[2] ?? 0);
  const before = coins();
  // whoever has left it by a slip plays on
  closeView('ActivityView');
  await advance(3000);
  page = await open();
  await advance(1100);
  expect([areas(page), data().gcd! > 0, viewOf('DragonBoatEndGameView')]).toEqual([GAME, true, undefined]);
  closeView('ActivityView');
  await advance(62_000, 500);
  page = await open();
  await advance(1100);
  expect([data().gcd, coins() - before, viewOf('DragonBoatEndGameView') !== undefined]).toEqual([-1, Number(data().ob!.find(({ k }) => k === 2)?.v ?? 0), true]);
  closeView('DragonBoatEndGameView');

  // the answer to the end is lost: the next opening asks again, and nothing is paid twice
  tap(page.btn);
  await advance(2000);
  world.faults.cut.add(2244);
  tap(page.closeRect);
  await advance(300);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(300);
  expect(areas(page)).toEqual(MAIN);
  world.faults.cut.delete(2244);
  expect(model.left).toBe(3);
});

test('a game whose end the server has refused is ended at the next start, and the one after that is a new one', async () => {
  const { world, data, open } = await atRiver();
  const page = await open();
  tap(page.btn);
  await advance(300);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  world.faults.refuse.set(2244, 1001);
  await advance(62_000, FRAME_MS);
  closeView('DragonBoatEndGameView');
  await advance(400);
  expect([areas(page), data().gcd]).toEqual([MAIN, 0]);
  world.faults.refuse.delete(2244);
  tap(page.btn);
  await advance(1500);
  expect([areas(page), data().gcd, data().num]).toEqual([MAIN, -1, 1]);
  closeView('DragonBoatEndGameView');
  await advance(400);
  tap(page.btn);
  await advance(300);
  expect([areas(page), data().gcd > 55, data().num]).toEqual([GAME, true, 2]);
});

test.each([['closed', MAIN], ['gone', undefined]])('the event is %s in mid-game: the awards come by mail, once', async (state, shown) => {
  const { world, role, open, until, model, data } = await atRiver();
  const page = await open();
  tap(page.btn);
  await advance(300);
  await until(model.getItem(2));
  runCommand(world, '/activity', JSON.stringify({ id: ACTIVITY, state }));
  await advance(1500);
  if (shown) expect([areas(page), data().gcd]).toEqual([shown, -1]);
  const letters = () => role.parts.mail.list.filter(({ t }: { t?: string }) => t?.startsWith('龙舟接粽')).length;
  expect([letters(), role.parts.bag[2]]).toEqual([1, undefined]);
  expect(viewOf('DragonBoatEndGameView')).toBeUndefined();
});

test('what falls comes as planned, and the boat stays between its shores', async () => {
  const { model, open, data } = await atRiver();
  const drop = { 1: 15, 2: 4, 3: 0 };
  model.setGameData({ 1: { t: { k: 60, v: 41 }, drop, sp: 100 } });
  expect([model.speedMap[1], model.timeMap[1].length]).toEqual([1000, 19]);
  const { cvo } = data().vo;
  data().vo.cvo = { 1: { t: { k: 60, v: 40 }, drop, sp: 100 }, 2: { t: { k: 40, v: 20 }, drop, sp: 100 } };
  expect([40, 39.9, 19].map((gcd) => {
    data().gcd = gcd;
    return model.getIdByGcd();
  })).toEqual([1, 2, 0]);
  Object.assign(data(), { gcd: -1 }).vo.cvo = cvo;
  model.setGameData(cvo);
  const page = await open();
  tap(page.btn);
  await advance(300);
  press(page.leftBtn);
  await advance(1500);
  lift();
  expect(page.boatGra.x).toBe(-5);
  press({ x: 700, y: 700 });
  await advance(1500);
  lift();
  expect(page.boatGra.x).toBe(385);
  page.boatGra.showPoints(10);
  expect([page.boatGra.oneNum.source, page.boatGra.twoNum.source]).toEqual(['xzlx_img_jf1_png', 'xzlx_img_jf20_png']);
  page.boatGra.showPoints(107);
  expect([page.boatGra.oneNum.source, page.boatGra.twoNum.source]).toEqual(['', 'xzlx_img_jf7_png']);
});
