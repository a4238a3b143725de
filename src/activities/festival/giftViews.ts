import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { type DragonBoatGiftModel, type FestivalGiftModel, GiftLimit } from './gifts.ts';

const LIMITS: Readonly<Record<number, number>> = { [GiftLimit.none]: 8451, [GiftLimit.event]: 8452, [GiftLimit.day]: 8453 };
const SECOND = 1000;

interface GiftListView extends Skins.FestivalGiftSkin {}

abstract class GiftListView extends Fragment {
  protected abstract readonly model: FestivalGiftModel | DragonBoatGiftModel;
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  @observer protected drawGifts(): void {
    this.#list.setListData(this.model.gifts.map(({ confData, hadBuyNum }): CommRowData => {
      const { idx, n, awa, bt, num = 0, c, pid } = confData;
      const left = bt === GiftLimit.none ? '' : `${num - hadBuyNum}/${num}`;
      const offer = offerRow(this.model, { pid, cost: c, had: hadBuyNum, limit: num, claim: () => this.model.reqRece(idx) });
      return { title: n, awards: awa, ...offer, flow: undefined, text: bt in LIMITS ? i18n(LIMITS[bt]) + left : '' };
    }));
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.model.remainCountdown * SECOND);
  }
}

/** Gifts of the holidays. */
@UIDef(['skins.FestivalGiftSkin', 'skins.CommRowSkin'])
export class FestivalGiftView extends GiftListView {
  protected override readonly model = user.activity.models[10042];
}

/** Gifts of the boat race. */
@UIDef(['skins.DragonBoatGiftViewSkin', 'skins.CommRowSkin'])
export class DragonBoatGiftView extends GiftListView {
  protected override readonly model = user.activity.models[10057];
}
