/** A member as all members see them. */
export interface LegionMemberRecord {
  id: number;
  /** Name. */
  n: string;
  /** Level. */
  lv: number;
  /** Row of "skin_base" whose head stands for them. */
  ic: number;
  /** Power. */
  s: number | string;
  /** What the member has contributed. */
  ct: number | string;
  /** For how many ms they have been offline; 0 while they play. */
  t: number;
  /** A `LegionJob`. */
  job: number;
  /** What they wear, by kind. */
  so: Record<number, number>;
}

/** Somebody who would like to join. */
export type LegionApplyRecord = Pick<LegionMemberRecord, 'id' | 'n' | 'lv' | 's' | 't' | 'so'>;

/** The player's legion. */
export interface LegionRecord {
  /** Above 0 while there is a legion. */
  lid: number;
  /** Name. */
  n: string;
  /** The leader's name. */
  ln: string;
  /** Rank among the legions. */
  r: number;
  /** Level. */
  lv: number;
  exp: number;
  /** Number of members. */
  mss: number;
  note: string;
  /** Today: announcements to recruit, members thrown out. */
  lrn: number;
  lkn?: number;
  /** Pieces of flags that it owns: negative for ever, else seconds left when this came. */
  fs: Record<number, number>;
  /** The piece in use for each part of the flag. */
  pf: Record<number, number>;
  /** 1: whoever applies is a member at once. */
  auto: number;
  /** Who has applied. */
  al: LegionApplyRecord[];
  /** The members. */
  ms: LegionMemberRecord[];
}

/** What has changed in the player's legion. `lid` 0 or -1: they have none any more. */
export interface LegionDelta extends Partial<LegionRecord> {
  /** Applicants answered, a member gone, members come, and their new jobs. */
  apid?: number[];
  rid?: number;
  ams?: LegionMemberRecord[];
  cms?: (Pick<LegionMemberRecord, 'id'> & Partial<LegionMemberRecord>)[];
}

/** How the player stands in the legion. */
export interface LegionSelfRecord {
  job?: number;
  /** Contribution to spend. */
  c?: string;
  /** All that the player has ever contributed here. */
  ct?: number | string;
}

/** A legion in the list that everybody can see. */
export interface LegionListRecord extends Pick<LegionRecord, 'lid' | 'n' | 'lv' | 'mss' | 'ln' | 'r' | 'pf'> {
  /** Power of all members. */
  s: number | string;
}
