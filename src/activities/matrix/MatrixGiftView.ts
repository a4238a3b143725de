/*
 * Lists the packs of the activity as rows. rows() takes the gifts from the shared view model and
 * hands each to #rowOf(), which works out the price by the kind of pack, lets offerRow() build the
 * offer, then adds title, tag and awards.
 */
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { PayKind } from '../framework/PayKind.ts';
import { offerRow, packTag } from '../framework/rows.ts';
import type { MatrixGift } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

export interface MatrixGiftView extends Skins.MatrixGiftViewSkin {}

/** Packs: free, for items, for money. */
@UIDef(['skins.MatrixGiftViewSkin', 'skins.PackRowSkin'])
export class MatrixGiftView extends EventListPage {
  protected override readonly row = PackRow;
  protected override readonly model = user.activity.models[10039];
  readonly #shown = MatrixViewModel.getInst();

  protected override rows(): CommRowData[] {
    return this.#shown.getGiftShowList(true).map((gift) => this.#rowOf(gift));
  }

  #rowOf({ id, t, ti, n, vd, pid }: MatrixGift): CommRowData {
    const had = this.#shown.getHsGotCount(id);
    // What pid holds depends on the kind: for PayKind.item it is read as "item:amount", so "5:20"
    // costs 20 of item 5; for PayKind.money it becomes the number of the product; for a free pack
    // cost and product both stay undefined.
    const [cost] = t === PayKind.item ? keyValues.str2kv(String(pid)) : [];
    const offer = offerRow(this.model, {
      pid: t === PayKind.money ? Number(pid) : undefined, cost, had, limit: ti, namesLack: true, claim: () => this.#shown.bugItemGift(id),
    });
    return { ...offer, title: n, tag: packTag(t === PayKind.free, vd), awards: this.#shown.getGiftRewardList(id) };
  }
}
