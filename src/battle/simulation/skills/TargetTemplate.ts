/** A row of "skill_target": how a skill or an effect chooses its targets. */
export class TargetTemplate {
  static readonly configName = 'skill_target';
  static readonly numbers = ['id', 'type', 'range', 'position', 'number'];

  declare id: number;
  /** Kind of filter. */
  declare type: number;
  /** Army searched: 1 the enemies, 2 the own. */
  declare range: number;
  /** 1 front row first, 2 back row first, 3 all positions, -1 none. */
  declare position: number;
  declare number: number;
  /** Region or vocation that the filter looks for. */
  declare special?: string | number;
}
