import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import type { Label } from '../../engine/text/Label.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { HeadPortrait } from '../../ui/widgets/HeadPortrait.ts';
import type { ArenaOpponent } from './ArenaViewModel.ts';

const NO_LEGION = 26;

/** The quality of a player's name and of the frame around their head. */
export const playerQuality = (): number => Number(TableReader.getInit('avatar_init').avatarqa);

interface Parts {
  head: HeadPortrait;
  legion: Label;
  power: Label;
  rank: Label;
}

/** Tells who stands on the other side. Answers the quality of their name. */
export function showOpponent({ body: { h, nh, qa = 1, ln }, arenaData: { s, r } }: ArenaOpponent, { head, legion, power, rank }: Parts): number {
  const quality = h ? playerQuality() : nh ? qa : 1;
  head.init(h ? TableReader.row('skin_base', h)?.picture : nh);
  head.setQuality(ItemUtils.getFrameByQuality(quality));
  legion.text = ln || i18n(NO_LEGION);
  power.text = BigNumUtils.format(s || 0);
  rank.text = r || 1;
  return quality;
}
