import { RewardState } from '../core/kinds/RewardState.ts';

/** A task as the server tells it: tasks of the season pass too. */
export interface TaskRecord {
  id: number;
  /** Progress. */
  p: number | string;
  /** 1: the target is reached. */
  f: number;
  /** 1: the reward was taken. */
  r: number;
}

export type TaskRecords = Record<string, TaskRecord>;

export function stateOf(task: TaskRecord | undefined): number {
  if (task?.f !== 1) return RewardState.NOTATTAIN;
  return task.r === 1 ? RewardState.HASGET : RewardState.NOTGET;
}

export const isClaimable = (task: TaskRecord): boolean => stateOf(task) === RewardState.NOTGET;
