import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { serverRank, ServerRankRow } from '../../fort/ranking/ServerRankRow.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonRankRewardItem } from '../../ui/popups/CommonRankRewardItem.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';
import { showStanding } from './showStanding.ts';

const RANKING = 22;
const SIZE = 100;
/** The podium stands large and free until the list needs the room; before the first quiz, above what its places win. */
const SCENE = { full: { sceneBottom: 860, thingWidth: 216 }, few: { sceneBottom: 500, thingWidth: 440 } };
const FEW = 4;
const PODIUM = 3;

export interface RiddleRankView extends Skins.RiddleRankSkin {}

/** The players of all servers by their scores. */
@UIDef(['skins.RiddleRankSkin', 'skins.CommRankRowSkin', 'skins.CommonRankRewardItemSkin'])
export class RiddleRankView extends Fragment {
  #list!: ListBind<ServerRankRow>;
  #prizes!: ListBind<CommonRankRewardItem>;

  override onCreateView(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ServerRankRow, layout: new VerticalLayout({ gap: 5 }), arrowShow: true, waits: true, nothing: [this.labNone, this.grpFirst],
    });
    this.#prizes = this.grpFirst.addComponent(ListBind).initialize({
      render: CommonRankRewardItem, renderSkin: 'skins.CommonRankRewardItemSkin', layout: new VerticalLayout({ gap: 4, alignH: 'justify' }), arrowShow: false,
    });
    super.onCreateView();
  }

  override open(): void {
    super.open();
    void user.rank.openViewRankData(RANKING, SIZE);
  }

  @observer protected updateTime(): void {
    showTimeLeft(this.page, RiddleViewModel.getInst().getModel());
  }

  @observer protected updateView(): void {
    const { as = [], me } = user.rank.ranking(RANKING) ?? {};
    Object.assign(this.page, as.length > FEW ? SCENE.full : SCENE.few);
    this.page.arrange();
    this.#prizes.setListData(RiddleViewModel.getInst().prizeRows.slice(0, PODIUM));
    this.#list.setListData(as.map((entry) => ({ ...serverRank(entry, BigNumUtils.format(entry.v)), isOwn: entry.i === me?.i })));
    showStanding(this);
  }
}
