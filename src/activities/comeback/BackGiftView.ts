import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import type { Price } from '../../ui/widgets/CostButton.ts';
import { ListPage } from '../framework/ListPage.ts';
import { PayKind } from '../framework/PayKind.ts';
import { limitLine } from '../framework/rows.ts';
import type { ReturnGift } from './BackConfig.ts';
import { BackViewModel } from './BackViewModel.ts';

const GIFT = 3625;
/** Later gifts are called as the last of these. */
const NAMES = 5;

export interface BackGiftView extends Skins.BackGiftViewSkin {}

/** Gifts for returning players: free, for items, for money. */
@UIDef(['skins.BackGiftViewSkin', 'skins.PackRowSkin'])
export class BackGiftView extends ListPage {
  protected override readonly row = PackRow;
  readonly #model = BackViewModel.getInst();

  protected override rows(): CommRowData[] {
    return this.#model.giftShowList.map((gift, place) => this.#rowOf(gift, place));
  }

  #rowOf({ taskid, reward, time, paytype, pid }: ReturnGift, place: number): CommRowData {
    const left = Math.max(0, time - this.#model.getGiftHasBuyCount(taskid));
    const isFree = paytype === PayKind.free;
    const cost = paytype === PayKind.item ? keyValues.str2kv1(pid) : undefined;
    const price = (): Price => cost ?? services.recharge.priceOf(pid);
    const ready = isFree ? RewardState.NOTGET : RewardState.NOTATTAIN;
    const gone = isFree ? RewardState.HASGET : RewardState.NOGOODS;
    return {
      title: StringUtils.withNumeral(GIFT, Math.min(place + 1, NAMES)), awards: this.#model.getGiftReward(reward),
      flow: left ? limitLine(left, time) : undefined, state: left ? ready : gone, price: isFree ? 'free' : price(),
      onTap: () => this.#model.buyGift(taskid),
    };
  }
}
