import { user } from '../../core/user.ts';
import { LegionDungeonConfig } from './LegionDungeonConfig.ts';
import { LegionDungeonModel } from './LegionDungeonModel.ts';
import { LegionDungeonViewModel } from './LegionDungeonViewModel.ts';

export const stores = {
  legionDungeon: LegionDungeonModel,
};
export const offers = {
  legionDungeon: () => LegionDungeonViewModel.getInst(),
};
export const views = {
  LegionDungeonInspirePopView: () => import('./LegionDungeonInspirePopView.ts'),
  LegionDungeonMainView: () => import('./LegionDungeonMainView.ts'),
  LegionDungeonPassAwardPopView: () => import('./LegionDungeonPassAwardPopView.ts'),
  LegionDungeonRankMainPopView: () => import('./LegionDungeonRankMainPopView.ts'),
};
export const readTables = {
  legionDungeon: () => LegionDungeonConfig.init(),
};
export const atOpening = {
  20: () => user.legionDungeon,
};
