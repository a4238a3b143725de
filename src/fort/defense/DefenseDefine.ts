export const DefenseRankTab = { RANK: 1, AWARD: 2 } as const;
/** What the records tell of; the server is asked with it. */
export const DefenseRecordKind = { SCORE: 0, DEFENSE: 1 } as const;
export const DefenseRecordType = {
  SCORE_DEFENSE_TIME: 0, SCORE_PLAYER_CHALLENGE: 1, SCORE_PLAYER_KILL: 2, SCORE_DEFENSE_SUCCESS: 3, SCORE_DEFENSE_FAIL: 4,
  TO_DEFENSE: 5, PLAYER_CHALLENGE: 6, PLAYER_KILL: 7, PLAYER_KILL_TO_DEFENSE: 8, DEFENSE_CHALLENGE_SUCCESS: 9, DEFENSE_CHALLENGE_FAIL: 10,
} as const;
export const DefenseRecordFilter = { ALL: 0, DEFENSE: 1, CHALLENGE: 2 } as const;
/** SHOW: the last one who held the post is honoured. */
export const DefenseState = { CLOSE: 0, OPEN: 1, SHOW: 2 } as const;
/** Types of rankings. */
export const DefenseRank = { TIME: 7, SCORE: 8 } as const;
/** Lines that float up with a result. */
export const DefenseFloat = { POINTS: 1, BEATEN: 2, LOST: 3, TAKEN: 4 } as const;
