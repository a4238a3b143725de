export const LegionApplyDecision = { REFUSE: 0, ACCEPT: 1 } as const;

export const LegionJob = { LEADER: 1, DEPUTY_LEADER: 2, MEMBER: 3 } as const;

/** What a member's row offers. */
export const LegionMemberOperation = { NULL: 0, APPOINT: 1, DISMISS: 2, EXIT: 3, IMPEACH: 4, KICK: 5 } as const;

/** Posts to appoint somebody to: values of `LegionJob`, or none. */
export const LegionPost = { NULL: 0, LEADER: 1, DEPUTY_LEADER: 2, MEMBER: 3 } as const;

/** The layers of a flag, from the top down: what is drawn on it, the cloth, and the shield around the sign. */
export const LegionFlagPart = { BADGE: 1, FLAG: 2, ICON: 3 } as const;

/** What a player has given for the daily support. */
export const LegionSupportKind = { NONE: 0, TOP: 1, DIAMOND: 2, NORMAL: 3 } as const;

/** Whether an item that speeds up research is owned or to be bought. */
export const LegionSpeedItemState = { NONE_ITEM: 1, HAS_ITEM: 2 } as const;
