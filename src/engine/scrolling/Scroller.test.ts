/*
 * Drives a Scroller with simulated touches and frame time, then checks the viewport's offset and
 * the scroll events. open() builds the scene and records event types in order; drag() leaves the
 * finger down, so a test chooses to wait before lifting or to lift at once and let the content
 * fly. With the default sizes the offset rests between 0 and 800. The stage is shared, so a test
 * that opens a second scroller removes the first.
 */
import { expect, test, vi } from 'vitest';
import { PROPERTY, SCROLL_CHANGE, SCROLL_END, SCROLL_START, SCROLL_TOUCH, THROW, TOUCH_CANCEL, TOUCH_TAP } from '../events.ts';
import { Group } from '../components/Group.ts';
import { ScrollBar } from './ScrollBar.ts';
import { Scroller } from './Scroller.ts';
import { own } from '../display/own.ts';
import { stage } from '../display/Stage.ts';
import { advance, lift, move, press, tap, tick } from '../testing.ts';

/** A view of 100 x 200 on content of 100 x 1000. */
async function open(options: Partial<Scroller> = {}, content = { width: 100, height: 1000 }) {
  const viewport = new Group();
  const filling = viewport.addChild(Object.assign(new Group(), content));
  const scroller = stage.addChild(Object.assign(new Scroller(), { viewport, width: 100, height: 200 }, options));
  const seen: string[] = [];
  for (const type of [SCROLL_START, SCROLL_TOUCH, SCROLL_CHANGE, SCROLL_END]) scroller.on(type, () => seen.push(type));
  await advance(400);
  return { scroller, viewport, filling, seen };
}

/** Moves a finger in steps of one frame. */
async function drag(way: number, frames: number, from = 150) {
  press({ x: 50, y: from });
  for (let i = 1; i <= frames; i++) {
    move({ x: 50, y: from + (way * i) / frames });
    await tick();
  }
}

test('the content follows the finger, and rests where a slow one leaves it', async () => {
  const { scroller, viewport, seen } = await open();
  await drag(-100, 10);
  expect(scroller.movedByTouch).toBe(true);
  // the first steps only showed that it is a drag
  expect(viewport.scrollV).toBe(80);
  // Waiting replaces the kept speeds with zeros, so finish() finds nothing above MINIMUM_VELOCITY
  // and settles at 80 instead of flying.
  await advance(200);
  lift();
  await advance(500);
  expect([viewport.scrollV, seen[0], seen.at(-1)]).toEqual([80, SCROLL_START, SCROLL_END]);
  expect(seen.filter((type) => type === SCROLL_END)).toHaveLength(1);
});

test('what lies above other things still does when it is scrolled', () => {
  const viewport = new Group();
  const things = [new Group(), new Group(), new Group()].map((thing) => viewport.addChild(thing));
  stage.addChild(Object.assign(new Scroller(), { viewport }));
  expect(viewport[own].content.children).toEqual(things.map((thing) => thing[own].view));
});

test('a fling goes on, further than the finger, and ends once', async () => {
  const { viewport, seen } = await open();
  await drag(-100, 6);
  const { scrollV } = viewport;
  lift();
  await advance(100);
  expect(viewport.scrollV).toBeGreaterThan(scrollV + 50);
  expect(seen).not.toContain(SCROLL_END);
  await advance(3000);
  expect(viewport.scrollV).toBeLessThanOrEqual(800);
  expect(seen.filter((type) => type === SCROLL_END)).toHaveLength(1);
});

test('past an end it follows at half speed and returns, or stops there without bounce', async () => {
  const soft = await open();
  await drag(100, 10, 50);
  // The first 20 px go into recognising the drag; the other 80 pull past the top at half speed,
  // giving -40.
  expect(soft.viewport.scrollV).toBe(-40);
  await advance(100);
  lift();
  // The return takes 300 ms; only when it has arrived is the offset within its ends and SCROLL_END
  // sent.
  await advance(301);
  expect([soft.viewport.scrollV, soft.seen.at(-1)]).toEqual([0, SCROLL_END]);
  soft.scroller.removeSelf();

  const hard = await open({ bounces: false });
  await drag(100, 3, 50);
  lift();
  await advance(1000);
  expect([hard.viewport.scrollV, hard.seen.at(-1)]).toEqual([0, SCROLL_END]);
});

test('content that fits stays, unless the policy says otherwise', async () => {
  // The content is shorter than the view, so the maximum is 0: `auto` refuses the drag, while `on`
  // takes it and pulls past the end, again by half of 80.
  for (const [policyV, moved] of [['auto', 0], ['on', -40], ['off', 0]] as const) {
    const { scroller, viewport } = await open({ policyV }, { width: 100, height: 100 });
    await drag(100, 10, 50);
    expect(viewport.scrollV).toBe(moved);
    lift();
    scroller.removeSelf();
  }
  const { viewport } = await open({ enabled: false });
  await drag(-100, 10);
  expect(viewport.scrollV).toBe(0);
});

test('a drag breaks off the touch of what was pressed', async () => {
  const { filling } = await open();
  const [cancelled, tapped] = [vi.fn(), vi.fn()];
  filling.on(TOUCH_CANCEL, cancelled);
  filling.on(TOUCH_TAP, tapped);
  await drag(-100, 4);
  lift();
  expect([cancelled.mock.calls.length, tapped.mock.calls.length]).toEqual([1, 0]);
});

test('a listener may send a throw elsewhere, code may stop it, and a finger holds it', async () => {
  const { scroller, viewport, seen } = await open();
  // With `once`, only the first throw is redirected; the later ones go where their speed takes
  // them.
  scroller.once(THROW, ({ data }) => (data.to = 400));
  await drag(-100, 6);
  lift();
  await advance(4000);
  expect([viewport.scrollV, seen.at(-1)]).toEqual([400, SCROLL_END]);

  await drag(-100, 6);
  lift();
  await tick();
  scroller.stopAnimation();
  const { scrollV } = viewport;
  // Emptied so that the drag's own events don't count: stopAnimation() ends the movement silently,
  // with no SCROLL_END to follow.
  seen.length = 0;
  await advance(1000);
  expect([viewport.scrollV, seen]).toEqual([scrollV, []]);

  await drag(100, 6, 50);
  lift();
  await tick();
  // The press reaches #catch() in the capture phase, which stops both axes where they are and
  // sends SCROLL_END.
  press({ x: 50, y: 50 });
  const held = viewport.scrollV;
  await advance(1000);
  expect([viewport.scrollV, seen.at(-1)]).toEqual([held, SCROLL_END]);
});

test('the finger that stops a fling taps nothing; the next one does, and so does one on content that is nearly there', async () => {
  const { filling, viewport } = await open();
  const tapped = vi.fn();
  filling.on(TOUCH_TAP, tapped);
  const taps = async (rest: number) => {
    await drag(-60, 3);
    lift();
    await advance(rest);
    tap({ x: 50, y: 100 });
    await advance(400);
    return tapped.mock.calls.length;
  };
  // After 50 ms more than NEARLY_THERE, 40 px, is left to fly, so holdOnly() claims the finger and
  // no tap arrives.
  expect(await taps(50)).toBe(0);
  tap({ x: 50, y: 100 });
  expect(tapped).toHaveBeenCalledOnce();
  viewport.scrollV = 0;
  // The count is a running total. After 2000 ms at most 40 px are left, so this tap gets through
  // as the second.
  expect(await taps(2000)).toBe(2);
});

test('content that code moves, or that shrinks, flies no further', async () => {
  const { viewport, filling, seen } = await open();
  // Either change reaches #placed() through the viewport's PROPERTY event while the scroller isn't
  // setting the offset itself, and that halts the fling. A height of 150 in a view of 200 leaves a
  // maximum of 0.
  for (const change of [() => (viewport.scrollV = 0), () => (filling.height = 150)]) {
    await drag(-100, 6);
    lift();
    await tick();
    change();
    await advance(2000);
    expect([viewport.scrollV, seen.at(-1)]).toEqual([0, SCROLL_END]);
  }
});

test('a scroller that leaves the stage during a drag lets go of the finger, and is back within its ends', async () => {
  const { scroller, viewport } = await open();
  await drag(100, 10, 50);
  scroller.removeSelf();
  // Leaving the stage releases the finger, which only starts an animation, so the offset is still
  // the pulled one here. Later frame steps bring it back although the scroller is off the stage.
  const { scrollV } = viewport;
  move({ x: 50, y: 300 });
  expect(viewport.scrollV).toBe(scrollV);
  await advance(1000);
  expect(viewport.scrollV).toBe(0);
  lift();
});

test('offsets set by code raise no scroll events', async () => {
  const { viewport, seen } = await open();
  const changed = vi.fn();
  viewport.on(PROPERTY, ({ data }) => changed(data));
  viewport.scrollV = 50;
  expect([changed.mock.calls, seen]).toEqual([[['scrollV']], []]);
});

test('a bar shows how far the content is, also when code has moved it', async () => {
  const { scroller, viewport } = await open();
  const thumb = new Group();
  const bar = Object.assign(new ScrollBar(), { thumb, width: 8, height: 200 });
  bar.addChild(thumb);
  scroller.scrollBarV = scroller.addChild(bar);
  await tick();
  // The view shows 200 of 1000, so the thumb gets a fifth of the bar's 200.
  expect([thumb.height, thumb.y, bar.alpha]).toEqual([40, 0, 0]);
  viewport.scrollV = 400;
  // 400 of 800 is half way, and half of the 160 the thumb can travel is 80. The bar stays hidden,
  // since it flashes only when the scroller places the content itself.
  expect([thumb.y, bar.alpha]).toEqual([80, 0]);
  await drag(-50, 5);
  expect(bar.alpha).toBe(1);
  lift();
});
