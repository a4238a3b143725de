import { BuffVoCode } from '../displayRecords.ts';

// points at which a round of a buff is counted
const PERSONAL_ROUND_BEFORE = 1;
const PERSONAL_ROUND_AFTER = 2;
const NATURAL_ROUND_END = 3;
const NEXT_NATURAL_ROUND_REDUCE = 4;
const NEXT_NATURAL_ROUND_EFFECT = 5;
const SKILL_AFTER = 7;

const CONSULT_RELEASER = 1;
const CONSULT_TARGET = 2;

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
  /** 1 positive, 2 negative. */
  declare form: number;
  /** Whose rounds count: 1 the releaser's, 2 each target's. */
  declare consult: number;
  /** When a round is counted, 1 to 7. */
  declare disappear: number;
  /** 1: resistance to control lowers the chance. */
  declare control?: number;
  /** Shown when the buff comes, and when it acts: rows of "skill_effecttype". */
  declare effecttypeid?: number;
  declare effecttypeid2?: number;

  /** The count of a unit that the buff's rounds go by. */
  getBuffCode() {
    const next = this.disappear === NEXT_NATURAL_ROUND_REDUCE || this.disappear === NEXT_NATURAL_ROUND_EFFECT;
    return next ? NATURAL_ROUND_END : this.disappear;
  }

  /** The first count would come before the buff has had any effect: it is skipped. */
  isNextRoundCountOne() {
    switch (this.disappear) {
      case NEXT_NATURAL_ROUND_REDUCE:
      case NEXT_NATURAL_ROUND_EFFECT:
        return true;
      case PERSONAL_ROUND_AFTER:
      case SKILL_AFTER:
        return this.consult === CONSULT_RELEASER;
      case PERSONAL_ROUND_BEFORE:
        return this.consult === CONSULT_TARGET;
      default:
        return false;
    }
  }

  /** Until the first count has passed, the buff does nothing. */
  isEffectLater() {
    return this.disappear === NEXT_NATURAL_ROUND_EFFECT;
  }

  isPermanent() {
    return this.round === -1;
  }

  isPositive() {
    return this.form === 1;
  }

  isNegative() {
    return this.form === 2;
  }

  /** Whether a display record with this code shows nothing. */
  isNotShow(code: number) {
    if (!this.effecttypeid && !this.effecttypeid2) return true;
    return code === BuffVoCode.EFFECT && !this.effecttypeid2;
  }
}
