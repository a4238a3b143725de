/** A row of "skill_effecttype": how an effect or a buff looks. */
export interface EffectType {
  id: number;
  /** Clip on units of the right side and of the left; empty or "-1": none. */
  effecticonu?: string;
  effecticond?: string;
  anchorx?: number | string;
  anchory?: number | string;
  /** A unit shows few clips at a time: the higher ones. */
  show?: number | string;
  /** Where the clip sits. */
  bones?: string;
  /** 1: it goes on until it is taken off. */
  duringtype?: number | string;
  /** What comes after it, and when. */
  followid?: number | string;
  followtime?: number | string;
  /** A word that floats up, in which way, and the font of the number beside it. */
  fonticon?: string;
  fontposition?: number | string;
  scripticon?: string;
}
