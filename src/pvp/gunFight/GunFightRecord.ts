import type { AwardEntry } from '../../core/items/Item.ts';

/** Somebody on a lane. */
export interface GunFighterRecord {
  /** The player. */
  aid: number;
  name: string;
  /** What they wear, by `AppearanceKind`. */
  ap?: Readonly<Record<number, number>>;
  /** Row of "skin_base": their figure. */
  md: number;
  /** 1 while they beat one after the other. */
  killer: number;
  /** How many. */
  mk: number;
  /** Health, from 0 to 1. */
  hp: number;
  /** Row of "qhjd_randonevent" whose effect they carry. */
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
  /** A `GunFightCamp`. */
  c: number;
  /** Name. */
  cn: string;
  /** Its server. */
  svrn: string;
  /** Morale: a camp without any has lost. */
  mira: number;
  /** Its lanes. */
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
  /** The player. */
  aid: number;
  /** Name. */
  n: string;
  /** Their server. */
  svrn?: string;
  /** Kills or score. */
  v: number;
  /** Their `GunFightCamp`. */
  c: number;
  /** Row of "skin_base": their head. */
  ic: number;
}

export interface GunFightLiveRank {
  /** The best. */
  rvos: GunFightRankRecord[];
  /** The player's own row. */
  me?: GunFightRankRecord;
}

export interface GunFightSide {
  /** A `GunFightCamp`. */
  c: number;
  name?: string;
  /** Server. */
  sName: string;
  /** Row of "skin_base": the head. */
  icon: number;
}

/** A fight of two on a lane. `win`: the camp of the one who stood. */
export interface GunFightBattleRecord {
  atk: GunFightSide;
  def: GunFightSide;
  win: number;
}

export interface GunFightMvp {
  /** Name. */
  n?: string;
  /** Row of "skin_base": the figure. */
  m: number;
  /** What they wear, by `AppearanceKind`. */
  ap?: Readonly<Record<number, number>>;
}

/** What the server tells of the battle; fields that are absent or null stay as they are. */
export interface GunFightBody {
  /** 1: the player stands on a lane. */
  st?: number;
  /** The lane that the player joined last, from 1 to 3. */
  r?: number;
  /** The player's `GunFightCamp`. */
  bc?: number;
  /** Milliseconds until the player can join a lane again. */
  fcd?: number;
  /** The player's score. */
  psc?: number;
  /** Rows of "qhjd_personalrank" whose reward was claimed. */
  pw?: number[];
  /** The camps, by `GunFightCamp`. */
  coures?: Record<number, GunFightCampRecord>;
  /** Ranking by kills, while the battle lasts. */
  tenRes?: GunFightLiveRank;
  /** Ranking by score, while the battle lasts. */
  tkr?: GunFightLiveRank;
  /** What lies on the map. */
  events?: GunFightEventRecord[];
  /** Level of the world: it decides about the rewards of the ranks. */
  wlv?: number;
  /** 1: the player's camp has won. */
  win?: number;
  /** Ranking by kills at the end. */
  krvos?: GunFightRankRecord[];
  /** Ranking by score at the end. */
  srvos?: GunFightRankRecord[];
  /** The best player. */
  mvp?: GunFightMvp;
}

/** With the phase, and the ms that are left of it. */
export interface GunFightPhaseBody extends GunFightBody {
  /** A `GunFightState`. */
  s?: number;
  /** Milliseconds that are left of it. */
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
