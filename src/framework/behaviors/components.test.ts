import { observable } from 'mobx';
import { beforeEach, expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { Container } from '../../engine/display/Container.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { own } from '../../engine/display/own.ts';
import { stage } from '../../engine/display/Stage.ts';
import { shows, showsChosen } from '../../engine/display/subjects.ts';
import { after } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { advance, lift, move, press, tap, tick } from '../../engine/testing.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { Behavior } from './Behavior.ts';
import { Click } from './Click.ts';
import { EngineExtension } from './EngineExtension.ts';
import { EventBehavior } from './EventBehavior.ts';
import { ObserverBehavior } from './ObserverBehavior.ts';
import { Reddot } from './Reddot.ts';
import { isAwaited } from './Wait.ts';
import { WindowFit } from './WindowFit.ts';
import { PARAM_TIMEOUT, SocketClient } from '../network/SocketClient.ts';
import { singleton } from '../singleton.ts';
import { wishes } from '../views/wishes.ts';
import { startFramework } from '../testing.ts';

const RESTED = 400;

beforeEach(() => startFramework());

function button() {
  return stage.addChild(Object.assign(new Rect(), { x: 10, y: 10, width: 100, height: 100 }));
}

test('a component lives with its owner on the stage', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const calls: string[] = [];
  class Probe extends Behavior {
    override onStart = () => void calls.push('start');
    override onEnable() {
      super.onEnable();
      calls.push('enable');
    }
    override onDisable() {
      super.onDisable();
      calls.push('disable');
    }
    override onDestroy = () => void calls.push('destroy');
  }
  class Derived extends Probe {}
  const above = new Container();
  const owner = above.addChild(new Container());
  const probe = owner.addComponent(Probe);
  expect(() => new Probe()).toThrow('Component instantiation through constructor is not allowed.');
  stage.addChild(above);
  above.removeSelf();
  expect(warn).not.toHaveBeenCalled();
  stage.addChild(above);
  expect(owner.getComponent(Derived)).toBeUndefined();
  expect(owner.addComponent(Probe)).toBe(probe);
  expect(warn).toHaveBeenCalledWith('组件重复挂载!', Probe);
  EngineExtension.instance.uninstall(above);
  expect(owner.getComponent(Probe)).toBeUndefined();
  expect(calls).toEqual(['start', 'enable', 'disable', 'enable', 'disable', 'destroy']);
  warn.mockRestore();
});

test('handlers of one event are called last first', () => {
  const calls: string[] = [];
  const owner = button();
  owner.addComponent(EventBehavior).on('x', () => calls.push('a')).on('x', () => calls.push('b')).initialize();
  owner.dispatchEventWith('x');
  expect(calls).toEqual(['b', 'a']);
});

test('one run of a tap at a time; a failed one frees the button', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const owner = button();
  const click = owner.addComponent(Click);
  let finish = () => {};
  const trigger = vi.fn(() => new Promise<void>((done) => (finish = done)));
  click.trigger = trigger;
  tap(owner);
  tap(owner);
  expect(trigger).toHaveBeenCalledTimes(1);
  finish();
  await advance(RESTED);
  tap(owner);
  expect(trigger).toHaveBeenCalledTimes(2);
  finish();
  await advance(RESTED);
  click.trigger = () => {
    throw new Error('on purpose');
  };
  tap(owner);
  await tick();
  click.trigger = trigger;
  tap(owner);
  expect(trigger).toHaveBeenCalledTimes(3);
  expect(error).toHaveBeenCalledOnce();
  error.mockRestore();
});

test('a button says that it is blocked when its window opens again, until the client knows what became of a lost request', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const socket = singleton(SocketClient);
  const ends: (() => void)[] = [];
  vi.spyOn(socket, 'caughtUp').mockImplementation(() => new Promise((done) => void ends.push(done)));
  const owner = button();
  const trigger = vi.fn(async () => {
    const reply = new Promise((_, fail) => void ends.push(() => fail(PARAM_TIMEOUT)));
    for (const waitFor of socket.taps) waitFor(reply);
    await reply;
  });
  owner.addComponent(Click).trigger = trigger;
  tap(owner);
  await advance(1000);
  owner.removeSelf();
  await advance(1000);
  expect(isAwaited(owner)).toBe(true);
  stage.addChild(owner);
  for (let left = 2; left; left--) {
    await advance(1000);
    tap(owner);
    expect([isAwaited(owner), trigger.mock.calls.length]).toEqual([true, 1]);
    ends.shift()!();
  }
  await advance(1000);
  expect(isAwaited(owner)).toBe(false);
  tap(owner);
  expect(trigger).toHaveBeenCalledTimes(2);
  error.mockRestore();
});

test.each([
  [600, [450, 420], 1],
  [600, [200, 500], 2],
  [600, [370, 430], 1],
  [600, [1000], 2],
  // the second one comes with the answer, the third half a second later
  [600, [640, 500], 2],
  [600, [720, 720], 3],
  // who goes on all the same means it
  [600, [500, 500, 500, 500, 500, 500, 500, 500, 500], 3],
  [600, [1150], 2],
])('replies take %i ms: whoever taps on after %j ms, in vain at first or not, has asked %i times', async (late, pauses, count) => {
  const owner = button();
  const trigger = vi.fn(async () => {
    const reply = new Promise<void>((done) => after(late, done));
    for (const waitFor of singleton(SocketClient).taps) waitFor(reply);
    await reply;
  });
  owner.addComponent(Click).trigger = trigger;
  const place = owner.toStage(owner.width / 2, owner.height / 2);
  await advance(1000);
  tap(place);
  for (const pause of pauses) {
    await advance(pause);
    tap(place);
  }
  expect(trigger).toHaveBeenCalledTimes(count);
  await advance(1200);
  tap(place);
  expect(trigger).toHaveBeenCalledTimes(count + 1);
});

test('a finger that has come down before a late answer asks for nothing when it leaves', async () => {
  const owner = button();
  const trigger = vi.fn(() => new Promise<void>((done) => after(600, done)));
  owner.addComponent(Click).trigger = trigger;
  tap(owner);
  await advance(450);
  press(owner);
  await advance(400);
  lift();
  expect(trigger).toHaveBeenCalledOnce();
  await advance(1500);
  press(owner);
  await advance(400);
  lift();
  expect(trigger).toHaveBeenCalledTimes(2);
});

test('what lies below the ring of a closed window takes no tap in the moment when that goes', async () => {
  const below = button();
  const meant = below.addComponent(Click).trigger = vi.fn();
  const owner = button();
  owner.addComponent(Click).trigger = async () => {
    const reply = new Promise<void>((done) => after(2000, done));
    for (const waitFor of singleton(SocketClient).taps) waitFor(reply);
    await reply;
  };
  const place = { x: 60, y: 60 };
  tap(owner);
  owner.removeSelf();
  await advance(2100);
  tap(place);
  expect(meant).not.toHaveBeenCalled();
  await advance(1000);
  tap(place);
  expect(meant).toHaveBeenCalledOnce();
});

test('a button that is asked again while it still rests is bright after a quick answer, too', async () => {
  const owner = button();
  const elsewhere = Object.assign(button(), { x: 300 });
  let late = 700;
  owner.addComponent(Click).trigger = async () => {
    const reply = new Promise<void>((done) => after(late, done));
    for (const waitFor of singleton(SocketClient).taps) waitFor(reply);
    await reply;
  };
  tap(owner);
  await advance(500);
  tap(owner);
  await advance(300);
  const { view } = owner[own];
  const dark = view.tint;
  tap(elsewhere);
  await advance(350);
  late = 100;
  tap(owner);
  await advance(1000);
  expect([dark < 0xffffff, view.tint]).toEqual([true, 0xffffff]);
});

test.each([false, true])('a button whose window shows another thing begins anew, and asks for neither twice; with steps of what is chosen: %s', async (isChosen) => {
  const window = stage.addChild(Object.assign(new Group(), { width: 200, height: 200 }));
  const owner = window.addChild(button());
  const socket = singleton(SocketClient);
  const asked: number[] = [];
  let shown = 1;
  const trigger = async () => {
    asked.push(shown);
    const reply = new Promise<void>((done) => after(5000, done));
    for (const waitFor of socket.taps) waitFor(reply);
    await reply;
  };
  owner.addComponent(Click).trigger = trigger;
  if (isChosen) owner.taps = 'step';
  if (isChosen) showsChosen(window, () => shown);
  for (const [id, isWaiting] of [[1, false], [2, false], [1, true], [2, true]] as const) {
    shown = id;
    // what it costs may have changed, and the record is made anew
    shows(window, { data: { id, price: asked.length }, from: 'shop' });
    await advance(700);
    expect([id, isAwaited(owner)]).toEqual([id, isWaiting]);
    tap(owner);
    await advance(100);
  }
  expect(asked).toEqual([1, 2]);
  await advance(5000);
  tap(owner);
  expect([isAwaited(owner), asked]).toEqual([false, [1, 2, 2]]);
});

test('steps that are taken quickly miss no tap of a row, and end with what comes over the button', async () => {
  const owner = button();
  let cover: Rect | undefined;
  const trigger = vi.fn(async () => {
    await new Promise<void>((done) => after(150, done));
    if (trigger.mock.calls.length === 8) cover = stage.addChild(Object.assign(new Rect(), { width: 720, height: 1280 }));
  });
  owner.addComponent(Click).trigger = trigger;
  owner.taps = 'step';
  const middle = owner.toStage(owner.width / 2, owner.height / 2);
  await advance(RESTED);
  for (let taps = 0; taps < 8; taps++) {
    tap(middle);
    await advance(150, 1000 / 30);
  }
  await advance(200);
  expect(trigger).toHaveBeenCalledTimes(8);
  cover!.removeSelf();
  // on a slow line for a second: by then the button is dark, and whoever taps on it for want of an answer buys no further step
  trigger.mockClear().mockImplementation(async () => {
    const reply = new Promise<void>((done) => after(2000, done));
    for (const waitFor of singleton(SocketClient).taps) waitFor(reply);
    await reply;
  });
  for (let taps = 0; taps < 12; taps++) {
    tap(middle);
    await advance(200);
  }
  owner.removeSelf();
  await advance(9000);
  expect(trigger).toHaveBeenCalledTimes(5);
});

test('a claim takes each tap of a row, unless its button costs something by then', async () => {
  const owner = button();
  const click = owner.addComponent(Click);
  owner.taps = 'claim';
  const trigger = vi.fn(async () => {
    await new Promise<void>((done) => after(500, done));
    // the list moves up a moment after the reply
    if (trigger.mock.calls.length === 3) after(10, () => (owner.taps = 'once'));
  });
  click.trigger = trigger;
  await advance(RESTED);
  for (let taps = 0; taps < 14; taps++) {
    tap({ x: 50, y: 50 });
    await advance(150);
  }
  await advance(3000);
  expect(trigger).toHaveBeenCalledTimes(3);
});

test('on a slow line the gift of another page doesn\'t wait for the last one', async () => {
  const owner = button();
  owner.taps = 'claim';
  const trigger = vi.fn(() => new Promise<void>((done) => after(3000, done)));
  owner.addComponent(Click).trigger = trigger;
  for (const day of [1, 2]) {
    shows(owner, { id: day });
    await advance(RESTED);
    tap({ x: 50, y: 50 });
  }
  expect(trigger).toHaveBeenCalledTimes(2);
});

test('a fast row of claims gets as many on a slow line', async () => {
  const owner = button();
  const click = owner.addComponent(Click);
  owner.taps = 'claim';
  const trigger = vi.fn(() => new Promise<void>((done) => after(1500, done)));
  click.trigger = trigger;
  await advance(RESTED);
  for (let taps = 0; taps < 4; taps++) {
    tap({ x: 50, y: 50 });
    await advance(150);
  }
  await advance(8000);
  expect(trigger).toHaveBeenCalledTimes(4);
});

test('who taps on where a window has closed with its late purchase buys nothing that lies below', async () => {
  const below = vi.fn();
  button().addComponent(Click).trigger = below;
  const window = stage.addChild(new Group());
  const buy = window.addChild(button());
  buy.addComponent(Click).trigger = () => {
    window.removeSelf();
    const reply = new Promise<void>((done) => after(3000, done));
    for (const waitFor of singleton(SocketClient).taps) waitFor(reply);
    return reply;
  };
  await advance(RESTED);
  for (const pause of [700, 700, 900, 1800]) {
    expect(below).not.toHaveBeenCalled();
    tap({ x: 50, y: 50 });
    await advance(pause);
  }
  tap({ x: 50, y: 50 });
  expect(below).toHaveBeenCalledOnce();
});

test('what a window has asked for as it closed shows that it waits where its button was, until players turn to something else', async () => {
  const other = Object.assign(button(), { x: 400 });
  other.addComponent(Click).trigger = () => {};
  const window = stage.addChild(new Group());
  const buy = window.addChild(button());
  buy.addComponent(Click).trigger = () => {
    window.removeSelf();
    const reply = new Promise<void>((done) => after(3000, done));
    for (const waitFor of singleton(SocketClient).taps) waitFor(reply);
    return reply;
  };
  const middles = () => stage.children.filter((part) => part !== other).map((part) => part.toStage(part.width / 2, part.height / 2));
  const seen = [];
  for (const isLeft of [false, true]) {
    stage.addChild(window);
    await advance(2000);
    const middle = buy.toStage(buy.width / 2, buy.height / 2);
    tap(buy);
    await advance(1000);
    seen.push(middles().some(({ x, y }) => x === middle.x && y === middle.y));
    if (isLeft) tap(other);
    await advance(isLeft ? 100 : 2100);
    seen.push(middles().length);
  }
  expect(seen).toEqual([true, 0, true, 0]);
});

test('a tap is under way until the window that it has asked for is there', async () => {
  const owner = button();
  const trigger = vi.fn(async () => {
    after(30, () => wishes.set('ResultView', {}));
  });
  owner.addComponent(Click).trigger = trigger;
  tap(owner);
  await advance(300);
  tap(owner);
  expect(trigger).toHaveBeenCalledTimes(1);
  wishes.clear();
  await advance(RESTED);
  tap(owner);
  expect(trigger).toHaveBeenCalledTimes(2);
  wishes.clear();
});

test('a row takes taps when it has something to show; who shows no data takes them at once', async () => {
  class Thing extends ListRow {}
  class Row extends ListRow {
    protected override dataChanged() {}
  }
  const trigger = vi.fn();
  const [thing, row] = [new Thing(), new Row()].map((owner) => {
    stage.addChild(owner).addChild(button()).addComponent(Click).trigger = () => trigger(owner);
    return owner;
  });
  const tapped = async (owner: ListRow) => {
    trigger.mockClear();
    await advance(RESTED);
    tap(owner.getChildAt(0)!);
    owner.visible = false;
    return trigger.mock.calls.length;
  };
  expect(await tapped(row)).toBe(0);
  expect(await tapped(thing)).toBe(1);
  Object.assign(row, { visible: true, data: undefined });
  expect(await tapped(row)).toBe(1);
});

test('the late end of a run does not free the next owner of a pooled component', async () => {
  const first = button();
  const click = first.addComponent(Click);
  let finishFirst = () => {};
  click.trigger = () => new Promise<void>((done) => (finishFirst = done));
  tap(first);
  first.removeComponent(Click);
  first.removeSelf();
  const second = button();
  expect(second.addComponent(Click)).toBe(click);
  const buy = vi.fn(() => new Promise<void>(() => {}));
  click.trigger = buy;
  await advance(RESTED);
  tap(second);
  finishFirst();
  await tick();
  tap(second);
  expect(buy).toHaveBeenCalledOnce();
});

test('a button given back while it leaves the stage works for its next owner', () => {
  class Row extends Rect {
    protected override leftStage() {
      super.leftStage();
      this.removeComponent(Click);
    }
  }
  const row = stage.addChild(new Row());
  const click = row.addComponent(Click);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  row.removeSelf();
  warn.mockRestore();
  const next = Object.assign(new Rect(), { width: 100, height: 100 });
  expect(next.addComponent(Click)).toBe(click);
  const trigger = vi.fn();
  click.trigger = trigger;
  stage.addChild(next);
  tap(next);
  row.dispatchEventWith(TOUCH_TAP);
  expect(trigger).toHaveBeenCalledOnce();
});

test('a press that slides off the button still taps it once', () => {
  const owner = button();
  const click = owner.addComponent(Click);
  click.clickEffectOn = true;
  const trigger = vi.fn();
  click.trigger = trigger;
  press(owner);
  expect(owner.scaleX).toBe(0.9);
  move({ x: 600, y: 600 });
  lift();
  expect(owner.scaleX).toBe(1);
  expect(trigger).toHaveBeenCalledOnce();
});

test('a red dot follows its condition, and lies beside an image', async () => {
  const isOn = observable.box(false);
  const parent = stage.addChild(new Group());
  const image = parent.addChild(new UiImage());
  const dot = image.addComponent(Reddot);
  dot.listener = () => isOn.get();
  expect(dot.redPoint.parent).toBe(parent);
  expect(dot.redPoint.visible).toBe(false);
  isOn.set(true);
  await advance(50);
  expect(dot.redPoint.visible).toBe(true);
  parent.removeSelf();
  isOn.set(false);
  stage.addChild(parent);
  expect(dot.redPoint.visible).toBe(false);
});

test('a dot is small while nothing free waits, follows that, and keeps its place', async () => {
  const isGift = observable.box(false);
  const dot = stage.addChild(new Group()).addComponent(Reddot);
  Object.assign(dot, { right: 6, isGift: () => isGift.get(), listener: () => true });
  const small = dot.redPoint.scaleX;
  isGift.set(true);
  await advance(50);
  expect([small < 1, dot.redPoint.scaleX, dot.redPoint.right, dot.redPoint.visible]).toEqual([true, 1, 6, true]);
});

test('observer methods start one a tick, the base class first, and stop with the view', async () => {
  const value = observable.box(0);
  const calls: string[] = [];
  class Base extends Group {
    @observer protected drawA() {
      calls.push(`a${value.get()}`);
    }
  }
  class View extends Base {
    @observer protected drawB() {
      calls.push(`b${value.get()}`);
    }
  }
  const view = new View();
  void new Base();
  const effect = vi.fn();
  view.addComponent(ObserverBehavior).reaction(() => value.get(), effect);
  stage.addChild(view);
  await tick();
  expect(calls).toEqual(['a0']);
  await tick();
  expect(calls).toEqual(['a0', 'b0']);
  value.set(1);
  value.set(2);
  await advance(50);
  expect(calls).toEqual(['a0', 'b0', 'a2', 'b2']);
  expect(effect.mock.calls).toEqual([[0], [2]]);
  view.removeSelf();
  value.set(3);
  await advance(50);
  expect(calls.length).toBe(4);
});

test.each(['observer', 'reaction'])('a view that closes itself while its %s first runs hears of nothing more', async (kind) => {
  const value = observable.box(0);
  const seen: number[] = [];
  const close = (now: number) => {
    seen.push(now);
    view.removeSelf();
  };
  class View extends Container {
    @observer update() {
      if (kind === 'observer') close(value.get());
      else seen.push(value.get());
    }
  }
  const view = new View();
  const component = view.addComponent(ObserverBehavior);
  if (kind === 'reaction') component.reaction(() => value.get(), close);
  stage.addChild(view);
  await tick();
  value.set(1);
  await advance(50);
  expect(seen).toEqual([0]);
});

test('what was off the stage while the window changed fits it when it comes back', () => {
  const sizes: number[] = [];
  let size = 1;
  const resize = (to: number) => {
    size = to;
    EventMgr.inst.event('GAME_RESIZE');
  };
  const owner = new Container();
  owner.addComponent(WindowFit).fit = () => sizes.push(size);
  stage.addChild(owner);
  resize(2);
  owner.removeSelf();
  resize(3);
  expect(sizes).toEqual([1, 1, 2]);
  stage.addChild(owner);
  expect(sizes).toEqual([1, 1, 2, 3]);
});
