import type { Routes } from '../core/Feature.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { NewbieTaskbarView } from './NewbieTaskbarView.ts';
import { TaskModel } from './TaskModel.ts';
import { TaskViewModel } from './TaskViewModel.ts';

/** What awards call them. */
const Points = { day: 31, glory: 32 } as const;

export const stores = { task: TaskModel };
export const offers = { task: () => TaskViewModel.getInst() };
export const atLogin = () => [user.task];
export const owns = () => [[Points.day, user.task.p ?? 0], [Points.glory, user.task.tc ?? 0]] as const;
export const views = {
  NewbieTaskbarView: () => ({ NewbieTaskbarView }),
  TaskMianView: () => import('./TaskMianView.ts'),
};
export const routes: Routes = {
  4201: () => services.task.jumpToView(TaskKind.NEWBIE),
  4202: () => services.task.jumpToView(TaskKind.DAILY),
  4203: () => services.task.jumpToView(TaskKind.GLROY),
};
