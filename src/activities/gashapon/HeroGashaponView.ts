import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { RESIZED } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { DiscountHost } from '../discounts/DiscountHost.ts';
import { HeroGashaponConfig } from './HeroGashaponConfig.ts';

const DISCOUNT = 10020;
const Text = { name: 2870, gift: 2871, preview: 2872, draw: 2873, held: 501, skip: 7108, amount: 7109 } as const;
const COLOUR = { enough: 5_495_924, lacking: ColorUtils._cc.lack };
/** The machine begins above the buttons, or above the bar of a discount event. */
const BOTTOM = { alone: 168, withBar: 324 };
/** Its knob may reach a little above its place. */
const MACHINE = { height: 900, largest: 1.08 };

export interface HeroGashaponView extends Skins.HeroGashaponViewSkin {}

/** The capsule machine. What the capsules may hold passes by above it. */
@UIDef('skins.HeroGashaponViewSkin')
export class HeroGashaponView extends Fragment {
  readonly #model = services.heroGashapon;
  readonly #discount = new DiscountHost(DISCOUNT, i18n(Text.name), () => this.updateCost());

  override onCreateView(): void {
    this.oneBtn.onTap = () => this.#draw(1);
    this.tenBtn.onTap = () => this.#draw(10);
    this.tipsBtn.addComponent(Click).trigger = () => CommonUtils.showHelp({ desc: HeroGashaponConfig.text('rule') });
    this.rewardGrp.addComponent(Click).trigger = () => (
      openView('HeroGashaponReView', { title: i18n(Text.preview), reward: this.#model.gashaponRewards })
    );
    this.skipItem.updateName(i18n(Text.skip));
    this.skipItem.addComponent(Click).trigger = () => {
      this.#model.isSkipTween = !this.#model.isSkipTween;
      this.skipItem.updateSelect(this.#model.isSkipTween);
    };
    this.machineGrp.on(RESIZED, this.#fitMachine, this);
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.HEROGASHAPON_PLAY_TWEEN, this.#onWon, this);
    this.#model.setRed(false);
    this.#discount.open(this.discountGrp);
    this.rewardGrp.showAwards(this.#model.gashaponRewards);
    this.skipItem.updateSelect(this.#model.isSkipTween);
    this.updateCost();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.HEROGASHAPON_PLAY_TWEEN, this.#onWon, this);
    this.#discount.close();
    this.machine.skip();
  }

  @observer protected updateCost(): void {
    const { itemCost, gashaponMoney } = this.#model;
    const isCheaper = this.#discount.isOpen;
    this.machineGrp.bottom = isCheaper ? BOTTOM.withBar : BOTTOM.alone;
    const coin = ItemConfig.getData(itemCost.k);
    this.hasCostItem.setDes(i18n(Text.held, coin?.name));
    this.hasCostItem.icon = coin?.icon ?? '';
    this.hasCostItem.setContent(BigNumUtils.format(user.bag.getCount(itemCost.k)));
    for (const [button, count] of [[this.oneBtn, 1], [this.tenBtn, 10]] as const) {
      const cost = this.#model.getCurCostByNum(count);
      const isPaid = cost.k !== itemCost.k;
      const money = BigNumUtils.format(BigNumUtils.mult(gashaponMoney.v, count));
      const bought = i18n(Text.amount, money, ItemConfig.getData(gashaponMoney.k)?.name);
      button.showWords(i18n(Text.draw, count), isPaid ? `${bought}　${i18n(Text.gift, count)}` : '');
      button.showPrice(isPaid && isCheaper ? {
        cost, lower: this.#model.getCurCostByNum(count, true), colour: ItemUtils.isEnough(cost.k, cost.v) ? COLOUR.enough : COLOUR.lacking,
      } : { cost, isHeld: true });
    }
  }

  #fitMachine() {
    this.grpStand.scaleX = this.grpStand.scaleY = Math.min(MACHINE.largest, this.machineGrp.height / MACHINE.height);
  }

  @UIUtils.oneAtATime async #draw(count: number) {
    await this.#model.heroGashapon(count, this.#discount.isOpen);
  }

  #onWon({ data }: { data: AwardEntry[] }) {
    void this.#play(Math.max(...data.map(({ k }) => ItemConfig.getData(k)?.quality ?? 0)));
  }

  /** The capsule has the colour of the best that was won. */
  async #play(quality: number) {
    if (this.#model.isSkipTween || (await this.machine.draw(quality))) this.#model.showFinalReward();
  }
}
