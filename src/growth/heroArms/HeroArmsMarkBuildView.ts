import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { HeroArmsMarkConst } from './HeroArmsMarkConst.ts';
import { HeroArmsViewModel } from './HeroArmsViewModel.ts';
import type { HeroArmsMarkBuildData } from './marks.ts';

const PAST_ALPHA = 0.4;

export interface HeroArmsMarkBuildView extends Skins.HeroArmsMarkBuildViewSkin {}

/** Draws the marks anew that aren't locked: as they are now, beside what will become of them. */
@UIDef(['skins.HeroArmsMarkBuildViewSkin', 'skins.HeroArmsMarkBuildItemSkin'], 'UI_Popup_Top')
export class HeroArmsMarkBuildView extends PopupView {
  readonly #model = HeroArmsViewModel.getInst();
  #columns: ListBind<HeroArmsMarkBuildItem>[] = [];

  protected override init(): void {
    super.init();
    this.btn.onclick = () => this.#model.heroArmsMarkReBuild(this.#model.curUid);
    this.#columns = [this.leftGrp, this.rightGrp].map((group) => group.addComponent(ListBind).initialize({
      render: HeroArmsMarkBuildItem, renderSkin: 'skins.HeroArmsMarkBuildItemSkin', layout: new VerticalLayout({ gap: 8 }),
    }));
  }

  override open(): void {
    super.open();
    for (const column of this.#columns) column.itemList.scrollToTop();
    const model = this.#model;
    const uid = model.curUid;
    model.setBuildShowList(model.getMarkBuildShowList(uid, false, false, true), model.getMarkBuildShowList(uid, true, true, false));
  }

  override close(): void {
    super.close();
    this.#model.clearBuildShowList();
  }

  @observer protected updateCost(): void {
    showCost(this.cost, HeroArmsConfig.markCost);
  }

  @observer protected updateView(): void {
    this.#model.buildShowList.forEach((marks, column) => this.#columns[column].setListData(marks));
  }
}

interface HeroArmsMarkBuildItem extends Skins.HeroArmsMarkBuildItemSkin {}

/** A slot: its mark, a question mark, or nothing. */
class HeroArmsMarkBuildItem extends ListRow<HeroArmsMarkBuildData | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.skillGrp.addComponent(Click).trigger = () => {
      const { data } = this;
      if (data?.canLock) HeroArmsViewModel.getInst().heroArmsMarkLock(data.armId, data.pos);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { isNone, isShowWenHao, isUnLock, canLock, icon, quality = 0, desc, text = '', isLock } = this.data;
    this.skinState = isUnLock ? 'now' : 'after';
    this.noneGrp.visible = !isNone && isShowWenHao;
    this.hasGrp.visible = !isNone && !isShowWenHao;
    // what it was before the last draw
    this.hasGrp.alpha = canLock ? 1 : PAST_ALPHA;
    this.lockTxt.visible = isUnLock;
    if (!this.hasGrp.visible) return;
    this.icon.source = icon;
    this.qualityImg.source = HeroArmsMarkConst.qualitySource[quality];
    this.bg.source = ItemUtils.getDeployFrameByQuality(quality);
    this.descTxt.text = desc ?? '';
    this.lockGrp.visible = isLock === true;
    ColorUtils.setTextColorByQuality(this.nameTxt, text, quality);
  }
}
