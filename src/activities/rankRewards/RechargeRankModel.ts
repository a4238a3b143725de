import { i18n } from '../../core/i18n.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

const RULES = 3224;

/** Who recharges the most. */
export class RechargeRankModel extends ActModelBase {
  override getRuleDes(): string {
    return i18n(RULES);
  }
}
