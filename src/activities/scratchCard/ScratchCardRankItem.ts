import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { showPlayer } from '../../pvp/ranking/showPlayer.ts';

export interface RankPlaceRow {
  rank: number;
  /** Whether somebody holds it: his name, head and worn title, and what he has reached. */
  inRank: boolean;
  name: string;
  icon: number;
  title?: number;
  curValueDesc: string;
  /** What the place asks for, if anything. */
  titleDesc: string;
  reward?: readonly AwardEntry[];
  /** Whose card a tap on the head opens, where it does. */
  player?: RankEntry;
}

/** Ranks, with what they win. */
export interface RankBand {
  /** First and last; one rank alone has no last one. */
  n: { k: number; v?: number | string };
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
      rank: place + 1, inRank: entry !== undefined, name: entry ? (entry.srv ? `${entry.srv}.${entry.n}` : entry.n) : '', icon: entry?.icon ?? 0,
      curValueDesc: entry ? value(entry.v) : '', titleDesc: band ? title(band) : '', reward: band?.rw,
    };
  });
}

const UNRANKED = '—';
/** Name and value stand in the middle where the place asks for nothing. */
const LINES = { name: 16, value: 46, middle: 14 };

export interface ScratchCardRankItem extends Skins.ScratchCardRankItemSkin {}

/** A place of an event's ranking, with what it wins; nobody may have it yet. */
export class ScratchCardRankItem extends ListRow<RankPlaceRow | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.head.addComponent(Click).trigger = () => this.data?.player && showPlayer(this.data.player);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { rank, inRank, name, icon, title, curValueDesc, titleDesc, reward, player } = this.data;
    this.rankTxt.text = rank || UNRANKED;
    this.titleImg.visible = this.titleTxt.visible = titleDesc !== '';
    this.titleTxt.text = titleDesc;
    this.itemGrp.showAwards(reward);
    this.head.visible = inRank;
    this.head.touchEnabled = player !== undefined;
    this.noneImg.visible = !inRank;
    const below = titleDesc ? 0 : LINES.middle;
    Object.assign(this.nameTxt, { text: name, y: LINES.name + below });
    Object.assign(this.valueTxt, { text: curValueDesc, y: LINES.value + below });
    if (!inRank) return;
    this.head.init(TableReader.row('skin_base', icon)?.picture);
    if (title) this.head.setTitle(services.appearance.getTitlePictureById(title));
  }
}
