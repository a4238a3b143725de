/*
 * Shows the event in the cell that a move leads to, and sends the move on once it is confirmed.
 * open stores the move, and the event is looked up from it whenever it is needed, so the popup
 * keeps no copy. Confirming checks the costs, closes the popup and raises MATRIX_MOVE with canMove
 * set; nothing is paid here.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import type { MatrixMove } from './MatrixMapItem.ts';
import { MapEventIconType, MapEventType, type MatrixEvent } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = { talk: 3521, fight: 3523, explore: 3524, open: 3525 } as const;
const COST = { size: 22, colour: 0xe4e4e4 };
const WORDS = { withItem: 96, alone: 150 };

export interface MatrixBoxView extends Skins.MatrixBoxViewSkin {}

/** Asks before the commander enters a cell: what waits there, what it brings and costs. */
@UIDef(['skins.MatrixBoxViewSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class MatrixBoxView extends PopupView {
  readonly #model = MatrixViewModel.getInst();
  #move: MatrixMove | undefined;

  protected override init(): void {
    super.init();
    this.buyBtn.onclick = () => this.#confirm();
    this.closesBy(this.closeBtn);
  }

  override open(move: MatrixMove): void {
    super.open();
    // Has to be set before updateView, which draws nothing without a move.
    this.#move = move;
    // close removes this with the same method and target; left in place, it would go on reacting
    // after the popup is gone.
    EventMgr.inst.on(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    this.updateView();
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    this.#move = undefined;
  }

  @observer protected updateView(): void {
    const event = this.#event;
    if (!event) return;
    const { n = '', desc = '', item, cost = [] } = event;
    this.setTitle(n);
    this.descTxt.text = desc;
    this.descTxt.top = item ? WORDS.withItem : WORDS.alone;
    // Shows one reward at most, the first in the list for the current reward type.
    this.iconGrp.showAwards(item?.[this.#model.curRewardType]?.slice(0, 1));
    this.buyBtn.label = i18n(wordOf(event));
    this.costTxt.visible = cost.length > 0;
    // The old labels go first, since each run adds one label per cost and would otherwise pile
    // them up.
    this.costGrp.removeChildren();
    for (const { k, v } of cost) {
      const label = this.costGrp.addChild(new CostLabItemRenderer());
      label.icon = ItemConfig.getData(k)?.icon ?? '';
      label.setContent(BigNumUtils.format(v), COST.size, priceColour({ k, v }, COST.colour));
    }
  }

  get #event(): MatrixEvent | undefined {
    // Undefined before open, after close, and when the map holds no event of this id.
    return this.#move && this.#model.matrixTempVo?.evo?.[this.#move.eventId];
  }

  #confirm() {
    const { cost = [] } = this.#event ?? {};
    // Stops at the first cost that can't be met, so later ones aren't checked. An event without
    // costs passes.
    if (!this.#move || !cost.every(({ k, v }) => CommonUtils.computedGoods(k, v))) return;
    // Copied before the popup closes, because close clears the stored move.
    const move = { ...this.#move, canMove: true };
    this.closeWidget();
    EventMgr.inst.event(GameEvent.MATRIX_MOVE, move);
  }
}

/**
 * The icon type decides first: with icon type 3, event type 4 still reads as a fight, and only
 * type 10 as a talk. With other icons type 4 is opened and the rest are explored.
 */
function wordOf({ t, it }: MatrixEvent): number {
  if (it === MapEventIconType.MAPEVENTICONTYPE_3) return t === MapEventType.MAPEVENTTYPE_10 ? Text.talk : Text.fight;
  return t === MapEventType.MAPEVENTTYPE_4 ? Text.open : Text.explore;
}
