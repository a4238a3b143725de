/** What pays for a gift or a pack of most events. */
export const PayKind = { free: -1, item: 1, money: 2 } as const;
