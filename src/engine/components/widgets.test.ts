import { expect, test, vi } from 'vitest';
import { Bar } from './Bar.ts';
import { CHANGE, FOCUS_IN, FOCUS_OUT } from '../events.ts';
import { FontLabel } from '../text/FontLabel.ts';
import { HSlider } from './HSlider.ts';
import { resources } from '../resources/resources.ts';
import '../skins/skinClasses.ts';
import { stage } from '../display/Stage.ts';
import { advance, lift, move, press, setFiles, picture, tap, tick, type } from '../testing.ts';
import { TextInput } from '../text/TextInput.ts';

const BAR = `<Skin width="200" height="20">
  <Rect id="thumb" left="10" right="10" top="2" bottom="2"/><Label id="labelDisplay"/></Skin>`;
const SLIDER = `<Skin width="220" height="40">
  <Rect id="track" width="100%" height="10"/><Rect id="thumb" width="20" height="40"/></Skin>`;

test('a bar cuts its filling at the value, at once or in time', async () => {
  const bar = stage.addChild(Object.assign(new Bar(), { skinName: BAR, maximum: 50, value: 25 }));
  await tick();
  const cut = bar.thumb!.mask!;
  expect([cut.x, cut.width, bar.thumb!.width, bar.labelDisplay!.text]).toEqual([10, 90, 180, '25 / 50']);
  bar.labelFunction = (value, maximum) => `${(value / maximum) * 100}%`;
  bar.slideDuration = 100;
  bar.value = 50;
  await advance(50);
  expect([cut.width, bar.labelDisplay!.text]).toEqual([expect.closeTo(135), '100%']);
  await advance(50);
  expect(cut.width).toBe(180);
  bar.slideDuration = 0;
  for (const [value, maximum, width] of [[90, 50, 180], [-5, 50, 0], [5, 0, 0]] as const) {
    Object.assign(bar, { value, maximum });
    expect(cut.width).toBe(width);
  }
});

test('a slider moves in whole steps, and tells only what the finger did', async () => {
  const slider = stage.addChild(Object.assign(new HSlider(), { skinName: SLIDER, maximum: 10 }));
  await tick();
  const changed = vi.fn();
  slider.on(CHANGE, () => changed(slider.value));
  slider.value = 3.4;
  expect([slider.value, slider.thumb!.x]).toEqual([3, 60]);
  press({ x: 111, y: 20 });
  move({ x: 112, y: 20 });
  move({ x: 900, y: 20 });
  lift();
  expect([changed.mock.calls, slider.thumb!.x]).toEqual([[[5], [10]], 200]);
});

test('an input takes what is allowed, and tells only what the player did', async () => {
  const input = stage.addChild(Object.assign(new TextInput(), { width: 200, height: 40, allowed: '0-9', maxLength: 3 }));
  const seen: string[] = [];
  for (const event of [CHANGE, FOCUS_IN, FOCUS_OUT]) input.on(event, () => seen.push(event));
  input.text = 'code may write anything';
  type(input, 'a1b2\n345');
  expect([input.text, seen]).toEqual(['123', [FOCUS_IN, CHANGE, FOCUS_OUT]]);
  tap(input);
  input.removeSelf();
  expect(seen.splice(0).slice(3)).toEqual([FOCUS_IN, FOCUS_OUT]);
  // the tap was for what lay there before
  stage.addChild(input);
  tap({ x: 20, y: 20 });
  expect(seen).toEqual([]);
});

test('a font made of pictures shows when it arrives, and skips what it lacks', async () => {
  const chars = { 1: [0, 0, 10, 20, -1, 2, 8], 2: [10, 0, 12, 20, 0, 2, 10] };
  setFiles({ 'num.fnt': { file: 'num.png', lineHeight: 24, chars }, 'num.png': picture(64, 32) });
  resources.addResource('num_fnt', 'font', 'num.fnt');
  const text = stage.addChild(Object.assign(new FontLabel(), { font: 'num_fnt', text: '1x2', letterSpacing: 3 }));
  expect(text.width).toBe(0);
  await tick();
  expect([text.width, text.height]).toEqual([21, 24]);
  text.text = '12\n1';
  text.lineSpacing = 6;
  expect([text.width, text.height]).toEqual([21, 54]);
  // its picture was freed while nobody showed it
  text.removeSelf();
  resources.destroy('num_fnt');
  stage.addChild(text);
  await tick();
  expect(text.width).toBe(21);
});
