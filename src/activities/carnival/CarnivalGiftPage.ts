import { RewardState } from '../../core/kinds/RewardState.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { claimState } from '../framework/rewards.ts';
import { CarnivalFragment } from './CarnivalFragment.ts';
import { CarnivalGiftItemRenderer } from './CarnivalGiftItemRenderer.ts';
import { CarnivalGiftGrade } from './SevenivalResVo.ts';

const Text = { claimAll: 353, worth: 1619, points: 1621 } as const;
const BOX = { boxSource: 'good_chest_red_png', openBoxSource: 'good_chestopen_red_png' };
const WORTH = { size: 18, colour: 0xffdd9a };

export interface CarnivalGiftPage extends Skins.CarnivalGiftSubViewSkin {}

/** Today's gift, and a ladder of gifts in three grades, each of which is bought once. */
@UIDef(['skins.CarnivalGiftSubViewSkin', 'skins.CarnivalGiftItemRendererSkin'])
export abstract class CarnivalGiftPage extends CarnivalFragment {
  #list!: ListBind<CarnivalGiftItemRenderer>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: CarnivalGiftItemRenderer, renderSkin: 'skins.CarnivalGiftItemRendererSkin', layout: new VerticalLayout({ gap: 6 }),
    });
    this.grpDayWelfare.addComponent(Click).trigger = () => this.model.openDayWelfare();
  }

  @observer protected drawDayWelfare(): void {
    const state = claimState(!this.model.isClose, this.model.getModel().isReDayWelfare);
    this.boxDay.setData({ ...BOX, state });
    this.grpDayWelfare.taps = state === RewardState.NOTGET ? 'claim' : 'once';
  }

  @observer protected drawPoints(): void {
    Object.assign(this.page.foot, { words: i18n(Text.points), value: String(this.model.getModel().getIntegralNum) });
  }

  @observer protected drawGrades(): void {
    const { LG, MG, HG } = CarnivalGiftGrade;
    const parts = {
      [LG]: { btn: this.btnLG, labOpen: this.labLGOpen, cost: this.labCostLG },
      [MG]: { btn: this.btnMG, labOpen: this.labMGOpen, cost: this.labCostMG },
      [HG]: { btn: this.btnHG, labOpen: this.labHGOpen, cost: this.labCostHG },
    };
    for (const { type, pid, ws } of this.model.config?.ggs ?? []) {
      const { btn, labOpen, cost } = parts[type as 1];
      const isBought = this.model.isBought(type);
      labOpen.visible = isBought;
      cost.visible = !isBought;
      cost.setDes(i18n(Text.worth), WORTH.size);
      cost.icon = ItemConfig.getData(ws.k)?.icon ?? '';
      cost.setContent(BigNumUtils.format(ws.v), WORTH.size, WORTH.colour);
      if (isBought) btn.showLabel(i18n(Text.claimAll));
      else btn.showPrice(this.model.isClose ? 'over' : services.recharge.priceOf(pid));
      btn.onclick = () => (isBought ? this.model.getModel().reqReceiveGift(type) : !this.model.isOver() && services.recharge.buyOffer(pid));
      UIUtils.setBtnTouchEnable(btn, !isBought || this.model.hasGift(type));
    }
  }

  @observer protected drawGifts(): void {
    const model = this.model.getModel();
    this.#list.setListData(this.model.currGiftDatas.map((row) => (
      { ...row, onTap: (grade: number) => model.reqReceiveOneGift(grade, row.points) })));
  }
}
