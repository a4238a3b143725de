import { EventMgr } from '../../boot/EventMgr.ts';
import { beginDraw, endDraw } from '../../core/attention.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { random } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { drawsBy } from '../../ui/events/drawsBy.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { PromotePageKind } from './PromoteModel.ts';
import { PromotePage } from './PromotePage.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { draw: 4029, help: 4032, skip: 7108 } as const;
/** A ring, a square within, and the final award in their middle. */
const SLOTS = ([
  [186, 191], [371, 191], [507, 328], [507, 513], [371, 650], [186, 650], [48, 513], [48, 328],
  [178, 328], [382, 328], [382, 513], [178, 513], [278, 420],
] as const).map(([x, y]) => ({ x, y: y - 150 }));
const FINAL = SLOTS.length - 1;
const SLOT = 96;
/** Smaller than its slot: the final award stands alone. */
const SIZE = 86;
const HOPS = 6;
const HOP_MS = 220;

const middleOf = (slot: number) => ({ x: SLOTS[slot].x + SLOT / 2, y: SLOTS[slot].y + SLOT / 2 });

export interface PromoteDrawView extends Skins.PromoteDrawViewSkin {}

/** A light hops over the board and comes down on what was drawn. */
@UIDef('skins.PromoteDrawViewSkin', 'UI_Popup_Top')
export class PromoteDrawView extends PromotePage {
  readonly #model = PromoteViewModel.getInst();
  #at = 0;

  protected override init(): void {
    super.init();
    this.ring.setPlaces(SLOTS.map((_, slot) => ({ x: middleOf(slot).x - SIZE / 2, y: middleOf(slot).y - SIZE / 2, size: SIZE })));
    const final = this.ring.cells[FINAL];
    final.touchChildren = false;
    final.addComponent(Click).trigger = () => openView('PromoteDrawSelectView', { rewards: this.#model.finalReward?.showRewards ?? [] });
    this.page.showDiscs([
      { look: 'award', onTap: () => openView('PromoteDrawRewardView'), isRed: () => this.#model.isShowDrawRewardRed },
      { look: 'rank', onTap: () => openView('PromoteDrawRankView') },
    ]);
    this.selectGrp.updateName(i18n(Text.skip));
    this.selectGrp.addComponent(Click).trigger = () => {
      this.#model.isSkipTween = !this.#model.isSkipTween;
      this.selectGrp.updateSelect(this.#model.isSkipTween);
    };
    for (const [button, count] of [[this.btnOne, this.#model.one], [this.btnTen, this.#model.ten]] as const) {
      button.showLabel(i18n(Text.draw, count), count > 1);
      drawsBy(button, () => this.#model.draw(count));
      button.addComponent(Reddot).listener = () => this.#model.canPay(count);
    }
  }

  override open(): void {
    super.open();
    this.setHelp({ desc: i18n(Text.help) });
    EventMgr.inst.on(GameEvent.PROMOTE_DRAW_PLAY, this.#onPlay, this);
    this.#at = 0;
    this.light.visible = this.imgLand.visible = false;
    this.selectGrp.updateSelect(this.#model.isSkipTween);
    this.#model.recordRed(PromotePageKind.DRAW);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.PROMOTE_DRAW_PLAY, this.#onPlay, this);
    this.light.skip();
    stopTweens(this.imgLand);
    endDraw(this);
  }

  @observer protected drawCosts(): void {
    const { k, v } = this.#model.drawCost;
    showCost(this.costOne, { k, v });
    showCost(this.costTen, { k, v: v * this.#model.ten });
  }

  @observer protected drawSlots(): void {
    const slots = this.#model.drawShowList.slice(0, SLOTS.length);
    const final = this.#model.finalReward?.rewards[0];
    this.ring.showPrizes([...slots.slice(0, FINAL).map(({ rewards }) => rewards[0]), final]);
    this.labChoose.visible = !final;
  }

  #onPlay({ data: { targetIndex } }: { data: { targetIndex: number } }) {
    if (this.#model.isSkipTween) this.#model.showFinalReward();
    else void this.#play(targetIndex);
  }

  async #play(target: number) {
    const others = SLOTS.map((_, slot) => slot).filter((slot) => slot !== this.#at && slot !== target);
    const hops = Array.from({ length: HOPS }, () => others.splice(Math.floor(random() * others.length), 1)[0]);
    beginDraw(this);
    stopTweens(this.imgLand);
    this.imgLand.visible = false;
    this.light.stand(middleOf(this.#at));
    this.light.visible = true;
    this.#at = target;
    const isWhole = await this.light.walk([...hops, target].map(middleOf), HOP_MS);
    this.light.visible = false;
    if (isWhole) this.#comeDown(target);
  }

  #comeDown(target: number) {
    Object.assign(this.imgLand, { ...middleOf(target), visible: true, alpha: 0, scaleX: 1.5, scaleY: 1.5 });
    tween(this.imgLand).to({ alpha: 1, scaleX: 1, scaleY: 1 }, HOP_MS).to({ scaleX: 1.3, scaleY: 1.3 }, HOP_MS).to({ scaleX: 1, scaleY: 1 }, HOP_MS)
      .call(() => {
        this.imgLand.visible = false;
        endDraw(this);
        this.#model.showFinalReward();
      });
  }
}
