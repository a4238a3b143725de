import { EventMgr } from '../../boot/EventMgr.ts';
import { sinceTap } from '../../engine/display/taps.ts';
import { afterVisible, cancel, now } from '../../engine/loop.ts';
import type { Message, OutgoingMessage } from './Message.ts';
import type { Answered, Asked, Opcode } from './Protocol.ts';
import { MsgCenter } from './MsgCenter.ts';
import { isOnErrand, keepPlace, steps } from '../place.ts';
import { singleton } from '../singleton.ts';
import { Socket } from './Socket.ts';

type Handler = (this: any, ...args: any[]) => unknown;
type PushHandler = (message: Message) => unknown;

declare global {
  interface BusData {
    /** What the server has refused: the player reads why. */
    SHOW_TIPS: { head?: Partial<Message['head']> };
    /** The server has done what a tap of the player asked for. */
    TAP_DONE: { opcode: number };
  }
}

/** After so long the player is told, and the server is asked whether it still answers. */
const LATE_MS = 5000;
/** Longest wait for a reply where nothing that was asked later is answered either. */
const LIMIT_MS = 15_000;
/** Time after a tap, or after a finger has dropped something, within which it is that which has asked. */
const TAPPED_MS = 500;
const SUCCESS = 200;
/** The role begins to play: all else is answered only after that. */
export const LOGIN = 102;
export const CODE_TIMEOUT = 100;

/** What a request fails with: the reply, and why it was refused. */
export interface Refusal extends Message {
  state: number;
}

/** What a request fails with that nobody answered. */
export const PARAM_TIMEOUT = Object.freeze({
  state: CODE_TIMEOUT,
  head: Object.freeze({ state: CODE_TIMEOUT }),
}) as unknown as Refusal;

/**
 * Whether it is the server that has refused, or not answered: the player has read so. What was to follow just doesn't, and
 * nobody has to catch it.
 */
export const wasTold = (error: unknown): boolean => error instanceof Object && 'state' in error;

/** A request whose reply is still to come. */
interface Waiting {
  isLate: boolean;
  /** The server answers in order, and has answered a later one. */
  isOvertaken: boolean;
  /** There will be no reply. */
  end(): void;
}

/** How every model talks to the game server. */
export class SocketClient {
  static readonly keep = true;
  readonly listenerMap = new Map<number, PushHandler>();
  broadCasts: number[] = [];
  /** Done when the client knows all that the server has done until now. The game says how it finds out. */
  caughtUp: () => Promise<void> = async () => {};
  #isByItself = false;
  /** Done when the server is known to hear: a line may be dead without anybody knowing. */
  heard: () => Promise<void> = async () => {};
  /** Remembers how things stand when a tap asks for something. The answer is called when no reply comes. */
  remember: (opcode: Opcode) => () => void = () => () => {};
  /** Something small that the server answers to whoever has logged in: its reply tells what became of all that was asked before. */
  probe: Opcode | undefined;
  /** Taps that have not had their effect yet. They hear of all that is asked meanwhile, but for what the game asks by itself. */
  readonly taps = new Set<(reply: Promise<unknown>) => void>();
  /** What players wait for: all that is on its way, but for what the game asks by itself. */
  readonly asked = new Set<Promise<unknown>>();
  /** The line was lost, and nobody has logged in since. */
  #isLoggedOut = false;
  /** When a request was last given up: what it was to tell is missing since. */
  lostAt = -Infinity;
  /** When a tap has asked for what has come last. */
  askedAt = -Infinity;
  /** When the player has last read that a reply is late. */
  #toldAt = -Infinity;
  /** The oldest first. */
  readonly #waiting = new Set<Waiting>();

  constructor() {
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.socketClose, this);
    globalThis.addEventListener?.('unhandledrejection', (event) => wasTold(event.reason) && event.preventDefault());
  }

  /** Whether the server answers what it is asked now. */
  get isReady(): boolean {
    return !this.#isLoggedOut && singleton(Socket).isConnecting();
  }

  /** The role plays on this line from now on. */
  loggedIn(probe: Opcode) {
    this.#isLoggedOut = false;
    this.probe = probe;
  }

  /**
   * Sends and waits for the next reply with the same opcode, however late it comes; after 5 s the player is told. Fails with
   * a `Refusal` when its state is not 200 (the player then reads why, unless the game asks by itself), and with
   * `PARAM_TIMEOUT` when there will be no reply: the server has answered what was asked later, or the line is lost. The
   * time while the game is hidden doesn't count.
   */
  request<Code extends Opcode>(opcode: Code, body?: Asked<Code>, check = true): Promise<Message<Answered<Code>>> {
    const isByItself = this.#isByItself;
    const isTold = !isByItself && !steps.isOneMore;
    const isTapped = !isByItself && (sinceTap() < TAPPED_MS || isOnErrand());
    const askedAt = now();
    const tellLost = isTapped ? this.remember(opcode) : undefined;
    const leadOn = keepPlace(!isByItself);
    const reply = new Promise<Message<Answered<Code>>>((done, fail) => {
      const isConnected = singleton(Socket).isConnecting();
      const isAnswered = opcode === LOGIN ? isConnected : this.isReady;
      // a line that is gone is noticed when it is used
      if (isAnswered || !isConnected) this.sendSocketMsg({ protoType: opcode, body });
      let timer: number | undefined;
      let isGivenUp = false;
      const giveUp = () => {
        if (isGivenUp) return;
        isGivenUp = true;
        this.lostAt = now();
        // after a lost line the next login fetches everything
        if (this.isReady) EventMgr.inst.event('REPLY_MISSED');
        fail(PARAM_TIMEOUT);
      };
      const answered = this.receiveServerMsgOnce(opcode, (message: Message<Answered<Code>>) => {
        cancel(timer);
        this.#overtake(waiting);
        this.#waiting.delete(waiting);
        const { state } = message.head;
        if (check && state !== SUCCESS) {
          const refusal: Refusal = Object.assign(message, { state });
          if (isTold) EventMgr.inst.event('SHOW_TIPS', refusal);
          console.warn(`proto:${opcode} state:${state}`);
          fail(refusal);
          return;
        }
        if (isTapped) this.askedAt = askedAt;
        leadOn(() => done(message));
        // nobody waits for it any more
        if (isGivenUp) tellLost?.();
        if (isTapped) EventMgr.inst.event('TAP_DONE', { opcode });
        if (this.isBroadCast(opcode)) EventMgr.inst.event(`SC_BROAD_${opcode}` as string);
      }, this);
      const waiting: Waiting = {
        isLate: false,
        isOvertaken: false,
        end: () => {
          cancel(timer);
          // left in place, it would swallow the reply to a later request
          singleton(MsgCenter).removeListener(opcode, answered, this);
          this.#waiting.delete(waiting);
          giveUp();
          tellLost?.();
        },
      };
      this.#waiting.add(waiting);
      if (!isAnswered) {
        waiting.end();
        return;
      }
      timer = afterVisible(LATE_MS, () => {
        waiting.isLate = true;
        if (waiting.isOvertaken) {
          waiting.end();
          return;
        }
        if (opcode !== this.probe && [...this.#waiting].at(-1) === waiting) this.#probe();
        timer = afterVisible(LIMIT_MS - LATE_MS, () => {
          if (isTapped) this.leaveIfSilent(askedAt);
          // it stays in the queue: its reply is not for a later request
          giveUp();
        });
      });
    });
    if (!isByItself) this.#awaitedByPlayer(reply);
    if (isTapped) this.#tellIfLate(reply);
    return reply;
  }

  /** What this asks for at once isn't the player's wish: they read of no refusal. */
  byItself<T>(ask: () => T): T {
    this.#isByItself = true;
    try {
      return ask();
    } finally {
      this.#isByItself = false;
    }
  }

  /** As `request`, for the body alone. */
  fetch<Code extends Opcode>(opcode: Code, body?: Asked<Code>, check = true): Promise<Answered<Code>> {
    return this.request(opcode, body, check).then((reply) => reply.body);
  }

  /** The one handler of a push; it stays over lost connections. */
  addListener<Code extends Opcode>(opcode: Code, handler: (message: Message<Answered<Code>>) => unknown): void {
    if (this.removeListener(opcode)) console.warn('socket addListener 重复', opcode);
    singleton(MsgCenter).addListener(opcode, handler, this);
    this.listenerMap.set(opcode, handler);
  }

  removeListener(opcode: number) {
    const handler = this.listenerMap.get(opcode);
    if (!handler) return false;
    singleton(MsgCenter).removeListener(opcode, handler, this);
    return this.listenerMap.delete(opcode);
  }

  receiveServerMsg(type: number, fn: Handler, owner: unknown) {
    singleton(MsgCenter).addListener(type, fn, owner);
  }

  removeServerMsg(type: number, fn: Handler, owner: unknown) {
    singleton(MsgCenter).removeListener(type, fn, owner);
  }

  /** For one message. Answers what was registered, on this object. */
  receiveServerMsgOnce(type: number, fn: Handler, owner: unknown): Handler {
    const once = (...args: unknown[]) => {
      singleton(MsgCenter).removeListener(type, once, this);
      fn.apply(owner, args);
    };
    singleton(MsgCenter).addListenerOnce(type, once, this);
    return once;
  }

  removeServerMsgByPrototype(opcode: number) {
    singleton(MsgCenter).removeListenerByType(opcode);
  }

  sendSocketMsg(message: OutgoingMessage) {
    singleton(Socket).send(message);
  }

  /** Has each successful reply of an opcode told as "SC_BROAD_" and the opcode. */
  pushBroad(opcode: number) {
    if (this.isBroadCast(opcode)) return false;
    this.broadCasts.push(opcode);
    return true;
  }

  removeBroad(opcode: number) {
    this.broadCasts = this.broadCasts.filter((watchedOpcode) => watchedOpcode !== opcode);
  }

  isBroadCast(opcode: number) {
    return this.broadCasts.includes(opcode);
  }

  /** A phone that has changed its network may keep a line for many minutes that leads nowhere. */
  leaveIfSilent(since: number) {
    const line = singleton(Socket);
    if (!this.isReady || line.heardAt >= since) return;
    line.close();
    EventMgr.inst.event('DO_SOCKET_CLOSE');
  }

  /** The button of the tap that goes on waits for it, too, and says so. */
  waitsFor(reply: Promise<unknown>) {
    for (const waitFor of this.taps) waitFor(reply);
  }

  #awaitedByPlayer(reply: Promise<unknown>) {
    this.asked.add(reply);
    const settled = () => this.asked.delete(reply);
    reply.then(settled, settled);
    this.waitsFor(reply);
  }

  /**
   * Who has tapped for it reads that its result is still to come, but only once, however much one tap has asked for. Over a
   * lost line perhaps nothing comes: there they read that it is being restored.
   */
  #tellIfLate(reply: Promise<unknown>) {
    const telling = afterVisible(LATE_MS, () => {
      if (now() - this.#toldAt < TAPPED_MS) return;
      this.#toldAt = now();
      EventMgr.inst.event('SHOW_TIPS', PARAM_TIMEOUT);
    });
    const settled = () => cancel(telling);
    reply.then(settled, settled);
  }

  #probe() {
    const { probe } = this;
    if (probe) void this.byItself(() => this.request(probe, undefined, false));
  }

  /** What was asked earlier, and should have been answered long ago, never will be. */
  #overtake(answered: Waiting) {
    for (const earlier of this.#waiting) {
      if (earlier === answered) return;
      earlier.isOvertaken = true;
      if (earlier.isLate) earlier.end();
    }
  }

  /** What was asked over the lost line gets no reply any more. */
  socketClose() {
    this.broadCasts = [];
    this.probe = undefined;
    this.#isLoggedOut = true;
    for (const waiting of this.#waiting) waiting.end();
  }

  /** Another role has logged in: whoever listened belongs to the last one. */
  forgetListeners() {
    for (const opcode of [...this.listenerMap.keys()]) this.removeListener(opcode);
  }
}
