import { htmlParser, i18n } from '../../../core/i18n.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { services } from '../../../core/services.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { type CommRowData, TallRow } from '../../../ui/screen/CommRow.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';

const Text = { about: 2782, worth: 2804, left: 2805 } as const;
const LEFT = '#F2ECD6';

export interface ForbidSupplyView extends Skins.ForbidSupplySkin {}

/** Packs for money or gift coins; those that are sold out come last. */
@UIDef('skins.ForbidSupplySkin')
export class ForbidSupplyView extends Fragment {
  #list!: ListBind<TallRow>;

  override onCreateView(): void {
    this.labDes.text = i18n(Text.about);
    this.#list = this.grpGive.addComponent(ListBind).initialize({ render: TallRow, layout: new VerticalLayout({ gap: 12 }), arrowShow: true });
    super.onCreateView();
  }

  @observer protected drawGifts(): void {
    this.#list.setListData(ForbidAreaViewModel.getInst().supplyDatas.map(({ confData, remaNum }): CommRowData => {
      const { name, num, pid, worthshow, rewards } = confData;
      const isLeft = remaNum > 0;
      return {
        title: name, awards: keyValues.toPairList(rewards), state: isLeft ? RewardState.NOTATTAIN : RewardState.NOGOODS,
        flow: isLeft ? htmlParser(`${i18n(Text.left, LEFT, remaNum, num)}　${i18n(Text.worth, worthshow)}`) : undefined,
        price: services.recharge.priceOf(pid), onTap: () => services.recharge.buyOffer(pid),
      };
    }));
  }
}
