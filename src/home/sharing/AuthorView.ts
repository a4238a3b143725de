import { EventMgr } from '../../boot/EventMgr.ts';
import { WxPlatform } from '../../boot/hosts/WxPlatform.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n } from '../../core/i18n.ts';
import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ClaimingView } from './ClaimingView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const ABOUT = 2340;
const HOST_BUTTON = { imgW: 145, imgH: 66, imgName: 'sq_btn_wxd.png' };
/** By then the button is where it will stay. */
const PLACED = 5;

export interface AuthorView extends Skins.AuthorViewSkin {}

/** A reward for who lets the game read their name and picture: the host asks for that with a button of its own. */
@UIDef('skins.AuthorViewSkin', 'UI_Popup_Top')
export class AuthorView extends ClaimingView {
  protected override get task() { return WeChatTaskType.AUTHOR; }
  protected override get row() { return WeChatConfig.getShouquanBaseVo(); }
  protected override claim(id: number) { return services.sharing.weChatAuthorGet(id); }

  protected override get isReached() {
    return !services.sharing.getOpen(this.task);
  }

  protected override init(): void {
    super.init();
    this.labAbout.text = i18n(ABOUT);
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(MainEvent.CREATEAUTHBUTTON_CALLBACK, this.#layOut, this);
    this.#layOut();
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(MainEvent.CREATEAUTHBUTTON_CALLBACK, this.#layOut, this);
    App.TimerMgr.remove(this.#askHost, this);
    if (!(platform instanceof WxPlatform)) return;
    for (const button of platform.authButtonArr) button.destroy();
    platform.authButtonArr = [];
  }

  #layOut() {
    this.drawClaimNow();
    this.btnClaim.visible = this.isReached;
    if (!this.isReached) App.TimerMgr.doFrame(PLACED, 1, this.#askHost, this);
  }

  #askHost() {
    const { x, y } = this.btnClaim.toStage(0, 0);
    EventMgr.inst.event(MainEvent.CREATEAUTHBUTTON, { measuredX: x, measuredY: y, ...HOST_BUTTON });
  }
}
