/*
 * Implements platform requests for mini-games by combining two sources: the host interface that a
 * subclass supplies through app, and the publisher's SDK on the page. Subclasses decide which bus
 * events reach these methods. Replies arrive in callbacks, which update wxActivityData, flip
 * function switches or raise a bus event for the game. Consent buttons and the friends panel are
 * kept on the instance between calls, so creating, hiding and closing them work on the same
 * objects.
 */
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { wallTime } from '../../engine/loop.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID, SHOP_FUNCTIONS } from '../FunctionID.ts';
import { type OpenDataContext, page } from '../HostPage.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import type { MiniGameHost, UserInfoButton } from './MiniGameHost.ts';
import { allowPayment, isRefused } from './payment.ts';
import type { AuthButtonRequest, ChatMonitorRecord, PayOrder, RoleReport, VideoRequest } from '../Platform.ts';
import { PlatformAdapter } from '../PlatformAdapter.ts';
import { askRealname, chatReport, type RoleReply, sdkOrder } from './QvSdk.ts';
import { untilAnswered } from './untilAnswered.ts';

type Callback = (this: any, ...args: any[]) => void;
interface FriendPanel { itemHeadArr?: unknown; btnInviteArr?: unknown }
interface Verified { callback?: Callback; callbackTarget?: unknown }

const SHARE_TIME_KEY = 'share_time';

/** What QQ and WeChat have in common: the host's own interface, with the publisher's SDK beside it. */
export abstract class MiniGamePlatform extends PlatformAdapter {
  readonly wxActivityData: { isSubscribe?: boolean; isRealname?: boolean } = {};
  /**
   * Holds the consent buttons not yet destroyed. Hiding, showing and destroying go through the
   * whole list, so a button created elsewhere would be missed.
   */
  authButtonArr: UserInfoButton[] = [];
  itemHeadArr: unknown;
  btnInviteArr: unknown;
  openDataContext: OpenDataContext | undefined;
  bitmap: DisplayObject | undefined;

  /** The host's interface. */
  protected abstract get app(): MiniGameHost | undefined;

  protected readonly reportLine: string = '角色上报，返回支付情况';

  /** The advertisement's position for a kind of rewarded video. */
  protected abstract videoPosition(type: number): string | undefined;

  override init(): boolean {
    super.init();
    page.QvSdk?.share?.();
    return true;
  }

  override copyToClipboard(text: string): void {
    this.app?.setClipboardData({ data: text });
  }

  override pay(order: PayOrder): Promise<void> {
    const { has_gold: _gold, vip_level: _vip, ...fields } = sdkOrder(order);
    return untilAnswered((answered) => page.QvSdk?.pay(fields, ({ ret, msg = '' }) => {
      // The wait ends with whatever reply comes; just the three results below open a dialog, and
      // another value is only logged.
      answered();
      console.log('pay', ret);
      if (ret === 'SUCCESS') this.#tell(LoginUtil.tr(27), LoginUtil.tr(27));
      if (ret === 'YD_TIPS') this.#tell(LoginUtil.tr(28), msg);
      if (ret === 'NOT_ALLOW') this.#tell(LoginUtil.tr(29), LoginUtil.tr(30));
    }));
  }

  /** Done when the SDK has answered whether this player may pay. */
  override updateRole(report: RoleReport): Promise<void> {
    const sdk = page.QvSdk;
    return new Promise((done) => {
      const entered = (reply: RoleReply) => {
        console.log(this.reportLine, reply);
        // On creation or entering, a refusal closes payment, but a good reply leaves the switches
        // untouched. The level-up handler below sets them either way, so it can open payment
        // again.
        if (isRefused(reply, report)) allowPayment(this, false);
        this.#checkRealname(reply);
        // The hook runs before the promise resolves, so work that a subclass starts there is
        // already under way when the caller continues.
        this.afterEntering();
        done();
      };
      const levelledUp = (reply: RoleReply) => {
        allowPayment(this, !isRefused(reply, report));
        this.#checkRealname(reply);
        done();
      };
      if (report.updateType === MainEvent.CREATE_ROLE) sdk?.createRole(report, entered);
      if (report.updateType === MainEvent.ENTER_GAME) sdk?.enterGame(report, entered);
      if (report.updateType === MainEvent.LEVELUP) sdk?.roleUpLevel(report, levelledUp);
    });
  }

  disableShop(isOff: boolean): void {
    // The argument says off while switchFunc takes on, hence the negation: disableShop(true)
    // passes false for each shop function.
    for (const id of SHOP_FUNCTIONS) this.switchFunc(id, !isOff);
  }

  share(): void {
    // The time is stored before the share view opens, so it marks the start of sharing and not its
    // success.
    this.app?.setStorageSync(SHARE_TIME_KEY, wallTime());
    page.QvSdk?.goShare();
  }

  /** The host page calls it. */
  shareCallback(): void {
    EventMgr.inst.event(MainEvent.SHARE_CALLBACK);
  }

  realname(callback: () => void, target?: unknown): void {
    askRealname(callback, target);
  }

  /** The host's button for the player's consent is needed only until there is one. */
  authorization(): void {
    this.app?.getSetting({
      success: ({ authSetting }: { authSetting?: Record<string, boolean> }) => {
        // Missing settings or a missing scope count as not granted, which leaves the consent
        // button switched on.
        const isGranted = Boolean(authSetting?.['scope.userInfo']);
        console.log(isGranted ? '玩家已经授权，关闭授权按钮' : '玩家未授权，开启授权按钮');
        this.switchFunc(FunctionID.AUTHORIZATION, !isGranted);
      },
    });
  }

  converGameWidthToWx(width: number): number {
    // Scales game units to the host's window: with a game width of 720 and a window width of 360,
    // 180 becomes 90. Without system information the window counts as 0, and so does the result.
    return (width * (this.app?.getSystemInfoSync?.().windowWidth ?? 0)) / LoginUtil.getWidth();
  }

  converGameHeightToWx(height: number): number {
    return (height * (this.app?.getSystemInfoSync?.().windowHeight ?? 0)) / LoginUtil.getHeight();
  }

  createAuthButton({ data }: { data: AuthButtonRequest }): void {
    // The native button lies over the game's own picture, so position and size are converted from
    // game units on each axis separately.
    const button = this.app?.createUserInfoButton({
      type: 'image',
      image: `${MainData.gameCfg.resURL ?? ''}resource/special/${data.imgName}`,
      style: {
        left: this.converGameWidthToWx(data.measuredX),
        top: this.converGameHeightToWx(data.measuredY),
        width: this.converGameWidthToWx(data.imgW),
        height: this.converGameHeightToWx(data.imgH),
        lineHeight: 0, backgroundColor: '', color: '', textAlign: 'center', fontSize: 0, borderRadius: 0,
      },
      withCredentials: true,
    });
    // Without a host there is nothing to keep or to listen to.
    if (!button) return;
    this.authButtonArr.push(button);
    button.onTap((result) => this.#consented(result, data));
  }

  authButtonDestroy(): void {
    for (const button of this.authButtonArr) button.destroy();
    this.authButtonArr = [];
  }

  authButtonHide(): void {
    for (const button of this.authButtonArr) button.hide();
  }

  authButtonShow(): void {
    for (const button of this.authButtonArr) button.show();
  }

  conversation(): void {
    this.app?.openCustomerServiceConversation?.({});
  }

  subscribeMsg({ data }: { data: { moduleid: string[]; callback(accepted: number): void } }): void {
    page.QvSdk?.requestSubscribeMessage(data.moduleid, (reply) => {
      console.log('订阅回调', reply);
      // Only the first template decides. For ['a', 'b'], a reply that accepts b but not a reports
      // 0.
      data.callback(reply[data.moduleid[0]] === 'accept' ? 1 : 0);
    });
  }

  /** The player verifies the identity outside of the game: look whenever the game is back. */
  getRealname({ data }: { data?: Verified }): void {
    this.app?.onShow(() => this.getRealnameInfo(data));
  }

  getRealnameInfo(data?: Verified): void {
    page.QvSdk?.getRealnameInfo((reply) => {
      console.log('实名认证返回', reply);
      // Anything but an explicit true ends here without a callback and leaves the flag as it was,
      // so an earlier confirmation is not undone.
      if (reply?.data?.msg?.realname !== true) return;
      this.wxActivityData.isRealname = true;
      data?.callback?.call(data.callbackTarget);
    });
  }

  goRealname(): void {
    page.QvSdk?.goRealname((reply) => console.log('前往实名认证', reply));
  }

  /** With an event: asks at every return into the game. Without: once. */
  subscribe(event?: unknown): void {
    const ask = (answered?: () => void) => page.QvSdk?.subscribe((reply: { subscribe?: number }) => {
      console.log('公众号关注状态获取结果', reply);
      // The state is stored before answered runs, so listeners of SUBSCRIBE_CALLBACK read the new
      // value. The call without an event updates the flag silently.
      this.wxActivityData.isSubscribe = reply.subscribe === 1;
      answered?.();
    });
    if (event) this.app?.onShow(() => ask(() => EventMgr.inst.event(MainEvent.SUBSCRIBE_CALLBACK)));
    else ask();
  }

  /** Views stay below the host's own menu button. */
  override getFixTop(): number {
    const { app } = this;
    // Both host functions are optional; if either is absent, the inherited distance applies.
    if (!app?.getSystemInfoSync || !app.getMenuButtonBoundingClientRect) return super.getFixTop();
    // The larger distance wins: a menu button at 48 and an inherited 30 give 48, while an
    // inherited 60 stays 60.
    return Math.max(app.getMenuButtonBoundingClientRect().top, super.getFixTop());
  }

  chatMonitor({ data }: { data: ChatMonitorRecord }): void {
    page.QvSdk?.chatMonitor(chatReport(data));
  }

  shareToFriend({ data }: { data: FriendPanel }): void {
    const { itemHeadArr, btnInviteArr } = data;
    Object.assign(this, { itemHeadArr, btnInviteArr });
    this.app?.setMessageToFriendQuery?.({ shareMessageToFriendScene: 1 });
    // The context has to exist before the message is posted. In the other order the first message
    // would be dropped by the optional chaining.
    this.openWxDataContext();
    this.openDataContext?.postMessage({ from_type: 'friendsPost', itemHeadArr, btnInviteArr });
    page.QvSdk?.shareToFriend((reply) => {
      if (reply?.success) EventMgr.inst.event(MainEvent.SHARE_CALLBACK);
      else console.log('分享失败');
    });
  }

  /** Shows the host's panel of friends on top. */
  openWxDataContext(): void {
    if (!page.WxgameOpenDataContext) return;
    // Context and picture are created once and reused. Closing the panel just takes the picture
    // off the stage, so a later opening finds it without a parent and adds it again.
    this.openDataContext ??= new page.WxgameOpenDataContext();
    this.bitmap ??= this.openDataContext.createDisplayObject(LoginUtil.getWidth(), LoginUtil.getHeight());
    if (!this.bitmap.parent) LoginUtil.getStage().addChild(this.bitmap);
  }

  shareMessageToFriend({ data }: { data: { idx: number } }): void {
    this.openDataContext?.postMessage({ from_type: 'share', index: data.idx });
  }

  closeShareMessageToFriend(): void {
    // The context is told to close but kept, so the panel can be opened again without building a
    // new one.
    this.openDataContext?.postMessage({ from_type: 'close' });
    this.bitmap?.removeSelf();
  }

  changeShareToFriend(): void {
    this.openDataContext?.postMessage({ from_type: 'change' });
  }

  createVideo({ data }: { data: VideoRequest }): void {
    page.QvSdk?.createVideo({ pos: this.videoPosition(data.type) }, (reply) => {
      console.log('广告显示结果', reply);
      // The reward needs both a successful reply and a video watched to its end. The optional
      // answered runs afterwards in either case, so a caller can end its waiting even without a
      // reward.
      if (reply.ret === 'SUCCESS' && reply.isEnded === true) data.callback.call(data.callbackTarget);
      data.answered?.();
    });
  }

  /** Drops the files that the host keeps for the game, which then has to start anew. */
  override clearCache(): void {
    const { app } = this;
    if (!app) return;
    app.showLoading({ title: '缓存清理中...' });
    app.getFileSystemManager().rmdir({
      dirPath: `${app.env.USER_DATA_PATH}/resource`,
      recursive: true,
      // Both outcomes hide the loading sign, since nothing else here removes it. Only success goes
      // on to the dialog, where confirming leaves the mini-game.
      success: () => {
        console.log('删除本地缓存成功~');
        app.hideLoading();
        app.showModal({
          title: '提示',
          content: '缓存清理成功,请重新进入小程序!',
          showCancel: false,
          success: ({ confirm }: { confirm: boolean }) => confirm && app.exitMiniProgram(),
        });
      },
      fail: () => {
        console.log('删除本地缓存失败~');
        app.hideLoading();
      },
    });
  }

  /** Where the host can't start it anew, the player does. */
  override reload(): void {
    const { app } = this;
    // Restarting is optional in the host interface, so its presence is tested and leaving is the
    // fallback.
    if (app?.restartMiniProgram) app.restartMiniProgram({});
    else app?.exitMiniProgram();
  }

  /** Overridable: the role has been reported at its creation or at entering. */
  protected afterEntering(): void {}

  #tell(title: string, content: string) {
    this.app?.showModal({ title, content });
  }

  #checkRealname(reply: RoleReply | undefined) {
    // This can only switch the entrance off. A missing reply or field counts as not to be shown,
    // and a true value leaves the switch as it is.
    if (!reply?.data?.msg?.show_realname) this.disableFunc(FunctionID.GOREALNAME);
  }

  /**
   * There are three outcomes. Consent passes the result to the SDK and switches the entrance off;
   * a refusal with isTrigger skips that, but still removes the buttons and raises the event. A
   * refusal without isTrigger returns early, so the buttons stay for another tap.
   */
  #consented(result: { userInfo?: unknown }, { isTrigger }: AuthButtonRequest) {
    if (result.userInfo) {
      page.QvSdk?.unionId?.(result);
      this.disableFunc(FunctionID.AUTHORIZATION);
    } else if (isTrigger) console.log('用户取消授权并触发回调');
    else {
      console.log('用户取消授权');
      return;
    }
    this.authButtonDestroy();
    EventMgr.inst.event(MainEvent.CREATEAUTHBUTTON_CALLBACK);
  }
}
