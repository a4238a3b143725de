import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click, holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

const Text = { choose: 425, confirm: 8256, floor: 8257 } as const;
const WIDTH = 600;

type Prize = PirateTreasureViewModel['finalReward'][number];

interface PirateTreasureFinalItem extends Skins.PirateTreasureFinalItemSkin {}

class PirateTreasureFinalItem extends ListRow<(Prize & { onTap(): void }) | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.data?.onTap();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { award: { k, v }, isSel, isMeet } = this.data;
    this.grpIcon.show({ itemData: ItemConfig.getData(k), count: v, isBottom: true });
    this.grpCheck.visible = isSel;
    UIUtils.setGrayFilter(this.grpIcon, !isMeet);
  }
}

export interface PirateTreasureFinalView extends Skins.PirateTreasureFinalSkin {}

/** Which grand prize shall lie beside the way down? The first tap marks one, the second shows its details. */
@UIDef(['skins.PirateTreasureFinalSkin', 'skins.PirateTreasureFinalItemSkin'], 'UI_Popup_Top')
export class PirateTreasureFinalView extends PopupView {
  readonly #model = PirateTreasureViewModel.getInst();
  #list!: ListBind<PirateTreasureFinalItem>;
  #tapped: number | undefined;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: PirateTreasureFinalItem, renderSkin: 'skins.PirateTreasureFinalItemSkin', layout: new TileLayout({ columns: 4, gapH: 20, gapV: 15 }),
      arrowShow: true,
    });
    this.labTip.text = i18n(Text.choose);
    this.btnSure.showLabel(i18n(Text.confirm));
    this.btnSure.onclick = () => this.#model.reqChooseFinalId();
    holdsUp(this.btnSure, this.grpList);
  }

  override open(): void {
    super.open();
    this.labCus.text = i18n(Text.floor, this.#model.record?.f ?? 1);
    openTabs(this, this.tabButton, this.#model.tabFinalDatas, WIDTH);
  }

  override close(): void {
    super.close();
    this.tabButton.dispose();
  }

  tapPrize({ id, isMeet, award }: Prize): void {
    if (!isMeet || id === this.#tapped) ItemUtils.showDetail(award.k);
    this.#tapped = id;
    if (isMeet) this.#model.setCurFinalAwardId(id);
  }

  @observer protected changeView(): void {
    this.#model.setCurFinalId(this.tabButton.currentId);
    this.#model.setCurFinalAwardId(undefined);
    this.#tapped = undefined;
  }

  @observer protected updateDatas(): void {
    this.#list.setListData(this.#model.finalReward.map((prize) => ({ ...prize, onTap: () => this.tapPrize(prize) })));
  }

  @observer protected updateView(): void {
    this.grpChoose.visible = this.#model.judeCurIsMeetCus;
  }

  @observer protected updateBtn(): void {
    UIUtils.setBtnTouchEnable(this.btnSure, this.#model.curFinalAwardIdx !== undefined);
  }
}
