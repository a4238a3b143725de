import { action } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Component } from '../../engine/components/Component.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { claimState } from '../framework/rewards.ts';
import { PromotePage } from './PromotePage.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { notYet: 9, claimed: 10, claim: 12, day: 22973 } as const;
const PLACES = [{ x: 121, y: 210 }, { x: 372, y: 210 }, { x: 45, y: 436 }, { x: 247, y: 436 }, { x: 449, y: 436 }];
const BOX = { closed: 'good_chest_gold_png', open: 'good_chestopen_gold_png' };

export interface PromoteSignView extends Skins.PromoteSignViewSkin {}

/** A chest for each of the first days that the player signs in. */
@UIDef(['skins.PromoteSignViewSkin', 'skins.PromoteSignItemSkin'], 'UI_Popup_Top')
export class PromoteSignView extends PromotePage {
  readonly #model = PromoteViewModel.getInst();
  readonly #cells = PLACES.map((place) => Object.assign(new PromoteSignItem(), place));

  protected override init(): void {
    super.init();
    showsChosen(this, () => this.#model.curSignDay);
    for (const cell of this.#cells) this.grpDays.addChild(cell).addComponent(Click).trigger = () => this.#choose(cell.day);
    this.btn.onclick = () => this.#model.getLoginReward(this.#model.curSignDay);
    this.btn.addComponent(Reddot).listener = () => this.#isReady(this.#model.curSignDay);
  }

  override open(): void {
    super.open();
    this.#choose(this.#model.setCurSignDay);
  }

  @observer protected drawDays(): void {
    const { signShowList, curSignDay } = this.#model;
    this.#cells.forEach((cell, place) => {
      const day = signShowList[place]?.d;
      cell.visible = day !== undefined;
      if (day !== undefined) cell.show(day, claimState(this.#model.getSignCanGet(day), this.#model.getSignHasGet(day)), day === curSignDay);
    });
    const chosen = signShowList.find(({ d }) => d === curSignDay);
    this.dayTxt.text = chosen ? i18n(Text.day, chosen.d) : '';
    this.awards.showAwards(chosen?.r);
    const hasGet = this.#model.getSignHasGet(curSignDay);
    const isReady = this.#isReady(curSignDay);
    if (hasGet) this.btn.showDone(i18n(Text.claimed));
    else this.btn.showLabel(i18n(isReady ? Text.claim : Text.notYet));
    UIUtils.setGrayFilter(this.btn, !isReady);
  }

  #isReady(day: number) {
    return this.#model.getSignCanGet(day) && !this.#model.getSignHasGet(day);
  }

  @action #choose(day: number) {
    this.#model.curSignDay = day;
  }
}

interface PromoteSignItem extends Skins.PromoteSignItemSkin {}

/** The chest of a day. */
class PromoteSignItem extends Component {
  day = 0;

  constructor() {
    super();
    this.skinName = 'skins.PromoteSignItemSkin';
  }

  show(day: number, state: number, isChosen: boolean): void {
    this.day = day;
    this.panel.showState(state);
    this.imgBox.source = state === RewardState.HASGET ? BOX.open : BOX.closed;
    this.imgDay.source = `qrxb_fonts_d${day}t_png`;
    this.imgSelect.visible = isChosen;
  }
}
