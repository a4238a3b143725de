import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { TreasureGift } from './SevenTreasureModel.ts';
import { SevenTreasureViewModel } from './SevenTreasureViewModel.ts';

const TAKEN = 0.5;

export interface SevenTreausreItem extends Skins.SevenTreausreItemSkin {}

/** A place on the map where a day's gift lies. */
export class SevenTreausreItem extends Component {
  #gift: TreasureGift | undefined;

  constructor(day: number) {
    super();
    this.skinName = 'skins.SevenTreausreItemSkin';
    this.dayImg.source = `qrxb_fonts_d${day}t_png`;
    this.clickGrp.addComponent(Click).trigger = () => this.#gift && SevenTreasureViewModel.getInst().setGiftId(this.#gift.tid);
  }

  show(gift: TreasureGift | undefined): void {
    const model = SevenTreasureViewModel.getInst();
    this.#gift = gift;
    this.visible = gift !== undefined;
    if (!gift) return;
    const isBought = model.getGiftVoHasBuy(gift.tid);
    this.flImg.source = `${gift.d}_png`;
    this.flImg.alpha = isBought ? TAKEN : 1;
    this.doneImg.visible = isBought;
    this.selectImg.visible = gift.tid === model.giftId;
  }
}
