/** What a fighter does with its turn. Skills name the two attacks; anything else is an empty action. */
export const ActionType = {
  EMPTY: 0,
  START: 1,
  ATTACK: 101,
  MECHA: 105,
} as const;
