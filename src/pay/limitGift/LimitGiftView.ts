import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { GiftRewardState } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { follow, observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/EventPage.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { type Slot, slotsOf } from './LimitGiftConfig.ts';
import { LimitGiftModel } from './LimitGiftModel.ts';
import type { GiftEntry } from './LimitGiftViewModel.ts';

const { NOTGET, CANGET, CANBUY, HASGET } = GiftRewardState;
const Text = { ahead: 9, claim: 12, chapter: 348, level: 349 } as const;
const SECOND = 1000;
/** The scene takes what one gift or two leave free; of more, the list shows that it goes on. */
const SCENES = [{ sceneBottom: 280, thingWidth: 530 }, { sceneBottom: 596, thingWidth: 430 }, { sceneBottom: 740, thingWidth: 370 }];

export interface LimitGiftView extends Skins.LimitGiftViewSkin {}

/** Gifts for passed levels. */
@UIDef('skins.LimitGiftViewSkin', Layer.UI_Popup_Top)
export class LimitGiftView extends UIView {
  #list!: ListBind<LimitGiftItem>;
  /** Also those of which all is taken: the next one would slide under the finger. */
  #gifts: GiftEntry[] = [];

  override hasShade(): boolean {
    return true;
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    this.#gifts = [];
  }

  protected override init(): void {
    this.#list = this.giftgrp.addComponent(ListBind).initialize({ render: LimitGiftItem, layout: new VerticalLayout({ gap: 10 }) });
  }

  @observer protected updateList(): void {
    this.curPassLvLb.textFlow = tr1(Text.chapter, user.levels.chapter.id);
    const { limitGift } = services;
    const isIn = (list: readonly GiftEntry[], { id }: GiftEntry) => list.some((one) => one.id === id);
    const current = limitGift.ShowGiftData;
    const isOpen = ({ id }: GiftEntry) => Number(LimitGiftModel.getInst().giftOpenInfo.get(id)) > 0;
    const stay = this.#gifts.filter((gift) => isIn(current, gift) || isOpen(gift));
    const gifts = [...stay, ...current.filter((gift) => !isIn(stay, gift))];
    this.#gifts = gifts;
    Object.assign(this.page, SCENES[Math.min(Math.max(gifts.length, 1), SCENES.length) - 1]);
    this.page.arrange();
    this.#list.setListData(gifts).startAt(gifts.findIndex(({ id }) => limitGift.isReady(id)));
  }
}

interface LimitGiftItem extends Skins.LimitGiftItemSkin {}

class LimitGiftItem extends ListRow<GiftEntry> {
  #slots!: ListBind<LimitAwardItem>;

  constructor() {
    super();
    this.skinName = 'skins.LimitGiftItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#slots = this.awardGrp.addComponent(ListBind).initialize({
      render: LimitAwardItem, layout: new HorizontalLayout({ gap: 8 }), arrowShow: false,
    });
  }

  protected override dataChanged(): void {
    const { id, level } = this.data;
    this.passawardsLb.textFlow = tr1(Text.level, level);
    this.#slots.setListData(slotsOf(this.data).map((slot) => ({ ...slot, id })));
  }
}

interface LimitAwardItem extends Skins.LimitAwardItemSkin {}

/** One thing that a gift holds. */
class LimitAwardItem extends ListRow<Slot & { id: number }> {
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.LimitAwardItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const button of [this.btnFree, this.btndisc]) {
      button.addComponent(Click).trigger = () => services.limitGift.getLimitGiftReq(this.data);
    }
  }

  protected override dataChanged(): void {
    const { discount, itemData } = this.data;
    const [{ k, v }] = keyValues.toPairList(itemData);
    const item = ItemConfig.getData(k);
    this.grpIcon.show({ itemData: item, count: v });
    if (item) ColorUtils.setTextColorByQuality(this.lbName, item.name, item.quality);
    this.discountImg.source = discount ? `zhzt_img_${discount}zhe_png` : 'zhzt_fonts_mf_png';
    this.#stop?.();
    this.#stop = follow(() => this.#draw());
    App.TimerMgr.remove(this.#tick, this);
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
    this.#tick();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
    App.TimerMgr.remove(this.#tick, this);
  }

  #draw() {
    const { id, gid, discount, itemData } = this.data;
    const state = services.limitGift.getGiftState(id, discount, gid);
    const isFree = state === CANGET;
    this.hasGetImg.visible = state === HASGET && !discount;
    this.hasBuyImg.visible = state === HASGET && discount > 0;
    this.btnFree.visible = state === NOTGET || isFree;
    this.btnFree.showLabel(i18n(isFree ? Text.claim : Text.ahead), isFree);
    this.btnFree.isOff = !isFree;
    this.btnFree.touchEnabled = this.btnFree.touchChildren = this.imgRed.visible = isFree;
    this.countdownLb.visible = isFree || state === CANBUY;
    this.btndisc.visible = state === CANBUY;
    const [cost] = keyValues.toPairList(itemData.split(';')[1]);
    if (cost) this.btndisc.showPrice(cost);
  }

  #tick() {
    this.countdownLb.text = DateUtils.getFormatBySecond1(services.limitGift.getGiftEndTimes(this.data.id));
  }
}
