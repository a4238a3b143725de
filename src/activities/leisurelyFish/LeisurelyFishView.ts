/*
 * Draws the pond and turns taps into calls on the shared view model, which asks the server through
 * the activity's model. The answer doesn't return to the tap handler: the view model stores the
 * awards and raises LEISURELYFISH, and the view then plays the cast and has the awards released.
 * The observer methods each redraw one part of the page from the model's data.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import './FishingPond.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { LeisurelyFishViewModel } from './LeisurelyFishViewModel.ts';

const Text = { rules: 8510, cast: 8511, today: 8512, casts: 8515, skip: 7108, over: 7093 } as const;

export interface LeisurelyFishView extends Skins.LeisurelyFishViewSkin {}

@UIDef('skins.LeisurelyFishViewSkin')
export class LeisurelyFishView extends Fragment {
  readonly #model = LeisurelyFishViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    const { one, ten } = this.#model;
    for (const [button, casts] of [[this.oneBtn, one], [this.tenBtn, ten]] as const) {
      button.onTap = () => this.#model.getFishSource(casts);
      // Each button looks at its own price: with bait for five casts the single button has a dot
      // and the button for ten has none.
      button.grpButton.addComponent(Reddot).listener = () => !this.#model.isClose && (casts === one ? this.#model.getOneEnough : this.#model.getTenEnough);
    }
    this.selectItem.updateName(i18n(Text.skip));
    this.selectItem.addComponent(Click).trigger = () => this.#model.skip();
    this.page.showDiscs([
      { look: 'award', onTap: () => openView('LeisurelyFishLookView') },
      { look: 'rule', onTap: () => CommonUtils.showHelp({ desc: i18n(Text.rules) }) },
    ]);
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.LEISURELYFISH, this.#play, this);
  }

  override close(): void {
    // The listener goes before the pond is stopped, so a result that arrives later starts no
    // animation in a closed view. Event, method and `this` must match those given in open().
    EventMgr.inst.remove(GameEvent.LEISURELYFISH, this.#play, this);
    this.pond.skip();
    super.close();
  }

  @observer protected updateCost(): void {
    const { isClose, one, ten } = this.#model;
    for (const [button, casts] of [[this.oneBtn, one], [this.tenBtn, ten]] as const) {
      const cost = this.#model.costOf(casts);
      button.showWords(isClose ? i18n(Text.over) : i18n(Text.cast, casts));
      // The cost is undefined until the activity data has come; the button then gets its words but
      // no price.
      if (cost) button.showPrice({ cost, isHeld: true });
      UIUtils.setGrayFilter(button, isClose);
    }
  }

  @observer protected updateCounts(): void {
    const { cn = 0, dn = 0, sp } = this.#model.getModel().data ?? {};
    this.labDesc1.text = i18n(Text.today, dn);
    // A closed event shows 0 casts here, whatever `cn` still holds.
    this.labCurCount.text = i18n(Text.casts, this.#model.isClose ? 0 : cn);
    this.selectItem.updateSelect(sp === 1);
  }

  @observer protected updateFishBox(): void {
    const boxes = this.#model.finshBoxDatas;
    // `at` is the number of casts a box needs, and also the key by which it is claimed. A tap
    // claims only in state NOTGET; a box that is out of reach or already claimed shows its
    // contents instead, found by the same index in `boxes`.
    this.page.showSteps(this.#model.getModel().data?.cn ?? 0, boxes.map(({ num, icon, state }) => ({ at: num, icon, state })), ({ at, state }, index) => {
      if (state === RewardState.NOTGET) return this.#model.getFishBoxAward(at);
      return CommonUtils.showCommonAwardPreview(boxes[index].boxData);
    });
  }

  @observer protected updateTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  async #play() {
    // With `sp` at 1 the awards are shown at once. Otherwise they wait until cast() resolves to a
    // true value, and a result that comes in while the pond is playing starts no second animation
    // and shows nothing by itself.
    if (this.#model.getModel().data?.sp === 1 || (!this.pond.isPlaying && (await this.pond.cast()))) this.#model.showFinalReward();
  }
}
