import { computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, raise } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { isClaimable, type TaskRecord } from '../TaskRecord.ts';
import { MedalConfig, type PassLevel } from './MedalConfig.ts';

/** Levels, tasks of the week, tasks of the month. */
export const MedalPage = { MODEL_PAGE1: 0, MODEL_PAGE2: 1, MODEL_PAGE3: 2 } as const;
/** Tasks of the day, the week and the month. */
export const MedalTaskKind = { MODEL_TASK1: 1, MODEL_TASK2: 2, MODEL_TASK3: 3 } as const;

export interface PassTask {
  id: number;
  taskType: number;
  vo: TaskRecord;
}

const SYSTEM = 8;
const Text = { closed: 1219, atTop: 320 } as const;
const NAMES = [1200, 1202, 1203];
const SCENES = ['ryhz_bg_bjt1_png', 'ryhz_bg_bjt3_png', 'ryhz_bg_bjt4_png'];
/** What moves a row to another part of its list. */
const Shift = { due: -10_000, waitsForPass: -100, done: 10_000 } as const;

/** Lists, orders and red dots of the season pass. */
export class MedalViewModel extends ViewModel {
  curIndex = 0;
  /** The player hasn't looked at what is sold yet. */
  @observable accessor isShowUpFirstRed = false;

  static getInst(): MedalViewModel {
    return singleton(MedalViewModel);
  }

  override init(): void {
    this.curIndex = 0;
    this.isShowUpFirstRed = user.medal.tip === 1;
  }

  isMedalOpen(isTold = false): boolean {
    if (user.medal.end === 1) {
      if (isTold) ToastUtils.show(Text.closed);
      return false;
    }
    return checkSystemOpenCondition(SYSTEM, isTold);
  }

  jumpToView(page: number = MedalPage.MODEL_PAGE1): void {
    if (!this.isMedalOpen(true)) return;
    user.open.visit(SYSTEM);
    const view = raise('MedalMainView');
    if (view) {
      view.selectView(page);
      return;
    }
    this.curIndex = page;
    void openView('MedalMainView');
  }

  get btnTabDatas(): { id: number; name: string }[] {
    return Object.values(MedalPage).map((id) => ({ id, name: this.getNameByIndex(id) }));
  }

  getNameByIndex = (page: number): string => i18n(NAMES[page]);
  changeBg = (page: number): string => SCENES[page] ?? '';

  get levelMax(): number {
    return Number.parseInt(MedalConfig.getInitValue('maxLv'), 10);
  }

  /** The best that the season sells: a weapon of its own with a title, or else a chest full of rewards. */
  get prize(): { weapon?: number; title?: string } | undefined {
    const shown = MedalConfig.ofVersion('limitRewardShow', user.medal.pv);
    if (!shown) return undefined;
    if (shown === '-1') return {};
    const [weapon, title] = shown.split(';').map(Number);
    return { weapon, title: services.appearance.getTitlePictureById(title) };
  }

  openMedalBuyView(): void {
    if (user.medal.l >= this.levelMax) ToastUtils.show(Text.atTop);
    else void openView('MedalBuyView');
  }

  // levels

  @computed get isActiveSuper(): boolean {
    return user.medal.baceBuy === 1 || user.medal.sb === 1;
  }

  /** The levels of this season: what can be claimed comes first. */
  getCurPvList(isSorted = true): PassLevel[] {
    const levels = this.getLevelReListByValue(1, Infinity);
    return isSorted ? levels.toSorted((a, b) => this.getLevelSort(a) - this.getLevelSort(b)) : levels;
  }

  getCurLevelList(level: number): PassLevel[] {
    return this.getLevelReListByValue(0, level);
  }

  getLevelReListByValue(from: number, to: number): PassLevel[] {
    return MedalConfig.warpassInitMap(user.medal.pv).filter(({ level }) => from <= level && level <= to);
  }

  /** Of this season: what has gone into its levels, too. */
  get allExperience(): number {
    const { l, exp } = user.medal;
    return this.getLevelReListByValue(0, l - 1).reduce((sum, level) => sum + level.exp, exp);
  }

  isReached = ({ level }: PassLevel): boolean => user.medal.l >= level;
  isFreeDone = ({ id, elitreward }: PassLevel): boolean => !elitreward || user.medal.ers.includes(id);
  isPaidDone = ({ id, supreward }: PassLevel): boolean => !supreward || user.medal.srs.includes(id);

  /** Whether something can be claimed at this level. */
  isShowLevRedById(level: PassLevel): boolean {
    return this.isReached(level) && (!this.isFreeDone(level) || (this.isActiveSuper && !this.isPaidDone(level)));
  }

  getLevelSort(level: PassLevel): number {
    if (this.isShowLevRedById(level)) return level.id + Shift.due;
    if (!this.isFreeDone(level)) return level.id;
    if (this.isPaidDone(level)) return level.id + Shift.done;
    return level.id + (this.isReached(level) ? Shift.waitsForPass : 0);
  }

  // tasks

  getDataTaskListByType(kind: number): TaskRecord[] {
    const { dm, wm, mm } = user.medal;
    return [dm, wm, mm][kind - 1] ?? [];
  }

  getBaseTaskVoByType(kind: number, id: number) {
    const { getDailyInitValue, getWeekInitValue, getMonthInitValue } = MedalConfig;
    return [getDailyInitValue, getWeekInitValue, getMonthInitValue][kind - 1]?.(id);
  }

  /** The tasks for where the player fights. */
  getTaskListByType(kind: number, isSorted = true): PassTask[] {
    const { passLevel } = user.levels;
    const tasks = this.getDataTaskListByType(kind).filter(({ id }) => {
      const [from, to] = this.getBaseTaskVoByType(kind, id)?.levelarea.split(',').map(Number) ?? [0, -1];
      return from <= passLevel && passLevel <= to;
    });
    if (isSorted) tasks.sort((a, b) => this.getTaskSort(a, kind) - this.getTaskSort(b, kind));
    return tasks.map((vo) => ({ id: vo.id, taskType: kind, vo }));
  }

  getTaskSort(task: TaskRecord, kind: number): number {
    const shift = task.f !== 1 ? 0 : task.r === 1 ? Shift.done : Shift.due;
    return (this.getBaseTaskVoByType(kind, task.id)?.sort ?? task.id) + shift;
  }

  // red dots

  get isShowLevRed(): boolean {
    return this.isMedalOpen() && this.getCurPvList(false).some((level) => this.isShowLevRedById(level));
  }

  /** Before the first level the pass would bring nothing yet. */
  get isShowFirstRed(): boolean {
    return this.isMedalOpen() && user.medal.sb !== 1 && user.medal.l > 0 && this.isShowUpFirstRed;
  }

  isShowTaskRedByType(kind: number): boolean {
    return this.isMedalOpen() && this.getTaskListByType(kind, false).some(({ vo }) => isClaimable(vo));
  }

  get isShowPageOneRed(): boolean {
    return this.isShowLevRed || this.isShowFirstRed;
  }

  get isShowPageThreeRed(): boolean {
    return this.isShowTaskRedByType(MedalTaskKind.MODEL_TASK2);
  }

  get isShowPageFourRed(): boolean {
    return this.isShowTaskRedByType(MedalTaskKind.MODEL_TASK3);
  }

  @computed get btnTabReds(): { id: number; redFlag: boolean }[] {
    return [this.isShowPageOneRed, this.isShowPageThreeRed, this.isShowPageFourRed].map((redFlag, id) => ({ id, redFlag }));
  }

  @computed get isShowMedalRed(): boolean {
    return this.btnTabReds.some(({ redFlag }) => redFlag);
  }
}
