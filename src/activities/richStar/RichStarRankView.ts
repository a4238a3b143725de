import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { serverRank, ServerRankRow } from '../../fort/ranking/ServerRankRow.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const Text = { steps: 3743, nobody: 8402 } as const;
const PAGE = 20;

export interface RichStarRankView extends Skins.RichStarRankViewSkin {}

/** The players of all servers by the steps that they have walked. */
@UIDef(['skins.RichStarRankViewSkin', 'skins.CommRankRowSkin'])
export class RichStarRankView extends Fragment {
  readonly #own = new ServerRankRow();
  #list!: ListBind<ServerRankRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.rankGrp.addChild(Object.assign(this.#own, { left: 0, right: 0 }));
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ServerRankRow, layout: new VerticalLayout({ gap: 5, alignH: 'justify' }), arrowShow: true, waits: true, nothing: [this.hint],
    });
    this.hint.show(i18n(Text.nobody));
    pageRanking(this.#list, () => this.#type);
  }

  /** Each event may have its own. */
  get #type() {
    return RichStarViewModel.getInst().rankType;
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    void user.rank.openViewRankData(this.#type, TableReader.row('rank_ranklist', this.#type)?.showlimit ?? PAGE);
  }

  @observer protected drawRanking(): void {
    const { as = [], me } = user.rank.ranking(this.#type) ?? {};
    this.#list.setListData(as.map((entry) => ({ ...rowOf(entry), isOwn: entry.i === me?.i })));
    this.rankGrp.visible = me !== undefined;
    if (me) this.#own.showOwn(rowOf(me));
  }
}

const rowOf = (entry: RankEntry) => serverRank(entry, i18n(Text.steps, BigNumUtils.format(entry.v)));
