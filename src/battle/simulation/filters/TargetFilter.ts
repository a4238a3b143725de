import type { AIUnit } from '../units/AIUnit.ts';
import { FightConst } from '../FightConst.ts';
import type { TargetTemplate } from '../skills/TargetTemplate.ts';

/** The living heroes of an army by position. */
export type CampMap = ReadonlyMap<number, AIUnit>;

/** Who looks for targets, and by which rule. */
export interface TargetFilterParam {
  unit: AIUnit;
  targetTemplate: TargetTemplate;
}

const { FRONT_ROW, BACK_ROW, ALL_POS, ROW_SIZE } = FightConst;

/** Chooses targets by one rule. Made for one call. Each kind says how in `subFilter`. */
export abstract class TargetFilter {
  static readonly CAMP_ENEMY = 1;
  static readonly CAMP_OUR = 2;
  static readonly POSITION_FRONT_ROW = 1;
  static readonly POSITION_BACK_ROW = 2;
  static readonly POSITION_ALL = 3;
  static readonly POSITION_NONE = -1;

  protected unit!: AIUnit;
  protected temp!: TargetTemplate;

  filter({ unit, targetTemplate }: TargetFilterParam): AIUnit[] {
    this.unit = unit;
    this.temp = targetTemplate;
    const camp = this.campFilter();
    return camp.size ? this.subFilter(camp, this.getPriorityPosition()) : [];
  }

  protected abstract subFilter(camp: CampMap, positions: readonly number[]): AIUnit[];

  protected campFilter(): CampMap {
    const army = this.unit.getMyArray()!;
    switch (this.temp.range) {
      case TargetFilter.CAMP_ENEMY: return army.getEnemyArray()!.getTargetFilterUnitMap();
      case TargetFilter.CAMP_OUR: return army.getTargetFilterUnitMap();
      default: throw new Error(`阵营筛选类型匹配不到！${this.temp.range}`);
    }
  }

  /** The board's positions in the order in which they are looked at. */
  protected getPriorityPosition(): readonly number[] {
    switch (this.temp.position) {
      case TargetFilter.POSITION_NONE: return [];
      case TargetFilter.POSITION_ALL: return ALL_POS;
      case TargetFilter.POSITION_FRONT_ROW: return [...this.rowSort(FRONT_ROW), ...this.rowSort(BACK_ROW)];
      case TargetFilter.POSITION_BACK_ROW: return [...this.rowSort(BACK_ROW), ...this.rowSort(FRONT_ROW)];
      default: throw new Error(`站位筛选类型匹配不到！${this.temp.position}`);
    }
  }

  /** Against enemies the own column comes first, then its neighbours. */
  private rowSort(row: readonly number[]) {
    if (this.temp.range !== TargetFilter.CAMP_ENEMY) return row;
    const column = getColIndex(this.unit.upos);
    const columns = [column, column - 1, column + 1].filter((index) => index in row);
    return [...new Set([...columns.map((index) => row[index]), ...row])];
  }

  /** The units found at the positions, in that order. */
  protected unitsAt(camp: CampMap, positions: readonly number[]) {
    const units: AIUnit[] = [];
    for (const position of positions) {
      const unit = camp.get(position);
      if (unit) units.push(unit);
    }
    return units;
  }

  protected first(units: AIUnit[]) {
    return units.slice(0, this.temp.number);
  }

  /** The first row that holds anybody gives the targets, and only if it is empty the other one. */
  protected firstRow(camp: CampMap, positions: readonly number[]) {
    const near = this.unitsAt(camp, positions.slice(0, ROW_SIZE));
    return this.first(near.length ? near : this.unitsAt(camp, positions.slice(ROW_SIZE)));
  }

  /** The positions beside one: left, right, then the one in the other row. */
  static getNearValidPosList(position: number) {
    const column = getColIndex(position);
    const near = position > ROW_SIZE ? position - ROW_SIZE : position + ROW_SIZE;
    return [...(column > 0 ? [position - 1] : []), ...(column < ROW_SIZE - 1 ? [position + 1] : []), near];
  }
}

function getColIndex(position: number) {
  return (position + ROW_SIZE - 1) % ROW_SIZE;
}
