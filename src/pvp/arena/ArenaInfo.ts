import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import type { Amount } from '../../core/values/BigNumUtils.ts';

/** Somebody who stands on the ladder. */
export interface ArenaView {
  /** Their id in the arena. */
  aid: number;
  /** Their place. */
  r: number;
  /** Name. */
  n: string;
  /** Power. */
  s: Amount;
  /** Their figure: a row of "skin_base". */
  m: number;
  /** What they wear, by `AppearanceKind`. */
  ap?: Record<number, number>;
}

/** What the server tells of the arena. */
export interface ArenaRes {
  /** The player's own place; 0 without one. */
  r: number;
  /** The best place that the player has reached. */
  hr: number;
  /** Fights bought. */
  bn: number;
  /** Fights left. */
  hn: number;
  /** Whom the player can challenge or sweep, and the first ones of all. */
  avl: ArenaView[];
  tvl: ArenaView[];
  /** Milliseconds until another fight comes back. */
  rt: number;
  /** Seconds that a fresh list stays. */
  rcd: number;
}

/** A fight of the arena, as both sides remember it. */
export interface ArenaFightRecord {
  uuid: string;
  /** Who attacked: id. */
  ai: number;
  /** Their head: a row of "skin_base". */
  ah: number;
  /** Their name. */
  an: string;
  /** Head of who defended: a row of "skin_base". */
  dh?: number;
  /** Without one, a picture. */
  nh?: string;
  /** Their name. */
  dn: string;
  /** 1: the attacker has won. */
  w: number;
  /** How many places the attacker has gained. */
  ar: number;
  time: number;
}

/** The player's arena. Fields that a record leaves out are as at the beginning. */
export class ArenaInfo implements ArenaRes {
  @observable accessor r = 0;
  @observable accessor hr = 0;
  @observable accessor bn = 0;
  @observable accessor hn = 0;
  @observable accessor avl: ArenaView[] = [];
  @observable accessor tvl: ArenaView[] = [];
  @observable accessor rt = 0;
  @observable accessor rcd = 0;

  constructor(record?: Partial<ArenaRes>) {
    updateObject(this, record);
  }
}

declare global {
  interface Protocol {
    3651: () => Partial<ArenaRes>;
    /** Buys so many fights. */
    3653: (asked: { n: number }) => Partial<ArenaRes>;
    /** Challenges who was seen on a place. */
    3654: (asked: { r: number; t: number }) => Partial<ArenaRes> & { fr: FightReport; ob?: AwardEntry[] };
    /** Sweeps who stands on a lower place: once, or with all fights that are left. */
    3655: (asked: { n: number; r: number }) => Partial<ArenaRes> & { ob?: AwardEntry[] };
    /** Somebody has challenged the player; places have changed. */
    3656: () => Partial<ArenaRes>;
    3657: () => Partial<ArenaRes>;
    3658: () => Partial<ArenaRes>;
    3659: () => Partial<ArenaRes>;
    3660: () => { arvs?: ArenaFightRecord[] };
    /** Whether things still stand as the player sees them; 1 with a new list if not. */
    3661: (asked: { myRank: number; targetId: number; rank: number }) => { c?: number; avl?: ArenaView[]; rcd?: number };
    /** A fight of the records once more. */
    3057: (asked: { uid: string }) => { fr?: FightReport };
  }
}
