import type { Bitmap } from '../engine/display/Bitmap.ts';

/** The player's role, told to the host at its creation, at entering the game and at each new level. */
export interface RoleReport {
  role_id: string | number;
  role_name: string;
  role_level: number;
  server_id: string | number;
  server_name: string;
  has_gold: string | number;
  role_power: string | number;
  create_time: string | number;
  /** `CREATE_ROLE`, `ENTER_GAME` or `LEVELUP` of `MainEvent`. */
  updateType: string;
  vip_level: number;
}

/** The game server's order for one product, passed on to the host as it came. */
export interface PayOrder {
  orderId: string;
  money: number;
  orderName: string;
  roleName: string;
  roleLevel: number;
  roleId: string | number;
  serverName: string;
  serid: string | number;
  gold: string | number;
  vipLv: number;
  uid?: string | number;
  [more: string]: unknown;
}

/** Data of `SHIELDLIBRARY`: a text that others will read. */
export interface WordFilterRequest {
  content: string | number;
  callback(filtered: string): void;
  callbackTarget?: unknown;
}

/** Data of `CREATEVIDEO`; the callback grants the reward. */
export interface VideoRequest {
  callback(): void;
  callbackTarget?: unknown;
  /** 1 to 7. */
  type: number;
  /** The host calls it when the video is over, watched or not. */
  answered?(): void;
}

/** Data of `CREATEAUTHBUTTON`: where the host's own button has to lie, in stage units. */
export interface AuthButtonRequest {
  measuredX: number;
  measuredY: number;
  imgW: number;
  imgH: number;
  imgName: string;
  /** A refusal is reported too. */
  isTrigger?: boolean;
}

/** Data of `CHATMONITOR`: one sent message. */
export interface ChatMonitorRecord {
  type: number;
  server_id: string | number;
  server_name: string;
  role_name: string;
  role_id: string | number;
  to_role_name: string;
  /** Private chat only. */
  to_role_uid?: string;
  msg: string;
}

/** What the host's SDK knows about a logged-in player; its other fields pass through untouched. */
export interface LoginData {
  uid?: string | number;
  timestamp?: string | number;
  acc?: string;
  pwd?: string;
  tokenid?: string;
  openid?: string;
  [more: string]: unknown;
}

/** The host around the client. */
export interface Platform {
  init(): boolean;
  showLoading(text: string): void;
  hideLoading(): void;
  getOs(): number;
  /** Done when the host has answered, or won't. */
  pay(order: PayOrder): Promise<void>;
  updateRole(report: RoleReport): unknown;
  copyToClipboard(text: string): void;
  disableFunc(id: number): void;
  checkFuncON(id: number): boolean;
  enableFunc(id: number): void;
  getInitQuery(): unknown;
  clearCache(): void;
  /** Starts the whole client anew. */
  reload(): void;
  saveLocalData(key: string, value: unknown): void;
  getLocalDataByKey(key: string): string | undefined;
  removeLocalData(key: string): void;
  platformPreload(): Promise<void>;
  loginKefuBtn(picture: Bitmap): void;
  getFixTop(): number;
}
