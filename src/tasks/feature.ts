import { OnlineGiftModel } from '../activities/onlineGift/OnlineGiftModel.ts';
import type { Routes } from '../core/Feature.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { missing, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class TaskModel extends Unbuilt {
  readonly onlineModel = new OnlineGiftModel();

  override async loadData() {
    this.onlineModel.loadData(await socket.fetch(3771));
  }
}
const taskViewModel = { Red: false, checkOpenNewbieTaskBar() {}, jumpToView: tellUnbuilt };

export const stores = {
  task: TaskModel,
};
export const offers = {
  task: () => taskViewModel,
};
export const views = {
  NewbieTaskbarView: missing,
};
export const routes: Routes = {
  4201: () => services.task.jumpToView(TaskKind.NEWBIE),
  4202: () => services.task.jumpToView(TaskKind.DAILY),
  4203: () => services.task.jumpToView(TaskKind.GLROY),
};
