/** How far a reward is. */
export const RewardState = {
  /** Its condition isn't met. */
  NOTATTAIN: 0,
  /** It can be claimed. */
  NOTGET: 1,
  HASGET: 2,
  /** None is left. */
  NOGOODS: 3,
  /** Its condition is met, but something must be bought first. */
  NOTOURS: 4,
} as const;
