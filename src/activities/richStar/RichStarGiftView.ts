import { tr1 } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { PayKind } from '../framework/PayKind.ts';
import { offerRow } from '../framework/rows.ts';
import { type Gift, LimitType } from './RichStarModel.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const LIMITS: Readonly<Record<number, number>> = { [LimitType.none]: 3712, [LimitType.event]: 3710, [LimitType.day]: 3711 };
const PALE = '#E3D7BB';

export interface RichStarGiftView extends Skins.RichStarGiftViewSkin {}

/** Packs: free, for items, for money. */
@UIDef(['skins.RichStarGiftViewSkin', 'skins.PackRowSkin'])
export class RichStarGiftView extends EventListPage {
  protected override readonly row = PackRow;
  protected override readonly model = user.activity.models[10047];
  readonly #shown = RichStarViewModel.getInst();

  protected override rows(): CommRowData[] {
    return this.#shown.getGiftShowList(true).map((gift) => this.#rowOf(gift));
  }

  #rowOf(gift: Gift): CommRowData {
    const { id, name, aw, bt, num, pt, pid } = gift;
    const had = this.#shown.getHsGotCount(id);
    const offer = offerRow(this.model, {
      pid: pt === PayKind.money ? pid : undefined, cost: pt === PayKind.item ? keyValues.str2kv(String(pid))[0] : undefined,
      had, limit: bt === LimitType.none ? 0 : num,
    });
    const flow = this.#shown.isAvailable(gift) ? tr1(LIMITS[bt], PALE, Math.max(0, num - had), num) : undefined;
    return { ...offer, title: name, awards: aw, flow, onTap: () => this.#shown.bugItemGift(id) };
  }
}
