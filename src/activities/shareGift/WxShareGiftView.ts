import '../../ui/events/skinClasses.ts';
import '../../ui/widgets/CommonBoxItem.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { htmlParser, i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { CommonBoxItem } from '../../ui/widgets/CommonBoxItem.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { ShareBox } from './WxShareGiftModel.ts';
import { WxShareGiftViewModel } from './WxShareGiftViewModel.ts';

const Text = { ready: 7950, opened: 7951, share: 7952, progress: 7954, box: 7955, boxes: 7958, last: 7960 } as const;
const COLOUR = { ready: 0x9be27a, opened: 0xc3b9a5 };

/** Its light ends within the panel. */
const SHINE = { scaleX: 0.62, scaleY: 0.62, x: -36, y: -36 };

function drawBox(box: CommonBoxItem, { state, boxSource }: ShareBox): void {
  box.setData({ state, boxSource, openBoxSource: boxSource, openShine: true });
  Object.assign(box.grpEffect!, SHINE);
}

/** Taken, or shown with what it asks for. */
function tapBox({ id, award, state, openBoxCond }: ShareBox, text: number): unknown {
  const model = WxShareGiftViewModel.getInst();
  return CommonUtils.showCommonReceTipView({
    award, receState: state, des: i18n(text, model.getModel().sumShareNum, openBoxCond), receCallBack: () => model.reqOpenBox(id),
  });
}

interface WxShareGiftBoxItem extends Skins.WxShareGiftBoxItemSkin {}

class WxShareGiftBoxItem extends ListRow<ShareBox> {
  constructor() {
    super();
    this.skinName = 'skins.WxShareGiftBoxItemSkin';
    this.addComponent(Click).trigger = () => tapBox(this.data, Text.box);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { state, openBoxCond } = this.data;
    drawBox(this.box, this.data);
    const isReady = state === RewardState.NOTGET;
    this.labCond.textColor = isReady ? COLOUR.ready : COLOUR.opened;
    if (state === RewardState.NOTATTAIN) {
      this.labCond.textFlow = htmlParser(i18n(Text.progress, WxShareGiftViewModel.getInst().getModel().sumShareNum, openBoxCond));
    } else this.labCond.text = i18n(isReady ? Text.ready : Text.opened);
  }
}

export interface WxShareGiftView extends Skins.WxShareGiftViewSkin {}

/** Tell friends of the game, and open boxes for it. */
@UIDef(['skins.WxShareGiftViewSkin', 'skins.WxShareGiftBoxItemSkin'], 'UI_Popup_Top')
export class WxShareGiftView extends PopupView {
  readonly #model = WxShareGiftViewModel.getInst();
  #list!: ListBind<WxShareGiftBoxItem>;

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = this.#model.activityId;
    this.btnShare.showLabel(i18n(Text.share));
    this.btnShare.onclick = () => this.#onShare();
    this.btnShare.addComponent(Reddot).listener = () => this.#model.shareBtnRed;
    this.grpUltima.addComponent(Click).trigger = () => this.#model.ultimaBoxDatas && tapBox(this.#model.ultimaBoxDatas, Text.last);
    this.#list = this.grpBox.addComponent(ListBind).initialize({ render: WxShareGiftBoxItem, layout: new HorizontalLayout({ gap: 6 }) });
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(MainEvent.SHARE_CALLBACK, this.#onShared, this);
  }

  override close(): void {
    EventMgr.inst.remove(MainEvent.SHARE_CALLBACK, this.#onShared, this);
    super.close();
  }

  @observer protected updateView(): void {
    const { shareBoxDatas, ultimaBoxDatas: last } = this.#model;
    const { todayHadShare, hadOpenBoxIdxArr } = this.#model.getModel();
    this.#list.setListData(shareBoxDatas);
    UIUtils.setBtnTouchEnable(this.btnShare, !todayHadShare && !this.#model.isClose);
    if (!last) return;
    const { state, award, openBoxCond } = last;
    this.rewards.showAwards(award);
    drawBox(this.boxUltima, last);
    const isReady = state === RewardState.NOTGET;
    this.labUltima.textColor = isReady ? COLOUR.ready : COLOUR.opened;
    if (state === RewardState.NOTATTAIN) this.labUltima.textFlow = htmlParser(i18n(Text.boxes, hadOpenBoxIdxArr.length, openBoxCond));
    else this.labUltima.text = i18n(isReady ? Text.ready : Text.opened);
  }

  @observer protected updateRemaT(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  #onShare(): unknown {
    byTheWay(() => services.sharing.weChatInviteFri());
    if (platform.checkFuncON(FunctionID.SHIELD_SHARE)) return EventMgr.inst.event(MainEvent.SHARE, {});
    return this.#model.reqShare();
  }

  /** Also when another page has sent it: one a day counts. */
  #onShared() {
    if (this.#model.getModel().todayHadShare) return;
    // phones close the line meanwhile
    void this.btnShare.getComponent(Click)!.goOnWith(socket.heard().then(() => this.#model.reqShare()));
  }
}
