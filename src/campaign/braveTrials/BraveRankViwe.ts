import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel, type PassRow } from './BraveTrialsViewModel.ts';

const Text = { about: 2562, barrier: 2563, time: 2564, forAll: 2565, nobody: 2566 } as const;
const DATE_AND_TIME = 2;
const ICON = { x: 488, y: 49, scaleX: 0.8, scaleY: 0.8 };
const ABOVE_GROUND = 1;

/** What can be taken comes first, what was taken last. */
const turnOf = ({ playerInfo, r }: PassRow) => (r ? 2 : playerInfo ? 0 : 1);

export interface BraveRankViwe extends Skins.BraveTrialsRankSkin {}

/** The milestones: who was the first of the server to pass each, and what everybody gets for it. */
@UIDef('skins.BraveTrialsRankSkin')
export class BraveRankViwe extends Fragment {
  #list!: ListBind<BraveTrialsRankRenderer>;

  override onCreateView(): void {
    this.labTips.text = i18n(Text.about);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: BraveTrialsRankRenderer, renderSkin: 'skins.BraveTrialsRankRendererSkin', layout: new VerticalLayout({ gap: 8 }),
    });
    super.onCreateView();
  }

  @observer protected setRankList(): void {
    this.#list.setListData(BraveTrialsViewModel.getInstance().btRankPassDatas.toSorted((a, b) => turnOf(a) - turnOf(b)));
  }
}

interface BraveTrialsRankRenderer extends Skins.BraveTrialsRankRendererSkin {}

class BraveTrialsRankRenderer extends ListRow<PassRow | undefined> {
  #icon: CommIcon | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labAllPlayer.text = i18n(Text.forAll);
    this.labTips.text = i18n(Text.nobody);
    this.grpRew.addComponent(Click).trigger = () => this.#claim();
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { playerInfo, passInfo } = this.data;
    this.labTitle.text = i18n(Text.barrier, passInfo.barrierid);
    this.labTips.visible = !playerInfo;
    this.labName.visible = this.labTime.visible = playerInfo !== undefined;
    this.avatar.source = playerInfo && TableReader.getConfig().skin_base?.get(playerInfo.k.icon)?.picture;
    if (playerInfo) {
      this.labName.text = playerInfo.k.n;
      this.labTime.textFlow = tr1(Text.time, DateUtils.formatByType(Number(playerInfo.v), DATE_AND_TIME));
    }
    const { k, v } = keyValues.toPair(passInfo.allpassrewards);
    this.#icon ??= this.addChildAt(Object.assign(CommIcon.create(), ICON), ABOVE_GROUND);
    this.#icon.updatData({ itemData: ItemConfig.getData(k), count: v });
    UIUtils.setGrayFilter(this.#icon, !playerInfo);
    this.#drawClaim();
  }

  protected override leftStage(): void {
    super.leftStage();
    if (this.#icon) UIUtils.setGrayFilter(this.#icon, false);
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }

  async #claim() {
    if (!this.data) return;
    await BraveTrialsModel.getInstance().getPassReward(this.data.lv);
    this.#drawClaim();
  }

  #drawClaim() {
    const { lv, playerInfo } = this.data!;
    // the rows may be older than the last claim
    const isTaken = BraveTrialsModel.getInstance().receiveDatas.includes(lv);
    this.imgReceive.visible = isTaken;
    const isReady = playerInfo !== undefined && !isTaken;
    this.grpRew.visible = this.imgRed.visible = isReady;
    this.imgBg.source = isReady ? 'com_bg_panel_ready_png' : 'com_bg_panel_png';
  }
}
