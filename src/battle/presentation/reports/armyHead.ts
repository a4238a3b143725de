import { TableReader } from '../../../core/tables/TableReader.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import type { ReportArmy } from './FightReport.ts';

/** The head that stands for a side: its lead character's, or another one. */
export const armyHead = ({ h, nh }: ReportArmy): string | number | undefined => (h ? skinPicture(h) : nh);

export const armyHeadFrame = ({ h, qa }: ReportArmy) =>
  ItemUtils.getFrameByQuality(Number((h ? TableReader.getInit('avatar_init').avatarqa : qa) ?? 0));

export const skinPicture = (skin: number): string => TableReader.row('skin_base', skin)?.picture ?? '';

/** Reports name heads by their picture or its number. */
export const headPicture = (head: string | number): string => (typeof head === 'number' ? `${head}_png` : head);
