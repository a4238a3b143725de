import type { AwardEntry, ItemRow } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import type { Offer } from './offers.ts';
import { WorkConfig } from './WorkConfig.ts';
import { WorkOpt, WorkType } from './WorkConst.ts';

/** What a piece is composed from, as its table names it. */
interface ComposedRow extends ItemRow {
  equippatchid: number;
  armspatchid: number;
  compose: number;
  patchid: number;
  fragment: number;
}

const counted = (spent: readonly AwardEntry[] = []): KeyValue[] => spent.map(({ k, v }) => ({ k, v: Number(v) }));

/** What taking a piece apart gives back, by kind: its fragments, and all that went into it. */
const GIVEN_BACK: Readonly<Record<number, (offer: Offer) => KeyValue[]>> = {
  [WorkType.WORK_EQUIP]({ itemData, extra: { lc, sc, starC, potC } = {} }) {
    const { equippatchid: k, compose: v } = itemData as ComposedRow;
    return [{ k, v }, ...[lc, sc, starC, potC].flatMap(counted)];
  },
  [WorkType.WORK_HERO]: ({ extra }) => counted(extra?.lc),
  [WorkType.WORK_DEPLOY]({ itemData, extra: { star = 0, lv = 0 } = {} }) {
    const { id, quality, patchid: k, fragment } = itemData as ComposedRow;
    const { deploy } = services;
    const gains = [{ k, v: fragment }];
    if (star > 0) gains.push({ k, v: deploy.getCurStarHasCost(id, star) });
    if (lv > 0) {
      const [item] = keyValues.toPairList(TableReader.getConfig().command_level?.get(1)?.upgradeitem);
      gains.push({ k: item.k, v: deploy.getLevelCost(0, quality, lv) });
    }
    return gains;
  },
  [WorkType.WORK_HEROARMS]({ itemData, extra: { break: step = 0, lv = 0, mlv = 0 } = {} }) {
    const { id, armspatchid: k, compose: v } = itemData as ComposedRow;
    const { heroArms } = services;
    return [
      { k, v },
      ...(step > 0 ? heroArms.getStepCostBefore(id, step) : []),
      ...(lv > 0 ? [heroArms.getLevelCost(id, 0, lv)] : []),
      ...(mlv > 0 ? heroArms.getMarkLevelCost(id, 0, mlv) : []),
    ];
  },
};

/** A stack of fragments counts whole. */
function melted(type: number, { itemData, count = 1 }: Offer): KeyValue[] {
  const each = keyValues.toPairList(WorkConfig.meltItem(type, itemData.id));
  return each.map(({ k, v }) => ({ k, v: v * Number(count) }));
}

/** What goods bring on a page of the workshop. */
export const gainsOf = (type: number, page: number, offers: readonly Offer[]): KeyValue[] =>
  offers.flatMap((offer) => (page === WorkOpt.WORK_RONGLIAN ? melted(type, offer) : GIVEN_BACK[type](offer)));

export const written = (gains: readonly KeyValue[]): string => gains.map(({ k, v }) => `${k}:${v}`).join(';');

/** One entry for each item, with the sum, by rising id. */
export const summed = (gains: readonly KeyValue[]): KeyValue[] => keyValues.mergekvs(gains, []);
