import type { BuffVo, EffectTargetVo, PassiveEffectVo } from '../../simulation/displayRecords.ts';

// A battle that the server has computed, as its replies carry it under `fr`: two armies, and rounds of
// turns of actions. Nothing of it is computed here or changed; hit points and anger follow from what
// the units begin with and what each result takes and gives.

export interface FightReport {
  /** The server's battle log, lines parted by "<br>". */
  log?: string;
  /** Row of "fight_style": the kind of battle. */
  s: number;
  /** 1: the attacking side has won. */
  w: number;
  /** Title; otherwise the kind's name. */
  name?: string;
  /** The attacking side: the player's, on the left. */
  aa: ReportArmy;
  /** The attacked side, on the right. */
  pa: ReportArmy;
  /** Natural rounds. */
  nrl: NaturalRoundVo[];
}

export interface ReportArmy {
  /** Its units. */
  us: ReportUnitVo[];
  /** Name of the player or the enemy. */
  n: string;
  /** Power. */
  sc: number | string;
  /** Acts first. */
  f?: unknown;
  /** Skin of the lead character, which gives the side's head. */
  h?: number;
  /** Head of a side without lead character: a picture or its number. */
  nh?: string | number;
  /** Quality of the frame around it. */
  qa?: number;
  /** Damage of the whole side. */
  d: number;
  /** Damage of its lead character. */
  ad?: number;
  /** The best unit: its key in `sm`. */
  mvp?: string | number;
  /** What its units have done, by their keys. */
  sm?: Record<string, ReportStatVo>;
  /** For the arena's result. */
  dn?: unknown;
}

/** What a unit has done in all. */
export interface ReportStatVo {
  /** Name. */
  n: string;
  /** Damage. */
  d: number;
  /** Share of the damage that the side has dealt, 0 to 1. */
  dp: number;
  /** Share of the damage that it has taken, 0 to 1. */
  bp: number;
  /** Quality of the frame around the head. */
  qa?: number;
  /** Head: a picture or its number. */
  ic?: string | number;
}

export interface ReportUnitVo {
  /** Side, anything, and position, joined by "_". */
  uid: string;
  /** 1 to 6 heroes, 7 the lead character, 8 the mecha. */
  p: number;
  thp: number;
  hp: number;
  /** Anger. */
  ag: number;
  /** 1 hero, 2 lead character, 3 mecha; absent: hero. */
  t?: number;
  /** Row of "skin_base". */
  md: number;
  /** Factor on its size. */
  ms?: number;
  /** Its anger is hidden. */
  sa?: unknown;
}

export interface NaturalRoundVo {
  /** Its number: the first is 0. */
  r: number;
  bes?: EffectVo[];
  prl: PersonalRoundVo[];
  ees?: EffectVo[];
}

/** A unit's turn. */
export interface PersonalRoundVo {
  uid: string;
  bes?: EffectVo[];
  /** What it does. */
  as?: ActionVo[];
  ees?: EffectVo[];
}

export interface ActionVo {
  /** A row of "skill_base"; of "avatar_skill" for a lead character. */
  sk: number;
  /** Change of the acting unit's anger. */
  ca?: number;
  /** What becomes of each target. */
  ts?: TargetResultVo[];
  bes?: EffectVo[];
  ees?: EffectVo[];
}

/** What one hit did to one target. */
export interface TargetResultVo extends EffectTargetVo {
  /** 1: blocked. */
  b?: number;
}

/** A passive effect that fired, a buff that came, went or acted, or first the one and then the other. */
export interface EffectVo {
  /** The passive effect. */
  pe?: PassiveEffectVo;
  /** The buff. */
  b?: BuffVo;
}

/** A row of "fight_style". */
export interface FightStyle {
  id: number;
  name: string;
  /** Numbers of `FightKind`. */
  battletype: number;
  /** Begin of the names of its land's pictures. */
  scene: number | string;
  /** Seconds that the battle may last; 0: no limit. */
  time: number;
  /** Round from which it can be skipped; -1: never. */
  skipturn: number;
  /** 1: rounds are counted on the screen, up to `turnlimit`. */
  round: number;
  turnlimit: number;
  /** Victories are celebrated. */
  victory?: number;
  /** Statistics leave out the lead characters. */
  role?: number;
  /** The enemy is a boss, who is hurt by a defeat, too. */
  boss?: number;
}
