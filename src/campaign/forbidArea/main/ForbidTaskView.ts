import { i18n } from '../../../core/i18n.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { user } from '../../../core/user.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../../ui/screen/CommRow.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';

const CLAIM = 12;

export interface ForbidTaskView extends Skins.ForbidTaskSkin {}

/** Tasks of the area: what can be claimed comes first. */
@UIDef('skins.ForbidTaskSkin')
export class ForbidTaskView extends Fragment {
  #list!: ListBind<ForbidTaskItem>;

  override onCreateView(): void {
    this.#list = this.grpTask.addComponent(ListBind).initialize({ render: ForbidTaskItem, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
    super.onCreateView();
  }

  @observer protected drawTasks(): void {
    this.#list.setListData(ForbidAreaViewModel.getInst().taskDatas.map(({ id, des, award, curPro, sumPro, state }): CommRowData => ({
      title: des, awards: award, progress: [curPro, sumPro], state, label: i18n(CLAIM), isEarly: state === RewardState.NOTATTAIN,
      onTap: () => user.forbidArea.reqReceTaskAward(id),
    })));
  }
}

/** What isn't finished can't be claimed. */
class ForbidTaskItem extends CommRow {
  protected override dataChanged(): void {
    super.dataChanged();
    if (this.data) UIUtils.setBtnTouchEnable(this.btn, this.data.state !== RewardState.NOTATTAIN);
  }
}
