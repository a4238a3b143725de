/*
 * Holds the names under which game, login side and host adapters reach each other, and types the
 * data that travels with some of them. Listeners such as the phone app's adapters take a name from
 * the table, so its string may differ from its key: `PAY_RESULT` is 'SDK_PAY_RESULT'. The global
 * `BusData` then ties a name to the shape of its data.
 */
import type { AuthButtonRequest, ChatMonitorRecord, VideoRequest, WordFilterRequest } from './Platform.ts';

/** Events between game, login side and host adapters; three of them are also kinds of role reports. */
export const MainEvent = {
  PAY_RESULT: 'SDK_PAY_RESULT',
  RELOGIN: 'RELOGIN',
  CREATE_ROLE: 'createRole',
  ENTER_GAME: 'enterGame',
  LEVELUP: 'levelUp',
  CONVERSATION: 'conversation',
  SHARE: 'share',
  SHARE_CALLBACK: 'share_callback',
  CLEARCACHE: 'clearCache',
  SUBSCRIBE: 'subscribe',
  SUBSCRIBE_CALLBACK: 'subscribe_callback',
  CREATEAUTHBUTTON: 'createAuthButton',
  CREATEAUTHBUTTON_CALLBACK: 'createAuthButton_callback',
  LOGIN_TIPS: 'LOGIN_TIPS',
  SUBPAGE_LOAD: 'subPageLoad',
  SUBSCRIBE_MSG: 'subscribeMsg',
  REALNAME: 'realname',
  BINDPHONE: 'bindphone',
  OTHER_PLACE_LOGDIN: 'other_place_logdin',
  GETREALNAME: 'getRealname',
  GOREALNAME: 'goRealname',
  CHATMONITOR: 'chatMonitor',
  AUTHSTATE: 'authState',
  SHARETOFRIEND: 'shareToFriend',
  SHAREMESSAGETOFRIEND: 'shareMessageToFriend',
  CLOSE_SHAREMESSAGETOFRIEND: 'closeShareMessageToFriend',
  CHANGE_SHARETOFRIEND: 'changeShareToFriend',
  RECHARGE: 'recharge',
  CREATEVIDEO: 'createVideo',
  ANDROID_LOGIN: 'androidLogin',
  ANDROID_BG: 'androidBG',
  SHIELDLIBRARY: 'shield_library',
  SAVEAPPTODESKTOP: 'saveAppToDesktop',
  OQE_SVIP: 'oqeSvip',
} as const;

/**
 * Keys in brackets need literal types, which the table has through `as const`; were its values
 * plain strings, this would not compile.
 */
declare global {
  interface BusData {
    /** "SUCCESS", or why not. */
    [MainEvent.PAY_RESULT]: string | undefined;
    [MainEvent.SHARE]: object;
    [MainEvent.CREATEAUTHBUTTON]: AuthButtonRequest;
    [MainEvent.LOGIN_TIPS]: string;
    [MainEvent.CHATMONITOR]: ChatMonitorRecord;
    [MainEvent.CREATEVIDEO]: VideoRequest;
    [MainEvent.SHIELDLIBRARY]: WordFilterRequest;
  }
}
