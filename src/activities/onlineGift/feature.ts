/*
 * Registers the gifts' view model as an offer, and their view.
 */
import { OnlineGiftViewModel } from './OnlineGiftViewModel.ts';

export const offers = { onlineGift: () => OnlineGiftViewModel.getInst() };
export const views = { OnlineGiftView: () => import('./OnlineGiftView.ts') };
