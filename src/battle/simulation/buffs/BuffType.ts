/** The kinds of buffs: the column `type` of "skill_buff". */
export const BuffType = {
  ATTRIB: 200,
  /** Stunned. */
  VERTIGO: 201,
  INVINCIBLE: 202,
  DEPRESSED: 203,
  SHIELD: 204,
  POISONING: 205,
  FROZEN: 206,
  BURN: 207,
  SHIELD2: 208,
} as const;
export type BuffType = (typeof BuffType)[keyof typeof BuffType];
