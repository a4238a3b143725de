import { Container } from '../engine/display/Container.ts';
import { ENTER_STAGE, LEAVE_STAGE } from '../engine/events.ts';
import { host } from '../engine/host.ts';
import { cancel, every, wallTime } from '../engine/loop.ts';
import { resources } from '../engine/resources/resources.ts';
import { AndroidDebugPlatform } from './hosts/AndroidDebugPlatform.ts';
import { AndroidPlatform } from './hosts/AndroidPlatform.ts';
import { BuriedPoint } from './BuriedPoint.ts';
import { DebugPlatform } from './hosts/DebugPlatform.ts';
import { EventMgr } from './EventMgr.ts';
import { GuildRecoordIndex } from './GuildRecoordIndex.ts';
import { H5Platform } from './hosts/H5Platform.ts';
import { page } from './HostPage.ts';
import { HttpClient, type Params } from './HttpClient.ts';
import { LoginTips } from './login/LoginTips.ts';
import { LoginUI } from './login/LoginUI.ts';
import { LoginUtil } from './LoginUtil.ts';
import { type AccountRecord, MainData } from './MainData.ts';
import { MainEvent } from './MainEvent.ts';
import { MergeVersionManager } from './MergeVersionManager.ts';
import { platform, PlatformAdapter, publishPlatform } from './PlatformAdapter.ts';
import { QqPlatform } from './hosts/QqPlatform.ts';
import { WxPlatform } from './hosts/WxPlatform.ts';
import { ZebPlatform } from './hosts/ZebPlatform.ts';

const DESIGN = { width: 720, height: 1280 };
const LOADS_AT_ONCE = 8;
const LOGIN_DATA_POLL_MS = 10;
const MAX_RELOGINS = 3;
const START_GROUP = 'start';
/** Login texts for what the server doesn't explain. */
const Text = { noAccount: 1, upkeep: 38 } as const;
/** Nobody could read the login screen without them, or find its button. */
const NEEDED = ['login_json', 'parts_json'];
/** The game shares this picture later. */
const KEPT_RESOURCE = 'shareImg_json';

const ADAPTERS: Record<string, new () => PlatformAdapter> = {
  [PlatformAdapter.h5]: H5Platform,
  [PlatformAdapter.wx]: WxPlatform,
  [PlatformAdapter.android]: AndroidPlatform,
  [PlatformAdapter.androidDebug]: AndroidDebugPlatform,
  [PlatformAdapter.zeb]: ZebPlatform,
  [PlatformAdapter.qqgame]: QqPlatform,
};

/**
 * The first object of the client. The host makes it and puts it on the stage, where it stays:
 * it prepares stage and resources, waits until the host has logged the player in, logs the account
 * in at the account server and opens the login screen. After a forced re-login the game calls `restart`.
 */
export class Main extends Container {
  constructor() {
    super();
    MainData.loginMain = this;
    const config = (MainData.gameCfg = page._gameCfg_ ?? {});
    config.version = String(Math.max(Number(page.version) || 0, Number(config.version) || 0));
    config.resURL ??= '';
    config.repRes ??= '';
    LoginUtil.report(GuildRecoordIndex.record3, BuriedPoint.point2);
    if (!host.isMobile) host.pinCanvas();
    if (page.platform) publishPlatform(page.platform as PlatformAdapter);
    else this.#chooseAdapter(config.platform);
    this.once(ENTER_STAGE, this.#prepare, this);
    this.once(LEAVE_STAGE, () => (MainData.loginMain = undefined));
    EventMgr.inst.on(MainEvent.LOGIN_TIPS, this.showLoginTips, this);
  }

  /** Waits for the host's login data and logs the account in again, on request with a new login at the host. */
  async restart(loginAnew = false): Promise<void> {
    try {
      if (loginAnew) page.sdkLogin?.();
      await this.#waitForLogin();
      this.accountReq();
    } catch (error) {
      this.#fail(error);
    }
  }

  accountReq(): void {
    platform.showLoading(LoginUtil.tr(7));
    const { gameId, channel, version, idfa, accURL = '', loginURI = '' } = MainData.gameCfg;
    const { uid, timestamp, acc, pwd, tokenid } = platform.sdkData ?? {};
    const open: Params = { uid, timestamp, gameId, channel, cid: channel, version, acc };
    const rest: Params = { idfa, ts: String(wallTime()) };
    LoginUtil.report(GuildRecoordIndex.record6, BuriedPoint.point9);
    console.log('login:', { ...open, ...rest });
    const params = { ...open, pwd, tokenid, ...rest };
    const client = HttpClient.encryptRequest(accURL + loginURI, params, this.accountRes, this);
    client.noReply = () => this.accountRes({});
  }

  accountRes(reply: { s?: number; r?: any }): void {
    const { s, r } = reply;
    LoginUtil.report(GuildRecoordIndex.record7, BuriedPoint.point10);
    if (s !== 0 || !r) {
      console.warn('server list get error!', reply);
      this.#showTips(String(r || LoginUtil.tr(Text.noAccount)), () => void this.restart(true));
      return;
    }
    const account: AccountRecord = Object.assign(r, {
      channel: MainData.gameCfg.channel, token: r.key,
      reconnect: false, reconnectNum: 0, reconnectMax: MAX_RELOGINS,
    });
    MainData.accountData = account;
    const { key: _key, token: _token, ...open } = account;
    console.log('server list get return', open);
    if (account.gsl?.length || account.newServer) this.createLoginUI();
    else {
      this.#showTips(`<font>${account.serverNullTip || LoginUtil.tr(Text.upkeep)}</font>`, () => {
        LoginUtil.removeLoginUI();
        MainData.loginTips?.removeSelf();
        this.accountReq();
      });
    }
  }

  createLoginUI(): void {
    if (!MainData.accountData) {
      console.warn('The account server data is empty. The login server page failed to be created!');
      return;
    }
    page.removeLoading?.();
    const stage = LoginUtil.getStage();
    const screen = (MainData.loginUI ??= new LoginUI(stage.stageWidth, stage.stageHeight));
    stage.addChild(screen);
    screen.open();
  }

  /** The game lost its connection for good: closing the tip leads back to the login. */
  showLoginTips({ data }: { data: string }): void {
    if (MainData.loginTips?.stage) return;
    this.#showTips(data, () => EventMgr.inst.event(MainEvent.RELOGIN));
  }

  destroyLoginRes(): void {
    for (const key of resources.groupKeys(START_GROUP)) {
      if (key === KEPT_RESOURCE) continue;
      console.log('delete login res', key);
      resources.destroy(key);
    }
  }

  #chooseAdapter(id = '') {
    console.log('platform:', id);
    if (id === PlatformAdapter.ios) throw new Error(`not exist platform:${id}`);
    const Adapter = Object.hasOwn(ADAPTERS, id) ? ADAPTERS[id] : DebugPlatform;
    publishPlatform(new Adapter());
    platform.init();
  }

  #prepare() {
    resources.versions = new MergeVersionManager(String(MainData.gameCfg.version));
    resources.maxLoads = LOADS_AT_ONCE;
    resources.crossOrigin = 'anonymous';
    LoginUtil.startFullscreenAdaptation(this.stage!, DESIGN.width, DESIGN.height);
    LoginUtil.refreshVersionInfo();
    void this.#start();
  }

  async #start() {
    try {
      LoginUtil.report(GuildRecoordIndex.record4, BuriedPoint.point7);
      await resources.loadConfig('start.res.json', `${MainData.gameCfg.resURL}resource/`);
      EventMgr.inst.event(MainEvent.ANDROID_BG);
      LoginUtil.report(GuildRecoordIndex.record5, BuriedPoint.point8);
      EventMgr.inst.event(MainEvent.ANDROID_LOGIN);
      await this.#waitForLogin();
      MainData.LoginCfg = resources.get('login_json').login_local;
      this.accountReq();
    } catch (error) {
      this.#fail(error);
    }
  }

  #fail(error: unknown) {
    console.error(error);
    page.offerRestart?.();
  }

  async #waitForLogin() {
    await Promise.all([waitForLoginData(), loadLogin()]);
  }

  #showTips(text: string, confirmed: () => void) {
    MainData.loginTips?.removeSelf();
    const stage = LoginUtil.getStage();
    stage.addChild(new LoginTips(stage.stageWidth, stage.stageHeight, text, confirmed));
  }
}

async function loadLogin() {
  await resources.loadGroup(START_GROUP);
  const lost = NEEDED.filter((key) => !resources.get(key));
  if (lost.length) throw new Error(`lost: ${lost}`);
  console.log('login resource load finished...');
}

/** The host takes as long as its player does. */
function waitForLoginData() {
  platform.showLoading('验证平台');
  return new Promise<void>((done) => {
    const timer = every(LOGIN_DATA_POLL_MS, () => {
      if (!page.loginData) return;
      cancel(timer);
      platform.sdkData = page.loginData;
      done();
    });
  });
}
