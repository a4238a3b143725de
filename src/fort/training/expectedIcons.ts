import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import type { FortCamp } from '../FortRecords.ts';
import { CHANCE, FortUtils } from '../FortUtils.ts';

/** What a training is going to bring. How much of it shows when it has ended. */
export const expectedIcons = (id: number, camp: FortCamp, multiple?: number, hero?: number): CommIconData[] =>
  FortUtils.getTrainItemAwards(id, camp, multiple, hero).map(({ k }, place) => ({ itemData: ItemConfig.getData(k), ...(!place && CHANCE) }));
