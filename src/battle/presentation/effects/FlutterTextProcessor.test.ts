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
import { FlutterKind, FlutterTextProcessor } from './FlutterTextProcessor.ts';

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

test.each([
  ['beside its neighbour', 90, 0, { x: 124, y: 0 }],
  ['above it, where that is nearer', 10, 0, { x: 10, y: -40 }],
  ['aside from the word that it would rise through', 100, 110, { x: 124, y: 110 }],
  ['at its own place, when nothing is there', 130, 0, { x: 130, y: 0 }],
])('a number shows %s', (_, x, y, place) => {
  layer.width = 1000;
  const label = () => Object.assign(new Container(), { width: 120, height: 50 }) as unknown as FontLabel;
  const spy = vi.spyOn(ComponentPool, 'getBmpLabel').mockImplementation(label);
  const at = (dx: number, dy: number) => ({ ...role, getCenterCoord: () => ({ x: 400 + dx, y: 500 + dy }) });
  if (y) texts.buff(at(0, 0), '', FlutterKind.WORD, { record: { d: 5 }, font: 'num_style_red_fnt' });
  else texts.damage(at(0, 0), 7);
  texts.damage(at(x, y), 8);
  spy.mockRestore();
  expect({ x: shown()[1].x - 400, y: shown()[1].y - 360 }).toEqual(place);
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
