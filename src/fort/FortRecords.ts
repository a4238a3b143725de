import type { FightReport } from '../battle/presentation/reports/FightReport.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import type { KeyValue } from '../core/tables/keyValues.ts';
import type { Amount } from '../core/values/BigNumUtils.ts';

// The fort as the server tells it. Whatever counts down is in seconds, but for `pcd`.

/** Buildings that bring gold, by their id. */
export interface CoinRecord {
  /** Their levels; who has none is locked. */
  hl?: Record<string, number>;
  /** `FortCoinState` */
  st?: Record<string, number>;
  /** In a reply: the one level that has changed. */
  shl?: KeyValue;
}

/** Somebody has helped the player's pool. */
export interface HelpRecord {
  /** Who has helped. */
  id: number;
  /** Name. */
  n: string;
  /** Row of "skin_base": the head. */
  h: number;
  /** Level. */
  lv: number;
  /** When, in ms. */
  m: number;
  /** Experience that it has brought. */
  ae: number;
  /** The player has helped them, too. */
  ir?: number;
}

export interface PrayRecord {
  /** Level of the pool: row of "fort_praypool". */
  lv?: number;
  /** Experience within the level. */
  exp?: number;
  /** Own prayers of today. */
  pn?: number;
  /** Helps given today. */
  hn?: number;
  /** Helps received today. */
  pt?: number;
  /** Until they begin anew. */
  hcd?: number;
  /** Levels whose reward was claimed. */
  lr?: number[];
  /** Who has helped. */
  rs?: HelpRecord[];
  /** In a reply: the one help that has changed. */
  ur?: HelpRecord;
}

/** Where something stands on the ground of the fort. */
export type FortPlace = KeyValue;

export interface FortEnemy {
  /** Row of "fort_enemyarray". */
  tid: number;
  /** Share of its hit points that is gone. */
  ahp?: number;
  pos: FortPlace;
}

/** The fort of another player, whom the player can fight. */
export interface FortMirror {
  /** Name. */
  n: string;
  /** Row of "skin_base": the head. */
  h: number;
  /** Their figure. */
  m?: number;
  /** Legion. */
  ln?: string;
  /** Where it stands. */
  pos: FortPlace;
}

export interface FortBoss {
  /** Row of "fort_bosskillrewards"; 0: there is none. */
  bid?: number;
  /** Until it leaves. */
  bcd?: number;
  /** Until it can be attacked again. */
  acd?: number;
  /** Share of its hit points that is gone. */
  ath?: number;
  /** Who has hurt it: rank, name, power, damage. */
  bhr?: { r: number; n: string; s: Amount; h: Amount }[];
}

export interface FightRecord {
  /** Fights of today that count against the limit. */
  uc?: number;
  /** All fights of today: boxes are given for them. */
  ac?: number;
  /** Boxes that were claimed. */
  cn?: number[];
  /** Until one more fight is there. */
  cr?: number;
  /** Searches for enemies. */
  ft?: number;
  /** Qualities of enemies that need no fight any more. */
  ss?: number[];
  /** Until new enemies come. */
  rn?: number;
  /** Until other players' forts come. */
  on?: number;
  /** Enemies by their own id. */
  ne?: Record<string, FortEnemy>;
  /** Other players' forts, by their own id. */
  oe?: Record<string, FortMirror>;
  /** The own boss. */
  fb?: FortBoss;
}

export interface FortCamp {
  /** Who trains here, or has just done so. */
  hid?: number;
  /** Until the training ends. Below 0 the server has yet to say so. */
  ecd?: number;
  /** Trainings of today. */
  u?: number;
  /** Energy that is spent. */
  e?: number;
  /** `FortTrainMode` */
  t?: number;
  /** Energy that this training takes. */
  bc?: number;
  /** What a training that has ended brings. */
  bo?: AwardEntry[];
}

/** A friend's or a legion member's fort, in short. */
export interface FortFriend {
  /** The player. */
  aid: number;
  /** Name. */
  n: string;
  /** Row of "skin_base": the head. */
  h: number;
  /** Level. */
  lv: number;
  /** Title. */
  tt?: number;
  /** Legion. */
  ln?: string;
  /** Power. */
  s: Amount;
  /** Milliseconds that they have been away. */
  lo?: number;
  /** 1: their pool can be helped; 0: it was. */
  ps?: number;
  /** Until their boss leaves. */
  bcd?: number;
  /** Of legion members. */
  job?: number;
}

/** The fort of another player whom the player visits. */
export interface VisitedFort {
  /** Whose it is. */
  aid?: number;
  /** Name. */
  n?: string;
  /** Row of "skin_base": the head. */
  i?: number;
  /** Title. */
  tt?: number;
  /** Legion. */
  ln?: string;
  /** Levels of the buildings that bring gold. */
  hl?: Record<string, number>;
  /** Factor of what their buildings bring more. */
  a?: number;
  /** Level of the pool. */
  lv?: number;
  /** Experience within the level. */
  exp?: number;
  /** Helps that the pool has received today. */
  pt?: number;
  /** The player has helped the pool already. */
  ih?: number;
  /** Their pool is open. */
  mg?: number;
  /** Enemies by their own id. */
  ne?: Record<string, FortEnemy>;
  /** Other players' forts, by their own id. */
  oe?: Record<string, FortMirror>;
  /** The boss there. */
  fb?: FortBoss;
  /** Whether friends (0) and legion members (1) may fight the boss. */
  tia?: Record<string, number>;
}

/** What the load and the day's push bring. */
export interface FortBody {
  /** Buildings that bring gold. */
  ch?: CoinRecord;
  /** The pool. */
  pp?: PrayRecord;
  /** Enemies, and the own boss. */
  ff?: FightRecord;
  /** The fort that the player visits. */
  mg?: VisitedFort;
  /** Training camps: by row of "fort_campitemrewards". */
  tcs?: Record<string, FortCamp>;
  /** Trainings by camp; camps that have changed. */
  tu?: Record<string, number>;
  ntc?: Record<string, FortCamp>;
  /** Friends. */
  fs?: FortFriend[];
  /** Members of the legion. */
  lfs?: FortFriend[];
  /** Friends who are pinned to the top. */
  top?: number[];
  /** 1: the panel of the fort is pulled open. */
  pl?: number;
  /** The boss of somebody who wants help: `k` their id, `v` the share of its hit points that is gone. */
  ab?: KeyValue;
  /** Question of the training: row of "fort_campquestion". */
  a?: number;
  scd?: number;
  /** Milliseconds until the ranking ends. */
  pcd?: number | null;
}

export type Awarded<Body> = Body & { ob?: AwardEntry[] };
/** A fight, and which enemy it has beaten. */
export type Fought<Body = object> = Body & { fr: FightReport; ob: AwardEntry[]; ff?: FightRecord; rid?: number };
export type Camps = { utcs?: Record<string, FortCamp> };
/** Enemies that came in place of a beaten one, and that were hurt. */
export type Enemies = { an?: KeyValue<FortEnemy>; un?: KeyValue<FortEnemy> };
export type Helped = { pp?: PrayRecord; mg?: VisitedFort; lf?: number[] };

declare global {
  interface Protocol {
    4501: () => FortBody;
    4502: () => FortBody;
    4503: (asked: { fid: number }) => { mg?: VisitedFort };
    /** `type` 1 pins a friend to the top, 0 lets them go. */
    4504: (asked: { tid: number; type: number }) => Pick<FortBody, 'top' | 'fs' | 'lfs'>;
    4505: (asked: { id: number }) => { ch?: CoinRecord };
    4506: () => Awarded<{ ch?: CoinRecord }>;
    4507: (asked: { type: number }) => Awarded<{ pp?: PrayRecord }>;
    4508: (asked: { fid: number }) => Awarded<Helped>;
    4509: () => { pp?: PrayRecord };
    4510: (asked: { fid: number }) => { ff?: { fb?: FortBoss } };
    4511: (asked: { lv: number }) => Awarded<{ pp?: PrayRecord }>;
    4512: (asked: { id: number; hid: number; type: number }) => Camps;
    4513: (asked: { id: number }) => Awarded<Camps>;
    /** `rw` 1: the answer was right. */
    4514: (asked: { id: number; type: number; rw?: number }) => Camps;
    4515: (asked: { id: number }) => Awarded<Camps>;
    4516: (asked: { id: number }) => Awarded<Camps>;
    4517: (asked: { id: number }) => { a?: number };
    4518: () => { ff?: FightRecord };
    4519: () => Fought;
    4520: (asked: { id: number }) => Fought<Enemies>;
    4521: (asked: { id: number }) => Omit<Fought<Enemies>, 'fr'>;
    4522: (asked: { id: number }) => Fought<{ ae?: Record<string, FortMirror> }>;
    4524: () => { ff?: FightRecord };
    4525: (asked: { targrt: number }) => Awarded<{ ff?: FightRecord }>;
    4526: () => FortBody;
    4527: () => { pp?: PrayRecord };
    4528: () => { ff?: FightRecord };
    /** The boss of somebody who wants help: `k` is the player, `v` the share of its hit points that is gone. */
    4529: () => { ab?: KeyValue; bcd?: number };
    4530: (asked: { target: number }) => Fought;
    4531: () => { ch?: CoinRecord };
    4532: () => { ff?: FightRecord; an?: KeyValue<FortEnemy> };
    4533: () => { ff?: FightRecord };
    4534: () => { ff?: FightRecord; ae?: Record<string, FortMirror> };
    4535: () => { pp?: PrayRecord };
    4536: (asked: { fids: string }) => Awarded<Helped>;
    /** "1:0" lets friends fight the own boss, "0:1" the legion. */
    4537: (asked: { set: string }) => { ff?: FightRecord; scd?: number };
    4538: (asked: { cid: number }) => { cid: number; ecd?: number; bo?: AwardEntry[] };
    4539: () => { pl?: number };
  }
}
