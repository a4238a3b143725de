/** The ways of finding lost morale again, each to be used once. */
export const MoraleType = { MORALETYPE_1: 0, MORALETYPE_2: 1, MORALETYPE_3: 2 } as const;
export type MoraleType = (typeof MoraleType)[keyof typeof MoraleType];
