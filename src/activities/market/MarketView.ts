/*
 * Lists the market's gifts as rows and shows the time left until it renews. The gifts come from
 * the view model, and offerRow turns price, count and limit into an offer that is merged into the
 * row. A tap runs the offer's own handler unless the item it costs is short, in which case a
 * message names that item.
 */
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ListPage } from '../framework/ListPage.ts';
import { PayKind } from '../framework/PayKind.ts';
import { offerRow, packTag } from '../framework/rows.ts';
import type { MarketGift } from './MarketModel.ts';
import { MarketViewModel } from './MarketViewModel.ts';

const Text = { renewal: 1712, lacks: 2070 } as const;
const SECOND = 1000;
const DAYS = 7;

export interface MarketView extends Skins.MarketViewSkin {}

/** What the market has this week. */
@UIDef(['skins.MarketViewSkin', 'skins.PackRowSkin'])
export class MarketView extends ListPage {
  protected override readonly row = PackRow;
  readonly #model = MarketViewModel.getInst();

  protected override rows(): CommRowData[] {
    return this.#model.giftList.map((gift) => this.#rowOf(gift));
  }

  @observer protected drawTime(): void {
    // The countdown is kept in seconds, while the formatter is given milliseconds.
    this.timeTxt.text = i18n(Text.renewal, DateUtils.formatByType(this.#model.getModel().updateCountDown * SECOND, DAYS));
  }

  #rowOf({ idx, ty, pid, t, n, v }: MarketGift): CommRowData {
    // pid has two readings: for an item price it is parsed into a cost, for money it is passed on
    // as the product. A free gift gets neither.
    const cost = ty === PayKind.item ? keyValues.str2kv1(String(pid)) : undefined;
    const offer = offerRow(this.#model.getModel(), {
      pid: ty === PayKind.money ? pid : undefined, cost, had: this.#model.getHsGotCount(idx), limit: t,
      claim: () => this.#model.reqBuyWeekGfit(idx),
    });
    // Worked out at the tap, not when the row is built, so items gained in between count.
    const isShort = () => cost !== undefined && !ItemUtils.isEnough(cost.k, cost.v);
    return {
      title: n, tag: packTag(ty === PayKind.free, v), awards: this.#model.getGiftShowList(idx),
      ...offer,
      // Has to follow the spread of offer, whose onTap it replaces.
      onTap: () => (isShort() ? ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(cost!.k)?.name)) : offer.onTap()),
    };
  }
}
