import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { type Good, pairsOf } from './ShopConfig.ts';
import type { ShopRecord } from './ShopModel.ts';

const ALWAYS = -1;
const EXPEDITION = { normal: 1, difficult: 2 } as const;
const LEVEL_NEEDED = 555;

/** What a condition's value is held against, by its kind. */
const CONDITIONS: Readonly<Record<number, (value: number) => boolean>> = {
  101: (level) => user.levels.passLevel >= level,
  102: (rank) => user.arena.selfRank > 0 && user.arena.selfRank <= rank,
  103: (level) => services.legion.legionLv >= level,
  104: (stars) => services.expedition.getSumStarInMode(EXPEDITION.normal) >= stars,
  105: (stars) => services.expedition.getSumStarInMode(EXPEDITION.difficult) >= stars,
};

/** How many of a good a player may still buy. */
export const ShopLimit = {
  NON_LIMIT: -1,

  computeLimit({ limitnum, limittype, index }: Good, record: ShopRecord | undefined): number {
    if (limitnum === ShopLimit.NON_LIMIT || !limittype) return ShopLimit.NON_LIMIT;
    return Math.max(limitnum - (record?.tbn?.[index] ?? 0), 0);
  },

  /** Text of the line below a good. */
  getPurchaseLimitText: (type: number): number | undefined => [560, 561, 562, 563, 564, 565][type],

  getPurchaseLimitTip(type: number, remaining: number): string {
    const text = [undefined, 566, 567, 568, 569, 569][type];
    return text ? i18n(text, remaining) : '';
  },

  getBatchNum({ batchnum }: Good, remaining: number): number {
    if (batchnum === ShopLimit.NON_LIMIT) return 1;
    return remaining === ShopLimit.NON_LIMIT ? batchnum : Math.min(batchnum, remaining);
  },
};

export const ShopUnlock = {
  /** Whether a good can be bought; in show mode, whether it is listed. */
  computeUnlock({ condition, showcond, unlocklv = 0 }: Good, isShowMode = false): boolean {
    if (!condition) return true;
    if (user.level.level < unlocklv) return false;
    const [kind, value] = pairsOf(isShowMode ? showcond : condition)[0] ?? [];
    return kind !== undefined && (CONDITIONS[kind]?.(value!) ?? false);
  },

  /** Why a good is locked. */
  reasonOf({ condition, unlocklv = 0 }: Good): string {
    if (!condition) return '';
    if (user.level.level < unlocklv) return i18n(LEVEL_NEEDED, unlocklv);
    const [kind, value] = pairsOf(condition)[0] ?? [];
    return (TableReader.row('shop_mode', kind ?? 0)?.des ?? '').replace('{0}', String(value));
  },
};

/** Some goods are on sale within a range of passed levels only. */
export function shopPassLevelFilter({ drageon }: Good): boolean {
  const [range] = pairsOf(drageon);
  if (!range) return true;
  const [from, to] = range;
  const { passLevel } = user.levels;
  return passLevel >= from && (to === ALWAYS || passLevel < to);
}

/** Small sums that the legion's boss dungeon shares. */
export class LegionDungeonUtils {
  /** What is left of the first boss; all of it when nobody has fought yet. */
  static getBossHp(left: Record<string, number> | undefined): number {
    return Object.values(left ?? {})[0] ?? 1;
  }
}
