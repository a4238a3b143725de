/** The buttons of the bottom bar, from left to right. 0 stands for none. */
export const HomeBottomTab = { SHOP: 1, BAG: 2, BUILD: 3, BASE: 4, ROSTER: 5, CULTIVATE: 6, RECRUIT: 7 } as const;
export const NO_TAB = 0;
