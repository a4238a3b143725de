/** Where pages begin below the tabs, and without them. */
const TOP = { below: 212, alone: 92 };

/** The strip of round tabs in a window that events or offers share. A page that is alone needs none, and takes its room. */
export function showStrip({ imgStrip, grpEventsTab, grpContainer }: Skins.ActivitiesViewSkin, tabs: number): void {
  imgStrip.visible = grpEventsTab.visible = tabs > 1;
  grpContainer.top = tabs > 1 ? TOP.below : TOP.alone;
}
