import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { showRankAwards } from '../ranking/rankAwards.ts';

const Text = { awardsByMail: 2508 } as const;
const Tab = { fight: 0, damage: 1, challenges: 2 } as const;
const GAP = 8;
const ICON_GAP = 9;
/** For the kill, for taking part, and for each challenge. */
const FIGHT_AWARDS = [0, 1, 2];

export interface SpaceTimeRewardMainView extends Skins.SpaceTimeRewardMainViewSkin {}

/** What the fight against the world boss brings. */
@UIDef(['skins.SpaceTimeRewardMainViewSkin', 'skins.SpaceTimeRewardKillItemSkin', 'skins.ForbidRankAwardItemSkin'], Layer.UI_Main_Top)
export class SpaceTimeRewardMainView extends PopupView {
  #fights!: ListBind<SpaceTimeRewardKillItem>;

  protected override init(): void {
    super.init();
    this.tipsTxt.text = i18n(Text.awardsByMail);
    this.#fights = this.killItemGrp.addComponent(ListBind)
      .initialize({ render: SpaceTimeRewardKillItem, renderSkin: 'skins.SpaceTimeRewardKillItemSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true });
  }

  override open(): void {
    super.open();
    openTabs(this, this.tabView, services.spaceTime.btnRewardTabDatas, this.tabView.width);
  }

  override close(): void {
    super.close();
    this.tabView.dispose();
  }

  @observer protected changeView(): void {
    const { currentId: tab = Tab.fight } = this.tabView;
    const isFight = tab === Tab.fight;
    this.killItemGrp.visible = isFight;
    this.rankItemGrp.visible = this.rankImg.visible = !isFight;
    const { damagerRanks, challengeRanks } = services.spaceTime;
    if (isFight) this.#fights.setListData(FIGHT_AWARDS).itemList.scrollToTop();
    else showRankAwards(this.rankItemGrp, tab === Tab.damage ? damagerRanks : challengeRanks);
  }
}

interface SpaceTimeRewardKillItem extends Skins.SpaceTimeRewardKillItemSkin {}

/** One of the awards for the fight itself: its number is the row. */
class SpaceTimeRewardKillItem extends ListRow<number> {
  #awards!: CommIconContainer;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#awards = CommIconContainer.addContainer(this.rewardGrp);
  }

  protected override dataChanged(): void {
    const { spaceTime } = services;
    this.titleImg.source = spaceTime.getRewardTitle(this.data);
    this.descTxt.text = spaceTime.getRewardTitleDesc(this.data);
    showAwardRow(this.#awards, keyValues.str2kv(spaceTime.getSkillReward(this.data), ','), { gap: ICON_GAP });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#awards.clear();
  }
}
