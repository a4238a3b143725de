export const FortEvent = { COIN_UP: 'ON_FORT_COIN_UP' } as const;
/** Tabs of those who may help, and of those who may be visited. */
export const FortFriendTab = { ARRAY: 0, LEGION: 1 } as const;
export const FortPlayerListKind = { FRIEND: 0, LEGION: 1 } as const;
export const FortEnemyQuality = { BLUE: 3, PURPLE: 4, ORANGE: 5 } as const;
export const FortCoinState = { NULL: 0, GET: 1, FULL: 2 } as const;
export const FortPrayKind = { FREE: 0, DOUBLE: 1 } as const;
export const FortTrainState = { LOCK: 0, IDLE: 1, TRAIN: 2, FINISH: 3 } as const;
export const FortTrainMode = { LOW: 1, MEDIUM: 2, HIGH: 3 } as const;
/** Energy for an item, or for the answer to a question. */
export const FortEnergyRefillKind = { DIRECT: 0, WIT: 1 } as const;
export const FortEnemyKind = { NPC: 1, PLAYER: 2, BOOS: 3 } as const;
export const FortRankTab = { RANK_ITEM: 0, RANK_REWARD: 1 } as const;
export const FortBossOwnerKind = { FRIEND: 1, GUILD: 2 } as const;
