import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { taskRow } from '../framework/rows.ts';
import type { DragonBoatBenefitsModel, LaborRoadModel } from './tasks.ts';

const TABS = [362, 8500, 8501];
const TAB = { width: 225, height: 62 };
const HIDDEN_TABS = 0;
const SHOWN_TABS = 72;

abstract class TaskListView extends EventListPage {
  declare tabView: GameInnerTabPrefab;
  protected abstract override readonly model: LaborRoadModel | DragonBoatBenefitsModel;

  override onCreateView(): void {
    super.onCreateView();
    this.tabView.setBtnHashData(TABS.map((name, id) => ({ id, name: i18n(name), tabBtnData: TAB })));
    this.tabView.checkSuccess = () => {
      this.list.itemList.scrollToTop();
      return true;
    };
  }

  override open(): void {
    super.open();
    this.tabView.onButtonClick(0);
  }

  @observer protected placeList(): void {
    this.tabView.visible = this.model.pages.some((page) => page > 1);
    this.itemGrp.top = this.tabView.visible ? SHOWN_TABS : HIDDEN_TABS;
  }

  protected override rows(): CommRowData[] {
    const { model } = this;
    return model.tasksOf((this.tabView.currentIndex ?? 0) + 1).map((task) => taskRow(task, (id) => model.updatedatasByRece(id), model.isClose));
  }

  @observer protected drawReds(): void {
    for (const id of TABS.keys()) this.tabView.updateReddotTab(id, this.model.isPageRed(id + 1));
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
