import { computed, observable } from 'mobx';
import { ExpeditionMode } from '../../../campaign/expedition/ExpeditionConfig.ts';
import { format } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { singleton } from '../../../framework/singleton.ts';
import { type LuxuryFund, LuxuryFundKind } from './LuxuryFundModel.ts';

/** Of settings that hold a text for each kind of fund, or for each stage. */
export const textOf = (setting: keyof Tables['repayshop_init'], place: number, ...values: unknown[]): string =>
  format(TableReader.getInit('repayshop_init')[setting].split('|')[place - 1] ?? '', values);

/** A condition in words: a level, a chapter, a barrier or a power. */
export const conditionOf = (kind: number, cond: number): string =>
  kind === LuxuryFundKind.EXPE_NORMAL || kind === LuxuryFundKind.EXPE_DIFF
    ? (TableReader.row('firejourney_chapter', cond)?.name ?? '') : BigNumUtils.format(cond);

/** Which fund the page shows. */
export class LuxuryViewModel {
  @observable accessor curType = 1;
  @observable accessor curStage = 1;
  /** The one that the page shows when it opens next. */
  admiss: { type: number; stage: number } | undefined;

  static getInst(): LuxuryViewModel {
    return singleton(LuxuryViewModel);
  }

  /** The kinds that the player has come far enough for. */
  @computed get kinds(): number[] {
    const opensAt = keyValues.str2kvmap(TableReader.getInit('repayshop_init').fundOpen);
    const kinds = new Set(TableReader.rows('repayshop_luxuryfund').map(({ type }) => type));
    return [...kinds].filter((kind) => user.levels.passLevel >= (opensAt[kind] ?? 0));
  }

  @computed get fund(): LuxuryFund | undefined {
    return this.stagesOf(this.curType).find(({ row }) => row.stage === this.curStage);
  }

  stagesOf(kind: number): LuxuryFund[] {
    return user.luxuryFund.luxuListDatas.filter(({ row }) => row.type === kind);
  }

  /** How far the player has come in what the shown kind counts. */
  getCurProDes(): string {
    return textOf('progressText', this.curType, this.#progress());
  }

  #progress() {
    switch (this.curType) {
      case LuxuryFundKind.EXPE_NORMAL: return services.expedition.getExpeCurChapter(ExpeditionMode.normal);
      case LuxuryFundKind.EXPE_DIFF: return services.expedition.getExpeCurChapter(ExpeditionMode.difficult);
      case LuxuryFundKind.BRAVE_TRIALS: return services.braveTrials.data.o;
      case LuxuryFundKind.POWER: return BigNumUtils.format(user.userProperty.fightScore);
      default: return user.levels.passLevel;
    }
  }
}
