/** The scenes of the game: one runs at a time. */
export const SceneId = { HOME: 1, BATTLE: 2, IDLE: 3, CREATE: 4, LEGIONWAR: 5, STORY: 6, GUNFIGHT: 7 } as const;
