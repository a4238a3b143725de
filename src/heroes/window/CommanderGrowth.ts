/*
 * Pays for the commander's growth and works out when his red dots show. The two upgrade methods
 * check the price before they send anything; the dots are computed from his level and degree, the
 * tables and the bag, and commanderRed joins them. Until there is an avatar, all of them reckon
 * with level 1 and degree 0.
 */
import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { user } from '../../core/user.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { GrowthReds } from './GrowthReds.ts';

const GOLD = 2;
const COMMANDER = 67;

const degreeRow = (degree: number) => TableReader.row('avatar_advance', degree);
/** Leads to what is missing. */
const canPay = (id: number, amount: Amount) => ItemUtils.isEnough(id, amount, true, GameEvent.FROM_GET);

/** How the commander grows: levels for coins, up to the cap of his degree. */
export class CommanderGrowth extends GrowthReds {
  /**
   * Starts as true in each new instance, and stays so until setCommanderLoginRed() changes it.
   */
  @observable accessor _commanderLoginRed = true;

  @action setCommanderLoginRed(isOn: boolean): void {
    this._commanderLoginRed = isOn;
  }

  async upAvatarGrade(id: number, amount: Amount): Promise<void> {
    // When the price can't be paid, the promise still resolves, without a request; it doesn't tell
    // the caller whether anything was upgraded.
    if (canPay(id, amount)) await user.hero.upAvatarGrade();
  }

  async upAvatarDegree(id: number, amount: Amount): Promise<void> {
    if (canPay(id, amount)) await user.hero.upAvatarDegree();
  }

  /** Coins for so many levels, but none beyond the cap. */
  getCostByLv(cap: number, level: number, count: number): string {
    // With cap 50, level 48 and count 5 the sum stops at 50 and covers rows 49 and 50. At the cap
    // the loop doesn't run and the result is '0'.
    const last = count < cap - level ? level + count : cap;
    let coins = '0';
    for (let next = level + 1; next <= last; next++) {
      coins = BigNumUtils.plus(coins, TableReader.row('avatar_level', next)?.coin ?? 0);
    }
    return coins;
  }

  /**
   * Close to the cap this answers for the levels that are left, which may be fewer than count.
   */
  judeCanUpNumLv(count: number): boolean {
    const { lv = 1, adv = 0 } = user.hero.avatar ?? {};
    return ItemUtils.isEnough(GOLD, this.getCostByLv(degreeRow(adv)?.level ?? lv, lv, count));
  }

  @computed get commanderUpRed(): boolean {
    const { lv = 1, adv = 0 } = user.hero.avatar ?? {};
    // A degree without a row has cap 0, which keeps the dot off.
    if (lv >= HeroConfig.upgrade_max || lv >= (degreeRow(adv)?.level ?? 0)) return false;
    // A missing row costs Infinity, so a level that isn't in the table can't light the dot.
    return ItemUtils.isEnough(GOLD, TableReader.row('avatar_level', lv + 1)?.coin ?? Infinity);
  }

  @computed get commanderUpGradeRed(): boolean {
    const { lv = 1, adv = 0 } = user.hero.avatar ?? {};
    const next = degreeRow(adv + 1);
    // The next degree is due exactly at the cap of the present one, while commanderUpRed needs a
    // level below it; the two are therefore not on together.
    if (lv >= HeroConfig.upgrade_max || !next || lv !== degreeRow(adv)?.level) return false;
    return GameUtils.toPairList(next.spend).every(({ k, v }) => ItemUtils.isEnough(k, v));
  }

  get commanderLoginRed(): boolean {
    return this._commanderLoginRed;
  }

  @computed get isUnlockCommander(): boolean {
    return user.levels.passLevel >= Number(TableReader.getInit('avatar_init').tip);
  }

  @computed get commanderRed(): boolean {
    if (!checkSystemOpenCondition(COMMANDER, false)) return false;
    // A dot for the appearance counts at once, whatever the growth and the login flag say.
    if (services.appearance.appearanceRed) return true;
    const canGrow = this.commanderUpRed || this.commanderUpGradeRed;
    // Before the unlock, growth is enough for the dot; afterwards commanderLoginRed has to be on
    // as well.
    return canGrow && (!this.isUnlockCommander || this.commanderLoginRed);
  }
}
