import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { Amount } from '../../core/values/BigNumUtils.ts';

/** A mine that somebody holds. */
export interface MineWarMineRecord {
  /** Who holds it. */
  aid: number;
  /** Name. */
  n: string;
  /** Server. */
  sn?: string;
  /** Power. */
  s: Amount;
  /** Head: a row of "skin_base". */
  h: number;
  /** The legion; 0 without one. */
  lid: number;
  /** The legion's name. */
  ln?: string;
  /** Seconds that they still hold it, and that it is protected. */
  ucd: number;
  pcd: number;
}

/** What happened in a fight for a mine, or to the player's own. */
export interface MineWarBattleRecord {
  /** Seconds since 1970. */
  t: number;
  /** Server of the other player. */
  sn: string;
  /** Their name. */
  n: string;
  /** The area. */
  a: string | number;
  /** Name of the mine. */
  s: string | number;
  /** 1: the player has won, -1: lost; anything else: there was no fight. */
  win: number;
  /** The fight, to be seen again. */
  uid?: string;
}

/** How things stand. A field that is missing hasn't changed. */
export interface MineWarInfoRecord {
  /** The area that the player looks at. */
  a?: number;
  /** Tokens that were bought. */
  bm?: number;
  /** Signs that were bought. */
  bp?: number;
  /** Free occupations that were used. */
  fm?: number;
  /** By area and site: 0 for a mine of the own legion, 1 for anybody else's. */
  ap?: Record<number, Record<number, number>>;
  /** The mines of the area that are held. */
  mf?: Record<number, MineWarMineRecord>;
  /** Seconds that the player's own mine is protected and held. */
  pcd?: number;
  ucd?: number;
}

/** The player's own mine after a change. */
export interface OwnMine {
  /** Its site. */
  k: number;
  /** Missing when the player has lost it. */
  v?: MineWarMineRecord;
}

type Occupied = Pick<MineWarInfoRecord, 'pcd' | 'ucd' | 'fm'>;

interface Requests {
  load: () => { s: number };
  info: () => MineWarInfoRecord;
  area: (asked: { area: number }) => MineWarInfoRecord;
  occupy: (asked: { id: number }) => Occupied;
  /** Fights with the holder whom the player has seen there. */
  rob: (asked: { id: number; target: number }) => Occupied & { fr: FightReport; ob?: AwardEntry[] };
  buySigns: (asked: { num: number }) => { bp: number };
  useSigns: (asked: { num: number }) => { smf?: OwnMine };
  buyTokens: (asked: { num: number }) => { bm: number };
  /** Seconds that are added. */
  addTime: (asked: { time: number }) => { bm?: number; a?: number; smf?: OwnMine };
  finish: () => Pick<MineWarInfoRecord, 'pcd' | 'ucd'>;
  package: () => { p?: AwardEntry[] };
  claim: () => { ob?: AwardEntry[]; p?: AwardEntry[] };
  records: () => { a?: MineWarBattleRecord[]; m?: MineWarBattleRecord[] };
  /** Tells others of somebody's mine. `cd`: seconds until the next time. */
  share: (asked: { target: number }) => { cd?: number };
  back: () => MineWarInfoRecord;
  /** A push: `s` when the war begins or ends, else what has changed. */
  changed: () => MineWarInfoRecord & { s?: number };
}

declare global {
  interface Protocol {
    4601: Requests['load'];
    4602: Requests['info'];
    4603: Requests['area'];
    4604: Requests['occupy'];
    4605: Requests['rob'];
    4606: Requests['buySigns'];
    4607: Requests['useSigns'];
    4608: Requests['buyTokens'];
    4609: Requests['addTime'];
    4610: Requests['finish'];
    4611: Requests['package'];
    4612: Requests['claim'];
    4613: Requests['records'];
    4614: Requests['share'];
    4615: Requests['back'];
    4616: Requests['changed'];
    5051: Requests['load'];
    5052: Requests['info'];
    5053: Requests['area'];
    5054: Requests['occupy'];
    5055: Requests['rob'];
    5056: Requests['buySigns'];
    5057: Requests['useSigns'];
    5058: Requests['buyTokens'];
    5059: Requests['addTime'];
    5060: Requests['finish'];
    5061: Requests['package'];
    5062: Requests['claim'];
    5063: Requests['records'];
    5064: Requests['share'];
    5065: Requests['back'];
    5066: Requests['changed'];
  }
}
