import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';

/** Of a box, a day, a step of a ladder. `isOurs` is off while something must be bought first. */
export function claimState(isReached: boolean, isTaken: boolean, isOurs = true): number {
  if (isTaken) return RewardState.HASGET;
  if (!isReached) return RewardState.NOTATTAIN;
  return isOurs ? RewardState.NOTGET : RewardState.NOTOURS;
}

/** Of a task as most records have it: finished, received, and how far it is. */
export interface TaskState {
  /** 1: finished. */
  f?: number;
  /** 1: its award was claimed. */
  r?: number;
  /** How far it is. */
  p?: number | string;
}

/** For `customUpdate`: takes over what has changed of some tasks. */
export function mergeTasks(tasks: Record<string, TaskState>, changed: Readonly<Record<string, TaskState>> = {}): void {
  for (const [id, state] of Object.entries(changed)) tasks[id] = { ...tasks[id], ...state };
}

/** Awards that grow with the campaign: those of the highest level at or below the player's. Nothing below the lowest. */
export function awardsAt(byLevel: Readonly<Record<string, AwardEntry[]>>, passLevel = user.levels.passLevel): AwardEntry[] {
  const reached = Object.keys(byLevel).map(Number).filter((level) => level <= passLevel);
  return byLevel[Math.max(...reached)] ?? [];
}
