import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { showCard } from './ScratchCardItem.ts';
import type { Card } from './ScratchCardModel.ts';
import { type CardResult, ScratchCardViewModel } from './ScratchCardViewModel.ts';

const TOTAL = 3319;
const GOLD = '#EFC532';
const AWARD_GAP = 70;
/** Places and heights, for one card and for ten. The button lies below the card that is scratched: a needless tap buys no other one. */
const ONE = { y: 72, close: 744, items: 657, awards: 423, title: 602, ground: 508, itemsHeight: 49, titleHeight: 93 };
const TEN = { y: 0, close: 902, items: 666, awards: 412, title: 609, ground: 665, itemsHeight: 165, titleHeight: 235 };
const ONE_BARE = { ...ONE, y: 160, close: 656, items: 569, title: 514, ground: 420 };

interface ScratchedCard {
  value: number;
  baseVo: Card | undefined;
}

interface ScratchCardGetItem extends Skins.ScratchCardGetItemSkin {}

/** A scratched card. */
class ScratchCardGetItem extends ListRow<ScratchedCard | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    this.numTxt.text = this.data.value;
    showCard(this, this.data.baseVo, GOLD);
  }
}

export interface ScratchCardGetView extends Skins.ScratchCardGetViewSkin {}

/** What a draw has brought: its awards, and each card. */
@UIDef(['skins.ScratchCardGetViewSkin', 'skins.ScratchCardGetItemSkin'], 'UI_Popup_Top')
export class ScratchCardGetView extends PopupView {
  readonly #row = new CommIconContainer();
  #list!: ListBind<ScratchCardGetItem>;

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.rewardGrp.addChild(this.#row);
    this.closesBy(this.btnClose);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardGetItem, renderSkin: 'skins.ScratchCardGetItemSkin', layout: new VerticalLayout({ gap: 16, paddingTop: 5 }), arrowShow: true,
    });
  }

  override open({ dataVo: { num = 1, ob, ts, ns } }: { dataVo: CardResult }): void {
    super.open();
    const one = ob.length ? ONE : ONE_BARE;
    const place = num > 1 ? TEN : one;
    turnRays(this.imgRays);
    this.grpAll.verticalCenter = place.y;
    this.btnClose.y = place.close;
    this.rewardScroller.y = place.awards;
    this.bgImg.height = place.ground;
    Object.assign(this.itemGrp, { y: place.items, height: place.itemsHeight });
    Object.assign(this.titleGrp, { y: place.title, height: place.titleHeight });
    showAwardRow(this.#row, ob, { isBottom: true, gap: AWARD_GAP });
    const model = ScratchCardViewModel.getInst();
    const cards = ts.map((id, at) => ({ value: ns[at], baseVo: model.getScratchBaseVo(id) }));
    this.#list.setListData(cards);
    this.#list.itemList.scrollToTop();
    this.totalTxt.text = num > 1 ? i18n(TOTAL, cards.reduce((sum, { baseVo }) => sum + (baseVo?.ls ?? 0), 0)) : '';
  }

  override close(): void {
    super.close();
    stopTweens(this.imgRays);
    this.#row.clear();
    EventMgr.inst.event(GameEvent.SCRATCHCARD_CLOSE_GETVIEW);
  }
}
