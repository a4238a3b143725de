import type { Stores } from './user.ts';

// What happens in a fixed order, whatever the order of the list of features. When the stores load and tick, and
// in which units of time, stands in `user.ts`.

/** Stores that are made in this order; all others follow. */
export const STORES: readonly (keyof Stores)[] = [
  'bag', 'userInfo', 'level', 'resource', 'userVip', 'userProperty', 'server', 'appearance', 'arena', 'hero', 'recruit',
  'illustrate', 'friend', 'legion', 'legionScience', 'legionDungeon', 'legionSupport', 'fort', 'rechargeModel', 'levels',
  'activity', 'shop', 'chat', 'coinSupply', 'monopoly', 'task', 'equip', 'email', 'notice', 'rank', 'userSetting', 'work',
  'medal', 'dailyWelfare', 'dailysign', 'videolottery', 'flopgift', 'arms', 'everyDayLimBuy', 'deploy', 'mecha',
  'expedition', 'sinRepay', 'luxuryFund', 'legionOrder', 'surgiftMenu', 'wechat', 'minewar', 'localMinewar', 'guide',
  'open', 'spaceTime', 'forbidArea', 'hookGift', 'defense', 'luckyDraw', 'avatar', 'superRepay', 'limitRechar',
  'firstLoginAward', 'commander', 'mastery', 'heroArms', 'heroGashapon', 'heroModule', 'legionWar', 'gunFight',
  'mercenaryTransformation', 'back', 'superVip', 'findBack',
];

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
