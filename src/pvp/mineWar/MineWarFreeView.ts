import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { CROSS_SERVER, MineItem, type MineWar, OWN_SERVER } from './wars.ts';

const Text = {
  name: 690, count: 691, protection: 693, left: 694, use: 407, each: 692, time: 17, noSign: 687, tooLong: 688,
} as const;
const MINUTE = 60;
const CLOCK = 1;
const DURATION = 7;
const ICON_SCALE = 0.88;
const SKIN = 'skins.MineWarFreeViewSkin';
const signs = () => Number(user.bag.getCount(MineItem.sign));

export interface MineWarFreeView extends Skins.MineWarFreeViewSkin {}

/** Free signs keep others away from the player's mine for some time. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class MineWarFreeView extends PopupView {
  readonly war: MineWar = CROSS_SERVER;
  icon: CommIcon | undefined;

  protected override init(): void {
    super.init();
    const captions = [
      [this.lbName, Text.name], [this.lbTip1, Text.count], [this.lbTip2, Text.count], [this.lbTip3, Text.protection], [this.lbstate, Text.left],
    ] as const;
    for (const [label, text] of captions) label.text = i18n(text);
    this.btnUse.label = i18n(Text.use);
    this.btnUse.addComponent(Click).trigger = () => this.commit();
    this.maxMin.onChange = () => this.updatePrice();
  }

  override open(): void {
    super.open();
    this.createIcon();
    this.updateView();
    this.maxMin.max = signs() || 1;
    this.maxMin.changeNum(1);
  }

  override close(): void {
    super.close();
    this.removeIcon();
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  createIcon(): void {
    this.removeIcon();
    this.icon = Object.assign(CommIcon.create({ itemData: ItemConfig.getData(MineItem.sign), isBottom: false }), { scaleX: ICON_SCALE, scaleY: ICON_SCALE });
    this.grpIcon.addChild(this.icon);
  }

  removeIcon(): void {
    if (this.icon) CommIcon.release(Object.assign(this.icon, { scaleX: 1, scaleY: 1 }));
    this.icon = undefined;
  }

  @observer updateView(): void {
    this.lbHasNum.text = signs();
    this.lbTip.text = i18n(Text.each, Math.floor(this.#timeOf(1) / MINUTE));
  }

  updatePrice(): void {
    this.lbTimes.text = DateUtils.formatByType(this.#timeOf(this.maxMin.getInput()) * 1000, DURATION);
  }

  @observer protected updateTime(): void {
    this.lbstateTimes.text = i18n(Text.time, DateUtils.formatByType(user[this.war.store].pcd * 1000, CLOCK));
  }

  commit(): Promise<void> | undefined {
    const count = this.maxMin.getInput();
    const { pcd, ucd } = user[this.war.store];
    if (signs() < 1) ToastUtils.showTipsDownToUp(i18n(Text.noSign));
    else if (!(count > 0)) return undefined;
    else if (Math.max(0, pcd) + this.#timeOf(count) > ucd) ToastUtils.showTipsDownToUp(i18n(Text.tooLong));
    else {
      this.closeWidget();
      return services[this.war.service].useFreeSignReq(count);
    }
    return undefined;
  }

  /** Seconds of protection. */
  #timeOf(count: number): number {
    return count * user[this.war.store].config.getWarFreeTime();
  }
}

/** The same on the player's own server. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class LocalMineWarFreeView extends MineWarFreeView {
  override readonly war = OWN_SERVER;
}
