import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRankData } from '../../ui/screen/CommRankRow.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { showRankAwards } from '../ranking/rankAwards.ts';
import { serverRank, ServerRankRow } from '../ranking/ServerRankRow.ts';
import { DefenseConfig } from './DefenseConfig.ts';
import { DefenseRank, DefenseRankTab } from './DefenseDefine.ts';

const Text = { ranking: 7059, awards: 7060, about: 2511, nobody: 2566, seconds: 7046, points: 7047 } as const;
const GAP = 8;

export interface DefenseRankMainPopView extends Skins.DefenseRankMainPopSkin {}

/** Who has held the post longest, or fought best for it, and what that brings. */
@UIDef(['skins.DefenseRankMainPopSkin', 'skins.ForbidRankAwardItemSkin'], Layer.UI_Popup_Top)
export class DefenseRankMainPopView extends TabbedView {
  override getContainer() {
    return this.grpPage;
  }

  protected override init(): void {
    super.init();
    this.setPages(this.tabView, [
      { id: DefenseRankTab.RANK, name: i18n(Text.ranking), page: DefenseRankPopView },
      { id: DefenseRankTab.AWARD, name: i18n(Text.awards), page: DefenseRankAwardPopView },
    ]);
  }

  override open(): void {
    super.open();
    this.pages.open(DefenseRankTab.RANK);
  }

  protected override turnTo(page: number): void {
    this.setTitle(i18n(page === DefenseRankTab.RANK ? Text.ranking : Text.awards));
  }
}

interface DefenseRankPopView extends Skins.DefenseRankPopSkin {}

@UIDef('skins.DefenseRankPopSkin')
class DefenseRankPopView extends Fragment {
  readonly #own = new ServerRankRow();
  #list!: ListBind<ServerRankRow>;

  override onCreateView(): void {
    this.labTip.text = i18n(Text.about);
    this.#list = this.grpList.addComponent(ListBind)
      .initialize({ render: ServerRankRow, layout: new VerticalLayout({ gap: GAP }), arrowShow: true, waits: true });
    this.#list.itemList.setListEndCallback(() => services.defense.loadRank(services.defense.curRankType));
    this.grpMe.addChild(this.#own);
    super.onCreateView();
  }

  override open(): void {
    void services.defense.loadRank(services.defense.curRankType, true);
  }

  @observer protected updateRank(): void {
    const ranking = user.rank.ranking(services.defense.curRankType);
    this.#own.visible = ranking?.me !== undefined;
    if (!ranking) return;
    this.#list.setListData(ranking.as.map(rowOf)).startAt(0, services.defense.curRankType);
    this.grpContent.visible = ranking.as.length > 0;
    if (ranking.as.length) this.grpEmpty.hide();
    else this.grpEmpty.show(i18n(Text.nobody));
    if (ranking.me) this.#own.showOwn(rowOf(ranking.me));
  }
}

function rowOf(entry: RankEntry): CommRankData {
  const text = services.defense.curRankType === DefenseRank.TIME ? Text.seconds : Text.points;
  const value = (tr1(text, BigNumUtils.format(entry.v || 0)) ?? []).map((part) => part.text).join('');
  return serverRank(entry, value);
}

interface DefenseRankAwardPopView extends Skins.DefenseRankAwardPopSkin {}

@UIDef('skins.DefenseRankAwardPopSkin')
class DefenseRankAwardPopView extends Fragment {
  override open(): void {
    const { rankTimeAwardItemDatas, rankScoreAwardItemDatas } = DefenseConfig;
    showRankAwards(this.grpList, services.defense.curRankType === DefenseRank.TIME ? rankTimeAwardItemDatas : rankScoreAwardItemDatas);
  }
}
