import type { Routes } from '../core/Feature.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { missing, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class TaskModel extends Unbuilt {}
class MedalModel extends Unbuilt {
  l = 0;
  pv = 0;
  hs: string[] = [];
  baceBuy = 0;

  showSet(_key: string) {
    return Promise.resolve();
  }
}
class FindBackModel extends Unbuilt {}

const medalConfig = {
  warpassInitMap: (_version: number): { id: number; level: number; tipscond?: number; supreward?: string }[] => [],
};
const medalViewModel = { isShowMedalRed: false, jumpToView: tellUnbuilt };
const taskViewModel = { Red: false, checkOpenNewbieTaskBar() {}, jumpToView: tellUnbuilt };

export const stores = {
  task: TaskModel,
  medal: MedalModel,
  findBack: FindBackModel,
};
export const offers = {
  medal: () => medalViewModel,
  medalConfig: () => medalConfig,
  task: () => taskViewModel,
};
export const views = {
  NewbieTaskbarView: missing,
};
export const atOpening = {
  8: () => user.medal,
};
export const routes: Routes = {
  3001: () => services.medal.jumpToView(),
  4201: () => services.task.jumpToView(TaskKind.NEWBIE),
  4202: () => services.task.jumpToView(TaskKind.DAILY),
  4203: () => services.task.jumpToView(TaskKind.GLROY),
};
