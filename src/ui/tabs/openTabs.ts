import { App } from '../../framework/App.ts';
import type { GameInnerTabPrefab, TabEntry } from './GameInnerTabPrefab.ts';

const GAP = 6;
const HEIGHT = 62;
/** Many tabs leave little room for their names. */
const LABEL = { size: 24, small: 22, fewTabs: 5 } as const;

/** A window or page opens with tabs of equal width that fill a strip. The wanted one is chosen as soon as it stands. */
export function openTabs(owner: object, strip: GameInnerTabPrefab, tabs: readonly TabEntry[], width: number, wanted = 0): void {
  const look = {
    width: Math.floor((width - GAP * (tabs.length - 1)) / tabs.length), height: HEIGHT,
    labSize: tabs.length > LABEL.fewTabs ? LABEL.small : LABEL.size,
  };
  strip.setGap(GAP);
  strip.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { ...tab.tabBtnData, ...look } })));
  App.TimerMgr.doFrame(1, 1, () => strip.onButtonClick(wanted), owner);
}
