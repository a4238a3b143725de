// The order in which tables are read, whatever the order of the list of features.

/** What reads the tables as soon as they are there. */
export const READ_AT_ONCE = [
  'fight', 'skills', 'battleTexts', 'leadSkills', 'items', 'shops', 'equipment', 'heroes', 'handbook', 'mastery', 'tutorial',
] as const;
/** What reads them before the next frame. */
export const READ_LATER = [
  'chat', 'appearances', 'activities', 'expedition', 'airdrops', 'trials', 'mechas', 'commands', 'arms', 'heroArms',
  'repayShop', 'legionDungeon', 'others',
] as const;
export type ReaderName = (typeof READ_AT_ONCE | typeof READ_LATER)[number];
