import type { AwardEntry } from '../../core/items/Item.ts';

export const LegionDungeonRankTab = { RANK: 1, AWARD: 2 } as const;

/** Told on `EventMgr`. */
export const LegionDungeonEvent = {
  /** The tower shows a floor; its place among all floors comes along. */
  JUMP_BOSS_POS: 'ON_LEGION_DUNGEON_JUMP_BOSS_POS',
} as const;

/** A boss of the tower. All members fight the same one. */
export interface DungeonBoss {
  /** Floor. */
  id: number;
  /** The first value is the share of its hit points that is left; nothing is missing without any. */
  hpPct?: Record<string, number>;
  /** Who has beaten it. */
  kn?: string;
}

export interface DungeonBody {
  /** 1: can be fought. */
  s?: number;
  /** Free fights left. */
  aan?: number;
  /** Fights bought today. */
  bn?: number;
  /** Inspires bought today. */
  in?: number;
  /** Floors whose award the player has taken. */
  prws?: number[];
  npcs?: Record<number, DungeonBoss>;
  unps?: DungeonBoss;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface BusData {
    [LegionDungeonEvent.JUMP_BOSS_POS]: number;
  }
}
