import { tellPaid } from './tellPaid.ts';
import type { LoginData, RoleReport } from '../../src/boot/Platform.ts';
import type { QvSdk, RoleReply, SdkOrder } from '../../src/boot/hosts/QvSdk.ts';
import { findWords } from '../account/words.ts';

type Done = (reply: any) => void;

/** The publisher's SDK, which says yes to everything. It answers later, as a real one does. */
export class PublisherSdk implements QvSdk {
  /** Every call, for those who want to see what the client told the host. */
  readonly calls: [operation: string, request?: unknown][] = [];
  /** What it answers; to be changed at will. */
  readonly replies = {
    pay: { ret: 'SUCCESS', msg: '' },
    role: { data: { msg: { sp: true, show_realname: true, realname: true } } } as RoleReply,
    enabled: 1,
    subscribe: { cpStatus: 1, subscribe: 1 },
    share: { msg: 'success', success: true, cpStatus: 1 },
    realname: { ret: 'SUCCESS' },
    template: 'accept',
    video: { ret: 'SUCCESS', isEnded: true },
    follow: { follow: 1 },
    login: { ret: 0 } as LoginData,
  };
  #shared: Done | undefined;

  /** `replies.pay.ret` says whether the player pays; then the game's server hears of it first. */
  pay(order: SdkOrder, done: Done) {
    const reply = this.replies.pay;
    this.calls.push(['pay', order]);
    void tellPaid(order.game_no, reply.ret === 'SUCCESS').finally(() => done(reply));
  }

  createRole(report: RoleReport, done?: Done) {
    this.#answer('createRole', report, done, this.replies.role);
  }

  enterGame(report: RoleReport, done?: Done) {
    this.#answer('enterGame', report, done, this.replies.role);
  }

  roleUpLevel(report: RoleReport, done?: Done) {
    this.#answer('roleUpLevel', report, done, this.replies.role);
  }

  subscribe(request: { apiType: string } | Done, done?: Done) {
    if (typeof request === 'function') this.#answer('subscribe', undefined, request, this.replies.subscribe);
    else {
      const reply = request.apiType === 'enabled' ? this.replies.enabled : this.replies.subscribe;
      this.#answer('subscribe', request, done, reply);
    }
  }

  share() {
    this.#answer('share');
  }

  setShareCallback(done: Done) {
    this.#shared = done;
  }

  shareSdk(request: object, done: Done) {
    this.#answer('shareSdk', request, done, this.replies.share);
    this.#answer('shared', undefined, this.#shared, this.replies.share);
  }

  /** The page tells the client when the player has shared. */
  goShare() {
    const adapter = () => (globalThis as { platform?: { shareCallback?(): void } }).platform;
    this.#answer('goShare', undefined, () => adapter()?.shareCallback?.());
  }

  shareToFriend(done: Done) {
    this.#answer('shareToFriend', undefined, done, this.replies.share);
  }

  realname(request: object, done: Done) {
    this.#answer('realname', request, done, this.replies.realname);
  }

  getRealnameInfo(done: Done) {
    this.#answer('getRealnameInfo', undefined, done, this.replies.role);
  }

  goRealname(done: Done) {
    this.#answer('goRealname', undefined, done, this.replies.realname);
  }

  requestSubscribeMessage(templates: string[], done: Done) {
    const reply = Object.fromEntries(templates.map((id) => [id, this.replies.template]));
    this.#answer('requestSubscribeMessage', templates, done, reply);
  }

  createVideo(request: object, done: Done) {
    this.#answer('createVideo', request, done, this.replies.video);
  }

  getFollowingStatus(done: Done) {
    this.#answer('getFollowingStatus', undefined, done, this.replies.follow);
  }

  login(done: Done) {
    this.#answer('login', undefined, done, this.replies.login);
  }

  unionId(result: unknown) {
    this.#answer('unionId', result);
  }

  checkWord(request: { cnt: string | number }, done: Done) {
    this.#answer('checkWord', request, done, findWords(String(request.cnt)));
  }

  chatMonitor(report: object) {
    this.#answer('chatMonitor', report);
  }

  logout() {
    this.#answer('logout');
  }

  dataPlacement(point: { action: number }) {
    this.#answer('dataPlacement', point);
  }

  #answer(operation: string, request?: unknown, done?: Done, reply?: unknown) {
    this.calls.push([operation, request]);
    if (done) queueMicrotask(() => done(reply));
  }
}
