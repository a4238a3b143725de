import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { offerRow } from '../framework/rows.ts';
import { type DragonBoatGiftModel, type FestivalGiftModel, GiftLimit } from './gifts.ts';

const LIMITS: Readonly<Record<number, number>> = { [GiftLimit.none]: 8451, [GiftLimit.event]: 8452, [GiftLimit.day]: 8453 };

abstract class GiftListView extends EventListPage {
  protected override readonly row = PackRow;
  protected abstract override readonly model: FestivalGiftModel | DragonBoatGiftModel;

  protected override rows(): CommRowData[] {
    return this.model.gifts.map(({ confData, hadBuyNum }) => {
      const { idx, n, awa, bt, num = 0, c, pid } = confData;
      const left = bt === GiftLimit.none ? '' : `${num - hadBuyNum}/${num}`;
      const offer = offerRow(this.model, { pid, cost: c, had: hadBuyNum, limit: num, claim: () => this.model.reqRece(idx) });
      return { title: n, awards: awa, ...offer, flow: undefined, text: bt in LIMITS ? i18n(LIMITS[bt]) + left : '' };
    });
  }
}

/** Gifts of the holidays. */
@UIDef(['skins.FestivalGiftSkin', 'skins.PackRowSkin'])
export class FestivalGiftView extends GiftListView {
  protected override readonly model = user.activity.models[10042];

  @observer protected drawBanner(): void {
    this.page.showScene(this.model.data?.actTemp?.bn);
  }
}

/** Gifts of the boat race. */
@UIDef(['skins.DragonBoatGiftViewSkin', 'skins.PackRowSkin'])
export class DragonBoatGiftView extends GiftListView {
  protected override readonly model = user.activity.models[10057];
}
