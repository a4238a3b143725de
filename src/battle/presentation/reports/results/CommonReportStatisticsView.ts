import { i18n } from '../../../../core/i18n.ts';
import type { Container } from '../../../../engine/Container.ts';
import { UIDef } from '../../../../framework/UIDef.ts';
import { PanelBehavior } from '../../../../ui/popups/PanelBehavior.ts';
import { PopupView } from '../../../../ui/popups/PopupView.ts';
import { Layer } from '../../../../ui/views/Layer.ts';
import { BattleStatisticsItemRenderer, type StatisticsRow } from '../../results/BattleStatisticsItemRenderer.ts';
import { armyHead } from '../armyHead.ts';
import type { ReportArmy } from '../FightReport.ts';
import { styleOf } from '../playback/styleOf.ts';
import type { ReportStatisticsData } from './WarReportData.ts';

const Text = { title: 185, dealt: 186, taken: 187 } as const;
const WON = 'zjm_fonts_s_png';
const LOST = 'zjm_fonts_b_png';
/** Results are darker behind than other pop-ups: the header of the battle stays there. */
export const RESULT_SHADE = { alpha: 0.86 };

export interface CommonReportStatisticsView extends Skins.BattleStatisticsSkin {}

/** Each unit's share of the damage that its side has dealt and taken. */
@UIDef('skins.BattleStatisticsSkin', Layer.UI_Popup_Top)
export class CommonReportStatisticsView extends PopupView {
  protected override init() {
    this.addComponent(PanelBehavior).init(i18n(Text.title));
    this.labOutDamage.text = i18n(Text.dealt);
    this.labBearDamage.text = i18n(Text.taken);
  }

  override getShadowConfig() {
    return RESULT_SHADE;
  }

  override open(data: ReportStatisticsData) {
    super.open(data);
    const { fr, w, an, pn, asm, psm } = data;
    this.labOwn.text = an;
    this.labEnemy.text = pn;
    this.imgOwn.source = w === 1 ? WON : LOST;
    this.imgEnemy.source = w === 1 ? LOST : WON;
    const hasLeads = fr && !styleOf(fr).role;
    this.addStatItem(this.grpOwns, hasLeads ? [leadRow(fr.aa)] : [], asm);
    this.addStatItem(this.grpEnemys, hasLeads ? [leadRow(fr.pa)] : [], psm);
  }

  private addStatItem(group: Container, leads: StatisticsRow[], units: ReportStatisticsData['asm']) {
    group.removeChildren();
    for (const row of [...leads, ...Object.values(units ?? {})]) {
      const item = new BattleStatisticsItemRenderer();
      group.addChild(item);
      item.updateWarReportData(row);
    }
  }
}

const leadRow = (army: ReportArmy): StatisticsRow => ({
  ic: armyHead(army),
  dp: army.d ? (army.ad ?? 0) / army.d : 0,
  bp: 0,
});
