import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { OpenUtils } from '../../core/gates/OpenUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { bringsGold } from '../../core/items/boxes.ts';
import type { AwardEntry, ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { BaseUiLayer } from '../../framework/views/BaseUiLayer.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { amountOf } from '../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';

const CLAIM = 12;
const VIP = 72;
const SCALE = 0.85;
/** The buttons of the bar below that awards fly to. */
const Slot = { bag: 2, recruit: 7 } as const;
const FLIGHT = { swell: 300, back: 200, fly: 700, large: 0.95, small: 0.1 };

export interface FirstLoginAwardView extends Skins.FirstLoginAwardSkin {}

/** Welcomes a new player with a gift. */
@UIDef(['skins.FirstLoginAwardSkin', 'skins.FirstLoginAwardItemSkin'], 'UI_Popup_Top')
export class FirstLoginAwardView extends UIView {
  #rows: FirstLoginAwardItem[] = [];
  #isFlying = false;

  override holds() {
    return 'moment' as const;
  }

  /** The player's first fight isn't fought behind it, and begins as soon as it can be seen. */
  override stopsFight(): boolean {
    return !this.#isFlying;
  }

  override hasShade(): boolean {
    return !this.#isFlying;
  }

  /** The gift is for everybody: a tap beside it doesn't lose it. */
  override onShadowTouchClose(): void {}

  protected override init(): void {
    super.init();
    this.btnGet.label = i18n(CLAIM);
    this.btnGet.addComponent(Click).trigger = () => user.firstLoginAward.getAwardReq();
    const awards = services.task.parseMultChooseBox(services.guideConfig.getInitValue('tarnwillownewbie') ?? '');
    this.#rows = awards.map((award) => this.grpItems.addChild(new FirstLoginAwardItem(award)));
  }

  /** The first award vanishes, the second flies into the bag, the others to the recruits. */
  setPlayAnim(): void {
    this.#isFlying = true;
    this.grpCont.visible = false;
    // the player goes on meanwhile
    Object.assign(this, { touchEnabled: false, touchChildren: false });
    (this.parent as BaseUiLayer).findNextShadowView();
    // it stays where it is when its rows leave its layout
    const { width, height } = this.grpItems;
    Object.assign(this.grpItems, { width, height });
    const [first, ...others] = this.#rows;
    for (const row of this.#rows) row.setStateImg(false);
    first.visible = false;
    if (!others.length) this.closeWidget();
    others.forEach((row, index) => {
      const target = OpenUtils.getFallPos(index ? Slot.recruit : Slot.bag);
      if (!target) {
        this.#land(row);
        return;
      }
      tween(row).to({ scaleX: FLIGHT.large, scaleY: FLIGHT.large }, FLIGHT.swell).to({ scaleX: SCALE, scaleY: SCALE }, FLIGHT.back)
        .to({ ...this.grpItems.fromStage(target.x, target.y), scaleX: FLIGHT.small, scaleY: FLIGHT.small }, FLIGHT.fly)
        .call(() => this.#land(row));
    });
  }

  #land(row: FirstLoginAwardItem) {
    row.visible = false;
    if (!this.stage) return;
    this.closeWidget();
    // who has never seen a VIP level hears of it when theirs rises
    if (user.rechargeAvaiable && checkSystemOpenCondition(VIP, false)) void openView('VipProtEffectView');
  }
}

interface FirstLoginAwardItem extends Skins.FirstLoginAwardItemSkin {}

class FirstLoginAwardItem extends Component {
  constructor({ k, v }: AwardEntry) {
    super();
    this.skinName = 'skins.FirstLoginAwardItemSkin';
    Object.assign(this, { scaleX: SCALE, scaleY: SCALE });
    const item = ItemConfig.getData(k);
    if (item) this.setData(item, v);
  }

  setData(item: ItemRow, count: AwardEntry['v']): void {
    this.imgIcon.source = item.icon;
    this.imgframe.source = ItemUtils.getFrameByQuality(item.quality);
    this.labCount.text = amountOf(item, count);
    this.imgWorth.visible = bringsGold(item);
    ColorUtils.setTextColorByQuality(this.labName, item.name, item.quality);
  }

  /** Only the thing itself flies. */
  setStateImg(isShown: boolean): void {
    this.inLayout = isShown;
    for (const part of [this.imgframe, this.imgWorth, this.labCount, this.labName]) part.visible = isShown;
  }
}
