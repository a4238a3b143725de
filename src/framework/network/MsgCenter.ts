import { BaseClass } from '../BaseClass.ts';
import { Pool } from '../data/Pool.ts';
import { hearBehind, isReplyUnused } from '../place.ts';
import { singleton } from '../singleton.ts';
import { TimerManager } from '../timing/TimerManager.ts';

type Type = number | string;
type Handler = (this: any, ...args: any[]) => unknown;

interface Entry {
  fn: Handler;
  owner: unknown;
  extra: unknown;
  /** For one message. */
  isOnce?: true;
}

class MessageVo {
  type = '';
  param: unknown[] = [];

  dispose() {
    this.type = '';
    this.param = [];
  }
}

const POOLED = 10;
/** Number of waiting messages that may be left to the next ticks. */
const LEFT_OVER = 4;

/** Server messages and events of the connection: queued as they arrive, delivered on the tick. */
export class MsgCenter extends BaseClass {
  readonly dict = new Map<string, Entry[]>();
  readonly eVec: MessageVo[] = [];
  readonly #pool = new Pool<MessageVo>(POOLED);

  constructor() {
    super();
    singleton(TimerManager).doFrame(1, 0, this.dispatch, this);
  }

  /** Takes every message of a type that nobody listens to yet. */
  addListener(type: Type, fn: Handler, owner: unknown, extra?: unknown) {
    if (this.dict.has(String(type))) console.warn(`重复注册协议:${type}`);
    else this.dict.set(String(type), [{ fn, owner, extra }]);
  }

  addListenerOnce(type: Type, fn: Handler, owner: unknown, extra?: unknown) {
    const entry: Entry = { fn, owner, extra, isOnce: true };
    const entries = this.dict.get(String(type));
    if (entries) entries.push(entry);
    else this.dict.set(String(type), [entry]);
  }

  removeListener(type: Type, fn: Handler, owner: unknown) {
    const entries = this.dict.get(String(type)) ?? [];
    const first = entries.find((entry) => entry.fn === fn && entry.owner === owner);
    if (first) this.#keep(String(type), (entry) => entry !== first);
  }

  removeAll(owner: unknown) {
    for (const type of this.dict.keys()) this.#keep(type, (entry) => entry.owner !== owner);
  }

  removeListenerByType(type: Type) {
    this.dict.delete(String(type));
  }

  clear() {
    this.dict.clear();
    this.eVec.length = 0;
  }

  cacheMsg(type: Type, ...param: unknown[]) {
    const message = this.#pool.get() ?? new MessageVo();
    message.type = String(type);
    message.param = param;
    this.eVec.push(message);
  }

  /** One message a tick; of a burst, all but the last four. What the server has told since a reply waits until somebody has used that. */
  dispatch() {
    do {
      const [message] = this.eVec;
      if (!message) return;
      const isReply = this.dict.get(message.type)?.[0].isOnce === true;
      if (!isReply && isReplyUnused()) return;
      this.eVec.shift();
      if (isReply) this.dealMsg(message);
      else hearBehind(() => this.dealMsg(message));
      message.dispose();
      this.#pool.put(message);
    } while (this.eVec.length > LEFT_OVER);
  }

  dealMsg({ type, param }: MessageVo) {
    const entry = this.dict.get(type)?.[0];
    if (!entry) {
      console.warn(`未找到消息[${type}]的处理方法`);
      return;
    }
    try {
      entry.fn.call(entry.owner, ...param, ...(entry.extra === undefined ? [] : [entry.extra]));
    } catch (error) {
      console.error(`处理消息[${type}]遇到异常:`, error);
    }
  }

  #keep(type: string, wanted: (entry: Entry) => boolean) {
    const entries = (this.dict.get(type) ?? []).filter(wanted);
    if (entries.length) this.dict.set(type, entries);
    else this.dict.delete(type);
  }
}
