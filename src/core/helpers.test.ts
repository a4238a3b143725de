/*
 * Pins down the small helpers for texts, amounts, lists, attributes, times and geometry, mostly by
 * pairs of input and result. Tests that need words install `texts` first, since the helpers look
 * up units and digits by id. The edition switch is shared by all the tests, so the one that turns
 * it on has to turn it off again. Many cases sit on a boundary or on a value that plain
 * floating-point arithmetic gets wrong, so the exact numbers matter.
 */
import { expect, test, vi } from 'vitest';
import { Group } from '../engine/components/Group.ts';
import { Rect } from '../engine/components/Rect.ts';
import { stage } from '../engine/display/Stage.ts';
import { hitTest } from '../engine/display/hits.ts';
import { Attribute } from './values/Attribute.ts';
import { BigNumUtils } from './values/BigNumUtils.ts';
import { DateUtils } from './values/DateUtils.ts';
import { edition } from './gates/edition.ts';
import { GameUtils } from './GameUtils.ts';
import { format, i18n, setLocalsMessages, tr1 } from './i18n.ts';
import { MathUtils } from './values/MathUtils.ts';
import { StringUtils } from './values/StringUtils.ts';
import { TableReader } from './tables/TableReader.ts';
import { utils } from './utils.ts';

/**
 * The digits zero to nine have the ids 56 to 65 in order.
 */
const digits = [...'零一二三四五六七八九'].map((digit, i) => [56 + i, digit]);
const texts = Object.fromEntries([
  ...digits, [66, '万'], [67, '亿'], [68, '兆'], [69, '京'], [70, '十'], [71, '百'], [72, '千'],
  [36, '天'], [37, '时'], [38, '分'], [39, '秒'], [48, '小时'], [51, '{0}秒'], [1847, '：'],
  [7604, '星期'], [7605, '日一二三四五六'], [9, '获得{0}，<font color={0}>{1}</font>'], [8, ''],
]);

// Values go in literally, so "$&" is no replacement pattern. They are filled one after another:
// "{0}" becomes "{1}", which the second value then turns into "z". A place without a value stays.
test.each([
  ['{0}和{0}', ['$&'], '$&和$&'],
  ['{1}{0}', ['x', 'y'], 'yx'],
  ['{0}', ['{1}', 'z'], 'z'],
  ['{0}', ['{0}'], '{0}'],
  ['{0}{1}{2}', [1, 2], '12{2}'],
])('the places of %s are filled', (text, values, filled) => {
  expect(format(text, values)).toBe(filled);
});

test('texts are installed once; a missing one shows its id', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  setLocalsMessages(texts);
  setLocalsMessages({ 56: 'other' });
  expect(error).toHaveBeenCalledWith('setLocalsMessages() Error,The "localsMessages" has been init.');
  expect([i18n(56), i18n(1234, 'x'), i18n(8)]).toEqual(['零', '{1234}', '{8}']);
  // The first value fills two places, the visible text and the colour of the tag; the parser turns
  // the latter into a number.
  expect(tr1(9, '#53DC74', 5)).toEqual([{ text: '获得#53DC74，' }, { text: '5', style: { textColor: 0x53dc74 } }]);
});

// Amounts are cut to one decimal, never rounded up: 9,999,999 gives 9999.9K. The units change at
// 1e7, 1e10 and 1e13, and a decimal of zero is dropped. Negative amounts are not shortened.
test.each([
  [9999, '9999'], [10_000, '10K'], [12_345, '12.3K'], [9_999_999, '9999.9K'], [1e7, '10M'], [1_234_567_890, '1234.5M'],
  [1e10, '10B'], [1e13, '10T'], [12.34, '12.3'], [12.05, '12'], [0.05, '0'], [-50_000, '-50000'], [NaN, 'NaN'],
  ['123456789012345678901234', '123456789012.3T'],
])('the amount %s is shown as %s', (amount, text) => {
  expect(BigNumUtils.format(amount)).toBe(text);
});

test('another edition counts in units of four digits', () => {
  setLocalsMessages(texts);
  edition.isReduced = true;
  try {
    expect([12_345, 999_999_999, 1e9, 1e13].map(BigNumUtils.format)).toEqual(['1.2万', '99999.9万', '10亿', '10兆']);
  } finally {
    // Without this a failed expectation would leave the switch on, and later tests that expect
    // "40K" would fail too.
    edition.isReduced = false;
  }
});

test('amounts and decimals stay exact', () => {
  expect(BigNumUtils.plus('123456789012345678901', 1)).toBe('123456789012345678902');
  expect(BigNumUtils.mult('1000000000000000000000000', 3)).toBe('3000000000000000000000000');
  // The value 1.5e-7 turns into text with an exponent, so its decimals can't be counted simply
  // from the point.
  expect([GameUtils.accMult(0.1, 0.2), GameUtils.accPlus(0.1, 0.2), GameUtils.accMult(1.5e-7, 2)])
    .toEqual([0.02, 0.3, 3e-7]);
  expect(GameUtils.clearDecimal(1.001)).toBe(1.001);
  // As floats, 100 * 0.29 is 28.999999999999996, which would be cut to 28.
  expect(GameUtils.getXPairs([{ k: 1, v: 100 }], 0.29)).toEqual([{ k: 1, v: 29 }]);
  // As floats, 0.3 / 0.1 falls just short of 3, so plain rounding down would give 0.2.
  expect(StringUtils.cutOffNum(0.3, 0.1, false)).toBe(0.3);
});

test('lists of keys and values', () => {
  expect(GameUtils.toPairList('1:2;3:4;')).toEqual([{ k: 1, v: 2 }, { k: 3, v: 4 }]);
  // Unlike `toPairList`, this keeps the empty piece after the last semicolon, as a pair of NaN.
  // The last argument multiplies the amounts, 2 * 3 = 6.
  expect(GameUtils.str2kv('1:2;', undefined, undefined, 3)).toEqual([{ k: 1, v: 6 }, { k: NaN, v: NaN }]);
  expect(GameUtils.str2kvmap('1:2;1:5')).toEqual({ 1: 5 });
  expect(GameUtils.mergekvs([{ k: 2, v: 1 }, { k: 1, v: 5 }], [{ k: 1, v: 3 }]))
    .toEqual([{ k: 1, v: 8 }, { k: 2, v: 1 }]);
  expect(GameUtils.sumListStrItem([{ k: 1, v: '0.1' }, { k: 1, v: '0.2' }])).toEqual([{ k: 1, v: 0.3 }]);
  const one = [{ k: 1, v: 1 }];
  // Half of 1 is cut to 0 and the pair drops out; with the flag it stays at 1.
  expect([GameUtils.getXPairs(one, 0.5), GameUtils.getXPairs(one, 0.5, true)]).toEqual([[], one]);
  expect(GameUtils.separateTable([1, 2, 3, 4, 5], 2)).toEqual([[1, 2], [3, 4], [5]]);
  expect([GameUtils.separateTable([], 2), GameUtils.separateTable([1], 0)]).toEqual([[], undefined]);
  // The order is value, upper bound, lower bound. Where the bounds cross, as in 5, 2, 4, the upper
  // one wins.
  expect([[15, 10], [-3, 10, 0], [5, 2, 4]].map((values) => GameUtils.rangeNum(...(values as [number, number]))))
    .toEqual([10, 0, 2]);
});

test('icons drawn part by part stay where they are, and touches pass between them', () => {
  const box = (width: number) => Object.assign(new Rect(), { width, height: 50 });
  const itemArray = [{ borderImage: box(50) }, { borderImage: box(50) }];
  const below = stage.addChild(box(200));
  GameUtils.CombineCommonItemDrawCall(stage.addChild(Object.assign(new Group(), { itemArray, hollow: true })));
  expect(itemArray.map(({ borderImage }) => borderImage.x)).toEqual([0, 100]);
  // The second icon has moved to 100 and covers 100 to 150. At 75 there is a gap, and the touch
  // must reach the box below.
  expect([75, 125].map((x) => hitTest(stage, x, 25))).toEqual([below, itemArray[1].borderImage]);
});

test('copies share nothing', () => {
  const source = { list: [{ a: 1 }], date: new Date(5), none: undefined };
  const copy = GameUtils.copyTab(source);
  expect(copy).toEqual({ ...source, none: null });
  expect(copy.list[0]).not.toBe(source.list[0]);
  const target = { kept: { x: 1 }, value: 1 };
  // Null leaves an existing value alone and makes an empty object where there was none.
  GameUtils.ObjectSet(target, { kept: null, made: null, list: [{ y: 2 }], value: 2 });
  expect(target).toEqual({ kept: { x: 1 }, made: {}, list: [{ y: 2 }], value: 2 });
});

test('attributes as texts', () => {
  TableReader.setData({ fight_attribute: new Map([[100, { name: '攻击', type: 1 }], [403, { name: '暴击率', type: 2 }]]) });
  // The second argument multiplies: 20000 * 2 is shown as 40K, and 0.25 * 2 as 50%, since type 1
  // is a plain number and type 2 a share.
  expect(Attribute.attribute('100:20000;403:0.25', 2)).toEqual([['攻击', '40K'], ['暴击率', '50%']]);
  expect(() => Attribute.getAttrDesc([999, 1])).toThrow('The Attrib 999 is not exist!');
  // Amounts are summed by key, but the keys stay in the order in which they first came, not sorted
  // as in `mergekvs`.
  expect(Attribute.mixinAttr(1, [{ k: 403, v: 0.1 }, { k: 100, v: 1 }], [{ k: 403, v: 0.2 }]))
    .toEqual([{ k: 403, v: 0.3 }, { k: 100, v: 1 }]);
  const runs = new Attribute().attribute('100:1;403:0.1').combineAttr({ size: 1 }, { size: 2 }, '，', ':');
  expect(runs.map(({ text }) => text)).toEqual(['攻击:', '1，', '暴击率:', '10%']);
});

// A run of skipped digits gives a single zero, as in 10,001. The one before ten is dropped only at
// the start: 15 begins with ten, while 110 keeps it.
test.each([
  [0, '零'], [10, '十'], [15, '十五'], [20, '二十'], [105, '一百零五'], [110, '一百一十'], [10_001, '一万零一'],
  [100_000_001, '一亿零一'], [20_030, '二万零三十'],
])('%i is %s', (value, text) => {
  setLocalsMessages(texts);
  expect(StringUtils.NumberToChinese(value)).toBe(text);
});

test('cutting, measuring and filling texts', () => {
  expect(StringUtils.cutOffNum(13 / 12, 0.1)).toBe('1.0');
  expect(StringUtils.cutOffNum(1.5, 0.001)).toBe('1.500');
  // A whole number comes back as a number; otherwise the result is text unless the third argument
  // says which way to round.
  expect([StringUtils.cutOffNum(2, 0.01), StringUtils.cutOffNum(7.25, 1)]).toEqual([2, '7']);
  expect([StringUtils.cutOffNum(7.25, 0.5, true), StringUtils.cutOffNum(7.25, 0.5, false)]).toEqual([7.5, 7]);
  // A Chinese character counts as two, so 2 + 1 + 2 = 5.
  expect(StringUtils.strlen('战a斗')).toBe(5);
  expect(StringUtils.format('{0}{0}', 1)).toBe('1{0}');
  // One line break for each further line the text fills at width 10: 25 takes three lines, so two
  // breaks.
  expect(StringUtils.parseStringFont('<u><font color=1>a</font></u>b')).toBe('ab');
  expect([25, 20, 10].map((width) => StringUtils.addEnterCodeToRear('x', 'a'.repeat(width), 10)))
    .toEqual(['x\n\n', 'x\n', 'x']);
  expect([StringUtils.getSubChar('abcde', 5), StringUtils.getSubChar('abcde', 3)]).toEqual(['abcde', 'abc...']);
  // Unlike `format`, an inserted "{1}" is not filled again.
  expect(StringUtils.fontStrConvert('{0}{1}', [{ str: '{1}', jumpId: 7 }, { str: 'b', color: '#ff0000' }])).toEqual([
    { text: '{1}', style: { underline: true, href: 'event:dlg-7' } }, { text: 'b', style: { textColor: 0xff0000 } },
  ]);
  // Two characters of 20 leave 20 of the 60, filled by two spaces; the flag returns the spaces
  // alone.
  expect([StringUtils.setLabelJustify('战斗', 60, 20), StringUtils.setLabelJustify('战斗', 60, 20, true)])
    .toEqual(['战  斗', '  ']);
});

test('durations round up and clock times do not', () => {
  setLocalsMessages(texts);
  const at = new Date(2024, 2, 5, 7, 8, 9, 900).getTime();
  const { formatByType } = DateUtils;
  expect([1, 3_725_000, 360_000_000].map((ms) => formatByType(ms, 1))).toEqual(['00:00:01', '01:02:05', '100:00:00']);
  // With days shown the seconds fall away: 93,845 seconds are 1 day, 2 hours, 4 minutes and 5
  // seconds.
  expect([0, 3_725_000, 93_845_000, 86_400_000].map((ms) => formatByType(ms, 7)))
    .toEqual(['0分0秒', '1时2分5秒', '1天2时4分', '1天0时0分']);
  expect([1, 7, 16].map((type) => formatByType(-1500, type))).toEqual(['00:00:00', '0分0秒', '00m00s']);
  expect(DateUtils.getFormatBySecond1(4.2)).toBe('00:00:05');
  expect([0, 125_000, 36_000_000].map((ms) => formatByType(ms, 16))).toEqual(['00m00s', '02m05s', '10h00m']);
  // The result for type 9 is taken out before comparing.
  expect([2, 6, 8, 9, 10, 12, 15].map((type) => formatByType(at, type)).toSpliced(3, 1))
    .toEqual(['2024-03-05 07:08:09', '07:08', '07:08', '07:08:09', '03-05 07:08', '']);
  expect(formatByType(at, 10, undefined, true)).toBe('07：08：09');
  expect([86_400_000, 3_725_000].map(DateUtils.getRemaTStr)).toEqual(['1天 00:00', '01:02:05']);
  // Days count only above 24 hours, so exactly 24 hours stays 24. The result is a bare number in
  // its largest unit.
  expect([25, 24].map((hours) => DateUtils.getSortTime(hours * 3_600_000))).toEqual([1, 24]);
  expect([DateUtils.getSortTime(150_000), DateUtils.getSortTime(30_500)]).toEqual([2, 30.5]);
  expect(['01:00:05', '00:30:00'].map(DateUtils.getChineseStr)).toEqual(['1小时5秒', '0小时30分']);
  expect(DateUtils.getDateDesc(new Date(2024, 2, 10).getTime()).day).toBe(7);
  expect([DateUtils.toChineseDate(7), DateUtils.toChineseDate(1)]).toEqual(['星期日', '星期一']);
  const now = DateUtils.getLoad(2);
  // Of 60 seconds, 20 have passed and 40 are left; a wait that is over, or a start of 0, gives 0.
  expect([DateUtils.getCD(60, now - 20, 2), DateUtils.getCD(60, now - 90, 2), DateUtils.getCD(60, 0, 2)])
    .toEqual([40, 0, 0]);
});

test('directions, areas and curves', () => {
  expect([-90, 360, 370, -720].map(MathUtils.getAngleIn360)).toEqual([270, 0, 10, 0]);
  expect(MathUtils.getAngleIn360ByPos(0, 0, 0, -1)).toBe(270);
  // The two functions of the same name differ: straight up is 0 in one and -90 in the other.
  expect([MathUtils.lookAngle(0, 0, 0, -1), utils.lookAngle(0, 0, 0, -1)]).toEqual([0, -90]);
  const box = { x: 0, y: 0, width: 100, height: 50 };
  // Rectangles that only touch at an edge still count as meeting.
  expect(MathUtils.rectIntersectsRect(box, { ...box, x: 100 })).toBe(true);
  expect(MathUtils.rectIntersectsRect(box, { ...box, x: 101 })).toBe(false);
  expect(MathUtils.getArcPoint(box, 0)).toEqual({ x: 100, y: 25 });
  // The first point is the upper tip of the rhombus, so its border counts as inside.
  expect([[50, 0], [10, 10]].map(([x, y]) => MathUtils.pointInLingxingEx(100, 50, x, y))).toEqual([true, false]);
  // 7 = 2 * 3 + 1, so x is the quotient and y the remainder.
  expect(MathUtils.getPiToXY(7, 3)).toEqual({ x: 2, y: 1 });
  const curve = [{ x: 0, y: 0 }, { x: 50, y: 100 }, { x: 100, y: 0 }];
  expect([0, 0.5, 1].map((t) => MathUtils.bezier(t, curve)))
    .toEqual([{ x: 0, y: 0 }, { x: 50, y: 50 }, { x: 100, y: 0 }]);
});
