import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { markup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { drawsBy } from '../../ui/events/drawsBy.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { heldOf } from '../../ui/items/showCost.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { DragonBoatFullViewModel } from './DragonBoatFullViewModel.ts';
import { FoodItem, VegFoodItem } from './FoodItem.ts';
import './Steamer.ts';

const Text = { rules: 8560, one: 8573, ten: 8574, over: 7093 } as const;
/** Of ten: as many as one can tell apart. */
const MOST_SEEN = 5;
const PLACES = [[20, 48], [167, 33], [315, 47], [462, 36]];
const VEG_PLACES = [[31, 30], [183, 37], [326, 43], [475, 34]];

export interface DragonBoatFullView extends Skins.DragonBoatFullViewSkin {}

/** A kitchen at the river: one filling of each kind is chosen, and the rice wrapped. */
@UIDef(['skins.DragonBoatFullViewSkin', 'skins.FoodItemSkin'])
export class DragonBoatFullView extends Fragment {
  readonly #model = DragonBoatFullViewModel.getInst();
  readonly #bowls = PLACES.map(([x, y], place) => Object.assign(new FoodItem(place), { x, y }));
  readonly #vegBowls = VEG_PLACES.map(([x, y], place) => Object.assign(new VegFoodItem(place), { x, y }));

  override onCreateView(): void {
    super.onCreateView();
    for (const bowl of this.#bowls) this.grpList1.addChild(bowl);
    for (const bowl of this.#vegBowls) this.grpList2.addChild(bowl);
    // Images and costs are paired by index. The cost is looked up at the tap, not here, as the
    // data may arrive or change after the view is created.
    for (const [place, image] of [this.leftImg, this.rightImg].entries()) {
      image.addComponent(Click).trigger = () => ItemUtils.showDetail(this.#model.getCostSource.at(place)?.k);
    }
    const { one, ten } = this.#model;
    for (const [button, draws] of [[this.oneBtn, one], [this.tenBtn, ten]] as const) {
      drawsBy(button, () => this.#draw(draws));
      button.addComponent(Reddot).listener = () => !this.#model.isClose && (draws === one ? this.#model.oneEnough : this.#model.tenEnough);
    }
    this.page.showDiscs([
      { look: 'award', onTap: () => openView('DragonBoatFullLookView') },
      { look: 'ev_disc_steps_png', isRed: () => this.#model.cntEntranceRed, onTap: () => openView('DragonBoatFullRewardView') },
      { look: 'rule', onTap: () => CommonUtils.showHelp({ desc: i18n(Text.rules) }) },
    ]);
  }

  override open(): void {
    super.open();
    // `#wrap` ends the waiting only if the steamer reports a full run. After one that was broken
    // off, `isWrapping` would stay true and later awards would go on being held.
    this.#model.showWrapped();
  }

  @observer protected updataView(): void {
    const { getFoodVo, getFoodVo2 } = this.#model;
    // The bowl's place is the index into its group's slots; past the end of a shorter group this
    // is undefined, and `show` hides the bowl.
    for (const bowl of this.#bowls) bowl.show(getFoodVo[bowl.place]);
    for (const bowl of this.#vegBowls) bowl.show(getFoodVo2[bowl.place]);
  }

  @observer protected updateCost(): void {
    const costs = this.#model.getCostSource;
    for (const [place, [image, label]] of ([[this.leftImg, this.leftLab], [this.rightImg, this.rightLab]] as const).entries()) {
      const cost = costs.at(place);
      image.source = (cost && ItemConfig.getData(cost.k)?.icon) ?? '';
      label.textFlow = markup.parse(cost ? heldOf(cost) : '');
    }
  }

  @observer protected updateButtons(): void {
    const { isClose } = this.#model;
    for (const [button, text] of [[this.oneBtn, Text.one], [this.tenBtn, Text.ten]] as const) {
      button.label = i18n(isClose ? Text.over : text);
      UIUtils.setGrayFilter(button, isClose);
    }
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  #draw(draws: number) {
    const { isClose, one, oneEnough, tenEnough, id, idd } = this.#model;
    // The request below is made in either case, because the view model also leads the player to a
    // cost that is lacking. The steamer runs only if the event is open, a filling of each group is
    // chosen and the costs suffice.
    const canDraw = !isClose && id > 0 && idd > 0 && (draws === one ? oneEnough : tenEnough);
    // `#wrap` sets `isWrapping` before its first `await`, so the flag stands before any answer can
    // reach `setOb`, although the request is started first.
    return Promise.all([this.#model.getSweepstakes(draws), canDraw && this.#wrap(draws === one ? 1 : MOST_SEEN)]);
  }

  /** Who closes the page meanwhile sees what was wrapped when they come back. */
  async #wrap(count: number) {
    this.#model.isWrapping = true;
    // Taken from the bowls as they look at the tap: the middle of each chosen icon in stage
    // coordinates, which the steamer converts into its own.
    const chosen = [...this.#bowls, ...this.#vegBowls].filter(({ skinState }) => skinState === 'chosen').map(({ icon }) => (
      { ...icon.toStage(icon.width / 2, icon.height / 2), source: String(icon.source), width: icon.width, height: icon.height }
    ));
    if (await this.steamer.wrap(chosen, count)) this.#model.showWrapped();
  }
}
