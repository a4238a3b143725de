/*
 * Lets the player extend the time their mine is worked, by choosing one of the configured options.
 * The war field decides which store, service and views are used, so one class serves both kinds of
 * server. Opening stores the mine, updateView draws its state and selects the first option, and a
 * click on another redraws the choices. The button checks cost and total time before it sends the
 * request.
 */
import { i18n } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { QualityColor } from '../../core/values/QualityColor.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { WorkSelectItem } from '../../ui/widgets/WorkSelectItem.ts';
import type { MineLook } from './MineWarViewModel.ts';
import { CROSS_SERVER, type MineWar, OWN_SERVER } from './wars.ts';

const Text = {
  choose: 697, hint: 698, holder: 673, power: 674, state: 675, working: 1947, isFree: 681, none: 26, tooLong: 695, notEnough: 22, add: 696,
} as const;
const HOUR = 3600;
/**
 * Whole hours, rounded down: 7199 seconds count as 1, and 7200 as 2.
 */
const hours = (seconds: number) => Math.floor(seconds / HOUR);
const SKINS = ['skins.MineWarAddTimeViewSkin', 'skins.WorkSelectItemSkin'] as const;

interface TimeOption {
  ischecked: boolean;
  index: number;
  checkDes: string;
}

/**
 * Draws what the option says and holds no choice of its own: ischecked comes with the data each
 * time.
 */
class TimeOptionItem extends WorkSelectItem {
  protected override dataChanged(): void {
    const { checkDes, ischecked } = this.data as TimeOption;
    this.updateName(checkDes);
    this.updateSelect(ischecked);
  }
}

export interface MineWarAddTimeView extends Skins.MineWarAddTimeViewSkin {}

/** How much longer should the player's mine be held? */
@UIDef(SKINS, Layer.UI_Popup_Top)
export class MineWarAddTimeView extends PopupView {
  /**
   * Read anew at each use, so a subclass needs to replace just this field to work on another
   * server's data.
   */
  readonly war: MineWar = CROSS_SERVER;
  id: number | undefined;
  mineId = 0;
  /** The chosen option. */
  index = 0;
  #options!: ListBind<TimeOptionItem>;

  protected override init(): void {
    super.init();
    const captions = [
      [this.lbTip, Text.choose], [this.lbTip1, Text.hint], [this.lbOccupantDes, Text.holder], [this.lbPowerDes, Text.power], [this.lbStateDes, Text.state],
    ] as const;
    for (const [label, text] of captions) label.text = i18n(text);
    this.btnAddTime.label = i18n(Text.add);
    this.btnAddTime.addComponent(Click).trigger = () => this.onBtnAddTime();
    this.#options = this.grpChecks.addComponent(ListBind).initialize(
      { render: TimeOptionItem, layout: new VerticalLayout({ gap: 10 }), arrowShow: false }, (option: TimeOption) => this.updateCheckItem(option.index),
    );
  }

  override open({ id, mineId }: MineLook): void {
    super.open();
    Object.assign(this, { id, mineId });
    this.updateView();
  }

  override close(): void {
    super.close();
    this.id = undefined;
    this.index = 0;
  }

  updateView(): void {
    const kind = user[this.war.store].config.getCityByid(this.mineId);
    // An unknown mine id leaves the window as it was drawn before.
    if (!kind) return;
    this.imgMine.source = kind.mode;
    const mine = services[this.war.service].getMineVoById(this.id!);
    // A mine that isn't found counts as free: grey state, no holder, power 0, and below a button
    // that can't be pressed.
    Object.assign(this.lbState, mine ? { text: i18n(Text.working), textColor: QualityColor.GREEN } : { text: i18n(Text.isFree), textColor: TextColor.GRAY });
    this.lbOccupant.text = mine?.n ?? i18n(Text.none);
    this.lbPower.text = mine ? BigNumUtils.format(mine.s) : '0';
    UIUtils.setBtnTouchEnable(this.btnAddTime, mine !== undefined);
    // Selects the first option and fills the list, so each drawing of the view also resets the
    // choice.
    this.updateCheckItem(0);
  }

  updateCheckItem(chosen: number): void {
    this.index = chosen;
    const { utils } = services[this.war.service];
    // The rows are rebuilt as a whole, so exactly the chosen one is checked and the former choice
    // needs no clearing.
    this.#options.setListData(user[this.war.store].config.timeOptions.map((_, index): TimeOption =>
      ({ index, ischecked: index === chosen, checkDes: utils.getDesStr(index) })));
  }

  onBtnAddTime(): Promise<void> | undefined {
    const rules = services[this.war.service];
    // Looked up again instead of kept from the drawing, since the mine may be gone by the time of
    // the click.
    const mine = rules.getMineVoById(this.id!);
    if (!mine) return undefined;
    const { seconds, cost } = rules.utils.timeOption(this.index);
    const most = hours(Number(user[this.war.store].config.getInitValue('miningMaxTime')));
    // Compared through BigNumUtils, as amounts may be too large for plain numbers. With too little
    // in the bag the player gets this message, and the time isn't checked.
    if (!BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(cost.k), cost.v)) ToastUtils.showTipsDownToUp(i18n(Text.notEnough));
    else if (hours(seconds) + hours(mine.ucd) >= most) ToastUtils.showTipsDownToUp(i18n(Text.tooLong, most));
    else return closing(this.war.views.addTime, rules.addTimeReq(seconds));
    return undefined;
  }
}

/** The same on the player's own server. */
@UIDef(SKINS, Layer.UI_Popup_Top)
export class LocalMineWarAddTimeView extends MineWarAddTimeView {
  /**
   * Set after the base constructor has finished, so code run inside that constructor would still
   * see CROSS_SERVER.
   */
  override readonly war = OWN_SERVER;
}
