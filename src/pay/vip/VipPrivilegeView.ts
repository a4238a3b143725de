import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { isOpenOrComing, viewOf } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { follow, observer } from '../../engine/state.ts';
import { Label } from '../../engine/text/Label.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { VipGiftType } from '../recharge/RechargeDefine.ts';
import '../recharge/VipBar.ts';
import type { PrivilegeLine } from './VipPrivilegeViewModel.ts';

const Text = {
  value: 329, sale: 330, page: 331, before: 338, now: 339, buy: 340, recharge: 341, notEnough: 514,
} as const;
const TAB = { width: 341, on: 'zjm_btn_vipan_png', off: 'zjm_btn_vipana_png', light: 0xfffbe0, quiet: 0xc3b9a5 };
const GIFT_GROUND: Readonly<Record<number, string>> = { [VipGiftType.VALUE]: 'vip_img_czlb_png', [VipGiftType.SALE]: 'vip_img_tjyh_png' };
const Arrow = { left: 2, right: 3 } as const;
/** A drag over this share of a page turns it. */
const TURNS_AT = 1 / 6;
const TURN_MS = 150;
const LINE = { gap: 10, height: 29 };
/** Lines that a page shows at a time: below them lies the arrow. */
const LINES = 6;
const DOT = { top: 0, right: 4 };
/** The officer grows with the screen; the rest of it is taken. */
const OFFICER = { width: 312, height: 370, rest: 914, largest: 1.45 };

interface Page {
  curVipLv: number;
  tipStr: PrivilegeLine[];
}

export interface VipPrivilegeView extends Skins.VipPrivilegeViewSkin {}

/** The VIP book: a page for each level, and below it the gifts of that level. */
@UIDef(['skins.VipPrivilegeViewSkin', 'skins.VipPrivilegeItemSkin'], Layer.UI_Popup_Top)
export class VipPrivilegeView extends UIView {
  #pages!: ListBind<VipPrivilegeDesItem>;
  /** Where the list last came to rest. */
  #settled = 0;
  #isMade = false;
  /** The level whose page the player was led to. */
  #own: number | undefined;

  override hasShade(): boolean {
    return true;
  }

  override open(): void {
    super.open();
    const scale = Math.min(OFFICER.largest, Math.max(1, (this.height - OFFICER.rest) / OFFICER.height));
    Object.assign(this.imgOfficer, { width: OFFICER.width * scale, height: OFFICER.height * scale });
    services.vip.setCurIndex(VipGiftType.VALUE);
    services.vip.setCurVipDesLv(user.userVip.vipLevel);
    this.vipGiftGrp.addChild(new VipGiftItem());
    // observers follow one by one
    this.updataBtnstate();
    this.updateVipPrice();
  }

  override close(): void {
    this.vipGiftGrp.removeChildren();
    this.#settled = 0;
    this.#own = undefined;
    super.close();
  }

  protected override init(): void {
    this.btnRechar.label = i18n(Text.recharge);
    this.btnRechar.addComponent(Click).trigger = () => {
      // who has come from there goes back
      if (viewOf('RechargeMainView')) return this.closeWidget();
      services.recharge.jumpToView();
      // the shop takes its place, and leads back
      if (!isOpenOrComing('RechargeMainView')) this.closeWidget();
    };
    const { vip } = services;
    showsChosen(this, () => `${vip.curVipDesLv} ${vip.curIndex}`);
    const tabs = [[this.spreeBtn, Text.value, VipGiftType.VALUE], [this.discountsBtn, Text.sale, VipGiftType.SALE]] as const;
    for (const [button, text, type] of tabs) {
      button.label = i18n(text);
      button.addComponent(Click).trigger = () => vip.setCurIndex(type);
      Object.assign(button.addComponent(Reddot), DOT, {
        listener: () => vip.curVipDesLv <= user.userVip.vipLevel && !vip.isPurchase(type, vip.curVipDesLv),
      });
    }
    this.#pages = this.vipDesList.addComponent(ListBind).initialize({
      render: VipPrivilegeDesItem, layout: new HorizontalLayout({ gap: 0 }),
    });
    const { itemList } = this.#pages;
    itemList.scContent.throwSpeed = 0;
    itemList.setArrowCallback((page = 0) => this.#showLevel(page + 1));
    itemList.setListChangeEndCallback(() => {
      // the first call only tells that the list is there
      if (this.#isMade) this.#turn();
      this.#isMade = true;
    });
  }

  @observer protected updateVipDesView(): void {
    const { vip } = services;
    const pages = Array.from({ length: vip.getcurVipMaxlv() }, (_, index): Page => {
      const curVipLv = index + 1;
      return { curVipLv, tipStr: vip.getTipsByvipLv(curVipLv) };
    });
    const own = user.userVip.vipLevel;
    this.#pages.setListData(pages).startAt(own - 1, own);
    if (own !== this.#own) this.#showLevel(own);
    this.#own = own;
  }

  @observer protected updateArrowReddot(): void {
    this.#pages.itemList.showArrowRed(Arrow.left, services.vip.leftRed);
    this.#pages.itemList.showArrowRed(Arrow.right, services.vip.rightRed);
  }

  @observer protected updataBtnstate(): void {
    const { vip } = services;
    const hasSale = vip.hasSale(vip.curVipDesLv);
    for (const [button, type] of [[this.spreeBtn, VipGiftType.VALUE], [this.discountsBtn, VipGiftType.SALE]] as const) {
      const isOn = vip.curIndex === type;
      // alone it is the head of what lies below it
      button.bgStr = isOn && hasSale ? TAB.on : TAB.off;
      button.labelDisplay!.textColor = isOn ? TAB.light : TAB.quiet;
    }
    this.discountsBtn.visible = hasSale;
    this.spreeBtn.width = hasSale ? TAB.width : this.vipDesList.width;
  }

  @observer protected updateVipPrice(): void {
    const shown = services.vip.curVipDesLv;
    const limit = services.rechargeConfig.getRechargeLimit(shown - 1)?.rechargelimit ?? 0;
    const missing = limit - user.server.recharge;
    this.vipBar.showLevel(shown, missing > 0 && user.userVip.vipLevel < shown ? missing : undefined);
  }

  /** A drag has ended: on to the next page, or back to the one where it began. */
  #turn() {
    const { itemList } = this.#pages;
    const { width } = this.vipDesList;
    const way = itemList.getScrollH() - this.#settled;
    if (way === 0) return;
    const turned = Math.abs(way) > width * TURNS_AT ? Math.sign(way) : 0;
    const page = Math.min(Math.max(0, Math.round(this.#settled / width) + turned), services.vip.getcurVipMaxlv() - 1);
    itemList.scrollToItem2(page, TURN_MS);
    this.#showLevel(page + 1);
  }

  #showLevel(level: number) {
    const { vip } = services;
    const shown = Math.min(Math.max(1, level), vip.getcurVipMaxlv());
    this.#settled = (shown - 1) * this.vipDesList.width;
    vip.setCurVipDesLv(shown);
    // who compares packs of one kind buys none of the other, which lies at the same place
    if (!vip.hasSale(shown)) vip.setCurIndex(VipGiftType.VALUE);
  }
}

interface VipPrivilegeDesItem extends Skins.VipPrivilegeItemSkin {}

/** A level's page. */
class VipPrivilegeDesItem extends ListRow<Page> {
  constructor() {
    super();
    this.skinName = 'skins.VipPrivilegeItemSkin';
    this.removeChild(this.giftItemGrp);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.rect.open(this.scroller);
    this.scroller.height = LINES * LINE.height;
  }

  protected override leftStage(): void {
    super.leftStage();
    this.rect.close();
  }

  protected override dataChanged(): void {
    const { curVipLv, tipStr } = this.data;
    this.vipTitleLb.text = i18n(Text.page, curVipLv);
    this.grpLines.removeChildren();
    for (const { tip, num } of tipStr) {
      const line = Object.assign(new Group(), {
        height: LINE.height, layout: new HorizontalLayout({ gap: LINE.gap, alignV: 'middle' }),
      });
      line.addChild(new UiImage('vip_img_dian_png'));
      line.addChild(Object.assign(new Label(), { size: 21, textFlow: tr2(tip, num) }));
      this.grpLines.addChild(line);
    }
    this.grpLines.scrollV = 0;
  }
}

interface VipGiftItem extends Skins.VipPrivilegeItemSkin {}

/** The gift of the shown level. */
class VipGiftItem extends Component {
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.VipPrivilegeItemSkin';
    this.removeChild(this.vipDesGrp);
    this.originalLb.text = i18n(Text.before);
    this.nowLb.text = i18n(Text.now);
    this.buyBtn.addComponent(Click).trigger = () => this.#buy();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#stop = follow(() => this.#draw());
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
  }

  #draw() {
    const { vip, rechargeConfig } = services;
    const { curIndex: type, curVipDesLv: level } = vip;
    const isReached = level <= user.userVip.vipLevel;
    const isBought = isReached && vip.isPurchase(type, level);
    this.buyBtn.visible = !isBought;
    this.buyBtn.label = i18n(Text.buy, level);
    this.buyBtn.enabled = isReached;
    this.isBuyImg.visible = isBought;
    this.redImg.visible = isReached && !isBought;
    this.giftBgImg.source = GIFT_GROUND[type];
    const prices = rechargeConfig.getGiftConfig(level);
    const gift = type === VipGiftType.VALUE ? prices : rechargeConfig.getSaleGiftConfig(level);
    showCost(this.cost1, prices?.noramlprice);
    const { k, v } = showCost(this.cost2, prices?.trueprice);
    this.cost2.txt2.textColor = ItemUtils.isEnough(k, v) ? ColorUtils._cc.white : ColorUtils._cc.lack;
    this.itemGrp.showAwards(keyValues.toPairList(gift?.vipgift));
  }

  #buy() {
    const { curIndex, curVipDesLv } = services.vip;
    const [price] = keyValues.toPairList(services.rechargeConfig.getGiftConfig(curVipDesLv)?.trueprice);
    if (ItemUtils.isEnough(price.k, price.v)) return services.recharge.buyGift(curIndex, curVipDesLv);
    ToastUtils.showTipsDownToUp(i18n(Text.notEnough));
    return undefined;
  }
}

function showCost(cost: CostLabItemRenderer, price: string | undefined) {
  const [pair = { k: 0, v: 0 }] = keyValues.toPairList(price);
  cost.icon = ItemConfig.getData(pair.k)?.icon ?? '';
  cost.setText(BigNumUtils.format(pair.v));
  return pair;
}
