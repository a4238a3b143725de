/*
 * Checks the countdown, tab pages, milestones, chat line and page frame by what they show and call
 * once they stand on the stage. Time, taps and layout are driven by hand, so the results don't
 * hang on real clocks. The page used for tabs writes its openings and closings into one shared
 * list, which is emptied before each test.
 */
import { observable } from 'mobx';
import { beforeEach, expect, test, vi } from 'vitest';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Group } from '../../engine/components/Group.ts';
import { stage } from '../../engine/display/Stage.ts';
import { FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { theme } from '../../engine/skins/theme.ts';
import { advance, spend, tap, tick } from '../../engine/testing.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GameInnerTabPrefab } from '../tabs/GameInnerTabPrefab.ts';
import type { TabButton } from '../tabs/TabButton.ts';
import { TabPages } from '../tabs/TabPages.ts';
import { startKit } from '../testing.ts';
import { Fragment } from '../views/Fragment.ts';
import { FragmentTransaction } from '../views/FragmentTransaction.ts';
import { ChatStrip } from './ChatStrip.ts';
import { Countdown } from './Countdown.ts';
import { MilestoneBar } from './MilestoneBar.ts';
import { ScreenFrame } from './ScreenFrame.ts';

let calls: string[] = [];

/**
 * Stands in for a real page and only records what is called on it, in order. The id in each entry
 * tells which tab it belongs to.
 */
@UIDef('skins.TestSkin')
class Page extends Fragment {
  override open(argument?: unknown) {
    // Without an argument the trim takes off the trailing space, so the entry reads "open 2".
    calls.push(`open ${this.id} ${argument ?? ''}`.trim());
  }
  override close() {
    calls.push(`close ${this.id}`);
  }
}

beforeEach(async () => {
  await startKit();
  // The skin fills its container, so the size of an opened page shows whether it was laid out in
  // the field.
  theme.add('<Skin width="100%" height="100%"/>', 'TestSkin.xml');
  calls = [];
});

test('a countdown that begins within a frame shows each second, and ends in time', async () => {
  const countdown = stage.addChild(new Countdown());
  const done = vi.fn();
  spend(5);
  countdown.start(3000, done);
  const seen = [countdown.text];
  for (let second = 0; second < 3; second++) {
    // Waits of 1020, 1010 and 1000 ms add up to 1020, 2030 and 3030, so each reading falls just
    // past a whole second and the last one past the end.
    await advance(1020 - second * 10);
    seen.push(countdown.text);
  }
  expect(seen).toEqual(['00:00:03', '00:00:02', '00:00:01', '00:00:00']);
  expect(done).toHaveBeenCalledOnce();
});

test('a window opens the wanted page alone, or the first that is open, whatever waits elsewhere', async () => {
  const strip = stage.addChild(Object.assign(new GameInnerTabPrefab(), { width: 688, height: 70 }));
  const field = stage.addChild(Object.assign(new Group(), { y: 70, width: 688, height: 500 }));
  const transaction = new FragmentTransaction({ getContainer: () => field });
  // Page 1 is locked by its condition, page 2 is free, and page 3 has a red mark.
  const pages = new TabPages(strip, transaction, [1, 2, 3].map((id) => ({
    id, name: `${id}`, page: Page, condition: () => (id === 1 ? '40' : undefined), isRed: () => id === 3,
  })));
  pages.open(3, 'x');
  await tick();
  expect([calls, field.children[0].width, field.children[0].height]).toEqual([['open 3 x'], 688, 500]);
  // The first tab is the locked one: tapping it must neither open its page nor close page 3.
  tap(strip.grpBtn.children[0]);
  expect(calls).toEqual(['open 3 x']);
  pages.close();
  // Asks for the locked page, so the first open one, 2, comes instead. The red mark on 3 must not
  // draw the choice there.
  pages.open(1);
  expect(calls).toEqual(['open 3 x', 'close 3', 'open 2']);
});

test('what opens while the player looks loses its lock', () => {
  const strip = stage.addChild(Object.assign(new GameInnerTabPrefab(), { width: 688, height: 70 }));
  const condition = observable.box<string | undefined>('40');
  const pages = new TabPages(strip, new FragmentTransaction({ getContainer: () => new Group() }), [1, 2].map((id) => ({
    id, name: `${id}`, page: Page, condition: () => (id === 2 ? condition.get() : undefined),
  })));
  pages.open(1);
  const tab = strip.grpBtn.children[1] as TabButton;
  expect([tab.label, tab.isLock]).toEqual(['2\n40', true]);
  // Nothing is called on the pages between this change and the check, so the tab has to notice it
  // by itself.
  condition.set(undefined);
  expect([tab.label, tab.isLock]).toEqual(['2', false]);
  pages.close();
});

// Two milestones share 300 evenly, so 30 lies at 150 and 100 at 300. A value of 65 is halfway
// between them: 150 + 35 / 70 * 150 = 225. Beyond the last milestone the bar stays full, as 500
// shows.
test.each([[0, 0], [15, 75], [30, 150], [65, 225], [500, 300]])('milestones lie at even steps: %i fills %i of 300', (value, filled) => {
  const bar = stage.addChild(new MilestoneBar());
  bar.bar.width = 300;
  bar.showSteps(value, [30, 100].map((at) => ({ at, state: RewardState.NOTATTAIN })), () => {});
  expect(bar.bar.value).toBe(filled);
});

test('a milestone that has not changed stays as it is, and takes its tap at once', async () => {
  const bar = stage.addChild(new MilestoneBar());
  const tapped: string[] = [];
  const show = (states: number[], name: string) => bar.showSteps(40, states.map((state, i) => ({ at: 30 * (i + 1), state })), (_step, index) => tapped.push(`${name}${index}`));
  const { NOTATTAIN, NOTGET, HASGET } = RewardState;
  show([NOTGET, NOTATTAIN, NOTATTAIN], 'a');
  const cells = [...bar.grpSteps.children];
  show([NOTGET, NOTGET], 'b');
  // The first cell keeps its state and must be the same object; the second went from NOTATTAIN to
  // NOTGET and is a new one. Two entries also prove that the third cell is gone.
  expect(bar.grpSteps.children.map((cell, i) => cell === cells[i])).toEqual([true, false]);
  // Now the second cell is the unchanged one. Its tap must still reach the newest callback, which
  // is why "c1" is expected and not "b1".
  show([HASGET, NOTGET], 'c');
  for (const cell of bar.grpSteps.children) cell.dispatch(new FingerEvent(TOUCH_TAP));
  await advance(100);
  expect(tapped).toEqual(['c0', 'c1']);
});

test('a long line of chat stays on one line', () => {
  const strip = stage.addChild(new ChatStrip());
  strip.showLine('世界', '北境孤狼', '今晚八点公会战\n'.repeat(20));
  // The line break in the message has become a space, and the cut end carries an ellipsis.
  expect(strip.labText.text).toMatch(/^今晚八点公会战 .*…$/);
  expect(strip.labText.width).toBeLessThan(500);
});

test('on wide screens the way out of every page stands where a phone has it, in the middle', () => {
  for (const width of [720, 1024]) {
    const frame = stage.addChild(Object.assign(new ScreenFrame(), { isBare: true, width, height: 1280 }));
    stage.layoutNow();
    // Taking off half the extra width, 152 at 1024, turns stage positions into those of a phone,
    // so both widths must give the same 20 and 640.
    const [title, cross] = [frame.labTitle, frame.btnBack].map((part) => part.toStage(0, 0).x - (width - 720) / 2);
    expect([title, cross]).toEqual([20, 640]);
  }
});
