/*
 * Checks which texts float over units, what they say, where they stand and when they go. Each test
 * sends hits or words to the shared processor, which puts its views into a fresh layer through a
 * small fake context, and then looks at the layer's children. Time moves only through advance, so
 * texts can be examined in the middle of their motion.
 */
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
import { CutinBand } from '../skills/CutinBand.ts';
import { SpeakPop } from '../units/SpeakPop.ts';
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
  // The arrow functions read layer and isHidden at the time of the call, so a test can still hide
  // the battle after this setup.
  texts.context = { getFlutterLayer: () => layer, isBackground: () => isHidden } as unknown as SkillContext;
});

const shown = () => layer.children as Group[];
const numberOf = (view: Group) => (view.getChildAt(view.numChildren - 1) as FontLabel).text;

test('over a unit are the newest number and the newest words, two in all; they go when they have been read', async () => {
  // An unraised text has an anchorOffsetY of 60; what exceeds it is how far the text has been
  // lifted.
  const lifts = () => shown().map(({ anchorOffsetY }) => anchorOffsetY - 60);
  texts.damage(role, 7);
  texts.damage(role, 8);
  expect(shown().map(numberOf)).toEqual(['-8']);
  texts.buff(role, 'zd_fonts_gd_png', FlutterKind.WORD_DOWN);
  expect(lifts()).toEqual([0, 0]);
  texts.buff(role, 'zd_fonts_ranshao_png', FlutterKind.WORD_UP);
  await advance(100);
  // Three texts have been sent since the -8 appeared alone, counting it, but two remain: one
  // raised by 30 to make room, the other in place.
  expect(lifts()).toEqual([30, 0]);
  await advance(1200);
  expect(shown()).toEqual([]);
});

test('a word is said once at a time, unless it brings a number', () => {
  for (let i = 0; i < 2; i++) texts.buff(role, 'zd_fonts_bj_png', FlutterKind.WORD);
  expect(shown().length).toBe(1);
  // The same word is still showing, and the number alone makes this one count as new.
  texts.buff(role, 'zd_fonts_bj_png', FlutterKind.WORD, { record: { d: 5 }, font: 'num_style_red_fnt' });
  expect(shown().length).toBe(2);
});

// A hit d comes before r and is shown as a loss; r counts when d is 0, as a gain without its
// fraction. What comes as ca keeps its own sign.
test.each([[{ d: 12, r: 3 }, '-12'], [{ d: 0, r: 3.4 }, '+3'], [{ ca: 5 }, '+5'], [{ ca: -5 }, '-5']])('%o is %s', (record, text) => {
  texts.buff(role, '', FlutterKind.WORD, { record, font: 'num_style_red_fnt' });
  expect(numberOf(shown()[0])).toBe(text);
});

test('texts of units at the edge can be read, also while they are large', async () => {
  layer.width = 400;
  const label = Object.assign(new Container(), { width: 120 });
  const spy = vi.spyOn(ComponentPool, 'getBmpLabel').mockReturnValueOnce(label as unknown as FontLabel);
  // Centred on 380, a label 120 wide would reach to 440, beyond the layer's 400.
  texts.damage({ ...role, getCenterCoord: () => ({ x: 380, y: 500 }) }, 7);
  spy.mockRestore();
  const [view] = shown();
  const ends: number[] = [];
  for (let i = 0; i < 10; i++) {
    // x is the middle of the text, so half the scaled width gives its right end. Every one of the
    // ten frames counts, as the text is larger at first than when it rests.
    ends.push(view.x + (label.width / 2) * view.scaleX);
    await advance(16);
  }
  expect(Math.max(...ends)).toBeLessThan(400);
  // 400 - 60 - 32 = 308: at its resting size the text ends at 368.
  expect(view.x).toBe(400 - label.width / 2 - 32);
});

test('what is new is read: a text fades when a newer one, a line or a cut-in meets it', async () => {
  const label = () => Object.assign(new Container(), { width: 100, height: 40 }) as unknown as FontLabel;
  const labels = vi.spyOn(ComponentPool, 'getBmpLabel').mockImplementation(label);
  const spoken = vi.spyOn(SpeakPop, 'covers').mockReturnValue(false);
  layer.width = 720;
  // Each hit has a figure of its own; on a single unit the newer number would simply replace the
  // older.
  const hit = (x: number, y: number) => texts.damage({ ...role, getCenterCoord: () => ({ x, y }) }, 7);
  const places = () => shown().map(({ x }) => x);
  hit(200, 500);
  hit(310, 500);
  await advance(50);
  const [one, other] = shown();
  // The middles are 110 apart and the labels 100 wide, so there is room at normal size; this
  // checks that they do not overlap while still growing or shrinking either.
  expect(one.x + 50 * one.scaleX).toBeLessThanOrEqual(other.x - 50 * other.scaleX);
  await advance(50);
  expect(places()).toEqual([200, 310]);
  // At normal size this text begins at 350, while the one at 310 reaches to 360: the older one has
  // to go, and the one at 200 is not touched.
  hit(400, 500);
  await advance(100);
  expect(places()).toEqual([200, 400]);
  // Now a spoken line covers whatever begins left of 250. That takes the text at 200 and the new
  // one at 210, whose left ends are near 150 and 160, but not the one at 400.
  spoken.mockImplementation((left) => left < 250);
  hit(210, 500);
  await advance(100);
  expect(places()).toEqual([400]);
  // The band is as wide as the layer, so the last text cannot escape it sideways.
  const band = stage.addChild(Object.assign(new CutinBand(true, 720), { y: 300 }));
  await advance(100);
  expect(places()).toEqual([]);
  band.removeSelf();
  labels.mockRestore();
  spoken.mockRestore();
});

test('nothing floats for a battle that nobody sees', () => {
  isHidden = true;
  texts.crit(role, 5);
  expect(shown()).toEqual([]);
});

test('what happens in a hidden tab is not read afterwards', () => {
  setPaused(true);
  // Sent while the loop is paused, the text is dropped rather than kept for later: nothing appears
  // after the pause ends.
  texts.damage(role, 7);
  setPaused(false);
  expect(shown()).toEqual([]);
});
