import { user } from '../../core/user.ts';
import type { ListBind } from './ListBind.ts';

/** Whoever scrolls a ranking to its end sees its next page. */
export function pageRanking({ itemList }: ListBind<any>, type: () => number | undefined): void {
  itemList.setListEndCallback(() => {
    const { contentHeight, height } = itemList.itemList;
    const shown = type();
    // a list that isn't full rests at its end from the beginning
    if (shown && contentHeight > height) void user.rank.scrollBottomRankData(shown);
  });
}
