import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { debug } from '../../core/debug.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { wallTime } from '../../engine/loop.ts';
import { whenHere, noted } from '../../engine/state.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ChatConfig } from './ChatConfig.ts';
import { Channel, type ChatActor, type ChatMessage, MessageType } from './ChatMessage.ts';

interface ChatLoad {
  msgs?: ChatMessage[];
  /** Partners of private talks; `r` is 1 when something of them is unread. */
  pcs?: { act: ChatActor; r?: number }[];
}

/** New messages, and which of the old ones have to go. */
interface ChatPush {
  msgs?: ChatMessage[];
  /** All of this sender. */
  rmaid?: number;
  /** Messages by id, in the world (`c` is 2) or in the battle talk with `tid`. */
  c?: number;
  rmids?: number[];
  tid?: number;
  /** All that this sender wrote in the world, and in that battle talk. */
  waid?: number;
  caid?: number;
}

declare global {
  interface Protocol {
    3251: () => ChatPush;
    3252: (asked: { channelId: number; content: string; tid?: number; platform?: string }) => object;
    3253: () => ChatLoad;
    3254: (asked: { share: unknown; fill: unknown; qua: unknown; svo: unknown }) => object;
    3255: (asked: { cid: number; chat: unknown }) => object;
    3257: () => object;
    3259: (asked: { tid: number }) => object;
    3260: (asked: { tid: number }) => { msgs?: ChatMessage[] };
    3261: (asked: { tid: number }) => object;
    3262: (asked: { targets: string }) => { ol?: Record<number, unknown>; au?: Record<number, string> };
  }
}

const SHARED = 1856;
/** Messages that bring their sender among the partners, also when the talk with them is there already. */
const INTRODUCTIONS = [2502, 3501, 3502];
/** Their players have cards of their own: other servers', or with other looks. */
const OWN_CARDS: readonly number[] = [Channel.defense, Channel.worldBoss, Channel.riddle];
/** What the tab of all channels leaves out. */
const APART: readonly number[] = [
  Channel.defense, Channel.worldBoss, Channel.gunFight, Channel.gunFightTeam, Channel.riddle,
];

/** Every message that the client knows, and the partners of private talks. */
export class Chat {
  static readonly MINNUM = 4;
  static readonly MAXNUM = 8;

  /** In the order of their arrival. */
  @noted('msgObserver') accessor allMsgs: ChatMessage[] = [];
  /** Partners as they are shown. */
  @noted('pmObserver') accessor pas: ChatActor[] = [];
  @observable accessor targetId: number | undefined = undefined;
  /** When the present partner was chosen. */
  selTime = 0;
  /** Count the changes to all messages, and to private ones. */
  @observable accessor msgObserver = 0;
  @observable accessor pmObserver = 0;
  recordNewSystemMsg: Record<number, number> = {};
  recordNewPrivateMsg: Record<number, number> = {};
  recordLoadPrivate: Record<number, number> = {};
  /** Partners who are online. */
  ol: Record<number, unknown> = {};
  toUid: Record<number, string> = {};

  // --- the server ---

  async loadData(): Promise<void> {
    this.loadChatDatas(await socket.fetch(3253));
    this.registerPushMsg();
  }

  registerPushMsg(): void {
    for (const opcode of [3251, 3257] as const) socket.removeListener(opcode);
    socket.addListener(3251, ({ body }) => {
      this.onChatMsgPush(body);
      this.notify();
    });
    socket.addListener(3257, () => {});
  }

  send(content: string, channelId: number = Channel.all): Promise<object> {
    if (debug.chat_cmod) debug.chat_cmod_cmd(content);
    return socket.fetch(3252, { channelId, content });
  }

  privateSend(tid: number, content: string, platform?: string): Promise<object> {
    return socket.fetch(3252, { channelId: Channel.private, tid, content, ...(platform && { platform }) });
  }

  async share(share: unknown, fill: unknown, qua: unknown, svo: unknown): Promise<void> {
    await socket.fetch(3254, { share, fill, qua, svo });
    ToastUtils.showTipsDownToUp(i18n(SHARED));
  }

  async shareLoad(cid: number, chat: unknown): Promise<void> {
    await socket.request(3255, { cid, chat });
  }

  async privateDel(tid: number): Promise<void> {
    await socket.fetch(3259, { tid });
    this.updateByClosePrivateChat(tid);
    EventMgr.inst.event('CHAT_PRIVATE_DEL_RES');
  }

  async privateLoad(tid: number): Promise<void> {
    this.updateLoadRecentMsg(tid, await socket.fetch(3260, { tid }));
    this.notifyPM();
  }

  privateRead(tid: number): Promise<object> {
    return socket.fetch(3261, { tid });
  }

  async privateLoadStatus(): Promise<void> {
    const { ol = {}, au = {} } = await socket.fetch(3262, { targets: this.pas.map(({ aid }) => aid).join() });
    this.ol = ol;
    this.toUid = au;
    EventMgr.inst.event('CHAT_PRIVATE_STATUS');
  }

  // --- what is there ---

  /** The messages of a channel by time. With a tail only the last ones: more of them when it is true. */
  getChatDatas(channel: number, tail?: boolean): ChatMessage[] {
    const isPublic = channel === Channel.world || channel === Channel.legion;
    const taken = this.allMsgs.toReversed().flatMap((message) => {
      const places = isPublic && message.t === MessageType.notice ? worldPlaces(message) : 0;
      if (places) return Array.from({ length: places }, () => message);
      return message.c === channel || (channel === Channel.all && !APART.includes(message.c)) ? [message] : [];
    });
    const sorted = taken.sort((a, b) => a.st - b.st || a.id - b.id);
    return tail === undefined ? sorted : sorted.slice(tail ? -Chat.MAXNUM : -Chat.MINNUM);
  }

  getPrivateByAid(aid: number): ChatMessage[] {
    return this.allMsgs.filter(({ c, s, r }) => c === Channel.private && (s === aid || r === aid)).sort((a, b) => a.st - b.st);
  }

  /** The partners, and a free place to add one. */
  getPcs(): (ChatActor | undefined)[] {
    if (this.targetId) for (const card of this.pas) card.ol = this.ol[card.aid] ? 1 : 0;
    return [...this.pas, undefined];
  }

  getPcByAid(aid: number | undefined): ChatActor | undefined {
    return this.pas.find((card) => card.aid === aid);
  }

  getUid(): string | undefined {
    return this.toUid[this.targetId ?? 0];
  }

  hasLoadPM(aid: number): boolean {
    return this.recordLoadPrivate[aid] === 1;
  }

  privateNotRead(): boolean {
    return Object.values(this.recordNewPrivateMsg).some(Boolean);
  }

  getHasNewMsg(channel: number): number {
    if (channel !== Channel.all) return this.recordNewSystemMsg[channel] ?? 0;
    return Object.values(this.recordNewSystemMsg).find(Boolean) ?? 0;
  }

  setRecordNewByChannel(channel: number): void {
    if (channel === Channel.all) this.recordNewSystemMsg = {};
    else this.recordNewSystemMsg[channel] = 0;
  }

  getMyAid(): number {
    return user.userInfo.userId;
  }

  @action notify(): void {
    this.msgObserver++;
  }

  @action notifyPM(): void {
    this.pmObserver++;
  }

  // --- partners ---

  @action setTargetId(card: ChatActor): void {
    this.targetId = card.aid;
    this.selTime = wallTime();
    this.insertPc(card);
    this.notifyPM();
  }

  readMsgForTarget(aid: number): void {
    if (!this.recordNewPrivateMsg[aid]) return;
    delete this.recordNewPrivateMsg[aid];
    this.notifyPM();
  }

  /** Who is talked to stays first; a newcomer stands beside them. Whoever is one too many goes. */
  insertPc(card: ChatActor): void {
    if (this.targetId === undefined) {
      this.setTargetId(card);
      return;
    }
    const place = this.pas.findIndex(({ aid }) => aid === card.aid);
    if (card.aid !== this.targetId) {
      if (place >= 0) this.pas.splice(place, 1);
      this.pas.splice(this.#hasWritten() ? 1 : 0, 0, card);
    } else if (place < 0) this.pas.unshift(card);
    else if (place > 0 && this.#hasWritten()) this.pas.unshift(...this.pas.splice(place, 1));
    else this.pas[place] = card;
    if (this.pas.length <= ChatConfig.privateNum) return;
    // never who is talked to: the next line would go to somebody who isn't shown any more
    const last = this.pas.findLastIndex(({ aid }) => aid !== this.targetId);
    const [gone] = this.pas.splice(last, 1);
    // the line itself tells of a failure
    void this.privateDel(gone.aid);
  }

  @action updateByClosePrivateChat(aid: number): void {
    delete this.recordNewPrivateMsg[aid];
    const place = this.pas.findIndex((card) => card.aid === aid);
    if (place < 0) return;
    this.pas.splice(place, 1);
    if (aid === this.targetId) {
      delete this.recordLoadPrivate[aid];
      this.targetId = undefined;
    }
    if (this.pas.length) this.targetId = this.pas[0].aid;
  }

  // --- messages that come and go ---

  @action loadChatDatas({ msgs, pcs }: ChatLoad): void {
    if (msgs) {
      this.allMsgs = msgs;
      for (const message of msgs) if (isAnnouncement(message)) void whenHere(() => user.notice.pushChatMsg(message));
    }
    if (pcs) this.initPcs(pcs);
    this.notify();
  }

  /** Who is talked to stays so when the connection comes back: the player may be writing to them. */
  initPcs(partners: { act: ChatActor; r?: number }[]): void {
    const present = this.getPcByAid(this.targetId);
    this.pas = partners.map(({ act }) => ({ ...act }));
    this.recordLoadPrivate = Object.fromEntries(this.pas.map(({ aid }) => [aid, 0]));
    for (const { act: { aid }, r } of partners) if (r === 1) this.recordNewPrivateMsg[aid] = 1;
    const target = this.getPcByAid(present?.aid) ?? present ?? this.pas[0];
    if (target) this.setTargetId(target);
  }

  updateLoadRecentMsg(tid: number, { msgs = [] }: { msgs?: ChatMessage[] }): void {
    this.recordLoadPrivate[tid] = 1;
    for (const message of msgs) this.addChatData(message);
  }

  addChatData(message: ChatMessage): void {
    const { c, s = 0, sAct } = message;
    if (this.allMsgs.length >= ChatConfig.KEEPMAX) this.allMsgs.shift();
    // older lines show how their sender looks now
    if (s > 0 && sAct) for (const old of this.allMsgs) if (old.s === s && !OWN_CARDS.includes(old.c)) old.sAct = sAct;
    if (isAnnouncement(message)) {
      void whenHere(() => user.notice.pushChatMsg(message));
      if (c === Channel.world) this.recordNewSystemMsg[c] = 1;
    }
    if (c === Channel.private) {
      this.addPrivateChatMsg(message);
      return;
    }
    void whenHere(() => {
      if (c === Channel.worldBoss) services.spaceTime.addWorldBossBullet(message);
      if (c === Channel.defense) services.defense.pushChatData(message);
      if (c === Channel.riddle) services.riddle.addWorldBossBullet(message);
    });
    this.allMsgs.push(message);
    this.recordNewSystemMsg[c] = 1;
  }

  addPrivateChatMsg(message: ChatMessage): void {
    const { id, s, sAct, rAct, temp = 0 } = message;
    const isKnown = this.allMsgs.some((other) => other.c === Channel.private && other.id === id);
    if (!isKnown) this.allMsgs.push(message);
    this.notifyPM();
    const partner = this.#partnerOf(message);
    const known = this.getPcByAid(partner);
    // whoever was removed comes back with their next line
    if (!sAct || (known && this.hasLoadPM(partner) && !INTRODUCTIONS.includes(temp))) return;
    const card = s === this.getMyAid() ? known ?? rAct : sAct;
    if (card) this.insertPc(card);
  }

  @action onChatMsgPush({ msgs = [], rmaid, c, rmids, tid, waid, caid }: ChatPush): void {
    for (const message of msgs) {
      this.addChatData(message);
      if (message.c === Channel.private) this.recordNewPrivateMsg[this.#partnerOf(message)] = 1;
    }
    if (rmaid) {
      this.spliceAllMsg(({ s }) => s === rmaid);
      if (this.getPcByAid(rmaid)) {
        delete this.recordLoadPrivate[rmaid];
        delete this.recordNewPrivateMsg[rmaid];
      }
    }
    const isListed = ({ id }: ChatMessage) => rmids!.includes(id);
    if (c === Channel.world && rmids) this.spliceAllMsg((message) => message.c === Channel.world && isListed(message));
    else if (waid) this.spliceAllMsg((message) => message.c === Channel.world && message.s === waid);
    if (!tid) return;
    const isOfBattle = (message: ChatMessage) => message.c === Channel.gunFight;
    if (rmids) this.spliceAllMsg((message) => isOfBattle(message) && (message.s === tid || message.r === tid) && isListed(message));
    if (caid) this.spliceAllMsg((message) => isOfBattle(message) && message.s === caid);
  }

  @action spliceAllMsg(isGone: (message: ChatMessage) => boolean): void {
    const gone = this.allMsgs.filter(isGone);
    this.allMsgs = this.allMsgs.filter((message) => !gone.includes(message));
    this.notify();
    if (gone.some(({ c }) => c === Channel.private)) this.notifyPM();
  }

  #partnerOf({ s = 0, r = 0 }: ChatMessage) {
    return s === this.getMyAid() ? r : s;
  }

  /** Whether the player has written to the present partner since choosing them. */
  #hasWritten() {
    return this.allMsgs.some(({ c, s, r, st }) =>
      c === Channel.private && s === this.getMyAid() && r === this.targetId && st > this.selTime);
  }
}

const isAnnouncement = ({ t }: ChatMessage) => t === MessageType.notice || t === MessageType.words;

/** How often the world is among the channels of a notice. */
function worldPlaces({ temp = 0 }: ChatMessage): number {
  const { channel = '' } = TableReader.row('chat_notice', temp) ?? {};
  return channel.split(';').filter((id) => Number(id) === Channel.world).length;
}
