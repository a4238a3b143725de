/** The qualities of arms, a tab each. */
export const ArmsQuality = { ARMS_QUALITY1: 4, ARMS_QUALITY2: 5, ARMS_QUALITY3: 6, ARMS_QUALITY4: 7 } as const;

/** What arms raise besides the heroes. */
export const ArmsActivateKind = {
  ARMS_AFSTYPE1: 1,
  /** What is won from an enemy of the fort. */
  ARMS_AFSTYPE2: 2,
  /** The fort's income of coins. */
  ARMS_AFSTYPE3: 3,
} as const;

export type ArmsActivateKind = (typeof ArmsActivateKind)[keyof typeof ArmsActivateKind];
