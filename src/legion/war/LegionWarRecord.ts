import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';

/** Defenders by their level: rows of "legwar_enemy". */
export type Defenders = Record<number, number>;

export interface LegionWarStateRecord {
  /** A `LegionWarState`. */
  st?: number;
  /** Seconds that are left of it. */
  cd?: number;
  /** 1: the war wants to be looked at. */
  red?: number;
  /** Day on which the legion fights, from 1 to 7. */
  wd?: number;
  /** Hour at which it begins. */
  ah?: number;
}

/** The building that is fought for. */
export interface LegionWarBuildRecord {
  /** Row of "legwar_build". */
  bid: number;
  /** Hit points that are left. */
  hp: number;
  /** Who still stands there. */
  dcn: Defenders;
  /** Who stood there in all. */
  dtn: Defenders;
}

/** A member on the map. */
export interface LegionWarPlayerRecord {
  /** The player. */
  id: number;
  /** Name. */
  n: string;
  /** What they wear, by `AppearanceKind`. */
  ap?: Record<number, number>;
  /** Place on the map, in its pixels. */
  x: number;
  /** Place on the map, in its pixels. */
  y: number;
}

export type LegionWarEnemyRecord = Pick<LegionWarPlayerRecord, 'n' | 'ap'>;

export interface LegionWarEventRecord {
  /** A `LegionWarEventKind`; 0 is none. */
  eid?: number;
  /** Seconds left; -1 doesn't count. */
  cd?: number;
  /** Hit points that are left of the supplies. */
  hp?: number;
  /** Who still guards the treasure house. */
  dcn?: Defenders;
  /** Who guarded it in all. */
  dtn?: Defenders;
  /** 1: who hid has been found. */
  ac?: number;
  /** Place on the map, in its pixels. */
  x?: number;
  /** Place on the map, in its pixels. */
  y?: number;
}

export interface LegionWarSceneRecord {
  /** What is fought for now. */
  b?: LegionWarBuildRecord;
  /** Members on the map, by player. */
  ms?: Record<number, LegionWarPlayerRecord>;
  /** Defenders at the building, by their own id. */
  es?: Record<number, LegionWarEnemyRecord>;
  /** What happens besides. */
  ev?: LegionWarEventRecord;
}

/** A legion on which war can be declared. */
export interface LegionWarLegionRecord {
  /** The legion. */
  lid: number;
  /** Name. */
  n: string;
  /** Its server, before the name. */
  sa: string;
  /** Power. */
  sc: number | string;
  /** What beating it adds to the reward. */
  dr: number;
  /** Wars that it has won. */
  w: number;
  /** Wars that it has lost. */
  f: number;
  /** Number of members. */
  ms: number;
  /** Its defenders. */
  dd: Defenders;
  /** Parts of its flag: rows of "legion_flag". */
  pf: Record<number, number>;
}

/** A war between two legions, the attacker's fields with an a, the defender's with a d. */
export interface LegionWarBattleRecord {
  /** The legion. */
  ali: number;
  /** Name. */
  aln: string;
  /** Its server, before the name. */
  asa?: string;
  /** Power. */
  als: number | string;
  /** Parts of its flag. */
  alf: Record<number, number>;
  /** The legion. */
  dli: number;
  /** Name. */
  dln: string;
  /** Its server, before the name. */
  dsa?: string;
  /** Power. */
  dls: number | string;
  /** Parts of its flag. */
  dlf: Record<number, number>;
  /** 1: the attacker has won. */
  w: number;
  /** When, in ms. */
  t: number;
}

export interface LegionWarRankRecord {
  /** 0: has no rank. */
  r: number;
  /** Name. */
  n: string;
  /** Score. */
  p?: number | string;
  /** What they wear, by `AppearanceKind`. */
  ap?: Record<number, number>;
}

export interface LegionWarScoreRank {
  /** The best. */
  rs?: LegionWarRankRecord[];
  /** The player's own row. */
  mr?: LegionWarRankRecord;
}

/** What replies and pushes bring: each field takes the place of the one before. */
export interface LegionWarBody {
  /** Members who have signed up. */
  jn?: number;
  /** 1: the player has signed up. */
  su?: number;
  /** Legions on which war can be declared. */
  pl?: LegionWarLegionRecord[];
  /** The legion on which it was declared; 0: none. */
  wl?: number;
  /** Day on which the legion fights, from 1 to 7. */
  wd?: number;
  /** Hour at which it begins. */
  ah?: number;
  /** Free revivals that are left. */
  rn?: number;
  /** Revivals that were bought. */
  ar?: number;
  /** 1: the player lies dead on the map. */
  d?: number;
  /** The player's fatigue. */
  fv?: number;
  /** Fatigue in the last fight: `k` the player's, `v` the opponent's. */
  fvp?: KeyValue;
  /** Factor of the reward. */
  lgr?: number;
  /** Share that is added to the reward. */
  br?: number;
  /** Buildings that the legion has destroyed. */
  dn?: number;
  /** Ranking by score. */
  sr?: LegionWarScoreRank;
  /** The map. */
  se?: LegionWarSceneRecord;
  /** Wars in which the legion attacked. */
  ars?: LegionWarBattleRecord[];
  /** Wars in which it defended. */
  drs?: LegionWarBattleRecord[];
  /** The fight that was asked for. */
  fr?: FightReport;
}

/** What has changed on the map. */
export interface LegionWarSceneDelta extends LegionWarBody {
  /** The next building. */
  b?: LegionWarBuildRecord;
  /** Members who have come or moved; those who are there already tell only what is new. */
  cms?: (Pick<LegionWarPlayerRecord, 'id'> & Partial<LegionWarPlayerRecord>)[];
  /** A member who is gone. */
  rma?: number;
  /** A defender who is gone. */
  rme?: number;
  /** What happens besides. */
  ev?: LegionWarEventRecord;
}
