/*
 * Drives a strip of tabs on the stage: fill it, select by call or tap, wait a tick, then look. One
 * helper tells which buttons wear the selected picture, another which views the view manager holds
 * open, so drawing and opening are checked apart. The rest covers refused tabs, entries that
 * redirect the selection, and updates by id.
 */
import { beforeEach, expect, test } from 'vitest';
import { stage } from '../../engine/display/Stage.ts';
import { tap, tick } from '../../engine/testing.ts';
import { theme } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { startKit } from '../testing.ts';
import { Layer } from '../views/Layer.ts';
import { UIView } from '../views/UIView.ts';
import { GameInnerTabPrefab, type TabEntry } from './GameInnerTabPrefab.ts';
import { TabButton } from './TabButton.ts';

@UIDef('skins.TestSkin', Layer.UI_Main) class First extends UIView {}
@UIDef('skins.TestSkin', Layer.UI_Main) class Second extends UIView {}
@UIDef('skins.TestSkin', Layer.UI_Main) class Third extends UIView {}
const VIEWS = [First, Second, Third];
const SELECTED = 'zr_btn_yqxz_png';

function makeStrip(entries: TabEntry[] = VIEWS.map((view, i) => ({ name: `tab ${i}`, id: i + 1, view }))) {
  // Without a gap, three tabs of the default 104 make 312, more than the strip's 250, so there is
  // something to scroll.
  const strip = stage.addChild(Object.assign(new GameInnerTabPrefab(0), { width: 250, height: 60 }));
  strip.setBtnHashData(entries);
  return strip;
}

function buttons({ grpBtn }: GameInnerTabPrefab) {
  return grpBtn.children as TabButton[];
}

const drawn = (strip: GameInnerTabPrefab) => buttons(strip).map(({ icon }) => icon === SELECTED);
const open = () => VIEWS.map((view) => App.ViewMgr.isOpen(view));

async function tapTab(strip: GameInnerTabPrefab, index: number) {
  tap(buttons(strip)[index]);
  await tick();
}

beforeEach(async () => {
  await startKit();
  theme.add('<Skin width="100" height="100"/>', 'TestSkin.xml');
});

test('a tap closes the view of the old tab and opens that of the new one', async () => {
  const strip = makeStrip();
  // Index 0 counts as current from the start, though no button is drawn as selected, so selecting
  // it first closes nothing.
  expect([drawn(strip), strip.currentId]).toEqual([[false, false, false], 1]);
  strip.onButtonClick(0);
  await tick();
  expect([drawn(strip), open()]).toEqual([[true, false, false], [true, false, false]]);
  // The second tap hits the current tab: nothing closes, and a view that is open isn't opened
  // again.
  for (const _ of [1, 2]) {
    await tapTab(strip, 1);
    expect([drawn(strip), open(), strip.currentId]).toEqual([[false, true, false], [false, true, false], 2]);
  }
  strip.dispose();
  expect([open(), strip.grpBtn.numChildren]).toEqual([[false, false, false], 0]);
});

test('a refused tab leaves the present one, and opens its view again', async () => {
  const strip = makeStrip();
  strip.onButtonClick(0);
  await tick();
  App.ViewMgr.close(First);
  // With index 1 refused, the choice falls back to index 0, whose closed view then opens.
  strip.checkSuccess = (index) => index !== 1;
  await tapTab(strip, 1);
  expect([drawn(strip), open()]).toEqual([[true, false, false], [true, false, false]]);
});

test('an entry may say which tab is drawn', async () => {
  // The tap selects index 1, but the answer 2 is what counts as current afterwards.
  const strip = makeStrip([{ name: 'a', id: 1 }, { name: 'b', id: 2, onButtonClick: () => 2 }, { name: 'c', id: 3 }]);
  await tapTab(strip, 1);
  expect([drawn(strip), strip.currentIndex]).toEqual([[false, false, true], 2]);
});

test('dots, locks and hidden tabs go by id', async () => {
  const strip = makeStrip();
  strip.showReddotTab([3]);
  expect(buttons(strip).map(({ imgRed }) => imgRed!.visible)).toEqual([false, false, true]);
  strip.updateReddotTab(1, true);
  // Without ids the call changes nothing, so both dots stay.
  strip.showReddotTab();
  expect(buttons(strip).map(({ imgRed }) => imgRed!.visible)).toEqual([true, false, true]);
  strip.updateTabState(2, { isRed: false, isLock: true, isShow: false });
  await tick();
  const [first, second, third] = buttons(strip);
  expect([second.isLock, second.imgSelect!.visible, second.visible]).toEqual([true, true, false]);
  expect(third.x).toBe(first.width);
  strip.updateTabName(['甲', '乙', '丙']);
  expect(third.labelDisplay!.text).toBe('丙');
  // A missing isLock counts as false, so this unlocks the tab, too.
  strip.updateTabState(2, { isShow: true });
  strip.scrollRight();
  // The row is 312 and 8 of padding, its viewport 250 and 8: 320 - 258 = 62.
  expect(strip.grpBtn.scrollH).toBe(3 * 104 - 250);
});

test('a skin without a dot shows none', () => {
  const button = new TabButton({ isSkin: 'skins.TestSkin', isLock: true });
  // The call returns before it notes the dot, while a lock is noted even without a picture for it.
  button.updateReddot(true);
  expect([button.data.isRed, button.isLock]).toEqual([undefined, true]);
});
