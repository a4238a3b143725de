import { BinarySocket } from '../../engine/network/BinarySocket.ts';
import type { Dispatcher } from '../../engine/Dispatcher.ts';
import { SOCKET_CLOSED, SOCKET_DATA, SOCKET_FAILED, SOCKET_OPEN } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { BaseClass } from '../BaseClass.ts';
import type { ByteArrayMsg } from './ByteArrayMsg.ts';
import { Log } from '../Log.ts';
import type { OutgoingMessage } from './Message.ts';
import { MsgCenter } from './MsgCenter.ts';
import { singleton } from '../singleton.ts';
import { SocketConst } from './SocketConst.ts';

/** What carries the bytes: the engine's socket, or a server in the same process. */
export interface Line extends Dispatcher {
  readonly connected: boolean;
  connect(url: string): void;
  write(bytes: Uint8Array): void;
  close(): void;
}

const SCHEME = /^wss?:\/\//;
const realLine = () => (BinarySocket.available ? new BinarySocket() : undefined);

/** The one connection to the game server. What happens to it is told through `MsgCenter`. */
export class Socket extends BaseClass {
  /** Makes a line; nothing where the host has no sockets. Tests replace it. */
  static newLine: () => Line | undefined = realLine;

  _msg: ByteArrayMsg | undefined;
  #line: Line | undefined;
  /** When the server has last said anything. */
  heardAt = -Infinity;

  initServer(codec: ByteArrayMsg) {
    this._msg = codec;
  }

  connect(address: string) {
    const url = SCHEME.test(address) ? address : `ws://${address}`;
    const line = Socket.newLine();
    if (!line) {
      Log.trace('不支持WebSocket');
      return;
    }
    this.close();
    this.#line = line;
    line.on(SOCKET_OPEN, this.#onOpen, this);
    line.on(SOCKET_DATA, this.#onData, this);
    line.on(SOCKET_CLOSED, this.#onClose, this);
    line.on(SOCKET_FAILED, this.#onError, this);
    line.connect(url);
  }

  send(message: OutgoingMessage) {
    if (this.#line && this.isConnecting()) this._msg?.send(this.#line, message);
    else this.#raise(SocketConst.SOCKET_CLOSE);
  }

  /** Ends the connection from this side: nobody hears of it. */
  close() {
    const line = this.#line;
    if (!line) return;
    console.log('removeEvents&close');
    line.remove(SOCKET_OPEN, this.#onOpen, this);
    line.remove(SOCKET_DATA, this.#onData, this);
    line.remove(SOCKET_CLOSED, this.#onClose, this);
    line.remove(SOCKET_FAILED, this.#onError, this);
    this.#line = undefined;
    line.close();
  }

  isConnecting() {
    return this.#line?.connected === true;
  }

  debugInfo(note: unknown) {
    this.#raise(SocketConst.SOCKET_DEBUG_INFO, note);
  }

  #raise(type: number, ...param: unknown[]) {
    singleton(MsgCenter).cacheMsg(type, ...param);
  }

  #onOpen() {
    this.#raise(SocketConst.SOCKET_CONNECT);
  }

  #onData({ data }: { data: Uint8Array }) {
    this.heardAt = now();
    this._msg?.receive(data);
  }

  #onClose() {
    console.log('onSocketClose');
    this.close();
    this.#raise(SocketConst.SOCKET_CLOSE);
  }

  #onError() {
    console.log('onSocketError');
    this.#raise(SocketConst.SOCKET_ERROR);
  }
}

onReset(() => {
  Socket.newLine = realLine;
});
