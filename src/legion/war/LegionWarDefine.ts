export const LegionWarState = { NOTCONNECT: -1, PREPARE: 0, JOIN: 1, JOIN_END: 2, OPEN: 3, CLOSE: 4 } as const;

/** Whether a legion attacked or was attacked. */
export const LegionWarScorePage = { PAGE_1: 0, PAGE_2: 1 } as const;

/** A building of the chain, and the one with treasures that an event brings. */
export const LegionWarBuildType = { BUILD_1: 1, BUILD_2: 2 } as const;

/** Supplies to open, a treasure house, somebody who hides. */
export const LegionWarEventKind = { EVENT_1: 1, EVENT_2: 2, EVENT_3: 3 } as const;

/** None, running, completed, failed. */
export const LegionWarEventState = { EVENT_STATE_0: 0, EVENT_STATE_1: 1, EVENT_STATE_2: 2, EVENT_STATE_3: 3 } as const;

/** How the levels of defenders are called, and in which colour. */
export const LegionWarColorConst = {
  levelTextColor: { 1: '#F56DF3', 2: '#F33737', 3: '#FECB00' } as Readonly<Record<number, string>>,
  levelTextI18n: { 1: 2899, 2: 2898, 3: 2897 } as Readonly<Record<number, number>>,
} as const;

/** For tips: under the list of the defenders, of whom one is chosen. */
export const BELOW_DEFENDERS = 465;
