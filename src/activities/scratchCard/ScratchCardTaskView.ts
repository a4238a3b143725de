import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimState } from '../framework/rewards.ts';
import { taskRow, untilEnd } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { CardTask } from './ScratchCardModel.ts';
import { DAYS, ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { day: 3308, locked: 7092 } as const;
const WIDTH = 688;

export interface ScratchCardTaskView extends Skins.ScratchCardTaskViewSkin {}

/** Tasks that bring cards; each day unlocks more of them. */
@UIDef(['skins.ScratchCardTaskViewSkin', 'skins.CommRowSkin'])
export class ScratchCardTaskView extends Fragment {
  readonly #model = ScratchCardViewModel.getInst();
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.tab.checkSuccess = (index) => this.checkChangeView(index);
    openTabs(this, this.tab, DAYS.map((day) => ({ id: day, name: i18n(Text.day, day) })), WIDTH);
    this.updateReds();
  }

  override close(): void {
    super.close();
    this.tab.dispose();
  }

  checkChangeView(index: number): boolean {
    const isOpen = this.#model.openDay >= DAYS[index];
    if (isOpen) this.#list.itemList.scrollToTop();
    else ToastUtils.showTipsDownToUp(i18n(Text.locked));
    return isOpen;
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateView(): void {
    this.#list.setListData(this.#model.getTaskShowList(DAYS[this.tab.currentIndex], true).map((task) => this.#rowOf(task)));
  }

  @observer protected updateReds(): void {
    for (const day of DAYS) this.tab.updateTabState(day, { isRed: this.#model.isShowTaskRedByDay(day), isLock: day > this.#model.openDay });
  }

  #rowOf({ id, dc, v, rw, lk }: CardTask): CommRowData {
    const { f, r, p = 0 } = this.#model.getTaskDataVo(id) ?? {};
    const task = {
      id, des: dc, award: rw, state: claimState(f === 1, r === 1), curPro: Math.min(Number(p), Number(v)), sumPro: Number(v), linkId: Number(lk),
    };
    const row = untilEnd(this.#model, taskRow(task, this.#model.getMissionReward));
    return f === 1 || lk ? row : { ...row, onTap: undefined };
  }
}
