import { computed, observable } from 'mobx';
import { PAY_SYSTEM_IDS } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { closeView, openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import type { EnterConfig, Hub } from '../hub/HubView.ts';

const DAILY_SHOP = 40;
const SURPRISES = 85;

/** The store of each shop tells its red dot; `help` names its rules in "repayshop_init". */
const SHOPS = [
  { openId: DAILY_SHOP, title: 1877, icon: 'hd_img_mrxg_png', enterView: 'EveryDayLimitBuyView', store: 'everyDayLimBuy', help: '' },
  { openId: 41, title: 2110, icon: 'hd_img_dbhk_png', enterView: 'SingleRepayView', store: 'sinRepay', help: 'onceRechargeRule' },
  { openId: 49, title: 2200, icon: 'hd_img_hhjj_png', enterView: 'LuxuryFundView', store: 'luxuryFund', help: '' },
  { openId: 59, title: 7359, icon: 'hd_img_jtpd_png', enterView: 'LegionOrderView', store: 'legionOrder', help: 'legionOrderRule' },
  { openId: 63, title: 7380, icon: 'hd_img_cjhk_png', enterView: 'SuperRepayView', store: 'superRepay', help: 'superRepayRule' },
  { openId: 64, title: 2121, icon: 'hd_img_xscz_png', enterView: 'LimitRechargeView', store: 'limitRechar', help: '' },
  { openId: SURPRISES, title: 1880, icon: 'hd_img_jxlb1_png', enterView: 'SurGiftMenuView', store: 'surgiftMenu', help: '' },
] as const;

/** The shops that give something back for what was paid: which there are, and which one shows. */
export class RepayShopViewModel implements Hub {
  @observable accessor section: number | undefined;

  static getInst(): RepayShopViewModel {
    return singleton(RepayShopViewModel);
  }

  /** Where nothing can be bought, only the shops that take no money remain. */
  @computed get enterance(): ReadonlyMap<number, EnterConfig> {
    const init = TableReader.getInit('repayshop_init');
    const order = keyValues.str2kvmap(init.sort);
    const shops = SHOPS.filter(({ openId }) => user.rechargeAvaiable || !PAY_SYSTEM_IDS.includes(openId))
      .toSorted((a, b) => order[a.openId] - order[b.openId]);
    return new Map(shops.map(({ openId, title, icon, enterView, store, help }) => [openId, {
      openId, title: i18n(title), icon, enterView, tip: help && init[help], getModel: () => user[store],
      isShow: openId !== SURPRISES || services.surGiftMenu.oPenGiftIsShow,
    }]));
  }

  @computed get isShow(): boolean {
    return user.rechargeAvaiable && this.entries().length > 0;
  }

  @computed get repayShopAllReds(): boolean {
    return user.rechargeAvaiable && [...this.enterance.keys()].some((id) => this.getReddot(id));
  }

  /** Whether something free waits: only funds have that, the others tell of new offers. */
  get isGift(): boolean {
    return user.luxuryFund.getReddot();
  }

  /** The daily shop is on show: what is new in it needs no red dot. */
  get isOnEdb(): boolean {
    return this.section === DAILY_SHOP;
  }

  entries(): EnterConfig[] {
    return [...this.enterance.values()].filter(({ openId, isShow }) => isShow && checkSystemOpenCondition(openId, false));
  }

  getReddot(id: number): boolean {
    return this.enterance.get(id)?.getModel().getReddot() ?? false;
  }

  changeSection(id?: number): void {
    this.section = id;
    if (this.isOnEdb) services.everyDayLimBuy.isClick = true;
  }

  openView(): boolean {
    return true;
  }

  /** Opens the hub, or turns it to another shop; without one to the first. */
  openShop(id?: number): void {
    if (!this.entries().length) {
      // tells why
      checkSystemOpenCondition(DAILY_SHOP);
      return;
    }
    closeView('RepayShopMainView');
    void openView('RepayShopMainView', id);
  }
}
