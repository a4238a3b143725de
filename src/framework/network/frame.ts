import { XxteaUtils } from '../../boot/XxteaUtils.ts';
import { ByteBuffer } from '../../engine/network/ByteBuffer.ts';
import { zlibPack, zlibUnpack } from '../../engine/resources/codecs.ts';
import type { MessageHead } from './Message.ts';
import { SocketConst } from './SocketConst.ts';

// One message between client and game server: a head of 15 bytes, big-endian, and a JSON body that
// is plain, packed or enciphered. Both ends write and read it with these functions.

const { FLATER, XXTE } = SocketConst;
const cipher = new XxteaUtils();

export function writeFrame(head: { protoType: number; ver: number; state?: number }, body: unknown, key?: string) {
  const bytes = writeBody(head.ver, JSON.stringify(body ?? {}), key);
  const buffer = new ByteBuffer();
  buffer.writeInt16(head.protoType);
  buffer.writeInt32(bytes.length);
  buffer.writeInt32(0);
  buffer.writeInt8(head.ver);
  buffer.writeInt32(head.state ?? 0);
  buffer.writeBytes(bytes);
  return buffer.bytes;
}

export function readHead(buffer: ByteBuffer): MessageHead {
  return {
    protoType: buffer.readInt16(),
    len: buffer.readInt32(),
    pid: buffer.readInt32(),
    ver: buffer.readInt8(),
    state: buffer.readInt32(),
  };
}

/** The body's JSON text. */
export function readBody(ver: number, bytes: Uint8Array, key?: string): string {
  // an enciphered body without bytes stands for no value
  if (ver === XXTE) return cipher.decryptByte(bytes, given(key)) ?? 'null';
  return new TextDecoder().decode(ver === FLATER ? zlibUnpack(bytes) : bytes);
}

function writeBody(ver: number, text: string, key: string | undefined) {
  if (ver === XXTE) return cipher.encryptStrToByte(text, given(key))!;
  const bytes = new TextEncoder().encode(text);
  return ver === FLATER ? zlibPack(bytes) : bytes;
}

function given(key: string | undefined) {
  if (key === undefined) throw new Error('The connection has no key yet');
  return key;
}
