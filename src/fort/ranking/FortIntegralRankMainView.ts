import { i18n, tr1 } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarConfig } from '../../heroes/commander/AvatarConfig.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRankData } from '../../ui/screen/CommRankRow.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { bandOf, FortConfig } from '../FortConfig.ts';
import { FortRankTab } from '../FortDefine.ts';
import { MedalRankRow } from './MedalRankRow.ts';
import { showRankAwards } from './rankAwards.ts';

const Text = { rewardsByMail: 2380, about: 2383, endsIn: 2390 } as const;
const RANKING = 5;
const GAP = 10;
const KEPT = 2;
const DAYS = 7;
/** The player's own row lies below the list. */
const OWN = { x: 0, y: 574 };

export interface FortIntegralRankMainView extends Skins.FortIntegralRankMainSkin {}

/** Who has won most points in their fort this week, and what that brings. */
@UIDef(['skins.FortIntegralRankMainSkin', 'skins.ForbidRankAwardItemSkin'], Layer.UI_Main_Top)
export class FortIntegralRankMainView extends TabbedView {
  override getContainer() {
    return this.grpSub;
  }

  protected override init(): void {
    const pages = { [FortRankTab.RANK_ITEM]: FortIntegralRankItemView, [FortRankTab.RANK_REWARD]: FortIntegralRankRewardView };
    this.setPages(this.tabView, services.fortFight.viewTabDatas.map((tab) => ({ ...tab, page: pages[tab.id] })), KEPT);
    this.labTips1.text = i18n(Text.about);
    this.labTips2.text = i18n(Text.rewardsByMail);
  }

  override open(): void {
    super.open();
    void user.rank.openViewRankData(RANKING);
    this.setHelp(() => ({ desc: FortConfig.getInitValue('rankRule') ?? '' }));
    this.pages.open(FortRankTab.RANK_ITEM);
  }

  @observer protected updateTime(): void {
    this.labTips3.textFlow = tr1(Text.endsIn, DateUtils.formatByType(Math.max(0, user.fort.pcd), DAYS));
  }
}

interface FortIntegralRankItemView extends Skins.FortIntegralRankItemSkin {}

@UIDef('skins.FortIntegralRankItemSkin')
class FortIntegralRankItemView extends Fragment {
  readonly #own = Object.assign(new MedalRankRow(), OWN);
  #list!: ListBind<MedalRankRow>;

  override onCreateView(): void {
    this.#list = this.grpRank.addComponent(ListBind).initialize({
      render: MedalRankRow, layout: new VerticalLayout({ gap: GAP }), arrowShow: true, waits: true,
    });
    pageRanking(this.#list, () => RANKING);
    this.addChild(this.#own);
    super.onCreateView();
  }

  @observer protected updateRankData(): void {
    const ranking = user.rank.ranking(RANKING);
    if (!ranking) return;
    this.#list.setListData(ranking.as.map((entry) => rowOf(entry)));
    if (ranking.me) this.#own.showOwn(rowOf(ranking.me));
  }
}

const rowOf = ({ r, n, v = 0, icon = 0, tt, ln }: RankEntry): CommRankData => ({
  rank: r, name: n, value: BigNumUtils.format(v), guild: ln, head: AvatarUtils.getAvatarHead(icon),
  honour: tt ? AvatarConfig.getAvatarAppVoByType(AppearanceKind.TITLE, tt)?.name : undefined,
});

interface FortIntegralRankRewardView extends Skins.FortIntegralRankRewardSkin {}

@UIDef('skins.FortIntegralRankRewardSkin')
class FortIntegralRankRewardView extends Fragment {
  override onCreateView(): void {
    showRankAwards(this.grpAward, TableReader.rows('fort_integralrank').map(({ rankrate, rankrewards }) => bandOf(rankrate, rankrewards)));
    super.onCreateView();
  }
}
