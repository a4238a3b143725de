/*
 * Provides the two popups in which the giver and the receiver of a replacement are picked. Picker
 * holds what they share, the list, the button and the empty notice, while each subclass says which
 * id counts as chosen and which heroes to show. Taps are handled in HeroReplaceItem, which writes
 * the choice straight to HeroViewModel; the confirm button therefore only closes the popup. The
 * type in each ReplaceChoice tells a row whether it sets the giver or the target.
 */
import { i18n } from '../../../core/i18n.ts';
import { openView } from '../../../core/views.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { TileLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { WorkSelectItem } from '../../../ui/widgets/WorkSelectItem.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import type { ReplaceChoice } from '../Replacement.ts';
import { iconDataOf } from './iconDataOf.ts';

const Text = { about: 3987, empty: 3988, fights: 3989, choose: 3990, confirm: 414 } as const;
const FIRST_GROUP = 1;

/**
 * Typed after the target skin but used with both, so the select skin also needs the parts named in
 * Picker, such as tipsTxt, emptyTxt, itemGrp and btn.
 */
interface Picker extends Omit<Skins.HeroReplaceTargetSkin, never> {}

/** Heroes to choose from; a tap chooses at once. */
abstract class Picker extends PopupView {
  protected readonly model = HeroViewModel.getInst();
  protected list!: ListBind<HeroReplaceItem>;

  /**
   * The id of the hero picked in this popup, with 0 for none; the button's look and its click both
   * depend on it.
   */
  protected abstract get chosen(): number;

  protected override init(): void {
    this.tipsTxt.text = i18n(Text.about);
    this.emptyTxt.text = i18n(Text.empty);
    this.btn.label = i18n(Text.confirm);
    this.btn.onclick = () => {
      // Nothing is committed here, because the tap has already stored the choice.
      if (this.chosen) this.closeWidget();
      else ToastUtils.showTipsDownToUp(i18n(Text.choose));
    };
    this.list = this.itemGrp.addComponent(ListBind).initialize({
      render: HeroReplaceItem, layout: new TileLayout({ columns: 5, gapH: 14, gapV: 12 }), tileDist: 1, arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.list.itemList.scrollToTop();
  }

  override close(): void {
    super.close();
    // Forgets the last tap, so that the first tap after reopening chooses and does not open the
    // details.
    this.model.curClickId = 0;
  }

  @observer protected drawButton(): void {
    this.btn.isOff = !this.chosen;
  }

  /**
   * With no choices the button goes along with the list, and only the empty notice stays.
   */
  protected show(choices: readonly ReplaceChoice[]): void {
    this.list.setListData(choices);
    this.emptyTxt.visible = !choices.length;
    this.itemGrp.visible = this.btn.visible = choices.length > 0;
  }
}

export interface HeroReplaceSelectView extends Skins.HeroReplaceSelectSkin {}

/** Who gives his growth. */
@UIDef(['skins.HeroReplaceSelectSkin', 'skins.HeroReplaceItemSkin', 'skins.WorkSelectItemSkin'], 'UI_Popup_Top')
export class HeroReplaceSelectView extends Picker {
  #group = FIRST_GROUP;

  protected override get chosen(): number {
    return this.model.curChooseId;
  }

  protected override init(): void {
    super.init();
    for (const { id, name } of HeroConfig.getDisPlaces()) {
      // The group id is stored as the filter's name, which #choose compares to find the one to
      // mark.
      const filter = this.selectGrp.addChild(Object.assign(new WorkSelectItem(), { name: String(id) }));
      filter.updateName(name);
      filter.addComponent(Click).trigger = () => this.#choose(id);
    }
  }

  override open(): void {
    super.open();
    // Each opening starts again with the first group, whatever filter was used last.
    this.#choose(FIRST_GROUP);
  }

  /**
   * Runs as an observer for changes in the model, and is also called by #choose, because #group is
   * a plain field whose change no observer notices.
   */
  @observer protected drawList(): void {
    this.show(this.model.getReplaceSelectList(this.#group));
  }

  #choose(group: number) {
    this.#group = group;
    for (const filter of this.selectGrp.children as WorkSelectItem[]) filter.updateSelect(filter.name === String(group));
    this.drawList();
  }
}

export interface HeroReplaceTargetView extends Skins.HeroReplaceTargetSkin {}

/** Who gets it. */
@UIDef(['skins.HeroReplaceTargetSkin', 'skins.HeroReplaceItemSkin'], 'UI_Popup_Top')
export class HeroReplaceTargetView extends Picker {
  protected override get chosen(): number {
    return this.model.curTargetId;
  }

  @observer protected drawList(): void {
    this.show(this.model.replaceTargetList);
  }
}

interface HeroReplaceItem extends Skins.HeroReplaceItemSkin {}

class HeroReplaceItem extends ListRow<ReplaceChoice | undefined> {
  readonly #model = HeroViewModel.getInst();

  constructor() {
    super();
    this.skinName = 'skins.HeroReplaceItemSkin';
    this.addComponent(Click).trigger = () => this.#tapped();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { type, heroVo } = this.data;
    const { curChooseId, curTargetId } = this.#model;
    // A pos other than 0 means that the hero fights: he gets the mark and a grey icon, and #tapped
    // refuses to choose him.
    this.fightImg.visible = heroVo.pos !== 0;
    this.itemGrp.show(iconDataOf(heroVo));
    UIUtils.setGrayFilter(this.itemGrp, heroVo.pos !== 0);
    // Rows of type 1 compare with the giver, others with the target.
    this.selectImg.visible = heroVo.id === (type === 1 ? curChooseId : curTargetId);
  }

  /** The first tap chooses, the second tells more. */
  #tapped() {
    const model = this.#model;
    const { type, heroVo } = this.data!;
    const { id, pos } = heroVo;
    // Tapping 21002 stores his id; tapping him again opens his details and resets it to 0, so a
    // third tap counts as a first one. Tapping another hero in between starts over with that hero.
    if (model.curClickId === id) {
      void openView('HeroInfoPopView', [id, heroVo]);
      model.curClickId = 0;
    } else {
      model.curClickId = id;
    }
    // Checked after the lines above, so a fighting hero can still be looked at with a second tap,
    // though not chosen.
    if (pos) {
      ToastUtils.showTipsDownToUp(i18n(Text.fights));
      return;
    }
    if (type === 2) {
      model.setCurTargetId(id);
      return;
    }
    const group = model.checkInReplace(id);
    // A result of 0 keeps the present type, and the hero is still set as the giver.
    if (group) model.setCurChooseType(group);
    model.setCurChooseId(id);
  }
}
