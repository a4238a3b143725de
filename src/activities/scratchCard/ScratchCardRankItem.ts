import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { showPlayer } from '../../pvp/ranking/showPlayer.ts';
import { rankSources } from '../../ui/popups/rankLooks.ts';

export interface RankPlaceRow {
  rank: number;
  /** Whether the first three wear medals in place of a number. */
  hasMedals?: boolean;
  /** Who holds it: a tap on the head opens their card. The own row has a gold edge. */
  holder: RankEntry | undefined;
  /** Whether somebody holds it: their name, head and worn title, and what they have reached. */
  inRank: boolean;
  name: string;
  icon: number;
  title?: number;
  curValueDesc: string;
  /** What the place asks for, if anything. */
  titleDesc: string;
  reward?: readonly AwardEntry[];
}

const GROUND = { own: 'com_bg_panel_own_png', other: 'com_bg_panel_png' };
const UNRANKED = '—';
/** Name and value stand in the middle where the place asks for nothing. */
const LINES = { name: 16, value: 46, middle: 14 };

export interface ScratchCardRankItem extends Skins.ScratchCardRankItemSkin {}

/** A place of an event's ranking, with what it wins; nobody may have it yet. */
export class ScratchCardRankItem extends ListRow<RankPlaceRow | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.head.addComponent(Click).trigger = () => this.data?.holder && showPlayer(this.data.holder);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { rank, hasMedals, holder, inRank, name, icon, title, curValueDesc, titleDesc, reward } = this.data;
    const isOwn = holder?.i === user.userInfo.userId;
    this.imgGround.source = isOwn ? GROUND.own : GROUND.other;
    const medal = hasMedals ? rankSources[rank - 1] : undefined;
    this.medalImg.source = medal;
    this.rankTxt.text = medal ? '' : rank || UNRANKED;
    this.titleImg.visible = this.titleTxt.visible = titleDesc !== '';
    this.titleTxt.text = titleDesc;
    this.itemGrp.showAwards(reward);
    this.head.visible = inRank;
    this.head.touchEnabled = this.head.touchChildren = !isOwn;
    this.noneImg.visible = !inRank;
    const below = titleDesc ? 0 : LINES.middle;
    Object.assign(this.nameTxt, { text: name, y: LINES.name + below });
    Object.assign(this.valueTxt, { text: curValueDesc, y: LINES.value + below });
    if (!inRank) return;
    this.head.init(TableReader.row('skin_base', icon)?.picture);
    if (title) this.head.setTitle(services.appearance.getTitlePictureById(title));
  }
}
