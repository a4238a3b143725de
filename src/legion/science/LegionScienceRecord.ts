import type { AwardEntry } from '../../core/items/Item.ts';

/** What the player studies now. */
export interface LegionStudyRecord {
  id: number;
  /** Milliseconds left when this came. */
  t?: number;
  /** The player's VIP level can still shorten it for nothing. */
  cvs?: boolean;
}

/** What a comrade studies, and who has helped them. */
export interface LegionHelpRecord {
  hid: number;
  /** Row of "skin_base" whose head stands for them. */
  i: number;
  aid: number;
  /** Name. */
  n: string;
  /** Level. */
  lv: number;
  sid: number;
  /** How often there was help. */
  hn: number;
  /** This player has helped. */
  b: boolean;
  /** Milliseconds that are left. */
  t?: number;
}

/** What the load, the push and the replies say. */
export interface LegionScienceBody {
  svo?: LegionStudyRecord;
  /** Comrades' studies. */
  hl?: LegionHelpRecord[];
  /** How often the player has helped today. */
  hn?: number;
  /** Levels by research. */
  scm?: Record<number, number>;
  /** Studies that go on or, with no time left, are over. */
  chl?: { hid: number; t: number }[];
  /** Who has helped the player just now. */
  helper?: string;
  /** Milliseconds until the study is finished, or until the next one can be cancelled. */
  t?: number;
  ccd?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}
