import { observableRef } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isWithin } from '../../engine/display/hits.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click, holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const Text = { about: 425, held: 401, use: 407, owned: 430, none: 431, heldOption: 433 } as const;
const ITEM_DETAIL = 20000;
const NO_LIMIT = -1;

/** An option with what the player sees of it. */
export interface BoxChoice extends CommIconData {
  id: string;
  itemData: ItemRow;
  isSelected: boolean;
  isOwned: boolean;
}
/** Few options stand in the middle. */
export const boxChoices = () => new TileLayout({ columns: 4, gapH: 4, gapV: 8, alignH: 'center' });

/** Whether a level has shown it yet. */
export const isListed = ({ preview = 0 }: ItemRow) => !preview || preview < user.levels.passLevel;
/** A later level opens it, and an earlier one has shown it. */
export const isLocked = ({ preview = 0, condition = 0 }: ItemRow) => {
  const { passLevel } = user.levels;
  return preview < passLevel && passLevel < condition;
};

export interface BagBoxUseView extends Skins.BagBoxUseSkin {}

/** Opens boxes of which one thing can be taken each. */
@UIDef(['skins.BagBoxUseSkin', 'skins.BagBoxUseItemSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class BagBoxUseView extends PopupView {
  @observableRef accessor box: ItemRow | undefined = undefined;
  #entries: BoxChoice[] = [];
  #chosen: string | undefined;
  #list!: ListBind<BagBoxUseItem>;

  protected override init(): void {
    super.init();
    this.labDes.text = i18n(Text.about);
    this.btnUse.label = i18n(Text.use);
    this.btnUse.onclick = () => this.#use();
    // what is in a box is a gift, and its window closes wherever players tap on
    this.btnUse.taps = 'claim';
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: BagBoxUseItem, layout: boxChoices(), tileDist: 1 });
    holdsUp(this.btnUse, this.grpList, this.maxMin);
  }

  override open({ data, targerId }: { data: ItemRow; targerId?: number }): void {
    super.open();
    this.box = data;
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    const options = services.bag.parseMultChooseBox(data);
    this.#entries = options.flatMap(({ i, id, c }): BoxChoice[] => {
      const itemData = ItemConfig.getData(id);
      if (!itemData || !isListed(itemData)) return [];
      const isOwned = services.appearance.getAppearanceTitleHas(itemData.id);
      return [{
        id: i, itemData, count: c, isBottom: true, isClick: true, from: GameEvent.FROM_BOX_CHOOSE, isOwned, isSelected: false,
      }];
    });
    this.#chosen = this.#entries.find(({ itemData, isOwned }) => itemData.id === targerId && !isOwned && !isLocked(itemData))?.id;
    this.showHeld();
    this.maxMin.changeNum(Math.min(Number(user.bag.getCount(data.id)), data.defaultnum ?? 1));
    this.#draw();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.box = undefined;
    this.#entries = [];
    this.#list.setListData([]);
    super.close();
  }

  /** On a slow line the last ones may still be on their way out of the bag. */
  @observer protected showHeld(): void {
    if (!this.box) return;
    const held = Number(user.bag.getCount(this.box.id));
    const { batchusenum = NO_LIMIT } = this.box;
    this.labCount.text = i18n(Text.held) + BigNumUtils.format(held);
    this.maxMin.max = batchusenum === NO_LIMIT ? held : Math.min(held, batchusenum);
    this.maxMin.changeNum(this.maxMin.getInput());
  }

  #choose({ data: { totalData } }: { data: { totalData: BoxChoice } }) {
    // a box among the options shows what is in it: those aren't taken here
    if (!this.#entries.includes(totalData)) return;
    const { id, itemData, isOwned } = totalData;
    if (isOwned) {
      ToastUtils.show(Text.owned);
      return;
    }
    // shown as locked, it must not be sent either
    if (isLocked(itemData)) {
      ToastUtils.showTipsDownToUp(services.bag.lockTextOf(itemData));
      return;
    }
    if (id === this.#chosen) route(ITEM_DETAIL, { data: itemData });
    this.#chosen = id;
    this.#draw();
  }

  #draw() {
    this.#entries = this.#entries.map((entry) => ({ ...entry, isSelected: entry.id === this.#chosen }));
    this.#list.setListData(this.#entries);
    this.btnUse.isOff = this.#chosen === undefined;
  }

  #use() {
    const count = this.maxMin.getInput();
    if (this.#chosen === undefined) {
      ToastUtils.show(Text.none);
      return undefined;
    }
    if (!count) return undefined;
    return closing('BagBoxUseView', user.bag.useItemRequest(this.box!.id, count, this.#chosen));
  }
}

export interface BagBoxUseItem extends Skins.BagBoxUseItemSkin {}

/** An option: a tap takes it, a second one tells what it is. */
export class BagBoxUseItem extends ListRow<BoxChoice> {
  constructor() {
    super();
    this.skinName = 'skins.BagBoxUseItemSkin';
    // with its name and how many there are, not the picture alone, which hears of its taps itself
    this.hollow = false;
    this.addComponent(Click).trigger = ({ target }) => !isWithin(target as DisplayObject, this.grpIcon) && this.#choose();
  }

  #choose() {
    const { data } = this;
    if (data) route(ITEM_DETAIL, { data: data.itemData, from: data.from, totalData: data });
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { itemData, isSelected, isOwned } = data;
    const locked = isLocked(itemData);
    this.grpIcon.show(data);
    this.labLock.visible = locked;
    this.labLock.text = services.bag.lockTextOf(itemData);
    this.labTip.textFlow = tr1(Text.heldOption, BigNumUtils.format(user.bag.getCount(itemData.id)));
    this.imgHave.visible = isOwned;
    this.imgHave.text = i18n(Text.owned);
    this.imgSelected.visible = isSelected && !locked;
    this.imgChoose.visible = isOwned || isSelected || locked;
  }
}
