import { i18n, tr1 } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../../engine/layout/layouts.ts';
import { follow, observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { claimsAll } from '../../../ui/widgets/claimsAll.ts';
import { DailywelfareRewardItem } from '../DailywelfareRewardItem.ts';
import type { WelfareRow } from './DailyWelfareViewModel.ts';

const Text = { claim: 12, all: 353, title: 370, everybody: 371, vipTitle: 372, vip: 373, next: 374, go: 375 } as const;
const RewardType = { everybody: 1, vip: 2 } as const;

export interface DailyWelfareView extends Skins.DailywelfareViewSkin {}

/** Today's free gifts. */
@UIDef('skins.DailywelfareViewSkin')
export class DailyWelfareView extends Fragment {
  #list!: ListBind<DailyWelfareItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.contgrp.addComponent(ListBind).initialize({
      render: DailyWelfareItem, layout: new VerticalLayout({ gap: 8 }), arrowShow: false,
    });
    this.onekeyBtn.label = i18n(Text.all);
    claimsAll(this.onekeyBtn, {
      waits: () => !user.dailyWelfare.dg || !user.dailyWelfare.vdg, claim: () => services.dailyWelfare.getOnekeyWelfareReq(),
    });
  }

  @observer protected updateView(): void {
    this.#list.setListData(services.dailyWelfare.ReardData);
  }
}

interface DailyWelfareItem extends Skins.DailywelfareItemSkin {}

class DailyWelfareItem extends ListRow<WelfareRow> {
  #rewards!: ListBind<DailywelfareRewardItem>;
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DailywelfareItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.tipLb1.text = i18n(Text.title);
    this.tileLb1.text = i18n(Text.everybody);
    this.tipLb2.text = i18n(Text.vipTitle);
    this.getBtn.label = i18n(Text.claim);
    this.gotoBtn.label = i18n(Text.go);
    this.#rewards = this.commonGrp.addComponent(ListBind).initialize({
      render: DailywelfareRewardItem, layout: new HorizontalLayout({ gap: 10 }),
    });
    const { dailyWelfare, recharge } = services;
    this.getBtn.taps = 'claim';
    this.getBtn.addComponent(Click).trigger = () => (
      this.data.rewardtype === RewardType.everybody ? dailyWelfare.getWelfareReq() : dailyWelfare.getVipWelfareReq()
    );
    this.gotoBtn.addComponent(Click).trigger = () => recharge.jumpToView();
  }

  protected override dataChanged(): void {
    this.#rewards.setListData(this.data.reward.split(';').filter(Boolean).map((reward) => ({ reward })));
    this.#stop?.();
    this.#stop = follow(() => this.#draw());
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
  }

  #draw() {
    const { rewardtype, lv } = this.data;
    const { vipLevel } = user.userVip;
    const { dg, vdg } = user.dailyWelfare;
    const isForAll = rewardtype === RewardType.everybody;
    const isAhead = lv > vipLevel;
    const isClaimed = (isForAll ? dg : vdg) === 1;
    this.gotoBtn.visible = this.vipDesLb.visible = isAhead;
    this.vipDesLb.textFlow = tr1(Text.next, lv);
    this.welfareGrp.visible = !isAhead && isForAll;
    this.vipGrp.visible = !isAhead && !isForAll;
    this.tileLb2.textFlow = tr1(Text.vip, vipLevel);
    this.hasGetImg.visible = !isAhead && isClaimed;
    this.getBtn.visible = this.redImg.visible = !isAhead && !isClaimed;
  }
}
