import { i18n } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { HeroArmsMarkConst } from './HeroArmsMarkConst.ts';
import { HeroArmsViewModel } from './HeroArmsViewModel.ts';
import { type HeroArmsMarkBookGroupData, markValue } from './marks.ts';

const VALUE = 7553;
const ATTRIBUTES = 1;
const STRIP = 616;
/** Room in an entry beside its text: the letter, and the gap to the next one. */
const ENTRY = 23 + 44;

export interface HeroArmsMarkBookView extends Skins.HeroArmsMarkBookViewSkin {}

/** Every kind of mark, and what it gives in each quality. */
@UIDef(['skins.HeroArmsMarkBookViewSkin', 'skins.HeroArmsMarkBookItemSkin', 'skins.HeroArmsMarkBookAttrItemSkin'], 'UI_Popup_Top')
export class HeroArmsMarkBookView extends PopupView {
  readonly #model = HeroArmsViewModel.getInst();
  #lists: ListBind<HeroArmsMarkBookItem>[] = [];

  protected override init(): void {
    super.init();
    this.#lists = [this.attrGrp, this.skillGrp].map((group) => group.addComponent(ListBind).initialize({
      render: HeroArmsMarkBookItem, renderSkin: 'skins.HeroArmsMarkBookItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    }));
  }

  override open({ index = 0 }: { index?: number } = {}): void {
    super.open();
    for (const list of this.#lists) list.itemList.scrollToTop();
    openTabs(this, this.tabView, this.#model.btnTabBookDatas, STRIP, index);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.dispose();
  }

  @observer protected updateView(): void {
    const { currentIndex } = this.tabView;
    [this.attrGrp, this.skillGrp].forEach((group, tab) => {
      group.visible = tab === currentIndex;
    });
    this.#lists[currentIndex].setListData(this.#model.getMarkBookShowList(currentIndex + 1));
  }
}

interface Entry {
  quality: number;
  text: string;
}

interface HeroArmsMarkBookItem extends Skins.HeroArmsMarkBookItemSkin {}

/** A kind of mark, shown as the best of it. */
class HeroArmsMarkBookItem extends ListRow<HeroArmsMarkBookGroupData | undefined> {
  #attributes!: ListBind<HeroArmsMarkBookAttrItem>;
  #talents!: ListBind<HeroArmsMarkBookAttrItem>;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const row = { render: HeroArmsMarkBookAttrItem, renderSkin: 'skins.HeroArmsMarkBookAttrItemSkin' };
    this.#attributes = this.attrGrp.addComponent(ListBind)
      .initialize({ ...row, tileDist: 1, layout: new TileLayout({ columns: 2, gapV: 4 }) });
    this.#talents = this.skillGrp.addComponent(ListBind).initialize({ ...row, layout: new VerticalLayout({ gap: 4 }) });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const marks = this.data.vos.toSorted((a, b) => b.color - a.color);
    const [best] = marks;
    const isAttribute = best.marktype === ATTRIBUTES;
    this.icon.source = best.icon;
    this.bg.source = ItemUtils.getDeployFrameByQuality(best.color);
    ColorUtils.setTextColorByQuality(this.nameTxt, best.name, best.color);
    // each value below brings its own sign
    this.descTxt.text = isAttribute ? best.desc.replace(/\+$/, '') : '';
    this.attrGrp.visible = isAttribute;
    this.skillGrp.visible = !isAttribute;
    const textOf = isAttribute ? (mark: (typeof marks)[number]) => i18n(VALUE) + markValue(mark) : (mark: (typeof marks)[number]) => mark.desc;
    (isAttribute ? this.#attributes : this.#talents).setListData(marks.map((mark): Entry => ({ quality: mark.color, text: textOf(mark) })));
  }
}

interface HeroArmsMarkBookAttrItem extends Skins.HeroArmsMarkBookAttrItemSkin {}

/** What a mark gives in one quality. */
class HeroArmsMarkBookAttrItem extends ListRow<Entry | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { quality, text } = this.data;
    Object.assign(this.valueTxt, { text, textColor: HeroArmsMarkConst.qualityTxtColor[quality] });
    this.qualityImg.source = HeroArmsMarkConst.qualitySource[quality];
    this.width = ENTRY + this.valueTxt.lines[0].width;
  }
}
