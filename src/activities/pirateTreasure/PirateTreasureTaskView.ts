import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { taskRow, untilEnd } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

export interface PirateTreasureTaskView extends Skins.PirateTreasureTaskSkin {}

/** Tasks of the day that bring shovels. */
@UIDef(['skins.PirateTreasureTaskSkin', 'skins.CommRowSkin'])
export class PirateTreasureTaskView extends Fragment {
  readonly #model = PirateTreasureViewModel.getInst();
  #list!: ListBind<CommRow>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 3 }), arrowShow: true });
  }

  @observer protected updateData(): void {
    this.#list.setListData(this.#model.dayTaskDatas.map((task) => untilEnd(this.#model, taskRow(task, this.#model.reqDayTaskAward))));
  }

  @observer protected updateRemaT(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }
}
