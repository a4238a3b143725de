import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { drawsBy } from '../../ui/events/drawsBy.ts';
import { staged } from '../../ui/events/toys/rhythms.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';

const Text = { draw: 1635, skip: 7108 } as const;
const FIELDS = 10;
/** Four rounds at least, the last steps slow. */
const PACE = () => staged([[20, 50], [10, 100], [1, 200]], FIELDS * 4);

export interface CombineDrawView extends Skins.CombineDrawViewSkin {}

/** A light runs around a wheel of ten prizes and rests on the one that was drawn. */
@UIDef(['skins.CombineDrawViewSkin', 'skins.WorkSelectItemSkin'])
export class CombineDrawView extends Fragment {
  readonly #model = CombineDrawViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    const { one, ten } = this.#model;
    this.wheel.onPrize = (field) => ItemUtils.showDetail(this.#model.getItemShowList()[field].pair.k);
    for (const [button, draws] of [[this.oneBtn, one], [this.tenBtn, ten]] as const) {
      drawsBy(button, () => this.#model.draw(draws));
      button.addComponent(Reddot).listener = () => this.#model.isWaiting(draws);
    }
    this.skip.updateName(i18n(Text.skip));
    this.skip.addComponent(Click).trigger = () => {
      this.#model.isSkipTween = !this.#model.isSkipTween;
      this.skip.updateSelect(this.#model.isSkipTween);
      if (this.#model.isSkipTween) this.wheel.skip();
    };
    this.page.showDiscs([
      { look: 'award', isRed: () => this.#model.isShowRewardRed, onTap: () => openView('CombineDrawRewardView') },
      { look: 'rule', onTap: () => openView('CombineDrawShowView') },
    ]);
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.COMBINEDRAW_PLAY, this.#play, this);
    this.skip.updateSelect(this.#model.isSkipTween);
    this.wheel.light(-1);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.COMBINEDRAW_PLAY, this.#play, this);
    this.wheel.skip();
    super.close();
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected drawButtons(): void {
    const { one, ten, isClose } = this.#model;
    for (const [button, draws] of [[this.oneBtn, one], [this.tenBtn, ten]] as const) {
      if (isClose) button.showPrice('over');
      else button.showLabel(i18n(Text.draw, draws), draws > 1);
    }
  }

  @observer protected updateCost(): void {
    const [one, ten] = [this.#model.costOf(this.#model.one), this.#model.costOf(this.#model.ten)];
    if (!one || !ten) return;
    showCost(this.oneCost, one);
    showCost(this.tenCost, ten);
  }

  @observer protected updateItem(): void {
    this.wheel.showPrizes(this.#model.getItemShowList().map(({ pair }) => pair));
  }

  async #play({ data: { index } }: { data: { index: number } }): Promise<void> {
    // whoever skips the rest of it sees what they have won; whoever leaves the page reads it in lines
    if (!index || (await this.wheel.run(index - 1, PACE())) || this.#model.isSkipTween) this.#model.showFinalReward();
  }
}
