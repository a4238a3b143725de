import { WorkOpt, WorkQuality, WorkType } from './WorkConst.ts';

/** What a page of the workshop says, and what it filters by. */
interface PageLook {
  desc: number;
  /** The line about choosing: 0 for none. */
  tips: number;
  title: string;
  /** Value and text of each filter; text 0 hides it. */
  cells: readonly (readonly [quality: number, text: number])[];
  /** The filter that a page begins with. */
  first: readonly number[];
  /** The system that opens the page: 0 for none. */
  system?: number;
}

const { WORK_PURPLE, WORK_ORANGE, WORK_RED, WORK_GOLD, WORK_BULES, WORK_PURPLES, WORK_ALL } = WorkQuality;
const Cell = {
  purples: [WORK_PURPLES, 1061], orange: [WORK_ORANGE, 1062], red: [WORK_RED, 1063], gold: [WORK_GOLD, 1064], all: [WORK_ALL, 1065],
  purple: [WORK_PURPLE, 1078], blues: [WORK_BULES, 1079], hidden: [0, 0],
} as const;
const APART = { cells: [Cell.purples, Cell.orange, Cell.red, Cell.gold, Cell.all], first: [2, 3, 4], title: 'gzt_fonts_fjfh_png' };
const MELTED = { cells: [Cell.purple, Cell.orange, Cell.red, Cell.gold, Cell.all], first: [4], title: 'gzt_fonts_rlhd_png' };

const LOOKS: Readonly<Record<number, Readonly<Record<number, PageLook>>>> = {
  [WorkType.WORK_EQUIP]: {
    [WorkOpt.WORK_DIS]: { ...APART, desc: 1056, tips: 1054 },
    [WorkOpt.WORK_RONGLIAN]: {
      ...MELTED, desc: 1055, tips: 0, system: 69, cells: [Cell.blues, Cell.purple, Cell.orange, Cell.red, Cell.all], first: [2, 3],
    },
  },
  [WorkType.WORK_HERO]: {
    [WorkOpt.WORK_DIS]: { ...APART, desc: 1072, tips: 1073, title: 'jj_fonts_csfh_png' },
    [WorkOpt.WORK_RONGLIAN]: {
      ...MELTED, desc: 1070, tips: 1076, system: 68, cells: [Cell.purple, Cell.hidden, Cell.orange, Cell.red, Cell.all], first: [2, 3, 4],
    },
  },
  [WorkType.WORK_DEPLOY]: {
    [WorkOpt.WORK_DIS]: { ...APART, desc: 1081, tips: 1088 },
    [WorkOpt.WORK_RONGLIAN]: { ...MELTED, desc: 1080, tips: 0 },
  },
  [WorkType.WORK_HEROARMS]: {
    [WorkOpt.WORK_DIS]: { ...APART, desc: 1085, tips: 1086 },
    [WorkOpt.WORK_RONGLIAN]: { ...MELTED, desc: 1084, tips: 0 },
  },
};

export const lookOf = (type: number, page: number): PageLook => LOOKS[type][page];
