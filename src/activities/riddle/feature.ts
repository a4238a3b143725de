/** Lines that fly over the quiz. */
const riddleViewModel = { addWorldBossBullet(_message: object) {} };

export const offers = {
  riddle: () => riddleViewModel,
};
