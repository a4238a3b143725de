type Red = boolean | undefined | { redFlag?: boolean };

const isRed = (tab: Red) => (typeof tab === 'object' ? tab.redFlag === true : tab === true);

/** Where a window opens: on the usual tab, unless something waits on others only. The red dots stand in the order of the tabs. */
export function waitingTab(reds: readonly Red[], usual = 0): number {
  const first = isRed(reds[usual]) ? usual : reds.findIndex(isRed);
  return first < 0 ? usual : first;
}
