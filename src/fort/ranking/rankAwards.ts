import { ForbidRankAwardItem } from '../../ui/popups/ForbidRankAwardItem.ts';
import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import { ranksOf } from '../../ui/popups/rankLooks.ts';

const GAP = 8;

/** Fills a group with the list of what ranks bring. The view names "skins.ForbidRankAwardItemSkin". */
export function showRankAwards(group: Group, bands: readonly RankRewardRow[]): void {
  const list = group.getComponent(ListBind) ?? group.addComponent(ListBind)
    .initialize({ render: ForbidRankAwardItem, renderSkin: 'skins.ForbidRankAwardItemSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true });
  list.setListData(bands.map(({ firstRank, rearRank, awards }) => (
    { rankDes: ranksOf(firstRank, rearRank), award: awards }
  ))).itemList.scrollToTop();
}
