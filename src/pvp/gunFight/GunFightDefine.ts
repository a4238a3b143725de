/** The phases of the battle; `NOTSHOW`: there is none. */
export const GunFightState = { NOTSHOW: -1, NOTSTART: 0, PREPARE: 1, OPEN: 2, CLOSE: 3 } as const;

export const GunFightRankType = { SCORE: 1, KILL: 2 } as const;

export const GunFightCamp = { RED: 1, BLUE: 2 } as const;

/** Whose fights the records tell of. */
export const GunFightRecordScope = { PERSONAL: 0, ALL: 1 } as const;

export const GunFightRewardPage = { PAGE_ONE: 0, PAGE_TWO: 1, PAGE_THREE: 2 } as const;

export const GunFightConst = {
  /** The buildings at the ends of each lane: `k` the player's own one, `v` the enemy's. */
  buildId: { 1: { k: 1, v: 4 }, 2: { k: 2, v: 5 }, 3: { k: 3, v: 6 } } as Readonly<Record<number, { k: number; v: number }>>,
} as const;
