/*
 * Ties activity 10015 to `WeekGiftConf` and imports the view's code on demand.
 */
import { WeekGiftConf } from './WeekGiftModel.ts';

export const activities = { 10015: WeekGiftConf };
export const views = { WeekGiftView: () => import('./WeekGiftView.ts') };
