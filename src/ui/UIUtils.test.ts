import { beforeEach, expect, test, vi } from 'vitest';
import { ArrayCollection } from '../engine/components/ArrayCollection.ts';
import { Component } from '../engine/components/Component.ts';
import { ENDED, TOUCH_TAP } from '../engine/events.ts';
import { Rect } from '../engine/components/Rect.ts';
import { ColorMatrixFilter } from '../engine/display/filters.ts';
import { Group } from '../engine/components/Group.ts';
import { List } from '../engine/components/List.ts';
import { stage } from '../engine/display/Stage.ts';
import { advance, lift, press, spend, tap, tick } from '../engine/testing.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { isAwaited } from '../framework/behaviors/Wait.ts';
import { PARAM_TIMEOUT, SocketClient } from '../framework/network/SocketClient.ts';
import { singleton } from '../framework/singleton.ts';
import { startKit } from './testing.ts';
import { UIUtils } from './UIUtils.ts';
import { CostButton } from './widgets/CostButton.ts';

const { GrayMatrixFilter } = UIUtils;

beforeEach(startKit);

function matrix(object: Group) {
  return (object.filters![0] as ColorMatrixFilter).matrix;
}

test('grey, tinted, scaled, and clear of every filter', () => {
  const group = new Group();
  UIUtils.setGrayFilter(group, true, 0);
  expect(group.filters).toEqual([GrayMatrixFilter]);
  UIUtils.setGrayFilter(group, true, 0xff8000);
  expect([matrix(group)[0], matrix(group)[6], matrix(group)[12], matrix(group)[18]]).toEqual([1, 128 / 255, 0, 1]);
  UIUtils.setSaturaRate(group, true, 0.5);
  expect([matrix(group)[0], matrix(group)[6], matrix(group)[12]]).toEqual([0.5, 0.5, 0.5]);
  UIUtils.setGrayFilter(group, false);
  expect(group.filters).toBe(undefined);
});

test.each([
  ['setBtnTouchEnable', true, false, true],
  ['setBtnTouchEnable', false, true, false],
  ['setBtnTouchEnable2', true, true, true],
  ['setBtnTouchEnable2', false, false, false],
] as const)('%s(%s): grey %s, tappable %s', (name, flag, isGrey, isTappable) => {
  const button = new Group();
  UIUtils[name](button, flag);
  expect([button.filters !== undefined, button.touchEnabled]).toEqual([isGrey, isTappable]);
});

test('a button shows itself that it is off, whatever a finger does to it, and that it is done', () => {
  const button = stage.addChild(Object.assign(new CostButton(), { width: 100, height: 60 }));
  const look = () => [button.skinState, button.filters];
  UIUtils.setGrayFilter(button, true);
  press(button);
  expect([look(), button.touchEnabled]).toEqual([['disabled', undefined], true]);
  lift();
  button.showPrice('soldOut');
  expect(look()).toEqual(['done', undefined]);
  button.showPrice('free');
  expect(look()).toEqual(['disabled', undefined]);
  UIUtils.setGrayFilter(button, false);
  expect(look()).toEqual(['up', undefined]);
});

test('the press effect comes and goes', () => {
  const button = stage.addChild(Object.assign(new Group(), { width: 100, height: 100 }));
  UIUtils.setBtnEffect(button);
  press(button);
  expect(button.scaleX).toBe(0.9);
  UIUtils.setBtnEffect(button, false);
  expect([button.touchEnabled, button.has(TOUCH_TAP)]).toEqual([false, false]);
});

test('the new mark counts to 99; one made without a number never gets one', () => {
  const [control, plain] = [new Component(), new Component()] as Parameters<typeof UIUtils.setNewImg>[1][];
  UIUtils.setNewImg(true, control, 150);
  expect(control.newLabel!.text).toBe('99');
  UIUtils.setNewImg(false, control);
  expect([control.newImg!.visible, control.newLabel!.visible]).toEqual([false, false]);
  UIUtils.setNewImg(true, control, 3, undefined, undefined, 0.5);
  expect([control.newImg!.visible, control.newImg!.scaleX, control.newLabel!.text]).toEqual([true, 0.5, '3']);
  UIUtils.setNewImg(true, plain);
  UIUtils.setNewImg(true, plain, 3);
  expect(plain.newLabel).toBe(undefined);
});

test('calls that come too soon are dropped, for each object by itself', () => {
  class Button {
    times: number[] = [];

    @UIUtils.limiter(200)
    claim(time: number) {
      this.times.push(time);
      return 'claimed';
    }
  }
  const [first, second] = [new Button(), new Button()];
  const answers = [0, 100, 50, 100].map((wait, i) => {
    spend(wait);
    return first.claim(i);
  });
  second.claim(0);
  expect([first.times, second.times]).toEqual([[0, 3], [0]]);
  expect(answers).toEqual(['claimed', undefined, undefined, 'claimed']);
});

test('calls are dropped while the last one is under way, also one that fails', async () => {
  class Machine {
    draws = 0;

    @UIUtils.oneAtATime async draw(answer: Promise<void>): Promise<void> {
      this.draws++;
      await answer;
    }
  }
  const machine = new Machine();
  let fail!: (reason: Error) => void;
  const first = machine.draw(new Promise((_, reject) => {
    fail = reject;
  }));
  const button = stage.addChild(Object.assign(new Rect(), { width: 100, height: 50 }));
  button.addComponent(Click).trigger = () => machine.draw(Promise.resolve());
  tap(button);
  await advance(1000);
  expect([machine.draws, isAwaited(button)]).toEqual([1, true]);
  fail(new Error('lost'));
  await expect(first).rejects.toThrow('lost');
  await advance(100);
  expect(isAwaited(button)).toBe(false);
  await machine.draw(Promise.resolve());
  expect(machine.draws).toBe(2);

  // without a reply it may have been done: nothing else is asked for before that is known
  let know!: () => void;
  singleton(SocketClient).caughtUp = () => new Promise((done) => {
    know = done;
  });
  await expect(machine.draw(Promise.reject(PARAM_TIMEOUT))).rejects.toBe(PARAM_TIMEOUT);
  void machine.draw(Promise.resolve());
  expect(machine.draws).toBe(3);
  know();
  await tick();
  await machine.draw(Promise.resolve());
  expect(machine.draws).toBe(4);
});

test('children jump one after the other', async () => {
  const group = stage.addChild(new Group());
  const children = [new Group(), new Group()].map((child) => group.addChild(child));
  UIUtils.CommImgEff1(group, -10, 100);
  const heights = [];
  for (let i = 0; i < 3; i++) {
    await advance(i ? 200 : 100);
    heights.push(children.map(({ y }) => Math.round(y)));
  }
  expect(heights).toEqual([[-10, 0], [0, -10], [-10, 0]].map((pair) => pair.map((y) => y + 0)));
});

test('a list past an end returns; a group tells when it is scrolled to its bottom', async () => {
  const list = Object.assign(new List(), { source: new ArrayCollection([1, 2, 3]), rendererSkin: '<Skin height="100"/>' });
  stage.addChild(Object.assign(list, { width: 100, height: 200 }));
  await tick();
  list.scrollV = -20;
  UIUtils.listAutoSort(list);
  expect(list.scrollV).toBe(0);
  const reached = vi.fn();
  UIUtils.setGroupBottomCallback(list, true, reached);
  list.scrollV = 50;
  expect(reached).not.toHaveBeenCalled();
  list.scrollV = 100;
  expect(reached).toHaveBeenCalledOnce();
  UIUtils.setGroupBottomCallback(list, false, reached);
  expect(list.has(ENDED)).toBe(false);
  list.scrollV = 150;
  UIUtils.listAutoSort(list);
  expect(list.scrollV).toBe(100);
});

test('all listeners go, or those of one type', () => {
  const group = stage.addChild(Object.assign(new Group(), { width: 10, height: 10 }));
  const heard = vi.fn();
  group.on(TOUCH_TAP, heard);
  group.on(TOUCH_TAP, heard, undefined, true);
  group.on(ENDED, heard);
  UIUtils.removeAllEvents(group, TOUCH_TAP);
  tap(group);
  expect(heard).not.toHaveBeenCalled();
  expect(group.has(ENDED)).toBe(true);
  UIUtils.removeAllEvents(group);
  expect(group.has(ENDED)).toBe(false);
});

test('objects of a pool go back to their defaults', () => {
  const group = Object.assign(new Group(), { ObjectPoolKey: 'group', x: 5, left: 3, width: 50, scaleX: 2 });
  group.addChild(new Group());
  expect(UIUtils.objReset(group)).toBe(true);
  expect([group.x, group.left, group.width, group.scaleX, group.numChildren]).toEqual([0, undefined, 0, 1, 0]);
  expect(UIUtils.objReset(undefined)).toBe(false);
});
