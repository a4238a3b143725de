/*
 * Lists the packs of activity 10015 and shows the time left until they are renewed. `rows` turns
 * the model's gift list into row data, and a claim goes back to the model with the pack's id. The
 * rows and the countdown both read the same model, so the view keeps no state of its own.
 */
import { i18n } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ListPage } from '../framework/ListPage.ts';
import { PayKind } from '../framework/PayKind.ts';
import { offerRow, packTag } from '../framework/rows.ts';

const RENEWAL = 1712;
const SECOND = 1000;
const DAYS = 7;

export interface WeekGiftView extends Skins.WeekGiftViewSkin {}

/** The packs of the week. */
@UIDef(['skins.WeekGiftViewSkin', 'skins.PackRowSkin'])
export class WeekGiftView extends ListPage {
  protected override readonly row = PackRow;
  readonly #model = user.activity.models[10015];

  /**
   * At most one price is set: a money pack passes `pid` as it is, an item pack has the same field
   * parsed as a key-value cost, and a free pack passes neither.
   */
  protected override rows(): CommRowData[] {
    return this.#model.giftList.map(({ id, n, t, pt, pid = '', vd, awards, had }) => ({
      title: n, tag: packTag(pt === PayKind.free, vd), awards,
      ...offerRow(this.#model, {
        pid: pt === PayKind.money ? pid : undefined, cost: pt === PayKind.item ? keyValues.str2kv1(String(pid)) : undefined,
        had, limit: t, namesLack: true, claim: () => this.#model.reqBuyWeekGfit(id),
      }),
    }));
  }

  @observer protected drawRenewal(): void {
    this.timeTxt.text = i18n(RENEWAL, DateUtils.formatByType(this.#model.updateCountDown * SECOND, DAYS));
  }
}
