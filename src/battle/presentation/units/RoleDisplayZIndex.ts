/** The order of what belongs to a figure, within its display. */
export const RoleDisplayZIndex = {
  BODY: 1,
  EFFECT: 2,
  HP_BAR: 3,
  ANGER_BAR: 4,
  FULLRAGE: 5,
  GOLD: 6,
  CUTIN: 7,
  SPEAK: 8,
  BORN: 9,
} as const;
