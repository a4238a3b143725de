/*
 * Declares what the handbook adds to the program: its store, service, login step, table reader and
 * views. Services, tables and views are given as functions, so nothing is created, read or
 * imported until one is called.
 */
import { user } from '../../core/user.ts';
import { IllustrateConfig } from './IllustrateConfig.ts';
import { IllustrateModel } from './IllustrateModel.ts';
import { IllustrateViewModel } from './IllustrateViewModel.ts';

export const stores = { illustrate: IllustrateModel };
export const offers = { illustrate: () => IllustrateViewModel.getInst() };
export const atLogin = () => [user.illustrate];
export const readTables = { handbook: () => IllustrateConfig.load() };
/**
 * Each key must match the name passed to openView or loadView. Names that share a module load it
 * once, since import() caches it.
 */
export const views = {
  IllustrateMainView: () => import('./IllustrateMainView.ts'),
  IllustrateHeroView: () => import('./IllustrateHeroView.ts'),
  IllustrateCombineView: () => import('./IllustrateCombineView.ts'),
  IllustrateActivePopView: () => import('./gradePopUps.ts'),
  IllustrateGradePopView: () => import('./gradePopUps.ts'),
  IllustrateActiveShowView: () => import('./celebrations.ts'),
  IllustrateActiveAttrPopView: () => import('./celebrations.ts'),
  IllustrateCombineResultPopView: () => import('./celebrations.ts'),
  IllustrateAttrPopView: () => import('./attributePopUps.ts'),
  IllustrateCombineAttrPopView: () => import('./attributePopUps.ts'),
};
