import { observableRef } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';
import { UIUtils } from '../UIUtils.ts';
import { showLargeRow } from './awardRow.ts';
import { PopupView } from './PopupView.ts';

export interface ReceAwardArgs {
  award: AwardEntry[];
  des?: string;
  titile?: string;
  isShowBtn?: boolean;
  /** One of `RewardState`. A getter is followed: what they wait for may come while players look. */
  receState?: number;
  receCallBack?: () => unknown;
}

/** At both sides of the awards. */
const MARGINS = 64;
/** Between the description and the awards. */
const GAP = 26;
/** Below the awards, with the button and without. */
const BELOW = { claim: 132, look: 28 };
/** The light ends there. */
const LIT = { claim: 120, look: 4 };
const Text = { title: 1608, none: 26, claimed: 10, claim: 12 } as const;

export interface CommonReceAwardView extends Skins.CommonReceAwardSkin {}

/** Shows awards and lets the player claim them. */
@UIDef('skins.CommonReceAwardSkin', 'UI_Popup_Top')
export class CommonReceAwardView extends PopupView {
  @observableRef accessor #args: ReceAwardArgs | undefined;
  readonly #row = new CommIconContainer();

  protected override init(): void {
    super.init();
    // the next box can be claimed while the last one's reply is late
    showsChosen(this, () => this.#args?.award.map(({ k, v }) => `${k}:${v}`).join());
    this.grpList.addChild(this.#row);
    this.lbTip.text = i18n(Text.none);
    this.btnRece.taps = 'claim';
    this.btnRece.onclick = () => this.#claim();
  }

  override open(args: ReceAwardArgs): void {
    super.open();
    this.#args = args;
    const { award, des, titile, isShowBtn = false } = args;
    this.lbTip.visible = !award.length;
    this.setTitle(titile ?? i18n(Text.title));
    this.labDes.text = des;
    this.grpAwards.height = showLargeRow(this.#row, award, this.grpPanel.width - MARGINS);
    this.btnRece.visible = isShowBtn;
    this.light.bottom = isShowBtn ? LIT.claim : LIT.look;
    // as much room above the awards as the description needs
    const { labDes, grpAwards } = this;
    const top = Number(labDes.top) + (des ? labDes.height + GAP : 0);
    grpAwards.top = top;
    this.grpPanel.height = top + grpAwards.height + (isShowBtn ? BELOW.claim : BELOW.look);
  }

  override close(): void {
    super.close();
    this.#row.clear();
  }

  @observer protected drawState(): void {
    const state = this.#args?.receState;
    const isClaimed = state === RewardState.HASGET;
    this.btnRece.label = i18n(isClaimed ? Text.claimed : Text.claim);
    UIUtils.setBtnTouchEnable(this.btnRece, !isClaimed);
    this.btnRece.isDone = isClaimed;
    // a tap tells why there is nothing to claim
    if (state === RewardState.NOGOODS || state === RewardState.NOTATTAIN) {
      UIUtils.setBtnTouchEnable2(this.btnRece, true);
    }
  }

  #claim() {
    const { receState, receCallBack } = this.#args ?? {};
    if (receState !== RewardState.NOTATTAIN) App.ViewMgr.closeView(this);
    return receCallBack?.();
  }
}
