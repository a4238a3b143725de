import { App } from '../../framework/App.ts';
import type { GameInnerTabPrefab, TabEntry } from './GameInnerTabPrefab.ts';

const GAP = 6;
const HEIGHT = 62;
/** Over the corner, as red dots: names leave no room beside them. */
const LOCK = { right: 13, middle: -21 } as const;
/** Many tabs leave little room for their names. */
const LABEL = { size: 24, small: 22, fewTabs: 5 } as const;

/** A window or page opens with tabs of equal width that fill a strip. The wanted one is chosen as soon as it stands. */
export function openTabs(owner: object, strip: GameInnerTabPrefab, tabs: readonly TabEntry[], width: number, wanted = 0): void {
  const each = Math.floor((width - GAP * (tabs.length - 1)) / tabs.length);
  const look = {
    width: each, height: HEIGHT, selectHorCen: each / 2 - LOCK.right, selectVerCen: LOCK.middle,
    labSize: tabs.length > LABEL.fewTabs ? LABEL.small : LABEL.size,
  };
  strip.setGap(GAP);
  strip.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { ...tab.tabBtnData, ...look } })));
  App.TimerMgr.doFrame(1, 1, () => strip.onButtonClick(wanted), owner);
}
