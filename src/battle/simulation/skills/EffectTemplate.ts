import type { EffectTrigger } from '../triggers/EffectTrigger.ts';

/** A row of "skill_effect": a passive effect, and what sets it off. */
export class EffectTemplate {
  static readonly configName = 'skill_effect';
  static readonly numbers = [
    'id', 'type', 'targetid', 'trigger', 'triggernode', 'effectnode', 'probability', 'targetPro', 'effecttype',
    'effecttypeid', 'effecttypeid2',
  ];

  declare id: number;
  /** Kind of effect. */
  declare type: number;
  /** Parameters of the kind. */
  declare value: string | number;
  /** -1 whom the trigger names, 0 the holder, otherwise a row of "skill_target". */
  declare targetid: number;
  /** Kind of trigger, and its parameters. */
  declare trigger: number;
  declare triggervalue?: string | number;
  /** Event that some kinds of trigger wait for. */
  declare triggernode?: number;
  /** Event at which the effect may act; none: at any. */
  declare effectnode?: number;
  declare probability: number;
  /** Chance of each single target; absent: no draw. */
  declare targetPro?: number;
  /** 1: once set off, it stays so. */
  declare effecttype?: number;
  /** Shown on the holder and on the targets: rows of "skill_effecttype". */
  declare effecttypeid?: number;
  declare effecttypeid2?: number;

  private effectTrigger!: EffectTrigger;

  /** The one trigger of this row, shared by all who hold the effect. */
  getEffectTrigger() {
    return this.effectTrigger;
  }

  setEffectTrigger(trigger: EffectTrigger) {
    this.effectTrigger = trigger;
  }

  getTrigger() {
    return this.trigger;
  }

  isTrigger(kind: number) {
    return this.trigger === kind;
  }

  isMatchEffectNode(node: number) {
    return !this.effectnode || this.effectnode === node;
  }

  getEffectType() {
    return this.effecttype;
  }

  isForever() {
    return this.effecttype === 1;
  }

  isNotShow() {
    return !this.effecttypeid && !this.effecttypeid2;
  }

  getTargetPro() {
    return this.targetPro;
  }
}
