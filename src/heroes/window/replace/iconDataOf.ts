import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import type { CommIconData } from '../../../ui/icons/CommIconData.ts';
import type { HeroVo } from '../../HeroVo.ts';

/** A hero's icon with all that he has grown. */
export const iconDataOf = ({ id, lv, star, awk, adv, quality, getCampType }: HeroVo): CommIconData => ({
  itemData: ItemConfig.getData(id), isClick: false, isBottom: true,
  extra: { lv, star, break: awk, adv, country: getCampType, uid: id, quality },
});
