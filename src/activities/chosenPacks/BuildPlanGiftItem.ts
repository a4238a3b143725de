/*
 * Shows a pack as a row: `packRow` turns the pack into texts, awards, boxes and a button, and
 * `BuildPlanGiftItem` draws them. The kind of pack decides how the button's offer is priced, and
 * unfilled boxes replace its action with a hint. The row holds no state of the pack itself, so a
 * change shows once a new `PackRow` is set.
 */
import { keyValues } from '../../core/tables/keyValues.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { type CommRowData, drawRowButton } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { ActModelBase } from '../framework/ActModelBase.ts';
import { offerRow } from '../framework/rows.ts';
import { BuildPlanShowItem } from './BuildPlanShowItem.ts';
import type { ChosenPack, PackBox } from './ChosenPack.ts';
import { PackKind } from './PackKind.ts';

const CHOOSE_FIRST = 3103;
/** Of the fixed awards, of the sign behind them, and of the boxes. */
const PLACE = { first: 20, step: 91, sign: 30 };

interface PackRow extends CommRowData {
  boxes: readonly PackBox[];
  /** The event is over: nothing can be chosen any more. */
  isOver: boolean;
}

/** A pack as `BuildPlanGiftItem` shows it. Whoever makes the list follows what it reads. */
export function packRow(
  model: ActModelBase<any, any>, { name, bt, cost, fixItem, hasCount, maxCount, showDataVos, hasChoosen, costCallBack }: ChosenPack,
): PackRow {
  // Money packs carry a product id, item packs a price such as "1:500", of which the first pair
  // counts; a free pack gives neither.
  const offer = offerRow(model, {
    pid: bt === PackKind.money ? Number(cost) : undefined, cost: bt === PackKind.item ? keyValues.str2kv(String(cost))[0] : undefined,
    had: hasCount, limit: maxCount, namesLack: true, claim: costCallBack,
  });
  // The hint is for packs that can still be had. With 2 of 2 taken, or the event over, empty boxes
  // no longer matter and the offer's own action stands.
  const isReady = hasChoosen || model.isClose || hasCount >= maxCount;
  // `onTap` must follow `...offer`, or the offer's own would win over the hint.
  return {
    title: name, awards: fixItem, boxes: showDataVos, isOver: model.isClose, ...offer,
    onTap: isReady ? offer.onTap : () => ToastUtils.show(CHOOSE_FIRST),
  };
}

export interface BuildPlanGiftItem extends Skins.BuildPlanGiftItemSkin {}

/** A pack with what is always in it, and with boxes that the player fills. */
export class BuildPlanGiftItem extends ListRow<PackRow | undefined> {
  readonly #boxes: ListBind<BuildPlanShowItem>;

  constructor() {
    super();
    this.skinName = 'skins.BuildPlanGiftItemSkin';
    this.#boxes = this.chooseGrp.addComponent(ListBind).initialize({ render: BuildPlanShowItem, layout: new HorizontalLayout({ gap: 7 }) });
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { title, flow = [], awards = [], boxes, state, isOver } = data;
    this.titleTxt.text = title;
    this.limitTxt.textFlow = flow;
    this.awards.showAwards(awards);
    this.labAnd.visible = awards.length > 0 && boxes.length > 0;
    // With two fixed awards the sign stands at 20 + 2 * 91 = 202 and the boxes start at 232;
    // without any, the sign is hidden and they start at 20.
    this.labAnd.x = PLACE.first + awards.length * PLACE.step;
    this.chooseGrp.left = this.labAnd.x + (this.labAnd.visible ? PLACE.sign : 0);
    this.chooseGrp.touchChildren = !isOver;
    this.#boxes.setListData(boxes);
    this.panel.showState(state);
    drawRowButton(this.btn, data);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#boxes.itemList.scrollToTop();
  }
}
