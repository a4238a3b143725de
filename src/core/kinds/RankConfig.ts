/*
 * Builds the tabs of the visible rankings from their table at the first request and keeps them
 * until a reset. Callers share that one array and its tab objects. Rows and gifts are read from
 * the table at each call.
 */
import { onReset } from '../../engine/reset.ts';
import { TableReader } from '../tables/TableReader.ts';

interface RankRow {
  id: number;
  name: string;
  /** 0 hides the ranking. */
  rankshow: number;
  sort: number;
  /** What a "like" in this ranking gives. */
  gift: string;
  /** What its values are. */
  showtext: string;
}

const TAB = { width: 118, height: 61, normalImg: 'sd_btn_yqwxz_png', selectImg: 'sd_btn_yqxz_png', isRed: false };

const table = () => TableReader.getConfig().rank_ranklist;
/**
 * Copies TAB, so that changing isRed on one tab leaves the others alone.
 */
const makeTab = ({ id, name }: RankRow) => ({ name, id, tabBtnData: { ...TAB } });

let tabs: ReturnType<typeof makeTab>[] = [];

/** The rankings of the game. */
export const RankConfig = {
  getRankTabDatas() {
    if (!tabs.length) {
      const rows: RankRow[] = [...(table()?.values() ?? [])];
      tabs = rows.filter(({ rankshow }) => rankshow !== 0).sort((a, b) => a.sort - b.sort).map(makeTab);
    }
    return tabs;
  },

  getLikeGiftData: (id: number): string => RankConfig.getRankDataById(id)?.gift ?? '',
  getRankDataById: (id: number): RankRow | undefined => table()?.get(id),
};

onReset(() => {
  tabs = [];
});
