import { computed } from 'mobx';
import { versionDisable } from '../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { i18n } from '../core/i18n.ts';
import type { AwardEntry } from '../core/items/Item.ts';
import { claimPlace, RewardState } from '../core/kinds/RewardState.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView, raise } from '../core/views.ts';
import { singleton } from '../framework/singleton.ts';
import { ViewModel } from '../framework/views/ViewModel.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { TaskConfig } from './TaskConfig.ts';
import { TaskConst } from './TaskConst.ts';
import { isClaimable, stateOf, type TaskRecord } from './TaskRecord.ts';

const FIND_BACK = 102;
/** Asks for a purchase: shows only where something can be bought. */
const RECHARGE_TASK = 10014;
const Text = { passed: 30, opens: 33, dailyShort: 366, glroyShort: 367 } as const;

/** What can be claimed, then what is under way, then what is done; each by id unless told otherwise. */
function sorted(tasks: Iterable<TaskRecord>, orderOf: (task: TaskRecord) => number = () => 0): TaskRecord[] {
  return [...tasks].sort((a, b) => claimPlace(stateOf(a)) - claimPlace(stateOf(b)) || orderOf(a) - orderOf(b) || a.id - b.id);
}

const giftState = (points = 0, limit: number, isTaken: boolean) =>
  points < limit ? RewardState.NOTATTAIN : isTaken ? RewardState.HASGET : RewardState.NOTGET;

/** Lists, states and red dots of the tasks. */
export class TaskViewModel extends ViewModel {
  /** The page that the window opens on. */
  curIndex = 0;

  static getInst(): TaskViewModel {
    return singleton(TaskViewModel);
  }

  override init(): void {
    this.curIndex = 0;
  }

  // lists

  @computed get isNewbie(): boolean {
    return user.task.newbieTask.size > 0;
  }

  @computed get newbieTaskItemDatas(): TaskRecord[] {
    const rowOf = ({ id }: TaskRecord) => TaskConfig.getNewbieConfigBytaskId(id);
    return sorted([...user.task.newbieTask.values()].filter(rowOf), (task) => rowOf(task)!.sequence);
  }

  get curNewbieTask(): TaskRecord | undefined {
    return this.newbieTaskItemDatas[0];
  }

  @computed get dailyTaskData(): TaskRecord[] {
    const isBuying = user.rechargeAvaiable && !versionDisable();
    return sorted([...user.task.dailyTask.values()].filter(({ id }) => id !== RECHARGE_TASK || isBuying));
  }

  @computed get GlroyTask(): TaskRecord[] {
    return sorted(user.task.glroyTask.values());
  }

  getCurTaskState = (id: number): number => stateOf(user.task.dailyTask.get(id));
  getCurGloryState = (id: number): number => stateOf(user.task.glroyTask.get(id));
  getCurNewbieState = (id: number): number => stateOf(user.task.newbieTask.get(id));

  /** No reward waits at the task of new players that comes next. */
  get judeNreBieCurCanReceAward(): boolean {
    const { curNewbieTask: task } = this;
    return !task || !isClaimable(task);
  }

  // gifts for points

  /** The gifts of the day for where the player fights. */
  get dailyGifts(): number[] {
    return TaskConfig.getDailyGiftId(user.levels.chapter.id);
  }

  get glroyIdByPoint(): number {
    return user.task.nid || TaskConfig.glroyTaskConfig[0]?.id;
  }

  getDailyGiftState(id: number): number {
    const { p, dailyGiftId } = user.task;
    return giftState(p, TaskConfig.getConfigDailyGift(id)!.limit, dailyGiftId.includes(id));
  }

  getGlroyGiftState(id: number): number {
    const { tc, glroyGiftId } = user.task;
    return giftState(tc, TaskConfig.getGlroyGiftById(id)!.limit, glroyGiftId.has(id));
  }

  /** Gives what a gift holds, or shows what it will. */
  getDailyGiftReq(id: number): unknown {
    const { totalgift } = TaskConfig.getConfigDailyGift(id)!;
    return this.#showGift(totalgift, () => this.getDailyGiftState(id), Text.dailyShort, () => user.task.getDailyGiftReq(id));
  }

  getGlroyGiftReq(id: number): unknown {
    const { totalgift } = TaskConfig.getGlroyGiftById(id)!;
    return this.#showGift(totalgift, () => this.getGlroyGiftState(id), Text.glroyShort, () => user.task.getGlroyGiftReq(id));
  }

  getDailytaskReq(id: number, kind: number): Promise<void> | undefined {
    if (kind === TaskKind.DAILY) return user.task.getDailytaskReq(id);
    if (kind === TaskKind.GLROY) return user.task.getGlroytaskReq(id);
    // the row may still show what was claimed just now
    if (kind === TaskKind.NEWBIE && user.task.newbieTask.has(id)) return user.task.getNewbieTask(id);
    return undefined;
  }

  /** Reads awards such as "2:500;1001:3". */
  parseMultChooseBox(text: string): AwardEntry[] {
    return text.split(';').filter(Boolean).map((pair) => {
      const [k, v] = pair.split(':');
      return { k: Number(k), v };
    });
  }

  // red dots

  get newbieRed(): boolean {
    return [...user.task.newbieTask.values()].some(isClaimable);
  }

  get dailyRed(): boolean {
    if (!this.isPageUnlock(TaskKind.DAILY)) return false;
    return [...user.task.dailyTask.values()].some(isClaimable)
      || this.dailyGifts.some((id) => this.getDailyGiftState(id) === RewardState.NOTGET);
  }

  get glroyGiftRed(): boolean {
    const id = this.glroyIdByPoint;
    return id !== undefined && this.getGlroyGiftState(id) === RewardState.NOTGET;
  }

  get glroyRed(): boolean {
    return this.isPageUnlock(TaskKind.GLROY) && ([...user.task.glroyTask.values()].some(isClaimable) || this.glroyGiftRed);
  }

  @computed get Red(): boolean {
    return this.newbieRed || this.dailyRed || this.glroyRed || services.findBack.isShowRed;
  }

  get btnTabReds(): { id: number; redFlag: boolean }[] {
    const reds = [this.newbieRed, this.dailyRed, this.glroyRed, services.findBack.isShowRed];
    return this.#kinds.map((id) => ({ id, redFlag: reds[id] }));
  }

  // the window

  get #kinds() {
    const { NEWBIE, DAILY, GLROY, FINDBACK } = TaskKind;
    return [NEWBIE, DAILY, GLROY, ...(checkSystemOpenCondition(FIND_BACK, false) ? [FINDBACK] : [])];
  }

  /** The pages that the window has now. */
  get btnTabDatas(): { id: number; name: string }[] {
    return this.#kinds.filter((kind) => this.checkShowTab(kind)).map((id) => ({ id, name: this.nameOf(id) }));
  }

  checkShowTab = (kind: number): boolean => kind !== TaskKind.NEWBIE || this.isNewbie;
  nameOf = (kind: number): string => i18n(TaskConst.titleCodes[kind]);

  /** What opens a page; nothing once it is open. */
  lockOf(kind: number): string | undefined {
    const level = Number.parseInt(TaskConfig.getInitValue('open'), 10);
    const isOpen = kind === TaskKind.NEWBIE || level <= user.levels.passLevel;
    return isOpen ? undefined : i18n(Text.opens, i18n(Text.passed, level));
  }

  isPageUnlock(kind: number, isTold = false): boolean {
    const lock = this.lockOf(kind);
    if (lock && isTold) ToastUtils.showTipsDownToUp(lock);
    return !lock;
  }

  jumpToView(kind: number = TaskKind.NEWBIE): void {
    const shown = kind === TaskKind.NEWBIE && !this.isNewbie ? TaskKind.DAILY : kind;
    const view = raise('TaskMianView');
    if (view) {
      view.selectView(shown);
      return;
    }
    this.curIndex = shown;
    void openView('TaskMianView');
  }

  checkOpenNewbieTaskBar(): void {
    if (this.isNewbie) void openView('NewbieTaskbarView');
  }

  #showGift(gift: string, stateNow: () => number, tip: number, claim: () => Promise<void>) {
    return CommonUtils.showCommonReceTipView({
      award: this.parseMultChooseBox(gift), isShowBtn: true,
      // its points may come while players look
      get receState() {
        return stateNow();
      },
      receCallBack: () => (stateNow() === RewardState.NOTATTAIN ? ToastUtils.show(tip) : claim()),
    });
  }
}
