import type { AwardEntry } from '../../core/items/Item.ts';

/** Somebody on a lane. */
export interface GunFighterRecord {
  aid: number;
  name: string;
  /** What he wears, by `AppearanceKind`. */
  ap?: Readonly<Record<number, number>>;
  /** Row of "skin_base": his figure. */
  md: number;
  /** 1 while he beats one after the other; `mk`: how many. */
  killer: number;
  mk: number;
  /** From 0 to 1. */
  hp: number;
  /** Row of "qhjd_randonevent" whose effect he carries. */
  bfId?: number;
}

export interface GunFightLaneRecord {
  /** From 1 to 3. */
  s: number;
  /** How many of the camp fight for this lane. */
  an: number;
  /** Who waits to step on it, the next one first. */
  ws: number[];
  /** By cells, counted from the red camp's end. */
  pvo?: Record<string, GunFighterRecord>;
}

export interface GunFightCampRecord {
  c: number;
  cn: string;
  svrn: string;
  /** Morale: a camp without any has lost. */
  mira: number;
  rvo: GunFightLaneRecord[];
}

export interface GunFightEventRecord {
  uuid: string;
  /** Row of "qhjd_randonevent". */
  tid: number;
  /** Who has taken it; 0: nobody yet. */
  aid: number;
}

export interface GunFightRankRecord {
  aid: number;
  n: string;
  svrn?: string;
  /** Kills or score. */
  v: number;
  c: number;
  /** Row of "skin_base": his head. */
  ic: number;
}

export interface GunFightLiveRank {
  rvos: GunFightRankRecord[];
  me?: GunFightRankRecord;
}

export interface GunFightSide {
  c: number;
  name?: string;
  sName: string;
  icon: number;
}

/** A fight of two on a lane. `win`: the camp of the one who stood. */
export interface GunFightBattleRecord {
  atk: GunFightSide;
  def: GunFightSide;
  win: number;
}

export interface GunFightMvp {
  n?: string;
  m: number;
  ap?: Readonly<Record<number, number>>;
}

/** What the server tells of the battle; fields that are absent or null stay as they are. */
export interface GunFightBody {
  st?: number;
  r?: number;
  bc?: number;
  fcd?: number;
  psc?: number;
  pw?: number[];
  coures?: Record<number, GunFightCampRecord>;
  tenRes?: GunFightLiveRank;
  tkr?: GunFightLiveRank;
  events?: GunFightEventRecord[];
  wlv?: number;
  win?: number;
  krvos?: GunFightRankRecord[];
  srvos?: GunFightRankRecord[];
  mvp?: GunFightMvp;
}

/** With the phase, and the ms that are left of it. */
export interface GunFightPhaseBody extends GunFightBody {
  s?: number;
  c?: number;
}

declare global {
  interface Protocol {
    5101: () => GunFightPhaseBody & { e?: { uuid: string } };
    5102: () => GunFightPhaseBody;
    5103: () => GunFightBody;
    5104: () => { s?: number };
    5105: (asked: { r: number }) => GunFightBody;
    5106: () => GunFightPhaseBody;
    5107: (asked: { all: number }) => { s?: number; mcvos?: GunFightBattleRecord[]; acvos?: GunFightBattleRecord[] };
    5108: () => GunFightCampRecord;
    5109: () => GunFightBody & { c?: number };
    /** `c`: the camp that has won. */
    5111: () => { c?: number; rvos?: GunFightRankRecord[]; krvos?: GunFightRankRecord[] };
    5112: (asked: { id: number }) => GunFightPhaseBody & { ob?: AwardEntry[] };
    5113: (asked: { uid: string }) => { e?: { tid: number } };
  }
}
