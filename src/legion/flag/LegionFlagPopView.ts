import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { wallTime } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionFlagPart } from '../LegionDefine.ts';
import { type LegionFlagRowData, LegionViewModel } from '../LegionViewModel.ts';
import './LegionFlag.ts';

/** What a piece is given for: texts by the kind of its target. */
const TARGETS: Readonly<Record<number, number>> = { 101: 1380, 102: 1381, 103: 1382, 104: 1298 };
const LOCKED = 1383;
const GRID = { columns: 3, gapH: 36, gapV: 27, paddingTop: 4, paddingBottom: 16, paddingLeft: 10 };
const BONUS = { line: 30, frame: 65 };
const SECOND = 1000;
/** Pieces are drawn as large as their row has room for them. */
const SIZES: Readonly<Record<number, readonly [width: number, height: number]>> = {
  [LegionFlagPart.BADGE]: [116, 116], [LegionFlagPart.FLAG]: [82, 117], [LegionFlagPart.ICON]: [92, 92],
};

export interface LegionFlagPopView extends Skins.LegionFlagPopSkin {}

/** The pieces of the legion's flag, part by part. Everybody may try them; who has the right puts them on. */
@UIDef(['skins.LegionFlagPopSkin', 'skins.LegionFlagItemRendererSkin', 'skins.LegionAttrTipItemSkin', 'skins.LegionFlagSkin'], Layer.UI_Popup_Top)
export class LegionFlagPopView extends PopupView {
  readonly #legion = LegionViewModel.getInst();
  #list!: ListBind<LegionFlagItemRenderer>;

  protected override init(): void {
    showsChosen(this, () => [this.tabs.currentId, ...Object.values(this.#legion.selectFlagIdMap)].join());
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionFlagItemRenderer, renderSkin: 'skins.LegionFlagItemRendererSkin', layout: new TileLayout(GRID), tileDist: 1, arrowShow: false,
    });
    this.btnChange.onclick = () => this.#legion.replaceFlag();
    this.btnAttr.onclick = () => openView('LegionFlagAttrPopView');
  }

  override open(): void {
    super.open();
    const onButtonClick = (index: number) => {
      this.#list.itemList.scrollToTop();
      this.#legion.changeFlagView(index);
      return index;
    };
    openTabs(this, this.tabs, this.#legion.flagTabDatas.map((tab) => ({ ...tab, onButtonClick })), this.tabs.width);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.tabs.dispose();
    this.#legion.clearData();
  }

  @observer protected updateFlag(): void {
    this.flag.updateData(this.#legion.waitFlagData);
  }

  @observer protected updateList(): void {
    this.#list.setListData(this.#legion.flagItemDatas);
  }

  @observer protected updateBonus(): void {
    const bonuses = this.#legion.techplusData;
    this.grpBonus.visible = bonuses.length > 0;
    this.grpBonus.height = BONUS.line * bonuses.length + BONUS.frame;
    this.grpLines.removeChildren();
    for (const { k, v } of bonuses) this.grpLines.addChild(new LegionAttrTipItem(HeroUtils.getAttrStr(k, v)));
  }

  @observer protected updateRight(): void {
    this.btnChange.visible = this.#legion.may('flag');
  }
}

interface LegionAttrTipItem extends Skins.LegionAttrTipItemSkin {}

/** What a piece adds to one attribute. */
class LegionAttrTipItem extends Component {
  constructor(text: string) {
    super();
    this.skinName = 'skins.LegionAttrTipItemSkin';
    this.labAttr.textFlow = tr2(text);
  }
}

interface LegionFlagItemRenderer extends Skins.LegionFlagItemRendererSkin {}

class LegionFlagItemRenderer extends ListRow<LegionFlagRowData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => {
      if (this.data.isLock) ToastUtils.show(LOCKED);
      else LegionViewModel.getInst().selectFlag(this.data.configData.id);
    };
  }

  protected override dataChanged(): void {
    const { configData: { name, icon, position, target }, time, isSelect, isLock } = this.data;
    const [width, height] = SIZES[position];
    Object.assign(this.imgIcon, { source: icon, width, height });
    this.labName.text = name;
    this.imgSelect.visible = isSelect;
    this.grpLock.visible = isLock;
    const [kind, value] = target.split(':');
    this.labLock.text = isLock ? i18n(TARGETS[Number(kind)], BigNumUtils.format(value)) : '';
    const { flagLastTimestamp } = user.legion;
    const left = flagLastTimestamp ? time * SECOND - (wallTime() - flagLastTimestamp) : 0;
    this.grpTime.visible = left > 0;
    if (left > 0) this.labTime.start(left, () => (this.grpTime.visible = false));
  }
}
