import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { taskRow } from '../framework/rows.ts';
import type { DragonBoatBenefitsModel, LaborRoadModel } from './tasks.ts';

const Text = { tabs: [362, 8500, 8501], over: 3528, closed: 7093 } as const;
const TAB = { width: 225, height: 62 };
const HIDDEN_TABS = 0;
const SHOWN_TABS = 72;
const SECOND = 1000;

interface TaskListView extends Skins.LaborRoadViewSkin {}

abstract class TaskListView extends Fragment {
  protected abstract readonly model: LaborRoadModel | DragonBoatBenefitsModel;
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
    this.tabView.setBtnHashData(Text.tabs.map((name, id) => ({ id, name: i18n(name), tabBtnData: TAB })));
    this.tabView.checkSuccess = () => {
      this.#list.itemList.scrollToTop();
      return true;
    };
  }

  override open(): void {
    super.open();
    this.tabView.onButtonClick(0);
  }

  @observer protected drawTasks(): void {
    const { model } = this;
    this.tabView.visible = model.pages.some((page) => page > 1);
    this.itemGrp.top = this.tabView.visible ? SHOWN_TABS : HIDDEN_TABS;
    this.#list.setListData(model.tasksOf((this.tabView.currentIndex ?? 0) + 1).map((task): CommRowData => {
      const row = taskRow(task, (id) => model.updatedatasByRece(id));
      return model.isClose ? { ...row, label: i18n(Text.closed), onTap: () => ToastUtils.show(Text.over) } : row;
    }));
  }

  @observer protected drawReds(): void {
    for (const id of Text.tabs.keys()) this.tabView.updateReddotTab(id, this.model.isPageRed(id + 1));
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.model.remainCountdown * SECOND);
  }
}

/** What is to be done on the holidays. */
@UIDef(['skins.LaborRoadViewSkin', 'skins.CommRowSkin'])
export class LaborRoadView extends TaskListView {
  protected override readonly model = user.activity.models[10043];
}

/** What is to be done for the boat race. */
@UIDef(['skins.DragonBoatBenefitsViewSkin', 'skins.CommRowSkin'])
export class DragonBoatBenefitsView extends TaskListView {
  protected override readonly model = user.activity.models[10056];
}
