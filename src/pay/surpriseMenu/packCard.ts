import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import type { OfferCardData } from '../../ui/events/OfferCard.ts';
import type { MenuPack } from './SurGiftMenuViewModel.ts';

const Text = { limit: 420, worth: 1726 } as const;
const THINGS = ['good_supply_png', 'good_chest_purple_png', 'good_chest_gold_png'];

/** A pack as a card sells it; the last one of a menu is the best. */
export function packCard({ SurGiftData: { pid, name, item, discount, limitnum }, buyCount }: MenuPack, place: number, packs: readonly unknown[]): OfferCardData {
  return {
    title: name, tag: i18n(Text.worth, discount), text: i18n(Text.limit, buyCount, limitnum), awards: keyValues.str2kv(item),
    thing: THINGS[place] ?? THINGS.at(-1), isBest: place === packs.length - 1, state: buyCount ? RewardState.NOTATTAIN : RewardState.NOGOODS,
    price: buyCount ? services.recharge.priceOf(pid) : 'soldOut',
    onTap: () => (buyCount ? services.recharge.buyOffer(pid) : undefined),
  };
}
