import { RechargePresentConf } from './RechargePresentModel.ts';

export const activities = { 10036: RechargePresentConf };
export const views = { RechargePresentView: () => import('./RechargePresentView.ts') };
