import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { AnnihilateDysmorViewModel, Ranking, type RankPlace } from './AnnihilateDysmorViewModel.ts';

const Text = { perShot: 7822, about: 7824, ownRank: 7825, ownScore: 7826, unranked: 1523, needs: 7813, score: 7823 } as const;
const PAGE = 100;
const FRAMES_APART = 2;

export interface AnnihilateRankView extends Skins.AnnihilateRankSkin {}

/** Who has shot the most, on this server and on all. */
@UIDef(['skins.AnnihilateRankSkin', 'skins.AnnihilateDySmorRankItemSkin', 'skins.HeadPortraitSkin'])
export class AnnihilateRankView extends Fragment {
  readonly #model = AnnihilateDysmorViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: AnnihilateDySmorRankItem, renderSkin: 'skins.AnnihilateDySmorRankItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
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
    void user.rank.annihilateRankObserver;
    const ranking = user.rank.rankDataMap.get(this.#model.curSelRankIdx);
    if (!ranking) return;
    const { me } = ranking;
    this.labRank.text = i18n(Text.ownRank, me?.r || i18n(Text.unranked));
    this.labValue.text = i18n(Text.ownScore, me?.v ?? 0);
    this.awards.showAwards(me?.r ? this.#model.getRankConfInfoByTypeAndRank(me.r)?.r : []);
    this.#showOneByOne(this.#model.getRankData(ranking.as));
  }

  #select(index: number) {
    const id = this.#model.rankViewTabDatas[index]?.id;
    if (id === undefined) return index;
    this.#model.setCurSelRankIdx(id);
    user.rank.openViewRankData(id, PAGE).catch(() => {});
    return index;
  }

  #showOneByOne(places: readonly RankPlace[]) {
    App.TimerMgr.removeAll(this);
    this.#list.setListData([]);
    this.#list.itemList.scrollToTop();
    let shown = 0;
    if (places.length) App.TimerMgr.doFrame(FRAMES_APART, places.length, () => this.#list.addListData(places[shown++]), this);
  }
}

interface AnnihilateDySmorRankItem extends Skins.AnnihilateDySmorRankItemSkin {}

/** A place of the ranking, with what it wins; nobody may have it yet. */
class AnnihilateDySmorRankItem extends ListRow<RankPlace | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { r, n, v, icon, tt, srv } = this.data;
    const model = AnnihilateDysmorViewModel.getInst();
    const row = model.getRankConfInfoByTypeAndRank(r);
    this.labRank.text = r;
    this.labLimit.visible = this.imgDi.visible = Boolean(row?.s);
    this.labLimit.text = i18n(Text.needs, row?.s);
    this.awards.showAwards(row?.r);
    const isTaken = n !== undefined;
    this.head.visible = this.grpInfo.visible = isTaken;
    this.imgNone.visible = !isTaken;
    if (!isTaken) return;
    this.head.init(TableReader.row('skin_base', icon ?? 0)?.picture);
    if (tt) this.head.setTitle(services.appearance.getTitlePictureById(tt));
    this.labName.text = model.curSelRankIdx === Ranking.cross && srv ? `${srv}·${n}` : n;
    this.labValue.text = i18n(Text.score, v);
  }
}
