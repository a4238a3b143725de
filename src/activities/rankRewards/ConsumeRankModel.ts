import { i18n } from '../../core/i18n.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

const RULES = 3209;

/** Who spends the most. */
export class ConsumeRankModel extends ActModelBase {
  override getRuleDes(): string {
    return i18n(RULES);
  }
}
