// What the simulation tells the display about effects and buffs. Fight reports of the server carry
// the same records.

/** What an effect or buff did to one unit. */
export interface EffectTargetVo {
  uid: string;
  /** Hit points lost. */
  d?: number;
  /** 1: the hit was critical. */
  ch?: number;
  /** 1: the unit dodged. */
  m?: number;
  /** Change of anger. */
  ca?: number;
  /** Hit points restored. */
  r?: number;
  /** Shield left. */
  ar?: number;
}

/** A passive effect that has fired. */
export interface PassiveEffectVo {
  /** The unit that holds the effect. */
  uid: string;
  /** Row of "skill_effect". */
  eid: number;
  /** What it does to whom. */
  ts?: EffectTargetVo[];
}

/** A buff that came, went or acted. */
export interface BuffVo extends EffectTargetVo {
  /** Row of "skill_buff". */
  bid: number;
  /** -1 removed, 1 added, 2 its rounds changed, 3 it took effect. */
  c: number;
  /** What it does to others. */
  ts?: EffectTargetVo[];
  /** The whole shield, of which `ar` is left. */
  tar?: number;
}

/** Values of `c` in a buff's record. */
export const BuffVoCode = { REMOVE: -1, ADD: 1, ROUND_CHANGE: 2, EFFECT: 3 } as const;
