/*
 * Ties the bag to the rest of the program: what it offers, its views behind dynamic imports that
 * load on first use, and its numbered routes. Route 106 runs openBag, which turns a bag already on
 * screen to the wanted page and otherwise opens one there.
 */
import type { Routes } from '../../core/Feature.ts';
import { BagPage } from '../../core/items/Item.ts';
import { isShown, openView, raise } from '../../core/views.ts';
import type { BagPlace } from './BagView.ts';
import { BagComposeComponent } from './BagComposeComponent.ts';
import { BagViewModel } from './BagViewModel.ts';

export const offers = { bag: () => BagViewModel.getInst(), ComposeReminder: () => BagComposeComponent };
export const views = {
  BagBoxQuickUseView: () => import('./BagBoxQuickUseView.ts'),
  BagBoxUseDetailView: () => import('./BagBoxUseDetailView.ts'),
  BagBoxUseView: () => import('./BagBoxUseView.ts'),
  BagItemComposeView: () => import('./BagItemComposeView.ts'),
  BagView: () => import('./BagView.ts'),
};
export const routes: Routes = {
  106: openBag,
  20026: 'BagBoxQuickUseView',
};

function openBag(place: number | BagPlace = BagPage.Res) {
  // A bare number is a page without a kind, so calling with nothing gives pageId Res and kind
  // undefined.
  const { pageId, kind } = typeof place === 'number' ? { pageId: place } as BagPlace : place;
  // one that a change of scene has taken off the screen starts afresh
  const bag = isShown('BagView') ? raise('BagView') : undefined;
  // The raised bag keeps its state and only changes its selection.
  if (bag) bag.selectView(pageId, kind);
  else void openView('BagView', { pageId, kind });
}
