import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { RichStarUtils } from './RichStarUtils.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const Text = { choose: 3726, chosen: 3727, none: 3739, one: 3730, all: 3731, chooseFirst: 3732 } as const;
const [FIRST] = RichStarUtils.boxPosList;
const BOX = 130;
const CHOICE = { amidst: 168, below: 336 };

export interface RichStarRotaryView extends Skins.RichStarRotaryViewSkin {}

/** The treasury: ten rewards of one kind, drawn until none is left. */
@UIDef('skins.RichStarRotaryViewSkin')
export class RichStarRotaryView extends Fragment {
  readonly #model = RichStarViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    this.itemGrp.setPlaces(RichStarUtils.boxPosList.map(({ x, y }) => ({ x: x - FIRST.x, y: y - FIRST.y, size: BOX })));
    this.selectBtn.showLabel(i18n(Text.choose), false);
    this.selectBtn.onclick = () => openView('RichStarSelectView');
    this.selectBtn.addComponent(Reddot).listener = () => !this.#model.isClose && !this.#model.curRewardType;
    this.oneBtn.showLabel(i18n(Text.one), false);
    this.oneBtn.onclick = () => this.#model.draw(0);
    this.oneBtn.addComponent(Reddot).listener = () => this.#model.isDrawWaiting(this.#model.drawCost.v);
    this.allBtn.showLabel(i18n(Text.all));
    this.allBtn.onclick = () => this.#model.draw(1);
    this.allBtn.addComponent(Reddot).listener = () => this.#model.isDrawWaiting(this.#model.allDrawNeedCost);
    this.addBtn.addComponent(Click).trigger = () => ItemUtils.showDetail(this.#model.drawCost.k);
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.RICHSTAR_OPEN_SELECT, this.#askAgain, this);
    if (!this.#model.curRewardType && !this.#model.isClose) void openView('RichStarSelectView');
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.RICHSTAR_OPEN_SELECT, this.#askAgain, this);
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected drawCosts(): void {
    if (!this.#model.settings) return;
    const { k } = this.#model.drawCost;
    this.hasGrp.icon = ItemConfig.getData(k)?.icon ?? '';
    this.hasGrp.setContent(BigNumUtils.format(user.bag.getCount(k)));
    showCost(this.costGrp, this.#model.drawCost);
    showCost(this.allCostGrp, { k, v: this.#model.allDrawNeedCost });
    UIUtils.setGrayFilter(this.oneBtn, this.#model.isClose);
    UIUtils.setGrayFilter(this.allBtn, !this.#owns(this.#model.allDrawNeedCost));
  }

  @observer protected drawBoxes(): void {
    const { curRewardType, settings } = this.#model;
    const rewards = curRewardType ? this.#model.getDrawRewards(curRewardType) : [];
    this.itemGrp.showPrizes(rewards.map(({ rw }) => rw), (box) => this.#model.getBoxHasGet(rewards[box].id));
    this.itemGrp.visible = rewards.length > 0;
    this.imgTreasure.visible = !rewards.length;
    this.grpSelect.y = rewards.length ? CHOICE.amidst : CHOICE.below;
    this.selectTxt.textFlow = tr1(Text.chosen, settings?.dt[curRewardType] ?? i18n(Text.none));
  }

  #owns(amount: number) {
    return !this.#model.isClose && BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(this.#model.drawCost.k), amount);
  }

  /** A window of awards has closed: with the last reward the choice was gone. */
  #askAgain() {
    if (this.#model.curRewardType) return;
    ToastUtils.showTipsDownToUp(i18n(Text.chooseFirst));
    void openView('RichStarSelectView');
  }
}
