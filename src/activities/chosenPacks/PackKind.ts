/** How a pack is had: for nothing, for an item, or for money. */
export const PackKind = { free: 1, item: 2, money: 3 } as const;
