import { beforeEach, expect, test } from 'vitest';
import { Group } from '../components/Group.ts';
import { PushButton } from '../components/PushButton.ts';
import { TOUCH_TAP } from '../events.ts';
import { after } from '../loop.ts';
import { advance, tap } from '../testing.ts';
import type { DisplayObject } from './DisplayObject.ts';
import { stage } from './Stage.ts';
import { comesOver, comesUnasked, comesWith, hasAnswered, lastTapped, leaves, renew, type Taps, wasForNothing } from './taps.ts';
import { heard, noted, square, twoSquares } from './testing.ts';

const SEEN = 300;
const LONG = 2000;
const PAUSE = 410;
const PLACE = { x: 50, y: 50 };

let a: Group;
let b: Group;

beforeEach(async () => {
  ({ a, b } = twoSquares());
  await advance(LONG);
});

/** How many of the taps, so far apart, an object hears: they all go to one place. */
async function heardOf(object: DisplayObject, count: number, apart: number) {
  heard.length = 0;
  for (; count; count--) {
    tap(PLACE);
    await advance(apart);
  }
  return heard.filter((touch) => touch === `tap ${object.name}`).length;
}

/** A window over everything, which a tap closes. */
function coverAll(name = 'cover') {
  const cover = square(name, stage, { width: stage.width, height: stage.height, taps: 'exit' });
  comesOver(cover);
  cover.on(TOUCH_TAP, () => {
    leaves(cover, true);
    cover.removeSelf();
  });
  return cover;
}

test.each<[Taps, number]>([['once', 1], ['tab', 1], ['step', 8], ['claim', 8], ['exit', 8], ['shot', 8]])(
  'of 8 fast taps, those on "%s" count %i times; after a pause each does', async (taps, count) => {
    a.taps = taps;
    await advance(LONG);
    for (const apart of [100, 250, 390]) {
      expect([apart, await heardOf(a, 8, apart)]).toEqual([apart, count]);
      await advance(PAUSE);
    }
    expect(await heardOf(a, 8, PAUSE)).toBe(8);
  },
);

test.each([['a button', 200, 1], ['a map', 1280, 2]])('of a double tap that slips on %s of %i pixels %i counts', async (_what, side, count) => {
  const button = square('button', stage, { width: side, height: side });
  await advance(LONG);
  for (const x of [50, 150]) {
    tap({ x, y: 50 });
    await advance(200);
  }
  expect(heard.filter((touch) => touch === `tap ${button.name}`)).toHaveLength(count);
});

test('what has come or changed takes taps after 0.3 s, but none of a fast row that has begun before', async () => {
  const button = stage.addChild(noted(Object.assign(new PushButton(), { name: 'button', width: 100, height: 100, hollow: false, label: '领取' })));
  const news = [
    () => stage.addChild(button),
    () => (button.label = '前往'),
    () => renew(button),
    () => (button.taps = 'claim'),
  ];
  button.removeSelf();
  for (const change of news) {
    tap({ x: 500, y: 500 });
    await advance(LONG);
    change();
    const early = await heardOf(button, 4, 110);
    await advance(300);
    expect([String(change), early, await heardOf(button, 1, 110)]).toEqual([String(change), button.taps === 'claim' ? 1 : 0, 1]);
  }
  // a price or a countdown is no other word
  await advance(LONG);
  button.label = '前往 12K';
  expect(await heardOf(button, 1, 0)).toBe(1);
});

test.each([100, 180, 250, 390])('taps %i ms apart do nothing below the window that they have closed, and close none that they have opened at once', async (apart) => {
  const cover = coverAll();
  await advance(LONG);
  expect([await heardOf(cover, 1, apart), await heardOf(a, 8, apart)]).toEqual([1, 0]);
  await advance(LONG);
  a.once(TOUCH_TAP, () => after(200, () => coverAll()));
  heard.length = 0;
  let ms = 0;
  for (; !heard.includes('tap cover'); ms += apart) {
    tap(PLACE);
    await advance(apart);
  }
  // it was there for a second
  expect(ms).toBeGreaterThan(1200);
  expect(ms).toBeLessThan(1200 + 3 * apart);
  expect(await heardOf(a, 8, apart)).toBe(0);
});

test('who shoots on closes the result when it has been there for a second', async () => {
  a.taps = 'shot';
  await advance(LONG);
  expect(await heardOf(a, 5, 150)).toBe(5);
  const result = coverAll('result');
  expect([await heardOf(result, 6, 150), await heardOf(result, 2, 150)]).toEqual([0, 1]);
  // with two thumbs, too
  b.taps = 'shot';
  await advance(LONG);
  await heardOf(a, 2, 150);
  const story = coverAll('story');
  for (let taps = 0; taps < 6; taps++) {
    tap({ x: 50 + 200 * (taps % 2), y: 50 });
    await advance(150);
  }
  expect(story.stage).toBe(stage);
});

/** As a page that gives way to a fight does. */
function comesBack() {
  const page = a.parent!;
  page.removeSelf();
  after(PAUSE - 10, () => stage.addChildAt(page, 0));
}

test.each<[string, number, () => void, number[]]>([
  ['the same', 1, () => {}, [1, 0, 1, 0, 1]],
  ['the same, and comes back with its page as the window closes', 1, comesBack, [1, 0, 1, 0, 1]],
  ['something else', 1, () => renew(a), [1, 0, 0, 0, 1]],
  ['the same below a row of windows', 2, () => {}, [1, 0, 0, 1, 0, 0, 1]],
])('who opens and closes at one place goes on with the button that stands for %s', async (_what, windows, change, counts) => {
  a.on(TOUCH_TAP, () => {
    for (let left = windows; left; left--) coverAll();
    change();
  });
  const heardThen = [];
  for (const _ of counts) heardThen.push(await heardOf(a, 1, PAUSE));
  expect(heardThen).toEqual(counts);
});

test('a tap that has come too early for a window takes no slower ones with it', async () => {
  const window = square('window', stage, { x: 200, width: 400, height: 400 });
  comesOver(window);
  const heardThen = [];
  for (let taps = 0; taps < 3; taps++) {
    await advance(taps ? 330 : 180);
    heard.length = 0;
    tap({ x: 300, y: 50 });
    heardThen.push(heard.includes('tap window'));
  }
  expect(heardThen).toEqual([false, false, true]);
});

test('who taps on where a window has closed with what it has sold buys nothing that has opened it again, until they pause', async () => {
  const buy = square('buy', stage, { width: 100, height: 100 });
  const sell = (isOpen: boolean) => {
    buy.visible = isOpen;
    if (isOpen) renew(buy);
  };
  a.on(TOUCH_TAP, () => sell(true));
  buy.on(TOUCH_TAP, () => sell(false));
  await advance(LONG);
  expect([await heardOf(buy, 1, 700), await heardOf(a, 2, 700), await heardOf(buy, 6, 700)]).toEqual([1, 1, 0]);
  await advance(PAUSE);
  expect(await heardOf(buy, 1, 700)).toBe(1);
});

test('who has missed a button gets it with the next fast tap', async () => {
  const button = square('button', stage, { x: 400, width: 100, height: 100 });
  await advance(LONG);
  heard.length = 0;
  for (const x of [395, 410, 410]) {
    tap({ x, y: 50 });
    await advance(250);
  }
  expect(heard.filter((touch) => touch === `tap ${button.name}`)).toHaveLength(1);
});

test('a tap on bare ground before the window comes is none on another button', async () => {
  a.once(TOUCH_TAP, () => {
    const ground = stage.addChild(Object.assign(new Group(), { width: stage.width, height: stage.height }));
    after(600, () => {
      ground.removeSelf();
      coverAll();
    });
  });
  const heardThen = [];
  for (let taps = 0; taps < 4; taps++) heardThen.push(await heardOf(a, 1, 500));
  expect(heardThen).toEqual([1, 0, 0, 1]);
});

test('whoever has tapped in vain doesn\'t tap away what comes at last', async () => {
  expect(await heardOf(a, 2, 500)).toBe(2);
  const answer = coverAll('answer');
  hasAnswered(1000);
  await advance(450);
  expect([await heardOf(answer, 1, 500), await heardOf(answer, 1, 500), await heardOf(answer, 1, 0)]).toEqual([0, 0, 1]);
});

test.each([['whoever has tapped in vain', 0], ['whoever has gone on elsewhere since', 1]])('%s is heard %i times there, half a second after the answer', async (_who, times) => {
  await heardOf(a, 2, 500);
  hasAnswered(1000);
  if (times) tap({ x: 250, y: 50 });
  await advance(500);
  expect(await heardOf(a, 1, 0)).toBe(times);
});

test('a fast row of exits closes each window that can be seen', async () => {
  for (const name of ['last', 'next', 'first']) coverAll(name);
  await advance(LONG);
  expect(await heardOf(a, 10, 150)).toBe(0);
  expect(heard.filter((touch) => /^tap (first|next|last)/.test(touch))).toEqual(['tap first', 'tap next', 'tap last']);
});

test('a fast row of claims goes on below the window that shows them, a row of steps when that has gone', async () => {
  for (const [taps, counts] of [['claim', 8], ['step', 0]] as const) {
    await advance(LONG);
    a.taps = taps;
    await advance(LONG);
    a.once(TOUCH_TAP, () => after(20, () => coverAll()));
    expect([taps, await heardOf(a, 1, 350), await heardOf(a, 3, 200) > 0]).toEqual([taps, 1, counts > 0]);
    await heardOf(a, 6, 200);
    expect(await heardOf(a, 6, 200)).toBeGreaterThan(2);
    for (const left of stage.children.filter(({ name }) => name === 'cover')) left.removeSelf();
  }
});

test('who closes a window and taps on fast where steps lie takes them after a second', async () => {
  a.taps = 'step';
  coverAll();
  await advance(LONG);
  expect(await heardOf(a, 4, 250)).toBe(0);
  expect(await heardOf(a, 4, 250)).toBe(4);
});

test('steps go on when players have closed what the last one has won', async () => {
  a.taps = 'step';
  a.once(TOUCH_TAP, () => after(20, () => coverAll()));
  await advance(LONG);
  await heardOf(a, 1, LONG);
  expect(await heardOf(a, 6, 310)).toBe(5);
});

test('a fast row of claims takes gifts that have just come, and closes what the last one has opened', async () => {
  a.taps = 'claim';
  a.on(TOUCH_TAP, () => renew(a));
  await advance(LONG);
  expect(await heardOf(a, 5, 150)).toBe(5);
  a.once(TOUCH_TAP, () => {
    a.removeSelf();
    coverAll();
  });
  await heardOf(a, 3, 150);
  expect(heard.filter((touch) => touch === 'tap cover')).toHaveLength(1);
});

test('an exit that the reply to a purchase has just uncovered takes no tap', async () => {
  a.taps = 'exit';
  const shop = square('shop', stage);
  shop.once(TOUCH_TAP, () => after(PAUSE, () => {
    leaves(shop, true);
    shop.removeSelf();
  }));
  await advance(LONG);
  await heardOf(shop, 1, 500);
  expect([await heardOf(a, 2, 500), await heardOf(a, 1, 0)]).toEqual([0, 1]);
});

test('who taps along a row of small buttons that has just come misses none', async () => {
  const next = square('next', a.parent!, { x: 100 });
  await advance(SEEN);
  tap({ x: 90, y: 50 });
  await advance(PAUSE);
  tap({ x: 110, y: 50 });
  expect(heard).toContain(`tap ${next.name}`);
});

test.each([[300, 2], [150, 1]])('of two windows one over the other, two taps %i ms apart close %i', async (apart, count) => {
  for (const name of ['last', 'first']) coverAll(name);
  await advance(LONG);
  await heardOf(a, 2, apart);
  expect(heard.filter((touch) => /^tap (first|last)/.test(touch))).toHaveLength(count);
});

test.each<[string, Taps, number, Taps, number[]]>([
  ['what pays', 'exit', 2, 'once', [0, 1]],
  ['what pays for a step', 'exit', 2, 'step', [0, 1]],
  ['a gift', 'exit', 2, 'claim', [1, 1]],
  ['a tab', 'exit', 2, 'tab', [0, 1]],
  ['what leads elsewhere', 'claim', 1, 'once', [0, 1]],
  ['what lay there before', 'exit', 1, 'once', [0, 1]],
])('%s takes taps like this where an %s was tapped %i times', async (_what, last, count, next, counts) => {
  a.taps = next;
  const gift = square('gift', stage, { taps: last });
  let left = count;
  gift.on(TOUCH_TAP, () => {
    if (--left) return;
    leaves(gift, true);
    gift.removeSelf();
    if (last === 'claim') renew(a);
  });
  await advance(LONG);
  await heardOf(gift, count, 600);
  expect([await heardOf(a, 1, 500), await heardOf(a, 1, 500)]).toEqual(counts);
  // who has waited doesn't tap on: what has come meanwhile was seen
  await advance(LONG);
  renew(a);
  await advance(SEEN);
  expect(await heardOf(a, 1, 0)).toBe(1);
  // elsewhere nothing was closed
  tap({ x: 250, y: 50 });
  expect(heard).toContain('tap b');
});

test('a tap that was on its way gets there, though a window has come by itself; one to a window that has just left taps nothing', async () => {
  const cover = coverAll();
  await advance(SEEN - 50);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap b'), cover.stage]).toEqual([true, stage]);
  await advance(LONG);
  heard.length = 0;
  leaves(cover, true);
  cover.removeSelf();
  await advance(100);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap b'), lastTapped().includes(b)]).toEqual([false, true]);
});

test('what leaves by itself a while after a tap on an X is none that the tap has closed', async () => {
  const cover = coverAll();
  const exit = square('exit', stage, { taps: 'exit' });
  exit.on(TOUCH_TAP, () => exit.removeSelf());
  await advance(LONG);
  tap(PLACE);
  await advance(600);
  leaves(cover, true);
  cover.removeSelf();
  await advance(50);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap exit'), heard.includes('tap b')]).toEqual([true, false]);
});

test.each([['tab', true], ['claim', true], ['step', false]] as const)('what a tab has opened just now takes the next tap if it is a %s: %s', async (taps, gets) => {
  a.taps = 'tab';
  a.on(TOUCH_TAP, () => {
    b.taps = taps;
    renew(b);
  });
  await advance(LONG);
  tap(PLACE);
  await advance(150);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap a'), heard.includes('tap b')]).toEqual([true, gets]);
});

test('a gift that comes where a tab was tapped isn\'t taken before players can have read it', async () => {
  a.taps = 'tab';
  a.on(TOUCH_TAP, () => comesOver(square('gift', stage, { taps: 'claim' })));
  await advance(LONG);
  const taken = [];
  for (const pause of [450, 700, 0]) {
    tap(PLACE);
    taken.push(heard.includes('tap gift'));
    await advance(pause);
  }
  expect(taken).toEqual([false, false, true]);
});

test.each([[100, 'once', false], [450, 'once', true], [100, 'exit', true]] as const)('a window that comes %i ms after a tap on an %s lets the next one through to what it has just covered: %s', async (late, taps, gets) => {
  a.taps = taps;
  a.on(TOUCH_TAP, () => void after(late, () => coverAll()));
  tap(PLACE);
  await advance(late + 150);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap b'), heard.includes('tap cover')]).toEqual([gets, false]);
});

test('a window that comes late over the button that has asked for it is its answer, though that costs something else by then', async () => {
  a.on(TOUCH_TAP, () => {
    after(800, () => renew(a));
    after(1000, () => coverAll());
  });
  tap(PLACE);
  await advance(1200);
  expect(await heardOf(a, 1, 0)).toBe(0);
});

test.each([[0, 600], [800, 1300]])('an X or a shade that has come %i ms after a tap there closes when it was there for a second', async (late, apart) => {
  const size = { width: stage.width, height: stage.height };
  for (const place of [{}, size]) {
    const exit = square('exit', stage, { ...place, taps: 'exit' });
    exit.removeSelf();
    a.once(TOUCH_TAP, () => after(late, () => {
      comesWith(exit, stage.addChild(exit), false);
      renew(exit);
      hasAnswered();
    }));
    await advance(LONG);
    await heardOf(a, 1, apart);
    expect([await heardOf(exit, 1, 600), await heardOf(exit, 1, 0)]).toEqual([0, 1]);
    exit.removeSelf();
  }
});

test.each([['a button', false, 0], ['the shade', true, 1]])('who closes a window by %s and taps on there closes the next one beside it: %s', async (_by, isShade, times) => {
  const below = square('below', stage, { width: stage.width, height: stage.height, taps: 'exit' });
  comesWith(below, below, false);
  const exit = square('exit', stage, { taps: 'exit' });
  if (isShade) comesWith(exit, exit, false);
  exit.on(TOUCH_TAP, () => {
    leaves(exit, false);
    exit.removeSelf();
  });
  await advance(LONG);
  await heardOf(exit, 1, 500);
  expect([await heardOf(below, 1, 600), await heardOf(below, 1, 0)]).toEqual([times, 1]);
});

test('whoever goes for the button of a late window pays for nothing below it', async () => {
  a.on(TOUCH_TAP, () => after(600, () => {
    const window = stage.addChild(Object.assign(new Group(), { width: stage.width, height: stage.height, hollow: true }));
    comesOver(window);
    square('ok', window, { x: 200, taps: 'exit' });
  }));
  tap(PLACE);
  await advance(800);
  tap({ x: 250, y: 50 });
  expect(heard).not.toContain('tap b');
  await advance(SEEN);
  tap({ x: 250, y: 50 });
  expect(heard).toContain('tap ok');
});

test('what lies over a window isn\'t uncovered when that leaves', async () => {
  const below = coverAll('below');
  await advance(100);
  coverAll('above');
  await advance(LONG);
  leaves(below, true);
  below.removeSelf();
  await advance(100);
  tap(PLACE);
  expect(heard).toContain('tap above');
});

test('whoever turns from the enemies to a button gets it, though the result has just come', async () => {
  a.taps = 'shot';
  await advance(LONG);
  await heardOf(a, 5, 250);
  const result = coverAll('result');
  await advance(100);
  tap(PLACE);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap b'), result.stage]).toEqual([true, stage]);
});

test('beside the window that a late one has just covered lies nothing that a tap could be on its way to', async () => {
  const window = stage.addChild(Object.assign(new Group(), { width: stage.width, height: stage.height, hollow: true }));
  comesOver(window, true);
  square('own', window);
  for (const at of [{ x: 250, y: 50 }, PLACE]) {
    await advance(LONG);
    const late = coverAll();
    await advance(150);
    tap(at);
    late.removeSelf();
  }
  expect(heard.filter((touch) => touch.startsWith('tap'))).toEqual(['tap own']);
});

test.each([['tab', true], ['claim', true], ['once', false]] as const)('a finger that goes along a bar gets to the next %s below the window of the last one, also when that has just left: %s', async (taps, gets) => {
  for (const button of [a, b]) button.taps = taps;
  a.on(TOUCH_TAP, () => {
    coverAll();
    // nothing waits there any more
    if (taps === 'claim') a.taps = 'once';
  });
  await advance(LONG);
  expect(await heardOf(a, 1, 150)).toBe(1);
  tap({ x: 250, y: 50 });
  expect([heard.includes('tap b'), heard.includes('tap cover')]).toEqual([gets, false]);
  if (!gets) return;
  a.taps = taps;
  await advance(LONG);
  heard.length = 0;
  const cover = stage.children.find(({ name }) => name === 'cover')!;
  leaves(cover, true);
  cover.removeSelf();
  tap(PLACE);
  expect(heard).toContain('tap a');
});

test.each([['claim', 'once', 0], ['claim', 'claim', 1], ['once', 'once', 1]] as const)('after a %s and a tab, what has come at the first place with the page gets a tap half a second later, as a %s: %i', async (first, next, times) => {
  a.taps = first;
  b.taps = 'tab';
  b.on(TOUCH_TAP, () => {
    a.taps = next;
    renew(a);
  });
  await advance(LONG);
  tap(PLACE);
  await advance(500);
  tap({ x: 250, y: 50 });
  await advance(450);
  expect([await heardOf(a, 1, 600), await heardOf(a, 1, 0)]).toEqual([times, 1]);
});

test.each(['once', 'aside'] as const)('what has come by itself sells nothing for a second, and closes at once: %s', async (taps) => {
  const window = square('window', stage, { x: 200, width: 300 });
  square('buy', window, { taps });
  square('exit', window, { x: 150, taps: 'exit' });
  comesOver(window);
  comesUnasked(window);
  await advance(500);
  for (const wait of [100, 600]) {
    for (const x of [250, 400]) tap({ x, y: 50 });
    await advance(wait);
  }
  tap({ x: 250, y: 50 });
  expect(heard.filter((touch) => /tap (buy|exit)/.test(touch))).toEqual(['tap exit', 'tap exit', 'tap buy']);
});

test('whoever taps on at a button that has waited for another one gets it', async () => {
  a.on(TOUCH_TAP, wasForNothing);
  await advance(LONG);
  expect(await heardOf(a, 8, 300)).toBeGreaterThan(2);
});
