/*
 * Keeps what the research screens share: the chosen page and group, the names for the tabs, the
 * time left of the study and the wait before another can be cancelled. Tabs hand in an index from
 * 0, while pages and groups count from 1. The names come from the group table through
 * initScienceGroupData, which has to run before the tabs have anything to show; levels, the
 * running study and the help list are read from user.legionScience. updateRemaTime counts both
 * times down, and the red dots follow from the time left, the study and the levels.
 */
import { action, computed, observable } from 'mobx';
import { checkSystemOpen } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { loadView, openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { TabEntry } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { LegionConfig, type ScienceCondition } from '../LegionConfig.ts';
import { LegionConst } from '../LegionConst.ts';
import { LEGION_SYSTEM } from '../LegionViewModel.ts';
import type { LegionHelpRecord } from './LegionScienceRecord.ts';
import type { LegionScienceVo } from './LegionScienceVo.ts';

/** What the picture of a piece of research shows. */
export interface ScienceItemData {
  id: number;
  icon: string;
  nameStr: string;
  /** Level. */
  lv: number;
  redFlag: boolean;
}
/** The same with its place in the tree. */
export interface ScienceTreeItem extends ScienceItemData {
  x: number;
  y: number;
}

const LEGION = 1701;
const CONDITION = 1417;
const REACHED = '#53DC74';
const MISSING = '#DF4A4A';
const GROUP_TAB = { normalImg: 'jtkj_btn_klwxz_png', selectImg: 'jtkj_btn_kjxz_png' };

/**
 * The setting is turned into a number here, so that the comparisons below are between numbers.
 */
const most = (key: 'techhelp' | 'techgive') => Number(LegionConfig.getInitValue(key));

/**
 * The flag is isCanStudyRed, not isCanStudy, so no picture carries a dot while a study is running.
 */
export const itemDataOf = ({ id, confiData: { icon, name }, scienLv, isCanStudyRed }: LegionScienceVo): ScienceItemData =>
  ({ id, icon, nameStr: name, lv: scienLv, redFlag: isCanStudyRed });

/** What the screens of the research show, and its red dots. */
export class LegionScienceViewModel extends ViewModel {
  /** What is shown of the research, numbered from 1 on. */
  @observable accessor curPage = 1;
  @observable accessor curGroup = 1;
  scienceNameArr: string[] = [];
  scienceGroupMap = new Map<number, string[]>();
  /** Milliseconds that the study still takes, and until one can be cancelled again. They rest at the first value below 0. */
  @observable accessor remaStuT = 0;
  cancelStuCd = 0;

  static getInst(): LegionScienceViewModel {
    return singleton(LegionScienceViewModel);
  }

  override init(): void {
    this.curPage = 1;
    this.curGroup = 1;
    // Emptying the names is what lets initScienceGroupData fill both collections again, as it
    // returns at once while there are any.
    this.scienceNameArr = [];
    this.scienceGroupMap = new Map();
  }

  initScienceGroupData(): void {
    if (this.scienceNameArr.length) return;
    // A row stands for one group, so a page with several groups comes up several times. Rows for
    // page 1 with the groups A and B give the map 1 → [A, B], but the page's name is listed once.
    // Pages are later numbered by their place in the list of names, so they have to appear in the
    // table as 1, 2, 3 and so on.
    for (const { page, pagename, groupname } of LegionConfig.getLegionGroupConf()) {
      this.scienceGroupMap.set(page, [...(this.scienceGroupMap.get(page) ?? []), groupname]);
      if (!this.scienceNameArr.includes(pagename)) this.scienceNameArr.push(pagename);
    }
  }

  @action updateRemaTime(ms: number): void {
    // The check comes before the subtraction, so a time may drop below 0 once and then rests. With
    // 2000 left, a tick of 3000 gives -1000, and the next tick changes nothing. A time of exactly
    // 0 still loses one tick, which is why readers ask for <= 0 and not for 0.
    if (this.cancelStuCd >= 0) this.cancelStuCd -= ms;
    if (this.remaStuT >= 0) this.remaStuT -= ms;
  }

  // --- ways in ---

  /** Headquarters open below the research: their code has to be there first. */
  async jumpToView(): Promise<void> {
    await loadView('LegionMainView');
    route(LEGION);
    this.jumpToScienceView();
  }

  @checkSystemOpen(LEGION_SYSTEM)
  jumpToScienceView(): void {
    // A player without a legion gets no window, even when the system is open to them.
    if (user.legion.lvo) void openView('LegionScienceView');
  }

  // --- the tree ---

  @action changePageIndex(index: number): number {
    this.curPage = index + 1;
    // The new page may have fewer groups than the old one, so the old group number cannot be kept.
    this.curGroup = 1;
    return this.curPage;
  }

  @action changeGroupIndex(index: number): number {
    this.curGroup = index + 1;
    return this.curGroup;
  }

  get pageTabDatas(): TabEntry[] {
    return this.scienceNameArr.map((name, place) => ({ id: place + 1, name }));
  }

  get groupTabDatas(): TabEntry[] {
    return (this.scienceGroupMap.get(this.curPage) ?? []).map((name, place) => ({ id: place + 1, name, tabBtnData: GROUP_TAB }));
  }

  get pageTabReds(): { id: number; redFlag: boolean }[] {
    return [...this.scienceGroupMap.keys()].map((id) => ({ id, redFlag: this.isHasCanStudyScienRedByPos(id) }));
  }

  /**
   * These ids come from the group column, while groupTabDatas numbers the groups by place. The
   * dots land on the right tabs as long as the groups of a page are numbered from 1 in table
   * order.
   */
  get groupTabReds(): { id: number; redFlag: boolean }[] {
    return LegionConfig.getLegionGroupConf().filter(({ page }) => page === this.curPage)
      .map(({ page, group }) => ({ id: group, redFlag: this.isHasCanStudyScienRedByPos(page, group) }));
  }

  @computed get curPageGroupScienDatas(): ScienceTreeItem[] {
    const { legionScience } = user;
    return legionScience.sciencesOf(this.curPage, this.curGroup).map((science) => {
      const { pos, floor } = science.confiData;
      // The column is looked up in posXArr, while the row is a plain multiple: floor 2 lies twice
      // posY down.
      return { ...itemDataOf(science), x: LegionConst.posXArr[pos], y: floor * LegionConst.posY };
    });
  }

  /** Adds a line for each condition. */
  getUpScienceDes(group: Group, conditions: readonly ScienceCondition[]): void {
    // Lines are added to what the group already holds, so a caller who uses a group again has to
    // empty it first.
    for (const { k, v } of conditions) {
      const science = user.legionScience.scienceVoMap.get(k);
      // Research that is not in the map counts as level 0. If level 4 is asked for, level 3 gives
      // the MISSING colour and level 4 the REACHED one.
      const textColor = (science?.scienLv ?? 0) < v ? MISSING : REACHED;
      const text = i18n(CONDITION, LegionConfig.getLegionskillConfById(k)?.name, v);
      group.addChild(Object.assign(new Label(), { size: 22, stroke: 1, strokeColor: 0, textColor, text }));
    }
  }

  // --- speeding up, and help ---

  get scienSpeItemDatas(): { id: number; itemId: number }[] {
    return LegionConfig.getLegionSpeedItemConf().map(({ id, itemid }) => ({ id, itemId: itemid }));
  }

  /** Who has had enough of it comes last. Who was helped stays where they are, so that nobody else comes under the finger. */
  @computed get scienHelpDatas(): LegionHelpRecord[] {
    const isUsedUp = ({ b, hn }: LegionHelpRecord) => !b && hn >= most('techhelp');
    // The sort works on a copy and is stable, so the store's list keeps its order and so does each
    // half of the result. With a limit of 10 and nobody helped yet, records with hn 2, 10 and 9
    // come out as 2, 9, 10.
    return user.legionScience.hl.toSorted((one, other) => Number(isUsedUp(one)) - Number(isUsedUp(other)));
  }

  get scienHelpSumNum(): number {
    return user.legionScience.hn;
  }

  judeCanHelpStudyScien(received: number): boolean {
    // Two counts have to be below their limits: the one handed in against techhelp, and the
    // player's own against techgive. A count equal to its limit already means no.
    return received < most('techhelp') && user.legionScience.hn < most('techgive');
  }

  // --- red dots ---

  @computed get isFinshStudyRed(): boolean {
    // The time left is also 0 or less when nothing is studied, so the study itself has to be asked
    // for too.
    return user.legionScience.svo !== undefined && this.remaStuT <= 0;
  }

  @computed get isHasFreeStudyRed(): boolean {
    return Boolean(user.legionScience.svo?.cvs);
  }

  @computed get isFinOrCanFeedStutyRed(): boolean {
    return this.isHasFreeStudyRed || this.isFinshStudyRed;
  }

  @computed get isHasCanStudyScienRed(): boolean {
    return this.isHasCanStudyScienRedByPos();
  }

  isHasCanStudyScienRedByPos(page?: number, group?: number): boolean {
    const { legionScience } = user;
    // A page or group that is left out matches everything, so no arguments at all means the whole
    // tree. A running study answers no before the map is walked. isCanStudy stands last because it
    // looks into the bag and the conditions, which is wasted work for research on another page.
    return !legionScience.svo && [...legionScience.scienceVoMap.values()].some(({ confiData, isCanStudy }) =>
      (page === undefined || confiData.type === page) && (group === undefined || confiData.group === group) && isCanStudy);
  }

  @computed get isCanHelpStudyScinRed(): boolean {
    return user.legionScience.hl.some(({ b, hn }) => !b && this.judeCanHelpStudyScien(hn));
  }

  /**
   * Comrades who wait for help do not count here; isCanHelpStudyScinRed tells of them separately.
   */
  @computed get legionScienAllRed(): boolean {
    return this.isHasCanStudyScienRed || this.isFinOrCanFeedStutyRed;
  }
}
