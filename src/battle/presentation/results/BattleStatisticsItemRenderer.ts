import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { i18n } from '../../../core/i18n.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';

const PERCENT = 1909;
const HALF_UP = 4;

/** What a unit has dealt and taken, as shares of its side from 0 to 1. */
export interface StatisticsRow {
  /** Head: a picture or its number. */
  ic?: number | string;
  /** Quality of the frame around it. */
  qa?: number;
  /** What it has dealt. */
  dp: number;
  /** What it has taken. */
  bp: number;
}

interface Amounts {
  outDamage: number;
  bearDamage: number;
  totalOutDamage: number;
  totalBearDamage: number;
}

export interface BattleStatisticsItemRenderer extends Skins.BattleStatisticsItemRendererSkin {}

/** A unit's damage: shares by `updateWarReportData`, or amounts as the row of a list. */
export class BattleStatisticsItemRenderer extends ListRow<Amounts> {
  constructor() {
    super();
    this.skinName = 'skins.BattleStatisticsItemRendererSkin';
  }

  protected override dataChanged() {
    const { outDamage, bearDamage, totalOutDamage, totalBearDamage } = this.data;
    this.labOutDamage.text = outDamage;
    this.labBearDamage.text = bearDamage;
    Object.assign(this.barOutDamage, { maximum: totalOutDamage, value: outDamage });
    Object.assign(this.barBearDamage, { maximum: totalBearDamage, value: bearDamage });
  }

  updateWarReportData({ ic, qa = 0, dp, bp }: StatisticsRow) {
    this.avatar.init(ic);
    this.avatar.setQuality(ItemUtils.getFrameByQuality(qa));
    const [dealt, taken] = [percentOf(dp), percentOf(bp)];
    this.barOutDamage.value = Number(dealt);
    this.barBearDamage.value = Number(taken);
    this.labOutDamage.text = i18n(PERCENT, dealt);
    this.labBearDamage.text = i18n(PERCENT, taken);
  }
}

/** 0.12345 is 12.35, a half is 50. */
export function percentOf(share: number | string) {
  return BigNumUtils.divided(BigNumUtils.integerValue(BigNumUtils.mult(share, 10_000), HALF_UP), 100);
}
