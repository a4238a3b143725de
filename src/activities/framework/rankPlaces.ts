import { i18n, tr1 } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import type { AwardRow } from '../../ui/screen/AwardRow.ts';
import type { RankPlaceRow } from '../scratchCard/ScratchCardRankItem.ts';

const Text = { ownRank: 3208, unranked: 1523 } as const;
const COLOUR = '#FFF7D9';

/** Ranks, with what they win. */
export interface RankBand {
  /** First and last; one rank alone has no last one. */
  n: { k: number; v?: number | string };
  /** What they win. */
  rw: AwardEntry[];
}

export const bandOf = <Band extends RankBand>(bands: readonly Band[], rank: number): Band | undefined =>
  bands.find(({ n: { k, v } }) => k <= rank && rank <= (Number(v) || k));

/** All places of a ranking, empty ones too. `value` words what somebody has reached, `title` what a place asks for. */
export function rankPlaces<Band extends RankBand>(
  type: number, bands: readonly Band[], value: (reached: number | string) => string, title: (band: Band) => string = () => '',
): RankPlaceRow[] {
  const entries = new Map(user.rank.ranking(type)?.as.map((entry) => [entry.r, entry]));
  const { showlimit = 0 } = TableReader.row('rank_ranklist', type) ?? {};
  return Array.from({ length: showlimit }, (_, place) => {
    const entry = entries.get(place + 1);
    const band = bandOf(bands, place + 1);
    return {
      rank: place + 1, holder: entry, inRank: entry !== undefined, name: entry ? (entry.srv ? `${entry.srv}.${entry.n}` : entry.n) : '', icon: entry?.icon ?? 0,
      curValueDesc: entry ? value(entry.v) : '', titleDesc: band ? title(band) : '', reward: band?.rw,
    };
  });
}

/** For `showCommonRankRewardView`. */
export const rankPrizes = (bands: readonly RankBand[], itemGap?: number): RankRewardRow[] =>
  bands.map(({ n: { k, v }, rw }) => ({ firstRank: k, rearRank: Number(v) || k, awards: rw, itemGap }));

/** The player's own place below the others, and what it wins. */
export function showOwnPlace({ rankTxt, rewardGrp }: { rankTxt: Label; rewardGrp: AwardRow }, type: number, bands: readonly RankBand[]): void {
  const ranking = user.rank.ranking(type);
  const rank = ranking?.me?.r;
  rankTxt.visible = ranking !== undefined;
  rankTxt.textFlow = tr1(Text.ownRank, COLOUR, rank || i18n(Text.unranked));
  rewardGrp.showAwards(rank ? bandOf(bands, rank)?.rw : []);
}
