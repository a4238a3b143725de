// Numbers that several features and the routes to them share.

export const JigsawSlot = { JIGSAW1: 0, JIGSAW2: 1, JIGSAW3: 2, JIGSAW4: 3 } as const;
/** How a pack of the jigsaw is paid: RMB with money, LBB with gift coins. */
export const PriceKind = { FREE: 1, RMB: 2, LBB: 3, PROP: 4 } as const;
export const BuildGiftTab = { TASK: 0, PRAY: 1, PACK: 2, SHOP: 3 } as const;
export const RecruitKind = { NORMAL: 0, CAMP: 1 } as const;

export const BraveTrialsInfoKind = { STAGE: 1, RANK: 2, LEVEL_INFO: 3, FRIENDS_INFO: 4 } as const;
export const BraveTrialsRewardKind = { PASS: 1, ACHIEVEMENT: 2 } as const;

export const GrowthTaskKind = { dayTask: 0, transTask: 1, dayBuy: 2 } as const;
export const GrowthTransKind = { heroTrans: 1, equipTrans: 2, leadTrans: 3, superTrans: 4, modelTrans: 5 } as const;
export const GrowthBuyKind = { norBuy: 1, actBuy: 2, dayBuy: 3 } as const;

/** Of the world boss. */
export const SpaceTimeState = { CLOSE: 0, OPEN: 1, PREPARE: 2 } as const;
export const SpaceTimeRankKind = { DEMAGE: 1, CHALLENGE: 2 } as const;
export const SpaceTimeRankSwitch = { CLOSE: 0, OPEN: 1 } as const;

/** Tabs of the recharge window. */
export const RechargeTabType = { GOLDVIVEW: 0, MONTHCARD: 1, MEMBERSHIP_CARD: 2, GIFTCION: 3 } as const;
export const GiftRewardState = { NOTGET: 0, CANGET: 1, CANBUY: 2, HASGET: 3 } as const;
