import { i18n } from '../../../core/i18n.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { BattleStatisticsItemRenderer, type StatisticsRow } from './BattleStatisticsItemRenderer.ts';

const Text = { dealt: 186, taken: 187 } as const;
const WON = 'zjm_fonts_s_png';
const LOST = 'zjm_fonts_b_png';

interface Side {
  name: string;
  rows: readonly StatisticsRow[];
}

export interface StatisticsView extends Skins.BattleStatisticsSkin {}

/** Each unit's share of the damage that its side has dealt and taken. */
export abstract class StatisticsView extends PopupView {
  override holds() {
    return 'moment' as const;
  }

  protected override init() {
    this.labOutDamage.text = i18n(Text.dealt);
    this.labBearDamage.text = i18n(Text.taken);
  }

  protected showSides(isWon: boolean, own: Side, enemy: Side) {
    this.imgOwn.source = isWon ? WON : LOST;
    this.imgEnemy.source = isWon ? LOST : WON;
    this.labOwn.text = own.name;
    this.labEnemy.text = enemy.name;
    for (const [group, { rows }] of [[this.grpOwns, own], [this.grpEnemys, enemy]] as const) {
      group.removeChildren();
      for (const row of rows) {
        const item = new BattleStatisticsItemRenderer();
        group.addChild(item);
        item.updateWarReportData(row);
      }
    }
  }
}
