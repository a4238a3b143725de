/** Switches for developers. */
export const debug = {
  /** Plays the fight reports that the server pushes. */
  GM_TEST_BATTLE: true,
  /** Every unit's anger reads as full. */
  RAGE_FULL: false,
  /** No unit falls below one hit point. */
  INVINCIBLE: false,
  /** Every attack runs up to its target. */
  meleeDamageOnly: false,
  /** Tells who changes the actions of units. */
  trace: false,
  /** Chat texts that begin with "#" change rows of tables. */
  chat_cmod: false,
};
