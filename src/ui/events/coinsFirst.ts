import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { CommonUtils } from '../popups/CommonUtils.ts';

const Text = { spend: 2310, goOn: 7340 } as const;

/**
 * For a button that takes coins, and diamonds as soon as these are used up: whoever has drawn with coins, one time after the other, is
 * asked before. What it answers is called with what a tap does.
 */
export function coinsFirst(costOf: () => AwardEntry | undefined): (act: () => unknown) => unknown {
  let taken: AwardEntry['k'] | undefined;
  return (act) => {
    const cost = costOf();
    const go = () => {
      taken = cost?.k;
      return act();
    };
    const isOther = cost?.k === ItemId.diamond && taken !== undefined && taken !== ItemId.diamond;
    if (!isOther || !ItemUtils.isEnough(cost.k, cost.v)) return go();
    const itemSource = ItemConfig.getData(cost.k)?.icon ?? '';
    const rightLab = i18n(Text.goOn, BigNumUtils.format(cost.v));
    return CommonUtils.showCommonTipView({ itemLabData: { leftLab: i18n(Text.spend), itemSource, rightLab }, okCallBack: go });
  };
}
