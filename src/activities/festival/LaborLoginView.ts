import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';

const Text = { claim: 12, day: 1605, over: 3528, closed: 7093, all: 8503, none: 8504, nothing: 8505 } as const;
const SECOND = 1000;

export interface LaborLoginView extends Skins.LaborLoginViewSkin {}

/** The holidays, day by day, and a button for all that waits. */
@UIDef(['skins.LaborLoginViewSkin', 'skins.CommRowSkin'])
export class LaborLoginView extends Fragment {
  readonly #model = user.activity.models[10044];
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
    this.getBtn.onclick = () => (this.#model.isShowRed ? this.#model.updatedatasByRece() : ToastUtils.show(Text.nothing));
    this.getBtn.addComponent(Reddot).listener = () => this.#model.reddotNum > 0;
  }

  @observer protected drawDays(): void {
    const { getGiftDataVo: days, isShowRed, isClose } = this.#model;
    this.#list.setListData(days.map(({ dayTimes, itemData, state }): CommRowData => ({
      title: i18n(Text.day, dayTimes), awards: itemData, state, label: i18n(Text.claim),
      onTap: () => (isClose ? ToastUtils.show(Text.over) : this.#model.updatedatasByDay(dayTimes)),
    })));
    this.getBtn.showLabel(i18n(isClose ? Text.closed : isShowRed ? Text.all : Text.none));
    UIUtils.setGrayFilter(this.getBtn, isClose || !isShowRed);
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#model.remainCountdown * SECOND);
  }
}
