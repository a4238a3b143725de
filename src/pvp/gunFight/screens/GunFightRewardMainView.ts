/*
 * Shows the rewards in three tabs: one for personal score and victory, two for ranks. Both rank
 * tabs share one page class, which tells by its id which table to show. Each page turns configured
 * rewards into rows when it opens, and showRewards puts them into a list. The window also closes
 * itself on the bag's link event, for which it listens just while open.
 */
import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { rangeOf } from '../../../core/tables/ranges.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../../ui/popups/awardRow.ts';
import { CommonRankRewardItem, type RankRewardRow } from '../../../ui/popups/CommonRankRewardItem.ts';
import { TabbedView } from '../../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { GunFightConfig } from '../GunFightConfig.ts';
import { GunFightRewardPage } from '../GunFightDefine.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';

const ICONS = { itemGap: 12, itemScale: 0.8 } as const;
const GAP = 23;
const SCORE = 3249;

export interface GunFightRewardMainView extends Skins.GunFightRewardMainViewSkin {}

/** What the battle brings: by score, by victory, and by ranks. */
@UIDef(['skins.GunFightRewardMainViewSkin', 'skins.CommonRankRewardItemSkin'], Layer.UI_Popup_Top)
export class GunFightRewardMainView extends TabbedView {
  protected override init(): void {
    // Matched to rewardTabDatas by position, so the order here must follow the order of the tabs.
    // A further tab would get no page.
    const pages = [GunFightRewardOneView, GunFightRewardTwoView, GunFightRewardTwoView];
    this.setPages(this.tabView, GunFightViewModel.getInst().rewardTabDatas.map((tab, place) => ({ ...tab, page: pages[place] })));
  }

  override open({ index = GunFightRewardPage.PAGE_ONE }: { index?: number } = {}): void {
    super.open();
    EventMgr.inst.on(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    this.pages.open(index);
  }

  override close(): void {
    // Needs the same event, handler and owner as the registration in open, otherwise the window
    // would go on listening after it is closed.
    EventMgr.inst.remove(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    super.close();
  }

  override getContainer(): Group {
    return this.itemGrp;
  }
}

/**
 * Shared by both kinds of page. The caller prepares the rows completely, so score goals and rank
 * ranges can use the same item.
 */
function showRewards(group: Group, rows: RankRewardRow[]) {
  group.addComponent(ListBind).initialize({
    render: CommonRankRewardItem, renderSkin: 'skins.CommonRankRewardItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 8 }),
  }).setListData(rows);
}

export interface GunFightRewardOneView extends Skins.GunFightRewardOneViewSkin {}

/** For the own score, and for the camp that wins. */
@UIDef('skins.GunFightRewardOneViewSkin')
export class GunFightRewardOneView extends Fragment {
  override open(): void {
    super.open();
    // A score goal is a single value, so both ends of the range carry it: a goal of 500 gives
    // firstRank 500 and rearRank 500, with a caption naming 500 in place of a rank.
    showRewards(this.itemGrp, GunFightConfig.getPersonalRanks().map(({ integralreach, reward }) => ({
      firstRank: integralreach, rearRank: integralreach, caption: i18n(SCORE, integralreach), awards: keyValues.str2kv(reward), ...ICONS,
    })));
    // Just the first entry is used, for the winning camp. Without one, victory is undefined and
    // the optional access hands undefined to str2kv instead of throwing.
    const [victory] = GunFightViewModel.getInst().activityRankRewards;
    showAwardRow(this.winRewardGrp, keyValues.str2kv(victory?.reward), { gap: GAP });
  }

  override close(): void {
    // open fills this group again each time, so the icons are taken out here.
    this.winRewardGrp.clear();
    super.close();
  }
}

export interface GunFightRewardTwoView extends Skins.GunFightRewardTwoViewSkin {}

/** For ranks by score or by kills: which, its page says. */
@UIDef('skins.GunFightRewardTwoViewSkin')
export class GunFightRewardTwoView extends Fragment {
  override open(): void {
    super.open();
    const { scoreRankRewards, killRankRewards } = GunFightViewModel.getInst();
    // PAGE_TWO is the ranking by score. Any other id falls to the ranking by kills, so a further
    // page using this class would need its own case.
    const rows = this.id === GunFightRewardPage.PAGE_TWO ? scoreRankRewards : killRankRewards;
    showRewards(this.itemGrp, rows.map(({ rank, reward }) => {
      // One configured entry can cover several places, so it is split into its first and last
      // rank. isShowRank asks the row to show these, which the score rows leave out.
      const [firstRank, rearRank] = rangeOf(rank);
      return { firstRank, rearRank, awards: keyValues.str2kv(reward), isShowRank: true, ...ICONS };
    }));
  }
}
