/*
 * Translates between messages and frames whose bodies arrive as JSON text. Going out, `encode`
 * settles the version, logs a masked copy and has the frame written. Coming in, `decode` reads the
 * head first, since its length and version tell how many body bytes to take and how to read them.
 * Both directions share one static key, looked up anew for each frame.
 */
import { ByteBuffer } from '../../engine/network/ByteBuffer.ts';
import { onReset } from '../../engine/reset.ts';
import { ByteArrayMsg } from './ByteArrayMsg.ts';
import { readBody, readHead, writeFrame } from './frame.ts';
import { Log } from '../Log.ts';
import type { Message, MessageHead, OutgoingMessage } from './Message.ts';
import { SocketConst } from './SocketConst.ts';

const { NORMAL, FLATER, XXTE } = SocketConst;
const MASK = '***';

/** The client's end of the wire: it sends plain frames unless told otherwise, and reads all kinds. */
export class JsonMsg extends ByteArrayMsg {
  /** Key of the connection, from the login on. */
  static XXTEA_KEY: string | undefined;

  override encode(message: OutgoingMessage) {
    // Any other version, or none, goes out plain.
    const ver = message.ver === FLATER || message.ver === XXTE ? message.ver : NORMAL;
    Log.trace(`SEND:[type=${message.protoType}, ver=${ver}]`, masked(message.body));
    if (ver === FLATER) return this.encodeFLATER(message);
    return ver === XXTE ? this.encodeXXTEA(message) : this.encodeNormal(message);
  }

  encodeNormal({ protoType, body }: OutgoingMessage) {
    return writeFrame({ protoType, ver: NORMAL }, body);
  }

  encodeFLATER({ protoType, body }: OutgoingMessage) {
    return writeFrame({ protoType, ver: FLATER }, body);
  }

  encodeXXTEA({ protoType, body }: OutgoingMessage) {
    return writeFrame({ protoType, ver: XXTE }, body, JsonMsg.XXTEA_KEY);
  }

  override decode(bytes: Uint8Array): Message | undefined {
    const buffer = new ByteBuffer(bytes);
    const head = this.decodeHead(buffer);
    // Checked before the body is read; returning nothing makes `receive` drop the frame without a
    // warning.
    if (head.len < 0 || head.len > buffer.available) {
      Log.trace('RECEIVE: cut off', head);
      return undefined;
    }
    // Text that isn't JSON throws here, and `receive` catches it.
    return { head, body: JSON.parse(this.decodeBody(head.ver, buffer.readBytes(head.len))) };
  }

  decodeHead(buffer: ByteBuffer): MessageHead {
    return readHead(buffer);
  }

  decodeBody(ver: number, bytes: Uint8Array): string {
    return readBody(ver, bytes, JsonMsg.XXTEA_KEY);
  }
}

/** Logins carry the account's token: nobody may read it from a log. */
function masked(body: unknown) {
  // The replacer visits nested objects too, so a `token` further down is also masked.
  return JSON.stringify(body ?? {}, (key, value) => (key === 'token' ? MASK : value));
}

// The key is static and outlives the instances, so a reset has to clear it.
onReset(() => {
  JsonMsg.XXTEA_KEY = undefined;
});
