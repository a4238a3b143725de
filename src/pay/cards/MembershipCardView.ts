import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import type { MembershipEntry } from './MembershipCardModel.ts';

const Text = { claim: 12, offer: 1988, active: 1989, discount: 1990, left: 1991, atOnce: 1992, none: 2244 } as const;
const SKIN = 'skins.MemShipCardItemSkin';
const LARGE_SKIN = 'skins.MemShipCardLargeSkin';
/** Number of large ones that fill the page. */
const LARGE_CARDS = 2;
const DIAMOND = 1;
const SECOND = 1000;
const DAYS_AND_HOURS = 7;

export interface MembershipCardView extends Skins.MembershipCardSkin {}

/** Cards that bring something each day for a while. */
@UIDef('skins.MembershipCardSkin', Layer.UI_Main_Top)
export class MembershipCardView extends UIView {
  #list!: ListBind<MemberShipCardItem>;

  protected override init(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: MemberShipCardItem, renderSkin: SKIN, layout: new VerticalLayout({ gap: 8 }), keepsOrder: true,
    });
  }

  @observer protected updateList(): void {
    const cards = services.membershipCard.memshipDats;
    this.#list.itemList.itemList.rendererSkin = cards.length > LARGE_CARDS ? SKIN : LARGE_SKIN;
    this.#list.setListData(cards.map((card) => ({ ...card, id: card.taskId })));
    if (cards.length) this.hint.hide();
    else this.hint.show(i18n(Text.none));
  }
}

interface MemberShipCardItem extends Skins.MemShipCardItemSkin {}

class MemberShipCardItem extends ListRow<MembershipEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.imgGold.source = ItemConfig.getData(DIAMOND)?.icon;
    this.labActGet.text = i18n(Text.atOnce);
    this.btnRece.addComponent(Click).trigger = () => this.#tapped();
  }

  protected override dataChanged(): void {
    App.TimerMgr.remove(this.#tick, this);
    const { state, discount, icon, dayIcon, reward } = this.data;
    this.labDiscount.text = i18n(Text.discount, discount);
    this.imgIcon.source = icon;
    this.imgType.source = dayIcon;
    this.grpAward.showAwards(reward);
    if (state === RewardState.NOTATTAIN) {
      this.#showOffer();
      return;
    }
    const isReady = state === RewardState.NOTGET;
    this.labDes.text = i18n(Text.active);
    this.grpActive.visible = false;
    this.labRemaT.visible = this.imgRece.visible = true;
    this.btnRece.visible = this.imgRed.visible = isReady;
    this.imgRece.visible = !isReady;
    this.btnRece.showGift(i18n(Text.claim), true);
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
    this.#tick();
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#tick, this);
  }

  #showOffer() {
    const { gold = 0, price = 0 } = services.rechargeConfig.getRechargeByid(this.data.recharId) ?? {};
    this.labDes.text = i18n(Text.offer);
    this.labGold.text = gold;
    this.grpActive.visible = gold > 0;
    this.labRemaT.visible = this.imgRece.visible = this.imgRed.visible = false;
    this.btnRece.visible = true;
    this.btnRece.showPrice({ money: price });
    this.btnRece.taps = 'once';
  }

  #tick() {
    const { taskId } = this.data;
    const left = services.membershipCard.getModel().hasMemshipCards[taskId]?.cd ?? 0;
    this.labRemaT.text = i18n(Text.left, DateUtils.formatByType(Math.max(0, left), DAYS_AND_HOURS));
    if (left > 0) return;
    App.TimerMgr.remove(this.#tick, this);
    this.data.state = RewardState.NOTATTAIN;
    this.#showOffer();
  }

  #tapped() {
    const { state, taskId, recharId } = this.data;
    if (state === RewardState.NOTGET) return services.membershipCard.getModel().reqReceAward(taskId);
    if (state === RewardState.NOTATTAIN) return services.recharge.rechargeReqId(recharId);
    return undefined;
  }
}
