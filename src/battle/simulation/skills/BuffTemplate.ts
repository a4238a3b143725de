import { BuffVoCode } from '../displayRecords.ts';

const BuffForm = { positive: 1, negative: 2 } as const;
/** Whose rounds count. */
const BuffConsult = { releaser: 1, target: 2 } as const;
/** When a round of a buff is counted. */
const BuffRoundEnd = {
  personalBefore: 1,
  personalAfter: 2,
  natural: 3,
  nextNaturalReduce: 4,
  nextNaturalEffect: 5,
  attackedAfter: 6,
  skillAfter: 7,
} as const;

/** A row of "skill_buff". */
export class BuffTemplate {
  static readonly configName = 'skill_buff';
  static readonly numbers = ['id', 'type', 'trigger', 'overlap', 'round', 'form', 'consult', 'disappear', 'control',
    'effecttypeid', 'effecttypeid2'];

  declare id: number;
  /** Kind of buff: see `BuffType`. */
  declare type: number;
  /** Parameters of the kind. */
  declare value: string | number;
  /** Event at which damage over time acts. */
  declare trigger?: number;
  /** Stacks of the same buff that stay when one more comes; 0: no limit. */
  declare overlap?: number;
  /** -1: permanent. */
  declare round: number;
  /** `BuffForm`. */
  declare form: number;
  /** `BuffConsult`: the releaser's rounds count, or each target's. */
  declare consult: number;
  /** `BuffRoundEnd`. */
  declare disappear: number;
  /** 1: resistance to control lowers the chance. */
  declare control?: number;
  /** Shown when the buff comes, and when it acts: rows of "skill_effecttype". */
  declare effecttypeid?: number;
  declare effecttypeid2?: number;

  /** The count of a unit that the buff's rounds go by. */
  getBuffCode() {
    const next = this.disappear === BuffRoundEnd.nextNaturalReduce || this.disappear === BuffRoundEnd.nextNaturalEffect;
    return next ? BuffRoundEnd.natural : this.disappear;
  }

  /** The first count would come before the buff has had any effect: it is skipped. */
  isNextRoundCountOne() {
    switch (this.disappear) {
      case BuffRoundEnd.nextNaturalReduce:
      case BuffRoundEnd.nextNaturalEffect:
        return true;
      case BuffRoundEnd.personalAfter:
      case BuffRoundEnd.skillAfter:
        return this.consult === BuffConsult.releaser;
      case BuffRoundEnd.personalBefore:
        return this.consult === BuffConsult.target;
      default:
        return false;
    }
  }

  /** Until the first count has passed, the buff does nothing. */
  isEffectLater() {
    return this.disappear === BuffRoundEnd.nextNaturalEffect;
  }

  isPermanent() {
    return this.round === -1;
  }

  isPositive() {
    return this.form === BuffForm.positive;
  }

  isNegative() {
    return this.form === BuffForm.negative;
  }

  /** Whether a display record with this code shows nothing. */
  isNotShow(code: number) {
    if (!this.effecttypeid && !this.effecttypeid2) return true;
    return code === BuffVoCode.EFFECT && !this.effecttypeid2;
  }
}
