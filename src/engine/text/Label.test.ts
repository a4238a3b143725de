import { expect, test, vi } from 'vitest';
import { LINK, TOUCH_TAP } from '../events.ts';
import { Label, refresh } from './Label.ts';
import { markup } from './markup.ts';
import { Group } from '../components/Group.ts';
import { tween } from '../animation/tweens.ts';
import { stage } from '../display/Stage.ts';
import { advance, press, lift, tick } from '../testing.ts';

const label = (text: string, options: Partial<Label> = {}): Label => Object.assign(new Label(text), { size: 20 }, options);

test('a text is as wide as its characters and as high as its lines', () => {
  // Chinese characters are as wide as high
  expect([label('战斗').width, label('战斗').height]).toEqual([expect.closeTo(40), 20]);
  const lines = label('战\n战斗胜\n', { lineSpacing: 4 });
  expect([lines.width, lines.height]).toEqual([expect.closeTo(60), 68]);
  expect([label('').width, label('').height]).toEqual([0, 0]);
});

test('it wraps where its width ends', () => {
  const texts = (wrapped: Label) => wrapped.lines.map(({ elements }) => elements.map(({ text }) => text).join('|'));
  expect(texts(label('一二三四五六七', { width: 65 }))).toEqual(['一二三', '四五六', '七']);
  expect(texts(label('一二三四五', { maxWidth: 40 }))).toEqual(['一二', '三四', '五']);
  expect(texts(label('一二三四\n五', { width: 110, multiline: false }))).toEqual(['一二三四 五']);
  expect(texts(label('一二', { width: 5 }))).toEqual(['一', '二']);
});

test('one line ends where its width does: smaller at first, then with …', () => {
  const shown = (text: string, options: Partial<Label>) => {
    const line = label(text, { size: 24, multiline: false, ...options });
    const [{ elements, width, height }] = line.lines;
    return [elements.map((element) => element.text).join(''), Math.round(elements[0].style?.size ?? line.size), Math.round(width), height, line.height];
  };
  expect(shown('一二三四五', { width: 120 })).toEqual(['一二三四五', 24, 120, 24, 24]);
  expect(shown('一二三四五', { width: 100 })).toEqual(['一二三四五', 20, 100, 24, 24]);
  expect(shown('一二三四五', { maxWidth: 100 })).toEqual(['一二三四五', 20, 100, 24, 24]);
  expect(shown('一二三四五', { width: 70 })).toEqual(['一二三…', 17, 68, 24, 24]);
  expect(shown('一二三四五', { size: 15, width: 60 })).toEqual(['一二三…', 15, 60, 15, 15]);
  // an amount without its end would be another one
  expect(shown('12.5M', { width: 30 }).slice(0, 2)).toEqual(['12.5M', 17]);
  // room that comes back is taken again
  const line = label('一二三四五', { size: 24, multiline: false, width: 70 });
  expect([70, 100, 120, 90].map((width) => Object.assign(line, { width }).lines[0].width)).toEqual([68, 100, 120, 90].map((n) => expect.closeTo(n)));
});

test('what is drawn smaller is written larger, once it has come to rest', async () => {
  const part = stage.addChild(Object.assign(new Group(), { scaleX: 0.5, scaleY: 0.5 }));
  const [text, small] = [label('一二三'), label('一二三', { size: 14 })];
  for (const one of [text, small]) part.addChild(one);
  const heights = () => [text.height, small.height];
  await tick();
  expect(heights()).toEqual([34, 28]);
  tween(part).to({ scaleX: 1, scaleY: 1 }, 100);
  text.text = '四五六';
  await tick();
  expect(text.height).toBe(20);
});

test('numbers stay whole, with what they count, and no line begins with a full stop or a space', () => {
  const texts = (text: string, keepWords = true, width = 85) => {
    const wrapped = Object.assign(label('', { width, keepWords }), { textFlow: markup.parse(text) });
    return wrapped.lines.map(({ elements }) => elements.map((element) => element.text).join(''));
  };
  expect(texts('造成伤8920点', false)).toEqual(['造成伤89', '20点']);
  expect(texts('造成伤8920点')).toEqual(['造成伤', '8920点']);
  expect(texts('造成<font color=red>8920</font>点')).toEqual(['造成', '8920点']);
  expect(texts('一二三四。五')).toEqual(['一二三', '四。五']);
  expect(texts('一二三（四）')).toEqual(['一二三', '（四）']);
  expect(texts('一123456789')).toEqual(['一123', '456789']);
  // a number keeps what it counts, and a space ends its line
  expect(texts('一二 20 分钟')).toEqual(['一二 ', '20 分钟']);
  expect(texts('一二三 <font color=red>4</font> 次')).toEqual(['一二三 ', '4 次']);
  expect(texts('一二三四 五', true, 82)).toEqual(['一二三', '四 五']);
  // nor is a last one left with a single character
  expect(texts('一二三四五六七八九十一', true, 205)).toEqual(['一二三四五六七八', '九十一']);
  expect(texts('一二三四五六七八九十\n一', true, 205)).toEqual(['一二三四五六七八九十', '一']);
});

test.each([
  ['一二<font size=40>大</font>', [20, 40]],
  ['<font size=40>大</font>一二', [40, 20]],
  ['<font size=40>大\n</font>一', [40, 20]],
  ['一<font size=40>\n大</font>', [20, 40]],
  ['一\n<font size=30>\n</font>二', [20, 30, 20]],
])('each line is as high as its own characters: %s', (text, heights) => {
  const wrapped = Object.assign(label('', { width: 45 }), { textFlow: markup.parse(text) });
  expect(wrapped.lines.map(({ height }) => height)).toEqual(heights);
});

test('numbers are shown as text, none as nothing, and a flow takes the place of a text', () => {
  const text = new Label();
  text.text = 0;
  expect(text.text).toBe('0');
  text.text = undefined;
  expect(text.text).toBe('');
  text.textFlow = markup.parse('<font size=40>大</font>小');
  expect([text.text, text.height, text.width]).toEqual(['大小', 40, expect.closeTo(62)]);
  expect(text.lines[0].elements).toEqual([{ text: '大', style: { size: 40 } }, { text: '小' }]);
  text.text = '大小';
  expect(text.height).toBe(22);
});

test('colours are numbers or texts', () => {
  const text = new Label();
  for (const [given, read] of [['#53DC74', 0x53dc74], ['0xff', 255], ['16777215', 0xffffff], [7, 7], ['nonsense', 7]] as const) {
    text.textColor = given;
    expect(text.textColor).toBe(read);
  }
});

test('a run says what it wants in any form, and leaves the rest to the label', async () => {
  const text = label('', { textColor: 7 });
  text.textFlow = [{ text: 'a', style: { textColor: '#53DC74', size: undefined } }, { text: 'b', style: { textColor: 'nonsense' } }];
  stage.addChild(text);
  await tick();
  expect([text.height, text.lines[0].elements.length]).toEqual([20, 2]);
});

test('a tap on a link follows the tap, with what it leads to', async () => {
  const text = label('', { width: 200, textAlign: 'right' });
  text.textFlow = markup.parse("去<font href='event:jump#1'>这里</font>\n<font href='http://a'>外</font>");
  stage.addChild(text);
  await advance(400);
  const seen: string[] = [];
  text.on(TOUCH_TAP, () => seen.push('tap'));
  text.on(LINK, ({ data }) => seen.push(data));
  for (const [x, y] of [[190, 10], [145, 10], [190, 30]] as const) {
    press({ x, y });
    lift();
    await advance(400);
  }
  expect(seen).toEqual(['tap', 'jump#1', 'tap', 'tap']);
});

test('the same text again is no work', async () => {
  const text = stage.addChild(label('12'));
  await tick();
  const refreshed = vi.spyOn(text, refresh);
  Object.assign(text, { text: '12', size: 20, textColor: '#fff3d6', textAlign: 'left' });
  expect(refreshed).not.toHaveBeenCalled();
  const flow = markup.parse('<u>12</u>');
  text.textFlow = flow;
  text.textFlow = markup.parse('<u>12</u>');
  expect(refreshed).toHaveBeenCalledTimes(1);
  flow[0].text = '3';
  text.textFlow = flow;
  expect([text.text, refreshed.mock.calls.length]).toEqual(['3', 2]);
});
