import { PAY_SYSTEM_IDS } from './edition.ts';
import { i18n } from '../i18n.ts';
import { OpenConfig } from './OpenConfig.ts';
import { services } from '../services.ts';
import { user } from '../user.ts';

/** From this id on a route belongs to no system: it is always open. */
export const ROUTE_CUSTOM = 20000;

const LEVEL_NEEDED = 30;
const JOINER = 31;
const DAYS_LEFT = 113;

/** Why a system is locked; nothing when it is open. In visible mode it only has to show. */
export function checkSystemOpenConditionStr(id: number, isVisibleMode = false): string | undefined {
  if (id >= ROUTE_CUSTOM) return undefined;
  // where nothing can be bought, whoever shows these tests the switch itself
  if (PAY_SYSTEM_IDS.includes(id) && !user.rechargeAvaiable) return undefined;
  const row = OpenConfig.getOpenConfig(id);
  if (!row) {
    console.error(`系统开启配置中没有这个id${id}所需的数据`);
    return undefined;
  }
  const { passLevel } = user.levels;
  if (isVisibleMode && row.papersee >= 0 && passLevel >= row.papersee) return undefined;
  if (row.vip > 0 && user.userVip.vipLevel >= row.vip) return undefined;
  const reasons: string[] = [];
  if (row.paper > 0 && passLevel < row.paper) reasons.push(i18n(LEVEL_NEEDED, row.paper));
  const { openDay } = user.server;
  if (row.time >= 1 && openDay < row.time) reasons.push(i18n(DAYS_LEFT, row.time - openDay));
  return reasons.join(i18n(JOINER)) || undefined;
}

/** Whether a system is open. If it is not, the player reads why, unless `showTip` is off. */
export function checkSystemOpenCondition(id: number, showTip = true, isVisibleMode = false): boolean {
  const reason = checkSystemOpenConditionStr(id, isVisibleMode);
  if (reason === undefined) return true;
  if (showTip) services.tips.showTipsDownToUp(reason);
  return false;
}

/** The method runs only while its system is open, and answers false otherwise. */
export function checkSystemOpen(id: number, showTip = false) {
  return function <This, Arguments extends any[], Result>(
    method: (this: This, ...args: Arguments) => Result, _context: ClassMethodDecoratorContext,
  ) {
    return function (this: This, ...args: Arguments): Result | false {
      return checkSystemOpenCondition(id, showTip) && method.apply(this, args);
    } as (this: This, ...args: Arguments) => Result;
  };
}
