/*
 * Registers activity 10061 and its view, and opens that view on route 7201 if the activity exists;
 * if not, the route shows a toast instead.
 */
import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MysterySupplyConf } from './MysterySupplyModel.ts';

const NOT_NOW = 16;

export const activities = { 10061: MysterySupplyConf };
export const views = { MysterySupplyView: () => import('./MysterySupplyView.ts') };
export const routes: Routes = {
  7201: () => (user.activity.models[10061].isExist ? openView('MysterySupplyView') : ToastUtils.show(NOT_NOW)),
};
