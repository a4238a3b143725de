import { App } from '../../framework/App.ts';
import type { UIView } from '../views/UIView.ts';
import type { GameInnerTabPrefab, TabEntry } from './GameInnerTabPrefab.ts';

const GAP = 6;
const LOOK = { height: 62, labSize: 24 };

/** A window opens with tabs that fill a width. The wanted one is chosen as soon as the window stands. */
export function openTabs(owner: UIView, strip: GameInnerTabPrefab, tabs: readonly TabEntry[], width: number, wanted = 0): void {
  const tabBtnData = { ...LOOK, width: Math.floor((width - GAP * (tabs.length - 1)) / tabs.length) };
  strip.setGap(GAP);
  strip.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData })));
  App.TimerMgr.doFrame(1, 1, () => strip.onButtonClick(wanted), owner);
}
