import { i18n } from '../../core/i18n.ts';
import { BraveTrialsRewardKind } from '../../core/kinds/featureKinds.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { awardIcons, iconsAt, showIcons } from './barrierIcons.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';

const Text = { first: 2590 } as const;
const TAB = { width: 312, height: 64, labSize: 24 };
const GAP = 8;
const SEEN = 5;
const LAID_OUT = 4;
const { PASS, ACHIEVEMENT } = BraveTrialsRewardKind;

interface Row {
  barrierId: number;
  passRewards: string;
  type: number;
}

export interface BraveRewardOverviewView extends Skins.BraveRewardOverviewSkin {}

/** What every barrier gives, and what there is for the first one at a milestone. */
@UIDef(['skins.BraveRewardOverviewSkin', 'skins.BraveRewardOverviewRendererSkin'], 'UI_Popup_Top')
export class BraveRewardOverviewView extends PopupView {
  #pass!: ListBind<BraveRewardOverviewRenderer>;
  #achievements!: ListBind<BraveRewardOverviewRenderer>;

  protected override init(): void {
    super.init();
    [this.#pass, this.#achievements] = [this.grpList1, this.grpList2].map((group) => group.addComponent(ListBind).initialize({
      render: BraveRewardOverviewRenderer, renderSkin: 'skins.BraveRewardOverviewRendererSkin', layout: new VerticalLayout({ gap: GAP }),
    }));
    this.tabView.setBtnHashData(BraveTrialsViewModel.getInstance().rewardTabViewDatas.map((tab) => ({ ...tab, tabBtnData: TAB })));
  }

  override open(): void {
    super.open();
    this.tabView.onButtonClick(0);
    this.#pass.itemList.scrollToTop();
    this.#achievements.itemList.scrollToTop();
    App.TimerMgr.doFrame(LAID_OUT, 1, this.#scroll, this);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
  }

  @observer protected changeView(): void {
    const isPass = this.tabView.currentId === PASS;
    this.imgPass.visible = this.grpList1.visible = isPass;
    this.imgAchievement.visible = this.grpList2.visible = !isPass;
    this.labTips.text = isPass ? '' : i18n(Text.first);
    if (isPass) {
      this.#pass.setListData(TableReader.rows('bravetrial_barrier').map(({ id, passrewards }): Row => (
        { barrierId: id, passRewards: passrewards, type: PASS }
      )));
    } else {
      this.#achievements.setListData([...BraveTrialsConfig.getPassRewards().values()].map(({ barrierid, ppassrewards }): Row => (
        { barrierId: barrierid, passRewards: ppassrewards, type: ACHIEVEMENT }
      )));
    }
  }

  /** The barrier passed last comes to the top. */
  #scroll() {
    const { o } = BraveTrialsModel.getInstance().data;
    if (o > SEEN) this.#pass.itemList.scrollToItem3(o - 1);
  }
}

interface BraveRewardOverviewRenderer extends Skins.BraveRewardOverviewRendererSkin {}

class BraveRewardOverviewRenderer extends ListRow<Row | undefined> {
  #awards!: CommIconContainer;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#awards = iconsAt(this, 207, 19, 0.8);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { barrierId, passRewards, type } = this.data;
    this.labLv.text = String(barrierId);
    this.imgReach.visible = type === PASS && barrierId <= BraveTrialsModel.getInstance().data.o;
    showIcons(this.#awards, awardIcons(passRewards), 23);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#awards.clear();
  }
}
