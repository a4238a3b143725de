import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';

/** Defenders by their level: rows of "legwar_enemy". */
export type Defenders = Record<number, number>;

export interface LegionWarStateRecord {
  /** A `LegionWarState`, and the seconds that are left of it. */
  st?: number;
  cd?: number;
  red?: number;
  /** When the legion fights: day of the week from 1 to 7, and hour. */
  wd?: number;
  ah?: number;
}

/** The building that is fought for. */
export interface LegionWarBuildRecord {
  bid: number;
  hp: number;
  /** Who still stands there, and who stood there. */
  dcn: Defenders;
  dtn: Defenders;
}

/** A member on the map. `ap`: what he wears, by kind. */
export interface LegionWarPlayerRecord {
  id: number;
  n: string;
  ap?: Record<number, number>;
  x: number;
  y: number;
}

export type LegionWarEnemyRecord = Pick<LegionWarPlayerRecord, 'n' | 'ap'>;

export interface LegionWarEventRecord {
  /** A `LegionWarEventKind`; 0 is none. */
  eid?: number;
  /** Seconds left; -1 doesn't count. */
  cd?: number;
  /** Of the supplies. */
  hp?: number;
  /** Of the treasure house. */
  dcn?: Defenders;
  dtn?: Defenders;
  /** 1: who hid has been found. */
  ac?: number;
  x?: number;
  y?: number;
}

export interface LegionWarSceneRecord {
  b?: LegionWarBuildRecord;
  ms?: Record<number, LegionWarPlayerRecord>;
  es?: Record<number, LegionWarEnemyRecord>;
  ev?: LegionWarEventRecord;
}

/** A legion on which war can be declared. */
export interface LegionWarLegionRecord {
  lid: number;
  n: string;
  /** Its server, and its power. */
  sa: string;
  sc: number | string;
  /** What beating it adds to the reward. */
  dr: number;
  w: number;
  f: number;
  ms: number;
  dd: Defenders;
  pf: Record<number, number>;
}

/** A war between two legions, the attacker's fields with an a, the defender's with a d. */
export interface LegionWarBattleRecord {
  ali: number;
  aln: string;
  asa?: string;
  als: number | string;
  alf: Record<number, number>;
  dli: number;
  dln: string;
  dsa?: string;
  dls: number | string;
  dlf: Record<number, number>;
  /** 1: the attacker has won. */
  w: number;
  t: number;
}

export interface LegionWarRankRecord {
  /** 0: has no rank. */
  r: number;
  n: string;
  p?: number | string;
  ap?: Record<number, number>;
}

export interface LegionWarScoreRank {
  rs?: LegionWarRankRecord[];
  /** The player's own row. */
  mr?: LegionWarRankRecord;
}

/** What replies and pushes bring: each field takes the place of the one before. */
export interface LegionWarBody {
  jn?: number;
  su?: number;
  pl?: LegionWarLegionRecord[];
  wl?: number;
  wd?: number;
  ah?: number;
  rn?: number;
  ar?: number;
  d?: number;
  fv?: number;
  fvp?: KeyValue;
  lgr?: number;
  br?: number;
  dn?: number;
  sr?: LegionWarScoreRank;
  se?: LegionWarSceneRecord;
  ars?: LegionWarBattleRecord[];
  drs?: LegionWarBattleRecord[];
  fr?: FightReport;
}

/** What has changed on the map. */
export interface LegionWarSceneDelta extends LegionWarBody {
  b?: LegionWarBuildRecord;
  /** Members who have come or moved; those who are there already tell only what is new. */
  cms?: (Pick<LegionWarPlayerRecord, 'id'> & Partial<LegionWarPlayerRecord>)[];
  /** A member and a defender who are gone. */
  rma?: number;
  rme?: number;
  ev?: LegionWarEventRecord;
}
