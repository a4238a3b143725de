import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import type { HeroVo } from '../../../heroes/HeroVo.ts';
import type { CommIconData, IconExtra } from '../../../ui/icons/CommIconData.ts';

/** What an `ItemIconView` shows of a hero of the area. */
export const heroIcon = ({ id, star, quality }: HeroVo, marks: IconExtra, scale = 1): CommIconData =>
  ({ itemData: ItemConfig.getData(id), isClick: false, scale, extra: { star, uid: id, quality, ...marks } });
