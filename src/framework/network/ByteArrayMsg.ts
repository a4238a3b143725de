import type { Message, OutgoingMessage } from './Message.ts';
import { MsgCenter } from './MsgCenter.ts';
import { singleton } from '../singleton.ts';
import { SocketConst } from './SocketConst.ts';

/** Turns messages into the bytes of a frame and back. */
export abstract class ByteArrayMsg {
  /** Queues the message of a received frame; one that can't be read is dropped. */
  receive(bytes: Uint8Array) {
    if (bytes.length < SocketConst.MIN_LEN) return;
    try {
      const message = this.decode(bytes);
      if (message) singleton(MsgCenter).cacheMsg(Math.abs(message.head.protoType), message);
    } catch (error) {
      console.warn('decode error:', error);
    }
  }

  send(socket: { write(bytes: Uint8Array): void }, message: OutgoingMessage) {
    const bytes = this.encode(message);
    if (bytes) socket.write(bytes);
  }

  abstract decode(bytes: Uint8Array): Message | undefined;
  abstract encode(message: OutgoingMessage): Uint8Array | undefined;
}
