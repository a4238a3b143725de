import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Way } from './FindBackModel.ts';

const Text = { find: 3922, all: 3923, none: 3929 } as const;

export interface FindBackView extends Skins.FindBackViewSkin {}

/** The page of the task window that lists what was missed. */
@UIDef('skins.FindBackViewSkin')
export class FindBackView extends Fragment {
  #list!: ListBind<FindBackItem>;

  override onCreateView(): void {
    this.allBtn.label = i18n(Text.all);
    this.allBtn.addComponent(Click).trigger = () =>
      (services.findBack.canFindAll ? void openView('FindBackAllView') : ToastUtils.show(Text.none));
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: FindBackItem, layout: new VerticalLayout({ gap: 8 }) });
    super.onCreateView();
  }

  override open(): void {
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    const { itemShowList, canFindAll } = services.findBack;
    this.allBtn.isOff = !canFindAll;
    this.#list.setListData(itemShowList);
    if (itemShowList.length) this.hint.hide();
    else this.hint.show(i18n(Text.none));
  }
}

interface FindBackItem extends Skins.FindBackItemSkin {}

class FindBackItem extends ListRow<number> {
  constructor() {
    super();
    this.skinName = 'skins.FindBackItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.label = i18n(Text.find);
    this.btn.addComponent(Click).trigger = () => openView('FindBackGetView', { systemId: this.data });
    this.btn.addComponent(Reddot);
  }

  protected override dataChanged(): void {
    const { data: id } = this;
    const { findBack } = services;
    this.nameTxt.text = findBack.nameOf(id);
    this.awards.showAwards(findBack.getReward(id));
    this.btn.getComponent(Reddot)!.listener = () => findBack.canFindByType(id, Way.free);
  }
}
