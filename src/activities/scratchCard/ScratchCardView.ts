import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { ScratchCardItem } from './ScratchCardItem.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { many: 3304, none: 1845, choose: 3313, won: 3314 } as const;
const MANY = 10;
/** What the cards win fills the height between the page's head and foot; on tall phones with wider gaps. */
const PRIZES = { count: 5, height: 144, widest: 40, around: 484 };
/** Three rings close in on the card, one after the other. */
const PULSE = { delays: [0, 125, 250], comes: 210, goes: 250, cycle: 1710 };
const BEAT = 500;

export interface ScratchCardView extends Skins.ScratchCardViewSkin {}

/** The card to scratch, and what its numbers win. */
@UIDef(['skins.ScratchCardViewSkin', 'skins.ScratchCardItemSkin'])
export class ScratchCardView extends Fragment {
  readonly #model = ScratchCardViewModel.getInst();
  #list!: ListBind<ScratchCardItem>;

  override onCreateView(): void {
    super.onCreateView();
    // the hand above it takes no taps: one button is busy until players know what the card has won
    // whoever rubs it may end beside it; rubbing on when it is uncovered takes no other card
    Object.assign(this.clickGrp2.addComponent(Click), {
      trigger: () => this.sratchcardFunc(), onClickBefore: () => this.clickGrp.visible, clickEffectOn: true,
    });
    this.rewardBtn.showLabel(i18n(Text.won), false);
    this.rewardBtn.onclick = () => openView('ScratchCardRewardView');
    this.selectBtn.showLabel(i18n(Text.choose), false);
    this.selectBtn.onclick = () => openView('ScratchCardSelectView');
    this.selectGrp.updateName(i18n(Text.many, MANY));
    this.selectGrp.addComponent(Click).trigger = () => this.selectGrp.updateSelect(!this.selectGrp.selected);
    const { count, height, widest, around } = PRIZES;
    const room = App.StageUtils.getHeight() - App.StageUtils.above - around;
    const gap = Math.min(widest, Math.floor((room - count * height) / (count - 1)));
    this.itemGrp.height = count * height + (count - 1) * gap;
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardItem, renderSkin: 'skins.ScratchCardItemSkin', layout: new VerticalLayout({ gap }), arrowShow: true,
    });
  }

  sratchcardFunc(): Promise<void> {
    return this.#model.scraping(this.selectGrp.selected ? MANY : 1);
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.SCRATCHCARD_PLAYTWEEN, this.#reveal, this);
    EventMgr.inst.on(GameEvent.SCRATCHCARD_CLOSE_GETVIEW, this.#coverCard, this);
    this.#coverCard();
    this.selectGrp.updateSelect(false);
    this.#beckon();
    turnRays(this.imgRays);
    this.#list.itemList.scrollToTop();
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.SCRATCHCARD_PLAYTWEEN, this.#reveal, this);
    EventMgr.inst.remove(GameEvent.SCRATCHCARD_CLOSE_GETVIEW, this.#coverCard, this);
    this.card.skip();
    this.#model.isPlayTween = false;
    for (const part of [...this.#rings, this.handGrp, this.imgHand2, this.imgRays]) stopTweens(part);
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateCost(): void {
    if (this.#model.cost) showCost(this.hasGrp, this.#model.cost);
  }

  @observer protected updateView(): void {
    const { curValue, historyValue, scratchShowList, isPlayTween } = this.#model;
    // the card tells first what it has won
    if (isPlayTween) return;
    this.curValueTxt.text = curValue;
    this.maxValueTxt.text = historyValue === '0' ? i18n(Text.none) : historyValue;
    this.#list.setListData(scratchShowList);
  }

  get #rings() {
    return [this.imgError1, this.imgError2, this.imgError3];
  }

  #coverCard() {
    this.card.cover();
    this.clickGrp.visible = true;
  }

  async #reveal({ data: { num } }: { data: { num: number } }) {
    if (this.#model.isPlayTween) return;
    this.#model.isPlayTween = true;
    this.clickGrp.visible = false;
    const isSeen = await this.card.scratch(num);
    if (!isSeen) return;
    this.#model.isPlayTween = false;
    this.updateView();
    this.#model.showFinalReward();
  }

  #beckon() {
    const { delays, comes, goes, cycle } = PULSE;
    this.#rings.forEach((ring, place) => {
      const wide = { scaleX: 3.3, scaleY: 3.3, alpha: 0 };
      stopTweens(ring);
      Object.assign(ring, wide);
      tween(ring, { loop: true }).set(wide).wait(delays[place])
        .to({ scaleX: 2.3, scaleY: 2.3, alpha: 1 }, comes).to({ scaleX: 0.97, scaleY: 0.97, alpha: 0 }, goes)
        .wait(cycle - delays[place] - comes - goes);
    });
    for (const part of [this.handGrp, this.imgHand2]) stopTweens(part);
    tween(this.handGrp, { loop: true }).set({ scaleX: 1, scaleY: 1 })
      .to({ scaleX: 0.9, scaleY: 0.9 }, BEAT).to({ scaleX: 1, scaleY: 1 }, BEAT);
    tween(this.imgHand2, { loop: true }).set({ alpha: 0 }).to({ alpha: 0.5 }, BEAT).to({ alpha: 0 }, BEAT);
  }
}
