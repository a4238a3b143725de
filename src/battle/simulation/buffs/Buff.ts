import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { battlefield } from '../battlefield.ts';
import { type BuffVo, BuffVoCode } from '../displayRecords.ts';
import { parts } from '../skills/cells.ts';
import type { BuffTemplate } from '../skills/BuffTemplate.ts';
import type { BuffObserver } from './BuffObserver.ts';

const DEPRESSED_ADVANCE = 319;

let made = 0;

/** One buff on one unit. The observer that made it counts its rounds. */
export class Buff {
  static readonly REMOVE = BuffVoCode.REMOVE;
  static readonly ADD = BuffVoCode.ADD;
  static readonly ROUND_CHANGE = BuffVoCode.ROUND_CHANGE;
  static readonly EFFECT = BuffVoCode.EFFECT;

  /** Tells buffs apart in the battle's log. */
  readonly hashCode = ++made;
  /** Rounds beyond those of the observer. */
  private _addRound = 0;
  private invalid = false;

  constructor(private readonly buffRound: BuffObserver) {
    this.parseParam(this.getBuffTemp().value);
  }

  protected parseParam(_value: string | number) {}

  getBuffTemp(): BuffTemplate {
    return this.buffRound.getBuffTemp();
  }

  getBuffId() {
    return this.getBuffTemp().id;
  }

  getBuffType() {
    return this.getBuffTemp().type;
  }

  isNegativeBuff() {
    return this.getBuffTemp().isNegative();
  }

  isPermanent() {
    return this.getBuffTemp().isPermanent();
  }

  isEffect() {
    return !this.invalid && this.buffRound.isEffect();
  }

  setInvalid(invalid: boolean) {
    this.invalid = invalid;
  }

  getRemainRound() {
    return this.buffRound.getRound();
  }

  getReleaser(): AIUnit {
    return this.buffRound.getReleaser();
  }

  addRound(rounds: number) {
    this._addRound += rounds;
  }

  /** Spends one of the extra rounds, if there is one. */
  reduceRound() {
    if (this._addRound <= 0) return false;
    this._addRound--;
    return true;
  }

  /** Shows what became of the buff, unless its row shows nothing for it. */
  checkAndAddBuffVo(unit: AIUnit, c: number) {
    if (this.getBuffTemp().isNotShow(c)) return;
    battlefield.drawing.processBuff(this.toBuffVo(unit, c));
  }

  private toBuffVo(unit: AIUnit, c: number): BuffVo {
    return { uid: unit.getInfo().uid, bid: this.getBuffId(), c };
  }

  isShowSameBuffIcon(other: Buff) {
    return this.getBuffTemp().effecttypeid === other.getBuffTemp().effecttypeid;
  }
}

/** Adds an amount to an attribute. */
export class AttribBuff extends Buff {
  protected attrib!: Attrib;

  protected override parseParam(value: string) {
    const [id, amount] = parts(value);
    this.attrib = new Attrib(id, amount);
  }

  getAttrib() {
    return this.attrib;
  }
}

/** The holder can't act. */
export class VertigoBuff extends Buff {}

/** Nothing hurts the holder, and no buff reaches it. */
export class InvincibleBuff extends Buff {}

/** Adds an amount to an attribute, and the same share to every change of anger. */
export class DepressedBuff extends AttribBuff {
  getPer() {
    let per = this.attrib.v;
    for (const effect of this.getReleaser().getNonNodeEffectByType<{ getPer(): number }>(DEPRESSED_ADVANCE)) {
      per += effect.getPer();
    }
    return per;
  }
}

/** A buff that works by one share. */
abstract class ShareBuff extends Buff {
  private per!: number;

  protected override parseParam(value: string) {
    [this.per] = parts(value);
  }

  getPer() {
    return this.per;
  }
}

/** Takes hits of skills, worth a share of the holder's hit points. */
export class ShieldBuff extends ShareBuff {}

/** Damage over time, a share of the releaser's attack. */
export class PoisoningBuff extends ShareBuff {}

/** The holder can't act and gains no anger. */
export class FrozenBuff extends Buff {}

/** Damage over time that can be detonated. */
export class BurnBuff extends ShareBuff {
  getPro() {
    return this.getPer();
  }
}

/** A shield worth shares of the whole and of the present hit points. */
export class Shield2Buff extends Buff {
  private thpPer!: number;
  private hpPer!: number;

  protected override parseParam(value: string) {
    [this.thpPer, this.hpPer] = parts(value);
  }

  getThpPer() {
    return this.thpPer;
  }

  getHpPer() {
    return this.hpPer;
  }
}
