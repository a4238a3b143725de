import { i18n, tr2 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { closeView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import '../../ui/screen/StatePanel.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import { LegionDungeonViewModel, type PassAwardRow } from './LegionDungeonViewModel.ts';

const Text = { claimAll: 1525, floor: 1526, progress: 1527, claim: 1528, go: 1529 } as const;
const GAP = 6;

export interface LegionDungeonPassAwardPopView extends Skins.LegionDungeonPassAwardPopSkin {}

/** What each member gets once the legion has passed a floor. */
@UIDef(['skins.LegionDungeonPassAwardPopSkin', 'skins.LegionDungeonPassAwardItemRendererSkin'], Layer.UI_Popup_Top)
export class LegionDungeonPassAwardPopView extends PopupView {
  readonly #dungeon = LegionDungeonViewModel.getInst();
  #list!: ListBind<LegionDungeonPassAwardItemRenderer>;

  protected override init(): void {
    super.init();
    this.btnAll.label = i18n(Text.claimAll);
    const claim = () => this.#dungeon.getAllPassAward();
    claimsAll(this.btnAll, { waits: () => this.#dungeon.isPassAwardRed, claim, otherwise: claim });
    this.btnAll.addComponent(Reddot).listener = () => this.#dungeon.isPassAwardRed;
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionDungeonPassAwardItemRenderer, renderSkin: 'skins.LegionDungeonPassAwardItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: GAP }),
    });
  }

  @observer protected updateList(): void {
    // what waits comes first
    const rows = this.#dungeon.passAwardItemDatas.map((row) => ({ id: row.lvId, ...row }));
    this.#list.setListData(rows.sort((a, b) => Number(a.isGet) - Number(b.isGet))).startAt(0);
  }
}

interface LegionDungeonPassAwardItemRenderer extends Skins.LegionDungeonPassAwardItemRendererSkin {}

class LegionDungeonPassAwardItemRenderer extends ListRow<PassAwardRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGet.onclick = () => this.#take();
    this.btnGet.addComponent(Reddot).listener = () => this.data?.isFinish && !this.data.isGet;
  }

  protected override dataChanged(): void {
    const { lvId, awards, progress, isFinish, isGet } = this.data;
    this.labFloor.text = i18n(Text.floor, lvId);
    this.labProgress.textFlow = tr2(i18n(Text.progress, isFinish ? TextColor._GREEN : TextColor._RED, progress, lvId));
    this.awards.showAwards(awards);
    this.panel.showState(isFinish && !isGet ? RewardState.NOTGET : RewardState.NOTATTAIN);
    this.imgGet.visible = isGet;
    this.btnGet.visible = !isGet;
    this.btnGet.showGift(i18n(isFinish ? Text.claim : Text.go), isFinish);
    this.btnGet.getComponent(Reddot)?.redUpdate();
  }

  #take(): unknown {
    const dungeon = LegionDungeonViewModel.getInst();
    if (this.data.isFinish) return dungeon.getPassAward(this.data.lvId);
    dungeon.jumpBossPos();
    return closeView('LegionDungeonPassAwardPopView');
  }
}
