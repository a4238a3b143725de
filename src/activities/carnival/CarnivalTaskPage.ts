import { untracked } from 'mobx';
import { i18n, tr1 } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { dayFollower } from '../framework/dayFollower.ts';
import { taskRow, untilEnd } from '../framework/rows.ts';
import { CarnivalFragment } from './CarnivalFragment.ts';

const Text = { day: 1605, gain: 1606, locked: 8550 } as const;
const WIDTH = 688;
const LIST = { belowDays: 72, belowPages: 140 };

export interface CarnivalTaskPage extends Skins.CarnivalSubViewSkin {}

/** The tasks of each day, and the rewards for their points. */
@UIDef(['skins.CarnivalSubViewSkin', 'skins.CommRowSkin'])
export abstract class CarnivalTaskPage extends CarnivalFragment {
  /** Otherwise each day shows its first page alone. */
  protected readonly hasPages: boolean = true;
  readonly #followDay = dayFollower(() => this.model.updateCurrTaskDay());
  #list!: ListBind<CommRow>;
  /** The tabs that stand: they are made anew only when others come. */
  #days = '';
  #pages = '';

  override onCreateView(): void {
    super.onCreateView();
    this.tabPage.visible = this.hasPages;
    this.grpList.top = this.hasPages ? LIST.belowPages : LIST.belowDays;
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#days = this.#pages = '';
    this.drawDays();
    this.drawPages();
  }

  @observer protected drawPoints(): void {
    const { integralDatas } = this.model;
    const steps = integralDatas.map(({ grade, reward, boxIcon, state }) => (
      { at: grade, state, ...(boxIcon ? { icon: boxIcon } : { award: reward[0] }) }));
    this.page.showSteps(this.model.getModel().getIntegralNum, steps, (_step, i) => this.model.openReward(integralDatas[i]));
  }

  /** Anew when a day begins. */
  @observer protected drawDays(): void {
    this.#followDay(this.model.today, () => this.model.currTaskDay);
    const days = this.model.dayTabDatas;
    const now = JSON.stringify(days);
    if (now === this.#days) return;
    this.#days = now;
    this.tabDay.checkSuccess = (index) => {
      if (days[index]?.isLock) ToastUtils.show(Text.locked);
      return !days[index]?.isLock;
    };
    const tabs = days.map(({ day, isLock }) => ({
      id: day, name: i18n(Text.day, day), tabBtnData: { isLock }, onButtonClick: (index: number) => this.#choose(index, day),
    }));
    openTabs(this, this.tabDay, tabs, WIDTH, Math.max(0, untracked(() => this.model.currTaskDay) - 1));
  }

  @observer protected drawPages(): void {
    const pages = this.model.actTabDatas;
    const now = JSON.stringify([this.model.currTaskDay, pages]);
    if (now === this.#pages) return;
    this.#pages = now;
    const tabs = pages.map(({ id, name }) => ({ id, name, onButtonClick: (index: number) => this.#choose(index, this.model.currTaskDay, id) }));
    openTabs(this, this.tabPage, tabs, WIDTH, Math.max(0, untracked(() => pages.findIndex(({ id }) => id === this.model.currTaskPageId))));
  }

  @observer protected drawReds(): void {
    const { dayTabReddotMap, pageTabReddotMap } = this.model.getModel().reds;
    for (const { id } of this.tabDay.dataList) this.tabDay.updateReddotTab(id, dayTabReddotMap.get(id) ?? false);
    for (const { id } of this.tabPage.dataList) {
      this.tabPage.updateReddotTab(id, pageTabReddotMap.get(`${this.model.currTaskDay}:${id}`) ?? false);
    }
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(this.model.currentTaskList.map((task) => untilEnd(this.model, {
      ...taskRow(task, (id) => this.model.getModel().reqTaskSuccess(id)), flow: tr1(Text.gain, Math.min(task.curPro, task.sumPro), task.sumPro, task.points),
    })));
  }

  /** Answers the tab that was chosen. */
  #choose(index: number, day: number, page?: number): number {
    const { currTaskDay, currTaskPageId } = this.model;
    if (day !== currTaskDay || (page ?? currTaskPageId) !== currTaskPageId) {
      this.model.updateTaskDayOrPageId(day, page);
      this.#list.itemList.scrollToTop();
    }
    return index;
  }
}
