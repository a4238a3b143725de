export { RechargeTabType } from '../../core/kinds/featureKinds.ts';

/** Kinds of a VIP level's gifts: its own, and one at a good price. */
export const VipGiftType = { VALUE: 1, SALE: 2 } as const;
/** The two cards of which each player can have one. */
export const CardTaskId = { MonthCard: 101, ForeverCard: 102 } as const;
/** What these cards add a day: fights in the fort, in the arena, and on expeditions. */
export const CardPrivilegeKind = { FORTNUM: 3, AREANNUM: 5, EXPEDTIONNUM: 7 } as const;
