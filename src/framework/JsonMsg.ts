/*
 * Turns messages into binary frames and back. Encoding picks one of three body forms by the
 * message's version, then frame puts the head before it; decoding reads the head, takes the body's
 * bytes and undoes the form named in the head before parsing JSON. The static key is shared by
 * both directions, is needed for enciphered bodies alone and is dropped on reset.
 */
import { XxteaUtils } from '../boot/XxteaUtils.ts';
import { ByteBuffer } from '../engine/ByteBuffer.ts';
import { zlibPack, zlibUnpack } from '../engine/codecs.ts';
import { onReset } from '../engine/reset.ts';
import { ByteArrayMsg } from './ByteArrayMsg.ts';
import { Log } from './Log.ts';
import type { Message, MessageHead, OutgoingMessage } from './Message.ts';
import { singleton } from './singleton.ts';
import { SocketConst } from './SocketConst.ts';

const { NORMAL, FLATER, XXTE } = SocketConst;
const MASK = '***';

/** Frames of a head of 15 bytes and a JSON body: plain, packed or enciphered. */
export class JsonMsg extends ByteArrayMsg {
  /** Key of the connection, from the login on. */
  static XXTEA_KEY: string | undefined;

  override encode(message: OutgoingMessage) {
    // An unknown or missing version is sent plain, and the head then says NORMAL.
    const ver = message.ver === FLATER || message.ver === XXTE ? message.ver : NORMAL;
    Log.trace(`SEND:[type=${message.protoType}, ver=${ver}]`, masked(message.body));
    if (ver === FLATER) return this.encodeFLATER(message);
    return ver === XXTE ? this.encodeXXTEA(message) : this.encodeNormal(message);
  }

  encodeNormal(message: OutgoingMessage) {
    return frame(message.protoType, NORMAL, utf8(message));
  }

  encodeFLATER(message: OutgoingMessage) {
    return frame(message.protoType, FLATER, zlibPack(utf8(message)));
  }

  encodeXXTEA(message: OutgoingMessage) {
    const bytes = singleton(XxteaUtils).encryptStrToByte(JSON.stringify(message.body ?? {}), key());
    return frame(message.protoType, XXTE, bytes ?? new Uint8Array());
  }

  override decode(bytes: Uint8Array): Message | undefined {
    const buffer = new ByteBuffer(bytes);
    const head = this.decodeHead(buffer);
    // A length that is negative or exceeds the remaining bytes can't be read, so such a frame
    // yields undefined instead of a message.
    if (head.len < 0 || head.len > buffer.available) {
      Log.trace('RECEIVE: cut off', head);
      return undefined;
    }
    return { head, body: JSON.parse(this.decodeBody(head.ver, buffer.readBytes(head.len))) };
  }

  /**
   * Read order and widths must mirror frame: 2 + 4 + 4 + 1 + 4 = 15 bytes.
   */
  decodeHead(buffer: ByteBuffer): MessageHead {
    return {
      protoType: buffer.readInt16(),
      len: buffer.readInt32(),
      pid: buffer.readInt32(),
      ver: buffer.readInt8(),
      state: buffer.readInt32(),
    };
  }

  decodeBody(ver: number, bytes: Uint8Array): string {
    // an enciphered body without bytes stands for no value
    if (ver === XXTE) return singleton(XxteaUtils).decryptByte(bytes, key()) ?? 'null';
    return new TextDecoder().decode(ver === FLATER ? zlibUnpack(bytes) : bytes);
  }
}

function key() {
  // Stops an enciphered message from being handled without a key.
  if (JsonMsg.XXTEA_KEY === undefined) throw new Error('The connection has no key yet');
  return JsonMsg.XXTEA_KEY;
}

function utf8({ body }: OutgoingMessage) {
  return new TextEncoder().encode(JSON.stringify(body ?? {}));
}

function frame(opcode: number, ver: number, body: Uint8Array) {
  const buffer = new ByteBuffer();
  buffer.writeInt16(opcode);
  // The length counts body bytes after packing or enciphering, not characters: {"a":1} sent plain
  // gives 7, and a frame of 22 bytes.
  buffer.writeInt32(body.length);
  buffer.writeInt32(0);
  buffer.writeInt8(ver);
  buffer.writeInt32(0);
  buffer.writeBytes(body);
  return buffer.bytes;
}

/** Logins carry the account's token: nobody may read it from a log. */
function masked(body: unknown) {
  // The replacer sees nested fields too, and it works on the text for the log, so the message
  // itself keeps its token.
  return JSON.stringify(body ?? {}, (key, value) => (key === 'token' ? MASK : value));
}

onReset(() => {
  JsonMsg.XXTEA_KEY = undefined;
});
