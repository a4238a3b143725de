import { tr1 } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import { type Gift, LimitType, PayType } from './RichStarModel.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const LIMITS: Readonly<Record<number, number>> = { [LimitType.none]: 3712, [LimitType.event]: 3710, [LimitType.day]: 3711 };
const PALE = '#E3D7BB';

export interface RichStarGiftView extends Skins.RichStarGiftViewSkin {}

/** Packs: free, for items, for money. */
@UIDef(['skins.RichStarGiftViewSkin', 'skins.CommRowSkin'])
export class RichStarGiftView extends Fragment {
  readonly #model = RichStarViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected drawGifts(): void {
    this.#list.setListData(this.#model.getGiftShowList(true).map((gift) => this.#rowOf(gift)));
  }

  #rowOf({ id, name, aw, bt, num, pt, pid }: Gift): CommRowData {
    const had = this.#model.getHsGotCount(id);
    const offer = offerRow(this.#model.getModel(), {
      pid: pt === PayType.money ? pid : undefined, cost: pt === PayType.item ? keyValues.str2kv(String(pid))[0] : undefined,
      had, limit: bt === LimitType.none ? 0 : num,
    });
    const flow = this.#model.isAvailable({ id, name, aw, bt, num, pt }) ? tr1(LIMITS[bt], PALE, Math.max(0, num - had), num) : undefined;
    return { ...offer, title: name, awards: aw, flow, onTap: () => this.#model.bugItemGift(id) };
  }
}
