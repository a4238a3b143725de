import { page } from '../HostPage.ts';
import type { ChatMonitorRecord, PayOrder, RoleReport } from '../Platform.ts';

type Done<Reply = any> = (reply: Reply) => void;

/** The reply to a role report. `sp` allows payment. */
export interface RoleReply {
  data?: { msg?: { sp?: boolean; show_realname?: boolean; realname?: boolean } };
}

/** The publisher's order. The last two fields are not sent by mini-games. */
export interface SdkOrder {
  game_no: string;
  order_money: number;
  order_name: string;
  role_name: string;
  role_level: number;
  role_id: string | number;
  server_name: string;
  server_id: string | number;
  ext: string;
  has_gold?: string | number;
  vip_level?: number;
}

/** The publisher's SDK, as the page offers it. Replies carry more than what is named. */
export interface QvSdk {
  pay(order: SdkOrder, done: Done<{ ret?: string; msg?: string }>): void;
  createRole(report: RoleReport, done?: Done<RoleReply>): void;
  enterGame(report: RoleReport, done?: Done<RoleReply>): void;
  roleUpLevel(report: RoleReport, done?: Done<RoleReply>): void;
  /** Pages pass a record first, mini-games only the callback. */
  subscribe(request: { apiType: string } | Done, done?: Done): void;
  share?(): void;
  setShareCallback(done: Done<{ msg?: string }>): void;
  shareSdk(request: { apiType: string; shareParam: string }, done: Done<{ cpStatus?: number }>): void;
  goShare(): void;
  shareToFriend(done: Done<{ success?: unknown }>): void;
  realname(request: { apiType: string }, done: Done<{ ret?: string }>): void;
  getRealnameInfo(done: Done<RoleReply>): void;
  goRealname(done: Done): void;
  requestSubscribeMessage(templates: string[], done: Done<Record<string, string>>): void;
  createVideo(request: { pos: string | undefined }, done: Done<{ ret?: string; isEnded?: boolean }>): void;
  getFollowingStatus(done: Done<{ follow?: number }>): void;
  login(done: Done): void;
  unionId?(result: unknown): void;
  checkWord(request: { cnt: string | number; is_check_word: number }, done: Done<object | undefined>): void;
  chatMonitor(report: object): void;
  logout(): void;
  dataPlacement?(point: { action: number }): void;
}

/** The publisher's names for the fields of an order; the price goes out in hundredths. */
export function sdkOrder(order: PayOrder): Required<SdkOrder> {
  return {
    game_no: order.orderId,
    order_money: Math.round(order.money * 100),
    order_name: order.orderName,
    role_name: order.roleName,
    role_level: order.roleLevel,
    role_id: order.roleId,
    server_name: order.serverName,
    server_id: order.serid,
    ext: order.orderId,
    has_gold: order.gold,
    vip_level: order.vipLv,
  };
}

/** What the publisher wants to know about a sent chat message. */
export function chatReport(record: ChatMonitorRecord) {
  const { type, server_id, server_name, role_name, role_id, to_role_name, msg } = record;
  return { type, server_id, server_name, role_name, role_id, to_role_name, msg };
}

/** Asks for a verified identity, and runs the callback once there is one. */
export function askRealname(callback: () => void, target?: unknown) {
  const sdk = page.QvSdk;
  sdk?.realname({ apiType: 'askShow' }, ({ ret }) => {
    if (ret === 'SUCCESS') callback.call(target);
    else sdk.realname({ apiType: 'setCallback' }, (later) => later.ret === 'SUCCESS' && callback.call(target));
  });
}
