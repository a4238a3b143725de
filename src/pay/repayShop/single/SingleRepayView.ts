import { i18n } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import type { SingleRepay } from './SingleRepayModel.ts';

const Text = { unlimited: 560, what: 2111, how: 2112 } as const;

/** As often as it can be. */
const isEarned = ({ confData: { limitnum }, remaBuyNum }: SingleRepay) => limitnum > 0 && remaBuyNum <= 0;

export interface SingleRepayView extends Skins.SingleRepayViewSkin {}

/** What single recharges bring. */
@UIDef(['skins.SingleRepayViewSkin', 'skins.SingleRepayItemSkin'])
export class SingleRepayView extends Fragment {
  #list!: ListBind<SingleRepayItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.labDes1.text = i18n(Text.what);
    this.labDes2.text = i18n(Text.how);
    this.#list = this.grpSingle.addComponent(ListBind).initialize({ render: SingleRepayItem, layout: new VerticalLayout({ gap: 18 }), arrowShow: true });
  }

  @observer protected drawRows(): void {
    const rows = user.sinRepay.sinRepayDatas;
    this.#list.setListData([...rows.filter((row) => !isEarned(row)), ...rows.filter(isEarned)]);
  }
}

interface SingleRepayItem extends Skins.SingleRepayItemSkin {}

class SingleRepayItem extends ListRow<SingleRepay> {
  constructor() {
    super();
    this.skinName = 'skins.SingleRepayItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnGo.onclick = () => services.recharge.jumpToView();
  }

  protected override dataChanged(): void {
    const { confData: { colourimg, img, limitnum, cond, reward }, remaBuyNum } = this.data;
    const isOpen = !isEarned(this.data);
    this.imgBg.source = `${colourimg}_png`;
    this.imgDes.source = `${img}_png`;
    this.labRemaNum.text = limitnum === 0 ? i18n(Text.unlimited) : `${Math.max(0, remaBuyNum)}/${limitnum}`;
    this.awards.showAwards(keyValues.str2kv(reward));
    this.btnGo.showPrice({ money: cond });
    this.btnGo.visible = isOpen;
    this.imgRece.visible = !isOpen;
  }
}
