import { beforeEach, expect, test } from 'vitest';
import { Group } from '../components/Group.ts';
import { PushButton } from '../components/PushButton.ts';
import { TOUCH_TAP } from '../events.ts';
import { after } from '../loop.ts';
import { advance, lift, press, tap } from '../testing.ts';
import type { DisplayObject } from './DisplayObject.ts';
import { stage } from './Stage.ts';
import { comesWith, goesOnInRows, isTappedAlong, leadsOut, liesBelowExits, opensOver, paysInRows, takesEveryTap } from './tapMarks.ts';
import { comesUnasked, hasPaid, lastTapped, renew, uncovers } from './taps.ts';
import { heard, noted, square, twoSquares } from './testing.ts';

let panel: Group;
let a: Group;
let b: Group;

beforeEach(() => {
  ({ panel, a, b } = twoSquares());
});

/** How many of the taps, so far apart, an object hears: they all go to one place. */
async function heardOf(object: DisplayObject, count: number, apart: number) {
  heard.length = 0;
  for (; count; count--) {
    tap({ x: 50, y: 50 });
    await advance(apart);
  }
  return heard.filter((touch) => touch === `tap ${object.name}`).length;
}

test.each([100, 180, 250])('taps %i ms apart never reach what the first of them has uncovered, or brought there', async (apart) => {
  const cover = square('cover', stage);
  cover.on(TOUCH_TAP, () => cover.removeSelf());
  expect(await heardOf(a, 8, apart)).toBe(0);
  tap(b);
  expect(heard).toContain('tap b');
  await advance(350);
  a.once(TOUCH_TAP, () => after(200, () => stage.addChild(cover)));
  expect(await heardOf(cover, 8, apart)).toBe(0);
  await advance(350);
  expect(await heardOf(cover, 1, apart)).toBe(1);
});

test('who taps fast at what has just come elsewhere is heard as soon as it can be seen', async () => {
  tap(b);
  renew(a);
  expect(await heardOf(a, 6, 200)).toBe(4);
});

test('a row of taps pays once, however long it goes on, unless each tap is meant to pay', async () => {
  a.on(TOUCH_TAP, hasPaid);
  for (const pace of [340, 450, 590]) {
    expect([pace, await heardOf(a, 8, pace)]).toEqual([pace, 1]);
    await advance(600);
  }
  expect(await heardOf(a, 3, 700)).toBe(3);
  // also when the row has closed what the purchase has brought
  const gains = square('gains', stage, { width: stage.width, height: stage.height, visible: false });
  gains.on(TOUCH_TAP, () => (gains.visible = false));
  a.once(TOUCH_TAP, () => (gains.visible = true));
  await advance(2000);
  expect(await heardOf(a, 12, 340)).toBe(1);
  expect(gains.visible).toBe(false);
  await advance(600);
  paysInRows(a);
  expect(await heardOf(a, 8, 340)).toBe(8);
  // what comes before the new price could be seen keeps the later ones from nothing
  a.on(TOUCH_TAP, () => renew(a));
  expect(await heardOf(a, 8, 200)).toBe(4);
  // at a steady pace a short look at it is enough; a double tap pays once
  a.on(TOUCH_TAP, () => after(100, () => renew(a)));
  await advance(600);
  expect(await heardOf(a, 4, 300)).toBe(4);
  await advance(600);
  expect(await heardOf(a, 2, 250)).toBe(1);
});

test('what a row of taps has brought can be read before the row closes it; who waits means it', async () => {
  const gains = square('gains', stage, { width: stage.width, height: stage.height, visible: false });
  gains.on(TOUCH_TAP, () => (gains.visible = false));
  for (const pace of [310, 400, 550]) {
    await advance(2000);
    a.once(TOUCH_TAP, () => (gains.visible = true));
    expect([pace, await heardOf(gains, 3, pace), await heardOf(gains, 2, pace)]).toEqual([pace, 0, 1]);
  }
  await advance(2000);
  a.once(TOUCH_TAP, () => (gains.visible = true));
  expect(await heardOf(gains, 2, 700)).toBe(1);
});

test.each([true, false])('a row of taps doesn\'t follow a button to what it says next, also below what it has closed (%s); who waits has read it', async (isCovered) => {
  const go = stage.addChild(Object.assign(new PushButton(), { name: 'go', width: 100, height: 100, hollow: false, label: '领取' }));
  noted(go);
  const layer = stage.addChild(Object.assign(new Group(), { width: stage.width, height: stage.height, hollow: true }));
  const gains = square('gains', layer, { width: stage.width, height: stage.height, visible: false });
  gains.on(TOUCH_TAP, () => {
    uncovers(gains);
    gains.visible = false;
  });
  await advance(2000);
  go.once(TOUCH_TAP, () => {
    go.label = '前往';
    gains.visible = isCovered;
  });
  expect(await heardOf(go, 1, isCovered ? 2000 : 400)).toBe(1);
  expect(await heardOf(go, 6, 400)).toBe(0);
  await advance(200);
  // a price is no other word
  go.label = '前往 12K';
  expect(await heardOf(go, 2, 400)).toBe(2);
});

test('a button that said something else when its window was last open takes taps as soon as they can be meant for it', async () => {
  const window = square('window', stage, { visible: false });
  const go = window.addChild(Object.assign(new PushButton(), { name: 'go', width: 100, height: 100, hollow: false, label: '前往' }));
  noted(go);
  a.once(TOUCH_TAP, () => {
    window.visible = true;
    go.label = '确定';
  });
  expect(await heardOf(a, 1, 400)).toBe(1);
  expect(await heardOf(go, 1, 400)).toBe(1);
});

test('a button that moves up to where its neighbour was takes no tap of a row that was for that one', async () => {
  a.once(TOUCH_TAP, () => {
    a.visible = false;
    b.x = 0;
  });
  expect(await heardOf(b, 6, 450)).toBe(0);
  await advance(200);
  expect(await heardOf(b, 1, 100)).toBe(1);
});

test('what comes late to the place of the last tap, or begins to stand for something else, is seen before it takes taps', async () => {
  const cover = square('cover', stage, { visible: false });
  tap(a);
  await advance(2000);
  cover.visible = true;
  await advance(50);
  expect(await heardOf(cover, 1, 400)).toBe(0);
  expect(await heardOf(cover, 8, 100)).toBe(8);
  renew(cover);
  expect(await heardOf(cover, 3, 100)).toBe(0);
  await advance(300);
  expect(await heardOf(cover, 3, 100)).toBe(3);
});

test('who taps one celebration after the other away goes on a while after the last; who has waited means what lies below', async () => {
  const covers = [1, 2, 3].map(() => square('cover', stage, { width: stage.width, height: stage.height }));
  for (const cover of covers) cover.on(TOUCH_TAP, () => cover.removeSelf());
  /** How many of the taps after the last cover the button below hears. */
  async function heardAfter(skips: number, wait: number, count: number) {
    await advance(2000);
    for (const cover of covers) stage.addChild(cover);
    await advance(350);
    await heardOf(a, 2, skips);
    await heardOf(a, 1, wait);
    expect(covers.some((cover) => cover.stage)).toBe(false);
    return heardOf(a, count, wait);
  }
  for (const pace of [330, 400, 500]) expect([pace, await heardAfter(pace, pace, 2)]).toEqual([pace, 0]);
  for (const wait of [500, 700, 900]) expect([wait, await heardAfter(400, wait, 2)]).toEqual([wait, 2]);
  // who goes on at the pace of before is heard after a second
  expect(await heardAfter(450, 450, 6)).toBe(4);
  // the row may have begun with what the celebration is for
  await advance(2000);
  Object.assign(covers[0], { width: '100%', height: '100%' });
  a.once(TOUCH_TAP, () => stage.addChild(covers[0]));
  expect(await heardOf(a, 5, 340)).toBe(1);
  // one that is closed on purpose is none of a row
  await advance(2000);
  stage.addChild(covers[0]);
  await advance(350);
  expect(await heardOf(a, 2, 400)).toBe(1);
});

test.each([[true, 1], [false, 0]])('a fast row that has closed a wide window goes on with a gift or a level (%s), and with nothing else', async (isStep, more) => {
  const award = square('award', stage, { width: stage.width, height: stage.height, visible: false });
  a.once(TOUCH_TAP, () => (award.visible = true));
  award.on(TOUCH_TAP, () => award.removeSelf());
  paysInRows(a);
  goesOnInRows(a, isStep);
  expect(await heardOf(a, 1, 200)).toBe(1);
  expect(await heardOf(award, 8, 200)).toBe(1);
  expect(Math.sign(await heardOf(a, 10, 200))).toBe(more);
});

test('a story that comes under fast taps is seen first, then each of them leads on', async () => {
  expect(await heardOf(a, 3, 150)).toBe(3);
  const story = square('story', stage, { width: stage.width, height: stage.height });
  expect(await heardOf(story, 8, 150)).toBe(0);
  expect(await heardOf(story, 8, 150)).toBe(8);
});

test('who closes one window after the other doesn\'t tap what lies below the last X', async () => {
  liesBelowExits(panel);
  /** How many taps the button below hears after the last window was closed. */
  async function heardAfter(wait: number, count: number, open = 3) {
    await advance(3000);
    const windows = Array.from({ length: open }, () => square('window', stage));
    for (const window of windows) window.on(TOUCH_TAP, () => window.removeSelf());
    await advance(400);
    await heardOf(a, open, wait);
    expect(windows.some((window) => window.stage)).toBe(false);
    return heardOf(a, count, wait);
  }
  for (const wait of [900, 1200, 1500]) expect([wait, await heardAfter(wait, 1)]).toEqual([wait, 0]);
  // once, and who has waited longer means what they tap
  expect(await heardAfter(1200, 2)).toBe(1);
  expect(await heardAfter(1700, 1)).toBe(1);
  // a fast row never gets there
  expect(await heardAfter(400, 6)).toBe(0);
  // who has closed a single one, too
  for (const [wait, heard] of [[500, 0], [800, 1]] as const) expect([wait, await heardAfter(wait, 1, 1)]).toEqual([wait, heard]);
  // and who has opened it at the same place
  await advance(3000);
  const menu = square('menu', stage, { visible: false });
  a.once(TOUCH_TAP, () => (menu.visible = true));
  menu.on(TOUCH_TAP, () => menu.removeSelf());
  expect([await heardOf(a, 2, 1000), menu.stage, await heardOf(a, 1, 150)]).toEqual([1, undefined, 1]);
});

test('a tap that came too soon isn’t what the player has tapped last', async () => {
  tap(a);
  const news = square('news', stage);
  await advance(100);
  tap(news);
  expect([heard.includes('tap news'), lastTapped().includes(a)]).toEqual([false, true]);
});

test.each([[100, 2, 1], [250, 2, 1], [350, 2, 2], [110, 8, 3], [200, 8, 4], [250, 12, 5]])(
  'taps on an X, %i ms apart, %i of them, close window after window: %i', async (apart, count, closed) => {
    const windows = Array.from({ length: 5 }, () => square('window', stage));
    for (const window of windows) {
      leadsOut(window);
      window.on(TOUCH_TAP, () => window.removeSelf());
    }
    await advance(400);
    await heardOf(a, count, apart);
    expect(windows.filter(({ stage: at }) => !at)).toHaveLength(closed);
    // nothing else takes any of them
    expect(await heardOf(a, 12, apart)).toBe(0);
  },
);

test.each([200, 280, 350, 450])('taps %i ms apart close a pop-up by its shade, then the window below by its X, and reach nothing else', async (apart) => {
  const [window, shade] = ['window', 'shade'].map((name) => square(name, stage));
  leadsOut(window);
  for (const each of [window, shade]) each.on(TOUCH_TAP, () => each.removeSelf());
  await advance(400);
  expect([await heardOf(a, 3, apart), window.stage, shade.stage]).toEqual([0, undefined, undefined]);
  expect(await heardOf(a, 6, apart)).toBe(0);
  // who has closed a single one stays where that has led them, too
  await advance(3000);
  leadsOut(stage.addChild(window));
  await advance(400);
  expect([await heardOf(a, 6, apart), window.stage]).toEqual([0, undefined]);
});

test.each([900, 1400])('who has closed a window by its X opens the next one from the same place %i ms later', async (wait) => {
  const exit = square('exit', stage, { visible: false });
  leadsOut(exit);
  exit.on(TOUCH_TAP, () => exit.removeSelf());
  a.once(TOUCH_TAP, () => (exit.visible = true));
  expect(await heardOf(a, 1, 1300)).toBe(1);
  expect(await heardOf(exit, 1, wait)).toBe(1);
  expect(await heardOf(a, 1, 0)).toBe(1);
});

test('each window has its X elsewhere: one tap too many is none for what lies below the last one', async () => {
  liesBelowExits(panel);
  const windows = [0, 60].map((y) => square('window', stage, { y }));
  for (const window of windows) window.on(TOUCH_TAP, () => window.removeSelf());
  await advance(400);
  for (const y of [130, 50, 50]) {
    tap({ x: 50, y });
    await advance(900);
  }
  expect([windows.some((window) => window.stage), heard.includes('tap a')]).toEqual([false, false]);
});

test('what comes by itself takes no tap that was on its way to something else, nor does its shade', async () => {
  const cover = () => square('cover', stage, { width: stage.width, height: stage.height });
  const tapsHeard = () => heard.filter((line) => line.startsWith('tap') && !line.endsWith('panel'));
  press(b);
  const [shade, news] = [cover(), cover()];
  // the shade lies there before the window says how it has come
  comesWith(shade, news);
  comesUnasked(news);
  lift();
  await advance(400);
  tap({ x: 50, y: 50 });
  expect(tapsHeard()).toEqual(['tap b', 'tap a']);
  await advance(200);
  tap({ x: 250, y: 50 });
  // the player has opened it this time
  news.removeSelf();
  await advance(2000);
  stage.addChild(news);
  await advance(350);
  tap({ x: 50, y: 50 });
  expect(tapsHeard()).toEqual(['tap b', 'tap a', 'tap cover', 'tap cover']);
});

test('who taps a window away pays for nothing below the next one, which comes by itself', async () => {
  const gains = square('gains', stage, { width: stage.width, height: stage.height });
  gains.on(TOUCH_TAP, () => gains.removeSelf());
  await advance(1000);
  tap({ x: 50, y: 50 });
  await advance(100);
  stage.addChild(gains);
  comesUnasked(gains);
  const open = [];
  for (const _ of [1, 2]) {
    await advance(400);
    tap({ x: 50, y: 50 });
    open.push(gains.stage !== undefined);
  }
  expect([heard.includes('tap a'), open]).toEqual([false, [true, false]]);
});

test.each([100, 180, 250])('a tap along a bar, %i ms after the one that has covered it with a window, gets to its button', async (apart) => {
  const window = square('window', stage, { width: 300, visible: false });
  a.on(TOUCH_TAP, () => {
    window.visible = true;
    opensOver(window);
  });
  isTappedAlong(panel);
  await heardOf(a, 1, apart);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap b'), heard.includes('tap window')]).toEqual([true, false]);
  // later it was seen
  await advance(300);
  tap({ x: 50, y: 50 });
  expect(heard.at(-1)).toBe('tap window');
});

test('a row of taps goes on when something has passed under it', async () => {
  expect(await heardOf(a, 3, 120)).toBe(3);
  const balloon = square('balloon', stage);
  expect(await heardOf(balloon, 2, 120)).toBe(0);
  balloon.removeSelf();
  expect(await heardOf(a, 8, 120)).toBe(8);
});

test('who shoots fast shoots from the first tap on, whatever was there before', async () => {
  const ground = square('ground', stage);
  takesEveryTap(ground);
  const crate = square('crate', stage);
  for (let taps = 0; taps < 5; taps++) {
    tap({ x: 50, y: 50 });
    crate.removeSelf();
    await advance(150);
  }
  expect(heard.filter((line) => line.startsWith('tap'))).toEqual(['tap crate', ...Array(4).fill('tap ground')]);
});

test('who shoots steadily as the result comes doesn\'t tap what lies in it', async () => {
  const ground = square('ground', stage, { width: stage.width, height: stage.height });
  takesEveryTap(ground);
  expect(await heardOf(ground, 5, 330)).toBe(5);
  const result = square('result', stage, { width: stage.width, height: stage.height });
  expect(await heardOf(result, 2, 330)).toBe(0);
  const icon = square('icon', result);
  // after two seconds they have seen it
  expect(await heardOf(icon, 6, 330)).toBe(0);
  await advance(500);
  expect(await heardOf(icon, 1, 330)).toBe(1);
});

test('who steers with two thumbs sees the result before they close it', async () => {
  for (const x of [0, 300]) takesEveryTap(stage.addChild(Object.assign(new Group(), { x, width: 100, height: 100 })));
  const steer = async (taps: number) => {
    for (let i = 0; i < taps; i++) {
      tap({ x: i % 2 ? 350 : 50, y: 50 });
      await advance(200);
    }
  };
  await steer(4);
  const result = square('result', stage, { width: stage.width, height: stage.height });
  heard.length = 0;
  await steer(8);
  expect(heard).toEqual([]);
  await advance(600);
  expect(await heardOf(result, 1, 150)).toBe(1);
});

test('who claims one gift after the other closes what each has brought sooner than a shooter would', async () => {
  const bar = square('bar', stage);
  takesEveryTap(bar, true, false);
  expect(await heardOf(bar, 1, 450)).toBe(1);
  const gift = square('gift', stage, { width: stage.width, height: stage.height });
  expect(await heardOf(gift, 4, 450)).toBe(1);
  gift.removeSelf();
  expect(await heardOf(bar, 1, 450)).toBe(1);
});

test('a double tap that closes a window takes none of the gifts below it', async () => {
  const bar = square('bar', stage);
  takesEveryTap(bar, true, false);
  const result = square('result', stage, { width: stage.width, height: stage.height });
  result.on(TOUCH_TAP, () => result.removeSelf());
  await advance(350);
  expect([await heardOf(bar, 2, 150), result.stage]).toEqual([0, undefined]);
  await advance(350);
  expect(await heardOf(bar, 1, 150)).toBe(1);
});

test.each([550, 800, 1100])('who stops shooting for %i ms as a result comes hasn\'t chosen the link that lies there', async (pause) => {
  const ground = square('ground', stage, { width: stage.width, height: stage.height });
  takesEveryTap(ground);
  expect(await heardOf(ground, 5, 150)).toBe(5);
  const link = square('link', square('result', stage, { width: stage.width, height: stage.height }));
  await advance(pause - 150);
  expect(await heardOf(link, 1, 600)).toBe(0);
  // then they have seen it
  await advance(600);
  expect(await heardOf(link, 1, 150)).toBe(1);
});
