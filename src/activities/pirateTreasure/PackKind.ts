/** How a pack is paid for. */
export const PackKind = { free: -1, items: 1, money: 2 } as const;
