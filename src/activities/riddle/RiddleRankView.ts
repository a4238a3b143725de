import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRankRow } from '../../ui/screen/CommRankRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';
import { showStanding } from './showStanding.ts';

const RANKING = 22;
const SIZE = 100;

export interface RiddleRankView extends Skins.RiddleRankSkin {}

/** The players of all servers by their scores. */
@UIDef(['skins.RiddleRankSkin', 'skins.CommRankRowSkin'])
export class RiddleRankView extends Fragment {
  #list!: ListBind;

  override onCreateView(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRankRow, layout: new VerticalLayout({ gap: 5 }), arrowShow: true });
    super.onCreateView();
  }

  override open(): void {
    super.open();
    user.rank.openViewRankData(RANKING, SIZE).catch(() => {});
  }

  @observer protected updateTime(): void {
    showTimeLeft(this.page, RiddleViewModel.getInst().getModel());
  }

  @observer protected updateView(): void {
    void user.rank.riddleRankObserver;
    const { as = [], me } = user.rank.rankDataMap.get(RANKING) ?? {};
    this.grpList.visible = as.length > 0;
    this.labNone.visible = !as.length;
    this.#list.setListData(as.map(({ i, r, n, icon, srv, v }) => ({
      rank: r, name: n, guild: srv, head: TableReader.row('skin_base', icon ?? 0)?.picture, value: BigNumUtils.format(v), isOwn: i === me?.i,
    })));
    showStanding(this);
  }
}
