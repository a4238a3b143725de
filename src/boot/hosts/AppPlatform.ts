/*
 * Connects the client with the app's native side: bus events and method calls go out through
 * `host.call`, and the login comes back as the message 'loginSdkSuccess'. `init` sets up these
 * connections and must run before a login is asked for. The reply's data ends up in
 * `page.loginData`.
 */
import { host } from '../../engine/host.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { page } from '../HostPage.ts';
import { MainEvent } from '../MainEvent.ts';
import type { LoginData, PayOrder, RoleReport } from '../Platform.ts';
import { PlatformAdapter } from '../PlatformAdapter.ts';
import { StartBackground } from './StartBackground.ts';
import { untilAnswered } from './untilAnswered.ts';

/**
 * The native side gets role reports of these kinds; `updateRole` drops others.
 */
const REPORTED: readonly string[] = [MainEvent.CREATE_ROLE, MainEvent.ENTER_GAME, MainEvent.LEVELUP];
const ACCOUNT_PREFIX = 'qv_';

/** What both builds of the phone app have in common: its native side logs in, takes payments and reports. */
export abstract class AppPlatform extends PlatformAdapter {
  #background: StartBackground | undefined;

  override init(): boolean {
    super.init();
    this.disableFunc(FunctionID.KEFU_BTN);
    this.disableFunc(FunctionID.CHECK_BP);
    host.listen('loginSdkSuccess', (text) => this.#loggedIn(text));
    EventMgr.inst.on(MainEvent.ANDROID_LOGIN, this.androidLogin, this);
    EventMgr.inst.on(MainEvent.ANDROID_BG, this.androidBG, this);
    return true;
  }

  androidLogin(): void {
    host.call('loginSDK', '');
  }

  androidBG(): void {
    // A repeated event must not build a second background.
    if (this.#background) return;
    this.#background = new StartBackground();
    void this.#background.show();
  }

  /** The app knows accounts without the publisher's prefix. */
  override pay(order: PayOrder): Promise<void> {
    // 'qv_123' splits into '' and '123', and the second part replaces the order's own `uid` in
    // what is sent.
    const uid = String(order.uid).split(ACCOUNT_PREFIX)[1];
    return untilAnswered(() => host.call('pay', JSON.stringify({ ...order, uid })));
  }

  override updateRole(report: RoleReport): void {
    if (!REPORTED.includes(report.updateType)) return;
    console.log(`uploadRole...${report.updateType}`);
    host.call('uploadRole', JSON.stringify(report));
  }

  conversation(): void {
    host.call('showCustomerService', '');
  }

  #loggedIn(text: string) {
    let data: LoginData;
    try {
      data = JSON.parse(text);
    } catch {
      // never with the text: it holds the player's secrets
      console.warn('The app sent login data that is no JSON');
      // `page.loginData` stays as it was, and the app is not told to hide its loading page.
      return;
    }
    // Stored first, so the data is in place by the time the app takes its loading page away.
    page.loginData = data;
    host.call('hideLoadPage', '');
  }
}
