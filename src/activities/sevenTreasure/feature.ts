import { SevenTreasureConf } from './SevenTreasureModel.ts';

export const activities = { 10014: SevenTreasureConf };
export const views = { SevenTreausreView: () => import('./SevenTreausreView.ts') };
