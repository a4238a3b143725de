/** Kinds of goods that the workshop takes; also its pages. */
export const WorkType = { WORK_EQUIP: 0, WORK_HERO: 1, WORK_DEPLOY: 2, WORK_HEROARMS: 3 } as const;

/** What it does with them: takes pieces apart, or melts them down. */
export const WorkOpt = { WORK_DIS: 0, WORK_RONGLIAN: 1 } as const;

/** What a filter lets through: one quality, or from 8 on a group of them. */
export const WorkQuality = {
  WORK_GREEN: 2, WORK_BLUE: 3, WORK_PURPLE: 4, WORK_ORANGE: 5, WORK_RED: 6, WORK_GOLD: 7,
  WORK_BULES: 8, WORK_PURPLES: 9, WORK_ALL: 10,
} as const;

export const WorkEvent = { WORK_SELECT: 'WORK_SELECT', WORK_ITEM_SELECT: 'WORK_ITEM_SELECT' } as const;

export const WorkQualityConst = {
  workQuality: {
    [WorkQuality.WORK_BULES]: [2, 3],
    [WorkQuality.WORK_PURPLES]: [2, 3, 4],
    [WorkQuality.WORK_ALL]: [2, 3, 4, 5, 6, 7],
  } as Readonly<Record<number, readonly number[]>>,

  expand: (value: number): readonly number[] => WorkQualityConst.workQuality[value] ?? [value],
};

declare global {
  interface BusData {
    [WorkEvent.WORK_SELECT]: { id: number };
    [WorkEvent.WORK_ITEM_SELECT]: any;
  }
}
