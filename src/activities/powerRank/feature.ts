import { PowerRankConf } from './PowerRankModel.ts';

export const activities = { 10016: PowerRankConf };
export const views = { PowerRankView: () => import('./PowerRankView.ts') };
