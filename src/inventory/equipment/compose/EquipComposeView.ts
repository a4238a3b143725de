/*
 * Lists the suits that can be made from fragments, under tabs, and lets the player compose their
 * pieces. A click on a tab only changes the selection in the model; `drawSuits` watches the model
 * and refills the list, and `drawReds` does the same for the red dots. Each suit's row builds one
 * item per piece id, and an item follows its own fragment count for as long as it is on stage.
 */
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n, tr1 } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { openView } from '../../../core/views.ts';
import { Component } from '../../../engine/components/Component.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { follow, observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { EquipConfig } from '../EquipConfig.ts';
import { EquipViewModel } from '../EquipViewModel.ts';
import { watchEquip } from '../watchEquip.ts';

/**
 * Taken from the model's getter, so a change to what it returns shows up here as a type error.
 */
type SuitEntry = EquipViewModel['equipSuitComposeDatas'][number];

const Text = { recycle: 948, about: 7542, reds: 949, held: 90, compose: 224, equipment: 879 } as const;

export interface EquipComposeView extends Skins.EquipComposeViewSkin {}

/** Equipment from fragments, suit by suit. */
@UIDef(['skins.EquipComposeViewSkin', 'skins.EquipComposeGroupItemSkin', 'skins.EquipComposeItemSkin'], 'UI_Popup_Top')
export class EquipComposeView extends PopupView {
  readonly #model = EquipViewModel.getInst();
  #list!: ListBind<EquipComposeGroupItem>;

  protected override init(): void {
    super.init();
    // The row class stands further down in the module. That works because `init` runs after the
    // module has loaded; a static field or a decorator argument here could not use it yet.
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: EquipComposeGroupItem, renderSkin: 'skins.EquipComposeGroupItemSkin', layout: new VerticalLayout({ gap: 25 }), arrowShow: true,
    });
    this.labRecycle.textFlow = tr1(Text.recycle);
    this.labRecycle.addComponent(Click).trigger = () => services.work.jumpToView();
    this.labTip1.text = i18n(Text.about);
    this.labTip2.textFlow = tr1(Text.reds);
    this.btnRedSet.addComponent(Click).trigger = () => openView('EquipSetRedView');
  }

  override open(): void {
    super.open();
    this.tabView.setGap(12);
    // The tabs are built at each opening because `close` disposes of them. The spreads keep what
    // the model gave each tab, and only the width and the click handler are replaced.
    this.tabView.setBtnHashData(this.#model.tabEquipComposeData.map((tab) => ({
      ...tab,
      tabBtnData: { ...tab.tabBtnData, width: 151 },
      onButtonClick: (index: number) => {
        // The model is told the tab's own id, not its place in the row, as the two need not be
        // equal.
        this.#model.setCurSelComposeIdx(tab.id);
        this.#list.itemList.scrollToTop();
        return index;
      },
    })));
    // Must follow `setBtnHashData`, since place 0 means the first of the tabs just given.
    this.tabView.onButtonClick(0);
  }

  override close(): void {
    super.close();
    this.tabView.dispose();
  }

  @observer protected drawSuits(): void {
    this.#list.setListData(this.#model.equipSuitComposeDatas);
  }

  /**
   * Dots are updated by tab id on the tabs that exist, so a changed count does not rebuild them or
   * lose the selected tab.
   */
  @observer protected drawReds(): void {
    for (const { id, redFlag } of this.#model.equipComposeTabReds) this.tabView.updateReddotTab(id, redFlag);
  }
}

interface EquipComposeGroupItem extends Skins.EquipComposeGroupItemSkin {}

class EquipComposeGroupItem extends ListRow<SuitEntry | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    // A row may be given no entry, and then keeps its content.
    if (!this.data) return;
    const { title, idArr } = this.data;
    this.labTitle.text = title;
    // The same row can be given another suit later. Without this the new pieces would be added
    // behind the old ones.
    this.grpItems.removeChildren();
    for (const id of idArr) this.grpItems.addChild(new EquipComposeItem(id));
  }
}

interface EquipComposeItem extends Skins.EquipComposeItemSkin {}

/** A piece that its fragments make. */
class EquipComposeItem extends Component {
  #icon: CommIcon | undefined;
  /**
   * Ends the following that `enteredStage` starts.
   */
  #stop: (() => void) | undefined;

  constructor(readonly id: number) {
    super();
    this.skinName = 'skins.EquipComposeItemSkin';
  }

  /**
   * The click handlers are set once with the skin's parts, while the icon and the following are
   * renewed on each entry to the stage.
   */
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnCompose.onclick = () => this.#compose();
    this.grpClick.addComponent(Click).trigger = () => this.#look();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    // Each entry takes an icon from `CommIcon`, and `leftStage` gives it back. The two must stay
    // paired, or icons would pile up in the group.
    this.#icon = this.grpIcon.addChild(CommIcon.create({ itemData: this.#row, isBottom: true, textSize: 18 }));
    this.#icon.onClick = () => this.#look();
    this.#stop = follow(() => this.#drawCount(), { name: 'EquipComposeItem' });
  }

  protected override leftStage(): void {
    super.leftStage();
    // Without this an item taken off the list would go on redrawing at every change of the
    // fragment count.
    this.#stop?.();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }

  get #row() {
    // The id has to be one that `EquipConfig` knows; the methods here take the row's fields
    // without a check.
    return EquipConfig.of(this.id)!;
  }

  #drawCount() {
    const { equippatchid, compose } = this.#row;
    const isEnough = ItemUtils.isEnough(equippatchid, compose);
    const colour = isEnough ? TextColor._GREEN : TextColor._RED;
    this.btnCompose.showLabel(i18n(Text.compose));
    this.btnCompose.isOff = !isEnough;
    this.labRema.textFlow = tr1(Text.held, colour, BigNumUtils.format(user.bag.getCount(equippatchid)), compose);
    // The picture goes by `isEnoughPlusBox` and the button by `isEnough`, so the two can differ
    // for the same piece.
    this.imgCompose.visible = ItemUtils.isEnoughPlusBox(equippatchid, compose);
  }

  #compose() {
    const { equippatchid, compose } = this.#row;
    if (ItemUtils.isEnough(equippatchid, compose)) return user.equip.compose(this.id, 1);
    // With 50 needed and 30 held, 20 are missing. The lower bound of 1 keeps the request from
    // asking for none or fewer. The count passes through `Number` so that it can be subtracted.
    const missing = Math.max(compose - Number(user.bag.getCount(equippatchid)), 1);
    ItemUtils.useItemBox(equippatchid, compose, missing, true, { titleStr: i18n(Text.equipment) });
    return undefined;
  }

  #look() {
    // Passes the id of the table row and no uid, so the window is about the kind of piece and not
    // about one that the player holds.
    watchEquip({ from: GameEvent.FROM_BAG, id: this.id });
  }
}
