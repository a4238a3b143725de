/*
 * Serves several sub-channels through one SDK, with the configured channel choosing the
 * differences in background, clipboard, shop and top inset. Initialisation connects the bus to the
 * methods, and SDK replies adjust payment switches or raise events. On channels with their own
 * background, a tap on the stage can repeat a failed login; the outcome is exchanged with the rest
 * of the page through loginData and loginDataFail.
 */
import { TOUCH_TAP } from '../../engine/events.ts';
import { adapterSettings } from './AdapterSettings.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID, SHOP_FUNCTIONS } from '../FunctionID.ts';
import { page } from '../HostPage.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import type { PayOrder, RoleReport, VideoRequest } from '../Platform.ts';
import { allowPayment, canPay, isRefused } from './payment.ts';
import { PlatformAdapter } from '../PlatformAdapter.ts';
import { askRealname, type RoleReply, sdkOrder } from './QvSdk.ts';
import { StartBackground } from './StartBackground.ts';
import { untilAnswered } from './untilAnswered.ts';

/** Channels, by what is special about them. */
const TALL_TOP = ['9'];
const VIDEO_SITE = ['13', '16'];
const OWN_BACKGROUND = ['11', '14', '15', '17'];
const TALL_TOP_INSET = 135;
/** The login has to be started again by a tap. */
const NEEDS_TAP = -2;

/** A distribution channel on the publisher's SDK, with several sub-channels. */
export class ZebPlatform extends PlatformAdapter {
  #background: StartBackground | undefined;
  /**
   * Set while a login is running, and left set after a successful one, so further taps start
   * nothing.
   */
  #isLoggingIn = false;

  override init(): boolean {
    super.init();
    const bus = EventMgr.inst;
    const sdk = page.QvSdk;
    // The game's share requests are listened to only where the SDK offers sharing.
    if (typeof sdk?.share === 'function') {
      sdk.share();
      bus.on(MainEvent.SHARE, this.share, this);
    }
    bus.on(MainEvent.RELOGIN, this.logout, this);
    bus.on(MainEvent.ANDROID_BG, this.androidBG, this);
    this.enableFunc(FunctionID.SDK_VIDEO);
    bus.on(MainEvent.CREATEVIDEO, this.createVideo, this);
    this.disableFunc(FunctionID.KEFU_BTN);
    if (isChannel(VIDEO_SITE)) {
      // Only an explicit 0 switches the function on; a reply without follow changes nothing.
      sdk?.getFollowingStatus(({ follow }) => follow === 0 && this.enableFunc(FunctionID.vandoria));
    }
    return true;
  }

  override pay(order: PayOrder): Promise<void> {
    return untilAnswered((answered) => page.QvSdk?.pay(sdkOrder(order), ({ ret }) => {
      answered();
      console.log(ret === 'SUCCESS' ? '充值完成' : '关闭充值');
    }));
  }

  /** The replies tell whether this player may pay. */
  override updateRole(report: RoleReport): void {
    const sdk = page.QvSdk;
    const entered = (reply: RoleReply) => {
      console.log('角色上报，返回支付情况', reply);
      // Entering can only close payment, whereas the level-up reply below sets it to whatever
      // canPay finds.
      if (isRefused(reply, report)) allowPayment(this, false);
    };
    if (report.updateType === MainEvent.CREATE_ROLE) sdk?.createRole(report, entered);
    if (report.updateType === MainEvent.ENTER_GAME) sdk?.enterGame(report, entered);
    if (report.updateType === MainEvent.LEVELUP) {
      sdk?.roleUpLevel(report, (reply) => allowPayment(this, canPay(reply)));
    }
  }

  share(): void {
    console.log('enterShare');
    page.QvSdk?.goShare();
  }

  /** The host page calls it. */
  shareCallback(): void {
    console.log('shareCallback');
    EventMgr.inst.event(MainEvent.SHARE_CALLBACK);
  }

  realname(callback: () => void, target?: unknown): void {
    askRealname(callback, target);
  }

  bindphone(): void {}

  logout(): void {
    page.QvSdk?.logout();
  }

  androidBG(): void {
    LoginUtil.refreshVersionInfo();
    // The version line is refreshed on every event, but the background and the tap listener are
    // set up at most once, and just on the listed channels.
    if (this.#background || !isChannel(OWN_BACKGROUND)) return;
    this.#background = new StartBackground();
    // Loading is not awaited, so the tap listener works while the pictures are still on their way.
    void this.#background.show();
    LoginUtil.getStage().on(TOUCH_TAP, this.#loginAgain, this);
  }

  createVideo({ data }: { data: VideoRequest }): void {
    // The position depends on the channel and not on the kind of video; a channel without an entry
    // sends undefined.
    const pos = adapterSettings().channelVideos[String(MainData.gameCfg.channel)];
    page.QvSdk?.createVideo({ pos }, (reply) => {
      console.log('广告显示结果', reply);
      if (reply.ret === 'SUCCESS' && reply.isEnded === true) data.callback.call(data.callbackTarget);
      data.answered?.();
    });
  }

  disableShop(isOff: boolean): void {
    // On other channels the call has no effect, so their shop switches stay as they are.
    if (!isChannel(VIDEO_SITE)) return;
    for (const id of SHOP_FUNCTIONS) this.switchFunc(id, !isOff);
  }

  override getFixTop(): number {
    return isChannel(TALL_TOP) ? TALL_TOP_INSET : super.getFixTop();
  }

  override copyToClipboard(text: string): void {
    if (!isChannel(VIDEO_SITE)) {
      super.copyToClipboard(text);
      return;
    }
    page.wq?.setClipboardData({
      data: text,
      // The text is read back just to log it; nothing depends on this second call.
      success: () => page.wq?.getClipboardData({ success: (reply) => console.log(reply) }),
    });
  }

  #loginAgain() {
    // A tap counts only when the last failure asked for one and no login is running, so quick
    // repeated taps send a single request.
    if (page.loginDataFail?.ret !== NEEDS_TAP || this.#isLoggingIn) return;
    this.#isLoggingIn = true;
    page.QvSdk?.login((reply) => {
      console.log('sdk callback', reply.ret);
      if (reply.tokenid) {
        page.loginData = reply;
        // Returning here keeps #isLoggingIn set, which ends the retries after success.
        return;
      }
      // The new failure replaces the old one and decides about the next tap: ret -2 allows another
      // try, any other value stops them.
      page.loginDataFail = reply;
      this.#isLoggingIn = false;
    });
  }
}

function isChannel(channels: readonly string[]) {
  // The channel is turned into text because the lists hold texts; a numeric 13 would otherwise not
  // match '13'.
  return channels.includes(String(MainData.gameCfg.channel));
}
