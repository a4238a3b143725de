import type { Bitmap } from '../engine/display/Bitmap.ts';
import { host } from '../engine/host.ts';
import { onReset } from '../engine/reset.ts';
import { storage } from '../engine/storage.ts';
import { FunctionID } from './FunctionID.ts';
import { page } from './HostPage.ts';
import type { LoginData, PayOrder, Platform, RoleReport } from './Platform.ts';

/** Off until an adapter finds that its host has them. */
const OFF_AT_FIRST = [
  FunctionID.FIGHT_TEST, FunctionID.AUTHORIZATION, FunctionID.FOLLOW, FunctionID.SHARE, FunctionID.GOREALNAME,
  FunctionID.ADDMINI, FunctionID.SUBSCRIBE_MESSAGE, FunctionID.INVITATION, FunctionID.ADDTABLE,
  FunctionID.SHIELDLIBRARY, FunctionID.CHECK_BP, FunctionID.SDK_VIDEO, FunctionID.QQ, FunctionID.vandoria,
  FunctionID.SHIELD_SHARE, FunctionID.ROLE_KEFU_BTN, FunctionID.SVIP_CHNNEL, FunctionID.SVIP,
];
/** Room that views leave at the top of tall screens. */
const TOP_INSET = 60;

/**
 * The host as the client sees it: calls go through `platform`, requests of the game come as
 * `MainEvent` events, to which an adapter subscribes in its `init`. What this class does holds for
 * every adapter that does not say otherwise.
 */
export class PlatformAdapter implements Platform {
  static readonly h5 = 'h5';
  static readonly wx = 'wxgame';
  static readonly android = 'android';
  static readonly androidDebug = 'androidDebug';
  static readonly zeb = 'zeb';
  static readonly qqgame = 'qqgame';
  static readonly ios = 'ios';
  static readonly debug = 'debug';

  static readonly SYS_ANDROID = 1;
  static readonly SYS_IOS = 2;

  /** Features that are off. */
  disableArray: number[] = [];
  sdkData: LoginData | undefined;

  init(): boolean {
    for (const id of OFF_AT_FIRST) this.disableFunc(id);
    return true;
  }

  showLoading(text: string): void {
    page.setloadtxt?.(text);
  }

  hideLoading(): void {
    page.removeLoading?.();
  }

  getOs(): number {
    return host.os.toLowerCase().includes('ios') ? PlatformAdapter.SYS_IOS : PlatformAdapter.SYS_ANDROID;
  }

  async pay(_order: PayOrder): Promise<void> {}

  updateRole(_report: RoleReport): unknown {
    return undefined;
  }

  copyToClipboard(text: string): void {
    host.copyText(text);
  }

  disableFunc(id: number): void {
    if (this.checkFuncON(id)) this.disableArray.push(id);
  }

  checkFuncON(id: number): boolean {
    return !this.disableArray.includes(id);
  }

  enableFunc(id: number): void {
    if (this.checkFuncON(id)) return;
    this.disableArray = this.disableArray.filter((off) => off !== id);
    console.log('enable funId:', id);
  }

  switchFunc(id: number, isOn: boolean): void {
    if (isOn) this.enableFunc(id);
    else this.disableFunc(id);
  }

  getInitQuery(): unknown {
    return undefined;
  }

  clearCache(): void {}

  reload(): void {
    host.reload();
  }

  saveLocalData(key: string, value: unknown): void {
    storage.set(key, value);
  }

  getLocalDataByKey(key: string): string | undefined {
    return storage.get(key);
  }

  removeLocalData(key: string): void {
    storage.remove(key);
  }

  platformPreload(): Promise<void> {
    return Promise.resolve();
  }

  /** Gives the login screen's customer-service button its picture. */
  loginKefuBtn(_picture: Bitmap): void {}

  getFixTop(): number {
    return TOP_INSET;
  }
}

/** The adapter of this host. Until the entry has chosen one, a host without features. */
export let platform = withoutHost();

/** Also puts it on the page, whose scripts call some of its operations. */
export function publishPlatform(adapter: PlatformAdapter) {
  platform = adapter;
  page.platform = adapter;
}

function withoutHost() {
  const adapter = new PlatformAdapter();
  adapter.init();
  return adapter;
}

onReset(() => {
  platform = withoutHost();
  delete page.platform;
});
