import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

type Menu = Tables['repayshop_surgiftmenu'];

const SYSTEM = 85;
const SECOND = 1000;
const DAY = 86_400;
const Format = { clock: 1, words: 7 } as const;

export interface MenuPack {
  SurGiftData: Tables['repayshop_surgift'];
  /** Purchases that are left. */
  buyCount: number;
}

/** Which menus are on offer, and for how long. */
export class SurGiftMenuViewModel extends ViewModel {
  /** Seconds until the next one ends. */
  @observable accessor minTime = 0;

  static getInst(): SurGiftMenuViewModel {
    return singleton(SurGiftMenuViewModel);
  }

  @action override init(): void {
    this.minTime = 0;
  }

  @computed get sureGiftMenuIds(): Menu[] {
    return [...user.surgiftMenu.ogiftMap].flatMap(([id, seconds]) => (seconds > 0 ? TableReader.row('repayshop_surgiftmenu', id) ?? [] : []));
  }

  @computed get oPenGiftIsShow(): boolean {
    return this.sureGiftMenuIds.length > 0;
  }

  get reddot(): boolean {
    return this.oPenGiftIsShow && services.open.getRedBySystemId(SYSTEM);
  }

  cancelRed(): void {
    services.open.checkOpenRedBySystemId(SYSTEM);
  }

  packsOf({ id, giftid }: Menu): MenuPack[] {
    const bought = user.surgiftMenu.hasNumMap.get(id);
    return giftid.split(',').flatMap((pack) => {
      const SurGiftData = TableReader.row('repayshop_surgift', Number(pack));
      return SurGiftData ? { SurGiftData, buyCount: Math.max(0, SurGiftData.limitnum - (bought?.get(SurGiftData.id) ?? 0)) } : [];
    });
  }

  /** Seconds that a menu is left. */
  leftOf({ id }: Menu): number {
    return Math.max(0, user.surgiftMenu.ogiftMap.get(id) ?? 0);
  }

  /** Called without its object. */
  getLeftTime = (seconds: number): string =>
    DateUtils.formatByType(seconds * SECOND, seconds >= DAY ? Format.words : Format.clock);

  openSurGiftPopView(): void {
    if (!checkSystemOpenCondition(SYSTEM) || versionDisable() || !user.rechargeAvaiable || viewOf('SurGiftMenuPopView')) return;
    inTurn('offer', this.#openLatest);
  }

  closeSureGiftView(): void {
    closeView('SurGiftMenuPopView');
    if (services.repayShop.section === SYSTEM) closeView('RepayShopMainView');
  }

  /** What ends goes from everywhere at once. */
  @action updateTime(seconds: number): void {
    const { ogiftMap } = user.surgiftMenu;
    let hasEnded = false;
    for (const [id, left] of ogiftMap) {
      if (left <= 0) continue;
      ogiftMap.set(id, left - seconds);
      hasEnded ||= left <= seconds;
    }
    const running = [...ogiftMap.values()].filter((left) => left > 0);
    this.minTime = running.length ? Math.min(...running) : 0;
    if (!hasEnded) return;
    if (!running.length) this.closeSureGiftView();
    user.surgiftMenu.notify();
    if (!running.length) EventMgr.inst.event(GameEvent.SURGIFT_BATTLE_CLOSE);
  }

  /** Several that come before its turn are shown once. */
  readonly #openLatest = () => {
    const index = this.sureGiftMenuIds.length - 1;
    return index >= 0 && !viewOf('SurGiftMenuPopView') && openView('SurGiftMenuPopView', { index });
  };
}
