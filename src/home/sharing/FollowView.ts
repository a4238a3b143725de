import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ClaimingView } from './ClaimingView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const Text = { tip: 2347, confirm: 1 } as const;

export interface FollowView extends Skins.FollowViewSkin {}

/** A reward for who follows the game's account. */
@UIDef('skins.FollowViewSkin', 'UI_Popup_Top')
export class FollowView extends ClaimingView {
  protected override get task() { return WeChatTaskType.FOLLOW; }
  protected override get row() { return WeChatConfig.getGuanzhuBaseVo(); }
  protected override claim(id: number) { return services.sharing.weChatFollowGet(id); }

  protected override init(): void {
    super.init();
    this.labTip.text = i18n(Text.tip);
    this.labHow.addComponent(Click).trigger = () => openView('FollowTipsView');
  }

  override open(): void {
    super.open();
    this.grpTip.visible = platform.checkFuncON(FunctionID.ATTENTION_WORD);
    const { row } = this;
    Object.assign(this.imgCode, { source: row?.tdc });
    Object.assign(this.imgAbout, { source: row?.art });
    Object.assign(this.imgFrame, { source: row?.frame });
    this.labHow.textFlow = tr2(row ? i18n(row.test) : '', i18n(Text.confirm));
    EventMgr.inst.on(MainEvent.SUBSCRIBE_CALLBACK, this.drawClaimNow, this);
    EventMgr.inst.event(MainEvent.SUBSCRIBE);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(MainEvent.SUBSCRIBE_CALLBACK, this.drawClaimNow, this);
  }
}
