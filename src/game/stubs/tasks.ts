/*
 * Answers for tasks and medals with zero progress and no red dots, and calls tellUnbuilt when
 * their windows are asked for.
 */
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class TaskModel extends Unbuilt {}
export class MedalModel extends Unbuilt {
  l = 0;
  pv = 0;
  hs: string[] = [];
  baceBuy = 0;

  /**
   * Resolves at once for any key, so a caller that awaits it goes on without a server reply.
   */
  showSet(_key: string) {
    return Promise.resolve();
  }
}
export class FindBackModel extends Unbuilt {}

export const medalConfig = {
  warpassInitMap: (_version: number): { id: number; level: number; tipscond?: number; supreward?: string }[] => [],
};
export const medalViewModel = { isShowMedalRed: false, jumpToView: tellUnbuilt };
export const taskViewModel = { Red: false, checkOpenNewbieTaskBar() {}, jumpToView: tellUnbuilt };
