/** The items that the code itself counts, pays or gives; all others are known to the tables alone. */
export const ItemId = { diamond: 1, gold: 2, morale: 3, legionContribution: 4, fightIntegral: 8, giftCoin: 21 } as const;
