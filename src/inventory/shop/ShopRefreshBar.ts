import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { tellPrice } from '../../ui/items/showCost.ts';
import type { ShopPage } from './ShopConfig.ts';

const Text = { free: 558, cd: 559, cost: 571, times: 49, refresh: 557 } as const;
const HOURS = 1;

export interface ShopRefreshBar extends Skins.ShopMainPopSkin {}

/** Tells when a page refreshes, and refreshes it at once. */
export class ShopRefreshBar extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ShopMainPopSkin';
    this.btnRefresh.label = i18n(Text.refresh);
  }

  show(page: ShopPage): void {
    const { rn = 0 } = user.shop.getShop(page.pageid) ?? {};
    const isFree = rn < page.reset;
    const cost = services.shop.computedResetCost(page);
    tellPrice(this.btnRefresh, isFree ? 0 : Number(cost?.[1]));
    this.labCount.text = isFree ? `${i18n(Text.free)}${page.reset - rn}/${page.reset}` : i18n(Text.cost);
    this.skinState = isFree ? 'free' : 'costs';
    if (!isFree && cost) services.shop.setPrice(this.cost, cost);
    const times = page.timing.split(';').filter(Boolean).map((time) => DateUtils.getChineseStr(time)).join('，');
    this.labTime.text = times && i18n(Text.times, times);
    this.showCountDown(page);
  }

  showCountDown({ pageid }: ShopPage): void {
    const { cd = 0 } = user.shop.getShop(pageid) ?? {};
    this.labCd.visible = cd > 0;
    this.labCd.text = i18n(Text.cd) + DateUtils.formatByType(cd * 1000, HOURS);
  }
}

registerSkinClass('ShopRefreshBar', ShopRefreshBar);
