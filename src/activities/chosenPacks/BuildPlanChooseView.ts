/*
 * Lets the player pick one thing for a box of a pack and hands its position to the callback given
 * at opening. Taps on the list arrive as `FROM_BOX_CHOOSE` events, which `#choose` turns into a
 * mark; `#draw` then renews the list. The button passes the marked position on, or just closes if
 * there is none.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { route } from '../../core/route.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { BagBoxUseItem, boxChoices, type BoxChoice } from '../../inventory/bag/BagBoxUseView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

const CONFIRM = 4;
const ITEM_DETAIL = 20000;

interface Opening {
  selfItems: readonly AwardEntry[];
  /** Gets the position of what was chosen: 1 is the first. */
  okCallBack(position: number): unknown;
}

export interface BuildPlanChooseView extends Skins.BuildPlanChooseViewSkin {}

/** What goes into a box of a pack: a tap marks it, a second one tells what it is. */
@UIDef(['skins.BuildPlanChooseViewSkin', 'skins.BagBoxUseItemSkin'], 'UI_Popup_Top')
export class BuildPlanChooseView extends PopupView {
  #list!: ListBind<BagBoxUseItem>;
  #choices: BoxChoice[] = [];
  /**
   * The marked choice's place as text, counted from 0, so two equal items stay distinct.
   */
  #chosen: string | undefined;

  protected override init(): void {
    super.init();
    this.btn.label = i18n(CONFIRM);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: BagBoxUseItem, layout: boxChoices(), tileDist: 1, arrowShow: true });
  }

  override open({ selfItems, okCallBack }: Opening): void {
    super.open();
    // `close` removes this with the same method and context; otherwise a closed view would go on
    // hearing taps.
    EventMgr.inst.on(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.btn.onclick = () => this.#confirm(okCallBack);
    holdsUp(this.btn, this.itemGrp);
    this.#choices = selfItems.map(({ k, v }, place) => ({
      id: String(place), itemData: ItemConfig.getData(k)!, count: v, isBottom: true, isClick: true, from: GameEvent.FROM_BOX_CHOOSE,
      isSelected: false, isOwned: false,
    }));
    this.#draw();
    this.#list.itemList.scrollToTop();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.FROM_BOX_CHOOSE, this.#choose, this);
    this.#chosen = undefined;
    this.#choices = [];
    this.#list.setListData([]);
    super.close();
  }

  #choose({ data: { totalData } }: { data: { totalData: BoxChoice } }) {
    // a box among them shows what is in it: those aren't taken here
    if (!this.#choices.includes(totalData)) return;
    const { id, itemData } = totalData;
    // Compare before assigning: the other way round, the first tap would already open the details.
    if (id === this.#chosen) route(ITEM_DETAIL, { data: itemData });
    this.#chosen = id;
    this.#draw();
  }

  #draw() {
    // Makes new objects each time. `#choose` recognises its own choices by identity, so the list
    // must get this very array.
    this.#choices = this.#choices.map((choice) => ({ ...choice, isSelected: choice.id === this.#chosen }));
    this.#list.setListData(this.#choices);
  }

  #confirm(choose: Opening['okCallBack']) {
    // The place counts from 0 and the callback from 1: "0" becomes 1.
    if (this.#chosen !== undefined) return closing('BuildPlanChooseView', choose(Number(this.#chosen) + 1));
    this.closeWidget();
    return undefined;
  }
}
