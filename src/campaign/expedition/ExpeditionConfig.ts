/*
 * Gives the expedition's views typed access to its tables. Nothing is kept here: each call goes to
 * the table reader, and lists packed into text are split at each call. Lookups by id can give
 * undefined, which callers have to handle.
 */
import { TableReader } from '../../core/tables/TableReader.ts';

/**
 * These numbers also serve as tab ids in the main view and as keys for the item shop's routes.
 */
export const ExpeditionMode = { normal: 1, difficult: 2 } as const;

/** The boxes on a chapter's bar of stars: pictures of the first, second and third, closed and opened. */
export const ExpeditionBoxConst = {
  barWidth: 485,
  boxSource: ['zi_box_png', 'ceng_box_png', 'hong_box_png'],
  openBoxSource: ['zi_box1_png', 'ceng_box1_png', 'hong_box1_png'],
} as const;

export type ChapterRow = Tables['firejourney_chapter'];
export type StageRow = Tables['firejourney_barrier'];
export type StarBoxRow = Tables['firejourney_starawards'];
export type DiscountRow = Tables['firejourney_limitshop'];

/**
 * Values are turned into text whatever their column's type, so a caller that needs a number has to
 * convert it.
 */
const init = (name: keyof Tables['firejourney_init']) => String(TableReader.getInit('firejourney_init')[name]);

/** The tables of the expedition. */
export const ExpeditionConfig = {
  /** Nothing is worked out beforehand. */
  load: () => {},

  getRule: () => init('rule'),
  getModeNum: () => init('modeNum'),
  getNumCost: () => init('numCost'),
  getMode: () => init('mode'),

  getChapterConf: () => TableReader.table('firejourney_chapter'),
  getChapterConfById: (id: number): ChapterRow | undefined => TableReader.row('firejourney_chapter', id),
  getBarrConf: () => TableReader.table('firejourney_barrier'),
  getBarrConfById: (id: number): StageRow | undefined => TableReader.row('firejourney_barrier', id),
  getStarAwardsConf: () => TableReader.table('firejourney_starawards'),
  getThreeStarConf: () => TableReader.table('firejourney_startask'),
  getDiscShopConf: () => TableReader.table('firejourney_limitshop'),
  getBuffConfById: (id: number) => TableReader.row('firejourney_buff', id),

  // '101;102' gives [101, 102], in the order of the road, whose last stage is the ruler's. An
  // empty field gives [0], and chapterOf turns stage 0 away before searching, so it cannot match
  // such a chapter. That search splits the chapters' lists one by one until a match, and takes the
  // first.
  stagesOf: ({ barrier }: Pick<ChapterRow, 'barrier'>): number[] => barrier.split(';').map(Number),
  /** The chapter that a stage belongs to. */
  chapterOf: (stage: number): ChapterRow | undefined =>
    stage ? [...ExpeditionConfig.getChapterConf().values()].find((chapter) => ExpeditionConfig.stagesOf(chapter).includes(stage)) : undefined,
};
