import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { claimState } from '../framework/rewards.ts';
import { taskRow } from '../framework/rows.ts';
import type { MatrixTask } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const UNFINISHED = 1630;

export interface MatrixTaskView extends Skins.MatrixTaskViewSkin {}

/** What brings passes for the map. */
@UIDef(['skins.MatrixTaskViewSkin', 'skins.CommRowSkin'])
export class MatrixTaskView extends Fragment {
  readonly #model = MatrixViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(this.#model.getTaskShowList(true).map((task) => this.#rowOf(task)));
  }

  #rowOf({ id, desc, rw, value, link }: MatrixTask): CommRowData {
    const { f, r, p = 0 } = this.#model.getTaskDataVo(id) ?? {};
    const sumPro = Number(value);
    const row = taskRow({
      id, des: desc, award: rw, state: claimState(f === 1, r === 1), curPro: Math.min(Number(p), sumPro), sumPro, linkId: Number(link),
    }, this.#model.getTaskReward);
    if (this.#model.isClose) return { ...row, price: 'over', onTap: () => this.#model.isOver() };
    return f === 1 || link ? row : { ...row, label: i18n(UNFINISHED), onTap: undefined };
  }
}
