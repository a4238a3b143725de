/*
 * Fills the parts that legion rows have in common from one legion's record. The looks of the
 * foremost ranks come from tables in LegionConst, and ranks beyond those tables fall back to the
 * ordinary look.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { ORDINARY_RANK } from '../../ui/popups/rankLooks.ts';
import { LegionConst } from '../LegionConst.ts';
import type { LegionRankRowData } from '../LegionViewModel.ts';

const Text = { level: 1312, members: 1313, leader: 1314, power: 1315 } as const;

type Parts = Pick<
  Skins.LegionRankItemRendererSkin,
  'imgGround' | 'imgRank' | 'labRank' | 'labName' | 'labLv' | 'labMember' | 'labLeader' | 'labPower'
>;

/** What the rows of all legion lists show of a legion. */
export function showLegion(parts: Parts, { vo: { r, n, lv, mss, ln, s }, memberLimit }: LegionRankRowData): void {
  // Ranks start at 1 and the tables at 0, so rank 1 reads entry 0. Past the end of a table the
  // entry is undefined, and the number is shown in place of a badge.
  const place = r - 1;
  const badge = LegionConst.rankSources[place];
  parts.imgRank.source = badge;
  parts.labRank.visible = !badge;
  parts.labRank.text = r;
  parts.imgGround.source = LegionConst.bgSources[place] ?? ORDINARY_RANK.ground;
  parts.labName.textColor = LegionConst.rankNameColors[place] ?? ORDINARY_RANK.colour;
  parts.labName.text = n;
  parts.labLv.textFlow = tr2(i18n(Text.level, lv));
  parts.labMember.textFlow = tr2(i18n(Text.members, mss, memberLimit));
  // The leader's name goes through tr2, which reads markup, so it is escaped. The legion's name
  // above is set as plain text and needs no escaping.
  parts.labLeader.textFlow = tr2(i18n(Text.leader, escapeMarkup(ln)));
  parts.labPower.textFlow = tr2(i18n(Text.power, BigNumUtils.format(s)));
}
