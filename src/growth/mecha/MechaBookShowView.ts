/*
 * Lists the mecha books in a popup, where each row shows its mechas, what it gives now and next,
 * and a button to activate or raise it. The popup only hands the view model's list over; a row
 * then works out its own state from MechaViewModel whenever its data changes. A tap sends the
 * book's group id back to the same model. The inner list of a row takes bare mecha ids as its
 * data.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { getAttrName, getAttrValue, shownAttr } from '../../core/values/getAttrStr.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { type BookRow, MechaConfig } from './MechaConfig.ts';
import { MechaUtils } from './MechaUtils.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const Text = {
  about: 2014, needsBoth: 2015, needsStars: 2016, next: 2017, now: 2018, activate: 710, raise: 28, top: 134,
} as const;

export interface MechaBookShowView extends Skins.MechaBookShowViewSkin {}

/** Books: pairs of mechas that strengthen the army once the player has both. */
@UIDef(['skins.MechaBookShowViewSkin', 'skins.MechaBookItemSkin', 'skins.MechaBookShowItemSkin'], 'UI_Popup_Top')
export class MechaBookShowView extends PopupView {
  protected override init(): void {
    super.init();
    this.labDes.textFlow = tr1(Text.about);
    this.labDes.addComponent(Click).trigger = () => openView('MechaBookAttrView');
    this.grpList.addComponent(ListBind).initialize({
      render: MechaBookItem, renderSkin: 'skins.MechaBookItemSkin', layout: new VerticalLayout({ gap: 10 }), arrowShow: true,
    }).setListData(MechaViewModel.getInst().bookShowList);
  }
}

interface MechaBookItem extends Skins.MechaBookItemSkin {}

/** A book: its two mechas, what it gives, and what it takes to go on. */
class MechaBookItem extends ListRow<BookRow | undefined> {
  /**
   * Set in dataChanged and read by the button, so a tap follows the state that the row last drew.
   * It is false until data has come.
   */
  #canAct = false;
  #mechas!: ListBind<MechaBookShowItem>;
  readonly #model = MechaViewModel.getInst();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#mechas = this.itemGrp.addComponent(ListBind)
      .initialize({ render: MechaBookShowItem, renderSkin: 'skins.MechaBookShowItemSkin', layout: new HorizontalLayout({ gap: 8 }) });
    this.btn.onclick = () => (this.#canAct ? this.#model.mechaActBook(this.data!.groupid) : undefined);
    // The dot asks the model afresh, level included, and doesn't use #canAct, so its answer
    // doesn't depend on when the row was last drawn. A row without data has no dot.
    this.btn.addComponent(Reddot).listener = () => {
      const { data } = this;
      return data !== undefined && this.#model.singleBookCanUp(data.groupid, this.#model.getBsDataVo(data.groupid));
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    // Without data the row keeps what it drew before.
    if (!data) return;
    const model = this.#model;
    const { groupid: group, img } = data;
    const level = model.getBsDataVo(group);
    // The ids come as one text joined by semicolons: "50001;50002" becomes [50001, 50002]. The two
    // name labels take places 0 and 1, so the text needs at least two ids, both with a row in
    // mecha_base.
    const kinds = data.mechaid.split(';').map(Number);
    this.imgBook.source = img || undefined;
    [this.nameTxt1, this.nameTxt2].forEach((label, place) => {
      const { name, quality } = MechaConfig.getMechaBaseVo(kinds[place])!;
      ColorUtils.setTextColorByQuality(label, name, quality);
    });
    this.#mechas.setListData(kinds);
    for (const label of [this.curAttrTxt, this.nextAttrTxt]) label.textColor = model.getMechaBookTxtColor(group, false);
    const isActive = model.isBookAcitive(group);
    // The check for the highest level counts only for an active book, so an inactive one can't
    // appear as finished.
    const isTop = isActive && model.isBookMaxLv(group, level);
    this.#canAct = model.singleBookCanUp(group, level);
    UIUtils.setBtnTouchEnable(this.btn, this.#canAct);
    // The word serves twice: on the button below the top level, and in front of the line that
    // tells what the next step gives.
    const action = i18n(isActive ? Text.raise : Text.activate);
    this.btn.label = isTop ? i18n(Text.top) : action;
    // No tip when the button works or nothing is left to gain. Otherwise an active book asks for
    // stars and an inactive one for its mechas.
    this.tipsTxt.text = this.#canAct || isTop ? '' : i18n(isActive ? Text.needsStars : Text.needsBoth);
    // An inactive book gives nothing yet, so its first line already previews the next level and
    // the second stays empty. Inactive at level 0: the first line shows level 1. Active at level 2
    // below the top: the lines show 2 and 3. At the top only the first line is filled.
    this.curAttrTxt.textFlow = isActive ? this.#attributeAt(level) : this.#attributeAt(level + 1, action);
    this.nextAttrTxt.textFlow = isActive && !isTop ? this.#attributeAt(level + 1, action) : [];
  }

  /**
   * With a prefix the line uses the text for a coming level, without one the text for the present
   * level. The name is looked up by the key that shownAttr returns, but the value is formatted by
   * the original key.
   */
  #attributeAt(level: number, prefix?: string) {
    const group = this.data!.groupid;
    const { k, v } = MechaUtils.getAttrBookValue(group, level);
    const line = [getAttrName(shownAttr(k)), this.#model.getMechaBookTxtColor(group, true), getAttrValue(k, v)];
    return prefix ? tr1(Text.next, prefix, ...line) : tr1(Text.now, ...line);
  }
}

interface MechaBookShowItem extends Skins.MechaBookShowItemSkin {}

/** A kind of mecha, grey until the player has one, and the most stars that one of theirs has. */
class MechaBookShowItem extends ListRow<number> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const model = MechaViewModel.getInst();
    this.grpIcon.show({ itemData: MechaConfig.getMechaBaseVo(this.data) as ItemRow, isClick: false });
    // Only the icon turns grey; the star label lies outside the filter.
    UIUtils.setGrayFilter(this.grpIcon, !model.isHasMechaByTid(this.data));
    this.labStar.text = model.findMechaMaxStar(this.data);
  }
}
