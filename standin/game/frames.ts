import { unzlibSync, zlibSync } from 'fflate';
import { XxteaUtils } from '../../src/boot/XxteaUtils.ts';

export interface Frame {
  opcode: number;
  state: number;
  body: any;
}

const HEAD = 15;
const PLAIN = 1;
const ZLIB = 5;
const XXTEA = 6;
export type Encoding = typeof PLAIN | typeof ZLIB | typeof XXTEA;

/** The game server's side of the wire: a head of 15 bytes and a JSON body in one of three encodings. */
export function writeFrame({ opcode, state, body }: Frame, encoding: Encoding = PLAIN, key = '') {
  const text = JSON.stringify(body ?? {});
  let bytes = new TextEncoder().encode(text);
  if (encoding === ZLIB) bytes = zlibSync(bytes) as typeof bytes;
  if (encoding === XXTEA) bytes = new XxteaUtils().encryptStrToByte(text, key) as typeof bytes;
  const frame = new Uint8Array(HEAD + bytes.length);
  const head = new DataView(frame.buffer);
  head.setInt16(0, opcode);
  head.setInt32(2, bytes.length);
  head.setInt8(10, encoding);
  head.setInt32(11, state);
  frame.set(bytes, HEAD);
  return frame;
}

export function readFrame(frame: Uint8Array, key = ''): Frame {
  const head = new DataView(frame.buffer, frame.byteOffset, frame.byteLength);
  const bytes = frame.subarray(HEAD, HEAD + head.getInt32(2));
  const encoding = head.getInt8(10);
  const text =
    encoding === XXTEA
      ? new XxteaUtils().decryptByte(bytes, key)
      : new TextDecoder().decode(encoding === ZLIB ? unzlibSync(bytes) : bytes);
  return { opcode: head.getInt16(0), state: head.getInt32(11), body: JSON.parse(text || '{}') };
}
