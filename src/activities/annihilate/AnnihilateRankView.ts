import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { type RankPlaceRow, ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { AnnihilateDysmorViewModel, Ranking, type RankPlace } from './AnnihilateDysmorViewModel.ts';

const Text = { perShot: 7822, about: 7824, ownRank: 7825, ownScore: 7826, unranked: 1523, needs: 7813, score: 7823 } as const;
const PAGE = 100;
const FRAMES_APART = 2;

const isHeld = (place: RankPlace): place is RankEntry => place.n !== undefined;

export interface AnnihilateRankView extends Skins.AnnihilateRankSkin {}

/** Who has shot the most, on this server and on all. */
@UIDef(['skins.AnnihilateRankSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'])
export class AnnihilateRankView extends Fragment {
  readonly #model = AnnihilateDysmorViewModel.getInst();
  #list!: ListBind<ScratchCardRankItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true, waits: true,
    });
    this.btnShowAward.onclick = () => openView('AnnihilateDysmorRankAwardView');
  }

  override open(): void {
    super.open();
    const tabs = this.#model.rankViewTabDatas;
    this.tabButton.setGap(8);
    this.tabButton.setBtnHashData(tabs.map((tab) => ({ ...tab, onButtonClick: (index: number) => this.#select(index) })));
    this.labScore.text = i18n(Text.perShot, this.#model.getModel().shootGetScore);
    this.labTips.text = i18n(Text.about);
    this.tabButton.onButtonClick(0);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabButton.dispose();
  }

  @observer protected drawRanking(): void {
    const ranking = user.rank.ranking(this.#model.curSelRankIdx);
    if (!ranking) return;
    const { me } = ranking;
    this.labRank.text = i18n(Text.ownRank, me?.r || i18n(Text.unranked));
    this.labValue.text = i18n(Text.ownScore, me?.v ?? 0);
    const won = me?.r ? this.#model.getRankConfInfoByTypeAndRank(me.r)?.r : [];
    this.awards.showAwards(won);
    this.labTips.visible = Boolean(won?.length);
    this.#showOneByOne(this.#model.getRankData(ranking.as));
  }

  #select(index: number) {
    const id = this.#model.rankViewTabDatas[index]?.id;
    if (id === undefined) return index;
    this.#model.setCurSelRankIdx(id);
    void user.rank.openViewRankData(id, PAGE);
    return index;
  }

  #showOneByOne(places: readonly RankPlace[]) {
    App.TimerMgr.removeAll(this);
    this.#list.setListData([]);
    this.#list.itemList.scrollToTop();
    let shown = 0;
    if (places.length) App.TimerMgr.doFrame(FRAMES_APART, places.length, () => this.#list.addListData(this.#rowOf(places[shown++])), this);
  }

  #rowOf(place: RankPlace): RankPlaceRow {
    const { r, n, v, icon, tt, srv } = place;
    const row = this.#model.getRankConfInfoByTypeAndRank(r);
    const isCross = this.#model.curSelRankIdx === Ranking.cross && srv;
    return {
      rank: r, holder: isHeld(place) ? place : undefined, inRank: n !== undefined, name: isCross ? `${srv}.${n}` : (n ?? ''), icon: icon ?? 0, title: tt,
      curValueDesc: n === undefined ? '' : i18n(Text.score, v), titleDesc: row?.s ? i18n(Text.needs, row.s) : '', reward: row?.r,
    };
  }
}
