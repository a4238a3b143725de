/*
 * Connects bus events to the publisher's SDK on the page and, for some requests, to the frame
 * around it. Initialisation registers the handlers and then switches functions by game and
 * channel. Role reports also start the queries for the entrances, whose replies flip more switches
 * later. The follow queries share one result, wxActivityData.isSubscribe. The SDK is reached
 * through optional chaining, so without it those calls do nothing.
 */
import { adapterSettings, isGame } from './AdapterSettings.ts';
import { enclosingFrame } from './enclosingFrame.ts';
import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { page } from '../HostPage.ts';
import { MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';
import type { ChatMonitorRecord, PayOrder, RoleReport, WordFilterRequest } from '../Platform.ts';
import { PlatformAdapter } from '../PlatformAdapter.ts';
import { askRealname, chatReport, sdkOrder } from './QvSdk.ts';
import { digest, filterByService, mask } from './wordFilter.ts';
import { untilAnswered } from './untilAnswered.ts';

/** Their pages share, follow and show the super-VIP page by themselves. */
const CHANNELS_WITH_PAGES = ['21', '22'];

/** A plain web page with the publisher's SDK, perhaps in a frame of the publisher's site. */
export class H5Platform extends PlatformAdapter {
  readonly wxActivityData: { isSubscribe?: boolean } = {};
  /**
   * Creating a role and entering the game both lead to iconShow, so it can run more than once;
   * this flag keeps the frame listener from being added again.
   */
  #hearsFrame = false;

  override init(): boolean {
    super.init();
    const bus = EventMgr.inst;
    bus.on(MainEvent.RELOGIN, this.logout, this);
    bus.on(MainEvent.SHIELDLIBRARY, this.shieldLibrary, this);
    bus.on(MainEvent.SUBSCRIBE, this.subscribe, this);
    bus.on(MainEvent.OQE_SVIP, this.SVIP, this);
    bus.on(MainEvent.CHATMONITOR, this.chatMonitor, this);
    const { packageGame, wordCheckGame } = adapterSettings();
    // The first match wins: a game named in both settings takes the package branch, where the word
    // filter also depends on the code in the page's query.
    if (isGame(packageGame)) {
      if (hasPackageCode()) this.enableFunc(FunctionID.SHIELDLIBRARY);
      this.disableFunc(FunctionID.KEFU_BTN);
    } else if (isGame(wordCheckGame)) this.enableFunc(FunctionID.SHIELDLIBRARY);
    if (CHANNELS_WITH_PAGES.includes(String(MainData.gameCfg.channel))) this.#usePages();
    this.enableFunc(FunctionID.ROLE_KEFU_BTN);
    return true;
  }

  override pay(order: PayOrder): Promise<void> {
    // The wait is released before the result is published, and ret is passed on unchanged, so
    // listeners of PAY_RESULT have to tell success from failure themselves.
    return untilAnswered((answered) => page.QvSdk?.pay(sdkOrder(order), ({ ret }) => {
      answered();
      EventMgr.inst.event(MainEvent.PAY_RESULT, ret);
    }));
  }

  override updateRole(report: RoleReport): void {
    const sdk = page.QvSdk;
    switch (report.updateType) {
      case MainEvent.CREATE_ROLE:
        sdk?.createRole(report);
        this.iconShow();
        break;
      case MainEvent.ENTER_GAME:
        sdk?.enterGame(report);
        this.iconShow();
        break;
      case MainEvent.LEVELUP:
        sdk?.roleUpLevel(report);
        break;
      // An update type without an SDK call leaves here and so skips the log line below.
      default:
        return;
    }
    console.log(`uploadRole...${report.updateType}`);
  }

  /** Which entrances the host wants to see in the game. */
  iconShow(): void {
    page.QvSdk?.subscribe({ apiType: 'enabled' }, (reply) => this.switchFunc(FunctionID.FOLLOW, reply === 1));
    this.#askSubscribed();
    if (this.#hearsFrame) return;
    this.#hearsFrame = true;
    enclosingFrame.listen((message) => {
      // Status 1 shows the entrance and any other status hides it; messages of another type leave
      // the switch as it is.
      if (message?.type === 'svip') this.switchFunc(FunctionID.SVIP, message.status === 1);
    });
  }

  share(): void {
    const sdk = page.QvSdk;
    // This callback is set before sharing starts, because it alone raises SHARE_CALLBACK; the
    // cpStatus answered to shareSdk is merely logged.
    sdk?.setShareCallback(({ msg }) => {
      console.log('share', msg);
      if (msg === 'success') EventMgr.inst.event(MainEvent.SHARE_CALLBACK);
    });
    sdk?.shareSdk({ apiType: 'setShare', shareParam: '' }, ({ cpStatus }) => {
      if (cpStatus === 1) console.log('shareSdk', cpStatus);
    });
  }

  /** A player who does not follow the official account yet is asked to. */
  subscribe(): void {
    // Up to three requests follow each other: query the state, ask the player if it is not 1, then
    // query again if the asking returned 1. The last query has no follow-up, so the chain ends
    // there.
    this.#askSubscribed(() => {
      page.QvSdk?.subscribe({ apiType: 'askShow' }, ({ cpStatus }) => {
        if (cpStatus === 1) this.#askSubscribed();
      });
    });
  }

  realname(callback: () => void, target?: unknown): void {
    askRealname(callback, target);
  }

  logout(): void {
    page.QvSdk?.logout();
  }

  bindphone(): void {}

  shieldLibrary({ data }: { data: WordFilterRequest }): void {
    if (!isGame(adapterSettings().wordCheckGame)) {
      filterByService(data);
      return;
    }
    const { content, callback, callbackTarget } = data;
    page.QvSdk?.checkWord({ cnt: content, is_check_word: 1 }, (reply) => {
      console.log('屏蔽词回调', reply);
      // An absent reply becomes an empty object, so mask still gets an object, and numeric content
      // is turned into text first.
      callback.call(callbackTarget, this.filterFunc(reply ?? {}, String(content)));
    });
  }

  filterFunc(reply: object, text: string): string {
    return mask(text, reply);
  }

  hex_md5(record: Record<string, string>): string {
    return digest(record);
  }

  SVIP(): void {
    console.log('enter svip');
    enclosingFrame.post({ func: 'OQE_SVIP', status: 1 });
  }

  chatMonitor({ data }: { data: ChatMonitorRecord }): void {
    page.QvSdk?.chatMonitor(chatReport(data));
    if (!isGame(adapterSettings().frameReportGame)) return;
    const { type, server_id, role_name, to_role_name, to_role_uid = '', msg } = data;
    // The part after the first underscore is taken: 'a_123' gives '123', 'a_12_3' gives '12', and
    // an id without an underscore gives an empty text.
    const [uid, touid] = [MainData.accountData.uid, to_role_uid].map((id) => String(id).split('_')[1] ?? '');
    enclosingFrame.post({
      func: 'OQE_CHATMONITOR', param: { type, server_id, uid, role_name, touid, to_role_name, msg },
    });
  }

  #usePages() {
    this.enableFunc(FunctionID.SHIELDLIBRARY);
    this.enableFunc(FunctionID.SHIELD_SHARE);
    this.enableFunc(FunctionID.SVIP_CHNNEL);
    this.enableFunc(FunctionID.FOLLOW);
    this.disableFunc(FunctionID.ATTENTION_WORD);
    EventMgr.inst.on(MainEvent.SHARE, this.share, this);
  }

  #askSubscribed(orElse?: () => void) {
    page.QvSdk?.subscribe({ apiType: 'isSubscribe' }, ({ cpStatus }) => {
      this.wxActivityData.isSubscribe = cpStatus === 1;
      // The flag is written before the follow-up runs, and each reply overwrites the previous
      // state.
      if (cpStatus !== 1) orElse?.();
    });
  }
}

function hasPackageCode() {
  const { packageCode } = adapterSettings();
  // Repeated parameters are all considered, so ?package_code=a&package_code=b matches either code.
  // Without a location the list is empty and the answer is false.
  const codes = new URLSearchParams(globalThis.location?.search).getAll('package_code');
  return packageCode !== '' && codes.includes(packageCode);
}
