/*
 * Builds the login screen from the account and channel data in MainData, and turns the same group
 * into the loading screen once the player logs in. open() creates the parts, positions them
 * together and then either shows the notice or tries to log in. Both server bars lead to the list,
 * whose choice lands in accountData.lastServer, and doLogin() reads that record to decide between
 * tips and entering the game. Channel texts and switches arrive later by HTTP, so their handlers
 * must cope with a view that has changed meanwhile.
 */
import type { Bitmap } from '../../engine/display/Bitmap.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { wallTime } from '../../engine/loop.ts';
import { tween } from '../../engine/animation/tweens.ts';
import { AgreementRow } from './AgreementRow.ts';
import { BuriedPoint } from '../BuriedPoint.ts';
import { EventMgr } from '../EventMgr.ts';
import { GuildRecoordIndex } from '../GuildRecoordIndex.ts';
import { page } from '../HostPage.ts';
import { HttpClient, type Params } from '../HttpClient.ts';
import { LoadingBar } from './LoadingBar.ts';
import { LoginTips } from './LoginTips.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData, type ServerRecord } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import { NoticeView } from './NoticeView.ts';
import { platform } from '../PlatformAdapter.ts';
import { ProtocolKind, ProtocolView } from './ProtocolView.ts';
import { ServerBar } from './ServerBar.ts';
import { BACK_LABEL } from './ServerLabel.ts';
import { ServerView } from './ServerView.ts';
import { WxPlatform } from '../hosts/WxPlatform.ts';

/** The screen is built up from its bottom picture. Distances from one top edge to the next. */
interface Distances {
  loginButton: number;
  currentBar: number;
  /** Between the agreement row and the bottom picture. */
  agreementGap: number;
}
/**
 * Top edges follow from the bottom picture's. With that picture at 1217, OPENING puts the login
 * button at 1217 - 221 = 996 and the current bar at 996 - 87 = 909; RESIZED gives 1013 and 936.
 */
const OPENING: Distances = { loginButton: 221, currentBar: 87, agreementGap: 38 };
const RESIZED: Distances = { loginButton: 204, currentBar: 77, agreementGap: 5 };
const BARS_GAP = 2;
const LOADING_BAR_ABOVE = 303;
/**
 * A bottom picture higher than highFrom stands margin above the lower edge; a lower one has its
 * top at lowTop above that edge. Height 80 gives 80 + 18 = 98, height 67 gives 63.
 */
const BOTTOM = { highFrom: 67, margin: 18, lowTop: 63 };
const NOTICE_BUTTON = { top: 15, topOnTallScreens: 75 };
const AGE_BUTTON = { width: 77, height: 100, gap: 10 };
/** The page's scene is as wide as the screen, or as this share of its height; from its middle up to the highest head. */
const SCENE = { width: 720, widest: 0.84, head: 238 };
const COPIED = { width: 341, height: 40, textSize: 22 };
/** How far the bar gets while the host loads the game scripts. */
const SCRIPTS_LOADED = { width: 242, percent: 45 };
const CHANNEL_TEXTS = '/action/user/getChannelExpand';

/** The login screen, and the loading screen that it turns into. */
export class LoginUI extends Group {
  loadingBar: LoadingBar | undefined;
  #title!: Bitmap;
  #versionTips!: Bitmap;
  #loginGrp!: Bitmap;
  #noticeBtn!: Bitmap;
  #kefuBtn!: Bitmap;
  #ageBtn!: Bitmap;
  #agreement!: AgreementRow;
  #currentBar!: ServerBar;
  #newestBar!: ServerBar;
  #noticeView: NoticeView | undefined;
  #serverView: ServerView | undefined;
  #protocolView: ProtocolView | undefined;
  #distances = OPENING;

  constructor(width: number, height: number) {
    super();
    Object.assign(this, { name: 'LoginUI', width, height });
    // Reported once for each screen object; open() can run again without another report.
    LoginUtil.report(GuildRecoordIndex.record8, BuriedPoint.point11);
  }

  get checkBool(): boolean {
    // Needs the agreement row, so reading this before initProtocolGrp() has run throws.
    return this.#agreement.checkBool;
  }

  open(): void {
    // Order matters below: initBackAct() sets the flag that initCurSerGrp() reads, and #arrange()
    // touches nearly every part, so it comes after all of them. doLogin() at the end needs both
    // the agreement row and lastServer.
    this.#clear();
    this.#title = this.addChild(LoginUtil.createBitmapByName('dl_fonts_title_png'));
    Object.assign(this.#title, { name: 'title', horizontalCenter: 0 });
    this.initBackAct();
    this.initNoticeBtn();
    this.initBottom();
    this.initProtocolGrp();
    this.initLoginGrp();
    this.initAgeBtn();
    this.initCurSerGrp();
    this.initNewSerGrp();
    this.initKefuBtn();
    this.#arrange();
    this.closeVideoOrShare();
    if (MainData.accountData.rl?.length) this.autoPopupReq();
    // nobody is told off before they have touched anything
    else if (this.checkBool) this.doLogin();
  }

  /** The stage has another size. */
  resetUI(): void {
    this.width = LoginUtil.getWidth();
    this.height = LoginUtil.getHeight();
    // The distances stay changed for the life of this object, so a later open() is laid out with
    // RESIZED too.
    this.#distances = RESIZED;
    // Before open() there are no parts to place; the new size is then simply used when they are
    // made.
    if (this.#versionTips) this.#arrange();
  }

  /** Players who have left for long are led to the newest server. */
  initBackAct(): void {
    const { accountData: account } = MainData;
    const roles = account.rl ?? [];
    // Ids are compared as strings, so 7 and '7' match. A role on the newest server rules the
    // return out, whatever the other roles carry. Without a newest server the flag can still
    // become true, which is why initCurSerGrp() checks for the server as well.
    const isOnNewest = roles.some(({ sid }) => String(sid) === String(account.newServer?.id));
    account.isBackAct = !isOnNewest && roles.some(({ expand }) => expand?.includes('gns'));
  }

  initNoticeBtn(): void {
    this.#noticeBtn = this.#button('dl_btn_gg_png', 'noticeBtn', this.doOpenNotice);
  }

  initBottom(): void {
    const picture = LoginUtil.createBitmapByName('dl_fonts_dlwe_png');
    this.#versionTips = this.addChild(Object.assign(picture, { name: 'versionTips', horizontalCenter: 0 }));
  }

  initProtocolGrp(): void {
    this.#agreement = this.addChild(new AgreementRow(() => this.doOpenDeal(), () => this.doOpenPv()));
  }

  initLoginGrp(): void {
    this.#loginGrp = this.#button('dl_btn_dlan_png', 'loginGrp', this.doLogin);
    this.#loginGrp.horizontalCenter = 0;
  }

  /** Age tips show only where the channel has some. */
  initAgeBtn(): void {
    const button = (this.#ageBtn = this.#button('ageImg_png', 'ageBtn'));
    Object.assign(button, { width: AGE_BUTTON.width, height: AGE_BUTTON.height, visible: false });
    const { channel } = MainData.gameCfg;
    // The reply works on the button captured here. If open() has rebuilt the screen meanwhile, it
    // changes just the removed button. The tap handler is added with the text, so there is nothing
    // to open before that.
    this.#askChannel({ channel, keys: 'age_tips', ts: String(wallTime()) }, (reply) => {
      if (!reply.r?.age_tips) return;
      button.visible = true;
      button.on(TOUCH_TAP, () => this.doOpenAgeTips(reply));
    });
  }

  initCurSerGrp(): void {
    const { accountData: account } = MainData;
    const isBack = account.isBackAct && Boolean(account.newServer);
    // Returning players start on the newest server instead of their last one. BACK_LABEL changes
    // the picture alone: doLogin() still judges the record's own label.
    account.lastServer = isBack ? account.newServer! : LoginUtil.getLastServer();
    this.#currentBar = this.#serverBar(11);
    this.#currentBar.show(account.lastServer, isBack ? BACK_LABEL : undefined);
  }

  initNewSerGrp(): void {
    const { newServer } = MainData.accountData;
    this.#newestBar = this.#serverBar(39);
    this.#newestBar.show(newServer ?? undefined);
    // The bar is built and hidden even without a newest server, because #arrange() and doLogin()
    // use it unconditionally.
    this.#newestBar.visible = Boolean(newServer);
  }

  initKefuBtn(): void {
    this.#kefuBtn = this.addChild(Object.assign(LoginUtil.createBitmapByName(''), {
      name: 'kefuBtn', touchEnabled: true,
    }));
    this.#kefuBtn.on(TOUCH_TAP, this.doOpenKefu, this);
    platform.loginKefuBtn(this.#kefuBtn);
  }

  initLoadGp(): void {
    // Created at the first login and kept until #clear(). #arrange() skips the bar while it is
    // missing, so the layout has to run again once it exists.
    this.loadingBar ??= this.addChild(Object.assign(new LoadingBar(), { horizontalCenter: 0 }));
    this.loadingBar.visible = false;
    this.#arrange();
  }

  doOpenServerView(): void {
    // One view is kept between openings, hidden when closed; its list is refreshed each time it
    // opens.
    const view = (this.#serverView ??= this.addChild(
      new ServerView((server) => this.#pickServer(server), () => this.doCloseServerView()),
    ));
    view.updateServerList();
    view.visible = true;
  }

  doCloseServerView(): void {
    if (this.#serverView) this.#serverView.visible = false;
  }

  /**
   * Checks consent first, then the server, and changes the screen only when both pass. A label
   * containing '3' bars everyone but white-listed accounts. The tips fall back from the server's
   * text to the account's, then to text 38; empty strings are passed over too.
   */
  doLogin(): void {
    if (!this.checkBool) {
      this.#showTips(LoginUtil.tr(41));
      return;
    }
    LoginUtil.report(GuildRecoordIndex.record9, BuriedPoint.point12);
    const { accountData: account } = MainData;
    account.reconnect = false;
    const server = account.lastServer;
    if (!server || (server.label.includes('3') && !account.isWhite)) {
      this.#showTips(`<font>${server?.tips || account.serverNullTip || LoginUtil.tr(38)}</font>`);
      return;
    }
    this.initLoadGp();
    // The title, the bottom picture, the notice button and the age button are not in this list and
    // stay in view while loading.
    for (const part of [this.#currentBar, this.#newestBar, this.#loginGrp, this.#kefuBtn, this.#agreement]) {
      part.visible = false;
    }
    // The bar is made and shown before enterGame(), which reports full progress at once when the
    // scripts are already loaded.
    this.loadingBar!.visible = true;
    enterGame();
    if (platform instanceof WxPlatform) platform.subscribe();
  }

  doOpenKefu(): void {
    EventMgr.inst.event(MainEvent.CONVERSATION);
  }

  doOpenNotice(): void {
    // each time: the loading bar may have come meanwhile
    this.#noticeView = this.addChild(this.#noticeView ?? new NoticeView(() => this.doCloseNotice()));
    this.#noticeView.setNoticeContent(MainData.gameCfg.content);
    this.#noticeView.visible = true;
  }

  doCloseNotice(): void {
    if (this.#noticeView) this.#noticeView.visible = false;
  }

  autoPopupReq(): void {
    // Status 0 and '0' both keep the notice closed; any other value opens it, a missing one
    // included.
    if (String(MainData.gameCfg.status) !== '0') this.doOpenNotice();
  }

  doOpenDeal(): void {
    this.#openText(ProtocolKind.AGREEMENT, 'user_agreement');
  }

  doOpenPv(): void {
    this.#openText(ProtocolKind.PRIVACY, 'privacy_policy');
  }

  doOpenAgeTips(reply: { s?: number; r?: Record<string, string> }): void {
    // The kind has to be set first, since dealRes() drops a reply whose kind is not the open one.
    this.#protocol.doProtoText(ProtocolKind.AGE_TIPS);
    this.#protocol.dealRes(ProtocolKind.AGE_TIPS, reply);
  }

  /** The channel may switch rewarded videos and shares off. */
  closeVideoOrShare(): void {
    const { channel } = MainData.gameCfg;
    this.#askChannel({ keys: 'closeVideoOrShare', channel, ts: String(wallTime()) }, this.updateVideoOrShare);
  }

  updateVideoOrShare({ s, r }: { s?: number; r?: Record<string, string> }): void {
    // Called as a bare function, so it must not rely on this being the screen. A failed reply
    // leaves the stored switch alone; a successful one without the key stores an empty string.
    if (s === 0) MainData.accountData.closeVideoOrShare = r?.closeVideoOrShare ?? '';
  }

  /** Copies a text and says so. */
  onCopyClick({ text }: Label): void {
    platform.copyToClipboard(text);
    const { width, height, textSize: size } = COPIED;
    const box = this.addChild(Object.assign(new Group(), {
      width, height, touchEnabled: false, touchChildren: false,
    }));
    box.addChild(LoginUtil.createBitmapByName('start_img_tabs3_png'));
    box.addChild(Object.assign(new Label(LoginUtil.tr(36)), { size, horizontalCenter: 0, verticalCenter: 0 }));
    box.x = (this.width - width) / 2;
    box.y = (this.height - height) / 2;
    // On a screen 1280 high the box starts at (1280 - 40) / 2 = 620, rests briefly, then fades
    // while rising to 512. It removes itself at the end, so repeated copies leave nothing behind.
    tween(box).wait(200).to({ alpha: 0, y: this.height * 0.4 }, 800).call(box.removeSelf, box);
  }

  protected override leftStage() {
    super.leftStage();
    this.#clear();
    // Another login screen may already be registered here; its entry must survive this one's
    // leaving.
    if (MainData.loginUI === this) MainData.loginUI = undefined;
  }

  #clear() {
    this.removeChildren();
    // The references go together with the children. The server view and loading bar are added only
    // when created, so a kept reference would leave them off the rebuilt screen.
    this.loadingBar = this.#noticeView = this.#serverView = this.#protocolView = undefined;
  }

  get #protocol() {
    // Reading this has an effect: the view is created if needed and added again, which brings it
    // to the front.
    return (this.#protocolView = this.addChild(this.#protocolView ?? new ProtocolView()));
  }

  #openText(kind: number, keys: string) {
    this.#protocol.doProtoText(kind);
    const { channel } = MainData.gameCfg;
    // The view is looked up when the reply comes, not when it is asked for: #clear() may have
    // dropped it, and then the reply is ignored.
    this.#askChannel({ keys, channel, ts: String(wallTime()) }, (reply) => this.#protocolView?.dealRes(kind, reply));
  }

  #askChannel(params: Params, done: (reply: any) => void) {
    HttpClient.encryptRequest(`${MainData.gameCfg.accURL}${CHANNEL_TEXTS}`, params, done, this);
  }

  #pickServer(server: ServerRecord) {
    // This is the record that doLogin() will use. The bar now shows the server's own state, even
    // if it showed the way back before.
    MainData.accountData.lastServer = server;
    this.#currentBar.show(server);
    this.doCloseServerView();
  }

  #showTips(text: string) {
    MainData.loginTips?.removeSelf();
    // Tips go on the stage, not into this group, so #clear() does not remove them. The screen
    // itself must be on the stage when this runs.
    this.stage!.addChild(new LoginTips(this.width, this.height, text));
  }

  #button(key: string, name: string, tapped?: () => void) {
    const button = this.addChild(Object.assign(LoginUtil.createBitmapByName(key), { name }));
    LoginUtil.setBtnEffect(button);
    if (tapped) button.on(TOUCH_TAP, tapped, this);
    return button;
  }

  #serverBar(kind: number) {
    const bar = this.addChild(new ServerBar(LoginUtil.tr(kind)));
    bar.on(TOUCH_TAP, this.doOpenServerView, this);
    return bar;
  }

  /** From the bottom up. */
  #arrange() {
    const { loginButton, currentBar, agreementGap } = this.#distances;
    // At 720 by 1280 the scale is min(720, 1075.2) / 720 = 1, so the title ends at 640 - 238 =
    // 402. At 720 by 800 it is 672 / 720, about 0.93, and the title ends near 178.
    const scale = Math.min(this.width, this.height * SCENE.widest) / SCENE.width;
    this.#title.y = this.height / 2 - SCENE.head * scale - this.#title.height;
    const { height } = this.#versionTips;
    const bottom = this.height - (height > BOTTOM.highFrom ? height + BOTTOM.margin : BOTTOM.lowTop);
    this.#versionTips.y = bottom;
    this.#agreement.y = bottom - agreementGap - this.#agreement.height;
    standAt(this.#loginGrp, bottom - loginButton);
    this.#currentBar.y = bottom - loginButton - currentBar;
    this.#newestBar.y = this.#currentBar.y - BARS_GAP - this.#newestBar.height;
    if (this.loadingBar) this.loadingBar.y = bottom - LOADING_BAR_ABOVE;

    const { top, topOnTallScreens } = NOTICE_BUTTON;
    const notice = this.#noticeBtn;
    const noticeTop = LoginUtil.isTallScreen() ? topOnTallScreens : top;
    standAt(notice, noticeTop);
    // Must follow standAt(), which makes notice.y the middle of the notice button rather than its
    // top.
    Object.assign(this.#kefuBtn, { x: notice.width / 2, y: notice.y });
    standAt(this.#ageBtn, noticeTop + notice.height + AGE_BUTTON.gap);
    this.#ageBtn.x = notice.x + (notice.width - this.#ageBtn.width) / 2;
  }
}

/** Placed by its middle, so that a pressed button shrinks in place. */
function standAt(button: Bitmap, top: number) {
  // The offset and y grow by the same amount, so the top edge stays put: height 100 at top 15
  // gives offset 50 and y 65. Call it again whenever the height changes.
  button.anchorOffsetY = button.height / 2;
  button.y = top + button.anchorOffsetY;
}

/** Hands over to the game. The host loads its scripts the first time. */
function enterGame() {
  const { width, percent } = SCRIPTS_LOADED;
  const enter = () => {
    EventMgr.inst.event(MainEvent.ENTER_GAME);
    console.log('进入游戏');
  };
  // Scripts loaded earlier are not asked for again: progress jumps to 1 of 1 and the game is
  // entered directly.
  if (MainData.loadMainEnd) {
    LoginUtil.setGameProcess(width, percent, 1, 1);
    enter();
    return;
  }
  page.gameStar?.(
    (loaded, total) => LoginUtil.setGameProcess(width, percent, loaded, total), undefined,
    () => {
      enter();
      // Set after enter(), so if that throws, the next login goes through the host's loading
      // again.
      MainData.loadMainEnd = true;
    }, undefined,
  );
}
