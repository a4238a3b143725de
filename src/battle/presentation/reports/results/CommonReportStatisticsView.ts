/*
 * Turns the data of a finished battle into two lists of rows and hands them to the inherited
 * showSides, the player's side first. Unit rows are taken as they come, and a missing list counts
 * as empty; rows for the lead characters are made here.
 */
import { UIDef } from '../../../../framework/views/UIDef.ts';
import { Layer } from '../../../../ui/views/Layer.ts';
import type { StatisticsRow } from '../../results/BattleStatisticsItemRenderer.ts';
import { StatisticsView } from '../../results/StatisticsView.ts';
import { armyHead } from '../armyHead.ts';
import type { ReportArmy } from '../FightReport.ts';
import { styleOf } from '../playback/styleOf.ts';
import type { ReportStatisticsData } from './WarReportData.ts';

/** Results are darker behind than other pop-ups: the header of the battle stays there. */
export const RESULT_SHADE = { alpha: 0.86 };

/** What each unit has done in a fight report. */
@UIDef('skins.BattleStatisticsSkin', Layer.UI_Popup_Top)
export class CommonReportStatisticsView extends StatisticsView {
  override getShadowConfig() {
    return RESULT_SHADE;
  }

  override open(data: ReportStatisticsData) {
    super.open(data);
    const { fr, w, an, pn, asm, psm } = data;
    // Lead rows come first in their lists. They need a report whose style has no role; a battle
    // without a style row counts as such.
    const [ownLead, enemyLead] = fr && !styleOf(fr).role ? [[leadRow(fr.aa)], [leadRow(fr.pa)]] : [[], []];
    this.showSides(
      w === 1,
      { name: an, rows: [...ownLead, ...Object.values(asm ?? {})] },
      { name: pn, rows: [...enemyLead, ...Object.values(psm ?? {})] },
    );
  }
}

/**
 * The share is the lead's own damage over its side's: ad 300 of d 1200 gives 0.25. A side without
 * damage gives 0 and not a division by zero.
 */
const leadRow = (army: ReportArmy): StatisticsRow => ({
  ic: armyHead(army),
  dp: army.d ? (army.ad ?? 0) / army.d : 0,
  bp: 0,
});
