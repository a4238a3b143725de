import { i18n, tr1 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { wallTime } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { OfferCard, type OfferCardData } from '../../ui/events/OfferCard.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';

const Text = { total: 250, go: 413, sum: 2122, step: 2123 } as const;
const PALE = '#E3D8BC';

export interface LimitRechargeView extends Skins.LimitRechargeSkin {}

/** Chests side by side, each larger than the last: the next one stands out. */
@UIDef(['skins.LimitRechargeSkin', 'skins.OfferCardSkin'])
export class LimitRechargeView extends Fragment {
  #list!: ListBind<OfferCard>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpLimRech.addComponent(ListBind).initialize({
      render: OfferCard, layout: new HorizontalLayout({ gap: 8, alignV: 'middle', paddingTop: 20 }), arrowShow: true,
    });
  }

  @observer protected drawSteps(): void {
    const { limitRecharDatas, hadRecharNum } = user.limitRechar;
    this.labSumRech.textFlow = tr1(Text.sum, hadRecharNum);
    this.#list.setListData(limitRecharDatas.map(({ rechargenum, item, img }, place): OfferCardData => {
      const isReached = rechargenum <= hadRecharNum;
      return {
        title: i18n(Text.step, rechargenum), thing: `${img}_png`, awards: keyValues.str2kv(item), isBest: place === 0 && !isReached,
        flow: isReached ? undefined : tr1(Text.total, PALE, hadRecharNum, rechargenum), label: i18n(Text.go),
        state: isReached ? RewardState.HASGET : RewardState.NOTATTAIN, onTap: () => services.recharge.jumpToView(),
      };
    }));
  }

  @observer protected drawTime(): void {
    this.page.showTime(Math.max(0, user.limitRechar.end - wallTime()));
  }
}
