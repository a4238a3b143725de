import { beforeEach, expect, test, vi } from 'vitest';
import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import { Container } from '../../../engine/display/Container.ts';
import type { FontLabel } from '../../../engine/text/FontLabel.ts';
import { Group } from '../../../engine/components/Group.ts';
import { setPaused } from '../../../engine/loop.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { advance } from '../../../engine/testing.ts';
import { startFramework } from '../../../framework/testing.ts';
import type { SkillContext } from '../../simulation/BattleDrawing.ts';
import type { Figure } from '../Figure.ts';
import { FlutterKind } from './flutterMotions.ts';
import { FlutterTextProcessor } from './FlutterTextProcessor.ts';

const role: Figure = {
  side: 1, zIndex: 1, display: new Container(), getScale: () => 1, getCenterCoord: () => ({ x: 100, y: 500 }),
};
let layer: Group;
let texts: FlutterTextProcessor;
let isHidden: boolean;

beforeEach(() => {
  startFramework();
  isHidden = false;
  layer = stage.addChild(new Group());
  stage.addChild(role.display);
  texts = FlutterTextProcessor.getInst();
  texts.context = { getFlutterLayer: () => layer, isBackground: () => isHidden } as unknown as SkillContext;
});

const shown = () => layer.children as Group[];
const numberOf = (view: Group) => (view.getChildAt(view.numChildren - 1) as FontLabel).text;

test('numbers stack upwards, and so do words; they go when they have been read', async () => {
  const lifts = () => shown().map(({ anchorOffsetY }) => anchorOffsetY - 60);
  texts.damage(role, 7);
  texts.damage(role, 8);
  texts.crit(role, 9);
  texts.buff(role, 'zd_fonts_ranshao_png', FlutterKind.WORD_UP);
  texts.buff(role, 'zd_fonts_gd_png', FlutterKind.WORD_DOWN);
  expect(lifts()).toEqual([60, 30, 0, 30, 0]);
  await advance(1200);
  expect(shown()).toEqual([]);
});

test('a word is said once at a time, unless it brings a number', () => {
  for (let i = 0; i < 2; i++) texts.buff(role, 'zd_fonts_bj_png', FlutterKind.WORD);
  expect(shown().length).toBe(1);
  texts.buff(role, 'zd_fonts_bj_png', FlutterKind.WORD, { record: { d: 5 }, font: 'num_style_red_fnt' });
  expect(shown().length).toBe(2);
});

test.each([[{ d: 12, r: 3 }, '-12'], [{ d: 0, r: 3.4 }, '+3'], [{ ca: 5 }, '+5'], [{ ca: -5 }, '-5']])('%o is %s', (record, text) => {
  texts.buff(role, '', FlutterKind.WORD, { record, font: 'num_style_red_fnt' });
  expect(numberOf(shown()[0])).toBe(text);
});

test('texts of units at the edge can be read, also while they are large', async () => {
  layer.width = 300;
  const label = Object.assign(new Container(), { width: 120 });
  const spy = vi.spyOn(ComponentPool, 'getBmpLabel').mockReturnValueOnce(label as unknown as FontLabel);
  texts.damage({ ...role, getCenterCoord: () => ({ x: 280, y: 500 }) }, 7);
  spy.mockRestore();
  const [view] = shown();
  const ends: number[] = [];
  for (let i = 0; i < 10; i++) {
    ends.push(view.x + (label.width / 2) * view.scaleX);
    await advance(16);
  }
  expect(Math.max(...ends)).toBeLessThan(300);
  expect(view.x).toBe(300 - label.width / 2 - 6);
});

/** What can be read just now: left, right, top and bottom. */
const readable = () => shown().filter(({ alpha }) => alpha > 0.5).map(({ x, y, scaleX, anchorOffsetY }) => {
  const middle = y - (anchorOffsetY - 60) * scaleX;
  return [x - 50 * scaleX, x + 50 * scaleX, middle - 15 * scaleX, middle + 15 * scaleX];
});
const isOver = ([left, right, top, bottom]: number[], other: number[]) =>
  left < other[1] && other[0] < right && top < other[3] && other[2] < bottom;

test.each([
  ['six neighbours are hit at once', 6, 1, 6],
  ['two are hit again and again', 2, 8, 5],
])('when %s, no number covers another, and few are left out', async (_, count, hits, least) => {
  layer.width = 720;
  const label = () => Object.assign(new Container(), { width: 100, height: 40 }) as unknown as FontLabel;
  const spy = vi.spyOn(ComponentPool, 'getBmpLabel').mockImplementation(label);
  const seen = new Set<unknown>();
  const neighbours = Array.from({ length: count }, (__, i) => (
    { ...role, getCenterCoord: () => ({ x: 440 + (i % 2) * 134, y: 600 + Math.floor(i / 2) * 90 }) }));
  for (let ms = 0; ms < 2000; ms += 20) {
    if (ms % 100 === 0 && ms < hits * 100) for (const one of neighbours) texts.damage(one, 7);
    await advance(20);
    for (const view of shown()) seen.add(view.getChildAt(0));
    const places = readable();
    expect(places.filter((place, i) => places.some((other, j) => i < j && isOver(place, other)))).toEqual([]);
  }
  spy.mockRestore();
  expect(seen.size).toBeGreaterThanOrEqual(least);
  expect(shown()).toEqual([]);
});

test('nothing floats for a battle that nobody sees', () => {
  isHidden = true;
  texts.crit(role, 5);
  expect(shown()).toEqual([]);
});

test('what happens in a hidden tab is not read afterwards', () => {
  setPaused(true);
  texts.damage(role, 7);
  setPaused(false);
  expect(shown()).toEqual([]);
});
