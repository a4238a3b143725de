import { TableReader } from '../../core/tables/TableReader.ts';

/** Limits among friends. */
export const FriendConfig = {
  getInitValue: (key: 'friendNum' | 'dailyLimit' | 'apply'): string => TableReader.getInit('social_init')[key],
};

/** The lists of the friends' window, and its tabs. */
export const FriendListKind = { ARRAY: 0, ADD: 1, APPLY: 2, BLACK: 3 } as const;

export const FriendApplyDecision = { REFUSE: 0, ACCEPT: 1 } as const;
