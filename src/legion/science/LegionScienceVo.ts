/*
 * Holds one piece of research: its table row, the level reached and the pictures of the lines to
 * the research it opens. The level is changed through setLv, which also rebuilds the lines,
 * because the level decides whether they are lit. Whether it is open or can be studied is worked
 * out at each reading from the bag, the conditions and the running study, and is not stored.
 */
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionConst } from '../LegionConst.ts';

type ScienceRow = Tables['legion_legionskill'];

/** Properties of the picture that leads from a piece of research to one that it opens. */
export interface LegionScienceLine {
  source: string;
  width: number;
  height: number;
  x: number;
  scaleX?: number;
  scale9Grid?: { x: number; y: number; width: number; height: number };
}

const HEIGHT = 92;
const STRAIGHT = { lit: 'jtkj_img_wjhx30_png', dark: 'jtkj_img_wjhx3_png', x: -1 } as const;
const BENT = { lit: 'jtkj_img_wjhx10_png', dark: 'jtkj_img_wjhx1_png', x: 6, scale9Grid: { x: 29, y: 69, width: 25, height: 3 } } as const;

type Distance = keyof typeof LegionConst.wConstDatas;

/** A piece of research and how far the player has brought it. */
export class LegionScienceVo {
  readonly id: number;
  readonly confiData: ScienceRow;
  /** Of the research that this one opens. */
  lineImgProArr: readonly LegionScienceLine[] = [];
  #lv = 0;

  constructor(id: number) {
    this.id = id;
    this.confiData = LegionConfig.getLegionskillConfById(id)!;
  }

  static create(id: number): LegionScienceVo {
    return new LegionScienceVo(id);
  }

  get scienLv(): number {
    return this.#lv;
  }

  setLv(level: number): void {
    this.#lv = level;
    this.setLineArr();
  }

  get isOpenScien(): boolean {
    return LegionConfig.judeScienceLockByCondi(LegionConfig.getScienceLockCondt(this.id));
  }

  /** Whether the next level could be studied, if nothing else were. */
  get isCanStudy(): boolean {
    const next = this.#lv + 1;
    const { k, v } = keyValues.str2kv1(this.confiData.costitemplus);
    // The cost grows with the level: at 10 a level, going from 2 to 3 takes 30. Research without a
    // cost skips the look into the bag.
    if (v > 0 && !ItemUtils.isEnough(k, v * next)) return false;
    return this.#lv < this.confiData.lvlimit && this.isOpenScien && LegionConfig.judeCanUpScience(this.id, next)[0];
  }

  get isCanStudyRed(): boolean {
    return !user.legionScience.svo && this.isCanStudy;
  }

  setLineArr(): void {
    // Splitting an empty line gives one empty string. Without the filter it would become the
    // number 0, and #lineTo would look for research 0.
    this.lineImgProArr = this.confiData.line.split(',').filter(Boolean).map((id) => this.#lineTo(Number(id)));
  }

  #lineTo(id: number): LegionScienceLine {
    const { pos } = this.confiData;
    const other = LegionConfig.getLegionskillConfById(id)!.pos;
    // Research that asks for nothing gives 0 here, so the line to it is lit from level 0 on.
    const isLit = this.#lv >= (LegionConfig.getScienceLockCondt(id)[0]?.v ?? 0);
    const width = LegionConst.wConstDatas[Math.abs(pos - other) as Distance].wd;
    if (pos === other) return { source: isLit ? STRAIGHT.lit : STRAIGHT.dark, width, height: HEIGHT, x: STRAIGHT.x };
    const isToTheLeft = pos > other;
    // The picture is drawn for a line to the left. With a width of 162 it then starts at 6 - 162 =
    // -156. To the right it is mirrored, and since a mirrored picture reaches back from its x, it
    // starts at 162 and ends at 0.
    return {
      source: isLit ? BENT.lit : BENT.dark, width, height: HEIGHT, scale9Grid: BENT.scale9Grid,
      x: isToTheLeft ? BENT.x - width : width, scaleX: isToTheLeft ? 1 : -1,
    };
  }
}
