import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { tolerate } from '../../engine/faults.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRankRow } from '../../ui/screen/CommRankRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const STEPS = 3743;
const PAGE = 20;

export interface RichStarRankView extends Skins.RichStarRankViewSkin {}

/** The players of all servers by the steps that they have walked. */
@UIDef(['skins.RichStarRankViewSkin', 'skins.CommRankRowSkin'])
export class RichStarRankView extends Fragment {
  readonly #type = RichStarViewModel.getInst().rankType;
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: CommRankRow, layout: new VerticalLayout({ gap: 5, alignH: 'justify' }), arrowShow: true, waits: true,
    });
    pageRanking(this.#list, () => this.#type);
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    user.rank.openViewRankData(this.#type, TableReader.row('rank_ranklist', this.#type)?.showlimit ?? PAGE).catch(tolerate);
  }

  @observer protected drawRanking(): void {
    const { as = [], me } = user.rank.ranking(this.#type) ?? {};
    this.#list.setListData(as.map((entry) => rowOf(entry, entry.i === me?.i)));
    this.rankGrp.visible = me !== undefined;
    if (me) this.rankGrp.data = rowOf(me, true);
  }
}

const rowOf = ({ r, n, icon, srv, v }: RankEntry, isOwn: boolean) => ({
  rank: r, name: n, guild: srv, head: TableReader.row('skin_base', icon ?? 0)?.picture, value: i18n(STEPS, BigNumUtils.format(v)), isOwn,
});
