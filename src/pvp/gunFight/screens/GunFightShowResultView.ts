/*
 * Shows which camp won the last battle and its best fighters by kills and by score. Opening the
 * page requests the last ranking, and the observer draws it once user.gunFight holds a winner, so
 * data already stored is shown without waiting. The rows get their place from their position in
 * the ranking. A second observer keeps the time text current.
 */
import { i18n, tr1, tr2 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { escapeMarkup } from '../../../engine/text/markup.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../../heroes/commander/AvatarUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { rankSources } from '../../../ui/popups/rankLooks.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { GunFightCamp, GunFightRankType } from '../GunFightDefine.ts';
import type { GunFightRankRecord } from '../GunFightRecord.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';

const Text = { serverAndName: 2035, kills: 3242, score: 3243 } as const;
const COLOUR = '#F0E0C0';
const TITLE = { red: 'qhjz_img_ldsl_png', blue: 'qhjz_img_hdsl_png' } as const;
const GROUND = { red: 'qhjz_img_dfd_png', blue: 'qhjz_img_wfd_png' } as const;

export interface GunFightShowResultView extends Skins.GunFightShowResultViewSkin {}

/** Who has won the last battle, and the best of it. */
@UIDef(['skins.GunFightShowResultViewSkin', 'skins.GunFightShowResultItemSkin'])
export class GunFightShowResultView extends Fragment {
  #kills!: ListBind<GunFightShowResultItem>;
  #scores!: ListBind<GunFightShowResultItem>;

  override onCreateView(): void {
    // Both lists are built alike. They have to exist before updateResult fills them, which it does
    // without a check, so they are made ahead of the base class's own onCreateView.
    const list = (group: typeof this.killGrp) => group.addComponent(ListBind).initialize({
      render: GunFightShowResultItem, renderSkin: 'skins.GunFightShowResultItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 5 }),
    });
    this.#kills = list(this.killGrp);
    this.#scores = list(this.scoreGrp);
    super.onCreateView();
  }

  override open(): void {
    super.open();
    for (const { itemList } of [this.#kills, this.#scores]) itemList.scrollToTop();
    GunFightViewModel.getInst().gunFightLastRank();
  }

  @observer protected updateResult(): void {
    const { wc, killRanks = [], scoreRanks = [] } = user.gunFight;
    // Without a winning camp there is no result to draw. Title and lists are then left as they
    // are, not emptied.
    if (!wc) return;
    // Places count from 1, so the first record, at position 0, gets index 1. The records must
    // therefore come in ranking order, as nothing here sorts them.
    const rows = (type: number, ranks: readonly GunFightRankRecord[]) => ranks.map((dataVo, place): ResultRow => ({ type, dataVo, index: place + 1 }));
    this.titleImg.source = wc === GunFightCamp.RED ? TITLE.red : TITLE.blue;
    this.#kills.setListData(rows(GunFightRankType.KILL, killRanks));
    this.#scores.setListData(rows(GunFightRankType.SCORE, scoreRanks));
  }

  @observer protected updateTime(): void {
    this.timeTxt.textFlow = tr2(GunFightViewModel.getInst().mainViewTimeDesc);
  }
}

/**
 * What a row needs beyond the record: which ranking it belongs to, and its place from 1.
 */
interface ResultRow {
  type: number;
  dataVo: GunFightRankRecord;
  index: number;
}

interface GunFightShowResultItem extends Skins.GunFightShowResultItemSkin {}

class GunFightShowResultItem extends ListRow<ResultRow> {
  protected override dataChanged(): void {
    const { type, dataVo: { svrn = '', n, c, v, ic }, index } = this.data;
    // Turns the place back into an array position: place 1 reads entry 0. A place beyond the end
    // of rankSources finds undefined, so its number is written in place of a badge.
    const badge = rankSources[index - 1];
    this.rankImg.source = badge;
    this.rankBit.text = badge ? '' : String(index);
    // The ground follows the fighter's own camp, not the winner, so one list can show both
    // colours.
    this.bgImg.source = c === GunFightCamp.RED ? GROUND.red : GROUND.blue;
    this.head.init(AvatarUtils.getAvatarHead(ic));
    // The space is added just when there is a server name, so a missing one leaves no gap before
    // the player's name. That name is escaped because textFlow reads markup, and a name with
    // markup characters would otherwise be taken as formatting.
    this.nameTxt.textFlow = tr1(Text.serverAndName, svrn && `${svrn} `, COLOUR, escapeMarkup(n));
    // i18n puts colour and shortened number into the caption first, and tr2 then turns the
    // finished text into a flow.
    this.valueTxt.textFlow = tr2(i18n(type === GunFightRankType.KILL ? Text.kills : Text.score, COLOUR, BigNumUtils.format(v)));
  }
}
