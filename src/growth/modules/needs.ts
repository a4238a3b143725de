import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { ProgressBar } from '../../ui/widgets/ProgressBar.ts';

export const Need = { met: ColorUtils.hex2htm(ColorUtils._cc.normal), lacking: ColorUtils.hex2htm(ColorUtils._cc.lack) };

/** What a page needs of an item: a bar of what is held. Answers whether that is enough. */
export function showNeed(icon: CommIcon, bar: ProgressBar, count: Label, name: Label, { k, v }: KeyValue): boolean {
  const itemData = ItemConfig.getData(k)!;
  const held = user.bag.getCount(k);
  const isEnough = ItemUtils.isEnough(k, v);
  icon.updatData({ itemData, isBottom: false });
  bar.setProgressValue(Math.min(Number(held), v), v);
  count.textFlow = tr2(`<font color='${isEnough ? Need.met : Need.lacking}'>${BigNumUtils.format(held)}</font>/${v}`);
  ColorUtils.setTextColorByQuality(name, itemData.name, itemData.quality);
  return isEnough;
}

