import { Dispatcher } from '../Dispatcher.ts';
import { SOCKET_CLOSED, SOCKET_DATA, SOCKET_FAILED, SOCKET_OPEN } from '../events.ts';
import { after } from '../loop.ts';

/** A WebSocket that carries bytes. `SOCKET_DATA` brings one message as `Uint8Array`. */
export class BinarySocket extends Dispatcher {
  static get available() {
    return typeof WebSocket !== 'undefined';
  }

  #socket: WebSocket | undefined;

  get connected() {
    return this.#socket?.readyState === 1;
  }

  connect(url: string) {
    this.close();
    let socket: WebSocket;
    try {
      socket = new WebSocket(url);
    } catch {
      // the host refuses the address: told like any other failure, after this call
      after(0, () => this.dispatchEventWith(SOCKET_FAILED));
      return;
    }
    this.#socket = socket;
    socket.binaryType = 'arraybuffer';
    const on = (type: string, event: string, data?: (e: any) => unknown) =>
      socket.addEventListener(type, (e) => {
        if (this.#socket === socket) this.dispatchEventWith(event, false, data?.(e));
      });
    on('open', SOCKET_OPEN);
    on('message', SOCKET_DATA, (e) => new Uint8Array(e.data));
    on('close', SOCKET_CLOSED);
    on('error', SOCKET_FAILED);
  }

  /** Sends one message; without a connection it is lost. */
  write(bytes: Uint8Array) {
    if (this.connected) this.#socket!.send(bytes as Uint8Array<ArrayBuffer>);
  }

  /** Ends the connection without an event. */
  close() {
    const socket = this.#socket;
    this.#socket = undefined;
    socket?.close();
  }
}
