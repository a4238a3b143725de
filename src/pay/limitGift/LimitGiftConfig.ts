import { TableReader } from '../../core/tables/TableReader.ts';

export type LimitGift = Tables['dragon_victorygift'];

export interface Slot {
  gid: number;
  /** 0: free. */
  discount: number;
  /** "1021:2;1:60": what it holds, and what it costs. */
  itemData: string;
}

const COMING = 5;

/** "1,0,1021:2|2,5,1022:1;1:180" */
export const slotsOf = ({ gift }: { gift: string }): Slot[] =>
  gift.split('|').map((slot) => {
    const [gid, discount, itemData] = slot.split(',');
    return { gid: Number(gid), discount: Number(discount), itemData };
  });

export const LimitGiftConfig = {
  getConfigBytaskId: (id: number): LimitGift | undefined => TableReader.row('dragon_victorygift', id),

  getDiscount(id: number): { gid: number; dis: number }[] {
    const row = LimitGiftConfig.getConfigBytaskId(id);
    return row ? slotsOf(row).map(({ gid, discount: dis }) => ({ gid, dis })) : [];
  },

  getCurLvById: (id: number): number => LimitGiftConfig.getConfigBytaskId(id)?.level ?? 0,

  /** Gifts of the next levels. */
  getCurShowGift: (passLevel: number): number[] =>
    TableReader.rows('dragon_victorygift').filter(({ level }) => level > passLevel).slice(0, COMING).map(({ id }) => id),
};
