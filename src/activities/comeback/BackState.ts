/** How far a returning player is. */
export const BackState = { none: 0, offered: 1, stays: 2 } as const;
