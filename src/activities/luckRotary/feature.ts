import { LuckRotaryConf } from './LuckRotaryModel.ts';

export const activities = { 10007: LuckRotaryConf };
export const views = { LuckRotaryView: () => import('./LuckRotaryView.ts') };
