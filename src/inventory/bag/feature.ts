import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import type { Routes } from '../../core/Feature.ts';
import { BagPage } from '../../core/items/Item.ts';
import { openView, viewOf } from '../../core/views.ts';
import type { ItemCount, ItemRow } from '../../core/items/Item.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

/** The bag's window. Until it is there, no dot leads to it. */
const bagViewModel = {
  closeVideo: true,
  isShowHcMini: false,
  composeObserver: 0,
  composeNotify() {},
  heroComposeList: [] as object[],
  videoLessNum: 0,
  canHeroCompose: false,
  canHeroArmsCompose: false,
  resTabRed: false,
  itemTabRed: false,
  fraTabRed: false,
  equipTabRed: false,
  updateHeroCompose(_counts: readonly ItemCount[]) {},
  updateHeroComposeList() {},
  loadHeroCompose() {},
  parseCompose: (_fragment: ItemRow, _count: string) => ({ max: 0 }),
};

function openBag(pageId: number = BagPage.Res) {
  const bag = viewOf('BagView') as (BaseUiView & { selectView(page: number): void }) | undefined;
  // a change of scene may have taken it off the screen
  if (bag?.parent) bag.selectView(pageId);
  else void openView('BagView', { pageId });
}

export const offers = {
  bag: () => bagViewModel,
};
export const views = {
  BagBoxQuickUseView: notBuilt,
  BagView: notBuilt,
};
export const routes: Routes = {
  106: openBag,
  20026: 'BagBoxQuickUseView',
};
