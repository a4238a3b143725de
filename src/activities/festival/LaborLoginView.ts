import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { EventListPage } from '../framework/EventListPage.ts';

const Text = { claim: 12, day: 1605, over: 3528, closed: 7093, all: 8503, none: 8504, nothing: 8505 } as const;

export interface LaborLoginView extends Skins.LaborLoginViewSkin {}

/** The holidays, day by day, and a button for all that waits. */
@UIDef(['skins.LaborLoginViewSkin', 'skins.CommRowSkin'])
export class LaborLoginView extends EventListPage {
  protected override readonly model = user.activity.models[10044];

  override onCreateView(): void {
    super.onCreateView();
    this.getBtn.onclick = () => (this.model.isShowRed ? this.model.updatedatasByRece() : ToastUtils.show(Text.nothing));
    this.getBtn.addComponent(Reddot).listener = () => this.model.reddotNum > 0;
  }

  protected override rows(): CommRowData[] {
    return this.model.getGiftDataVo.map(({ dayTimes, itemData, state }) => ({
      title: i18n(Text.day, dayTimes), awards: itemData, state, label: i18n(Text.claim), isEarly: state === RewardState.NOTATTAIN,
      onTap: () => (this.model.isClose ? ToastUtils.show(Text.over) : this.model.updatedatasByDay(dayTimes)),
      ...(this.model.isClose && state !== RewardState.HASGET && { state: RewardState.NOTATTAIN, price: 'over' }),
    }));
  }

  /** The first day that is still to be claimed comes into view. */
  @observer protected showNext(): void {
    const next = this.model.getGiftDataVo.findIndex(({ isGet }) => !isGet);
    if (next >= 0) this.list.itemList.scrollToItem3(next);
  }

  @observer protected drawButton(): void {
    const { isShowRed, isClose } = this.model;
    this.getBtn.showLabel(i18n(isClose ? Text.closed : isShowRed ? Text.all : Text.none));
    UIUtils.setGrayFilter(this.getBtn, isClose || !isShowRed);
  }
}
