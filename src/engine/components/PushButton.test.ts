import { expect, test, vi } from 'vitest';
import { TOUCH_TAP } from '../events.ts';
import { Label } from '../text/Label.ts';
import { PushButton } from './PushButton.ts';
import '../skins/skinClasses.ts';
import { stage } from '../display/Stage.ts';
import { advance, lift, press, tap } from '../testing.ts';

const skin = (text: string) => `<Skin width="100" height="40" states="up,down,disabled">
  <Rect width="100%" height="100%"/><Label id="labelDisplay" text="${text}"/></Skin>`;

test('the label goes with the skin, or with the button when it was set', () => {
  const button = Object.assign(new PushButton(), { skinName: skin('a') });
  expect(button.labelDisplay!.text).toBe('a');
  button.label = 'b';
  button.skinName = skin('c');
  expect(button.labelDisplay).toBeInstanceOf(Label);
  expect(button.labelDisplay!.text).toBe('b');
  button.label = undefined;
  expect(button.labelDisplay!.text).toBe('c');
});

test('it is down while a finger holds it, and one target for touches', () => {
  const button = stage.addChild(Object.assign(new PushButton(), { skinName: skin('a') }));
  const tapped = vi.fn();
  button.on(TOUCH_TAP, ({ target }) => tapped(target, button.skinState));
  press(button);
  expect(button.skinState).toBe('down');
  lift();
  expect(tapped).toHaveBeenCalledExactlyOnceWith(button, 'up');
  press(button);
  button.removeSelf();
  expect(button.skinState).toBe('up');
});

test('a disabled button takes no touches', async () => {
  const button = stage.addChild(Object.assign(new PushButton(), { skinName: skin('a'), enabled: false }));
  const tapped = vi.fn();
  button.on(TOUCH_TAP, tapped);
  tap(button);
  expect([button.skinState, tapped.mock.calls.length]).toEqual(['disabled', 0]);
  button.enabled = true;
  await advance(400);
  tap(button);
  expect([button.skinState, tapped.mock.calls.length]).toEqual(['up', 1]);
});

test('its face comes up again, even after a tap that is quicker than a frame, and its edge takes taps as its middle does', async () => {
  const face = '<Skin width="100" height="40"><Group id="grpFace"><Rect width="100" height="40"/></Group></Skin>';
  const button = stage.addChild(Object.assign(new PushButton(), { skinName: face }));
  const tapped = vi.fn();
  button.on(TOUCH_TAP, tapped);
  await advance(400);
  press({ x: 99, y: 20 });
  await advance(200);
  expect(button.grpFace!.scaleX).toBeLessThan(1);
  lift();
  expect(tapped).toHaveBeenCalledOnce();
  await advance(200);
  expect(button.grpFace!.scaleX).toBe(1);
  tap(button);
  await advance(200);
  expect(button.grpFace!.scaleX).toBe(1);
});
